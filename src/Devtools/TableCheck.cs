using System.Collections;
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Holds the tables of designers to the same rules as those of operators. And a list that somebody has emptied by mistake would leave a screen without anything.</summary>
public static class TableCheck
{
    /// <summary>The board of the fireworks is looked at as each season fills it in.</summary>
    private const string Board = "events/fireworks";

    public static IEnumerable<string> Run()
    {
        foreach (string path in World.Current.Get<AssetStore>().PathsIn(typeof(DataAsset)).Where(static path => path != Board))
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
