/*
 * Gives the texts by which features ask FirebaseInit for remote values. A lookup takes the fetched
 * value, then one set by FakeDefaultKey, then the built-in one, and answers with an empty text
 * when none of them has the key. The constant's text, not its C# name, has to match, so a changed
 * text must change in RemoteDefaults.json and where operators set it as well. Each key falls back
 * on its own, so related keys can mix fetched and built-in values. A few constants are patterns or
 * prefixes that callers complete before the lookup.
 */
namespace Cindertide.Game;

/// <summary>
/// The keys of the remote configuration. RemoteDefaults.json holds their built-in values. What a single value can be stands beside its key, for
/// tables beside their fields.
/// </summary>
public static class FirebaseRemoteConfigKey
{
    // Program and device.
    public const string kVersion = "version_android";
    public const string kAppUpdateInfo = "appUpdateInfo";
    public const string kNeverSleepScreen = "neverSleepScreen";
    public const string kContinuousSave = "continuousSave";
    /// <summary>
    /// Here the leading k belongs to the key's text too, so it must not be dropped to match the
    /// neighbours.
    /// </summary>
    public const string kStackTraceErrorSave = "kStackTraceErrorSave";
    public const string kClearRamBeforeAds = "ClearRamBeforeAds";
    public const string kLdVersion = "ldVersion";
    public const string kBeaconryAnalyticEvent = "BeaconryAnalyticEvent";
    public const string kThankYouLettersConfig = "ThankYouLettersConfig";

    /// <summary>What a service would announce at home, for who plays without one.</summary>
    public const string kAnnouncements = "Announcements";

    /// <summary>What the story's chapters give whoever reaches them, a text for each.</summary>
    [Pool]
    public const string kInstantRewards = "InstantRewards";
    public const string kUnlockFeatureData = "UnlockFeatureData";
    public const string kBoosterDropConfig = "BoosterDropConfig";
    /// <summary>
    /// The _v2 is part of the key: a value set under "checkInternetConfig" is not found by this
    /// constant.
    /// </summary>
    public const string kCheckInternetConfig = "checkInternetConfig_v2";
    /// <summary>
    /// A key of its own, although its text begins with the one above. Lookups compare whole texts,
    /// so setting one leaves the other at its built-in value.
    /// </summary>
    public const string kCheckInternetInterval = "checkInternetConfig_v2_Interval";

    // Videos and banners.
    [Limits(0, 100)]
    public const string kAdsRewardedBoxAppearanceRate = "ads_rewarded_box_appearance_rate";
    public const string kAdAfterResults = "ad_show_after_result";
    public const string kDelayFirstViewReward = "delay_first_view_reward";
    /// <summary>
    /// Each reward has its own remain_time key and there is no common one behind them, so a change
    /// meant for all has to be set under each.
    /// </summary>
    public const string kRemainTimeRewardDiamond = "remain_time_reward_diamond";
    public const string kRemainTimeRewardGold = "remain_time_reward_gold";
    public const string kRemainTimeRewardMana = "remain_time_reward_mana";
    public const string kRemainTimeRewardEggDestroy = "remain_time_reward_egg_destroy";
    public const string kRemainTimeRewardLuckyWheel = "remain_time_reward_lucky_wheel";
    public const string kBannerInGameplay = "banner_in_gameplay";
    public const string kBannerPosition = "banner_position";
    public const string kForceShowBanner = "forceShowBanner";
    [Build]
    public const string kCheckForceShowBannerVersion = "checkForceShowBannerVersion";
    public const string kEnableBannerAtSplashScreen = "enableBannerAtSplashScreen";
    public const string kDelayShowCloseButtonBanner = "delayShowCloseButtonBanner";
    public const string kFSBannerConfig = "FS_Banner_Config";
    public const string kInterstitialCountToPopupMonthlyCard = "interstitialCountToPopupMonthlyCard";
    public const string kEnableWarningBeforeFSAds = "enableWarningBeforeFSAds";
    public const string kEnableToggleDontShowToday = "EnableToggleDontShowToday";
    public const string kCustomRewardRuleByStage = "customRewardRuleByStage";

