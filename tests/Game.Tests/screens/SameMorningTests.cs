using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>However the night went, the same things can be had in the morning.</summary>
public sealed class SameMorningTests
{
    private enum Night
    {
        ProgramEnds,
        AtHome,
        InABattle,
    }

    [Theory]
    // The week and three events end, and others begin.
    [InlineData("2026-12-20")]
    // The month and the season.
    [InlineData("2026-12-31")]
    public void WhoLeavesTheGameOpenHasWhatTheDayBrings(string evening)
    {
        var day = DateTime.Parse(evening, CultureInfo.InvariantCulture);
        var mornings = Enum.GetValues<Night>().Select(night => MorningAfter(day, night)).ToList();
        Assert.NotEmpty(mornings[0]);
        Assert.All(mornings, morning => Assert.Equal(mornings[0], morning));
    }

    /// <summary>What costs nothing then, by its kinds. Help for the next battle comes again after some battles instead.</summary>
    private static List<string> MorningAfter(DateTime day, Night night)
    {
        using var world = new World(seed: 1);
        var hand = new Hand(world);
        Scenes.LoadNow("gallery/menu");
        MovedClock.GoTo(day.AddHours(23));
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        ApplicationManager.StartSeasons();
        hand.Wait(2);
        Homecomer.LeaveAll(world);
        if (night == Night.InABattle)
        {
            Assert.True(BattleStart.Endless());
            Assert.True(hand.Until(() => GamePlayManager.instance != null && !SceneLoader.Instance.isLoading, 30));
            hand.Wait(5);
        }
        if (night != Night.ProgramEnds)
        {
            MovedClock.GoTo(day.AddDays(1).AddSeconds(1));
            hand.Wait(2);
        }
        if (night == Night.InABattle)
        {
            new DebugOptions().WinBattle1Star();
            hand.Wait(4);
            Homecomer.ComeHome(world);
        }
        MovedClock.GoTo(day.AddDays(1).AddHours(8));
        if (night == Night.ProgramEnds)
        {
            Restart.Now();
            ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
            DataManager.Instance.missionData.Init();
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        }
        hand.Wait(3);
        Assert.Empty(world.Log.Errors);
        return [.. Ledger.Sources.SelectMany(source => source.All()).Where(deal => deal.IsFree && deal.IsOpen && !deal.Id.StartsWith("playgameoffer"))
            .GroupBy(deal => deal.Kind).Select(kind => $"{kind.Key} {kind.Count()}").Order()];
    }
}
