namespace Cindertide.Game;

/// <summary>
/// Something that costs nothing, so many times a day, or in sets with a long wait after each: elsewhere a video or money would
/// pay for it. Button, countdown and badge ask the same object.
/// </summary>
/// <param name="name">Under which the save counts it.</param>
public sealed class FreeOffer(string name)
{
    /// <summary>As a <see cref="Pause"/>: once and never again.</summary>
    public const int Forever = int.MaxValue;

    private const int SecondsOfDay = 86400;

    public string Name => name;

    /// <summary>Uses that come before the others each day, without a wait.</summary>
    public Func<int>? Gifts { get; init; }

    /// <summary>Without it as often as the waits allow.</summary>
    public Func<int>? PerDay { get; init; }

    /// <summary>Uses until the long wait begins, and its seconds.</summary>
    public Func<int>? PerSet { get; init; }

    public Func<int>? Pause { get; init; }

    /// <summary>Seconds from one use to the next.</summary>
    public Func<int>? Delay { get; init; }

    /// <summary>Seconds from the start of the game to the first use.</summary>
    public Func<int>? First { get; init; }

    /// <summary>Of the event or season that it belongs to, while there is one.</summary>
    public Func<DateTime?>? Ends { get; init; }

    /// <summary>Of so many uses. Empty where the taker gets something else than goods.</summary>
    public Func<int, List<WSRewardData>> Goods { get; init; } = _ => [];

    /// <summary>As reports call the gift, if not by its name.</summary>
    public ResourceLogParams? Log { get; init; }

    /// <summary>As reports call the place where a video would stand; null for what nobody reports.</summary>
    public string? Placement { get; init; }

    /// <summary>As adverts call it, where that is another name.</summary>
    public string? FilmPlace { get; init; }

    /// <summary>As reports call it when the video begins, where that is another name.</summary>
    public string? FilmStart { get; init; }

    /// <summary>Missions count it as a video.</summary>
    public bool CountsForMissions { get; init; } = true;

    /// <summary>The 1st, 10th, 20th and 50th of all such offers is reported once more.</summary>
    public bool HasMilestones { get; init; } = true;

    public bool HasGift => GiftsLeft > 0;

    /// <summary>Where a video can stand before the next use; null before a gift.</summary>
    public Film? Film => HasGift ? null : new(FilmPlace ?? Placement ?? name, FilmStart ?? Placement ?? name);

    /// <summary>How often it can be had until the next long wait, or today. 0 while that wait goes on.</summary>
    public int Left => IsEmpty ? 0 : DataHelper.Sum(GiftsLeft, Math.Max(Math.Min(MostToday - Today, PerSet is { } set ? set() - UsedOfSet : int.MaxValue), 0));

    /// <summary>Uses that one press takes: all that are there now. Only videos are watched one by one.</summary>
    public int AtOnce => QvAdsHelper.HasAdverts ? Math.Min(Left, 1) : NextOfSet <= DateTimeHelper.Instance.GetTimeNow() ? Left : GiftsLeft;

    /// <summary>How often somebody can press until the next long wait, or today, who takes all each time.</summary>
    public int PressesLeft => Left / Math.Max(AtOnce, 1);

    /// <summary>Midnight brings it back; otherwise a wait of its own, several times a day.</summary>
    public bool IsByDay => PerSet == null;

    /// <summary>That the next press takes, be it now or after the wait.</summary>
    public int NextAtOnce
    {
        get
        {
            if (AtOnce > 0 || QvAdsHelper.HasAdverts)
                return Math.Max(AtOnce, 1);
            int gifts = Next < Tomorrow ? 0 : Gifts?.Invoke() ?? 0;
            return Math.Max(gifts + (NextOfSet > Next ? 0 : Left > 0 ? Left : Math.Min(MostToday, PerSet?.Invoke() ?? int.MaxValue)), 1);
        }
    }

    /// <summary>The same for presses that take so many each. 0 when there are not so many now.</summary>
    public int LeftFor(int times) => IsOpen && times <= AtOnce ? Left / times : 0;

