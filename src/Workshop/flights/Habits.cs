namespace Cindertide.Workshop;

/// <summary>How often a player turns to each feature that is open.</summary>
internal sealed class Habits
{
    private const int DaysOfWeek = 7;

    /// <summary>Days since the last time.</summary>
    private readonly Dictionary<string, int> idle = [];

    /// <summary>Features that were open for a week, in which nobody used them, and the day on which the first such week ended.</summary>
    public SortedDictionary<string, int> LeftAlone { get; } = [];

    public int DaysSince(string feature) => idle.GetValueOrDefault(feature);

    public void Use(string feature) => idle[feature] = 0;

    /// <param name="open">Features that could be used today.</param>
    public void EndDay(int day, IEnumerable<string> open)
    {
        foreach (string feature in open.Distinct())
        {
            idle[feature] = idle.GetValueOrDefault(feature) + 1;
            if (idle[feature] > DaysOfWeek)
                LeftAlone.TryAdd(feature, day);
        }
    }
}
