namespace Cindertide.Game;

public partial class ItemInfo
{
    public static bool IsItemAConsumable(ItemID id) => id is ItemID.ConsumableSpecialSkill or ItemID.ConsumableX2Exp;

    public static bool IsEventToken(ItemID id) => id is >= ItemID.EVENT_TOKEN_01 and <= ItemID.EVENT_TOKEN_20;

    public static bool IsItemAPerk(ItemID id) => id is >= ItemID.GoldPerk and <= ItemID.IncreaseUpgradeEquipmentSuccessRatePerk or ItemID.IncreaseSlotTimeBoxPerk;

    public static bool IsItemACollectibleReward(ItemID id) => id != ItemID.none && !IsItemAPerk(id);

    public static bool IsRequireOpenByHand(ItemID id) =>
        IsItemSelectableSoulstone(id) || IsItemTimeEggChest(id) || id is ItemID.SelectSoulstone or ItemID.Random_Shard_Element;

    public static bool IsItemTimeEggChest(ItemID id) => id is >= ItemID.silverEgg and <= ItemID.newbieBox_3;

    public static bool IsItemRandomShipShard(ItemID id) => id is >= ItemID.Random_ShipShard_SSR and <= ItemID.Random_ShipShard_R;

    public static bool IsItemRandomEquipment(ItemID id) => id is >= ItemID.Random_Equipment_1_Star and <= ItemID.Random_Equipment_5_Star;

    public static bool IsItemRandomDroneShard(ItemID id) => id is >= ItemID.Random_DroneShard_5 and <= ItemID.Random_DroneShard_3;

    public static bool IsItemRandomDrone(ItemID id) => id is >= ItemID.Random_Drone_1_Star and <= ItemID.Random_Drone_5_Star;

    public static bool IsItemAnEgg(ItemID id) =>
        id is ItemID.petEgg1 or ItemID.petEgg2 or ItemID.petLegendaryEgg or >= ItemID.petEggFire and <= ItemID.newbieBox_3 or ItemID.petEgg3;

    public static bool IsItemAnEquipmentEgg(ItemID id) =>
        id is ItemID.equipmentEgg1 or ItemID.equipmentEgg2 or ItemID.equipmentLegendaryEgg or ItemID.equipmentEgg3;

    public static bool IsShipShardItem(ItemID id) => (int)id is >= 10 and <= 94;

    public static bool IsShipShardNotIdentifyItem(ItemID id) => (int)id is >= 95 and <= 99 || id == ItemID.SelectSoulstone;

    public static bool IsShipShardChest(ItemID id) => id == ItemID.shipShardChest1;

    public static bool IsChestInShop(ItemID id) => id is >= ItemID.petEgg1 and <= ItemID.equipmentEgg2 or ItemID.shipShardChest1 or ItemID.event01ShipShardChest;

    public static bool IsNewStackableItem(ItemID id) => id is >= ItemID.Shard_Fire and <= ItemID.Shard_Wood or ItemID.Revive_Ticket;

    public static bool IsItemSelectableSoulstone(ItemID id) => id == ItemID.RandomSoultone;

    public static bool IsItemAPetShard(ItemID id) => (int)id is >= 2000 and <= 2094 or 11000 or 11001;

    public static bool IsItemOldChest(ItemID id) => id is >= ItemID.petLegendaryEgg and <= ItemID.petEggWater;

    public static bool IsEquipmentItem(ItemID id) => (int)id is >= 100 and <= 399 && id is not (ItemID.TargetMount or ItemID.TargetPet);

    /// <summary>A drone given as a reward. Ask this before <see cref="ItemTypeForId"/>, which does not know the last of them.</summary>
    public static bool IsRewardPetItem(ItemID id) => (int)id is >= 70000 and <= 79999 && id != ItemID.IncreaseSlotTimeBoxPerk;

    public static ItemType ItemTypeForId(ItemID id) => (int)id switch
    {
        < 10 => ItemType.Other,
        < 100 => ItemType.MountSoulStone,
        < 200 => ItemType.Weapon,
        < 300 => ItemType.Clothes,
        < 400 => ItemType.Jewelry,
        >= 500 and <= 599 => ItemType.Letter,
        >= 1000 and <= 1099 => ItemType.Egg,
        >= 2000 and <= 2199 or 11000 or 11001 => ItemType.PetShard,
        >= 70000 and <= 70103 => ItemType.Pet,
        _ => ItemType.Other,
    };

    /// <summary>The soul stones of a ship.</summary>
    public static ItemID ItemIdFromMountType(IMountInfo.MountType type) => type == IMountInfo.MountType.PombrelLegendary_06
        ? ItemID.mountLegendary00SoulStone
        : Roster.Instance.ShipOf(type) is { } ship ? (ItemID)ship.Stone : ItemID.SoulStone_Pombrel_00;

    /// <summary>The ship that soul stones belong to; none for those of no ship yet.</summary>
    public static IMountInfo.MountType MountTypeFromItemId(ItemID id) => (int)id == 95
        ? IMountInfo.MountType.None
        : Roster.Instance.ShipOf(id) is { } ship ? (IMountInfo.MountType)ship.Type : IMountInfo.MountType.Pombrel_00;

    public static ItemID ItemIdFromPetType(IPetInfo.PetType type) => type switch
    {
        IPetInfo.PetType.PetFoodExp => ItemID.Shard_Glimmerkin_PetFoodExp,
        IPetInfo.PetType.PetFoodSkill => ItemID.Shard_Glimmerkin_PetFoodSkill,
        _ => (ItemID)(type + 1999),
    };

    public static IPetInfo.PetType PetTypeFromItemId(ItemID id) => id switch
    {
        ItemID.Shard_Glimmerkin_PetFoodExp => IPetInfo.PetType.PetFoodExp,
        ItemID.Shard_Glimmerkin_PetFoodSkill => IPetInfo.PetType.PetFoodSkill,
        _ => (IPetInfo.PetType)(id - 1999),
    };

    public static IPetInfo.PetType PetTypeFromRewardItemId(ItemID id) => (IPetInfo.PetType)(id - 69999);

    /// <summary>The drone itself, as a reward; none where this number means something else.</summary>
    public static ItemID RewardItemOf(IPetInfo.PetType type) => (ItemID)((int)type + 69999) is var id && IsRewardPetItem(id) ? id : ItemID.none;

    /// <summary>Points of success that a ticket adds to an equipment upgrade.</summary>
    public static float GetPercentUpgradeEquipmentTicket(ItemID id) => id switch
    {
        ItemID.Upgrade_Equipment_Ticket_1 => 10,
        ItemID.Upgrade_Equipment_Ticket_2 => 20,
        ItemID.Upgrade_Equipment_Ticket_3 => 30,
        _ => 0,
    };
}
