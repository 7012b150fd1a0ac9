using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game;

/// <summary>
/// The quest of a new player's first days. It is no event of the calendar: it begins once for each player, and its days are
/// whole 24 hours from then on.
/// </summary>
public partial class MetaEvent_NewbieQuest : IHomeFeature, IHasDates
{
    /// <summary>Days with missions; then the time in which their badges can still be earned. The last day is added when the time that was shown is over.</summary>
    public const int totalDayQuest = 7, totalDayEvent = 11;

    private const int ShipLevel = 10, GrownShipLevel = 30, GrownDroneLevel = 30, DungeonStage = 2, TowerFloor = 4;

    public DateTime startEventTime;

    /// <summary>Null once all is over.</summary>
    public List<NewbieEventDaySaveData>? daySaveData;

    public List<EventNewbieQuestMilestoneSaveData>? TotalMilestone;

    /// <summary>Prizes whose badges were reported.</summary>
    public List<int>? loggedEventIndex;

    /// <summary>The lists as they were when all was over.</summary>
    private List<NewbieEventDaySaveData>? endedDays;
    private List<EventNewbieQuestMilestoneSaveData>? endedPrizes;

    public DateTime endQuestDay => startEventTime.AddDays(totalDayEvent - 1);

    public DateTime timeToInActive => startEventTime.AddDays(totalDayEvent);

    public bool IsStillActive => DateTimeHelper.Instance.GetInternetTimeNow() < timeToInActive;

    public bool IsOnHome => daySaveData != null && IsStillActive;

    public NoticeBadgeType Notice => NewsCount > 0 ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public int NewsCount => OpenMissions.Count(static mission => mission.CanBeClaimed) + (TotalMilestone?.Count(static prize => prize.IsReady) ?? 0);

    public DateTime? Ends => Now < endQuestDay ? endQuestDay : DateTimeHelper.Instance.ShownEnd(timeToInActive);

    /// <summary>Of the days that have come.</summary>
    public IEnumerable<NewbieQuest_MissionDetail> OpenMissions => IsOnHome ? daySaveData!.Take(GetCurrentDay() + 1).SelectMany(day => day.missionDetail) : [];

