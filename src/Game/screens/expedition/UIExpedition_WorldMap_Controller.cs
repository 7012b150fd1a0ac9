using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The way of the expedition from its first isle up to the last, and who sets out for the next.</summary>
public sealed class UIExpedition_WorldMap_Controller : ExpeditionPage
{
    private ScrollView scrollRect;
    private Template prefabItemController, wayPrefab;

    /// <summary>Places of the isles, from the foot of the map up. Those further up repeat it.</summary>
    private List<Vector2> places = [];

    private float repeat;
    private List<ExpeditionSquadCard> squads = [];
    private Button btnFly;
    private readonly List<UIExpedition_WorldMapItem_Controller> items = [];
    private readonly List<StoneWay> ways = [];
    private EventExpeditionData run;
    private int shownMap = -1;

    public override IEnumerable<Action> Making(EventExpeditionData run)
    {
        if (shownMap >= 0)
            yield break;
        var holder = scrollRect.Content.Object;
        // The ways first: they lie under the isles and their goods.
        foreach (var step in ways.Making(run.listMapId.Count - 1, wayPrefab, holder).Concat(items.Making(run.listMapId.Count, prefabItemController, holder)))
            yield return step;
        // Goods beside an isle are made when it is shown.
        foreach (var (map, item) in items.Index())
            yield return () => item.Refresh(run, map, OnSelectMap);
    }

    public override void Refresh(EventExpeditionData expedition)
    {
        run = expedition;
        int count = run.listMapId.Count;
        var content = scrollRect.Content;
        content.Size = content.Size with { Y = PlaceOf(count - 1).Y + places[0].Y + 40 };
        ways.Show(count - 1, wayPrefab, content.Object, (_, _) => { });
        items.Show(count, prefabItemController, content.Object, (item, i) =>
        {
            item.Object.Frame!.AnchoredPosition = PlaceOf(i);
            item.Refresh(run, i, OnSelectMap);
        });
        for (int i = 0; i < count - 1; i++)
        {
            ways[i].Lay(items[i].Object.Frame!, items[i + 1].Object.Frame!);
            ways[i].IsLit = i < run.currentMap;
        }
        // Over the isles above it: who is there stands there.
        items[Math.Min(run.currentMap, count - 1)].Object.MoveToFront();
        for (int i = 0; i < squads.Count; i++)
        {
            int squad = i;
            squads[i].Load(run.listSquadInterchange[i], i, () => Screen.GoToSquads(squad, ExpeditionPlace.Ship));
        }
        btnFly.Interactable = run.currentMap < count && run.listSquadInterchange.Exists(squad => squad.mountDetail is { IsExpeditionDie: false });
        btnFly.Click = Fly;
        if (shownMap != run.currentMap)
            scrollRect.Center(items[Math.Min(run.currentMap, count - 1)].Object.Frame!, atOnce: true);
        shownMap = run.currentMap;
    }

    private static void Fly() => BattleController.Start(() => BattleStart.Play(GamePlayMode.Expeditionary));

    private Vector2 PlaceOf(int map) => places[map % places.Count] + new Vector2(0, map / places.Count * repeat);

    /// <summary>The next isle tells who waits there. A won one is left behind.</summary>
    private void OnSelectMap(int map)
    {
        if (map < run.currentMap)
            PopupManager.Instance.CreateToast(Terms.Get("UI/BlockPlayOldStage"));
        else if (map == run.currentMap)
            PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(GamePlayMode.Expeditionary, Assets.Load<Picture>("ui/scenes/scene-dawn")));
    }
}

/// <summary>An isle of the expedition with its number, its stars and, where the squads are, how far they have come.</summary>
public sealed class UIExpedition_WorldMapItem_Controller : Component
{
    private static readonly Color far = Color.Parse("#2B2E7E80");

    private Image isle, imageButton;
    private Text texlLevel, textProgress;
    private Button button;
    private SceneObject light, indicator;
    private UIStarList panelStarList;
    private Slider mapProgressBar;
    private UIEvent01ShipShardChestUnlock rewardChest;
    private Picture _sprNormal, _sprCurrent, _sprLocked;
    private List<Picture> isles = [];
    private List<string> palettes = [];
    private List<Image> _iconSquadShip = [];

    /// <summary>What stands beside the chest: what was bought, the next thing, and what is still under lock.</summary>
    private Template nodePurchaseItemPrefab;

    private SceneObject nodePurchasePath;

    /// <summary>The place of goods beside isles on the right: past the chest the screen ends.</summary>
    private Vector2 placeToTheLeft;

    private readonly List<NodePurchaseItemView> nodePurchaseItems = [];

