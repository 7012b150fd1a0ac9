/*
 * Runs a VantorEventScheduler frame by frame, 60 to the second, and compares when or in which
 * order its steps fire.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class EventSchedulerTests
{
    [Fact]
    public void StepsFollowTheirDelaysAndAPauseLengthensThem()
    {
        using var world = new World(1);
        var times = new List<int>();
        void Note() => times.Add((int)(Time.Now * 10));
        var plan = new SceneObject("monster").Add<VantorEventScheduler>();
        // A delay is the wait after its step: they fire at 0, 1 and 1 s, and the repeat, due at 3
        // s, slips to 4 s through the pause of 60 frames.
        plan.events = [new() { scheduledEvent = Note, timeDelay = 1 }, new() { scheduledEvent = Note }, new() { scheduledEvent = Note, timeDelay = 2 }];
        plan.repeat = true;
        plan.Run();
        plan.Run();
        world.Frames(90);
        plan.Pause();
        world.Frames(60);
        plan.Resume();
        world.Frames(100);
        Assert.Equal([0, 10, 10, 40], times);

        plan.Reset();
        world.Frames(200);
        Assert.Equal(4, times.Count);
    }

    [Fact]
    public void AStepCanBePassedOverOrCountAsDone()
    {
        using var world = new World(1);
        string done = "";
        var plan = new SceneObject("monster").Add<VantorEventScheduler>();
        plan.events = [.. "abc".Select(name => new EventSchedule { scheduledEvent = () => done += name, timeDelay = 1 })];
        // Step a counts as done without firing, but its wait still runs, so b comes at 1 s and c
        // would be due at 2 s.
        plan.FinishCurrentEvent();
        world.Frames(90);
        Assert.Equal("b", done);
        plan.SetUpNextAction();
        world.Frames(200);
        Assert.Equal("b", done);

        plan.Reset();
        plan.repeat = true;
        plan.Run();
        // Passing over b keeps the wait after a: c fires at 1 s and a again at 2 s, within the 2.5
        // s run here.
        plan.SetUpNextAction();
        world.Frames(150);
        Assert.Equal("baca", done);
    }
}
