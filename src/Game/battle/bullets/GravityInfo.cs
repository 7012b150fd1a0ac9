using System.Collections;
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

    /// <summary>Seconds that its pull lasts; -1 is as long as it is there.</summary>
    public float timeMagnet = 0.2f;

    /// <summary>To wait for the end of the pull. Whoever waits decides what ends then.</summary>
    public Routine SetMagnet() => StartRoutine(Pull());

    private IEnumerator Pull()
    {
        for (float left = timeMagnet; timeMagnet < 0 || left > 0; left -= Time.Delta)
            yield return null;
    }

    /// <summary>A place above the centre, seen from there, on an arc of so many degrees.</summary>
    public Vector2 GetRandomFrontPosition(float radius, float angleRange)
    {
        float most = Math.Clamp(angleRange, 0, 180) / 2;
        return Angles.Direction(90 + World.Random.Range(-most, most)) * radius;
    }
}
