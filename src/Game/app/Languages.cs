using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Which language the game speaks: the one that was chosen on this device, else the system's, else English.</summary>
public static class Languages
{
    private const string SettingKey = "Language";

    public static Language Current => Find(Terms.Language)!;

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    /// <summary>Before the first words are read: nothing has to forget any, and the first picture need not wait for the list of items.</summary>
    public static void Begin()
    {
        string system = World.Current.Get<Display>().Language;
        var language = Find(Settings.GetText(SettingKey)) ?? Find(system) ?? LanguageList.Instance.languages.Find(language => language.code.StartsWith(system + "-", StringComparison.Ordinal));
        Terms.Speak(language?.code ?? Terms.English, language?.comma ?? false);
    }

    public static void Choose(string code)
    {
        Settings.Set(SettingKey, code);
        Speak(code);
    }

    public static bool Knows(string code) => Find(code) != null;

    /// <summary>Until the program ends.</summary>
    public static void Speak(string code)
    {
        Terms.Speak(code, Find(code)?.comma ?? false);
        DOListItem.Instance.listItemData.ForEach(item => item.ResetLocalize());
        Markup.ResetLocalize();
    }

    private static Language? Find(string code) => LanguageList.Instance.languages.Find(language => language.code == code);
}
