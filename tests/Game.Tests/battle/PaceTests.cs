namespace Cindertide.Game.Tests;

public sealed class PaceTests
{
    /// <summary>As much more or less damage as the ship is faster or slower; a dual gun is worth two. "workshop arsenal paces" tries all guns.</summary>
    [Theory]
    [InlineData("Needlewing", 1, "double")] // many light shots
    [InlineData("Scaldswift", 1, "double")] // helpers that fire in threes
    [InlineData("Scaldswift", 2, "double")] // blades that circle
    [InlineData("Charwing", 2, "double")] // a ring that grinds
    [InlineData("Hushfeather", 2, "double")] // a ring that thrusts
    [InlineData("Kilnram", 2, "half")] // bombs that fall in the end
    [InlineData("Emberwasp", 3, "half")] // rockets that shed sparks on their way
    [InlineData("Sleetgull", 2, "half")] // what hangs between two shots
    [InlineData("Fusedrake", 2, "dual gun")] // beams beside the barrels
    public void AGunDoesWhatItsPacePromises(string ship, int gun, string name)
    {
        const float seconds = 24;
        RangePlan plan;
        using (new Engine.World(1))
            plan = RangePlan.For(FindShip(ship), 4, gun - 1, 0);
        var pace = Array.Find(RangePace.Others, pace => pace.Name == name)!;
        float usual = ShootingRange.Watch(RangePace.Usual.Of(plan), seconds, range => range.Damage);
        Assert.Equal(pace.Promised, ShootingRange.Watch(pace.Of(plan), seconds, range => range.Damage) / usual, pace.Promised * 0.15f);
    }

    private static IMountInfo.MountType FindShip(string name) => DOListShip.Instance.listShip.Find(ship => ship.gunInfo.myName == name)!.mountType;
}
