using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// Who plays: a guest, or somebody with an account that keeps copies of the game.
public partial class ApplicationManager
{
    /// <summary>1 while the player has to choose between two games.</summary>
    private const string ResolvingKey = "RESOLVING_EXISTS_CLOUD_SAVE";

    /// <summary>The player's name before the account's took its place.</summary>
    private const string OldNameKey = "OLD_USER_NAME";

    /// <summary>Seconds of real time that a service may take.</summary>
    private const float PatienceForSignIn = 20;

    /// <summary>Seconds of real time that the login waits for the cloud. The next start asks again.</summary>
    private const float PatienceForCopy = 3;

    /// <summary>The reward of a social sign-in, until the game that it belongs to has begun.</summary>
    private const string PendingRewardsKey = "PENDING_LOGIN_REWARDS";

    private const int LoginRewardDiamonds = 50;

    private static readonly ResourceLogParams loginRewardLog = new("login-facebook", "null", "claim-reward", "null");

    public static IIdentityProvider Account => World.Current.Find<IIdentityProvider>() ?? World.Current.Get<DeviceAccount>();

    public static LoginType LoginKind => (LoginType)Settings.GetInt(Constant.kLoginType);

    /// <summary>As the service and the events name it.</summary>
    public static string NameOf(LoginType kind) => kind switch
    {
        LoginType.Guest => "guest",
        LoginType.Facebook => "fb",
        LoginType.GooglePlay => "googleplay",
        _ => "gamecenter",
    };

    /// <summary>Comes with the player's first account. Nothing once he has had it.</summary>
    public static List<WSRewardData> GiftForSigningIn
    {
        get
        {
            var player = DataManager.Instance.playerData;
            if (Account.Kind == LoginType.Facebook)
                return player.isClaimedFBLoginReward ? [] : GameInformation.instance.FBLoginRewardConfig.ListRewards;
            return player.totalLoginTime == 0 ? [new(new StackableItemData(ItemInfo.ItemID.diamond, LoginRewardDiamonds))] : [];
        }
    }

    private static SettingsStore Settings => World.Current.Get<SettingsStore>();

    /// <summary>Answers once, also when the service never does.</summary>
    /// <param name="onFailed">With the service's own words; null when the player broke it off.</param>
    public static void SignIn(string name, Action<Identity> onSuccess, Action<string?> onFailed)
    {
        LogEvent($"link_{NameOf(Account.Kind)}_start");
        World.Current.Routines.Start(WaitForSignIn(Account.SignIn(name), onSuccess, onFailed));
    }

    /// <summary>
    /// Binds the running game to an account. When the account has a copy of another game, the player chooses; the other one
    /// is kept.
    /// </summary>
    /// <param name="finished">Told whether it is bound and the same game goes on.</param>
    public static void Link(Identity player, Action<bool> finished) => DownloadFromFirebaseStorageWithStream(player.Id, (code, copy) =>
    {
        if (code is not (0 or CloudCopy.NotFound))
        {
            finished(false);
            return;
        }
        NoteCopy(copy);
        if (copy == null || !IsOfAnotherGame(copy))
        {
            Stay();
            return;
        }
        Settings.Set(ResolvingKey, 1);
        LetChoose(copy, isCopy =>
        {
            Settings.Set(ResolvingKey, 0);
            if (isCopy)
            {
                GoOnWith(copy, () =>
                {
                    Bind(player, isLeaving: true);
                    BackToSceneLogin();
                });
                return;
            }
            Stay();
        });

        void Stay()
        {
            Bind(player, isLeaving: false);
            finished(true);
        }
    });

    /// <summary>Another device may have played on since the last time. Then the player chooses; the other game is kept.</summary>
    public static void OfferNewerCopy(Action finished)
    {
        bool isTooLate = false;
        var patience = Tween.Call(PatienceForCopy, () =>
        {
            isTooLate = true;
            finished();
        }).InRealTime();
        FindNewerCopy(copy =>
        {
            if (isTooLate)
                return;
            patience.Kill();
            if (copy == null)
            {
                finished();
                return;
            }
            LetChoose(copy, isCopy =>
            {
                if (isCopy)
                    GoOnWith(copy, finished);
                else
                    finished();
            });
        });
    }

