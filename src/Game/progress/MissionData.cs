namespace Cindertide.Game;

/// <summary>
/// The player's missions, and the one door through which everything reports progress to them: say what was done with
/// <see cref="AddValueToOrderedMission"/>, whether or not a mission asks for it.
/// </summary>
public partial class MissionData : IResetOnNewDay, IHasDates
{
    private const int MostVisibleStarterMissions = 3;

    /// <summary>The last map at which a player counts as new to the missions.</summary>
    private const int LastMapOfNewcomers = 14;

    /// <summary>Found anew in the text of each save that is loaded.</summary>
    [NotSaved] public bool completedOldStarterMissions;

    public bool initializedNewMissions;
    public bool firstOpenStarterMissionTab;
    public DateTime firstOpenStarterMissionTabTime;

    /// <summary>The version with which this player's missions began to be reported.</summary>
    public string versionStartLogEventMission = "";

    public bool canLogEventMission;
    public bool firstCompleteMission;
    private List<WSOrderedMissionDetail> _currentMissions = [];
    private List<WSOrderedMissionDetail> _allStarterMissions = [];
    private List<WSDailyMissionDetail> _dailyMissions = [];
    public DateTime finishedMainMissionDate;

    /// <summary>When the daily missions began anew. The minimum date while there are none.</summary>
    public DateTime currentDailyMissionDate;

    [NotSaved] private List<WSOrderedMissionDetail> _currentStarterMissions = [];

    /// <summary>The main line of the time before the daily missions.</summary>
    public List<WSOrderedMissionDetail> currentMissions { get => _currentMissions ??= []; set => _currentMissions = value; }

    public List<WSOrderedMissionDetail> AllStarterMissions { get => _allStarterMissions ??= []; set => _allStarterMissions = value; }

    /// <summary>Those that the player sees.</summary>
    public List<WSOrderedMissionDetail> currentStarterMissions { get => _currentStarterMissions is { Count: > 0 } shown ? shown : LoadStarterMissions(); set => _currentStarterMissions = value; }

    public List<WSDailyMissionDetail> dailyMissions { get => _dailyMissions ??= []; set => _dailyMissions = value; }

    public bool finishedMainMission => !RemoveUnknown(currentMissions).Exists(IsOpen);

    public bool finishedAllStarterMissions => !AllStarterMissions.Exists(IsOpen);

