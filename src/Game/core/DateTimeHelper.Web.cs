#pragma warning disable RS0030 // Here the clock is compared with the web's.
using System.Collections;
using System.Globalization;
using System.Net.Http.Headers;
using System.Net.NetworkInformation;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the web says the time is: a device's own clock can be wrong, and can be moved.
public sealed partial class DateTimeHelper
{
    public const string KEY_MAY_ASK_WEB = "date_from_web";

    /// <summary>The last moment that the web has told: no clock before it is right.</summary>
    private const string KeyOfDateTold = "date_told";

    /// <summary>Seconds that a clock before it lacked when it was first met. It goes on from there.</summary>
    private const string KeyOfLack = "clock_lacks";

    private const float WebTimeOut = 4;

    /// <summary>Seconds between two looks at whether the device's clock was moved.</summary>
    private const float TimeBetweenLooks = 5;

    /// <summary>The same in a battle: its result is soon left.</summary>
    private const float TimeUntilResult = 0.5f;

    /// <summary>Seconds until the web is asked again that did not answer.</summary>
    private const float TimeUntilNextTry = 300;

    /// <summary>Seconds between the web and a device whose clock is right.</summary>
    private const double MostDifference = 120;

    /// <summary>Seconds between the web and the game's own clock.</summary>
    private const double MostDrift = 60;

    /// <summary>Public sites that put the date into their answers, asked in this order.</summary>
    public static readonly IReadOnlyList<Uri> TimeCheckUrls = [new("https://www.w3.org"), new("https://www.ietf.org"), new("https://www.iana.org"), new("https://example.com")];

    /// <summary>What the first site says that was asked ahead.</summary>
    private Task<HttpResponseHeaders?>? ahead;

    /// <summary>What the device's clock lacks, by the web's last answer.</summary>
    private TimeSpan correction;

    /// <summary>The device's clock at the last look, and the game's real time then.</summary>
    private DateTime seen;
    private double seenAt;

    /// <summary>What the calendar lacked until the web told the date. None while that is known.</summary>
    public TimeSpan Lack { get; private set; }

    /// <summary>Whether the web's last answer was a date. Null until there is an answer, or nobody left to give one.</summary>
    public bool? IsDateKnown { get; private set; }

    /// <summary>Set for players. Tests and tools ask nobody and go by the world's clock.</summary>
    public bool FollowsWeb { get; set; }

    /// <summary>The player's own switch. Without it the device's clock serves.</summary>
    public bool MayAskWeb
    {
        get => World.Current.Get<SettingsStore>().GetInt(KEY_MAY_ASK_WEB, 1) != 0;
        set => World.Current.Get<SettingsStore>().Set(KEY_MAY_ASK_WEB, value ? 1 : 0);
    }

    /// <summary>Where the device's clock should be since the last look.</summary>
    private DateTime Expected => seen.AddSeconds(World.Current.Clock.RealNow - seenAt);

    private bool IsMoved => Math.Abs((World.Current.Clock.Trusted() - Expected).TotalSeconds) >= MostDifference;

    /// <summary>What this device's clock shows. One that was moved while the game runs is believed when the web has been asked.</summary>
    private DateTime SteadyClock => seen != default && IsMoved ? Expected : World.Current.Clock.Trusted();

    private static DateTime DeviceTime => World.Current.Clock.Device().ToUniversalTime();

    /// <summary>For the start of the program: somebody can answer while the window is made.</summary>
    public void AskAhead()
    {
        var client = World.Current.Get<DateClient>();
        if (FollowsWeb && MayAskWeb)
            ahead = Task.Run(() => AskForHeader(client, TimeCheckUrls[0], CancellationToken.None));
    }

    /// <summary>Whether there is a network at all. Sends nothing.</summary>
    public bool InternetReachability() => NetworkInterface.GetIsNetworkAvailable();

    /// <summary>Universal time; the device's own with false when no answer came.</summary>
    public IEnumerator GetInternetTime(Action<bool, DateTime> callback) => AskForDate(TimeCheckUrls.Take(1), date => callback(date != null, date ?? DeviceTime));

    /// <summary>Universal time, or nothing with false.</summary>
    public void GetInternetTimeUTCNowAsync(Action<DateTime?, bool> onCompleteGetTime) =>
        World.Current.Routines.Start(AskForDate(TimeCheckUrls.Take(1), date => onCompleteGetTime(date, date != null)));

    /// <summary>Whether this device's clock is right to two minutes; false when no site answers.</summary>
    public void CheckTimeSynced(Action<bool> callback) => World.Current.Routines.Start(
        AskForDate(TimeCheckUrls, date => callback(date is { } web && Math.Abs((web - DeviceTime).TotalSeconds) < MostDifference)));

    /// <summary>Whether the game's own clock, corrected as it is, is right to a minute; false when no site answers.</summary>
    public void IsMatchedWithInternetTime(Action<bool> callback) => World.Current.Routines.Start(
        AskForDate(TimeCheckUrls, date => callback(date is { } web && Math.Abs((ToServerTime(web) - ClockNow).TotalSeconds) <= MostDrift)));

