using System.Numerics;

namespace Cindertide.Engine;

/// <summary>An upright rectangle between its lower left and its upper right corner.</summary>
public readonly record struct Box(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;

    public Vector2 Middle => (Min + Max) / 2;

    public bool IsEmpty => Min.X >= Max.X || Min.Y >= Max.Y;

    public static Box Around(Vector2 middle, Vector2 size) => new(middle - size / 2, middle + size / 2);

    public Box Overlap(Box other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    /// <summary>The smallest upright rectangle around this one after it was moved, turned and scaled.</summary>
    public Box Moved(in Matrix3x2 matrix)
    {
        var half = Size / 2;
        var reach = Vector2.Abs(new(matrix.M11, matrix.M12)) * half.X + Vector2.Abs(new(matrix.M21, matrix.M22)) * half.Y;
        var middle = Vector2.Transform(Middle, matrix);
        return new(middle - reach, middle + reach);
    }
}
