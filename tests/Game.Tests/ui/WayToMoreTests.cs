using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class WayToMoreTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>The wheel shows one of dozens of drones at a time: who is sent there for another one finds nothing.</summary>
    [Fact]
    public void TheWheelIsNamedOnlyWhileItHasTheShards()
    {
        var save = DataManager.Instance = new();
        BattleSetup.Story(40);
        save.luckyWheelData.rewards = [new(ItemInfo.ItemID.Shard_Glimmerkin_03, 10)];
        string Line(ItemInfo.ItemID shard) => WayToMore.Of(shard).Find(static way => way.Place == ScreenID.LuckyWheel)?.Line;
        Assert.Equal(("Shards: 10", null), (Line(ItemInfo.ItemID.Shard_Glimmerkin_03), Line(ItemInfo.ItemID.Shard_Glimmerkin_06)));
    }
}
