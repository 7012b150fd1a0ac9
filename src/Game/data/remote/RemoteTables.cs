using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What the operators can set, read in one way: an empty text, and one that does not fit or makes no sense (it is reported), leave the
/// built-in value in force; where that is empty too, the caller's. What makes sense is said beside the fields, and for single values beside
/// their key: see <see cref="RuleAttribute"/>.
/// </summary>
public sealed class RemoteTables
{
    private readonly Dictionary<string, (string Text, object Table)> read = [];

    /// <summary>Which text holds for each text that operators have set, by what it is read as. Empty for none.</summary>
    private readonly Dictionary<(string Key, Type Type), (string Set, string Text)> judged = [];

    /// <summary>A table. Each text is read once: don't change what it gives, the next caller gets the same. Never null.</summary>
    /// <param name="otherwise">The author's table, where the operators have none.</param>
    public static T Get<T>(string key, T? otherwise = null) where T : class, new()
    {
        var tables = World.Current.Get<RemoteTables>().read;
        string text = FirebaseInit.GetValueRemoteConfig(key);
        if (tables.TryGetValue(key, out var known) && ReferenceEquals(known.Text, text) && known.Table is T table)
            return table;
        table = Read<T>(key) ?? otherwise ?? new();
        tables[key] = (text, table);
        return table;
    }

    /// <summary>A number, a text, or a record of the caller's own.</summary>
    public static T Read<T>(string key, T? otherwise = default)
    {
        string text = World.Current.Get<RemoteTables>().TextOf(key, typeof(T));
        if (text == "")
            return otherwise!;
        if (text is T same)
            return same;
        var value = GameJson.Read<T>(text)!;
        SaveFormat.DropMissing(value);
        return value;
    }

    /// <summary>Switches are 1 or 0.</summary>
    public static bool IsOn(string key) => FirebaseInit.GetValueRemoteConfig(key) switch
    {
        "1" => true,
        "0" => false,
        _ => Read<int>(key) == 1,
    };

    private string TextOf(string key, Type type)
    {
        string set = FirebaseInit.GetValueRemoteConfig(key);
        if (judged.TryGetValue((key, type), out var known) && ReferenceEquals(known.Set, set))
            return known.Text;
        string builtIn = FirebaseInit.GetValueRemoteConfigDefault(key);
        string text = Fits(set) ? set : set != builtIn && Fits(builtIn) ? builtIn : "";
        judged[(key, type)] = (set, text);
        return text;

        bool Fits(string text) => GameJson.TryRead(type, text, key, out _);
    }
}
