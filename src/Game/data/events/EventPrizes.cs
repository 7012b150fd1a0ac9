using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An item reward in the configuration of an event.</summary>
public class EventRewardData
{
    public ItemInfo.ItemID rewardId;
    public int quantity;

    public static List<WSRewardData> Rewards(List<EventRewardData> rewards) => rewards.ConvertAll(reward => new WSRewardData(new StackableItemData(reward.rewardId, reward.quantity)));
}

public enum EventPrize
{
    None = -1,
    Prize1 = 0,
    Prize2 = 1,
    Prize3 = 2,
}

/// <summary>One tier of an event's leaderboard.</summary>
public class DungeonEventPrize
{
    public EventPrize prize;
    public List<WSRewardData> rewards = [];

    /// <summary>For the top ranks down to this one; below 1 the share decides.</summary>
    public int absoluteRank;

    /// <summary>For this top share of the players, in percent.</summary>
    public float percentageRank;

    public int minimumScore;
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
