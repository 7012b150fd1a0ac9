using System.Collections;
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Holds the tables of designers to the same rules as those of operators. And a list that somebody has emptied by mistake would leave a screen without anything.</summary>
public static class TableCheck
{
    /// <summary>The board of the fireworks is looked at as each season fills it in.</summary>
    private const string Board = "events/fireworks";

    /// <summary>
    /// The lists from which everything else is made. A number too large in one of them would fill the memory before anybody could tell.
    /// Those that cannot even be read are told by whoever looks at everything.
    /// </summary>
    public static List<string> RunLists()
    {
        var problems = new List<string>();
        foreach (string file in Directory.GetFiles(Path.Combine(World.Current.Get<AssetStore>().Root, "data"), "*.json"))
        {
            try
            {
                problems.AddRange(Problems(Path.GetFileNameWithoutExtension(file)));
            }
            catch (Exception)
            {
                // It stumbles there again.
            }
        }
        return problems;
    }

    public static IEnumerable<string> Run() => World.Current.Get<AssetStore>().PathsIn(typeof(DataAsset)).Where(static path => path != Board).SelectMany(Problems);

    private static IEnumerable<string> Problems(string path) => Assets.Load<DataAsset>(path) is not { } table ? []
        : TableRules.Problems(table, hasAngles: path.StartsWith("battle/", StringComparison.Ordinal)).Concat(EmptyLists(table)).Select(problem => $"{path}: {problem}");

    private static IEnumerable<string> EmptyLists(DataAsset table) => table.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public)
        .Where(field => !field.IsDefined(typeof(MayBeEmptyAttribute)) && field.GetValue(table) is ICollection { Count: 0 }).Select(field => $"{field.Name} is empty");
}
