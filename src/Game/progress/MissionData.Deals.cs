namespace Cindertide.Game;

public partial class MissionData : IDeals
{
    /// <summary>What the player can be told to do: first what is done and pays, then what is nearest to its end.</summary>
    public IEnumerable<WSOrderedMissionDetail> Next => (EnableStarterMission ? currentStarterMissions : [])
        .Concat(DataManager.Instance.metaEvent_NewbieQuest?.OpenMissions.Where(mission => !mission.IsExpired() || mission.CanBeClaimed) ?? [])
        .Concat(enableSeasonPass ? dailyMissions : []).Concat(OpenWeeklyMissions)
        .Where(mission => !mission.isClaimedReward && mission.GetMissionInfo() != null)
        .OrderByDescending(mission => mission.CanBeClaimed).ThenByDescending(mission => mission.GetRequirement() is var (progress, target) ? (float)progress / Math.Max(target, 1) : 0);

    /// <summary>Those of a day or a season begin anew with the next one. Other kinds count their numbers for themselves.</summary>
    public WSOrderedMissionDetail AsItIsNow(WSOrderedMissionDetail mission) =>
        dailyMissions.Concat<WSOrderedMissionDetail>(OpenWeeklyMissions).FirstOrDefault(other => other.GetType() == mission.GetType() && other.missionId == mission.missionId) ?? mission;

    /// <summary>Season points in daily missions that are done and not claimed, each as often as it was done.</summary>
    public int UnclaimedSeasonPoints => dailyMissions.Where(static mission => !mission.isClaimedReward && (mission.IsCompleted() || mission.pendingFinishedButNotClaim > 0))
        .Sum(static mission => Math.Min(mission.GetMissionInfo()?.DailyLoop ?? 0, mission.pendingFinishedButNotClaim) * mission.GetEarnBPPoint());

    /// <summary>The first one of the season that is done and not claimed: what it asked, and how far it is. Without one there are no words.</summary>
    public (string Words, int Progress, int Target) GetSeasonPassCompletedMission()
    {
        if (!dailyMissionIsOn || dailyMissions.Concat<WSOrderedMissionDetail>(OpenWeeklyMissions).FirstOrDefault(static mission => mission.IsCompleted() && !mission.isClaimedReward) is not { } done)
            return ("", 0, 0);
        var (progress, target) = done.GetRequirement();
        return (done.GetLocalizedDesc(), progress, target);
    }

    /// <summary>Of all lists.</summary>
    private IEnumerable<WSOrderedMissionDetail> All => AllStarterMissions.Concat(dailyMissions).Concat(OpenWeeklyMissions)
        .Concat(DataManager.Instance.EventRecords.SelectMany(record => record.EventMissions));

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.missionData.All.Select(mission => mission.Reward);

    static void IDeals.Prepare()
    {
        var missions = DataManager.Instance.missionData;
        missions.InitFirstMission();
        missions.ResetDailyMission(null);
        foreach (var mission in missions.All)
            mission.currentValue = mission.GetRealTargetValue();
    }
}
