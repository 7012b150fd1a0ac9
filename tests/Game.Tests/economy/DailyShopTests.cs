/*
 * Plays the daily shop on a clock that the tests turn by hand, and checks what is on offer, what
 * other goods cost and which gifts are there. The constructor starts each test with a reset save
 * at 06:00 on map 30; Pass then moves the time and has the shop look at it, while Change asks for
 * other goods and reports the price. Goods joins the first thing of each deal into one string, so
 * goods are compared as text. Dispose fails a test that has logged an error.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The goods of the day, and the ways to others. That each is paid, given and saved as shown is the ledger's business.</summary>
public sealed class DailyShopTests : IDisposable
{
    private static readonly DateTime start = new(2026, 3, 10, 6, 0, 0);

    private readonly World world = new(1);
    private DateTime now = start;

    public DailyShopTests()
    {
        // The lambda reads the field, so this clock follows each Pass by itself and stays four
        // hours ahead of the server date.
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 30;
        ApplicationManager.SetServerDate(now);
    }

    private static DataManager Save => DataManager.Instance;

    private static string Goods => string.Join(" ", Save.shopData.TodaysGoods.Select(deal => deal.Goods[0]));

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>"+3" lets hours pass, "night" a day turn. Every change is "free" or its diamonds, "no" when there is none.</summary>
    [Theory]
    [InlineData("change change change change change", "free free free free no")]
    [InlineData("+8 change change change change change change change change change", "free free free free free 15 15 15 no")]
    [InlineData("+8 change +7 change +1 change", "free free free")]
    [InlineData("change night change change change change", "free free free free free")]
    [InlineData("+8 change +8 change +24 change -24 change", "free free free free")]
    [InlineData("+8 change +8 change -8 +8 change -8 +8 change change change change change", "free free free free free free free 15")]
    [InlineData("perk change change change change change change change", "free free free free free free no")]
    public void ChangesAreFreeThenDearThenGone(string steps, string prices)
    {
        // At 06:00 four changes are free and a fifth is refused; eight hours later five are free,
        // three cost 15 diamonds each, and then there are none. A night runs only to midnight,
        // which is 18 hours from 06:00.
        var paid = new List<string>();
        foreach (string step in steps.Split(' '))
        {
            if (step == "change")
                paid.Add(Change());
            else if (step == "perk")
                Save.playerData.UnlockPerk(ItemInfo.ItemID.FreeDailyShopRefreshPerk);
            else
                Pass(step == "night" ? 24 - now.Hour : int.Parse(step));
        }
        Assert.Equal(prices, string.Join(' ', paid));
    }

    [Fact]
    public void NewGoodsComeAtMidnightAndCostNoChange()
    {
        string yesterday = Goods;
        Pass(17);
        Assert.Equal(yesterday, Goods);
        Pass(1);
        Assert.NotEqual(yesterday, Goods);
        Assert.Equal("free", Change());
    }

    /// <summary>Nobody has to press six times, nor to change the goods again and again for what costs nothing.</summary>
    /// <summary>The tower brings them.</summary>
    [Theory]
    [InlineData(20, false)]
    [InlineData(21, true)]
    public void NothingCostsMedalsBeforeAnybodyHasThem(int map, bool asksForMedals)
    {
        Save.storyModeData.currentMap = map;
        // Goods are drawn for a day, so the map is set first and a full day passed before the
        // offers can follow it. Nine come either way, but a medal price only at map 21.
        Pass(24);
        Assert.Equal((9, asksForMedals), (Save.shopData.dailyShopV2.items.Count, Save.shopData.dailyShopV2.items.Exists(offer => offer.listPrices.Exists(price => price.currency == PriceInfo.Currency.medal))));
    }

    [Fact]
    public void OnePressTakesAllGiftsAndThoseAmongTheGoodsComeOnceADay()
    {
        Assert.Equal("chest-free 2, daily-shop 2, diamond-pack 9, free 3", Kinds());
        var given = Save.shopData.TakeGifts();
        Assert.True(given.Count >= 16);
        Assert.Single(Purse.Sum(given), thing => thing.item?.infoId == ItemInfo.ItemID.gold);
        Assert.Empty(Save.shopData.Gifts);
        Pass(8);
        for (int i = 0; i < 3; i++)
            Change();
        // At 14:00 the goods have been changed three times, yet no daily-shop gift is back; that
        // takes the midnight ten hours later.
        Assert.Equal("chest-free 2, free 2", Kinds());
        Pass(24 - now.Hour);
        Assert.Equal("chest-free 2, daily-shop 2, free 3, special-pack 5", Kinds());

        static string Kinds() => string.Join(", ", Save.shopData.Gifts.GroupBy(gift => gift.Kind).OrderBy(kind => kind.Key).Select(kind => $"{kind.Key} {kind.Count()}"));
    }

    /// <summary>A question is still open when the day turns: who says yes gets what it showed, for that price.</summary>
    [Fact]
    public void WhatWasShownIsSoldAfterMidnightToo()
    {
        (Save.playerData.Gold, Save.playerData.Diamond, Save.playerData.medal) = (100_000, 1_000, 1_000);
        // The list keeps yesterday's deals themselves; read after the turn of the day, TodaysGoods
        // would give the new ones.
        var shown = Save.shopData.TodaysGoods.ToList();
        Pass(20);
        string today = Goods;
        foreach (var deal in shown)
        {
            // What must be left is worked out before Take, part by part, so it holds only while no
            // price names the same currency twice.
            int[] purses = [.. deal.Price.Select(part => Purse.Of(part.item.infoId) - part.item.quantity)];
            string good = deal.Goods[0].ToString();
            var given = deal.Take();
            Assert.Equal(purses, deal.Price.Select(part => Purse.Of(part.item.infoId)));
            // Random drone shards and eggs may turn into something else when given, so only the
            // other goods must match what was shown.
            Assert.True(deal.Goods[0].item is { } item && (ItemInfo.IsItemRandomDroneShard(item.infoId) || ItemInfo.IsItemAnEgg(item.infoId)) || good == given![0].ToString(), good);
        }
        Assert.Equal(today, Goods);
    }

    [Fact]
    public void SoulStonesAreForShipsThatNeedThem()
    {
        DealStates.All.Single(static state => state.Name == "everything complete").Enter();
        // With everything else complete, evolution 3 makes the current ship the one that still
        // needs stones.
        Save.mountData.currentMountDetail.levelEvolution = 3;
        var stones = new HashSet<ItemInfo.ItemID>();
        for (int day = 0; day < 14; day++)
        {
            Pass(24);
            stones.UnionWith(Save.shopData.TodaysGoods.SelectMany(static deal => deal.Goods).Select(static good => good.item?.infoId ?? 0).Where(static item => ItemInfo.IsShipShardItem(item) && item != ItemInfo.ItemID.GenericShipPart));
        }
        var own = ItemInfo.ItemIdFromMountType(Save.mountData.currentMountDetail.mountType);
        // Equal sets mean both that no other ship's stones came in 14 days and that its own came
        // at least once.
        Assert.Equal([own], stones);
        // Random ones, too.
        ItemInfo.ItemID[] grades = [ItemInfo.ItemID.Random_ShipShard_SSR, ItemInfo.ItemID.Random_ShipShard_SR, ItemInfo.ItemID.Random_ShipShard_R];
        // One grade is enough, that of the ship; twenty draws in a row make a lucky hit unlikely.
        Assert.Contains(grades, grade => Enumerable.Range(0, 20).All(_ => GameInformation.instance.GachaConfig.RandomShipShard(grade, 1).item.infoId == own));
    }

    /// <summary>Whoever ends the program to see other goods meets the same ones.</summary>
    [Fact]
    public void GoodsAreNotDrawnAgain()
    {
        // Written once before the loop, so each round starts from the same state, and one string
        // in the set means the same goods three times.
        string save = DataManager.GenerateDataJsonString();
        var drawn = new HashSet<string>();
        for (int i = 0; i < 3; i++)
        {
            DataManager.Instance = DataManager.Load(save);
            Change();
            drawn.Add(Goods);
        }
        Assert.Single(drawn);
    }

    [Fact]
    public void ASaleCutsThePriceOfEachPack()
    {
        Save.metaEvent_05_Data = new() { percentDecreaseDailyShop = 25, timeToInActive = now.AddDays(9) };
        Save.shopData.dailyShopV2.items[0] = new()
        {
            maxPacks = 2, numberOfPacks = 2, listPrices = [new(PriceInfo.Currency.diamond, 50), new(PriceInfo.Currency.diamond, 70)],
            listItems = [new(ItemInfo.ItemID.petEgg1, 1), new(ItemInfo.ItemID.petEgg1, 2)],
        };
        Save.playerData.Diamond = 100;
        // A quarter off 50 is 37.5 and off 70 is 52.5; they come out as 38 and 52, halves going to
        // the even number. Of 100 diamonds that leaves 62, then 10.
        Assert.Equal((38, 50, 1), (Deal.Price[0].item.quantity, Deal.PriceBefore![0].item.quantity, Deal.Alike));
        Deal.Take();
        Assert.Equal((62, 52, 1), (Save.playerData.diamond, Deal.Price[0].item.quantity, Deal.Left!()));
        Deal.Take();
        Assert.Equal((10, false), (Save.playerData.diamond, Deal.IsOpen));
    }

    private static Deal Deal => Save.shopData.TodaysGood(0);

    /// <summary>What it cost, if other goods came.</summary>
    private static string Change()
    {
        // Set to 100 first, so that the price can be read from the purse: 85 left means 15.
        Save.playerData.Diamond = 100;
        string before = Goods;
        bool isTaken = Save.shopData.OtherGoods.Take() != null;
        Assert.Equal(isTaken, before != Goods);
        return !isTaken ? "no" : Save.playerData.diamond == 100 ? "free" : $"{100 - Save.playerData.diamond}";
    }

    private void Pass(int hours)
    {
        // Both clocks move before the shop checks the date, or it would judge by the old time.
        // Negative hours turn them back.
        now = now.AddHours(hours);
        ApplicationManager.SetServerDate(now);
        Save.shopData.CheckAndFixDateTimeBug();
    }
}
