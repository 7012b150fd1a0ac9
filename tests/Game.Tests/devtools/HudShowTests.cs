using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class HudShowTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>The story's map forgets the last battle's place.</summary>
    [Fact]
    public void AResultOpensWithoutAChosenMap()
    {
        DataManager.ResetToDefault();
        DataManager.Instance.storyModeData.Select(-1);
        Scenes.LoadNow("gallery/hud");
        world.Frames(30);
        world.Root.GetInChildren<HudShow>()!.Win();
        world.Frames(300);
        Assert.Empty(world.Log.Errors);
    }
}
