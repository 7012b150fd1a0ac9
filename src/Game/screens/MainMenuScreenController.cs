using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The home scene: who plays and what the purses hold, the home panel, and the screens that open over it.</summary>
public sealed partial class MainMenuScreenController : PanelController
{
    private const string QuitKey = "MainMenuScreenController_ShowQuit";

    private sealed class Wish
    {
        public ScreenID Screen = ScreenID.Home;
        public MountDetail? Ship;
        public string Page = "";
    }

    private HomePanelController homePanel;

    /// <inheritdoc cref="HomePanelController.WaysThatCall"/>
    public int WaysThatCall => homePanel.WaysThatCall;

    /// <summary>Just now, if that is where the player comes from.</summary>
    private (MountDetail? Ship, PetDetail? Drone) tried;

    private Routine newMail;
    private readonly Countdown nextTurn = new();
    private PanelEggOpener _eggOpener;
    private StepByStepTutorialController _steps;

    /// <summary>Null outside the home scene.</summary>
    public static MainMenuScreenController? instance => World.Exists ? World.Current.Find<MainMenuScreenController>() : null;

    /// <summary>For those who know that it is there, as its screens do.</summary>
    public static MainMenuScreenController Current => instance ?? throw new InvalidOperationException("There is no home scene");

    /// <summary>What the home scene shows when it comes up next; once.</summary>
    public static ScreenID OpensWith { get => World.Current.Get<Wish>().Screen; set => World.Current.Get<Wish>().Screen = value; }

    /// <summary>Whose page of the hangar is meant by <see cref="OpensWith"/>; once. Null for the squad's own.</summary>
    public static MountDetail? OpensWithShip { get => World.Current.Get<Wish>().Ship; set => World.Current.Get<Wish>().Ship = value; }

    /// <summary>The tab with which the next screen of an event opens; once. Empty for its first one.</summary>
    public static string OpensWithPage { get => World.Current.Get<Wish>().Page; set => World.Current.Get<Wish>().Page = value; }

    public NoticeBadgeManager noticeBadgeManager => Object.GetOrAdd<NoticeBadgeManager>();

    /// <summary>The one over all screens of the home scene.</summary>
    public PanelEggOpener eggOpener => _eggOpener ??= Assets.Load<Template>("ui/egg-opener")!.Instantiate<PanelEggOpener>(Object);

    public bool IsOpeningEgg => _eggOpener.Alive() && _eggOpener.isShowing();

    /// <summary>Leads newcomers, over all screens of the home scene.</summary>
    public StepByStepTutorialController stepByStepTutorialController => _steps ??= Assets.Load<Template>("ui/tutorial/first-steps")!.Instantiate<StepByStepTutorialController>(Object);

    /// <summary>Opens the hangar with this ship.</summary>
    public void GoToMountDetail(MountDetail ship) => Open<UIUpgradeScreen>("screens/hangar", hangar =>
    {
        hangar.forceOpenMountDetail = ship;
        hangar.GoTo(ScreenID.PombrelDetail, forceSetTab: false);
    });

    /// <summary>Shows a ship that was won. Who lets it fly at once is led to its page; who does it later stays where he is.</summary>
    public Routine ShowWon(MountDetail ship) => PopupManager.Instance.CreatePopupShipRewardEvent(ship, () =>
    {
        if (DataManager.Instance.mountData.currentMountDetail == ship)
            GoToMountDetail(ship);
    });

    /// <summary>Shows the balances as they are now, everywhere.</summary>
    public void UpdateCashValue()
    {
        var bars = new List<PlayerBar>();
        Object.GetAllInChildren(bars);
        bars.ForEach(bar => bar.Show());
        StartCountDownEnergy();
        EventSystemServiceStatic.DispatchAll(GameConstant.REFRESH_CURRENCY);
    }

    public void CalculateNotificationBadge()
    {
        homePanel.CalculateNotificationBadge();
        var footers = new List<TabbarPanelController>();
        Object.GetAllInChildren(footers);
        footers.RemoveAll(homePanel.Owns);
        footers.ForEach(footer => footer.ShowBadges());
        // What the player has sent away, or taken, comes again.
        AwaitNextTurn();
    }

    public override void PanelWillAppear()
    {
        UpdateCashValue();
        base.PanelWillAppear();
    }

    /// <summary>What lies on it is told by itself.</summary>
    protected override void ShowChanges() => Safely.Do(UpdateCashValue, AwaitNextTurn);

    protected override void OnCreated()
    {
        World.Set(this);
        DataManager.BeginIfNobodyPlays();
    }

