using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Who decides the size of a layout's children on one axis.</summary>
public enum ChildSize
{
    /// <summary>The child's own frame.</summary>
    Own,

    /// <summary>What the child asks for, between its least and its preferred size; more only if it is flexible.</summary>
    Asked,

    /// <summary>As <see cref="Asked"/>, and what is left over goes to all of them.</summary>
    Stretched,
}

/// <summary>Places the active children of its frame in their order.</summary>
public abstract class LayoutGroup : Component, ISized
{
    private protected readonly List<SceneObject> Items = [];
    private Vector4 padding;
    private Vector2 spacing;
    private Align align;

    /// <summary>Free at left, top, right and bottom.</summary>
    public Vector4 Padding
    {
        get => padding;
        set => Set(ref padding, value);
    }

    public Vector2 Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    public Align Align
    {
        get => align;
        set => Set(ref align, value);
    }

    public abstract Wish Ask(int axis);

    protected internal override void OnEnabled() => Object.Frame?.MarkLayout();

    internal void ArrangeItems(int axis)
    {
        CollectItems();
        if (Items.Count > 0)
            Arrange(axis);
    }

    private protected abstract void Arrange(int axis);

    private protected float PaddingOf(int axis) => axis == 0 ? padding.X + padding.Z : padding.Y + padding.W;

    private protected float PaddingBefore(int axis) => axis == 0 ? padding.X : padding.Y;

    /// <summary>0 for left and top, 1 for right and bottom.</summary>
    private protected float AlignShare(int axis) => axis == 0 ? align.Shares().X : 1 - align.Shares().Y;

    private protected void CollectItems()
    {
        Items.Clear();
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i] is { Active: true, Frame: not null } child && child.Get<LayoutElement>() is not { IgnoreLayout: true })
                Items.Add(child);
        }
    }

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Object is { ActiveInScene: true } sceneObject)
            sceneObject.Frame?.MarkLayout();
    }
}

/// <summary>One after another, from the left.</summary>
public sealed class Row : LineLayout
{
    private protected override int Axis => 0;
}

/// <summary>One below another, from the top.</summary>
public sealed class Column : LineLayout
{
    private protected override int Axis => 1;
}

public abstract class LineLayout : LayoutGroup
{
    private ChildSize childWidth;
    private ChildSize childHeight;

    public ChildSize ChildWidth
    {
        get => childWidth;
        set => Set(ref childWidth, value);
    }

    public ChildSize ChildHeight
    {
        get => childHeight;
        set => Set(ref childHeight, value);
    }

    private protected abstract int Axis { get; }

    public override Wish Ask(int axis)
    {
        CollectItems();
        float min = 0, preferred = 0, flexible = 0;
        for (int i = 0; i < Items.Count; i++)
        {
            var wish = WishOf(Items[i], axis);
            if (axis == Axis)
            {
                float gap = i == 0 ? 0 : Spacing[axis];
                min += wish.Min + gap;
                preferred += wish.Preferred + gap;
                flexible += wish.Flexible;
            }
            else
            {
                min = Math.Max(min, wish.Min);
                preferred = Math.Max(preferred, wish.Preferred);
                flexible = Math.Max(flexible, wish.Flexible);
            }
        }
        float around = PaddingOf(axis);
        return new(min + around, preferred + around, flexible);
    }

    private protected override void Arrange(int axis)
    {
        float room = Object.Frame!.Size[axis] - PaddingOf(axis);
        if (axis == Axis)
            ArrangeAlong(axis, room);
        else
            ArrangeAcross(axis, room);
    }

    private void ArrangeAlong(int axis, float room)
    {
        float min = 0, preferred = 0, flexible = 0;
        for (int i = 0; i < Items.Count; i++)
        {
            var wish = WishOf(Items[i], axis, sharesAll: true);
            min += wish.Min;
            preferred += wish.Preferred;
            flexible += wish.Flexible;
        }
        room -= Spacing[axis] * (Items.Count - 1);
        // Too little room takes from all alike, down to their least size; what is left over goes to the flexible ones.
        float fullness = preferred > min ? Math.Clamp((room - min) / (preferred - min), 0, 1) : 1;
        float taken = min + (preferred - min) * fullness;
        float share = flexible > 0 ? Math.Max(0, room - taken) / flexible : 0;
        float start = PaddingBefore(axis) + (share > 0 ? 0 : (room - taken) * AlignShare(axis));
        for (int i = 0; i < Items.Count; i++)
        {
            var wish = WishOf(Items[i], axis, sharesAll: true);
            float length = wish.Min + (wish.Preferred - wish.Min) * fullness + wish.Flexible * share;
            Items[i].Frame!.Place(axis, start, length);
            start += length + Spacing[axis];
        }
    }

