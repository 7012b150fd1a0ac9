/*
 * Runs the fortune tree: it lays out the nodes, joins them with ways and explains the chosen one
 * at the foot. Refresh redraws all of it, and Grow has to fill ground first, because fruits, ways
 * and helper take their places from there. The button leads through OnPickClick to a purchase and
 * ShowPicked, or at the top to Climb. The fields chosen and isOwnChoice carry the selection from
 * one redraw to the next, and isPicking turns presses away while a picked fruit is shown.
 */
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

    private const int PaintedRows = 5;
    /// <summary>
    /// Rows are centred on x = 0; the lowest lies at y = -312 and each further one 156 higher.
    /// </summary>
    private const float LowestRow = -312, RowHeight = 156, WidthOfRow = 600, MostBetweenFruits = 280, FruitWidth = 124;

    /// <summary>The tree's crown with its fruits and ways.</summary>
    private SceneObject crown;

    /// <summary>Where the painted branches bear fruits, by the number of the node.</summary>
    private SceneObject places;

    /// <summary>A tree that is higher than the painted one is climbed.</summary>
    private ScrollView view;

    private Image scene;

    /// <summary>Behind the painted tree, and behind one of another shape.</summary>
    private Picture paintedScene, plainScene;

    private SceneObject wayHolder, fruitHolder, helper;
    private Template fruitPrefab, wayPrefab;
    private List<RoadGiftItemView> listViews = [];
    private List<StoneWay> listLines = [];
    private PrizeCell prize;
    private Text txtWhat, txtThen;
    private Button btnPick;

    private EventTradePage trade;

    private readonly Countdown untilMidnight = new();
    /// <summary>
    /// The number of a node, not an index into listViews; 0 when the tree has no next step.
    /// </summary>
    private int chosen;

    /// <summary>The player has pointed at it himself.</summary>
    private bool isOwnChoice;

    private bool isPicking;

    protected override bool IsBusy => isPicking;

    protected override bool HasMore => true;

    public override IEnumerable<Action> Preparation => listViews.Making(places.Children.Count, fruitPrefab, fruitHolder);

    /// <summary>Where each node hangs.</summary>
    private readonly Dictionary<int, Vector2> ground = [];

    private float fruitScale = 1;

    private EventRoadGiftTracker? Chosen => Event!.Data.Find(fruit => fruit.Node == chosen);

    public override void PanelWillOpen()
    {
        base.PanelWillOpen();
        isOwnChoice = false;
    }

    public override void PanelWillAppear()
    {
        // If ShowPicked did not reach its end, the flag would still be set, and both picking and
        // choosing would stay blocked.
        isPicking = false;
        base.PanelWillAppear();
    }

    protected override void Greet()
    {
        if (Event is not { IsEventActive: true, givedFirstReward: false } tree)
        {
            OfferGift();
            return;
        }
        // Set before the talk, so that a later call takes the branch above and offers the gift
        // instead.
        tree.givedFirstReward = true;
        ApplicationManager.enableSave = true;
        Talk("Event_FortuneTree");
    }

    /// <summary>Picks the chosen fruit, or climbs on.</summary>
    public void OnPickClick()
    {
        if (isPicking || Chosen is not { } fruit)
            return;
        // Tested before the end of the path, so a top that is still locked brings the toast and
        // does not reach Climb.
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
        // The player's own choice holds as long as its node exists and is not purchased. Otherwise
        // the selection goes to the next step, and counts as automatic again.
        if (!isOwnChoice || Chosen is not { Status: not MetaEvent_RoadGiftData.STATUS.PURCHASED })
            (chosen, isOwnChoice) = (tree.NextStep?.Node ?? 0, false);
        Grow(tree.Data);
        listViews.Show(tree.Data.Count, fruitPrefab, fruitHolder, (view, i) =>
        {
            var fruit = tree.Data[i];
            view.Object.LocalPosition = ground[fruit.Node];
            view.Object.LocalScale = new(fruitScale);
            view.Show(fruit, Markup.Price(fruit.IsEndPath ? tree.NextTree : tree.Fruit(fruit)), fruit.Node == chosen, () => Choose(fruit.Node));
        });
        // One pair for each link: a fruit that names two nodes of this tree gives two ways, and a
        // number without a node here gives none.
        var steps = tree.Data.SelectMany(fruit => tree.Data.FindAll(next => fruit.NextNode.Contains(next.Node)).Select(next => (fruit, next))).ToList();
        listLines.Show(steps.Count, wayPrefab, wayHolder, (way, i) =>
        {
            var (from, to) = steps[i];
            way.Lay(ground[from.Node], ground[to.Node]);
            // A way to an available fruit is lit whatever its start. One to a purchased fruit also
            // needs a purchased start, so of two ways into it the one from an unpicked fruit stays
            // dark.
            way.IsLit = to.Status == MetaEvent_RoadGiftData.STATUS.AVAILABLE || from.Status == MetaEvent_RoadGiftData.STATUS.PURCHASED && to.Status == MetaEvent_RoadGiftData.STATUS.PURCHASED;
        });
        ShowFoot(tree);
        // With chosen at 0 and no such node, the view is not scrolled and the helper stays where
        // it is.
        if (!ground.TryGetValue(chosen, out var place))
            return;
        view.Center(listViews[tree.Data.FindIndex(fruit => fruit.Node == chosen)].Object.Frame!);
        Tween.MoveLocal(helper, place + beside, TimeToFly).Eased(Ease.InOutQuad).InRealTime();
    }

    /// <summary>The painted tree bears its fruits on its branches. One of another shape goes by their numbers: ten times the row, and the place there.</summary>
    private void Grow(List<EventRoadGiftTracker> fruits)
    {
        ground.Clear();
        // Nodes 11, 12 and 31 give the rows [11, 12] and [31]. Height goes by the position among
        // the rows, not by the tens, so the missing 20s leave no gap.
        var lines = fruits.Select(fruit => fruit.Node).Distinct().GroupBy(node => node / 10).OrderBy(line => line.Key).Select(line => line.Order().ToList()).ToList();
        // A single node without a painted place is enough to lay out the whole tree by its
        // numbers. An empty tree counts as painted, which keeps Max below from running on no rows.
        bool isPainted = fruits.TrueForAll(fruit => PlaceOf(fruit.Node) != null);
        scene.Picture = isPainted ? paintedScene : plainScene;
        // The widest row sets the size for the whole tree: six fruits stand 120 apart and shrink
        // to 120 / 124, about 0.97, while five stand 150 apart and keep their full size.
        fruitScale = Math.Min(1, isPainted ? 1 : WidthOfRow / Math.Max(lines.Max(line => line.Count) - 1, 1) / FruitWidth);
        foreach (var (row, line) in lines.Index())
        {
            // Three fruits would stand 600 / 2 = 300 apart, are held to 280 and come to lie at
            // -280, 0 and 280. A single one lies at 0.
            float step = Math.Min(WidthOfRow / Math.Max(line.Count - 1, 1), MostBetweenFruits);
            foreach (var (i, node) in line.Index())
                ground[node] = isPainted ? PlaceOf(node)!.LocalPosition : new((i - (line.Count - 1) / 2f) * step, LowestRow + row * RowHeight);
        }
        // Seven rows are two more than the painted five, so the content becomes 312 higher than
        // the viewport, and the crown below is moved down by the same 312.
        float height = view.Viewport.Size.Y + Math.Max(lines.Count - PaintedRows, 0) * RowHeight;
        view.Vertical = lines.Count > PaintedRows;
        view.Content.Size = view.Content.Size with { Y = height };
        crown.LocalPosition = crown.LocalPosition with { Y = view.Viewport.Size.Y / 2 - height };
    }

    /// <summary>
    /// The children of places must be named with the plain node number, such as "11", to be found.
    /// </summary>
    private SceneObject? PlaceOf(int node) => places.Find(node.ToString(CultureInfo.InvariantCulture));

    private void Choose(int node)
    {
        if (isPicking)
            return;
        (chosen, isOwnChoice) = (node, true);
        Show();
    }

    private void ShowFoot(MetaEvent_RoadGiftData tree)
    {
        // The countdown from ShowTop writes the caption of the same button, and would write over
        // the price of a fruit chosen after it.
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
        // Counts just what is still locked: links to one locked and one available node give 1. At
        // 0 the line below stays empty, even if the top is among the links.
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
        btnPick.ShowPrice(Terms.Get("Events/TreeClimb"), price, next.Missing == null, next.IsOpen && tree.NextStep == tree.Top ? "primary" : "secondary");
        // Waiting is shown only when the top is reached, the climb is closed, another tree follows
        // and the deal can tell its next time. At the end Show redraws the foot.
        if (isReached && !next.IsOpen && !tree.IsLastTree && next.Next is { } again)
            untilMidnight.Start(this, again(), left => btnPick.Caption = Markup.Priced(Terms.Get("Events/TreeClimb"), TimeLeft.Text(left)), Show);
    }

    /// <summary>Whoever leaves fruits behind is asked.</summary>
    private void Climb()
    {
        var next = Event!.NextTree;
        // The question comes only if the climb could go ahead and fruits are left; otherwise
        // Purchase.Start takes over at once.
        if (next is { IsOpen: true, Missing: null } && Event.FruitsLeft is > 0 and var left)
            Purchase.Ask(Terms.Get("Events/TreeNext"), FBUtils.Counted("Events/TreeFruitsLeft", left), next, Turn, brings: Terms.Get("Events/TreeClimb"), loses: Event.HasRipeFruit);
        else
            Purchase.Start(next, Turn);

        void Turn(List<WSRewardData>? given)
        {
            if (given == null)
                return;
            // The choice belonged to the old tree. The new one may have a node of the same number,
            // which Refresh would then keep as chosen.
            isOwnChoice = false;
            Moment.Play("tree-changes", crown, Show);
        }
    }

    private IEnumerator ShowPicked(EventRoadGiftTracker fruit, List<WSRewardData> given)
    {
        isPicking = true;
        // The views stand in the order of Data, so the index of the fruit is also that of its
        // view.
        var picked = listViews[Event!.Data.IndexOf(fruit)];
        // Who went elsewhere now would never be told what was in it.
        using var touches = ScreenOverlayCanvasManager.Instance.HoldTouches(this);
        yield return Moment.Play("fruit-pick", picked.Object, () => picked.Show(fruit, "", isChosen: false, () => Choose(fruit.Node)), to: helper);
        // Let go here and not at the end of the method, or touches would still be held while the
        // rewards are shown.
        touches.Dispose();
        yield return ClaimRewardHelper.Instance.ShowClaimRewardUi(given, null);
        isPicking = false;
        Show();
        // A tree with a top is climbed from there; one without is left through the button of this
        // message.
        if (Event is { Top: null, NextTree.IsOpen: true })
            PopupManager.Instance.CreatePopupMessage(Terms.Get("UI/Notice"), Terms.Get("Events/RoadGiftEvent_PurchasedAll"), Constant.kOk, Climb);
    }
}
