using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The design of the daily wheel. It needs as many rare slots as normal ones.</summary>
public class LuckyWheelInfo : DataAsset
{
    public int refreshPrice;

    /// <summary>Seconds between two free refreshes.</summary>
    public int refreshTimeLeft = 28800;

    public int maxSpin;
    public int spinCost;
    public int numberOfFreeRollPerDay;

    public List<LuckyWheelSlotInfo> listSlot = [];
    public List<PetShardInLuckyWheelInfo> myPoolPetShard = [];

    /// <summary>The slots in the order in which they stand on the wheel: rare and normal ones take turns, and chance says which begin.</summary>
    public List<int> GetListSlotIndex()
    {
        bool rareFirst = World.Current.Random.Value > 0.5f;
        var order = Enumerable.Range(0, listSlot.Count).GroupBy(slot => listSlot[slot].isRare == rareFirst)
            .OrderByDescending(group => group.Key).Select(group => group.ToArray()).ToList();
        order.ForEach(World.Current.Random.Shuffle);
        return [.. order.SelectMany((group, turn) => group.Select((slot, place) => (slot, at: 2 * place + turn))).OrderBy(entry => entry.at).Select(entry => entry.slot)];
    }

    /// <summary>One item for each slot.</summary>
    public List<ItemLuckyWheelInfo> GetListItemInfo(List<int> listSlotIndex) => [.. listSlotIndex.Select(slot => listSlot[slot].GetItem())];

    /// <summary>
    /// Draws one of the shards that <paramref name="poolIndex"/> still allows, and takes it out, so that one wheel never shows
    /// the same drone twice. None when nothing is left.
    /// </summary>
    public ItemInfo.ItemID GetPetShardIdFromPool(List<int> poolIndex)
    {
        var allowed = poolIndex.ConvertAll(place => myPoolPetShard[place]);
        if (Weightable.Randomize(allowed) is not { } drawn)
            return ItemInfo.ItemID.none;
        poolIndex.RemoveAt(allowed.IndexOf(drawn));
        return drawn.petShardInfoId;
    }
}

public class LuckyWheelSlotInfo
{
    public bool isRare;
    public List<ItemLuckyWheelInfo> poolItem = [];

    /// <summary>Its chance to win a spin.</summary>
    public float weight;

    public ItemLuckyWheelInfo GetItem() => Weightable.Randomize(poolItem) ?? throw new InvalidOperationException("A slot of the wheel has nothing to win");
}

public class ItemLuckyWheelInfo : Weightable
{
    public enum Type
    {
        Diamond,
        Gold,
        Wing,
        PetShards,
        RareEquipmentChest,
        VipPoints,
        ConsumableSkill,
        ConsumableX2PetExp,
        Random_DroneShard_5,
        Random_DroneShard_4,
        Random_DroneShard_3,
        Random_Equipment_1_Star,
        Random_Equipment_2_Star,
        Random_Equipment_3_Star,
        Random_Equipment_4_Star,
        Random_Equipment_5_Star,
        Random_ShipShard_SSR,
        Random_ShipShard_SR,
        Random_ShipShard_R,
    }

    public Type myType;
    public int quantity;

    /// <summary>What the story's progress adds: from:to:value, from:to:value.</summary>
    public string offset;

    /// <summary>The offset counts once for this many stages.</summary>
    public int stageRatio = 1;

    /// <summary>Gold comes as a multiple of the shop's base gold.</summary>
    public float GoldMultiplier = 1;

    public int finalQuantity =>
        myType == Type.Gold ? GameInformation.instance.cashShopInfo.GoldIn(GoldMultiplier) : (int)MathF.Floor(quantity + OffsetByStage.At(offset, stageRatio));
}

public class PetShardInLuckyWheelInfo : Weightable
{
    public ItemInfo.ItemID petShardInfoId;
}
