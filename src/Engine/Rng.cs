using System.Security.Cryptography;

namespace Cindertide.Engine;

/// <summary>A source of chance that can be repeated from its seed. Floats include both ends, integers exclude the upper one.</summary>
[SharedByCopies]
public sealed class Rng
{
    private readonly Random random;

    public Rng() : this(RandomNumberGenerator.GetInt32(int.MaxValue))
    {
    }

    public Rng(int seed) => random = new Random(seed);

    /// <summary>0 to 1, both included.</summary>
    public float Value => random.Next(0x1000001) / (float)0x1000000;

    public float Range(float min, float max) => min + (max - min) * Value;

    public int Range(int min, int maxExcluded) => maxExcluded <= min ? min : random.Next(min, maxExcluded);

    public bool Chance(float share) => share > 0 && Value <= share;

    public T Pick<T>(IReadOnlyList<T> list) => list[Range(0, list.Count)];

    /// <summary>Shuffles from the end.</summary>
    public void Shuffle<T>(IList<T> list)
    {
        for (int i = list.Count - 1; i > 0; i--)
        {
            int other = Range(0, i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
