namespace Cindertide.Game;

// What the shop has for nothing, for the badges of its tabs and of the way there.
public partial class ShopData
{
    private static readonly ShopTabId[] places = Enum.GetValues<ShopTabId>();

    public int NewsCount => places.Sum(NewsOf);

    public NoticeBadgeType Notice => Array.Exists(places, place => NoticeOf(place) != NoticeBadgeType.None) ? NoticeBadgeType.Red : NoticeBadgeType.None;

    public DateTime? Next => ShopChest.All.Select(static chest => chest.NextFree).Append(FreeOffers.Gold.Next).Append(FreeOffers.Diamonds.Next).Append(FreeOffers.Fuel.Next)
        .Where(static next => next > DateTimeHelper.Instance.GetTimeNow()).Min();

    public NoticeBadgeType NoticeOf(ShopTabId place) => place switch
    {
        ShopTabId.Daily => TodaysGoods.Any(static deal => deal.IsGift),
        ShopTabId.Gacha => ShopChest.All.Any(chest => !chest.IsOfStones && chest.IsToOpen) || HasNewKiln || HasBonus,
        ShopTabId.ChapterPack => GetCurrentChapterPacks().Exists(pack => pack.chapter > lastSawChapterPack),
        ShopTabId.ShipShardChest => ShopChest.All.Any(chest => chest.IsOfStones && chest.IsToOpen),
        ShopTabId.Diamond => FreeOffers.Diamonds.IsOpen || CashShop.DiamondsOnSale.Any(pack => IsGift(pack.packageId))
            || DataManager.Instance.cashShopData.specialPacks.Exists(pack => IsGift(pack.packageId)),
        ShopTabId.Gold => FreeOffers.Gold.IsOpen,
        _ => false,
    } ? NoticeBadgeType.Red : NoticeBadgeType.None;

    /// <summary>Eggs and chests that were won, a bonus that can be picked, packs and drones that are new. What is free every day stands there anyway.</summary>
    public int NewsOf(ShopTabId place) => place switch
    {
        ShopTabId.Gacha => ShopChest.All.Where(chest => !chest.IsOfStones).Sum(chest => chest.Held) + (HasNewKiln ? 1 : 0) + (HasBonus ? 1 : 0),
        ShopTabId.ChapterPack => GetCurrentChapterPacks().Count(pack => pack.chapter > lastSawChapterPack),
        ShopTabId.ShipShardChest => ShopChest.All.Where(chest => chest.IsOfStones).Sum(chest => chest.Held),
        _ => 0,
    };

    private static bool HasNewKiln => StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Kiln) && DataManager.Instance.GachaData.HasNewWeek;

    private bool HasBonus => SuperBonusData.IsUnlocked && superBonusData.CanPick;

    private static bool IsGift(string product) => StoreGoods.Find(product) is { IsGift: true };
}
