using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>All drones that the player has, with the two that fly along on top; and the shards of those to come.</summary>
public sealed class DronesScreen : PanelController
{
    private enum Tab
    {
        Drones,
        Shards,
    }

    private static readonly DroneOrder[] orders = Enum.GetValues<DroneOrder>();

    /// <summary>The first one stands for all.</summary>
    private static readonly ICharacterController.Element[] elements =
        [ICharacterController.Element.unknown, ICharacterController.Element.fire, ICharacterController.Element.wood, ICharacterController.Element.water];

    private DroneSideCard left;
    private DroneSideCard right;
    private TabPages tabs;
    private SceneObject badge;
    private Text textBadge;

    private UIPetScrollViewController petListController;
    private Text textNothing;
    private Button btnSort;
    private Button btnElement;
    private UIPetExpandButtonController room;

    private PetShardListController petShardListController;
    private Button btnBook;

    /// <summary>To the nests, or to the shop while nothing can be done there and other eggs wait for nothing.</summary>
    private Button btnEggs;

    private Tab selectedTab;
    private DroneOrder order;
    private ICharacterController.Element element;
    private List<PetDetail> listPetDetail = [];

    /// <summary>From one of the drones: the list is as it was.</summary>
    private bool comesBack;

    private static PetData Drones => DataManager.Instance.petData;

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        (selectedTab, element, comesBack) = (Tab.Drones, ICharacterController.Element.unknown, false);
    }

    public override void PanelWillAppear()
    {
        base.PanelWillAppear();
        StartRefresh(fromTop: !comesBack);
        comesBack = false;
    }

    protected override void ShowChanges() => StartRefresh(fromTop: false);

    public override void PanelWillDisappear()
    {
        base.PanelWillDisappear();
        if (!comesBack)
            Drones.listPetDetail.ForEach(drone => drone.isNew = false);
    }

    public void ShowShards()
    {
        selectedTab = Tab.Shards;
        StartRefresh(fromTop: true);
    }

    public void ButtonCloseOnClick() => Menu.GoBack();

    public void OnClickSort() => Choose(btnSort, orders, order, NameOf, chosen => order = chosen);

    public void OnClickElement() => Choose(btnElement, elements, element, NameOf, chosen => element = chosen);

    public void OnClickButtonExpand() => PopupManager.Instance.AskForRoom(FullStore.Hangar, () => StartRefresh(fromTop: false));

    public void OnClickButtonGlimmerdex() => GoOn(() => Menu.GoToScreen(ScreenID.Glimmerdex));

    protected override void OnCreated()
    {
        petListController.callbackOnClickPet = (drone, _) => ShowPet(drone);
        petShardListController.callbackOnClickItem = type => ShowPet(PetDetail.Preview(IPetInfo.Of(type)));
        left.callbackOnClick = right.callbackOnClick = ShowPet;
        tabs.Chosen = tab =>
        {
            selectedTab = (Tab)tab;
            StartRefresh(fromTop: true);
        };
        EventSystemServiceStatic.AddListener(this, GameConstant.OnExchangeDroneShard, OnExchangeDroneShard);
    }

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, GameConstant.OnExchangeDroneShard, OnExchangeDroneShard);

    private static string NameOf(DroneOrder order) => Terms.Get($"MountPetDetail/{order}");

    private static string NameOf(ICharacterController.Element element) => element == ICharacterController.Element.unknown
        ? string.Concat(elements[1..].Select(NameOf))
        : Markup.Icon(element.ToString());

    private void Choose<T>(Button button, T[] all, T now, Func<T, string> nameOf, Action<T> choose) =>
        PopupManager.Instance.Open<PopupChoice>("popups/choice", menu => menu.Init(button.Object.Frame!, [.. all.Select(nameOf)], Array.IndexOf(all, now), chosen =>
        {
            choose(all[chosen]);
            StartRefresh(fromTop: true);
        }));

    private void ShowPet(PetDetail? drone)
    {
        if (drone != null)
            GoOn(() => DroneSteps.Open(drone, !drone.isSummoned ? []
                : Drones.IsEquipped(drone) ? [.. new[] { Drones.currentPetOnLeftDetail, Drones.currentPetOnRightDetail }.OfType<PetDetail>()]
                : [.. listPetDetail]));
    }

    private void GoOn(Action go)
    {
        comesBack = true;
        go();
    }

    private void OnExchangeDroneShard(object[] args)
    {
        if (isVisible)
            StartRefresh(fromTop: false);
    }

    private void StartRefresh(bool fromTop)
    {
        left.Show(Drones.currentPetOnLeftDetail);
        right.Show(Drones.currentPetOnRightDetail);
        tabs.Show((int)selectedTab);
        int ready = Drones.DronesToMake;
        badge.Active = ready > 0;
        textBadge.Content = Markup.Number(ready);
        if (selectedTab == Tab.Drones)
            ShowDrones(fromTop);
        else
            petShardListController.Show(fromTop);
        var book = DataManager.Instance.glimmerdexData;
        btnBook.Caption = Markup.Priced(Terms.Get("MountPetDetail/Book"), FBUtils.SafeStringFormat(Terms.Get("UI/CountOf"), book.CollectedCount, book.globalGlimmerdexInfo.Count));
        ShowWayToEggs();
    }

    private void ShowWayToEggs()
    {
        bool canHatch = DataManager.Instance.inventoryData.eggStoreData.Notice != NoticeBadgeType.None;
        bool areOthersFree = !canHatch && ShopChest.IsWaiting(WSRewardData.RewardType.pet) && MainMenuScreenController.CanGoTo(ScreenID.ShopPet);
        btnEggs.Caption = Terms.Get(areOthersFree ? "Events/DroneEggs" : "MountPetDetail/HatchEggs");
        btnEggs.Click = () => GoOn(() => Menu.GoToScreen(areOthersFree ? ScreenID.ShopPet : ScreenID.TimeBox));
        btnEggs.IsMain = canHatch || areOthersFree;
        btnEggs.Role = btnEggs.IsMain ? "primary" : "secondary";
    }

    private void ShowDrones(bool fromTop)
    {
        listPetDetail = [.. Drones.listPetDetail.Where(drone => !Drones.IsEquipped(drone) && (element == ICharacterController.Element.unknown || drone.element == element)).In(order)];
        if (fromTop)
            petListController.StartShow(listPetDetail);
        else
            petListController.StartChange(listPetDetail);
        textNothing.Object.Active = listPetDetail.Count == 0;
        petListController.Object.Active = listPetDetail.Count > 0;
        textNothing.Content = element != ICharacterController.Element.unknown ? Terms.Get("MountPetDetail/NoneOfThem")
            : Drones.listPetDetail.Count == 0 ? DroneSteps.WayToFirst : Terms.Get("MountPetDetail/AllDronesFly");
        btnSort.Caption = $"{Markup.Icon("sort")} {NameOf(order)}";
        btnElement.Caption = NameOf(element);
        room.StartRefresh();
    }
}

/// <summary>Who flies on one side of the ship.</summary>
public sealed class DroneSideCard : Component
{
    public Action<PetDetail?>? callbackOnClick;

    private FormationPrefabHolder avatar;
    private Image glow;
    private SceneObject empty;
    private Text textName;
    private Text textLevel;
    private UIStarListV3 stars;

    private PetDetail? petDetail;

    public void Show(PetDetail? drone)
    {
        petDetail = drone;
        avatar.Object.Active = glow.Object.Active = stars.Object.Active = drone != null;
        empty.Active = drone == null;
        Get<Button>()!.Interactable = drone != null;
        textName.Content = drone?.myInfo.petName ?? Terms.Get("MountPetDetail/EmptySide");
        textLevel.Content = drone == null ? "" : FBUtils.SafeStringFormat(Terms.Get("Battle/Level"), drone.level);
        if (drone == null)
            return;
        avatar.Show(drone.GetCurrentModelInfo());
        glow.Palette = drone.element.ToString();
        stars.StartShow(drone.levelEvolution);
    }

    public void OnClick() => callbackOnClick?.Invoke(petDetail);
}
