namespace Cindertide.Devtools;

/// <summary>
/// Looks for ways to buy, open, sell and trade again that end with more of a currency than they began with. What chance
/// decides counts with its average.
/// </summary>
public static class TradeCircles
{
    private const int Draws = 400;

    /// <summary>Steps of the longest circle.</summary>
    private const int MostSteps = 8;

    private sealed record Trade(string Name, Dictionary<string, double> Price, Dictionary<string, double> Goods);

    /// <summary>One line for each currency that can be made from itself; what can be had once makes no circle. It draws, so the player is another one afterwards.</summary>
    public static List<string> Find(IEnumerable<Deal> deals)
    {
        List<Trade> trades = [.. deals.Where(deal => !deal.IsFree && deal.Goods.Count > 0 && deal.Left?.Invoke() is null or > 1)
            .Select(deal => new Trade(deal.ToString(), Count(deal.Price, 1), GoodsOf(deal)))];
        return [.. trades.SelectMany(trade => trade.Price.Keys).Distinct().Select(currency => Gain(currency, trades)).OfType<string>()];
    }

    /// <summary>
    /// For one unit of the currency: what each thing costs at least, and what can be made of each thing at most. A trade whose goods make
    /// more than its price costs closes the circle.
    /// </summary>
    private static string? Gain(string currency, List<Trade> trades)
    {
        var costs = new Dictionary<string, double> { [currency] = 1 };
        var worths = new Dictionary<string, double> { [currency] = 1 };
        for (int step = 0; step < MostSteps; step++)
        {
            foreach (var trade in trades)
            {
                double cost = trade.Price.Sum(part => part.Value * costs.GetValueOrDefault(part.Key, double.PositiveInfinity));
                double worth = trade.Goods.Sum(good => good.Value * worths.GetValueOrDefault(good.Key));
                if (worth > cost * 1.0001)
                    return FormattableString.Invariant($"{trade.Name} makes {worth:0.##} {currency} of {cost:0.##}");
                foreach (var (good, amount) in trade.Goods)
                    costs[good] = Math.Min(costs.GetValueOrDefault(good, double.PositiveInfinity), cost / amount);
                if (trade.Price.Count == 1)
                    worths[trade.Price.Keys.First()] = Math.Max(worths.GetValueOrDefault(trade.Price.Keys.First()), worth / trade.Price.Values.First());
            }
        }
        return null;
    }

    /// <summary>With all random rewards drawn and all chests opened.</summary>
    private static Dictionary<string, double> GoodsOf(Deal deal)
    {
        var claims = ClaimRewardHelper.Instance;
        bool isSure = deal.Draw == null && claims.ValidateListRewards(deal.Goods).SequenceEqual(deal.Goods);
        return isSure ? Count(deal.Goods, 1) : Count(Enumerable.Range(0, Draws).SelectMany(_ => claims.ValidateListRewards(deal.Draw?.Invoke() ?? deal.Goods)), Draws);
    }

    private static Dictionary<string, double> Count(IEnumerable<WSRewardData> things, int times) =>
        things.GroupBy(NameOf).ToDictionary(group => group.Key, group => group.Sum(thing => thing.item?.quantity ?? 1.0) / times);

    /// <summary>One drone or piece sells like another of its rank.</summary>
    private static string NameOf(WSRewardData thing) => thing.type switch
    {
        WSRewardData.RewardType.pet => $"drone with {thing.pet.levelEvolution} stars",
        WSRewardData.RewardType.equipment => $"{thing.equipment?.rarity} gear",
        _ => thing.GetItemTypeStr,
    };
}
