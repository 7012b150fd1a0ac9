/*
 * Tests outlines against each other and against rays by their bare points, and compares the gap
 * between these with the radii. After a Set method FindBounds must run, as it sets Bounds and
 * completes IsEmpty. Overlaps relies on the caller having compared the bounds. A chain is tested
 * line by line, other shapes as one convex hull whose points follow the outline in order.
 */
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A collider's outline in the world: the hull of a few points, grown by a radius. One point makes a circle, two a
/// capsule, more a polygon; a chain is a row of lines. A shape scaled to nothing is empty and meets nobody.
/// </summary>
[NotCopied]
internal sealed class Shape
{
    /// <summary>
    /// Never shrinks, so the four corners of a box fit; only the first count entries are valid.
    /// </summary>
    private Vector2[] points = new Vector2[4];
    private int count;
    private float radius;
    private bool isChain;
    private bool isUpright;

    public Bounds Bounds { get; private set; }

    public bool IsEmpty { get; private set; }

    public void SetBox(Vector2 center, Vector2 size, in Matrix3x2 matrix)
    {
        var right = new Vector2(matrix.M11, matrix.M12) * (size.X / 2);
        var up = new Vector2(matrix.M21, matrix.M22) * (size.Y / 2);
        center = Vector2.Transform(center, matrix);
        radius = 0;
        isChain = false;
        // Such a box fills its bounds exactly, which lets Overlaps skip the hull test.
        isUpright = right.Y == 0 && up.X == 0;
        // The cross product is a quarter of the area: 2 by 1 has half sides 1 and 0.5 and gives
        // 0.5.
        IsEmpty = MathF.Abs(right.X * up.Y - right.Y * up.X) <= 1e-9f;
        count = 4;
        points[0] = center - right - up;
        points[1] = center + right - up;
        points[2] = center + right + up;
        points[3] = center - right + up;
    }

    public void SetCircle(Vector2 center, float newRadius)
    {
        radius = MathF.Abs(newRadius);
        isChain = isUpright = false;
        IsEmpty = radius == 0;
        count = 1;
        points[0] = center;
    }

    public void SetCapsule(Vector2 center, Vector2 size, in Matrix3x2 matrix)
    {
        var up = new Vector2(matrix.M21, matrix.M22);
        float height = up.Length();
        // Begins as a circle and stays one if the height leaves nothing between the round ends.
        // Unscaled 1 by 3: radius 0.5, reach 1.5 - 0.5 = 1, so the end centres lie 1 above and
        // below.
        SetCircle(Vector2.Transform(center, matrix), size.X / 2 * new Vector2(matrix.M11, matrix.M12).Length());
        float reach = MathF.Abs(size.Y) / 2 * height - radius;
        // Also catches a height of 0, which would be divided by below.
        if (IsEmpty || reach <= 0)
            return;
        up *= reach / height;
        center = points[0];
        points[0] = center - up;
        points[1] = center + up;
        count = 2;
    }

    public void SetPoints(ReadOnlySpan<Vector2> local, Vector2 offset, in Matrix3x2 matrix, bool isChain)
    {
        if (points.Length < local.Length)
            points = new Vector2[local.Length];
        // Gives FindBounds a point even for an empty list; the shape then comes out empty.
        points[0] = Vector2.Transform(offset, matrix);
        for (int i = 0; i < local.Length; i++)
            points[i] = Vector2.Transform(local[i] + offset, matrix);
        count = local.Length;
        IsEmpty = false;
        radius = 0;
        this.isChain = isChain;
        isUpright = false;
    }

    public void FindBounds()
    {
        Vector2 min = points[0], max = min;
        for (int i = 1; i < count; i++)
        {
            min = Vector2.Min(min, points[i]);
            max = Vector2.Max(max, points[i]);
        }
        var margin = new Vector2(radius);
        Bounds = new(min - margin, max + margin);
        // Catches points that all coincide with no radius round them.
        IsEmpty |= Bounds.Min == Bounds.Max;
    }

    /// <summary>For shapes whose bounds are known to overlap.</summary>
    public bool Overlaps(Shape other)
    {
        if (isUpright && other.isUpright)
            return true;
        float reach = radius + other.radius;
        for (int i = 0; i < Parts; i++)
        {
            for (int j = 0; j < other.Parts; j++)
            {
                if (HullsTouch(Part(i), other.Part(j), reach))
                    return true;
            }
        }
        return false;
    }

    /// <summary>The distance along a ray to the shape, 0 when it starts inside; the direction has a length of 1.</summary>
    public bool Meets(Vector2 origin, Vector2 direction, float length, out float distance)
    {
        distance = float.MaxValue;
        ReadOnlySpan<Vector2> start = [origin];
        for (int i = 0; i < Parts; i++)
        {
            var hull = Part(i);
            if (HullsTouch(start, hull, radius))
            {
                distance = 0;
                return true;
            }
            for (int j = 0; j < hull.Length; j++)
            {
                Vector2 from = hull[j], to = hull[j + 1 == hull.Length ? 0 : j + 1];
                if (radius > 0)
                    MeetCircle(origin - from, direction, radius, ref distance);
                // A single or repeated point has no side, and normalizing zero would give NaN.
                if (from == to)
                    continue;
                // Moved both ways, as the winding is not known. The inner line cannot win: the ray
                // starts outside and crosses the outer edge first.
                var side = Vector2.Normalize(new Vector2(to.Y - from.Y, from.X - to.X)) * radius;
                MeetLine(origin, direction, from + side, to + side, ref distance);
                if (radius > 0)
                    MeetLine(origin, direction, from - side, to - side, ref distance);
            }
        }
        return distance <= length;
    }

