namespace Cindertide.Game;

public partial class ShopData
{
    /// <summary>What costs nothing in the shop now. The fine eggs and chests are no everyday thing: they are opened one by one.</summary>
    public List<Deal> Gifts =>
        [.. new[] { FreeOffers.Gold.Deal(), FreeOffers.Diamonds.Deal(), ShopChest.DroneEgg.Free, ShopChest.GearChest.Free }.Concat(TodaysGoods).OfType<Deal>().Where(deal => deal is { IsFree: true, IsOpen: true })];

    /// <summary>All of them at once. Gives what came.</summary>
    public List<WSRewardData> TakeGifts() => [.. Gifts.SelectMany(gift => gift.Take() ?? [])];
}
