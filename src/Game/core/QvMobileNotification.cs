using Cindertide.Engine;

namespace Cindertide.Game;

public enum ENUM_NOTI
{
    NONE,
    PREMIUM_DRONE_BOX,
    DRONE_BOX,
    PREMIUM_EQUIPMENT_CHEST,
    EQUIPMENT_CHEST,
    EGG_HATCHED,
    TREASURE_HUNT,
    FREE_WEEKLY_OFFER,
    SHIP_SHARD,
}

/// <summary>
/// Reminders for the time when the game is closed. A computer shows none, so they only stand in the schedule.
/// </summary>
public sealed class QvMobileNotification
{
    private readonly List<ScheduledNotification> pending = [];
    private int lastId;

    public static QvMobileNotification Instance => World.Current.Get<QvMobileNotification>();

    public IReadOnlyList<ScheduledNotification> Pending => pending;

    /// <summary>Gives the reminder's id.</summary>
    public int ScheduleNotification(string title, string text, long timeLeftSecond)
    {
        pending.Add(new(++lastId, title, text, World.Current.Clock.Device().AddSeconds(timeLeftSecond)));
        return lastId;
    }

    public void CancelAll() => pending.Clear();
}

public sealed record ScheduledNotification(int Id, string Title, string Text, DateTime At);
