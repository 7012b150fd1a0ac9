using Cindertide.Engine;

namespace Cindertide.Game;

// The text that each event of the operators, or of the festival's calendar, is described by.

/// <summary>Which occurrence it is, when it runs, and from which map of the story on it is offered.</summary>
public abstract class FireBase_Event_Value : DataAsset
{
    public string eventId = "";
    public string eventHash = "";

    [Date]
    public string timeStart = "", timeExpire = "";

    public bool IsEventPause;
    public int stageUnlock;

    /// <summary>The first version of the program that runs it.</summary>
    [Limits(0, int.MaxValue)]
    public int fromVersion;

    [Limits(0, int.MaxValue), MayBeEmpty]
    public List<int> excludeVersion = [];
}

/// <summary>An event in which what was gathered is traded for the same rewards, again and again.</summary>
public abstract class TradeEventValue : FireBase_Event_Value
{
    [Limits(0, 1000)]
    public int maxExchangeReward;
    public List<EventRewardData> rewards = [];

    public override IEnumerable<string> Problems() => maxExchangeReward > 0 && rewards.Count == 0 ? [$"{nameof(rewards)} is empty: a trade would bring nothing"] : [];
}

/// <summary>Lost Letters.</summary>
public class FireBase_EventInGame_04_Value : TradeEventValue
{
    public string wordEvent = "";

    /// <summary>By language, where players would rather spell another one. From A to Z only, as all letters.</summary>
    public Dictionary<string, string> words = [];

    [Limits(0, 100)]
    public float percentDropRateFromMagicChest, percentDropRateFromBoss;
}

/// <summary>Egg Points.</summary>
public class FireBase_MetaEvent_04_Value : TradeEventValue
{
    public int pointBonusWhenBuyNormalPetEgg, pointBonusWhenBuyRarePetEgg, pointBonusWhenBuyNormalEquipmentEgg, pointBonusWhenBuyRareEquipmentEgg;
    public int pointNeedToClaimReward;
}

/// <summary>Clearance: percent that prices go down.</summary>
public class FireBase_MetaEvent_05_Value : FireBase_Event_Value
{
    [Limits(0, 100)]
    public float percentDecreaseDailyShop, percentDecreaseEquipmentEgg, percentDecreasePetEgg, percentDecreaseEventFortuneTree, percentDecreaseEventSubmarineVolcano;
}

/// <summary>An event whose operators name and explain it themselves; empty texts leave the game's own.</summary>
public abstract class NamedEventValue : FireBase_Event_Value
{
    public string eventName = "", eventSlogan = "", eventDescription = "";
}

/// <summary>Strange Eggs.</summary>
public class FireBase_MetaEvent_06_Value : NamedEventValue
{
    public List<RewardPetCollectInfo> listRewardsConfigInNormalPetEgg = [], listRewardsConfigInRarePetEgg = [];
    public List<RewardEquipmentCollectInfo> listRewardsConfigInNormalEquipmentEgg = [], listRewardsConfigInRareEquipmentEgg = [];
}

/// <summary>Warm Nights.</summary>
public class FireBase_MetaEvent_13_Value : FireBase_Event_Value
{
    [Limits(0, 100)]
    public float percentDiscount;
}

/// <summary>Diamond Rain.</summary>
public class FireBase_MetaEvent_18_Value : FireBase_Event_Value
{
    [Limits(0, 1000)]
    public float percentDiamondBonus;
}

/// <summary>Gold Rush.</summary>
public class FireBase_MetaEvent_19_Value : FireBase_Event_Value
{
    [Limits(0, 1000)]
    public float percentGoldBonus;
}

/// <summary>The piggy bank's levels.</summary>
public class FireBase_MetaEvent_20_Value : FireBase_Event_Value
{
    public List<PiggyConfigData> piggyConfig = [];
}

/// <summary>A piggy bank that fills with the story's battles.</summary>
public class FireBase_MetaEvent_PiggyBankStage_Value : FireBase_Event_Value
{
    // Diamonds.
    public int loseScore, winScore, diamondLimit;

    public int unlockAtStage;

