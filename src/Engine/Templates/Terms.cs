using System.Globalization;

namespace Cindertide.Engine;

/// <summary>
/// What the player reads, looked up when it is shown. The term "UI/Support" is the line "Support" of assets/text/UI.json;
/// UI.de.json holds its German form, and what is missing there is shown in English.
/// </summary>
public static class Terms
{
    public const string English = "en";

    private static TermBook Book => World.Current.Get<TermBook>();

    /// <summary>Texts in view; they read their terms anew after the language has changed.</summary>
    internal static HashSet<Text> Shown => Book.Shown;

    public static string Language => Book.Language;

    /// <summary>From now on, in what is in view as well.</summary>
    /// <param name="hasComma">Numbers have a comma where English ones have a point.</param>
    public static void Speak(string language, bool hasComma = false) => Book.Speak(language, hasComma);

    /// <summary>How numbers within texts are written: half of the languages have a comma where English has a point.</summary>
    public static CultureInfo Culture => World.Exists ? Book.Culture : CultureInfo.InvariantCulture;

    /// <summary>The key itself, and one warning, when there is no such term.</summary>
    public static string Get(string term) => Book.Find(term) ?? Book.Missing(term);

    /// <summary>Every folder of terms that has a file: "UI".</summary>
    public static IEnumerable<string> Folders => World.Current.Get<AssetStore>().TextFolders;

    /// <summary>Reads a folder before its first text is asked for.</summary>
    public static void Prepare(string folder) => Book.TextsOf(folder);

    public static bool Has(string term) => Book.Find(term) != null;

    private sealed class TermBook
    {
        private readonly Dictionary<string, Dictionary<string, string>> folders = [];
        private readonly Dictionary<string, string> missing = [];
        private readonly AssetStore assets = World.Current.Get<AssetStore>();
        private static readonly CultureInfo withComma = MakeWithComma();

        public HashSet<Text> Shown { get; } = [];

        public CultureInfo Culture { get; private set; } = CultureInfo.InvariantCulture;

        public string Language { get; private set; } = English;

        public void Speak(string language, bool hasComma)
        {
            if (Language == language)
                return;
            (Language, Culture) = (language, hasComma ? withComma : CultureInfo.InvariantCulture);
            folders.Clear();
            missing.Clear();
            GlyphSource.Current.OnLanguageChanged();
            foreach (var text in Shown.ToArray())
                text.ReadTerm();
        }

        private static CultureInfo MakeWithComma()
        {
            var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
            (culture.NumberFormat.NumberDecimalSeparator, culture.NumberFormat.NumberGroupSeparator) = (",", ".");
            return CultureInfo.ReadOnly(culture);
        }

        public string? Find(string term)
        {
            int slash = term.LastIndexOf('/');
            // Words with tags have slashes, too.
            if (slash <= 0 || term.AsSpan(0, slash).IndexOfAny("/\\<*?") >= 0)
                return null;
            return TextsOf(term.AsSpan(0, slash)).GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(term.AsSpan(slash + 1), out string? found) ? found : null;
        }

        public Dictionary<string, string> TextsOf(ReadOnlySpan<char> name)
        {
            if (folders.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var texts))
                return texts;
            string folder = name.ToString();
            texts = folders[folder] = assets.ReadTexts($"{folder}.json");
            if (Language != English)
            {
                foreach (var (key, text) in assets.ReadTexts($"{folder}.{Language}.json"))
                    texts[key] = text;
            }
            return texts;
        }

        public string Missing(string term)
        {
            if (missing.TryGetValue(term, out string? key))
                return key;
            key = missing[term] = term[(term.LastIndexOf('/') + 1)..];
            if (term != "")
                assets.World.Log.Warning($"There is no text for \"{term}\"");
            return key;
        }
    }
}
