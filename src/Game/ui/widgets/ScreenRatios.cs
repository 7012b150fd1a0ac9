using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The screen that layouts are made for. It stands upright whatever the window does, so they are chosen once.</summary>
public sealed class ScreenShape
{
    public Vector2 Size { get; set; } = Canvas.ScreenSize;

    /// <summary>Height to width; short screens have a small one.</summary>
    public static float Ratio => World.Current.Get<ScreenShape>().Size is var size ? size.Y / size.X : 0;

    /// <summary>A ratio on the limit counts as short, written as 1.78 or 16/9.</summary>
    public static bool IsAtMost(float ratio) => Ratio <= ratio + 1e-4f;
}

public sealed class ScreenScaleProfile
{
    public float screenAspectThreshold = 1.78f;
    public float targetScale = 0.9f;
    public float bottomStretch = 50;
}
