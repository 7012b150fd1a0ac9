using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The missions of the day. They pay by themselves as soon as they are done; midnight brings them back.</summary>
public sealed class SeasonMissionsPage : Component
{
    private MissionList list;
    private CDTimeView txtDailyMissionTime;

    /// <summary>While all of them are done.</summary>
    private SceneObject finished;

    public SeasonPassPanel Window { get; set; }

    public bool HasReward => Missions.dailyMissions.Exists(mission => mission.CanBeClaimed);

    private static MissionData Missions => DataManager.Instance.missionData;

    public void Refresh()
    {
        list.PlaceOf = Window.PlaceOf;
        list.Changed = Window.ShowBadges;
        list.Show(Missions.dailyMissions);
        finished.Active = Missions.dailyMissions.TrueForAll(mission => mission.isClaimedReward);
        list.Object.Active = !finished.Active;
        txtDailyMissionTime.Load(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1), Refresh);
        txtDailyMissionTime.Play();
    }
}
