using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The distances of a frame's edges from its anchors; positive ones lead inwards.</summary>
public static class RectTransformExtensions
{
    public static void SetLeft(this RectFrame frame, float left) => frame.OffsetMin = frame.OffsetMin with { X = left };

    public static void SetBottom(this RectFrame frame, float bottom) => frame.OffsetMin = frame.OffsetMin with { Y = bottom };

    public static void SetRight(this RectFrame frame, float right) => frame.OffsetMax = frame.OffsetMax with { X = -right };

    /// <summary>Moves it as little as needed to lie inside of the canvas, as far as it fits.</summary>
    public static void KeepFullyOnScreen(this RectFrame frame, Canvas parentCanvas)
    {
        var screen = parentCanvas.Object.Frame!.Size;
        var anchors = screen * (frame.AnchorMin - new Vector2(0.5f));
        var lowest = -screen / 2 - anchors + frame.Size * frame.Pivot;
        var highest = screen / 2 - anchors - frame.Size * (Vector2.One - frame.Pivot);
        var place = frame.AnchoredPosition;
        frame.AnchoredPosition = new(Inside(place.X, lowest.X, highest.X), Inside(place.Y, lowest.Y, highest.Y));

        // What is larger than the screen keeps one of its edges there.
        static float Inside(float place, float lowest, float highest) => place < lowest ? lowest : Math.Min(place, highest);
    }

    public static void SetTop(this RectFrame frame, float top) => frame.OffsetMax = frame.OffsetMax with { Y = -top };
}
