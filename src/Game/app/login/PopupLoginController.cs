using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Binds the game to an account, or lets it go again.</summary>
public partial class PopupLoginController
{
    private Text txtWords;
    private TextField fieldName;
    private Button btnSignIn, btnSignOut, btnFetch;

    /// <summary>What signing in brings, as long as there is something.</summary>
    private SceneObject reward;

    private SceneObject prizes;
    private Template prizePrefab;
    private readonly List<RewardCellController_v2> cells = [];

    public override void StartShow()
    {
        var player = ApplicationManager.Account.SignedIn;
        // A new game beside the account's old one is not bound to it yet.
        bool isGuest = player == null || DataManager.Instance.playerData.isGuest;
        txtWords.Content = isGuest ? Terms.Get("LoginIntroRegister/WhySignIn") : FBUtils.SafeStringFormat(Terms.Get("LoginIntroRegister/SignedInAs"), player!.Name);
        fieldName.SetSilently(player?.Name ?? DataManager.Instance.playerData.name);
        fieldName.Object.Active = isGuest && ApplicationManager.Account is DeviceAccount;
        var gifts = isGuest ? ApplicationManager.GiftForSigningIn : [];
        reward.Active = gifts.Count > 0;
        RewardCellController_v2.ShowAll(gifts, cells, prizePrefab, prizes);
        btnSignIn.Object.Active = isGuest;
        btnSignOut.Object.Active = !isGuest;
        btnFetch.Object.Active = !WebserviceHelper.Instance.IsLocal;
        TakeBackKey("PopupLoginController_Close", Close);
        Show();
    }

    public void SignIn()
    {
        string name = fieldName.Content.Trim();
        if (fieldName.Object.Active && name == "")
        {
            PopupManager.Instance.CreateToast(Terms.Get("LoginIntroRegister/Input your name"));
            return;
        }
        int life = Object.LifeNumber;
        ApplicationManager.SignIn(name, player => ApplicationManager.Link(player, isLinked =>
        {
            if (!isLinked)
                return;
            PopupManager.Instance.CreateToast(FBUtils.SafeStringFormat(Terms.Get("LoginIntroRegister/SignedInAs"), player.Name));
            if (Object.LifeNumber != life)
                return;
            onSuccess?.Invoke();
            Close();
        }), ShowFailure);
    }

    public void SignOut()
    {
        ApplicationManager.QuickLogoutSocial();
        Close();
    }

    /// <summary>Only a service far away can keep another game.</summary>
    public void FetchGame() => PopupManager.Instance.CreatePopupDialog(
        Constant.kNotice, Terms.Get("LoginIntroRegister/FetchGameQuestion"), Terms.Get("LoginIntroRegister/FetchGame"), Constant.kCancel,
        () => new ImportDataFromServerController(ApplicationManager.BackToSceneLogin).LoginAndMerge());

    /// <param name="reason">The service's own words; null when the player broke it off.</param>
    public static void ShowFailure(string? reason)
    {
        if (reason == null)
            return;
        string why = reason == "" ? Terms.Get("LoginIntroRegister/Login Failed DefaultError") : FBUtils.SafeStringFormat(Terms.Get("LoginIntroRegister/Reason:"), reason);
        PopupManager.Instance.CreatePopupMessage(
            Terms.Get("LoginIntroRegister/Login Failed"), FBUtils.SafeStringFormat(Terms.Get("LoginIntroRegister/Login Failed Description"), ApplicationManager.Account.Kind, why), Constant.kOk);
    }
}
