/*
 * Tests the four weekend flights, from their offer and price up to the start of the battle. The
 * constructor gives a save at stage 100 with 50 fuel on the weekend of TourDeSky, and BeginOn
 * moves a test to another weekend. BattleMode.Of tells what a mode offers, lends and requires,
 * while BattleStart.Play takes a ticket and fuel and returns false when either is short. Tickets
 * are kept in the event's record, fuel in the player's stamina.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Flights of the long weekends: their tickets, and what each of them lends or changes.</summary>
public sealed class FlightEventTests : IDisposable
{
    private readonly World world = new(seed: 1);
    /// <summary>
    /// A Friday, and the first day of the weekend that has TourDeSky.
    /// </summary>
    private DateTime now = new(2026, 3, 27, 16, 0, 0);

    public FlightEventTests()
    {
        world.Clock.Trusted = () => now;
        DataManager.ResetToDefault();
        BattleSetup.Story(99, level: 40);
        // Stage 100 opens the flights; at 60 they are still locked. StartSeasons comes last, when
        // stage, ships and fuel are in place.
        Save.storyModeData.currentMap = 100;
        Save.mountData.listMountDetail.Find(ship => !ship.hasSummoned).ForcedSummon();
        Save.playerData.staminaInfo.stamina = 50;
        ApplicationManager.StartSeasons();
    }

    public void Dispose() => world.Dispose();

    private static DataManager Save => DataManager.Instance;

    [Fact]
    public void AFlightTakesATicketAndFuelAndTicketsComeBackWithTime()
    {
        var tour = Save.dungeonEvent_03_Data;
        Assert.Equal((3, 3), BattleMode.Of(GamePlayMode.TourDeSky).Offer.Tickets);
        // Each flight costs one ticket and 3 fuel: 50 becomes 47, 44 and 41 while the tickets go
        // 2, 1, 0.
        for (int left = 2; left >= 0; left--)
        {
            world.Frames(100);
            Assert.True(BattleStart.Play(GamePlayMode.TourDeSky));
            Assert.Equal((left, 50 - 3 * (3 - left)), (tour.currentKey, Purse.Of(ItemInfo.ItemID.stamina)));
        }
        world.Frames(100);
        // Without a ticket the flight is refused, and no fuel is taken either.
        Assert.False(BattleStart.Play(GamePlayMode.TourDeSky));
        Assert.Equal((0, 41), (tour.currentKey, Purse.Of(ItemInfo.ItemID.stamina)));
        // Seventeen hours bring back two of the three tickets, not yet the last.
        now = now.AddHours(17);
        Assert.Equal((2, 3), BattleMode.Of(GamePlayMode.TourDeSky).Offer.Tickets);
        // The next weekend begins with all of them.
        now = now.AddDays(28);
        ApplicationManager.StartSeasons();
        Assert.Equal(3, Save.dungeonEvent_03_Data.currentKey);
    }

    [Fact]
    public void WhoHasTooLittleFuelKeepsTheTicket()
    {
        // One less than the 3 that a flight costs. Both are checked before either is taken, so
        // ticket and fuel stay as they were.
        Save.playerData.staminaInfo.stamina = 2;
        Assert.False(BattleStart.Play(GamePlayMode.TourDeSky));
        Assert.Equal((3, 2), (Save.dungeonEvent_03_Data.currentKey, Purse.Of(ItemInfo.ItemID.stamina)));
    }

    /// <summary>Between the payment and the battle home is still there, and begins the new day: the flight counted for nothing.</summary>
    [Fact]
    public void AFlightCountsAlsoWhenMidnightComesOnTheWay()
    {
        BeginOn(new(2026, 3, 27));
        // Home must be running with its countdowns and know today's date, or nothing would notice
        // the midnight below.
        DateTimeHelper.Instance.StartCountdowns();
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.Frames(30);
        Assert.True(BattleStart.Play(GamePlayMode.TourDeSky));
        // Held by reference, to prove later that the new day has not replaced the rules under the
        // flight.
        var rules = Save.eventInGameData;
        world.Frames(2);
        // The day of the game changes at 04:00 of this clock, so this is one second into 28 March.
        now = now.Date.AddDays(1).AddHours(4).AddSeconds(1);
        world.RunUntil(static () => Save.lastLogedInDate.Day == 28);
        // Shows that the new day really came before the battle was there. Otherwise the test would
        // pass without having met its case.
        Assert.Null(GamePlayManager.instance);
        Assert.Equal((Save.dungeonEvent_03_Data, rules), (Save.currentDungeonEventData, Save.eventInGameData));
        // The battle itself has the same.
        world.WaitForBattle();
        Assert.Equal(Save.dungeonEvent_03_Data, Save.currentDungeonEventData);
    }

    /// <summary>Its card says which stage opens it.</summary>
    [Fact]
    public void AFlightThatIsStillClosedIsKnown()
    {
        Save.storyModeData.currentMap = 60;
        BeginOn(new(2026, 3, 13));
        var relay = BattleMode.Of(GamePlayMode.InterChange);
        // The offer exists although the mode is locked, which lets the card name stage 100. The
        // notices leave the event out all the same.
        Assert.Equal((true, false, 100), (relay.Offer != null, relay.IsUnlocked, relay.OpensAt));
        Assert.DoesNotContain(new EventNotices(Save).Running, record => record.myType == IEventData.Type.DungeonEvent_01);
        Save.storyModeData.currentMap = 100;
        // Only the stage was changed, so the lock is worked out when it is asked for.
        Assert.True(relay.IsUnlocked);
    }

    /// <summary>
    /// The days are four Fridays in a row, each with another flight.
    /// </summary>
    [Theory]
    [InlineData("2026-03-06", GamePlayMode.SurvivalDodging)]
    [InlineData("2026-03-13", GamePlayMode.InterChange)]
    [InlineData("2026-03-20", GamePlayMode.ElementalLand)]
    [InlineData("2026-03-27", GamePlayMode.TourDeSky)]
    public void EachWeekendHasItsFlight(string day, GamePlayMode mode)
    {
        BeginOn(DateTime.Parse(day));
        GamePlayMode[] flights = [GamePlayMode.SurvivalDodging, GamePlayMode.InterChange, GamePlayMode.ElementalLand, GamePlayMode.TourDeSky];
        // The other three must have no offer at that time. Only TourDeSky flies with a ship other
        // than the player's current one, and only InterChange has squads waiting.
        Assert.Equal([mode], flights.Where(flight => BattleMode.Of(flight).Offer != null));
        Assert.Equal(mode == GamePlayMode.TourDeSky, BattleMode.Of(mode).Squad.mountDetail != Save.mountData.currentMountDetail);
        Assert.Equal(mode == GamePlayMode.InterChange, BattleMode.Of(mode).WaitingSquads.Count > 0);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>"Bring the right colour": the player knows it before he pays.</summary>
    [Theory]
    [InlineData(DungeonEvent_02_Data.ElementLand.Fire)]
    [InlineData(DungeonEvent_02_Data.ElementLand.Wood)]
    [InlineData(DungeonEvent_02_Data.ElementLand.Water)]
    public void ALandTellsWhoComes(DungeonEvent_02_Data.ElementLand land)
    {
        BeginOn(new(2026, 3, 20));
        // The land is set on the record before the mode is asked, so that rules and offer both
        // follow it.
        Save.EventRecords.OfType<DungeonEvent_02_Data>().Single().elementalLand = land;
        var mode = BattleMode.Of(GamePlayMode.ElementalLand);
        Assert.Equal(Assets.Load<ElementalLandModeInfo>(mode.Rules)!.elementOfEnemies, mode.Offer!.Element);
    }

    /// <summary>Of a player who has seen no later day.</summary>
    private void BeginOn(DateTime day)
    {
        // The constructor has already begun 27 March. The last login is set back too, so that an
        // earlier day is not taken for a clock that went backwards.
        now = day.AddHours(12);
        Save.lastLogedInDate = day;
        ApplicationManager.StartSeasons();
    }
}
