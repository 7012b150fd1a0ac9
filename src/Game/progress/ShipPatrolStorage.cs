using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the ships bring home while the player is away.</summary>
public partial class ShipPatrolStorage : UserStorage<ShipPatrolData>
{
    public static ShipPatrolStorage Instance => World.Current.Get<ShipPatrolStorage>();

    public override string FileName3 => "ShipPatrolDataV3";
}

public partial class ShipPatrolData : IHomeFeature, IHasDates
{
    /// <summary>The hold.</summary>
    public List<ShipPatrolItem> shipPatrolItem = [];

    /// <summary>What the ships have gathered since then is not in the hold yet. The beginning of all days before the first patrol.</summary>
    public DateTime since;

    /// <summary>For which it had been filling by then, since it was last emptied.</summary>
    public double hours;

    /// <summary>Of the patrol, counted from 1. The player has seen it grow so far.</summary>
    public int level;

    /// <summary>Counts what was taken or added by the player. His own save counts along: see <see cref="ValidateData"/>.</summary>
    public int steps;

    private List<ShipPatrolItem> itemsBefore = [];
    private double hoursBefore;

    public NoticeBadgeType Notice => DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.QuickPatrol);

    /// <summary>A hold fills every night.</summary>
    public int NewsCount => HasGrown ? 1 : 0;

    /// <summary>The hold is full.</summary>
    public DateTime? Next => HasBegun ? since.AddHours(Level.hours - hours) : null;

    public bool HasBegun => since != default;

    public bool HasGrown => HasBegun && level < LevelNow;

    public PatrolLevel Level => Table.Level(level);

    /// <summary>The next one; null for the full patrol.</summary>
    public PatrolLevel? NextLevel => Table.levels.ElementAtOrDefault(level);

    public double HoursFilled => Math.Min(hours + HoursSince, Level.hours);

    /// <summary>Hardly anything finds room any more.</summary>
    public bool IsFull => HasBegun && HoursFilled >= Level.hours;

    internal static int LevelNow => Table.LevelAt(DataManager.Instance.storyModeData.currentMap);

    private static ShipPatrolTable Table => ShipPatrolTable.Instance;

    /// <summary>A clock that went back stops the ships, no more.</summary>
    private double HoursSince => HasBegun ? Math.Max((DateTimeHelper.Instance.GetTimeNow() - since).TotalHours, 0) : 0;

    public double PerHour(PatrolGoods goods) => Table.PerHour(goods, level);

    /// <summary>How much of its room is taken, as a fraction.</summary>
    public double FillingOf(PatrolGoods goods) => HoursFor(goods, hours + HoursSince) / RoomFor(goods);

    /// <summary>In the hold now. What is less than one stays when it is emptied.</summary>
    public double AmountOf(PatrolGoods goods) => AmountAfter(goods, HoursSince);

    /// <summary>The ships set out when the player first comes to see them, and all that the story has opened joins.</summary>
    public void GoOn()
    {
        Settle();
        level = LevelNow;
    }

    public void CheckAndFixDateTimeBug() => since = since.WithinCalendar();

    /// <summary>
    /// This file is written a moment before the player's own save. Where the program ended between the two, what was taken out
    /// of the hold has not come: it lies there again.
    /// </summary>
    public void ValidateData()
    {
        int counted = DataManager.Instance.playerData.patrolSteps;
        if (steps > counted)
            (shipPatrolItem, hours) = (itemsBefore, hoursBefore);
        (steps, itemsBefore) = (counted, []);
        if (HasBegun)
            Settle();
    }

    /// <summary>In hours of patrol. There is always room for one.</summary>
    private double RoomFor(PatrolGoods goods) => Math.Max(Math.Max(Level.hours, goods.mostHours), 1 / PerHour(goods));

    private double HoursFor(PatrolGoods goods, double filled) => Math.Min(filled, RoomFor(goods));

    private double AmountAfter(PatrolGoods goods, double further) =>
        (shipPatrolItem.Find(item => item.itemId == goods.itemId)?.quantity ?? 0) + PerHour(goods) * (HoursFor(goods, hours + further) - HoursFor(goods, hours));

    /// <summary>Into the hold with all that has been gathered. Hours that a clock which went back has passed already do not count again.</summary>
    private void Settle()
    {
        Fill(HoursSince);
        var now = DateTimeHelper.Instance.GetTimeNow();
        since = since > now ? since.WithinCalendar() : now;
    }

    private void Fill(double further) =>
        (shipPatrolItem, hours) = ([.. Table.items.Select(goods => new ShipPatrolItem { itemId = goods.itemId, quantity = AmountAfter(goods, further) })], hours + further);

    /// <summary>What the player sends for comes whole, also where the hold is full before.</summary>
    private void Bring(double further)
    {
        foreach (var goods in Table.items)
            shipPatrolItem.Find(item => item.itemId == goods.itemId)!.quantity += PerHour(goods) * further;
        hours += further;
    }

    private void Step(Action change)
    {
        Settle();
        (itemsBefore, hoursBefore) = ([.. shipPatrolItem.Select(item => new ShipPatrolItem { itemId = item.itemId, quantity = item.quantity })], hours);
        change();
        DataManager.Instance.playerData.patrolSteps = ++steps;
    }
}

/// <summary>One kind of goods in the hold, with what is not a whole one yet.</summary>
public class ShipPatrolItem
{
    public ItemInfo.ItemID itemId;
    public double quantity;
}
