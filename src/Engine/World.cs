namespace Cindertide.Engine;

/// <summary>
/// Everything one run of the game holds: scene objects, clocks, services. There is no other mutable static state,
/// so a test or a simulated battle starts from nothing by making a new world, and several worlds can run on
/// threads of their own at the same time.
/// </summary>
[SharedByCopies]
public sealed class World : IDisposable
{
    [ThreadStatic] private static World? current;

    private readonly Dictionary<Type, object> services = [];
    private readonly List<WorldSystem>[] systems;
    private readonly HookList physicsHooks = new(HookKind.PhysicsStep, component => component.OnPhysicsStep());
    private readonly HookList frameHooks = new(HookKind.Frame, component => component.OnFrame());
    private readonly HookList afterFrameHooks = new(HookKind.AfterFrame, component => component.OnAfterFrame());
    private readonly List<Component> starting = [];
    private readonly List<SceneObject> doomed = [];
    private readonly Stack<List<Component>> componentLists = [];

    public World(int seed = 0)
    {
        current = this;
        Random = seed == 0 ? new Rng() : new Rng(seed);
        systems = new List<WorldSystem>[Enum.GetValues<FramePhase>().Length];
        for (int i = 0; i < systems.Length; i++)
            systems[i] = [];
        Root = new SceneObject("World", this);
        Root.ActivateRoot();
    }

    /// <summary>The world that this thread runs.</summary>
    public static World Current => current ?? throw new InvalidOperationException("No world runs on this thread.");

    public static bool Exists => current != null;

    /// <summary>Parent of all scene objects; never moved, never inactive.</summary>
    public SceneObject Root { get; }

    public Clock Clock { get; } = new();

    public Log Log { get; } = new();

    /// <summary>For who looks for the cause of a slow frame.</summary>
    public FrameWatch Watch { get; } = new();

    public Layers Layers { get; } = new();

    public RoutineRunner Routines { get; } = new();

    /// <summary>Grows with every change of the tree's order anywhere; what was derived from the order is then made anew.</summary>
    public int HierarchyVersion { get; internal set; }

    /// <summary>The one source of all chance. Replace it to repeat a battle or to test a draw.</summary>
    public Rng Random { get; set; }

    /// <summary>
    /// The one instance of a service in this world, made on first use. A <see cref="WorldSystem"/> takes part in every
    /// frame from then on.
    /// </summary>
    public T Get<T>() where T : class, new()
    {
        if (services.TryGetValue(typeof(T), out object? service))
            return (T)service;
        var made = new T();
        Set(made);
        return made;
    }

    public T? Find<T>() where T : class => services.TryGetValue(typeof(T), out object? service) ? (T)service : null;

    public void Set<T>(T service) where T : class
    {
        if (services.TryGetValue(typeof(T), out object? former) && former is WorldSystem formerSystem)
            systems[(int)formerSystem.Phase].Remove(formerSystem);
        services[typeof(T)] = service;
        if (service is WorldSystem system)
        {
            system.World = this;
            systems[(int)system.Phase].Add(system);
        }
    }

    public void Remove<T>() where T : class
    {
        if (services.Remove(typeof(T), out object? former) && former is WorldSystem system)
            systems[(int)system.Phase].Remove(system);
    }

    /// <summary>One logic frame of 1/60 s. The order of its steps is the contract that the whole game is written against.</summary>
    public void Frame()
    {
        current = this;
        Clock.BeginFrame();
        StartPending();
        Run(FramePhase.Input);
        while (Clock.TakePhysicsStep())
        {
            physicsHooks.Run();
            Run(FramePhase.Contacts);
            Routines.RunPhysicsStep();
            StartPending();
        }
        frameHooks.Run();
        Routines.RunFrame();
        Run(FramePhase.Tweens);
        Run(FramePhase.Animators);
        StartPending();
        afterFrameHooks.Run();
        Run(FramePhase.Layout);
        Run(FramePhase.Drawing);
        Routines.RunEndOfFrame();
        DestroyDoomed();
    }

