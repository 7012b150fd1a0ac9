namespace Cindertide.Game;

/// <summary>
/// How far the player has come in the story. Maps are counted from 0 across all chapters; a chapter is called a stage here,
/// a map's place inside it a sub map.
/// </summary>
public partial class StoryModeData : IHomeFeature, IHasDates
{
    /// <summary>Gained by the last battle; the reward track shows them and sets them back.</summary>
    public int numChangeStar;

    public int numChangeStarExtra;

    /// <summary>0 to 3 for each map.</summary>
    public List<int> stars = [];

    public List<int> levelEnterCounter = [];
    public List<int> playIndex = [];
    public List<int> loseIndex = [];
    public List<StoryModeStarData> listStarData = [];
    public List<float> highScore = [];
    public List<int> showedStoryDialogs = [];

    /// <summary>The player's level when the logbook was last read: pieces of later ones are new.</summary>
    public int logbookLevel;

    /// <summary>When a chest last dropped a time box.</summary>
    public DateTime lastTimeClaimTimebox = DateTime.MinValue;

    /// <summary>The highest chapter that was entered. One below the current one while that waits for its stars.</summary>
    public int lastCurrentStage;

    private int _currentStage;
    private int _subCurrentMap;
    private int _currentMap;
    private List<ExtraStageData> _listExtraStage = [];
    private List<NodeRewardData> _listNodeRewards = [];

    // What the next battle plays.
    [NotSaved] private MapInfo? _mapInfoSelected;
    private int _currentMapSelected;
    private int _currentStageSelected;

    private static List<StageMapStoryModeInfo> Chapters => GameInformation.instance.mapStoryModeInfo.listStageInfo;

    public static int TotalMaps => GameInformation.instance.mapStoryModeInfo.TotalMaps;

    /// <summary>The first map that is not cleared yet; the number of all maps once the story is done.</summary>
    public int currentMap
    {
        get => _currentMap;
        set
        {
            _currentMap = value;
            (_currentStage, _subCurrentMap) = GetStageAndSubMapSelected(value);
            if (!ListExtraStage.Exists(extra => extra.parentMapIndex == value))
                ListExtraStage.Add(new() { parentMapIndex = value });
            TallyHiveController.Instance.SetProperty("chapter_max", _currentStage);
            TallyHiveController.Instance.SetProperty("stage_max", value);
        }
    }

    /// <summary>The chapter of the current map.</summary>
    public int currentStage => _currentStage;

    public int subCurrentMap => _subCurrentMap;

    public int currentMapSelected
    {
        get => _currentMapSelected;
        set
        {
            _currentMapSelected = value;
            if (value >= 0)
                TallyHiveController.Instance.SetProperty("stage_current", value);
        }
    }

    public int currentStageSelected
    {
        get => _currentStageSelected;
        set
        {
            _currentStageSelected = value;
            if (value >= 0)
                TallyHiveController.Instance.SetProperty("chapter_current", value);
        }
    }

    public int subCurrentMapSelected { get; set; }

    /// <summary>The map whose extra map was chosen; -1 without one.</summary>
    public int currentExtraMainMapSelected { get; set; } = -1;

    /// <summary>Its place among that map's extra maps; -1 for a main map.</summary>
    public int currentExtraMapSelected { get; set; } = -1;

    /// <summary>Where the last battle won its new stars.</summary>
    public int oldMapSelected { get; set; }

    public int oldExtraMapSelected { get; set; }

    public List<ExtraStageData> ListExtraStage => _listExtraStage ??= [];

    public List<NodeRewardData> ListNodeRewards => _listNodeRewards ??= [];

    /// <summary>The map of the battle that is started. Null once the last one is won, until another is chosen.</summary>
    public MapInfo? mapInfoSelected { get => _mapInfoSelected ??= MapInfoAt(currentMapSelected); set => _mapInfoSelected = value; }

