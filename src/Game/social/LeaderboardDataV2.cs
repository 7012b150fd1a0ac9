namespace Cindertide.Game;

public partial class LeaderboardDataV2
{
    public List<WSLeaderBoardItem> leaderboards = [];
}
