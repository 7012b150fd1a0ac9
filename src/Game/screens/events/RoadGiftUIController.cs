using System.Collections;
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The fortune tree. The chosen fruit is explained at the foot, where it is picked; the top leads to the next tree.</summary>
public sealed class RoadGiftUIController : EventScreen<MetaEvent_RoadGiftData>
{
    private const float TimeToFly = 0.35f;

    /// <summary>From one row to the next, and from fruit to fruit, where the tree has no place of its own.</summary>
    private const float RowHeight = 156, Across = 260;

    /// <summary>From a fruit to the helper.</summary>
    private static readonly Vector2 beside = new(-84, 76);

    /// <summary>The tree's crown with its fruits and ways.</summary>
    private SceneObject crown;

    /// <summary>Places for fruits, by the number of the node: 31 is the second one of the third row. Operators can hang more; the crown then becomes smaller.</summary>
    private SceneObject places;

    private SceneObject wayHolder, fruitHolder, helper;
    private Template fruitPrefab, wayPrefab;
    private List<RoadGiftItemView> listViews = [];
    private List<StoneWay> listLines = [];
    private PrizeCell prize;
    private Text txtWhat, txtThen;
    private Button btnPick;

    private EventTradePage trade;

    private readonly Countdown untilMidnight = new();
    private readonly Dictionary<int, Vector2> ground = [];
    private float middleOfCrown;
    private int chosen;
    private bool isPicking;

    protected override bool IsBusy => isPicking;

    protected override bool HasMore => true;

    public override IEnumerable<Action> Preparation => listViews.Making(places.Children.Count, fruitPrefab, fruitHolder);

    private EventRoadGiftTracker? Chosen => Event!.Data.Find(fruit => fruit.Node == chosen);

    public override void PanelWillAppear()
    {
        isPicking = false;
        base.PanelWillAppear();
        if (Event is not { IsEventActive: true, givedFirstReward: false } tree)
        {
            OfferGift();
            return;
        }
        tree.givedFirstReward = true;
        ApplicationManager.enableSave = true;
        Talk("Event_FortuneTree");
    }

    /// <summary>Picks the chosen fruit, or climbs on.</summary>
    public void OnPickClick()
    {
        if (isPicking || Chosen is not { } fruit)
            return;
        if (fruit.Status == MetaEvent_RoadGiftData.STATUS.LOCKED)
            PopupManager.Instance.CreateToast(Terms.Get("Error/PleaseCollectPreviuousReward"));
        else if (fruit.IsEndPath)
            Climb();
        else
            Purchase.Start(Event!.Fruit(fruit), given =>
            {
                if (given != null)
                    StartRoutine(ShowPicked(fruit, given));
            }, shows: false);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        middleOfCrown = crown.Frame!.Y;
    }

    protected override void GetMore() => PopupManager.Instance.OpenPanel<PopupBuyToken>("popups/event-tokens", Show, Event!);

    protected override void Refresh()
    {
        var tree = Event!;
        trade.Show(tree, Show);
        // The next one that can be had.
        if (Chosen is not { Status: not MetaEvent_RoadGiftData.STATUS.PURCHASED })
            chosen = tree.Data.FindLast(fruit => fruit.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE)?.Node ?? 0;
        var hanging = tree.Data;
        Spread(hanging);
        listViews.Show(hanging.Count, fruitPrefab, fruitHolder, (view, i) =>
        {
            var fruit = hanging[i];
            view.Object.LocalPosition = ground[fruit.Node];
            view.Show(fruit, Markup.Price(fruit.IsEndPath ? tree.NextTree : tree.Fruit(fruit)), fruit.Node == chosen, () => Choose(fruit.Node));
        });
        var steps = hanging.SelectMany(fruit => hanging.FindAll(next => fruit.NextNode.Contains(next.Node)).Select(next => (fruit, next))).ToList();
        listLines.Show(steps.Count, wayPrefab, wayHolder, (way, i) =>
        {
            var (from, to) = steps[i];
            way.Lay(ground[from.Node], ground[to.Node]);
            way.IsLit = to.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE || from.Status == MetaEvent_RoadGiftData.STATUS.PURCHASED && to.Status == MetaEvent_RoadGiftData.STATUS.PURCHASED;
        });
        ShowFoot(tree);
        if (ground.TryGetValue(chosen, out var place))
            Tween.MoveLocal(helper, place + beside, TimeToFly).Eased(Ease.InOutQuad).InRealTime();
    }

