namespace Cindertide.Game;

// The goods of the day. New ones come at midnight, and whenever the player changes them.
public partial class ShopData : IDeals, IResetOnNewDay, IHasDates
{
    /// <summary>Of the way in which goods are drawn: those of another one are drawn anew.</summary>
    private const int DailyShopVersion = 1;

    /// <summary>A way to new goods.</summary>
    private sealed record Change(string Name, int Left, Action Count);

    public DailyShopData dailyShopV2;

    private static Random Chance => DataManager.Instance.randomProvider.GetOrCreateNewRandomObject(RandomProvider.DailyShop);

    private static DailyShopInfo Table => GameInformation.instance.shopInfo.dailyShopInfo;

    private static int FreeChanges => RemoteTables.Read(FirebaseRemoteConfigKey.kFreeDailyRefreshTurn, 4);

    private int FreeChangesLeft => Math.Max(FreeChanges - dailyShopV2.adsRefreshUsed, 0);

    /// <summary>When the changes of the goods can be had again.</summary>
    private DateTime NextRestock => FreeOffers.ShopRestock.Next is var next && next > dailyShopV2.refreshTime ? next : dailyShopV2.refreshTime;

    private bool IsRestockDue => FreeOffers.ShopRestock.IsOpen && DateTimeHelper.Instance.GetTimeNow() >= dailyShopV2.refreshTime;

    private int ChangesOfPerk => DataManager.Instance.playerData.HasPerk(ItemInfo.ItemID.FreeDailyShopRefreshPerk) ? FreeOffers.ShopRefreshOfPerk.Left : 0;

    /// <summary>Free ones and paid ones, until the next restock.</summary>
    private int ChangesLeft => ChangesOfPerk + FreeChangesLeft + dailyShopV2.remainingRefreshByDiamond;

    /// <summary>All of today's goods, each with the pack that is on sale.</summary>
    public IEnumerable<Deal> TodaysGoods => dailyShopV2.items.Select((_, place) => TodaysGood(place));

    /// <summary>
    /// Other goods. Once the time has come they cost nothing, and then some more changes; all further ones cost diamonds.
    /// </summary>
    public Deal OtherGoods
    {
        get
        {
            var change = NextChange;
            bool isRestock = change.Name == "free";
            return new("daily_refresh")
            {
                Price = change.Name == "diamond" ? Table.refreshPrice.Things() : [],
                Changes = [new("Shop/ChangesLeft", () => ChangesLeft, isRestock ? ChangesOfPerk + FreeChanges + Table.RemoteRefreshByDiamond : ChangesLeft - 1)],
                Left = () => change.Left,
                Next = () => NextRestock,
                Mark = () =>
                {
                    change.Count();
                    Restock(Chance, withGifts: false);
                    ApplicationManager.LogEvent("daily_shop_refresh", ("pay_type", change.Name));
                },
                Film = change.Name == "ads" ? "reset_daily_shop" : null,
            };
        }
    }

    /// <summary>All that cost nothing are counted together.</summary>
    private Change NextChange =>
        IsRestockDue ? new("free", 1 + ChangesOfPerk + FreeChanges, () =>
        {
            FreeOffers.ShopRestock.Use();
            dailyShopV2.refreshTimeLeft = Table.refreshFreeTimeLeft;
            dailyShopV2.remainingRefreshByDiamond = Table.RemoteRefreshByDiamond;
        })
        : ChangesOfPerk > 0 ? new("perk", ChangesOfPerk + FreeChangesLeft, () => FreeOffers.ShopRefreshOfPerk.Use())
        : FreeChangesLeft > 0 ? new("ads", FreeChangesLeft, () => dailyShopV2.adsRefreshUsed++)
        : new("diamond", dailyShopV2.remainingRefreshByDiamond, () => dailyShopV2.remainingRefreshByDiamond--);

    /// <summary>Nobody has to pay for the new goods of a day, and no change counts for them.</summary>
    public void ResetOnNewDay()
    {
        Restock(Chance);
        superBonusData.CheckAndRefreshRewardForNewWeek();
    }

    /// <summary>The pack on sale. Who has seen it gets this one, also when there are other goods by then.</summary>
    public Deal TodaysGood(int place)
    {
        var offer = dailyShopV2.items[place];
        var (thing, price) = (FBUtils.DeepClone(offer.CurrentReward.ConvertIfGold()), offer.CurrentPrice);
        int cut = MetaEvent_05_Data.PriceOf(price.price, sale => sale.percentDecreaseDailyShop);
        return new Deal("daily-shop", place)
        {
            Price = new PriceInfo(price.currency, cut).Things(),
            PriceBefore = cut < price.price ? price.Things() : null,
            Goods = [thing!],
            Left = () => offer.Left,
            Alike = offer.Alike,
            Mark = () =>
            {
                offer.numberOfPacks--;
                Report(thing!);
            },
            Log = new("daily-shop", "null", "purchase", "null"),
            SpentOn = offer.SpentOn,
        }.ForVideos(price, "daily_shop");
    }

    static IEnumerable<Deal> IDeals.All() => [.. DataManager.Instance.shopData.TodaysGoods, DataManager.Instance.shopData.OtherGoods];

    private void Report(WSRewardData bought)
    {
        var missions = DataManager.Instance.missionData;
        missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.BuyInDailyShop, 1);
        if (bought.type == WSRewardData.RewardType.equipment)
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.BuyEquipment, 1);
        else if (bought.type == WSRewardData.RewardType.pet)
            missions.AddValueToOrderedMission(MissionInfomation.MissionValueType.BuyPet, 1);
        ApplicationManager.LogEvent("daily_shop_buy", ("item_type", bought.GetItemTypeStr));
    }

    /// <summary>A save without goods, or with those of another version, gets new ones.</summary>
    private void ValidateToday()
    {
        dailyShopV2 ??= new() { refreshTimeLeft = Table.refreshFreeTimeLeft };
        if (dailyShopV2.versionCode < DailyShopVersion || dailyShopV2.items is not { Count: > 0 } || !dailyShopV2.items.TrueForAll(offer => offer.IsWhole))
            Restock(Chance);
    }

    /// <param name="withGifts">What is free comes with the day: other goods are no reason to take it again.</param>
    private void Restock(Random chance, bool withGifts = true)
    {
        var former = dailyShopV2.items;
        dailyShopV2.items = Table.GenerateListDailyItemData(chance) ?? former;
        for (int i = 0; !withGifts && i < Math.Min(former.Count, dailyShopV2.items.Count); i++)
        {
            if (former[i].IsGift && dailyShopV2.items[i].IsGift)
                dailyShopV2.items[i] = former[i];
        }
        dailyShopV2.versionCode = DailyShopVersion;
    }
}
