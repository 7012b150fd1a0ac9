#nullable disable
using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

public class WSClaimMissionRewardResponse : WSBaseDataResponse
{
    /// <summary>Of the player levels that the mission's experience reaches.</summary>
    public List<StackableItemData> levelUpRewards = [];
}

public partial class WebserviceHelper
{
    /// <summary>Marks the mission, pays its season points and shows what else it gives; that is granted by the caller.</summary>
    public void ClaimMissionReward(WSOrderedMissionDetail mission, ServiceAnswer<WSClaimMissionRewardResponse> answer)
    {
        if (mission.isClaimedReward)
        {
            answer?.Invoke(false, null, null);
            return;
        }
        var info = mission.GetMissionInfo();
        mission.isClaimedReward = true;
        if (mission is WSDailyMissionDetail daily && ++daily.CountClaimed < (info?.DailyLoop ?? 0))
        {
            daily.isClaimedReward = false;
            int target = daily.GetRealTargetValue();
            while (target > 0 && daily.currentValue > target)
                daily.currentValue -= target;
        }
        mission.pendingFinishedButNotClaim = Math.Max(mission.pendingFinishedButNotClaim - 1, 0);
        var reply = new WSClaimMissionRewardResponse();
        var shown = new List<WSRewardData>();
        foreach (var reward in info?.rewards ?? [])
        {
            if (reward.rewardItem == ItemInfo.ItemID.SeasonPoint)
                Player.seasonPassData.AddPoints(reward.numberOfRewardItem, false);
            else if (reward.rewardItem == ItemInfo.ItemID.exp)
                reply.levelUpRewards = RewardsOfLevels(reward.numberOfRewardItem);
            else
                shown.Add(reward.Convert());
        }
        answer?.Invoke(true, null, reply);
        if (shown.Count > 0)
            World.Current.Routines.Start(Show(shown));
    }

    private static IEnumerator Show(List<WSRewardData> rewards)
    {
        foreach (var reward in rewards)
            yield return PopupManager.Instance.CreatePopupReward(reward);
    }

    private static List<StackableItemData> RewardsOfLevels(int experience)
    {
        var tables = GameInformation.instance;
        int level = Player.level;
        float total = Player.exp + experience;
        var rewards = new List<StackableItemData>();
        while (!tables.isLevelMaxed(level) && total >= tables.GetExpForLevel(level))
        {
            total -= tables.GetExpForLevel(level++);
            rewards.AddRange(tables.levelUpInfos.GenerateLevelUpReward(level, DataManager.Instance.mountData.originalMountType));
        }
        return rewards;
    }
}
