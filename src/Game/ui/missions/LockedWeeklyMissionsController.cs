using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Stands in for the missions of a week that has not opened yet: when it opens, what all of them pay and, pale, what they will ask.</summary>
public sealed class LockedWeeklyMissionsController : Component
{
    private CDTimeView textTimeLeft;
    private Text textTotalRewardsCount;
    private Template cell;
    private SceneObject holder;

    private readonly List<MissionCellLockedPropController> cells = [];

    /// <param name="week">Of this month, from 1. One that the catalogue lacks pays nothing.</param>
    public void SetData(int week) =>
        SetData(DOListMission.Instance.ListWeeklyBattlePassMission.Find(missions => missions.week == week) ?? new() { week = week });

    public void SetData(WeeklyMissionInformation missions)
    {
        var clock = DateTimeHelper.Instance;
        var opening = clock.CalculateNextWeek().AddDays(7 * (missions.week - clock.GetCurrentWeek() - 1));
        textTimeLeft.Load(opening);
        textTimeLeft.Play();
        textTotalRewardsCount.Content = Constant.FormatMoneyDisplay(missions.SeasonPoints);
        var all = missions.All.ToList();
        cells.Show(all.Count, cell, holder, (shown, i) => shown.SetData(all[i], opening));
    }

    public void Show() => Object.Active = true;

    public void Hide() => Object.Active = false;
}
