using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Whatever stands between quotes in the files that authors write.</summary>
internal static partial class StringsInAssets
{
    private static string Root => World.Current.Get<AssetStore>().Root;

    /// <param name="folder">Below assets; nothing for all of them.</param>
    public static IEnumerable<string> Of(string folder = "", bool withGallery = true) =>
        from file in Directory.EnumerateFiles(Path.Combine(Root, folder), "*.json", SearchOption.AllDirectories)
        where withGallery || !Path.GetRelativePath(Root, file).Replace('\\', '/').Contains("/gallery/")
        from Match text in Quoted().Matches(File.ReadAllText(file))
        select text.Groups[1].Value;

    [GeneratedRegex("\"([^\"\n]+)\"")]
    private static partial Regex Quoted();
}
