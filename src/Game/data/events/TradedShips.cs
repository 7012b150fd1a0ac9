namespace Cindertide.Game;

/// <summary>Ships that an event trades for its tokens, one each time that it comes. Friends of the ship come with it, and soul stones for who has it.</summary>
public class TradedShips
{
    /// <summary>They take turns; whoever has one meets the next.</summary>
    public List<IMountInfo.MountType> ships = [];

    public PriceInfo.Currency currency;

    // In tokens; a drone costs so many for each of its stars. What the ship itself costs is written with it.
    public int dronePrice, stonePrice;

    public int stones, stonePacks;

    /// <param name="start">Of the event: says whose turn it is.</param>
    public List<DailyShopItemData> Draw(DateTime start)
    {
        var fleet = DataManager.Instance.mountData;
        var traded = ships.FindAll(ship => DOListShip.Instance.GetMountInfo(ship) is { tokenRequired: > 0 });
        var wanted = traded.FindAll(ship => !fleet.ShipOf(ship).hasSummoned);
        if (wanted.Count == 0)
            wanted = traded;
        if (wanted.Count == 0)
            return [];
        var ship = wanted[(start.Year * 12 + start.Month) % wanted.Count];
        var chance = DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(RandomProvider.MailBoxNormalEgg);
        return
        [
            Packs(UtilitiesForWebserviceOffline.CreateRewardMount(ship, ""), IMountInfo.Of(ship).tokenRequired, 1),
            .. GameInformation.instance.bonusCollectionDataSO.FavouritesOf(ship)
                .Select(drone => UtilitiesForWebserviceOffline.CreateRewardPet(drone.petType, drone.levelEvolution, chance)).OfType<WSRewardData>().Select(drone => Packs(drone, dronePrice * drone.pet.levelEvolution, 1)),
            Packs(new(ItemInfo.ItemIdFromMountType(ship), stones), stonePrice, stonePacks),
        ];
    }

    private DailyShopItemData Packs(WSRewardData thing, int price, int count) => new()
    {
        listItems = [.. Enumerable.Repeat(thing, count)], listPrices = [.. Enumerable.Repeat(new PriceInfo(currency, price), count)], numberOfPacks = count, maxPacks = count,
    };
}
