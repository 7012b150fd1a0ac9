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

    /// <summary>"workshop arsenal drone-paces" tries all of them.</summary>
    [Theory]
    [InlineData("Pip")] // rows that keep their distance
    [InlineData("Acorn")] // a spray that lasts
    [InlineData("Loop")] // a ring that opens, waits and leaves
    [InlineData("Twill")] // one wheel that stays in play
    [InlineData("Beacon")] // a beam
    [InlineData("Fizz")] // the drone itself
    [InlineData("Pebble")] // deaths say when it fires
    public void ADroneDoesWhatGearForItsPacePromises(string name)
    {
        const float seconds = 120;
        RangePlan usual, faster;
        using (new Engine.World(1))
        {
            var drone = (IPetInfo.PetType)Roster.Instance.Drones.First(entry => entry.Name == name).Type;
            (usual, faster) = (RangePace.OfDrones(drone, 0), RangePace.OfDrones(drone, 100));
        }
        Assert.Equal(2, ShootingRange.Watch(faster, seconds, range => range.Damage) / ShootingRange.Watch(usual, seconds, range => range.Damage), 0.3f);
    }

    private static IMountInfo.MountType FindShip(string name) => DOListShip.Instance.listShip.Find(ship => ship.gunInfo.myName == name)!.mountType;
}
