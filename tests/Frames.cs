using System.Diagnostics;
using Cindertide.Engine;

namespace Cindertide.Tests;

internal static class Frames
{
    /// <summary>Longer than the busiest machine takes; only a test that fails waits so long.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    private const int FramesBetweenRests = 8;

    /// <summary>Runs until something is so, for what workers do meanwhile: reading and writing files takes time that frames here don't.</summary>
    public static void RunUntil(this World world, Func<bool> isSo)
    {
        // The time that a halted machine sleeps brings no frames.
        const int enoughFrames = 10_000;
        var watch = Stopwatch.StartNew();
        for (int frames = 0; !isSo(); frames++)
        {
            Assert.True(watch.Elapsed < Patience || frames < enoughFrames, "It did not come to this.");
            world.Frame();
            if (frames % FramesBetweenRests == 0)
                Thread.Sleep(1);
        }
    }
}