    /// <summary>
    /// Puts a copy in force, with what the features keep beside it. The game before it stays in the folder. What the cloud
    /// does not hand over stays as it is here, and the player is told.
    /// </summary>
    public static void GoOnWith(DataManager copy, Action finished)
    {
        string account = copy.playerData.userId;
        DataManager.GoOnWith(copy);
        copy.lastSaveTime = copy.lastDateOnline;
        Settle(copy);
        // It is the other game's.
        Settings.Delete(OldNameKey);
        ApplySettings();
        StorageHelper.Instance.DownloadDataFromCloud(account, isWhole =>
        {
            DateTimeHelper.Instance.LoadTimeFromAccount(copy.lastDateOnline);
            DataManager.Save(saveInBackground: true, forceSave: true);
            if (isWhole || PopupManager.Instance.CreatePopupMessage(Constant.kNotice, Terms.Get("Setting/CopyNotWhole"), Constant.kOk, finished) == null)
                finished();
        });
    }

    private static void LetChoose(DataManager copy, Action<bool> chosen)
    {
        if (PopupManager.Instance.Open<PopupExistsSave>("popups/two-games", popup => popup.Init(DataManager.Instance, copy, Take)) == null)
            chosen(false);

        void Take(bool isCopy)
        {
            if (!isCopy)
            {
                // The next copy takes its place.
                DataManager.KeepAside(copy);
                Settle(copy);
            }
            chosen(isCopy);
        }
    }

    /// <summary>The support has repaired the player's copy and sent a mail that says so.</summary>
    /// <param name="declined">The player keeps the game as it is, and the letters are gone.</param>
    public static void RestoreUserAccount(Action? declined = null)
    {
        string account = DataManager.Instance.playerData.userId;
        CheckInternetGameAction(isOnline =>
        {
            if (isOnline)
                DownloadFromFirebaseStorageWithStream(account, (_, copy) => OfferRepair(copy, declined));
        }, CloudStorageHelper.IsOutside ? CHECK_INTERNET_SOURCE.NONE : CHECK_INTERNET_SOURCE.STORY_MODE, showLoading: true);
    }

    private static void OfferRepair(DataManager? copy, Action? declined)
    {
        if (copy == null)
            return;
        PopupManager.Instance.CreatePopupDialogNoX(
            Terms.Get("UI/WeFixedYourAcc_des"), FBUtils.SafeStringFormat(Terms.Get("UI/WeFixedYourAcc_des_popup"), copy.playerData.level), Terms.Get("UI/Repair"), Constant.kNo,
            () => GoOnWith(copy, BackToSceneLogin),
            () =>
            {
                var box = DataManager.Instance.mailBoxData;
                box.listMails.FindAll(mail => mail.kind == MailDetail.MailType.ServerRestoreAccount).ForEach(box.RemoveMail);
                declined?.Invoke();
                DataManager.Save(saveInBackground: true, forceSave: false);
            });
    }

    /// <summary>The game goes on as a guest's, under its own name.</summary>
    public static void QuickLogoutSocial()
    {
        Account.SignOut();
        if (DataManager.Instance?.playerData is { } player)
        {
            // A name that the player has chosen since is theirs.
            if (player.changeNameCount == 0 && Settings.GetText(OldNameKey) is { Length: > 0 } name)
                player.PlayerName = name;
            (player.avatarUrl, player.socialId) = ("", "");
            DataManager.Instance.lastSaveTime = default;
            enableSave = true;
        }
        Settings.Set(ResolvingKey, 0);
        Settings.Delete(OldNameKey);
        Settings.Set(Constant.kLogedIn, 0);
        Settings.Set(Constant.kLoginType, (int)LoginType.Guest);
    }

    /// <summary>After a login that the service refused.</summary>
    public static void ClearLoginInfo()
    {
        Account.SignOut();
        Settings.Set(Constant.kLogedIn, 0);
        Settings.Set(Constant.kLoginType, (int)LoginType.Guest);
        WebserviceHelper.Instance.accessToken = WebserviceHelper.Instance.qv = null;
        GuestManager.accessToken = GuestManager.accessTokenDefault;
        if (DataManager.Instance is not { } save)
            return;
        save.leaderboardDataV2 = new();
        save.glimmerdexData.ResetMyGlimmerDex();
    }

