using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What a battle brought, and where to go from here. Everything of the battle is the player's before it is shown. Each kind
/// of battle has a template of its own (<see cref="BattleMode.ResultScreen"/>) that holds what it shows of the parts below.
/// </summary>
public abstract class IGameOverUIController : HudPart, ILooksAgain
{
    private const float PauseOfParts = 0.25f;
    private const string BackKey = "IGameOverUIController_GoHome";

    public SceneObject backdropOfVictory;
    public SceneObject backdropOfDefeat;
    public Text txtTitle;
    public Text txtPlace;
    public Image imgShip;
    public RectFrame card;
    public PanelPetResult panelPetResult;
    public PanelItemCollectedController panelReward;
    public Button btnMain;
    public Button btnSecond;

    /// <summary>Home, always in the same place.</summary>
    public Button btnHome;

    /// <summary>The screen where such battles are chosen.</summary>
    public Button btnPlace;

    private static readonly TextStyle titleOfDefeat = TextStyles.Banner with
    {
        Color = Color.Parse("#E6E0FF"),
        OutlineColor = Color.Parse("#4A3A9C"),
        ShadowColor = Color.Parse("#171A3E"),
    };

    /// <summary>Middle and width of the golden button.</summary>
    private (float X, float Width) besideSecond, alone;

    private string? sceneChosen;
    private bool didOfferChest;

    /// <summary>Pays for the battle that was fought once more.</summary>
    private Func<bool>? playAgain;

    /// <summary>The player has not chosen yet.</summary>
    public bool IsAsking { get; private set; }

    /// <summary>What that costs.</summary>
    protected virtual int StaminaAgain { get; private set; }

    protected GamePlayManager Battle { get; private set; }

    protected CollectionInfo Tally => Battle.collectionInfo;

    /// <summary>A battle that went well, in its light.</summary>
    protected virtual bool IsGood => Battle.isWin;

    protected virtual string Title => Terms.Get(Battle.isWin ? "Battle/Victory" : Battle.didQuitByUser ? "Battle/TurnedBack" : "Battle/Defeat");

    protected virtual string Place => Battle.Promise.Place;

    /// <summary>Before the result is written, which moves the player on.</summary>
    public virtual void Remember() => (playAgain, StaminaAgain) = (BattleMode.Current.PlayAgain(), BattleMode.Current.Stamina);

    /// <summary>Waits for the player's choice and hands on the scene to go to.</summary>
    public IEnumerator Ask(GamePlayManager battle, Action<string> choose)
    {
        (Battle, sceneChosen, didOfferChest) = (battle, null, false);
        if (!IsAdvertLast && HasAdvert(null))
        {
            bool isOver = false;
            ShowAdvert(null, () => isOver = true);
            while (!isOver)
                yield return null;
        }
        // Who still fires or steers shall not press its buttons with that.
        World.Get<Touches>().Surprise();
        World.Get<KeyFocus>().SpacePresses = false;
        Object.Active = true;
        Fill();
        Hide(true);
        Show();
        PressBackKeyController.instance.RegisterCallback(this, BackKey, ButtonHomeOnClick);
        var sounds = DataAudioList.Instance.listAudioInGamePlay;
        AudioManager.PlaySound(battle.isWin ? sounds.showResult : Tally.hasBestScore ? sounds.soundNewBest : sounds.showResultFail);
        // It goes on without a break when the player goes home.
        AudioManager.PlayHomeMusic();
        StartRoutine(DoActionShow());
        IsAsking = true;
        while (sceneChosen == null)
            yield return null;
        IsAsking = false;
        LetGoOfKeys();
        choose(sceneChosen);
    }

    /// <summary>At once, without a word about what could still be had here.</summary>
    public void GoHome() => sceneChosen ??= Constant.SCENENAME_MainMenu;

    /// <summary>What the home button and Escape do.</summary>
    public void ButtonHomeOnClick() => Leave(GoHome);

    protected void PlayAgain() => Play(playAgain!);

    /// <returns>False when the player stays here.</returns>
    protected bool Play(Func<bool> pay)
    {
        if (sceneChosen != null)
            return false;
        // After midnight the next battle has the events of the new day.
        ApplicationManager.StartSeasons();
        if (pay!())
        {
            ApplicationManager.LogEvent(BattleMode.Current.IsLeague ? "click_next_endless_mode" : "user_pressed_next");
            sceneChosen = Constant.SCENENAME_GamePlay;
        }
        else if (!PopupManager.Instance.HasActivePopup)
        {
            PopupManager.Instance.CreateToast(Terms.Get("Battle/NotNow"));
            // What the button has promised may be over.
            FillButtons();
        }
        return sceneChosen != null;
    }

