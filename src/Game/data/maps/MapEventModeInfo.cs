using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The maps and rules of a timed event with battles of its own. Times are in seconds.</summary>
public abstract class MapEventModeInfo : DataAsset
{
    /// <summary>For the first visit.</summary>
    public int firstAddStamina;

    // Videos a day.
    public int maxAdsEarnEnergy, maxAdsEarnEventPackPerDay, maxAdsDoubleMedalPerDay;

    public int energyReceivePerAd;

    /// <summary>Made from the story's maps where the table has none.</summary>
    public List<MapInfo> listMapInfo = [];

    /// <summary>For each place of the way the maps that it can be.</summary>
    public List<PoolIdMapTowerOfTrialsInfo> poolIdInfo = [];

    public string nameTerm = "", descriptionTerm = "";

    public int timeForMaxKey = 604800;
    public int timeRefreshMission = 86400;
    public int diamondNeedToRefresh = 50, diamondNeedToRefreshFirstTimeInDay = 50;
    public int maxRevive = 2;
    public List<int> diamondForRevive = [];

    public int maxStamina = 10, maxStaminaIncreasePerLevel = 1;
    public int timeFor1Stamina;
    public int staminaCost = 1;

    public EventSubmarineVolcanoPackInfo eventPackInfo = new();
    public DailyShopInfo listRewardExchangeInfo = new();
    public TradedShips tradedShips = new();

    /// <summary>As long as the program runs. What the operators leave out stays.</summary>
    public void Take(FireBase_MetaEvent_SubmarineVolcano_Value settings)
    {
        if (settings.eventPackInfo.levels.Count > 0)
            eventPackInfo = settings.eventPackInfo;
        (maxAdsEarnEnergy, maxAdsEarnEventPackPerDay, maxAdsDoubleMedalPerDay) =
            (Or(settings.maxAdsEarnEnergy, maxAdsEarnEnergy), Or(settings.maxAdsEarnEventPackPerDay, maxAdsEarnEventPackPerDay), Or(settings.maxAdsDoubleMedalPerDay, maxAdsDoubleMedalPerDay));
        (energyReceivePerAd, firstAddStamina) = (Or(settings.energyReceivePerAd, energyReceivePerAd), Or(settings.firstAddStamina, firstAddStamina));

        static int Or(int set, int own) => set > 0 ? set : own;
    }

    public string myName => Terms.Get(nameTerm);

    public string myDescription => Terms.Get(descriptionTerm);
}

/// <summary>The volcano under the sea: five maps lead through each region, and one of the later ones has another beside it.</summary>
public class MapSubmarineVolcanoInfo : MapEventModeInfo
{
    public const string PATH_FILE = "DataObject/MapSetting/SubmarineVolcano/MapSubmarineVolcanoInfo";

    private const int MissionsInPool = 3;

    public List<MapInfo> listExtraMapInfo = [];
    public List<PoolIdMapTowerOfTrialsInfo> poolExtraIdInfo = [];

    /// <summary>Packs of tokens a day.</summary>
    public int maxFreeTokenPerday = 1, maxAdsTokenPerDay = 9;

    /// <summary>For each region that there can be, the columns of its maps and of the way on, from below.</summary>
    [Filled]
    private List<int[]> ways = [];

    public List<MissionInfomation> poolLeagueMissionInfos => Missions(0);

    public List<MissionInfomation> poolResourceMissionInfos => Missions(1);

    public List<MissionInfomation> poolRetentionMissionInfos => Missions(2);

    public List<MissionInfomation> poolResourceProgressMissionInfos => Missions(3);

    public List<MissionInfomation> poolAdActivity1MissionInfos => Missions(4);

    /// <summary>Of each one mission is offered at a time.</summary>
    public IEnumerable<List<MissionInfomation>> MissionPools =>
        [poolLeagueMissionInfos, poolResourceMissionInfos, poolRetentionMissionInfos, poolResourceProgressMissionInfos, poolAdActivity1MissionInfos];

    public List<MapDesignTool.MapData> mapLayout { get; private set; } = [];

    /// <summary>The first or last one for an index outside.</summary>
    public MapDesignTool.MapData GetMapLayout(int idx) => mapLayout[Math.Clamp(idx, 0, mapLayout.Count - 1)];

    protected override void OnLoaded()
    {
        mapLayout = ways.ConvertAll(MapDesignTool.MapData.Make);
        if (listMapInfo.Count == 0)
            EventMaps.FillVolcano(this);
    }

    private static List<MissionInfomation> Missions(int pool) => DOListMission.Instance.ListEventSVMissions.GetRange(pool * MissionsInPool, MissionsInPool);
}

/// <summary>The expedition: three squads share a long way.</summary>
public class MapExpeditionInfo : MapEventModeInfo
{
    public const string PATH_FILE = "DataObject/MapSetting/Expedition/MapExpeditionInfo";

    public const int MAX_SQUAD_TEAM = 3;

    public const long REGEN_DURATION = 28800;

    /// <summary>Beside the chests of its maps.</summary>
    public List<EventExpeditionGiftPathConfig> goodsOnTheWay = [];

    /// <summary>Where the bosses are angrier than elsewhere.</summary>
    public List<ExpeditionBossAngryConfig> ExpeditionAngryConfig = [];

    public Dictionary<string, BossAngryConfig> DictBossAngryConfig = [];

    /// <summary>Null where the bosses keep their own temper; so for the other two.</summary>
    public ExpeditionBossAngryConfig? GetExpeditionAngryConfig(int mapIndex) => ExpeditionAngryConfig.Find(config => config.fromFloor <= mapIndex && mapIndex <= config.toFloor);

    public AngryDetail? GetExpeditionAngryDetail(int mapIndex, int availableShip) =>
        GetExpeditionAngryConfig(mapIndex)?.detail.Find(detail => detail.minShip <= availableShip && availableShip <= detail.maxShip);

    public BossAngryConfig? GetAngryConfig(string key) => DictBossAngryConfig.GetValueOrDefault(key);

    protected override void OnLoaded()
    {
        if (listMapInfo.Count == 0)
            EventMaps.FillExpedition(this);
    }
}

public class ExpeditionBossAngryConfig
{
    /// <summary>The key of a temper.</summary>
    public string angryConfig = "";

    public List<AngryDetail> detail = [];
    public int fromFloor, toFloor;
}

/// <summary>How likely a boss takes the other temper, by the ships that the player has left.</summary>
public class AngryDetail
{
    public int minShip, maxShip;

    /// <summary>0 to 1.</summary>
    public float percentTriggerConfig;
}

public partial class GameInformation
{
    public MapSubmarineVolcanoInfo mapSubmarineVolcanoInfo => Assets.Load<MapSubmarineVolcanoInfo>(MapSubmarineVolcanoInfo.PATH_FILE)!;

    public MapExpeditionInfo mapExpeditionInfo => Assets.Load<MapExpeditionInfo>(MapExpeditionInfo.PATH_FILE)!;
}