    /// <summary>When it can be had again; long past when it can be had now, the end of all days for never.</summary>
    public DateTime Next
    {
        get
        {
            if (HasGift)
                return DateTime.MinValue;
            var next = NextOfSet;
            if (Today >= MostToday && next < Tomorrow || Gifts?.Invoke() > 0 && next > Tomorrow)
                next = Tomorrow;
            return Ends?.Invoke() is { } end && end > DateTimeHelper.Instance.GetTimeNow() && end <= next ? DateTime.MaxValue : next;
        }
    }

    /// <summary>Zero when it can be had now, else in whole seconds.</summary>
    public TimeSpan Wait => TimeSpan.FromSeconds(Math.Max(Math.Ceiling(DateTimeUtils.RemainSecs(Next)), 0));

    public bool IsOpen => Left > 0 && Wait == TimeSpan.Zero;

    /// <summary>It is used up for good, or for as long as what it belongs to runs.</summary>
    public bool IsOver => Next == DateTime.MaxValue;

    /// <summary>Tables say that it brings nothing.</summary>
    private bool IsEmpty => Goods(1) is { Count: > 0 } goods && goods.TrueForAll(static good => good.item is { quantity: < 1 });

    private static DataManager Save => DataManager.Instance;

    private static DateTime Tomorrow => DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1);

    private int Today => Save.dayCounts[name];

    private string GiftName => $"{name}.gift";

    private int GiftsLeft => Math.Max((Gifts?.Invoke() ?? 0) - Save.dayCounts[GiftName], 0);

    /// <summary>No honest clock reaches the limit that follows from the waits.</summary>
    private int MostToday => Math.Min(PerDay?.Invoke() ?? int.MaxValue,
        PerSet is { } set && Pause?.Invoke() is > 0 and var pause ? set() * (int)Math.Ceiling((double)SecondsOfDay / pause) : int.MaxValue);

    private FreeOfferUse? LastUse => Save.videoAdData.Of(name);

    private int UsedOfSet => LastUse is { } use && (use.used < PerSet?.Invoke() || DateTimeHelper.Instance.GetTimeNow() < NextOfSet) ? use.used : 0;

    private DateTime NextOfSet => LastUse is { } use
        ? (use.used >= PerSet?.Invoke() ? Pause : Delay)?.Invoke() is var wait and not Forever ? use.last.AddSafely(wait ?? 0) : DateTime.MaxValue
        : First?.Invoke() is > 0 and var first ? Save.videoAdData.begun.AddSafely(first) : DateTime.MinValue;

    /// <summary>As if it had never been taken.</summary>
    public void Renew()
    {
        Save.dayCounts[name] = 0;
        Save.videoAdData.Forget(name);
    }

    /// <summary>As a screen takes it, with the goods of all that one press takes. A closed one shows what will come.</summary>
    /// <inheritdoc cref="Use"/>
    public Deal Deal(string? placement = null)
    {
        int times = NextAtOnce;
        return new("free", name) { Goods = Goods(times), Left = () => LeftFor(times), Next = () => Next, Mark = () => Use(placement, times), Log = Log };
    }

    /// <summary>
    /// Counts one use, or several at once. The caller gives what they stand for and saves all together. False, and nothing is
    /// changed, when there are not so many now.
    /// </summary>
    /// <param name="placement">Where it was taken, if not at its own place.</param>
    public bool Use(string? placement = null, int times = 1)
    {
        if (!IsOpen || times > AtOnce)
            return false;
        int gifts = Math.Min(GiftsLeft, times);
        Save.dayCounts[GiftName] += gifts;
        for (int i = gifts; i < times; i++)
            Count(placement);
        return true;
    }

    private void Count(string? placement)
    {
        if (PerSet != null || Delay != null)
            Save.videoAdData.Set(name, new() { last = DateTimeHelper.Instance.GetTimeNow(), used = UsedOfSet + 1 });
        Save.dayCounts[name]++;
        if ((placement ?? Placement) is { } place)
            RewardAdHelper.LogFreeReward(place, HasMilestones, CountsForMissions);
    }
}
