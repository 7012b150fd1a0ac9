using System.Globalization;

namespace Cindertide.Game;

public partial class ApplicationManager
{
    /// <summary>The id of such an event is the number of its season, which needs no proof.</summary>
    public const string SeasonHash = "not-using-event-hash";

    /// <summary>Gives the player the events whose seasons run now, and what operators open. Needs the save and the operators' values.</summary>
    public static void StartSeasons()
    {
        StageUnlockFeatureController.Instance.CheckToGetRemoteConfig();
        var save = DataManager.Instance;
        var tables = GameInformation.instance;
        var now = DateTimeHelper.Instance.GetTimeNow();
        var fireworks = tables.EventFireworksSeasonConfig;
        var events = new List<WSEventData>();
        if (tables.PiggyBankConfig.GetOperatingSeason(save.PiggyBankOperatingSeason, now) is { } piggyBank)
            events.Add(Event(IEventData.Type.MetaEvent_20, piggyBank, $"operating-{piggyBank.Season}", FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kValueMetaEvent20PiggyBankReworks)));
        AddBoard<FireBase_MetaEvent_RoadGift_Value>(IEventData.Type.EventInGame_GiftRoad, tables.MiniFortuneTreeConfig, tables.MiniFortuneTreeConfig.GetOperatingSeason(save.FortuneTreeOperatingSeason, now));
        // The fireworks are announced before they begin.
        AddBoard<FireBase_MetaEvent_Fireworks_Value>(IEventData.Type.EventInGame_Fireworks, fireworks, fireworks.GetOperatingSeason(save.FireworksOperatingSeason, now) ?? fireworks.GetNextSeasonConfigIn(now));
        events.AddRange(OperatorEvents());
        save.InitEventData(events);

        // Without a board that makes sense the player's own waits for a better one.
        void AddBoard<T>(IEventData.Type type, EventSeasonTable table, EventSeason? season)
        {
            if (season != null && table.GetSeasonTreeConfig(season.Season) is { } board && GameJson.TryRead<T>(board, table.NameOfBoard(season), out _))
                events.Add(Event(type, season, FormattableString.Invariant($"{season.Season}"), board));
        }
    }

    /// <summary>For tools: a season of the fireworks or of the fortune tree begins now, whatever the calendar says, and lasts a week.</summary>
    public static void BeginSeason(IEventData.Type type, int season)
    {
        var tables = GameInformation.instance;
        if ((type == IEventData.Type.EventInGame_Fireworks ? tables.EventFireworksSeasonConfig : tables.MiniFortuneTreeConfig).GetSeasonTreeConfig(season) is not { } board)
            return;
        var now = DateTimeHelper.Instance.GetTimeNow();
        var week = new EventSeason { timeStart = Day(now), timeEnd = Day(now.AddDays(7)) };
        DataManager.Instance.InitEventData([Event(type, week, FormattableString.Invariant($"{season}"), board)]);

        static string Day(DateTime date) => date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
    }

    private static WSEventData Event(IEventData.Type type, EventSeason season, string id, string data) =>
        new() { eventType = type, eventId = id, eventHash = SeasonHash, data = data, timeStart = season.timeStart, timeExpire = season.timeEnd };
}
