/*
 * Runs 3600 seconds of frames, then expects the clock within half a second and no logged errors.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class StartTests
{
    [Fact]
    public void AWorldRunsAnHourOfFramesWithoutErrors()
    {
        using var world = new World(1);
        world.Frames(Clock.FramesPerSecond * 3600);
        Assert.Equal(3600, world.Clock.Now, 0.5);
        Assert.Empty(world.Log.Errors);
    }
}
