namespace Cindertide.Game;

public partial class ItemInfo
{
    /// <summary>Everything countable that a player can own, spend or receive. The range of a number says what kind of thing it is.</summary>
    public enum ItemID
    {
        none = -1,

        // Currencies and counters of the player.
        gold = 0, diamond, bronzeKey, exp, socialPoint, stamina, vipPoint, battlePass, trophy, medal,

        // Soul stones of one ship each.
        SoulStone_Pombrel_00 = 10, SoulStone_Pombrel_01, SoulStone_Pombrel_02, SoulStone_Pombrel_03, SoulStone_Pombrel_04,
        SoulStone_Pombrel_05, SoulStone_Pombrel_06, SoulStone_Pombrel_07, SoulStone_Pombrel_08, SoulStone_Pombrel_09,
        SoulStone_Pombrel_Bluefin, SoulStone_Pombrel_JadeTurtle, SoulStone_Pombrel_12, SoulStone_Pombrel_13, SoulStone_Pombrel_14,
        SoulStone_Pombrel_15, SoulStone_Pombrel_16, SoulStone_Pombrel_17, SoulStone_Pombrel_18, SoulStone_Pombrel_19,
        SoulStone_Pombrel_20, SoulStone_Pombrel_21, SoulStone_Pombrel_22, SoulStone_Pombrel_23,

        // Soul stones that name no ship.
        GenericShipPart = 95,
        RandomSoultone = 97, mountLegendary00SoulStone, originalMountSoulStone,

        // Equipment.
        Equipment_Weapon_00 = 100, Equipment_Weapon_01, Equipment_Weapon_02, Equipment_Weapon_03, Equipment_Weapon_04,
        Equipment_Weapon_05, Equipment_Weapon_06, Equipment_Weapon_07, Equipment_Weapon_08, Equipment_Weapon_09, Equipment_Weapon_10,
        Equipment_Weapon_11, Equipment_Weapon_12, Equipment_Weapon_13, Equipment_Weapon_14, Equipment_Weapon_15, Equipment_Weapon_16,
        Equipment_Weapon_17, Equipment_Weapon_18, Equipment_Weapon_19, Equipment_Weapon_20, Equipment_Weapon_21, Equipment_Weapon_22,
        Equipment_Clothes_00 = 200, Equipment_Clothes_01, Equipment_Clothes_02, Equipment_Clothes_03, Equipment_Clothes_04,
        Equipment_Clothes_05, Equipment_Clothes_06, Equipment_Clothes_07, Equipment_Clothes_08, Equipment_Clothes_09,
        Equipment_Clothes_10, Equipment_Clothes_11, Equipment_Clothes_12, Equipment_Clothes_13, Equipment_Clothes_14,
        Equipment_Clothes_15, Equipment_Clothes_16, Equipment_Clothes_17, Equipment_Clothes_18,
        Equipment_Jewelry_00 = 300, Equipment_Jewelry_01, Equipment_Jewelry_02, Equipment_Jewelry_03, Equipment_Jewelry_04,
        Equipment_Jewelry_05, Equipment_Jewelry_06, Equipment_Jewelry_07, Equipment_Jewelry_08, Equipment_Jewelry_09,
        Equipment_Jewelry_10, Equipment_Jewelry_11, Equipment_Jewelry_12, Equipment_Jewelry_13, Equipment_Jewelry_14,
        Equipment_Jewelry_15, Equipment_Jewelry_16, Equipment_Jewelry_17, Equipment_Jewelry_18, Equipment_Jewelry_19,
        Equipment_Jewelry_20, Equipment_Jewelry_21, Equipment_Jewelry_22, Equipment_Jewelry_23, Equipment_Jewelry_24,
        EQUIPMENT_RANDOM = 499,

        // Stand for a whole ship and a whole drone in rewards.
        TargetMount = 150, TargetPet,

