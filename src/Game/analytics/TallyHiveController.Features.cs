using Cindertide.Engine;

namespace Cindertide.Game;

// When features are opened, and how long they stay open.
public sealed partial class TallyHiveController
{
    /// <summary>In real time, by their names.</summary>
    private readonly Dictionary<string, double> openedAt = [];

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    public void LogFeatureFistShow(string featureName, string placement) => LogEvent("feature_first_show", ("feature_name", featureName), ("placement", placement));

    /// <param name="openType">"click", or "popup" for what opens by itself.</param>
    public void LogFeatureOpen(string featureName, string placement, string openType)
    {
        int index = GetOpenIndex(featureName) + 1;
        LogEvent("feature_open", ("feature_name", featureName), ("placement", placement), ("open_type", openType), ("open_index", index));
        SetOpenIndex(featureName, index);
        openedAt[featureName] = World.Current.Clock.RealNow;
    }

    public void LogFeatureClose(string featureName, string placement) => LogEvent(
        "feature_close", ("feature_name", featureName), ("placement", placement), ("open_index", GetOpenIndex(featureName)),
        ("feature_duration", (float)(World.Current.Clock.RealNow - openedAt.GetValueOrDefault(featureName))));

    /// <summary>How often the feature was opened on this device.</summary>
    public static int GetOpenIndex(string featureName) => Settings.GetInt(KeyOf(featureName), 0);

    private static void SetOpenIndex(string featureName, int value) => Settings.Set(KeyOf(featureName), value);

    private static string KeyOf(string featureName) => $"FEATURE_OPEN_IDX_{featureName}";
}
