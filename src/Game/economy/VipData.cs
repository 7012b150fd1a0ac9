namespace Cindertide.Game;

/// <summary>The player's VIP level and its claimed gifts.</summary>
public partial class VipData : IHomeFeature
{
    private static readonly VipLevelInfo nothing = new();

    public int vipLevel;
    public int vipPoint;

    /// <summary>One mark for each level of the table.</summary>
    public List<bool> ListClaimedOneTimeRwds = [];

    public int VipLevel
    {
        get => vipLevel;
        set
        {
            vipLevel = value;
            TallyHiveController.Instance.SetProperty("player_vip_level", value);
        }
    }

    /// <summary>Who has no level yet is not told what higher ones bring: nothing in the game would explain it.</summary>
    public bool IsKnown => vipLevel > 0;

    /// <summary>From the first point on.</summary>
    public bool IsOnHome => IsKnown || vipPoint > 0;

    public NoticeBadgeType Notice => IsAnyUnClaimReward() ? NoticeBadgeType.Red : NoticeBadgeType.None;

    /// <summary>Gifts of the levels reached; level 0 has none.</summary>
    public int NewsCount => Enumerable.Range(1, Math.Max(vipLevel, 0)).Count(level => !IsClaimedOneTimeReward(level));

    /// <summary>What the player's level gives; nothing while there is no player.</summary>
    public static VipLevelInfo Bonus => DataManager.Instance?.playerData.vipData?.GetCurrentLevelInfo() ?? nothing;

    /// <summary>Every level reached is announced by itself.</summary>
    public void AddPoints(int points)
    {
        var table = GameInformation.instance.vipInfo;
        vipPoint = DataHelper.Sum(vipPoint, points);
        while (table.GetVipInfoForLevel(vipLevel + 1) is { } next && vipPoint >= next.vipPoint)
        {
            int formerAttempts = table.GetVipInfoForLevel(vipLevel)?.shipDungeonV2LimitBonus ?? 0;
            VipLevel++;
            DataManager.Instance.dayCounts[DayCounts.VipChest] = 0;
            ShipDungeonV2Storage.Instance.Data.TodayAttempt += Math.Max(next.shipDungeonV2LimitBonus - formerAttempts, 0);
            EventSystemServiceStatic.DispatchAll(GameConstant.OnUpdateVipPoint);
        }
    }

    public VipLevelInfo? GetCurrentLevelInfo() => GameInformation.instance.vipInfo?.GetVipInfoForLevel(vipLevel);

    public void ValidateData()
    {
        ListClaimedOneTimeRwds ??= [];
        for (int i = ListClaimedOneTimeRwds.Count; i < (GameInformation.instance.vipInfo?.levels.Count ?? 0); i++)
            ListClaimedOneTimeRwds.Add(false);
    }

    /// <summary>True once for each level; the caller grants the gift then.</summary>
    public bool TryClaimOneTimeReward(int levelIdx)
    {
        if (levelIdx < 0 || levelIdx >= ListClaimedOneTimeRwds.Count || ListClaimedOneTimeRwds[levelIdx])
            return false;
        ListClaimedOneTimeRwds[levelIdx] = true;
        return true;
    }

    public bool IsClaimedOneTimeReward(int levelIdx) => levelIdx >= 0 && levelIdx < ListClaimedOneTimeRwds.Count && ListClaimedOneTimeRwds[levelIdx];

    public bool IsAnyUnClaimReward() => NewsCount > 0;
}
