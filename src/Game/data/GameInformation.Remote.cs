using Cindertide.Engine;

namespace Cindertide.Game;

// Tables and switches that the operators can replace.
public partial class GameInformation
{
    private List<ChapterPackInfo> chapterPackInfosFromRemoteConfig;

    /// <summary>Battles without a video after which the premium card is offered; 0 for never.</summary>
    public int interstitialCountToPopupMonthlyCard => FirebaseInit.GetValueRemoteConfig<int>(FirebaseRemoteConfigKey.kInterstitialCountToPopupMonthlyCard);

    public CheckInternetConfig CheckInternetConfig => RemoteTables.Get<CheckInternetConfig>(FirebaseRemoteConfigKey.kCheckInternetConfig);

    public float EnemyArmourRatioRemote => FirebaseInit.GetValueRemoteConfig<int>(FirebaseRemoteConfigKey.kEnemyArmourRatio) is > 0 and var ratio ? ratio : EnemyArmourRatio;

    public FBLoginRewardConfig FBLoginRewardConfig => RemoteTables.Get<FBLoginRewardConfig>(FirebaseRemoteConfigKey.kFBLoginReward);

    public ChapterPackInfoList chapterPackInfoList => Assets.Load<ChapterPackInfoList>("DataObject/Shop/ChapterPacks");

    /// <summary>Puts the fetched values into the tables; the game asks them only afterwards. Once in a run.</summary>
    public void MergeWithRemote()
    {
        DOListShip.Instance.SyncWithRemoteCustomInfo(FirebaseInit.GetValueRemoteConfig<List<ShipCustomInfo>>(FirebaseRemoteConfigKey.kCustomShipInfo));
        if (FirebaseInit.GetValueRemoteConfig<List<VipLevelInfo>>(FirebaseRemoteConfigKey.kVipLevelInfo) is { Count: > 0 } levels)
            vipInfo.levels = levels;
        if (FirebaseInit.GetValueRemoteConfig<DailyShopInfo>(FirebaseRemoteConfigKey.kExchangeInfoSubmarineVolcano) is { } shop)
            mapSubmarineVolcanoInfo.listRewardExchangeInfo = shop;
        GachaWheelConfig.MergeWithRemote();
        EventFireworksSeasonConfig.MergeWithRemote(FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kEventFireworksSeason02));
        MiniFortuneTreeConfig.MergeWithRemote(FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kMiniFortuneTreeConfig));
        DOOfferEvolveDesign.Instance.MergeWithRemote();
        DOOfferLevelupDesign.Instance.MergeWithRemote();
        // One without prices could not say what a revive costs.
        if (FirebaseInit.GetValueRemoteConfig<StoryExtraStageInfo>(FirebaseRemoteConfigKey.kStoryExtraStageInfo) is { diamondNeedToRevive.Count: > 0 } extraStages)
            storyExtraStageInfo = extraStages;
        var news = FirebaseInit.GetValueRemoteConfig<List<AppUpdateContentInfoElement>>(FirebaseRemoteConfigKey.kAppUpdateInfo, []);
        appUpdateContentInfo.listUpdates.ForEach(update => update.MergeInfo(news.Find(other => other.type == update.type)));
    }

    public bool EnableLeagueMeta() => FirebaseInit.IsOn(FirebaseRemoteConfigKey.kEnableLeagueMeta);

    /// <summary>The operators' packs under the products of the built-in ones; without any, those.</summary>
    public List<ChapterPackInfo> GetchapterPackInfos()
    {
        if (chapterPackInfosFromRemoteConfig is not { Count: > 0 })
        {
            chapterPackInfosFromRemoteConfig = [.. RemoteTables.Get<List<string>>(FirebaseRemoteConfigKey.kChapterPackReward).Select(ChapterPackInfo.Parse).OfType<ChapterPackInfo>()];
            foreach (var pack in chapterPackInfosFromRemoteConfig)
            {
                if (chapterPackInfoList.chapterPackInfos.Find(own => own.chapter == pack.chapter) is not { } own)
                    continue;
                pack.customAndroidId = own.customAndroidId;
                pack.customIosId = own.customIosId;
            }
        }
        return chapterPackInfosFromRemoteConfig.Count > 0 ? chapterPackInfosFromRemoteConfig : chapterPackInfoList.chapterPackInfos;
    }

    public bool IsChapterPack(string packId) => GetchapterPackInfos().Exists(pack => pack.FullPackId == packId);
}

/// <summary>When the game asks whether its services can be reached.</summary>
public class CheckInternetConfig
{
    public bool CheckInternetAllFeatures;
    public bool CheckNetworkDuringBattle;

    /// <summary>Seconds.</summary>
    public float IntervalCheckDuringBattle = 60;
}