    /// <summary>That map, or the stage beside it that was chosen.</summary>
    public MapInfo? StageSelected => currentExtraMapSelected < 0 ? mapInfoSelected : mapInfoSelected?.MapExtraInfos.ElementAtOrDefault(currentExtraMapSelected);

    /// <summary>Every map before the waiting chapter is cleared.</summary>
    public bool HasClearedAllMapInStage() => lastCurrentStage < currentStage && currentStage < Chapters.Count;

    /// <summary>The map to which gold buttons lead. While a chapter waits for stars: the one where a star is won most easily.</summary>
    public int NextMap => IsGateReady ? currentMap : HasClearedAllMapInStage() ? MapsWithStarsLeft.FirstOrDefault(MapToPlay) : MapToPlay;

    /// <summary>The next chapter has its stars as well: its gate opens as soon as the player looks at the map.</summary>
    public bool IsGateReady => HasClearedAllMapInStage() && CanUnlockStage(currentStage);

    public void InitData()
    {
        currentMap = 0;
        Select(0);
        lastCurrentStage = 0;
        Pad();
    }

    /// <summary>From a service. It can know more maps than this version, or fewer.</summary>
    public void Init(WSStoryModeData data)
    {
        currentMap = Math.Clamp(data.currentMap, 0, TotalMaps);
        Select(currentMap);
        stars = [.. Enumerable.Range(0, TotalMaps).Select(map => data.stars.ElementAtOrDefault(map))];
        // It knows how many, not which: none of them is paid again.
        listStarData = [.. stars.Select(count => new StoryModeStarData(count))];
        highScore = [.. Enumerable.Range(0, TotalMaps).Select(map => (float)data.highScore.ElementAtOrDefault(map))];
        lastCurrentStage = currentStage >= Chapters.Count || CanUnlockStage(currentStage) ? currentStage : currentStage - 1;
    }

    public void CheckAndFixDateTimeBug() => lastTimeClaimTimebox = lastTimeClaimTimebox.WithinCalendar();

    /// <summary>After the save was loaded: the story may have grown, and extra maps may be gone.</summary>
    public void ValidateData()
    {
        showedStoryDialogs ??= [];
        Pad();
        foreach (var extra in ListExtraStage)
            extra.ObsoleteStage = !IsContainExtraMap(extra.parentMapIndex);
    }

    public void CheckWhenLogin()
    {
        Select(currentMap);
        foreach (var chapter in ListChapterRewardUnlockData)
            chapter.ValidateData();
    }

    /// <summary>Chooses a map for the next battle.</summary>
    /// <param name="extra">A stage beside that map; -1 for the map itself.</param>
    public void Select(int map, int extra = -1)
    {
        currentMapSelected = map;
        (currentStageSelected, subCurrentMapSelected) = GetStageAndSubMapSelected(map);
        (currentExtraMainMapSelected, currentExtraMapSelected) = (extra < 0 ? -1 : map, extra);
        _mapInfoSelected = null;
    }

    // Numbers of maps.

    /// <summary>-1 for a map behind the last; one before the first belongs to the first chapter.</summary>
    public int GetStageIndexByMapIndex(int mapIndex) => mapIndex < 0 ? 0 : mapIndex >= TotalMaps ? -1 : GetStageAndSubMapSelected(mapIndex).Stage;

    public int GetSubMapIndexByMapIndex(int mapIndex) => mapIndex >= TotalMaps ? -1 : GetStageAndSubMapSelected(mapIndex).SubMap;

    /// <summary>Behind the last map comes the beginning of a chapter that does not exist yet.</summary>
    public (int Stage, int SubMap) GetStageAndSubMapSelected(int mapIndex)
    {
        var chapters = Chapters;
        if (mapIndex < 0)
            return (-1, -1);
        for (int stage = 0; stage < chapters.Count; stage++)
        {
            int count = chapters[stage].mapInfoPath.Count;
            if (mapIndex < count)
                return (stage, mapIndex);
            mapIndex -= count;
        }
        return (chapters.Count, 0);
    }

