namespace Cindertide.Engine;

/// <summary>
/// Plays one of its clips at a time. Each clip is a state; a trigger or flag leads to the state of that name from any
/// other one, and when a clip is over the default state returns. Move the animated object itself by code or by clips, not
/// by both: give it a child for its looks.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>The first one is the default state.</summary>
    public Dictionary<string, Clip> Clips = [];

    /// <summary>Triggers and flags that lead to a state of another name.</summary>
    public Dictionary<string, string> Triggers = [];

    /// <summary>0 freezes the pose; triggers wait until it moves again.</summary>
    public float Speed = 1;

    /// <summary>Goes on while the game is paused.</summary>
    public bool InRealTime;

    private const float Tolerance = 1e-4f;
    private const int MostClipsInOneFrame = 16;

    [NotCopied] private Dictionary<string, AnimatorState>? states;
    [NotCopied] private Dictionary<(SceneObject, string, string), List<AnimatedValue>>? values;
    [NotCopied] private List<string>? latched;
    [NotCopied] private List<string>? flags;
    [NotCopied] private AnimatorState? current;
    [NotCopied] private AnimatorState? defaultState;
    [NotCopied] private float time;
    [NotCopied] private int nextEvent;
    [NotCopied] private int entries;
    [NotCopied] private AnimatorState? coming;
    [NotCopied] private bool isListed;

    /// <summary>Name of the state it is in; empty while its object is not active.</summary>
    public string State => current?.Name ?? "";

    /// <summary>The state that comes instead, while the last events of a clip run that is cut short; otherwise empty.</summary>
    public string Coming => coming?.Name ?? "";

    /// <summary>Share of the state's clip that has passed.</summary>
    public float Progress => current == null ? 0 : time / current.Clip.BuiltLength;

    public bool HasState(string name) => Clips.ContainsKey(name);

    /// <summary>Leads to a state as soon as the animator moves, and is kept until then.</summary>
    public void Trigger(string name)
    {
        latched ??= [];
        if (Object.ActiveInScene && !latched.Contains(name))
            latched.Add(name);
    }

    /// <summary>The flag's state holds as long as the flag is up.</summary>
    public void SetFlag(string name, bool up)
    {
        flags ??= [];
        if (up == flags.Contains(name) || !Object.ActiveInScene)
            return;
        if (up)
            flags.Add(name);
        else
            flags.Remove(name);
    }

    /// <summary>Enters a state at once, from its start or a later point, and shows its pose.</summary>
    public void Play(string state, float progress = 0)
    {
        if (!Object.ActiveInScene)
            return;
        if (StateOf(state) is not { } entered)
        {
            World.Log.Error($"{this} has no state \"{state}\"");
            return;
        }
        Enter(entered, progress * entered.Clip.BuiltLength);
        Pose();
    }

    protected internal override void OnEnabled()
    {
        if (!isListed)
            World.Get<AnimatorSystem>().Add(this);
        isListed = true;
        if (current != null || Clips.Count == 0)
            return;
        Enter(Default, 0);
        Pose();
    }

    protected internal override void OnDisabled()
    {
        // Switched off alone, it keeps its pose; with its object it starts anew in the next life.
        if (Object.ActiveInScene)
            return;
        RestoreAll();
        current = null;
        latched?.Clear();
        flags?.Clear();
    }

    /// <summary>Otherwise each state is made when it is first played.</summary>
    internal void PrepareStates()
    {
        foreach (string name in Clips.Keys)
            StateOf(name);
        latched ??= new(2);
    }

    /// <summary>Reports what clips name and the object does not have.</summary>
    internal void FindAllStates()
    {
        PrepareStates();
        foreach (var (trigger, state) in Triggers)
        {
            if (!Clips.ContainsKey(state))
                World.Log.Error($"{this}: the trigger \"{trigger}\" leads to no state \"{state}\"");
        }
    }

    internal bool Leave()
    {
        if (IsRunning)
            return false;
        isListed = false;
        return true;
    }

    internal void Advance(float delta)
    {
        delta *= Speed;
        if (delta <= 0 || current == null)
            return;
        TakeTriggers();
        for (int i = 0; i < MostClipsInOneFrame && current != null; i++)
        {
            var state = current;
            int entry = entries;
            float length = state.Clip.BuiltLength;
            time += delta * state.Clip.Speed;
            bool isOver = time >= length - Tolerance;
            if (!RunEvents(isOver ? float.MaxValue : time, entry))
                return;
            if (!isOver)
                break;
            var next = NextAfter(state);
            if (next == null)
            {
                time = length;
                break;
            }
            delta = Math.Max(0, time - length) / state.Clip.Speed;
            if (next != state)
                Enter(next, 0);
            time = 0;
            nextEvent = 0;
        }
        Pose();
    }

    private void RestoreAll()
    {
        if (states == null)
            return;
        foreach (var state in states.Values)
            state.Restore();
    }

    /// <summary>What follows a clip that is over; null when its last pose stays.</summary>
    private AnimatorState? NextAfter(AnimatorState state)
    {
        if (state.Clip.Hold)
            return null;
        if (IsHeld(state.Name) || (state.Clip.Loop ?? state == Default))
            return state;
        var next = (state.Clip.Next != "" ? StateOf(state.Clip.Next) : null) ?? Default;
        return next == state ? null : next;
    }

    private AnimatorState Default => defaultState ??= StateOf(Clips.First().Key)!;

    private AnimatorState? StateOf(string name)
    {
        states ??= [];
        if (!states.TryGetValue(name, out var state) && Clips.TryGetValue(name, out var clip) && clip != null!)
            state = states[name] = new(this, name, clip);
        return state;
    }

    /// <summary>Clips that change the same thing share one value, which knows how it was before all of them.</summary>
    internal bool FindValues(SceneObject target, Track track, List<AnimatedValue> found)
    {
        values ??= [];
        var key = (target, track.Component, track.Property);
        if (!values.TryGetValue(key, out var known))
        {
            known = values[key] = [];
            AnimatedValue.Find(target, track, known);
        }
        found.AddRange(known);
        return known.Count > 0 || track.Property == "alpha";
    }

    private string TargetOf(string trigger) => Triggers.GetValueOrDefault(trigger, trigger);

    private bool IsHeld(string state)
    {
        for (int i = 0; flags != null && i < flags.Count; i++)
        {
            if (TargetOf(flags[i]) == state)
                return true;
        }
        return false;
    }

    private void TakeTriggers()
    {
        if (latched is { Count: > 0 })
        {
            string trigger = latched[0];
            latched.RemoveAt(0);
            if (StateOf(TargetOf(trigger)) is { } state)
                Enter(state, 0);
        }
        else if (flags is { Count: > 0 } && current == Default && StateOf(TargetOf(flags[^1])) is { } held && held != current)
            Enter(held, 0);
    }

    private void Enter(AnimatorState state, float start)
    {
        // An end event of the clip that is being left cannot stop what comes instead.
        if (coming != null)
            return;
        if (current != null)
        {
            CutShort(current, state);
            if (current == null)
                return;
        }
        if (current != state)
            current?.RestoreUnless(state);
        current = state;
        time = start;
        nextEvent = state.FirstEventAt(start);
        entries++;
    }

    /// <summary>Somebody may be waiting for the end of a clip that does not come to it.</summary>
    private void CutShort(AnimatorState state, AnimatorState next)
    {
        if (time >= state.Clip.BuiltLength - Tolerance)
            return;
        coming = next;
        state.RunEndEvents(nextEvent);
        coming = null;
    }

    /// <summary>False when an event has led to another state or ended the object.</summary>
    private bool RunEvents(float until, int entry)
    {
        while (current != null && nextEvent < current.EventCount && current.EventTime(nextEvent) <= until + Tolerance)
        {
            current.RunEvent(nextEvent++);
            if (entries != entry || !IsRunning)
                return false;
        }
        return true;
    }

    private void Pose() => current?.Pose(time);
}

internal sealed class AnimatorSystem : WorldSystem
{
    private readonly List<Animator> animators = [];

    public override FramePhase Phase => FramePhase.Animators;

    public void Add(Animator animator) => animators.Add(animator);

    public override void Run()
    {
        int count = animators.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var animator = animators[i];
            if (animator.Leave())
                continue;
            animators[kept++] = animator;
            try
            {
                animator.Advance(animator.InRealTime ? World.Clock.RealDelta : World.Clock.Delta);
            }
            catch (Exception error)
            {
                World.Log.Error($"{animator} stops at {animator.State}", error);
                animator.Enabled = false;
            }
        }
        // Events may have added more behind those that were there at the start.
        animators.RemoveRange(kept, count - kept);
    }
}
