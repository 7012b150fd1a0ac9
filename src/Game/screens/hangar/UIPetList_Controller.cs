using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The drones that do not fly with the ship. Here the player also says who flies on which side: a question stands on the
/// platform, what it is about is lit, and a click answers it.
/// </summary>
public sealed class UIPetList_Controller : HangarPage
{
    private const string ExitKey = "UIPetList_Controller_SelectExitCallback";

    private UIPetScrollViewController scrollViewController;
    private UIPetListUsingListItem_Controller petUsingLeft;
    private UIPetListUsingListItem_Controller petUsingRight;

    /// <summary>Shown in place of an empty list.</summary>
    private SceneObject guide;
    private Text txtGuide;

    private Button btnBook;

    /// <summary>Leads to the shards as well.</summary>
    private Button btnAll;

    /// <summary>Takes off the drone that the question is about; away without one.</summary>
    private Button btnTakeOff;

    /// <summary>Who flies there? Null without this question.</summary>
    private UIPetListUsingListItem_Controller? petUsingActive;

    /// <summary>Where does this one fly? Null without this question.</summary>
    private PetDetail? newcomer;

    private static PetData Drones => DataManager.Instance.petData;

    private UIUpgradeScreen Screen => Object.GetInParents<UIUpgradeScreen>()!;

    /// <summary>Where the drone that waits can join; null while none does.</summary>
    public SceneObject? ButtonJoin => new[] { petUsingLeft, petUsingRight }.FirstOrDefault(pad => pad.CanJoin)?.ButtonJoin;

    public bool IsAsking => petUsingActive != null || newcomer != null;

    public override void Leave() => EndQuestion();

    public override void StartRefresh(MountDetail ship)
    {
        // Who was asked for may have gone while the player was elsewhere.
        if (newcomer != null && !Drones.IdleDrones.Contains(newcomer))
            EndQuestion();
        if (IsAsking)
            PressBackKeyController.instance.RegisterCallback(this, ExitKey, StartEndChangePet);
        List<PetDetail> others = [.. Drones.IdleDrones];
        guide.Active = others.Count == 0;
        scrollViewController.Object.Active = others.Count > 0;
        txtGuide.Content = Drones.listPetDetail.Count == 0 ? DroneSteps.WayToFirst : Terms.Get("MountPetDetail/AllDronesFly");
        scrollViewController.FoodIsPale = IsAsking;
        scrollViewController.StartChange(others);
        var flying = petUsingActive?.petDetail;
        btnTakeOff.Object.Active = flying != null;
        btnBook.Object.Active = flying == null;
        Object.GetOrAdd<NoticeBadgeManager>().Mark(btnAll.Object.Frame!, Drones.HasCanCraftPet());
        if (flying != null)
            btnTakeOff.Caption = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/TakeDroneOff"), flying.myInfo.petName);
    }

    /// <summary>They stand beside the ship whatever page is open.</summary>
    public void RefreshSides()
    {
        bool hasNext = Drones.DroneForEmptySide != null;
        Refresh(petUsingLeft, hasNext);
        Refresh(petUsingRight, hasNext && petUsingLeft.petDetail != null);

        void Refresh(UIPetListUsingListItem_Controller pad, bool isNext)
        {
            (pad.callbackOnClick, pad.callbackOnClickChange) = (OnClickPetUsing, OnClickButtonChangePet);
            pad.StartRefresh(
                !IsAsking ? UIPetListUsingListItem_Controller.Part.None
                    : newcomer != null || pad == petUsingActive ? UIPetListUsingListItem_Controller.Part.Meant : UIPetListUsingListItem_Controller.Part.Other,
                isNext, changes: Object.ActiveInScene, scrollViewController.PlaceOf);
        }
    }

