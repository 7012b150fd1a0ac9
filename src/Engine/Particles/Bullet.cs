using System.Numerics;
using System.Runtime.CompilerServices;

namespace Cindertide.Engine;

/// <summary>A shot without an object of its own. Everything may be changed in flight.</summary>
public struct Bullet
{
    /// <summary>Never used again in this world's emitter; the newest is the highest.</summary>
    public uint Id { get; internal init; }

    /// <summary>In the world, whatever happens to the emitter.</summary>
    public Vector2 Position;

    public Vector2 Velocity;

    /// <summary>Added to the velocity each second.</summary>
    public Vector2 Acceleration;

    /// <summary>Swings this far to both sides of its way.</summary>
    public float Sway;

    public float SwaysPerSecond;

    /// <summary>The direction of its nose.</summary>
    public Vector2 Up;

    /// <summary>Degrees from its way to its nose, for pictures that do not point up.</summary>
    public float Turn;

    /// <summary>Degrees a second about itself; then the nose follows nothing.</summary>
    public float Spin;

    /// <summary>The picture's longer side, in world units.</summary>
    public float Size;

    /// <summary>Seconds in flight, and how many it has.</summary>
    public float Age, Life;

    public Picture? Picture;

    public Color Color;

    /// <summary>Whatever its owner wants to know when it hits: damage, shooter, what it hit before.</summary>
    public object? Record;

    /// <summary>The same for a plain number, such as the barrel it came from.</summary>
    public int Number;

    /// <summary>Runs along the way behind it, its upper side at the bullet; null leaves no trail.</summary>
    public Picture? Trail;

    /// <summary>Seconds of its way that still glow, and the width in world units.</summary>
    public float TrailTime, TrailWidth;

    internal TouchedList Touched;
    internal WayBehind Behind;

    public readonly bool IsOver => Age >= Life;

    /// <summary>It is gone after this frame and hits nothing more.</summary>
    public void End() => Life = 0;
}

/// <summary>The colliders that a bullet touches and has already hit, by their serial numbers.</summary>
internal struct TouchedList
{
    private Numbers numbers;
    private int count;

    public readonly bool Has(uint serial)
    {
        for (int i = 0; i < count; i++)
        {
            if (numbers[i] == serial)
                return true;
        }
        return false;
    }

    public void Add(uint serial)
    {
        if (count < Numbers.Length)
            numbers[count++] = serial;
    }

    [InlineArray(Length)]
    private struct Numbers
    {
        public const int Length = 8;
        private uint first;
    }
}

/// <summary>Where a bullet was, at even steps of its trail's time.</summary>
internal struct WayBehind
{
    private Places places;
    private int count;
    private float toNext;

    public readonly int Count => count;

    /// <summary>The oldest first. It moves along as its place is about to be given up, so that the trail does not end in jerks.</summary>
    public readonly Vector2 At(int index) =>
        index == 0 && count == Places.Length ? Vector2.Lerp(places[1], places[0], toNext) : places[index];

    public void Add(Vector2 place, float delta, float time)
    {
        if (count > 0 && (toNext -= delta * (Places.Length - 1) / time) > 0)
            return;
        toNext = Math.Max(toNext + 1, 0);
        if (count == Places.Length)
        {
            for (int i = 1; i < count; i++)
                places[i - 1] = places[i];
            count--;
        }
        places[count++] = place;
    }

    [InlineArray(Length)]
    private struct Places
    {
        public const int Length = 8;
        private Vector2 first;
    }
}

/// <summary>What becomes of a bullet that touches a collider.</summary>
public enum BulletFate
{
    /// <summary>It is spent.</summary>
    Ends,

    /// <summary>It flies on, and can hit the same collider again after it has left it.</summary>
    Pierces,

    /// <summary>It flies on as if nothing was there, and asks again in the next frame.</summary>
    Passes,
}

public delegate BulletFate BulletHit(ref Bullet bullet, Collider other);

public delegate void BulletEvent(ref Bullet bullet);
