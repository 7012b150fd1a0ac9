namespace Cindertide.Game;

/// <summary>What the tokens of an event buy while it runs: a ship and its friends, and packs that are used up.</summary>
/// <param name="great">The ship, its drones and its soul stones lie here, too.</param>
/// <param name="sale">What the clearance takes off.</param>
public sealed class EventTrade(IEventData run, DailyShopData great, DailyShopData? daily, Func<MetaEvent_05_Data, float> sale)
{
    /// <summary>None where no ship is traded.</summary>
    public IMountInfo.MountType Ship { get; } = great.items.Find(offer => offer.listItems[0].type == WSRewardData.RewardType.mount)?.listItems[0].rewardMount ?? IMountInfo.MountType.None;

    private bool HasShip => DataManager.Instance.mountData.GetMountDetail(Ship) is { hasSummoned: true };

    private ItemInfo.ItemID Stone => ItemInfo.ItemIdFromMountType(Ship);

    /// <summary>Once the ship is the player's, its soul stones take its place.</summary>
    public Func<Deal>? ForShip => Ship == IMountInfo.MountType.None ? null
        : HasShip ? Offers(thing => thing.item?.infoId == Stone).FirstOrDefault() : Offers(thing => thing.type == WSRewardData.RewardType.mount).First();

    /// <summary>In tokens; 0 once the ship is the player's.</summary>
    public int ShipPrice => ForShip?.Invoke() is { Goods: [{ type: WSRewardData.RewardType.mount }], Price: [var price] } ? price.item.quantity : 0;

    /// <summary>The friends of the ship.</summary>
    public List<Func<Deal>> Drones => [.. Offers(thing => thing.type == WSRewardData.RewardType.pet)];

    public List<Func<Deal>> Packs =>
    [
        .. Offers(thing => thing.item is { } item && (Ship == IMountInfo.MountType.None || item.infoId != Stone)),
        .. daily?.items.Select<DailyShopItemData, Func<Deal>>((offer, place) => () => Of(offer, $"{place}")) ?? [],
    ];

    public IEnumerable<Deal> All => Drones.Concat(Packs).Select(offer => offer()).Concat(ForShip is { } ship ? [ship()] : []);

    /// <summary>The goods that are there; new ones when there are none, or when they come from another table.</summary>
    public static DailyShopData Stock(DailyShopData? held, int version, Func<List<DailyShopItemData>?> draw) =>
        held is { items.Count: > 0 } && held.versionCode == version && held.items.TrueForAll(offer => offer.IsWhole) ? held
            : draw() is { Count: > 0 } items ? new() { items = items, versionCode = version } : held ?? new();

    private IEnumerable<Func<Deal>> Offers(Predicate<WSRewardData> isMeant) =>
        great.items.Select((offer, place) => (offer, place)).Where(entry => isMeant(entry.offer.listItems[0]))
            .Select<(DailyShopItemData Offer, int Place), Func<Deal>>(entry => () => Of(entry.Offer, $"great.{entry.Place}"));

    private Deal Of(DailyShopItemData offer, string place)
    {
        var (thing, price) = (offer.CurrentReward, offer.CurrentPrice);
        int cut = MetaEvent_05_Data.PriceOf(price.price, sale);
        string placement = run.ReportedAs ?? run.ReportId;
        return new Deal("event-trade", $"{run.ReportId}.{run.eventId}.{place}")
        {
            Price = new PriceInfo(price.currency, cut).Things(),
            PriceBefore = cut < price.price ? price.Things() : null,
            Goods = [thing],
            Left = () => run.isStillActive ? offer.Left : 0,
            Stock = offer.maxPacks,
            Mark = () =>
            {
                offer.numberOfPacks--;
                ApplicationManager.LogEvent("event_exchange_item", ("event_id", run.ReportId), ("reward", thing.GetItemTypeStr), ("currency", price.currency), ("price", cut));
            },
            Alike = offer.Alike,
            SpentOn = offer.SpentOn,
            Log = new(placement, run is DungeonEvent_SubmarineVolcano_Data ? $"exchange-{placement}" : $"{placement}-exchange", "exchange", "null"),
        }.ForVideos(price, "event-trade");
    }
}
