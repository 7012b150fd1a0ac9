namespace Cindertide.Game;

/// <summary>The tower of trials. It is made on the device.</summary>
public partial class DungeonEvent_04_Data : DungeonEventData, IDeals
{
    /// <summary>For each floor the bosses that were drawn for its stages.</summary>
    public List<List<int>> listRandomBossID = [];

    public void InitOfflineData() => (myType, eventId) = (Type.DungeonEvent_04, "TowerOfTrials");

    [NotSaved] private bool hasBosses;

    private static MapTowerOfTrialsInfo Design => GameInformation.instance.mapTowerOfTrialsInfo;

    public override int maxCurrentKey => Design.maxKey;

    /// <summary>Nobody pays for a tower that is not begun.</summary>
    public bool CanReset => currentKey > 0 && currentMap > 0;

    public override List<MapInfo> Table => Design.listMapInfo;

    protected override List<PoolIdMapTowerOfTrialsInfo> Pools => Design.poolIdInfo;

    /// <summary>The tower always stands; this is the time of its present floors.</summary>
    public override bool isStillActive => true;

    /// <summary>Other floors from the first one, for one of the keys.</summary>
    public Deal OtherTower => new("tower_reset")
    {
        Price = [new(ItemInfo.ItemID.diamond, Design.diamondNeedToRefresh)],
        Keys = 1,
        Changes = [new("Dungeons/TowerStartOver", () => currentKey, currentKey - 1)],
        // The next one is there for nothing.
        Left = () => CanReset && DateTimeHelper.Instance.GetTimeNow() < timeToInActive ? currentKey : 0,
        Mark = () =>
        {
            currentKey--;
            DrawMaps();
            DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.ResetTowerTrialByDiamond, 1);
        },
        Log = new("tower-of-trial", "null", "reset", "null"),
    };

    static IEnumerable<Deal> IDeals.All() => [DataManager.Instance.dungeonTowerOfTrialsData.OtherTower];

    static void IDeals.Prepare()
    {
        var tower = DataManager.Instance.dungeonTowerOfTrialsData;
        tower.Prepare();
        tower.MoveOn();
    }

    public override void Prepare()
    {
        RecalculateEventKey();
        if (hasBosses)
            return;
        base.Prepare();
        if (Enumerable.Range(0, listMapId.Count).Any(floor => !MapAt(floor)!.mapDetail.HasBosses(listRandomBossID.ElementAtOrDefault(floor))))
            DrawBosses();
        // The maps are there for whoever plays; who guards them is this player's.
        hasBosses = true;
        for (int floor = 0; floor < listMapId.Count; floor++)
            MapAt(floor)?.MeetBosses(listRandomBossID.ElementAtOrDefault(floor));
    }

    /// <summary>Each tower stands for a week. With the next one all keys come back.</summary>
    public override void RecalculateEventKey()
    {
        var now = DateTimeHelper.Instance.GetTimeNow();
        var end = now.Date.AddSeconds(Design.timeForMaxKey);
        if (listMapId.Count > 0 && now < timeToInActive && featureVersion >= Design.featureVersion)
        {
            // Too far ahead: the clock was wrong. The tower stays, so that none comes twice.
            if (timeToInActive > end)
                timeToInActive = end;
            return;
        }
        DrawMaps();
        (currentKey, timeToInActive, featureVersion) = (maxCurrentKey, end, Design.featureVersion);
    }

    public override void DrawMaps()
    {
        base.DrawMaps();
        DrawBosses();
        hasBosses = false;
    }

    public override bool Choose(int map)
    {
        if (!base.Choose(map))
            return false;
        mapInfoSelected!.MeetBosses(listRandomBossID.ElementAtOrDefault(map));
        return true;
    }

    private void DrawBosses() => listRandomBossID = [.. listMapId.Select(id =>
    {
        Table[id].mapDetail.RandomBoss();
        return Table[id].mapDetail.listStagesInfo.ConvertAll(stage => stage.randomBossID);
    })];
}