    // Shop, offers and purchases.
    [Limits(1, 100)]
    public const string kDiamondPackMin = "diamond_pack_min";
    public const string kLoginpackShowAt = "loginpack_show_at";
    [Limits(0, 1000)]
    public const string kLoginpackDelay = "loginpack_delay";
    /// <summary>
    /// Set this together with the maximum. Each of the two falls back separately, so a fetched
    /// minimum can meet a built-in maximum, and raising the minimum alone can carry it past the
    /// other.
    /// </summary>
    public const string kPlaygameofferMinRequired = "playgameoffer_min_required";
    public const string kPlaygameofferMaxRequired = "playgameoffer_max_required";
    public const string kLimitOfferLayout = "limit_offer_layout";
    /// <summary>
    /// This and the three keys after it have no k in their C# names, so name and text are the same;
    /// renaming the constant must still leave the text alone.
    /// </summary>
    public const string freeStarterOffer = "freeStarterOffer";
    public const string freeSpecialOffer = "freeSpecialOffer";
    public const string freeDailyOffer = "freeDailyOffer";
    public const string freeWeeklyOffer = "freeWeeklyOffer";
    public const string kFreeEggCountdownTime = "freeEggCountdownTime";
    public const string kFreeEggDroneCountdownTime = "freeEggDroneCountdownTime";
    public const string kFreeEggEquipmentCountdownTime = "freeEggEquipmentCountdownTime";
    public const string kFreePremiumEggEquipmentCountdownTime = "freePremiumEggEquipmentCountdownTime";
    public const string kFreePremiumEggDroneCountdownTime = "freePremiumEggDroneCountdownTime";
    public const string kPricePremiumDrone = "pricePremiumDrone";
    public const string kPricePremiumEquipment = "pricePremiumEquipment";
    /// <summary>
    /// The spelling "Coutdown" is part of the text in this key and the next, and has to be the same
    /// wherever their values are set.
    /// </summary>
    public const string kShopChestPremiumCoutdownAtBegin = "shopChestPremiumCoutdownAtBegin";
    public const string kShopChestCommonCoutdownAtBegin = "shopChestCommonCoutdownAtBegin";
    public const string kShopDiamondOnTop = "shopDiamondOnTop";
    public const string kEnableGuaranteeShop = "enableGuaranteeShop";
    public const string kEnableGuaranteeEvent01ShipShardChest = "enableGuaranteeEvent01ShipShardChest";
    /// <summary>
    /// The range starts at -1, where the refresh limits after it start at 0, so whoever reads this
    /// must expect a negative number and not use it unchecked as a count.
    /// </summary>
    [Limits(-1, 1000)]
    public const string kLimitRefreshDailyShop = "limitRefreshDailyShop";
    /// <summary>
    /// Zero is within the range, so readers have to cope with no free turn at all.
    /// </summary>
    [Limits(0, 1000)]
    public const string kFreeDailyRefreshTurn = "freeDailyRefreshTurn";
    [Limits(0, 1000)]
    public const string kLimitRefreshLuckywheel = "limitRefreshLuckywheel";
    /// <summary>
    /// The text ends in V2 though the C# name does not; search for the text when tracing a value
    /// that operators have set.
    /// </summary>
    public const string kShopChestGuaranteeByStar = "shopChestGuaranteeByStarV2";
    public const string kFreeDailyData = "freeDailyData";
    public const string kGoldTimeSetConfig = "goldTimeSetConfig";
    public const string kDiamondTimeSetConfig = "diamondTimeSetConfig";
    /// <summary>
    /// Bears the same mark as kGamePlayAdditionalRewardInfoOffset, so a change to what that mark
    /// allows touches both keys.
    /// </summary>
    [Growth]
    public const string kGoldEarnPerVideoOffset = "goldEarnPerVideoOffset";
    public const string kCashShopInfoOffset = "cashShopInfoOffset";
    public const string kPremiumMonthlyCardDiamondConfig = "premiumMonthlyCardDiamondConfig";
    public const string kChapterPackReward = "chapterPackReward_v2";
    /// <summary>
    /// As with the playgameoffer pair, minimum and maximum are looked up separately and should be
    /// changed together.
    /// </summary>
    public const string kLoseTimeAutoPopupChapterPackMin = "loseTimeAutoPopupChapterPackMin";
    public const string kLoseTimeAutoPopupChapterPackMax = "loseTimeAutoPopupChapterPackMax";
    public const string kNewStarterpackData = "NewStarterpackData_v2";
    public const string kOfferEvolveShipDesign = "OfferEvolveShipDesign";
    public const string kOfferLevelUpShipDesign = "OfferLevelUpShipDesign";
    public const string kTimeBoxConfig = "TimeBoxConfig";
    public const string kCustomShipShardData = "customShipShardData";
    public const string kCustomShipInfo = "customShipInfo";
    public const string kEnablePiggyRV = "enablePiggyRV";
    public const string kEnablePiggyStageRV = "enablePiggyStageRV";
    /// <summary>
    /// The piggy and the piggy stage have separate keys for their daily maximum and for what a
    /// video earns, so changing one leaves the other as it was.
    /// </summary>
    [Limits(0, 1000)]
    public const string kMaxPiggyAdsPerDay = "maxPiggyAdsPerDay";
    [Limits(0, 1000)]
    public const string kMaxPiggyStageAdsPerDay = "maxPiggyStageAdsPerDay";
    [Limits(0, 1000)]
    public const string kPiggyAdsEarn = "piggyAdsEarn";
    [Limits(0, 1000)]
    public const string kPiggyStageAdsEarn = "piggyStageAdsEarn";
    [Limits(0, 1000)]
    public const string kMaxTimeSpeedUpPatrol = "maxTimeSpeedUpPatrol";
    /// <summary>
    /// Unlike the number of speed-ups above, which may be 0, this range starts at 3600, so zero is
    /// no way to switch the duration off.
    /// </summary>
    [Limits(3600, 604800)]
    public const string kMaxDurationSpeedUpPatrol = "maxDurationSpeedUpPatrol";
    public const string kFBLoginReward = "FBLoginReward02";
    /// <summary>
    /// One text holds all the weights, parted by commas: "5,3,2" is three entries. The lookup
    /// returns it whole, so the order of entries matters to whoever splits it.
    /// </summary>
    [Items(',')]
    public const string kGeneralWeightRandomSoulStoneV2 = "generalWeightRandomSoulStoneV2";
    public const string kCustomDailyBattleGiftBoxInfo = "customDailyBattleGiftBoxInfo";

