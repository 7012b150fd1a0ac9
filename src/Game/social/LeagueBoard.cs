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
    private const int WantedAbove = 3;

    private readonly LeaderboardDataV2 league = save.leaderboardDataV2;
    private List<WSLeaderBoardItem> board = [];

    private float Best => save.bestScoreInWeek2;

    /// <param name="reply">Null when there is no answer: the week goes on, and the board is made from what is here.</param>
    public IEnumerator Build(WSLeagueLeaderboardV2Response? reply, Action finished)
    {
        yield return null;
        league.InitValueOfflineIfNeeded();
        if (!string.IsNullOrEmpty(reply?.leagueId))
            league.Follow(reply);
        league.PayPrize();
        league.LetRivalsFly();
        board = [.. (reply?.leaderboards ?? []).OrderByDescending(row => row.score).Select(Read).OfType<WSLeaderBoardItem>()];
        foreach (var own in board.Where(row => row.isMe))
            own.score = save.bestScoreInWeek2 = MathF.Max(own.score, Best);
        if (board.Count < Size)
        {
            var known = Known();
            yield return RemoveBanned(known);
            FillUp(known, Best);
        }
        Settle();
        finished();
    }

    /// <summary>After a flight: those whom this score meets, as far as they are known here. The player is still in the old place.</summary>
    public void Surround(float score)
    {
        FillUp(Known(), score);
        Settle();
    }

    private void Settle()
    {
        board = [.. board.OrderByDescending(row => row.score)];
        if (board.Count > Size)
            board.RemoveRange(0, board.Count - Size);
        PlaceThePlayer();
        for (int i = 0; i < board.Count; i++)
            board[i].rank = i + 1;
        (league.leaderboards, league.ownId) = (board, save.playerData.userId);
        ApplicationManager.enableSave = true;
    }

    private static WSLeaderBoardItem? Read(WSOfflineLeaderboardItemV2 row)
    {
        if (string.IsNullOrEmpty(row.team))
            return null;
        try
        {
            var pilot = GameJson.Read<WSLeaderBoardItem>(row.team);
            pilot!.score = row.score;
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
        [.. league.npcs.Concat(league.leaderboards.Where(row => !row.isMe && row.playerId != league.ownId && !LeaderboardDataV2.IsRival(row)))
            .OrderByDescending(row => row.score).DistinctBy(row => row.playerId)];

    private void FillUp(List<WSLeaderBoardItem> known, float score)
    {
        known.RemoveAll(row => board.Exists(other => other.playerId == row.playerId));
        if (known.Count == 0)
            return;
        int first = known.FindIndex(row => row.score <= score);
        if (first < 0)
            first = known.Count - 1;
        int next = first - 1;
        for (; next >= 0 && board.Count < Size; next--)
        {
            board.Add(known[next]);
            if (board.Count(row => row.score > score) >= WantedAbove)
            {
                next--;
                break;
            }
        }
        for (int below = first; below < known.Count && board.Count < Size; below++)
            board.Add(known[below]);
        for (; next >= 0 && board.Count < Size; next--)
            board.Add(known[next]);
    }

    /// <summary>Players who were banned since the last board do not come back.</summary>
    private static IEnumerator RemoveBanned(List<WSLeaderBoardItem> known)
    {
        foreach (var row in known.Where(static row => !LeaderboardDataV2.IsRival(row)).ToList())
        {
            bool isAnswered = false;
            WebserviceHelper.Instance.CheckBanUser("n/a", row.playerId, (isSuccess, _, reply) =>
            {
                isAnswered = true;
                if (isSuccess && reply is { player.ban: true })
                    known.Remove(row);
            });
            while (!isAnswered)
                yield return null;
        }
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
