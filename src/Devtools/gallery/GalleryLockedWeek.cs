/*
 * Shows a locked week two after the current one. Its easy, medium and hard missions come from
 * index 2 of the weekly lists, so there must be at least three.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The week after next, with the missions of the month's third one.</summary>
public sealed class GalleryLockedWeek : Component
{
    private LockedWeeklyMissionsController week;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        var missions = DOListMission.Instance.ListWeeklyBattlePassMission[2];
        week.SetData(new WeeklyMissionInformation
        {
            week = DateTimeHelper.Instance.GetCurrentWeek() + 2,
            easyMissionList = missions.easyMissionList, mediumMissionList = missions.mediumMissionList, hardMissionList = missions.hardMissionList,
        });
    }
}
