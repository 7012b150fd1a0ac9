namespace Cindertide.Devtools;

/// <summary>
/// Compares what deals take with what they bring, in diamonds. A slip in a table is many times too much, or too little. It wants a player
/// in mid-game: gold is rare before.
/// </summary>
public static class DealWorths
{
    /// <summary>No bargain is that good, and no price that bad.</summary>
    private const float MostTimes = 8;

    /// <summary>What costs nothing is compared with others of its kind, where there are some. The last step of a ladder pays much more than the first.</summary>
    private const float MostTimesOfGifts = 30;

    private const int FewestGifts = 4;

    /// <summary>Enough for goods that seldom come.</summary>
    private const int Boards = 300;

    /// <summary>One line for each deal that is far off. It draws goods of the day, so the player is another one afterwards.</summary>
    public static List<string> Find(IEnumerable<Deal> deals)
    {
        List<Deal> all = [.. deals.Where(deal => deal.Draw == null), .. GoodsOfDays()];
        var faults = all.Where(deal => !deal.IsFree).Select(Judge).OfType<string>().ToList();
        foreach (var kind in all.Where(deal => deal.IsFree && InDiamonds(deal.Goods).Sum > 0).GroupBy(deal => deal.Kind).Where(kind => kind.Count() >= FewestGifts))
        {
            var worths = kind.Select(deal => (Deal: deal, Worth: InDiamonds(deal.Goods).Sum)).OrderBy(gift => gift.Worth).ToList();
            float usual = worths[worths.Count / 2].Worth;
            faults.AddRange(worths.Where(gift => gift.Worth > usual * MostTimesOfGifts).Select(gift => $"{gift.Deal} brings {Text(gift.Deal.Goods)}, others of its kind about {usual:0} diamonds"));
        }
        return [.. faults.Distinct()];
    }

    private static string? Judge(Deal deal)
    {
        var (price, goods) = (InDiamonds(deal.Price), InDiamonds(deal.Goods));
        if (!price.IsWhole || price.Sum <= 0 || goods.Sum <= 0)
            return null;
        bool isOff = goods.Sum > price.Sum * MostTimes || goods.IsWhole && goods.Sum * MostTimes < price.Sum;
        return isOff ? $"{deal} takes {Text(deal.Price)} for {Text(deal.Goods)}, which is worth {goods.Sum:0} diamonds" : null;
    }

    /// <summary>All packs of many boards.</summary>
    private static IEnumerable<Deal> GoodsOfDays()
    {
        var shop = DataManager.Instance.shopData;
        for (int day = 0; day < Boards; day++)
        {
            shop.ResetOnNewDay();
            for (int place = 0; place < shop.dailyShopV2.items.Count; place++)
            {
                for (var offer = shop.dailyShopV2.items[place]; offer.numberOfPacks > 0; offer.numberOfPacks--)
                    yield return shop.TodaysGood(place);
            }
        }
    }

    /// <summary>Not whole when something has no value of its own, as a drone or a token.</summary>
    private static (float Sum, bool IsWhole) InDiamonds(List<WSRewardData> things)
    {
        var values = SeasonPassItemValue.Instance.dataValues;
        return (things.Sum(thing => thing.item?.infoId == ItemInfo.ItemID.gold ? CashShop.PriceOf(thing.item.quantity) : SeasonPassItemValue.InDiamonds([thing])),
            things.TrueForAll(thing => thing.item != null && values.ContainsKey(thing.item.infoId)));
    }

    private static string Text(List<WSRewardData> things) => string.Join(", ", things);
}
