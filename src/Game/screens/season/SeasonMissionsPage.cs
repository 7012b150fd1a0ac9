using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The missions of the day. They pay by themselves as soon as they are done; midnight brings them back. Where weeks have
/// missions of their own, those stand below, and last the weeks to come.
/// </summary>
public sealed class SeasonMissionsPage : Component
{
    private MissionList list;
    private CDTimeView txtDailyMissionTime;

    /// <summary>Shown while all of them are done.</summary>
    private SceneObject finished;
    private Text txtFinished;

    private Template lockedWeek;
    private SceneObject weeksHolder;
    private readonly List<LockedWeeklyMissionsController> lockedWeeks = [];

    public SeasonPassPanel Window { get; set; }

    public bool HasReward => Shown.Exists(mission => mission.CanBeClaimed);

    private static List<WSOrderedMissionDetail> Shown => [.. Missions.dailyMissions, .. Missions.OpenWeeklyMissions];

    private static MissionData Missions => DataManager.Instance.missionData;

    public void Refresh()
    {
        list.PlaceOf = Window.PlaceOf;
        list.Changed = Window.ShowBadges;
        var shown = Shown;
        list.Show(shown);
        int[] coming = [.. Missions.WeeksToCome];
        lockedWeeks.Show(coming.Length, lockedWeek, weeksHolder, (week, i) =>
        {
            week.SetData(coming[i]);
            week.Object.MoveToFront();
        });
        finished.Active = shown.TrueForAll(mission => mission.isClaimedReward);
        bool isMoreToCome = Missions.OpenWeeklyMissions.Any() && !Missions.IsAllWeeklyMissionsCompleted();
        txtFinished.Content = Terms.Get(isMoreToCome ? "UI/BattlePassMissionsFinishedWeekly" : "UI/BattlePassMissionsFinishedAll");
        list.Object.Active = !finished.Active;
        txtDailyMissionTime.Load(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1), Refresh);
        txtDailyMissionTime.Play();
    }
}
