namespace Cindertide.Game;

// What else the tree's tokens buy.
public partial class MetaEvent_RoadGiftData
{
    private DailyShopData? featuredExchangeData;

    public override EventTrade? TokenShop => new(this,
        featuredExchangeData = EventTrade.Stock(featuredExchangeData, Goods.Version,
            () => [.. RemoteConfig.tradedShips.Draw(timeToActive), .. Goods.GenerateListFeaturedItemData(Chance) ?? []]),
            null, sale => sale.percentDecreaseEventFortuneTree);

    protected override int PackStepsPerDay => RemoteConfig.maxAdsEarnEventPackPerDay;

    private static Random Chance => DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(nameof(MetaEvent_RoadGiftData));

    private DailyShopInfo Goods => RemoteConfig.exchangeShop;
}
