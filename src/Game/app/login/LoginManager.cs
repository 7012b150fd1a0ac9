using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The way from the title to the game: the version is checked, the player logs in, and goes where they stand. Who starts the
/// program for the first time is led straight into the first battle.
/// </summary>
public sealed class LoginManager : Component
{
    private LoginPanel loginPanel;

    private bool isLoggingIn;

    /// <summary>Nobody has ever got past this screen here.</summary>
    public static bool IsFirstSession => Settings.GetInt(Constant.kFirstSesssion) == 0 && ApplicationManager.LoginKind == LoginType.Guest
        && DataManager.Instance is not { IsFirstBattleAhead: false };

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    private static string LoginKind => ApplicationManager.NameOf(ApplicationManager.LoginKind);

    public void OnButtonLoginClicked() => CallLoginService();

    public void OnShowOptionsLogin() => PopupManager.Instance.CreatePopupLogin(CallLoginService);

    public void OnButtonSupport() => DevUtils.SendSupportEmail();

    public void OnClickButtonPrivacyPolicy() => DevUtils.OpenLink(Makers.Privacy);

    public void OnButtonLanguageClicked() => UILanguageController.Open(restarts: false, code =>
    {
        Languages.Choose(code);
        loginPanel.UpdateLangage(Languages.Current.name);
        ApplicationManager.LogEvent("change_language_home", ("language_code", code));
    });

    /// <summary>Presses while it runs change nothing.</summary>
    public void CallLoginService()
    {
        if (isLoggingIn)
            return;
        isLoggingIn = true;
        StartRoutine(IECallLoginService());
    }

    /// <summary>Goes on with a service that is there and takes this version; else the player decides.</summary>
    /// <param name="isNeeded">Without the service there is only the way out of the program.</param>
    public static void Judge(bool isSuccess, WSError? error, WSCheckVersionResponse? reply, Action again, Action goOn, bool isNeeded = true)
    {
        var popups = PopupManager.Instance;
        var (leave, onLeave) = isNeeded ? (Constant.kQuit, (Action)Quit) : (Constant.kCancel, null);
        if (!isSuccess || !isNeeded && !reply!.forceUpdate && string.IsNullOrEmpty(reply.api))
        {
            popups.CreatePopupDialog(Constant.kError, error?.message ?? Terms.Get("Error/CantFindServer"), Constant.kTryAgain, leave, again, onLeave);
        }
        else if (reply!.forceUpdate)
        {
            popups.Open<PopupUpdate>("popups/update", popup => popup.Init(Terms.Get("Error/HasNewVersion"), reply.link, isNeeded, leave, onLater: onLeave));
        }
        else if (string.IsNullOrEmpty(reply.api))
        {
            popups.CreatePopupMessage(Constant.kError, Terms.Get("Error/CantFindServer"), Constant.kTryAgain, again);
        }
        else
        {
            WebserviceHelper.Instance.Apply(reply);
            goOn();
        }
    }

    protected override void OnStarted()
    {
        if (IsFirstSession)
        {
            CallLoginService();
            return;
        }
        ApplicationManager.LogEventOnce("first_open_Marrowin");
        ApplicationManager.LogEventOnce("first_open_qv", ("version", VersionInfoData.fullVersionCode));
        PressBackKeyController.instance.RegisterCallback("LoginManager_ShowQuit", ApplicationManager.ShowQuit);
        StartRoutine(ShowTitle());
    }

    protected override void OnDestroyed() => PressBackKeyController.instance.RemoveCallback("LoginManager_ShowQuit");

    private IEnumerator ShowTitle()
    {
        loginPanel.PutAway();
        loginPanel.UpdateLangage(Languages.Current.name);
        while (SceneLoader.Instance.isLoading)
            yield return null;
        AudioManager.PlayMusic(DataAudioList.Instance.listAudioInUi.bgmLogin);
        yield return loginPanel.AnimateTitle();
        CheckVersion();
    }

