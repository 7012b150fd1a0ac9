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

    public void Reset()
    {
        running.Stop();
        indexAction = 0;
        isPause = false;
        speedScale = 1;
    }

    protected override void OnStarted()
    {
        if (runOnStart)
            Run();
    }

    private IEnumerator Steps()
    {
        while (true)
        {
            var step = events[indexAction];
            step.scheduledEvent?.Invoke();
            if (indexAction == events.Count - 1 && !repeat)
                yield break;
            for (float waited = 0; waited < step.timeDelay;)
            {
                yield return Wait.PhysicsStep;
                if (!isPause)
                    waited += Time.PhysicsStep * speed * speedScale;
            }
            indexAction = (indexAction + 1) % events.Count;
        }
    }
}
