using System.Diagnostics;
using System.Globalization;

namespace Cindertide.Workshop;

/// <summary>Plays rounds of hunts until the time is over, and lists what they found.</summary>
internal static class HuntCommand
{
    private const string Window = "--window";

    private static readonly Hunt[] hunts =
    [
        .. typeof(Hunt).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Hunt)) && !type.IsAbstract)
            .Select(type => (Hunt)Activator.CreateInstance(type)!).OrderBy(hunt => hunt.Name, StringComparer.Ordinal),
    ];

    private static string Usage =>
        $"""
        usage: workshop hunt [NAME] [--window] [--minutes N] [--rounds N] [--seed N]
          lets everything meet everything, and ends with 1 when something did not hold; each fault is told with the seed that shows it again:
          hunt NAME --seed N --rounds 1. Without a name all hunts run side by side. Without --minutes or --rounds each lasts a minute.
          --window: as in a window, with workers, a mouse that moves and pictures that come late; without a name those marked with * run both ways

        {string.Join('\n', hunts.Select(hunt => $"  {hunt.Name + (hunt.KnowsWindow ? "*" : ""),-10}{hunt.Help}"))}
        """;

    public static int Run(string[] args)
    {
        bool isInWindow = args.Contains(Window);
        args = [.. args.Where(word => word != Window)];
        var words = new Words(args, Usage, "--minutes", "--rounds", "--seed");
        int rounds = words.Number("--rounds", 0), seed = words.Number("--seed", 1);
        float minutes = words.Number("--minutes", rounds > 0 ? float.PositiveInfinity : 1f);
        if (words.Name == "")
            return RunAll(args, isInWindow);
        var hunt = Array.Find(hunts, hunt => hunt.Name == words.Name) ?? throw new UsageException($"There is no hunt \"{words.Name}\".\n{Usage}");
        if (isInWindow && !hunt.KnowsWindow)
            throw new UsageException($"The hunt \"{hunt.Name}\" knows no window.\n{Usage}");
        hunt.IsInWindow = isInWindow;
        var watch = Stopwatch.StartNew();
        int played = 0, faults = 0;
        // A minute is over when its last round is.
        for (; (rounds == 0 || played < rounds) && watch.Elapsed.TotalMinutes < minutes; played++)
            faults += Play(hunt, seed + played);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"hunt {NameOf(hunt)}: {played} rounds from seed {seed} in {watch.Elapsed.TotalSeconds:0} s, {faults} faults"));
        return faults > 0 ? 1 : 0;
    }

    private static string NameOf(Hunt hunt) => hunt.IsInWindow ? $"{hunt.Name} {Window}" : hunt.Name;

    private static int Play(Hunt hunt, int seed)
    {
        using var player = new TemporaryPlayer();
        int faults = 0;
        try
        {
            foreach (string fault in hunt.Play(seed))
                Tell(fault);
        }
        catch (Exception error)
        {
            Tell(error.ToString());
        }
        return faults;

        void Tell(string fault)
        {
            faults++;
            Console.WriteLine($"{NameOf(hunt)} --seed {seed}: {fault}");
        }
    }

    /// <summary>Each in a process of its own, as the player's files belong to the process.</summary>
    private static int RunAll(string[] args, bool onlyInWindow)
    {
        int failed = 0;
        var all = hunts.Where(hunt => hunt.KnowsWindow).Select(hunt => (string[])[hunt.Name, Window]).Concat(onlyInWindow ? [] : hunts.Select(hunt => (string[])[hunt.Name]));
        Parallel.ForEach(all, new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 1) }, hunt =>
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
            // "dotnet Workshop.dll" as well as the program itself.
            if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
                start.ArgumentList.Add(typeof(HuntCommand).Assembly.Location);
            foreach (string word in (string[])["hunt", .. hunt, .. args])
                start.ArgumentList.Add(word);
            using var process = Process.Start(start)!;
            string said = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            lock (hunts)
                Console.Write(process.ExitCode is 0 or 1 ? said : $"{said}hunt {string.Join(' ', hunt)} was broken off with {process.ExitCode}\n");
            if (process.ExitCode != 0)
                Interlocked.Increment(ref failed);
        });
        return failed > 0 ? 1 : 0;
    }
}