    private void CheckVersion()
    {
        LoadingCanvas.Instance.Show();
        WebserviceHelper.Instance.CheckVersion(VersionInfoData.fullVersionCode, Environment.OSVersion.Platform.ToString(), (isSuccess, error, reply) =>
        {
            LoadingCanvas.Instance.Hide();
            Judge(isSuccess, error, reply, CheckVersion, Enter);
        });
    }

    private void Enter()
    {
        ApplicationManager.OfferNewerCopy(() =>
        {
            if (this.Alive())
                StartRoutine(loginPanel.ShowButtons());
        });
        if (DataManager.Instance is { hasNewVersion: true } or { hasForceUpdate: true })
            ApplicationManager.ShowNotificationUpdate(DataManager.Instance.hasForceUpdate);
    }

    private static void Quit() => World.Current.Get<Display>().QuitWanted = true;

    private IEnumerator IECallLoginService()
    {
        LoadingCanvas.Instance.Show();
        DataManager.BeginIfNobodyPlays();
        (bool IsSuccess, WSError? Error, WSLoginResponse? Reply)? answer = null;
        WebserviceHelper.Instance.Login(LoginKind, GuestManager.accessToken, DeviceInfo.UniqueIdentifier, (isSuccess, error, reply) => answer = (isSuccess, error, reply));
        while (answer == null)
            yield return null;
        LoadingCanvas.Instance.Hide();
        if (!answer.Value.IsSuccess)
        {
            isLoggingIn = false;
            PopupManager.Instance.CreatePopupMessage(Constant.kError, answer.Value.Error?.message ?? Terms.Get("Error/ErrorFromServer"), Constant.kClose);
            ApplicationManager.ClearLoginInfo();
            yield return loginPanel.ShowButtons();
            yield break;
        }
        LoadDataFromServer(answer.Value.Reply);
        Settings.Set(Constant.kLogedIn, 1);
        Settings.Set(Constant.kFirstSesssion, 1);
        // Whoever is led on without a click may be faster than this scene.
        while (SceneLoader.Instance.isLoading)
            yield return null;
        Go();
    }

    private static void LoadDataFromServer(WSLoginResponse? reply)
    {
        var service = WebserviceHelper.Instance;
        (service.qv, service.accessToken) = (reply!.qv, reply.accessToken);
        var save = DataManager.Instance;
        save.timezoneOffset = reply.timezoneOffset;
        // The title may have stood since yesterday, or another game is in force now.
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        Safely.Do(save.playerData.reCaculateStamina);
        Safely.Do(save.missionData.Init);
        Safely.Do(save.achievementData.Init);
        if (ApplicationManager.Account.SignedIn is { AvatarUrl: not "" } account)
            ApplicationManager.TakeAvatar(account.AvatarUrl);
        ApplicationManager.SendPendingLoginReward();
    }

    private static void Go()
    {
        var save = DataManager.Instance;
        string scene = Constant.SCENENAME_MainMenu;
        if (save.IsFirstBattleAhead)
        {
            scene = save.firstSteps == FirstSteps.Introduction ? Constant.SCENENAME_Register : Constant.SCENENAME_GamePlay_Tutorial;
            string language = World.Current.Get<Display>().Language;
            ApplicationManager.LogEvent("sign_up", ("sign_up_method", LoginKind), ("version", VersionInfoData.fullVersionCode),
                ("language_device", language), ("language_game", Terms.Language), ("language_is_same", language == Terms.Language ? 1 : 0));
        }
        else
        {
            // One of the first two battles was broken off.
            if (save is { isInGamePlayTutorial: true, isFlying: true } && !UISetting_Controller.JustChangeLanguage)
            {
                BattleStart.ResumeStory(save.storyModeData.currentMap);
                scene = Constant.SCENENAME_GamePlay;
            }
            ApplicationManager.LogEvent("login", ("sign_up_method", LoginKind));
        }
        // Who has only chosen another language was never away.
        if (UISetting_Controller.JustChangeLanguage)
            save.loginCount--;
        UISetting_Controller.JustChangeLanguage = false;
        SceneLoader.Instance.LoadLevel(scene);
    }
}