    /// <summary>Home, where this screen stands open.</summary>
    protected void GoTo(ScreenID screen)
    {
        MainMenuScreenController.OpensWith = screen;
        GoHome();
    }

    protected void GoToPlace() => GoTo(BattleMode.Current.Screen);

    /// <summary>Everything that is known at once; what runs or counts up begins in <see cref="ShowParts"/>.</summary>
    protected virtual void Fill()
    {
        var squad = Battle.playerManager;
        backdropOfVictory.Active = IsGood;
        backdropOfDefeat.Active = !IsGood;
        txtTitle.Style = IsGood ? TextStyles.Banner : titleOfDefeat;
        txtTitle.Content = Title;
        txtPlace.Content = Place;
        imgShip.Picture = (squad?.mainMountDetail ?? DataManager.Instance.mountData.currentMountDetail)?.GetCurrentModelInfo()?.modelSprite;
        imgShip.Grey = IsGood ? 0 : 0.8f;
        panelPetResult.Install(Tally.listPetJoinBattle);
        panelReward.Install(Tally, () =>
        {
            if (!OpensChestByItself())
                OfferChest(null);
        });
        // Gold of a chest can open a better way.
        panelReward.whenMoreCame = FillButtons;
        FillButtons();
    }

    /// <summary>The golden one leads where the player gains most.</summary>
    protected virtual void FillButtons() => SetButtons(Again ?? Home);

    /// <summary>Events, maps and prices turn while it stands there: no button leads to what is over.</summary>
    public void LookAgain()
    {
        // Whoever asks what there is to fly lets a new run begin, where the old one is over.
        _ = BattleMode.Current.Offer;
        FillButtons();
    }

    protected Way Home => new(IsBegunAtHome ? "Battle/Home" : "Battle/Back", GoHome);

    /// <summary>Else the way home leads back to the screen where the battle was begun, and says so.</summary>
    private static bool IsBegunAtHome => MainMenuScreenController.OpensWith is ScreenID.Home || !MainMenuScreenController.CanGoTo(MainMenuScreenController.OpensWith);

    /// <summary>Not where an event has ended with the battle, or has begun anew with other maps. The league goes on and on.</summary>
    protected Way? Again => playAgain != null && BattleMode.Current is { IsLeague: true } or { Offer.CanFly: true } && !(BattleMode.Current.MovesOn && Battle.Promise.IsOver)
        ? new("UI/Again", PlayAgain, StaminaAgain) : null;

    /// <summary>Home always lies in the corner, "Again" at the lower left: a golden button without a second one reaches from side to side.</summary>
    protected void SetButtons(Way main, Way? second = null)
    {
        btnSecond.Object.Active = second != null;
        var frame = btnMain.Object.Frame!;
        (frame.X, frame.Width) = second != null ? besideSecond : alone;
        btnHome.Click = ButtonHomeOnClick;
        btnHome.Object.Find("Icon")!.Get<Image>()!.Picture = Assets.Load<Picture>(IsBegunAtHome ? "ui/icons/home" : "ui/icons/back");
        btnPlace.Click = () => Leave(GoToPlace);
        // One way there is enough.
        btnPlace.Object.Active = main.Go != GoToPlace && second?.Go != GoToPlace && MainMenuScreenController.OpensWith != BattleMode.Current.Screen
            && !DataManager.Instance.isInGamePlayTutorial && MainMenuScreenController.CanGoTo(BattleMode.Current.Screen);
        Set(btnMain, main);
        if (second != null)
            Set(btnSecond, second);
    }

    /// <summary>The parts after the title, one after the other.</summary>
    protected virtual IEnumerator ShowParts()
    {
        yield return panelPetResult.Show();
        yield return panelReward.Show();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        var (main, second) = (btnMain.Object.Frame!, btnSecond.Object.Frame!);
        besideSecond = (main.X, main.Width);
        float left = second.X - second.Width / 2, right = main.X + main.Width / 2;
        alone = ((left + right) / 2, right - left);
    }

    protected override void OnDestroyed() => LetGoOfKeys();

    /// <summary>Before anything opens by itself: the player may look at a chest meanwhile, or at what was in it.</summary>
    internal static Wait UntilNothingIsOpen() => Wait.While(static () => PopupManager.Instance.HasActivePopup);

