using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What one kind of chest or egg can give. Events change the weights while they run: openings work on a
/// <see cref="DeepCopy"/> of the table.
/// </summary>
public class RewardCollectInfo : DataAsset
{
    public RewardShipShardInfo shipShardItem = new();
    public RewardShipShardInfo event01ShipChestInfo = new();

    /// <summary>0 to 1: how often the table gives a drone at all.</summary>
    public float rewardPetDropRate;

    [MayBeEmpty]
    public List<RewardPetCollectInfo> poolRewardPet = [];

    /// <summary>Weights of the drones' stars, from 1 star on.</summary>
    [MayBeEmpty]
    public float[] groupRarity = [];

    /// <summary>0 to 1: how often the table gives equipment at all.</summary>
    public float rewardEquipmentDropRate;

    /// <summary>Grade g becomes the equipment rarity g - 1.</summary>
    public GradeRateInfo gradeEquipmentRateInfo = new();

    [MayBeEmpty]
    public List<RewardEquipmentCollectInfo> poolRewardEquipment = [];

    /// <summary>Soul stones with their weights: "10:5/11:1".</summary>
    public string RewardSouldStoneWeight = "";

    private GachaControllerV2 gachaHandle;

    public RewardCollectInfo DeepCopy() => Engine.DeepCopy.Of(this);

    /// <summary>A drone with its stars; null when the table gives none this time.</summary>
    public WSRewardData? GetPetType(Random? randomizer, float[]? overrideRarity = null)
    {
        if (!Drops(rewardPetDropRate) || poolRewardPet.Count == 0 || groupRarity == null)
            return null;
        gachaHandle ??= new();
        var groups = gachaHandle.CreatePoolGachaForOtherPanel(poolRewardPet, overrideRarity ?? groupRarity);
        return groups.Count == 0 ? null : gachaHandle.GachaThisPool(groups, randomizer);
    }

    public bool HasDrones(int stars) => poolRewardPet.Exists(drone => drone.weight > 0 && DOListPet.Instance.ListPetData.Find(info => info.petType == drone.petType)?.rarityValue == stars);

    /// <summary>None when the table gives no equipment this time.</summary>
    public ItemInfo.ItemID GetEquipmentType(Random? randomizer) =>
        Drops(rewardEquipmentDropRate) ? Weightable.Draw(poolRewardEquipment, piece => piece.weight, randomizer)?.equipmentType ?? ItemInfo.ItemID.none : ItemInfo.ItemID.none;

    /// <summary>While the event of growing chances runs, whatever the drone's stars. None when the table gives no drone this time.</summary>
    public IPetInfo.PetType GetPetTypeEvent21(Random? randomizer)
    {
        var drawn = Drops(rewardPetDropRate) ? Weightable.Draw(poolRewardPet, drone => drone.weight, randomizer)?.petType ?? IPetInfo.PetType.None : IPetInfo.PetType.None;
        if (drawn != IPetInfo.PetType.None)
            DataManager.Instance.metaEvent_21_Data?.UpdateWeightData(drawn);
        return drawn;
    }

    /// <inheritdoc cref="GetPetTypeEvent21"/>
    public ItemInfo.ItemID GetEquipmentTypeEvent21(Random randomizer)
    {
        var drawn = GetEquipmentType(randomizer);
        if (drawn != ItemInfo.ItemID.none)
            DataManager.Instance.metaEvent_22_Data?.UpdateWeightData(drawn);
        return drawn;
    }

    /// <summary>That of the first ship when the table names none.</summary>
    public ItemInfo.ItemID GetRandomSoulStoneByWeight()
    {
        string[][] stones = [.. RewardSouldStoneWeight.Split('/').Select(stone => stone.Split(':')).Where(stone => stone.Length > 1)];
        int drawn = FBUtils.GetRandomWeightedIndex([.. stones.Select(stone => DataHelper.ReadInt(stone[1]))]);
        return drawn < 0 ? ItemInfo.ItemIdFromMountType(IMountInfo.MountType.Pombrel_00) : (ItemInfo.ItemID)DataHelper.ReadInt(stones[drawn][0]);
    }

