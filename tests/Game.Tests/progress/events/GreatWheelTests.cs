/*
 * Tests the great wheel, whose twenty prizes hang in pairs in ten cabins and are won five at a
 * time. The constructor starts the season at stage 90 with 10,000 diamonds, and Begin sends the
 * event again under a season number. Wheel.Spin pays with a ticket or diamonds, marks prizes in
 * currentSessionPool and lists them in LastFound, while Renew puts up a new wheel. The layout is
 * tested on GreatWheelBoard itself. The place of a prize in the pool divided by 5 gives the spin
 * it was laid out for.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class GreatWheelTests : IDisposable
{
    private readonly World world = new(1);

    public GreatWheelTests()
    {
        world.Clock.Trusted = () => new(2026, 2, 24, 16, 0, 0);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 90;
        ApplicationManager.StartSeasons();
        // Enough for the spins of these tests that find no ticket and cost diamonds.
        Save.playerData.Diamond = 10_000;
    }

    private static DataManager Save => DataManager.Instance;

    private static GachaWheelData Wheel => Save.GachaWheelData;

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Not the order of the numbers: 13 and 15 come before 12.
    /// </summary>
    [Fact]
    public void PrizesAreOrderedByCabin() => Assert.Equal([1, 2, 13, 15, 12, 25], GreatWheelBoard.SpecialSort([15, 2, 12, 25, 13, 1]));

    /// <summary>The best prize hangs behind another one until that is gone.</summary>
    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    public void ReportsSayWhetherTheBestPrizeWasSeen(bool isBehind, bool isFrontGone, bool isSeen)
    {
        // The first two prizes share cabin 0, the default, one behind the other. The best is seen
        // if it hangs in front or if the one before it is claimed. The claimed prize in cabin 1
        // uncovers nothing in cabin 0.
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        Wheel.currentSessionPool =
        [
            new() { Reward = new(ItemInfo.ItemID.diamond, 1), Rank = 1, IsBehind = isBehind },
            new() { Reward = new(ItemInfo.ItemID.gold, 1), Rank = 2, IsBehind = !isBehind, IsClaimed = isFrontGone },
            new() { Reward = new(ItemInfo.ItemID.gold, 1), Rank = 3, IsClaimed = true, Cabin = 1 },
        ];
        // Renewing the wheel is what sends the report, so pool and listener must be in place
        // before it.
        Wheel.Renew();
        Assert.Equal(isSeen, heard.Told.Single(report => report.Name == "gacha_wheel_stop").Values["best_reward_revealed"]);
    }

    [Fact]
    public void OperatorsCanOpenItLater()
    {
        var wheel = new MetaEvent_GachaWheelData();
        Assert.True(wheel.IsEventUnlocked);
        // The setting can only make the wheel open later: 91 locks it at stage 90, but 1 does not
        // open it at stage 70.
        wheel.RemoteConfig.stageUnlock = 91;
        Assert.False(wheel.IsEventUnlocked);
        (wheel.RemoteConfig.stageUnlock, Save.storyModeData.currentMap) = (1, 70);
        Assert.False(wheel.IsEventUnlocked);
    }

    /// <summary>They were won on a day that was a month too early. The next wheel takes none of another time.</summary>
    [Fact]
    public void TicketsStayWhenTheClockIsPutRight()
    {
        var now = new DateTime(2026, 4, 20, 16, 0, 0);
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 90;
        // The clock goes from 20 April back to 23 March, on to 2 April and to 20 April again, and
        // the tickets stay. Only the wheel of four weeks later takes them.
        foreach (var (day, left) in new[] { (now, 5), (new(2026, 3, 23, 16, 0, 0), 5), (new(2026, 4, 2, 16, 0, 0), 5), (now, 5), (now.AddDays(28), 0) })
        {
            now = day;
            ApplicationManager.StartSeasons();
            // Tickets are handed out on 20 April only, so the other days show what StartSeasons
            // has left.
            if (day == new DateTime(2026, 4, 20, 16, 0, 0))
                Save.playerData.SetStackableItemNum(ItemInfo.ItemID.TOKEN_GACHA_WHEEL, 5);
            Assert.Equal(left, Purse.Of(ItemInfo.ItemID.TOKEN_GACHA_WHEEL));
        }
    }

    /// <summary>Also the first one that operators call by its number, after wheels that had dates.</summary>
    [Fact]
    public void ALaterSeasonBeginsAnew()
    {
        // The first 3 follows a wheel with dates and begins anew. The same season again, and a
        // lower one, keep tickets, tutorial and pool; 4 is higher and clears them.
        foreach (var (season, tickets) in new[] { (3, 0), (3, 5), (2, 5), (4, 0) })
        {
            Save.metaEvent_GachWheel.playedTutorialEvent = true;
            // Kept to compare by reference: the same list means that the wheel was not laid out
            // again.
            var prizes = Wheel.currentSessionPool;
            Save.playerData.SetStackableItemNum(ItemInfo.ItemID.TOKEN_GACHA_WHEEL, 5);
            Begin(season);
            Assert.Equal((tickets, tickets > 0, tickets > 0),
                (Purse.Of(ItemInfo.ItemID.TOKEN_GACHA_WHEEL), Save.metaEvent_GachWheel.playedTutorialEvent, Wheel.currentSessionPool == prizes));
        }
    }

    /// <summary>Operators have named another season for an hour.</summary>
    [Fact]
    public void AWheelComesBackWithItsSeason()
    {
        Begin(3);
        Assert.NotNull(Wheel.Spin.Take());
        // Compared as text, because the wheel that comes back may consist of other objects with
        // the same content.
        string left = GameJson.Write(Wheel.currentSessionPool);
        Begin(4);
        // All twenty prizes hang there, so season 4 has a wheel of its own and has not taken over
        // the spun one.
        Assert.Equal(20, Wheel.PrizesLeft);
        Begin(3);
        Assert.Equal(left, GameJson.Write(Wheel.currentSessionPool));
    }

    /// <summary>What hangs there before the first spin is what four of them bring. A ticket pays each, and diamonds only when there is none.</summary>
    [Fact]
    public void FourSpinsEmptyTheWheel()
    {
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.TOKEN_GACHA_WHEEL, 2);
        // The rewards are copied before the first spin, in the order of their places.
        List<WSRewardData> shown = [.. Wheel.currentSessionPool.Select(slot => slot.Reward)], won = [];
        Assert.Equal(20, shown.Count);
        for (int spin = 1; spin <= 4; spin++)
        {
            var price = Wheel.Spin.Price.Single();
            // Two tickets pay the first two spins. The third and the fourth cost 100 diamonds
            // each.
            Assert.Equal(spin <= 2 ? (ItemInfo.ItemID.TOKEN_GACHA_WHEEL, 1) : (ItemInfo.ItemID.diamond, 100), (price.item.infoId, price.item.quantity));
            Assert.NotNull(Wheel.Spin.Take());
            // Spin n takes the five places from 5 * (n - 1) on, for example 5 to 9 in the second
            // spin.
            Assert.Equal(Enumerable.Range(5 * (spin - 1), 5), Wheel.LastFound.Select(slot => Wheel.currentSessionPool.IndexOf(slot)).Order());
            won.AddRange(Wheel.LastFound.Select(slot => slot.Reward));
        }
        Assert.False(Wheel.Spin.IsOpen);
        Assert.Equal((0, 1), (Save.playerData.GetStackableItemNum(ItemInfo.ItemID.TOKEN_GACHA_WHEEL), Wheel.CountEnterSession));
        // Sorted back into the order of the places, what was won must equal what was shown, with
        // nothing missing or added.
        Assert.Equal(shown, won.OrderBy(shown.IndexOf));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Five of the ten that hang in front, whatever spin they were meant for; the last spins take what is left.</summary>
    [Fact]
    public void ASpinByLayersTakesWhatHangsInFront()
    {
        Wheel.GeneralConfig.SpinsByLayers = true;
        Assert.NotNull(Wheel.Spin.Take());
        bool isMixed = false;
        // Each round checks the spin before it and then takes the next, so the fourth round sees
        // the wheel empty and its Take must give null.
        for (int spin = 1; spin <= 4; spin++)
        {
            Assert.Equal((5, 20 - 5 * spin), (Wheel.LastFound.Count, Wheel.PrizesLeft));
            // After the first two spins, nothing won may have hung behind a prize that is still
            // there.
            if (spin < 3)
                Assert.DoesNotContain(Wheel.LastFound, slot => slot.IsBehind && Wheel.currentSessionPool.Exists(other => other.Cabin == slot.Cabin && !other.IsBehind && !other.IsClaimed));
            // Place / 5 is the spin a prize was laid out for. Finding more than one such number in
            // a spin shows that it did not just follow the layout.
            isMixed |= Wheel.LastFound.Select(slot => Wheel.currentSessionPool.IndexOf(slot) / 5).Distinct().Count() > 1;
            Assert.Equal(spin < 4, Wheel.Spin.Take() != null);
        }
        Assert.True(isMixed);
    }

    /// <summary>Each of twenty places has one prize. The best hang in the golden cabins, and none hides one that goes later.</summary>
    [Fact]
    public void PrizesHangInPairs()
    {
        // The layout is drawn by chance, so many are checked.
        for (int time = 0; time < 200; time++)
        {
            var slots = GreatWheelBoard.Fill(Wheel.CurrentLevelConfig);
            Assert.Equal(20, slots.Select(slot => (slot.Cabin, slot.IsBehind)).Distinct().Count());
            // Cabins 0 and 5 are the golden ones. With two prizes each they hold the four best.
            Assert.Equal(GreatWheelBoard.BestOf(slots), Enumerable.Range(0, 20).Where(place => slots[place].Cabin is 0 or 5));
            // Each cabin has exactly one prize in front and one behind. The front one must belong
            // to the same spin as the other or to an earlier one, or it would still hide a prize
            // that is being won.
            foreach (var cabin in slots.GroupBy(slot => slot.Cabin))
                Assert.True(slots.IndexOf(cabin.Single(slot => !slot.IsBehind)) / 5 <= slots.IndexOf(cabin.Single(slot => slot.IsBehind)) / 5);
        }
    }

    /// <summary>
    /// Places 0 to 4 are the first spin, 5 to 9 the second. With the best at 0 to 3 only 0 and 1
    /// stay golden, and 5 and 6 fill up. With 0, 5, 6 and 7 the third of the second spin gives way
    /// to 10. In the last spin all four may stay.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0, 1, 2, 3 }, new[] { 0, 1, 5, 6 })]
    [InlineData(new[] { 0, 5, 6, 7 }, new[] { 0, 5, 6, 10 })]
    [InlineData(new[] { 15, 16, 17, 18 }, new[] { 15, 16, 17, 18 })]
    public void NoSpinButTheLastTakesMoreThanTwoOfTheBest(int[] best, int[] golden)
    {
        List<GachaWheelSlotData> slots = [.. Enumerable.Range(0, 20).Select(place => new GachaWheelSlotData { Rank = best.Contains(place) ? 1 : 2 })];
        Assert.Equal(golden, GreatWheelBoard.BestOf(slots));
    }

    /// <summary>Prizes for points wait in the save until the player has them, and come once.</summary>
    [Fact]
    public void PointsBringPrizesAndLevels()
    {
        // Rounded up to whole spins: for 100 points at 30 a spin, (100 + 29) / 30 gives 4.
        int need = Wheel.GeneralConfig.GetRequiredExp(0), spins = (need + Wheel.GeneralConfig.ExpGainPerSpin - 1) / Wheel.GeneralConfig.ExpGainPerSpin;
        for (int spin = 0; spin < spins; spin++)
        {
            Assert.NotNull(Wheel.Spin.Take());
            // A new wheel after each spin, so that the number of spins is not limited by the four
            // of one wheel. The points carry over.
            Wheel.Renew();
        }
        // Points beyond the level are kept: in that example 4 * 30 - 100 = 20. The level is
        // counted from 1, while index 0 below is the first level.
        Assert.Equal((2, spins * Wheel.GeneralConfig.ExpGainPerSpin - need), (Wheel.GachaLvl, Wheel.GachaExp));
        int prizes = Wheel.GeneralConfig.GachaWheelLevels[0].MilestoneConfig.Sum(milestone => milestone.Rewards.Count);
        // The prizes of all milestones of the first level wait together, and a single Take empties
        // them.
        Assert.Equal(prizes, Wheel.Milestones.Goods.Count);
        Assert.NotNull(Wheel.Milestones.Take());
        Assert.False(Wheel.Milestones.IsOpen);
    }
    /// <summary>
    /// The season number goes in as the eventId, and the dates lie around the clock of these tests
    /// so that the event runs.
    /// </summary>
    private static void Begin(int season) => Save.InitEventData([new()
    {
        eventType = IEventData.Type.EventInGame_GachaWheel, eventId = $"{season}", eventHash = ApplicationManager.SeasonHash, timeStart = "2026-02-20", timeExpire = "2026-03-20",
    }]);
}
