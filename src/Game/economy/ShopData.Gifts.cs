namespace Cindertide.Game;

public partial class ShopData
{
    /// <summary>
    /// What costs nothing in the shop now, and what else waits behind each ship, each event and each offer. The fine eggs and
    /// chests are no everyday thing, and where the player may choose he is asked: those have their own buttons.
    /// </summary>
    public List<Deal> Gifts
    {
        get
        {
            List<Deal> gifts = [.. PlacesOfGifts.SelectMany(GiftsOf)];
            // Which event gets the pack that they share is the player's choice.
            return gifts.Count(IsShared) > 1 ? gifts.FindAll(static gift => !IsShared(gift)) : gifts;
        }
    }

    /// <summary>One after the other: whoever takes an event's gift can open its next one.</summary>
    public IEnumerable<Deal> GiftsInTurn
    {
        get
        {
            var had = new HashSet<string>();
            for (var open = Gifts; open.Count > 0; open = Gifts.FindAll(gift => !had.Contains($"{gift}")))
            {
                foreach (var gift in open)
                {
                    had.Add($"{gift}");
                    yield return gift;
                }
            }
        }
    }

    /// <summary>Where something can wait for the player. There are many: who has time looks through one after the other.</summary>
    public List<Func<IEnumerable<Deal?>>> PlacesOfGifts =>
    [
        static () => [FreeOffers.Gold.Deal()], static () => [FreeOffers.Diamonds.Deal()], static () => [FreeOffers.Fuel.Deal(), ShopChest.DroneEgg.Free, ShopChest.GearChest.Free],
        .. Save.mountData.listMountDetail.Where(ship => ship.hasSummoned).Select<MountDetail, Func<IEnumerable<Deal?>>>(ship => () => [ship.FreeStones]),
        () => TodaysGoods, .. Save.ActiveEvents.Select<IEventData, Func<IEnumerable<Deal?>>>(run => () => run.Gifts), static () => FreePacks,
    ];

    public static List<Deal> GiftsOf(Func<IEnumerable<Deal?>> place) =>
        [.. place().OfType<Deal>().Where(deal => deal.IsGift && !deal.Goods.Exists(good => RewardChoice.Of(good) != null))];

    /// <summary>All of them at once. Gives what came.</summary>
    public List<WSRewardData> TakeGifts() => Deal.TakeAll(GiftsInTurn);

    private static DataManager Save => DataManager.Instance;

    private static bool IsShared(Deal gift) => gift.Kind == IEventData.SharedPack;

    /// <summary>Of the store. What begins again by itself is begun by hand.</summary>
    private static IEnumerable<Deal?> FreePacks =>
        Save.specialOfferPackData.specialOffers.SelectMany(offer => offer.packs).Select(pack => pack.packageId)
            .Concat(CashShop.DiamondsOnSale.Select(pack => pack.packageId))
            .Concat(Save.cashShopData.specialPacks.Where(pack => pack.info is { renews: false }).Select(pack => pack.packageId))
            .Distinct().Select(product => StoreGoods.Find(product));
}
