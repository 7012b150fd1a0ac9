/*
 * Runs the checks of assets, catalogues, chest rewards and texts in code one after another and
 * gathers their complaints in one list. The length of that list decides the result: 1 with any
 * problem, 0 with none; wrong arguments give 2 before anything is loaded.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Loads every template, scene, data asset and text, looks through the catalogues, opens all chests, and lists what is wrong.</summary>
internal static class CheckCommand
{
    public static int Run(string[] args)
    {
        bool wantsRolls = args is ["--rolls"];
        if (args.Length > 0 && !wantsRolls)
        {
            Console.Error.WriteLine("usage: workshop check [--rolls]   with --rolls it also tells what came out of each chest");
            return 2;
        }
        using var world = new World(seed: 1);
        var check = AssetCheck.Run();
        var rolls = RewardRolls.Run();
        string[] problems = [.. check.Problems, .. CatalogueCheck.Run(), .. rolls.Problems, .. StringsInCode.Run()];
        if (wantsRolls)
            rolls.Report.ForEach(Console.WriteLine);
        foreach (string problem in problems)
            Console.WriteLine(problem);
        // Missing translations are told but are not among the problems, so they leave the result
        // at 0. At most eight texts are named for each language.
        foreach (var (language, terms) in check.Untranslated)
            Console.WriteLine($"{language}: {terms.Count} texts are still English: {string.Join(", ", terms.Take(8))}{(terms.Count > 8 ? " ..." : "")}");
        Console.WriteLine($"{check.Count} files, {problems.Length} mistakes");
        return problems.Length > 0 ? 1 : 0;
    }
}