    internal static int Tokens => DataManager.Instance.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST);

    private static DateTime Now => DateTimeHelper.Instance.GetTimeNow();

    private static EventNewbieQuestSO Config => GameInformation.instance.EventNewbieQuestConfig;

    /// <summary>
    /// Whenever the player comes home: the quest begins for a newcomer who has reached it, goes on, or ends. Who began with the
    /// starter missions before there was a quest keeps them.
    /// </summary>
    public static void GoOn()
    {
        var save = DataManager.Instance;
        if (save.metaEvent_NewbieQuest == null)
        {
            if (save.didFinishedTutorial || save.activatedEventNewbieQuest || !StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Starter_mission)
                || save.missionData.AllStarterMissions.Exists(mission => mission.isClaimedReward))
                return;
            save.metaEvent_NewbieQuest = new();
            save.metaEvent_NewbieQuest.Init();
            TallyHiveController.Instance.LogFeatureFistShow("Starter_mission", "home_popup");
            DataManager.Save(saveInBackground: true, forceSave: false);
        }
        // Whoever closed the game on his way between battles has not heard of it yet: none of its days goes by before that.
        else if (save.stepByStepTutorialStageV2 is > StepByStepTutorialStageV2.None and < StepByStepTutorialStageV2.END && save.metaEvent_NewbieQuest is { daySaveData: not null } week && week.GetCurrentDay() > 0)
        {
            week.startEventTime = Now;
            ApplicationManager.enableSave = true;
        }
        save.metaEvent_NewbieQuest.ValidateEndEvent();
        save.metaEvent_NewbieQuest.ValidateQuest();
    }

    public void Init()
    {
        startEventTime = Now;
        daySaveData =
        [
            .. Config.dayData.Select((day, number) =>
                new NewbieEventDaySaveData { missionDetail = day.missionList.ConvertAll(info => new NewbieQuest_MissionDetail(info.id) { day = number }) }),
        ];
        TotalMilestone = [.. Config.milestoneData.Select((_, place) => new EventNewbieQuestMilestoneSaveData { index = place })];
        DataManager.Instance.activatedEventNewbieQuest = true;
    }

    /// <summary>It goes on if it is not over after all.</summary>
    public void CheckAndFixDateTimeBug()
    {
        startEventTime = startEventTime.WithinCalendar();
        if (daySaveData == null && endedDays != null && IsStillActive)
            (daySaveData, TotalMilestone, endedDays, endedPrizes) = (endedDays, endedPrizes, null, null);
    }

    /// <summary>Counted from 0, also for a clock that went back to before the quest.</summary>
    public int GetCurrentDay() => Math.Max((int)(Now - startEventTime).TotalDays, 0);

    /// <summary>Until it opens.</summary>
    public TimeSpan GetTimeCDDay(int day) => startEventTime.AddDays(day) - Now is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;

    /// <summary>Those of later days count already, but for what has to be done on its own day.</summary>
    public List<WSOrderedMissionDetail> GetCanAddValueMissions()
    {
        int today = GetCurrentDay();
        return [.. (daySaveData ?? []).SelectMany(day => day.missionDetail).Where(mission => !mission.IsCompleted() && (!mission.IsOfItsDay || mission.day == today))];
    }

    /// <summary>After the save was loaded: brings the missions in line with the catalogue.</summary>
    public void ValidateData()
    {
        foreach (var day in daySaveData ?? [])
        {
            day.missionDetail.RemoveAll(mission => mission.GetMissionInfo() == null);
            foreach (var mission in day.missionDetail)
                mission.FollowCatalogue();
        }
    }

    /// <summary>What the game knows need not be counted. Tells of one mission that is done by it.</summary>
    public void ValidateQuest()
    {
        bool isTold = false;
        foreach (var mission in GetCanAddValueMissions().Cast<NewbieQuest_MissionDetail>())
        {
            if (mission.GetMissionInfo() is not { } info)
                continue;
            mission.currentValue = Known(info) ?? mission.currentValue;
            if (isTold || !mission.IsCompleted() || mission.day > GetCurrentDay())
                continue;
            isTold = true;
            var (progress, target) = mission.GetRequirement();
            ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.NEWBIE_QUEST_EVENT_MISSION, mission.GetLocalizedDesc(), progress, target);
        }
    }

    /// <summary>Null for what is counted deed by deed, or is not reached yet.</summary>
    private static int? Known(MissionInfomation info)
    {
        var save = DataManager.Instance;
        int map = save.storyModeData.currentMap;
        return info.type switch
        {
            Counted.PassStage or Counted.PassStageCount => map,
            Counted.CollectStars => save.storyModeData.GetTotalStars(),
            Counted.Pombrel10Level => ShipsAt(ShipLevel),
            Counted.Pombrel30Level => ShipsAt(GrownShipLevel),
            Counted.Pet30Level => save.petData.listPetDetail.Count(drone => drone.level >= GrownDroneLevel),
            Counted.PassStage2Dungeon when ShipDungeonV2Storage.Instance.Data.ListDungeon.Exists(dungeon => dungeon.CurrentClearedStageIndex >= DungeonStage) => 1,
            Counted.PassTowerTrialModeFloor4 when save.dungeonTowerOfTrialsData.currentMap >= TowerFloor => 1,
            Counted.PassStoryModeStageX when map >= info.customValueTarget => info.valueTarget,
            _ => null,
        };

        int ShipsAt(int level) => save.mountData.listMountDetail.Count(ship => ship.hasSummoned && ship.level >= level);
    }
}

public class NewbieEventDaySaveData
{
    public List<NewbieQuest_MissionDetail> missionDetail = [];
}

/// <summary>A prize that the badges of all days lead to.</summary>
public class EventNewbieQuestMilestoneSaveData
{
    public int index;
    public bool IsClaimed;

    public bool IsReady => !IsClaimed && CanClaim();

    /// <summary>Null for one that the catalogue no longer has.</summary>
    public EventNewbieQuestMilestoneData? GetInfo() => GameInformation.instance.EventNewbieQuestConfig.milestoneData.ElementAtOrDefault(index);

    public bool CanClaim() => GetInfo() is { } info && MetaEvent_NewbieQuest.Tokens >= info.tokenRequire;
}

public class NewbieQuest_MissionDetail : WSOrderedMissionDetail
{
    /// <summary>Counted from 0.</summary>
    public int day;

    public NewbieQuest_MissionDetail()
    {
    }

    public NewbieQuest_MissionDetail(int missionId) : base(missionId)
    {
    }

    /// <summary>It can be done on its own day only.</summary>
    public bool IsOfItsDay => GetMissionInfo() is EventNewbieQuest_MissionInformation { isDailyQuest: true };

    protected override ResourceLogParams ClaimLog => new("newbie-event", "claim-mission-reward", "claim-reward", "null");

    public override MissionInfomation? GetMissionInfo() => GameInformation.instance.EventNewbieQuestConfig.dayData.ElementAtOrDefault(day)?.missionList.Find(info => info.id == missionId);

    public bool IsExpired() => IsOfItsDay && day < DataManager.Instance.metaEvent_NewbieQuest?.GetCurrentDay();

    /// <summary>Its target may have moved since the mission began.</summary>
    public void FollowCatalogue()
    {
        if (GetMissionInfo() is EventNewbieQuest_MissionInformation { isForceUpdate: true } info && !isClaimedReward)
            (fixedTargetValue, targetValue) = (info.valueTarget, info.valueTarget);
    }
}
