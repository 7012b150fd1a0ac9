using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A hole that draws monsters in; its object is the centre.</summary>
public class GravityInfo : Component
{
    public bool canMagnet = true;

    /// <summary>Units from its centre at which they are held.</summary>
    public float magnetRadius = 1;

    /// <summary>It carries them along; otherwise they lag behind its moves.</summary>
    public bool hasDraggedOn;

    /// <summary>They get away after a while.</summary>
    public bool letEnemyOut;

    public RandomValue rangeTimeGetOut = new(2, 3);

    /// <summary>A place above the centre, seen from there, on an arc of so many degrees.</summary>
    public Vector2 GetRandomFrontPosition(float radius, float angleRange)
    {
        float most = Math.Clamp(angleRange, 0, 180) / 2;
        return Angles.Direction(90 + World.Random.Range(-most, most)) * radius;
    }
}
