using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An item reward in the configuration of an event.</summary>
public class EventRewardData
{
    [Good]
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

/// <summary>For whom a prize of a board is. A value of 0 asks for nothing.</summary>
public abstract class PrizeTier
{
    /// <summary>For the top ranks down to this one.</summary>
    public int absoluteRank;

    /// <summary>For this top share of the players, in percent.</summary>
    public float percentageRank;

    public int minimumScore;

    public string RankText => absoluteRank >= 1 ? absoluteRank.ToString(Terms.Culture) : percentageRank > 0 ? string.Create(Terms.Culture, $"{percentageRank}%") : "";

    public bool IsFor(int rank, float percentage, float score) =>
        minimumScore <= score && (absoluteRank <= 0 || rank <= absoluteRank) && (percentageRank <= 0 || percentage <= percentageRank);
}

/// <summary>A prize of an event's leaderboard, as it is sent with the event.</summary>
public class DungeonEventPrize : PrizeTier
{
    public EventPrize prize;
    public List<WSRewardData> rewards = [];
}

public class EventPrizeInfo
{
    public EventPrize prize;
    public Picture icon;
}

/// <summary>How the prizes of event leaderboards look.</summary>
public class LeaderboardEventPrizeInfo : DataAsset
{
    public List<EventPrizeInfo> prizeInfos = [];

    public Picture? IconOf(EventPrize prize) => prizeInfos.Find(info => info.prize == prize)?.icon;

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var prize in Enum.GetValues<EventPrize>().Where(prize => prize != EventPrize.None))
            flaws.Expect(IconOf(prize) != null, $"{prize} of event leaderboards has no icon");
        return flaws;
    }
}

/// <summary>What a day of the sky tour brings, the best prize first.</summary>
public class TourTheSkyDailyPrizeInfo : DataAsset
{
    public List<TourTheSkyDailyPrizeItem> prizes = [];

    public TourTheSkyDailyPrizeItem? Reached(int rank, float percentage, float score) => prizes.Find(prize => prize.IsFor(rank, percentage, score));

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        foreach (var item in prizes)
            flaws.Rewards(item.rewards.Select(reward => new WSRewardData(reward)), $"prize {item.prize} of the sky tour");
        flaws.Expect(prizes.DistinctBy(item => item.prize).Count() == prizes.Count, "two prizes of the sky tour have one number");
        return flaws;
    }
}

public class TourTheSkyDailyPrizeItem : PrizeTier
{
    public int prize;

    [Good]
    public List<StackableItemData> rewards = [];

    public Picture icon;

    /// <summary>The places that win it.</summary>
    public string topDescription = "";
}

/// <summary>Where the prizes of event leaderboards and of the sky tour stand.</summary>
public class EventInfo
{
    public string eventPrizeInfoPath = "DataObject/Leaderbroad/LeadboardEventPrizeInfo";
    public string tourTheSkyDailyPrizeInfoPath = "DataObject/Leaderbroad/TourTheSkyDailyPrizeInfo";

    public LeaderboardEventPrizeInfo eventPrizeInfo => Assets.Load<LeaderboardEventPrizeInfo>(eventPrizeInfoPath)!;

    public TourTheSkyDailyPrizeInfo tourTheSkyDailyPrizeInfo => Assets.Load<TourTheSkyDailyPrizeInfo>(tourTheSkyDailyPrizeInfoPath)!;
}
