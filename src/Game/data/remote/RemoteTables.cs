using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tables that the operators can set. Each text is read once; one that does not fit is reported, and the built-in one serves.</summary>
public sealed class RemoteTables
{
    private readonly Dictionary<string, (string Text, object Table)> read = [];

    /// <summary>Never null. Don't change what it gives: the next caller gets the same.</summary>
    public static T Get<T>(string key) where T : class, new()
    {
        var tables = World.Current.Get<RemoteTables>().read;
        string text = FirebaseInit.GetValueRemoteConfig(key);
        if (tables.TryGetValue(key, out var known) && ReferenceEquals(known.Text, text) && known.Table is T table)
            return table;
        table = FirebaseInit.GetValueRemoteConfig<T>(key) ?? new();
        tables[key] = (text, table);
        return table;
    }
}
