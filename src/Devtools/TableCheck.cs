using System.Collections;
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Holds the tables of designers to the same rules as those of operators. And a list that somebody has emptied by mistake would leave a screen without anything.</summary>
public static class TableCheck
{
    /// <summary>The board of the fireworks is looked at as each season fills it in.</summary>
    private const string Board = "events/fireworks";

    /// <summary>The lists from which everything else is made. A number too large in one of them would fill the memory before anybody could tell.</summary>
    public static IEnumerable<string> RunLists() => Run(static path => !path.Contains('/') && File.Exists(Path.Combine(World.Current.Get<AssetStore>().Root, "data", path + ".json")));

    public static IEnumerable<string> Run() => Run(static path => path != Board);

    private static IEnumerable<string> Run(Func<string, bool> isMeant)
    {
        foreach (string path in World.Current.Get<AssetStore>().PathsIn(typeof(DataAsset)).Where(isMeant))
        {
            if (Assets.Load<DataAsset>(path) is not { } table)
                continue;
            foreach (string problem in TableRules.Problems(table, hasAngles: path.StartsWith("battle/", StringComparison.Ordinal)).Concat(EmptyLists(table)))
                yield return $"{path}: {problem}";
        }
    }

    private static IEnumerable<string> EmptyLists(DataAsset table) => table.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
        .Where(field => !field.IsDefined(typeof(MayBeEmptyAttribute)) && field.GetValue(table) is ICollection { Count: 0 }).Select(field => $"{field.Name} is empty");
}
