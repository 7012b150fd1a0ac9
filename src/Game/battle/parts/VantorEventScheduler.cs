using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One step of a <see cref="VantorEventScheduler"/>.</summary>
public class EventSchedule
{
    public Action scheduledEvent;

    /// <summary>Seconds until the next step.</summary>
    public float timeDelay;
}

/// <summary>
/// Does one thing after another, as monsters do that shoot, move and wait by a plan. Its owner runs it, holds it while
/// frozen, and resets it for the next life.
/// </summary>
public class VantorEventScheduler : Component
{
    public float speed = 1;
    public bool runOnStart;

    /// <summary>After the last step comes the first. At least one step must take time.</summary>
    public bool repeat;

    public List<EventSchedule> events = [];
    private float speedScale = 1;
    private bool isPause;
    private int indexAction;
    private bool isCurrentDone;
    private RoutineSlot running;

    public void SetSpeedScale(float speedScale) => this.speedScale = speedScale;

    public void Pause() => isPause = true;

    public void Resume() => isPause = false;

    /// <summary>Goes on with the step at which it rests; does nothing while one is running.</summary>
    public void Run()
    {
        if (events.Count == 0)
            World.Log.Warning("Actions is Null or actions.Length == 0!");
        else
            running.StartUnlessRunning(this, Steps);
    }

    /// <summary>The step at which it rests counts as done: after its delay comes the next one. Does nothing while one is running.</summary>
    public void FinishCurrentEvent()
    {
        if (running.IsRunning || indexAction >= events.Count)
            return;
        isCurrentDone = true;
        Run();
    }

    /// <summary>The next step is passed over while one is running; else it comes now.</summary>
    public void SetUpNextAction()
    {
        indexAction = After(indexAction);
        Run();
    }

    public void Reset()
    {
        running.Stop();
        indexAction = 0;
        isPause = isCurrentDone = false;
        speedScale = 1;
    }

    protected override void OnStarted()
    {
        if (runOnStart)
            Run();
    }

    private IEnumerator Steps()
    {
        while (indexAction < events.Count)
        {
            var step = events[indexAction];
            if (!isCurrentDone)
            {
                step.scheduledEvent?.Invoke();
                if (indexAction >= events.Count - 1 && !repeat)
                    yield break;
            }
            isCurrentDone = false;
            for (float waited = 0; waited < step.timeDelay;)
            {
                yield return Wait.PhysicsStep;
                if (!isPause)
                    waited += Time.PhysicsStep * speed * speedScale;
            }
            indexAction = After(indexAction);
        }
    }

    /// <summary>Past the end nothing is left to run.</summary>
    private int After(int step) => repeat && step >= events.Count - 1 ? 0 : Math.Min(step + 1, events.Count);
}
