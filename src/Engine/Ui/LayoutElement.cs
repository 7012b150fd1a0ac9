using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Says how much room its object gets in a row, column or grid. Values below 0 leave it to the content.</summary>
public sealed class LayoutElement : Component, ISized
{
    private Vector2 min = new(-1);
    private Vector2 preferred = new(-1);
    private Vector2 flexible = new(-1);
    private float maxWidth;
    private bool ignoreLayout;

    /// <summary>The object stays where it is; neighbours behave as if it were not there.</summary>
    public bool IgnoreLayout
    {
        get => ignoreLayout;
        set => Set(ref ignoreLayout, value);
    }

    public float MinWidth { get => min.X; set => Set(ref min, min with { X = value }); }

    public float MinHeight { get => min.Y; set => Set(ref min, min with { Y = value }); }

    public float PreferredWidth { get => preferred.X; set => Set(ref preferred, preferred with { X = value }); }

    public float PreferredHeight { get => preferred.Y; set => Set(ref preferred, preferred with { Y = value }); }

    /// <summary>A text that asks for more goes on in the next line; 0 is no limit.</summary>
    public float MaxWidth { get => maxWidth; set => Set(ref maxWidth, value); }

    /// <summary>Its share of the space that is left over.</summary>
    public float FlexibleWidth { get => flexible.X; set => Set(ref flexible, flexible with { X = value }); }

    public float FlexibleHeight { get => flexible.Y; set => Set(ref flexible, flexible with { Y = value }); }

    public Wish Ask(int axis) => new(min[axis], preferred[axis], flexible[axis]);

    protected internal override void OnEnabled() => Object.Frame?.MarkLayout();

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Object is { ActiveInScene: true } sceneObject)
            sceneObject.Frame?.MarkLayout();
    }
}

/// <summary>Makes its frame as large as what it holds.</summary>
public sealed class FitToContent : Component
{
    private bool width;
    private bool height = true;

    public bool Width
    {
        get => width;
        set
        {
            width = value;
            Object.Frame?.MarkLayout();
        }
    }

    public bool Height
    {
        get => height;
        set
        {
            height = value;
            Object.Frame?.MarkLayout();
        }
    }

    protected internal override void OnEnabled() => Object.Frame?.MarkLayout();

    internal bool Fits(int axis) => Enabled && (axis == 0 ? width : height);

    internal void Apply(int axis)
    {
        if (!Fits(axis))
            return;
        var frame = Object.Frame!;
        var size = frame.Size;
        size[axis] = Layouts.Measure(Object, axis).Preferred;
        frame.Size = size;
    }
}
