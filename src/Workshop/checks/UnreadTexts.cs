using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Lines of assets/text that neither the program nor an asset shows; the gallery is no reader.</summary>
internal static partial class UnreadTexts
{
    public static List<string> Run()
    {
        string root = World.Current.Get<AssetStore>().Root;
        // "UI/BattlePassName{0}" is a beginning; mails name terms as "localize:Mail/LeagueSeason_Title".
        var inCode = StringsInCode.All().SelectMany(text => (string[])[text, text.Split('{')[0], text[(text.IndexOf(':') + 1)..]]);
        string[] named = [.. inCode, .. ((string[])["data", "scenes", "templates"]).SelectMany(static folder => StringsInAssets.Of(folder, withGallery: false))];
        var kinds = typeof(DataManager).Assembly.GetTypes().Where(type => type.IsEnum).SelectMany(Enum.GetNames);
        return [.. new UnreadTerms(TermsIn(Path.Combine(root, "text")), named, kinds).All.Select(term => $"nothing shows the text \"{term}\": name it where it belongs, or take it out of all languages")];
    }

    private static IEnumerable<string> TermsIn(string folder) =>
        from file in Directory.GetFiles(folder, "*.json")
        let category = Path.GetFileNameWithoutExtension(file)
        where !category.Contains('.')
        from Match line in Key().Matches(File.ReadAllText(file))
        select $"{category}/{line.Groups[1].Value}";

    [GeneratedRegex("""^\s*"([^"]+)"\s*:""", RegexOptions.Multiline)]
    private static partial Regex Key();
}
