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
    public int maxAdsPerDay;

    /// <summary>Seconds.</summary>
    public int delayBetweenAds;

    public List<LuckyWheelSlotInfo> listSlot = [];
    public List<PetShardInLuckyWheelInfo> myPoolPetShard = [];
}

public class LuckyWheelSlotInfo
{
    public bool isRare;
    public List<ItemLuckyWheelInfo> poolItem = [];
    public float weight;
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

    public int indexSlotInfo;
}

public class PetShardInLuckyWheelInfo : Weightable
{
    public ItemInfo.ItemID petShardInfoId;
}
