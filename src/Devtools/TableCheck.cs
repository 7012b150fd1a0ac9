using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Holds the tables of designers to the same rules as those of operators.</summary>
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
            foreach (string problem in TableRules.Problems(table, hasAngles: path.StartsWith("battle/", StringComparison.Ordinal)))
                yield return $"{path}: {problem}";
        }
    }
}
