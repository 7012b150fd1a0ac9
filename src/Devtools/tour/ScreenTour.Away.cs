using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

// Looks whether a player who goes elsewhere in the middle of something finds it again.
public sealed partial class ScreenTour
{
    private const int MostChoices = 5, Journeys = 5, LongestWayOut = 4, LongestWayBack = 8, MostTold = 4;

    // Ways out that every screen has.
    private const string Notice = "a notice", Purse = "a purse", Back = "Escape";

    /// <summary>Before the place of a list that is pulled up.</summary>
    private const string Pull = "pull ";

    private const string PopupRoot = "popup-manager#0/";

    /// <summary>Who goes on from there has answered: they do not ask again.</summary>
    private static readonly string[] questions = ["popups/money", "popups/message", "popups/dialog", "popups/confirm-purchase", "popups/ship-part", "popups/event-tokens", "popups/make-room"];

    /// <summary>Calls again with each visit, as long as there is something to do.</summary>
    private const string Mark = "/notice-badge#";

    /// <summary>What somebody has pressed, by places: first to choose, then to go elsewhere.</summary>
    private sealed record Trip(ScreenID Start, List<string> Choices, List<string> WayOut);

    private static string? Screen => MainMenuScreenController.instance?.Place?.Template;

    private static bool IsElsewhere => Scenes.Current != Constant.SCENENAME_MainMenu || SceneLoader.Instance.isLoading;

    /// <summary>
    /// Comes to a drawn place of the home scene, presses a few things, leaves by a way that leads back, and comes back: what was there is still
    /// there. What is not is tried once more, with as few presses as show it.
    /// </summary>
    public void CompareAfterReturn()
    {
        var trip = BeginTrip();
        List<string>? lost = Start(trip) ? [] : null;
        for (int i = 0; i < Journeys && lost is { Count: 0 } && Choose(trip); i++)
        {
            trip.WayOut.Clear();
            lost = Lost(trip, isNew: true);
        }
        if (lost is not { Count: > 0 })
            return;
        // What differs at the first look only, or by chance, is no loss.
        lost = LostAgain(trip);
        for (int i = trip.Choices.Count - 1; i >= 0 && lost.Count > 0; i--)
        {
            var shorter = trip with { Choices = [.. trip.Choices.Where((_, place) => place != i)] };
            if (LostAgain(shorter) is { Count: > 0 } still)
                (trip, lost) = (shorter, still);
        }
        if (lost.Count > 0)
            Report($"after [{Names(trip.Choices)}], gone by [{Names(trip.WayOut)}] and come back: {string.Join("; ", lost.Take(MostTold))}");
    }

    private static string Names(List<string> steps) => string.Join(", ", steps.Select(Appearance.ShortOf));

    private Trip BeginTrip()
    {
        // Benches may write over the edge; here it is about what is written.
        isOnBench = true;
        if (IsElsewhere)
            Load(Constant.SCENENAME_MainMenu);
        ScreenID[] screens = [.. Enum.GetValues<ScreenID>().Where(static id => id != ScreenID.Home && MainMenuScreenController.CanGoTo(id))];
        var id = screens[random.Next(screens.Length)];
        Begin(id.ToString());
        return new(id, [], []);
    }

    private bool Start(Trip trip)
    {
        // What is new wears a tag until somebody has been there, in place of other words.
        DataManager.Instance.petData.listPetDetail.ForEach(static drone => drone.isNew = false);
        DataManager.Instance.inventoryData.equipments.ForEach(static piece => piece.isNew = false);
        Settle();
        if (!LeaveAll(Constant.SCENENAME_MainMenu))
            return false;
        MainMenuScreenController.Current.GoToScreen(trip.Start, forceSetTab: true);
        Settle();
        return true;
    }

    /// <summary>Perhaps on the way to another screen. False where nothing can be compared any more.</summary>
    private bool Choose(Trip trip)
    {
        var owned = Owned();
        for (int i = random.Next(MostChoices + 1); i > 0; i--)
        {
            if (DrawChoice() is not { } drawn)
                return false;
            trip.Choices.Add(drawn);
            if (!Take(trip.Choices[^1]) || Owned().Since(owned) != "")
                return false;
        }
        return true;
    }

    private string? DrawChoice()
    {
        if (random.Next(4) == 0 && Lists().FindAll(static list => list.Vertical && Hand.Reaches(list.Viewport.Object)) is { Count: > 0 } lists)
            return Pull + Appearance.PlaceOf(lists[random.Next(lists.Count)].Object);
        return Choose(static control => control.Object.Name is not ("Back" or "Close" or "Home") && !IsPurse(control)) is { } drawn ? Appearance.PlaceOf(drawn.Object) : null;
    }