    private void Spread(List<EventRoadGiftTracker> fruits)
    {
        ground.Clear();
        float highest = places.Children.Max(place => place.LocalPosition.Y), lowest = places.Children.Min(place => place.LocalPosition.Y);
        foreach (var row in fruits.Select(fruit => fruit.Node).GroupBy(node => node / 10))
        {
            List<int> nodes = [.. row.Order()];
            for (int i = 0; i < nodes.Count; i++)
                ground[nodes[i]] = places.Find(nodes[i].ToString(CultureInfo.InvariantCulture))?.LocalPosition ?? new((i - (nodes.Count - 1) / 2f) * Across, lowest + (row.Key - 1) * RowHeight);
        }
        float top = ground.Values.Select(place => place.Y).DefaultIfEmpty(highest).Max(), scale = (highest - lowest) / Math.Max(top - lowest, highest - lowest);
        crown.LocalScale = new(scale);
        crown.Frame!.Y = middleOfCrown + lowest * (1 - scale);
    }

    private void Choose(int node)
    {
        if (isPicking)
            return;
        chosen = node;
        Show();
    }

    private void ShowFoot(MetaEvent_RoadGiftData tree)
    {
        untilMidnight.Stop();
        if (Chosen is not { } fruit)
            return;
        RoadGiftItemView.Fill(prize, fruit);
        if (fruit.IsEndPath)
        {
            ShowTop(tree);
            return;
        }
        txtWhat.Content = fruit.Item.Count == 1 ? prize.Name : FBUtils.SafeStringFormat(Terms.Get("Events/TreeGifts"), fruit.Item.Count);
        int opens = tree.Data.Count(next => next.Status == MetaEvent_RoadGiftData.STATUS.LOCKED && fruit.NextNode.Contains(next.Node));
        txtThen.Content = opens == 0 ? "" : fruit.NextNode.Contains(tree.Top?.Node ?? 0) ? Terms.Get("Events/TreeOpensTop") : FBUtils.SafeStringFormat(Terms.Get("Events/TreeOpensMore"), opens);
        btnPick.ShowPrice(Terms.Get("Events/TreePick"), tree.Fruit(fruit), fruit.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE ? "primary" : "secondary");
    }

    private void ShowTop(MetaEvent_RoadGiftData tree)
    {
        var next = tree.NextTree;
        (txtWhat.Content, txtThen.Content) = (Terms.Get("Events/TreeNext"), Terms.Get("Events/TreeNextAbout"));
        bool isReached = tree.Top!.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE;
        string price = tree.FreeClimbs > 0 ? FBUtils.SafeStringFormat(Terms.Get("Events/TreeFreeToday"), tree.FreeClimbs) : Markup.Price(next);
        btnPick.ShowPrice(Terms.Get("Events/TreeClimb"), price, next.Missing == null, next.IsOpen ? "primary" : "secondary");
        if (isReached && !next.IsOpen && !tree.IsLastTree)
            untilMidnight.Start(this, next.Next!(), left => btnPick.Caption = Markup.Priced(Terms.Get("Events/TreeClimb"), TimeLeft.Text(left)), Show);
    }

    private void Climb() => Purchase.Start(Event!.NextTree, given =>
    {
        if (given == null)
            return;
        chosen = 0;
        Moment.Play("tree-changes", crown, Show);
    });

    private IEnumerator ShowPicked(EventRoadGiftTracker fruit, List<WSRewardData> given)
    {
        isPicking = true;
        var view = listViews[Event!.Data.IndexOf(fruit)];
        yield return Moment.Play("fruit-pick", view.Object, () => view.Show(fruit, "", isChosen: false, () => Choose(fruit.Node)), to: helper);
        yield return ClaimRewardHelper.Instance.ShowClaimRewardUi(given, null);
        isPicking = false;
        Show();
        if (Event is { Top: null, NextTree.IsOpen: true })
            PopupManager.Instance.CreatePopupMessage(Terms.Get("UI/Notice"), Terms.Get("Events/RoadGiftEvent_PurchasedAll"), Constant.kOk, Climb);
    }
}