    /// <summary>Where shall it fly? The player clicks on a side.</summary>
    public void AskSide(PetDetail drone)
    {
        (petUsingActive, newcomer) = (null, drone);
        Ask(FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/WhereFlies"), drone.myInfo.petName));
    }

    /// <summary>The drone that waits takes its place.</summary>
    public void Join() => OnClickPetUsing(petUsingLeft.CanJoin ? petUsingLeft : petUsingRight);

    public void OnClickTakeOff()
    {
        var pad = petUsingActive!;
        StartEndChangePet();
        if (pad.side == UIPetListUsingListItem_Controller.Side.Left)
            Drones.SetUnEquipPetOnLeft(controller.StartRefresh);
        else
            Drones.SetUnEquipPetOnRight(controller.StartRefresh);
    }

    public void OnClickAll()
    {
        Screen.GoOn();
        MainMenuScreenController.Current.Open<DronesScreen>("screens/drones");
    }

    public void OnClickButtonGlimmerdex()
    {
        Screen.GoOn();
        MainMenuScreenController.Current.GoToScreen(ScreenID.Glimmerdex);
    }

    /// <summary>Answers who flies there without a service, and no mission counts it.</summary>
    public void OnClickPetFake(PetDetail drone)
    {
        if (petUsingActive is { } pad && !drone.IsFood)
            Put(drone, pad, isFakeService: true);
    }

    protected override void OnCreated() => scrollViewController.callbackOnClickPet = (drone, _) => OnClickPet(drone);

    protected override void OnDisabled() => PressBackKeyController.instance.RemoveCallback(ExitKey);

    private void OnClickPet(PetDetail? drone)
    {
        if (drone == null)
            return;
        if (!IsAsking)
            Open(drone, [.. Drones.IdleDrones]);
        else if (drone.IsFood)
            PopupManager.Instance.CreateToast(Terms.Get("MountPetDetail/UnableToEquipPet"));
        else if (petUsingActive is { } pad)
            Put(drone, pad);
        else
            AskSide(drone);
    }

    private void OnClickPetUsing(UIPetListUsingListItem_Controller pad)
    {
        if (newcomer is { } drone)
            Put(drone, pad);
        else if (petUsingActive != null)
            StartEndChangePet();
        else if (pad.petDetail is { } flying)
            Open(flying, [.. new[] { petUsingLeft.petDetail, petUsingRight.petDetail }.OfType<PetDetail>()]);
        else if (Drones.DroneForEmptySide is { } best)
        {
            Put(best, pad);
            if (Drones.DroneForEmptySide == null)
                Screen.LeadToShip();
        }
        else if (Drones.IdleDrones.Any())
            // Food, or drones that are on a hunt: a click on one says why it does not come along.
            OnClickButtonChangePet(pad);
        else
            DroneSteps.OpenShop();
    }

    private void OnClickButtonChangePet(UIPetListUsingListItem_Controller pad)
    {
        petUsingActive = pad;
        Ask(Terms.Get(pad.side == UIPetListUsingListItem_Controller.Side.Left ? "MountPetDetail/WhoFliesLeft" : "MountPetDetail/WhoFliesRight"));
    }

    private void Ask(string question)
    {
        // The sides can be pressed on every page; here are those who could fly there.
        if (!Object.ActiveInScene)
            Screen.ShowTab(UIUpgradeScreen.Tab.Drones);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnBeginChangePet);
        controller.Main.Ask(question);
        controller.StartRefresh();
    }

    private void StartEndChangePet()
    {
        EndQuestion();
        controller.StartRefresh();
    }

    private void EndQuestion()
    {
        if (!IsAsking)
            return;
        (petUsingActive, newcomer) = (null, null);
        PressBackKeyController.instance.RemoveCallback(ExitKey);
        EventSystemServiceStatic.DispatchAll(GameConstant.EndChangePet);
        controller.Main.Ask("");
    }

    private void Put(PetDetail drone, UIPetListUsingListItem_Controller pad, bool isFakeService = false)
    {
        EndQuestion();
        if (pad.side == UIPetListUsingListItem_Controller.Side.Left)
            Drones.SetPetOnLeftSlot(drone, controller.StartRefresh, isFakeService);
        else
            Drones.SetPetOnRightSlot(drone, controller.StartRefresh, isFakeService);
    }

    private void Open(PetDetail drone, List<PetDetail> row)
    {
        Screen.GoOn();
        DroneSteps.Open(drone, row);
    }
}
