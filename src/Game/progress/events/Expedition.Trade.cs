namespace Cindertide.Game;

// What starfish buy.
public partial class EventExpeditionData
{
    private DailyShopData? featuredExchangeData, rewardExchangeData;

    /// <summary>The goods stay as long as the event.</summary>
    public override EventTrade TokenShop => new(this,
        featuredExchangeData = EventTrade.Stock(featuredExchangeData, Goods.Version, () => [.. Design.tradedShips.Draw(timeToActive), .. Goods.GenerateListFeaturedItemData(Chance) ?? []]),
        rewardExchangeData = EventTrade.Stock(rewardExchangeData, Goods.Version, () => Goods.GenerateListDailyItemData(Chance)), _ => 0);

    private static Random Chance => DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(nameof(EventExpeditionData));

    private DailyShopInfo Goods => Design.listRewardExchangeInfo;
}
