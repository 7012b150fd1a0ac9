/*
 * Checks when routines take their steps, what they can wait for and how they end. A worker
 * component writes down its steps, and the tests compare that list after a known number of frames,
 * 60 to a second. A routine runs to its first yield inside the starting call; later steps need the
 * world's frames. Stopping, pausing and faults are tried from outside and from within a step,
 * along with their effect on others that wait.
 */
using System.Collections;

namespace Cindertide.Engine.Tests;

public class RoutineTests
{
    private sealed class Worker : Component
    {
        public readonly List<string> Steps = [];

        /// <summary>
        /// The wait is handed in, so the same two notes serve for null, seconds, conditions and
        /// tweens: "ends" appears only once that wait is over.
        /// </summary>
        public IEnumerator Work(string name, object wait)
        {
            Steps.Add(name + " starts");
            yield return wait;
            Steps.Add(name + " ends");
        }

        public IEnumerator WaitFor(Routine other)
        {
            yield return other;
            Steps.Add("released");
        }
    }

    [Fact]
    public void TheFirstStepRunsInsideTheStartingCall()
    {
        using var world = new World(1);
        var worker = new SceneObject("worker").Add<Worker>();
        // Yielding null waits for the next frame, so one frame separates the two notes.
        worker.StartRoutine(worker.Work("a", null));
        Assert.Equal(["a starts"], worker.Steps);
        world.Frame();
        Assert.Equal(["a starts", "a ends"], worker.Steps);
    }

    [Fact]
    public void EndingARoutineReleasesWhoeverWaitsForIt()
    {
        using var world = new World(1);
        var worker = new SceneObject("worker").Add<Worker>();
        var waiter = new SceneObject("waiter").Add<Worker>();
        var endless = worker.StartRoutine(worker.Work("a", Wait.Seconds(1000)));
        waiter.StartRoutine(waiter.WaitFor(endless));
        world.Frames(3);
        Assert.Empty(waiter.Steps);
        // Turning the object off ends its routine after 3 frames of a wait of 1000 s, and that end
        // alone frees the waiter.
        worker.Object.Active = false;
        world.Frames(2);
        Assert.Equal(["released"], waiter.Steps);
        worker.Object.Active = true;
        world.Frames(2);
        // Turning the object on again does not revive the routine, or "a ends" could still come.
        Assert.Equal(["a starts"], worker.Steps);
    }

    [Fact]
    public void ALentRoutineServesOtherStepsOnceItsOwnHaveEnded()
    {
        using var world = new World(1);
        var first = new SceneObject("first").Add<Worker>();
        var second = new SceneObject("second").Add<Worker>();
        first.RunSteps(first.Work("stopped", null));
        // This ends the steps of the first worker, and the frame after it lets the routine that
        // carried them become free for others.
        first.Object.Active = false;
        world.Frame();
        second.RunSteps(second.Work("a", null));
        second.RunSteps(second.Work("b", Wait.Seconds(1000)));
        first.Object.Active = true;
        // By now the first worker has no steps of its own left, so this must not touch those of
        // the second: "a" still ends.
        first.StopRoutines();
        world.Frames(2);
        Assert.Equal(["stopped starts"], first.Steps);
        Assert.Equal(["a starts", "b starts", "a ends"], second.Steps);
        // "b" would wait 1000 s, so stopping it is the only way to bring the number of routines
        // down to 0.
        second.StopRoutines();
        world.Frame();
        Assert.Equal(0, world.Routines.Count);
    }

    /// <summary>
    /// Half a second is 30 frames. At double speed game seconds need 15, while real seconds stay at
    /// 30 even when the clock stands still.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 30)]
    [InlineData(false, 2, 15)]
    [InlineData(true, 2, 30)]
    [InlineData(true, 0, 30)]
    public void SecondsFollowTheClockTheyAreCountedOn(bool isReal, float scale, int frames)
    {
        using var world = new World(1);
        world.Clock.Scale = scale;
        var worker = new SceneObject("worker").Add<Worker>();
        worker.StartRoutine(worker.Work("a", isReal ? Wait.RealSeconds(0.5f) : Wait.Seconds(0.5f)));
        // Stopping one frame short proves that the wait ends neither early nor late.
        world.Frames(frames - 1);
        Assert.Equal(["a starts"], worker.Steps);
        world.Frame();
        Assert.Equal(["a starts", "a ends"], worker.Steps);
    }