    /// <summary>
    /// Soul stones of the shop's chest. With a guaranteed rarity the first one is of it. The reset is called when the
    /// rarity that the guarantee waits for comes out.
    /// </summary>
    public List<WSRewardData> GetShipShard(int overrideRarity, int rarityDefault, Action? reset, Random? randomizer = null) =>
        DrawShards(shipShardItem, overrideRarity, rarityDefault, reset, SellsInShop, randomizer);

    /// <summary>All that can come out of a chest of soul stones.</summary>
    public List<RewardEvent01ShipChestInfoRow> Stones => shipShardItem.rewards.Count == 0 ? event01ShipChestInfo.rewards.FindAll(row => row.rate > 0)
        : shipShardItem.rewards.FindAll(row => row.rate > 0 && GameInformation.instance.GetMountInfoByItemId(row.itemId) is { } ship && SellsInShop(ship));

    /// <summary>Soul stones of the event's chest.</summary>
    public List<WSRewardData> GetEvent01ShipShardReward(int overrideRarity, int rarityDefault, Action? reset, Random? randomizer = null) =>
        DrawShards(event01ShipChestInfo, overrideRarity, rarityDefault, reset, static _ => true, randomizer);

    private bool SellsInShop(IMountInfo ship) => !ship.supportTokenEvent && (shipShardItem.allowShipUnlockByAds || !ship.supportUnlockByAds);

    private static bool Drops(float rate) => rate > 0 && World.Current.Random.Value <= rate;

    private static List<WSRewardData> DrawShards(RewardShipShardInfo table, int overrideRarity, int rarityDefault, Action? reset, Predicate<IMountInfo> isAllowed, Random? randomizer)
    {
        var rewards = new List<WSRewardData>();
        var given = new HashSet<RewardEvent01ShipChestInfoRow>();
        for (int i = 0; i < table.numTypePerOpen; i++)
        {
            bool isGuaranteed = overrideRarity != -1;
            var rows = table.rewards.FindAll(row => (table.allowDuplicate || !given.Contains(row))
                && GameInformation.instance.GetMountInfoByItemId(row.itemId) is { } ship && isAllowed(ship)
                && (!isGuaranteed || row.rate > 0 && ship.basicRarity == overrideRarity));
            // A guarantee that finds no ship is kept for the next opening.
            var drawn = Weightable.Draw(rows, row => row.rate, randomizer);
            if (isGuaranteed && drawn == null)
                drawn = Weightable.Draw(table.rewards.FindAll(row => GameInformation.instance.GetMountInfoByItemId(row.itemId) is { } ship && isAllowed(ship)), row => row.rate, randomizer);
            else if (isGuaranteed || drawn != null && GameInformation.instance.GetMountInfoByItemId(drawn.itemId)!.basicRarity == rarityDefault)
                reset?.Invoke();
            if (drawn != null)
            {
                given.Add(drawn);
                rewards.Add(new(new StackableItemData(drawn.itemId, drawn.quantity)));
            }
            overrideRarity = -1;
        }
        return rewards;
    }
}

public class RewardPetCollectInfo
{
    [Drone]
    public IPetInfo.PetType petType;

    public float weight = 1;

    // Of the event that changes the drones' chances.
    public float weightBase, weightDelta;
}

public class RewardEquipmentCollectInfo
{
    [Gear]
    public ItemInfo.ItemID equipmentType;

    public float weight = 1;

    // Of the event that changes the equipment's chances.
    public float weightBase, weightDelta;
}

public class RewardShipShardInfo
{
    /// <summary>Draws in one opening.</summary>
    [Limits(0, 1000)]
    public int numTypePerOpen;

    public bool allowDuplicate;

    /// <summary>Ships that can be won by watching videos take part.</summary>
    public bool allowShipUnlockByAds;

    public List<RewardEvent01ShipChestInfoRow> rewards = [];
}

public class RewardEvent01ShipChestInfoRow
{
    /// <summary>The soul stone of a ship.</summary>
    public ItemInfo.ItemID itemId;

    public int quantity;
    public float rate;
}
