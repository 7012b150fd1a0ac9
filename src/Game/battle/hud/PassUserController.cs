using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The next player of the board whom this battle's score can pass. The lowest comes first; who is passed leaves.</summary>
public sealed class PassUserController : HudPart
{
    private const float TimeToLeave = 0.25f;

    public Text txtName;
    public Text txtScore;
    public Image imgAvatar;

    private RoutineSlot showing;
    private float lastSeen;

    /// <summary>Still above the player, from the highest score down.</summary>
    public List<WSLeaderBoardItem> needToPassPlayers { get; private set; } = [];

    public WSLeaderBoardItem? currentNeedToPassPlayer { get; private set; }

    /// <summary>Of the board, who stands above the player; everybody where the player has no place yet.</summary>
    public void Begin(List<WSLeaderBoardItem>? board) => needToPassPlayers =
    [
        .. (board ?? []).TakeWhile(row => !row.isMe).OrderByDescending(row => row.score).ThenByDescending(row => row.updatedAtTime).DistinctBy(row => row.playerId),
    ];

    public void ScoreRose(float score)
    {
        if (score <= lastSeen)
            return;
        lastSeen = score;
        if (currentNeedToPassPlayer != null && score < currentNeedToPassPlayer.score || currentNeedToPassPlayer == null && needToPassPlayers.Count == 0)
            return;
        LookForNext(score);
    }

    protected override void OnStarted() => Hide(true);

    protected override void OnFrame()
    {
        if (GamePlayManager.instance is { IsEnding: false, collectionInfo: var tally })
            ScoreRose(tally.score);
    }

    private void LookForNext(float score)
    {
        needToPassPlayers.RemoveAll(row => row.score <= score);
        currentNeedToPassPlayer = needToPassPlayers.LastOrDefault();
        if (currentNeedToPassPlayer != null)
            needToPassPlayers.RemoveAt(needToPassPlayers.Count - 1);
        showing.Restart(this, Change());
    }

    private IEnumerator Change()
    {
        if (IsShown)
        {
            Hide();
            yield return Wait.Seconds(TimeToLeave);
        }
        if (currentNeedToPassPlayer is not { } rival)
            yield break;
        txtName.Content = LeagueRow.NameOf(rival);
        txtScore.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Pass"), ShortScore(rival.score));
        imgAvatar.ShowFace(rival.AvatarToGet);
        Show();
    }

    private static string ShortScore(float score)
    {
        Span<char> letters = stackalloc char[AbbrevationUtility.LongestNumber];
        return new(letters[..AbbrevationUtility.ShortScore(score, letters)]);
    }
}
