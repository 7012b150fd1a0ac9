using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What the operators can set, read in one way: an empty text, and one that does not fit (it is reported), leave the built-in
/// value in force; where that is empty too, the caller's.
/// </summary>
public sealed class RemoteTables
{
    private readonly Dictionary<string, (string Text, object Table)> read = [];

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
        string value = FirebaseInit.GetValueRemoteConfig(key), builtIn = FirebaseInit.GetValueRemoteConfigDefault(key);
        return TryRead(key, value, out T result) || value != builtIn && TryRead(key, builtIn, out result) ? result : otherwise!;
    }

    /// <summary>Switches are 1 or 0.</summary>
    public static bool IsOn(string key) => FirebaseInit.GetValueRemoteConfig(key) switch
    {
        "1" => true,
        "0" => false,
        _ => Read<int>(key) == 1,
    };

    private static bool TryRead<T>(string key, string value, out T result)
    {
        if (value is not T text)
            return GameJson.TryRead(value, key, out result!);
        result = text;
        return value != "";
    }
}
