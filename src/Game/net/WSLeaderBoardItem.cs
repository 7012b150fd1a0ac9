namespace Cindertide.Game.Drovemark;

/// <summary>One row of a leaderboard.</summary>
public partial class WSLeaderBoardItem;
