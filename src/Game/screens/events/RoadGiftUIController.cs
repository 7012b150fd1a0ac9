using System.Collections;
using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The fortune tree. The chosen fruit is explained at the foot, where it is picked; the top leads to the next tree.</summary>
public sealed class RoadGiftUIController : EventScreen<MetaEvent_RoadGiftData>
{
    private const float TimeToFly = 0.35f;

    /// <summary>From a fruit to the helper.</summary>
    private static readonly Vector2 beside = new(-84, 76);

    /// <summary>The tree's crown with its fruits and ways.</summary>
    private SceneObject crown;

    /// <summary>Places for fruits, by the number of the node.</summary>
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

    protected override void GetMore() => PopupManager.Instance.OpenPanel<PopupBuyToken>("popups/event-tokens", Show, Event!);

    protected override void Refresh()
    {
        var tree = Event!;
        trade.Show(tree, Show);
        // The next one that can be had.
        if (Chosen is not { Status: not MetaEvent_RoadGiftData.STATUS.PURCHASED })
            chosen = tree.Data.FindLast(fruit => fruit.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE)?.Node ?? 0;
        var hanging = tree.Data.FindAll(fruit => PlaceOf(fruit.Node) != null);
        listViews.Show(hanging.Count, fruitPrefab, fruitHolder, (view, i) =>
        {
            var fruit = hanging[i];
            view.Object.LocalPosition = PlaceOf(fruit.Node)!.LocalPosition;
            view.Show(fruit, Markup.Price(fruit.IsEndPath ? tree.NextTree : tree.Fruit(fruit)), fruit.Node == chosen, () => Choose(fruit.Node));
        });
        var steps = hanging.SelectMany(fruit => hanging.FindAll(next => fruit.NextNode.Contains(next.Node)).Select(next => (fruit, next))).ToList();
        listLines.Show(steps.Count, wayPrefab, wayHolder, (way, i) =>
        {
            var (from, to) = steps[i];
            way.Lay(PlaceOf(from.Node)!.Frame!, PlaceOf(to.Node)!.Frame!);
            way.IsLit = from.Status == MetaEvent_RoadGiftData.STATUS.PURCHASED && to.Status != MetaEvent_RoadGiftData.STATUS.LOCKED;
        });
        ShowFoot(tree);
        if (PlaceOf(chosen) is { } place)
            Tween.MoveLocal(helper, place.LocalPosition + beside, TimeToFly).Eased(Ease.InOutQuad).InRealTime();
    }

    private SceneObject? PlaceOf(int node) => places.Find(node.ToString(CultureInfo.InvariantCulture));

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
