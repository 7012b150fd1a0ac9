using System.Text.RegularExpressions;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Lines of assets/text that nothing shows. A term is read when the program or an asset names it as a whole, or its beginning
/// ("Error/", "BonusEffectInfo/Bonus_") and the rest can be put together from words that the program or the assets have.
/// </summary>
internal sealed partial class UnreadTexts
{
    private readonly HashSet<string> strings;
    private readonly HashSet<string> words;
    private readonly HashSet<string> terms;

    private UnreadTexts(string root)
    {
        // "UI/BattlePassName{0}" is a beginning; mails name terms as "localize:Mail/LeagueSeason_Title".
        var inCode = StringsInCode.All().SelectMany(text => (string[])[text, text.Split('{')[0], text[(text.IndexOf(':') + 1)..]]).ToArray();
        strings = new(inCode.Concat(StringsInAssets(root)), StringComparer.OrdinalIgnoreCase);
        words = new(strings.Concat(typeof(DataManager).Assembly.GetTypes().Where(type => type.IsEnum).SelectMany(Enum.GetNames))
            .Where(word => word != "" && !word.Contains('/')), StringComparer.OrdinalIgnoreCase);
        terms = new(TermsIn(Path.Combine(root, "text")));
    }

    public static List<string> Run()
    {
        var texts = new UnreadTexts(World.Current.Get<AssetStore>().Root);
        return [.. texts.terms.Where(term => !texts.IsRead(term)).Order(StringComparer.Ordinal)];
    }

    private static IEnumerable<string> TermsIn(string folder) =>
        from file in Directory.GetFiles(folder, "*.json")
        let category = Path.GetFileNameWithoutExtension(file)
        where !category.Contains('.')
        from Match line in Key().Matches(File.ReadAllText(file))
        select $"{category}/{line.Groups[1].Value}";

    private static IEnumerable<string> StringsInAssets(string root) =>
        from kind in (string[])["data", "scenes", "templates"]
        from file in Directory.EnumerateFiles(Path.Combine(root, kind), "*.json", SearchOption.AllDirectories)
        where !file.Replace('\\', '/').Contains("/gallery/")
        from Match text in Quoted().Matches(File.ReadAllText(file))
        select text.Groups[1].Value;

    [GeneratedRegex("""^\s*"([^"]+)"\s*:""", RegexOptions.Multiline)]
    private static partial Regex Key();

    [GeneratedRegex("\"([^\"\n]+)\"")]
    private static partial Regex Quoted();

    private bool IsRead(string term)
    {
        if (strings.Contains(term))
            return true;
        // Many texts have a form for a single thing; one of them says when there is nothing.
        if (((string[])["1", "_None"]).Any(ending => term.EndsWith(ending, StringComparison.Ordinal) && terms.Contains(term[..^ending.Length]) && IsRead(term[..^ending.Length])))
            return true;
        for (int length = term.IndexOf('/') + 1; length < term.Length; length++)
        {
            if (strings.Contains(term[..length]) && !terms.Contains(term[..length]) && IsMade(term[length..]))
                return true;
        }
        return false;
    }

    /// <summary>"KillBossdesc", "SHIP_CRIT_RATE_Description", "07_Name": known words and numbers, one after the other.</summary>
    private bool IsMade(string rest)
    {
        if (words.Contains(rest) || rest.All(char.IsAsciiDigit))
            return true;
        for (int length = rest.Length - 1; length > 0; length--)
        {
            string word = rest[..length];
            if ((length > 2 && words.Contains(word) || word.All(char.IsAsciiDigit))
                && (words.Contains(rest[length..]) || rest[length] == '_' && length + 1 < rest.Length && IsMade(rest[(length + 1)..])))
                return true;
        }
        return false;
    }
}
