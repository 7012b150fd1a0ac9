using System.Text;
using System.Text.Json;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where the operators' values come from.</summary>
public interface IRemoteConfigSource
{
    /// <summary>For developers: what is being fetched. Empty when nothing is.</summary>
    string Progress => "";

    /// <summary>What the last fetch has brought, also in another run: it holds until there is something newer. Null when there was none, or when it came from elsewhere.</summary>
    IReadOnlyDictionary<string, string>? Last => null;

    /// <summary>The values by key, each as text.</summary>
    /// <param name="pastCache">The first fetch of a new build: a source that answers out of a store of its own has to go past it. <see cref="Last"/> holds meanwhile, whichever build has fetched it.</param>
    Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache);
}

/// <summary>An optional file of the player's folder: {"monster_hp_bar": 0, "vipLevelInfo": [ ... ]}.</summary>
public sealed class RemoteConfigFile(string path) : IRemoteConfigSource
{
    public RemoteConfigFile() : this(Path.Combine(ProgramFolders.Data, "remote-config.json"))
    {
    }

    public Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache)
    {
        try
        {
            return Task.FromResult<IReadOnlyDictionary<string, string>>(File.Exists(path) ? Read(Encoding.UTF8.GetBytes(SafeFile.ReadText(path))) : []);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return Task.FromException<IReadOnlyDictionary<string, string>>(error);
        }
    }

    /// <summary>Each field's value as readers get it: texts as they are, everything else as compact JSON.</summary>
    internal static Dictionary<string, string> Read(ReadOnlySpan<byte> json)
    {
        var values = new Dictionary<string, string>();
        foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(json, GameJson.Options) ?? [])
            values[key] = value.ValueKind == JsonValueKind.String ? value.GetString()! : JsonSerializer.Serialize(value, GameJson.Options);
        return values;
    }
}
