namespace Cindertide.Game;

/// <summary>Fuel, air, keys: what comes back one by one, each a fixed time after the one before, however long the game was away.</summary>
public static class Regain
{
    private const int SecondsOfDay = 86400;

    /// <summary>
    /// Adds what is due. What lies above the maximum stays. A day brings a full store and what grows in its hours: a clock that goes back
    /// and forth passes some of them again.
    /// </summary>
    /// <param name="name">Under which the day counts it.</param>
    /// <param name="next">When the next one comes. <paramref name="never"/> stands for none on its way.</param>
    /// <param name="seconds">From one to the next; below 1 nothing comes by itself.</param>
    public static void Update(ref int points, int max, ref DateTime next, int seconds, DateTime never, string name)
    {
        // A save that is only looked at has no day yet.
        var counts = DataManager.Instance?.dayCounts;
        var now = DateTimeHelper.Instance.GetTimeNow();
        while (points < max && seconds > 0)
        {
            // A time too far ahead comes from a clock that was wrong.
            if (next == never || next > now.AddSeconds(seconds))
            {
                next = now.AddSeconds(seconds);
                return;
            }
            if (now <= next || counts?[name] >= max + SecondsOfDay / seconds)
                return;
            if (counts != null)
                counts[name]++;
            points++;
            next = next.AddSeconds(seconds);
        }
        next = never;
    }
}
