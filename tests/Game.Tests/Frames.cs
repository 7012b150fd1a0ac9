using System.Diagnostics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

internal static class Frames
{
    /// <summary>Runs until something is so, for what workers do meanwhile: reading files takes time that frames here don't.</summary>
    public static void RunUntil(this World world, Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 20, "It did not come to this.");
            world.Frame();
        }
    }
}