    protected override void OnStarted()
    {
        PressBackKeyController.instance.RegisterCallback(QuitKey, ApplicationManager.ShowQuit);
        // Home is there whatever one of them stumbles over. What comes while a trial lasts gives nothing and counts for nothing: it ends first.
        Safely.Do(
            () => tried = ShipDemoController.Instance.Finish(),
            PlayMusic,
            ApplicationManager.CheckAndShowQueueNoti,
            ApplicationManager.DemandUpdate,
            // Whoever comes home has left the battle, whatever led out of it.
            UnpaidBattle.Settle,
            () => DataManager.Instance.isFlying = false,
            InterstitialAdHelper.Instance.ComeHome,
            ApplicationManager.StartSeasons,
            () => DataManager.Instance.specialOfferPackData.GenerateSpecialOffer(),
            MetaEvent_NewbieQuest.GoOn,
            AwaitNextTurn,
            ApplicationManager.TurnLeague,
            () => WebserviceHelper.Instance.PostBestTeam(),
            LeagueRewards.Fetch,
            () => DataManager.Instance.appUpdateData.CheckAddUpdateBanner(),
            PanelWillAppear,
            PanelDidAppear,
            () => gettingReady = StartRoutine(GetScreensReady()),
            GoWhereItBegins,
            () => StartRoutine(TellNews()));
    }

    /// <summary>What a battle has promised is seen first: lessons and news wait until the player comes home from there.</summary>
    private void GoWhereItBegins()
    {
        var first = OpensWith;
        OpensWith = ScreenID.Home;
        var (triedShip, triedDrone) = tried;
        var ship = triedShip ?? OpensWithShip;
        OpensWithShip = null;
        if (ship != null)
            GoToMountDetail(ship);
        if (triedDrone != null)
            DroneSteps.Open(triedDrone, [triedDrone]);
        else if (ship == null && first != ScreenID.Home)
            GoToScreen(first);
        // Who comes from a dive finds the other wrecks one step back.
        if (Place != null && Place == ScreenTable.Of(ScreenID.Wreck))
            way.Add(new(ScreenTable.Of(ScreenID.ShipDungeonV2), [], null));
        // An event can end during the trial of its ship: the tab is not another one's.
        if (Place == null)
            OpensWithPage = "";
    }

    protected override void OnEnabled()
    {
        EventSystemServiceStatic.AddListener(this, GameConstant.OnNewDay, ShowNewDay);
        EventSystemServiceStatic.AddListener(this, GameConstant.OnNewMail, ShowNewMail);
        EventSystemServiceStatic.AddListener(this, GameConstant.OnMissionDone, ShowMissionDone);
        EventSystemServiceStatic.AddListener(this, GameConstant.EVENT_POPUP_SPECIAL_OFFER_CLOSED, ShowWays);
        EventSystemServiceStatic.AddListener(this, GameConstant.OnChangedPlayerAvatar, ShowPlayer);
        EventSystemServiceStatic.AddListener(this, GameConstant.OnFetchRemoteComplete, ShowValues);
    }

    protected override void OnDisabled()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnNewDay, ShowNewDay);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnNewMail, ShowNewMail);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnMissionDone, ShowMissionDone);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.EVENT_POPUP_SPECIAL_OFFER_CLOSED, ShowWays);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnChangedPlayerAvatar, ShowPlayer);
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnFetchRemoteComplete, ShowValues);
    }

    protected override void OnDestroyed()
    {
        if (World.Find<MainMenuScreenController>() == this)
            World.Remove<MainMenuScreenController>();
    }

    private void ShowPlayer(params object[] args) => UpdateCashValue();

    private void ShowMissionDone(params object[] args) => CalculateNotificationBadge();

    private void ShowWays(params object[] args) => homePanel.RefreshEntries();

    /// <summary>The operators' values can come when the player is here already, and with them other prices.</summary>
    private void ShowValues(params object[] args) => PopupManager.Instance.Turn(args);

    /// <summary>What is free each day waits again.</summary>
    private void ShowNewDay(params object[] args) => GoOn();

    /// <summary>Events begin and end while home is open.</summary>
    private void GoOn()
    {
        // Home is as good as left, and would take the battle's events from it.
        if (BattleStart.IsOnTheWay)
            return;
        Safely.Do(ApplicationManager.StartSeasons, MetaEvent_NewbieQuest.GoOn, AwaitNextTurn, homePanel.RefreshEntries, CalculateNotificationBadge);
    }

    /// <summary>Prices change with an event that begins or ends, offers go, and what takes its time is ready.</summary>
    private void AwaitNextTurn() => nextTurn.Start(this, ScreenTable.NextTurn, static _ => { }, () =>
    {
        ApplicationManager.enableSave = true;
        GoOn();
        EventSystemServiceStatic.DispatchAll(GameConstant.OnTurn);
    });

    /// <summary>Once for all that come at the same moment.</summary>
    private void ShowNewMail(params object[] args)
    {
        if (newMail is not { IsRunning: true })
            newMail = StartRoutine(CountMarks());

        IEnumerator CountMarks()
        {
            yield return null;
            CalculateNotificationBadge();
        }
    }
}
