namespace Cindertide.Game;

public partial class ShopData
{
    /// <summary>
    /// What costs nothing in the shop now, and what else waits behind each ship, each event and each offer. The fine eggs and
    /// chests are no everyday thing, and where the player may choose he is asked: those have their own buttons.
    /// </summary>
    public List<Deal> Gifts => [.. PlacesOfGifts.SelectMany(GiftsOf)];

    /// <summary>Where something can wait for the player. There are many: who has time looks through one after the other.</summary>
    public List<Func<IEnumerable<Deal?>>> PlacesOfGifts =>
    [
        static () => [FreeOffers.Gold.Deal()], static () => [FreeOffers.Diamonds.Deal()], static () => [FreeOffers.Fuel.Deal(), ShopChest.DroneEgg.Free, ShopChest.GearChest.Free],
        .. Save.mountData.listMountDetail.Where(ship => ship.hasSummoned).Select<MountDetail, Func<IEnumerable<Deal?>>>(ship => () => [ship.FreeStones]),
        () => TodaysGoods, .. Save.ActiveEvents.Select<IEventData, Func<IEnumerable<Deal?>>>(run => () => run.Gifts), static () => OtherGiftsOfEvents, static () => FreePacks,
    ];

    public static List<Deal> GiftsOf(Func<IEnumerable<Deal?>> place) =>
        [.. place().OfType<Deal>().Where(deal => deal is { IsFree: true, IsOpen: true } && !deal.Goods.Exists(good => RewardChoice.Of(good) != null))];

    /// <summary>All of them at once. Gives what came.</summary>
    public List<WSRewardData> TakeGifts() => Deal.TakeAll(Gifts);

    private static DataManager Save => DataManager.Instance;

    private static IEnumerable<Deal> OtherGiftsOfEvents =>
    [
        .. FuelOf(Save.SubmarineVolcanoData, FreeOffers.VolcanoFuel), .. FuelOf(Save.eventExpeditionaryData, FreeOffers.ExpeditionFuel),
        .. Save.metaEvent_Fireworks?.Packs.Where(pack => pack.Product == null) ?? [], .. Save.ActiveEvents.OfType<IPiggyBank>().Select(IPiggyBank.GiftOf),
    ];

    /// <summary>None for who has not met the event yet.</summary>
    private static IEnumerable<Deal> FuelOf(IEventData? run, FreeOffer fuel) => run is { IsEventActive: true } ? [fuel.Deal()] : [];

    /// <summary>Of a store that takes no money. What begins again by itself is begun by hand.</summary>
    private static IEnumerable<Deal?> FreePacks => LocalStore.Current is not LocalStore ? [] :
        Save.specialOfferPackData.specialOffers.SelectMany(offer => offer.packs).Select(pack => pack.packageId)
            .Concat(CashShop.DiamondsOnSale.Select(pack => pack.packageId))
            .Concat(Save.cashShopData.specialPacks.Where(pack => pack.info is { renews: false }).Select(pack => pack.packageId))
            .Distinct().Select(product => StoreGoods.Find(product));
}