    private void ArrangeAcross(int axis, float room)
    {
        for (int i = 0; i < Items.Count; i++)
        {
            var wish = WishOf(Items[i], axis);
            float length = SizeKind(axis) == ChildSize.Own ? wish.Preferred : wish.Flexible > 0 ? room : Math.Clamp(room, wish.Min, wish.Preferred);
            Items[i].Frame!.Place(axis, PaddingBefore(axis) + (room - length) * AlignShare(axis), length);
        }
    }

    private ChildSize SizeKind(int axis) => axis == 0 ? childWidth : childHeight;

    /// <param name="sharesAll">Stretched items without a wish of their own then get equal parts, whatever size they have now.</param>
    private Wish WishOf(SceneObject item, int axis, bool sharesAll = false)
    {
        var kind = SizeKind(axis);
        if (kind == ChildSize.Own)
        {
            float own = item.Get<FitToContent>()?.Fits(axis) == true ? Layouts.Measure(item, axis).Preferred : item.Frame!.Size[axis];
            return new(own, own, 0);
        }
        bool isStretched = kind == ChildSize.Stretched;
        var wish = Layouts.Measure(item, axis, keepsSize: !(isStretched && sharesAll));
        return isStretched ? wish with { Flexible = Math.Max(1, wish.Flexible) } : wish;
    }
}

/// <summary>Cells of one size, row by row from the upper left.</summary>
public sealed class Grid : LayoutGroup
{
    private Vector2 cellSize = new(128);
    private int columns;

    /// <summary>A last row that is not full stands in the middle.</summary>
    private bool centersLastRow;

    public Vector2 CellSize
    {
        get => cellSize;
        set => Set(ref cellSize, value);
    }

    /// <summary>0 for as many as the width holds.</summary>
    public int Columns
    {
        get => columns;
        set => Set(ref columns, value);
    }

    public override Wish Ask(int axis)
    {
        CollectItems();
        int count = axis == 0 ? Math.Min(columns > 0 ? columns : Items.Count, Items.Count) : RowCount;
        float length = Length(count, axis) + PaddingOf(axis);
        return new(axis == 0 && columns == 0 ? cellSize.X + PaddingOf(0) : length, length, 0);
    }

    private protected override void Arrange(int axis)
    {
        int perRow = ColumnCount;
        int lines = axis == 0 ? Math.Min(perRow, Items.Count) : RowCount;
        float room = Object.Frame!.Size[axis] - PaddingOf(axis);
        float start = PaddingBefore(axis) + (room - Length(lines, axis)) * AlignShare(axis), step = cellSize[axis] + Spacing[axis];
        int rest = Items.Count % perRow, firstOfRest = centersLastRow && axis == 0 && rest > 0 && Items.Count > perRow ? Items.Count - rest : int.MaxValue;
        for (int i = 0; i < Items.Count; i++)
        {
            float line = axis == 0 ? i % perRow : i / perRow;
            if (i >= firstOfRest)
                line += (perRow - rest) / 2f;
            Items[i].Frame!.Place(axis, start + line * step, cellSize[axis]);
        }
    }

    private int ColumnCount
    {
        get
        {
            if (columns > 0)
                return columns;
            float room = Object.Frame!.Size.X - PaddingOf(0) + Spacing.X;
            return Math.Max(1, (int)((room + 0.01f) / Math.Max(1, cellSize.X + Spacing.X)));
        }
    }

    private int RowCount => (Items.Count + ColumnCount - 1) / ColumnCount;

    private float Length(int count, int axis) => count == 0 ? 0 : count * cellSize[axis] + (count - 1) * Spacing[axis];
}