        // Letters that events collect.
        EventItemA = 500, EventItemB, EventItemC, EventItemD, EventItemE, EventItemF, EventItemG, EventItemH, EventItemI, EventItemJ,
        EventItemK, EventItemL, EventItemM, EventItemN, EventItemO, EventItemP, EventItemQ, EventItemR, EventItemS, EventItemT,
        EventItemU, EventItemV, EventItemW, EventItemX, EventItemY, EventItemZ,

        // Eggs, chests and boxes.
        petEgg1 = 1000, petEgg2, equipmentEgg1, equipmentEgg2, socialEgg, petLegendaryEgg, equipmentLegendaryEgg, petEggFire, petEggWood,
        petEggWater, silverEgg, goldEgg, MagicalEgg, SuperMagicalEgg, newbieBox_1, newbieBox_2, newbieBox_3,
        petEgg3 = 1050, equipmentEgg3, shipShardChest1, event01ShipShardChest, SelectSoulstone, Random_Equipment_1_Star,
        Random_Equipment_2_Star, Random_Equipment_3_Star, Random_Equipment_4_Star, Random_Equipment_5_Star, Random_Drone_1_Star,
        Random_Drone_2_Star, Random_Drone_3_Star, Random_Drone_4_Star, Random_Drone_5_Star,

        // Drone shards: drone type + 1999.
        Shard_Glimmerkin_00 = 2000, Shard_Glimmerkin_01, Shard_Glimmerkin_02, Shard_Glimmerkin_03, Shard_Glimmerkin_04,
        Shard_Glimmerkin_05, Shard_Glimmerkin_06, Shard_Glimmerkin_07, Shard_Glimmerkin_08, Shard_Glimmerkin_09, Shard_Glimmerkin_10,
        Shard_Glimmerkin_11, Shard_Glimmerkin_12, Shard_Glimmerkin_13, Shard_Glimmerkin_14, Shard_Glimmerkin_15, Shard_Glimmerkin_16,
        Shard_Glimmerkin_17, Shard_Glimmerkin_18, Shard_Glimmerkin_19, Shard_Glimmerkin_20, Shard_Glimmerkin_21, Shard_Glimmerkin_22,
        Shard_Glimmerkin_23, Shard_Glimmerkin_24, Shard_Glimmerkin_25, Shard_Glimmerkin_26, Shard_Glimmerkin_27, Shard_Glimmerkin_28,
        Shard_Glimmerkin_29, Shard_Glimmerkin_30, Shard_Glimmerkin_31, Shard_Glimmerkin_32, Shard_Glimmerkin_33, Shard_Glimmerkin_34,
        Shard_Glimmerkin_35, Shard_Glimmerkin_36, Shard_Glimmerkin_37, Shard_Glimmerkin_38, Shard_Glimmerkin_39, Shard_Glimmerkin_40,
        Shard_Glimmerkin_41, Shard_Glimmerkin_42, Shard_Glimmerkin_43, Shard_Glimmerkin_44, Shard_Glimmerkin_45, Shard_Glimmerkin_46,
        Shard_Glimmerkin_47, Shard_Glimmerkin_48, Shard_Glimmerkin_49, Shard_Glimmerkin_50, Shard_Glimmerkin_51, Shard_Glimmerkin_52,
        Shard_Glimmerkin_53, Shard_Glimmerkin_54, Shard_Glimmerkin_55, Shard_Glimmerkin_56, Shard_Glimmerkin_57, Shard_Glimmerkin_58,
        Shard_Glimmerkin_59, Shard_Glimmerkin_60, Shard_Glimmerkin_61, Shard_Glimmerkin_62, Shard_Glimmerkin_63, Shard_Glimmerkin_64,
        Shard_Glimmerkin_65, Shard_Glimmerkin_66, Shard_Glimmerkin_67, Shard_Glimmerkin_68, Shard_Glimmerkin_69, Shard_Glimmerkin_70,
        Shard_Glimmerkin_71, Shard_Glimmerkin_72, Shard_Glimmerkin_73, Shard_Glimmerkin_74, Shard_Glimmerkin_75, Shard_Glimmerkin_76,
        Shard_Glimmerkin_77, Shard_Glimmerkin_78, Shard_Glimmerkin_79, Shard_Glimmerkin_80, Shard_Glimmerkin_81, Shard_Glimmerkin_82,
        Shard_Glimmerkin_83, Shard_Glimmerkin_84, Shard_Glimmerkin_85, Shard_Glimmerkin_86, Shard_Glimmerkin_87, Shard_Glimmerkin_88,
        Shard_Glimmerkin_91 = 2091, Shard_Glimmerkin_92, Shard_Glimmerkin_93, Shard_Glimmerkin_94, Shard_Glimmerkin_95,
        Shard_Glimmerkin_96, Shard_Glimmerkin_97, Shard_Glimmerkin_98, Shard_Glimmerkin_99, Shard_Glimmerkin_100, Shard_Glimmerkin_101,
        Shard_Glimmerkin_102, Shard_Glimmerkin_103, Shard_Glimmerkin_104, Shard_Glimmerkin_105,
        Shard_Glimmerkin_PetFoodExp = 11000, Shard_Glimmerkin_PetFoodSkill,

