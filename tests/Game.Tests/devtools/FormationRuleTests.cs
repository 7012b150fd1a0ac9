namespace Cindertide.Game.Tests;

public sealed class FormationRuleTests
{
    [Theory]
    [InlineData(5, 5, true, 16)]
    [InlineData(5, 5, false, 25)]
    [InlineData(2, 4, true, 8)]
    [InlineData(1, 3, true, 3)]
    public void AHollowBoxHasItsBorder(int width, int depth, bool isHollow, int places) =>
        Assert.Equal(places, new BoxFormation { Width = width, Depth = depth, IsHollow = isHollow }.EvaluatePoints().Distinct().Count());

    [Fact]
    public void OddRowsAreMoved()
    {
        List<System.Numerics.Vector2> places = [.. new BoxFormation { Width = 2, Depth = 3, Offset = 0.25f, Spread = 2 }.EvaluatePoints()];
        // Even ground is half a unit to the right, as every noise is in its middle.
        Assert.Equal([0.5f, 0], [places[1].X - places[0].X, places[2].X - places[0].X]);
        Assert.Equal([0, 2, 4], places.Take(3).Select(place => (int)place.Y));
    }

    [Theory]
    [InlineData(10, 3, 9)]
    [InlineData(10, 1, 10)]
    public void RingsShareTheirPlaces(int amount, int rings, int places) =>
        Assert.Equal(places, new RadialFormation { Amount = amount, Rings = rings }.EvaluatePoints().Count());
}
