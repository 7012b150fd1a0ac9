namespace Cindertide.Game;

/// <summary>In a battle against time: the seconds that are left, and how far the score is on its way from star to star.</summary>
public sealed class DiveProgress : HudPart
{
    private const string ClockForm = @"m\:ss";

    private UITimer timer;
    private UIProgressBarMilestone marks;

    /// <summary>The bar of a boss comes below it.</summary>
    private float height = 104;

    public void Begin(GamePlayManager battle, float seconds, List<float> scores)
    {
        Object.Active = true;
        if (battle.bossHealthBar?.Object.Frame is { } boss)
            boss.Y -= height;
        Hide(true);
        Show();
        marks.Install(scores);
        // The last star ends the dive.
        marks.OnReachEndPoint = () => battle.SetUpEndGame(true);
        marks.SetProgress(battle.collectionInfo.score);
        battle.collectionInfo.OnScoreChangeCallback = marks.SetProgress;
        timer.ShowCountdown(seconds, ClockForm);
        battle.EndingCallBack += timer.Stop;
    }
}
