namespace Cindertide.Game;

/// <summary>An event whose maps can be left behind for new ones, for diamonds.</summary>
public abstract class RoadEventData : DungeonEventData
{
    /// <summary>Roads left behind. Maps are counted on through all of them.</summary>
    public int resetCount;

    /// <summary>Nobody has set out today.</summary>
    public bool FirstDailyBattle = true;

    protected RoadEventData() { }

    protected RoadEventData(WSEventData description) : base(description) { }

    public override List<MapInfo> Table => Design.listMapInfo;

    protected override List<PoolIdMapTowerOfTrialsInfo> Pools => Design.poolIdInfo;

    protected abstract MapEventModeInfo Design { get; }

    private string Counter => $"new-road.{myType}";

    /// <summary>The first one of a day costs less.</summary>
    public int GetDiamondNeedToRefresh() => DataManager.Instance.dayCounts[Counter] == 0 ? Design.diamondNeedToRefreshFirstTimeInDay : Design.diamondNeedToRefresh;

    /// <summary>The player has paid for it.</summary>
    public void GoOn()
    {
        ApplicationManager.LogEvent("event_reset_levels", ("event_id", ReportId), ("price", GetDiamondNeedToRefresh()));
        resetCount++;
        DataManager.Instance.dayCounts[Counter]++;
        DrawMaps();
    }

    public override void ResetOnNewDay()
    {
        base.ResetOnNewDay();
        FirstDailyBattle = true;
    }
}
