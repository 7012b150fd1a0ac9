using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A hole that draws monsters in; its object is the centre.</summary>
public class GravityInfo : Component
{
    public bool canMagnet = true;
    public float magnetRadius = 1;

    /// <summary>They get away after a while.</summary>
    public bool letEnemyOut;

    public RandomValue rangeTimeGetOut = new(2, 3);

    /// <summary>A place before the hole, seen from its centre, within an angle to both sides of its nose.</summary>
    public Vector2 GetRandomFrontPosition(float radius, float angle) =>
        Angles.Direction(Object.Rotation + 90 + World.Random.Range(-angle, angle)) * (radius * World.Random.Value);
}
