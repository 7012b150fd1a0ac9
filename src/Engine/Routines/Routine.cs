using System.Collections;

namespace Cindertide.Engine;

/// <summary>A started routine: stop it, pause it, or yield it from another routine to wait for its end.</summary>
[NotCopied]
public sealed class Routine : IWaitable
{
    public static readonly Routine Ended = new(null) { IsDone = true };

    private const int MaxStepsWithoutWait = 10_000;

    private static readonly List<IEnumerator> none = [];

    private List<IEnumerator> chain = none;
    private readonly World? world;
    private WaitKind waitingFor;
    private Wait? wait;
    private IWaitable? other;
    private double due;
    private float elapsed;
    private long steppedAt;
    private bool stepping;

    internal Routine(World? world) => this.world = world;

    public bool IsDone { get; private set; }

    public bool IsRunning => !IsDone;

    /// <summary>A paused routine keeps its place; a timed wait goes on running out meanwhile.</summary>
    public bool IsPaused { get; set; }

    /// <summary>The enumerators in progress, from the one that was started to the innermost.</summary>
    public IReadOnlyList<IEnumerator> Chain => chain;

    internal Component? Owner { get; private set; }

    /// <summary>The next one in the chain of its owner's routines; it still leads on when this one has left the chain.</summary>
    internal Routine? OlderOfOwner { get; private set; }

    /// <summary>Nobody but the runner knows it, which starts it again for other steps.</summary>
    internal bool IsLent { get; init; }

    /// <summary>Grows with each start: whoever keeps a lent one knows by it whether it still is theirs.</summary>
    internal int Life { get; private set; }

    internal WaitKind WaitingFor => waitingFor;

    internal bool IsStepping => stepping;

    /// <summary>Ends the routine for good and releases whoever waits for it. A step in progress still runs to its end.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        LeaveOwner();
        if (!stepping)
            ReleaseChain();
    }

    /// <summary>Ends one enumerator of the chain and those inside it; what waited for it goes on in the next frame.</summary>
    public void Stop(IEnumerator steps)
    {
        int index = chain.IndexOf(steps);
        if (index <= 0)
        {
            if (index == 0)
                Stop();
            return;
        }
        chain.RemoveRange(index, chain.Count - index);
        SetWait(WaitKind.Frame);
    }

    /// <summary>The chain is lent by the runner and goes back to it at the end: battles start many short routines.</summary>
    internal void Begin(IEnumerator steps, Component? owner)
    {
        Owner = owner;
        Life++;
        IsDone = IsPaused = false;
        if (owner != null)
            (OlderOfOwner, owner.NewestRoutine) = (owner.NewestRoutine, this);
        chain = world!.Routines.SpareChains.TryPop(out var spare) ? spare : [];
        chain.Add(steps);
        Step();
    }

    internal bool IsDue(Clock clock)
    {
        switch (waitingFor)
        {
            case WaitKind.Frame:
                return clock.FrameNumber > steppedAt;
            case WaitKind.PhysicsStep:
                return clock.PhysicsStepNumber > steppedAt;
            case WaitKind.EndOfFrame:
                return true;
            case WaitKind.GameSeconds:
                return clock.FrameNumber > steppedAt && clock.Now >= due;
            case WaitKind.SteadySeconds:
                return clock.FrameNumber > steppedAt && clock.SteadyNow >= due;
            case WaitKind.RealSeconds:
                return clock.FrameNumber > steppedAt && clock.RealNow >= due;
            case WaitKind.Condition:
                return wait!.Condition!();
            case WaitKind.Elapsed:
                if (clock.FrameNumber <= steppedAt)
                    return false;
                elapsed += clock.Delta;
                return elapsed >= wait!.LengthSource!();
            default:
                return other!.IsDone;
        }
    }

    internal void Step()
    {
        if (stepping)
            return;
        stepping = true;
        wait = null;
        other = null;
        for (int steps = 0; !IsDone; steps++)
        {
            if (steps > MaxStepsWithoutWait)
            {
                world!.Log.Error($"{Owner}: routine {chain[^1]} goes round without a wait");
                SetWait(WaitKind.Frame);
                break;
            }
            var innermost = chain[^1];
            try
            {
                if (MoveOn(innermost))
                {
                    if (IsDone || WaitFor(innermost.Current))
                        break;
                    continue;
                }
            }
            catch (Exception error)
            {
                Fail(error);
                break;
            }
            chain.Remove(innermost);
            if (chain.Count == 0)
                Stop();
        }
        stepping = false;
        if (IsDone)
            ReleaseChain();
    }

    private bool MoveOn(IEnumerator steps)
    {
        world!.Watch.Begin(steps.GetType());
        try
        {
            return steps.MoveNext();
        }
        finally
        {
            world.Watch.End();
        }
    }

    /// <summary>A fault in a step or in what it waits for ends this routine alone.</summary>
    internal void Fail(Exception error)
    {
        world!.Log.Error($"{Owner}: routine {(chain.Count > 0 ? chain[^1] : null)} failed", error);
        Stop();
    }

    /// <summary>False when there is nothing to wait for and the routine goes on at once.</summary>
    private bool WaitFor(object? what)
    {
        switch (what)
        {
            case null:
                SetWait(WaitKind.Frame);
                return true;
            case Wait timed:
                wait = timed;
                SetWait(timed.Kind);
                var clock = world!.Clock;
                if (timed.Kind == WaitKind.GameSeconds)
                    due = clock.Now + timed.Length - 1e-6;
                else if (timed.Kind == WaitKind.SteadySeconds)
                    due = clock.SteadyNow + timed.Length - 1e-6;
                else if (timed.Kind == WaitKind.RealSeconds)
                    due = clock.RealNow + timed.Length - 1e-6;
                else if (timed.Kind == WaitKind.Condition && timed.Condition!())
                    SetWait(WaitKind.Frame);
                elapsed = 0;
                return true;
            case IEnumerator nested:
                chain.Add(nested);
                return false;
            case IWaitable waitable:
                if (waitable.IsDone)
                    return false;
                other = waitable;
                SetWait(WaitKind.Other);
                return true;
            default:
                world!.Log.Error($"{Owner}: a routine cannot wait for {what}");
                SetWait(WaitKind.Frame);
                return true;
        }
    }

    private void SetWait(WaitKind kind)
    {
        waitingFor = kind;
        steppedAt = kind == WaitKind.PhysicsStep ? world!.Clock.PhysicsStepNumber : world!.Clock.FrameNumber;
    }

    private void LeaveOwner()
    {
        if (Owner?.NewestRoutine == this)
        {
            Owner.NewestRoutine = OlderOfOwner;
            return;
        }
        var newer = Owner?.NewestRoutine;
        while (newer != null && newer.OlderOfOwner != this)
            newer = newer.OlderOfOwner;
        if (newer != null)
            newer.OlderOfOwner = OlderOfOwner;
    }

    private void ReleaseChain()
    {
        if (chain == none)
            return;
        var released = chain;
        chain = none;
        for (int i = released.Count - 1; i >= 0; i--)
            (released[i] as IDisposable)?.Dispose();
        released.Clear();
        world!.Routines.SpareChains.Push(released);
    }
}
