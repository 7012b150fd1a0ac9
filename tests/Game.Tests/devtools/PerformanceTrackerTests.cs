using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class PerformanceTrackerTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Fact]
    public void ThreeSlowMomentsAreNotedSomeTimeApart()
    {
        var tracker = TestBattle.Begin(world).Object.Add<PerformanceTracker>();
        world.Frames(2);
        tracker.Count(10);
        Assert.Empty(tracker.Report.spikeStates);
        world.Frames(700);
        // Nobody is there to slow it down; the next look comes later.
        tracker.Count(10);
        TestBattle.AddTarget<IMonsterController>(new(0, 3)).hp = 1e9f;
        tracker.Count(10);
        Assert.Empty(tracker.Report.spikeStates);
        for (int i = 0; i < 5; i++)
        {
            world.Frames(610);
            tracker.Count(PerformanceTracker.targetFPS + 1);
            tracker.Count(PerformanceTracker.targetFPS);
        }
        Assert.Equal([20, 20, 20], tracker.Report.spikeStates.Select(spike => spike.fps));

        var folder = new DirectoryInfo(Path.Combine(ProgramFolders.Data, "Reports", "FPSReport"));
        tracker.PushReport();
        tracker.PushReport();
        Assert.Empty(tracker.Report.spikeStates);
        Assert.Equal(3, GameJson.Read<PlayerPerformanceReport>(File.ReadAllText(folder.GetFiles()[^1].FullName)).spikeStates.Count);
    }
}
