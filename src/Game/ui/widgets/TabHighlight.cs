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

    private RectFrame plate;
    private int frames;

    protected override void OnEnabled() => frames = 0;

    protected override void OnAfterFrame()
    {
        var tab = Get<ToggleGroup>()!.Chosen?.Object.Frame;
        plate.Object.Active = tab != null;
        if (tab == null)
            return;
        float share = frames++ < FramesToSettle ? 1 : 1 - MathF.Exp(-Speed * World.Clock.RealDelta);
        plate.Size = Vector2.Lerp(plate.Size, tab.Size, share);
        plate.Object.Position = Vector2.Lerp(plate.Object.Position, tab.WorldMiddle, share);
    }
}
