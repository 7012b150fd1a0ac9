using System.Globalization;
using System.Reflection;
using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>All dates of a save, also those that somebody adds later.</summary>
public sealed class DateTests : IDisposable
{
    private const string Form = "MM/dd/yyyy HH:mm:ss";
    private const int DaysAhead = 400;

    /// <summary>Dates that may lie ahead, by the ends of their places in the save.</summary>
    private static readonly string[] standing =
    [
        // By the tables of the event, which are read with each start.
        ".timeToActive", ".timeToInActive",
        // Goods of an event stay as long as it.
        "ExchangeData.refreshTime",
        // Whoever asks for it looks whether it can be.
        ".timeToRegainStamina", ".timeToRegainKey", ".timeToRegainMaxKey",
        // They tell one thing from another, whatever the day is.
        ".drawnAt", "._startTime", ".seenWeek", ".knownCopies", ".lastDateOnline", ".listWatchedAds", ".daysGivenBack", ".dateStart", ".formerWeeks.refreshTime", ".formerEnd", ".endOfEndedSeasonPass", "EndedSeason.end", "EndedRow.missedOn",
        // Nobody asks how long ago it was.
        ".DateGenerated", ".DateComplete", ".ClaimedAt", ".realClientTime", ".updatedAtTime", "tokenRemainEventData.endTime", "listRemovedMails.expireIn", ".lastReceiveEndSeasonReward",
        ".firstOpenStarterMissionTabTime", ".finishedMainMissionDate", ".lastShowAOATime", ".lastLostFocusTime", ".lastClearRemovedMails", ".NextTask",
        // Nobody minds that it is there for longer.
        "listMails.expireIn", "specialPacks.expireTime", ".until", ".frameExpireTimeLocal",
    ];

    private readonly World world = new(1);
    private readonly DateTime now = new(2026, 3, 10, 12, 0, 0);

    public DateTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
    }

    public void Dispose() => world.Dispose();

    /// <summary>Somebody has played on a clock that was far ahead. On the right day everything is as long ago, or as far away, as it can be.</summary>
    [Fact]
    public void NoDateStaysAhead()
    {
        var save = PlayALot();
        var former = Dates(save).ToLookup(date => date.Place, date => date.Value);
        foreach (var (_, value, change) in Dates(save).ToList())
            change((value == default ? now : value).AddDays(DaysAhead));
        Restart.With(save.ToJsonString());
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        ApplicationManager.SettleDate();
        ComeHome();
        var ahead = Dates(JsonNode.Parse(DataManager.GenerateDataJsonString())).Where(date => !IsStanding(date.Place) && date.Value > former[date.Place].Append(now).Max().AddDays(1));
        Assert.Empty(ahead.Select(date => $"{date.Place}: {date.Value}"));
        // Whoever adds a date sees to it that this player has it.
        string[] met = [.. former.Select(date => NameOf(date.Key))];
        Assert.DoesNotContain(SaveFormat.NamesIn(typeof(DataManager)).Where(IsDate), name => !met.Contains(NameOf(name)) && !IsStanding(name));
    }

    private JsonNode PlayALot()
    {
        new SceneObject("Player").Add(new SamplePlayer { map = 60, hasEvents = true, sideStars = 3, isRich = true, eggs = 4 });
        foreach (var source in Ledger.Sources)
            source.Prepare();
        foreach (var kind in Ledger.Sources.SelectMany(static source => source.All()).Where(static deal => deal is { IsOpen: true, Missing: null }).GroupBy(static deal => deal.Kind).ToList())
            kind.First().Take();
        DataManager.Instance.playerData.AddPurchaseIap("diamond.1");
        ComeHome();
        return JsonNode.Parse(DataManager.GenerateDataJsonString());
    }

    private void ComeHome()
    {
        ApplicationManager.StartSeasons();
        ApplicationManager.TurnLeague();
        world.Frames(10);
    }

    private static bool IsStanding(string place) => standing.Any(place.EndsWith);

    private static string NameOf(string place) => place[place.LastIndexOf('.')..];

    private static bool IsDate(string name)
    {
        string owner = name[..name.LastIndexOf('.')];
        var type = typeof(DataManager).Assembly.GetTypes().FirstOrDefault(type => $"{type}".Replace("Cindertide.Game.", "").Replace('+', '.') == owner);
        for (; type != null; type = type.BaseType)
        {
            if (type.GetField(NameOf(name)[1..], BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)?.FieldType is { } kind)
                return kind == typeof(DateTime) || kind == typeof(List<DateTime>);
        }
        return false;
    }

    /// <summary>Those that stand for never are left out.</summary>
    private static IEnumerable<(string Place, DateTime Value, Action<DateTime> Change)> Dates(JsonNode part, string place = "") => part switch
    {
        JsonObject record => record.ToList().SelectMany(field => Dates(field.Value, $"{place}.{field.Key}")),
        JsonArray list => list.ToList().SelectMany(one => Dates(one, place)),
        JsonValue value when DateTime.TryParseExact($"{value}", Form, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) && date != PlayerData.zeroTime && date.Year < 9000 =>
            [(place, date, other => value.ReplaceWith(other.ToString(Form, CultureInfo.InvariantCulture)))],
        _ => [],
    };
}
