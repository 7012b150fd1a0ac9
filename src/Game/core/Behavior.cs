/*
 * Wraps an enumerator in a handle whose state moves from NotStarted through Initialized and
 * Running to Stopped, with Paused as a detour. Run arms the handle, StartCoroutine hands the steps
 * to a component, and a wrapper around the steps sets Stopped once they end. Stop, Pause and
 * Resume act on that routine and pass down to a Behavior it is waiting for, so a chain of nested
 * handles reacts as one. BehaviorList holds several handles, starts them together and derives its
 * own end from theirs through a watcher routine.
 */
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public enum BehaviorState
{
    NotStarted,
    Initialized,
    Running,
    Paused,
    Stopped,
}

/// <summary>
/// A handle on one routine that its holder can stop, pause and resume, and that other routines can wait for. Waiting
/// for it ends when it is stopped, or when the object that runs it is deactivated. An armed handle that nobody has
/// started yet counts as active.
/// </summary>
public class Behavior : IWaitable
{
    private Routine routine;

    public Behavior()
    {
    }

    public Behavior(IEnumerator newRoutine) => Run(newRoutine);

    public Behavior(Component newStarter, IEnumerator newRoutine)
    {
        Run(newRoutine);
        StartCoroutine(newStarter);
    }

    public BehaviorState state { get; protected set; }

    public Component starter { get; protected set; }

    public bool isInitialized => state != BehaviorState.NotStarted;

    public bool isActive => state is BehaviorState.Initialized or BehaviorState.Running or BehaviorState.Paused;

    public bool isPaused => state == BehaviorState.Paused;

    public bool isFinished => state == BehaviorState.Stopped;

    public bool isInactive => state is BehaviorState.NotStarted or BehaviorState.Stopped;

    public virtual bool keepWaiting
    {
        get
        {
            // Asking has an effect: a handle whose starter is gone stops itself here, since its
            // wrapper may never get to set Stopped. An armed handle has no starter yet and skips
            // this test.
            if (starter != null && !starter.IsThere())
                Stop();
            return isActive;
        }
    }

    bool IWaitable.IsDone => !keepWaiting;

    protected IEnumerator rawRoutine { get; private set; }

    /// <summary>Arms the handle with a routine; one that runs already is left alone.</summary>
    public Behavior Run(IEnumerator newRoutine)
    {
        state = BehaviorState.Initialized;
        rawRoutine = newRoutine;
        // Only the reference is dropped, so Stop and Pause no longer reach a routine started
        // earlier through this handle.
        routine = null;
        starter = null;
        return this;
    }

    public Behavior Run(Component newStarter, IEnumerator newRoutine) => Run(newRoutine).StartCoroutine(newStarter);

    public virtual Behavior StartCoroutine(Component newStarter)
    {
        // Starts once per Run: a handle that is running, paused or stopped has to be armed again
        // first.
        if (state != BehaviorState.Initialized)
            return this;
        starter = newStarter;
        // Set before the routine starts, so that a Stopped set by steps that end at once would not
        // be overwritten.
        state = BehaviorState.Running;
        newStarter.Object.Active = true;
        routine = newStarter.StartRoutine(Wrap(rawRoutine));
        return this;
    }

    public virtual void Stop()
    {
        state = BehaviorState.Stopped;
        var stopped = routine;
        // Cleared before anything is stopped, so a Stop that comes back to this handle meanwhile
        // finds nothing left to do.
        routine = null;
        if (stopped is not { IsDone: false })
            return;
        // Read while the routine still waits, because what it waits for has to be stopped after
        // it.
        var waitsFor = stopped.WaitsFor;
        stopped.Stop();
        if (waitsFor is Behavior inner)
            inner.Stop();
        else if (waitsFor is Routine other)
            other.Stop();
    }

    public virtual void Pause()
    {
        state = BehaviorState.Paused;
        if (routine is not { IsDone: false })
            return;
        routine.IsPaused = true;
        if (routine.WaitsFor is Behavior inner)
            inner.Pause();
    }

    /// <summary>Goes on behind the wait at which it was paused; a timed wait is not waited again.</summary>
    public virtual void Resume()
    {
        if (state != BehaviorState.Paused)
            return;
        state = BehaviorState.Running;
        if (routine is not { IsDone: false })
            return;
        if (routine.WaitsFor is Behavior inner)
            inner.Resume();
        routine.IsPaused = false;
        routine.SkipTimedWait();
    }

    public virtual void ResetData()
    {
        Stop();
        // Has to follow Stop, which leaves Stopped behind.
        state = BehaviorState.NotStarted;
        rawRoutine = null;
        starter = null;
    }

    private IEnumerator Wrap(IEnumerator steps)
    {
        yield return steps;
        state = BehaviorState.Stopped;
    }
}

/// <summary>Several routines side by side; waiting for the list waits for the last of them.</summary>
public sealed class BehaviorList : Behavior
{
    private readonly List<Behavior> listBehavior = [];
    private RoutineSlot watcher;

    public BehaviorList() => state = BehaviorState.Initialized;

    public BehaviorList(params Behavior[] arrayBehavior) : this() => listBehavior.AddRange(arrayBehavior);

    public BehaviorList(params IEnumerator[] arrayRoutine) : this()
    {
        foreach (var steps in arrayRoutine)
            Add(steps);
    }

    public BehaviorList(Component newStarter, params IEnumerator[] arrayRoutine) : this(arrayRoutine) => StartCoroutine(newStarter);

    public BehaviorList(Component newStarter, params Behavior[] arrayBehavior) : this(arrayBehavior) => StartCoroutine(newStarter);

    public override bool keepWaiting
    {
        get
        {
            bool active = false;
            // Uses |= and not ||, so members behind an active one are asked too and can notice
            // that their starter is gone.
            foreach (var member in listBehavior)
                active |= member.keepWaiting;
            return active;
        }
    }

    /// <summary>
    /// Belongs before StartCoroutine, which starts the members present at that time; one added
    /// later stays armed and keeps the list waiting.
    /// </summary>
    public void Add(IEnumerator steps) => listBehavior.Add(new Behavior(steps));

    public override Behavior StartCoroutine(Component newStarter)
    {
        if (state != BehaviorState.Initialized)
            return this;
        state = BehaviorState.Running;
        // Members that were started before ignore this call and keep their own starter.
        foreach (var member in listBehavior)
            member.StartCoroutine(newStarter);
        starter = newStarter;
        newStarter.Object.Active = true;
        watcher.Restart(newStarter, Watch());
        return this;
    }

    /// <summary>The members run on.</summary>
    public override void Pause() => state = BehaviorState.Paused;

    public override void Stop()
    {
        state = BehaviorState.Stopped;
        watcher.Stop();
        foreach (var member in listBehavior)
        {
            // Spares members that were never armed, which Stop would turn from NotStarted to
            // Stopped.
            if (member.isActive)
                member.Stop();
        }
    }

    public override void Resume()
    {
        // The watcher goes on during a pause, so if the last member ends meanwhile the list is
        // already Stopped and stays so.
        if (state != BehaviorState.Paused)
            return;
        state = BehaviorState.Running;
        // Wakes members that were paused on their own; the others ignore it.
        foreach (var member in listBehavior)
            member.Resume();
    }

    public override void ResetData()
    {
        Stop();
        // Emptied only after Stop, which needs the members to reach their routines.
        listBehavior.Clear();
        state = BehaviorState.NotStarted;
        starter = null;
    }

    private IEnumerator Watch()
    {
        // With no members this ends at its first check, and the list is Stopped.
        while (keepWaiting)
            yield return null;
        state = BehaviorState.Stopped;
    }
}
