namespace Cindertide.Game;

public partial class WebserviceHelper
{
    /// <summary>Gives all that a finished mission pays and marks it, in one save. What came is for the caller to show; null when there is nothing to claim.</summary>
    public List<WSRewardData>? ClaimMissionReward(WSOrderedMissionDetail mission)
    {
        if (!mission.CanBeClaimed)
            return null;
        int level = Player.level;
        var log = new ResourceLogParams(mission.IsEventMission() ? "mission" : "season-pass-mission", "null", "claim-reward");
        var given = ClaimRewardHelper.Instance.StartClaimReward(mission.Rewards, onlyReceive: false, Mark, log);
        if (mission.IsDailyMission())
            ApplicationManager.LogEvent("daily_mission_completed", ("mission_id", mission.missionId));
        return given;

        void Mark()
        {
            mission.MarkAsClaimed();
            if (Player.level > level)
                UtilitiesForGamePlayManager.KeepLevelUpRewards(RewardsOfLevels(level + 1, Player.level));
        }
    }

    /// <summary>The home screen tells of them.</summary>
    private static List<StackableItemData> RewardsOfLevels(int first, int last) =>
        [.. Enumerable.Range(first, last - first + 1).SelectMany(level => GameInformation.instance.levelUpInfos.GenerateLevelUpReward(level, DataManager.Instance.mountData.originalMountType))];
}
