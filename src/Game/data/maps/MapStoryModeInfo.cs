using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The chapters of the story in the order of play, and what their stars open.</summary>
public class MapStoryModeInfo : DataAsset
{
    public const string PATH_FILE = "DataObject/MapSetting/StoryMode/MapStoryModeInfo";

    public List<StageMapStoryModeInfo> listStageInfo = [];

    /// <summary>How far ahead the world map can be seen, in the order of the maps.</summary>
    public List<LimitScrollMap> listLimitScroll = [];

    public int MaxStageStoryMode => listStageInfo.Count;

    public int TotalMaps => listStageInfo.Sum(stage => stage.mapInfoPath.Count);

    /// <summary>Other gifts for the first chapters, one text for each; see <see cref="RewardPool"/>. Each text is drawn once for everybody.</summary>
    public void UpdateInstantRewards(List<string> pools)
    {
        // One that cannot be read throws here, before anything has changed.
        pools.FindAll(pool => pool != "").ForEach(pool => RewardPool.Parse(pool));
        foreach (var (chapter, pool) in listStageInfo.Zip(pools))
            AuthorsTables.Change(chapter, table => table.instantRewardPool = table.PoolOfOperators = pool);
    }

    /// <summary>-1 once everything can be seen.</summary>
    public int GetCurrentLimitScrollIdx(int currentMap) => listLimitScroll.FindIndex(limit => limit.LimitStage >= currentMap);

    public static string NameOf(int mapIndex) => Terms.Get($"Story/Map{mapIndex + 1}_Name");

    /// <summary>Null, with an error line, for a map that does not exist.</summary>
    public MapInfoMetaData? GetMapInfoMetaData(int stageIndex, int subMapIndex)
    {
        if (stageIndex >= 0 && stageIndex < listStageInfo.Count && subMapIndex >= 0 && subMapIndex < listStageInfo[stageIndex].metaDataInfos.Count)
            return listStageInfo[stageIndex].metaDataInfos[subMapIndex];
        World.Current.Log.Error($"[GetMapInfoMetaData] CANT GET {stageIndex} - {subMapIndex}");
        return null;
    }
}

/// <summary>The world map ends above this map until it is won.</summary>
public class LimitScrollMap
{
    public int LimitStage;

    /// <summary>Of the end above the map, in canvas units.</summary>
    public float OffsetY;
}

/// <summary>One chapter.</summary>
public class StageMapStoryModeInfo
{
    public string nameTerm = "";
    public string descriptionTerm = "";
    public bool ShowStageLockerPortal;

    /// <summary>Of the whole story.</summary>
    public int starNeedUnlockStage;

    /// <summary>The names of the chapter's maps below <see cref="basePath"/>.</summary>
    public List<string> mapInfoPath = [];

    /// <summary>What the world map needs of each map without loading it.</summary>
    public List<MapInfoMetaData> metaDataInfos = [];

    /// <summary>What the chapter gives when it opens; see <see cref="RewardPool"/>.</summary>
    public string instantRewardPool = "";

    /// <summary>A higher one draws the reward anew for players who have not claimed it.</summary>
    public int instantRewardVersion;

    /// <summary>Takes the place of the author's own. Empty for none.</summary>
    [JsonIgnore]
    public string PoolOfOperators { get; set; } = "";

    public string basePath = "DataObject/MapSetting/StoryMode/Info/";
    private List<RewardUnlockInfo> _listRewardChest = [];
    private List<RewardUnlockInfo> _listRewardExtraChest = [];

    public List<RewardUnlockInfo> ListRewardChest => _listRewardChest;

    public List<RewardUnlockInfo> ListRewardExtraChest => _listRewardExtraChest;

    public string myName => Terms.Get(nameTerm);

    public string description => Terms.Get(descriptionTerm);

    public List<MapInfo> listMapInfo => [.. mapInfoPath.Select(name => Assets.Load<MapInfo>(basePath + name)!)];

    public MapInfo? GetMapInfo(int subMapIndex) => Assets.Load<MapInfo>(basePath + mapInfoPath[subMapIndex]);

    /// <summary>
    /// The place of the map among those of the chapter that have extra maps. For a map without any, that of the chapter's last one that has;
    /// -1 when none has.
    /// </summary>
    public int GetExtraMapIndex(int subStageIndex)
    {
        bool hasExtra = subStageIndex >= 0 && subStageIndex < metaDataInfos.Count && metaDataInfos[subStageIndex].IsContainExtraMap;
        return metaDataInfos.Take(hasExtra ? subStageIndex + 1 : metaDataInfos.Count).Count(map => map.IsContainExtraMap) - 1;
    }

    /// <summary>Null where there is none.</summary>
    public ExtraMapInfoMetaData? GetExtraMapMetaData(int mapIndex, int extraIndex) => metaDataInfos.ElementAtOrDefault(mapIndex)?.ExtraInfos.ElementAtOrDefault(extraIndex);

    /// <summary>Draws the chapter's first reward. An index below 0 becomes that of the drawn row.</summary>
    public List<WSRewardData> RandomRewardPoolAt(Random? randomizer, float randSeed, ref int rowIndex) =>
        instantRewardPool != "" && RewardPool.DrawRow(RewardPool.Parse(instantRewardPool), ref rowIndex) is { } row
            ? RewardPool.ToRewards(row, randomizer, randSeed, givesShips: false)
            : [];
}

public class MapInfoMetaData
{
    public bool HiddenWhenNotUnlocked;
    public int TotalExtraMap;
    public IMountInfo.MountType ShipTrial;
    public List<IMountInfo.MountType> ShipRequireExtra = [];
    public List<WSRewardData> nextNodeReward = [];

    /// <summary>One for each extra map.</summary>
    public List<ExtraMapInfoMetaData> ExtraInfos = [];

    public bool IsContainExtraMap => TotalExtraMap >= 1;

    public static MapInfoMetaData Of(MapInfo map) => new()
    {
        HiddenWhenNotUnlocked = map.HideWhenNotUnlocked,
        TotalExtraMap = map.MapExtraInfos.Count,
        ShipTrial = map.ShipTrialType,
        ShipRequireExtra = map.MapExtraInfos.ConvertAll(extra => extra.ShipRequired),
        nextNodeReward = map.nextNodeRewards,
        ExtraInfos = map.MapExtraInfos.ConvertAll(extra => new ExtraMapInfoMetaData
        {
            HiddenWhenNotUnlocked = extra.HideWhenNotUnlocked, nameTerm = extra.nameTerm, sign = extra.sign,
        }),
    };
}

public class ExtraMapInfoMetaData
{
    public bool HiddenWhenNotUnlocked;
    public string nameTerm = "";
    public Picture? sign;
}

/// <summary>A chest that enough stars open.</summary>
public class RewardUnlockInfo
{
    private int _starNeedUnlockReward;
    private List<WSRewardData> _rewards = [];

    public RewardUnlockInfo()
    {
    }

    public RewardUnlockInfo(int stars, List<WSRewardData> rewards)
    {
        _starNeedUnlockReward = stars;
        _rewards = rewards;
    }

    public int StarNeedUnlockReward => _starNeedUnlockReward;

    public List<WSRewardData> Rewards => _rewards;
}

public partial class GameInformation
{
    public MapStoryModeInfo mapStoryModeInfo => Assets.Load<MapStoryModeInfo>(MapStoryModeInfo.PATH_FILE)!;
}
