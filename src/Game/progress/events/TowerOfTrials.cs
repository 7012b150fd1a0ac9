#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The tower of trials. It is made on the device.</summary>
public partial class DungeonEvent_04_Data : DungeonEventData, IDeals
{
    /// <summary>For each floor the bosses that were drawn for its stages.</summary>
    public List<List<int>> listRandomBossID = [];

    /// <summary>Keys that starting this tower over has taken.</summary>
    public int usedKeys;

    public void InitOfflineData() => (myType, eventId) = (Type.DungeonEvent_04, "TowerOfTrials");

    public int currentKey => Math.Max(GameInformation.instance.mapTowerOfTrialsInfo.maxKey - usedKeys, 0);

    /// <summary>Nobody pays for a tower that is not begun.</summary>
    public bool CanReset => currentKey > 0 && currentMap > 0;

    public override List<MapInfo> Table => GameInformation.instance.mapTowerOfTrialsInfo.listMapInfo;

    protected override List<PoolIdMapTowerOfTrialsInfo> Pools => GameInformation.instance.mapTowerOfTrialsInfo.poolIdInfo;

    /// <summary>The tower always stands; this is the time of its present floors.</summary>
    public override bool isStillActive => true;

    /// <summary>Other floors from the first one, for one of the keys.</summary>
    public Deal OtherTower => new("tower_reset")
    {
        Price = [new(ItemInfo.ItemID.diamond, GameInformation.instance.mapTowerOfTrialsInfo.diamondNeedToRefresh)],
        Changes = [new("Dungeons/TowerStartOver", () => currentKey, currentKey - 1)],
        Left = () => CanReset ? currentKey : 0,
        Mark = () =>
        {
            StartOver();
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
