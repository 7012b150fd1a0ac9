using System.Diagnostics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Half an hour of an endless battle, as a bot plays it; its second third is measured. Steady play is all but the changes of stage, which
/// make the next enemies behind the clouds. What stays is looked at in the last third: until then some enemies come for the first time.
/// </summary>
internal static class BattleBench
{
    private const int Third = 10 * 60 * Clock.FramesPerSecond;

    [ThreadStatic] private static Figures? measured;

    public static Figure FrameTime() => new(Measured.FrameTime, () => Measured.Cause);

    /// <summary>Bytes a frame.</summary>
    public static double Allocated() => Measured.Allocated;

    /// <summary>Percent of the frames.</summary>
    public static double AllocatingFrames() => Measured.AllocatingFrames;

    /// <summary>Kilobytes for one of them.</summary>
    public static double StageChange() => Measured.StageChange;

    /// <summary>Kilobytes that stay, from the twentieth minute on.</summary>
    public static double Growth() => Measured.Growth;

    /// <summary>The most that were in the air together, of both sides. Whatever fires more is an emitter.</summary>
    public static double ShotsWithObjects() => Measured.ShotsWithObjects;

    private static Figures Measured => measured ??= Play();

    private static Figures Play()
    {
        using var world = new World(seed: 1);
        // Painted as in the window, though nobody sees it.
        world.Get<Painter>();
        Fight.Begin(world, FightPlan.For("endless", level: 100));
        Fly(world);
        // Nothing of the first third is cleared away while it is measured.
        GC.Collect();
        long steady = 0, changing = 0;
        int steadyFrames = 0, allocatingFrames = 0, changes = 0, shots = 0;
        bool wasChanging = false;
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < Third; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Frame(world);
            long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            bool isChanging = GamePlayManager.instance!.waveManager.currentState == WaveManager.State.ChangeStage;
            if (isChanging || wasChanging)
                changing += allocated;
            else
            {
                steady += allocated;
                steadyFrames++;
                allocatingFrames += allocated > 0 ? 1 : 0;
            }
            changes += isChanging && !wasChanging ? 1 : 0;
            wasChanging = isChanging;
            shots = Math.Max(shots, Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned + Pools.Of(Constant.poolNameBulletsOfEnemy).CountSpawned);
        }
        double time = watch.Elapsed.TotalMilliseconds;
        var ready = Pools.All.SelectMany(pool => pool.SubPools).ToDictionary(copies => copies, copies => copies.Count);
        long heap = GC.GetTotalMemory(forceFullCollection: true);
        Fly(world);
        // What later stages have put into the pools is no leak.
        foreach (var copies in Pools.All.SelectMany(pool => pool.SubPools))
            copies.Trim(ready.GetValueOrDefault(copies));
        return new(
            time / Third, steady / (double)steadyFrames, allocatingFrames * 100.0 / steadyFrames, changing / 1024.0 / Math.Max(changes, 1),
            (GC.GetTotalMemory(forceFullCollection: true) - heap) / 1024.0, shots, world.Watch.LookAt(() => Frame(world)));
    }

    private static void Fly(World world)
    {
        for (int i = 0; i < Third; i++)
            Frame(world);
    }

    private static void Frame(World world)
    {
        world.Frame();
        world.Get<Input>().EndFrame();
        // It must not fall before the end.
        if (GamePlayManager.instance?.Mount is { } ship)
            ship.Protect(IMountController.Protection.Scripted);
    }

    private sealed record Figures(double FrameTime, double Allocated, double AllocatingFrames, double StageChange, double Growth, double ShotsWithObjects, string Cause);
}
