using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Lets pages of the gallery and tools play on another day. The clocks go on from there.</summary>
public sealed class MovedClock
{
    private TimeSpan ahead;

    /// <summary>A moment of the server's zone; null for the present.</summary>
    public static void GoTo(DateTime? moment)
    {
        var moved = World.Current.Get<MovedClock>();
        var by = moment is { } then ? then - DateTimeHelper.Instance.ClockNow : -moved.ahead;
        if (by == TimeSpan.Zero)
            return;
        moved.ahead += by;
        var clock = World.Current.Clock;
        var (trusted, device) = (clock.Trusted, clock.Device);
        (clock.Trusted, clock.Device) = (() => trusted() + by, () => device() + by);
        // Whoever plays there has seen no later day.
        if (by < TimeSpan.Zero && DataManager.Instance is { } save)
            save.lastLogedInDate = DateTimeHelper.Instance.ClockNow.Date;
    }
}
