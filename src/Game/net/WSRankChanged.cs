using System.Text.Json.Serialization;

namespace Cindertide.Game.Drovemark;

/// <summary>A better place on a board.</summary>
public class WSRankChanged
{
    public int rankMe;

    /// <summary>Where the player has last seen himself; 0 without a board.</summary>
    public int rankBefore;

    /// <summary>How many the new score has left behind.</summary>
    public int passed;

    public WSLeaderBoardItem me;

    /// <summary>At most four, from the nearest down.</summary>
    public List<WSLeaderBoardItem> fourBelow = [];

    /// <summary>Who is to be passed next; null at the top.</summary>
    public WSLeaderBoardItem? above;

    /// <summary>A board shows those around the player: among better pilots the number of the place can stay the same.</summary>
    [JsonIgnore] public bool HasBetterNumber => rankMe < rankBefore;
}
