/*
 * Checks when an event that operators watch counts as matched, by its name and by an optional
 * condition on one parameter.
 */
namespace Cindertide.Game.Tests;

/// <summary>What operators want to hear of comes under their own name, too.</summary>
public sealed class WatchedEventTests
{
    /// <summary>
    /// With an empty comparison 10 fits 10 but 11 doesn't. A parameter that the event lacks never
    /// fits here, and an empty parameter name sets no condition.
    /// </summary>
    [Theory]
    [InlineData("level", ">=", "10", 9, false)]
    [InlineData("level", ">=", "10", 10, true)]
    [InlineData("level", "", "10", 10, true)]
    [InlineData("level", "", "10", 11, false)]
    [InlineData("other", "", "10", 10, false)]
    [InlineData("", "", "", 3, true)]
    public void AParameterDecides(string parameter, string comparison, string value, int level, bool isTold)
    {
        var watched = new BeaconryEventConfig { eventName = "level_up", paramName = parameter, comparisonMethod = comparison, paramValue = value, beaconryEventName = "grown" };
        Assert.Equal(isTold, watched.Fits("level_up", [("level", level)]));
        Assert.False(watched.Fits("level_down", [("level", level)]));
    }
}
