using System.Numerics;

namespace Cindertide.Devtools;

/// <summary>A rule that lays out places for monsters.</summary>
public abstract class FormationBase
{
    /// <summary>From 0 to 1: how uneven the places are.</summary>
    public float Noise { get; set; }

    public float Spread { get; set; } = 1;

    /// <summary>In the order in which monsters take them.</summary>
    public abstract IEnumerable<Vector2> EvaluatePoints();

    /// <summary>Neighbours are moved alike.</summary>
    protected Vector2 Place(Vector2 point, float depth) => Spread * (point + new Vector2(PerlinNoise.At(point.X * Noise, depth * Noise), 0));
}

/// <summary>Columns from left to right, each from the bottom up.</summary>
public sealed class BoxFormation : FormationBase
{
    public int Width { get; set; } = 5;

    public int Depth { get; set; } = 5;

    /// <summary>Only its border.</summary>
    public bool IsHollow { get; set; }

    /// <summary>How far every other row is moved to the right.</summary>
    public float Offset { get; set; }

    public override IEnumerable<Vector2> EvaluatePoints()
    {
        for (int x = 0; x < Width; x++)
        {
            for (int y = 0; y < Depth; y++)
            {
                if (!IsHollow || x == 0 || y == 0 || x == Width - 1 || y == Depth - 1)
                    yield return Place(new(x + (y % 2 == 1 ? Offset : 0) - Width * 0.5f, y), -Depth * 0.5f);
            }
        }
    }
}

/// <summary>Rings, or a spiral where the radius grows.</summary>
public sealed class RadialFormation : FormationBase
{
    public int Amount { get; set; } = 10;

    public float Radius { get; set; } = 1;

    /// <summary>From one place to the next.</summary>
    public float RadiusGrowth { get; set; }

    /// <summary>How often each ring goes round.</summary>
    public float Rotations { get; set; } = 1;

    public int Rings { get; set; } = 1;

    /// <summary>From one ring to the next.</summary>
    public float RingOffset { get; set; } = 1;

    /// <summary>By which every other ring is turned.</summary>
    public float Offset { get; set; }

    public override IEnumerable<Vector2> EvaluatePoints()
    {
        int perRing = Amount / Math.Max(Rings, 1);
        for (int ring = 0; ring < Rings; ring++)
        {
            for (int i = 0; i < perRing; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau * Rotations / perRing + (ring % 2 == 1 ? Offset : 0));
                yield return Place(new Vector2(cos, sin) * (Radius + ring * RingOffset + RadiusGrowth * i), 0);
            }
        }
    }
}
