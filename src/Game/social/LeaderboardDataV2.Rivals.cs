namespace Cindertide.Game;

public partial class LeaderboardDataV2
{
    private const string rival = "NPC";

    /// <summary>The week's best flight has reached a higher league than the player was told of.</summary>
    public static bool IsLeagueUp() =>
        SeasonV2PrizeInfos.Instance.Reached(DataManager.Instance.bestScoreInWeek2) is { } reached && DataManager.Instance.leaderboardDataV2.currentLeagueRank < reached.id;

    /// <summary>Made on this device.</summary>
    public static bool IsRival(WSLeaderBoardItem row) => row.playerId.StartsWith(rival, StringComparison.Ordinal);
}
