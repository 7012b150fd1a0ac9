namespace Cindertide.Game;

/// <summary>Whether and when to ask the player for a rating.</summary>
public class RemindRatingData
{
    public int maxTimeGetHighScoreInEndLessMode;
    public int timeGetHighScore;
    public bool remindAgain;
    public bool forcedRemind;
}
