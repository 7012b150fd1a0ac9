using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Every string in the game's code that looks like an asset path or a term must lead somewhere.</summary>
internal static class StringsInCode
{
    public static List<string> Run()
    {
        var problems = new List<string>();
        string root = World.Current.Get<AssetStore>().Root;
        var textFiles = Directory.GetFiles(Path.Combine(root, "text"), "*.json").Select(file => Path.GetFileNameWithoutExtension(file)).ToHashSet();
        var folders = ((string[])["templates", "sound"]).SelectMany(kind => Directory.GetDirectories(Path.Combine(root, kind))).Select(folder => Path.GetFileName(folder)).ToHashSet();
        foreach (string text in Of(typeof(DataManager).Assembly.Location).Concat(Of(typeof(GalleryCatalogue).Assembly.Location)))
        {
            // Beginnings and patterns are completed at run time.
            if (text.Split('/') is not [var first, .. var rest] || rest.Length == 0 || rest[^1] == "" || text.IndexOfAny(['{', '\n']) >= 0 || text[^1] is '-' or '_')
                continue;
            // "Story/Map" goes on with a number.
            if (textFiles.Contains(first) && rest.Length == 1 && !Terms.Has(text) && !Terms.Has(text + "1_Name"))
                problems.Add($"code asks for the text \"{text}\", which does not exist");
            else if (folders.Contains(first) && !Exists(root, text))
                problems.Add($"code asks for \"{text}\", which does not exist");
        }
        return problems;
    }

    /// <summary>Every string of the program: of the game, its engine and the window.</summary>
    public static IEnumerable<string> All() =>
        Directory.GetFiles(AppContext.BaseDirectory, "Cindertide*.dll").Where(file => file != typeof(StringsInCode).Assembly.Location).SelectMany(Of);

    private static IEnumerable<string> Of(string assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly));
        var reader = file.GetMetadataReader();
        for (var handle = MetadataTokens.UserStringHandle(1); !handle.IsNil; handle = reader.GetNextHandle(handle))
            yield return reader.GetUserString(handle);
    }

    private static bool Exists(string root, string path) =>
        Assets.Exists<Template>(path) || Scenes.Exists(path) || Assets.Exists<DataAsset>(path) || Assets.Exists<Picture>(path) || Assets.Exists<AudioClip>(path)
        || Directory.Exists(Path.Combine(root, "templates", path)) || Directory.Exists(Path.Combine(root, "data", path));
}
