using Value = (string Key, object Value);

namespace Cindertide.Game;

// How newcomers get on with their first missions.
public partial class MissionData
{
    private static DateTime Now => DateTimeHelper.Instance.GetTimeNow();

    private static Value StageReached => ("stage_id", DataManager.Instance.storyModeData.currentMap);

    private static Value TimeInGame => ("lifetime_spent", FBUtils.ToTimeBlock(Now - DataManager.Instance.playerData.firstLoginTime));

    /// <summary>Since they were first looked at.</summary>
    private Value TimeNeeded => ("time_complete", FBUtils.ToTimeBlock(firstOpenStarterMissionTab ? Now - firstOpenStarterMissionTabTime : TimeSpan.Zero));

    /// <summary>The player has them before his eyes.</summary>
    public void ReportFirstLook()
    {
        if (firstOpenStarterMissionTab || !canLogEventMission)
            return;
        (firstOpenStarterMissionTab, firstOpenStarterMissionTabTime) = (true, Now);
        ApplicationManager.enableSave = true;
        ApplicationManager.LogEvent("starter_mission_first_open", StageReached, TimeInGame);
    }

    /// <summary>The first one that was claimed, and the last.</summary>
    internal void ReportClaim(WSOrderedMissionDetail mission)
    {
        if (!canLogEventMission || !AllStarterMissions.Contains(mission))
            return;
        Value id = ("mission_id", mission.missionId);
        if (!firstCompleteMission)
        {
            firstCompleteMission = true;
            ApplicationManager.LogEvent("starter_mission_first_complete", StageReached, TimeInGame, TimeNeeded, id);
        }
        var player = DataManager.Instance.playerData;
        if (finishedAllStarterMissions)
            ApplicationManager.LogEvent("starter_mission_all_complete", StageReached, TimeInGame, TimeNeeded, id, ("day_active", player.DayActiveCount), ("session_count", player.sessionCount));
    }
}
