using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whose a fallen monster is.</summary>
public sealed class KillTests
{
    /// <summary>"Let drones defeat monsters" counts them.</summary>
    [Fact]
    public void WhomADronesPoisonFellsIsTheDrones()
    {
        RangePlan plan;
        using (new World())
            plan = RangePlan.For((IPetInfo.PetType)Array.Find(Roster.Instance.Drones, static drone => drone.Name == "Cockle").Type);
        var (fallen, counted) = ShootingRange.Watch(plan with { TargetHp = 200 }, 10, static range => (range.Battle.collectionInfo.numMonstersKilled, range.Battle.collectionInfo.numMonstersKilledUsingPet));
        Assert.True(fallen > 5 && counted >= fallen, $"{counted} of {fallen}");
    }
}
