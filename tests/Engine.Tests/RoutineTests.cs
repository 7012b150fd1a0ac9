using System.Collections;

namespace Cindertide.Engine.Tests;

public class RoutineTests
{
    private sealed class Worker : Component
    {
        public readonly List<string> Steps = [];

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
        worker.Object.Active = false;
        world.Frames(2);
        Assert.Equal(["released"], waiter.Steps);
        worker.Object.Active = true;
        world.Frames(2);
        Assert.Equal(["a starts"], worker.Steps);
    }
}
