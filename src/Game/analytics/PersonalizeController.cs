using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a player has brought in, in US dollars, and the marks that were passed. Nothing here costs money: only a store or adverts that pay call it.</summary>
public static class PersonalizeController
{
    /// <summary>Ascending. Each is told once, in the save as on the device.</summary>
    private static readonly (float Dollars, string Name)[] marks =
    [
        (0.1f, "0p1"), (0.2f, "0p2"), (0.3f, "0p3"), (0.4f, "0p4"), (0.5f, "0p5"), (0.6f, "0p6"), (0.7f, "0p7"), (0.8f, "0p8"), (0.9f, "0p9"),
        (1, "1"), (1.5f, "1p5"), (2, "2"), (3, "3"), (4, "4"), (5, "5"),
    ];

    public static void TrackRevenue(double dollars, string source)
    {
        World.Current.Log.Info(FormattableString.Invariant($"[Personalize] TrackRevenue: src:{source} - usd:{dollars}"));
        ApplicationManager.LogEvent("revenue_generated", ("currency", "USD"), ("value", dollars));
        var data = DataManager.Instance.PersonalizedData;
        data.revenueGenerated += dollars;
        foreach (var (mark, name) in marks)
        {
            string reached = "revenue_accumulated_" + name;
            if (mark > data.revenueGenerated || data.accumulatedHistory.Contains(reached))
                continue;
            data.accumulatedHistory.Add(reached);
            ApplicationManager.LogEventOnce(reached);
        }
    }
}