    [Fact]
    public void APauseHoldsGameSecondsAndElapsedTime()
    {
        using var world = new World(1);
        world.Clock.Scale = 0;
        var worker = new SceneObject("worker").Add<Worker>();
        worker.StartRoutine(worker.Work("a", Wait.Seconds(0.1f)));
        worker.StartRoutine(worker.Work("b", Wait.Elapsed(() => 0.1f)));
        // Ten real seconds pass, a hundred times the length of either wait, yet no game time does.
        world.Frames(600);
        Assert.Equal(["a starts", "b starts"], worker.Steps);
    }

    [Fact]
    public void AnElapsedWaitEndsEarlierWhenItsLengthShrinksOnTheWay()
    {
        using var world = new World(1);
        float length = 1;
        var worker = new SceneObject("worker").Add<Worker>();
        worker.StartRoutine(worker.Work("a", Wait.Elapsed(() => length)));
        world.Frames(30);
        Assert.Equal(["a starts"], worker.Steps);
        // The length is asked for anew while waiting: 0.5 s have gone by, so 0.4 is already
        // exceeded and the next frame ends the wait.
        length = 0.4f;
        world.Frame();
        Assert.Equal(["a starts", "a ends"], worker.Steps);
        // Even a length of 0 costs a frame; the wait does not end inside the starting call.
        worker.StartRoutine(worker.Work("b", Wait.Elapsed(() => 0)));
        Assert.Equal("b starts", worker.Steps[^1]);
        world.Frame();
        Assert.Equal("b ends", worker.Steps[^1]);
    }

    [Fact]
    public void APausedRoutineKeepsItsPlaceUntilItGoesOn()
    {
        using var world = new World(1);
        var worker = new SceneObject("worker").Add<Worker>();
        var routine = worker.StartRoutine(worker.Work("a", Wait.Seconds(0.1f)));
        routine.IsPaused = true;
        world.Frames(60);
        Assert.Equal(["a starts"], worker.Steps);
        // The wait of 0.1 s ran out during the pause of 60 frames and only the step was held back,
        // so a single frame is enough.
        routine.IsPaused = false;
        world.Frame();
        Assert.Equal(["a starts", "a ends"], worker.Steps);
    }

    [Fact]
    public void ARoutineThatStopsItselfFinishesItsStepAndNoMore()
    {
        using var world = new World(1);
        var worker = new SceneObject("worker").Add<Worker>();
        var waiter = new SceneObject("waiter").Add<Worker>();
        var routine = worker.StartRoutine(Stopping());
        waiter.StartRoutine(waiter.WaitFor(routine));
        world.Frames(5);
        Assert.Equal(["step ends"], worker.Steps);
        Assert.Equal(["released"], waiter.Steps);
        Assert.Empty(world.Log.Errors);

        IEnumerator Stopping()
        {
            yield return null;
            // Stopping cannot break off a step that is running: the code goes on to the next yield
            // and is not resumed after it, while the waiter is released as with any other end.
            worker.StopRoutines();
            worker.Steps.Add("step ends");
            yield return null;
            worker.Steps.Add("never");
        }
    }

    [Fact]
    public void ATweenCanBeWaitedFor()
    {
        using var world = new World(1);
        var worker = new SceneObject("worker").Add<Worker>();
        worker.StartRoutine(worker.Work("a", Tween.MoveX(worker.Object, 1, 0.5f)));
        var killed = Tween.MoveY(worker.Object, 1, 5);
        worker.StartRoutine(worker.Work("b", killed));
        // The tween of 0.5 s takes 30 frames; the other one would take 5 s and is still under way.
        world.Frames(31);
        Assert.Equal(["a starts", "b starts", "a ends"], worker.Steps);
        // A killed tween does not reach its end, but whoever waits for it must still go on.
        killed.Kill();
        world.Frame();
        Assert.Equal("b ends", worker.Steps[^1]);
    }

    [Fact]
    public void AFaultInWhatARoutineWaitsForEndsThatRoutineAlone()
    {
        using var world = new World(1);
        var worker = new SceneObject("worker").Add<Worker>();
        bool breaks = false;
        var faulty = worker.StartRoutine(worker.Work("a", Wait.Until(() => breaks ? throw new InvalidOperationException("gone") : false)));
        worker.StartRoutine(worker.Work("b", Wait.Seconds(0.1f)));
        world.Frame();
        // The condition holds back its exception until now, so the fault comes from the frame loop
        // and not from the starting call.
        breaks = true;
        world.Frames(10);
        Assert.Equal(["a starts", "b starts", "b ends"], worker.Steps);
        Assert.True(faulty.IsDone);
        Assert.Contains("gone", Assert.Single(world.Log.Errors));
    }
}
