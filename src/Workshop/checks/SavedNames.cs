using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Saves know fields by their names and enums by their numbers. A committed list remembers them, as a renamed field would be lost for
/// every player without a word.
/// </summary>
internal static class SavedNames
{
    private static string File => Path.Combine(World.Current.Get<AssetStore>().Root, "..", "src", "Game", "save", "saved-names.txt");

    private static SortedSet<string> Today
    {
        get
        {
            var files = StorageHelper.ListAllStorage.Select(storage => storage.GetType().BaseType!.GenericTypeArguments[0]).Prepend(typeof(DataManager));
            return new(files.SelectMany(SaveFormat.NamesIn), StringComparer.Ordinal);
        }
    }

    public static List<string> Run()
    {
        var today = Today;
        string[] known = System.IO.File.ReadAllLines(File);
        const string next = "When that is right: check --saved";
        return
        [
            .. known.Except(today).Select(name => $"saves hold \"{name}\", which the code no longer knows: players lose it, unless SaveFormat.TakeFormer reads it. {next}"),
            .. today.Except(known).GroupBy(name => name[..name.LastIndexOf('.')], name => name[(name.LastIndexOf('.') + 1)..])
                .Select(record => $"{record.Key} is saved from now on with {string.Join(", ", record)}, names that have to stay. {next}"),
        ];
    }

    /// <summary>What is gone is meant to be, and what is new stays.</summary>
    public static int Accept()
    {
        System.IO.File.WriteAllLines(File, Today);
        Console.WriteLine("saved-names.txt holds what saves know now");
        return 0;
    }
}
