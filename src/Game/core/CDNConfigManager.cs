using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The operators' values from a public storage bucket, a file for each key. Only a device whose settings switch to it uses
/// it; they name the two addresses as well.
/// </summary>
public sealed class CDNConfigManager : IRemoteConfigSource
{
    public const string SwitchKey = "USER_CDN_CONFIG";

    /// <summary>Where the bucket lists its files as JSON.</summary>
    public const string ListingKey = "CDN_CONFIG_LISTING";

    /// <summary>What stands before a file's name.</summary>
    public const string FilesKey = "CDN_CONFIG_FILES";

    private const string Ending = ".json";

    public static bool UseCDNConfig => Settings.GetInt(SwitchKey) == 1;

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    public string Progress { get; private set; } = "";

    /// <summary>A file that cannot be fetched is reported and spares the others.</summary>
    public async Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache)
    {
        var log = World.Current.Log;
        var client = World.Current.Get<HttpClient>();
        string files = Settings.GetText(FilesKey);
        var listing = GameJson.Read<ListConfigMetaData>(await client.GetStringAsync(Settings.GetText(ListingKey)).ConfigureAwait(false));
        var values = new Dictionary<string, string>();
        var items = listing?.Items ?? [];
        try
        {
            foreach (var (number, file) in items.Index())
            {
                Progress = $"Downloading {files}{file.Name} ({number + 1}/{items.Count})...";
                try
                {
                    values[file.Name.Replace(Ending, "")] = await client.GetStringAsync(files + Uri.EscapeDataString(file.Name)).ConfigureAwait(false);
                }
                catch (Exception error) when (error is HttpRequestException or TaskCanceledException)
                {
                    log.Error($"Failed to download config: {file.Name}", error);
                }
            }
        }
        finally
        {
            Progress = "";
        }
        return values;
    }

    private sealed record ListConfigMetaData(List<ConfigMetaData> Items);

    private sealed record ConfigMetaData(string Name);
}
