namespace Cindertide.Game;

/// <summary>Missions as home shows them.</summary>
public sealed class MissionNotices(DataManager save) : IHomeFeature
{
    /// <summary>A reward waits.</summary>
    public NoticeBadgeType Notice => save.achievementData.HasReward || OfFirstMissions(save) ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public static bool OfFirstMissions(DataManager save) => save.missionData.EnableStarterMission && save.missionData.currentStarterMissions.Exists(mission => mission.CanBeClaimed);
}
