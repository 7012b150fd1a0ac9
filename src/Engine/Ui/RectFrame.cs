using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Where in its parent a frame holds on. The Fill kinds stretch with the parent.</summary>
public enum Dock
{
    Free,
    Center, Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight,
    Fill, FillTop, FillMiddle, FillBottom, FillLeft, FillCenter, FillRight,
}

/// <summary>
/// The rectangle of an object on a screen. It follows the parent's rectangle by its anchors and keeps the object's local
/// position in step, so that ships, sprites and particles can sit anywhere between panels. The local position stays the
/// one truth: whoever moves the object moves the frame.
/// </summary>
public sealed class RectFrame : Component
{
    private Dock dock;
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);

    /// <summary>Width and height in canvas units. On an axis where the anchors lie apart this is added to what they span.</summary>
    private Vector2 size = new(100);

    /// <summary>Canvas units that a frame with a Fill dock leaves free at left, top, right and bottom.</summary>
    private Vector4 margin;

    /// <summary>Where in the parent's space the anchored position counts from.</summary>
    private Vector2 anchorPoint;

    private Vector2 actualSize;
    [NotCopied] private float growth;
    [NotCopied] private float drop;
    private bool arranged;
    private bool arranging;

    public Vector2 AnchorMin
    {
        get => Ready().anchorMin;
        set => SetAnchors(value, Ready().anchorMax);
    }

    public Vector2 AnchorMax
    {
        get => Ready().anchorMax;
        set => SetAnchors(Ready().anchorMin, value);
    }

    /// <summary>The point of the rectangle that lies on the object's position, (0,0) at the lower left.</summary>
    public Vector2 Pivot
    {
        get => Ready().pivot;
        set
        {
            if (Ready().pivot == value)
                return;
            pivot = value;
            Arrange(pivotMoved: true);
        }
    }

    /// <summary>Canvas units from the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Ready();
            return Object.LocalPosition - anchorPoint;
        }
        set
        {
            Ready();
            Object.LocalPosition = anchorPoint + value;
        }
    }

    public float X
    {
        get => AnchoredPosition.X;
        set => AnchoredPosition = AnchoredPosition with { X = value };
    }

    public float Y
    {
        get => AnchoredPosition.Y;
        set => AnchoredPosition = AnchoredPosition with { Y = value };
    }

    public Vector2 Size
    {
        get => Ready().actualSize;
        set
        {
            Ready();
            if (actualSize == value)
                return;
            size += value - actualSize;
            Arrange();
        }
    }

    public float Width
    {
        get => Size.X;
        set => Size = Size with { X = value };
    }

    public float Height
    {
        get => Size.Y;
        set => Size = Size with { Y = value };
    }

    /// <summary>Canvas units from the lower anchors to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - size * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Canvas units from the upper anchors to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + size * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The corners in the object's own space.</summary>
    public Vector2 Min => -Size * pivot;

    public Vector2 Max => Size * (Vector2.One - pivot);

    public Vector2 Middle => Size * (new Vector2(0.5f) - pivot);

    public Vector2 WorldMiddle => Object.ToWorld(Middle);

    /// <summary>
    /// A change of looks that neither layout nor positions know of: a pressed button shrinks and sinks by it. Applied
    /// around the pivot.
    /// </summary>
    internal (float Scale, float Drop) Squeeze => (1 + growth, drop);

    internal bool IsSqueezed => growth != 0 || drop != 0;

    /// <summary>Stretches with the parent, leaving the margins free.</summary>
    public void Fill(float left = 0, float top = 0, float right = 0, float bottom = 0)
    {
        SetAnchors(Vector2.Zero, Vector2.One);
        SetOffsets(new(left, bottom), new(-right, -top));
    }

    public void SetAnchors(Vector2 min, Vector2 max)
    {
        Ready();
        if (anchorMin == min && anchorMax == max)
            return;
        anchorMin = min;
        anchorMax = max;
        Arrange();
    }

    public void SetOffsets(Vector2 min, Vector2 max)
    {
        Ready();
        size = max - min;
        Arrange();
        Object.LocalPosition = anchorPoint + min + size * pivot;
    }

    public bool Contains(Vector2 world, float minimumSize = 0)
    {
        // What is about to pop up has no size yet, and no place can be told from another in it.
        if (Object.Matrix.GetDeterminant() == 0)
            return false;
        var point = Object.ToLocal(world);
        if (IsSqueezed)
            point = point * Squeeze.Scale - new Vector2(0, Squeeze.Drop);
        var extra = Vector2.Max(Vector2.Zero, new Vector2(minimumSize) - Size) / 2;
        var min = Min - extra;
        var max = Max + extra;
        return point.X >= min.X && point.Y >= min.Y && point.X < max.X && point.Y < max.Y;
    }

    /// <summary>The upright box around the frame in world units.</summary>
    public Bounds WorldBounds => new Bounds(Min, Max).Moved(Object.Matrix);

    /// <summary>Brings all layouts that are out of date in order at once; sizes and positions can be read afterwards.</summary>
    public void RebuildNow()
    {
        var layouts = World.Get<Layouts>();
        layouts.Mark(this);
        layouts.Rebuild();
    }

    /// <summary>The layouts that hold this frame are worked out anew before the next picture.</summary>
    public void MarkLayout() => World.Get<Layouts>().Mark(this);

    protected internal override void OnEnabled()
    {
        Arrange();
        Object.Parent?.Frame?.MarkLayout();
        World.Get<Screens>().MarkChanged();
    }

    protected internal override void OnDisabled()
    {
        Object.Parent?.Frame?.MarkLayout();
        World.Get<Screens>().MarkChanged();
    }

    internal void SetSqueeze(float scale, float newDrop)
    {
        if (growth == scale - 1 && drop == newDrop)
            return;
        growth = scale - 1;
        drop = newDrop;
        Object.MarkMoved();
    }

    /// <summary>Sizes one axis and puts the rectangle's lower edge at a distance from the parent's: how layouts place their children.</summary>
    internal void Place(int axis, float start, float length)
    {
        Ready();
        var low = anchorMin;
        var high = anchorMax;
        low[axis] = high[axis] = axis == 0 ? 0 : 1;
        bool changed = low != anchorMin || high != anchorMax || size[axis] != length;
        anchorMin = low;
        anchorMax = high;
        size[axis] = length;
        if (changed)
            Arrange();
        var position = Object.LocalPosition;
        float wanted = anchorPoint[axis] + (axis == 0 ? start + length * pivot.X : -start - length * (1 - pivot.Y));
        if (position[axis] == wanted)
            return;
        position[axis] = wanted;
        Object.LocalPosition = position;
    }

    /// <summary>After a change of parent: keeps the anchored position, or the place in the world.</summary>
    internal void Reparented(bool keptWorldPlace)
    {
        if (!arranged && !keptWorldPlace)
            return;
        var place = Object.LocalPosition;
        Arrange();
        if (keptWorldPlace)
            Object.LocalPosition = place;
    }

    internal void Arrange(bool pivotMoved = false)
    {
        if (arranging)
            return;
        arranging = true;
        if (!arranged)
            TakeDock();
        arranged = true;
        Vector2 low = default, high = default;
        if (Object.Parent?.Frame is { } parent)
            (low, high) = (parent.Min, parent.Max);
        var span = high - low;
        var newSize = span * (anchorMax - anchorMin) + size;
        var point = low + span * (anchorMin + (anchorMax - anchorMin) * pivot);
        if (point != anchorPoint)
        {
            var move = point - anchorPoint;
            anchorPoint = point;
            Object.LocalPosition += move;
        }
        bool resized = newSize != actualSize;
        actualSize = newSize;
        arranging = false;
        if (!resized && !pivotMoved)
            return;
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            children[i].Frame?.Arrange();
        if (resized && IsRunning)
            World.Get<Layouts>().Resized(this);
    }

    /// <summary>Before the object gets a place in the world: what it was made with counts from the anchors.</summary>
    internal void Prepare() => Ready();

    private RectFrame Ready()
    {
        if (!arranged)
            Arrange();
        return this;
    }

    private void TakeDock()
    {
        if (dock == Dock.Free)
            return;
        float? x = dock switch
        {
            Dock.Left or Dock.TopLeft or Dock.BottomLeft or Dock.FillLeft => 0,
            Dock.Right or Dock.TopRight or Dock.BottomRight or Dock.FillRight => 1,
            Dock.Fill or Dock.FillTop or Dock.FillMiddle or Dock.FillBottom => null,
            _ => 0.5f,
        };
        float? y = dock switch
        {
            Dock.Bottom or Dock.BottomLeft or Dock.BottomRight or Dock.FillBottom => 0,
            Dock.Top or Dock.TopLeft or Dock.TopRight or Dock.FillTop => 1,
            Dock.Fill or Dock.FillLeft or Dock.FillCenter or Dock.FillRight => null,
            _ => 0.5f,
        };
        anchorMin = new(x ?? 0, y ?? 0);
        anchorMax = new(x ?? 1, y ?? 1);
        var shift = Vector2.Zero;
        if (x == null)
        {
            size.X = -margin.X - margin.Z;
            shift.X = margin.X * (1 - pivot.X) - margin.Z * pivot.X;
        }
        if (y == null)
        {
            size.Y = -margin.Y - margin.W;
            shift.Y = margin.W * (1 - pivot.Y) - margin.Y * pivot.Y;
        }
        if (shift != Vector2.Zero)
            Object.LocalPosition += shift;
    }
}
