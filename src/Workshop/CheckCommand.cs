using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Loads every template, scene, data asset and text, looks through the catalogues, and lists what is wrong.</summary>
internal static class CheckCommand
{
    public static int Run(string[] args)
    {
        if (args.Length > 0)
        {
            Console.Error.WriteLine("usage: workshop check");
            return 2;
        }
        using var world = new World(seed: 1);
        var check = AssetCheck.Run();
        string[] problems = [.. check.Problems, .. CatalogueCheck.Run()];
        foreach (string problem in problems)
            Console.WriteLine(problem);
        Console.WriteLine($"{check.Count} files, {problems.Length} mistakes");
        return problems.Length > 0 ? 1 : 0;
    }
}
