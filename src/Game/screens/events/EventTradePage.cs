using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the tokens of an event buy, "ui/event-trade": the ship between its friends, packs below, and at the foot the next gift.</summary>
public sealed class EventTradePage : Component
{
    /// <summary>The screen to which a trial leads back.</summary>
    private ScreenID screen;

    private TradedFigure ship;
    private List<TradedFigure> drones = [];

    /// <summary>Ties a ship that is still to be had to the drones that have a bonus with it.</summary>
    private SceneObject squadronEffect;

    private Button btnDemo;
    private SceneObject packHolder;
    private Template packPrefab;
    private List<ShopItemUi> packs = [];
    private NextPackCard next;

    private IEventData run;
    private Action changed;

    /// <param name="whenChanged">Something was had: other pages and the purse show it, too.</param>
    public void Show(IEventData shown, Action whenChanged)
    {
        (run, changed) = (shown, whenChanged);
        PanelController.Soon(ShowShip);
        PanelController.Soon(ShowDrones);
        PanelController.Soon(ShowPacks);
    }

    private void ShowShip()
    {
        var shop = run.TokenShop!;
        ship.Object.Active = shop.ForShip != null;
        if (shop.ForShip != null)
            ship.Load(() => run.TokenShop!.ForShip!(), Taken);
    }

    private void ShowDrones()
    {
        var shop = run.TokenShop!;
        var friends = shop.Drones;
        string together = shop.Ship == IMountInfo.MountType.None || friends.Count < 2 ? "" : FBUtils.SafeStringFormat(Terms.Get("UI/Event01SquadronTooltip"),
            [IMountInfo.Of(shop.Ship).mountName, .. friends.Select(friend => new PetDetail(friend().Goods[0].pet, isNew: false).myInfo.petName)]);
        foreach (var figure in drones.Prepend(ship))
            figure.Object.GetInChildren<Hint>()?.Text = together;
        for (int i = 0; i < drones.Count; i++)
        {
            drones[i].Object.Active = i < friends.Count;
            if (i < friends.Count)
                drones[i].Load(friends[i], Taken);
        }
        bool isToCome = shop.Ship != IMountInfo.MountType.None && !DataManager.Instance.mountData.ShipOf(shop.Ship).hasSummoned;
        btnDemo.Object.Active = isToCome;
        squadronEffect.Active = isToCome && GameInformation.instance.bonusCollectionDataSO.FavouritesOf(shop.Ship) is { Count: > 0 } favourites
            && favourites.TrueForAll(drone => friends.Any(friend => friend().Goods[0].pet is { } sold && sold.petType == drone.petType && sold.levelEvolution >= drone.levelEvolution));
    }

    private void ShowPacks()
    {
        var goods = run.TokenShop!.Packs;
        packs.Show(goods.Count, packPrefab, packHolder, (row, i) => row.Load(goods[i], Taken));
        next.Show(run, changed);
    }

    protected override void OnCreated() => btnDemo.Click = () => ShipDemoController.Instance.Offer(run.TokenShop!.Ship, screen, "Trade");

    /// <summary>What is left of the tokens changes what else can be had.</summary>
    private void Taken(List<WSRewardData>? given)
    {
        if (given == null)
            return;
        changed();
        if (given.Find(good => good.type == WSRewardData.RewardType.mount) is { } great)
            MainMenuScreenController.Current.ShowWon(DataManager.Instance.mountData.ShipOf(great.rewardMount));
    }
}

/// <summary>A ship or a drone for tokens, alive.</summary>
public sealed class TradedFigure : ShopItemUi
{
    private FormationPrefabHolder figure;
    private Text? txtWho;

    /// <summary>A ship has a moment of its own.</summary>
    protected override bool IsToldElsewhere => Deal.Goods[0].type == WSRewardData.RewardType.mount;

    protected override void ShowGoods()
    {
        var thing = Deal.Goods[0];
        if (thing.pet is { } drone)
        {
            figure.Show(new PetDetail(drone, isNew: false).GetCurrentModelInfo());
            return;
        }
        // Soul stones stand for their ship.
        var ship = DataManager.Instance.mountData.ShipOf(thing.item is { } stones ? ItemInfo.MountTypeFromItemId(stones.infoId) : thing.rewardMount);
        figure.Show(ship.GetCurrentModelInfo());
        txtWho?.Content = thing.item == null ? Markup.Named(ship.element, ship.myInfo.mountName) : $"{ship.myInfo.mountName}  {Markup.Amount(thing.item.infoId, thing.item.quantity)}";
    }
}

/// <summary>Gifts of an event that follow each other: the next one, and how far it is. A press shows all of them.</summary>
public sealed class NextPackCard : Component
{
    private Text txtTitle, txtHow;
    private SceneObject rewardHolder;
    private Template rewardPrefab;
    private ShopBuyButton btnTake;
    private WorthTag worth;
    private List<RewardCellController_v2> cells = [];

    /// <summary>Of the title, when the steps are told below it. Pages are filled before they are first seen.</summary>
    private float? aboveSteps;

    public void Show(IEventData run, Action changed)
    {
        var deal = run.NextPack;
        Object.Active = deal != null;
        if (deal == null)
            return;
        var (info, had) = (run.PackInfo!, run.PackData!);
        var level = info.levels[had.currentLevel];
        txtTitle.Content = FBUtils.SafeStringFormat(Terms.Get("Events/GiftOf"), had.currentLevel + 1, info.levels.Count);
        txtHow.Content = run.NextPackSteps;
        worth.Show(level.saleText);
        aboveSteps ??= txtTitle.Object.Frame!.Y;
        txtTitle.Object.Frame!.Y = txtHow.Content == "" ? 0 : aboveSteps.Value;
        cells.Show(level.rewards.Count, rewardPrefab, rewardHolder, (cell, i) => cell.SetData(level.rewards[i]));
        btnTake.Load(deal, () => Purchase.Start(run.NextPack!, _ => changed()));
        Object.Get<Button>()!.Click = () => PopupManager.Instance.Open<PopupEventGifts>("popups/event-gifts", popup => popup.Init(run, changed));
    }
}
