namespace Cindertide.Game;

/// <summary>An event whose maps can be left behind for new ones: each road takes a key, and diamonds unless it is free.</summary>
public abstract class RoadEventData : DungeonEventData
{
    /// <summary>Roads left behind. Maps are counted on through all of them.</summary>
    public int resetCount;

    /// <summary>Nobody has set out today.</summary>
    public bool FirstDailyBattle = true;

    /// <summary>The next road costs nothing.</summary>
    public bool canRefreshFree;

    /// <summary>Roads left at the lower price.</summary>
    public int timeRefreshDiscount = 1;

    /// <summary>When all keys come back. A new event has a whole time before it.</summary>
    public DateTime timeToRegainMaxKey = DateTime.MaxValue;

    protected RoadEventData() => currentKey = maxCurrentKey;

    protected RoadEventData(WSEventData description) : base(description) => currentKey = maxCurrentKey;

    public override int maxCurrentKey => 3;

    public override int TimeFor01Stamina => Design.timeFor1Stamina;

    public override List<MapInfo> Table => Design.listMapInfo;

    /// <summary>All maps are won.</summary>
    public bool IsClearAllMap => listMapId.Count > 0 && currentMap >= listMapId.Count;

    /// <summary>There is a key, or the next road takes none.</summary>
    public bool CanReset => currentKey > 0 || canRefreshFree;

    /// <summary>The road behind this one. Whoever is stuck can leave before all maps are won.</summary>
    public Deal NextRegion => new("region_reset", ReportId)
    {
        Price = canRefreshFree ? [] : [new(ItemInfo.ItemID.diamond, GetDiamondNeedToRefresh())],
        Keys = Math.Min(currentKey, 1),
        // The free one can come while the player thinks about the price.
        StandsOn = () => (canRefreshFree, GetDiamondNeedToRefresh()),
        Changes = [new("UI/ProceedToNextRegion", () => resetCount, resetCount + 1)],
        Left = () => isStillActive && CanReset ? 1 : 0,
        Next = () => timeToRegainMaxKey,
        Ends = timeToInActive,
        Mark = GoOn,
        Log = new(ReportId, "null", "next-region", "null"),
    };

    protected override List<PoolIdMapTowerOfTrialsInfo> Pools => Design.poolIdInfo;

    protected abstract MapEventModeInfo Design { get; }

    public int GetDiamondNeedToRefresh() => timeRefreshDiscount > 0 ? Design.diamondNeedToRefreshFirstTimeInDay : Design.diamondNeedToRefresh;

    public override void Prepare()
    {
        base.Prepare();
        RecalculateEventKey();
        ReCaculateStamina();
    }

    /// <summary>All keys come back at once, with a free road and the lower price.</summary>
    public override void RecalculateEventKey()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        var end = now.AddSeconds(Design.timeForMaxKey);
        // Too far ahead: a new event, or the clock was wrong.
        if (timeToRegainMaxKey > end)
            timeToRegainMaxKey = end;
        else if (timeToRegainMaxKey < now)
            (currentKey, canRefreshFree, timeRefreshDiscount, timeToRegainMaxKey) = (maxCurrentKey, true, 1, end);
    }

    public override void ResetOnNewDay()
    {
        base.ResetOnNewDay();
        FirstDailyBattle = true;
    }

    private void GoOn()
    {
        ApplicationManager.LogEvent("event_reset_levels", ("event_id", ReportId), ("price", canRefreshFree ? 0 : GetDiamondNeedToRefresh()));
        if (!canRefreshFree)
            timeRefreshDiscount = Math.Max(timeRefreshDiscount - 1, 0);
        canRefreshFree = false;
        currentKey = Math.Max(currentKey - 1, 0);
        resetCount++;
        DrawMaps();
    }
}
