namespace Cindertide.Game;

// What the shop has for nothing, for the badges of its tabs and of the way there.
public partial class ShopData
{
    private static readonly ShopTabId[] places = Enum.GetValues<ShopTabId>();

    public NoticeBadgeType Notice => Array.Exists(places, place => NoticeOf(place) != NoticeBadgeType.None) ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public NoticeBadgeType NoticeOf(ShopTabId place) => place switch
    {
        ShopTabId.Daily => TodaysGoods.Any(deal => deal is { IsFree: true, IsOpen: true }),
        ShopTabId.Gacha => HasToOpen(ShopChest.DroneEgg) || HasToOpen(ShopChest.GearChest) || HasToOpen(ShopChest.FineDroneEgg) || HasToOpen(ShopChest.FineGearChest),
        ShopTabId.ChapterPack => GetCurrentChapterPacks().Exists(pack => pack.chapter > lastSawChapterPack),
        ShopTabId.ShipShardChest => HasToOpen(ShopChest.StoneChest) || HasToOpen(ShopChest.RefinedStoneChest),
        ShopTabId.Diamond => FreeOffers.Diamonds.IsOpen || CashShop.DiamondsOnSale.Any(pack => CanTake(pack.packageId)) || DataManager.Instance.cashShopData.specialPacks.Exists(pack => CanTake(pack.packageId)),
        ShopTabId.Gold => FreeOffers.Gold.IsOpen,
        _ => false,
    } ? NoticeBadgeType.Red : NoticeBadgeType.None;

    private static bool CanTake(string product) => StoreGoods.Find(product) is { IsOpen: true };

    private static bool HasToOpen(ShopChest chest) => chest.Held > 0 || chest.Free is { IsOpen: true };
}
