using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whatever operators write into a remote value, the fetch is announced and nobody who reads it throws.</summary>
public sealed class OperatorValueTests
{
    private static readonly string[] texts = ["abc", "{", "[]", "{}", "null", "[null]", "[{}]", "-1", "1:2", "a:b", "0:999:x", "1.5", "\"x\"", "[1]", "{\"a\":1}", "[{\"type\":1}]", "::/,;"];

    private static readonly Dictionary<string, Action> readers = new()
    {
        ["revives"] = () => _ = ReviveHelper.GetCurrentReviveDiamondCostEachBattleConfig().reviveDiamondCost.Count,
        ["gold packs"] = () => _ = GameInformation.instance.cashShopInfo.BaseBalancedGoldInShop,
        ["gold video"] = () => _ = GameInformation.instance.videoAdInfo.goldEarnedPerVideoFinal,
        ["gift box"] = () => GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.GenerateRewards(),
        ["chest after a battle"] = () => GameInformation.instance.gamePlayAdditionalRewardInfo.GenerateRewards(1000),
        ["letters"] = ApplicationManager.FetchCompesationMails,
        ["seasons"] = ApplicationManager.StartSeasons,
        ["news"] = () => _ = GameInformation.instance.appUpdateContentInfo.listUpdates.Count(update => update.ShouldRemove),
        ["daily shop"] = () => _ = GameInformation.instance.shopInfo.dailyShopInfo.RemoteRefreshByDiamond,
        ["time boxes"] = () => _ = DOTimeBoxConfig.Instance.GetConfig().IAPPacks.Count,
        ["wheel"] = () => GameInformation.instance.GachaWheelConfig.GetRequiredExp(0),
        ["VIP"] = () => _ = VipData.Bonus,
        ["adverts"] = () => _ = BannerAdHelper.IsAllowed || NewAdsRuleHelper.Interstitial.canShow == 1,
    };

