namespace Cindertide.Game;

/// <summary>What the player's purchases brought, and which thresholds were reported.</summary>
public class PersonalizedData
{
    /// <summary>In US dollars.</summary>
    public double revenueGenerated;

    public List<string> accumulatedHistory = [];
}
