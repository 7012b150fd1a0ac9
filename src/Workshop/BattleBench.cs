/*
 * Plays an endless battle from a fixed seed and measures time and memory for each frame. The first
 * figure asked for on a thread runs the whole battle, and the others read the stored result. The
 * first half only warms things up; the second half is measured.
 */
using System.Diagnostics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Ten minutes of an endless battle, as a bot plays it.</summary>
internal static class BattleBench
{
    private const int Minutes = 10;

    [ThreadStatic] private static (double Frame, double Allocated, double Growth)? measured;

    public static double FrameTime() => Measured.Frame;

    /// <summary>Bytes a frame, once everything has been made.</summary>
    public static double Allocated() => Measured.Allocated;

    /// <summary>Kilobytes that stay, from the fifth minute on.</summary>
    public static double Growth() => Measured.Growth;

    private static (double Frame, double Allocated, double Growth) Measured => measured ??= Play();

    private static (double, double, double) Play()
    {
        using var world = new World(seed: 1);
        // Strong enough not to fall.
        Fight.Begin(world, FightPlan.For("endless", level: 100));
        Run(world, Minutes / 2);
        // The forced collection comes before the allocation counter and the watch are read, so its
        // cost falls into neither.
        long heap = GC.GetTotalMemory(forceFullCollection: true), allocated = GC.GetAllocatedBytesForCurrentThread();
        var watch = Stopwatch.StartNew();
        int frames = Run(world, Minutes / 2);
        double time = watch.Elapsed.TotalMilliseconds;
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        // Time and allocations are already taken here, so the second forced collection does not
        // distort them. 2048 bytes more on the heap give a growth of 2.
        return (time / frames, allocated / (double)frames, (GC.GetTotalMemory(forceFullCollection: true) - heap) / 1024.0);
    }

    private static int Run(World world, int minutes)
    {
        int frames = minutes * 60 * Clock.FramesPerSecond;
        var input = world.Get<Input>();
        for (int i = 0; i < frames; i++)
        {
            world.Frame();
            input.EndFrame();
        }
        return frames;
    }
}
