/*
 * Runs the screen on which a test squad is put together and sent off. Three fields say what is
 * seen: the page, the chosen place and the text searched for. Whatever changes one of them, or the
 * squad, calls Show, which draws the six places again, builds the lines anew and lets the list
 * fill its rows through Fill. The squad itself belongs to the World and so outlasts this screen.
 */
using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// Any battle with a squad made by hand: choose who flies at each of six places, what they can do, and where. The battle
/// leads back here.
/// </summary>
public sealed partial class TestGamePlay : Component
{
    /// <summary>A line of the list. A value can be written where it has one, and taken away where it can be.</summary>
    private sealed record Line(Picture? Icon, string Title, string About, Action? Choose = null, int? Value = null, Action<int>? Write = null, Action? Remove = null);

    private enum Page
    {
        Who,
        Growth,
        /// <summary>
        /// Has no toggle of its own: a line on the page of growth leads here.
        /// </summary>
        Skills,
        Where,
    }

    /// <summary>
    /// The index in this list is the number of the place that IsShip, ShipAt and DroneAt count
    /// with, so the order of the names in OnStarted must fit them.
    /// </summary>
    private readonly List<SceneObject> places = [];
    private SceneObject holderOfPlaces;
    private Template place;
    private RecycledList list;
    private Toggle who, growth, where;

    /// <summary>
    /// What the list shows now. Fill reads it by index, so it must be replaced before the list is
    /// told the new count.
    /// </summary>
    [NotCopied] private List<Line> lines = [];
    private Page page;
    private int chosen;
    private string wanted = "";

    private TestSquad Squad => World.Get<TestSquad>();

    protected override void OnCreated()
    {
        if (!DataManager.isInited)
            DataManager.Init();
        // The flight that led here is over; who flies from another screen gets back there.
        GameSetting.isTestMode = false;
        ShipDungeonV2Storage.Instance.Data.CheckForRefreshDungeonOnNewDay();
    }

    protected override void OnStarted()
    {
        foreach (string name in (string[])["Ship", "Left", "Right", "Partner", "Its left", "Its right"])
        {
            // Each button keeps its own copy. Reading places.Count within the click would give 6
            // for all of them.
            int index = places.Count;
            var made = place.Instantiate(holderOfPlaces);
            made.Name = name;
            made.Find("Name")!.Get<Text>()!.Content = name;
            made.Get<Button>()!.Click = () =>
            {
                chosen = index;
                Show();
            };
            places.Add(made);
        }
        foreach (var (toggle, shown) in ((Toggle, Page)[])[(who, Page.Who), (growth, Page.Growth), (where, Page.Where)])
        {
            // A toggle that goes off reports as well; only the one that goes on opens its page.
            toggle.Changed = isOn =>
            {
                if (isOn)
                    Open(shown);
            };
        }
        Show();
    }

    private void Search(string text)
    {
        // Stays in force when another page or place is chosen, until the next search.
        wanted = text.Trim();
        Show();
    }

    private void Open(Page page)
    {
        this.page = page;
        Show();
    }

    private void Show()
    {
        for (int i = 0; i < places.Count; i++)
        {
            var icon = places[i].Find("Icon")!.Get<Image>()!;
            icon.Picture = IsShip(i) ? ShipAt(i).GetCurrentModelInfo().icon : DroneAt(i)?.myInfo.Icon;
            // An empty place, or a model without an icon, shows no image at all.
            icon.Object.Active = icon.Picture != null;
            places[i].Find("Selected")!.Active = i == chosen;
        }
        lines = [.. (page switch { Page.Who => IsShip(chosen) ? Ships() : Drones(), Page.Growth => Growth(), Page.Skills => Skills(), _ => Places() })
            .Where(line => line.Title.Contains(wanted, StringComparison.OrdinalIgnoreCase))];
        list.Show(lines.Count, Fill, fromTop: false);
    }

    /// <summary>
    /// Sets every part of the row, also where the line has nothing for it, because a row may have
    /// shown another line before.
    /// </summary>
    private void Fill(SceneObject row, int index)
    {
        var line = lines[index];
        row.Find("Cell")!.Active = line.Icon != null;
        row.Find("Cell/Icon")!.Get<Image>()!.Picture = line.Icon;
        row.Find("Title")!.Get<Text>()!.Content = line.Title;
        row.Find("About")!.Get<Text>()!.Content = line.About;
        row.Get<Button>()!.Click = line.Choose;
        var remove = row.Find("Remove")!;
        remove.Active = line.Remove != null;
        remove.Get<Button>()!.Click = line.Remove;
        var value = row.Find("Value")!.Get<TextField>()!;
        value.Object.Active = line.Write != null;
        // The old actions go first, so that changing the text cannot write into the line that the
        // row showed before.
        value.Ended = value.Submitted = null;
        value.SetSilently(line.Value?.ToString(CultureInfo.InvariantCulture) ?? "");
        // Text that is no number, or the same number, writes nothing. Show then puts the stored
        // value back, which also reveals a limit: 500 typed for a level of at most 60 turns into
        // 60.
        value.Ended = value.Submitted = text =>
        {
            if (int.TryParse(text, CultureInfo.InvariantCulture, out int number) && number != line.Value)
                line.Write!(number);
            Show();
        };
    }
}
