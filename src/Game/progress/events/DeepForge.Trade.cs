/*
 * Stocks the event's token shop from the region's goods table. Each reading of TokenShop passes
 * both held stocks through EventTrade.Stock and stores what comes back.
 */
namespace Cindertide.Game;

// What shells buy.
public partial class DungeonEvent_SubmarineVolcano_Data
{
    /// <summary>
    /// Written by the TokenShop getter, so merely reading that property can change them.
    /// </summary>
    private DailyShopData? featuredExchangeData, rewardExchangeData;

    /// <summary>The goods stay as long as the event.</summary>
    public override EventTrade TokenShop => new(this,
        featuredExchangeData = EventTrade.Stock(featuredExchangeData, Goods.Version, () => [.. Region.tradedShips.Draw(timeToActive), .. Goods.GenerateListFeaturedItemData(Chance) ?? []]),
        rewardExchangeData = EventTrade.Stock(rewardExchangeData, Goods.Version, () => Goods.GenerateListDailyItemData(Chance)), sale => sale.percentDecreaseEventSubmarineVolcano);

    protected override int PackStepsPerDay => Region.maxAdsEarnEventPackPerDay;

    /// <summary>
    /// Looked up by the class name, so renaming the class asks for a different random object.
    /// </summary>
    private static Random Chance => DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(nameof(DungeonEvent_SubmarineVolcano_Data));

    private static DailyShopInfo Goods => Region.listRewardExchangeInfo;
}
