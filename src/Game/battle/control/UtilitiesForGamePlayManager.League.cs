namespace Cindertide.Game;

public static partial class UtilitiesForGamePlayManager
{
    private const int ShownBelow = 4;

    /// <summary>What a new score does to the player's place; null when it is no better. Who had the same score first stays in front. The board itself is not changed.</summary>
    public static WSRankChanged? GenerateRankChanged(IEnumerable<WSLeaderBoardItem> leaderboard, float score)
    {
        var rows = leaderboard.Select(row => row.Clone()).ToList();
        if (rows.Find(row => row.isMe) is not { } me)
            return null;
        rows.Remove(me);
        me.score = score;
        int place = rows.FindIndex(row => row.score < score);
        if (place < 0)
            place = rows.Count;
        if (place + 1 >= me.rank)
            return null;
        int before = me.rank;
        me.rank = place + 1;
        return new()
        {
            rankMe = me.rank, rankBefore = before, passed = before - me.rank, me = me, fourBelow = [.. rows.Skip(place).Take(ShownBelow)], above = rows.ElementAtOrDefault(place - 1),
        };
    }
}