    // Battles, stages and revives.
    public const string kMonsterExplosion = "monster_explosion";
    public const string kMonsterHpBar = "monster_hp_bar";
    public const string kTutorialGunType = "tutorial_gun_type";
    /// <summary>
    /// May be 0, which wipes out whatever is multiplied by it.
    /// </summary>
    [Limits(0, 100)]
    public const string kGoldDropMultiplier = "gold_drop_multiplier";
    [Limits(0, 100)]
    public const string kGoldGravity = "gold_gravity";
    [Limits(0, 1000)]
    public const string kReviveCountdownTime = "ReviveCountdownTime";
    public const string kViewAdsRevive = "view_ads_revive";
    [Limits(0, 1000)]
    public const string kMaxCoinDropTimeStoryMode = "maxCoinDropTimeStoryMode";
    /// <summary>
    /// The range starts at 1, here and for the extra stages below, so neither coin multiplier can
    /// shrink an amount as kGoldDropMultiplier can.
    /// </summary>
    [Limits(1, 100)]
    public const string kCoinDropStoryModeMultiplier = "coinDropStoryModeMultiplier";
    [Limits(1, 100)]
    public const string kCoinDropExtraStageStoryModeMultiplier = "coinDropExtraStageStoryModeMultiplier";
    public const string kIncreaseLvlDiffGun = "increaseLvlDiffGun";
    public const string kLevelDesignAug23 = "levelDesignAug23";
    public const string kNumStackSpecialSkill = "numStackSpecialSkill";
    public const string kEnemyDropItem = "enemyDropItem";
    public const string kEnemyDisableHPBar = "enemyDisableHPBar";
    public const string kStageUnlockMixedWave = "stageUnlockMixedWave";
    [Limits(0, 1000)]
    public const string kEnemyArmourRatio = "enemyArmourRatio";
    public const string kSubmarineVolcanoModeInfoCoefficient = "SubmarineVolcanoModeInfo_Coefficient";
    [Growth]
    public const string kGamePlayAdditionalRewardInfoOffset = "gamePlayAdditionalRewardInfoOffset";
    /// <summary>
    /// One key covers the whole range, so both its ends come from the same source, unlike limits
    /// that are split into a minimum and a maximum key.
    /// </summary>
    [Span(0, 100)]
    public const string kGamePlayAdditionalRewardInfoGoldRange = "gamePlayAdditionalRewardInfoGoldRange";
    public const string kShipGrowthValue = "shipGrowthValueV2";
    public const string kStoryExtraStageInfo = "storyExtraStageInfo";
    public const string kNumReviveEachBattle = "numReviveEachBattle";
    public const string kNumReviveByAdPerDay = "numReviveByAdPerDay";
    public const string kReviveDiamondCostEachBattle = "reviveDiamondCostEachBattle";
    public const string kCustomTimeMGChestStory = "customTimeMGChestStory";
    public const string kCoinDropConfig = "coinDropConfig";
    public const string kCustomStoryModeData = "customStoryModeData";
    public const string kCustomStoryModeMultiHpScaleGachawheel = "customStoryModeMultiHpScaleGachawheel";
    public const string kCustomBonusStageData = "customBonusStageData";
    public const string kBattleOffsetScore = "BattleOffsetScore";

