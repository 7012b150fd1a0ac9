using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Which button the keys work on. Arrows and Tab move it, Enter and space press it; with nothing chosen they press the
/// screen's main button. The mark around it shows up with the first key and goes with the next touch.
/// </summary>
public sealed class KeyFocus
{
    private static readonly (Key Key, Vector2 Direction)[] arrows =
        [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY)];

    private readonly List<Selectable> candidates = [];

    /// <summary>In which Tab goes from one to the next.</summary>
    private readonly List<Selectable> order = [];

    private Canvas? markCanvas;
    private RectFrame? mark;
    private bool showsMark;

    /// <summary>An arrow has led there since the last press.</summary>
    private bool hasAimed;

    /// <summary>Scrolls on until it brings up what the keys lead to.</summary>
    private ScrollView? leading;
    private Vector2 leadingTo;

    /// <summary>Where the keys go back to as soon as the last popup over it is gone.</summary>
    private Held<Selectable> covered;

    /// <summary>Where the keys last chose or pressed something.</summary>
    private Bounds place;

    /// <summary>What was there has gone, or answers no more: as long as its screen is there they go on beside it, not at the top.</summary>
    private (Bounds Place, Canvas? Screen)? gone;

    public Selectable? Current { get; private set; }

    /// <summary>The button that the keys have led to; nothing while the player uses the pointer.</summary>
    public Selectable? Marked => showsMark ? Current : null;

    /// <summary>Enter or space has pressed it and is still down.</summary>
    public Selectable? Held { get; private set; }

    /// <summary>Off where the player has just used the space bar for something else, and may still be hitting it.</summary>
    public bool SpacePresses { get; set; } = true;

    /// <summary>Keys are letters for a text field now.</summary>
    public bool WantsText => Current?.WantsText == true;

    public void Set(Selectable? selectable)
    {
        (gone, hasAimed) = (null, false);
        if (Current == selectable)
            return;
        var before = Current;
        Current = selectable;
        before?.LoseFocus();
        selectable?.GainFocus();
    }

    /// <summary>For a popup that has gone. A player who has taken to the pointer since stays there.</summary>
    public void GoBackTo(Selectable? selectable)
    {
        // An answer goes with its question: what lay below that one counts, as long as its screen is there.
        if (covered.Current is { Object.Parent.ActiveInScene: true } below && selectable is not { Object.ActiveInScene: true })
            selectable = below;
        covered = default;
        if (!showsMark || Current != null || !selectable.Alive())
            return;
        FindCandidates();
        // Its answer may have opened the next popup over it, which then leads back here.
        if (candidates.Contains(selectable))
            Set(selectable);
        else
        {
            covered = new(selectable);
            var bounds = selectable.Object.Frame!.WorldBounds;
            var canvas = selectable.Object.GetInParents<Canvas>();
            if (!selectable.Answers && selectable.Object.Parent is { ActiveInScene: true } && World.Current.Get<Screens>().At(bounds.Center)?.Object.GetInParents<Canvas>() == canvas)
                gone = (bounds, canvas);
        }
    }

    internal void Pressed(Selectable? selectable)
    {
        (showsMark, covered) = (false, default);
        Set(selectable is { IsUsable: true } ? selectable : null);
    }

    internal void Left(Selectable selectable)
    {
        if (Current == selectable)
            Lose();
    }

    private void Lose()
    {
        // With a whole panel everything changes, and the next one begins anew.
        var around = Current!.Object.Parent;
        Set(null);
        gone = showsMark && around is { ActiveInScene: true } ? (place, around.GetInParents<Canvas>()) : null;
    }

    internal void Run(Input input)
    {
        if (Current is { Answers: false } or { TakesKeys: false })
            Lose();
        if (!input.IsHeld(Key.Enter) && !input.IsHeld(Key.Space) || Held is not { IsUsable: true })
            Held = null;
        Current?.TakeText(input);
        if (leading != null)
            Lead();
        if (input.IsTyped(Key.Tab))
            MoveInOrder(input.IsHeld(Key.LeftShift) || input.IsHeld(Key.RightShift) ? -1 : 1);
        foreach (var (key, direction) in arrows)
        {
            if (input.IsTyped(key) && Current?.TakeKey(key) != true)
                MoveTowards(direction);
        }
        if (input.IsPressed(Key.Enter) || SpacePresses && input.IsPressed(Key.Space) && !WantsText)
            Activate();
        ShowMark();
    }

    private void Activate()
    {
        var touches = World.Current.Get<Touches>();
        FindCandidates();
        // Nobody sees what was clicked last: the main button comes first then. What a popup covers by now must not be pressed through it.
        var chosen = Current != null && candidates.Contains(Current) ? Current : null;
        // Something lies over the marked one for a moment: nothing else was meant.
        bool isCovered = Marked != null && chosen == null;
        Held = isCovered ? null : chosen != null && (showsMark || chosen.WantsText) ? chosen : MainButton() ?? chosen;
        if (Held != null && !touches.IsMeant(Held.Object, at: null))
            Held = null;
        touches.CountPress(Held?.Object, hasAimed ? Held?.Object.Frame!.WorldMiddle : null);
        hasAimed = false;
        if (Held != null && Held == Marked)
            place = Held.Object.Frame!.WorldBounds;
        Held?.Activate();
    }

    /// <summary>Of the popup in front. One that is pale says why, unless another one can be used.</summary>
    private Selectable? MainButton() =>
        candidates.FindLast(static candidate => candidate is Button { IsMain: true, IsUsable: true }) ?? candidates.FindLast(static candidate => candidate is Button { IsMain: true });

    private void MoveInOrder(int step)
    {
        FindCandidates();
        if (candidates.Count == 0)
            return;
        if (BesideGone() is { } beside)
        {
            Choose(beside);
            return;
        }
        var from = Current;
        // A list moves under the keys. What it brings up waits for the next round, or they would not get out of a long one; what it has put out of sight comes back.
        if (from != null && ListAround(from.Object) is { } list && order.IndexOf(from) is >= 0 and int place)
        {
            do
                place += step;
            while (place >= 0 && place < order.Count && !candidates.Contains(order[place]) && !(order[place].Answers && order[place].Object.IsChildOf(list.Object)));
            if (place >= 0 && place < order.Count)
            {
                Choose(order[place]);
                return;
            }
            from = null;
        }
        // Ships and drones never stand still: whoever changed his place in the middle of a round would be passed by.
        if (order.Count != candidates.Count || !order.TrueForAll(candidates.Contains))
            PutInOrder();
        int index = from == null ? -1 : order.IndexOf(from);
        index = index < 0 ? (step > 0 ? 0 : order.Count - 1) : (index + step + order.Count) % order.Count;
        Choose(order[index]);
    }

    /// <summary>Line by line, as one reads.</summary>
    private void PutInOrder()
    {
        const float heightOfLine = 0.1f;
        order.Clear();
        order.AddRange(candidates.OrderByDescending(static candidate => candidate.Object.Frame!.WorldMiddle.Y));
        for (int start = 0, end; start < order.Count; start = end)
        {
            float top = order[start].Object.Frame!.WorldMiddle.Y;
            for (end = start + 1; end < order.Count && top - order[end].Object.Frame!.WorldMiddle.Y <= heightOfLine;)
                end++;
            order.Sort(start, end - start, Comparer<Selectable>.Create(static (a, b) => a.Object.Frame!.WorldMiddle.X.CompareTo(b.Object.Frame!.WorldMiddle.X)));
        }
    }

    private void MoveTowards(Vector2 direction)
    {
        FindCandidates();
        if (Current == null)
        {
            if (candidates.Count > 0)
                Choose(BesideGone() ?? MainButton() ?? candidates[0]);
            return;
        }
        leading = null;
        var next = Nearest(direction, within: null);
        // A list is left only at its end.
        for (var view = ListAround(Current.Object); view != null; view = ListAround(view.Object))
        {
            if (next?.Object.IsChildOf(view.Object) == true)
                break;
            if (!view.Advance(direction))
                continue;
            (leading, leadingTo) = (view, direction);
            return;
        }
        if (next != null)
            Choose(next);
    }

    private Selectable? BesideGone() =>
        gone is { Screen.Object.ActiveInScene: true, Place.Center: var middle } ? candidates.MinBy(candidate => Vector2.DistanceSquared(candidate.Object.Frame!.WorldMiddle, middle)) : null;

    private void Lead()
    {
        FindCandidates();
        if (Current != null && leading.Alive() && Nearest(leadingTo, leading.Object) is { } next)
            Choose(next);
        else if (Current != null && leading.Alive() && leading.IsMoving)
            return;
        leading = null;
    }

    private static ScrollView? ListAround(SceneObject place) => place.Parent?.GetInParents<ScrollView>();

    private Selectable? Nearest(Vector2 direction, SceneObject? within)
    {
        var from = Current!.Object.Frame!.WorldBounds;
        Selectable? best = null;
        float bestDistance = float.MaxValue;
        foreach (var candidate in candidates)
        {
            if (candidate == Current || within != null && !candidate.Object.IsChildOf(within))
                continue;
            float distance = Distance(from, candidate.Object.Frame!.WorldBounds, direction);
            if (distance >= bestDistance)
                continue;
            best = candidate;
            bestDistance = distance;
        }
        return best;
    }

    /// <summary>Endless to what lies more to another side: each place is reached by one of the four arrows, and no arrow leaps aside.</summary>
    private static float Distance(Bounds from, Bounds to, Vector2 direction)
    {
        var way = to.Center - from.Center;
        float along = Vector2.Dot(way, direction);
        var gap = Vector2.Abs(way) - (from.Size + to.Size) / 2;
        float ahead = Vector2.Dot(gap, Vector2.Abs(direction)), aside = gap.X + gap.Y - ahead;
        if (along < 0.05f || ahead < aside)
            return float.MaxValue;
        return ahead + Math.Max(0, aside) * 2.5f + (way - direction * along).Length() * 0.5f;
    }

    private void Choose(Selectable selectable)
    {
        showsMark = true;
        Set(selectable);
        hasAimed = true;
        place = selectable.Object.Frame!.WorldBounds;
        ListAround(selectable.Object)?.Reveal(selectable.Object.Frame!);
    }

    /// <summary>Everything that answers and that no popup covers.</summary>
    private void FindCandidates()
    {
        candidates.Clear();
        var screens = World.Current.Get<Screens>();
        screens.CollectSelectables(candidates);
        candidates.RemoveAll(candidate =>
            !candidate.Answers || !candidate.TakesKeys || candidate is Slider { IsBar: true } || !screens.Reaches(candidate.Object));
    }

    private void ShowMark()
    {
        bool shows = showsMark && Current != null;
        if (!shows && mark == null)
            return;
        if (!mark.Alive())
        {
            markCanvas = Canvas.Create("Key focus", "Overlay", 1000);
            markCanvas.Object.KeptAcrossScenes = true;
            markCanvas.TakesTouches = false;
            var image = new SceneObject("Mark", markCanvas.Object).Add<Image>();
            image.Picture = World.Current.Find<PictureSource>()?.Get("ui/marks/key-focus");
            image.TakesTouches = false;
            mark = image.Frame;
        }
        mark.Object.Active = shows;
        if (!shows)
            return;
        var bounds = Current!.Object.Frame!.WorldBounds;
        mark.Object.Position = bounds.Center;
        mark.Size = bounds.Size * View.CanvasScale + new Vector2(16);
    }
}