    /// <summary>
    /// A chain of 4 points has 3 parts, 0-1, 1-2 and 2-3, and is not closed.
    /// </summary>
    private int Parts => isChain ? Math.Max(count - 1, 1) : 1;

    private ReadOnlySpan<Vector2> Part(int index) => isChain ? points.AsSpan(index, Math.Min(2, count)) : points.AsSpan(0, count);

    private static bool HullsTouch(ReadOnlySpan<Vector2> a, ReadOnlySpan<Vector2> b, float reach)
    {
        if (a.Length == 1 && b.Length == 1)
            return Vector2.DistanceSquared(a[0], b[0]) <= reach * reach;
        if (!HasGap(a, a, b) && !HasGap(b, a, b))
            return true;
        // The hulls are apart here. Their shortest distance starts at a corner of one of them, so
        // both are tried as corners.
        return reach > 0 && (CornerIsNear(a, b, reach * reach) || CornerIsNear(b, a, reach * reach));
    }

    /// <summary>Whether an axis of the first hull's sides separates a from b.</summary>
    private static bool HasGap(ReadOnlySpan<Vector2> sides, ReadOnlySpan<Vector2> a, ReadOnlySpan<Vector2> b)
    {
        if (sides.Length == 1)
            return false;
        // Things on one straight line are separated only along it: the line (0, 0) to (1, 0) and
        // the point (3, 0) show no gap across.
        if (sides.Length == 2 && IsGap(sides[1] - sides[0], a, b))
            return true;
        var from = sides[^1];
        foreach (var to in sides)
        {
            var side = to - from;
            if (IsGap(new(side.Y, -side.X), a, b))
                return true;
            from = to;
        }
        return false;
    }

    /// <summary>
    /// The axis may have any length but 0, since both hulls are scaled alike. Touching is no gap.
    /// </summary>
    private static bool IsGap(Vector2 axis, ReadOnlySpan<Vector2> a, ReadOnlySpan<Vector2> b)
    {
        float aMin = float.MaxValue, aMax = float.MinValue, bMin = float.MaxValue, bMax = float.MinValue;
        foreach (var point in a)
        {
            float at = Vector2.Dot(point, axis);
            aMin = MathF.Min(aMin, at);
            aMax = MathF.Max(aMax, at);
        }
        foreach (var point in b)
        {
            float at = Vector2.Dot(point, axis);
            bMin = MathF.Min(bMin, at);
            bMax = MathF.Max(bMax, at);
        }
        return aMax < bMin || bMax < aMin;
    }

    private static bool CornerIsNear(ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> sides, float squaredReach)
    {
        foreach (var corner in corners)
        {
            var from = sides[^1];
            foreach (var to in sides)
            {
                var side = to - from;
                float length = side.LengthSquared();
                // Corner (3, 1) against (0, 0) to (2, 0): 6 / 4 is cut to 1, so (2, 0) is nearest
                // and the squared distance is 2.
                float share = length > 0 ? Math.Clamp(Vector2.Dot(corner - from, side) / length, 0, 1) : 0;
                if (Vector2.DistanceSquared(corner, from + side * share) <= squaredReach)
                    return true;
                from = to;
            }
        }
        return false;
    }

    /// <summary>
    /// Takes the nearer solution of the quadratic equation, for a direction of length 1. From 5
    /// left of the centre going right, radius 1: along -5, root 1, at 5 - 1 = 4.
    /// </summary>
    private static void MeetCircle(Vector2 fromCenter, Vector2 direction, float radius, ref float distance)
    {
        float along = Vector2.Dot(fromCenter, direction);
        float root = along * along - fromCenter.LengthSquared() + radius * radius;
        if (root < 0)
            return;
        float at = -along - MathF.Sqrt(root);
        if (at >= 0 && at < distance)
            distance = at;
    }

    /// <summary>
    /// Solves origin + at * direction = from + share * line. From (0, 0) along (1, 0) to the line
    /// (3, -1) to (3, 1): cross 2, at 3, share 0.5. Parallel lines give no hit.
    /// </summary>
    private static void MeetLine(Vector2 origin, Vector2 direction, Vector2 from, Vector2 to, ref float distance)
    {
        var line = to - from;
        float cross = direction.X * line.Y - direction.Y * line.X;
        if (cross == 0)
            return;
        var way = from - origin;
        float at = (way.X * line.Y - way.Y * line.X) / cross;
        float share = (way.X * direction.Y - way.Y * direction.X) / cross;
        if (at >= 0 && share is >= 0 and <= 1 && at < distance)
            distance = at;
    }
}
