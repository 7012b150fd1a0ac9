namespace Cindertide.Game;

// What the shop has for nothing, for the badges of its tabs and of the way there.
public partial class ShopData
{
    private static readonly ShopTabId[] places = Enum.GetValues<ShopTabId>();

    public NoticeBadgeType Notice => Array.Exists(places, place => NoticeOf(place) != NoticeBadgeType.None) ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public NoticeBadgeType NoticeOf(ShopTabId place) => place switch
    {
        ShopTabId.Daily => TodaysGoods.Any(deal => deal is { IsFree: true, IsOpen: true }),
        ShopTabId.Diamond => FreeOffers.Diamonds.IsOpen,
        ShopTabId.Gold => FreeOffers.Gold.IsOpen,
        _ => false,
    } ? NoticeBadgeType.Red : NoticeBadgeType.None;
}
