/*
 * Offers the gift of each VIP level as a deal, open once the level is reached and closed by its
 * mark in ListClaimedOneTimeRwds.
 */
namespace Cindertide.Game;

public partial class VipData : IDeals
{
    private static readonly ResourceLogParams log = new("vip", "null", "claim-gift", "null");

    /// <summary>Each level has one, once.</summary>
    public Deal GiftOf(int level) => new("vip-gift", level)
    {
        Goods = [.. (GameInformation.instance.vipInfo.GetVipInfoForLevel(level)?.gift ?? []).Select(item => new WSRewardData(item))],
        Left = () => level <= vipLevel && !IsClaimedOneTimeReward(level) ? 1 : 0,
        Mark = () => TryClaimOneTimeReward(level),
        Log = log,
    };

    /// <summary>
    /// Level 0 is left out: a table of 4 levels gives 1 to 3.
    /// </summary>
    static IEnumerable<Deal> IDeals.All() =>
        Enumerable.Range(1, GameInformation.instance.vipInfo.levels.Count - 1).Select(DataManager.Instance.playerData.vipData.GiftOf);

    /// <summary>
    /// Sets the field, not VipLevel, whose setter would report the level.
    /// </summary>
    static void IDeals.Prepare() => DataManager.Instance.playerData.vipData.vipLevel = 3;
}
