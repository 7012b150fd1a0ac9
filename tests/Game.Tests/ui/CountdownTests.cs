using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class CountdownTests : IDisposable
{
    private static readonly DateTime start = new(2026, 3, 10, 23, 59, 50);

    private readonly World world = new(1);
    private readonly SceneObject screen;
    private readonly CDTimeView view;
    private TimeSpan jump;
    private int ends;

    /// <summary>Ten seconds before the server's midnight, in a pause.</summary>
    public CountdownTests()
    {
        world.Clock.Trusted = () => start.AddHours(4).AddSeconds(world.Clock.RealNow) + jump;
        world.Clock.Scale = 0;
        screen = new("Page", Canvas.Create("Screen").Object);
        view = Assets.Load<Template>("ui/countdown").Instantiate<CDTimeView>(screen);
        view.Form = TimeForm.Short;
    }

    private string Words => view.Object.Find("Time").Get<Text>().Content;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [InlineData("1.02:03:04", "1d 2h", "1d:02h:03m", "26:03:04", "1d:02h:03m")]
    [InlineData("02:03:04", "2:03:04", "02h:03m:04s", "02:03:04", "02:03:04")]
    [InlineData("00:03:04", "3:04", "00h:03m:04s", "00:03:04", "03:04")]
    [InlineData("-00:03:04", "0:00", "00h:00m:00s", "00:00:00", "00:00")]
    public void EachFormReadsWell(string left, params string[] texts) =>
        Assert.Equal(texts, Enum.GetValues<TimeForm>().Select(form => TimeLeft.Text(TimeSpan.Parse(left), form)));

    [Fact]
    public void ItStandsInWordsOrBehindThem() => Assert.Equal(
        ["Free in 3:04", "A new tower in 3:04"],
        new[] { "UI/Shop_FreeIn", "Dungeons/TowerNew" }.Select(term => TimeLeft.Text(term, new(0, 3, 4))));

    /// <summary>Nobody else has to look at the clock for it.</summary>
    [Fact]
    public void APriceButtonCountsDownAndOpens()
    {
        var end = start.AddSeconds(3);
        var button = Assets.Load<Template>("ui/price-button").Instantiate<ShopBuyButton>(screen);
        button.Load(new Deal("gift") { Left = () => DateTimeHelper.Instance.GetTimeNow() < end ? 0 : 1, Next = () => end }, static () => { });
        Assert.Equal(("0:03", false), State());
        world.Frames(70);
        Assert.Equal(("0:02", false), State());
        world.Frames(180);
        Assert.Equal((Terms.Get("UI/Free"), true), State());

        (string, bool) State() => (button.Get<Button>().Caption, button.Get<Button>().Interactable);
    }

    [Fact]
    public void AScreenThatFillsItselfAnewAtTheEndIsToldOnce()
    {
        var end = start.AddSeconds(2);
        Fill();
        Assert.Equal("00:02", Words);
        world.Frames(110);
        Assert.Equal(("00:01", 0), (Words, ends));
        world.Frames(60);
        Assert.Equal(("00:00:00", 1), (Words, ends));

        void Fill()
        {
            view.Load(end, () =>
            {
                Assert.True(DateTimeHelper.Instance.GetTimeNow() >= end);
                ends++;
                Fill();
            });
            view.Play();
        }
    }

    [Fact]
    public void ARowThatIsHiddenAndUsedAgainCountsForWhatItShowsNow()
    {
        view.Load(start.AddSeconds(3), () => ends += 100);
        view.Play();
        world.Frames(30);
        screen.Active = false;
        view.Load(start.AddSeconds(5), () => ends++);
        view.Play();
        world.Frames(60 * 3);
        screen.Active = true;
        Assert.Equal(("00:02", 0), (Words, ends));
        world.Frames(60 * 2);
        Assert.Equal(1, ends);
        screen.Active = false;
        screen.Active = true;
        world.Frames(60);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void ItFollowsAClockThatIsMoved()
    {
        view.Load(start.AddHours(5), () => ends++);
        view.Play();
        jump = TimeSpan.FromHours(4);
        world.Frame();
        Assert.Equal("01:00:00", Words);
        jump = TimeSpan.FromHours(-2);
        world.Frame();
        Assert.Equal("07:00:00", Words);
        jump = TimeSpan.FromHours(50);
        world.Frames(2);
        Assert.Equal(1, ends);
        // A clock that is set right later lets it wait again.
        jump = TimeSpan.Zero;
        view.Play();
        world.Frames(60);
        Assert.Equal("04:59:59", Words);
        jump = TimeSpan.FromHours(5);
        world.Frames(2);
        Assert.Equal(2, ends);
    }

    [Fact]
    public void AtMidnightTheNewDayIsSetUpBeforeScreensShowIt()
    {
        var told = new List<string>();
        // The two were not started at the same time.
        world.Frames(25);
        DateTimeHelper.Instance.StartCountdowns();
        DateTimeHelper.Instance.OnChangeToNewDay += () => told.Add("day");
        world.Frames(25);
        view.Load(DateTimeHelper.Instance.CalculateNextDay(), () => told.Add("screen"));
        view.Play();
        world.Frames(60 * 10);
        Assert.Equal(["day", "screen"], told);
    }
}
