using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One isle. Its places wish for certain drones; those who are free and fit stand below. Once they are away, the time until they come back.</summary>
public sealed class TreasureHuntV2DetailController : PanelController
{
    /// <summary>Places that have their full size.</summary>
    private const float Fitting = 5.4f;

    private Image isle;
    private Image glow;
    private HuntDrones drones;
    private Image title;
    private Text _txtTitle;
    private UIStarListV3 _stars;

    private Template _rewardCellPrefab;
    private SceneObject _rewardCellsContainer;
    private Template _selectedDroneCellPrefab;
    private SceneObject _selectedDronesContainer;

    /// <summary>Shown before the hunt.</summary>
    private SceneObject preparing;
    private UIPetScrollViewController _listDronesScrollViewController;
    private SceneObject nobody;
    private Button btnFillUp;
    private Button _btnStart;

    /// <summary>Shown while the drones are away.</summary>
    private SceneObject away;
    private Text _txtCountdownInProgress;
    private Slider way;
    private Button _btnQuickFinish;

    private Button _btnClaim;

    public TreasureLandV2Data land;

    private readonly List<RewardCellController_v2> _rewardCells = [];
    private readonly List<SelectedDroneCell> _selectedDrones = [];
    private readonly Countdown countdown = new();
    private HuntTeam team;

    /// <summary>The chosen place.</summary>
    private int _selectedDronePointer;

    /// <summary>They are on their way.</summary>
    private bool isLeaving;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    /// <summary>The day has turned, and another isle lies here.</summary>
    private bool IsGone => !Hunt.TreasureLandDatas.Contains(land);

