namespace Cindertide.Game;

/// <summary>What a league gives at the end of this week.</summary>
public static class LeaguePrize
{
    public static List<WSRewardData> Of(SeasonV2PrizeItem league) => league.GetRewards(LeagueSeasonMetaData.Instance.GetConstant().GetCurrentElementBoost());

    public static int Amount(WSRewardData reward) => reward.item?.quantity ?? 1;
}
