using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A value drawn over time by a few keys (X is the time, Y the value, times rising). Before the first and after the last key it is flat.</summary>
public sealed class Curve
{
    public Vector2[] Keys = [];

    /// <summary>Rounds the way through the keys without passing their values; otherwise straight lines join them.</summary>
    public bool Smooth = true;

    public Curve() { }

    public Curve(Vector2[] keys) => Keys = keys;

    /// <summary>Values spread evenly from 0 to 1; files write [1, 0] or [0, 1, 0].</summary>
    public Curve(float first, float last) => Keys = [new(0, first), new(1, last)];

    public Curve(float first, float middle, float last) => Keys = [new(0, first), new(0.5f, middle), new(1, last)];

    public Curve(float first, float second, float third, float last) => Keys = [new(0, first), new(1 / 3f, second), new(2 / 3f, third), new(1, last)];


    /// <summary>0 for a curve without keys.</summary>
    public float At(float time)
    {
        if (Keys.Length == 0)
            return 0;
        int next = 0;
        while (next < Keys.Length && Keys[next].X <= time)
            next++;
        if (next == 0)
            return Keys[0].Y;
        if (next == Keys.Length)
            return Keys[^1].Y;
        Vector2 from = Keys[next - 1], to = Keys[next];
        float length = to.X - from.X;
        float t = (time - from.X) / length;
        if (!Smooth)
            return from.Y + (to.Y - from.Y) * t;
        float start = Slope(next - 1) * length, end = Slope(next) * length;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from.Y + (t3 - 2 * t2 + t) * start + (3 * t2 - 2 * t3) * to.Y + (t3 - t2) * end;
    }

    /// <summary>Flat at tops, bottoms and both ends of a plateau; between them no steeper than keeps the curve inside its keys.</summary>
    private float Slope(int key)
    {
        if (key == 0)
            return Rise(0);
        if (key == Keys.Length - 1)
            return Rise(key - 1);
        float before = Rise(key - 1), after = Rise(key);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    private float Rise(int key)
    {
        var way = Keys[key + 1] - Keys[key];
        return way.X > 0 ? way.Y / way.X : 0;
    }
}
