using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>What can go wrong between the start of the program and the home screen, and afterwards with services and copies.</summary>
public sealed class GalleryFailures : GalleryOpeners
{
    /// <summary>
    /// Only put into the message as text; nothing is opened at this place.
    /// </summary>
    private const string CopyPlace = "/home/maro/.local/share/cindertide/PlayerInfo3.dat.version-9000000";

    private static PopupManager Popups => PopupManager.Instance;

    protected override void OnStarted()
    {
        DataManager.BeginIfNobodyPlays();
        Add("Save unreadable", () => Popups.Open<SaveFailureDialog>("popups/save-failure", popup => popup.Init()));
        Add("Two games", () =>
        {
            // Writing the running save out and loading it again gives a second one to compare. It
            // is then made different: last played twenty hours ago, at level 7 and on map 14.
            var copy = DataManager.Load(DataManager.GenerateDataJsonString());
            (copy.lastDateOnline, copy.playerData.level, copy.storyModeData.currentMap) = (DateTimeHelper.Instance.GetTimeNow().AddHours(-20), 7, 14);
            Popups.Open<PopupExistsSave>("popups/two-games", popup => popup.Init(DataManager.Instance, copy, isCopy => Say(isCopy ? "the copy" : "this one")));
        });
        Add("Save not written", () => PlayerNotices.Tell(string.Format(CultureInfo.InvariantCulture, Terms.Get("Error/CantSave"), ProgramFolders.Data)));
        Add("Disk full", () => PlayerNotices.Tell(Terms.Get("Error/PhoneNotEnoughStorage")));
        Add("Newer save", () => PlayerNotices.Tell(string.Format(CultureInfo.InvariantCulture, Terms.Get("Error/SaveOfNewerVersion"), CopyPlace), Constant.kNotice));

        Add("New version", () => Popups.Open<PopupUpdate>("popups/update", popup => popup.Init(Terms.Get("UI/NotifyUpdateDesc"), "", isForced: false, Terms.Get("UI/Remind_RatingUs_Button_Later"))));
        Add("Too old", () => Popups.Open<PopupUpdate>("popups/update", popup => popup.Init(Terms.Get("UI/ForceUpdateDesc"), "", isForced: true, Constant.kQuit)));
        Add("Too old for it", () => Judge(true, new() { forceUpdate = true }));
        Add("No service", () => Judge(false, null));
        Add("No address", () => Judge(true, new()));
        // Calls LoginManager itself, because the short Judge below does not pass isNeeded.
        Add("No game there", () => LoginManager.Judge(true, null, new(), () => Say("again"), () => Say("on"), isNeeded: false));
        Add("No answer", () =>
        {
            // The transport must be set before the request is made. It fails the first Send and
            // removes itself, so with enableRetry on, a second try goes past it.
            World.Set<IServiceTransport>(new DeafOnce());
            WebserviceHelper.Instance.GetWS<WSAnnouncementResponse>($"{LocalService.Address}/api/announcement", (isSuccess, error, _) => Say(isSuccess ? "there" : error!.message), enableRetry: true);
        });
        Add("Refused", () => Popups.CreatePopupError(new(501)));
        Add("Session over", () => WebserviceHelper.CheckValidForGeneralError(new() { error = new(1001) }));
        Add("Banned", () => WebserviceHelper.CheckValidForGeneralError(new() { error = new(WSError.Banned) { banReason = "flying through walls", timeLeft = 1500 } }));
        Add("Offline", () =>
        {
            // The probe is there only until the call below returns, so a check begun later does
            // not meet it.
            World.Set<IConnectionProbe>(new Silence());
            ApplicationManager.CheckInternetGameAction(_ => { }, CHECK_INTERNET_SOURCE.NONE, showLoading: true);
            World.Remove<IConnectionProbe>();
        });

        Add("Account", () => Popups.CreatePopupLogin(() => Say("signed in"), () => Say("closed")));
        Add("Not signed in", () => PopupLoginController.ShowFailure("the harbour master does not know this name"));
        Add("Copy unreadable", () => Popups.CreatePopupMessage(Constant.kError, Terms.Get("Setting/CantLoadSavedData"), Constant.kOk));
        Add("Copy not whole", () => Popups.CreatePopupMessage(Constant.kNotice, Terms.Get("Setting/CopyNotWhole"), Constant.kOk));
        Add("Not copied", () => Popups.CreatePopupMessage(Constant.kError, Terms.Get("Setting/Setting_SaveFailedDescription"), Constant.kOk));
    }

    /// <summary>
    /// Passes no error, and a null reply stands for a service that sent nothing. "again" and "on"
    /// tell the two callbacks apart.
    /// </summary>
    private static void Judge(bool isSuccess, WSCheckVersionResponse? reply) => LoginManager.Judge(isSuccess, null, reply, () => Say("again"), () => Say("on"));

    /// <summary>Whoever asks a second time is answered.</summary>
    private sealed class DeafOnce : IServiceTransport
    {
        /// <summary>
        /// Removes itself before failing, so the next request finds it gone. It is no component and
        /// reaches the world through Current. The timeout is returned as a failed task, not thrown,
        /// so the caller meets it where it awaits.
        /// </summary>
        public Task<string> Send(ServiceRequest request, CancellationToken abort)
        {
            Engine.World.Current.Remove<IServiceTransport>();
            return Task.FromException<string>(new TimeoutException());
        }
    }

    private sealed class Silence : IConnectionProbe
    {
        public Task<bool> Answers() => Task.FromResult(false);
    }
}
