using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The operators' values from a public storage bucket, a file for each key. Only a device whose settings switch to it uses
/// it; they name the two addresses as well.
/// </summary>
public sealed class CDNConfigManager(string folder) : IRemoteConfigSource
{
    public const string SwitchKey = "USER_CDN_CONFIG";

    /// <summary>Where the bucket lists its files as JSON.</summary>
    public const string ListingKey = "CDN_CONFIG_LISTING";

    /// <summary>What stands before a file's name.</summary>
    public const string FilesKey = "CDN_CONFIG_FILES";

    private const string Ending = ".json";

    private readonly KeptValues kept = new(Path.Combine(folder, "remote-values.json"));

    public CDNConfigManager() : this(ProgramFolders.Data)
    {
    }

    public static bool UseCDNConfig => Settings.GetInt(SwitchKey) == 1;

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    private static string Place => $"{Settings.GetText(ListingKey)} {Settings.GetText(FilesKey)}";

    public IReadOnlyDictionary<string, string>? Last => kept.Read(Place);

    public string Progress { get; private set; } = "";

    /// <summary>A file that cannot be fetched is reported and spares the others; what it held last goes on. What is not listed any more has been withdrawn.</summary>
    public async Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache)
    {
        var log = World.Current.Log;
        var client = World.Current.Get<HttpClient>();
        var (place, files, last) = (Place, Settings.GetText(FilesKey), Last);
        var listing = GameJson.Read<ListConfigMetaData>(await client.GetStringAsync(Settings.GetText(ListingKey)).ConfigureAwait(false));
        var values = new Dictionary<string, string>();
        var items = listing?.Items ?? [];
        try
        {
            foreach (var (number, file) in items.Index())
            {
                Progress = $"Downloading {files}{file.Name} ({number + 1}/{items.Count})...";
                string key = file.Name.Replace(Ending, "");
                try
                {
                    values[key] = await client.GetStringAsync(files + Uri.EscapeDataString(file.Name)).ConfigureAwait(false);
                }
                catch (Exception error) when (error is HttpRequestException or TaskCanceledException)
                {
                    log.Error($"Failed to download config: {file.Name}", error);
                    if (last?.GetValueOrDefault(key) is { } former)
                        values[key] = former;
                }
            }
        }
        finally
        {
            Progress = "";
        }
        kept.Write(place, values);
        return values;
    }

    private sealed record ListConfigMetaData(List<ConfigMetaData> Items);

    private sealed record ConfigMetaData(string Name);
}
