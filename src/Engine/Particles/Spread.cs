namespace Cindertide.Engine;

/// <summary>A number, or anything between two; files write 0.5 or [0.3, 0.7].</summary>
public readonly record struct Spread(float Min, float Max)
{
    public Spread(float value) : this(value, value) { }

    public float Pick(Rng chance) => Min == Max ? Min : chance.Range(Min, Max);

    public static implicit operator Spread(float value) => new(value);
}
