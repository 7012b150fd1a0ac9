using System.Numerics;

namespace Cindertide.Engine;

public enum SplineKind
{
    Linear = 0,

    /// <summary>Smooth through all points.</summary>
    CatmullRom = 1,

    /// <summary>Smooth through all points, with bends that keep to the length of their own segment: calmer where distances differ much.</summary>
    Bezier = 2,

    /// <summary>The points are anchor, handle, handle, anchor and so on; the line passes only the anchors.</summary>
    Handles = 3,
}

/// <summary>A line through points. A share of 0 to 1 gives each segment an equal part, a distance measures along the line.</summary>
public sealed class Spline
{
    private const int StepsPerSegment = 16;

    private Vector2[] points = [];
    private int size;
    private SplineKind kind = SplineKind.CatmullRom;
    private bool isClosed;

    private int count = -1;
    private Vector2[] arcs = [];
    private float[] distances = [];

    public Spline() { }

    public Spline(SplineKind kind, params ReadOnlySpan<Vector2> points) => Set(points, kind);

    /// <summary>Stretches between two points that the line passes; a closed line has one more, back to the start.</summary>
    public int SegmentCount
    {
        get
        {
            Build();
            return kind == SplineKind.Handles ? (count - 1) / 3 : isClosed && count > 1 ? count : Math.Max(0, count - 1);
        }
    }

    public float Length => DistanceTo(SegmentCount);

    /// <summary>A single point may be moved; the line follows.</summary>
    public Vector2 this[int index]
    {
        get => points[index];
        set
        {
            points[index] = value;
            count = -1;
        }
    }

    public void Set(ReadOnlySpan<Vector2> newPoints, SplineKind newKind, bool closed = false)
    {
        size = newPoints.Length;
        EnsureRoom(ref points, size);
        newPoints.CopyTo(points);
        kind = newKind;
        isClosed = closed;
        count = -1;
    }

    public Vector2 At(float share)
    {
        var (segment, t) = Find(share);
        return At(segment, t);
    }

    /// <summary>Has a length of 1, or none where the line does not lead anywhere.</summary>
    public Vector2 DirectionAt(float share)
    {
        var (segment, t) = Find(share);
        return DirectionAt(segment, t);
    }

    public Vector2 AtDistance(float distance)
    {
        var (segment, t) = FindDistance(distance);
        return At(segment, t);
    }

    public Vector2 DirectionAtDistance(float distance)
    {
        var (segment, t) = FindDistance(distance);
        return DirectionAt(segment, t);
    }

    /// <summary>The distance from the start to the end of so many segments.</summary>
    public float DistanceTo(int segment)
    {
        Build();
        segment = Math.Min(segment, SegmentCount);
        return segment <= 0 ? 0 : distances[segment * StepsPerSegment];
    }

    /// <summary>Grows in great steps and never shrinks, so that what flies one way after the other soon has room for all of them.</summary>
    private static void EnsureRoom<T>(ref T[] array, int count)
    {
        const uint least = 8;
        if (array.Length < count)
            array = new T[BitOperations.RoundUpToPowerOf2(Math.Max((uint)count, least))];
    }

    private (int Segment, float T) Find(float share)
    {
        int segments = SegmentCount;
        float way = Math.Clamp(share, 0, 1) * segments;
        int segment = Math.Clamp((int)way, 0, Math.Max(0, segments - 1));
        return (segment, way - segment);
    }

    private (int Segment, float T) FindDistance(float distance)
    {
        int steps = SegmentCount * StepsPerSegment;
        if (steps == 0 || distance <= 0)
            return (0, 0);
        int next = Array.BinarySearch(distances, 0, steps + 1, distance);
        if (next < 0)
            next = ~next;
        if (next > steps)
            return (SegmentCount - 1, 1);
        next = Math.Max(1, next);
        float step = distances[next] - distances[next - 1];
        float way = next - 1 + (step > 0 ? (distance - distances[next - 1]) / step : 1);
        int segment = Math.Min((int)(way / StepsPerSegment), SegmentCount - 1);
        return (segment, way / StepsPerSegment - segment);
    }

    private Vector2 At(int segment, float t)
    {
        if (SegmentCount == 0)
            return count > 0 ? points[0] : Vector2.Zero;
        int first = segment * 4;
        float rest = 1 - t;
        return arcs[first] * (rest * rest * rest) + arcs[first + 1] * (3 * rest * rest * t)
            + arcs[first + 2] * (3 * rest * t * t) + arcs[first + 3] * (t * t * t);
    }

    private Vector2 DirectionAt(int segment, float t)
    {
        const float reach = 0.01f;
        var way = At(segment, MathF.Min(1, t + reach)) - At(segment, MathF.Max(0, t - reach));
        return way == Vector2.Zero ? way : Vector2.Normalize(way);
    }

    /// <summary>Every kind becomes arcs of four control points, so that the rest knows only one.</summary>
    private void Build()
    {
        if (count >= 0)
            return;
        count = size;
        int segments = SegmentCount;
        EnsureRoom(ref arcs, segments * 4);
        EnsureRoom(ref distances, segments * StepsPerSegment + 1);
        for (int i = 0; i < segments; i++)
            SetArc(i, arcs.AsSpan(i * 4, 4));
        float total = 0;
        for (int i = 0; i < segments; i++)
        {
            var from = arcs[i * 4];
            for (int step = 1; step <= StepsPerSegment; step++)
            {
                var to = At(i, step / (float)StepsPerSegment);
                total += Vector2.Distance(from, to);
                distances[i * StepsPerSegment + step] = total;
                from = to;
            }
        }
    }

    private void SetArc(int segment, Span<Vector2> arc)
    {
        if (kind == SplineKind.Handles)
        {
            points.AsSpan(segment * 3, 4).CopyTo(arc);
            return;
        }
        Vector2 before = Neighbour(segment - 1), from = Neighbour(segment), to = Neighbour(segment + 1), after = Neighbour(segment + 2);
        arc[0] = from;
        arc[3] = to;
        switch (kind)
        {
            case SplineKind.Linear:
                arc[1] = Vector2.Lerp(from, to, 1 / 3f);
                arc[2] = Vector2.Lerp(from, to, 2 / 3f);
                break;
            case SplineKind.CatmullRom:
                arc[1] = from + (to - before) / 6;
                arc[2] = to - (after - from) / 6;
                break;
            default:
                float reach = Vector2.Distance(from, to) / 3;
                arc[1] = from + WithLength(to - before, reach);
                arc[2] = to - WithLength(after - from, reach);
                break;
        }
    }

    /// <summary>Beyond an open end the line would go straight on.</summary>
    private Vector2 Neighbour(int index)
    {
        if (isClosed)
            return points[(index + count) % count];
        if (index < 0)
            return points[0] * 2 - points[1];
        return index < count ? points[index] : points[count - 1] * 2 - points[count - 2];
    }

    private static Vector2 WithLength(Vector2 way, float length) => way == Vector2.Zero ? way : Vector2.Normalize(way) * length;
}
