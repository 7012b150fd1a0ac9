using System.Numerics;

namespace Cindertide.Engine;

/// <summary>An upright rectangle between its lower left and its upper right corner.</summary>
public readonly record struct Bounds(Vector2 Min, Vector2 Max)
{
    public Vector2 Center => (Min + Max) / 2;

    public Vector2 Size => Max - Min;

    public static Bounds Around(Vector2 center, Vector2 size) => new(center - size / 2, center + size / 2);

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    public bool IsEmpty => Min.X >= Max.X || Min.Y >= Max.Y;

    /// <summary>Not even their edges touch. Either may be a line or a point.</summary>
    public bool Misses(Bounds other) => other.Max.X < Min.X || other.Min.X > Max.X || other.Max.Y < Min.Y || other.Min.Y > Max.Y;

    public Bounds Overlap(Bounds other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    /// <summary>The smallest upright rectangle around this one after it was moved, turned and scaled.</summary>
    public Bounds Moved(in Matrix3x2 matrix)
    {
        var half = Size / 2;
        var reach = Vector2.Abs(new(matrix.M11, matrix.M12)) * half.X + Vector2.Abs(new(matrix.M21, matrix.M22)) * half.Y;
        var middle = Vector2.Transform(Center, matrix);
        return new(middle - reach, middle + reach);
    }
}
