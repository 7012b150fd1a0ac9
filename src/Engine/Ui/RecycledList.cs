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

    /// <summary>How far beyond the view rows are already there: for rows with something that stands out.</summary>
    private float reach;

    [NotCopied] private List<Shown>? shownRows;
    [NotCopied] private List<SceneObject>? spareRows;
    private Action<SceneObject, int>? fill;

    public int Count { get; private set; }

    public int Columns => columns;

    public ScrollView View => view ??= Get<ScrollView>()!;

    /// <summary>Makes a row when no template is set.</summary>
    public Func<SceneObject>? MakeRow { get; set; }

    private List<Shown> ShownRows => shownRows ??= [];

    private List<SceneObject> Spare => spareRows ??= [];

    private float Step => rowSize.Y + spacing.Y;

    /// <summary>The action fills a row with the entry of a number whenever one comes into sight.</summary>
    public void Show(int count, Action<SceneObject, int> fillRow, bool fromTop = true)
    {
        fill = fillRow;
        Count = count;
        for (int i = ShownRows.Count - 1; i >= 0; i--)
            PutAway(i);
        int lines = (count + columns - 1) / columns;
        View.Content.Height = Math.Max(0, lines * Step - spacing.Y) + padding.Y + padding.W;
        if (fromTop)
        {
            View.Stop();
            View.VerticalNormalizedPosition = 1;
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
        float hidden = View.Content.Height - View.Viewport.Height;
        if (hidden <= 0)
            return;
        float top = padding.Y + index / columns * Step + rowSize.Y / 2 - View.Viewport.Height / 2;
        top = Math.Clamp(top, 0, hidden);
        if (atOnce)
            View.VerticalNormalizedPosition = 1 - top / hidden;
        else
            View.GlideTo(View.Content.AnchoredPosition with { Y = top });
    }

    /// <summary>The row that shows an entry now.</summary>
    public SceneObject? RowOf(int index) => ShownRows.Find(entry => entry.Index == index).Row;

    protected internal override void OnAfterFrame() => Update();

    private void Update()
    {
        if (fill == null)
            return;
        float top = (1 - View.VerticalNormalizedPosition) * Math.Max(0, View.Content.Height - View.Viewport.Height) - padding.Y;
        int first = Math.Max(0, (int)MathF.Floor((top - reach) / Step)) * columns;
        int end = Math.Min(Count, ((int)MathF.Floor((top + reach + View.Viewport.Height) / Step) + 1) * columns);
        for (int i = ShownRows.Count - 1; i >= 0; i--)
        {
            if (ShownRows[i].Index < first || ShownRows[i].Index >= end)
                PutAway(i);
        }
        for (int index = first; index < end; index++)
        {
            if (!IsShown(index))
                Add(index);
        }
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
        var frame = made.Frame!;
        float room = View.Content.Width - padding.X - padding.Z - spacing.X * (columns - 1);
        float width = rowSize.X > 0 ? rowSize.X : room / columns;
        float left = padding.X + (room - width * columns) / 2;
        frame.Place(0, left + index % columns * (width + spacing.X), width);
        frame.Place(1, padding.Y + index / columns * Step, rowSize.Y);
        ShownRows.Add(new(made, index));
        Fill(made, index);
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