    // Events, gacha and leagues.
    public const string kValueEventInGame04 = "ValueEventInGame04";
    /// <summary>
    /// The numbers are part of the names and leave gaps, as from 06 to 13 further down, so these
    /// keys cannot be walked through by counting.
    /// </summary>
    public const string kValueMetaEvent04 = "ValueMetaEvent04";
    public const string kValueMetaEvent05 = "ValueMetaEvent05";
    public const string kValueMetaEvent06 = "ValueMetaEvent06";
    public const string kValueMetaEvent13 = "ValueMetaEvent13";
    public const string kValueMetaEvent18 = "ValueMetaEvent18";
    public const string kValueMetaEvent19 = "ValueMetaEvent19";
    public const string kValueMetaEvent20PiggyBankReworks = "ValueMetaEvent20_PiggyBank_Reworks";
    /// <summary>
    /// The text has a small "lv" where the C# name has "Lv". Each of the three levels is a full key
    /// and falls back without regard to the others.
    /// </summary>
    public const string kValueMetaEventPiggyBankWelcomeLv1 = "ValueMetaEvent_PiggyBank_Welcome_lv1";
    public const string kValueMetaEventPiggyBankWelcomeLv2 = "ValueMetaEvent_PiggyBank_Welcome_lv2";
    public const string kValueMetaEventPiggyBankWelcomeLv3 = "ValueMetaEvent_PiggyBank_Welcome_lv3";
    public const string kValueMetaEvent21 = "ValueMetaEvent21";
    public const string kValueMetaEvent22 = "ValueMetaEvent22";
    /// <summary>
    /// Name and text differ altogether here: a search for "SubmarineVolcano" among the operators'
    /// values misses this one, while the exchange key below does carry that word.
    /// </summary>
    public const string kValueMetaEventSubmarineVolcano = "ValueMetaEventXMas";
    public const string kExchangeInfoSubmarineVolcano = "ExchangeInfoSubmarineVolcano_v2";
    public const string kValueMetaEventDoubleFirstBuyDiamond = "ValueMetaEvent_DoubleFirstBuyDiamond";
    public const string kValueMetaEventShipShardChest = "ValueMetaEvent_ShipShardChest";
    public const string kValueMetaEventRefinedShipShardChest = "ValueMetaEvent_RefinedShipShardChest";
    /// <summary>
    /// The number has two digits: a key built in code needs the format "00", so that 7 gives
    /// "Rotating_Banner_07". "Rotating_Banner_7" is another key.
    /// </summary>
    public const string kRotatingBanner01 = "Rotating_Banner_01";
    public const string kRotatingBanner02 = "Rotating_Banner_02";
    public const string kRotatingBanner03 = "Rotating_Banner_03";
    public const string kRotatingBanner04 = "Rotating_Banner_04";
    public const string kRotatingBanner05 = "Rotating_Banner_05";
    public const string kRotatingBanner06 = "Rotating_Banner_06";
    public const string kRotatingBanner07 = "Rotating_Banner_07";
    public const string kEnableGachaWheel = "enableGachaWheel";

    /// <summary>Takes the level.</summary>
    public const string kLevelGachaWheelConfig = "GachaWheel_Level{0:00}";
    /// <summary>
    /// Complete as it stands, unlike the wheel's pattern above, which has to go through
    /// string.Format first: level 3 gives "GachaWheel_Level03".
    /// </summary>
    public const string kMiniFortuneTreeConfig = "MiniFortuneTreeConfig_v2";

    /// <summary>Completed by the season in two digits, as the next one.</summary>
    public const string kInternalTreeConfigPrefix = "InternalTreeConfig_";
    /// <summary>
    /// Season 2 gives "EventFireworksTreeConfig_02". The prefix alone is not meant for a lookup.
    /// </summary>
    public const string kEventFireworksTreeConfigPrefix = "EventFireworksTreeConfig_";
    /// <summary>
    /// A full key with its season already in it; nothing is to be appended, and another season
    /// needs a constant of its own.
    /// </summary>
    public const string kEventFireworksSeason02 = "EventFireworksSeason02";

    /// <summary>The season has missions of each week beside those of the day.</summary>
    public const string kEnableWeeklyMissions = "enableWeeklyMissions";
    public const string kSeasonPassRewardData = "SeasonPassRewardData";
    public const string kVipLevelInfo = "vipLevelInfo";
    /// <summary>
    /// Looked up apart from the league tables below, so a fetched switch can take effect while the
    /// tables still come from the built-in values.
    /// </summary>
    public const string kEnableLeagueMeta = "enableLeagueMeta";
    public const string kLeagueSeasonMetaConstant = "leagueSeasonMetaConstant";
    public const string kLeagueSeasonMetaBoost = "leagueSeasonMetaBoost";
    public const string kLeagueSeasonMetaEvent = "leagueSeasonMetaEvent";
    public const string kLeagueEnergyCost = "leagueEnergyCost";
}
