/*
 * Checks the maps of the volcano and expedition events, both the data and the way a run moves
 * through them. The volcano tests look up maps by the ids in their pools and play one side map
 * through Prepare, Choose and MoveOn. The expedition tests extend a saved route that is too short
 * and pick a boss's temper by floor and number of ships.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EventMapTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    [Fact]
    public void EveryRegionOfTheVolcanoHasItsMaps()
    {
        var volcano = GameInformation.instance.mapSubmarineVolcanoInfo;
        Assert.Equal((5, 5), (volcano.poolIdInfo.Count, volcano.poolExtraIdInfo.Count));
        // The ids in a pool are indexes into the list of maps, so an id out of range fails here by
        // throwing.
        Assert.All(volcano.poolIdInfo.SelectMany(pool => pool.mapId), map => Assert.NotEmpty(volcano.listMapInfo[map].mapDetail.listStagesInfo));
        Assert.All(volcano.poolExtraIdInfo.SelectMany(pool => pool.mapId), map => Assert.NotEmpty(volcano.listExtraMapInfo[map].rewards));
        // The way on has a place of its own.
        Assert.All(volcano.mapLayout, layout => Assert.Equal(6, layout.blocks.Count(block => block.type == MapDesignTool.BlockType.NormalStage)));
        Assert.All(volcano.mapLayout.SelectMany(layout => layout.blocks), block => Assert.InRange(block.pos.x, 0, 8));
        // A layout number outside the list is clamped to the first or the last.
        Assert.Equal((volcano.mapLayout[0], volcano.mapLayout[^1]), (volcano.GetMapLayout(-2), volcano.GetMapLayout(99)));
    }

    [Fact]
    public void ASideDoorOpensBehindItsMapAndIsWonOnce()
    {
        DataManager.Instance = new();
        DungeonEvent_SubmarineVolcano_Data run = new();
        run.Prepare();
        // A negative id means that this map has no side door.
        int parent = run.listExtraMapId.FindIndex(id => id >= 0);
        run.currentMap = parent;
        Assert.False(run.CanPlayExtra(parent));
        // The door opens only once the run has moved past the parent map.
        run.currentMap = parent + 1;
        // Has to be set before Choose and MoveOn: it marks the chosen map as the side map of this
        // parent.
        GameSetting.ParentOfExtraSubmarineMapId = parent;
        Assert.True(run.Choose(parent));
        Assert.Equal((run.ExtraAt(parent), run.ExtraAt(parent).rewards.Count), (run.mapInfoSelected, run.currentRewards.Count));
        run.MoveOn();
        // Winning the side map does not advance the main way: the run stays at parent + 1, the
        // door closes and the mark returns to -1.
        Assert.Equal((parent + 1, false, -1), (run.currentMap, run.CanPlayExtra(parent), GameSetting.ParentOfExtraSubmarineMapId));
    }

    [Fact]
    public void AWayThatEndsEarlyGoesOn()
    {
        DataManager.Instance = new();
        EventExpeditionData run = new();
        run.Prepare();
        // A copy, so that lengthening it leaves the run's own list alone.
        List<int> way = [.. run.listMapId.Take(12)];
        run.AddNewMapExpedition(way, way.Count);
        // The places already known must stay as they are; only the missing ones are added.
        Assert.Equal(run.listMapId.Take(12), way.Take(12));
        Assert.Equal(run.listMapId.Count, way.Count);
        // Pairs each place with the pool of the same position, since a map must come from its own
        // pool.
        Assert.All(way.Zip(GameInformation.instance.mapExpeditionInfo.poolIdInfo), place => Assert.Contains(place.First, place.Second.mapId));
    }

    /// <summary>
    /// Both ends of a range count: floors 4 and 9 belong to "b", floor 10 to nothing. On floor 4
    /// three ships match the second detail, "b2"; four ships match none.
    /// </summary>
    [Theory]
    [InlineData(0, 3, null)]
    [InlineData(4, 3, "b2")]
    [InlineData(9, 2, "b1")]
    [InlineData(9, 4, null)]
    [InlineData(10, 3, null)]
    public void BossesOfTheExpeditionHaveOtherTempers(int map, int ships, string temper)
    {
        static AngryDetail Ships(int min, int max) => new() { minShip = min, maxShip = max };
        MapExpeditionInfo expedition = new()
        {
            ExpeditionAngryConfig = [new() { fromFloor = 0, toFloor = 3, angryConfig = "a" }, new() { fromFloor = 4, toFloor = 9, angryConfig = "b", detail = [Ships(1, 2), Ships(3, 3)] }],
        };
        var detail = expedition.GetExpeditionAngryDetail(map, ships);
        // Names the config and the detail's position counted from 1. Looking in the second config
        // is enough, as "a" has no details.
        Assert.Equal(temper, detail == null ? null : $"{expedition.GetExpeditionAngryConfig(map).angryConfig}{expedition.ExpeditionAngryConfig[1].detail.IndexOf(detail) + 1}");
    }
}
