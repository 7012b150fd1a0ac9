using Cindertide.Engine;

namespace Cindertide.Game;

// Gifts that follow each other while the event runs.
public partial class IEventData
{
    /// <summary>The free pack of the day, of which all events together have one.</summary>
    internal const string SharedPack = "event-tokens";

    /// <summary>More of its tokens: some of them each day, others once. Empty for an event without.</summary>
    public List<WSDiamondPack> TokenPacks => GameInformation.instance.cashShopInfo is var shop && Token != ItemInfo.ItemID.none
        ? [.. shop.EventSVTokenPacks.Concat(shop.EventGiftedRoadTokenPacks).Concat(shop.EventExpeditionTokenPacks).Where(pack => pack.rewards[0].item?.infoId == Token)] : [];

    /// <summary>Towards the gifts, all together.</summary>
    protected virtual int PackStepsPerDay => 0;

    /// <summary>Packs of its tokens, and the next of the gifts that follow each other.</summary>
    public virtual IEnumerable<Deal> MoreTokens => [.. TokenPacks.Select(PackOf), .. NextPack is { } next ? [next] : Array.Empty<Deal>()];

    /// <summary>Of a fuel of its own.</summary>
    protected virtual IEnumerable<Deal> MoreFuel => [];

    public virtual IEnumerable<Deal> Gifts => MoreTokens.Concat(MoreFuel);

    /// <summary>More of what the player pays with there waits for nothing.</summary>
    public bool HasGiftOf(ItemInfo.ItemID purse) => (purse == Token ? MoreTokens : MoreFuel.Where(fuel => fuel.Goods.Exists(good => good.item?.infoId == purse))).Any(static gift => gift.IsGift);

    public Deal PackOf(WSDiamondPack pack) => StoreGoods.Find(pack.packageId) ?? new Deal(SharedPack, pack.packageId)
    {
        Goods = pack.rewards,
        Left = () => isStillActive && FreeOffers.EventTokens.IsOpen ? FreeOffers.EventTokens.Left : 0,
        Next = () => FreeOffers.EventTokens.Next,
        Ends = timeToInActive,
        Mark = () => FreeOffers.EventTokens.Use(),
        Film = FreeOffers.EventTokens.Film,
        Log = new(ReportedAs ?? ReportId, "claim-token", "watch-rv", "null"),
    }.Times(FreeOffers.EventTokens.NextAtOnce);

    /// <summary>How far the next one is; empty where one press takes it.</summary>
    public string NextPackSteps => NextPack is { Goods.Count: 0 } && PackData is { } had
        ? FBUtils.SafeStringFormat(Terms.Get("Events/GiftSteps"), had.currentAdsWatched, PackInfo!.levels[had.currentLevel].adsRequire) : "";

    /// <summary>The next one, or as many steps towards it as the day still has. Null when all are had.</summary>
    public Deal? NextPack
    {
        get
        {
            if (PackInfo is not { } packs || PackData is not { } had || packs.levels.ElementAtOrDefault(had.currentLevel) is not { } level)
                return null;
            if (level.adsRequire < 1)
                return StoreGoods.Find(level.IAPPackId);
            int left = PackStepsPerDay - had.currentAdsWatchedToday;
            int steps = QvAdsHelper.HasAdverts ? 1 : Math.Clamp(left, 1, Math.Max(level.adsRequire - had.currentAdsWatched, 1));
            bool isLast = had.currentAdsWatched + steps >= level.adsRequire;
            return new("event-gift", $"{ReportId}.{had.currentLevel + 1}")
            {
                Goods = isLast ? level.rewards : [],
                Changes = isLast ? [] : [new("Events/GiftWay", () => had.currentAdsWatched, had.currentAdsWatched + steps)],
                Left = () => isStillActive && PackStepsPerDay > had.currentAdsWatchedToday ? 1 : 0,
                Next = DateTimeHelper.Instance.CalculateNextDay,
                Ends = timeToInActive,
                Mark = () =>
                {
                    had.currentAdsWatchedToday += steps;
                    if (isLast)
                        had.OnBuy(level.packId);
                    else
                        had.currentAdsWatched += steps;
                },
                Film = "event_pack",
                Log = new("dungeon-pack", "null", "purchase-pack", "null"),
            };
        }
    }
}
