using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// Rows of a scroll view, made only for what is in sight and used again for others, so that thousands cost as much as
/// ten. All rows have one size; with several columns they make a grid.
/// </summary>
public sealed class RecycledList : Component
{
    private readonly record struct Shown(SceneObject Row, int Index);

    private ScrollView? view;

    /// <summary>What a row is made from.</summary>
    private Template? row;

    private Vector2 rowSize = new(0, 126);
    private Vector2 spacing = new(8);
    private Vector4 padding;
    private int columns = 1;

    /// <summary>The list runs from left to right; columns then lie one below the other.</summary>
    public bool IsHorizontal;

    /// <summary>Seconds from one row to the next as they appear; 0 for all at once.</summary>
    private float pause;

    /// <summary>How far beyond the view rows are already there: for rows with something that stands out.</summary>
    private float reach;

    [NotCopied] private List<Shown>? shownRows;
    [NotCopied] private List<SceneObject>? spareRows;
    private Action<SceneObject, int>? fill;
    private double begun;

    public int Count { get; private set; }

    public int Columns => columns;

    public ScrollView View => view ??= Get<ScrollView>()!;

    /// <summary>Makes a row when no template is set.</summary>
    public Func<SceneObject>? MakeRow { get; set; }

    private List<Shown> ShownRows => shownRows ??= [];

    private List<SceneObject> Spare => spareRows ??= [];

    /// <summary>The axis on which it runs, and where it begins there.</summary>
    private int Along => IsHorizontal ? 0 : 1;

    private float Before => IsHorizontal ? padding.X : padding.Y;

    private float After => IsHorizontal ? padding.Z : padding.W;

    private float Step => rowSize[Along] + spacing[Along];

    /// <summary>From 0 at its beginning to 1 at its end.</summary>
    private float Way
    {
        get => IsHorizontal ? View.HorizontalNormalizedPosition : 1 - View.VerticalNormalizedPosition;
        set
        {
            if (IsHorizontal)
                View.HorizontalNormalizedPosition = value;
            else
                View.VerticalNormalizedPosition = 1 - value;
        }
    }

    private float Hidden => View.Content.Size[Along] - View.Viewport.Size[Along];

    /// <summary>The action fills a row with the entry of a number whenever one comes into sight. Rows that stay in sight stay under the hand, and so do the keys.</summary>
    public void Show(int count, Action<SceneObject, int> fillRow, bool fromTop = true)
    {
        fill = fillRow;
        Count = count;
        int lines = (count + columns - 1) / columns;
        float length = Math.Max(0, lines * Step - spacing[Along]) + Before + After;
        if (IsHorizontal)
            View.Content.Width = length;
        else
            View.Content.Height = length;
        if (fromTop)
        {
            View.Stop();
            Way = 0;
            begun = World.Clock.RealNow;
        }
        PutAwayUnseen();
        foreach (var (shownRow, index) in ShownRows.ToArray())
        {
            Place(shownRow.Frame!, index);
            Fill(shownRow, index);
        }
        Update();
    }

    /// <summary>Fills the rows in sight anew.</summary>
    public void Refresh()
    {
        foreach (var (shownRow, index) in ShownRows)
            Fill(shownRow, index);
    }

    /// <summary>Moves so that an entry lies in the middle.</summary>
    public void ScrollTo(int index, bool atOnce = false)
    {
        float hidden = Hidden;
        if (hidden <= 0)
            return;
        float start = Math.Clamp(Before + index / columns * Step + rowSize[Along] / 2 - View.Viewport.Size[Along] / 2, 0, hidden);
        var from = View.Content.AnchoredPosition;
        Way = start / hidden;
        if (atOnce)
            return;
        var goal = View.Content.AnchoredPosition;
        View.Content.AnchoredPosition = from;
        View.GlideTo(goal);
    }

    /// <summary>The row that shows an entry now.</summary>
    public SceneObject? RowOf(int index) => ShownRows.Find(entry => entry.Index == index).Row;

    protected internal override void OnAfterFrame() => Update();

    private void Update()
    {
        if (fill == null)
            return;
        var (first, end) = PutAwayUnseen();
        for (int index = first; index < end; index++)
        {
            if (!IsShown(index))
                Add(index);
        }
    }

    /// <returns>What can be seen.</returns>
    private (int First, int End) PutAwayUnseen()
    {
        float start = Way * Math.Max(0, Hidden) - Before;
        int first = Math.Max(0, (int)MathF.Floor((start - reach) / Step)) * columns;
        int end = Math.Min(Count, ((int)MathF.Floor((start + reach + View.Viewport.Size[Along]) / Step) + 1) * columns);
        if (pause > 0)
            end = (int)Math.Min(end, first + Math.Floor((World.Clock.RealNow - begun) / pause) + 1);
        for (int i = ShownRows.Count - 1; i >= 0; i--)
        {
            if (ShownRows[i].Index < first || ShownRows[i].Index >= end)
                PutAway(i);
        }
        return (first, end);
    }

    private bool IsShown(int index)
    {
        for (int i = 0; i < ShownRows.Count; i++)
        {
            if (ShownRows[i].Index == index)
                return true;
        }
        return false;
    }

    private void Add(int index)
    {
        SceneObject made;
        if (Spare.Count > 0)
        {
            made = Spare[^1];
            Spare.RemoveAt(Spare.Count - 1);
        }
        else
        {
            made = row != null ? row.Instantiate(View.Content.Object) : MakeRow!();
            made.SetParent(View.Content.Object, keepWorldPlace: false);
        }
        made.Active = true;
        Place(made.Frame!, index);
        ShownRows.Add(new(made, index));
        Fill(made, index);
    }

    private void Place(RectFrame frame, int index)
    {
        int across = 1 - Along;
        var (near, far) = IsHorizontal ? (padding.Y, padding.W) : (padding.X, padding.Z);
        float room = View.Content.Size[across] - near - far - spacing[across] * (columns - 1);
        float width = rowSize[across] > 0 ? rowSize[across] : room / columns;
        float side = near + (room - width * columns) / 2;
        frame.Place(across, side + index % columns * (width + spacing[across]), width);
        frame.Place(Along, Before + index / columns * Step, rowSize[Along]);
    }

    /// <summary>One entry that cannot be shown does not keep the others from it.</summary>
    private void Fill(SceneObject made, int index)
    {
        try
        {
            fill!(made, index);
        }
        catch (Exception error)
        {
            World.Log.Error($"{Object.PathInScene}: entry {index} cannot be shown", error);
        }
    }

    private void PutAway(int place)
    {
        var gone = ShownRows[place].Row;
        ShownRows.RemoveAt(place);
        gone.Active = false;
        Spare.Add(gone);
    }
}
