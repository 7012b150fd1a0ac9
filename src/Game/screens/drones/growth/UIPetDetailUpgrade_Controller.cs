using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Other drones are given up to make one better. The screens that do it say who can be given and show what comes of it; what it takes, the
/// drone's record decides.
/// </summary>
public abstract class UIPetDetailUpgrade_Controller : PanelController
{
    /// <summary>Set before it opens.</summary>
    public PetDetail petDetail;

    /// <summary>Drones that are given up at first, if the player agrees. Set before it opens.</summary>
    public List<PetDetail> proposed = [];

    protected UIPetDetailUpgrade_Panel view;

    protected static PetData Drones => DataManager.Instance.petData;

    protected static MainMenuScreenController Menu => MainMenuScreenController.Current;

    protected List<PetDetail> Given => view.petSelectionController.listPetSelected;

    /// <summary>What has been agreed to is being shown.</summary>
    protected bool IsUpgrading { get; private set; }

    protected virtual int MostGiven => 1;

    protected virtual bool TakesMore => Given.Count < MostGiven;

    /// <summary>Off where the page has said before what becomes of the power.</summary>
    protected virtual bool TellsPower => true;

    protected abstract string AcceptTerm { get; }

    /// <summary>There is no next step.</summary>
    protected virtual bool IsComplete => false;

    /// <summary>A term: why the button is pale.</summary>
    protected virtual string PaleWords => IsComplete ? "Error/MaxLevel" : "Error/NotEnoughPetSacrifice";

    /// <summary>What it brings and takes with those that are chosen.</summary>
    protected abstract Deal NextStep { get; }

    /// <summary>Asks the service first, where that decides; see <see cref="Purchase.Start"/>.</summary>
    protected virtual Func<Action<bool>, ServiceCall?>? Agree => null;