        goldCollected = 10000, diamondCollected,
        endlessModeTicket = 10003, equipmentBox, ConsumableSpecialSkill, ConsumableX2Exp,
        RemoveAds = 12000,

        // Perks and random shards.
        Lumeling = 12500, PetRare10, SeasonPoint, GoldPerk, RevivePerk, EggHatchPerk, EggChangeDropRatePerk, DoublePetEXPPerk,
        FreeDailyShopRefreshPerk, IncreaseUpgradeEquipmentSuccessRatePerk, Duskling, Random_ShipShard_SSR, Random_ShipShard_SR,
        Random_ShipShard_R, Random_DroneShard_5, Random_DroneShard_4, Random_DroneShard_3,

        // Purchase packages that the server grants.
        IAP_TARGET_PACKAGE = 20000, IAP_PACKAGE_DAILY_OFFER_1, IAP_PACKAGE_DAILY_OFFER_2, IAP_PACKAGE_DAILY_OFFER_3,
        IAP_PACKAGE_DAILY_OFFER_4, IAP_PACKAGE_DAILY_OFFER_5, IAP_PACKAGE_DAILY_OFFER_6, IAP_PACKAGE_DAILY_OFFER_7,
        IAP_PACKAGE_DAILY_OFFER_8, IAP_PACKAGE_LOGIN_PACK_1, IAP_PACKAGE_LOGIN_PACK_2, IAP_PACKAGE_LOGIN_PACK_3,
        IAP_PACKAGE_DIAMOND_PACK_1, IAP_PACKAGE_DIAMOND_PACK_2, IAP_PACKAGE_DIAMOND_PACK_3, IAP_PACKAGE_DIAMOND_PACK_4,
        IAP_PACKAGE_DIAMOND_PACK_5, IAP_PACKAGE_DIAMOND_PACK_6, IAP_PACKAGE_PIGGY_BANK, IAP_PACKAGE_GAME_OFFER_1,
        IAP_PACKAGE_GAME_OFFER_2, IAP_PACKAGE_GAME_OFFER_3, IAP_PACKAGE_GAME_OFFER_4, IAP_PACKAGE_GAME_OFFER_5, IAP_PACKAGE_GAME_OFFER_6,
        IAP_PACKAGE_BATTLE_PASS, IAP_PACKAGE_SHIP_03_03STAR, IAP_PACKAGE_SHIP_04_02STAR, IAP_PACKAGE_SHIP_05_02STAR,
        IAP_PACKAGE_SHIP_06_01STAR, IAP_PACKAGE_STARTER_PACK_1, IAP_PACKAGE_STARTER_PACK_2, IAP_PACKAGE_STARTER_PACK_3,
        IAP_PACKAGE_WEEKLY_OFFER_1, IAP_PACKAGE_WEEKLY_OFFER_2, IAP_PACKAGE_WEEKLY_OFFER_3, IAP_PACKAGE_WEEKLY_OFFER_4,
        IAP_PACKAGE_WEEKLY_OFFER_5, IAP_PACKAGE_WEEKLY_OFFER_6, IAP_PACKAGE_WEEKLY_OFFER_7, IAP_PACKAGE_WEEKLY_OFFER_8,
        IAP_PACKAGE_SHIP_BLUEFIN, IAP_PACKAGE_SHIP_JADETURTLE, IAP_PACKAGE_SHIP_12, IAP_PACKAGE_SHIP_13, IAP_PACKAGE_SHIP_14,
        IAP_PACKAGE_SHIP_15, IAP_PACKAGE_PIGGY_BANK_2, IAP_PACKAGE_PIGGY_BANK_3, IAP_PACKAGE_PREMIUM_CARD, IAP_PACKAGE_SUPER_PREMIUM_CARD,
        IAP_PACKAGE_BATTLE_PASS_1, IAP_PACKAGE_BATTLE_PASS_2, IAP_PACKAGE_CHAPTER_PACK_1, IAP_PACKAGE_CHAPTER_PACK_2,
        IAP_PACKAGE_CHAPTER_PACK_3, IAP_PACKAGE_CHAPTER_PACK_4, IAP_PACKAGE_CHAPTER_PACK_5, IAP_PACKAGE_CHAPTER_PACK_6,
        IAP_PACKAGE_CHAPTER_PACK_7, IAP_PACKAGE_CHAPTER_PACK_8, IAP_PACKAGE_CHAPTER_PACK_9, IAP_PACKAGE_CHAPTER_PACK_10,
        IAP_PACKAGE_CHAPTER_PACK_11, IAP_PACKAGE_CHAPTER_PACK_12, IAP_PACKAGE_CHAPTER_PACK_13, IAP_PACKAGE_CHAPTER_PACK_14,
        IAP_PACKAGE_CHAPTER_PACK_15, IAP_PACKAGE_CHAPTER_PACK_16, IAP_PACKAGE_CHAPTER_PACK_17, IAP_PACKAGE_CHAPTER_PACK_18,
        IAP_PACKAGE_CHAPTER_PACK_19, IAP_PACKAGE_CHAPTER_PACK_20, IAP_PACKAGE_CHAPTER_PACK_21, IAP_PACKAGE_CHAPTER_PACK_22,
        IAP_PACKAGE_CHAPTER_PACK_23, IAP_PACKAGE_CHAPTER_PACK_24, IAP_PACKAGE_CHAPTER_PACK_25, IAP_PACKAGE_CHAPTER_PACK_26,
        IAP_PACKAGE_CHAPTER_PACK_27, IAP_PACKAGE_CHAPTER_PACK_28, IAP_PACKAGE_CHAPTER_PACK_29, IAP_PACKAGE_CHAPTER_PACK_30,
        IAP_PACKAGE_CHAPTER_PACK_31, IAP_PACKAGE_CHAPTER_PACK_32, IAP_PACKAGE_CHAPTER_PACK_33, IAP_PACKAGE_CHAPTER_PACK_34,
        IAP_PACKAGE_CHAPTER_PACK_35, IAP_PACKAGE_CHAPTER_PACK_36, IAP_PACKAGE_CHAPTER_PACK_37, IAP_PACKAGE_CHAPTER_PACK_38,
        IAP_PACKAGE_CHAPTER_PACK_39, IAP_PACKAGE_CHAPTER_PACK_40, IAP_PACKAGE_SHIP_16, IAP_PACKAGE_SHIP_17, IAP_PACKAGE_SHIP_18,
        IAP_PACKAGE_SHIP_19, IAP_PACKAGE_SHIP_20, IAP_PACKAGE_SHIP_21, IAP_PACKAGE_SHIP_22, IAP_PACKAGE_SHIP_23, IAP_PACKAGE_DRONE_96,
        IAP_PACKAGE_DRONE_103, IAP_PACKAGE_DRONE_104, IAP_PACKAGE_ROOKIE_BATTLE_PASS_1, IAP_PACKAGE_ROOKIE_BATTLE_PASS_2,
        IAP_MAX_VALUE_ENUM = 20999,

