namespace Cindertide.Game;

// What starfish buy.
public partial class EventExpeditionData
{
    private DailyShopData? featuredExchangeData, rewardExchangeData;

    /// <summary>The goods stay as long as the event.</summary>
    public override EventTrade TokenShop => new(this,
        featuredExchangeData = EventTrade.Stock(featuredExchangeData, Goods.Version, () => [.. Design.tradedShips.Draw(timeToActive), .. Goods.GenerateListFeaturedItemData(Chance) ?? []]),
        rewardExchangeData = EventTrade.Stock(rewardExchangeData, Goods.Version, () => Goods.GenerateListDailyItemData(Chance)), _ => 0);

    /// <summary>What lies beside the chest of a map. It can be had once the chest was opened, one after the other.</summary>
    public IEnumerable<Deal> GoodsAt(int map) => DataHelper.GetNodePurchaseTracker(this, map).Select(goods => new Deal("expedition-goods", $"{map}.{goods.Node}")
    {
        Price = goods.Price?.Things() ?? [],
        Goods = goods.Item,
        Left = () => isStillActive && goods.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE ? 1 : 0,
        IsSent = good => good.item?.infoId is ItemInfo.ItemID.Random_Shard_Element or ItemInfo.ItemID.RandomSoultone,
        Mark = () =>
        {
            goods.Status = MetaEvent_RoadGiftData.STATUS.PURCHASED;
            DataHelper.ResetNodeStatus(this);
        },
        Log = new("expedition", "null", "purchase-pack", "null"),
    });

    private static Random Chance => DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(nameof(EventExpeditionData));

    private DailyShopInfo Goods => Design.listRewardExchangeInfo;
}
