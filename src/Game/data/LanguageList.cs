using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The languages that the game speaks, in the order of their list.</summary>
public sealed class LanguageList : DataAsset
{
    public const string PATH_FILE = "DataObject/Languages";

    public List<Language> languages = [];

    public static LanguageList Instance => Assets.Load<LanguageList>(PATH_FILE)!;

    public override IEnumerable<string> Problems()
    {
        if (languages.Find(language => language.code == Terms.English) == null)
            yield return "nobody speaks English";
        foreach (var language in languages)
        {
            (string Field, string Words)[] row = [("name", language.name), ("letter", language.letter), ("greeting", language.greeting), ("title", language.title), ("restart", language.restart)];
            if (string.Join(", ", row.Where(static field => field.Words == "").Select(static field => field.Field)) is not "" and var missing)
                yield return $"the language {language.code} lacks {missing}";
        }
    }
}

/// <summary>The list is read by who does not understand the rest: each row has its own words.</summary>
public sealed class Language
{
    public string code = "";
    public string name = "";

    /// <summary>On its tile.</summary>
    public string letter = "";

    public string greeting = "";

    /// <summary>"Language".</summary>
    public string title = "";

    /// <summary>That the game goes back to its title.</summary>
    public string restart = "";

    /// <summary>Numbers have a comma where English ones have a point.</summary>
    public bool comma;

    /// <summary>Where a letter is a syllable or a word, two of them are a name.</summary>
    public int shortestName = 3;
}
