/*
 * Checks how routines behave when they are paused, stopped, left by their starter or run side by
 * side. Each test makes a small world, starts routines on a stage object and moves the frames on,
 * while the routines write to a shared list of steps that shows how far they came.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class BehaviorTests
{
    private readonly List<string> steps = [];

    private sealed class Stage : Component;

    [Fact]
    public void ResumingGoesOnBehindTheWaitOfTheInnermostRoutine()
    {
        using var world = new World(1);
        var stage = new SceneObject("stage").Add<Stage>();
        var behavior = new Behavior(stage, Outer());
        behavior.Pause();
        world.Frames(120);
        // The inner routine starts as soon as the Behavior is made, before the pause. Its wait of
        // one second is long over after 120 frames, but nothing goes on until Resume, which does
        // not begin the wait anew.
        Assert.Equal(["inner starts"], steps);
        behavior.Resume();
        world.Frames(2);
        Assert.Equal(["inner starts", "inner ends", "outer ends"], steps);
        Assert.True(behavior.isFinished);
    }

    [Fact]
    public void StoppingReachesTheHandleThatTheRoutineWaitsFor()
    {
        using var world = new World(1);
        var stage = new SceneObject("stage").Add<Stage>();
        var inner = new Behavior(stage, Inner());
        var outer = new Behavior(stage, WaitFor(inner));
        // One frame, so that the outer routine is already waiting for the inner one when it is
        // stopped.
        world.Frame();
        outer.Stop();
        world.Frames(120);
        Assert.True(inner.isFinished);
        Assert.Equal(["inner starts"], steps);
    }

    [Fact]
    public void AWaiterGoesOnWhenTheStarterIsDeactivated()
    {
        using var world = new World(1);
        var stage = new SceneObject("stage").Add<Stage>();
        var other = new SceneObject("other").Add<Stage>();
        var inner = new Behavior(stage, Inner());
        other.StartRoutine(WaitFor(inner));
        // The inner routine loses its host before it can end. The waiter runs on another object
        // and must be let go, or it would wait forever.
        stage.Object.Active = false;
        world.Frames(2);
        Assert.Equal(["inner starts", "released"], steps);
    }

    [Fact]
    public void AListLastsAsLongAsItsLongestMember()
    {
        using var world = new World(1);
        var stage = new SceneObject("stage").Add<Stage>();
        var list = new BehaviorList(stage, Sleep(0.5f), Sleep(1f));
        // Just short of a second, when the half-second member is long done; six frames later the
        // longer one is over too.
        world.Frames(58);
        Assert.True(list.isActive);
        world.Frames(6);
        Assert.True(list.isFinished);
    }

    private IEnumerator Outer()
    {
        yield return Inner();
        steps.Add("outer ends");
    }

    private IEnumerator Inner()
    {
        steps.Add("inner starts");
        yield return Yielders.Get(1);
        steps.Add("inner ends");
    }

    private IEnumerator WaitFor(Behavior other)
    {
        yield return other;
        steps.Add("released");
    }

    private static IEnumerator Sleep(float seconds)
    {
        yield return Yielders.Get(seconds);
    }
}
