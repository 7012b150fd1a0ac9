using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A reward as tables name it, with the mark whether it was claimed.</summary>
public class RewardInfo
{
    public bool claim;

    /// <summary>150 stands for a ship, 70000 and above for a drone.</summary>
    public ItemInfo.ItemID reward;

    public int quantity;

    /// <summary>Ship: its type, then perhaps ":" and the soul stones for who owns it. Drone: stars. Equipment: rarity + 1.</summary>
    public string extentData;

    public RewardInfo()
    {
    }

    public RewardInfo(RewardInfo other)
    {
        claim = other.claim;
        reward = other.reward;
        quantity = other.quantity;
        extentData = other.extentData;
    }

    public RewardInfo(ItemInfo.ItemID reward, int quantity, bool claim)
    {
        this.reward = reward;
        this.quantity = quantity;
        this.claim = claim;
        extentData = "";
    }
}

public class ItemInfoWithWeight : Weightable
{
    public ItemInfo reward;
}

/// <summary>An item reward in the configuration of an event.</summary>
public class EventRewardData
{
    public ItemInfo.ItemID rewardId;
    public int quantity;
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

public class EventPrizeInfo
{
    public EventPrize prize;
    public Picture icon;
}

public class LeaderboardEventPrizeInfo : DataAsset
{
    public List<EventPrizeInfo> prizeInfos = [];
}