    public void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            Frame();
    }

    /// <summary>Tells every component that the program was paused, lost focus or is about to quit, and then the systems.</summary>
    public void Notify(AppNotice notice)
    {
        current = this;
        var components = new List<Component>();
        Root.CollectComponents(components);
        foreach (var component in components)
        {
            if (component.IsCreated && !component.IsDestroyed)
                Guard(component, notice, static (c, n) => c.OnAppNotice(n));
        }
        for (int phase = 0; phase < systems.Length; phase++)
            Run((FramePhase)phase, system => system.OnAppNotice(notice));
    }

    public void Dispose()
    {
        current = this;
        Root.DestroyNow();
        foreach (object service in services.Values)
            (service as IDisposable)?.Dispose();
        services.Clear();
        if (current == this)
            current = null;
    }

    /// <summary>Grows whenever anything moves, so that who keeps world places knows when to look again.</summary>
    internal long Moves { get; set; }

    internal void AddHooks(Component component)
    {
        physicsHooks.Add(component);
        frameHooks.Add(component);
        afterFrameHooks.Add(component);
        if (!component.IsStarted)
            starting.Add(component);
    }

    internal void RemoveHooks(Component component)
    {
        physicsHooks.Remove(component);
        frameHooks.Remove(component);
        afterFrameHooks.Remove(component);
    }

    internal List<Component> RentComponentList() => componentLists.TryPop(out var list) ? list : [];

    internal void Return(List<Component> list)
    {
        list.Clear();
        componentLists.Push(list);
    }

    internal void Doom(SceneObject sceneObject) => doomed.Add(sceneObject);

    /// <summary>Runs a hook; a fault in one object is reported and does not stop the others.</summary>
    internal static void Guard<T>(Component component, T argument, Action<Component, T> hook)
    {
        var watch = component.World.Watch;
        watch.Begin(component.GetType());
        try
        {
            hook(component, argument);
        }
        catch (Exception error)
        {
            component.World.Log.Error($"{component} failed", error);
        }
        watch.End();
    }

    private void StartPending()
    {
        for (int i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            if (component.IsStarted || !component.IsRunning)
                continue;
            component.IsStarted = true;
            Guard(component, 0, static (c, _) => c.OnStarted());
        }
        starting.Clear();
    }

    private void Run(FramePhase phase) => Run(phase, static system => system.Run());

    private void Run(FramePhase phase, Action<WorldSystem> work)
    {
        var list = systems[(int)phase];
        for (int i = 0; i < list.Count; i++)
        {
            Watch.Begin(list[i].GetType());
            try
            {
                work(list[i]);
            }
            catch (Exception error)
            {
                Log.Error($"{list[i].GetType().Name} failed", error);
            }
            Watch.End();
        }
    }

    private void DestroyDoomed()
    {
        for (int i = 0; i < doomed.Count; i++)
            doomed[i].DestroyNow();
        doomed.Clear();
    }
}

/// <summary>Where a <see cref="WorldSystem"/> works within the frame; see <see cref="World.Frame"/>.</summary>
public enum FramePhase
{
    Input,
    Contacts,
    Tweens,
    Animators,
    Layout,
    Drawing,
}

public enum AppNotice
{
    Paused,
    Resumed,
    FocusLost,
    FocusGained,

    /// <summary>The computer was asleep until now. Whoever wakes it may not be at the helm yet.</summary>
    Slept,
    Quitting,
}

/// <summary>A service that does its work once a frame (contacts: once a physics step).</summary>
public abstract class WorldSystem
{
    public World World { get; internal set; } = null!;

    public abstract FramePhase Phase { get; }

    public abstract void Run();

    /// <summary>After every component has done what it does then.</summary>
    public virtual void OnAppNotice(AppNotice notice)
    {
    }
}
