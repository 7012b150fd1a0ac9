using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What an event's players have reached and not taken when it ends.</summary>
public sealed class EventPrizeTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public EventPrizeTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.BeginIfNobodyPlays();
        new SceneObject("Player").Add(new SamplePlayer { map = 100 });
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The first prize whose score, place and share the player has reached.</summary>
    [Theory]
    [InlineData(1, 0.5f, 20_000, 1)]
    [InlineData(1, 0.5f, 19_999, 2)]
    [InlineData(10, 90, 10_000, 2)]
    [InlineData(11, 20, 10_000, 3)]
    [InlineData(11, 20.1f, 99_000, 4)]
    [InlineData(1, 0.5f, 999, null)]
    public void ADayOfTheSkyTourHasAPrize(int rank, float percentage, float score, int? prize) =>
        Assert.Equal(prize, GameInformation.instance.eventInfo.tourTheSkyDailyPrizeInfo.Reached(rank, percentage, score)?.prize);

    [Theory]
    [InlineData("""{ "prize": 0, "absoluteRank": 3, "percentageRank": 5 }""", "3", "ui/icons/crown")]
    [InlineData("""{ "prize": 1, "absoluteRank": 0, "percentageRank": 2.5 }""", "2.5%", "ui/icons/trophy")]
    [InlineData("""{ "prize": -1, "minimumScore": 100 }""", "", null)]
    public void ABoardSaysWhoWinsAPrize(string prize, string rank, string icon)
    {
        var tier = Assert.Single(GameJson.Read<WSDungeonEventPrizeResponse>($$"""{ "prizeBoard": [{{prize}}] }""").prizeBoard);
        Assert.Equal((rank, icon), (tier.RankText, GameInformation.instance.eventInfo.eventPrizeInfo.IconOf(tier.prize)?.Path));
    }

    /// <param name="isPaused">Operators have closed it for a while.</param>
    /// <param name="restarts">The program was closed meanwhile: settings of what is over come with no description.</param>
    [Theory]
    [InlineData(IEventData.Type.EventInGame_Fireworks, 3)]
    [InlineData(IEventData.Type.EventInGame_Fireworks, 3, true)]
    [InlineData(IEventData.Type.EventInGame_Fireworks, 3, false, true)]
    [InlineData(IEventData.Type.EventInGame_04, 2)]
    [InlineData(IEventData.Type.EventInGame_04, 2, true)]
    [InlineData(IEventData.Type.MetaEvent_04, 2)]
    [InlineData(IEventData.Type.EventInGame_GachaWheel, 1)]
    [InlineData(IEventData.Type.MetaEvent_20, 1)]
    [InlineData(IEventData.Type.MetaEvent_20, 1, true)]
    [InlineData(IEventData.Type.MetaEvent_PiggyBankStage_1, 1)]
    public void ComeByMailOnce(IEventData.Type type, int letters, bool restarts = false, bool isPaused = false)
    {
        while (Save.EventOf(type) is not { IsEventActive: true })
            Live(1);
        var record = Save.EventOf(type)!;
        Assert.Equal(letters, ReachedPrizes.Reach(record));
        record.IsEventPause = isPaused;
        string name = record.Name == "" ? Terms.Get("Events/PiggyBank_Welcome_Title") : record.Name;
        Save.mailBoxData.listMails.Clear();
        LiveToTheEndOf(record);
        for (int i = 0; i < 3; i++)
        {
            if (restarts)
                Restart.Now();
            ApplicationManager.StartSeasons();
            var sent = Save.mailBoxData.listMails.FindAll(mail => mail.kind == MailDetail.MailType.Event);
            Assert.Equal(letters, sent.Count);
            Assert.All(sent, letter => Assert.NotEmpty(letter.Rewards));
            Assert.All(sent, letter => Assert.Equal(name, MailWords.TitleOf(letter)));
        }
    }

    /// <summary>The event's own tokens are worth nothing after it: who is paid in them gets no letter.</summary>
    [Theory]
    [InlineData(IEventData.Type.EventInGame_04, 1)]
    [InlineData(IEventData.Type.EventInGame_Fireworks, 0)]
    public void SoDoesWhatMissionsPay(IEventData.Type type, int letters)
    {
        while (Save.EventOf(type) is not { IsEventActive: true })
            Live(1);
        var record = Save.EventOf(type)!;
        record.EventMissions = [new(MissionCatalogue.Of(IEventData.Type.EventInGame_Fireworks)[0].id)];
        record.EventMissions[0].currentValue = record.EventMissions[0].GetRealTargetValue();
        Save.mailBoxData.listMails.Clear();
        LiveToTheEndOf(record);
        ApplicationManager.StartSeasons();
        Assert.Equal(letters, Save.mailBoxData.listMails.Count(mail => mail.kind == MailDetail.MailType.Event));
    }

    private void LiveToTheEndOf(IEventData record)
    {
        while (DateTimeHelper.Instance.GetTimeNow() < (record.Ends ?? record.timeToInActive))
            now = now.AddHours(12);
    }

    private void Live(int days)
    {
        now = now.AddDays(days);
        ApplicationManager.SetServerDate(now);
        ApplicationManager.StartSeasons();
    }
}
