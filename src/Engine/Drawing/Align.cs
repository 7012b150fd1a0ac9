using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Where something lies in the room it has.</summary>
public enum Align
{
    TopLeft, Top, TopRight,
    Left, Center, Right,
    BottomLeft, Bottom, BottomRight,
}

public static class AlignExtensions
{
    /// <summary>The free room's share at the left and below.</summary>
    public static Vector2 Shares(this Align align) => new((int)align % 3 / 2f, 1 - (int)align / 3 / 2f);
}
