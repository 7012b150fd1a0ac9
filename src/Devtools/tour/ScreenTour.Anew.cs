using System.Numerics;
using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Looks whether a screen knows what was done above it.
public sealed partial class ScreenTour
{
    private const int MostSteps = 2, MostPresses = 10;

    private const string Scrolled = ".Scrolled";

    /// <summary>Ends what a popup shows; whatever else is pressed there may begin something new.</summary>
    private static readonly string[] endings = ["Collect", "Claim", "Ok", "Submit", "Later", "Go on", "Close"];

    /// <summary>Of the place that is compared, if it is the hangar: that opens with another one when a new ship waits.</summary>
    private MountDetail? shipOnStage;

    private readonly HashSet<string> restless = [];

    /// <summary>Places that looked the same anew, or did not.</summary>
    public int Compared { get; private set; }

    /// <summary>
    /// Comes to a drawn place of the home scene, presses on and above it until something has changed, comes back, and compares it with the same
    /// place opened anew. What said the same all the time, and something else now, has missed the change.
    /// </summary>
    public void CompareWithAnew()
    {
        // Benches may write over the edge; here it is about what is written.
        isOnBench = true;
        const string home = Constant.SCENENAME_MainMenu;
        if (Scenes.Current != home || SceneLoader.Instance.isLoading)
            Load(home);
        ScreenID[] screens = [.. Enum.GetValues<ScreenID>().Where(id => MainMenuScreenController.CanGoTo(id))];
        var id = screens[random.Next(screens.Length)];
        Begin(id.ToString());
        shipOnStage = null;
        List<string> way = [], presses = [];
        Settle();
        if (!LeaveAll(home) || !Come(id, way))
            return;
        shipOnStage = world.Root.GetInChildren<UIMountDetail_Controller>()?.mountDetail;
        var owned = Owned();
        for (int steps = random.Next(MostSteps + 1); steps > 0 && Choose(static _ => true) is { } chosen; steps--)
        {
            string step = Appearance.PlaceOf(chosen.Object), from = Here() + Stand();
            Click(chosen.Object);
            Settle();
            if (Scenes.Current != home || Owned().Since(owned) != "")
                return;
            if (Here() + Stand() != from)
                way.Add(step);
        }
        string here = Here(), change = "";
        var atFirst = Shown();
        if (!LeaveAll(home) || !Come(id, way) || Here() != here)
            return;
        // What is new to the player at his first visit, or drawn by lot, is another thing at the second.
        var before = Shown();
        int changes = DataManager.Changes;
        for (int i = random.Next(MostPresses); i >= 0 && change == ""; i--)
        {
            if (Choose(control => control.Caption.Contains("<icon=", StringComparison.Ordinal) || IsNew(control)) is not { } chosen)
                break;
            presses.Add(chosen.Caption == "" ? chosen.Object.Name : $"\"{chosen.Caption}\"");
            Click(chosen.Object);
            Settle();
            if (Scenes.Current != home || SceneLoader.Instance.isLoading)
                return;
            change = Owned().Since(owned);
        }
        for (int i = 0; i < MostPresses && Here() != here; i++)
        {
            if (Newest() is { } popup && Hand.Choices(popup.Object).Find(answer => endings.Contains(answer.Object.Name)) is { } end)
                Click(end.Object);
            else
                Press(Key.Escape);
            Settle();
        }
        if (Here() != here || DataManager.Changes == changes)
            return;
        string stand = Stand();
        restless.Clear();
        var after = ShownForLong();
        // A popup can have closed by itself meanwhile.
        if (Here() != here || !LeaveAll(home) || !Come(id, way) || Here() != here || Stand() != stand)
            return;
        var anew = ShownForLong();
        // The story's map glides to where the way leads only after a while.
        if (Stand() != stand)
            return;
        Compared++;
        // Lists that stand elsewhere show other rows.
        string[] moved = [.. before.Keys.Where(place => place.EndsWith(Scrolled, StringComparison.Ordinal)
            && (after.GetValueOrDefault(place) != before[place] || anew.GetValueOrDefault(place) != before[place]))
            .Select(place => place[..^Scrolled.Length])];
        string[] missed = [.. before.Keys.Union(anew.Keys).Where(HasMissed).Select(place =>
            $"{Appearance.ShortOf(place)} shows {before.GetValueOrDefault(place) ?? "nothing"}, anew {anew.GetValueOrDefault(place) ?? "nothing"}")];
        if (missed.Length > 0)
            Report($"[{string.Join(" > ", way.Select(step => step.Split('/')[^1]))}] after {string.Join(", ", presses)} ({change}): {string.Join("; ", missed.Take(4))}");

        bool HasMissed(string place)
        {
            string? first = before.GetValueOrDefault(place);
            // A tag stands in the place of what a new thing says after the first look.
            if (after.ContainsKey($"{place[..place.LastIndexOf('/')]}/New#0.Image"))
                return false;
            return !restless.Contains(place) && atFirst.GetValueOrDefault(place) == first && after.GetValueOrDefault(place) == first
                && Appearance.Differs(place, after, anew) && !Array.Exists(moved, list => place.StartsWith(list, StringComparison.Ordinal));
        }
    }

