/*
 * Checks that the world's frame watch names the components and routines that made a frame slow,
 * and stays silent below its limit. Sleeper wastes time in OnFrame and in a routine, and the cause
 * text is searched for both names.
 */
using System.Collections;

namespace Cindertide.Engine.Tests;

public sealed class FrameWatchTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    private sealed class Sleeper : Component
    {
        public bool IsOff;

        public IEnumerator Doze()
        {
            yield return null;
            // The time is spent before the throw, so it has to be counted although the routine
            // never ends properly.
            Thread.Sleep(20);
            throw new InvalidOperationException("A nightmare");
        }

        protected internal override void OnFrame()
        {
            if (!IsOff)
                Thread.Sleep(30);
        }
    }

    /// <summary>Each part without what others do inside it, whatever fails meanwhile.</summary>
    [Fact]
    public void ASlowFrameNamesWhoWasSlow()
    {
        var sleeper = new SceneObject("Bed").Add<Sleeper>();
        sleeper.StartRoutine(sleeper.Doze());
        string cause = world.Watch.LookAt(world.Frame);
        Assert.Matches(@"\bSleeper [1-9]", cause);
        Assert.Matches(@"\bSleeper\.Doze [1-9]", cause);
        sleeper.IsOff = true;
        // The limit is set far above what a frame takes, so Cause must be null after EndFrame.
        world.Watch.Limit = 60_000;
        world.Watch.BeginFrame();
        world.Frame();
        world.Watch.EndFrame();
        Assert.Null(world.Watch.Cause);
    }
}
