using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Volumes, steering, the picture and the account. Every change counts at once.</summary>
public sealed class UISetting_Controller : IPopupController
{
    /// <summary>Between two copies.</summary>
    private static readonly TimeSpan copyPause = TimeSpan.FromDays(1);

    /// <summary>Of a long path only the end is shown, which tells the most.</summary>
    private const int PathLetters = 26;

    private TabPages tabs;
    private Slider sliderMusicVolume;
    private Slider sliderSfxVolume;
    private Slider sliderTouchSensitivity;

    /// <summary>The places in the order of <see cref="PositionOfButtonSkillInGame"/>.</summary>
    private List<Toggle> skillPlaces = [];

    private Image iconMusic, iconSound;
    private Toggle toggleLowFPS;
    private Toggle toggleHighFPS;
    private Button btnLanguage;
    private Text txtLanguageLetter;
    private Toggle toggleFullScreen;
    private Toggle toggleDate;
    private PlayerPortrait portrait;
    private Text txtName;
    private Text txtLevel;
    private Button btnRename;
    private Text txtCopyState;
    private Button btnSaveGame;
    private CDTimeView timeToNextCopy;
    private Text txtFolder;
    private Button btnDelete;

    /// <summary>The way to the support, and what moves up without it.</summary>
    private RectFrame letter;
    private List<RectFrame> belowLetter = [];

    /// <summary>Groups and pages about the game, in the order of <see cref="ENUM_COMMUNITY"/>.</summary>
    private List<Button> channels = [];

    /// <summary>Whoever comes back to the title from here goes home, not into the battle that was broken off.</summary>
    public static bool JustChangeLanguage
    {
        get => World.Current.Get<LanguageChange>().IsUnderWay;
        set => World.Current.Get<LanguageChange>().IsUnderWay = value;
    }

    public override void StartShow()
    {
        var save = DataManager.Instance;
        sliderMusicVolume.SetSilently(AudioManager.instance.musicVolume);
        sliderSfxVolume.SetSilently(AudioManager.instance.soundVolume);
        sliderTouchSensitivity.SetSilently(save.sensitivity);
        ShowVolume();
        for (int i = 0; i < skillPlaces.Count; i++)
            skillPlaces[i].SetSilently(i == (int)save.positionOfButtonSkillInGame);
        toggleLowFPS.SetSilently(!save.isHighFPS);
        toggleHighFPS.SetSilently(save.isHighFPS);
        toggleDate.SetSilently(DateTimeHelper.Instance.MayAskWeb);
        btnDelete.Caption = $"{Markup.Icon("trash")} {Terms.Get("Setting/DeleteAccount")}";
        btnLanguage.Caption = Languages.Current.name;
        txtLanguageLetter.Content = Languages.Current.letter;
        ShowTab(0);
        TakeBackKey("UISetting_Controller_Close", Close);
        Show();
    }

    public void OnChangeMusicValue(float value)
    {
        AudioManager.instance.musicVolume = value;
        ShowVolume();
        ApplicationManager.enableSave = true;
    }

    public void OnChangeSoundValue(float value)
    {
        AudioManager.instance.soundVolume = value;
        ShowVolume();
        ApplicationManager.enableSave = true;
    }

    /// <summary>What is silent is struck out.</summary>
    private void ShowVolume()
    {
        iconMusic.Picture = Assets.Load<Picture>(AudioManager.instance.musicVolume > 0 ? "ui/icons/music" : "ui/icons/music-off");
        iconSound.Picture = Assets.Load<Picture>(AudioManager.instance.soundVolume > 0 ? "ui/icons/sound" : "ui/icons/sound-off");
    }

    public void OnChangeSensitivityValue(float value)
    {
        DataManager.Instance.sensitivity = value;
        ApplicationManager.enableSave = true;
    }

    public void OnChangeHighFPS(bool isOn)
    {
        DataManager.Instance.isHighFPS = isOn;
        ApplicationManager.ApplyFrameRate();
        ApplicationManager.enableSave = true;
    }

    /// <summary>Every screen is built anew behind the title.</summary>
    public void OnButtonLanguageClicked() => UILanguageController.Open(restarts: true, code =>
    {
        Languages.Choose(code);
        JustChangeLanguage = true;
        ApplicationManager.BackToSceneLogin();
    });

    public void OnChangeFullScreen(bool isOn) => World.Get<Display>().FullScreen = isOn;

    public void OnChangeDate(bool isOn) => DateTimeHelper.Instance.MayAskWeb = isOn;

    public void OnButtonAvatarClicked() => PopupManager.Instance.CreatePopupChangeAvatar(() => ShowPlayer());

    public void OnButtonRenameClicked() => PopupManager.Instance.CreatePopupChangeName();

    /// <summary>A guest signs in first: copies lie under an account.</summary>
    public void OnButtonBackUpClicked()
    {
        if (DataManager.Instance.playerData.isGuest)
            PopupManager.Instance.CreatePopupLogin(BackUp);
        else
            BackUp();
    }

    public void OnButtonFolderClicked() => PopupManager.Instance.Open<PopupCopyFolder>("popups/copy-folder", popup =>
    {
        popup.onClose = RefreshSaveGame;
        popup.StartShow();
    });

