namespace Cindertide.Game;

public partial class MissionData : IDeals
{
    /// <summary>Of all lists.</summary>
    private IEnumerable<WSOrderedMissionDetail> All => AllStarterMissions.Concat(dailyMissions)
        .Concat(DataManager.Instance.SubmarineVolcanoData?.EventMissions ?? []).Concat(DataManager.Instance.metaEvent_Fireworks?.EventMissions ?? []);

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
