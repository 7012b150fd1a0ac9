using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A picture or a text that fills a frame. Its canvas decides layer and order.</summary>
public abstract class Graphic : Drawable
{
    private bool takesTouches = true;

    public RectFrame Frame => Object.Frame ?? Object.Add<RectFrame>();

    /// <summary>Whether touches end here. Off for decoration, so that what lies behind can be used.</summary>
    public bool TakesTouches
    {
        get => takesTouches;
        set
        {
            if (takesTouches == value)
                return;
            takesTouches = value;
            if (IsRunning)
                World.Get<Screens>().MarkChanged();
        }
    }

    /// <summary>Override it to let touches through holes.</summary>
    public virtual bool IsTouchedAt(Vector2 world) => Frame.Contains(world);

    protected internal override void OnEnabled() => World.Get<Screens>().MarkChanged();

    protected internal override void OnDisabled() => World.Get<Screens>().MarkChanged();
}

/// <summary>Takes touches without showing anything.</summary>
public sealed class TouchArea : Graphic
{
    protected internal override void Draw(DrawList list) { }
}
