using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Counts down to a moment of the server's clock, in a pause too, for as long as its owner is active. It follows a clock
/// that is moved. One rule for everything that waits: it is open as soon as now has reached its time.
/// </summary>
public sealed class Countdown
{
    private RoutineSlot counting;

    /// <summary>The moment whose end was told last.</summary>
    private DateTime ended;

    /// <param name="tick">Told the time left at once and then every second; zero when the moment has come.</param>
    /// <param name="over">
    /// Called once, a frame after the moment, when the new day has been set up. It may show everything anew and count again: an end that was told is
    /// not told twice.
    /// </param>
    public void Start(Component owner, DateTime end, Action<TimeSpan> tick, Action? over = null)
    {
        // Screens are filled before anybody sees them, and again when they appear.
        if (owner.Object.ActiveInScene)
            counting.Restart(owner, Count(end, tick, over));
    }

    public void Stop() => counting.Stop();

    /// <summary>Ends in the first frame in which the moment has come, which can change meanwhile.</summary>
    internal static IEnumerator To(Func<DateTime> end, Action<TimeSpan> tick)
    {
        long told = -1;
        while (end() - DateTimeHelper.Instance.GetTimeNow() is var left && left > TimeSpan.Zero)
        {
            // The last second still reads 1.
            long seconds = (left.Ticks + TimeSpan.TicksPerSecond - 1) / TimeSpan.TicksPerSecond;
            if (seconds != told)
                tick(TimeSpan.FromSeconds(told = seconds));
            yield return null;
        }
        tick(TimeSpan.Zero);
    }

    private IEnumerator Count(DateTime end, Action<TimeSpan> tick, Action? over)
    {
        bool isKnown = end == ended && end <= DateTimeHelper.Instance.GetTimeNow();
        yield return To(() => end, tick);
        if (isKnown)
            yield break;
        yield return null;
        ended = end;
        over?.Invoke();
    }
}
