using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The distances of a frame's edges from its anchors; positive ones lead inwards.</summary>
public static class RectTransformExtensions
{
    public static void SetLeft(this RectFrame frame, float left) => frame.OffsetMin = frame.OffsetMin with { X = left };

    public static void SetBottom(this RectFrame frame, float bottom) => frame.OffsetMin = frame.OffsetMin with { Y = bottom };

    public static void SetRight(this RectFrame frame, float right) => frame.OffsetMax = frame.OffsetMax with { X = -right };

    public static void SetTop(this RectFrame frame, float top) => frame.OffsetMax = frame.OffsetMax with { Y = -top };
}