    public void OnButtonSupportClicked() => PopupManager.Instance.CreatePopupMailSupport(null, null);

    public void OnButtonDeleteAccountClicked() => PopupManager.Instance.Open<PopupDeleteAccount>("popups/delete-account", popup => popup.Init(DeleteAccount));

    private static void DeleteAccount()
    {
        LoadingCanvas.Instance.Show();
        WebserviceHelper.Instance.DeleteAccount((isSuccess, error, _) =>
        {
            LoadingCanvas.Instance.Hide();
            if (isSuccess)
                ApplicationManager.BackToSceneLogin();
            else
                PopupManager.Instance.CreatePopupError(error);
        });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        letter.Object.Active = Makers.TakeLetters;
        if (!letter.Object.Active)
            belowLetter.ForEach(part => part.Y += letter.Height);
        for (int i = 0; i < channels.Count; i++)
        {
            var channel = ENUM_COMMUNITY.GROUP + i;
            channels[i].Object.Active = Makers.PageOf(channel) != "";
            channels[i].Click = () => Visit(channel);
        }
        ShowChannels();
        tabs.Chosen = ShowTab;
        for (int i = 0; i < skillPlaces.Count; i++)
        {
            var place = (PositionOfButtonSkillInGame)i;
            skillPlaces[i].Changed = isOn =>
            {
                if (isOn)
                    MoveSkillButton(place);
            };
        }
    }

    protected override void OnEnabled() => EventSystemServiceStatic.AddListener(this, GameConstant.OnChangedPlayerAvatar, ShowPlayer);

    protected override void OnDisabled() => EventSystemServiceStatic.RemoveListener(this, GameConstant.OnChangedPlayerAvatar, ShowPlayer);

    /// <summary>The window can change its mind as well.</summary>
    protected override void OnFrame() => toggleFullScreen.SetSilently(World.Get<Display>().FullScreen);

    /// <summary>It fills the screen: there is nothing beside it.</summary>
    protected override void OnTapOutside()
    {
    }

    private static void MoveSkillButton(PositionOfButtonSkillInGame place)
    {
        DataManager.Instance.positionOfButtonSkillInGame = place;
        GameSetting.FireOnChangePositionButtonSkill();
        ApplicationManager.enableSave = true;
    }

    /// <summary>The first visit brings a gift.</summary>
    private void Visit(ENUM_COMMUNITY channel)
    {
        if (DevUtils.OpenLink(Makers.PageOf(channel)) && CommunityProgress.Gift(channel) is { IsOpen: true } gift)
            Purchase.Start(gift, _ => ShowChannels());
    }

    private void ShowChannels()
    {
        if (!this.Alive())
            return;
        for (int i = 0; i < channels.Count; i++)
        {
            var channel = ENUM_COMMUNITY.GROUP + i;
            var gift = CommunityProgress.Gift(channel);
            string name = Terms.Get($"Setting/Community_{channel}");
            channels[i].Caption = gift.IsOpen ? $"{name} {Markup.Amount(gift.Goods[0].item.infoId, gift.Goods[0].item.quantity)}" : name;
        }
    }

    private void ShowTab(int tab)
    {
        tabs.Show(tab);
        ShowPlayer();
        RefreshSaveGame();
    }

    private void ShowPlayer(params object[] args)
    {
        if (!this.Alive())
            return;
        var player = DataManager.Instance.playerData;
        int price = GameInformation.instance.GetChangeNamePrice(player.changeNameCount);
        portrait.Show();
        txtName.Content = player.hasCreatedAccount ? player.name : Terms.Get("UI/NewPilot");
        txtLevel.Content = FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), player.level);
        if (player.vipData.vipLevel > 0)
            txtLevel.Content += $" · {FBUtils.SafeStringFormat(Terms.Get("Mail/VipDaily_Title"), player.vipData.vipLevel)}";
        btnRename.Caption = $"{Terms.Get("UI/Rename")} {UIChangeNameController.Worded(price)}";
    }

    /// <summary>However it goes, the game knows more of its copy then.</summary>
    private void BackUp()
    {
        World.Routines.Start(Copy());

        IEnumerator Copy()
        {
            yield return ApplicationManager.UploadToFirebaseStorage(null);
            RefreshSaveGame();
        }
    }

    /// <summary>One copy a day; until the next one the button counts down.</summary>
    private void RefreshSaveGame()
    {
        if (!this.Alive())
            return;
        var made = DataManager.Instance.lastSaveTime;
        txtCopyState.Content = made == default ? Terms.Get("Setting/NoCopyYet") : FBUtils.MomentText(made);
        string folder = CloudFolder.Chosen;
        txtFolder.Content = folder.Length <= PathLetters ? folder : $"…{folder[^(PathLetters - 1)..]}";
        timeToNextCopy.Stop();
        if (made == default || DateTimeHelper.Instance.GetTimeNow() - made >= copyPause)
        {
            AllowCopy();
            return;
        }
        btnSaveGame.Interactable = false;
        timeToNextCopy.Load(made + copyPause, AllowCopy);
        timeToNextCopy.Play();
    }

    private void AllowCopy()
    {
        btnSaveGame.Interactable = true;
        btnSaveGame.Caption = Terms.Get("Setting/BackUp");
    }
}

internal sealed class LanguageChange
{
    public bool IsUnderWay;
}
