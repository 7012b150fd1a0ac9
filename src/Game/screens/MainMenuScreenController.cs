using System.Collections;
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The home scene: who plays and what the purses hold, the home panel, and the screens that open over it.</summary>
public sealed partial class MainMenuScreenController : PanelController
{
    private const string quitKey = "MainMenuScreenController_ShowQuit";
    private const string backKey = "MainMenuScreenController_GoHome";

    private HomePanelController homePanel;
    private UIStoryMode_Controller storyModeController;
    private UIUpgradeScreen upgradeScreen;

    private Text txtName;
    private Image imgAvatar;
    private Text txtLevel;
    private Slider levelBar;
    private Text txtEnergy;

    /// <summary>Until the next point.</summary>
    private Text txtEnergyCountdown;

    /// <summary>What lies over the home panel.</summary>
    private PanelController screen;

    /// <summary>Null outside the home scene.</summary>
    public static MainMenuScreenController instance => World.Exists ? World.Current.Find<MainMenuScreenController>() : null;

    public NoticeBadgeManager noticeBadgeManager => Object.GetOrAdd<NoticeBadgeManager>();

    /// <summary>Closes what is open and shows another screen. Screens that the game does not have yet leave the player where they are.</summary>
    public void GoToScreen(ScreenID screenId)
    {
        switch (screenId)
        {
            case ScreenID.Home:
                GoHome();
                break;
            case ScreenID.StoryMode:
                Open(storyModeController);
                break;
            case ScreenID.PombrelDetail or ScreenID.PetList:
                upgradeScreen.currentTab = screenId == ScreenID.PetList ? UIUpgradeScreen.Tab.Drones : UIUpgradeScreen.Tab.Ship;
                Open(upgradeScreen);
                break;
            case ScreenID.Settings:
                PopupManager.Instance.Open<UISetting_Controller>("popups/settings", settings => settings.StartShow());
                break;
        }
    }

    /// <summary>Opens the hangar with this ship.</summary>
    public void GoToMountDetail(MountDetail ship)
    {
        upgradeScreen.forceOpenMountDetail = ship;
        GoToScreen(ScreenID.PombrelDetail);
    }

    public void GoHome()
    {
        if (screen == null)
            return;
        screen = null;
        PressBackKeyController.instance.RemoveCallback(backKey);
        homePanel.Object.Active = true;
        upgradeScreen.ForgetNewDrones();
        DismissPanel(animated: true);
    }

    /// <summary>Shows the balances as they are now, everywhere.</summary>
    public void UpdateCashValue()
    {
        var player = DataManager.Instance.playerData;
        txtName.Content = player.hasCreatedAccount ? player.name : Terms.Get("UI/NewPilot");
        if (GameInformation.instance.PlayerAvatarSO.Avatars.Find(avatar => avatar.Id == player.CurrentSelectingAvatar) is { } avatar)
            imgAvatar.Picture = avatar.Sprite;
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), player.level);
        levelBar.SetSilently(player.exp / MathF.Max(GameInformation.instance.GetExpForLevel(player.level), 1));
        ShowStamina();
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
    }

    public void CalculateNotificationBadge() => homePanel.CalculateNotificationBadge();

    public override void PanelWillAppear()
    {
        UpdateCashValue();
        base.PanelWillAppear();
    }

    protected override void OnCreated()
    {
        World.Set(this);
        DataManager.BeginIfNobodyPlays();
    }

    protected override void OnStarted()
    {
        AudioManager.PlayMusic(DataAudioList.Instance.listAudioInUi.bgmHome);
        PressBackKeyController.instance.RegisterCallback(quitKey, ShowQuit);
        ApplicationManager.StartSeasons();
        PanelWillAppear();
        PanelDidAppear();
        StartRoutine(CountDownEnergyGainTime());
        StartRoutine(TellNews());
    }

    protected override void OnDestroyed()
    {
        if (World.Find<MainMenuScreenController>() == this)
            World.Remove<MainMenuScreenController>();
    }

    private void Open(PanelController next)
    {
        if (screen == next)
            return;
        // What it shows is made before it is told to appear.
        next.Object.Active = true;
        PresentPanel(next, animated: true, () => homePanel.Object.Active = screen == null);
        if (screen != null)
            screen.Object.Active = false;
        screen = next;
        PressBackKeyController.instance.RegisterCallback(backKey, GoHome);
    }

    private void ShowQuit() => PopupManager.Instance.CreatePopupDialog(
        Constant.kNotice, Constant.kQuitGameWarning, "", "", onSubmit: () => World.Get<Display>().QuitWanted = true).SetEnableBackKey(true);

    private IEnumerator CountDownEnergyGainTime()
    {
        while (true)
        {
            DataManager.Instance.playerData.reCaculateStamina();
            ShowStamina();
            yield return Wait.Seconds(1);
        }
    }

    private void ShowStamina()
    {
        var player = DataManager.Instance.playerData;
        int stamina = player.staminaInfo.stamina;
        txtEnergy.Content = string.Create(CultureInfo.InvariantCulture, $"{stamina}/{player.maxStamina}");
        txtEnergyCountdown.Content = stamina < player.maxStamina ? CDTimeView.TextOf(player.TimeUntilStamina(stamina + 1), numberOnly: true, notShowHour: true) : "";
    }
}
