using System.Text.Json;
using System.Text.Json.Nodes;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>The lists below assets/data, with some of them as somebody else has written them.</summary>
internal static class DesignersFiles
{
    private const string Lists = "data/";

    /// <summary>With comments, as people write.</summary>
    public static readonly JsonDocumentOptions AsWritten = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public static IEnumerable<string> All => Directory.EnumerateFiles(Path.Combine(ProgramFolders.Assets, Lists), "*.json", SearchOption.AllDirectories)
        .Select(file => Path.GetRelativePath(ProgramFolders.Assets, file).Replace('\\', '/')).Where(file => !file.Contains("/gallery/", StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    public static bool Has(string name) => name.StartsWith(Lists, StringComparison.Ordinal);

    /// <summary>Without its comments.</summary>
    public static string Read(string name) => JsonNode.Parse(File.ReadAllText(Path.Combine(ProgramFolders.Assets, name)), documentOptions: AsWritten)!.ToJsonString();

    /// <summary>In the current world, before anything is loaded.</summary>
    public static void Use(IReadOnlyDictionary<string, string> changes)
    {
        if (!changes.Keys.Any(Has))
            return;
        var root = Directory.CreateDirectory(Path.Combine(ProgramFolders.Data, "assets-" + Path.GetRandomFileName()));
        foreach (string folder in Directory.GetDirectories(ProgramFolders.Assets))
        {
            if (Path.GetFileName(folder) + "/" != Lists)
                Directory.CreateSymbolicLink(Path.Combine(root.FullName, Path.GetFileName(folder)), folder);
        }
        foreach (string file in Directory.GetFiles(Path.Combine(ProgramFolders.Assets, Lists), "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(ProgramFolders.Assets, file).Replace('\\', '/'), target = Path.Combine(root.FullName, name);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            if (changes.TryGetValue(name, out string? text))
                File.WriteAllText(target, text);
            else
                File.CreateSymbolicLink(target, file);
        }
        World.Current.Get<AssetStore>().Root = root.FullName;
    }
}
