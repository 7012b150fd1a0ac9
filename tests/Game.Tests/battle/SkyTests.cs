using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SkyTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheMistLifts()
    {
        var mist = Assets.Load<Template>("battle/air/mist").Instantiate();
        world.Frames(60 * 10);
        Assert.True(mist.Active);
        world.Frames(60 * 9);
        Assert.False(mist.Active);
    }

    /// <summary>The player flies along one side, and the strongest blow shakes the view.</summary>
    [Fact]
    public void NobodySeesWhereTheSkyEnds()
    {
        var sky = Assets.Load<Template>("battle/parts/sky").Instantiate<BackgroundManager>();
        var shake = new SceneObject("Shake").Add<ShakeController>();
        shake.SetUpShakeLocalPoint(ShakeController.Endless, 0.2f);
        foreach (float way in (float[])[View.Width, -2 * View.Width])
        {
            sky.SetSpeedAtHorizontalAgain(way);
            for (int i = 0; i < 200; i++)
            {
                world.Frames(2);
                var view = world.Get<View>();
                Assert.All(sky.layers, layer => Assert.InRange(MathF.Abs(layer.Object.Position.X - view.Position.X), 0, (layer.Width - View.Width) / 2));
            }
        }
    }

    /// <summary>The way back counts as a change like any other.</summary>
    [Fact]
    public void ASkyComesBackAfterAnother()
    {
        var battle = new SceneObject("Battle").Add<StillBattle>();
        battle.cloudController = new SceneObject("Clouds").Add<CloudController>();
        var sky = Assets.Load<Template>("battle/parts/sky").Instantiate<BackgroundManager>();
        sky.Install("battle/bg", BackgroundDecorParticleType.None);
        foreach (string next in (string[])["battle/bg-coral", "battle/bg", "battle/bg-ember"])
        {
            int covered = 0;
            sky.SetUpChangeBackground(next, BackgroundDecorParticleType.None, null, null);
            sky.SetUpChangeBackground(next, BackgroundDecorParticleType.None, Covered, null);
            world.Frames(300);
            Assert.Equal((next + "-1-deep", 1), (sky.layers[0].Picture.Path, covered));

            System.Collections.IEnumerator Covered()
            {
                covered++;
                yield break;
            }
        }
        Assert.Empty(world.Log.Errors);
    }
}
