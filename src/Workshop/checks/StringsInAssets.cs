using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Whatever stands between quotes in the files that authors write.</summary>
internal static partial class StringsInAssets
{
    /// <param name="folder">Below assets; nothing for all of them.</param>
    public static IEnumerable<string> Of(string folder = "", bool withGallery = true) =>
        from file in Directory.EnumerateFiles(Path.Combine(World.Current.Get<AssetStore>().Root, folder), "*.json", SearchOption.AllDirectories)
        where withGallery || !file.Replace('\\', '/').Contains("/gallery/")
        from Match text in Quoted().Matches(File.ReadAllText(file))
        select text.Groups[1].Value;

    [GeneratedRegex("\"([^\"\n]+)\"")]
    private static partial Regex Quoted();
}
