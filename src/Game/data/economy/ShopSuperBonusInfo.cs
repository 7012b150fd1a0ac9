using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The kinds of gifts that a week of the Super Bonus can hold.</summary>
public enum ShopSuperBonusRewardType
{
    Pet5Star,
    Equipment5Star,
    LegendaryChestOrEgg,

    /// <summary>Food that teaches drones.</summary>
    Duskling,

    /// <summary>A hundred of one ship.</summary>
    Soulstone,

    /// <summary>Food that makes drones grow.</summary>
    Lumeling,
    DiamondX100,
    Gold,
    DiamondX50,
}

/// <summary>The Super Bonus: what brings tickets, what they buy, and from which pools the gifts of a week come.</summary>
public class ShopSuperBonusInfo : DataAsset
{
    public TicketEarnedPerEgg ticketEarnedPerEgg = new();

    /// <summary>Of the first, the second ... gift of a week. The last one holds for all further ones.</summary>
    public List<int> ticketRequiredForRolling = [];

    /// <summary>Each kind once; its weight is how easily it is found.</summary>
    public List<ShopSuperBonusRewardInfo> rewardInfos = [];

    public List<PetTypeAndWeight> poolPets = [];
    public List<MountTypeAndWeight> poolMountSoulstones = [];
    public List<ItemIdAndWeight> poolEquipments = [];

    // What the player lacks, or buys a lot of, comes more often.
    public float petNotUnlockedBonusWeight;
    public float petPlayerBuyShardBonusWeight;
    public float mountNotUnlockedBonusWeight;
    public float mountPlayerBuySoulstoneBonusWeight;
    public float unlockedEquipmentWeightMultiplier = 1;
}

/// <summary>Tickets for what is opened in the shop.</summary>
public class TicketEarnedPerEgg
{
    /// <summary>A free common one.</summary>
    public int videoEgg;

    public int equipmentChest;
    public int petEgg;
}

public class ShopSuperBonusRewardInfo : Weightable
{
    public ShopSuperBonusRewardType rewardType;
}

public class PetTypeAndWeight : Weightable
{
    public IPetInfo.PetType petType;
}

public class MountTypeAndWeight : Weightable
{
    public IMountInfo.MountType mountType;
}
