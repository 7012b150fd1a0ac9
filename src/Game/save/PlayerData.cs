namespace Cindertide.Game;

/// <summary>The player's account: identity, level, currencies, stamina, perks and the one-time marks of many features.</summary>
public partial class PlayerData : IResetOnNewDay, IHasDates
{
    /// <summary>As the time of the next stamina point: regeneration does not run.</summary>
    public static readonly DateTime zeroTime = new(1970, 1, 1);

    [NotSaved] public bool IsValidatedData;

    public bool isClaimedFBLoginReward;

    /// <summary>Empty for a guest.</summary>
    public string socialId = "";

    public string tallyhiveUUID = "";
    public int gold;

    /// <summary>Parts that help any ship to evolve.</summary>
    public int genericShipPart;

    public List<StageUnlockFeatureData> unlockedFeatured = [];
    public List<TokenRemainEventData> tokenRemainEventData = [];
    public NewStartPackSaveData newStarterPackData = new();
    public List<OfferSaveData> currentEvolveShipOffer = [];
    public List<OfferSaveData> currentLevelShipOffer = [];
    public DateTime lastTimeBuyLevelShipOffer;
    public bool tutorialRemindUpradeShipCompleted;
    public bool showedDialogTutorialElemenet;
    public bool activatedDroneBoxIcon;
    public bool showedDialogTutorialIncreaseDmg;
    public bool showedDialogTutorialDecreaseDmg;
    public int diamond;

    /// <summary>The saving of the first piggy bank; now it is kept for each level.</summary>
    public float piggyBank;

    public int piggyLevelIndex;
    public List<PiggySpentTracker> listPiggySpent = [];
    public int timeLeagueUp;
    public int socialPoint;
    public int medal;
    public int specialSkillItem;
    public int petDoubleExpItem;

    /// <summary>There is an account once it is not empty.</summary>
    public string name = "";

    public string avatarUrl = "";
    public string currentSelectingAvatar = "";
    private bool _doneFirstTimeSyncSocialAvatar;
    public int level;
    public int staminaPackCount;
    public int changeNameCount;

    /// <summary>Towards the next level.</summary>
    public int exp;

    public bool hasEggHatchSeasonPerk;
    public bool hasEggChangeDropRateSeasonPerk;
    public bool hasGoldSeasonPerk;
    public bool hasDoublePetEXPPerk;
    public bool hasFreeDailyShopRefreshPerk;
    public bool hasIncreaseEquipmentUpgradeRatePerk;
    public bool hasReviveSeasonPerk;
    public bool hasIncreaseSlotTimeBoxPerk;

    public int totalLoginTime;
    public DateTime firstLoginTime;
    public DateTime lastShowAOATime;
    public DateTime lastLostFocusTime;
    public int sessionCount;

    /// <summary>Days on which the game was played.</summary>
    public int DayActiveCount = 1;

    public DateTime firstLoginDate_version_newStaterPack;
    public bool setted_firstLoginDate_version_newStaterPack;
    public bool settedFirstLoginTime;

    /// <summary>Until diamonds are spent again.</summary>
    public bool justBoughtIAPPackage;

    public string idIAPPackageBoughtRecent = "";
    public List<PurchasedIAP> listPurchasedIAP = [];
    public List<StackableItemNum> stackableItemNums = [];
    public DateTime lastTimeClickCloseBannerButton;
    public bool playedTutorialUnlockBattlePass;
    public bool playedTutorialUnlockPatrol;

    /// <inheritdoc cref="ShipPatrolData.steps"/>
    public int patrolSteps;

    private List<TrackFeatureUnlockAnim> _trackFeatureUnlockAnim = [];
    private WSStaminaInfo _staminaInfo = new();
    public VipData vipData = new();
    public SeasonPassData seasonPassData = new();

    public int countPopupPremiumForInterstitial;
    public int interstitialShowOnDay;

    /// <summary>Cards whose rewards may raise the stamina maximum.</summary>
    public List<string> allPremiumCardIds = [GameConstant.CARD_PREMIUM_ID, GameConstant.CARD_SUPER_PREMIUM_ID];

    /// <summary>When the next stamina point is due.</summary>
    public DateTime timeToRegainStamina;
}
