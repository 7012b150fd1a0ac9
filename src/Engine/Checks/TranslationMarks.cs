using System.Security.Cryptography;
using System.Text;

namespace Cindertide.Engine;

/// <summary>
/// Remembers which English text the translations of a term were last read beside, as a short mark in text/translated.txt.
/// Where today's text has another mark, the translations may still tell the old story.
/// </summary>
public sealed class TranslationMarks
{
    private readonly string file;
    private readonly Dictionary<string, string> today = [];
    private readonly Dictionary<string, string> known = [];

    public TranslationMarks(AssetStore assets)
    {
        file = Path.Combine(assets.Root, "text", "translated.txt");
        var texts = new TextFiles(assets);
        foreach (string category in texts.Categories)
        {
            var translated = texts.Languages.SelectMany(language => assets.ReadTexts($"{category}.{language}.json").Keys).ToHashSet();
            foreach (var (key, text) in assets.ReadTexts($"{category}.json").Where(entry => translated.Contains(entry.Key)))
                today[$"{category}/{key}"] = MarkOf(text);
        }
        foreach (string line in File.Exists(file) ? File.ReadAllLines(file) : [])
        {
            // Some terms have spaces, marks have none.
            if (line.LastIndexOf(' ') is > 0 and var space)
                known[line[..space]] = line[(space + 1)..];
        }
    }

    /// <summary>All terms that have a translation.</summary>
    public IReadOnlyCollection<string> Translated => today.Keys;

    /// <summary>Translated terms whose English text is new or has changed since somebody read the translations beside it.</summary>
    public IReadOnlyList<string> Unread => [.. today.Where(entry => known.GetValueOrDefault(entry.Key) != entry.Value).Select(entry => entry.Key).Order(StringComparer.Ordinal)];

    /// <summary>The translations of these terms say what the English texts say today. Terms that are gone are forgotten.</summary>
    public void MarkAsRead(IEnumerable<string> terms)
    {
        foreach (string term in terms)
            known[term] = today[term];
        File.WriteAllLines(file, known.Where(entry => today.ContainsKey(entry.Key)).OrderBy(entry => entry.Key, StringComparer.Ordinal).Select(entry => $"{entry.Key} {entry.Value}"));
    }

    private static string MarkOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)), 0, 3);
}