    /// <summary>-1 when there is no such map.</summary>
    public int GetMapIndexByStageIndexAndSubMapIndex(int indexStage, int subMap)
    {
        var chapters = Chapters;
        if (indexStage < 0 || indexStage >= chapters.Count || subMap < 0 || subMap >= chapters[indexStage].mapInfoPath.Count)
            return -1;
        return chapters.Take(indexStage).Sum(chapter => chapter.mapInfoPath.Count) + subMap;
    }

    /// <summary>Null for a map behind the last.</summary>
    public MapInfo? MapInfoAt(int mapIndex) =>
        mapIndex < 0 || mapIndex >= TotalMaps ? null : Chapters[GetStageIndexByMapIndex(mapIndex)].GetMapInfo(GetSubMapIndexByMapIndex(mapIndex));

    /// <summary>For those who know that there is one.</summary>
    public MapInfo KnownMap(int mapIndex) => MapInfoAt(mapIndex) ?? throw new ArgumentOutOfRangeException(nameof(mapIndex), $"The story has no map {mapIndex}");

    // The way through the chapters.

    public bool CanPlay(int mapIndex) => mapIndex <= currentMap && IsStageUnlocked(GetStageIndexByMapIndex(mapIndex));

    /// <summary>Where the player's way goes on: the next new map; while there is none, the last that lacks a star; else the last of all.</summary>
    public int MapToPlay =>
        IsStageUnlocked(currentStage) ? currentMap
        : LastNotEnoughStarMap is >= 0 and var unfinished ? unfinished : Math.Min(currentMap, TotalMaps) - 1;

    public int GetStarRequiredToUnlockStage(int stageIndex) => Chapters[Math.Min(stageIndex, Chapters.Count - 1)].starNeedUnlockStage;

    public bool CanUnlockStage(int indexStage, int totalStars) =>
        indexStage >= 0 && indexStage < Chapters.Count && totalStars >= Chapters[indexStage].starNeedUnlockStage;

    public bool CanUnlockStage(int stageIndex) => CanUnlockStage(stageIndex, GetTotalStars());

    public bool IsStageUnlocked(int stageIndex) =>
        stageIndex >= 0 && stageIndex < Chapters.Count && (stageIndex < currentStage || stageIndex == currentStage && currentStage == lastCurrentStage);

    /// <summary>Enters the waiting chapter when the stars suffice.</summary>
    public void UnlockStage()
    {
        if (!CanUnlockStage(currentStage))
            return;
        currentExtraMainMapSelected = currentExtraMapSelected = -1;
        lastCurrentStage = currentStage;
        if (currentStage is 1 or 2 or 3 or 4 or 9)
            ApplicationManager.LogEvent($"unlock_chapter_{currentStage + 1}");
    }

    // Counters.

    public void EnterLevel(int level)
    {
        Raise(levelEnterCounter, level);
        Raise(playIndex, level);
    }

    public void LoseLevel(int level) => Raise(loseIndex, level);

    public int GetEnterLevelCounter(int level) => At(levelEnterCounter, level);

    public int GetPlayIndexAt(int mapIndex) => At(playIndex, mapIndex);

    public int GetLoseIndexAt(int mapIndex) => At(loseIndex, mapIndex);

    private static int At(List<int> list, int index) => index >= 0 && index < list?.Count ? list[index] : 0;

    private static void Raise(List<int> list, int index)
    {
        if (index >= 0 && index < list.Count)
            list[index]++;
    }

    /// <summary>One entry for each map; more are kept.</summary>
    private void Pad()
    {
        int maps = TotalMaps;
        foreach (var list in new[] { stars ??= [], levelEnterCounter ??= [], playIndex ??= [], loseIndex ??= [] })
        {
            while (list.Count < maps)
                list.Add(0);
        }
        listStarData ??= [];
        while (listStarData.Count < maps)
            listStarData.Add(new());
        highScore ??= [];
        while (highScore.Count < maps)
            highScore.Add(0);
    }
}
