/*
 * Checks which collections a ship and two drones complete, and how far. ReachedBy looks at kinds,
 * stars and levels and returns pairs of a collection and its level, counted from 1;
 * IsSuperSquadron answers from kinds and stars alone. The tests take their requirements from the
 * game's own table, so most of them hold for changed data too. A World and a new save are set up
 * for each test.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class CollectionTests : IDisposable
{
    private readonly World world = new(1);

    /// <summary>
    /// Field initializers run before this body, so the World already exists when the save is made.
    /// </summary>
    public CollectionTests() => DataManager.Instance = new();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The weakest member decides. Drones at 14 and 15 reach only the first level, because the
    /// second asks 15 of both; one star too few on the ship gives nothing.
    /// </summary>
    [Theory]
    [InlineData(2, 5, 5, 1)]
    [InlineData(1, 5, 5, 0)]
    [InlineData(2, 5, 4, 0)]
    [InlineData(5, 14, 15, 1)]
    [InlineData(5, 15, 15, 2)]
    public void ASquadReachesTheLevelThatAllOfItReaches(int shipStars, int leftLevel, int rightLevel, int level)
    {
        var table = GameInformation.instance.bonusCollectionDataSO;
        var wanted = table.datas[0].dataLevels[0];
        // Overwrites the drone levels asked for: 5 for the first collection level, 15 for the
        // second.
        for (int i = 0; i < 2; i++)
            table.datas[0].dataLevels[i].petDataRequire.ForEach(drone => drone.level = 5 + 10 * i);
        var ship = new MountDetail { mountType = wanted.mountDataRequire.mountType, levelEvolution = shipStars };
        // Gives a drone at least the stars that the first level asks for and those its own level
        // needs, so that in the first level's cases its stars are not what fails.
        PetDetail Drone(int place, int droneLevel) =>
            new(wanted.petDataRequire[place].petType, $"{place}", Math.Max(wanted.petDataRequire[place].star, PetData.StarsAt(droneLevel)), false) { level = droneLevel };
        PetDetail left = Drone(0, leftLevel), right = Drone(1, rightLevel);
        Assert.Equal(level == 0 ? [] : [(table.datas[0], level)], table.ReachedBy(ship, left, right));
        // The drones may change sides without changing the result.
        Assert.Equal(table.ReachedBy(ship, left, right), table.ReachedBy(ship, right, left));
        // An empty drone place completes nothing and must not throw.
        Assert.Empty(table.ReachedBy(ship, left, null));
    }

    /// <summary>The next step to a better skill begins at level 1.</summary>
    [Fact]
    public void AMergedFavouriteKeepsTheSkill()
    {
        var table = GameInformation.instance.bonusCollectionDataSO;
        foreach (var collection in table.datas)
        {
            foreach (var (level, wanted) in collection.dataLevels.Index())
            {
                var ship = new MountDetail { mountType = wanted.mountDataRequire.mountType, levelEvolution = wanted.mountDataRequire.star };
                // One star above the requirement, with the level left as a new drone has it.
                var drones = wanted.petDataRequire.ConvertAll(drone => new PetDetail(drone.petType, "", drone.star + 1, false));
                // The index counts from 0 and the reached level from 1, hence level + 1. More is
                // allowed, since the extra star may already satisfy a later level.
                Assert.InRange(table.ReachedBy(ship, drones[0], drones[1]).Single(reached => reached.Item1 == collection).Item2, level + 1, collection.dataLevels.Count);
            }
        }
    }

    /// <summary>No drone has more levels than its stars let it learn.</summary>
    [Fact]
    public void WhatIsAskedOfADroneCanBe()
    {
        var asked = GameInformation.instance.bonusCollectionDataSO.datas.SelectMany(data => data.dataLevels).SelectMany(level => level.petDataRequire);
        // The cap is read from a drone with exactly the stars asked for. Selecting the values
        // makes a failure name the drone at fault.
        Assert.Empty(asked.Where(drone => drone.level > new PetDetail(drone.petType, "", drone.star, false).levelCap).Select(drone => (drone.petType, drone.star, drone.level)));
    }

    /// <summary>
    /// The numbers are added to the stars asked for, so -1 is one star short. Only the drone passed
    /// as left gets droneMore.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(-1, 0, false)]
    [InlineData(0, -1, false)]
    public void KindsAndStarsAloneTellACollection(int shipMore, int droneMore, bool isOne)
    {
        var table = GameInformation.instance.bonusCollectionDataSO;
        var wanted = table.datas[0].dataLevels[0];
        var (ship, drones) = (wanted.mountDataRequire, wanted.petDataRequire);
        bool IsOne(int left, int right) => table.IsSuperSquadron(
            ship.mountType, ship.star + shipMore, drones[left].petType, drones[left].star + droneMore, drones[right].petType, drones[right].star);
        Assert.Equal(isOne, IsOne(0, 1));
        Assert.Equal(isOne, IsOne(1, 0));
        // The same drone twice does not stand in for the pair.
        Assert.False(IsOne(0, 0));
        Assert.False(table.IsSuperSquadron(IMountInfo.MountType.None, 9, drones[0].petType, 9, drones[1].petType, 9));
    }
}