    private static Possessions Owned() => Possessions.Now([]);

    private static string Here() => $"{PressBackKeyController.instance.GetCurrentKeyBackStack()} {MainMenuScreenController.instance?.Place?.Template}";

    /// <summary>
    /// On which tabs, before which ship, drone, piece, egg, chapter or piggy bank, what is worn, and how many gifts have been looked at: home shows them by itself.
    /// The same presses can lead to another chapter the next time, and take off what they put on.
    /// </summary>
    private string Stand()
    {
        var tabs = new List<Toggle>();
        world.Root.GetAllInChildren(tabs);
        string? chapter = world.Root.GetInChildren<UIStoryMode_Controller>()?.Object.Find("Sheet/Header/Subtitle")!.Get<Text>()!.Content;
        string? bank = world.Root.GetInChildren<PiggyBankUIController>()?.Object.FindDeep("Title")!.GetInChildren<Text>()!.Content;
        string? piece = world.Root.GetInChildren<UIMountDetailEquipmentDetail_Controller>()?.Piece.id;
        var worn = DataManager.Instance.inventoryData.equipments.Where(owned => owned.IsWorn).Select(owned => owned.id);
        return $"{chapter} {bank} {piece} {string.Join(' ', worn)} {string.Join(' ', tabs.Where(tab => tab.On).Select(tab => tab.Object.Name))} {world.Root.GetInChildren<UIMountDetail_Controller>()?.mountDetail.mountType} {world.Root.GetInChildren<UIPetDetail_Controller>()?.petDetail.id} {world.Root.GetInChildren<UIPanelDroneBox>()?.ChosenNest} {DataManager.Instance.playerData.newStarterPackData.seenNodeIds.Count}";
    }

    /// <summary>By the same presses as before.</summary>
    private bool Come(ScreenID id, List<string> way)
    {
        if (shipOnStage != null)
            MainMenuScreenController.Current.GoToMountDetail(shipOnStage);
        MainMenuScreenController.Current.GoToScreen(id, forceSetTab: true);
        Settle();
        foreach (string step in way)
        {
            if (Hand.Choices(world.Root).Find(control => Appearance.PlaceOf(control.Object) == step) is not { } control)
                return false;
            Click(control.Object);
            Settle();
        }
        return true;
    }

    private bool LeaveAll(string home)
    {
        GoHome(home, byPointer: false);
        Settle();
        return Scenes.Current == home && PressBackKeyController.instance.IsOnHomeScreen();
    }

    /// <summary>Whatever moves by itself has come to rest, or never does.</summary>
    private void Settle()
    {
        Wait(0.8f);
        WaitUntil(() => !IsBlocked(), 4);
        HearOut(byPointer: false);
    }

    /// <summary>What changes or moves by itself is noted as restless: it can be anywhere.</summary>
    private Dictionary<string, string> ShownForLong()
    {
        Dictionary<string, Vector2> places = [], placesLater = [];
        Wait(1.5f);
        var first = Shown(places);
        Wait(1.1f);
        var second = Shown(placesLater);
        restless.UnionWith(first.Keys.Union(second.Keys).Where(part => first.GetValueOrDefault(part) != second.GetValueOrDefault(part)
            || Vector2.Distance(places.GetValueOrDefault(part), placesLater.GetValueOrDefault(part)) > 0.01f));
        return second;
    }

    /// <summary>With the rows of each list, and how far it is scrolled.</summary>
    /// <inheritdoc cref="Appearance.Of"/>
    private Dictionary<string, string> Shown(Dictionary<string, Vector2>? places = null)
    {
        var lists = new List<ScrollView>();
        world.Root.GetAllInChildren(lists);
        var shown = Appearance.Of(world, places);
        foreach (var list in lists)
        {
            // The list uses them again in any order.
            var rows = list.Content.Object.Children.Where(row => row.Active).OrderByDescending(row => MathF.Round(row.LocalPosition.Y)).ThenBy(row => row.LocalPosition.X).Select(row => Regex.Replace(row.GetInChildren<Text>()?.Content ?? "", "[0-9]+", ""));
            shown[Appearance.PlaceOf(list.Object) + Scrolled] = $"{list.Content.AnchoredPosition:0} {string.Join('|', rows)}";
        }
        return shown;
    }
}
