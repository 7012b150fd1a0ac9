/*
 * Finds a data table by its path or the end of it and writes it out as text. Without a name it
 * lists the tables instead. The name has to lead to exactly one table; otherwise, or when loading
 * fails, the reason goes to the error stream and the result is 2.
 */
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Writes a table as the file that would hold it, whether an author wrote it or a rule makes it.</summary>
internal static class ExportCommand
{
    private const string Usage =
        """
        usage: workshop export [TABLE] [-o FILE]
          TABLE    "DataObject/Shop/ShopInfo", or its last part where that is enough; without one all tables are listed
          -o       otherwise the text is printed. At its own path below assets/data the file takes the place of a made table
        """;

    public static int Run(string[] args)
    {
        var words = new Words(args, Usage, "-o");
        string table = words.Name, output = words.Text("-o");
        using var world = new World(seed: 1);
        string[] paths = [.. world.Get<AssetStore>().PathsIn(typeof(DataAsset)).Where(path => IsMeant(path, table))];
        if (table == "")
        {
            Console.WriteLine(string.Join('\n', paths));
            return 0;
        }
        // The whole path means one table, even where others end like it.
        if (paths.FirstOrDefault(path => path == table) is { } exact)
            paths = [exact];
        // Several matches are refused and listed, so that the user can repeat the call with a full
        // path.
        if (paths.Length != 1)
            return Fail(paths.Length == 0 ? $"There is no table {table}" : $"{table} can be:\n{string.Join('\n', paths)}");
        if (Assets.Load<DataAsset>(paths[0]) is not { } asset)
            return Fail(string.Join('\n', world.Log.Errors));
        string text = AssetText.Of(asset);
        if (output == "")
            Console.Write(text);
        else
            File.WriteAllText(output, text);
        return 0;
    }

    /// <summary>
    /// The slash on both sides makes the name match whole parts of a path: "ShopInfo" finds
    /// "Shop/ShopInfo" but not "Shop/OldShopInfo". Case is ignored here, unlike in the search for
    /// the exact path.
    /// </summary>
    private static bool IsMeant(string path, string table) => table == "" || ("/" + path).EndsWith("/" + table, StringComparison.OrdinalIgnoreCase);

    private static int Fail(string reason)
    {
        Console.Error.WriteLine(reason);
        return 2;
    }
}
