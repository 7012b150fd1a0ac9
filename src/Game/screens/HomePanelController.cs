using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The squad on display, the next flight, and the ways to everything else.</summary>
public partial class HomePanelController : PanelController
{
    private FormationUiLoader formationUiLoader;
    private Text txtShipName;

    private Text txtStage;
    private Text txtStageName;
    private Text txtChapterName;
    private List<UIStarItem> stars = [];
    private Button btnBattle;

    // Of the footer.
    private Toggle tabHome;
    private RectFrame tabShip;
    private RectFrame tabStory;

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    /// <summary>The map that the gold button starts.</summary>
    private static int NextMap => DataManager.Instance.storyModeData.MapToPlay;

    public void OnButtonBattleClicked() => BattleStart.Story(NextMap);

    public void OnButtonStoryModeClicked() => Menu.GoToScreen(ScreenID.StoryMode);

    public void OnButtonPombrelsClicked() => Menu.GoToScreen(ScreenID.PombrelDetail);

    public void OnButtonPetsClicked() => Menu.GoToScreen(ScreenID.PetList);

    public void OnButtonSettingsClicked() => Menu.GoToScreen(ScreenID.Settings);

    public void OnButtonAvatarClicked() => PopupManager.Instance.CreatePopupChangeAvatar();

    public void OnButtonGoldClicked() => SayWhereFrom(ScreenID.ShopGold, "UI/Gold", Terms.Get("UI/GoldComes"));

    public void OnButtonDiamondClicked() => SayWhereFrom(ScreenID.ShopDiamond, "UI/Diamond", Terms.Get("UI/DiamondComes"));

    public void OnButtonStaminaClicked()
    {
        var player = DataManager.Instance.playerData;
        player.reCaculateStamina();
        PopupManager.Instance.CreatePopupMessage(Terms.Get("UI/Wing"), player.staminaInfo.stamina >= player.maxStamina
            ? Terms.Get("UI/FuelFull")
            : FBUtils.SafeStringFormat(Terms.Get("UI/FuelComes"), CDTimeView.TextOf(player.TimeUntilStamina(player.maxStamina))));
    }

    public void OnTabShip(bool isOn)
    {
        if (isOn)
            OnButtonPombrelsClicked();
    }

    public void OnTabStory(bool isOn)
    {
        if (isOn)
            OnButtonStoryModeClicked();
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        // The end of a battle sets it, so that its result can tell of the new power.
        CalculateDps.ignoreCheckUpdate = false;
        InitTeamInfo();
        ShowNextFlight();
        CalculateNotificationBadge();
        CheckStatusShipManager();
        tabHome.On = true;
    }

    public void InitTeamInfo()
    {
        formationUiLoader.Load();
        txtShipName.Content = DataManager.Instance.mountData.currentMountDetail.myInfo.mountName;
    }

    /// <summary>Green where something can be improved, red where something waits.</summary>
    public void CalculateNotificationBadge()
    {
        var save = DataManager.Instance;
        var badges = Menu.noticeBadgeManager;
        badges.HideAllBadgeOnPanel(tabShip);
        badges.HideAllBadgeOnPanel(tabStory);
        if (HangarNotice() is not NoticeBadgeType.None and var notice)
            badges.ShowBadgeOnPanel(tabShip, notice);
        if (save.storyModeData.ListChapterRewardUnlockData.Exists(chapter => chapter.CountUnlocked() > 0))
            badges.ShowBadgeOnPanel(tabStory, NoticeBadgeType.Red);
    }

    /// <summary>What the hangar has for the player, if anything.</summary>
    public static NoticeBadgeType HangarNotice()
    {
        var save = DataManager.Instance;
        if (save.petData.HasAnyNewPet() || save.mountData.listMountDetail.Exists(other => other.CanSummonV2()))
            return NoticeBadgeType.Red;
        var ship = save.mountData.currentMountDetail;
        return ship.CanFeedToUpLevel() && ship.HasEnoughShardToUpgrade() || ship.CanFeedToEvolve() ? NoticeBadgeType.Green : NoticeBadgeType.None;
    }

    /// <summary>The shop, when there is one.</summary>
    private static void SayWhereFrom(ScreenID shop, string name, string about)
    {
        if (MainMenuScreenController.HasScreen(shop))
            Menu.GoToScreen(shop);
        else
            PopupManager.Instance.CreatePopupMessage(Terms.Get(name), about);
    }

    private void ShowNextFlight()
    {
        var story = DataManager.Instance.storyModeData;
        int map = NextMap, cost = story.MapInfoAt(map).staminaCost;
        txtStage.Content = FBUtils.StageLabel(map);
        txtStageName.Content = MapStoryModeInfo.NameOf(map);
        txtChapterName.Content = GateText(story) ?? GameInformation.instance.mapStoryModeInfo.listStageInfo[story.GetStageIndexByMapIndex(map)].myName;
        int earned = story.GetTotalStarAtIndexMap(map);
        for (int i = 0; i < stars.Count; i++)
            stars[i].SetActive(i < earned);
        btnBattle.Caption = Markup.Priced(Terms.Get("UI/Battle"), $"{Markup.Icon("stamina")} {cost}");
    }

    /// <summary>While a chapter waits for stars: how many of them are there.</summary>
    private static string GateText(StoryModeData story) => story.HasClearedAllMapInStage()
        ? FBUtils.SafeStringFormat(Terms.Get("Story/StarsToNext"), story.GetTotalStars(), story.GetStarRequiredToUnlockStage(story.currentStage))
        : null;
}
