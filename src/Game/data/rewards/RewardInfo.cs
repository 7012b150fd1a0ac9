namespace Cindertide.Game;

/// <summary>A reward as tables name it, with the mark whether it was claimed.</summary>
public class RewardInfo
{
    private const int SoulStonesForShip = 200;

    public bool claim;

    /// <summary>150 stands for a ship, 70000 and above for a drone.</summary>
    public ItemInfo.ItemID reward;

    public int quantity;

    /// <summary>Ship: its type, then perhaps ":" and the soul stones for who owns it. Drone: stars. Equipment: rarity + 1.</summary>
    public string? extentData;

    public RewardInfo()
    {
    }

    public RewardInfo(RewardInfo? other)
    {
        claim = other!.claim;
        reward = other.reward;
        quantity = other.quantity;
        extentData = other.extentData;
    }

    public RewardInfo(ItemInfo.ItemID reward, int quantity, bool claim)
    {
        this.reward = reward;
        this.quantity = quantity;
        this.claim = claim;
        extentData = "";
    }

    /// <summary>A ship that the player owns already becomes its soul stones.</summary>
    public RewardInfo SelfValidate()
    {
        if (reward != ItemInfo.ItemID.TargetMount || DataManager.Instance.mountData.GetMountDetail(Ship) is not { hasSummoned: true })
            return this;
        (reward, quantity, extentData) = (ItemInfo.ItemIdFromMountType(Ship), extentData!.Split(':') is [_, var stones, ..] ? DataHelper.ReadInt(stones) : SoulStonesForShip, "");
        return this;
    }

    /// <summary>What the player is given for it. Null for a drone or a piece that does not exist.</summary>
    public WSRewardData? Convert()
    {
        if (ItemInfo.IsRewardPetItem(reward))
        {
            var type = ItemInfo.PetTypeFromRewardItemId(reward);
            return UtilitiesForWebserviceOffline.CreateRewardPet(type, DataHelper.ReadInt(extentData, -1), null);
        }
        if (reward == ItemInfo.ItemID.TargetMount)
            return new() { rewardMount = Ship };
        if (ItemInfo.IsEquipmentItem(reward))
            return UtilitiesForWebserviceOffline.CreateRewardEquipment(reward, (Rarity)(Math.Clamp(DataHelper.ReadInt(extentData), 1, ItemInfo.MAX_RARITY) - 1), null);
        return new(new StackableItemData(reward, quantity));
    }

    public override string ToString() => FormattableString.Invariant($"{reward}:{quantity}{(string.IsNullOrEmpty(extentData) ? "" : ":" + extentData)}");

    private IMountInfo.MountType Ship => (IMountInfo.MountType)DataHelper.ReadInt(extentData?.Split(':')[0]);
}

public class ItemInfoWithWeight : Weightable
{
    public ItemInfo reward;
}
