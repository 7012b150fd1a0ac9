namespace Cindertide.Game;

/// <summary>The player's VIP level and its claimed gifts.</summary>
public partial class VipData
{
    public int vipLevel;
    public int vipPoint;
    public int vipAutoOpenVideoRewardDailyCount;

    /// <summary>One mark for each level of the table.</summary>
    public List<bool> ListClaimedOneTimeRwds = [];

    public void ValidateData()
    {
    }
}
