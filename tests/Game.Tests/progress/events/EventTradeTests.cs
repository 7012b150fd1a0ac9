/*
 * Checks the trades of the running events: ships, soul stones, eggs and fuel that are bought, and
 * the gifts of the forge that come one after the other. The constructor starts the seasons on a
 * save with story progress and gives 5000 shells, and the balances in the tests count from there.
 * A trade is a Deal whose Take returns null when it is refused, so the tests look at both that
 * result and the purse. Deals are mostly asked for anew before each Take, since price and state
 * change with every purchase.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What shells buy, and the gifts that follow each other.</summary>
public sealed class EventTradeTests : IDisposable
{
    private readonly World world = new(seed: 1);
    /// <summary>
    /// The clock reads this field at each call, so assigning it moves the game's time at once.
    /// </summary>
    private DateTime now = new(2026, 3, 13, 16, 0, 0);

    /// <summary>
    /// The clock and the story progress are set before StartSeasons, which works from them. The
    /// shells come last, so that neither the reset nor the start can touch the 5000.
    /// </summary>
    public EventTradeTests()
    {
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        BattleSetup.Story(92, level: 40);
        ApplicationManager.StartSeasons();
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_01, 5000);
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Looked up at each use, as are Forge and Shells, so a test sees the present objects and
    /// amounts after a reset or a new start.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    private static DungeonEvent_SubmarineVolcano_Data Forge => Save.SubmarineVolcanoData;

    private static int Shells => Purse.Of(ItemInfo.ItemID.EVENT_TOKEN_01);

    [Fact]
    public void TheShipIsTradedOnceAndThenItsSoulStones()
    {
        var type = Forge.FeaturedShip;
        var ship = Save.mountData.GetMountDetail(type);
        Assert.Equal((false, 900), (ship.hasSummoned, Forge.ShipPrice));
        Assert.NotNull(Forge.TokenShop.ForShip!().Take());
        // 5000 less 900 leaves 4100. The featured ship stays the same after it is bought, so the
        // soul stones that follow belong to it.
        Assert.Equal((true, 4100, type), (ship.hasSummoned, Shells, Forge.FeaturedShip));
        int stones = ship.soulStone;
        for (int pack = 0; pack < 5; pack++)
            Assert.NotNull(Forge.TokenShop.ForShip!().Take());
        Assert.Null(Forge.TokenShop.ForShip!().Take());
        // Five packs at 120 shells bring 100 stones in all. The sixth is refused and costs
        // nothing.
        Assert.Equal((stones + 100, 4100 - 5 * 120), (ship.soulStone, Shells));
        // The next time it is another one's turn.
        now = now.AddMonths(1);
        ApplicationManager.StartSeasons();
        Assert.NotEqual(type, Forge.FeaturedShip);
        Assert.False(Save.mountData.GetMountDetail(Forge.FeaturedShip).hasSummoned);
    }

    /// <summary>Operators can put any ship among the packs.</summary>
    [Theory]
    [InlineData(IMountInfo.MountType.Pombrel_00, false)]
    [InlineData(IMountInfo.MountType.Pombrel_12, true)]
    public void NobodyPaysForAShipThatIsHis(IMountInfo.MountType ship, bool isSold)
    {
        // The last part of the pool names the ship, and the price is ten shells. This one pack
        // takes the place of the shop's list, which is why Single finds it.
        var pack = new ItemDailyShopPackInfo { randomPools = [$"150:1:1:1:{(int)ship}"], listPrices = ["token_1:10"] };
        GameInformation.instance.mapSubmarineVolcanoInfo.listRewardExchangeInfo = new() { Version = 7, listDailyItemInfos = [pack] };
        Assert.Equal(isSold, Forge.TokenShop.Packs.Single()().Take() != null);
        // A ship the player already has is refused before payment, so the full 5000 remain.
        Assert.Equal(isSold ? 4990 : 5000, Shells);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Its popup can still stand there.</summary>
    [Theory]
    [InlineData(ItemInfo.ItemID.STAMINA_EVENT_SUBMARINE_VOLCANO)]
    [InlineData(ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION)]
    public void FuelOfAnEventIsSoldUntilItCloses(ItemInfo.ItemID item)
    {
        BattleSetup.OpenEvents();
        var shop = GameInformation.instance.cashShopInfo;
        var pack = (item == ItemInfo.ItemID.STAMINA_EVENT_EXPEDITION ? shop.EventExpeditionWingPacks : shop.EventSVWingPacks)[0];
        Save.playerData.Diamond = 1000;
        // Both deals are made while the event is open. The first names the event's fuel and must
        // be refused after the end, even though it was made earlier; the second names no item and
        // can still be taken.
        Deal shown = CashShop.Fuel(pack, item), fuel = CashShop.Fuel(pack);
        int held = Purse.Of(item);
        Assert.NotNull(CashShop.Fuel(pack, item).Take());
        Assert.Equal(held + pack.wing, Purse.Of(item));
        now = DungeonEventData.With(item)!.timeToInActive.AddHours(4);
        Assert.Null(shown.Take());
        Assert.NotNull(fuel.Take());
    }

    /// <summary>The next event knows nothing of them.</summary>
    [Theory]
    [InlineData(IEventData.Type.DungeonEvent_SubmarineVolcano)]
    [InlineData(IEventData.Type.EventInGame_Fireworks)]
    public void WhoeverHoldsShellsIsToldInTimeThatTheyGo(IEventData.Type type)
    {
        string told = Terms.Get("Events/UseTokens");
        var run = Save.EventOf(type);
        Assert.Contains(run.Lines, line => line.Words.EndsWith(Terms.Get("Events/TokensEnd"), StringComparison.Ordinal));
        Save.playerData.SetStackableItemNum(run.Token, 5);
        // Four days before the end is too early for the warning and two days is late enough. It
        // also needs a balance above zero, so with no tokens left the slogan changes back.
        run.timeToInActive = now.AddDays(4);
        Assert.NotEqual(told, run.Slogan);
        now = now.AddDays(2);
        Assert.Equal(told, run.Slogan);
        Save.playerData.SetStackableItemNum(run.Token, 0);
        Assert.NotEqual(told, run.Slogan);
    }

    [Fact]
    public void TheClearanceMakesTradesCheaper()
    {
        Save.metaEvent_05_Data = new() { percentDecreaseEventSubmarineVolcano = 20, timeToInActive = now.AddDays(1) };
        // The search would also hit "20%", so the slogan may show no percentage that ends in 0.
        Assert.DoesNotContain("0%", Save.metaEvent_05_Data.Slogan);
        var eggs = Forge.TokenShop.Packs[1]();
        // 20 percent off 150 is 120, and the old price is kept beside it for display.
        Assert.Equal((120, 150), (eggs.Price[0].item.quantity, eggs.PriceBefore![0].item.quantity));
        eggs.Take();
        Assert.Equal(5000 - 120, Shells);
    }

    [Fact]
    public void PacksAreUsedUpAndStaySoAfterAStart()
    {
        // The second egg costs more than the first.
        Func<Deal> eggs = Forge.TokenShop.Packs[1];
        foreach (int price in (int[])[150, 200])
        {
            Assert.Equal(price, eggs().Price[0].item.quantity);
            Assert.NotNull(eggs().Take());
        }
        Assert.False(eggs().IsOpen);
        ApplicationManager.StartSeasons();
        // Fetched from the forge again, because the start may have put other objects in place of
        // those the earlier delegate holds. The two eggs cost 150 and 200, hence the 4650 below.
        Assert.False(Forge.TokenShop.Packs[1]().IsOpen);
        Assert.Equal(4650, Shells);
    }

    [Fact]
    public void GiftsFollowEachOtherSomeStepsADay()
    {
        // One step, three steps, and two that the store has. A press takes all steps that the day still has.
        Forge.PackData.currentAdsWatchedToday = 3;
        // Three steps are already used today. The first gift takes the fourth, and the next press
        // takes the fifth, which is only one of the second gift's three steps. That leaves level 1
        // with 1 step watched and nothing more for the day.
        Assert.NotNull(Forge.NextPack!.Take());
        Assert.NotNull(Forge.NextPack!.Take());
        Assert.Equal((1, 1), (Forge.PackData.currentLevel, Forge.PackData.currentAdsWatched));
        Assert.Null(Forge.NextPack!.Take());
        // Stands for a new day. One press now takes both steps that are still missing.
        Forge.PackData.currentAdsWatchedToday = 0;
        Assert.NotNull(Forge.NextPack!.Take());
        Assert.Equal((2, 5030), (Forge.PackData.currentLevel, Shells));
        for (int gift = 0; gift < 2; gift++)
            Assert.NotNull(Forge.NextPack!.Take());
        Assert.Equal((null, 5180), (Forge.NextPack, Shells));
    }
}
