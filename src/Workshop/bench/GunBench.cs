/*
 * Plays one gun on the shooting range and takes both the time and the bytes of a frame from that
 * single run. The two figures read Measured, which plays on first use and keeps the result; Play
 * hooks into the plan's frame function to start its counters after the warm-up.
 */
using System.Diagnostics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The gun that asks most of a frame, at its super level on the shooting range: a minute, after everything has been made.</summary>
internal static class GunBench
{
    private const float WarmUp = 90, Seconds = 60;

    [ThreadStatic] private static (double Time, double Allocated, string Cause)? measured;

    /// <summary>Milliseconds.</summary>
    public static Figure FrameTime() => new(Measured.Time, () => Measured.Cause);

    /// <summary>Bytes a frame.</summary>
    public static double Allocated() => Measured.Allocated;

    private static (double Time, double Allocated, string Cause) Measured => measured ??= Play();

    private static (double, double, string) Play()
    {
        var watch = new Stopwatch();
        long before = 0;
        int frames = 0;
        var plan = RangePlan.For(IMountInfo.MountType.Pombrel_18, stars: 5, gun: 2, level: DOStraightGun.NormalLevels);
        var hold = plan.Frame!;
        // Evaluated from left to right: time and bytes are read before the watched frame can add
        // to them.
        return ShootingRange.Watch(plan with { Frame = Measure }, WarmUp + Seconds,
            _ => (watch.Elapsed.TotalMilliseconds / frames, (GC.GetAllocatedBytesForCurrentThread() - before) / (double)frames, World.Current.Watch.LookAt(World.Current.Frame)));

        void Measure(ShootingRange range)
        {
            // Measure takes the place of the plan's own function, so it has to call that one
            // itself, during the warm-up too.
            hold(range);
            if (range.Seconds < WarmUp)
                return;
            // Counts each frame after the warm-up, but only the first one, where the old value is
            // 0, goes on to start the counters.
            if (frames++ > 0)
                return;
            before = GC.GetAllocatedBytesForCurrentThread();
            watch.Start();
        }
    }
}