    private sealed class SameEverywhere(string text) : IRemoteConfigSource
    {
        public Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache) => Task.FromResult<IReadOnlyDictionary<string, string>>(
            typeof(FirebaseRemoteConfigKey).GetFields().ToDictionary(field => (string)field.GetRawConstantValue(), _ => text));
    }

    /// <summary>Values of the last time, in place of which there are none now.</summary>
    private sealed class Former : Dictionary<string, string>, IRemoteConfigSource
    {
        public IReadOnlyDictionary<string, string> Last => this.ToDictionary(value => value.Key, value => value.Value.Replace('\'', '"'));

        public Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache) => Task.FromResult<IReadOnlyDictionary<string, string>>(new Dictionary<string, string>());
    }

    public static TheoryData<string> Texts => [.. texts];

    /// <summary>All of it can be read, and would take something from players, or lock them out.</summary>
    [Theory]
    [InlineData(typeof(List<PremiumCardInfoDiamond>), "premiumMonthlyCardDiamondConfig", "[0].bonusMaxFuel", "[{ 'CardId': 'a', 'bonusMaxFuel': -1000 }]")]
    [InlineData(typeof(FireBase_MetaEvent_05_Value), "ValueMetaEvent05", "percentDecreasePetEgg", "{ 'eventId': '1', 'percentDecreasePetEgg': 150 }")]
    [InlineData(typeof(FireBase_MetaEvent_04_Value), "ValueMetaEvent04", "rewards", "{ 'eventId': '1', 'maxExchangeReward': 3 }")]
    [InlineData(typeof(FireBase_MetaEvent_04_Value), "ValueMetaEvent04", "rewards[0].rewardId", "{ 'eventId': '1', 'rewards': [{ 'rewardId': -1, 'quantity': 10 }] }")]
    [InlineData(typeof(List<VipLevelInfo>), "vipLevelInfo", "[0].gift[0]", "[{ 'gift': [{ 'infoId': -1, 'quantity': 30 }] }]")]
    [InlineData(typeof(List<LeagueSeasonMetaEvent>), "leagueSeasonMetaEvent", "[0].element", "[{ 'element': 7 }]")]
    [InlineData(typeof(FireBase_MetaEvent_19_Value), "ValueMetaEvent19", "percentGoldBonus", "{ 'eventId': '1', 'percentGoldBonus': -300 }")]
    [InlineData(typeof(FirebaseBannerValue), "Rotating_Banner_07", "expiredDays", "{ 'expiredDays': 1000000000 }")]
    [InlineData(typeof(FirebaseBannerValue), "Rotating_Banner_01", "timeStart", "{ 'timeStart': 'soon' }")]
    [InlineData(typeof(FirebaseBannerValue), "Rotating_Banner_02", "droprate5", "{ 'price': 90, 'priceX10': 800, 'droprate5': 0 }")]
    [InlineData(typeof(List<CustomCashShopInfo>), "cashShopInfoOffset", "[0].offset", "[{ 'packageId': 1, 'offset': '0:999:-100000' }]")]
    [InlineData(typeof(TimeBoxConfig), "TimeBoxConfig", "dayHireSlot", "{ 'diamondHireSlot': 50 }")]
    [InlineData(typeof(List<string>), "InstantRewards", "[0]", "['<99999:1>:1']")]
    [InlineData(typeof(NewStarterPackMeta), "NewStarterpackData_v2", "rewardNodeDatas", "{ 'nodeDatas': [{ 'nodeId': 'a' }], 'rewardNodeDatas': [] }")]
    [InlineData(typeof(NewStarterPackMeta), "NewStarterpackData_v2", "rewardNodeDatas[0]:", "{ 'nodeDatas': [{ 'nodeId': 'a' }], 'rewardNodeDatas': [{ 'nodeId': 'a' }] }")]
    [InlineData(typeof(NewStarterPackMeta), "NewStarterpackData_v2", "rewardNodeDatas[0].droneRewardDatas[0].petId",
        "{ 'nodeDatas': [{ 'nodeId': 'a' }], 'rewardNodeDatas': [{ 'nodeId': 'a', 'droneRewardDatas': [{ 'petId': 999 }] }] }")]
    [InlineData(typeof(FireBase_MetaEvent_06_Value), "ValueMetaEvent06", "listRewardsConfigInNormalPetEgg[0].petType", "{ 'eventId': '1', 'listRewardsConfigInNormalPetEgg': [{ 'weight': 5 }] }")]
    [InlineData(typeof(FireBase_MetaEvent_22_Value), "ValueMetaEvent22", "overridenEquipments[0].equipmentType", "{ 'eventId': '1', 'overridenEquipments': [{ 'weightBase': 5 }] }")]
    [InlineData(typeof(FreeDailyData), "freeDailyData", "lists[0].num", "{ 'lists': [{ 'num': 100000000 }] }")]
    [InlineData(typeof(int), "maxDurationSpeedUpPatrol", "it", "7")]
    [InlineData(typeof(VersionInfoData), "version_android", "minimumRequiredVersion", "{ 'minimumRequiredVersion': 'latest' }")]
    [InlineData(typeof(FireBase_MetaEvent_Fireworks_Value), "EventFireworksTreeConfig_03", "SlotConfigs[0].maxCount", "{ 'SlotConfigs': [{ 'randomPools': '1:5:1', 'maxCount': 1000000000 }] }")]
    [InlineData(typeof(FireBase_MetaEvent_RoadGift_Value), "InternalTreeConfig_01", "PathConfig", "{ 'PathConfig': [] }")]
    [InlineData(typeof(FireBase_MetaEvent_Fireworks_Value), "EventFireworksTreeConfig_03", "SlotConfigs[0]:", "{ 'SlotConfigs': [{ 'randomPools': '[ShipReward]:1:1:3', 'wishList_v2': '13:50:1/1:50:1' }] }")]
    [InlineData(typeof(DailyShopInfo), "ExchangeInfoSubmarineVolcano_v2", "listDailyItemInfos[0]:", "{ 'listDailyItemInfos': [{ 'randomPools': ['1:5:1:0'], 'listPrices': ['token_1:10'] }] }")]
    [InlineData(typeof(DailyShopInfo), "ExchangeInfoSubmarineVolcano_v2", "listDailyItemInfos[0]:", "{ 'listDailyItemInfos': [{ 'randomPools': ['1:5:1/1:8:1000'], 'listPrices': ['token_1:10'] }] }")]
    [InlineData(typeof(DailyShopInfo), "ExchangeInfoSubmarineVolcano_v2", "listDailyItemInfos[0]:", "{ 'listDailyItemInfos': [{ 'randomPools': ['-1:1:1'], 'listPrices': ['token_1:10'] }] }")]
    [InlineData(typeof(DailyShopInfo), "ExchangeInfoSubmarineVolcano_v2", "listDailyItemInfos[0]:", "{ 'listDailyItemInfos': [{ 'randomPools': ['1:0:1'], 'listPrices': ['token_1:10'] }] }")]
    [InlineData(typeof(DailyShopInfo), "ExchangeInfoSubmarineVolcano_v2", "listDailyItemInfos[0]:", "{ 'listDailyItemInfos': [{ 'randomPools': ['150:1:1:1:999'], 'listPrices': ['token_1:10'] }] }")]
    [InlineData(typeof(DailyShopInfo), "ExchangeInfoSubmarineVolcano_v2", "listDailyItemInfos[0]:", "{ 'listDailyItemInfos': [{ 'randomPools': ['[ShipReward]:1:1:1:3'], 'listPrices': ['token_1:10'] }] }")]
    [InlineData(typeof(List<string>), "InstantRewards", "[0]", "['[ShipReward]:1:1']")]
    [InlineData(typeof(List<string>), "InstantRewards", "[0]", "['<1:21,-1:1>:1']")]
    [InlineData(typeof(GachaWheelLevelDefine), "GachaWheel_Level01", "WheelPools[0].Rewards[0].RewardItem.itemId", "{ 'WheelPools': [{ 'name': 'a', 'Rewards': [{ 'RewardItem': { 'itemId': 99999, 'quantity': 1 } }] }] }")]
    [InlineData(typeof(NewStarterPackMeta), "NewStarterpackData_v2", "nodeDatas[0].androidPackId", "{ 'nodeDatas': [{ 'nodeId': 'a', 'androidPackId': 'newyear1' }], 'rewardNodeDatas': [{ 'nodeId': 'a' }] }")]
    [InlineData(typeof(List<CustomCoinDropConfig>), "coinDropConfig", "[0].ItemId", "[{ 'ItemId': 'ItemGold_00', 'GoldBonus': 77 }]")]
    public void WhatMakesNoSenseIsRefusedByItsKeyAndField(Type table, string key, string field, string text)
    {
        using var world = new World(1);
        Assert.False(GameJson.TryRead(table, text.Replace('\'', '"'), key, out _));
        Assert.StartsWith($"{key} cannot be read: {field} ", Assert.Single(world.Log.Errors));
    }

    /// <summary>The rules ask nothing that the game's own values do not keep.</summary>
    [Fact]
    public void TheBuiltInValuesMakeSense()
    {
        using var world = new World(1);
        DataManager.Instance = new();
        GameInformation.instance.MergeWithRemote();
        ApplicationManager.StartSeasons();
        foreach (var read in readers.Values)
            read();
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The values of the last time hold at first; then the fetch brings none any more.</summary>
    [Fact]
    public void WhatIsWithdrawnIsAsItsAuthorWroteIt()
    {
        using var world = new World(1);
        DataManager.Instance = new();
        var game = GameInformation.instance;
        DataAsset[] tables =
        [
            game, game.vipInfo, game.mapSubmarineVolcanoInfo, game.shopInfo, game.mapStoryModeInfo, game.GachaWheelConfig, game.PremiumCardInfo,
            DOListShip.Instance, StageUnlockFeatureController.Instance, DOOfferLevelupDesign.Instance, DOOfferEvolveDesign.Instance, DOBoostersDroprateConfig.Instance,
        ];
        // Some built-in values stand with the operators' keys.
        game.MergeWithRemote();
        var written = tables.Select(AssetText.Of).ToList();
        FirebaseInit.Instance.Source = new Former
        {
            ["storyExtraStageInfo"] = "{ 'diamondNeedToRevive': [7] }",
            ["vipLevelInfo"] = $"[{string.Join(", ", Enumerable.Range(0, 12).Select(level => $"{{ 'vipPoint': {7 * level} }}"))}]",
            ["ExchangeInfoSubmarineVolcano_v2"] = "{ 'listDailyItemInfos': [{ 'randomPools': ['1:5:1'], 'listPrices': ['token_1:10'] }] }",
            ["freeEggCountdownTime"] = "77",
            ["pricePremiumDrone"] = "77",
            ["InstantRewards"] = "['<1:77>:1']",
            ["GachaWheel_Level01"] = "{ 'WheelPools': [{ 'name': 'Gold', 'Rewards': [{ 'RewardItem': { 'itemId': 1, 'quantity': 77 } }] }] }",
            ["premiumMonthlyCardDiamondConfig"] = "[{ 'CardId': 'monthly.premium.card', 'instantDiamond': 77, 'dailyDiamond': 77 }]",
            ["customShipInfo"] = "[{ 'shipId': 3, 'supportUnlockShards': true, 'ShardPerAds': 77 }]",
            ["UnlockFeatureData"] = "[{ 'featureTypeString': 'League', 'stage': 7 }]",
            ["OfferLevelUpShipDesign"] = "{ 'durationTime': 77, 'rows': [{ 'maxGrmPercent': 77 }] }",
            ["OfferEvolveShipDesign"] = "{ 'durationTime': 77, 'offerElements': [{ 'star': 2 }] }",
            ["BoosterDropConfig"] = "[{ 'Type': 1, 'Weight': 77 }]",
        };
        FirebaseInit.Instance.InitFirebaseManually();
        DOBoostersDroprateConfig.Instance.GetConfigs();
        Assert.Equal([], tables.Where((table, i) => AssetText.Of(table) == written[i]));
        world.Frames(4);
        Assert.Equal([], tables.Where((table, i) => AssetText.Of(table) != written[i]));
    }

    [Theory]
    [MemberData(nameof(Texts))]
    public void NoValueStopsTheGame(string text)
    {
        using var world = new World(1);
        FirebaseInit.Instance.Source = new SameEverywhere(text);
        FirebaseInit.Instance.InitFirebaseManually();
        world.Frames(4);
        Assert.True(FirebaseInit.isRemoteConfigLoaded2, "the end of the fetch is never announced");
        DataManager.Instance = new();
        DataManager.Instance.mountData.GiveFirstShip();
        var faults = new List<string>();
        foreach (var (name, read) in readers)
        {
            try
            {
                read();
            }
            catch (Exception error)
            {
                faults.Add($"{name}: {error.GetType().Name} {error.StackTrace.Split('\n').FirstOrDefault(line => line.Contains("Cindertide"))}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.DoesNotContain(world.Log.Errors, error => error.StartsWith("Caught"));
    }
}
