namespace Cindertide.Game.Drovemark;

/// <summary>A better place on a board.</summary>
public class WSRankChanged
{
    public int rankMe;
    public WSLeaderBoardItem me;

    /// <summary>At most four, from the nearest down.</summary>
    public List<WSLeaderBoardItem> fourBelow = [];
}
