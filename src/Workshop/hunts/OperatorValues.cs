using System.Globalization;
using System.Reflection;
using System.Text.Json.Nodes;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Every value that operators can set, as it could stand in their table today: the built-in one, or where there is none the game's own table
/// written as they would write it. Needs a running game.
/// </summary>
internal static class OperatorValues
{
    private const int DaysToLookAhead = 60;

    /// <summary>Texts that each describe an event.</summary>
    private static readonly Dictionary<string, IEventData.Type> events = new()
    {
        [FirebaseRemoteConfigKey.kValueEventInGame04] = IEventData.Type.EventInGame_04,
        [FirebaseRemoteConfigKey.kValueMetaEvent04] = IEventData.Type.MetaEvent_04,
        [FirebaseRemoteConfigKey.kValueMetaEvent05] = IEventData.Type.MetaEvent_05,
        [FirebaseRemoteConfigKey.kValueMetaEvent06] = IEventData.Type.MetaEvent_06,
        [FirebaseRemoteConfigKey.kValueMetaEvent13] = IEventData.Type.MetaEvent_13,
        [FirebaseRemoteConfigKey.kValueMetaEvent18] = IEventData.Type.MetaEvent_18,
        [FirebaseRemoteConfigKey.kValueMetaEvent19] = IEventData.Type.MetaEvent_19,
        [FirebaseRemoteConfigKey.kValueMetaEvent21] = IEventData.Type.MetaEvent_21,
        [FirebaseRemoteConfigKey.kValueMetaEvent22] = IEventData.Type.MetaEvent_22,
        [FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv1] = IEventData.Type.MetaEvent_PiggyBankStage_1,
        [FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv2] = IEventData.Type.MetaEvent_PiggyBankStage_2,
        [FirebaseRemoteConfigKey.kValueMetaEventPiggyBankWelcomeLv3] = IEventData.Type.MetaEvent_PiggyBankStage_3,
        [FirebaseRemoteConfigKey.kValueMetaEventDoubleFirstBuyDiamond] = IEventData.Type.MetaEvent_DoubleFirstBuyDiamond,
        [FirebaseRemoteConfigKey.kValueMetaEventSubmarineVolcano] = IEventData.Type.DungeonEvent_SubmarineVolcano,
    };

    public static SortedDictionary<string, string> Today()
    {
        var tables = GameInformation.instance;
        var now = DateTimeHelper.Instance.GetTimeNow();
        var values = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var key in typeof(FirebaseRemoteConfigKey).GetFields(BindingFlags.Public | BindingFlags.Static).Select(field => (string)field.GetValue(null)!))
            values[key] = FirebaseInit.GetValueRemoteConfigDefault(key);
        values.Remove(FirebaseRemoteConfigKey.kLevelGachaWheelConfig);
        values.Remove(FirebaseRemoteConfigKey.kInternalTreeConfigPrefix);
        values.Remove(FirebaseRemoteConfigKey.kEventFireworksTreeConfigPrefix);

        foreach (var (key, type) in events)
            values[key] = Event(type, now);
        values[FirebaseRemoteConfigKey.kValueMetaEvent20PiggyBankReworks] = GameJson.Write(new { piggyConfig = tables.PiggyBankLevels });
        AddSeasons(FirebaseRemoteConfigKey.kEventFireworksSeason02, FirebaseRemoteConfigKey.kEventFireworksTreeConfigPrefix, tables.EventFireworksSeasonConfig);
        AddSeasons(FirebaseRemoteConfigKey.kMiniFortuneTreeConfig, FirebaseRemoteConfigKey.kInternalTreeConfigPrefix, tables.MiniFortuneTreeConfig);
        foreach (var (level, number) in tables.GachaWheelConfig.GachaWheelLevels.Take(2).Select((level, i) => (level, i + 1)))
            values[string.Format(CultureInfo.InvariantCulture, FirebaseRemoteConfigKey.kLevelGachaWheelConfig, number)] = GameJson.Write(level);

