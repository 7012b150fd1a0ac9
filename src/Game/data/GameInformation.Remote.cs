using Cindertide.Engine;

namespace Cindertide.Game;

// Tables and switches that the operators can replace.
public partial class GameInformation
{
    private List<ChapterPackInfo> chapterPackInfosFromRemoteConfig;

    /// <summary>With each of so many adverts of a day that came unasked the premium card is offered; 0 for never.</summary>
    public int interstitialCountToPopupMonthlyCard => RemoteTables.Read<int>(FirebaseRemoteConfigKey.kInterstitialCountToPopupMonthlyCard);

    public CheckInternetConfig CheckInternetConfig => RemoteTables.Get<CheckInternetConfig>(FirebaseRemoteConfigKey.kCheckInternetConfig);

    public float EnemyArmourRatioRemote => RemoteTables.Read<int>(FirebaseRemoteConfigKey.kEnemyArmourRatio) is > 0 and var ratio ? ratio : EnemyArmourRatio;

    public FBLoginRewardConfig FBLoginRewardConfig => RemoteTables.Get<FBLoginRewardConfig>(FirebaseRemoteConfigKey.kFBLoginReward);

    public ChapterPackInfoList chapterPackInfoList => Assets.Load<ChapterPackInfoList>("DataObject/Shop/ChapterPacks")!;

    /// <summary>Puts the operators' values into the tables, whenever some have come; the game asks them only afterwards.</summary>
    public void MergeWithRemote()
    {
        World.Current.Get<AuthorsTables>().PutBack();
        chapterPackInfosFromRemoteConfig = [];
        Safely.Do(() => DOListShip.Instance.SyncWithRemoteCustomInfo(RemoteTables.Read<List<ShipCustomInfo>>(FirebaseRemoteConfigKey.kCustomShipInfo)));
        // Players hold the highest ones already.
        if (RemoteTables.Read<List<VipLevelInfo>>(FirebaseRemoteConfigKey.kVipLevelInfo) is { Count: > 0 } levels)
        {
            if (levels.Count >= vipInfo.levels.Count)
                AuthorsTables.Change(vipInfo, table => table.levels = levels);
            else
                World.Current.Log.Error($"{FirebaseRemoteConfigKey.kVipLevelInfo} cannot be read: it has {levels.Count} levels, not {vipInfo.levels.Count}");
        }
        if (RemoteTables.Read<DailyShopInfo>(FirebaseRemoteConfigKey.kExchangeInfoSubmarineVolcano) is { } shop)
            AuthorsTables.Change(mapSubmarineVolcanoInfo, table => table.listRewardExchangeInfo = shop);
        Safely.Do(shopInfo.SyncRemoteConfig);
        Safely.Do(GachaWheelConfig.MergeWithRemote);
        Safely.Do(() => EventFireworksSeasonConfig.MergeWithRemote(FirebaseRemoteConfigKey.kEventFireworksSeason02));
        Safely.Do(() => MiniFortuneTreeConfig.MergeWithRemote(FirebaseRemoteConfigKey.kMiniFortuneTreeConfig));
        Safely.Do(DOOfferEvolveDesign.Instance.MergeWithRemote);
        Safely.Do(DOOfferLevelupDesign.Instance.MergeWithRemote);
        // One without prices could not say what a revive costs.
        if (RemoteTables.Read<StoryExtraStageInfo>(FirebaseRemoteConfigKey.kStoryExtraStageInfo) is { diamondNeedToRevive.Count: > 0 } extraStages)
            AuthorsTables.Change(this, table => table.storyExtraStageInfo = extraStages);
        // Without any the story's tables need not be there yet.
        if (RemoteTables.Read<List<string>>(FirebaseRemoteConfigKey.kInstantRewards) is { Count: > 0 } gifts)
            Safely.Do(() => mapStoryModeInfo.UpdateInstantRewards(gifts));
        var news = RemoteTables.Read<List<AppUpdateContentInfoElement>>(FirebaseRemoteConfigKey.kAppUpdateInfo, []);
        appUpdateContentInfo.listUpdates.ForEach(update => update.MergeInfo(news.Find(other => other.type == update.type)));
        if (FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kSeasonPassRewardData) is { Length: > 0 } seasonRewards)
            Safely.Do(() => SetRemoteSeasonRewardList(seasonRewards));
        // The cards' numbers also say how many videos a day are free.
        Safely.Do(() => GetCardInfo(GameConstant.CARD_SUPER_PREMIUM_ID));
        // Without a save nobody has reached anything.
        if (DataManager.isInited)
            Safely.Do(StageUnlockFeatureController.Instance.CheckToGetRemoteConfig);
    }

    /// <summary>Lays the operators' text beside the save, for people to read. The pass goes by its own table.</summary>
    public static void SetRemoteSeasonRewardList(string text) => File.WriteAllText(Path.Combine(ProgramFolders.Data, "remote-seasonPassRewardList.data"), text);

    public bool EnableLeagueMeta() => RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableLeagueMeta);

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
