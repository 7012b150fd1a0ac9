namespace Cindertide.Game;

// Gifts that follow each other while the event runs.
public partial class IEventData
{
    /// <summary>Towards them, all together.</summary>
    protected virtual int PackStepsPerDay => 0;

    /// <summary>The next one, or a step towards it. Null when all are had.</summary>
    public Deal? NextPack
    {
        get
        {
            if (PackInfo is not { } packs || PackData is not { } had || packs.levels.ElementAtOrDefault(had.currentLevel) is not { } level)
                return null;
            if (level.adsRequire < 1)
                return StoreGoods.Find(level.IAPPackId);
            bool isLast = had.currentAdsWatched + 1 >= level.adsRequire;
            return new("event-gift", $"{ReportId}.{had.currentLevel + 1}")
            {
                Goods = isLast ? level.rewards : [],
                Changes = isLast ? [] : [new("Events/GiftWay", () => had.currentAdsWatched, had.currentAdsWatched + 1)],
                Left = () => isStillActive ? PackStepsPerDay - had.currentAdsWatchedToday : 0,
                Next = DateTimeHelper.Instance.CalculateNextDay,
                Mark = () =>
                {
                    had.currentAdsWatchedToday++;
                    if (isLast)
                        had.OnBuy(level.packId);
                    else
                        had.currentAdsWatched++;
                },
                Log = new("dungeon-pack", "null", "purchase-pack", "null"),
            };
        }
    }
}
