namespace Cindertide.Game;

/// <summary>The screens that the home scene can be sent to.</summary>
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
    NONE = 9999,
}
