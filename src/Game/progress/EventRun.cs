#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

// The maps that the battles of an event lead through. They are drawn for each player from the pools of the event's table.
public partial class DungeonEventData
{
    /// <summary>The place of the next map; as many as there are maps when all are cleared.</summary>
    public int currentMap;

    /// <summary>Places in the event's table of maps.</summary>
    public List<int> listMapId = [];

    /// <summary>Of the current map.</summary>
    public float highScore;

    // Battles begun and lost, for each map of the run.
    public List<int> _listPlayIndex = [], _listLoseIndex = [];

    /// <summary>The map that the next battle plays, and its place.</summary>
    [NotSaved] public MapInfo mapInfoSelected;

    [NotSaved] public int placeSelected;

    /// <summary>Of that map among all that a run can have; -1 for one from elsewhere.</summary>
    public int Floor => Table.IndexOf(mapInfoSelected);

    /// <summary>All maps that a run can have.</summary>
    public virtual List<MapInfo> Table => [];

    protected virtual List<PoolIdMapTowerOfTrialsInfo> Pools => [];

    public MapInfo MapAt(int place) => place >= 0 && place < listMapId.Count ? Table.ElementAtOrDefault(listMapId[place]) : null;

    /// <summary>What the current map gives for its first victory.</summary>
    public virtual List<WSRewardData> currentRewards => MapAt(currentMap)?.GetRewards() ?? [];

    public int GetPlayIndexAt(int map) => _listPlayIndex.ElementAtOrDefault(map);

    public int GetLoseIndexAt(int map) => _listLoseIndex.ElementAtOrDefault(map);

    public void IncreasePlayIndex(int map) => Raise(_listPlayIndex, map);

    public void IncreaseLoseIndex(int map) => Raise(_listLoseIndex, map);

    /// <summary>Before anybody looks at the maps: they are drawn when there are none.</summary>
    public virtual void Prepare()
    {
        if (listMapId.Count == 0)
            DrawMaps();
    }

    /// <summary>A new run from its first map.</summary>
    public virtual void DrawMaps()
    {
        listMapId = [.. Pools.Where(pool => pool.mapId.Count > 0).Select(pool => World.Current.Random.Pick(pool.mapId))];
        (currentMap, highScore) = (0, 0);
        _listPlayIndex = [.. listMapId.Select(_ => 0)];
        _listLoseIndex = [.. _listPlayIndex];
    }

    /// <summary>The map is won.</summary>
    public virtual void MoveOn()
    {
        if (currentMap >= listMapId.Count)
            return;
        currentMap++;
        highScore = 0;
    }

    /// <summary>Names the map of the next battle; false when there is none left.</summary>
    public virtual bool Choose(int map)
    {
        Prepare();
        (mapInfoSelected, placeSelected) = (MapAt(map), map);
        return mapInfoSelected != null;
    }

    private static void Raise(List<int> counts, int map)
    {
        if (map >= 0 && map < counts.Count)
            counts[map]++;
    }
}

public partial class DungeonEvent_04_Data
{
    /// <summary>For each floor the bosses that were drawn for its stages.</summary>
    public List<List<int>> listRandomBossID = [];

    /// <summary>Keys that starting this tower over has taken.</summary>
    public int usedKeys;

    public int currentKey => Math.Max(GameInformation.instance.mapTowerOfTrialsInfo.maxKey - usedKeys, 0);

    /// <summary>Nobody pays for a tower that is not begun.</summary>
    public bool CanReset => currentKey > 0 && currentMap > 0;

    public override List<MapInfo> Table => GameInformation.instance.mapTowerOfTrialsInfo.listMapInfo;

    protected override List<PoolIdMapTowerOfTrialsInfo> Pools => GameInformation.instance.mapTowerOfTrialsInfo.poolIdInfo;

    /// <summary>The tower always stands; this is the time of its present floors.</summary>
    public override bool isStillActive => true;

    /// <summary>Each tower stands for a week.</summary>
    public override void Prepare()
    {
        if (listMapId.Count == 0 || DateTimeHelper.Instance.GetTimeNow() >= timeToInActive)
            DrawMaps();
    }

