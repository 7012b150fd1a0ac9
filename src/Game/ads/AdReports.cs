namespace Cindertide.Game;

/// <summary>An advert as its network tells of it.</summary>
/// <param name="Revenue">In US dollars.</param>
public sealed record AdInfo(string Network, string Unit, double Revenue);

/// <summary>What is reported of adverts. Whoever shows them calls these.</summary>
public static class AdReports
{
    private static readonly int[] milestones = [5, 10, 15, 20];

    public static void Clicked(AdKind kind, string placement, AdInfo ad)
    {
        int count = ++CountAdjustStorage.Instance.Data.countAdClick;
        if (milestones.Contains(count))
            ApplicationManager.LogEvent($"ad_click_{count}");
        Tell("ad_click", kind, placement, ad);
    }

    /// <summary>It was seen, and pays.</summary>
    public static void Paid(AdKind kind, string placement, AdInfo ad)
    {
        PersonalizeController.TrackRevenue(ad.Revenue, "ads");
        Tell("ad_impression", kind, placement, ad, ("is_show", 1), ("value", ad.Revenue));
    }

    /// <param name="isDone">Seen to its end.</param>
    public static void Over(AdKind kind, string placement, AdInfo ad, bool isDone) => Tell("ad_complete", kind, placement, ad, ("end_type", isDone ? "done" : "quit"));

    private static void Tell(string name, AdKind kind, string placement, AdInfo ad, params ReadOnlySpan<(string Key, object Value)> more) => ApplicationManager.LogEvent(
        name, [("ad_format", FormatOf(kind)), ("ad_network", ad.Network), ("ad_unit_id", ad.Unit), ("placement", placement), .. more]);

    private static string FormatOf(AdKind kind) => kind switch
    {
        AdKind.Rewarded => "rewarded_ads",
        AdKind.Interstitial => "interstitial",
        _ => "banner",
    };
}
