/*
 * Checks the offers that sell a ship what it lacks for its next levels or its next star.
 * PlayerData makes and keeps a saved offer, LevelOffer or StarOffer turns it into a deal with
 * Goods, Price and PriceBefore, and Take carries the deal out. With canCreateNew false a test gets
 * the offer that already stands, brought up to date with what the ship still lacks. Each test
 * starts a world and resets DataManager before it reads the save, then sets story map, stars and
 * level itself. The last test goes the way of the player, through the popup and a clock that it
 * moves on.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public class ShipOfferTests
{
    /// <summary>At any place in the story it is cheaper than the same gold in the shop, and says by how much.</summary>
    [Theory]
    [InlineData(20, 1, 1)]
    [InlineData(60, 1, 1)]
    [InlineData(60, 2, 1)]
    [InlineData(60, 3, 31)]
    [InlineData(99, 8, 130)]
    public void TheGoldForAShipsLevelsIsCheaperThanInTheShop(int map, int stars, int level)
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        (save.storyModeData.currentMap, ship.levelEvolution, ship.level) = (map, stars, level);
        // Levels from 60 on take crystals, and without them gold would bring a ship of level 130
        // nothing. The stock keeps that from getting in the way of the price.
        HoldCrystals(ship, 100);
        var offer = PlayerData.LevelOffer(save.playerData.GetLevelupShipOffer(ship, canCreateNew: true));
        int gold = offer.Goods[0].item.quantity, price = offer.Price[0].item.quantity, before = offer.PriceBefore[0].item.quantity;
        // The best pack of the shop, as often as it takes.
        double shop = CashShop.GoldOnSale.Select(CashShop.Gold).Min(pack => (double)pack.Price[0].item.quantity / pack.Goods[0].item.quantity) * gold;
        // The struck-out price is what the gold costs in the shop, give or take 1 for rounding.
        Assert.InRange(before, shop - 1, shop + 1);
        // A fifth off: gold worth 500 in the shop has to cost between 399 and 401.
        Assert.InRange(price, shop * 0.8 - 1, shop * 0.8 + 1);
    }

    /// <summary>From level 60 on each level takes crystals, which nobody sells: what gold is said to bring is what comes.</summary>
    [Theory]
    [InlineData(4, 58, 1_000_000, 0, 60)]
    [InlineData(5, 58, 1_000_000, 0, 60)]
    [InlineData(5, 58, 1_000_000, 3, 63)]
    [InlineData(5, 60, 1_000_000, 0, 60)]
    [InlineData(5, 77, 1_000_000, 90, 80)]
    [InlineData(5, 77, 0, 90, 77)]
    public void GoldBringsTheLevelsThatItPromises(int stars, int level, int gold, int crystals, int reached)
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        (save.storyModeData.currentMap, ship.levelEvolution, ship.level, save.playerData.Gold, save.playerData.Diamond) = (99, stars, level, gold, 10_000);
        HoldCrystals(ship, crystals);
        // Asked before any gold is spent, as PowerFor looks ahead from the present level. Three
        // crystals carry level 58 to 63, two levels without crystals and three with one each; 90
        // crystals carry 77 to 80, the cap at five stars.
        float promised = ship.PowerFor(gold);
        LevelUp();
        Assert.Equal((reached, promised), (ship.level, ship.GetShipPower()));

        // The same with the gold of the offer; where gold is of no use there is none.
        (ship.level, save.playerData.Gold) = (level, 0);
        // The levels above have used up crystals, so the stock is filled again for the second
        // round.
        HoldCrystals(ship, crystals);
        // Read while the ship has no gold, so it tells how far gold could bring it and not how far
        // it can go now.
        int goal = ship.LevelWithinReach;
        // Without an offer nothing below changes the level, so goal has to be the level it started
        // from. With one, its gold has to reach exactly goal, neither short of it nor beyond.
        if (save.playerData.GetLevelupShipOffer(ship, canCreateNew: true) is { } offer)
        {
            Assert.NotNull(PlayerData.LevelOffer(offer).Take());
            LevelUp();
        }
        Assert.Equal(goal, ship.level);

        void LevelUp()
        {
            // NextLevel is read anew in each round and Take does the work. It returns null once
            // the level can't be had, whether for gold, crystals or the cap, and that ends the
            // loop.
            while (ship.NextLevel.Take() != null)
            {
            }
        }
    }

    /// <summary>With what the offer holds the ship can have its next star, and it costs less than all of it in the shop.</summary>
    [Theory]
    [InlineData(25, 2)]
    [InlineData(60, 5)]
    [InlineData(90, 9)]
    public void TheOfferForAStarHoldsAllThatTheShipLacks(int map, int stars)
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        (save.storyModeData.currentMap, ship.levelEvolution, save.playerData.Diamond) = (map, stars, 1_000_000);
        // The ship must lack something at the start, since a star that it can already have isn't
        // offered.
        Assert.False(ship.CanEvolve());
        var offer = PlayerData.StarOffer(save.playerData.GetEvolveShipOffer(ship, canCreateNew: true));
        Assert.True(offer.Price[0].item.quantity < offer.PriceBefore[0].item.quantity);
        Assert.NotNull(offer.Take());
        // Nothing but the offer was added in between, so it alone has filled the gap.
        Assert.True(ship.CanEvolve());
    }

    /// <summary>An offer stands for a day, and soul stones come from elsewhere as well.</summary>
    [Fact]
    public void AStarThatTheShipCanHaveIsNotSold()
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        (save.storyModeData.currentMap, ship.levelEvolution) = (60, 5);
        // This leaves a standing offer in the save, which the calls with canCreateNew false come
        // back to.
        Assert.NotNull(save.playerData.GetEvolveShipOffer(ship, canCreateNew: true));
        (ship.soulStone, save.playerData.Gold) = (ship.numSoulStoneNeedToEvolve, ship.goldNeedToEvolve);
        save.playerData.SetStackableItemNum(ship.GetShardEvolve().item.infoId, ship.GetShardEvolve().item.quantity);
        Assert.True(ship.CanEvolve());
        // The standing offer is held back as well, not just a new one, because the ship lacks
        // nothing.
        Assert.Null(save.playerData.GetEvolveShipOffer(ship, canCreateNew: true));
        // One soul stone short is enough to bring the standing offer back.
        ship.soulStone--;
        var offer = save.playerData.GetEvolveShipOffer(ship, canCreateNew: false);
        int price = PlayerData.StarOffer(offer).Price[0].item.quantity;
        // The ship's gold is there in full, so the offer holds none.
        Assert.DoesNotContain(offer.offerData.rewards, reward => reward.item.infoId == ItemInfo.ItemID.gold);
        // What was there for it went elsewhere: the offer holds that, too.
        (ship.soulStone, save.playerData.Gold) = (0, 0);
        HoldCrystals(ship, 0);
        var dearer = PlayerData.StarOffer(save.playerData.GetEvolveShipOffer(ship, canCreateNew: false));
        // Exactly the new price, so that Take below succeeds with nothing to spare.
        save.playerData.Diamond = dearer.Price[0].item.quantity;
        // The diamonds equal the new price, so this compares the two prices: the more is missing,
        // the dearer the offer.
        Assert.True(price < save.playerData.diamond);
        Assert.NotNull(dearer.Take());
        Assert.True(ship.CanEvolve());
    }

    /// <summary>An offer stands for a day, and the ship goes on.</summary>
    [Fact]
    public void WhoLevelsUpMeanwhileIsOfferedWhatIsStillMissing()
    {
        using var world = new World(1);
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        (save.storyModeData.currentMap, ship.levelEvolution, ship.level) = (99, 8, 120);
        HoldCrystals(ship, 100);
        var offer = Offered(canCreateNew: true);
        var end = offer.endTime;
        // Now five levels are left up to the cap, fewer than when the offer was made.
        ship.level = ship.levelMax - 5;
        offer = Offered(canCreateNew: false);
        // The gold shrinks to the cost of those five levels, but the end stays: it is the same
        // offer, and asking again doesn't prolong it.
        Assert.Equal((ship.goldNeedToUpManyLevel(ship.level, 5), end), (offer.offerData.rewards[0].item.quantity, offer.endTime));
        ship.level = ship.levelMax;
        // At the cap gold brings no level, so there is neither an old offer nor a new one.
        Assert.Null(Offered(canCreateNew: true));

        OfferSaveData Offered(bool canCreateNew) => save.playerData.GetLevelupShipOffer(ship, canCreateNew);
    }

    [Fact]
    public void TheGoldForAShipsLevelsIsSoldOnceAndThenNotForDays()
    {
        using var world = new World(1);
        var now = new DateTime(2026, 3, 10);
        // The clock reads the local variable each time, so changing now further down moves the
        // time of the game.
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        (ship.levelEvolution, ship.level) = (5, 78);
        HoldCrystals(ship, 100);
        // The ship has levels left to buy, but the story hasn't come to the stage from which this
        // is offered.
        Assert.False(IsOffered());
        save.storyModeData.currentMap = DOOfferLevelupDesign.Instance.activeStage;
        Assert.True(IsOffered());

        var popup = Ask();
        var pack = save.playerData.currentLevelShipOffer[0].offerData;
        int before = save.playerData.gold, price = PlayerData.LevelOffer(save.playerData.currentLevelShipOffer[0]).Price[0].item.quantity;
        // One diamond short: the attempt must bring no gold.
        save.playerData.diamond = price - 1;
        popup.TakeOffer();
        Assert.Equal(before, save.playerData.gold);
        world.Frames(40);
        // Enough for one purchase with 7 left over, so a second charge or a second load of gold
        // would show in the checks below.
        save.playerData.diamond = price + 7;
        popup.TakeOffer();
        popup.TakeOffer();
        Assert.Equal(7, save.playerData.diamond);
        Assert.Equal(pack.rewards[0].item.quantity, save.playerData.gold - before);
        Assert.Equal(pack.vipPoint, save.playerData.vipData.vipPoint);
        (ship.levelEvolution, ship.level) = (6, 98);
        // The same ship is offered gold again after three days, so it is the wait that hides the
        // offer here and not a lack of levels.
        Assert.False(IsOffered());
        now = now.AddDays(3).AddHours(1);
        Assert.True(IsOffered());
        Assert.Empty(world.Log.Errors);

        bool IsOffered() => Ask().Object.Find("Panel/Offer").Active;

        PromptForMoneyController Ask()
        {
            // Popups from an earlier call are closed first, so what is found below belongs to this
            // request.
            PopupManager.Instance.UnActiveAllPopups();
            ApplicationManager.PromptForOfferGold(ship, 1000);
            // The popup gets 30 frames to open before its state is read.
            world.Frames(30);
            return PopupManager.Instance.Object.GetInChildren<PromptForMoneyController>();
        }
    }

    /// <summary>
    /// Sets the stock and doesn't add to it, so 0 takes away what was there.
    /// </summary>
    private static void HoldCrystals(MountDetail ship, int count) => DataManager.Instance.playerData.SetStackableItemNum(ship.GetShardUpgrade().item.infoId, count);
}
