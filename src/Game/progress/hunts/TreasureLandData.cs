using Cindertide.Engine;

namespace Cindertide.Game;

public enum TreasureLandType
{
    fire,
    ice,
    wood,
}

/// <summary>A land where one ship digs.</summary>
public sealed class TreasureLandData
{
    public enum Status
    {
        New,
        Hunting,
        FinishHunting,
        ClaimedReward,
    }

    public bool isUnlocked = true;
    public string id = "";
    public TreasureLandType type;
    public Status status;

    /// <summary>A ship's soul stones, gold and diamonds, or what the land's table has.</summary>
    public List<ItemInfo.ItemID> rewards = [];

    /// <summary>Of each of them, known once a ship digs.</summary>
    public List<int> amounts = [];

    public int miningPower;
    public DateTime endTime;
    public IMountInfo.MountType mountType;

    public TreasureLandData()
    {
    }

    public TreasureLandData(string id, TreasureLandType type)
    {
        (this.id, this.type) = (id, type);
        rewards = myInfo.defaultReward is { Count: > 0 } table ? [.. table.Select(place => place.GetItemType()).Where(item => item != ItemInfo.ItemID.none)]
            : [ItemInfo.RandomShipPartByElement(element), ItemInfo.ItemID.gold, ItemInfo.ItemID.diamond];
    }

    public ICharacterController.Element element => type switch
    {
        TreasureLandType.fire => ICharacterController.Element.fire,
        TreasureLandType.ice => ICharacterController.Element.water,
        _ => ICharacterController.Element.wood,
    };

    public List<WSRewardData> Goods => [.. rewards.Zip(amounts, (item, amount) => new WSRewardData(item, amount)).Where(thing => thing.item.quantity > 0)];

    public TreasureLandInfo myInfo => GameInformation.instance.treasureHuntInfo.treasureLands.Find(land => land.type == type)!;

    /// <summary>Seconds that a ship digs here; its gear makes them fewer.</summary>
    public int TimeOf(MountDetail ship)
    {
        float less = 0;
        foreach (var stat in ship.GetListStatFromEquipment())
        {
            if (stat.id == EquipmentItemStatId.DecreaseMiningTimeByMinune)
                less += stat.value * 60;
            else if (stat.id == EquipmentItemStatId.DecreaseMiningTimeByPercent)
                less += stat.value / 100 * myInfo.time;
        }
        return Math.Max(0, myInfo.time - (int)less);
    }

    /// <summary>How much a ship finds here: by its level, its element and its gear.</summary>
    public int PowerOf(MountDetail ship)
    {
        float gear = ship.GetListStatFromEquipment().Where(stat => stat.id == EquipmentItemStatId.IncreaseMiningPowerOnEveryLand || stat.id == StatOfLand).Sum(stat => stat.value);
        float share = ship.mountType == IMountInfo.MountType.Pombrel_09 ? 1.3f : 1 + TreasureHuntData.ElementBonus(ship.element, element);
        return (int)MathF.Ceiling((share + gear / 100) * (MathF.Ceiling(ship.growthValue * ship.level) + 100));
    }

    public void StartHunting(MountDetail ship, int power)
    {
        if (status != Status.New || !isUnlocked)
        {
            World.Current.Log.Error($"No ship can be sent to land {id}: it is {status}");
            return;
        }
        (status, mountType, miningPower) = (Status.Hunting, ship.mountType, power);
        endTime = DateTimeHelper.Instance.GetTimeNow().AddSeconds(TimeOf(ship));
        amounts = Dig();
    }

    private EquipmentItemStatId StatOfLand => type switch
    {
        TreasureLandType.fire => EquipmentItemStatId.IncreaseMiningPowerOnFireLand,
        TreasureLandType.ice => EquipmentItemStatId.IncreaseMiningPowerOnWaterLand,
        _ => EquipmentItemStatId.IncreaseMiningPowerOnWoodLand,
    };

    /// <summary>More the stronger the ship is.</summary>
    private List<int> Dig()
    {
        float power = miningPower;
        return rewards.ConvertAll(item =>
        {
            var (least, most) = item switch
            {
                ItemInfo.ItemID.gold => (power / 5, power / 2),
                ItemInfo.ItemID.diamond => (power / 3000, power / 1000 + 1),
                _ => (power / 600, power / 400),
            };
            return (int)MathF.Round(World.Current.Random.Range(least, most));
        });
    }
}
