using System.Runtime.InteropServices;

namespace Cindertide.Engine;

/// <summary>
/// A named place in the scene tree that carries components. "Active" (its own flag) and "active in the scene" (with all
/// its parents) are two questions; hooks, routines, contacts and drawing follow the second.
/// </summary>
public sealed partial class SceneObject
{
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private bool active;
    private bool keptAcrossScenes;
    private bool isDestroying;
    private int layer;

    public SceneObject(string name, SceneObject? parent = null)
        : this(name, parent?.World ?? World.Current)
    {
        SetParent(parent, keepWorldPlace: false);
        Active = true;
    }

    /// <summary>An inactive object outside the scene: what templates are made of.</summary>
    internal SceneObject(string name, World world)
    {
        Name = name;
        World = world;
    }

    public World World { get; }

    public string Name { get; set; }

    public string Tag { get; set; } = Tags.Untagged;

    /// <summary>Number of the collision layer, see <see cref="Layers"/>.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer == value)
                return;
            layer = value;
            for (int i = 0; i < components.Count; i++)
                (components[i] as Collider)?.FollowLayer();
        }
    }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>The rectangle of an object that belongs to a screen.</summary>
    public RectFrame? Frame { get; private set; }

    public bool ActiveInScene { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The template that this object is a copy of; null for parts of one and for objects made by code.</summary>
    public Template? Template { get; internal set; }

    /// <summary>Where it belongs when it came from a pool.</summary>
    internal SubPool? SubPool { get; set; }

    /// <summary>Its place among the spawned ones, -1 while it waits.</summary>
    internal int PoolIndex { get; set; }

    /// <summary>Grows with everything that its pool hands out.</summary>
    internal long SpawnNumber { get; set; }

    /// <summary>Handed out and not taken back yet.</summary>
    public bool IsSpawned { get; internal set; }

    /// <summary>Counts the lives of a pooled object, so that a late call from an earlier life can tell.</summary>
    public int LifeNumber { get; internal set; } = 1;

    /// <summary>The pooled object that this one belongs to, whose lives it shares; without one the object itself.</summary>
    internal SceneObject LifeHolder
    {
        get
        {
            for (var place = this; place != null; place = place.Parent)
            {
                if (place.SubPool != null)
                    return place;
            }
            return this;
        }
    }

    /// <summary>Stays when another scene is loaded. Setting it moves the object directly below the world's root.</summary>
    public bool KeptAcrossScenes
    {
        get => keptAcrossScenes;
        set
        {
            keptAcrossScenes = value;
            if (value && ActiveInScene)
                SetParent(null);
        }
    }

    /// <summary>The object's own flag. Setting it to the value it has does nothing.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            if (Parent is { ActiveInScene: true })
                Refresh(value);
        }
    }

    /// <summary>Nothing of it and below it is drawn. All else goes on.</summary>
    public bool IsHidden { get; set; }

    public string PathInScene => Parent == null || Parent == World.Root ? Name : $"{Parent.PathInScene}/{Name}";

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null)
                return;
            var siblings = Parent.children;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            World.HierarchyVersion++;
            Parent.Frame?.MarkLayout();
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    public void MoveToBack() => SiblingIndex = 0;

    /// <summary>Without a parent the object moves below the world's root.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = true)
    {
        parent ??= World.Root;
        if (parent == Parent || IsDestroyed)
            return;
        if (parent == this || parent.IsChildOf(this))
            throw new InvalidOperationException($"{PathInScene} cannot move below itself.");
        var place = keepWorldPlace && Parent != null ? WorldPlace : (Place?)null;
        Parent?.children.Remove(this);
        Parent = parent;
        parent.children.Add(this);
        World.HierarchyVersion++;
        MarkMoved();
        if (place is { } kept)
            WorldPlace = kept;
        Frame?.Reparented(place != null);
        if (active && parent.ActiveInScene != ActiveInScene)
            Refresh(parent.ActiveInScene);
    }

    public bool IsChildOf(SceneObject ancestor)
    {
        for (var parent = Parent; parent != null; parent = parent.Parent)
        {
            if (parent == ancestor)
                return true;
        }
        return false;
    }

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    public void Add(Component component)
    {
        Attach(component);
        component.Enable();
        component.Create();
    }

    public void RemoveComponent(Component component)
    {
        component.MarkDestroyed();
        components.Remove(component);
    }

    /// <summary>First component that is, or derives from, or implements T.</summary>
    public T? Get<T>() where T : class
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is T match)
                return match;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Searches this object, then its parents.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var place = this; place != null; place = place.Parent)
        {
            if (place.Get<T>() is { } match)
                return match;
        }
        return null;
    }

    /// <summary>Searches this object, then its children in hierarchy order.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !active)
            return null;
        if (Get<T>() is { } own)
            return own;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].GetInChildren<T>(includeInactive) is { } match)
                return match;
        }
        return null;
    }

    public void GetAllInChildren<T>(List<T> results, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !active)
            return;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is T match)
                results.Add(match);
        }
        for (int i = 0; i < children.Count; i++)
            children[i].GetAllInChildren(results, includeInactive);
    }

    /// <summary>A child by name, or by names joined by slashes; inactive ones too.</summary>
    public SceneObject? Find(string path)
    {
        var place = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            SceneObject? next = null;
            foreach (var child in place.children)
            {
                if (child.Name.AsSpan().SequenceEqual(path.AsSpan()[part]))
                {
                    next = child;
                    break;
                }
            }
            if (next == null)
                return null;
            place = next;
        }
        return place;
    }

    /// <summary>The first object of that name among all below this one, depth first.</summary>
    public SceneObject? FindDeep(string name, bool includeInactive = true)
    {
        foreach (var child in children)
        {
            if (!includeInactive && !child.active)
                continue;
            if (child.Name == name)
                return child;
            if (child.FindDeep(name, includeInactive) is { } match)
                return match;
        }
        return null;
    }

    /// <summary>Takes effect at the end of the frame; until then the object counts as a child and goes on.</summary>
    public void Destroy()
    {
        if (!IsDestroyed)
            World.Doom(this);
    }

    public void DestroyNow()
    {
        // Hooks may destroy this object again, its parent, or its children.
        if (IsDestroyed || isDestroying)
            return;
        isDestroying = true;
        if (ActiveInScene)
            Refresh(false);
        while (children.Count > 0)
        {
            var child = children[^1];
            child.DestroyNow();
            children.Remove(child);
        }
        for (int i = components.Count - 1; i >= 0; i--)
        {
            if (i < components.Count)
                components[i].MarkDestroyed();
        }
        IsDestroyed = true;
        active = false;
        SubPool?.Forget(this);
        Parent?.children.Remove(this);
        World.HierarchyVersion++;
    }

    /// <summary>
    /// A copy of this object and all below it, under the same parent unless another is given. References within the tree
    /// lead into the copy. Of a living object only collections are copied, the records it refers to are shared.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null)
    {
        var copy = CopyOutside();
        copy.SetParent(parent ?? Parent, keepWorldPlace: false);
        return copy;
    }

    public override string ToString() => PathInScene;

    internal List<Component> ComponentList => components;

    /// <summary>This object's copy while its tree is being copied.</summary>
    internal SceneObject? Copied { get; set; }

    internal SceneObject CopyOutside() => World.Get<TreeCopier>().Copy(this);

    /// <summary>Without components and children.</summary>
    internal SceneObject CopyAlone() => new(Name, World)
    {
        Tag = Tag,
        Layer = Layer,
        Template = Template,
        active = active,
        localPosition = localPosition,
        localDepth = localDepth,
        localRotation = localRotation,
        localScale = localScale,
    };

    /// <summary>Joins two objects outside the scene.</summary>
    internal void AttachChild(SceneObject child)
    {
        child.Parent = this;
        children.Add(child);
    }

    internal void Attach(Component component)
    {
        component.Object = this;
        components.Add(component);
        if (component is Body)
            World.HierarchyVersion++;
        if (component is RectFrame frame)
            Frame = frame;
    }

    /// <summary>For walks that change nothing.</summary>
    internal ReadOnlySpan<SceneObject> ChildSpan => CollectionsMarshal.AsSpan(children);

    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);

    internal void ActivateRoot() => active = ActiveInScene = true;

    /// <summary>Sets the own flag of an object outside the scene without any effect yet.</summary>
    internal void PresetActive(bool value) => active = value;

    internal void CollectComponents(List<Component> results)
    {
        results.AddRange(components);
        foreach (var child in children)
            child.CollectComponents(results);
    }

    /// <summary>Takes over the children of an object outside the scene, all at once.</summary>
    internal void AdoptChildrenOf(SceneObject holder)
    {
        var touched = World.RentComponentList();
        int first = children.Count;
        foreach (var child in holder.children)
            AttachChild(child);
        holder.children.Clear();
        World.HierarchyVersion++;
        for (int i = first; i < children.Count; i++)
        {
            children[i].MarkMoved();
            if (children[i].active)
                children[i].Mark(ActiveInScene, touched);
        }
        Carry(ActiveInScene, touched);
    }

    /// <summary>Carries a change of "active in the scene" to this object and all below it.</summary>
    private void Refresh(bool activeInScene)
    {
        var touched = World.RentComponentList();
        Mark(activeInScene, touched);
        Carry(activeInScene, touched);
    }

    /// <summary>
    /// Every object of the tree is created before any is enabled. Hooks may change the tree and turn the change back, so
    /// each component asks its object again.
    /// </summary>
    private void Carry(bool activeInScene, List<Component> touched)
    {
        if (activeInScene)
        {
            for (int i = 0; i < touched.Count; i++)
                touched[i].Create();
            for (int i = 0; i < touched.Count; i++)
                touched[i].Enable();
        }
        else
        {
            for (int i = 0; i < touched.Count; i++)
            {
                if (!touched[i].Object.ActiveInScene)
                    touched[i].Disable();
            }
            for (int i = 0; i < touched.Count; i++)
            {
                if (!touched[i].Object.ActiveInScene)
                    touched[i].StopRoutines();
            }
        }
        World.Return(touched);
    }

    private void Mark(bool activeInScene, List<Component> touched)
    {
        if (ActiveInScene == activeInScene)
            return;
        ActiveInScene = activeInScene;
        touched.AddRange(components);
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].active)
                children[i].Mark(activeInScene, touched);
        }
    }
}

public static class SceneObjectExtensions
{
    /// <summary>False for nothing and for what has been destroyed: the one test before using a kept reference.</summary>
    public static bool Alive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this SceneObject? sceneObject) =>
        sceneObject is { IsDestroyed: false };

    public static bool Alive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Component? component) =>
        component is { IsDestroyed: false };

    public static void SetActive(this Component component, bool active) => component.Object.Active = active;
}
