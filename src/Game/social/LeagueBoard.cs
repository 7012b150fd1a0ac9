#nullable disable
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Puts the board of a league together: the players whom the service names, then those of the board before and the
/// rivals of this device, as near to the player's score as there are any.
/// </summary>
internal sealed class LeagueBoard(DataManager save)
{
    public const int Size = 16;

    /// <summary>Who stands above the player when the board is filled up.</summary>
    private const int wantedAbove = 3;

    private readonly LeaderboardDataV2 league = save.leaderboardDataV2;
    private List<WSLeaderBoardItem> board = [];

    private float Best => save.bestScoreInWeek2;

    /// <param name="reply">Null when there is no answer: the week goes on, and the board is made from what is here.</param>
    public IEnumerator Build(WSLeagueLeaderboardV2Response reply, Action finished)
    {
        yield return null;
        league.InitValueOfflineIfNeeded();
        if (!string.IsNullOrEmpty(reply?.leagueId))
            league.Follow(reply);
        league.PayPrize();
        league.LetRivalsFly();
        board = [.. (reply?.leaderboards ?? []).OrderByDescending(row => row.score).Select(Read).Where(row => row != null)];
        foreach (var own in board.Where(row => row.isMe))
            own.score = save.bestScoreInWeek2 = MathF.Max(own.score, Best);
        if (board.Count < Size)
            yield return FillUp(Known());
        board = [.. board.OrderByDescending(row => row.score)];
        if (board.Count > Size)
            board.RemoveRange(0, board.Count - Size);
        PlaceThePlayer();
        for (int i = 0; i < board.Count; i++)
            board[i].rank = i + 1;
        (league.leaderboards, league.ownId) = (board, save.playerData.userId);
        ApplicationManager.enableSave = true;
        finished();
    }

    private static WSLeaderBoardItem Read(WSOfflineLeaderboardItemV2 row)
    {
        if (string.IsNullOrEmpty(row.team))
            return null;
        try
        {
            var pilot = GameJson.Read<WSLeaderBoardItem>(row.team);
            pilot.score = row.score;
            return pilot;
        }
        catch (Exception error)
        {
            World.Current.Log.Error("A row of the league cannot be read", error);
            return null;
        }
    }

    /// <summary>Other players of the last board and the rivals, the best first. Rivals have moved on since the last board.</summary>
    private List<WSLeaderBoardItem> Known() =>
        [.. league.npcs.Concat(league.leaderboards.Where(row => !row.isMe && row.playerId != league.ownId && !LeaderboardDataV2.IsRival(row))).OrderByDescending(row => row.score).DistinctBy(row => row.playerId)];

    private IEnumerator FillUp(List<WSLeaderBoardItem> known)
    {
        known.RemoveAll(row => board.Exists(other => other.playerId == row.playerId));
        if (known.Count == 0)
            yield break;
        int first = known.FindIndex(row => row.score <= Best);
        if (first < 0)
            first = known.Count - 1;
        int next = first - 1;
        for (; next >= 0 && board.Count < Size; next--)
        {
            yield return AddAllowed(known[next]);
            if (board.Count(row => row.score > Best) >= wantedAbove)
            {
                next--;
                break;
            }
        }
        for (int below = first; below < known.Count && board.Count < Size; below++)
            yield return AddAllowed(known[below]);
        for (; next >= 0 && board.Count < Size; next--)
            yield return AddAllowed(known[next]);
    }

    /// <summary>Players who were banned since the last board do not come back.</summary>
    private IEnumerator AddAllowed(WSLeaderBoardItem row)
    {
        bool isAnswered = LeaderboardDataV2.IsRival(row), isBanned = false;
        if (!isAnswered)
        {
            WebserviceHelper.Instance.CheckBanUser("n/a", row.playerId, (isSuccess, _, reply) =>
            {
                isAnswered = true;
                isBanned = isSuccess && reply.player is { ban: true };
            });
        }
        while (!isAnswered)
            yield return null;
        if (!isBanned)
            board.Add(row);
    }

    private void PlaceThePlayer()
    {
        var own = board.Find(row => row.isMe);
        if (own == null)
        {
            own = WSLeaderBoardItem.OfPlayer(Best);
            int place = board.FindIndex(row => row.score < Best);
            board.Insert(place < 0 ? board.Count : place, own);
        }
        own.score = Best;
    }
}
