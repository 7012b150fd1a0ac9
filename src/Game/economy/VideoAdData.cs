namespace Cindertide.Game;

/// <summary>When each free offer was last taken. How often today stands in <see cref="DayCounts"/>.</summary>
public class VideoAdData : IHasDates
{
    private Dictionary<string, FreeOfferUse> uses = [];

    /// <summary>The player's first look at the game.</summary>
    public DateTime begun;

    public void InitData() => begun = DateTimeHelper.Instance.GetTimeNow();

    /// <summary>Null for an offer that was never taken, or that nobody has to wait for.</summary>
    public FreeOfferUse? Of(string offer) => uses.GetValueOrDefault(offer);

    /// <summary>What follows an @ is the occasion: the former one is over.</summary>
    public void Set(string offer, FreeOfferUse use)
    {
        string former = offer[..(offer.IndexOf('@') + 1)];
        foreach (string other in uses.Keys.Where(name => former != "" && name.StartsWith(former, StringComparison.Ordinal)).ToList())
            uses.Remove(other);
        uses[offer] = use;
    }

    public void Forget(string offer) => uses.Remove(offer);

    /// <summary>No wait is longer than it can have been made.</summary>
    public void CheckAndFixDateTimeBug()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        if (begun > now)
            begun = now;
        foreach (var use in uses.Values.Where(use => use.last > now))
            use.last = now;
    }
}

public sealed class FreeOfferUse
{
    public DateTime last;

    /// <summary>Of the set that runs.</summary>
    public int used;
}
