using System.Diagnostics;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>
/// Kills the game at bad moments, again and again, and looks at what the player has at the next start: everything from before a
/// step, or everything from after it. What the game took for saved must be there.
/// </summary>
internal static class KillsCommand
{
    private const string Usage =
        """
        usage: workshop kills [--runs N] [--seed N]
          lets a process of its own play with real files and kills it: at the first start of a day, at the end of battles, while
          something is bought or claimed; ends with 1 when anything is lost, doubled or half done
        """;

    /// <summary>Given to the process that is killed.</summary>
    private const string Victim = "victim", Begun = "begun", Saved = "saved";

    /// <summary>Of the changes of files after a step has begun, the last one that a kill waits for.</summary>
    private const int MostChanges = 12;

    /// <summary>Whoever never comes to the end of a long battle goes on all the same, so that each step has its turn.</summary>
    private const int MostTries = 10;

    private static readonly TimeSpan longestStep = TimeSpan.FromMinutes(2), afterwards = TimeSpan.FromMilliseconds(300);

    public static int Run(string[] args)
    {
        if (args is [Victim, var place, var number])
            return Play(place, int.Parse(number));
        var words = new Words(args, Usage, "--runs", "--seed");
        if (words.Name != "")
            throw new UsageException(Usage);
        int runs = words.Number("--runs", 300);
        var chance = new Random(words.Number("--seed", 1));
        using var player = new TemporaryPlayer();
        var states = LiveInPeace(player.Folder);
        string folder = Ledger.Copy(states[0].Folder);
        int step = 0, faults = 0, tries = 0;
        var kills = new int[DayOfSteps.Count];
        for (int run = 1; run <= runs; run++)
        {
            bool isSaved = Kill(folder, step, chance);
            kills[step]++;
            var owned = DayOfSteps.Owned(Ledger.Copy(folder));
            // Later ones first: some steps change nothing.
            int found = owned.SequenceEqual(states[step + 1].Owned) ? step + 1 : owned.SequenceEqual(states[step].Owned) ? step : -1;
            if (found == step && isSaved)
                Report("is lost, though it was saved", states[step + 1].Owned);
            else if (found < 0)
                Report("is half done", states.GetRange(step, 2).MinBy(state => state.Owned.Except(owned).Count()).Owned);
            else
            {
                tries = found == step ? tries + 1 : 0;
                step = found;
            }
            if (tries == MostTries)
                (step, tries, folder) = (step + 1, 0, Ledger.Copy(states[step + 1].Folder));
            if (step == DayOfSteps.Count)
                (step, folder) = (0, Ledger.Copy(states[0].Folder));
            if (run % 50 == 0)
                Console.WriteLine($"{run} kills, {faults} faults");

            void Report(string what, List<string> before)
            {
                faults++;
                Console.WriteLine($"FAULT run {run}: {DayOfSteps.NameOf(step)} {what}");
                foreach (string line in before.Except(owned).Select(line => $"      - {line}").Concat(owned.Except(before).Select(line => $"      + {line}")).Take(20))
                    Console.WriteLine(line);
                // The next day of somebody else, or the same fault would be told for ever.
                step = (step + 1) % DayOfSteps.Count;
                folder = Ledger.Copy(states[step].Folder);
            }
        }
        for (int i = 0; i < kills.Length; i++)
            Console.WriteLine($"{kills[i],4} kills  {DayOfSteps.NameOf(i)}");
        Console.WriteLine(faults == 0 ? $"ok: {runs} kills, nothing lost, nothing doubled" : $"{faults} faults in {runs} kills");
        return faults > 0 ? 1 : 0;
    }

    /// <summary>What the player has before each step and after the last one, when nobody kills the game.</summary>
    private static List<(string Folder, List<string> Owned)> LiveInPeace(string home)
    {
        string folder = Directory.CreateDirectory(Path.Combine(home, "day")).FullName;
        DayOfSteps.Prepare(folder);
        List<(string, List<string>)> states = [(folder, DayOfSteps.Owned(Ledger.Copy(folder)))];
        for (int step = 0; step < DayOfSteps.Count; step++)
        {
            folder = Ledger.Copy(folder);
            using (var world = DayOfSteps.Open(folder))
            {
                DayOfSteps.Do(world, step);
                DayOfSteps.Settle(world);
                if (world.Log.Errors.Count > 0)
                    throw new InvalidOperationException($"{DayOfSteps.NameOf(step)}: {world.Log.Errors[0]}");
            }
            states.Add((folder, DayOfSteps.Owned(Ledger.Copy(folder))));
        }
        return states;
    }

    /// <summary>True when the game had said before that all was saved.</summary>
    private static bool Kill(string folder, int step, Random chance)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(KillsCommand).Assembly.Location, "kills", Victim, folder, $"{step}"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment[ProgramFolders.DataVariable] = TemporaryPlayer.SetUpDevice(Path.Combine(folder, "device"));
        using var game = Process.Start(start)!;
        using var hasBegun = new ManualResetEventSlim();
        bool isSaved = false;
        string complaint = "";
        game.OutputDataReceived += (_, line) =>
        {
            isSaved |= line.Data == Saved;
            if (line.Data is Begun or null)
                hasBegun.Set();
        };
        game.ErrorDataReceived += (_, line) => complaint += line.Data;
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        hasBegun.Wait(longestStep);
        // Most bad moments lie between two changes of the files.
        int changes = chance.Next(MostChanges + 1);
        var pause = TimeSpan.FromMilliseconds(chance.NextDouble() * chance.Next(1, 5));
        var time = Stopwatch.StartNew();
        string files = Files(folder);
        while (changes > 0 && !isSaved && time.Elapsed < longestStep && !game.HasExited)
        {
            string now = Files(folder);
            changes -= now == files ? 0 : 1;
            files = now;
        }
        time.Restart();
        while (time.Elapsed < (isSaved ? afterwards * chance.NextDouble() : pause))
        {
        }
        bool wasSaved = isSaved;
        if (game.HasExited)
            throw new InvalidOperationException($"{DayOfSteps.NameOf(step)} ended by itself: {complaint}");
        game.Kill();
        game.WaitForExit();
        return wasSaved;
    }

    /// <summary>As they lie there at this moment.</summary>
    private static string Files(string folder) => string.Join(' ', new[] { folder, Path.Combine(folder, "urst") }.Where(Directory.Exists)
        .SelectMany(place => new DirectoryInfo(place).GetFiles()).Select(file => $"{file.Name}{(file.Exists ? file.LastWriteTimeUtc.Ticks : 0)}"));

    /// <summary>The process that is killed.</summary>
    private static int Play(string folder, int step)
    {
        using var world = DayOfSteps.Open(folder, hasWorkers: true);
        Console.WriteLine(Begun);
        DayOfSteps.Do(world, step);
        DayOfSteps.Settle(world);
        Console.WriteLine(Saved);
        // Nobody is left behind when the workshop itself is ended.
        Thread.Sleep(longestStep);
        return 0;
    }
}
