using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// The ground that screens are built on: 768 units wide over the whole view, 133.33 units to one of the world. Inside
/// another canvas it only gives its part of the screen an order of its own.
/// </summary>
public sealed class Canvas : Component
{
    public static readonly Vector2 ScreenSize = View.Size * View.CanvasScale;

    private string sortingLayer = "UI";
    private int order;
    private bool sorts = true;
    private bool takesTouches = true;
    private bool takesKeys = true;

    /// <summary>Lies somewhere in the world with a frame and scale of its own: a bar above a ship.</summary>
    private bool inWorld;

    public string SortingLayer
    {
        get => sortingLayer;
        set => Set(ref sortingLayer, value);
    }

    public int Order
    {
        get => order;
        set => Set(ref order, value);
    }

    /// <summary>Whether layer and order apply; when off, those of the canvas around it do.</summary>
    public bool Sorts
    {
        get => sorts;
        set => Set(ref sorts, value);
    }

    public bool TakesTouches
    {
        get => takesTouches;
        set => Set(ref takesTouches, value);
    }

    /// <summary>Whether arrows, Tab and Enter reach its buttons. Off for displays over a battle, which has its own use for them.</summary>
    public bool TakesKeys
    {
        get => takesKeys;
        set => Set(ref takesKeys, value);
    }

    /// <summary>The higher, the farther in front: by layer, then by order.</summary>
    internal long Depth => SortingLayers.DepthOf(sortingLayer, order);

    public bool IsOutermost => Object.Parent?.GetInParents<Canvas>() == null;

    /// <summary>A canvas over the whole view.</summary>
    public static Canvas Create(string name, string sortingLayer = "UI", int order = 0, SceneObject? parent = null)
    {
        var canvas = new Canvas { sortingLayer = sortingLayer, order = order };
        new SceneObject(name, parent).Add(canvas);
        return canvas;
    }

    protected internal override void OnCreated()
    {
        var frame = Object.GetOrAdd<RectFrame>();
        if (inWorld || !IsOutermost)
            return;
        Object.LocalScale = Vector2.One / View.CanvasScale;
        frame.SetAnchors(new(0.5f), new(0.5f));
        frame.Size = ScreenSize;
    }

    protected internal override void OnEnabled()
    {
        World.Get<Screens>().Add(this);
        World.Get<Touches>();
    }

    protected internal override void OnDisabled() => World.Get<Screens>().Remove(this);

    private void Set<T>(ref T field, T value)
    {
        field = value;
        if (IsRunning)
            World.Get<Screens>().MarkChanged();
    }
}

/// <summary>Fades everything below its object together and decides whether it can be used. Without effect while disabled.</summary>
public sealed class CanvasGroup : Component
{
    private float alpha = 1;
    private bool interactable = true;
    private bool takesTouches = true;

    public float Alpha
    {
        get => alpha;
        set => Set(ref alpha, value);
    }

    /// <summary>When off, no button below can be used. They keep their colours: what fades away does not turn grey first.</summary>
    public bool Interactable
    {
        get => interactable;
        set => Set(ref interactable, value);
    }

    /// <summary>When off, touches go through to what lies behind.</summary>
    public bool TakesTouches
    {
        get => takesTouches;
        set => Set(ref takesTouches, value);
    }

    protected internal override void OnEnabled() => World.Get<Screens>().MarkChanged();

    protected internal override void OnDisabled() => World.Get<Screens>().MarkChanged();

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsRunning)
            World.Get<Screens>().MarkChanged();
    }
}

/// <summary>Nothing below its object is shown or touched outside of its frame, ships and particles included.</summary>
public sealed class ClipArea : Component
{
    /// <summary>Kept free inside the frame at left, top, right and bottom; negative values let pictures hang over.</summary>
    private Vector4 margin;

    /// <summary>The frame of another object; its own if nothing is set.</summary>
    public RectFrame? Of;

    internal ClipRect? Rect { get; private set; }

    protected internal override void OnEnabled() => World.Get<Screens>().MarkChanged();

    protected internal override void OnDisabled() => World.Get<Screens>().MarkChanged();

    /// <summary>True when it moved.</summary>
    internal bool Update(ClipRect? outer)
    {
        var frame = Of ?? Object.Frame!;
        var box = new Bounds(frame.Min + new Vector2(margin.X, margin.W), frame.Max - new Vector2(margin.Z, margin.Y)).Moved(frame.Object.Matrix);
        if (outer != null)
            box = box.Overlap(new(outer.Min, outer.Max));
        if (Rect is { } rect && rect.Min == box.Min && rect.Max == box.Max)
            return false;
        Rect = new(box.Min, box.Max);
        return true;
    }
}
