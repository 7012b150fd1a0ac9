using System.Numerics;

namespace Cindertide.Engine.Tests;

public class TweenTests
{
    private readonly List<string> calls = [];

    [Fact]
    public void AMoveTakesItsTimeAndStartsWhereTheObjectStandsWhenItBegins()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        var tween = Tween.Move(ship, new(10, 0), 1).OnComplete(() => calls.Add("done"));
        ship.Position = new(4, 0);
        world.Frames(30);
        Assert.Equal(7, ship.Position.X, 0.001);
        world.Frames(29);
        Assert.Empty(calls);
        Assert.True(tween.IsRunning);
        world.Frame();
        Assert.Equal(new Vector2(10, 0), ship.Position);
        Assert.Equal(["done"], calls);
        Assert.True(tween.IsDone);
    }

    [Fact]
    public void ATweenWithoutLengthAppliesInTheCallAndReportsLater()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        Tween.Scale(ship, 3, 0).OnComplete(() => calls.Add("done"));
        Assert.Equal(new Vector2(3), ship.LocalScale);
        Assert.Empty(calls);
        ship.LocalScale = new(5);
        world.Frame();
        Assert.Equal(["done"], calls);
        Assert.Equal(new Vector2(5), ship.LocalScale);
    }

    [Fact]
    public void KillingStopsInPlaceAndCompletingJumpsToTheEndAndCallsOnce()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        var stopped = Tween.MoveX(ship, 10, 1).OnComplete(() => calls.Add("stopped"));
        var completed = Tween.MoveY(ship, 10, 1).OnComplete(() => calls.Add("completed"));
        world.Frames(30);
        stopped.Kill();
        completed.Kill(complete: true);
        completed.Kill(complete: true);
        Assert.Equal(5, ship.Position.X, 0.001);
        Assert.Equal(10, ship.Position.Y);
        world.Frames(60);
        Assert.Equal(5, ship.Position.X, 0.001);
        Assert.Equal(["completed"], calls);
    }

    [Fact]
    public void AnOldHandleDoesNotTouchTheTweenThatTookItsPlace()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        var old = Tween.MoveX(ship, 1, 0.1f);
        world.Frames(10);
        var next = Tween.MoveX(ship, 2, 0.1f);
        old.Kill();
        Assert.True(next.IsRunning);
        default(Tween).Kill(complete: true);
        Assert.True(default(Tween).IsDone);
    }

    [Fact]
    public void ATweenEndsSilentlyWithItsObjectButNotWhileItIsOnlyInactive()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        var other = new SceneObject("other");
        Tween.Move(ship, Vector2.One, 0.5f).OnComplete(() => calls.Add("ship"));
        Tween.Call(0.5f, () => calls.Add("linked")).LinkTo(ship);
        Tween.Move(other, Vector2.One, 0.5f).OnComplete(() => calls.Add("other"));
        world.Frame();
        other.Active = false;
        ship.Destroy();
        world.Frames(60);
        Assert.Equal(["other"], calls);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void ATweenOfAnEarlierLifeLeavesTheNextLifeAlone()
    {
        using var world = new World(1);
        var template = Template.Build("shot", root => _ = new SceneObject("picture", root));
        var shot = Pools.Of("Shots").Spawn(template, Vector2.Zero);
        Tween.Scale(shot.Children[0], 9, 1).OnComplete(() => calls.Add("done"));
        world.Frame();
        shot.Despawn();
        Assert.Same(shot, Pools.Of("Shots").Spawn(template, Vector2.Zero));
        shot.Children[0].LocalScale = Vector2.One;
        world.Frames(90);
        Assert.Equal(Vector2.One, shot.Children[0].LocalScale);
        Assert.Empty(calls);
    }

    [Fact]
    public void AFaultInOneTweenIsReportedAndTheOthersGoOn()
    {
        using var world = new World(1);
        var faulty = Tween.Value(0, 1, 1, value => throw new InvalidOperationException("broken"));
        Tween.Call(0.1f, () => calls.Add("other"));
        world.Frames(10);
        Assert.True(faulty.IsDone);
        Assert.Single(world.Log.Errors);
        Assert.Equal(["other"], calls);
    }

    [Fact]
    public void KillingAllOfAnObjectTakesThoseOfItsComponentsAndSequencesToo()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        var picture = ship.Add<Blank>();
        Tween[] tweens =
        [
            Tween.Move(ship, Vector2.One, 1),
            Tween.Fade(picture, 0, 1),
            Tween.Sequence().Append(Tween.Scale(ship, 2, 1)),
            Tween.Call(1, () => calls.Add("linked")).LinkTo(ship),
        ];
        var free = Tween.Call(1, () => calls.Add("free"));
        world.Frame();
        Tween.KillAll(ship);
        Assert.All(tweens, tween => Assert.True(tween.IsDone));
        Assert.True(free.IsRunning);
    }

    [Fact]
    public void LoopsStartOverAndAPingPongLoopIsThereAndBack()
    {
        using var world = new World(1);
        float looped = 0, swung = 0;
        var loop = Tween.Value(0, 1, 0.5f, value => looped = value).Loop(2);
        var swing = Tween.Value(0, 1, 0.5f, value => swung = value).PingPong(2);
        world.Frames(45);
        Assert.Equal(0.5f, looped, 0.001);
        Assert.Equal(0.5f, swung, 0.001);
        world.Frames(15);
        Assert.True(loop.IsDone);
        Assert.Equal(1, looped);
        Assert.True(swing.IsRunning);
        Assert.Equal(0, swung, 0.001);
        world.Frames(60);
        Assert.True(swing.IsDone);
        Assert.Equal(0, swung);
    }

    [Fact]
    public void ASequenceRunsItsPartsInOrderAndAgainInEveryLoop()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        var sequence = Tween.Sequence()
            .Append(Tween.MoveX(ship, 1, 0.5f))
            .Join(Tween.MoveY(ship, 1, 0.25f))
            .Interval(0.5f)
            .Append(() => calls.Add($"at {ship.Position.X}"))
            .Append(Tween.MoveX(ship, 3, Pace.Speed(4)))
            .Loop(2);
        world.Frames(30);
        Assert.Equal(Vector2.One, ship.Position);
        world.Frames(29);
        Assert.Empty(calls);
        world.Frame();
        Assert.Equal(["at 1"], calls);
        world.Frames(44);
        Assert.Equal(3, ship.Position.X, 0.001);
        world.Frames(16);
        Assert.Equal(0.5f, ship.Position.X, 0.001);
        world.Frames(90);
        Assert.Equal(["at 1", "at 1"], calls);
        Assert.True(sequence.IsDone);
        Assert.Equal(3, ship.Position.X);
    }

    [Fact]
    public void APauseStopsGameTimeOnly()
    {
        using var world = new World(1);
        world.Clock.Scale = 0;
        Tween.Call(0.5f, () => calls.Add("game"));
        Tween.Call(0.5f, () => calls.Add("real")).InRealTime();
        world.Frames(60);
        Assert.Equal(["real"], calls);
    }

    [Fact]
    public void TheTimeScaleOfARunningTweenMayChange()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        var tween = Tween.MoveX(ship, 1, 1);
        world.Frames(15);
        tween.TimeScale = 2;
        world.Frames(15);
        Assert.Equal(0.75f, ship.Position.X, 0.001);
        tween.TimeScale = 0;
        world.Frames(60);
        Assert.Equal(0.75f, ship.Position.X, 0.001);
    }

    [Fact]
    public void ATurnGoesTheShortWay()
    {
        using var world = new World(1);
        var near = new SceneObject("near") { LocalRotation = 350 };
        Tween.Rotate(near, 10, 1);
        world.Frames(30);
        Assert.Equal(360, near.Rotation, 0.01);
    }

    [Fact]
    public void AShakeComesBackToAnObjectThatMovedMeanwhile()
    {
        using var world = new World(1);
        var ship = new SceneObject("ship");
        Tween.Shake(ship, 1, 0.5f);
        world.Frames(25);
        Assert.NotEqual(0, ship.Position.Length(), 0.01);
        ship.Position += new Vector2(3, 0);
        world.Frames(35);
        Assert.Equal(3, ship.Position.X, 0.0001);
        Assert.Equal(0, ship.Position.Y, 0.0001);
    }

    [Fact]
    public void EveryEaseStartsAtNothingAndEndsComplete()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0));
            Assert.Equal(1, ease.At(1));
            Assert.Equal(0, ease.At(0.0001f), 0.02);
            Assert.Equal(1, ease.At(0.9999f), 0.02);
        }
        Assert.Equal(0.25f, Ease.InQuad.At(0.5f));
        Assert.Equal(0.75f, Ease.OutQuad.At(0.5f));
        Assert.Equal(0.125f, Ease.InOutQuad.At(0.25f));
        Assert.True(Ease.OutBack.At(0.8f) > 1);
    }

    /// <summary>After each quarter of the time.</summary>
    [Theory]
    [InlineData(Ease.Smooth, 0.15625f, 0.5f, 0.84375f)]
    [InlineData(Ease.Smoother, 0.06561f, 0.5f, 0.93439f)]
    [InlineData(Ease.Fade, 0.10352f, 0.5f, 0.89648f)]
    [InlineData(Ease.InSwing, -0.07813f, -0.125f, 0.14063f)]
    [InlineData(Ease.OutSwing, 0.85938f, 1.125f, 1.07813f)]
    [InlineData(Ease.InOutSwing, -0.125f, 0.5f, 1.125f)]
    [InlineData(Ease.InHops, 0.1001f, 0.2591f, 0.45934f)]
    [InlineData(Ease.OutHops, 0.54066f, 0.7409f, 0.8999f)]
    [InlineData(Ease.InOutHops, 0.12955f, 0.5f, 0.87045f)]
    public void CurvesHaveTheirShape(Ease ease, float first, float half, float last)
    {
        Assert.Equal(first, ease.At(0.25f), 0.0001f);
        Assert.Equal(half, ease.At(0.5f), 0.0001f);
        Assert.Equal(last, ease.At(0.75f), 0.0001f);
    }

    private sealed class Blank : Drawable
    {
        protected internal override void Draw(DrawList list) { }
    }
}
