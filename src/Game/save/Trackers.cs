using Cindertide.Engine;

namespace Cindertide.Game;

public class ThankYouLetterHistory
{
    public List<ThankYouLetterTracker> ListClaimedMails = [];

    public void InitData() => ListClaimedMails = [];
}

/// <summary>One compensation letter that was claimed.</summary>
public class ThankYouLetterTracker
{
    public DateTime ClaimedAt;
    public string Id;
}

/// <summary>How many of one event token dropped in battles today.</summary>
public class DropTokenTracker
{
    public string Key;
    public ItemInfo.ItemID ItemId;
    public int Count;
}

/// <summary>A reward mail that was made once and is not made again.</summary>
public class RewardGeneratedTracker
{
    public string Id;
    public DateTime DateGenerated;
}

/// <summary>The gift box of the endless mode.</summary>
public class EndlessModeRewardData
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

    public InventoryData inventoryData => DataManager.Instance.inventoryData;
}

public class TourTheSkyDailyPrizeInfo : DataAsset
{
    public List<TourTheSkyDailyPrizeItem> prizes = [];
}

public class TourTheSkyDailyPrizeItem
{
    public int prize;
    public int absoluteRank;

    /// <summary>In percent.</summary>
    public float percentageRank;

    public int minimumScore;
    public List<StackableItemData> rewards = [];
    public Picture icon;
    public string topDescription;
}
