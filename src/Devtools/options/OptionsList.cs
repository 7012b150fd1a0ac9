/*
 * Shows the debug options as a scrolling list and carries out what is clicked or typed there. Show
 * rebuilds the rows from the search text or the open category and hands their count to the
 * recycled list, which gets each row's content from Fill. Rows are reused, so Fill must set every
 * part afresh, handlers included. Press runs an action and then refreshes what is on screen.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>All options as rows below their categories. A click on a category opens it; a search opens whatever fits.</summary>
public sealed class OptionsList : Component
{
    /// <summary>Of what was opened, that shall be in sight.</summary>
    private const int RowsBelow = 3;

    private RecycledList list;
    /// <summary>
    /// Empty means no search, and then only the open category counts. During a search that category
    /// is ignored but remembered.
    /// </summary>
    private string wanted = "";
    private string open = "";

    [NotCopied] private List<(string Category, DebugOption? Option)> rows = [];

    protected override void OnEnabled()
    {
        // Taken off in OnDisabled; otherwise each enabling would add another call.
        DebugOptions.Current.PropertyChanged += ShowChange;
        Show(fromTop: false);
    }

    protected override void OnDisabled() => DebugOptions.Current.PropertyChanged -= ShowChange;

    public void Search(string text)
    {
        wanted = text.Trim();
        Show(fromTop: true);
    }

    private void ShowChange(object? sender, System.ComponentModel.PropertyChangedEventArgs change) => list.Refresh();

    private void Show(bool fromTop)
    {
        rows = [];
        foreach (var category in DebugOption.All.GroupBy(option => option.Category))
        {
            // Category and name are searched as one text: "eggs fill" finds FillNests in Eggs.
            var fitting = category.Where(option => wanted == "" ? category.Key == open : $"{category.Key} {option.Name}".Contains(wanted, StringComparison.OrdinalIgnoreCase)).ToList();
            // Without a search all headings stay; with one, those without a match vanish.
            if (wanted == "" || fitting.Count > 0)
                rows.Add((category.Key, null));
            rows.AddRange(fitting.Select(option => (category.Key, (DebugOption?)option)));
        }
        list.Show(rows.Count, Fill, fromTop);
    }

    private void Fill(SceneObject row, int index)
    {
        var (category, option) = rows[index];
        var heading = row.Find("Category")!.Get<Button>()!;
        heading.Object.Active = option == null;
        heading.Caption = category;
        heading.Click = () =>
        {
            open = open == category ? "" : category;
            Show(fromTop: false);
            // Looks in the rows that Show has just rebuilt. The heading is the first entry of its
            // category: found at 4, it scrolls to 7.
            list.ScrollTo(rows.FindIndex(entry => entry.Category == category) + RowsBelow);
        };
        row.Find("Name")!.Get<Text>()!.Content = option?.Name ?? "";

        var press = row.Find("Press")!.Get<Button>()!;
        press.Object.Active = option is { IsAction: true };
        press.Caption = "Do it";
        // The option is null only on a heading, where this button is hidden.
        press.Click = () => Press(option!);

        var turn = row.Find("Switch")!.Get<Toggle>()!;
        turn.Object.Active = option is { IsSwitch: true };
        // The reused row may still carry the former option's handler, which setting On could call;
        // it is removed first and the new one set afterwards.
        turn.Changed = null;
        turn.On = option is { IsSwitch: true } && bool.Parse(option.ToString());
        turn.Changed = isOn => option!.Set(isOn.ToString());

        var value = row.Find("Value")!.Get<TextField>()!;
        value.Object.Active = option is { IsAction: false, IsSwitch: false };
        value.Ended = value.Submitted = null;
        value.SetSilently(option is { IsAction: false } ? option.ToString() : "");
        value.Interactable = option is { IsReadOnly: false };
        value.Ended = value.Submitted = text =>
        {
            // A text that means nothing gives way to the former value.
            option!.Set(text);
            value.SetSilently(option.ToString());
        };
    }

    private void Press(DebugOption option)
    {
        // Before the action, which needs the screen free.
        if (option.ClosesConsole)
            Object.GetInParents<DebugConsole>()?.Turn();
        option.Press();
        World.Log.Info($"Option {option.Name}");
        // Most change what the player has: it is kept, and whatever lies open shows it.
        ApplicationManager.enableSave = true;
        PopupManager.Instance.LookAgain();
        MainMenuScreenController.instance?.UpdateCashValue();
        // The action may have loaded another scene and taken this list with it; then there is
        // nothing left to refresh.
        if (!list.Alive())
            return;
        list.Refresh();
        Object.GetInParents<PlayerBench>()?.Refresh();
    }
}