    public void Refresh(EventExpeditionData run, int map, Action<int> clicked)
    {
        bool isHere = map == run.currentMap, isWon = map < run.currentMap;
        (isle.Picture, isle.Palette, isle.Tint) = (isles[map % isles.Count], palettes[map % palettes.Count], isHere || isWon ? default : far);
        imageButton.Picture = isWon ? _sprNormal : isHere ? _sprCurrent : _sprLocked;
        texlLevel.Content = Markup.Number(map + 1);
        (button.Interactable, button.Click) = (isHere || isWon, () => clicked(map));
        light.Active = isHere;
        panelStarList.Object.Active = isWon;
        panelStarList.StartShow(DataHelper.GetMapStar(run, map));
        float progress = DataHelper.GetMapProgress(run, map);
        mapProgressBar.Object.Active = isHere && progress > 0;
        mapProgressBar.Value = progress;
        textProgress.Content = string.Create(CultureInfo.InvariantCulture, $"{Math.Clamp((int)(100 * progress), 0, 99)}%");
        rewardChest.SetData(map);
        var goods = DataHelper.GetNodePurchaseTracker(run, map);
        if (Object.Frame!.AnchoredPosition.X > 0)
            nodePurchasePath.Frame!.AnchoredPosition = placeToTheLeft;
        nodePurchaseItems.Show(goods.Count, nodePurchaseItemPrefab, nodePurchasePath, (good, i) => good.Load(goods[i], () => run.GoodsAt(map).ElementAt(i)));
        var squads = run.listSquadInterchange.ConvertAll(squad => squad.mountDetail).OfType<MountDetail>().ToList();
        // When all have to rest the first one stands there, grey.
        var ships = squads.FindAll(ship => !ship.IsExpeditionDie);
        bool areResting = ships.Count == 0;
        if (areResting)
            ships.AddRange(squads.Take(1));
        indicator.Active = isHere && ships.Count > 0;
        for (int i = 0; i < _iconSquadShip.Count; i++)
        {
            _iconSquadShip[i].Object.Active = i < ships.Count;
            _iconSquadShip[i].Grey = areResting ? 1 : 0;
            if (i < ships.Count)
                _iconSquadShip[i].Picture = ships[i].GetCurrentModelInfo().icon;
        }
    }
}

/// <summary>A squad at the foot of the map: who flies, and how strong they are. A press leads to where that can be changed.</summary>
public sealed class ExpeditionSquadCard : Component
{
    private static readonly Color resting = Color.Parse("#9A9AC0");

    private Text txtName, txtPower;
    private Image ship, left, right;
    private SceneObject badge;
    private Button button;
    private readonly Countdown rest = new(), restOfDrones = new();

    public void Load(ExpeditionSquadData squad, int index, Action clicked)
    {
        txtName.Content = FBUtils.SafeStringFormat(Terms.Get("Events/SquadNumber"), index + 1);
        Show(ship, squad.mountDetail?.GetCurrentModelInfo().icon, squad.mountDetail is { IsExpeditionDie: true });
        Show(left, squad.leftPet?.GetCurrentModelInfo()?.icon, squad.leftPet is { IsExpeditionDie: true });
        Show(right, squad.rightPet?.GetCurrentModelInfo()?.icon, squad.rightPet is { IsExpeditionDie: true });
        rest.Stop();
        if (squad.mountDetail is { IsExpeditionDie: true, ExpeditionData: { } state })
            rest.Start(this, state.DisplayedRepairTime, left => txtPower.Content = TimeLeft.Text("Events/RestedIn", left), Renew);
        else
            txtPower.Content = squad.mountDetail is { } leader ? Markup.Power(leader.currentAtkPower + PowerOf(squad.leftPet) + PowerOf(squad.rightPet)) : "";
        restOfDrones.Stop();
        List<PetDetail> fallen = [.. new[] { squad.leftPet, squad.rightPet }.OfType<PetDetail>().Where(static drone => drone.IsExpeditionDie)];
        if (fallen.Count > 0)
            restOfDrones.Start(this, fallen.Min(static drone => drone.ExpeditionData!.DisplayedRepairTime), static _ => { }, Renew);
        // Drones without a ship fly nowhere.
        badge.Active = squad.mountDetail == null ? DataHelper.IsAnyFreeMount(false) : (squad.leftPet == null || squad.rightPet == null) && DataHelper.IsAnyFreeDrone(false);
        button.Click = clicked;
    }

    private static void Renew() => EventSystemServiceStatic.DispatchAll(DataHelper.RefreshExpedition);

    private static float PowerOf(PetDetail? drone) => drone == null ? 0 : TeamPower.OfDrone(drone);

    private static void Show(Image place, Picture? icon, bool isLost)
    {
        place.Object.Active = icon != null;
        (place.Picture, place.Grey, place.Color) = (icon, isLost ? 0.8f : 0, isLost ? resting : Color.White);
    }
}

/// <summary>Something to buy beside a chest of the expedition. It is under lock until the chest is open and all before it was bought.</summary>
public sealed class NodePurchaseItemView : ShopItemUi
{
    private SceneObject padlock;
    private EventRoadGiftTracker good;

    protected override bool IsYetToCome => good.Status is MetaEvent_RoadGiftData.STATUS.NONE or MetaEvent_RoadGiftData.STATUS.LOCKED;

    protected override string Gone => IsYetToCome ? "" : base.Gone;

    public void Load(EventRoadGiftTracker shown, Func<Deal> offer)
    {
        good = shown;
        Load(offer, _ => EventSystemServiceStatic.DispatchAll(DataHelper.RefreshExpedition));
    }

    protected override void ShowLook(bool isGone) => padlock.Active = IsYetToCome;
}
