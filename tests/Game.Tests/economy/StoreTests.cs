/*
 * Buys packs by their product name and checks the goods, the day they can be had again, and the
 * effect of events on them. StoreGoods.Complete is the short way, which gives the goods or null;
 * Purchase.Start goes through the store, which a test can replace with a Till to answer when it
 * likes. Time is the field now, and where the server date matters too, SetServerDate has to follow
 * each change of it.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Packs of the store: what is in them, and when the next one is due. That nothing is lost or doubled on the way is the ledger's business.</summary>
public sealed class StoreTests : IDisposable
{
    private static readonly DateTime start = new(2026, 3, 10, 12, 0, 0);

    private readonly World world = new(1);
    private DateTime now = start;

    public StoreTests()
    {
        // The trusted clock runs four hours ahead of now, while SetServerDate below gets now
        // itself.
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        Save.playerData.seasonPassData.StarterPassStatus = 2;
        // Ten days from the start is where the 10 * 24 hours of "seasonpass2" come from.
        Save.nextSeasonPassDate = start.AddDays(10);
        Save.storyModeData.currentMap = 60;
        ApplicationManager.SetServerDate(now);
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    /// <param name="hours">Until it can be had again; 0 for never.</param>
    [Theory]
    [InlineData("diamond.2", 7 * 24)]
    [InlineData("cindertide.diamond.3", 7 * 24)]
    [InlineData("diamond.6", 0)]
    [InlineData("premium", 30 * 24 + 12)]
    [InlineData("seasonpass2", 10 * 24)]
    [InlineData("nest2", 0)]
    [InlineData("packchapter3", 0)]
    public void EachPackComesBackInItsTime(string product, int hours)
    {
        // The first purchase succeeds and the second, at the same moment, gives null. The wait is
        // counted from start at noon, so the 30 * 24 + 12 hours of "premium" end at a midnight.
        Assert.NotNull(StoreGoods.Complete(product));
        Assert.Null(StoreGoods.Complete(product));
        Assert.Equal(hours == 0 ? DateTime.MaxValue : start.AddHours(hours), StoreGoods.NextOf(product));
        // One second too early, then one second after. The early attempt must fail, and so it
        // cannot use up the pack for the later one. What never returns is tried after 20,000
        // hours, more than two years.
        foreach (int step in new[] { -1, 1 })
        {
            now = start.AddHours(hours == 0 ? 20_000 : hours).AddSeconds(step);
            ApplicationManager.SetServerDate(now);
            Save.ValidatePreSeasonPassData();
            Assert.Equal(hours > 0 && step > 0, StoreGoods.Complete(product) != null);
        }
    }

    [Theory]
    [InlineData("diamond.1")]
    [InlineData("nest3", 4)]
    [InlineData("packchapter9", 40)]
    [InlineData("piggy.lv1a")]
    [InlineData("dailyoffer1")]
    [InlineData("volcano.token.1")]
    [InlineData("rookie.seasonpass")]
    [InlineData("no such thing")]
    public void WhatIsNotOnOfferCannotBeHad(string product, int map = 60)
    {
        Save.storyModeData.currentMap = map;
        // Looked up once before the snapshot, so that anything the lookup itself changes in the
        // save is not blamed on the purchase.
        _ = StoreGoods.Find(product)?.IsOpen;
        string before = DataManager.GenerateDataJsonString();
        bool? isPaid = null;
        LocalStore.Current.Buy(product, answer => isPaid = answer);
        Assert.Null(StoreGoods.Complete(product));
        // The answer must be false and not null: the store has to reply even when it refuses.
        // Comparing the whole save as JSON shows that neither attempt left a trace.
        Assert.Equal((false, before), (isPaid, DataManager.GenerateDataJsonString()));
        Assert.Equal(product is "diamond.1" or "no such thing", StoreGoods.NextOf(product) == DateTime.MaxValue);
    }

    /// <summary>An event adds to the diamonds; the first pack of a kind counts twice, once.</summary>
    [Fact]
    public void EventsAddToPacksOfDiamonds()
    {
        Save.metaEvent_18_Data = new() { percentDiamondBonus = 15, timeToInActive = start.AddDays(99) };
        Save.metaEvent_DoubleFirstBuyDiamond = new() { isActive = 1 };
        // The pack holds 20 diamonds; 15 percent more makes 23, and the first purchase doubles
        // that to 46. A week later, when the pack is due again, the doubling is spent and 23
        // remain.
        Assert.Equal(["diamond:46", "vipPoint:3"], StoreGoods.Complete("diamond.2")!.Select(good => good.ToString()));
        now = now.AddDays(7);
        ApplicationManager.SetServerDate(now);
        Assert.Equal(23, StoreGoods.Complete("diamond.2")![0].item.quantity);
    }

    [Fact]
    public void GoldRushAndClearanceChangeWhatTheyName()
    {
        var gold = CashShop.GoldOnSale.First();
        // Both deals are made before the events begin: one as the measure for gold, the other to
        // show that a deal made earlier gets no former price.
        var (usual, egg) = (CashShop.Gold(gold), ShopChest.FineDroneEgg.Buy(10));
        Save.metaEvent_19_Data = new() { percentGoldBonus = 25, timeToInActive = start.AddDays(9) };
        Save.metaEvent_05_Data = new() { percentDecreasePetEgg = 20, percentDecreaseEquipmentEgg = 10, timeToInActive = start.AddDays(9) };
        // A gold rush of 25 percent gives 5/4 of the gold for an unchanged price.
        Assert.Equal((usual.Price[0].item.quantity, usual.Goods[0].item.quantity * 5 / 4), (CashShop.Gold(gold).Price[0].item.quantity, CashShop.Gold(gold).Goods[0].item.quantity));
        // 20 percent off 900 is 720 for the eggs, and 10 percent off 80 is 72 for the chest.
        Assert.Equal(("diamond:720", "diamond:900", "diamond:72"), ($"{ShopChest.FineDroneEgg.Buy(10).Price[0]}", $"{ShopChest.FineDroneEgg.Buy(10).PriceBefore![0]}", $"{ShopChest.FineGearChest.Buy(1).Price[0]}"));
        Assert.Null(egg.PriceBefore);
    }

    /// <summary>A round begins again by itself, also after a restart, until the player stops it.</summary>
    [Fact]
    public void ARoundComesAgainUntilItIsStopped()
    {
        Assert.NotNull(StoreGoods.Complete("round1"));
        List<int> cans = [];
        // Bought on day 0, the round lasts through day 6 and begins again on day 7, which adds the
        // second can. That visit is at nine and the purchase was at noon, so days count here and
        // not full 168 hours. Day 8 adds nothing.
        foreach (int day in (int[])[6, 7, 8, 14, 21])
        {
            if (day == 14)
                Assert.NotNull(Save.cashShopData.specialPacks.Find(pack => pack.packageId == "round1")!.Stop.Take());
            // Comes after the stop on day 14, so the stop has to outlast the restart; otherwise
            // days 14 and 21 would bring more cans.
            Restart.Now();
            now = start.Date.AddDays(day).AddHours(9);
            ApplicationManager.SetServerDate(now);
            Save.ResetOnNewDay();
            cans.Add(Save.playerData.staminaPackCount);
        }
        Assert.Equal([1, 2, 2, 2, 2], cans);
        Assert.True(StoreGoods.Find("round1")!.IsOpen);
    }

    /// <summary>Another store can take its time, and refuse.</summary>
    [Theory]
    [InlineData(true, "20")]
    [InlineData(false, "none")]
    public void GoodsComeWhenTheStoreHasItsPrice(bool isPaid, string came)
    {
        Action<bool> answer = null;
        // Keeps the callback instead of calling it, so the purchase stays pending until the test
        // answers.
        world.Set<IStore>(new Till((product, done) => answer = done));
        var told = new List<string>();
        Purchase.Start(StoreGoods.Find("diamond.2")!, given => told.Add(given == null ? "none" : $"{given[0].item.quantity}"), shows: false);
        Assert.Equal((0, 0), (told.Count, Save.playerData.diamond));
        answer(isPaid);
        // A refusal is told as well, once, with null in place of the goods.
        Assert.Equal([came], told);
        Assert.Equal(isPaid ? 20 : 0, Save.playerData.diamond);
    }

    /// <summary>The store can take its time, and say so twice.</summary>
    [Fact]
    public void WhatWasPaidComesOnceAlsoWhenItsOfferHasEndedMeanwhile()
    {
        Action<bool> answer = null;
        world.Set<IStore>(new Till((product, done) => answer = done));
        var pack = GameInformation.instance.specialOfferInfo.specialOfferItems.Find(item => !item.isAds)!;
        // Put on offer by hand for one hour, so that it can run out between the order and the
        // answer.
        Save.specialOfferPackData.specialOffers.Add(new() { countLeft = 1, expireTime = now.AddHours(1), packs = [new() { packageId = pack.PackageIdFull }] });
        var given = new List<List<WSRewardData>>();
        Purchase.Start(StoreGoods.Find(pack.packageId)!, given.Add, shows: false);
        now = now.AddHours(2);
        Assert.False(StoreGoods.Find(pack.packageId)!.IsOpen);
        answer(true);
        // The repeated yes must bring nothing: Assert.Single below fails if goods are handed over
        // twice.
        answer(true);
        Assert.NotEmpty(Assert.Single(given));
    }

    [Fact]
    public void AWeeklyPackSendsALetterForEachDay()
    {
        // The duration is 10 days and 23 hours in seconds. Ten letters are expected, so the hours
        // left over bring no eleventh.
        GameInformation.instance.cashShopInfo.weeklyPacks.Add(new() { packageId = "weekly.1", duration = 10 * 86400 + 82800, rewards = [new(ItemInfo.ItemID.diamond, 6), new(ItemInfo.ItemID.vipPoint, 2)] });
        StoreGoods.Find("weekly.1", isLimited: false)!.Take();
        // The VIP points come at once, while the diamonds are only in the letters and the balance
        // stays 0.
        Assert.Equal((2, 0), (Save.playerData.vipData.vipPoint, Save.playerData.diamond));
        Assert.Equal(Enumerable.Repeat("diamond:6", 10), Save.mailBoxData.listMails.FindAll(mail => mail.kind == MailDetail.MailType.SpecialPack).Select(mail => mail.reward.ToString()));
    }

    private sealed class Till(Action<string, Action<bool>> buy) : IStore
    {
        public void Buy(string productId, Action<bool> done) => buy(productId, done);
    }
}
