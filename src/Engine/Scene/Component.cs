using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

/// <summary>
/// Behaviour or data attached to a <see cref="SceneObject"/>. Only the most derived override of a hook runs: call the
/// base's where its work is wanted too.
/// </summary>
public abstract class Component
{
    private static readonly string[] hookMethods = [nameof(OnPhysicsStep), nameof(OnFrame), nameof(OnAfterFrame)];
    private static readonly ConcurrentDictionary<Type, bool[]> overridden = [];

    internal HookSlots HookSlots;
    internal Routine? NewestRoutine;

    /// <summary>This component's copy while its tree is being copied.</summary>
    internal Component? Copied;
    internal FieldMender? Mender;
    private SceneObject owner = null!;
    private bool enabled = true;
    private bool[]? overrides;

    public SceneObject Object
    {
        get => owner;
        internal set => owner = value;
    }

    public World World => owner.World;

    /// <summary>The component's own switch; its routines go on while it is off.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            if (owner == null! || IsDestroyed)
                return;
            if (value)
                Enable();
            else
                Disable();
        }
    }

    public bool IsCreated { get; private set; }

    /// <summary>Enabled, on an object that is active in the scene, and its enabling hook has been called.</summary>
    public bool IsRunning { get; private set; }

    public bool IsStarted { get; internal set; }

    public bool IsDestroyed { get; private set; }

    public T? Get<T>() where T : class => owner.Get<T>();

    /// <summary>A part that only some templates fill, where it has to be there: else an error that names it.</summary>
    public T Needed<T>([NotNull] T? part, [CallerArgumentExpression(nameof(part))] string name = "") where T : class =>
        part ?? throw new InvalidOperationException($"{Object.PathInScene}: {GetType().Name} needs \"{name}\", which its template leaves empty");

    /// <summary>
    /// Runs the routine's first step at once, then goes on after each wait. It ends for good when this component's
    /// object is deactivated or destroyed.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        if (!owner.ActiveInScene)
        {
            World.Log.Error($"{this} is not active and cannot start {steps}");
            return Routine.Ended;
        }
        return World.Routines.Start(steps, this);
    }

    /// <summary>
    /// The same for steps that nobody will wait for or stop alone: the routine is lent, so that nothing is made for them.
    /// </summary>
    public void RunSteps(IEnumerator steps)
    {
        if (owner.ActiveInScene)
            World.Routines.Run(steps, this);
        else
            World.Log.Error($"{this} is not active and cannot start {steps}");
    }

    public void StopRoutines()
    {
        for (var routine = NewestRoutine; routine != null; routine = routine.OlderOfOwner)
            routine.Stop();
    }

    public void Destroy() => Object.RemoveComponent(this);

    public override string ToString() => $"{owner?.PathInScene ?? "unattached"}:{GetType().Name}";

    /// <summary>Once, at the first activation, inside the call that activates.</summary>
    protected internal virtual void OnCreated() { }

    protected internal virtual void OnEnabled() { }

    /// <summary>Once, before the first frame in which the component runs.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnPhysicsStep() { }

    protected internal virtual void OnFrame() { }

    protected internal virtual void OnAfterFrame() { }

    protected internal virtual void OnDisabled() { }

    protected internal virtual void OnDestroyed() { }

    /// <summary>Handed out by a pool, after the object was placed and activated.</summary>
    protected internal virtual void OnSpawned() { }

    /// <summary>Taken back by a pool, before the object is deactivated.</summary>
    protected internal virtual void OnDespawned() { }

    protected internal virtual void OnContactEnter(Collider other) { }

    protected internal virtual void OnContactStay(Collider other) { }

    protected internal virtual void OnContactExit(Collider other) { }

    protected internal virtual void OnAppNotice(AppNotice notice) { }

    internal bool Overrides(int hook) => (overrides ??= overridden.GetOrAdd(GetType(), FindOverrides))[hook];

    /// <summary>A copy of the fields, unattached and as if never activated. References are the copier's business.</summary>
    internal Component CopyFields()
    {
        var copy = (Component)MemberwiseClone();
        copy.owner = null!;
        copy.HookSlots = default;
        copy.NewestRoutine = null;
        copy.IsCreated = copy.IsRunning = copy.IsStarted = copy.IsDestroyed = false;
        return copy;
    }

    internal void Create()
    {
        if (owner.ActiveInScene)
            CreateAsleep();
    }

    /// <summary>What it works out for all its lives is there before its object is first on.</summary>
    internal void CreateAsleep()
    {
        if (IsCreated || IsDestroyed)
            return;
        IsCreated = true;
        World.Guard(this, 0, static (c, _) => c.OnCreated());
    }

    internal void Enable()
    {
        if (IsRunning || IsDestroyed || !enabled || !owner.ActiveInScene)
            return;
        Create();
        if (IsRunning || IsDestroyed || !enabled || !owner.ActiveInScene)
            return;
        IsRunning = true;
        World.AddHooks(this);
        World.Guard(this, 0, static (c, _) => c.OnEnabled());
    }

    internal void Disable()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        World.RemoveHooks(this);
        World.Guard(this, 0, static (c, _) => c.OnDisabled());
    }

    internal void MarkDestroyed()
    {
        if (IsDestroyed)
            return;
        Disable();
        StopRoutines();
        IsDestroyed = true;
        if (IsCreated)
            World.Guard(this, 0, static (c, _) => c.OnDestroyed());
    }

    private static bool[] FindOverrides(Type type) =>
        Array.ConvertAll(hookMethods, name => type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component));
}
