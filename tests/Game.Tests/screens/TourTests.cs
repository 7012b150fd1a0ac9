using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Every screen and popup, pressed at random and left again. The command "tour" of the workshop does the same with more patience.</summary>
public sealed class TourTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly ScreenTour tour;

    public TourTests()
    {
        DataManager.ResetToDefault();
        tour = new(world, seed: 1, presses: 6);
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void EveryScreenLeadsHome()
    {
        tour.SeeScreens(Constant.SCENENAME_MainMenu);
        tour.SeeScreens();
        Assert.True(tour.Problems.Count == 0, string.Join("\n", tour.Problems));
        Assert.True(tour.Pressed.Count > 15);
    }

    [Fact]
    public void EveryEventHasItsScreenWhileItRuns()
    {
        tour.SeeEvents();
        Assert.True(tour.Problems.Count == 0, string.Join("\n", tour.Problems));
    }

    [Fact]
    public void ASecondPressPaysForNothingElse()
    {
        tour.PressTwice(80);
        Assert.True(tour.Problems.Count == 0, string.Join("\n", tour.Problems));
        Assert.True(tour.SecondPresses.Heard > 50);
    }

    [Fact]
    public void EveryPopupCloses()
    {
        tour.SeePopups();
        Assert.True(tour.Problems.Count == 0, string.Join("\n", tour.Problems));
        Assert.True(tour.Pressed.Count > 15);
    }
}
