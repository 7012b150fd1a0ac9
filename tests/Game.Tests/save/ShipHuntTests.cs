using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>How much a ship finds on a land.</summary>
public sealed class ShipHuntTests : IDisposable
{
    private readonly World world = new(1);

    public ShipHuntTests() => DataManager.ResetToDefault();

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>One star and level 10 make 105.</summary>
    [Theory]
    [InlineData(IMountInfo.MountType.Pombrel_00, TreasureLandType.wood, 137)]
    [InlineData(IMountInfo.MountType.Pombrel_00, TreasureLandType.fire, 105)]
    [InlineData(IMountInfo.MountType.Pombrel_00, TreasureLandType.ice, 74)]
    [InlineData(IMountInfo.MountType.Pombrel_09, TreasureLandType.wood, 137)]
    [InlineData(IMountInfo.MountType.Pombrel_09, TreasureLandType.fire, 137)]
    public void ElementsDecide(IMountInfo.MountType type, TreasureLandType land, int power)
    {
        var ship = DataManager.Instance.mountData.GetMountDetail(type);
        (ship.levelEvolution, ship.level) = (1, 10);
        Assert.Equal(power, new TreasureLandData("1", land).PowerOf(ship));
    }
}
