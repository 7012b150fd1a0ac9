using System.Diagnostics;
using Cindertide.Engine;

namespace Cindertide.Tests;

internal static class Frames
{
    /// <summary>Longer than the busiest machine takes; only a test that fails waits so long.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    /// <summary>Runs until something is so, for what workers do meanwhile: reading and writing files takes time that frames here don't.</summary>
    public static void RunUntil(this World world, Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed < Patience, "It did not come to this.");
            world.Frame();
        }
    }
}
