using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Countdowns to the server's turns for one screen. They outlive the screen's objects, so the screen stops them when it
/// closes.
/// </summary>
public sealed class ClockTickHelper
{
    public Action<TimeSpan> OnTickToNewDay;
    public Action OnReachedNewDay;
    public Action<TimeSpan> OnTickToNewWeek;
    public Action OnReachedNewWeek;
    public Action<TimeSpan> OnTickToNewMonth;
    public Action OnReachedNewMonth;

    private Routine day;
    private Routine week;
    private Routine month;

    public void StartTickToNewDay() =>
        Restart(ref day, DateTimeHelper.Instance.CalculateNextDay, left => OnTickToNewDay?.Invoke(left), () => OnReachedNewDay?.Invoke());

    public void StopTickToNewDay() => day?.Stop();

    public void StartTickToNewWeek() =>
        Restart(ref week, DateTimeHelper.Instance.CalculateNextWeek, left => OnTickToNewWeek?.Invoke(left), () => OnReachedNewWeek?.Invoke());

    public void StopTickToNewWeek() => week?.Stop();

    public void StartTickToMonth() =>
        Restart(ref month, DateTimeHelper.Instance.CalculateNextMonth, left => OnTickToNewMonth?.Invoke(left), () => OnReachedNewMonth?.Invoke());

    public void StopTickToNewMonth() => month?.Stop();

    private static void Restart(ref Routine running, Func<DateTime> nextTurn, Action<TimeSpan> tick, Action reached)
    {
        running?.Stop();
        running = World.Current.Routines.Start(ServerTurn.Follow(nextTurn, tick, reached));
    }
}

internal static class ServerTurn
{
    /// <summary>Tells the time left every second of real time, and each turn once. Never ends by itself.</summary>
    public static IEnumerator Follow(Func<DateTime> nextTurn, Action<TimeSpan> tick, Action reached)
    {
        var turn = nextTurn();
        while (true)
        {
            yield return Countdown.To(NextTurn, left => Tell(() => tick(left)));
            Tell(reached);
            // The next one can be near: a machine that has slept for days wakes up at any moment.
            turn = nextTurn();
            yield return Wait.RealSeconds(1);
        }

        // A clock that was set back reaches an earlier turn first.
        DateTime NextTurn() => nextTurn() is var earlier && earlier < turn ? turn = earlier : turn;
    }

    /// <summary>A listener that fails must not stop the clock.</summary>
    private static void Tell(Action listeners)
    {
        try
        {
            listeners();
        }
        catch (Exception error)
        {
            World.Current.Log.Error("A listener of the server clock failed", error);
        }
    }
}
