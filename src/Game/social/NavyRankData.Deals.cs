namespace Cindertide.Game;

// What the navy pays.
public partial class NavyRankData : IDeals
{
    public Deal WeeklyPay => new("navy-pay")
    {
        Goods = NavyRankInfo.Instance.list[GetCurrentRankIndex()].weeklyRewards,
        Left = () => CanClaimWeeklyReward() ? 1 : 0,
        Log = new("navy-rank", "weekly-reward", "claim-reward"),
        Next = GetNextTimeReceiveWeeklyReward,
        Mark = () => lastReceiveWeeklyRewardTime = DateTimeHelper.Instance.GetTimeNow(),
    };

    /// <summary>Of all ranks since the last one that was shown.</summary>
    public Deal GiftOfNewRanks
    {
        get
        {
            int rank = GetCurrentRankIndex();
            return new("navy-rank", rank)
            {
                Goods = ClaimRewardHelper.Instance.MergeListReward([.. NavyRankInfo.Instance.list.Take(rank + 1).Skip(lastRank + 1).SelectMany(passed => passed.firstTimeRewards)]),
                Left = () => rank > lastRank ? 1 : 0,
                Mark = () => lastRank = rank,
                Log = new("navy-rank", "rank-up", "claim-reward"),
            };
        }
    }

    static IEnumerable<Deal> IDeals.All()
    {
        var navy = DataManager.Instance.mountData.navyRankData;
        return [navy.WeeklyPay, navy.GiftOfNewRanks];
    }

    static void IDeals.Prepare() => DataManager.Instance.mountData.navyRankData.lastReceiveWeeklyRewardTime = DateTimeHelper.Instance.GetTimeNow().AddDays(-8);
}
