using System.Numerics;

namespace Cindertide.Engine;

/// <summary>A way for a <see cref="PathMover"/>. Its points move with its object.</summary>
public sealed class WaypointPath : Component
{
    /// <summary>The way's corners, in the object's own space.</summary>
    public Vector2[] Points = [];

    /// <summary>Times the flier's own speed, for the whole way.</summary>
    public float SpeedFactor = 1;

    /// <summary>One for each waypoint, from there to the next; missing ones and those not above 0 count as 1.</summary>
    public float[] SpeedFactors = [];

    /// <summary>Seconds to wait at each waypoint; missing ones are 0.</summary>
    public float[] Delays = [];

    /// <summary>Who flies along here cannot be hurt on the way.</summary>
    public bool Immortal;

    public int Count => Points.Length;

    /// <summary>A waypoint's place in the world.</summary>
    public Vector2 this[int index] => Object.ToWorld(Points[index]);
}
