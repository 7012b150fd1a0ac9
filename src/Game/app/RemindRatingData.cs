namespace Cindertide.Game;

/// <summary>
/// Whether and when to ask the player for a rating: after a new story stage or a few high scores, until they have rated
/// or declined once.
/// </summary>
public class RemindRatingData
{
    private const int UsualHighScores = 3;

    public int maxTimeGetHighScoreInEndLessMode = UsualHighScores;
    public int timeGetHighScore;
    public bool remindAgain = true;

    /// <summary>At the next chance, whatever the count.</summary>
    public bool forcedRemind;

    public void AddTimeGetHighScoreInEndLessMode()
    {
        if (remindAgain)
            timeGetHighScore = Math.Min(timeGetHighScore + 1, maxTimeGetHighScoreInEndLessMode);
    }

    /// <summary>The home screen asks this while it shows its home tab.</summary>
    public bool CanShowPopupRemindRating() =>
        remindAgain && (forcedRemind || timeGetHighScore >= maxTimeGetHighScoreInEndLessMode)
        && DataManager.Instance.didFinishedTutorial && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Rating);

    /// <summary>Never asks again.</summary>
    public void RateNow() => remindAgain = false;

    /// <summary>Begins to count anew.</summary>
    public void RateLater()
    {
        forcedRemind = false;
        maxTimeGetHighScoreInEndLessMode = UsualHighScores;
        timeGetHighScore = 0;
    }
}
