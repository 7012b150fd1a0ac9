namespace Cindertide.Game;

/// <summary>What a league gives at the end of a week.</summary>
public static class LeaguePrize
{
    public static List<WSRewardData> Of(SeasonV2PrizeItem league) => Of(league, LeagueSeasonMetaData.Instance.GetConstant().GetCurrentElementBoost());

    /// <summary>Most weeks have prizes of their element.</summary>
    public static List<WSRewardData> Of(SeasonV2PrizeItem league, ICharacterController.Element element) =>
        league.GetRewards(element) is { Count: > 0 } special ? special : league.rewards;

    public static int Amount(WSRewardData reward) => reward.item?.quantity ?? 1;
}