    private IEnumerator DoActionShow()
    {
        var place = card.AnchoredPosition;
        Tween.Value(1, 0, 0.35f, away => card.AnchoredPosition = place - new System.Numerics.Vector2(0, 60 * away)).Eased(Ease.OutQuad).LinkTo(this);
        yield return Wait.Seconds(PauseOfParts);
        yield return ShowParts();
        yield return UntilNothingIsOpen();
        // A drone or a piece of gear among it may have found no room.
        ClaimRewardHelper.Instance.CheckStatusMailChanged();
        OpensChestByItself();
    }

    /// <summary>It does for players with such a VIP level, when all has been shown or when they want to leave before that.</summary>
    private bool OpensChestByItself()
    {
        var save = DataManager.Instance;
        if (!panelReward.HasChest || !DataHelper.CanOpenVipAutoRVBox(save.playerData.vipData, save.playerData.vipData?.GetCurrentLevelInfo()))
            return false;
        save.dayCounts[DayCounts.VipChest]++;
        panelReward.OpenAdditionalChest();
        return true;
    }

    private void Set(Button button, Way way)
    {
        var offer = BattleMode.Current.Offer;
        string price = way.Stamina > 0 ? Markup.Amount(BattleMode.Current.Fuel, way.Stamina) + offer?.Ticket : "";
        button.ShowPrice(Terms.Get(way.Term), price, isEnough: price == "" || offer is not { HasTicket: false });
        button.Click = () => Leave(way.Go);
    }

    /// <summary>Once, who leaves is told of a chest that still waits.</summary>
    protected void Leave(Action go)
    {
        if (sceneChosen != null || ShowsMore())
            return;
        if (didOfferChest || !panelReward.HasChest || DataManager.Instance.gamePlayAdditionalRewardData.dontShowNoticeAgainToday)
            Accept(go);
        else
            OfferChest(() => Accept(go));
    }

    /// <summary>The player has not seen yet what else is his; now he does, and the next press leaves.</summary>
    protected virtual bool ShowsMore() => OpensChestByItself();

    private void Accept(Action go)
    {
        if (ReportOf(go) is { } name)
            ApplicationManager.LogEvent(name);
        if (IsAdvertLast && HasAdvert(go))
            ShowAdvert(go, () => TakeLeave(go));
        else
            TakeLeave(go);
    }

    private void ShowAdvert(Action? go, Action goOn) => InterstitialAdHelper.Instance.CheckAndShowAds(BattleMode.Current.IsStory, Battle.isWin, _ => goOn(), LeadsToShips(go));

    /// <summary>Operators can have it before the result.</summary>
    private static bool IsAdvertLast => RemoteTables.Read(FirebaseRemoteConfigKey.kAdAfterResults, 1) != 0;

    /// <summary>An advert may stand between this and the next screen. Who goes home is left alone.</summary>
    /// <param name="go">Where the player wants to go; null before the result.</param>
    protected virtual bool HasAdvert(Action? go) => go != GoHome;

    /// <summary>Whoever wants to make a ship stronger is not held up by thanks.</summary>
    protected virtual bool LeadsToShips(Action? go) => false;

    /// <summary>What reports call a way out; null for one that nobody counts.</summary>
    protected virtual string? ReportOf(Action go) => go == GoHome ? "click_home_story_mode" : go == GoToPlace ? "click_map_story_mode" : null;

    /// <summary>The last that is said before the player goes.</summary>
    protected virtual void TakeLeave(Action go) => go();

    /// <param name="leave">What the player wanted to do, if he leaves the chest.</param>
    private void OfferChest(Action? leave)
    {
        didOfferChest = true;
        PopupManager.Instance.Open<AdditionalRewardNoticePanelController>("popups/extra-chest", notice => notice.Init(Tally.basicGold, PlaceOfChest, OpenChest, leave), otherwise: leave);
    }

    /// <summary>As reports call the chest that it shows.</summary>
    protected virtual string PlaceOfChest => "additional_reward_story";

    private void OpenChest() => RewardAdHelper.ShowRv(() =>
    {
        if (!panelReward.HasChest)
            return;
        RewardAdHelper.LogFreeReward(PlaceOfChest);
        panelReward.OpenAdditionalChest();
    }, PlaceOfChest);

    private void LetGoOfKeys()
    {
        PressBackKeyController.instance.RemoveCallback(BackKey);
        World.Get<KeyFocus>().SpacePresses = true;
    }

    /// <summary>A way out of the result, as its button names it.</summary>
    /// <param name="Stamina">What it costs.</param>
    protected sealed record Way(string Term, Action Go, int Stamina = 0);
}
