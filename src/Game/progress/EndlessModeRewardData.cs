/*
 * Carries one reply about the gift box, field by field, and works out how many boxes today still
 * allows: the configured limit less today's count, never below 0, so 5 allowed and 7 counted give
 * 0.
 */
namespace Cindertide.Game;

/// <summary>The gift box of the endless mode.</summary>
public class EndlessModeRewardData
{
    public int limitPoint;
    public int currentPoint;
    public int lastPoint;
    public bool canGetMoreReward;
    public bool canGetCurrentReward;
    public int rewardAvailableTimeLeft;
    public List<WSRewardData> rewards = [];

    public EndlessModeRewardData()
    {
    }

    public EndlessModeRewardData(WSEndlessModeRewardData reply)
    {
        limitPoint = reply.limitPoint;
        currentPoint = reply.endPoint;
        lastPoint = reply.startPoint;
        canGetMoreReward = reply.canGetMoreReward;
        canGetCurrentReward = reply.canGetCurrentReward;
        rewardAvailableTimeLeft = reply.rewardAvailableTimeLeft;
        // The reply's own list is taken, not a copy, so both share later changes.
        rewards = reply.rewards;
    }

    /// <summary>Boxes that today can still bring.</summary>
    public static int Left => Math.Max(GameInformation.instance.endlessModeInfo.dailyBattleGiftBoxInfo.MaxGiftRemote - DataManager.Instance.dayCounts[DayCounts.GiftBox], 0);
}
