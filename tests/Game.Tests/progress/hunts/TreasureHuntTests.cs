/*
 * Covers the hunt with drones, from choosing a team to collecting from an isle, and in one test
 * the older hunt with ships. The constructor sets clock and server date, raises the player to
 * level 8 and lets the hunt fill its places with isles. HuntTeam picks drones for one isle and
 * sends them; Collect and FinishNow give deals that are taken at the end or before it. Tests move
 * time by changing now, and a new day also needs SetServerDate. The private Send adds drones that
 * suit an isle and starts its hunt.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class TreasureHuntTests : IDisposable
{
    private readonly World world = new(seed: 1);
    /// <summary>
    /// Can be changed, unlike the world. The clock reads it anew at each call, so adding to it is
    /// enough to let time pass.
    /// </summary>
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public TreasureHuntTests()
    {
        // Four hours later than now, although the ends of hunts are set and compared with now
        // itself.
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.ResetToDefault();
        ApplicationManager.SetServerDate(now);
        Save.playerData.Level = 8;
        Hunt.CheckAndRefreshTreasureHuntIfNeeded();
    }

    private static DataManager Save => DataManager.Instance;

    private static TreasureHuntV2Data Hunt => Save.treasureHuntV2Data;

    /// <summary>
    /// The IDs in the order of the places, so a missing isle and a changed order both show.
    /// </summary>
    private static string Places => string.Join(' ', Hunt.TreasureLandDatas.Select(land => land.LandID));

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Players of many kinds. Whoever could fill an isle, perhaps with other drones, does so at once.</summary>
    [Fact]
    public void OnePressFindsATeamWhereThereIsOne()
    {
        int full = 0, isles = 0;
        for (int seed = 0; seed < 60; seed++)
        {
            // One seed for each player, so a failure comes back with the same map and drones.
            var random = new Random(seed);
            DataManager.ResetToDefault();
            new SceneObject("Player").Add(new SamplePlayer { map = random.Next(10, 100), moreDrones = random.Next(40) });
            // The isles are drawn again after the player has been changed.
            Hunt.CheckAndRefreshTreasureHuntIfNeeded();
            foreach (var land in Hunt.TreasureLandDatas)
            {
                var team = new HuntTeam(land);
                // Asked before the drones leave, because afterwards they are no longer free. It is
                // the measure for FillUp, found by a search of its own.
                bool canBeFull = CanBeFull(land);
                team.FillUp();
                Assert.Equal(canBeFull, team.IsComplete);
                isles++;
                // Drones that have been sent are missing for the next isle of the same player,
                // which makes that one harder to fill.
                full += team.Send() ? 1 : 0;
            }
        }
        // At least a fifth must be full and at least one must not, otherwise one of the two
        // answers would hardly have been tested.
        Assert.InRange(full, isles / 5, isles - 1);
    }

    /// <summary>Each place takes a drone, and who had it looks for another place.</summary>
    private static bool CanBeFull(TreasureLandV2Data land)
    {
        // The drones that may be sent at all: owned, not food, and not away.
        var drones = Save.petData.listPetDetail.FindAll(static drone => drone is { isSummoned: true, IsFood: false, IsFree: true });
        Dictionary<PetDetail, int> placeOf = [];
        // Each place searches with an empty set of asked drones, and the first that finds nobody
        // ends the search.
        return Enumerable.Range(0, land.RequirementData.Count).All(place => Take(place, []));

        // Suppose drone A fits both places and drone B just the first. The first takes A; the
        // second asks for A too, so the first looks again, finds B and gives A away. Both are
        // filled, where a simple choice in order would have failed.
        bool Take(int place, HashSet<PetDetail> asked) => drones.Exists(drone =>
        {
            // The order counts: a drone is marked as asked before its former place searches on, so
            // nobody is asked twice and the search comes to an end.
            if (!land.RequirementData[place].IsDroneMeetRequirement(drone) || !asked.Add(drone) || placeOf.TryGetValue(drone, out int former) && !Take(former, asked))
                return false;
            placeOf[drone] = place;
            return true;
        });
    }

    /// <summary>
    /// One story in order: collecting within a day, a hunt over midnight with a restart, and a jump
    /// in level.
    /// </summary>
    [Fact]
    public void ThreeDaysOfHunting()
    {
        Assert.Equal(("0 1", 12), (Places, TreasureHuntV2Data.NextHuntingSlotUnlockLevel));
        var (first, second) = (Hunt.TreasureLandDatas[0], Hunt.TreasureLandDatas[1]);
        Send(first);
        Assert.False(Hunt.Collect(first).IsOpen);
        // Exactly the end of the hunt, which already counts as finished.
        now += first.Duration;
        int gold = Save.playerData.gold;
        Assert.NotNull(Hunt.Collect(first).Take());
        Assert.Null(Hunt.Collect(first).Take());
        // The collected isle is not replaced on the same day, so one remains.
        Assert.Equal(("1", gold + first.Location.Rewards.Gold), (Places, Save.playerData.gold));

        // Over midnight drones stay on their isle, and when it is done the place has one of the new day.
        now = now.Date.AddDays(1).AddMinutes(-5);
        // Sent at 23:55; ten minutes later the date is another.
        Send(second);
        now = now.AddMinutes(10);
        ApplicationManager.SetServerDate(now);
        Assert.Equal("0 1", Places);
        // The first place has a new isle, while the second keeps the very same object because its
        // drones are still out.
        Assert.Same(second, Hunt.TreasureLandDatas[1]);
        Restart.Now();
        // After the restart the old object no longer belongs to the save.
        second = Hunt.TreasureLandDatas[1];
        Assert.True(second.IsHunting);
        now += second.Duration;
        Assert.NotNull(Hunt.Collect(second).Take());
        // This isle was of the day before, so its place is filled at once, unlike that of the
        // first.
        Assert.Equal(("0 1", TreasureLandV2State.ReadyToHunt), (Places, Hunt.TreasureLandDatas[1].State));

        // A battle can bring more than one level.
        Hunt.HasNews = false;
        Save.playerData.Level = 18;
        Assert.Equal(NoticeBadgeType.Green, Hunt.Notice);
        // Called twice on purpose: level 18 opens two more places, and a repeat must not add
        // others.
        Hunt.CheckAndRefreshTreasureHuntIfNeeded();
        Hunt.CheckAndRefreshTreasureHuntIfNeeded();
        Assert.Equal("0 1 2 3", Places);
    }

    /// <summary>
    /// What it costs to end a hunt now, by the minutes left; one that is already over costs
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(-5, 0)]
    [InlineData(59.5, 0)]
    [InlineData(60, 0)]
    [InlineData(61, 11)]
    [InlineData(110, 19)]
    public void TheLastHourIsFree(double minutes, int diamonds)
    {
        var land = Hunt.TreasureLandDatas[0];
        land.StartHunt([]);
        // Replaces the end that StartHunt has set, so the length of the isle does not matter.
        land.TimeEnd = now.AddMinutes(minutes);
        // Beyond an hour the whole rest is paid and not just the part over it. The rows fit one
        // diamond for each six minutes begun: 61 / 6 gives 11 and 110 / 6 gives 19.
        Assert.Equal(diamonds, land.GetRefreshCost());
    }

    /// <summary>Stars of all places, and how many of them want an element.</summary>
    [Theory]
    [InlineData(TreasureHuntV2Difficulty.Level_1, "2 2", 0)]
    [InlineData(TreasureHuntV2Difficulty.Level_2, "0 0 0", 3)]
    [InlineData(TreasureHuntV2Difficulty.Level_3, "2 2 2", 3)]
    [InlineData(TreasureHuntV2Difficulty.Level_4, "2 2 3 3", 4)]
    [InlineData(TreasureHuntV2Difficulty.Level_5, "3 3 3 4 4", 4)]
    [InlineData(TreasureHuntV2Difficulty.Level_6, "3 3 3 4 4 4 4", 5)]
    [InlineData(TreasureHuntV2Difficulty.Level_7, "4 4 4 4 4 4 5 5", 5)]
    public void HarderIslesWantMoreAndBetterDrones(TreasureHuntV2Difficulty difficulty, string stars, int ofElement)
    {
        foreach (var location in GameInformation.instance.treasureHuntV2Data.ListLocations.Where(location => location.Difficulty == difficulty))
        {
            var places = new TreasureLandV2Data(0, location).RequirementData;
            Assert.Equal(stars, string.Join(' ', places.Select(place => place.Evolution).Order()));
            // Places that want an element must stand at the end. With five places of which four
            // want one, the first is at index 1. Where none does, FindIndex gives -1 and the
            // number of places is used instead.
            Assert.Equal(places.Count - ofElement, places.FindIndex(place => place.IsCompareElement) is >= 0 and var i ? i : places.Count);
            Assert.True(places.TrueForAll(place => !place.IsCompareElement || location.PoolLandElements.Contains(place.Element)));
        }
    }

    /// <summary>Each drone is its stars and its level; the places ask for stars, some for water.</summary>
    [Theory]
    [InlineData("3 3w 4w", "5-9 5-8w 4-2w 3-7w 3-1 3-2", "3-1 3-7w 4-2w")]
    [InlineData("3", "5-9 5-8 3-7 3-1", "3-1")]
    [InlineData("3", "4-9 4-8 4-7", "4-9")]
    [InlineData("3w 3w", "4-9 4-8w", "4-8w nobody")]
    public void TheWeakestWhoFitAreSent(string wishes, string drones, string team)
    {
        var water = DOListPet.Instance.ListPetData.First(pet => pet.element == ICharacterController.Element.water).petType;
        var fire = DOListPet.Instance.ListPetData.First(pet => pet.element == ICharacterController.Element.fire).petType;
        // Reads "3-7w" as three stars, level 7 and water; without the w it is fire. The text is
        // also the ID, which makes the result readable, and stars and level may have one digit
        // each. The list is replaced, so no other drone can be chosen.
        Save.petData.listPetDetail = [.. drones.Split(' ').Select(text => new PetDetail(text.EndsWith('w') ? water : fire, text, text[0] - '0', isNew: true) { level = text[2] - '0', isSummoned = true })];
        var land = Hunt.TreasureLandDatas[0];
        land.RequirementData = [.. wishes.Split(' ').Select(text => new HuntRequirementData
        {
            IsCompareEvolution = true, Evolution = text[0] - '0', IsCompareElement = text.EndsWith('w'), Element = ICharacterController.Element.water,
        })];
        var sent = new HuntTeam(land);
        // Spare stars are saved: a place for three takes 3-1 before 3-7 or 5-8. Where all have
        // four stars, the row expects 4-9 for a place that wants three.
        sent.FillUp();
        Assert.Equal(team, string.Join(' ', Enumerable.Range(0, sent.Count).Select(place => sent[place]?.id ?? "nobody")));
        // A team with an empty place is not sent, as in the last row, where one water drone has to
        // serve two places.
        Assert.Equal(sent.IsComplete, sent.Send());
        // Leaving also takes the mark of a new drone away; one that stays keeps it.
        Assert.Equal((sent.IsComplete, !sent.IsComplete), (sent[0]!.IsAway, sent[0]!.isNew));
    }

    /// <summary>The first kind of hunt: what a ship finds is known when it leaves, and comes once.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 6)]
    [InlineData(5, 0)]
    public void ShipsDigOnLandsOfTheirOwn(int hours, int diamonds)
    {
        var hunt = Save.treasureHuntData;
        Assert.Equal("True False False False", string.Join(' ', hunt.treasureLandDatas.Select(land => land.isUnlocked)));
        // Replaced so that the land is known, whatever the save had drawn.
        hunt.treasureLandDatas[0] = new("9", TreasureLandType.fire);
        var land = hunt.treasureLandDatas[0];
        // The row with 0 hours sends no ship, so there is nothing to claim.
        if (hours > 0)
            land.StartHunting(Save.mountData.currentMountDetail, 1200);
        now = now.AddHours(hours);
        hunt.RefreshData();
        var deal = hunt.Claim(land);
        // After three hours the goods can be had early for 6 diamonds, after five for nothing.
        Assert.Equal((hours > 0, diamonds), (deal.IsOpen, deal.Price.Sum(part => part.item.quantity)));
        // Just what the deal asks for, or none at all where it is free.
        Save.playerData.Diamond = diamonds;
        Assert.Equal(hours > 0, deal.Take() != null);
        Assert.False(hunt.Claim(land).IsOpen && hours > 0);
    }

    /// <summary>The price falls while the player thinks it over; he pays what he was asked.</summary>
    [Fact]
    public void WhatWasPaidForTheRestOfAHuntIsTold()
    {
        var sink = new Listener();
        World.Current.Set<IAnalyticsSink>(sink);
        var land = Hunt.TreasureLandDatas[0];
        Send(land);
        // With 61 minutes left the price is 11, as in TheLastHourIsFree.
        now = land.TimeEnd.AddMinutes(-61);
        Save.playerData.Diamond = 20;
        var deal = Hunt.FinishNow(land);
        // Now 56 minutes are left and a new deal would be free, but the one already shown keeps
        // its price.
        now = now.AddMinutes(5);
        Assert.NotNull(deal.Take());
        // Single also makes sure that the payment is reported once.
        Assert.Equal(11, sink.Told.Single(told => told.Name == "treasure_hunt_speed_up").Values["treasure_hunt_speed_up_cost"]);
    }

    /// <summary>
    /// Calling drones back frees them and opens the isle for another hunt, without anything to
    /// collect.
    /// </summary>
    [Fact]
    public void WhoeverIsCalledBackFindsNothing()
    {
        var land = Hunt.TreasureLandDatas[0];
        var drone = Send(land);
        Assert.True(drone.IsAway);
        land.StopHunt();
        Assert.False(drone.IsAway);
        Assert.Equal((TreasureLandV2State.ReadyToHunt, false), (land.State, Hunt.Collect(land).IsOpen));
    }

    /// <summary>Also where the isle was left and opened again meanwhile.</summary>
    [Fact]
    public void WhoeverIsCalledBackKeepsThePlace()
    {
        var land = Hunt.TreasureLandDatas[0];
        Send(land);
        // Copied before the hunt is stopped, as the land's own list can change then.
        string[] sent = [.. land.Drones.Select(drone => drone.ID)];
        var team = new HuntTeam(land);
        // Renew stands for opening the isle again while its drones are out; the team must still
        // know who is in which place after CallBack.
        team.Renew();
        team.CallBack();
        Assert.Equal(sent, Enumerable.Range(0, team.Count).Select(place => team[place]?.id));
        Assert.True(team.Send());
    }

    /// <summary>Drones that can do anything.</summary>
    private static PetDetail Send(TreasureLandV2Data land)
    {
        // Takes the first element that is asked for and gives it to all drones, so it suits isles
        // that want a single one. Fire is used where none is wanted.
        var element = land.RequirementData.Find(place => place.IsCompareElement)?.Element ?? ICharacterController.Element.fire;
        var kind = DOListPet.Instance.ListPetData.First(pet => pet.element == element).petType;
        // One drone for each place with five stars, the most that isles ask for. The ID is made of
        // land and place, which keeps the drones of two isles apart.
        Save.petData.listPetDetail.AddRange(land.RequirementData.Select((_, i) => new PetDetail(kind, $"{land.LandID}{i}", 5, isNew: false) { isSummoned = true }));
        var team = new HuntTeam(land);
        team.FillUp();
        // Stops the test here if the isle could not be filled, before later checks fail for a less
        // clear reason.
        Assert.True(team.Send());
        return team[0]!;
    }
}