    public override void DrawMaps()
    {
        base.DrawMaps();
        timeToInActive = DateTimeHelper.Instance.GetTimeNow().Date.AddSeconds(GameInformation.instance.mapTowerOfTrialsInfo.timeForMaxKey);
        usedKeys = 0;
        listRandomBossID = [.. listMapId.Select(id =>
        {
            Table[id].mapDetail.RandomBoss();
            return Table[id].mapDetail.listStagesInfo.ConvertAll(stage => stage.randomBossID);
        })];
    }

    /// <summary>Other floors, from the first one, for as long as the tower still stands.</summary>
    private void StartOver()
    {
        var (end, keys) = (timeToInActive, usedKeys);
        DrawMaps();
        (timeToInActive, usedKeys) = (end, keys + 1);
    }

    /// <summary>The last floor counts as an achievement.</summary>
    public override void MoveOn()
    {
        if (currentMap == listMapId.Count - 1)
            DataManager.Instance.achievementData.AddValueToAchievement(AchievementValueType.ClearToT, 1);
        base.MoveOn();
    }

    public override bool Choose(int map)
    {
        if (!base.Choose(map))
            return false;
        mapInfoSelected.mapDetail.SetRandomBoss(listRandomBossID.ElementAtOrDefault(map));
        return true;
    }
}

public partial class DungeonEvent_SubmarineVolcano_Data
{
    /// <summary>From here on a map can have another one beside it.</summary>
    private const int firstWithExtra = 2;

    /// <summary>The maps beside the road that are won.</summary>
    public List<bool> listExtraStatusPassed = [];

    /// <summary>For each map the one beside it, a place in the event's table; -1 for none.</summary>
    public List<int> listExtraMapId = [];

    /// <summary>Which of the ways leads through this region.</summary>
    public int mapLayout;

    private static MapSubmarineVolcanoInfo Region => GameInformation.instance.mapSubmarineVolcanoInfo;

    protected override MapEventModeInfo Info => Region;

    /// <summary>As players count the maps, from 1 through all regions.</summary>
    public int NumberOf(int map) => resetCount * listMapId.Count + map + 1;

    public bool CanPlayExtra(int map) => ExtraAt(map) != null && map < currentMap && !listExtraStatusPassed[map];

    /// <summary>Null for a map that stands alone.</summary>
    public MapInfo ExtraAt(int map) => map >= 0 && map < listExtraMapId.Count ? Region.listExtraMapInfo.ElementAtOrDefault(listExtraMapId[map]) : null;

    public override List<WSRewardData> currentRewards =>
        GameSetting.ParentOfExtraSubmarineMapId is >= 0 and var parent ? ExtraAt(parent)?.GetRewards() ?? [] : base.currentRewards;

    public override void DrawMaps()
    {
        base.DrawMaps();
        var random = World.Current.Random;
        mapLayout = random.Range(0, Region.mapLayout.Count);
        int parent = random.Range(firstWithExtra, listMapId.Count);
        listExtraMapId = [.. listMapId.Select((_, place) => place == parent ? random.Pick(Region.poolExtraIdInfo[place].mapId) : -1)];
        listExtraStatusPassed = [.. listMapId.Select(_ => false)];
    }

    /// <summary>The map beside the chosen one, when the player has picked that.</summary>
    public override bool Choose(int map)
    {
        if (!base.Choose(map))
            return false;
        if (GameSetting.ParentOfExtraSubmarineMapId == map && CanPlayExtra(map))
            mapInfoSelected = ExtraAt(map);
        else
            GameSetting.ParentOfExtraSubmarineMapId = -1;
        return true;
    }

    public override void MoveOn()
    {
        int extra = GameSetting.ParentOfExtraSubmarineMapId;
        if (extra == -1)
            base.MoveOn();
        else if (extra >= 0 && extra < listExtraStatusPassed.Count)
            listExtraStatusPassed[extra] = true;
        GameSetting.ParentOfExtraSubmarineMapId = -1;
    }
}

public partial class EventExpeditionData
{
    protected override MapEventModeInfo Info => GameInformation.instance.mapExpeditionInfo;

    /// <summary>Nothing of the way before counts on it.</summary>
    public override void DrawMaps()
    {
        base.DrawMaps();
        listStarData = [.. listMapId.Select(_ => new ExpeditionStarData())];
        claimedChestIndex = [];
        MapResumeData = null;
        DataHelper.ResetNodeStatus(this);
    }

    public override bool Choose(int map)
    {
        if (!base.Choose(map))
            return false;
        GameSetting.CurrentMapExpedition = map;
        return true;
    }
}
