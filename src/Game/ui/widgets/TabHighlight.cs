using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The plate under the chosen tab slides over to the next one.</summary>
public sealed class TabHighlight : Component
{
    /// <summary>An eighth of the way that is left in each of 60 frames.</summary>
    private const float Speed = 8;

    /// <summary>Until the tabs have their places.</summary>
    private const int FramesToSettle = 3;

    /// <summary>While its screen is still being filled it is fainter, and jumps.</summary>
    private const float LeastToSee = 0.05f;

    private RectFrame plate;
    private int frames;

    protected override void OnEnabled() => frames = 0;

    protected override void OnAfterFrame()
    {
        var tab = Get<ToggleGroup>()!.Chosen?.Object.Frame;
        plate.Object.Active = tab != null;
        if (tab == null)
            return;
        if (plate.Object.Get<Drawable>() is { Fade: < LeastToSee })
            frames = 0;
        float share = frames++ < FramesToSettle ? 1 : 1 - MathF.Exp(-Speed * World.Clock.RealDelta);
        plate.Size = Vector2.Lerp(plate.Size, tab.Size, share);
        plate.Object.Position = Vector2.Lerp(plate.Object.Position, tab.WorldMiddle, share);
    }
}
