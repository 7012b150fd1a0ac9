namespace Cindertide.Game;

// What the player gets from the fireworks: rockets, prizes on the way, tokens.
public partial class MetaEvent_FireworksData : IDeals
{
    private const string Placement = "event-fire-works", RocketsOfDay = "fireworks";

    /// <summary>Had with twice the tokens.</summary>
    public List<string> purchasedPackIds = [];

    public int doubleFirstBuyTokenVersion;

    /// <summary>The player has the gift of the first visit.</summary>
    public bool givedFirstReward;

    /// <summary>By the rockets that they asked for.</summary>
    private List<int> claimedMilestones = [];

    public Deal Welcome => new("fireworks-welcome")
    {
        Goods = ItemText.ReadRewards(RemoteConfig.introRewards, '/'),
        Left = () => IsEventActive && !givedFirstReward ? 1 : 0,
        Mark = () => givedFirstReward = true,
        Log = new(Placement, "first-reward", "claim-reward", "null"),
    };

    /// <summary>Prizes for many rockets, in the order of <see cref="FireBase_MetaEvent_Fireworks_Value.TotalMilestone"/>.</summary>
    public IEnumerable<Deal> Milestones => RemoteConfig.TotalMilestone.Select(milestone => new Deal("fireworks-milestone", milestone.DrawRequired)
    {
        Goods = milestone.Rewards.ConvertAll(OfGreatPrize),
        Left = () => IsEventActive && NumDrawnTotal >= milestone.DrawRequired && !IsClaimed(milestone) ? 1 : 0,
        Mark = () =>
        {
            claimedMilestones.Add(milestone.DrawRequired);
            ApplicationManager.LogEvent("event_start_floor", ("event_id", ReportId), ("floor_id", RemoteConfig.TotalMilestone.IndexOf(milestone) + 1),
                ("reward", DataHelper.ConvertToString(milestone.Rewards)));
        },
        Log = new(Placement, "claim-mile-stone", "claim-reward", "null"),
    });

    /// <summary>For the rockets of one day, where operators give any. They come by mail as soon as they are reached.</summary>
    public IEnumerable<Deal> DayPrizes => RemoteConfig.DailyMilestone.Select(milestone => new Deal("fireworks-day", milestone.DrawRequired)
    {
        Goods = milestone.Rewards.ConvertAll(OfGreatPrize),
        Left = () => IsEventActive && DataManager.Instance.dayCounts[RocketsOfDay] >= milestone.DrawRequired && DataManager.Instance.dayCounts[$"{RocketsOfDay}.{milestone.DrawRequired}"] == 0 ? 1 : 0,
        Mark = () => DataManager.Instance.dayCounts[$"{RocketsOfDay}.{milestone.DrawRequired}"] = 1,
    });

    public override IEnumerable<Deal> Prizes
    {
        get
        {
            // After a start the board of a season that is over has not been read.
            if (RemoteConfig.TotalMilestone.Count == 0 && GameInformation.instance.EventFireworksSeasonConfig.GetSeasonTreeConfig(OperatingSeason) is { } board
                && GameJson.TryRead(board, "The fireworks that are over", out FireBase_MetaEvent_Fireworks_Value? settings))
                RemoteConfig = settings;
            return Milestones;
        }
    }

    /// <summary>Packs of tokens: those of the day, each time for its next price, and those of the store.</summary>
    public IEnumerable<Deal> Packs => RemoteConfig.eventPackInfo.Select(PackOf);

    public override IEnumerable<Deal> MoreTokens => Packs;

    private IEnumerable<WSRewardData> PrizesThere => SlotDatas.Where(slot => slot.Remain > 0).SelectMany(slot => slot.Rewards);

    public Deal Rockets(int count)
    {
        int price = RemoteConfig.PriceDraw10 * (count / 10) + RemoteConfig.PriceDraw1 * (count % 10);
        List<WSRewardData> won = [];
        return new("fireworks", count)
        {
            Price = [new(Token, price)],
            Goods = [.. PrizesThere],
            StandsOn = () => string.Join(' ', PrizesThere),
            Draw = () => won = Fire(count),
            Left = () => IsEventActive && count > 0 ? PrizesLeft / count : 0,
            Mark = () =>
            {
                ApplicationManager.LogEvent(
                    "event_exchange_item", ("event_id", ReportId), ("reward", DataHelper.ConvertToString(won)), ("currency", Token), ("price", price), ("count", NumDrawnTotal));
                foreach (var prize in DayPrizes)
                    prize.Send(LetterTitle);
            },
            Log = new(Placement, $"roll-{count}", "claim-reward", "null"),
        };
    }

    /// <summary>A season that comes again, as the clock was ahead, has welcomed the player before.</summary>
    public override void Begin(WSEventData description)
    {
        base.Begin(description);
        givedFirstReward = !DataManager.Instance.GenerateRewardOnce($"fireworks-begun-{description.eventId}");
    }

    public bool IsClaimed(EventFireworksMilestoneConfig milestone) => claimedMilestones.Contains(milestone.DrawRequired);

    /// <summary>Of a pack of the store, which brings twice the tokens the first time.</summary>
    public List<WSRewardData> GoodsOf(EventFireworksPackInfo pack) => !CanX2Token(pack.packId) ? pack.rewards
        : pack.rewards.ConvertAll(reward => reward.item is { } item && item.infoId == Token ? new(Token, 2 * item.quantity) : reward);

    public bool CanX2Token(string packId) => RemoteConfig.activeDoubleFirstBuyToken && !purchasedPackIds.Contains(packId);

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.metaEvent_Fireworks is not { } fireworks ? []
        : [fireworks.Welcome, fireworks.Rockets(1), fireworks.Rockets(fireworks.MostAtOnce), fireworks.NewBoard, .. fireworks.Milestones, .. fireworks.Packs.Where(pack => pack.Product == null)];

    static void IDeals.Prepare()
    {
        var fireworks = DataManager.Instance.metaEvent_Fireworks!;
        fireworks.Fire(fireworks.PrizesLeft * 4 / 5);
        fireworks.NumDrawnTotal = int.MaxValue / 2;
    }

    private Deal PackOf(EventFireworksPackInfo pack)
    {
        if (DataHelper.Convert(pack.listPrices) is not { } prices)
            return StoreGoods.Find(pack.packId)!;
        var (today, counter) = (DataManager.Instance.dayCounts, $"pack.{pack.packId}");
        var price = prices[Math.Min(today[counter], prices.Count - 1)];
        return new Deal("fireworks-pack", pack.packId)
        {
            Price = price.Things(),
            Goods = pack.rewards,
            Left = () => IsEventActive ? prices.Count - today[counter] : 0,
            StandsOn = () => prices[Math.Min(today[counter], prices.Count - 1)].price,
            Alike = prices.Skip(today[counter]).TakeWhile(next => next.price == price.price).Count(),
            Stock = prices.TakeWhile(each => each.price == 0).Count(),
            Next = DateTimeHelper.Instance.CalculateNextDay,
            Ends = timeToInActive,
            Mark = () => today[counter]++,
            Log = new(Placement, "claim-token", "claim-reward", "null"),
        }.ForVideos(price, "fireworks-pack").AllIfFree;
    }

    /// <summary>Soul stones of whichever ship become those of the great prize.</summary>
    private WSRewardData OfGreatPrize(WSRewardData reward) =>
        reward.item is { } item && ItemInfo.IsShipShardItem(item.infoId) && MainMount != IMountInfo.MountType.None ? new(ItemInfo.ItemIdFromMountType(MainMount), item.quantity) : reward;
}