    // Counted from when the player meets the event; the second one from the end of the first.
    public long showAfterSeconds, hideAfterSeconds;

    /// <summary>What the pack is worth, as its screen shows it.</summary>
    public float multiplyValue;

    [Product]
    public string iapPackId = "";
    public int vipPoint;
}

/// <summary>Patient Hatcher.</summary>
public class FireBase_MetaEvent_21_Value : NamedEventValue
{
    public List<RewardPetCollectInfo> overridenPets = [];
}

/// <summary>Patient Smith.</summary>
public class FireBase_MetaEvent_22_Value : NamedEventValue
{
    public List<RewardEquipmentCollectInfo> overridenEquipments = [];
}

/// <summary>Double Diamonds.</summary>
public class FireBase_MetaEvent_DoubleFirstBuyDiamond_Value : FireBase_Event_Value
{
    /// <summary>1 for on.</summary>
    public int isActive;
}

/// <summary>A chest of soul stones in the shop.</summary>
public class FireBase_MetaEvent_ShipShardChest : FireBase_Event_Value
{
    /// <summary>1 for a chest that never leaves.</summary>
    public int isForever;

    // In diamonds. An old price of 0 is none.
    public int buyX1Price, buyX10Price, buyX1_OldPrice, buyX10_OldPrice;
}

/// <summary>Flights of some days. Empty texts leave the game's own.</summary>
public class WSDungeonEventData : FireBase_Event_Value
{
    public string myName = "", mySlogan = "", myDescription = "";

    /// <summary>Tickets, and the seconds from one to the next.</summary>
    public int maxCurrentKey = 3, timeFor1Key = 28800;

    /// <summary>For all tickets at once.</summary>
    public int diamondNeedToRestoreFullKey = 30;

    /// <summary>Fuel for a flight.</summary>
    public int staminaCost = 3;

    public List<int> diamondForRevive = [20];
}

/// <summary>Land of One Element.</summary>
public class WSDungeonEvent_02_Data : WSDungeonEventData
{
    public DungeonEvent_02_Data.ElementLand elementalLand;
}

/// <summary>Tour of the Sky.</summary>
public class WSDungeonEvent_03_Data : WSDungeonEventData
{
    public WSMountDetail? mount;
    public WSPetDetail? leftPet, rightPet;
}

/// <summary>The Deep Forge: what operators set in place of its table.</summary>
public class FireBase_MetaEvent_SubmarineVolcano_Value : FireBase_Event_Value
{
    public EventSubmarineVolcanoPackInfo eventPackInfo = new();

    // How often a day something comes for nothing.
    [Limits(0, 1000)]
    public int maxAdsEarnEnergy, maxAdsEarnEventPackPerDay, maxAdsDoubleMedalPerDay;

    public int energyReceivePerAd;

    /// <summary>The player's own fuel, given with the welcome.</summary>
    public int firstAddStamina;
}

/// <summary>The Great Wheel. What hangs on it stands in its own table.</summary>
public class FireBase_MetaEvent_GachaWheel_Value : FireBase_Event_Value
{
    /// <summary>Tickets.</summary>
    public List<EventItemDropConfig> DropConfig = [];
}

/// <summary>The expedition: besides its fuel and packs who is mended for what, and what can be bought on the way.</summary>
public class FireBase_MetaEvent_Expeditionary_Value : FireBase_MetaEvent_SubmarineVolcano_Value
{
    public ExpeditionEventConfig Config = new();
    public int maxAdsRepairPerDay = 2;
    public List<EventItemDropConfig> DropConfig = [];

    /// <summary>Without any, bosses keep their tempers.</summary>
    public List<ExpeditionBossAngryConfig> BossAngryConfig = [];

    public Dictionary<string, BossAngryConfig> DictAngryConfigDetail = [];

    /// <summary>A higher one draws all goods anew.</summary>
    public int NodePurchaseVersion;

    public List<EventExpeditionGiftPathConfig> NodePurchaseConfig = [];
}

/// <summary>Something that can be bought behind a map of the expedition.</summary>
public class EventExpeditionGiftPathConfig : EventRoadGiftPathItem
{
    public int mapId;
}
