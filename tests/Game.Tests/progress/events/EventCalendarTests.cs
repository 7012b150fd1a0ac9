using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EventCalendarTests : IDisposable
{
    /// <summary>Events that no player meets: they belong to the operators alone.</summary>
    private static readonly IEventData.Type[] unreached = [IEventData.Type.EventInGame_Expedition];

    private readonly World world = new(1);
    private readonly DataManager save = DataManager.Instance = new();

    public EventCalendarTests() => save.storyModeData.currentMap = 100;

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("2026-03-01")]
    [InlineData("2027-11-18")]
    public void WhoComesEveryDayForTwoMonthsMeetsEveryEvent(string firstDay)
    {
        var met = new HashSet<IEventData.Type>();
        for (int day = 0; day < 60; day++)
        {
            GoTo(DateTime.Parse(firstDay).AddDays(day));
            ApplicationManager.StartSeasons();
            var running = save.EventRecords.Where(record => record.isStillActive).Select(record => record.myType).ToHashSet();
            met.UnionWith(running);
            Assert.NotEmpty(save.listGlobalEventData);
            // Both together would turn diamonds into gold for next to nothing.
            Assert.False(running.Contains(IEventData.Type.MetaEvent_05) && running.Contains(IEventData.Type.MetaEvent_19));
        }
        Assert.Equal([], DataManager.EventTypes.Except(unreached).Except(met));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void TheFestivalWaitsForItsStage()
    {
        save.storyModeData.currentMap = 5;
        GoTo(new(2026, 3, 10));
        ApplicationManager.StartSeasons();
        Assert.Empty(save.listGlobalEventData);
    }

    [Fact]
    public void OperatorsTakeThePlaceOfTheCalendar()
    {
        GoTo(new(2026, 3, 3));
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kValueEventInGame04, """{ "eventId": "a", "timeStart": "2026-03-01T00:00:00Z", "timeExpire": "2026-04-01T00:00:00Z", "wordEvent": "own word" }""");
        // One whose time is over keeps the calendar's away, too.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kValueMetaEvent04, """{ "eventId": "b", "timeStart": "2025-03-01T00:00:00Z", "timeExpire": "2025-04-01T00:00:00Z" }""");
        ApplicationManager.StartSeasons();
        Assert.Equal("OWNWORD", save.eventInGame_04_Data.wordEvent);
        Assert.Null(save.metaEvent_04_Data);
    }

    [Fact]
    public void LettersSpellAWordOfThePlayersLanguageAndKeepItUnderAnother()
    {
        Terms.Speak("es");
        GoTo(new(2026, 1, 20));
        ApplicationManager.StartSeasons();
        save.eventInGame_04_Data.SetWordItemCollected("COS");
        Terms.Speak(Terms.English);
        GoTo(new(2026, 1, 21));
        ApplicationManager.StartSeasons();
        Assert.Equal(("COSTA", 3), (save.eventInGame_04_Data.wordEvent, save.eventInGame_04_Data.myWordQuantity.Sum()));
        GoTo(new(2026, 1, 27));
        ApplicationManager.StartSeasons();
        Assert.Equal("FEAST", save.eventInGame_04_Data.wordEvent);
    }

    private void GoTo(DateTime day) => world.Clock.Trusted = () => day.AddHours(16);
}
