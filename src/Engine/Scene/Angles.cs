using System.Numerics;

namespace Cindertide.Engine;

/// <summary>Angles are degrees, counter-clockwise, 0 points to the right.</summary>
public static class Angles
{
    private const float ToRadians = MathF.PI / 180;

    public static Vector2 Direction(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * ToRadians);
        return new(cos, sin);
    }

    /// <summary>The angle of a direction; 0 for a direction without length.</summary>
    public static float Of(Vector2 direction) => MathF.Atan2(direction.Y, direction.X) / ToRadians;

    public static Vector2 Rotate(Vector2 vector, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * ToRadians);
        return new(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>The shortest way from one angle to another, in -180 to 180.</summary>
    public static float Difference(float from, float to)
    {
        float difference = (to - from) % 360;
        return difference > 180 ? difference - 360 : difference < -180 ? difference + 360 : difference;
    }

    /// <summary>The angle turned to another one by the shorter way, by so much at most.</summary>
    public static float Towards(float from, float to, float most) => from + Math.Clamp(Difference(from, to), -most, most);
}
