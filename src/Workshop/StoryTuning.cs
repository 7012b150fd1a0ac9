using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Finds how tough the enemies of each map may be, so that a slow pilot with a fitting ship wins as many tries as its place in the
/// chapter says. Prints the "toughness" lines of assets/data/story.json.
/// </summary>
internal static class StoryTuning
{
    /// <summary>Each round of tries changes less than the one before.</summary>
    private const int Rounds = 5;

    private const float Least = 0.5f, Most = 1.6f;

    /// <summary>Tries that are won, by the place in the chapter.</summary>
    private static readonly float[] wins = [0.75f, 0.6f, 0.45f, 0.7f, 0.45f];

    /// <summary>The first ships fly against few enemies; nobody shall lose there.</summary>
    private const int FirstMap = 5;

    public static int Run(string only, int runs, int threads)
    {
        var sheet = Assets.Load<StorySheet>("story")!;
        int inChapter = sheet.mapsInChapter;
        int[] maps = [.. Enumerable.Range(0, sheet.chapters.Count * inChapter).Where(map => only == "" || only == (map / inChapter + 1).ToString(CultureInfo.InvariantCulture))];
        float[] found = [.. maps.Select(sheet.OwnToughness)], won = new float[maps.Length];
        for (int round = 0; round < Rounds; round++)
        {
            var results = FightCommand.InParallel(maps.Length * runs, threads, i => Try(maps[i / runs], found[i / runs], round * runs + i % runs + 1));
            for (int i = 0; i < maps.Length; i++)
            {
                won[i] = results.Skip(i * runs).Take(runs).Average(result => result.Won ? 1f : 0);
                if (maps[i] >= FirstMap)
                    found[i] = Math.Clamp(found[i] * MathF.Exp((won[i] - wins[maps[i] % inChapter]) / (round + 1)), Least, Most);
            }
        }
        for (int i = 0; i < maps.Length; i += inChapter)
        {
            string line = string.Join(", ", found.Skip(i).Take(inChapter).Select(value => value.ToString("0.##", CultureInfo.InvariantCulture)));
            string last = string.Join(" ", won.Skip(i).Take(inChapter).Select(value => value.ToString("P0", CultureInfo.InvariantCulture)));
            Console.WriteLine($"chapter {maps[i] / inChapter + 1,2}: \"toughness\": [{line}],   won at last: {last}");
        }
        return 0;
    }

    private static FightResult Try(int map, float toughness, int seed)
    {
        using var world = new World(seed);
        var sheet = Assets.Load<StorySheet>("story")!;
        var own = Enumerable.Repeat(1f, sheet.mapsInChapter).ToList();
        own[map % sheet.mapsInChapter] = toughness;
        sheet.chapters[map / sheet.mapsInChapter].toughness = own;
        var plan = new FightPlan(map, BattleSetup.DefaultShip, sheet.FittingLevel(map), FightGoal.None, seed) { Pilot = AutoPilot.Skill.Slow };
        Fight.Begin(world, plan);
        return Fight.Watch(world, plan);
    }
}
