namespace Cindertide.Game;

/// <summary>Names and numbers that several subsystems share.</summary>
public static class GameConstant
{
    // Events of the bus.
    public const string COLLECT_EVENT_TOKEN = nameof(COLLECT_EVENT_TOKEN);
    public const string OnGoHome = nameof(OnGoHome);
    public const string OnNewDay = nameof(OnNewDay);
    public const string OnNewMail = nameof(OnNewMail);

    /// <summary>A timed event or an offer has come or gone while the player is at home.</summary>
    public const string OnTurn = nameof(OnTurn);

    public const string OnMissionDone = nameof(OnMissionDone);
    public const string SceneLoaded = nameof(SceneLoaded);
    public const string OnUpdateVipPoint = nameof(OnUpdateVipPoint);
    public const string EVENT_UNLOCK_NEW_STAGE = nameof(EVENT_UNLOCK_NEW_STAGE);
    public const string EVENT_POPUP_SPECIAL_OFFER_CLOSED = nameof(EVENT_POPUP_SPECIAL_OFFER_CLOSED);
    public const string OnFetchRemoteComplete = nameof(OnFetchRemoteComplete);
    public const string OnStartLoadScene = nameof(OnStartLoadScene);
    public const string OnChangeSeasonEndTime = nameof(OnChangeSeasonEndTime);
    public const string OnLevelUpShip = nameof(OnLevelUpShip);
    public const string MOUNT_DATA_CHANGED = nameof(MOUNT_DATA_CHANGED);

    /// <summary>The portrait or the name.</summary>
    public const string OnChangedPlayerAvatar = nameof(OnChangedPlayerAvatar);

    public const string OnChangeGold = nameof(OnChangeGold);
    public const string REFRESH_CURRENCY = nameof(REFRESH_CURRENCY);

    /// <summary>With the item, the amount, the most there can be, and the time until the next point.</summary>
    public const string REFRESH_STAMINA = nameof(REFRESH_STAMINA);

    public const string REFRESH_PAYING_USER = nameof(REFRESH_PAYING_USER);
    public const string OnActiveSkipAd = nameof(OnActiveSkipAd);
    public const string OnBuyMonthlyCard = nameof(OnBuyMonthlyCard);
    public const string OnUpdateChestShipShardGuarantee = nameof(OnUpdateChestShipShardGuarantee);
    public const string OnUpdateEventShipShardGuarantee = nameof(OnUpdateEventShipShardGuarantee);
    public const string OnTreasureHuntClickPet = nameof(OnTreasureHuntClickPet);
    public const string OnStackableItemNumChange = nameof(OnStackableItemNumChange);
    public const string OnStoryModeOnGlowRewardChest = nameof(OnStoryModeOnGlowRewardChest);
    public const string OnChangePosBtnDrone = nameof(OnChangePosBtnDrone);
    public const string OnClickShipCloseSkill = nameof(OnClickShipCloseSkill);
    public const string OnClickShipCloseBonusEffect = nameof(OnClickShipCloseBonusEffect);
    public const string OnBeginChangePet = nameof(OnBeginChangePet);
    public const string EndChangePet = nameof(EndChangePet);
    public const string OnEquipDrone = nameof(OnEquipDrone);
    public const string OnSwitchSquadUi = nameof(OnSwitchSquadUi);
    public const string OnChooseDroneShard = nameof(OnChooseDroneShard);
    public const string OnExchangeDroneShard = nameof(OnExchangeDroneShard);
    public const string OnWatchAdsUnlockShip = nameof(OnWatchAdsUnlockShip);
    public const string OnSummonShip = nameof(OnSummonShip);
    public const string OnOpenTimeBox = nameof(OnOpenTimeBox);
    public const string OnChangeDps = nameof(OnChangeDps);
    public const string OnCraftPet = nameof(OnCraftPet);
    public const string OnSeePet = nameof(OnSeePet);
    public const string OnOpenPopupNavyRankInfo = nameof(OnOpenPopupNavyRankInfo);
    public const string OnKillAllVollex = nameof(OnKillAllVollex);
    public const string OnSyncGroupIntroPath = nameof(OnSyncGroupIntroPath);
    public const string OnChangeTabInShipManager = nameof(OnChangeTabInShipManager);
    public const string OnAddEffectElement = nameof(OnAddEffectElement);
    public const string OnEffectHitUpDown = nameof(OnEffectHitUpDown);
    public const string OnStartAnimPassive2Mount22 = nameof(OnStartAnimPassive2Mount22);

