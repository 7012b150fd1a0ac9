namespace Cindertide.Game;

/// <summary>The places that the home scene can be sent to. What each of them is stands in <see cref="ScreenTable"/>.</summary>
public enum ScreenID
{
    Home,
    PombrelDetail,
    PombrelDetailSkill,
    PombrelDetailEquipment,
    PetList,
    ShopSoulstone,
    ShopPet,
    ShopEquipment,
    LeaderboardFriend,
    LeaderboardLeague,
    TreasureHunt,
    LuckyWheel,
    CashShop,
    Dungeon,
    StoryMode,
    Glimmerdex,
    Settings,
    Mission,
    ShopSoulStoneEvolveScreen = 30,
    ShipDungeonV2,
    ShipDungeonV2EvolveScreen,
    TreasureHuntEvolveScreen,
    BattlePass,
    ShipPatrol,
    ShopGold,
    ShopDiamond,
    TimeBox,
    ShopShipShardEvolveScreen,
    ShopShipShardFromStoryMode,
    ShopShipShard,
    TimeboxSlotDetail,

    /// <summary>All ways to fly.</summary>
    Modes,

    Mail,
    SubmarineVolcano,
    Expedition,

    /// <summary>Nothing leads there: drones hunt now.</summary>
    ShipHunts,

    /// <summary>Who takes over from whom.</summary>
    Relay,

    /// <summary>All events that run.</summary>
    Events,

    Fireworks,
    FortuneTree,
    GreatWheel,
    FirstWeek,
    Offers,
    Premium,
    PiggyBank,
    Vip,
    DailyGift,
    Kiln,

    /// <summary>Those that the story's battles fill.</summary>
    SmallPiggy,

    /// <summary>The decks of the wreck that was chosen last.</summary>
    Wreck,

    StarterPack,
    ShipOffer,

    /// <summary>The common ones, which are free now and then.</summary>
    ShopCommonEgg,
    ShopCommonChest,

    NONE = 9999,
}
