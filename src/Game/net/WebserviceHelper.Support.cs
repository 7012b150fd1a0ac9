/*
 * Fetches announcements and sends players' letters and opinions. An announcement keeps count of
 * its showings in the device's settings: IsDue reads that count and Count raises it. Letters go
 * through PostWS, and a successful one starts the upload of the player's data. Opinions bypass
 * PostWS and go straight to a transport with a time limit, while the Tell routine waits for the
 * end and calls back.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.Json.Serialization;
using Cindertide.Engine;

namespace Cindertide.Game;

public class WSAnnouncementResponse : WSBaseDataResponse
{
    public List<WSAnnouncement> announcement = [];
}

public class WSAnnouncement
{
    public string _id = "";
    public string message = "";

    /// <summary>How often a player sees it; below 1 every time.</summary>
    public int repeat;

    /// <summary>
    /// The count hangs on the id: a changed text under the same id keeps its count, a new id gets
    /// its own.
    /// </summary>
    private string Key => $"ANNOUNCEMENT_{_id}";

    /// <summary>
    /// With repeat 3 it is due while the stored count is 2 or lower. An empty message is not due,
    /// whatever repeat says.
    /// </summary>
    [JsonIgnore] public bool IsDue => message != "" && (repeat < 1 || World.Current.Get<SettingsStore>().GetInt(Key) < repeat);

    /// <summary>On this device.</summary>
    public void Count()
    {
        var settings = World.Current.Get<SettingsStore>();
        // Below 1 nothing is stored, as IsDue does not look at the count then.
        if (repeat > 0)
            settings.Set(Key, settings.GetInt(Key) + 1);
    }
}

// What the game's team tells the players, and what players tell the team.
public partial class WebserviceHelper
{
    /// <summary>The settings that name the collector of opinions and the game's own box in it. Without them opinions stay in the log of this device.</summary>
    public const string FeedbackAddressKey = "FEEDBACK_ADDRESS", FeedbackTokenKey = "FEEDBACK_TOKEN";

    private static readonly TimeSpan patienceForFeedback = TimeSpan.FromSeconds(20);

    public ServiceCall GetAnnouncement(ServiceAnswer<WSAnnouncementResponse> onFinished) => GetWS($"{serviceBaseURL}/announcement", onFinished);

    /// <summary>A letter to the support. The player's files follow it.</summary>
    public virtual ServiceCall PostMailSupport(string issues, string email, ServiceAnswer<WSBaseDataResponse> onFinished)
    {
        var save = DataManager.Instance;
        // Guests, and a game without a save, go by the device's id. The name is fixed before
        // sending, so the later upload uses the account that wrote the letter.
        string folder = save is { playerData.isGuest: false } ? save.playerData.socialId : DeviceInfo.UniqueIdentifier;
        var form = new List<KeyValuePair<string, string>>
        {
            new("platform", RuntimeInformation.OSDescription),
            new("system-languge", CultureInfo.InstalledUICulture.EnglishName),
            new("device-model", RuntimeInformation.OSArchitecture.ToString()),
            new("dt", DeviceInfo.Time.ToString(CultureInfo.InvariantCulture)),
            new("dt-unbiased", DateTimeHelper.Instance.GetTimeNow().ToString(CultureInfo.InvariantCulture)),
            new("unbiased", DateTimeHelper.Instance.UniversalNow.ToString("O", CultureInfo.InvariantCulture)),
            new("device", DeviceInfo.UniqueIdentifier),
            new("issue", issues),
            new("email", email),
        };
        // A letter can be sent without a save; it then lacks the player's fields.
        if (save != null)
        {
            form.AddRange(
            [
                new("stage", Text(save.storyModeData.currentMap)),
                new("level", Text(save.playerData.level)),
                new("vipLevel", Text(save.playerData.vipData.vipLevel)),
                new("socialId", save.playerData.socialId ?? ""),
                new("thvId", save.playerData.TallyhiveUUID),
            ]);
        }
        form.Add(new("v", Version));
        return PostWS<WSBaseDataResponse>($"{serviceCheckVersionURL}/mail/send", form, (isSuccess, error, reply) =>
        {
            // The upload is started before the caller hears of the success; a failed letter
            // uploads nothing.
            if (isSuccess)
                DataManager.UploadDataForUserReport(folder);
            onFinished?.Invoke(isSuccess, error, reply);
        });
    }

    /// <summary>An opinion, for statistics. Nobody waits for an answer to it.</summary>
    /// <param name="onFinished">When it is sent, or could not be.</param>
    public void LogFeedback(string message, Action? onFinished)
    {
        var settings = World.Current.Get<SettingsStore>();
        var (address, box) = (settings.GetText(FeedbackAddressKey).TrimEnd('/'), settings.GetText(FeedbackTokenKey));
        // Both settings must hold: a valid address and a box written as a Guid with hyphens, since
        // it becomes part of the path. Otherwise the callback runs before this method returns.
        if (!FBUtils.IsValidUrl(address) || !Guid.TryParseExact(box, "D", out _))
        {
            ApplicationManager.LogEvent("feedback", ("message", message));
            onFinished?.Invoke();
            return;
        }
        var form = new List<KeyValuePair<string, string>> { new("type", "Feedback"), new("message", message) };
        if (DataManager.Instance?.playerData is { userId: not "" } player)
            form.AddRange([new("userId", player.userId), new("userName", player.name), new("level", Text(player.level))]);
        // The shift by 20 turns bytes into mebibytes: 8589934592 becomes 8192.
        form.AddRange(
        [
            new("deviceModel", RuntimeInformation.OSArchitecture.ToString()),
            new("processor", FormattableString.Invariant($"{RuntimeInformation.ProcessArchitecture} {Environment.ProcessorCount}x")),
            new("memory", Text(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20)),
            new("os", RuntimeInformation.OSDescription),
            new("version", Version),
        ]);
        // Bounds the wait: the token asks the transport to give up, and Tell loops until the task
        // ends.
        var patience = new CancellationTokenSource(patienceForFeedback);
        var transport = World.Current.Find<IServiceTransport>() ?? World.Current.Get<HttpServiceTransport>();
        var sending = transport.Send(new($"{address}/inputs/{box}/tag/http/", [], form), patience.Token);
        World.Current.Routines.Start(Tell(sending, onFinished));
    }

    private static System.Collections.IEnumerator Tell(Task sending, Action? onFinished)
    {
        while (!sending.IsCompleted)
            yield return null;
        // Reading the exception marks it as observed, so a failed send does not surface later as
        // an unobserved task exception. The callback is not told of the failure.
        _ = sending.Exception;
        onFinished?.Invoke();
    }
}
