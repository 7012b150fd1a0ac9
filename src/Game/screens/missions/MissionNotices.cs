namespace Cindertide.Game;

/// <summary>Missions as home shows them.</summary>
public sealed class MissionNotices(DataManager save) : IHomeFeature
{
    /// <summary>Rewards wait.</summary>
    public NoticeBadgeType Notice => NewsCount > 0 ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public int NewsCount => save.achievementData.Shown.Count(static achievement => achievement.Reward.IsOpen) + FirstMissions(save);

    public static bool OfFirstMissions(DataManager save) => FirstMissions(save) > 0;

    private static int FirstMissions(DataManager save) => save.missionData.EnableStarterMission ? save.missionData.currentStarterMissions.Count(static mission => mission.CanBeClaimed) : 0;
}
