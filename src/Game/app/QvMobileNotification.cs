using System.Collections;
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
/// Reminders of what will be ready later. As long as the game runs they show up in it, but in no battle; the window asks for
/// attention, and who comes back is told again.
/// </summary>
public sealed class QvMobileNotification
{
    private const float ToastTime = 3;

    private readonly List<ScheduledNotification> pending = [];
    private Routine? showing;
    private ScheduledNotification? unseen;
    private int lastId;

    public static QvMobileNotification Instance => World.Current.Get<QvMobileNotification>();

    public IReadOnlyList<ScheduledNotification> Pending => pending;

    /// <summary>Gives the reminder's id.</summary>
    public int ScheduleNotification(string title, string text, long timeLeftSecond)
    {
        pending.Add(new(++lastId, title, text, DeviceInfo.Time.AddSeconds(timeLeftSecond)));
        if (showing is not { IsDone: false })
            showing = World.Current.Routines.Start(ShowWhatIsDue());
        return lastId;
    }

    public void CancelAll()
    {
        pending.Clear();
        showing?.Stop();
        showing = null;
    }

    /// <summary>Shows the last one to somebody who was away when it came. False when there was none.</summary>
    public bool ShowUnseen()
    {
        if (unseen == null)
            return false;
        Show(unseen);
        unseen = null;
        return true;
    }

    private static void Show(ScheduledNotification reminder) => PopupManager.Instance.CreateToast($"{reminder.Title}<br>{reminder.Text}");

    /// <summary>One at a time, until none is left.</summary>
    private IEnumerator ShowWhatIsDue()
    {
        while (pending.Count > 0)
        {
            if (GamePlayManager.instance == null && pending.Find(reminder => reminder.At <= DeviceInfo.Time) is { } due)
            {
                pending.Remove(due);
                unseen = due;
                World.Current.Get<Display>().WantsAttention = true;
                Show(due);
                yield return Wait.RealSeconds(ToastTime);
            }
            yield return Wait.RealSeconds(1);
        }
    }
}

public sealed record ScheduledNotification(int Id, string Title, string Text, DateTime At);
