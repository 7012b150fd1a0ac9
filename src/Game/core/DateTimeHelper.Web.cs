using System.Collections;
using System.Net.NetworkInformation;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the web says the time is. Nothing in play depends on it; it shows whether this device's clock can be trusted.
public sealed partial class DateTimeHelper
{
    private const float webTimeOut = 4;

    /// <summary>Seconds between the web and a device whose clock is right.</summary>
    private const double mostDifference = 120;

    /// <summary>Public sites that put the date into their answers, asked in this order.</summary>
    public static readonly IReadOnlyList<Uri> TimeCheckUrls = [new("https://www.w3.org"), new("https://www.ietf.org"), new("https://www.iana.org"), new("https://example.com")];

    private static DateTime DeviceTime => World.Current.Clock.Device().ToUniversalTime();

    /// <summary>Whether there is a network at all. Sends nothing.</summary>
    public bool InternetReachability() => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Universal time; the device's own with false when no answer came.</summary>
    public IEnumerator GetInternetTime(Action<bool, DateTime> callback) => AskForDate(TimeCheckUrls.Take(1), date => callback(date != null, date ?? DeviceTime));

    /// <summary>Universal time, or nothing with false.</summary>
    public void GetInternetTimeUTCNowAsync(Action<DateTime?, bool> onCompleteGetTime) =>
        World.Current.Routines.Start(AskForDate(TimeCheckUrls.Take(1), date => onCompleteGetTime(date, date != null)));

    /// <summary>Whether this device's clock is right to two minutes; false when no site answers.</summary>
    public void CheckTimeSynced(Action<bool> callback) => World.Current.Routines.Start(
        AskForDate(TimeCheckUrls, date => callback(date is { } web && Math.Abs((web - DeviceTime).TotalSeconds) < mostDifference)));

    /// <summary>Gives the date of the first site that has one.</summary>
    private static IEnumerator AskForDate(IEnumerable<Uri> sites, Action<DateTime?> answer)
    {
        foreach (var site in sites)
        {
            using var request = new HttpRequestMessage(HttpMethod.Head, site);
            using var patience = new CancellationTokenSource();
            var asked = World.Current.Get<HttpClient>().SendAsync(request, patience.Token);
            double end = Time.RealNow + webTimeOut;
            while (!asked.IsCompleted && Time.RealNow < end)
                yield return null;
            if (!asked.IsCompleted)
                patience.Cancel();
            if (asked is { IsCompletedSuccessfully: true, Result: { IsSuccessStatusCode: true, Headers.Date: { } date } })
            {
                answer(date.UtcDateTime);
                yield break;
            }
            World.Current.Log.Warning($"{site} does not tell the time");
        }
        answer(null);
    }
}