    /// <summary>What a social network's player gets for signing in, once.</summary>
    /// <param name="callback">Told whether there was anything to get.</param>
    /// <param name="pendingReward">Puts it aside for <see cref="SendPendingLoginReward"/>, because the screen is about to change.</param>
    public static void HandleLoginFBSuccess(Action<bool>? callback, bool pendingReward)
    {
        var player = DataManager.Instance.playerData;
        var rewards = GameInformation.instance.FBLoginRewardConfig.ListRewards;
        if (rewards.Count == 0 || player.isClaimedFBLoginReward)
        {
            callback?.Invoke(false);
        }
        else if (pendingReward)
        {
            Settings.Set(PendingRewardsKey, GameJson.Write(rewards));
            callback?.Invoke(true);
        }
        else
        {
            // Whoever ends the program while the reward is shown has it already.
            player.isClaimedFBLoginReward = true;
            ClaimRewardHelper.Instance.StartClaimAndShowUi(rewards, () => callback?.Invoke(true), loginRewardLog);
        }
    }

    /// <summary>A reward that was put aside comes by mail.</summary>
    public static void SendPendingLoginReward()
    {
        string pending = Settings.GetText(PendingRewardsKey);
        if (pending == "")
            return;
        var player = DataManager.Instance.playerData;
        if (!player.isClaimedFBLoginReward && GameJson.TryRead(pending, PendingRewardsKey, out List<WSRewardData>? rewards))
        {
            player.isClaimedFBLoginReward = true;
            SendLoginReward(rewards);
            // On disk before it is forgotten here.
            DataManager.Save(saveInBackground: false, forceSave: true);
        }
        Settings.Delete(PendingRewardsKey);
    }

    /// <summary>
    /// A choice that was broken off by the end of the program counts as not made, and a player who had signed out is a guest, also when
    /// the save did not hear of it. Needs the save.
    /// </summary>
    private static void EndUnfinishedChoice()
    {
        if (Settings.GetInt(ResolvingKey) != 0 || Account.SignedIn == null && !DataManager.Instance.playerData.isGuest)
            QuickLogoutSocial();
    }

    /// <summary>The first portrait of an account is also the one that others see, until the player chooses.</summary>
    public static void TakeAvatar(string address)
    {
        var player = DataManager.Instance.playerData;
        player.avatarUrl = address;
        if (address == "" || player.DoneFirstTimeSyncSocialAvatar)
            return;
        player.CurrentSelectingAvatar = address;
        player.DoneFirstTimeSyncSocialAvatar = true;
    }

    private static void Bind(Identity account, bool isLeaving)
    {
        var player = DataManager.Instance.playerData;
        LogEvent($"link_{NameOf(Account.Kind)}");
        Settings.Set(Constant.kLoginType, (int)Account.Kind);
        player.socialId = account.Id;
        TakeAvatar(account.AvatarUrl);
        if (player.changeNameCount == 0 && player.hasCreatedAccount && account.Name != player.name && PlayerData.MayBeCalled(account.Name))
        {
            Settings.Set(OldNameKey, player.name);
            player.PlayerName = account.Name;
        }
        WebserviceHelper.Instance.UpdateSocialIdOffline(DeviceInfo.UniqueIdentifier, account.Id, null);
        if (Account.Kind == LoginType.Facebook)
            HandleLoginFBSuccess(null, isLeaving);
        else if (GiftForSigningIn is { Count: > 0 } gift)
            SendLoginReward(gift);
        player.totalLoginTime++;
        MainMenuScreenController.instance?.UpdateCashValue();
        DataManager.Save(saveInBackground: true, forceSave: true);
    }

    private static void SendLoginReward(List<WSRewardData>? rewards) =>
        DataManager.Instance.mailBoxData.CreateAndAddNewMail("localize:LoginIntroRegister/FirstLoginReward", MailDetail.MailType.Event, rewards, GameConstant.expireMailTime);

    private static IEnumerator WaitForSignIn(Task<Identity?> answer, Action<Identity> onSuccess, Action<string?> onFailed)
    {
        var wait = new ServiceCall();
        LoadingCanvas.Instance.ShowFor(() => wait);
        // The service may cover the game, and half a change of players must not be saved.
        DataManager.SuspendSaving(answer);
        double end = Time.RealNow + PatienceForSignIn;
        while (!answer.IsCompleted && !wait.IsDone && Time.RealNow < end)
            yield return null;
        DataManager.ResumeSaving(answer);
        LoadingCanvas.Instance.Hide();
        if (answer is { IsCompletedSuccessfully: true, Result: { } player })
            onSuccess(player);
        else if (answer.IsCompletedSuccessfully || wait.IsDone)
            onFailed(null);
        else
            onFailed(answer.Exception?.InnerException?.Message ?? "");
    }
}
