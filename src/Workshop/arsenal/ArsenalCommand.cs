/*
 * Runs the trials of one part of the arsenal, or of all, and prints what each entry did beside
 * what it promised. For each part, Run lists the entries in a short-lived world, has FightCommand
 * try them in parallel, and prints the results in the order of the list. Try turns the expected
 * kinds of exception into a faulty result, so that one broken entry doesn't end the run. An empty
 * fault text means that the entry passed.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Tries everything that a squad can have on targets, and compares it with what texts and power promise.</summary>
internal static class ArsenalCommand
{
    private const string Usage = "usage: workshop arsenal [PART] [--only NAME] [--threads N]";

    /// <summary>
    /// The keys are the names that PART accepts, in exactly this spelling, and the order is that of
    /// the output. The values are functions, so a part's entries are not built until it is chosen.
    /// </summary>
    private static readonly Dictionary<string, Func<IEnumerable<ArsenalEntry>>> parts = new()
    {
        ["ships"] = ShipEntries.All,
        ["paces"] = PaceEntries.All,
        ["drones"] = DroneEntries.All,
        ["drone-paces"] = DronePaceEntries.All,
        ["specials"] = SpecialEntries.All,
        ["skills"] = SkillEntries.All,
        ["drone-skills"] = DroneSkillEntries.All,
        ["bosses"] = BossEntries.All,
        ["reach"] = ReachEntries.All,
        ["gear"] = GearEntries.All,
        ["collections"] = CollectionEntries.All,
        ["weapons"] = WeaponEntries.All,
        ["worth"] = WorthEntries.All,
        ["growth"] = GrowthEntries.All,
        ["guardians"] = GuardianEntries.All,
    };

    public static int Run(string[] args)
    {
        var words = new Words(args, Usage, "--only", "--threads");
        if (words.Name != "" && !parts.ContainsKey(words.Name))
            throw new UsageException($"{Usage}\nparts: {string.Join(' ', parts.Keys)}");
        using var player = new TemporaryPlayer();
        string only = words.Text("--only");
        int tried = 0, failed = 0;
        foreach (var (part, entries) in parts.Where(part => words.Name is "" || part.Key == words.Name))
        {
            List<ArsenalEntry> chosen;
            // Spreading into a list runs the lazy enumeration to its end while the world is still
            // open; left lazy, it would run after the world is gone.
            using (new World(1))
                chosen = [.. entries().Where(entry => entry.Name.Contains(only, StringComparison.OrdinalIgnoreCase))];
            // The number of a job is its place in the chosen list, and the loop below pairs result
            // and entry by that same number.
            var results = FightCommand.InParallel(chosen.Count, words.Number("--threads", 2), i => Try(chosen[i]));
            Console.WriteLine($"\n{part,-24}{"did",10}{"promised",10}  {"",-10}");
            for (int i = 0; i < results.Length; i++)
            {
                var result = results[i];
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{chosen[i].Name,-24}{result.Did,10:0.##}{result.Promised,10:0.##}  {result.Unit,-10} "
                    + $"{(result.Fault == "" ? "ok" : "FAULT " + result.Fault),-20} {result.Note}{chosen[i].Promise}"));
                failed += result.Fault == "" ? 0 : 1;
            }
            tried += results.Length;
        }
        Console.WriteLine($"\n{tried} tried, {failed} do not do what they promise");
        // A run that tried nothing, for instance because --only fits no name, counts as failed
        // too, so a mistyped filter can't pass for a success.
        return failed > 0 || tried == 0 ? 1 : 0;
    }

    private static ArsenalResult Try(ArsenalEntry entry)
    {
        try
        {
            return entry.Try();
        }
        catch (Exception error) when (error is InvalidOperationException or NullReferenceException or FormatException)
        {
            // The message becomes the fault, so the entry is counted as failed, with zeros for
            // both figures. Other kinds of exception are passed on.
            return new(0, 0, "", error.Message);
        }
    }
}