    /// <summary>Takes the time from the web. Answers false, and changes nothing, when no site tells it.</summary>
    public void Synchronise(Action<bool> answer) => World.Current.Routines.Start(AskForDate(TimeCheckUrls, date =>
    {
        if (date is { } web)
        {
            Look();
            var difference = web - World.Current.Clock.Trusted();
            if (difference - correction is var lack && lack.TotalSeconds >= MostDifference)
                Lack = lack;
            correction = Math.Abs(difference.TotalSeconds) < MostDifference ? TimeSpan.Zero : difference;
            World.Current.Get<SettingsStore>().Set(KeyOfDateTold, web.AddSeconds(-MostDifference).ToString("s", CultureInfo.InvariantCulture));
        }
        answer(date != null);
    }));

    /// <summary>
    /// Asks the web at once, and again when the device's clock goes another way than time does: somebody moved it, or the
    /// machine slept. Until the answer is there, the game's time goes on as before. Never in a battle before its result, and never without need.
    /// </summary>
    /// <param name="known">Called after each answer.</param>
    /// <param name="unknown">Called when nobody answers, or nobody may be asked.</param>
    public IEnumerator FollowWeb(Action known, Action unknown)
    {
        var clock = World.Current.Clock;
        var (look, lookAtResult) = (Wait.RealSeconds(TimeBetweenLooks), Wait.RealSeconds(TimeUntilResult));
        bool isAsking = false;
        double nextTry = 0;
        correction = LeastCorrection();
        while (true)
        {
            var battle = GamePlayManager.instance;
            if (!isAsking && (battle == null || battle.ShowsResult))
            {
                bool isMoved = IsMoved;
                if (!MayAskWeb)
                {
                    // As soon as it may, it asks.
                    nextTry = 0;
                    IsDateKnown = false;
                    GoByDevice();
                    if (isMoved)
                        unknown();
                }
                else if (isMoved || clock.RealNow >= nextTry)
                {
                    isAsking = true;
                    Synchronise(isKnown =>
                    {
                        (isAsking, IsDateKnown) = (false, isKnown);
                        nextTry = isKnown ? double.PositiveInfinity : clock.RealNow + TimeUntilNextTry;
                        if (isKnown)
                        {
                            known();
                            return;
                        }
                        if (isMoved)
                            GoByDevice();
                        unknown();
                    });
                }
                else
                    Look();
            }
            // Whoever has slept in a battle finds his fuel at its result.
            yield return battle == null ? look : lookAtResult;
        }
    }

    private void Look() => (seen, seenAt) = (World.Current.Clock.Trusted(), World.Current.Clock.RealNow);

    private void GoByDevice()
    {
        Look();
        correction = LeastCorrection();
    }

    /// <summary>While nobody tells the date: what a clock lacks that is known to be behind.</summary>
    private static TimeSpan LeastCorrection()
    {
        var (settings, clock) = (World.Current.Get<SettingsStore>(), World.Current.Clock.Trusted());
        var told = DateTimeUtils.Read(settings.GetText(KeyOfDateTold));
        if (clock >= told)
        {
            settings.Delete(KeyOfLack);
            return TimeSpan.Zero;
        }
        int lack = settings.GetInt(KeyOfLack);
        if (clock.AddSeconds(lack) < told)
            settings.Set(KeyOfLack, lack = (int)Math.Min((told - clock).TotalSeconds, int.MaxValue));
        return TimeSpan.FromSeconds(lack);
    }

    /// <summary>Null for a bad answer. No page is fetched, and nothing is told of this device.</summary>
    internal static Task<HttpResponseHeaders?> AskForHeader(Uri site, CancellationToken patience)
    {
        var client = World.Current.Get<DateClient>();
        // The first request of a run takes longer to prepare than a frame.
        return World.Current.Get<BackgroundWork>().Run(() => AskForHeader(client, site, patience)).Unwrap();
    }

    private static async Task<HttpResponseHeaders?> AskForHeader(DateClient client, Uri site, CancellationToken patience)
    {
        using var request = new HttpRequestMessage(HttpMethod.Head, site);
        using var reply = await client.SendAsync(request, patience);
        return reply.IsSuccessStatusCode ? reply.Headers : null;
    }

    /// <summary>Gives the date of the first site that has one.</summary>
    private static IEnumerator AskForDate(IEnumerable<Uri> sites, Action<DateTime?> answer)
    {
        foreach (var site in sites)
        {
            using var patience = new CancellationTokenSource();
            var asked = Instance.ahead ?? AskForHeader(site, patience.Token);
            Instance.ahead = null;
            double end = Time.RealNow + WebTimeOut;
            while (!asked.IsCompleted && Time.RealNow < end)
                yield return null;
            if (!asked.IsCompleted)
                patience.Cancel();
            if (asked is { IsCompletedSuccessfully: true, Result.Date: { } date })
            {
                answer(date.UtcDateTime);
                yield break;
            }
            World.Current.Log.Info($"{site} does not tell the time");
        }
        answer(null);
    }
}
