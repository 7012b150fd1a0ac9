namespace Cindertide.Game;

/// <summary>A chance that grows with every draw that misses.</summary>
public abstract class DropRateStat
{
    public float weightBase;
    public float weightDelta;

    /// <summary>Draws since it last came.</summary>
    public int count;

    /// <param name="misses">That are still to come.</param>
    public float GetWeight(int misses = 0) => MathF.Max(0, weightBase + weightDelta * (count + misses));

    /// <summary>The stats for what the event names now; those that stay keep their count.</summary>
    internal static List<T> Renew<T>(List<T> held, IEnumerable<T> named, Func<T, T, bool> isSame) where T : DropRateStat
    {
        List<T> renewed = [.. named];
        foreach (var stat in renewed)
            stat.count = held?.Find(other => isSame(stat, other))?.count ?? 0;
        return renewed.Count > 0 ? renewed : held ?? [];
    }

    internal static void Count<T>(List<T> stats, Predicate<T> hasCome) where T : DropRateStat
    {
        foreach (var stat in stats ?? [])
            stat.count = hasCome(stat) ? 0 : stat.count + 1;
    }
}
