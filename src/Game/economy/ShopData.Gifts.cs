namespace Cindertide.Game;

public partial class ShopData
{
    /// <summary>
    /// What costs nothing in the shop now, and the day's fuel and soul stones, which else wait behind each ship. The fine eggs and
    /// chests are no everyday thing: they are opened one by one.
    /// </summary>
    public List<Deal> Gifts =>
    [
        .. new[] { FreeOffers.Gold.Deal(), FreeOffers.Diamonds.Deal(), FreeOffers.Fuel.Deal(), ShopChest.DroneEgg.Free, ShopChest.GearChest.Free }
            .Concat(DataManager.Instance.mountData.listMountDetail.Where(ship => ship.hasSummoned).Select(ship => ship.FreeStones)).Concat(TodaysGoods)
            .OfType<Deal>().Where(deal => deal is { IsFree: true, IsOpen: true }),
    ];

    /// <summary>All of them at once. Gives what came.</summary>
    public List<WSRewardData> TakeGifts() => Deal.TakeAll(Gifts);
}
