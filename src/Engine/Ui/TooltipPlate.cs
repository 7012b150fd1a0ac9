using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A plate that points at what it explains: above it, or below where there is no room, and always inside the screen.</summary>
public sealed class TooltipPlate : Component
{
    private const float Edge = 8;

    /// <summary>Its picture is turned over when the plate stands below.</summary>
    private Image? tail;

    /// <summary>Between the tip of the tail and what it points at.</summary>
    private float distance = 2;

    public void PointAt(Bounds target)
    {
        var frame = Object.Frame!;
        frame.RebuildNow();
        var parent = Object.Parent!;
        Vector2 low = parent.ToLocal(target.Min), high = parent.ToLocal(target.Max), half = Canvas.ScreenSize / 2 - new Vector2(Edge);
        float tailHeight = tail == null ? 0 : tail.Frame.Height / 2;
        float above = high.Y + distance + tailHeight, below = low.Y - distance - tailHeight - frame.Height;
        bool isBelow = above + frame.Height > half.Y && below >= -half.Y;
        float middle = (low.X + high.X) / 2;
        var corner = new Vector2(Inside(middle - frame.Width / 2, frame.Width, half.X), Inside(isBelow ? below : above, frame.Height, half.Y));
        Object.LocalPosition = corner + frame.Size * frame.Pivot;
        PlaceTail(middle - corner.X - frame.Width / 2, isBelow);
    }

    private static float Inside(float start, float length, float half) => Math.Clamp(start, -half, Math.Max(-half, half - length));

    private void PlaceTail(float x, bool isBelow)
    {
        if (tail == null)
            return;
        var place = tail.Frame;
        float side = Math.Max(0, Object.Frame!.Width / 2 - place.Width);
        place.SetAnchors(new(0.5f, isBelow ? 1 : 0), new(0.5f, isBelow ? 1 : 0));
        place.AnchoredPosition = new(Math.Clamp(x, -side, side), isBelow ? 2 : -2);
        tail.FlipY = isBelow;
    }
}
