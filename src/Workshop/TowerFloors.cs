/*
 * Flies each floor of the tower with squads from three points of the story, prints averages per
 * floor, and checks that the upper half hits harder than the lower. Run numbers all flights in one
 * row, has FightCommand fly them in parallel, and cuts the results back into floors by position.
 * Climb opens a world of its own for each flight and sets up squad, floor, mode and pilot before
 * the scene loads.
 */
using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The tower, floor by floor, flown by average pilots who have come to the beginning, the middle and the end of the story.</summary>
internal static class TowerFloors
{
    /// <summary>Maps that they have won.</summary>
    private static readonly int[] progress = [30, 60, 90];

    /// <summary>Returns 1 when the upper floors are not harder than the lower ones.</summary>
    public static int Run(int runs, int seed, int threads)
    {
        int floors;
        // This world serves only to read the number of floors and is closed before the flights
        // start.
        using (new World(1))
            floors = GameInformation.instance.mapTowerOfTrialsInfo.poolIdInfo.Count;
        int each = progress.Length * runs;
        // With 2 runs a floor takes 6 flights: flight 10 is on floor index 1, with progress 60 and
        // the second seed. The three squads of a run share its seed.
        var flights = FightCommand.InParallel(floors * each, threads, i => Climb(i / each, progress[i % progress.Length], seed + i % each / progress.Length));
        var hits = new List<double>();
        Console.WriteLine("floor  won  hits  seconds  with bosses");
        foreach (var (floor, of) in flights.Chunk(each).Index())
        {
            hits.Add(of.Average(flight => flight.Hits));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{floor + 1,5}{StoryFlights.ShareWon(of),5:0%}{hits[^1],6:0.0}{of.Average(flight => flight.Seconds),9:0}{of.Average(flight => flight.BossSeconds),13:0}"));
        }
        // With an odd number of floors the middle one counts as upper: 5 are split into 2 and 3.
        double lower = hits.Take(floors / 2).Average(), upper = hits.Skip(floors / 2).Average();
        // A small rise is not enough: 5 hits below demand more than 6 above.
        bool rises = upper > lower * 1.2;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(rises ? "ok  " : "MISS")} {lower:0.0} hits on the lower floors, {upper:0.0} on the upper ones"));
        return rises ? 0 : 1;
    }

    private static FightResult Climb(int floor, int map, int seed)
    {
        using var world = new World(seed);
        BattleSetup.Story(map);
        PlayersSquads.Instance.At(map, seed).Board();
        var tower = DataManager.Instance.dungeonTowerOfTrialsData;
        tower.Prepare();
        tower.currentMap = floor;
        tower.Choose(floor);
        DataManager.Instance.currentDungeonEventData = tower;
        GameSetting.gamePlayMode = GamePlayMode.TowerOfTrials;
        world.Get<AutoPilot>().Pilot = AutoPilot.Skill.Average;
        Scenes.LoadNow("GamePlay");
        return Fight.Watch(world, new(FightPlan.Endless, BattleSetup.DefaultShip, 1, FightGoal.None));
    }
}