        // Whole ships at a star level.
        SHIP_MIN_VALUE = 29000,
        SHIP_23_4STAR = 29987, SHIP_22_4STAR, SHIP_21_4STAR, SHIP_20_4STAR, SHIP_19_3STAR, SHIP_18_4STAR, SHIP_17_2STAR, SHIP_16_4STAR,
        SHIP_15_3STAR, SHIP_14_3STAR, SHIP_12_1STAR, SHIP_13_1STAR, SHIP_JADE_TURTLE, SHIP_BLUE_FIN, SHIP_03_03_STAR, SHIP_04_02_STAR,
        SHIP_05_02_STAR, SHIP_06_01_STAR, SHIP_MAX_VALUE,

        // Stackable items and tickets.
        SPEED_UP_PATROL_LIMIT = 30006, REMOVE_RV_ADS, DailyDiamond, BonusMaxFuel, Shard_Fire, Shard_Water, Shard_Wood,
        Random_Shard_Element, Revive_Ticket, Upgrade_Equipment_Ticket_1, Upgrade_Equipment_Ticket_2, Upgrade_Equipment_Ticket_3,
        Shield_In_Gameplay, BoostDmg_In_Gameplay_1, BoostDmg_In_Gameplay_2, BoostDmg_In_Gameplay_3, Wishful_DroneShard_Fire,
        Wishful_DroneShard_Wood, Wishful_DroneShard_Water, Skip_Rv_Ads, Mini_Ulti,
        BestScoreInLeaderboard = 50000,

