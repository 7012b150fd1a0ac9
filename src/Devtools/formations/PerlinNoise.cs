/*
 * Blends the slopes of the four corners around a point into one value: At finds the cell, Slope
 * gives each corner's part and Ease weighs them. No state is kept.
 */
namespace Cindertide.Devtools;

/// <summary>A smooth chance: close places have close values, from 0 to 1, the same in every run.</summary>
public static class PerlinNoise
{
    public static float At(float x, float y)
    {
        // Floor, unlike a plain cast, also goes down below zero: -0.25 lies in cell -1, with right
        // at 0.75.
        int left = (int)MathF.Floor(x), low = (int)MathF.Floor(y);
        float right = x - left, up = y - low;
        float lower = float.Lerp(Slope(left, low, right, up), Slope(left + 1, low, right - 1, up), Ease(right));
        float upper = float.Lerp(Slope(left, low + 1, right, up - 1), Slope(left + 1, low + 1, right - 1, up - 1), Ease(right));
        // Where x and y are whole, the blend is 0 and the result exactly 0.5.
        return Math.Clamp(0.5f + float.Lerp(lower, upper, Ease(up)) * 0.7f, 0, 1);
    }

    private static float Ease(float share) => share * share * share * (share * (share * 6 - 15) + 10);

    /// <summary>Of the corner's own direction.</summary>
    private static float Slope(int cornerX, int cornerY, float x, float y)
    {
        uint mixed = unchecked((uint)cornerX * 374761393u + (uint)cornerY * 668265263u);
        mixed = (mixed ^ mixed >> 13) * 1274126177u;
        var (sin, cos) = MathF.SinCos((mixed >> 8) * MathF.Tau / (1 << 24));
        return x * cos + y * sin;
    }
}
