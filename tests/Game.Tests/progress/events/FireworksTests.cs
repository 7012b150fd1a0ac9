/*
 * Tests the fireworks event by playing it on a fresh save: rockets are paid with tokens and draw
 * prizes from the places of a board. The constructor sets the clock, the save, the stage and the
 * tokens, and StartSeasons then makes the event's record that every test works on. Most tests fire
 * with Rockets(n).Take(), which returns null when the draw is refused, and then compare tokens,
 * LastPlaces, PrizesLeft or the ships of the save. Boards with special rules are built as JSON by
 * Board and put in with InitEventData. Place 0 holds the great prize, a ship that turns into soul
 * stones once it is owned.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class FireworksTests : IDisposable
{
    /// <summary>
    /// The fixed seed makes the draws the same on every run, so a test that depends on chance does
    /// not fail now and then.
    /// </summary>
    private readonly World world = new(1);

    /// <summary>
    /// The clock has to be set before StartSeasons, because the date decides which events run. The
    /// reset comes before the stage and the tokens, which would otherwise be lost with the old
    /// save.
    /// </summary>
    public FireworksTests()
    {
        world.Clock.Trusted = () => new(2026, 3, 10, 16, 0, 0);
        DataManager.ResetToDefault();
        Save.storyModeData.currentMap = 60;
        ApplicationManager.StartSeasons();
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04, 20_000);
    }

    /// <summary>
    /// Looked up at each use, as are the properties below, so that a test sees the present save and
    /// event after a reset or InitEventData and not a record it got earlier.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    private static MetaEvent_FireworksData Fireworks => Save.metaEvent_Fireworks;

    private static int Tokens => Save.playerData.GetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04);

    public void Dispose() => world.Dispose();

    [Fact]
    public void ABoardWithAShipOfANewerVersionIsLaidAnew()
    {
        // 999 is cast without a check and stands for a ship that this build does not know. After
        // StartSeasons the main ship must be one that the save can find again.
        Fireworks.SlotDatas[0].Rewards = [new() { rewardMount = (IMountInfo.MountType)999 }];
        ApplicationManager.StartSeasons();
        Assert.NotNull(Save.mountData.GetMountDetail(Fireworks.MainMount));
    }

    /// <summary>Its soul stones come as often as the place allows, not once as the ship.</summary>
    [Fact]
    public void AShipThatIsFoundElsewhereLeavesItsPlaceToStones()
    {
        // As long as the place offers its ship it holds one prize, although maxCount is 5. Once
        // the ship is owned, ValidateSlot clears Ship and the full five apply.
        var place = new EventFireworksSlotData(new() { randomPools = $"[ShipReward]:1:1:{(int)IMountInfo.MountType.Pombrel_03}", maxCount = 5 });
        Assert.Equal((IMountInfo.MountType.Pombrel_03, 1), (place.Ship, place.Remain));
        Save.mountData.ShipOf(place.Ship).hasSummoned = true;
        place.ValidateSlot();
        Assert.Equal((IMountInfo.MountType.None, 5), (place.Ship, place.Remain));
        place.Take();
        // Validating again must not fill the place up: 5 less the one taken stays 4.
        place.ValidateSlot();
        Assert.Equal(4, place.Remain);
    }

    /// <summary>Chances change with each rocket. What came must not stray from what was shown by more than luck explains.</summary>
    [Fact]
    public void TheOddsShownAreTheOddsDrawn()
    {
        var places = Fireworks.SlotDatas.Count;
        // Each rocket is a trial of its own with chance p, so the expected count grows by p and
        // the variance by p * (1 - p). The shares may differ from rocket to rocket, which is why
        // both are summed instead of being multiplied out at the end.
        double[] expected = new double[places], variance = new double[places];
        int[] came = new int[places];
        for (int i = 0; i < 10_000; i++)
        {
            // Has to be read before the rocket is fired, since the draw itself changes the shares.
            float[] shares = Fireworks.Shares;
            Assert.Equal(1, shares.Sum(), 0.001f);
            for (int place = 0; place < places; place++)
            {
                expected[place] += shares[place];
                variance[place] += shares[place] * (1 - shares[place]);
            }
            Assert.NotNull(Fireworks.Rockets(1).Take());
            came[Fireworks.LastPlaces.Single()]++;
        }
        // Four standard deviations are allowed to each side. A place with a steady share of 0.5
        // would have 5000 expected hits, a variance of 2500 and so a range from 4800 to 5200.
        for (int place = 0; place < places; place++)
            Assert.InRange(came[place], expected[place] - 4 * Math.Sqrt(variance[place]), expected[place] + 4 * Math.Sqrt(variance[place]));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Also for who always wishes for a ship that he lacks.</summary>
    [Fact]
    public void EachBoardHasOneGreatPrizeAndNoShipComesTwice()
    {
        // Copied before the first draw, so the index of a ship here stays the index that
        // UseWishList takes, whatever is won later.
        var ships = Fireworks.SlotDatas[0].WishlistRewards.ConvertAll(wish => wish.rewardMount);
        Assert.Equal(4, ships.Distinct().Count());
        for (int board = 0; board < 5; board++)
        {
            // The prizes are counted down by hand, because a board is laid anew with its last
            // prize and PrizesLeft would then jump up instead of reaching 0.
            int owned = Save.mountData.listMountDetail.Count(ship => ship.hasSummoned), prizes = Fireworks.PrizesLeft, greatPrizes = 0;
            while (prizes > 0)
            {
                // FindIndex gives -1 when no ship is lacking. Then nothing is wished for, which
                // happens on the fifth board.
                if (ships.FindIndex(ship => !Save.mountData.GetMountDetail(ship).hasSummoned) is >= 0 and var next)
                    Fireworks.UseWishList(next);
                // More rockets than prizes would be refused with null, so the last volley of a
                // board is cut to what is left.
                Assert.NotNull(Fireworks.Rockets(Math.Min(7, prizes)).Take());
                greatPrizes += Fireworks.LastPlaces.Count(place => place == 0);
                prizes -= Fireworks.LastPlaces.Count;
            }
            // Four ships can be won, one on each of the first four boards. The fifth still has its
            // great prize, but it adds no ship.
            Assert.Equal((1, board < 4 ? 1 : 0), (greatPrizes, Save.mountData.listMountDetail.Count(ship => ship.hasSummoned) - owned));
        }
    }

    /// <summary>The fireworks themselves bring the stones for it. Nothing but the summoning comes between the look and the rocket.</summary>
    [Fact]
    public void AShipThatWasBuiltMeanwhileIsNoPrizeAnyMore()
    {
        var ship = Save.mountData.ShipOf(Fireworks.MainMount);
        Assert.Equal(ship.mountType, Fireworks.SlotDatas[0].Ship);
        // Exactly the stones and the gold that the summoning asks for. Nothing is validated
        // between Summon and the rocket, so the draw has to notice by itself that the ship is
        // owned.
        ship.soulStone = ship.numSoulStonesNeedToSummon;
        Save.playerData.gold = ship.goldNeedToSummon;
        ship.Summon();
        // Only place 0 has a prize left, so the next rocket must hit it whatever the seed.
        Fireworks.SlotDatas.ForEach(slot => slot.Remain = slot == Fireworks.SlotDatas[0] ? 1 : 0);
        // Read after the summoning, so that the difference below is the prize alone.
        int before = ship.soulStone;
        Assert.Equal(60, Assert.Single(Fireworks.Rockets(1).Take()!).item.quantity);
        Assert.Equal((true, 60), (ship.hasSummoned, ship.soulStone - before));
    }

    /// <summary>A board that never ends is laid anew while rockets are on their way.</summary>
    [Fact]
    public void AShipComesOnceInOneDraw()
    {
        // Eleven prizes in three places, with weights 1, 2 and 8. The ship has a small share, and
        // a volley that outlasts the board can meet its place a second time.
        Save.InitEventData([Board("""{ "randomPools": "[ShipReward]:1:1:3", "weight": 1, "maxCount": 1, "shardNum": 60 }, { "randomPools": "1:1:1", "weight": 2, "maxCount": 2 }, { "randomPools": "0:1:1", "weight": 8, "maxCount": 8 }""", format: 2)]);
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04, 20_000);
        int drawsWithStones = 0;
        for (int i = 0; i < 50; i++)
        {
            // The ship is taken away again before each round, or only the first win could bring it
            // and all others would be stones.
            Save.mountData.ShipOf((IMountInfo.MountType)3).hasSummoned = false;
            Fireworks.NewBoard.Mark!();
            var won = Fireworks.Rockets(Fireworks.MostAtOnce).Take()!;
            // ShipOrStones names the ship in both cases. A reward without an item is the ship
            // itself, one with an item is its stones.
            Assert.InRange(won.Count(reward => reward.ShipOrStones != IMountInfo.MountType.None && reward.item == null), 0, 1);
            drawsWithStones += won.Exists(reward => reward.item?.quantity == 60) ? 1 : 0;
        }
        // Without a single draw with stones in fifty rounds, the check above would have proved
        // little.
        Assert.NotEqual(0, drawsWithStones);
    }

    [Fact]
    public void TenCostLessAndTheBoardEndsWithItsLastPrize()
    {
        int before = Tokens;
        var heard = new Listener();
        // Has to listen before the first volley, whose report is looked up below.
        world.Set<IAnalyticsSink>(heard);
        Fireworks.Rockets(10).Take();
        var told = heard.Told.Find(report => report.Name == "event_exchange_item").Values;
        Assert.Equal($"{before - Tokens}", $"{told["price"]}");
        Assert.NotEqual("", told["reward"]);
        Fireworks.Rockets(1).Take();
        // Eleven rockets cost 10 tokens in all, so the volley of ten is cheaper than ten single
        // ones.
        Assert.Equal(10, before - Tokens);
        Assert.False(Fireworks.NewBoard.IsOpen);
        // The new board opens when 45 of the 150 prizes are left, that is after 105 rockets: the
        // 11 above and 94 from this loop.
        while (Fireworks.RocketsToNewBoard > 0)
            Fireworks.Rockets(1).Take();
        Assert.Equal((45, true), (Fireworks.PrizesLeft, Fireworks.NewBoard.IsOpen));
        Fireworks.NewBoard.Take();
        Assert.Equal(150, Fireworks.PrizesLeft);
        while (Fireworks.PrizesLeft > 3)
            Fireworks.Rockets(1).Take();
        // With three prizes left three rockets are the most. Ten are refused as a whole, not cut
        // down to three.
        Assert.Equal(3, Fireworks.MostAtOnce);
        Assert.Null(Fireworks.Rockets(10).Take());
        // The last prize lays the next board without a call of NewBoard.
        Fireworks.Rockets(3).Take();
        Assert.Equal(150, Fireworks.PrizesLeft);
    }

    [Fact]
    public void RocketsOfADayHavePrizesOfTheirOwn()
    {
        // One rocket is below the three required, 11 are past it, and 21 must not pay again. After
        // the count of the day is reset, ten more bring the second mail.
        Fireworks.RemoteConfig.DailyMilestone = [new() { DrawRequired = 3, rawRewards = "diamond:7" }];
        Fireworks.Rockets(1).Take();
        Assert.Empty(Save.mailBoxData.listMails);
        Fireworks.Rockets(10).Take();
        Fireworks.Rockets(10).Take();
        Assert.Equal(7, Assert.Single(Save.mailBoxData.listMails).Rewards.Single().item.quantity);
        Save.dayCounts.ResetOnNewDay();
        Fireworks.Rockets(10).Take();
        Assert.Equal(2, Save.mailBoxData.listMails.Count);
    }

    /// <summary>Operators can send such boards. What is shown follows them, too.</summary>
    [Theory]
    [InlineData("""{ "randomPools": "1:1:1", "weight": 30, "maxCount": 9, "minPull": 3 }""", "0 0 0.75")]
    [InlineData("""{ "randomPools": "1:1:1", "weight": 30, "maxCount": 9, "customWeight": "2:90/2:1" }""", "0.75 0.9 0.75")]
    [InlineData("""{ "randomPools": "1:1:1", "weight": 30, "maxCount": 9, "addWeight": 10 }""", "0.75 0.8 0.833")]
    [InlineData("""{ "randomPools": "1:1:1", "weight": 30, "maxCount": 1, "minPull": 3 }, { "randomPools": "1:1:1", "weight": 9, "maxCount": 1, "minPull": 9 }""", "0 1 0")]
    public void APlaceCanWaitAndGrow(string place, string shares)
    {
        // The place under test is place 0, and the last one has a weight of 10, so 30 gives 30 /
        // 40 = 0.75, 90 gives 0.9, and 10 more for each rocket give 40 / 50 and 50 / 60. In the
        // fourth case the last place has one prize only: once it is gone both others still wait,
        // and the one with the shorter wait takes the whole share.
        Save.InitEventData([Board($$"""{{place}}, { "randomPools": "0:1:1", "weight": 10, "maxCount": {{(shares.StartsWith("0 1") ? 1 : 9)}} }""")]);
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_04, 9);
        foreach (string share in shares.Split(' '))
        {
            // The n-th share is what is shown before the n-th rocket. With minPull 3 the place
            // therefore stays at 0 twice and counts for the third.
            Assert.Equal(FBUtils.ParseFloat(share), Fireworks.Shares[0], 0.001f);
            Fireworks.Rockets(1).Take();
        }
    }

    [Fact]
    public void PrizesOnTheWayAreClaimedOnceAndHoldStonesOfTheGreatPrize()
    {
        // The wish decides MainMount, so the ship is looked up only afterwards.
        Fireworks.UseWishList(2);
        var ship = Save.mountData.GetMountDetail(Fireworks.MainMount);
        // Set directly to one short of the second milestone, which opens at 50 rockets.
        Fireworks.NumDrawnTotal = 49;
        Assert.Equal([true, false, false, false], Fireworks.Milestones.Select(milestone => milestone.IsOpen));
        Fireworks.NumDrawnTotal++;
        int stones = ship.soulStone;
        Assert.NotNull(Fireworks.Milestones.ElementAt(1).Take());
        Assert.Null(Fireworks.Milestones.ElementAt(1).Take());
        Assert.Equal(20, ship.soulStone - stones);
    }

    /// <summary>Those of the day come back with the next one. A pack of the store counts twice the first time.</summary>
    [Fact]
    public void PacksOfTokensHaveAPriceForEachTimeOfTheDay()
    {
        Save.playerData.diamond = 400;
        // Of 400 diamonds the two gem packs take 150 and 180, and 70 are left. Each loop buys
        // until Take returns null.
        int before = Tokens;
        foreach (string pack in (string[])["fireworks.free", "fireworks.gem"])
        {
            while (Pack(pack).Take() != null)
                ;
        }
        Assert.Equal((4 + 2 * 5, 400 - 150 - 180), (Tokens - before, Save.playerData.diamond));
        // The free pack is used up for the day. The one for diamonds is still on sale, the player
        // just cannot pay its next price.
        Assert.Equal((false, true), (Pack("fireworks.free").IsOpen, Pack("fireworks.gem").IsOpen));
        Assert.Equal(20, Pack("fireworks.2").Take()!.Find(good => good.item.infoId == ItemInfo.ItemID.EVENT_TOKEN_04)!.item.quantity);
        Assert.Equal(10, Pack("fireworks.2").Goods.Find(good => good.item.infoId == ItemInfo.ItemID.EVENT_TOKEN_04)!.item.quantity);
        Assert.True(Fireworks.HasGiftOf(Fireworks.Token));
        foreach (var pack in Fireworks.Packs.Where(static pack => pack.Product != null))
            pack.Take();
        Assert.False(Fireworks.HasGiftOf(Fireworks.Token));
        Save.ResetOnNewDay();
        Assert.True(Fireworks.HasGiftOf(Fireworks.Token));

        static Deal Pack(string id) => Fireworks.Packs.First(pack => pack.Id == id);
    }

    [Fact]
    public void MissionsOfTheFireworksCountAndPayTokens()
    {
        var mission = Fireworks.EventMissions[0];
        Save.missionData.AddValueToOrderedMission(mission.GetMissionInfo().type, 100);
        int before = Tokens;
        Assert.True(Fireworks.HasMissionReward);
        mission.Reward.Take();
        // The tuple is evaluated from left to right: the tokens are compared after the first Take,
        // and the second one must return null.
        Assert.Equal((3, null), (Tokens - before, mission.Reward.Take()));
    }

    /// <summary>
    /// Describes an event that runs all March, around the clock of these tests, and opens at stage
    /// 1. The raw string has two dollar signs, so single braces are JSON and double ones insert
    /// values.
    /// </summary>
    private static WSEventData Board(string places, int format = 1) => new()
    {
        eventType = IEventData.Type.EventInGame_Fireworks, eventId = "99", eventHash = ApplicationManager.SeasonHash, timeStart = "2026-03-01", timeExpire = "2026-04-01",
        data = $$"""{ "FormatVersion": {{format}}, "stageUnlock": 1, "SlotConfigs": [{{places}}] }""",
    };
}
