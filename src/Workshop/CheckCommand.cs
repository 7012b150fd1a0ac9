using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Loads every template, scene, data asset and text, and lists what is wrong with them.</summary>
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
        foreach (string problem in check.Problems)
            Console.WriteLine(problem);
        Console.WriteLine($"{check.Count} files, {check.Problems.Count} mistakes");
        return check.Problems.Count > 0 ? 1 : 0;
    }
}
