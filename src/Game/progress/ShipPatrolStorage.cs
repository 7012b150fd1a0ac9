using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the ships bring home while the player is away.</summary>
public partial class ShipPatrolStorage : UserStorage<ShipPatrolData>
{
    public static ShipPatrolStorage Instance => World.Current.Get<ShipPatrolStorage>();

    public override string FileName3 => "ShipPatrolDataV3";
}

public partial class ShipPatrolData : IHomeFeature
{
    /// <summary>The hold.</summary>
    public List<ShipPatrolItem> shipPatrolItem = [];

    /// <summary>What the ships have gathered since then is not in the hold yet. The beginning of all days before the first patrol.</summary>
    public DateTime since;

    /// <summary>For which it has been filling until then.</summary>
    public double hours;

    /// <summary>Of the patrol, counted from 1. The player has seen it grow so far.</summary>
    public int level;

    /// <summary>Counts what was taken or added by the player. His own save counts along: see <see cref="ValidateData"/>.</summary>
    public int steps;

    private List<ShipPatrolItem> itemsBefore = [];
    private double hoursBefore;

    public NoticeBadgeType Notice => DotNotifyManager.GetNoticeBadgeType(RewardAd_Type.QuickPatrol);

    public bool HasBegun => since != default;

    public bool HasGrown => HasBegun && level < LevelNow;

    /// <summary>Quick patrols left today.</summary>
    public int RemainingQuickClaimTime => FreeOffers.QuickPatrol.Left;

    public PatrolLevel Level => Table.Level(level);

    /// <summary>The next one; null for the full patrol.</summary>
    public PatrolLevel? NextLevel => Table.levels.ElementAtOrDefault(level);

    public double HoursFilled => Math.Min(hours + HoursSince, Level.hours);

    /// <summary>Nothing but diamonds finds room any more.</summary>
    public bool IsFull => HasBegun && HoursFilled >= Level.hours;

    internal static int LevelNow => Table.LevelAt(DataManager.Instance.storyModeData.currentMap);

    private static ShipPatrolTable Table => ShipPatrolTable.Instance;

    /// <summary>A clock that went back stops the ships, no more.</summary>
    private double HoursSince => HasBegun ? Math.Max((DateTimeHelper.Instance.GetTimeNow() - since).TotalHours, 0) : 0;

    public double PerHour(PatrolGoods goods) => Table.PerHour(goods, level);

    /// <summary>There is always room for one.</summary>
    public double MostOf(PatrolGoods goods) => Math.Max(PerHour(goods) * Math.Max(Level.hours, goods.mostHours), 1);

    /// <summary>In the hold now. What is less than one stays when it is emptied.</summary>
    public double AmountOf(PatrolGoods goods) =>
        Math.Min((shipPatrolItem.Find(item => item.itemId == goods.itemId)?.quantity ?? 0) + PerHour(goods) * HoursSince, MostOf(goods));

    /// <summary>The ships set out when the player first comes to see them, and all that the story has opened joins.</summary>
    public void GoOn()
    {
        Settle();
        level = LevelNow;
    }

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
        shipPatrolItem.RemoveAll(item => !Table.items.Exists(goods => goods.itemId == item.itemId));
        if (since > DateTimeHelper.Instance.GetTimeNow())
            since = DateTimeHelper.Instance.GetTimeNow();
    }

    /// <summary>Into the hold with all that has been gathered.</summary>
    private void Settle()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        if (HasBegun)
            (shipPatrolItem, hours) = ([.. Table.items.Select(goods => new ShipPatrolItem { itemId = goods.itemId, quantity = AmountOf(goods) })], HoursFilled);
        since = now;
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
