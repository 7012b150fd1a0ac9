using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The week after next, with missions of the day in the place of its own.</summary>
public sealed class GalleryLockedWeek : Component
{
    private LockedWeeklyMissionsController week = null!;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        var missions = DOListMission.Instance.ListDailyBattlePassMissionData;
        week.SetData(new WeeklyMissionInformation
        {
            week = DateTimeHelper.Instance.GetCurrentWeek() + 2,
            easyMissionList = [.. missions.Take(3)], mediumMissionList = [.. missions.Skip(3).Take(2)], hardMissionList = [.. missions.Skip(5).Take(2)],
        });
    }
}