    // Premium cards by store product.
    public const string CARD_PREMIUM_ID = "monthly.premium.card";
    public const string CARD_SUPER_PREMIUM_ID = "monthly.premium.card.super";
    public const string CARD_PREMIUM_SUBCRIPTION_ID = "monthly.premium.card.subcription";
    public const string CARD_SUPER_PREMIUM_SUBCRIPTION_ID = "monthly.premium.card.super.subcription";

    // Terms of the premium perks.
    public const string PremiumPerkRemoveAd = "UI/PremiumPerkRemoveAd";
    public const string PremiumPerkAdFreeReward = "UI/PremiumPerkAdFreeReward";
    public const string PremiumPerkAdFreeRewardDesc = "UI/PremiumPerkAdFreeRewardDesc";
    public const string PremiumPerkPatrolSpdUp = "UI/PremiumPerkPatrolSpdUp";
    public const string PremiumPerkInstantDiamond = "UI/PremiumPerkInstantDiamond";
    public const string PremiumPerkDailyDiamond = "UI/PremiumPerkDailyDiamond";
    public const string PremiumCardMail = "UI/PremiumCardMail";
    public const string SuperPremiumCardMail = "UI/SuperPremiumCardMail";
    public const string PremiumPerkBonusMaxFuel = "UI/PremiumPerkBonusMaxFuel";

    // Keys of the device's settings.
    public const string KEY_SAVE_EVENT_PIGGY_START_TIME = "EVENT_PIGGY_START_TIME";
    public const string LAST_SEND_SUPPORT_TICKET = "LAST_SEND_SUPPORT_TICKET";
    public const string KEY_ENABLE_CHEAT_TIME = "ENABLE_CHEAT_TIME";
    public const string KEY_DISABLE_GET_REMOTE_CONFIG = "KEY_DISABLE_GET_REMOTE_CONFIG";
    public const string DEV_FORCE_SHOW_BANNER = "dev_force_show_banner";
    public const string DEV_VERSION_CHECK_FORCE_BANNER = "dev_version_check_force_show_banner";
    public const string HasCheckFSBattlePass = "HasUnlockedBattlePass";

    /// <summary>Extra stages to one story stage.</summary>
    public const int MAX_EXTRA_EACH_STAGE = 3;

    /// <summary>Seconds: 30 days.</summary>
    public const int expireMailTime = 2592000;

    /// <summary>Thanks for an advert after a battle.</summary>
    public const int interstitialDiamondReward = 2;

    /// <summary>Half the height of the battle view, in world units.</summary>
    public const float MAP_HALF_HEIGHT = 5.12f;

    /// <summary>Seconds between two hit effects on one enemy.</summary>
    public const float effectHitThresHold = 0.15f;

    /// <summary>Switches nothing: the Great Wheel comes by the calendar, and <see cref="FirebaseRemoteConfigKey.kEnableGachaWheel"/> lets it take the place of the shop's chests.</summary>
    public const bool ENABLE_EVENT_GACHA_WHEEL = false;

    /// <summary>Short names for what premium cards give. The lines on the cards themselves are those of <see cref="PremiumCardView"/>.</summary>
    public static readonly IReadOnlyDictionary<ItemInfo.ItemID, string> MappingPremiumCard = new Dictionary<ItemInfo.ItemID, string>
    {
        [ItemInfo.ItemID.RemoveAds] = PremiumPerkRemoveAd,
        [ItemInfo.ItemID.REMOVE_RV_ADS] = PremiumPerkAdFreeReward,
        [ItemInfo.ItemID.SPEED_UP_PATROL_LIMIT] = PremiumPerkPatrolSpdUp,
        [ItemInfo.ItemID.diamond] = PremiumPerkInstantDiamond,
        [ItemInfo.ItemID.DailyDiamond] = PremiumPerkDailyDiamond,
        [ItemInfo.ItemID.BonusMaxFuel] = PremiumPerkBonusMaxFuel,
    };

    /// <summary>Whether several reminders of a kind may wait at the same time.</summary>
    public static bool AllowMultiNotifications(ENUM_NOTI type) => type is ENUM_NOTI.NONE or ENUM_NOTI.EGG_HATCHED;
}
