namespace Cindertide.Game;

/// <summary>When each free offer was last taken. How often today stands in <see cref="DayCounts"/>.</summary>
public class VideoAdData
{
    private Dictionary<string, FreeOfferUse> uses = [];

    /// <summary>The player's first look at the game.</summary>
    public DateTime begun;

    /// <summary>
    /// The player's calendar. A clock that was ahead brought days too early: they are waited for, and so are the offers that were
    /// taken in them. Setting the clock back and forth gains nothing.
    /// </summary>
    public static DateTime Now
    {
        get
        {
            var (now, day) = (DateTimeHelper.Instance.GetTimeNow(), DataManager.Instance.lastLogedInDate);
            return now > day && !DataManager.Instance.HadBefore(now.Date) ? now : day;
        }
    }

    /// <summary>
    /// For what is noted by the hour: a moment from a clock that was ahead, no later than the player's calendar can have made
    /// it. Within the last day of that calendar it stays, so that a clock that goes back and forth passes no hour twice.
    /// </summary>
    /// <param name="wait">Seconds that it may lie ahead.</param>
    public static DateTime Limit(DateTime moment, double wait = 0)
    {
        var (now, dayOver) = (DateTimeHelper.Instance.GetTimeNow(), DataManager.Instance.lastLogedInDate.AddDays(1));
        var latest = (now > dayOver ? now : dayOver).AddSafely(wait);
        return moment > latest ? latest : moment;
    }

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
        var now = Now;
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
