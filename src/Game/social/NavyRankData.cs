namespace Cindertide.Game;

/// <summary>What the player has seen and claimed of the navy ranks. The rank itself follows from the ships.</summary>
public partial class NavyRankData
{
    /// <summary>The highest rank that was shown.</summary>
    public int lastRank;

    /// <summary>Held ranks when the feature came, and has not opened its screen yet.</summary>
    public bool isOldUser;

    public bool bindedOldUser;
    public DateTime lastReceiveWeeklyRewardTime;

    /// <summary>The levels of all ships that the player owns.</summary>
    public static int GetCurrentPoint() => DataManager.Instance?.mountData.listMountDetail.Where(ship => ship.hasSummoned).Sum(ship => ship.level) ?? 0;

    public static int GetCurrentRankIndex() => NavyRankInfo.Instance.GetRankIndex(GetCurrentPoint());

    /// <summary>Of the way to the next rank, 0 to 1.</summary>
    public static float Progress =>
        NavyRankInfo.Instance.list.ElementAtOrDefault(GetCurrentRankIndex() + 1) is { } next ? (float)GetCurrentPoint() / next.pointRequire : 1;

    /// <summary>Of all ranks that were reached.</summary>
    public static List<BonusEffectDetail> GetAvailableBonusEffect()
    {
        int points = GetCurrentPoint();
        return [.. NavyRankInfo.Instance.list.Where(row => row.pointRequire <= points).Select(row => new BonusEffectDetail(row.bonusEffectInfo) { unLocked = true })];
    }

    public bool IsOldUser() => lastRank == 0 && GetCurrentRankIndex() > 0;

    public DateTime GetNextTimeReceiveWeeklyReward() => lastReceiveWeeklyRewardTime.AddDays(7);

    public bool CanClaimWeeklyReward() => DateTimeHelper.Instance.GetTimeNow() >= GetNextTimeReceiveWeeklyReward();

    public void CheckAndFixDateTimeBug() => lastReceiveWeeklyRewardTime = lastReceiveWeeklyRewardTime.WithinCalendar();

    public void ValidateData()
    {
        if (!bindedOldUser)
            isOldUser = IsOldUser();
        bindedOldUser = true;
        if (lastReceiveWeeklyRewardTime == DateTime.MinValue)
            lastReceiveWeeklyRewardTime = DateTimeHelper.Instance.GetTimeNow();
    }
}
