/*
 * Run takes the categories one by one, reads the English texts of each and compares every other
 * language with them. Findings pile up in two places: Problems gets messages on stray keys,
 * differing placeholders and letters without a glyph, while Untranslated gets the keys that a
 * language lacks. Both are filled only by Run, so read them afterwards; a second Run on the same
 * object adds its findings again.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Cindertide.Engine;

/// <summary>Holds the texts of all languages against the English ones.</summary>
internal sealed partial class TextCheck(AssetStore assets, IEnumerable<string> languages)
{
    private readonly FontGlyphs glyphs = new();

    public List<string> Problems { get; } = [];

    /// <summary>Texts that are shown in English, by language.</summary>
    public SortedDictionary<string, List<string>> Untranslated { get; } = new(StringComparer.Ordinal);

    /// <summary>How many files there are.</summary>
    public int Run()
    {
        var files = new TextFiles(assets);
        foreach (string category in files.Categories)
        {
            var english = assets.ReadTexts($"{category}.json");
            LookForLetters($"text/{category}.json", english);
            // The caller's languages are compared too, even where files.Languages does not have
            // them.
            foreach (string language in files.Languages.Union(languages).Where(language => language != Terms.English))
                Compare(category, language, english);
        }
        return files.Count;
    }

    [GeneratedRegex(@"\{(\w+)")]
    private static partial Regex Placeholder();

    /// <summary>
    /// Sorted and without repeats, so a translation may reorder or repeat its values. What follows
    /// the name is ignored: "{max} / {count:N0}" gives "count", "max".
    /// </summary>
    private static IEnumerable<string> PlaceholdersOf(string text) => Placeholder().Matches(text).Select(match => match.Groups[1].Value).Distinct().Order(StringComparer.Ordinal);

    private void Compare(string category, string language, IReadOnlyDictionary<string, string> english)
    {
        string file = $"text/{category}.{language}.json";
        var texts = assets.ReadTexts($"{category}.{language}.json");
        foreach (var (key, text) in texts)
        {
            if (!english.TryGetValue(key, out string? original))
                Problems.Add($"{file}: \"{key}\" has no English text");
            else if (!PlaceholdersOf(text).SequenceEqual(PlaceholdersOf(original)))
                Problems.Add($"{file}: \"{key}\" has other places for values than the English text");
        }
        LookForLetters(file, texts);
        // An empty English text needs no translation, and a key with an empty translation does not
        // count as lacking. Languages that lack nothing get no entry.
        if (english.Where(entry => entry.Value != "" && !texts.ContainsKey(entry.Key)).Select(entry => $"{category}/{entry.Key}").ToArray() is not { Length: > 0 } lacking)
            return;
        if (!Untranslated.TryGetValue(language, out var list))
            Untranslated[language] = list = [];
        list.AddRange(lacking);
    }

    private void LookForLetters(string file, IReadOnlyDictionary<string, string> texts)
    {
        // Runes keep a surrogate pair together as one letter. Line breaks and other control
        // characters need no glyph.
        var unknown = texts.Values.SelectMany(text => text.EnumerateRunes()).Distinct().Where(letter => !Rune.IsControl(letter) && !glyphs.Has(FontFace.Bold, letter)).ToArray();
        if (unknown.Length > 0)
            Problems.Add($"{file}: no font has {string.Join(' ', unknown)}");
    }
}
