namespace Cindertide.Game;

public partial class ApplicationManager
{
    /// <summary>Mails what the player reached in the ending season pass and did not take.</summary>
    public static void AddUnclaimedRewards()
    {
    }

    public static void RepopulateWeeklyMissionCache(Action onFinished)
    {
    }

    public static void ResetUISeasonPassPanel()
    {
    }
}
