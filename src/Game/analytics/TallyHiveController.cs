using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The game's own tracker: events and the properties that go with all of them. It hands everything to the world's
/// <see cref="IAnalyticsSink"/>; without one (tests, simulated battles) it costs nothing.
/// </summary>
public sealed partial class TallyHiveController
{
    private readonly Dictionary<string, object> properties = [];

    public static TallyHiveController Instance => World.Current.Get<TallyHiveController>();

    public void SetProperty(string key, object value) => properties[key] = value;

    public void LogEvent(string? name, params ReadOnlySpan<(string Key, object Value)> parameters)
    {
        if (World.Current.Find<IAnalyticsSink>() is not { } sink)
            return;
        Sync();
        sink.Write(name, parameters, properties);
    }

    public void LogResourcesEarn(string name, string type, float amount, string? detail, string? placement, string? placementDetail, string? reason) =>
        LogResources("resource_earn", name, type, amount, detail, placement, placementDetail, reason);

    public void LogResourcesSpend(string name, string type, float amount, string? detail, string? placement, string? placementDetail, string? reason) =>
        LogResources("resource_spend", name, type, MathF.Abs(amount), detail, placement, placementDetail, reason);

    private void LogResources(string eventName, string name, string type, float amount, string? detail, string? placement, string? placementDetail, string? reason)
    {
        if (World.Current.Find<IAnalyticsSink>() == null)
            return;
        LogEvent(eventName, ("resource_type", type), ("resource_name", name), ("resource_amount", amount), ("resource_detail", Known(detail)),
            ("placement", Known(placement)), ("placement_detail", Known(placementDetail)), ("reason", Known(reason)));

        static string Known(string? text) => string.IsNullOrEmpty(text) ? "null" : text;
    }
}

/// <summary>Where tracked events go.</summary>
public interface IAnalyticsSink
{
    void Write(string? name, ReadOnlySpan<(string Key, object Value)> parameters, IReadOnlyDictionary<string, object> properties);
}

/// <summary>Why a resource came or went; travels with every gain and spend.</summary>
public sealed class ResourceLogParams
{
    public string placement = "";
    public string placementDetail = "";
    public string reason = "";
    public string resourcesDetails = "";

    public ResourceLogParams()
    {
    }

    public ResourceLogParams(string placement, string placementDetail, string reason, string resourcesDetails = "null")
    {
        this.placement = placement;
        this.placementDetail = placementDetail;
        this.reason = reason;
        this.resourcesDetails = resourcesDetails;
    }
}
