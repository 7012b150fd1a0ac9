/*
 * Runs a table of budgets and prints a pass or MISS line for each one measured. Run first deals
 * with the help and with two visit arguments, by which HomeMemory and ScreenBench start this
 * program again as a process of their own. Otherwise it walks the table in order, measures each
 * budget whose name holds the given word and compares the figure with the most allowed. A bench
 * may hand back a Figure with a function for its cause, so that costly explanations wait until a
 * mark is missed. MedianTime is the clock for benches that repeat one call.
 */
using System.Diagnostics;
using System.Globalization;

namespace Cindertide.Workshop;

/// <summary>Measures the game's speed and memory against the budgets it has to keep.</summary>
internal static class BenchCommand
{
    /// <summary>A new budget is one more line here. Each measures in a world of its own.</summary>
    private static readonly Budget[] budgets =
    [
        // First, as whatever ran before in this process would make a battle load faster than a player's first one.
        new("first battle from the press of the button", 1, "s", StartBench.BattleLoad),
        new("first picture after the program's start", 1, "s", StartBench.FirstPicture),
        new("login screen after the program's start", 3, "s", StartBench.Login),
        new("home from the press of the login's button", 2, "s", StartBench.Home),
        new("first picture with 5 times the templates", 1, "s", StartBench.FirstPictureOfMany),
        new("login screen with 5 times the templates", 3, "s", StartBench.LoginOfMany),
        new("memory on the home screen, first start", 400, "MB", HomeMemory.FirstStart),
        new("memory on the home screen, later starts", 400, "MB", HomeMemory.LaterStart),
        new("memory there after a battle in each chapter", 450, "MB", HomeMemory.AfterAllChapters),
        new("logic frame, 2,000 bullets and 60 monsters", 4, "ms", CrowdBench.FrameTime),
        new("logic frame, 20,000 shots of emitters", 4, "ms", CrowdBench.EmitterFrameTime),
        new("memory allocated by 600 frames of it", 0, "bytes", CrowdBench.Allocated),
        new("10,000 sprites written to the batch", 1.5, "ms", SpriteBench.WriteTime),
        new("world map: longest frame of 100 stages in 10 s", 8, "ms", MapBench.LongestFrame),
        new("home: longest frame in which a screen first opens", 16, "ms", ScreenBench.Opening),
        new("home: longest frame while screens are made ready", 16, "ms", ScreenBench.Waiting),
        new("battle: longest frame until its result stands", 16, "ms", ScreenBench.Result),
        new("save of a late game made into text", 8, "ms", SaveBench.TextTime),
        new("busiest gun of a ship: logic frame", 1, "ms", GunBench.FrameTime),
        new("busiest gun of a ship: allocated by a frame", 2, "bytes", GunBench.Allocated),
        new("endless battle: logic frame", 1, "ms", BattleBench.FrameTime),
        new("endless battle: shots that are objects, at most", 250, "", BattleBench.ShotsWithObjects),
        new("endless battle: allocated by a steady frame", 50, "bytes", BattleBench.Allocated),
        new("endless battle: steady frames that allocate", 8, "%", BattleBench.AllocatingFrames),
        new("endless battle: allocated by a stage change", 1500, "KB", BattleBench.StageChange),
        new("endless battle: stays after ten minutes", 1500, "KB", BattleBench.Growth),
    ];

    /// <summary>
    /// Gives 0 when no measured budget was missed, 1 when at least one was and 2 after the help. A
    /// bench that throws ends the whole run, as nothing is caught here.
    /// </summary>
    public static int Run(string[] args)
    {
        if (args is ["--help" or "-h"])
        {
            Console.Error.WriteLine("usage: workshop bench [WORD]   measures the budgets whose name holds the word, or all; a slow frame is told with what it did");
            return 2;
        }
        // Both visits must be recognised before the loop, which would take their argument for a
        // word to look for in the names.
        if (args is [HomeMemory.Visit, ..])
            return HomeMemory.Run(args);
        if (args is [ScreenBench.Visit, ..])
            return ScreenBench.Run(looks: args.Length > 1);
        int missed = 0;
        foreach (var budget in budgets)
        {
            // Only the first argument is looked at, in any case of letters. Skipping comes before
            // measuring, so a narrow word also saves the time of the other benches.
            if (args.Length > 0 && !budget.Name.Contains(args[0], StringComparison.OrdinalIgnoreCase))
                continue;
            var (measured, cause) = budget.Measure();
            // A figure equal to the mark is kept; otherwise a budget of 0 bytes could not be met.
            bool isKept = measured <= budget.Most;
            missed += isKept ? 0 : 1;
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture,
                $"{(isKept ? "pass" : "MISS")}  {budget.Name,-45} {measured,10:0.###} of {budget.Most:0.###} {budget.Unit}"));
            // The cause may be expensive: that of ScreenBench starts another visit. Its further
            // lines are indented like the first.
            if (!isKept && cause != null)
                Console.WriteLine($"      {cause().ReplaceLineEndings("\n      ")}");
        }
        return missed > 0 ? 1 : 0;
    }

    /// <summary>The median time of one call in milliseconds: what else the machine does falls out.</summary>
    public static double MedianTime(int calls, Action call)
    {
        // Needs at least one call, as an empty array has no middle to return.
        double[] times = new double[calls];
        for (int i = 0; i < calls; i++)
        {
            long start = Stopwatch.GetTimestamp();
            call();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        // For an even number this is the upper of the two middle times: of 600 sorted calls, the
        // one at index 300.
        return times[calls / 2];
    }

    private sealed record Budget(string Name, double Most, string Unit, Func<Figure> Measure)
    {
        /// <summary>
        /// Lets a bench that returns a plain number stand in the table; its Figure has no cause, so
        /// a miss prints only the one line.
        /// </summary>
        public Budget(string name, double most, string unit, Func<double> measure) : this(name, most, unit, () => new Figure(measure()))
        {
        }
    }
}

/// <param name="Cause">Tells whose work a slow frame is. Asked only when the mark is missed.</param>
internal sealed record Figure(double Value, Func<string>? Cause = null);
