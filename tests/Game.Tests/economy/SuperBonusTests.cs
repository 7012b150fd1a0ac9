/*
 * Checks the weekly board of nine gifts that are picked for tickets: what a pick costs and gives,
 * which openings earn tickets, and when the board changes. The constructor sets the clock, a
 * default save and the server date before it fills the board, so a test starts on a Sunday evening
 * with fresh gifts. A test then sets the ticket count, calls Pick for a place and Take on the deal
 * it gets, and reads the outcome from the shared save. Dispose also fails a test that has logged
 * an error.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Nine gifts a week for tickets. That each pick is paid and given as shown is the ledger's business.</summary>
public sealed class SuperBonusTests : IDisposable
{
    private readonly World world = new(1);
    private DateTime now = new(2026, 3, 15, 20, 0, 0); // a Sunday

    public SuperBonusTests()
    {
        // The lambda reads the field at each call, so a test moves the clock by assigning now.
        // Trusted time runs four hours ahead: 20:00 here is midnight there.
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        ApplicationManager.SetServerDate(now);
        Bonus.CheckAndRefreshRewardForNewWeek();
    }

    private static SuperBonusData Bonus => DataManager.Instance.shopData.superBonusData;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void EveryGiftIsFoundOnceWhereThePlayerLooks()
    {
        Bonus.ticket = 500;
        var kinds = Bonus.rewards.Select(reward => reward.rewardType).Order().ToList();
        int paid = 0;
        foreach (int place in (int[])[4, 0, 8, 1, 2, 3, 5, 6, 7])
        {
            // Noted before the pick, with their places: the gifts still hidden may be rearranged,
            // but one already received must stay the same object in the same place.
            var taken = Bonus.rewards.Select((reward, i) => (reward, i)).Where(entry => entry.reward.isReceived).ToList();
            // Read before each pick, since the price may change with it.
            paid += Bonus.ticketRequired;
            var given = Bonus.Pick(place).Take();
            Assert.Single(given!);
            Assert.True(Bonus.rewards[place].isReceived);
            Assert.All(taken, entry => Assert.Same(entry.reward, Bonus.rewards[entry.i]));
            Assert.Null(Bonus.Pick(place).Take());
        }
        Assert.True(Bonus.didReceiveAllReward);
        Assert.Equal(500 - paid, Bonus.ticket);
        Assert.Equal(kinds, Bonus.rewards.Select(reward => reward.rewardType).Order());
    }

    [Fact]
    public void AGiftOfAKindThatANewVersionGaveUpIsStillFound()
    {
        Bonus.ticket = 500;
        // With place 3 alone left, the pick has no other gift to turn to, although this one's
        // chance is 0.
        Bonus.rewards.ForEach(reward => reward.isReceived = reward != Bonus.rewards[3]);
        Bonus.rewards[3].rewardType = (ShopSuperBonusRewardType)99;
        Assert.Equal(0, Bonus.ChanceOf(Bonus.rewards[3]));
        Assert.Single(Bonus.Pick(3).Take()!);
    }

    /// <summary>Fine eggs and chests count each, bought, free or held; common ones once a press.</summary>
    [Fact]
    public void TicketsComeWithWhatIsOpened()
    {
        var player = DataManager.Instance.playerData;
        DataManager.Instance.storyModeData.currentMap = 66;
        player.Diamond = 10_000;
        foreach (var chest in ShopChest.All)
            player.SetStackableItemNum(chest.Id, 30);
        List<int> tickets = [];
        // A fine one gives two tickets, so ten give 20, bought or held, and a single chest gives
        // 2. Ten common eggs opened in one go give 1, as does the free chest.
        foreach (var deal in (Deal[])[ShopChest.FineDroneEgg.Buy(10), ShopChest.FineDroneEgg.OpenHeld(10), ShopChest.FineGearChest.Buy(1), ShopChest.DroneEgg.OpenHeld(10), ShopChest.GearChest.Free!])
        {
            int before = Bonus.ticket;
            Assert.NotNull(deal.Take());
            tickets.Add(Bonus.ticket - before);
        }
        Assert.Equal([20, 20, 2, 1, 1], tickets);
    }

    /// <summary>As long as its gold would be worth a whole chapter, there is neither a bonus nor a ticket.</summary>
    [Theory]
    [InlineData(65, 0)]
    [InlineData(66, 2)]
    public void ItOpensWhenItsGoldIsWorthTenBattles(int map, int tickets)
    {
        DataManager.Instance.storyModeData.currentMap = map;
        Assert.Equal(tickets, SuperBonusData.TicketsFor(ItemInfo.ItemID.petEgg2, 1));
        Assert.InRange(20_000f / GameInformation.instance.cashShopInfo.BaseBalancedGoldInShop, 9, 11);
    }

    /// <summary>Also what is claimed or traded tells whom the player collects.</summary>
    [Fact]
    public void WhatIsCollectedIsRemembered()
    {
        new Deal("test") { Goods = [new(ItemInfo.ItemID.SoulStone_Pombrel_02, 30), new(ItemInfo.ItemIdFromPetType(IPetInfo.PetType.Pet_04), 7)] }.Take();
        var seen = DataManager.Instance.shopData.dailyShopV2;
        Assert.Equal((30, 7), (seen.buyMountSoulstoneHistories.Single().quantity, seen.buyPetShardHistories.Single(entry => entry.petType == IPetInfo.PetType.Pet_04).quantity));
    }

    [Fact]
    public void GiftsChangeOnMondayAndTicketsStay()
    {
        Bonus.ticket = Bonus.ticketRequired - 1;
        Assert.Null(Bonus.Pick(0).Take());
        Bonus.ticket = 3;
        Bonus.Pick(0).Take();
        Bonus.ticket = 7;
        // 239 minutes after 20:00 it is 23:59 on Sunday and the gift taken still counts. One
        // minute more is Monday 00:00: the count falls to 0, the 7 tickets stay, and the next
        // change is a week away.
        now = now.AddMinutes(239);
        Bonus.CheckAndRefreshRewardForNewWeek();
        Assert.Equal(1, Bonus.numberOfRewardCollected);
        now = now.AddMinutes(1);
        Bonus.CheckAndRefreshRewardForNewWeek();
        Assert.Equal((0, 7, new DateTime(2026, 3, 23)), (Bonus.numberOfRewardCollected, Bonus.ticket, Bonus.refreshTime));
        Assert.All(Bonus.rewards, reward => Assert.False(reward.isReceived));
    }
}
