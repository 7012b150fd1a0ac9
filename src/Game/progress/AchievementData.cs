namespace Cindertide.Game;

/// <summary>
/// The player's achievements, and the one door through which everything reports progress to them. There are none yet: what
/// is reported counts for nothing.
/// </summary>
public partial class AchievementData
{
    public void AddValueToAchievement(AchievementValueType type, int value)
    {
    }

    public void SetValueToAchievement(AchievementValueType type, int value, bool forceUpdate = false)
    {
    }

    /// <summary>Counts the ships by their stars anew.</summary>
    public void ValidateDataForMount()
    {
    }

    public void ValidateData()
    {
    }
}
