/*
 * Plays the start of the game once per seed, led by FirstEvening, until the goal map has been
 * flown or the evening is stuck. Run adds up the problems of all seeds, and Play prints them with
 * a line of figures for each evening. Each seed gets its own player folder and world, so no
 * evening inherits a save from the one before. One problem is enough for exit code 1.
 */
using System.Diagnostics;
using System.Globalization;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Plays first evenings as the screen suggests, and lists where that leads astray.</summary>
internal static class WayCommand
{
    private const string Usage =
        """
        usage: workshop way [--to MAP] [--seed N] [--runs N]
          a newcomer starts the program for the first time, does only what the screen points at, and shall come to MAP ("5-1");
          ends with 1 when the way breaks: an old stage, a closed door, a broken promise, a screen that leads nowhere
        """;

    public static int Run(string[] args)
    {
        var words = new Words(args, Usage, "--to", "--seed", "--runs");
        int first = words.Number("--seed", 1), faults = 0;
        // The seeds follow one another: --seed 3 --runs 2 plays 3 and 4.
        for (int seed = first; seed < first + words.Number("--runs", 1); seed++)
            faults += Play(seed, words.Text("--to", "5-1"));
        return faults > 0 ? 1 : 0;
    }

    private static int Play(int seed, string goal)
    {
        using var player = new TemporaryPlayer();
        using var world = new World(seed);
        var real = Stopwatch.StartNew();
        Scenes.LoadNow(Constant.SCENENAME_SPLASH);
        // Nobody has a save yet.
        var chapters = GameInformation.instance.mapStoryModeInfo.listStageInfo;
        // Checked before the loop, which would otherwise wait for a label that no map bears.
        // Labels count from one, so "5-1" is the first map of the fifth chapter.
        if (!chapters.SelectMany((chapter, i) => chapter.mapInfoPath.Select((_, map) => $"{i + 1}-{map + 1}")).Contains(goal))
            throw new UsageException($"There is no map \"{goal}\".\n{Usage}");
        var evening = new FirstEvening(world);
        // Looks at the maps flown, whether or not the battle there was won.
        while (!evening.IsStuck && !evening.Flights.Keys.Any(map => FBUtils.StageLabel(map) == goal))
        {
            evening.Step();
            world.Frame();
            // Closes the input of this frame before the next step.
            world.Get<Input>().EndFrame();
        }
        string[] problems = [.. evening.Faults, .. world.Log.Errors];
        foreach (string problem in problems)
            Console.WriteLine($"seed {seed}: {problem}");
        // The minutes are those of the world's clock, the seconds in brackets those the machine
        // needed.
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"seed {seed}: {evening.Flights.Values.Sum()} battles to {FBUtils.StageLabel(evening.Flights.Keys.Max())} in {world.Clock.RealNow / 60:0} minutes, "
            + $"the same one {evening.Flights.Values.Max()} times at most; {problems.Length} faults ({real.Elapsed.TotalSeconds:0} s)"));
        return problems.Length;
    }
}