    private static TreasureHuntV2Data Hunt => DataManager.Instance.treasureHuntV2Data;

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        if (team?.Land != land)
            (team, _selectedDronePointer) = (new(land), 0);
        team.Renew();
        isLeaving = false;
        Refresh();
        ApplicationManager.LogEvent("treasure_hunt_start", ("treasure_hunt_location_id", land.LocationID));
    }

    protected override void ShowChanges()
    {
        if (!isLeaving)
            Refresh();
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        if (IsGone)
            Menu.GoBack();
    }

    public void OnCloseClicked() => Menu.GoBack();

    public void OnMoreClicked() => DroneSteps.OpenShop();

    public void OnAutoFillClicked()
    {
        var filled = team.FillUp();
        ApplicationManager.LogEvent("treasure_hunt_auto_fill");
        if (filled.Count == 0)
            PopupManager.Instance.CreateToast(Terms.Get("TreasureHuntV2/NobodyFits"));
        ChooseEmpty();
        Refresh();
        if (filled.Count > 0)
            Moment.Play("cells-pop", _selectedDronesContainer);
    }

    public void OnStartClicked()
    {
        if (isLeaving)
            return;
        if (!team.IsComplete)
        {
            PopupManager.Instance.CreatePopupMessage(Constant.kWarning, Terms.Get("TreasureHuntV2/HuntNotEnoughDrones"), Constant.kOk);
            return;
        }
        ApplicationManager.CheckInternetGameAction(isOnline =>
        {
            if (!isOnline || !team.Send())
            {
                Refresh();
                return;
            }
            isLeaving = true;
            Moment.Play("drone-leaves", _selectedDronesContainer, () =>
            {
                isLeaving = false;
                Refresh();
            }, to: isle.Object, count: land.Drones.Count, pictures: [.. land.Drones.Select(drone => drone.ToShow().GetCurrentModelInfo()!.icon)]);
        }, CHECK_INTERNET_SOURCE.OTHER_FEATURES, showLoading: true);
    }

    public void OnStopClicked() => PopupManager.Instance.CreatePopupDialog(
        Terms.Get("TreasureHuntV2/PopUpStopHuntTitle"), Terms.Get("TreasureHuntV2/PopUpStopHuntMessage"), Terms.Get("TreasureHuntV2/HuntStop"), Constant.kCancel, okayBtnType: "red",
        onSubmit: () =>
        {
            ApplicationManager.LogEvent("treasure_hunt_stop_hunt", ("treasure_hunt_location_id", land.LocationID), ("treasure_hunt_time_remain", land.TimeLeft.TotalSeconds));
            team.CallBack();
            ApplicationManager.enableSave = true;
            Refresh();
        })?.SetEnableBackKey(true);

    public void OnQuickFinishClicked() => HuntSteps.FinishNow(land, Leave);

    public void OnClaimClicked() => HuntSteps.Collect(land, Leave);

    protected override void OnCreated()
    {
        base.OnCreated();
        _listDronesScrollViewController.callbackOnClickPet = (drone, _) => OnIdleDroneSelection(drone);
    }

    protected override void OnDisabled() => countdown.Stop();

    /// <summary>Back to the list; whoever got nothing stays.</summary>
    private void Leave(bool isDone)
    {
        if (isDone && isVisible)
            Menu.GoBack();
        else
            Refresh();
    }

    private void OnIdleDroneSelection(PetDetail? drone)
    {
        if (drone == null || isLeaving)
            return;
        int place = _selectedDronePointer;
        SendHome(place);
        team[place] = drone;
        ChooseEmpty();
        Refresh();
        var cell = _selectedDrones[place];
        // The last free one takes the list with it, and nothing flies.
        cell.IsAwaited = Moment.Play("drone-joins", _listDronesScrollViewController.selectDroneImage.Object, () => cell.IsAwaited = false, to: cell.Object, pictures: [drone.GetCurrentModelInfo()!.icon]).IsRunning;
    }

    /// <summary>Who stands there goes home.</summary>
    private void Choose(int place)
    {
        if (isLeaving)
            return;
        SendHome(place);
        (_selectedDronePointer, team[place]) = (place, null);
        Refresh();
    }

    private void SendHome(int place)
    {
        if (team[place]?.GetCurrentModelInfo()?.icon is { } picture)
            Moment.Play("drone-sinks", _selectedDrones[place].Object, pictures: [picture]);
    }

    private void ChooseEmpty()
    {
        if (team.FirstEmpty >= 0)
            _selectedDronePointer = team.FirstEmpty;
    }

    private void Refresh()
    {
        if (IsGone && isVisible)
        {
            Menu.GoBack();
            return;
        }
        var location = land.Location;
        (isle.Picture, isle.Palette) = (location.Isle, location.Palette);
        glow.Palette = title.Palette = location.Palette == "neutral" ? "water" : location.Palette;
        _txtTitle.Content = location.DisplayName;
        _stars.StartShow((int)location.Difficulty + 1);
        var finds = land.Goods.FindAll(thing => thing.item.quantity > 0);
        _rewardCells.Show(finds.Count, _rewardCellPrefab, _rewardCellsContainer, (cell, i) => cell.SetData(finds[i]));
        bool isReady = land.State == TreasureLandV2State.ReadyToHunt;
        ShowPlaces(isReady);
        preparing.Active = isReady;
        away.Active = land.IsHunting;
        _btnClaim.Object.Active = land.IsOver;
        if (isReady)
            ShowFree();
        countdown.Stop();
        if (land.IsHunting)
            countdown.Start(this, land.TimeEnd, ShowTime, Refresh);
        else if (isReady)
            countdown.Start(this, DateTimeHelper.Instance.CalculateNextDay(), static _ => { }, Refresh);
    }

    private void ShowPlaces(bool isReady)
    {
        PetDetail?[] who = [.. isReady ? Enumerable.Range(0, team.Count).Select(place => team[place]) : land.Drones.Select(drone => drone.ToShow())];
        drones.Show([.. who.OfType<PetDetail>()]);
        _selectedDronesContainer.LocalScale = new(Math.Min(1, Fitting / who.Length));
        _selectedDrones.Show(who.Length, _selectedDroneCellPrefab, _selectedDronesContainer,
            (cell, i) => cell.Show(land.RequirementData[i], who[i], isReady && i == _selectedDronePointer, isReady ? () => Choose(i) : null));
    }

    private void ShowFree()
    {
        var free = team.FreeFor(_selectedDronePointer);
        nobody.Active = free.Count == 0 && !team.IsComplete;
        _listDronesScrollViewController.Object.Active = !nobody.Active;
        _listDronesScrollViewController.StartChange(free);
        // Gold for the one next step.
        btnFillUp.IsMain = team.CanGrow;
        btnFillUp.Role = btnFillUp.IsMain ? "primary" : "secondary";
        btnFillUp.Interactable = !team.IsComplete;
        _btnStart.Interactable = _btnStart.IsMain = team.IsComplete;
        _btnStart.Caption = Markup.Priced(Terms.Get("TreasureHuntV2/Send"), HuntSteps.Hours(land.Duration));
    }

    private void ShowTime(TimeSpan left)
    {
        _txtCountdownInProgress.Content = TimeLeft.Text(left);
        way.SetSilently(1 - (float)(left / land.Duration));
        var deal = Hunt.FinishNow(land);
        _btnQuickFinish.ShowPrice(Terms.Get("TreasureHuntV2/Finish"), deal);
    }
}
