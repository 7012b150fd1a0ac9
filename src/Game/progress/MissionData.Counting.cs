using Counted = Cindertide.Game.MissionInfomation.MissionValueType;

namespace Cindertide.Game;

// What players do is counted here.
public partial class MissionData
{
    /// <summary>Reports something that missions may count.</summary>
    /// <param name="typeMonsters">For the missions that ask for several kinds.</param>
    /// <param name="additive">Off: the value replaces what was there.</param>
    public void AddValueToOrderedMission(Counted typeMission, int valueBonus, List<int>? typeMonsters = null, bool additive = true, bool enableSave = true)
    {
        if (GameSetting.IsDemoShip)
            return;
        bool isTold = false;
        foreach (var (mission, notice) in Running(typeMission))
        {
            if (mission.isClaimedReward || mission.IsCompleted() && !mission.IsDailyMission())
                continue;
            try
            {
                mission.Count(valueBonus, typeMonsters, additive);
                if (enableSeasonPass && currentMissions.Find(other => other.missionId == mission.missionId) is { } main)
                    main.currentValue = mission.currentValue;
                Finish(mission, notice, ref isTold);
            }
            catch (Exception error)
            {
                // No reason to lose what is reported with it, such as a whole battle.
                Cindertide.Engine.World.Current.Log.Error($"Mission {mission.missionId} cannot be counted", error);
            }
        }
        if (enableSave)
            ApplicationManager.enableSave = true;
    }

    /// <summary>The best value counts: a lower one changes nothing, unless it is forced.</summary>
    public void SetValueToOrderedMission(Counted typeMission, int value, bool forceUpdate = false)
    {
        if (GameSetting.IsDemoShip)
            return;
        bool isTold = false;
        foreach (var (mission, notice) in Running(typeMission))
        {
            if (mission.isClaimedReward || mission.IsCompleted() || value <= mission.currentValue && !forceUpdate)
                continue;
            mission.currentValue = Math.Min(value, mission.GetRealTargetValue());
            Finish(mission, notice, ref isTold);
            ApplicationManager.enableSave = true;
        }
    }

    /// <summary>Season points come by themselves.</summary>
    public void ClaimBPMission(WSOrderedMissionDetail mission)
    {
        int times = !mission.IsDailyMission() ? mission.IsCompleted() ? 1 : 0
            : Math.Min(mission.GetMissionInfo()?.DailyLoop ?? 0, mission.pendingFinishedButNotClaim);
        for (int i = 0; i < times; i++)
            mission.Reward.Take();
        mission.pendingFinishedButNotClaim = 0;
    }

    /// <summary>Whether somebody still counts this.</summary>
    public bool HasOpenMission(Counted type) => Running(type).Any(entry => !entry.Mission.isClaimedReward && !entry.Mission.IsCompleted());

    /// <summary>All missions that count something now, with the notice that tells of their end. A list: what is paid can change them.</summary>
    private List<(WSOrderedMissionDetail Mission, IN_GAME_NOTI Notice)> Running(Counted type)
    {
        var save = DataManager.Instance;
        var found = new List<(WSOrderedMissionDetail, IN_GAME_NOTI)>();
        if (EnableStarterMission)
        {
            Add(currentStarterMissions, IN_GAME_NOTI.NONE);
            if (type is Counted.PassStage or Counted.PassStageCount)
                Add(currentMissions, IN_GAME_NOTI.NONE);
        }
        // Nobody is told of a mission that no screen shows.
        if (enableSeasonPass)
            Add([.. dailyMissions, .. OpenWeeklyMissions], IN_GAME_NOTI.BATTLE_PASS);
        foreach (var record in save.ActiveEvents)
            Add(record.EventMissions, IN_GAME_NOTI.SPECIAL_EVENT_MISSION);
        if (save.metaEvent_NewbieQuest is { IsOnHome: true } week)
        {
            // Those of later days are no news yet.
            var open = week.OpenMissions.ToHashSet<WSOrderedMissionDetail>();
            Add(week.GetCanAddValueMissions().Where(open.Contains), IN_GAME_NOTI.NEWBIE_QUEST_EVENT_MISSION);
            Add(week.GetCanAddValueMissions().Where(mission => !open.Contains(mission)), IN_GAME_NOTI.NONE);
        }
        return found;

        void Add(IEnumerable<WSOrderedMissionDetail> missions, IN_GAME_NOTI notice)
        {
            foreach (var mission in missions ?? [])
            {
                if (mission.IsOfType(type))
                    found.Add((mission, notice));
            }
        }
    }

    /// <summary>One notice tells of all that a single deed brought to an end.</summary>
    private void Finish(WSOrderedMissionDetail mission, IN_GAME_NOTI notice, ref bool isTold)
    {
        bool isRepeated = mission.pendingFinishedButNotClaim > 0 && mission.IsDailyMission();
        if (!isRepeated && !mission.IsCompleted())
            return;
        ApplicationManager.LogEvent("mission_complete", ("missionId", mission.missionId));
        var (progress, target) = mission.GetRequirement();
        if (!isTold && notice != IN_GAME_NOTI.NONE)
            ApplicationManager.ShowOrQueueInGameNoti(notice, mission.GetLocalizedDesc(), isRepeated ? target : progress, target);
        isTold |= notice != IN_GAME_NOTI.NONE;
        if (isRepeated)
            ClaimBPMission(mission);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnMissionDone);
    }
}
