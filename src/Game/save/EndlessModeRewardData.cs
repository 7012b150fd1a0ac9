namespace Cindertide.Game;

/// <summary>The gift box of the endless mode.</summary>
public class EndlessModeRewardData : IResetOnNewDay
{
    public int receivedRewardToday;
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
        rewards = reply.rewards;
    }

    public void ResetOnNewDay() => receivedRewardToday = 0;

    public InventoryData inventoryData => DataManager.Instance.inventoryData;
}
