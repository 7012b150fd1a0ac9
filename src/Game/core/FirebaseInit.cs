using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The remote configuration: values that operators can change without a new build. Each key answers with the fetched
/// value, else with its built-in one. There is one fetch a run; without any service it ends at once and successfully. Until
/// it has ended, and when it fails, the values of the last one hold.
/// </summary>
public sealed class FirebaseInit
{
    private const string LastFetchedVersion = "LAST_FETCHED_REMOTE_CONFIG_VERSION";
    private const float FetchTimeOut = 60;

    private static readonly Lazy<Dictionary<string, string>> builtIn = new(ReadBuiltIn);

    private readonly Dictionary<string, string> changedDefaults = [];
    private IReadOnlyDictionary<string, string> fetched = new Dictionary<string, string>();
    private bool isInitialized;
    private bool hasStartedFetch;
    private bool isLoaded;
    private bool isAnnounced;
    private bool areValuesKnown;

    public static FirebaseInit Instance => World.Current.Get<FirebaseInit>();

    /// <summary>The outside services are up.</summary>
    public static bool isFirebaseInitialized => Instance.isInitialized;

    /// <summary>The fetch was started.</summary>
    public static bool isRemoteConfigInitialized => Instance.hasStartedFetch;

    /// <summary>The fetch has ended, well or not, and its values are in force.</summary>
    public static bool isRemoteConfigLoaded => Instance.isLoaded;

    /// <summary>All who listen for the end of the fetch have been told.</summary>
    public static bool isRemoteConfigLoaded2 => Instance.isAnnounced;

    /// <summary>What operators have set is in force, at least as it was the last time. Else the built-in values only stand in for it.</summary>
    public static bool AreValuesKnown => Instance.areValuesKnown;

    /// <summary>Where the values come from; to be replaced before the start.</summary>
    public IRemoteConfigSource Source { get; set; } = CDNConfigManager.UseCDNConfig ? new CDNConfigManager() : new RemoteConfigFile();

    /// <summary>A key's value as text; empty for a key without any. Features read it with <see cref="RemoteTables"/>.</summary>
    public static string GetValueRemoteConfig(string key) =>
        Instance.fetched.TryGetValue(key, out string? value) ? value : GetValueRemoteConfigDefault(key);

    /// <summary>The built-in value, whatever the operators set.</summary>
    public static string GetValueRemoteConfigDefault(string key) =>
        Instance.changedDefaults.TryGetValue(key, out string? value) ? value : builtIn.Value.GetValueOrDefault(key, "");

    /// <summary>For developers: another built-in value in this run.</summary>
    public static void FakeDefaultKey(string key, string value) => Instance.changedDefaults[key] = value;

    public static void CrashlyticLogException(Exception exception) => World.Current.Log.Error("Caught", exception);

    /// <summary>Brings up the outside services and starts the fetch. A second call does nothing.</summary>
    public void InitFirebaseManually()
    {
        InitFirebaseRemoteConfig();
        isInitialized = true;
    }

    public void InitFirebaseRemoteConfig()
    {
        if (hasStartedFetch)
            return;
        hasStartedFetch = true;
        if (Source.Last is { } last)
            PutInForce(last);
        World.Current.Routines.Start(FetchData());
    }

    private static Dictionary<string, string> ReadBuiltIn()
    {
        using var stream = typeof(FirebaseInit).Assembly.GetManifestResourceStream("RemoteDefaults.json")!;
        using var content = new MemoryStream();
        stream.CopyTo(content);
        return RemoteConfigFile.Read(content.ToArray());
    }

    /// <summary>The last fetch was one of another build.</summary>
    private static bool IsNewBuild()
    {
        string stored = World.Current.Get<SettingsStore>().GetText(LastFetchedVersion);
        return stored != "" && (!int.TryParse(stored, out _) || VersionInfoData.IsNewerThan(VersionInfoData.fullVersionCode, stored));
    }

    /// <summary>The same ones again change nothing.</summary>
    private void PutInForce(IReadOnlyDictionary<string, string> values)
    {
        if (areValuesKnown && values.Count == fetched.Count && !values.Except(fetched).Any())
            return;
        (fetched, areValuesKnown) = (values, true);
        GameInformation.instance.MergeWithRemote();
        // What is open already shows what they have changed.
        ApplicationManager.enableSave = DataManager.isInited;
    }

    private IEnumerator FetchData()
    {
        var task = Source.Fetch(pastCache: IsNewBuild());
        double end = Time.RealNow + FetchTimeOut;
        do
            yield return null;
        while (!task.IsCompleted && Time.RealNow < end);

        if (task.IsCompletedSuccessfully)
        {
            PutInForce(task.Result);
            World.Current.Get<SettingsStore>().Set(LastFetchedVersion, VersionInfoData.fullVersionCode);
        }
        else
        {
            World.Current.Log.Error($"The remote configuration cannot be fetched; {(areValuesKnown ? "the values of the last time" : "the built-in values")} serve", task.Exception?.InnerException);
            if (!areValuesKnown)
                GameInformation.instance.MergeWithRemote();
        }
        isLoaded = true;
        Safely.Do(ApplicationManager.CheckNewVersion);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnFetchRemoteComplete);
        isAnnounced = true;
    }
}