        // Event tokens: the token's currency + 59000.
        EVENT_TOKEN_01 = 60000, EVENT_TOKEN_02, EVENT_TOKEN_03, EVENT_TOKEN_04, EVENT_TOKEN_NEWBIE_QUEST, TOKEN_GACHA_WHEEL,
        EVENT_TOKEN_07, EVENT_TOKEN_08, EVENT_TOKEN_09, EVENT_TOKEN_10, EVENT_TOKEN_11, EVENT_TOKEN_12, EVENT_TOKEN_13, EVENT_TOKEN_14,
        EVENT_TOKEN_15, EVENT_TOKEN_16, EVENT_TOKEN_17, EVENT_TOKEN_18, EVENT_TOKEN_19, EVENT_TOKEN_20,
        STAMINA_EVENT_SUBMARINE_VOLCANO = 61000, STAMINA_EVENT_EXPEDITION,

        // Drones given as rewards: drone type + 69999. 70105 is a perk.
        PET_00 = 70000, PET_01, PET_02, PET_03, PET_04, PET_05, PET_06, PET_07, PET_08, PET_09, PET_10, PET_11, PET_12, PET_13, PET_14,
        PET_15, PET_16, PET_17, PET_18, PET_19, PET_20, PET_21, PET_22, PET_23, PET_24, PET_25, PET_26, PET_27, PET_28, PET_29, PET_30,
        PET_31, PET_32, PET_33, PET_34, PET_35, PET_36, PET_37, PET_38, PET_39, PET_40, PET_41, PET_42, PET_43, PET_44, PET_45, PET_46,
        PET_47, PET_48, PET_49, PET_50, PET_51, PET_52, PET_53, PET_54, PET_55, PET_56, PET_57, PET_58, PET_59, PET_60, PET_61, PET_62,
        PET_63, PET_64, PET_65, PET_66, PET_67, PET_68, PET_69, PET_70, PET_71, PET_72, PET_73, PET_74, PET_75, PET_76, PET_77, PET_78,
        PET_79, PET_80, PET_81, PET_82, PET_83, PET_84, PET_85, PET_86, PET_87, PET_88, PET_89, PET_90, PET_91, PET_92, PET_93, PET_94,
        PET_95, PET_96, PET_97, PET_98, PET_99, PET_100, PET_101, PET_102, PET_103, PET_104, IncreaseSlotTimeBoxPerk, PET_105,
        SERVER_RESTORE_ACCOUNT = 80000,
    }
}