    public bool enableSeasonPass => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Battle_pass);

    /// <summary>The missions of the first days take their place.</summary>
    public bool EnableStarterMission =>
        !DataManager.Instance.activatedEventNewbieQuest && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Starter_mission);

    public bool dailyMissionIsOn => currentDailyMissionDate != DateTime.MinValue;

    private static List<MissionInfomation> StarterCatalogue => DOListMission.Instance.ListStarterMissionData;

    private static List<MountDetail> Ships => DataManager.Instance.mountData.listMountDetail;

    private static bool AreAllShipsAtHighestLevel => Ships.TrueForAll(ship => ship.hasSummoned && ship.IsMaxLevel);

    /// <summary>For a new player.</summary>
    public void InitFirstMission()
    {
        currentMissions = [];
        AllStarterMissions = StarterCatalogue.ConvertAll(info => new WSOrderedMissionDetail(info.id));
    }

    /// <summary>After the save was loaded: brings the lists in line with the catalogue, and begins the day's missions.</summary>
    public void Init()
    {
        if (dailyMissionIsOn)
        {
            currentMissions = [];
            dailyMissions.RemoveAll(mission => mission.GetMissionInfo() == null);
        }
        else
        {
            dailyMissions = [];
            FillMainMissions();
            NoteEndOfMainMissions();
            LoadStarterMissions();
        }
        if (enableSeasonPass && currentDailyMissionDate.Date < DateTimeHelper.Instance.GetTimeNow().Date)
            ResetDailyMission(null);
    }

    public void CheckAndFixDateTimeBug()
    {
        if (currentDailyMissionDate > DateTimeHelper.Instance.GetTimeNow())
            currentDailyMissionDate = DateTimeHelper.Instance.GetTimeNow();
    }

    public void ValidateData()
    {
        if (!string.IsNullOrEmpty(versionStartLogEventMission))
            return;
        canLogEventMission = DataManager.Instance.storyModeData.currentMap <= LastMapOfNewcomers;
        versionStartLogEventMission = VersionInfoData.fullVersionCode;
    }

    /// <summary>Chooses which of the starter missions the player sees; done ones come first, to be claimed.</summary>
    public List<WSOrderedMissionDetail> LoadStarterMissions()
    {
        _currentStarterMissions =
        [
            .. AllStarterMissions.Where(mission => !mission.isClaimedReward && !IsPointless(mission)).OrderByDescending(mission => mission.IsCompleted()).Take(MostVisibleStarterMissions),
        ];
        _currentStarterMissions.ForEach(TakeFromStory);
        return _currentStarterMissions;
    }

    /// <summary>After a claim. Null when there is none left.</summary>
    public WSOrderedMissionDetail? getNewStarterMissionAndAddToCurrentList()
    {
        var next = AllStarterMissions.Find(mission => !mission.isClaimedReward && !currentStarterMissions.Contains(mission) && !IsPointless(mission));
        if (next != null)
        {
            if (next.IsOfType(MissionInfomation.MissionValueType.SummonOrEvolvePombrel))
                next.currentValue = Ships.Where(ship => ship.hasSummoned).Sum(ship => ship.levelEvolution - ship.myInfo.basicLevelEvolution + 1) - 1;
            currentStarterMissions.Add(next);
            TakeFromStory(next);
        }
        NoteEndOfMainMissions();
        return next;
    }

    /// <summary>The main line goes on by one.</summary>
    public void GoToNextStarterMission()
    {
        if (currentMissions.Count == 0)
        {
            InitFirstMission();
            return;
        }
        int next = StarterCatalogue.FindLastIndex(info => currentMissions.Exists(mission => mission.missionId == info.id)) + 1;
        if (next < StarterCatalogue.Count)
            currentMissions.Add(new(StarterCatalogue[next].id));
        else
            NoteEndOfMainMissions();
    }

    /// <summary>The day's missions begin anew. What was not claimed is gone: done ones are claimed by themselves.</summary>
    public void ResetDailyMission(Action? onFinished)
    {
        dailyMissions = DOListMission.Instance.ListDailyBattlePassMissionData.ConvertAll(info => new WSDailyMissionDetail(info.id));
        // Videos are a matter of one day.
        foreach (var mission in OpenWeeklyMissions.Where(mission => mission.IsOfType(MissionInfomation.MissionValueType.WatchAd) && !mission.IsCompleted()))
            mission.Reset();
        currentDailyMissionDate = DateTimeHelper.Instance.GetTimeNow();
        onFinished?.Invoke();
        DataManager.Save(true, false);
    }

    public void ResetOnNewDay()
    {
        if (dailyMissionIsOn && enableSeasonPass)
            ResetDailyMission(null);
    }

    /// <summary>Null for one that does not exist, or does not yet for this player.</summary>
    public MissionInfomation? GetMissionInfo(int missionId) =>
        new WSOrderedMissionDetail(missionId) is var mission && (mission.IsDailyMission() || mission.IsWeeklyMission()) && !enableSeasonPass ? null : mission.GetMissionInfo();

    private static List<WSOrderedMissionDetail> RemoveUnknown(List<WSOrderedMissionDetail> missions)
    {
        missions.RemoveAll(mission => mission.GetMissionInfo() == null);
        return missions;
    }

    /// <summary>There is no ship left to raise, or only another version of the game has this one.</summary>
    private static bool IsPointless(WSOrderedMissionDetail mission) => mission.GetMissionInfo() is not { } info
        || info.type is MissionInfomation.MissionValueType.FeedPombrelTillUpLevel or MissionInfomation.MissionValueType.LevelUpPombrel && !mission.IsCompleted() && AreAllShipsAtHighestLevel;

    private static bool IsOpen(WSOrderedMissionDetail mission) => !mission.isClaimedReward && !IsPointless(mission)
        && !(mission.IsOfType(MissionInfomation.MissionValueType.EvolvePombrel) && Ships.TrueForAll(ship => ship.hasSummoned && ship.IsMaxLevelEvolution));

    /// <summary>What the story knows need not be counted.</summary>
    private static void TakeFromStory(WSOrderedMissionDetail mission)
    {
        var story = DataManager.Instance.storyModeData;
        if (mission.IsOfType(MissionInfomation.MissionValueType.PassStage) || mission.IsOfType(MissionInfomation.MissionValueType.PassStageCount))
            mission.currentValue = story.currentMap;
        else if (mission.IsOfType(MissionInfomation.MissionValueType.CollectStars))
            mission.currentValue = story.GetTotalStars();
        else if (mission.IsOfType(MissionInfomation.MissionValueType.SummonOrEvolvePombrel) && Ships.TrueForAll(ship => ship.hasSummoned))
            mission.currentValue = mission.fixedTargetValue;
    }

    /// <summary>New missions come at the end. One that was put between those that the player has counts as done.</summary>
    private void FillMainMissions()
    {
        var missions = RemoveUnknown(currentMissions);
        var catalogue = StarterCatalogue;
        int reached = catalogue.FindLastIndex(info => missions.Exists(mission => mission.missionId == info.id));
        for (int i = 0; i < catalogue.Count; i++)
        {
            if (missions.Exists(mission => mission.missionId == catalogue[i].id))
                continue;
            var added = new WSOrderedMissionDetail(catalogue[i].id) { isClaimedReward = i < reached };
            if (added.isClaimedReward)
                added.currentValue = added.GetRealTargetValue();
            missions.Add(added);
        }
    }

    private void NoteEndOfMainMissions()
    {
        if (RemoveUnknown(currentMissions).TrueForAll(mission => mission.isClaimedReward))
            finishedMainMissionDate = DataManager.Instance.lastLogedInDate;
    }
}