    private List<ScrollView> Lists()
    {
        var lists = new List<ScrollView>();
        world.Root.GetAllInChildren(lists);
        return lists;
    }

    private List<string> LostAgain(Trip trip) => Start(trip) && trip.Choices.TrueForAll(Take) ? Lost(trip, isNew: false) ?? [] : [];

    /// <summary>What the player misses when he has gone and come back; null when he has not.</summary>
    /// <param name="isNew">The way out is drawn, and noted.</param>
    private List<string>? Lost(Trip trip, bool isNew)
    {
        if (Screen is not { } start || IsElsewhere)
            return null;
        var (owned, popups) = (Owned(), OpenPopups());
        restless.Clear();
        var before = ShownForLong();
        HashSet<string> opened = [];
        for (int i = 0; (isNew ? i < LongestWayOut : i < trip.WayOut.Count) && Screen == start; i++)
        {
            int open = OpenPopups().Count;
            if (isNew && DrawWayOut() is { } drawn)
                trip.WayOut.Add(drawn);
            // What opens nothing is a choice, or an answer.
            if (i == trip.WayOut.Count || !Take(trip.WayOut[i]) || Screen == start && OpenPopups().Count <= open)
                return null;
            opened.UnionWith(OpenPopups());
        }
        if (!ComeBack(start) || Owned().Since(owned) != "")
            return null;
        var after = ShownForLong();
        var popupsNow = OpenPopups();
        return
        [
            .. popups.Except(popupsNow).Except(questions).Select(static popup => $"{popup} has closed"),
            .. popupsNow.Except(popups).Except(opened).Select(static popup => $"{popup} has opened"),
            .. before.Keys.Union(after.Keys).Where(HasChanged).Select(place => $"{Appearance.ShortOf(place)} showed {before.GetValueOrDefault(place) ?? "nothing"}, now {after.GetValueOrDefault(place) ?? "nothing"}"),
        ];

        bool HasChanged(string place) => !restless.Contains(place) && !place.Contains(Mark, StringComparison.Ordinal)
            && (popups.SequenceEqual(popupsNow) || !place.StartsWith(PopupRoot, StringComparison.Ordinal)) && Appearance.Differs(place, before, after);
    }

    private static List<string> OpenPopups()
    {
        var popups = new List<IPopupController>();
        Popups.Object.GetAllInChildren(popups);
        return [.. popups.Select(static popup => popup.Object.Template?.Path ?? popup.Object.Name)];
    }

    private static bool IsPurse(Selectable control) => control.Object.GetInParents<ShopPurse>() != null;

    /// <summary>Purses lead to the shop; so do the prompts of whoever cannot pay.</summary>
    private string? DrawWayOut()
    {
        if (!Popups.HasActivePopup && random.Next(4) == 0)
            return Notice;
        return Choose(static control => IsPurse(control) || control.Object.Name is "Shop" or "Go" or "Hangar" || control.Caption.Contains("<icon=", StringComparison.Ordinal)) is { } drawn
            ? Appearance.PlaceOf(drawn.Object) : null;
    }

    /// <summary>False when it cannot be pressed, or has led out of the home scene.</summary>
    private bool Take(string step)
    {
        SceneObject? target;
        if (step.StartsWith(Pull, StringComparison.Ordinal))
        {
            if (Lists().Find(list => Appearance.PlaceOf(list.Object) == step[Pull.Length..]) is not { } list)
                return false;
            var middle = list.Viewport.WorldMiddle;
            Drag(middle, middle + new Vector2(0, list.Viewport.WorldBounds.Size.Y / 3));
            Settle();
            return !IsElsewhere;
        }
        if (step == Notice)
        {
            ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
            Wait(1);
            target = InGameNotiController.Instance?.Object.FindDeep("Notice");
        }
        else
            target = Hand.Choices(world.Root).Find(control => step == Purse ? IsPurse(control) : Appearance.PlaceOf(control.Object) == step)?.Object;
        if (target == null || !Hand.Reaches(target))
            return false;
        Click(target);
        if (target.Get<TextField>() != null)
            input.Text = "3";
        Settle();
        return !IsElsewhere;
    }

    private bool ComeBack(string start)
    {
        if (Screen == start)
            return false;
        for (int i = 0; i < LongestWayBack && Screen != start && Screen != null; i++)
        {
            Press(Key.Escape);
            Settle();
        }
        return Screen == start;
    }
}
