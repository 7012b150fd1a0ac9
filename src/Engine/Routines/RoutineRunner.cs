using System.Collections;

namespace Cindertide.Engine;

/// <summary>Steps all routines of a world. Use <see cref="Start"/> without an owner for the few that outlive their objects.</summary>
public sealed class RoutineRunner
{
    private readonly List<Routine> routines = [];
    private readonly Stack<Routine> spare = [];
    private bool hasEnded;

    public int Count => routines.Count;

    internal Stack<List<IEnumerator>> SpareChains { get; } = [];

    public Routine Start(IEnumerator steps, Component? owner = null)
    {
        var routine = new Routine(World.Current);
        Begin(routine, steps, owner);
        return routine;
    }

    /// <summary>For steps whose routine nobody gets to hold: it serves again after them.</summary>
    internal void Run(IEnumerator steps, Component owner) => Begin(Lend(), steps, owner);

    /// <summary>Ended ones come back by themselves.</summary>
    internal Routine Lend() => spare.TryPop(out var routine) ? routine : new(World.Current) { IsLent = true };

    /// <summary>Whichever asks is not meant.</summary>
    internal bool DoAnythingFor(SceneObject pooled) => routines.Exists(routine => routine is { IsDone: false, IsStepping: false, Owner: { } owner } && owner.Object.LifeHolder == pooled);

    internal void RunPhysicsStep() => Run(kind => kind == WaitKind.PhysicsStep);

    internal void RunFrame() => Run(kind => kind is not (WaitKind.PhysicsStep or WaitKind.EndOfFrame));

    internal void RunEndOfFrame()
    {
        Run(kind => kind == WaitKind.EndOfFrame);
        if (hasEnded)
        {
            foreach (var routine in routines)
            {
                if (routine is { IsDone: true, IsLent: true })
                    spare.Push(routine);
            }
            routines.RemoveAll(static routine => routine.IsDone);
            hasEnded = false;
        }
    }

    internal void Begin(Routine routine, IEnumerator steps, Component? owner)
    {
        routine.Begin(steps, owner);
        if (!routine.IsDone)
            routines.Add(routine);
        else if (routine.IsLent)
            spare.Push(routine);
    }

    private void Run(Predicate<WaitKind> takes)
    {
        var clock = World.Current.Clock;
        int count = routines.Count;
        for (int i = 0; i < count; i++)
        {
            var routine = routines[i];
            if (routine.IsDone)
            {
                hasEnded = true;
                continue;
            }
            if (routine.IsPaused || !takes(routine.WaitingFor))
                continue;
            try
            {
                if (routine.IsDue(clock))
                    routine.Step();
            }
            catch (Exception error)
            {
                routine.Fail(error);
            }
            hasEnded |= routine.IsDone;
        }
    }
}

/// <summary>
/// A field that holds "the" routine of one kind: starts it unless it runs, restarts it, stops it, and is empty again
/// when it ends.
/// </summary>
[NotCopied]
public struct RoutineSlot
{
    private Routine? routine;
    private int life;

    public readonly bool IsRunning => routine is { IsDone: false } && routine.Life == life;

    public readonly Routine? Current => IsRunning ? routine : null;

    public Routine StartUnlessRunning(Component owner, Func<IEnumerator> steps) =>
        IsRunning ? routine! : Restart(owner, steps());

    public Routine Restart(Component owner, IEnumerator steps)
    {
        Stop();
        routine = owner.StartRoutine(steps);
        life = routine.Life;
        return routine;
    }

    /// <summary>For steps that start all the time: nobody gets to hold their routine, so it costs nothing.</summary>
    public void RestartSteps(Component owner, IEnumerator steps)
    {
        Stop();
        var routines = owner.World.Routines;
        var lent = routines.Lend();
        int next = lent.Life + 1;
        routines.Begin(lent, steps, owner);
        (routine, life) = (lent, next);
    }

    public void Stop()
    {
        if (IsRunning)
            routine!.Stop();
        routine = null;
    }
}
