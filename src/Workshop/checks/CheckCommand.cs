using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Loads every template, scene, data asset and text, looks through the catalogues, opens all chests, and lists what is wrong.</summary>
internal static class CheckCommand
{
    public static int Run(string[] args)
    {
        if (args is ["--translated", .. var terms])
            return MarkAsTranslated(terms);
        if (args is ["--saved"])
            return AcceptSavedNames();
        bool wantsRolls = args is ["--rolls"];
        if (args.Length > 0 && !wantsRolls)
        {
            Console.Error.WriteLine("""
                usage: workshop check [--rolls]              with --rolls it also tells what came out of each chest
                       workshop check --translated [TERM...] the translations of these texts, or of all, say what the English ones say now
                       workshop check --saved                the fields that saves know are right as they are now; commit the list
                """);
            return 2;
        }
        using var world = new World(seed: 1);
        if (TableCheck.RunLists() is { Count: > 0 } mistakes)
        {
            Console.WriteLine(string.Join('\n', mistakes));
            Console.WriteLine($"{mistakes.Count} mistakes; the rest is looked at when these are mended");
            return 1;
        }
        var check = AssetCheck.Run(LanguageList.Instance.languages.Select(language => language.code));
        IEnumerable<string> found = [.. check.Problems, .. ProblemsOfData(wantsRolls), .. StringsInCode.Run(), .. PlainTexts.Run(), .. SavedNames.Run(), .. BuiltInValues.Run(), .. UnreadValues.Run(check), .. UnreadTexts.Run()];
        // Some of them find the same.
        string[] problems = [.. found.Distinct()];
        foreach (string problem in problems)
            Console.WriteLine(problem);
        foreach (var alike in check.Untranslated.GroupBy(language => string.Join(' ', language.Value), language => language))
            Console.WriteLine($"{string.Join(", ", alike.Select(language => language.Key))}: {alike.First().Value.Count} texts are still English: {Some(alike.First().Value)}");
        if (new TranslationMarks(world.Get<AssetStore>()).Unread is { Count: > 0 } changed)
            Console.WriteLine($"{changed.Count} English texts are new or have changed since their translations were read (then: check --translated): {Some(changed)}");
        Console.WriteLine($"{check.Count} files, {problems.Length} mistakes");
        return problems.Length > 0 ? 1 : 0;
    }

    /// <summary>What designers have written: whether it makes sense, and whether chests can give what they hold. Needs a world whose assets are there.</summary>
    public static List<string> ProblemsOfData(bool wantsRolls = false)
    {
        var problems = new List<string>();
        Try("tables", () => problems.AddRange(TableCheck.Run()));
        // With numbers that are far too large the others would never end.
        if (problems.Count > 0)
            return problems;
        Try("catalogues", () => problems.AddRange(CatalogueCheck.Run()));
        Try("chests", () =>
        {
            var rolls = RewardRolls.Run();
            problems.AddRange(rolls.Problems);
            if (wantsRolls)
                rolls.Report.ForEach(Console.WriteLine);
        });
        return problems;

        // What is wrong enough to stop a check is a problem as well.
        void Try(string name, Action look)
        {
            try
            {
                look();
            }
            catch (Exception error)
            {
                problems.Add($"{name}: {error.Message} {error.StackTrace?.Split('\n')[0].Trim()}");
            }
        }
    }

    private static int MarkAsTranslated(string[] terms)
    {
        using var world = new World(seed: 1);
        var marks = new TranslationMarks(world.Get<AssetStore>());
        if (terms.Except(marks.Translated).ToArray() is { Length: > 0 } unknown)
            throw new UsageException($"There are no translations of {string.Join(", ", unknown)}.");
        string[] read = [.. marks.Unread.Where(term => terms.Length == 0 || terms.Contains(term))];
        marks.MarkAsRead(read);
        Console.WriteLine($"{read.Length} texts marked as translated");
        return 0;
    }

    private static int AcceptSavedNames()
    {
        using var world = new World(seed: 1);
        return SavedNames.Accept();
    }

    private static string Some(IReadOnlyCollection<string> terms) => string.Join(", ", terms.Take(8)) + (terms.Count > 8 ? " ..." : "");
}
