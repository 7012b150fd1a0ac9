/*
 * Draws a list of lines with a row of buttons, for pages that supply Summary, Actions and Lines.
 * Show takes a fresh set of lines, lets Fill draw the rows and makes the buttons, either of the
 * chosen line or of the page. A click on a row changes the choice and shows again; a click on a
 * button goes through Do, which runs the action and refreshes the bench.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A page of the player bench: a list of what the player owns, and a button for each thing that can be done with the chosen line.</summary>
public abstract class ListBench : BenchPage
{
    /// <summary>
    /// Subject is compared by reference, so Lines must hand out the same object for the same thing
    /// on each call, or the choice is lost on redrawing.
    /// </summary>
    protected sealed record Line(object Subject, Picture? Icon, int Rarity, string Title, string About, params BenchAction[] Actions);

    /// <summary>Answers with what to tell, or with nothing.</summary>
    protected sealed record BenchAction(string Caption, Func<string> Do);

    private RecycledList list;
    private SceneObject actions;
    private Text summary;
    private Template button;

    /// <summary>
    /// Show sets this before it fills the list, since Fill looks rows up here by index.
    /// </summary>
    [NotCopied] private List<Line> lines;
    /// <summary>
    /// Null while nothing is chosen. It outlives a redraw, so a line stays chosen after its action
    /// has run.
    /// </summary>
    [NotCopied] private object? chosen;

    protected static DataManager Save => DataManager.Instance;

    protected abstract string Summary { get; }

    /// <summary>While no line is chosen.</summary>
    protected abstract IEnumerable<BenchAction> Actions { get; }

    protected abstract IEnumerable<Line> Lines();

    /// <summary>An operation that answers by a callback.</summary>
    protected static BenchAction Ask<T>(string caption, Action<Action<T>> operation, Func<T, object> tell) => new(caption, () =>
    {
        // This stands unless the operation calls back before it returns; a later answer is not
        // told.
        string? answer = "No answer";
        operation(result => answer = tell(result)?.ToString());
        return answer;
    });

    protected static BenchAction Act(string caption, Action operation) => new(caption, () =>
    {
        operation();
        // Null keeps Do from raising a toast.
        return null!;
    });

    protected override void Show()
    {
        lines = [.. Lines()];
        summary.Content = Summary;
        list.Show(lines.Count, Fill, fromTop: false);
        // The copy keeps the loop steady while children are destroyed.
        foreach (var former in actions.Children.ToArray())
            former.Destroy();
        // A choice that is no longer listed falls back to the page's actions. A chosen line with
        // no actions of its own has an empty array, not null, and so shows no buttons.
        foreach (var action in lines.Find(line => line.Subject == chosen)?.Actions ?? Actions)
        {
            var made = button.Instantiate<Button>(actions);
            made.Object.Name = made.Caption = action.Caption;
            made.Click = () => Do(action);
        }
    }

    private void Fill(SceneObject row, int index)
    {
        var line = lines[index];
        row.Find("Cell")!.Get<Image>()!.Picture = Assets.Load<Picture>($"ui/cells/cell-{Math.Clamp(line.Rarity, 1, 7)}");
        row.Find("Cell/Icon")!.Get<Image>()!.Picture = line.Icon;
        row.Find("Cell/Selected")!.Active = line.Subject == chosen;
        row.Find("Title")!.Get<Text>()!.Content = line.Title;
        row.Find("About")!.Get<Text>()!.Content = line.About;
        row.Get<Button>()!.Click = () =>
        {
            // A second click on the same row clears the choice.
            chosen = chosen == line.Subject ? null : line.Subject;
            Show();
        };
    }

    private void Do(BenchAction action)
    {
        string told = action.Do();
        if (!string.IsNullOrEmpty(told))
            PopupManager.Instance.CreateToast(told);
        // The whole bench is refreshed, not just this page, since an action can change the totals
        // in its header.
        Bench.Refresh();
    }
}