        values[FirebaseRemoteConfigKey.kVipLevelInfo] = GameJson.Write(tables.vipInfo.levels);
        values[FirebaseRemoteConfigKey.kExchangeInfoSubmarineVolcano] = GameJson.Write(tables.mapSubmarineVolcanoInfo.listRewardExchangeInfo);
        values[FirebaseRemoteConfigKey.kUnlockFeatureData] = GameJson.Write(StageUnlockFeatureController.Instance.defaultConfig.Select(entry =>
            new { featureTypeString = entry.featureType.ToString(), entry.stage, entry.level }));
        values[FirebaseRemoteConfigKey.kTimeBoxConfig] = GameJson.Write(DOTimeBoxConfig.Instance.GetConfig());
        values[FirebaseRemoteConfigKey.kOfferLevelUpShipDesign] = GameJson.Write(DOOfferLevelupDesign.Instance);
        values[FirebaseRemoteConfigKey.kOfferEvolveShipDesign] = GameJson.Write(DOOfferEvolveDesign.Instance);
        values[FirebaseRemoteConfigKey.kFSBannerConfig] = GameJson.Write(NewAdsRuleHelper.GetNewAdRuleData());
        values[FirebaseRemoteConfigKey.kLeagueSeasonMetaBoost] = GameJson.Write(LeagueSeasonMetaData.Instance.GetBoostData());
        values[FirebaseRemoteConfigKey.kLeagueSeasonMetaEvent] =
            $$"""[{"Season": 1, "timeStart": "{{Day(now.AddDays(-1))}}", "timeEnd": "{{Day(now.AddDays(6))}}", "element": 1, "boostEnemyHpPercent": 20}]""";
        values[FirebaseRemoteConfigKey.kInstantRewards] = GameJson.Write(tables.mapStoryModeInfo.listStageInfo.Select(chapter => chapter.instantRewardPool));
        values[FirebaseRemoteConfigKey.kChapterPackReward] = """["1/200%/1:50&1000:2", "2/200%/1:60&1000:2", "3/300%/1:80&1002:2"]""";
        values[FirebaseRemoteConfigKey.kCustomShipInfo] = """[{"shipId": 3, "supportUnlockShards": true, "ShardPerAds": 2, "AdsDailyLimitTimeForShards": 3}]""";
        values[FirebaseRemoteConfigKey.kCustomShipShardData] = $$"""[{"shipId": "{{(IMountInfo.MountType)3}}", "shardNeedToUnlock": 30, "shardNeedToEvolve": [10, 20, 30, 40, 50, 60, 70]}]""";
        values[FirebaseRemoteConfigKey.kBoosterDropConfig] = """[{"Type": 1, "IsEnable": true, "stageUnlock": 3, "Weight": 10}, {"Type": 2, "IsEnable": true, "Weight": 20}]""";
        values[FirebaseRemoteConfigKey.kThankYouLettersConfig] =
            $$"""[{"Id": "sorry", "Title": "Thank you", "Desc": "For your patience", "rewardText": "1:100&0:500", "FromVersion": 1, "ToVersion": 999999999, "DateExpired": "{{Day(now.AddDays(6))}}"}]""";
        values[FirebaseRemoteConfigKey.kAnnouncements] = """[{"_id": "fog", "message": "Mind the fog.", "repeat": 1}]""";
        values[FirebaseRemoteConfigKey.kAppUpdateInfo] = """[{"type": 1, "Name": "Update", "DisplayVersion": "7.1", "Duration": 604800}]""";
        values[FirebaseRemoteConfigKey.kVersion] = """{"minimumRequiredVersion": "7042000", "newestVersion": "7042016", "buggyVersions": ["7041999"]}""";
        values[FirebaseRemoteConfigKey.kBeaconryAnalyticEvent] = """[{"eventName": "a", "paramName": "b", "paramValue": "1", "beaconryEventName": "c", "comparisonMethod": "="}]""";
        return values;

        // The one that runs or comes next, and the two after it.
        void AddSeasons(string list, string layout, EventSeasonTable table)
        {
            var first = table.GetSeasonConfigIn(now) ?? table.GetNextSeasonConfigIn(now)!;
            var length = first.TimeEnd - first.TimeStart;
            values[list] = GameJson.Write(Enumerable.Range(0, 3).Select(turn => new
            {
                Season = first.Season + turn,
                timeStart = Day(now.AddDays(-2) + turn * 2 * length),
                timeEnd = Day(now.AddDays(-2) + (turn * 2 + 1) * length),
                first.AliasTitle,
                first.AliasDesc,
                FireworksID = first.Season + turn,
            }));
            values[layout + first.Season.ToString("00", CultureInfo.InvariantCulture)] = table.GetSeasonTreeConfig(first.Season)!;
        }
    }

    /// <summary>What has to stand beside a value so that it does something.</summary>
    public static IEnumerable<string> Companions(string key) => key switch
    {
        _ when key.StartsWith(FirebaseRemoteConfigKey.kEventFireworksTreeConfigPrefix, StringComparison.Ordinal) => [FirebaseRemoteConfigKey.kEventFireworksSeason02],
        _ when key.StartsWith(FirebaseRemoteConfigKey.kInternalTreeConfigPrefix, StringComparison.Ordinal) => [FirebaseRemoteConfigKey.kMiniFortuneTreeConfig],
        _ => [],
    };

    private static string Event(IEventData.Type type, DateTime now)
    {
        var settings = Enumerable.Range(0, DaysToLookAhead).Select(day => GameInformation.instance.Festival.Find(type, now.AddDays(day))?.data).FirstOrDefault(data => data is { Length: > 0 });
        var text = settings == null ? [] : JsonNode.Parse(settings)!.AsObject();
        text["eventId"] = now.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        text["timeStart"] = Day(now.AddDays(-1)) + "T00:00:00Z";
        text["timeExpire"] = Day(now.AddDays(6)) + "T00:00:00Z";
        if (type == IEventData.Type.MetaEvent_DoubleFirstBuyDiamond)
            text["isActive"] = 1;
        return text.ToJsonString(GameJson.Options);
    }

    private static string Day(DateTime date) => date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