    /// <summary>Why nobody can be given.</summary>
    protected abstract string NobodyWords { get; }

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        Given.Clear();
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        canvasGroup.TakesTouches = true;
        IsUpgrading = false;
        view.rays.Palette = petDetail.element.ToString();
        view.petSelectionController.petDetailMain = petDetail;
        ShowDrone(appears: true);
        foreach (var drone in Candidates().FindAll(proposed.Contains))
            StartAddPet(drone);
        proposed = [];
    }

    protected override void ShowChanges()
    {
        if (!IsUpgrading)
            StartRefresh();
    }

    public override void PanelDidAppear()
    {
        base.PanelDidAppear();
        // It was given up elsewhere, to make room.
        if (!Drones.listPetDetail.Contains(petDetail))
            Menu.GoBack();
    }

    public void OnClickButtonBack()
    {
        if (!IsUpgrading)
            Menu.GoBack();
    }

    public virtual void OnClickButtonSubmit()
    {
        if (IsUpgrading)
            return;
        if (NextStep is { IsOpen: true, Missing: null } && Given.Exists(drone => !drone.IsFood && drone.levelEvolution > petDetail.levelEvolution))
            PopupManager.Instance.CreatePopupDialog(Constant.kWarning, FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/GiveFiner"), petDetail.myInfo.petName),
                Terms.Get(AcceptTerm), Constant.kCancel, okayBtnType: "red", onSubmit: Submit)?.SetEnableBackKey(true);
        else
            Submit();
    }

    private void Submit()
    {
        IsUpgrading = true;
        Quietly(() => Purchase.Start(NextStep, paid =>
        {
            IsUpgrading = paid != null;
            if (IsUpgrading)
                StartRoutine(Upgrade());
        }, shows: false, agree: Agree is { } ask ? answer => ask(agrees => Quietly(() => answer(agrees))) : null));
    }

    /// <summary>What has grown is told when it is seen.</summary>
    private static void Quietly(Action step)
    {
        CalculateDps.ignoreCheckUpdate = true;
        try
        {
            step();
        }
        finally
        {
            CalculateDps.ignoreCheckUpdate = false;
        }
    }

    protected override void OnCreated()
    {
        view.scrollviewController.Chosen = Given;
        view.scrollviewController.callbackOnClickPet = (drone, _) =>
        {
            if (drone != null && Given.Contains(drone))
                Choose(drone);
            else
                StartAddPet(drone);
        };
        view.petSelectionController.callbackOnClickPet = Choose;
        view.buttonAccept.Click = OnClickButtonSubmit;
        view.buttonBack.Click = OnClickButtonBack;
        view.buttonMoreDrones.Click = DroneSteps.OpenShop;
        EventSystemServiceStatic.AddListener(this, GameConstant.REFRESH_CURRENCY, OnPurseChanged);
    }

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, GameConstant.REFRESH_CURRENCY, OnPurseChanged);

    protected abstract bool CanBeGiven(PetDetail other);

    protected virtual IEnumerable<PetDetail> InOrder(IEnumerable<PetDetail> drones) => drones.OrderByDescending(drone => drone.levelEvolution).ThenByDescending(drone => drone.level);

    /// <summary>What would come of those that are chosen.</summary>
    protected abstract void ShowEstimate();

    /// <summary>It is the player's already. Those who were given are still chosen.</summary>
    protected abstract IEnumerator ShowUpgrade();

    protected void StartReset(bool appears)
    {
        Given.Clear();
        ShowDrone(appears);
    }

    private void ShowDrone(bool appears)
    {
        view.nameTag.SetData(petDetail);
        view.avatar.Show(petDetail.GetCurrentModelInfo());
        StartRefresh(appears);
    }

    protected void StartRefresh(bool appears = false)
    {
        // Some may have gone elsewhere meanwhile.
        Given.RemoveAll(drone => !Drones.listPetDetail.Contains(drone) || !drone.IsFree);
        // Who would be given for nothing stays.
        if (NextStep is { IsOpen: true, Price: var price })
            Given.RemoveAll(drone => !price.Exists(part => part.pet?.id == drone.id));
        var candidates = Candidates();
        if (appears)
            view.scrollviewController.StartShow(candidates);
        else
            view.scrollviewController.StartChange(candidates);
        view.nobody.Active = candidates.Count == 0;
        view.scrollviewController.Object.Active = !view.nobody.Active;
        view.textNobody.Content = NobodyWords;
        view.petSelectionController.maxAmount = MostGiven;
        view.petSelectionController.StartRefresh();
        ShowEstimate();
        ShowPrice();
    }

    protected virtual void ShowPrice()
    {
        var deal = NextStep;
        view.buttonAccept.Interactable = deal.IsOpen;
        view.buttonAccept.ShowPrice(Terms.Get(AcceptTerm), Markup.Money(deal), deal.Price.TrueForAll(part => part.item == null || Purse.Holds(part)));
        view.buttonAccept.Get<ShowPopUpIfButtonIsDisable>()!.message = PaleWords;
        if (!IsComplete)
            return;
        view.buttonAccept.Caption = Terms.Get("MountPetDetail/Complete");
        view.textUpgradeGuide.Content = Terms.Get("Error/MaxLevel");
    }

    private void StartAddPet(PetDetail? drone)
    {
        if (IsUpgrading)
            return;
        if (drone == null || !TakesMore)
        {
            PopupManager.Instance.CreateToast(Terms.Get(drone == null ? "MountPetDetail/Please select Glimmerkin to sacrifice" : "MountPetDetail/Can not sacrifice more Glimmerkin"));
            return;
        }
        Given.Add(drone);
        StartRefresh();
    }

    /// <summary>A drone goes back; an empty place takes the one that is missed least.</summary>
    private void Choose(PetDetail? drone)
    {
        if (IsUpgrading)
            return;
        if (drone == null)
        {
            StartAddPet(Candidates().Except(Given).OrderBy(other => !other.IsFood).ThenBy(ShipPartners.Needs).ThenBy(other => other.levelEvolution).ThenBy(other => other.level).FirstOrDefault());
            return;
        }
        Given.Remove(drone);
        StartRefresh();
    }

    private List<PetDetail> Candidates() =>
        [.. InOrder(Drones.listPetDetail.Where(other => other != petDetail && other.IsFree && CanBeGiven(other)))];

    private IEnumerator Upgrade()
    {
        // The press that began it is over before the button goes pale, or that would explain why it is.
        yield return null;
        // Who went elsewhere now would never be told what has come of it.
        using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(this);
        // Who was given has left.
        view.scrollviewController.StartChange(Candidates());
        yield return StartRoutine(ShowUpgrade());
        IsUpgrading = false;
        CalculateDps.CheckUpdate(false, showToast: TellsPower);
    }

    private void OnPurseChanged(object[] args)
    {
        if (isVisible && !IsUpgrading)
            ShowPrice();
    }
}
