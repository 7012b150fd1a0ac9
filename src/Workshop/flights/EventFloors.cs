using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>The maps of the tower, the Deep Forge or the expedition, one by one, flown by average pilots who have come to the beginning, the middle and the end of the story.</summary>
internal static class EventFloors
{
    /// <summary>Maps that they have won.</summary>
    private static readonly int[] progress = [30, 60, 90];

    /// <summary>Seconds for which foes stand, at least: who is gone sooner has done nothing.</summary>
    private const float LeastStand = 1;

    /// <summary>Returns 1 when the tower's upper floors are not harder than the lower ones, or when the waves of an event's maps resist nobody.</summary>
    public static int Run(GamePlayMode mode, int runs, int seed, int threads)
    {
        int floors;
        using (new World(1))
            floors = Begin(mode, progress[0], 1).listMapId.Count;
        int each = progress.Length * runs;
        var flights = FightCommand.InParallel(floors * each, threads, i => Climb(mode, i / each, progress[i % progress.Length], seed + i % each / progress.Length));
        var hits = new List<double>();
        Console.WriteLine("floor  won  hits  seconds  with bosses  foes stand early  late");
        foreach (var (floor, of) in flights.Chunk(each).Index())
        {
            hits.Add(of.Average(flight => flight.Hits));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{floor + 1,5}{StoryFlights.ShareWon(of),5:0%}{hits[^1],6:0.0}{of.Average(flight => flight.Seconds),9:0}{of.Average(flight => flight.BossSeconds),13:0}{of.Average(flight => flight.FoesStand.Early),18:0.0}{of.Average(flight => flight.FoesStand.Late),6:0.0}"));
        }
        if (mode != GamePlayMode.TowerOfTrials)
        {
            float early = flights.Average(flight => flight.FoesStand.Early), late = flights.Average(flight => flight.FoesStand.Late);
            bool resists = early > LeastStand && late > LeastStand;
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(resists ? "ok  " : "MISS")} foes of the first waves stand for {early:0.0} s, those of the last ones for {late:0.0} s"));
            return resists ? 0 : 1;
        }
        double lower = hits.Take(floors / 2).Average(), upper = hits.Skip(floors / 2).Average();
        bool rises = upper > lower * 1.2;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{(rises ? "ok  " : "MISS")} {lower:0.0} hits on the lower floors, {upper:0.0} on the upper ones"));
        return rises ? 0 : 1;
    }

    private static FightResult Climb(GamePlayMode mode, int floor, int map, int seed)
    {
        using var world = new World(seed);
        var run = Begin(mode, map, seed);
        run.currentMap = floor;
        run.Choose(floor);
        world.Get<AutoPilot>().Pilot = AutoPilot.Skill.Average;
        Scenes.LoadNow("GamePlay");
        return Fight.Watch(world, new(FightPlan.Endless, BattleSetup.DefaultShip, 1, FightGoal.None));
    }

    private static DungeonEventData Begin(GamePlayMode mode, int map, int seed)
    {
        BattleSetup.Story(map);
        PlayersSquads.Instance.At(map, seed).Board();
        BattleSetup.OpenEvents();
        GameSetting.gamePlayMode = mode;
        var run = ((EventMapBattle)BattleMode.Current).Run!;
        run.Prepare();
        return DataManager.Instance.currentDungeonEventData = run;
    }
}
