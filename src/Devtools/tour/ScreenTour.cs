using System.Numerics;
using System.Text.RegularExpressions;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>
/// Opens what the game can show, presses at random and leaves again, once with the pointer alone and once with the keys.
/// Whatever goes wrong on the way is written down.
/// </summary>
public sealed partial class ScreenTour
{
    private const string Ready = "gallery/menu";

    /// <summary>Somebody to whom every event is open.</summary>
    private const string Festival = "gallery/festival";

    private const int DaysToLookAhead = 60;

    /// <summary>Their buttons open one popup each.</summary>
    private static readonly string[] pagesOfPopups = ["gallery/popups", "gallery/failures"];

    /// <summary>Shows the tables as they are written.</summary>
    private const string RawTexts = "gallery/catalogue";

    private readonly World world;
    private readonly Input input;
    private readonly Random random;
    private readonly string language;
    private readonly SortedSet<string> problems = new(StringComparer.Ordinal);
    private readonly HashSet<string> popupsSeen = [];
    private readonly HashSet<string> pressed = [];

    /// <summary>What is being looked at, and what was pressed last there.</summary>
    private string place = "";
    private string lastPress = "";
    private string inspectedScene = "";
    private int errorsSeen;

    /// <summary>Benches are for developers: there a word may stand over the edge.</summary>
    private bool isOnBench;

    /// <param name="presses">At random, in each place.</param>
    public ScreenTour(World world, int seed, int presses = 12)
    {
        this.world = world;
        Presses = presses;
        input = world.Get<Input>();
        random = new(seed);
        language = Terms.Language;
    }

    public IReadOnlyCollection<string> Problems => problems;

    public int Presses { get; }

    public int Places { get; private set; }

    /// <summary>Different buttons, switches and cells that were pressed.</summary>
    public IReadOnlyCollection<string> Pressed => pressed;

    private static PopupManager Popups => PopupManager.Instance;

    /// <summary>Every page of the gallery.</summary>
    public void SeeGallery()
    {
        isOnBench = true;
        foreach (string page in Scenes.NamesIn("gallery").Except(pagesOfPopups))
        {
            Begin(page);
            Load(page);
            PressAround(() => Scenes.Current == page);
            ClosePopups(byPointer: random.Next(2) == 0);
            GoBackToIndex();
        }
        isOnBench = false;
    }

    /// <summary>Every popup, from its button in the gallery.</summary>
    public void SeePopups()
    {
        foreach (string page in pagesOfPopups)
            SeePopupsOf(page);
        place = "all popups";
        foreach (string template in World.Current.Get<AssetStore>().PathsIn(typeof(Template), "popups"))
        {
            if (!popupsSeen.Contains(template) && Assets.Load<Template>(template)!.Get<IPopupController>() != null)
                Report($"{template} has no button on {string.Join(" or ", pagesOfPopups)}");
        }
    }

    /// <summary>Every screen that opens over the home panel, and home itself.</summary>
    /// <param name="home">The scene; its player decides what there is to see.</param>
    public void SeeScreens(string home = Ready)
    {
        Load(home);
        Begin($"{home}: home");
        PressAround(() => Scenes.Current == home);
        GoHome(home, byPointer: false);
        foreach (var id in Enum.GetValues<ScreenID>().Where(id => id != ScreenID.Home && MainMenuScreenController.HasScreen(id)))
            See(id.ToString(), () => MainMenuScreenController.Current.GoToScreen(id));
        foreach (string template in World.Current.Get<AssetStore>().PathsIn(typeof(Template), "screens"))
        {
            // Nobody comes to an event that does not run: SeeEvents goes there on its days.
            if (ScreenTable.Of(template).Feature is { } feature && feature(DataManager.Instance) == null)
                continue;
            // Parts of screens lie in folders.
            if (template.Count(letter => letter == '/') == 1 && template != "screens/home" && Assets.Load<Template>(template)!.Get<PanelController>() is not (null or MainMenuScreenController))
                See(template, () => MainMenuScreenController.Current.Open<PanelController>(template));
        }

        void See(string name, Action open)
        {
            Begin($"{home}: {name}");
            foreach (bool byPointer in (bool[])[true, false])
            {
                open();
                Wait(0.6f);
                Inspect();
                if (!byPointer)
                    PressAround(() => Scenes.Current == home);
                GoHome(home, byPointer);
            }
        }
    }

    /// <summary>The screens of all events, each on the first day on which its event runs, and once when it has just ended.</summary>
    public void SeeEvents()
    {
        Load(Festival);
        var today = DateTimeHelper.Instance.GetTimeNow();
        foreach (var type in DataManager.EventTypes)
        {
            if (GameInformation.instance.GetEventInfo(type) is not { IsBonus: false, eventDetailPrefab.Path: { } screen })
                continue;
            if (FirstDayOf(type, today) is not { } day)
            {
                Report($"{type} does not run within {DaysToLookAhead} days");
                continue;
            }
            DateTime end = default;
            See(day, isOver: false);
            See(end.AddHours(1), isOver: true);

            void See(DateTime time, bool isOver)
            {
                Load(Festival);
                MovedClock.GoTo(time);
                ApplicationManager.StartSeasons();
                // The way home can lead through a new player.
                end = DataManager.Instance.EventOf(type)?.timeToInActive ?? end;
                // Some begin anew at once.
                isOver &= DataManager.Instance.EventOf(type) is not { IsEventActive: true };
                Begin($"{screen}{(isOver ? ", over" : "")}");
                MainMenuScreenController.Current.Open<PanelController>(screen);
                Wait(0.6f);
                Inspect();
                if (isOver && Assets.Load<Template>(screen)!.Get<EventScreen>() != null && !PressBackKeyController.instance.IsOnHomeScreen())
                    Report("stays open when its event is over");
                else if (!isOver)
                    PressAround(() => Scenes.Current == Festival);
                GoHome(Festival, byPointer: !isOver);
            }
        }
        MovedClock.GoTo(null);
    }

    /// <summary>The clocks stay there. Null when it does not come soon, or not for this player.</summary>
    public static DateTime? FirstDayOf(IEventData.Type type, DateTime today)
    {
        for (int i = 0; i < DaysToLookAhead; i++)
        {
            MovedClock.GoTo(today.AddDays(i));
            ApplicationManager.StartSeasons();
            if (DataManager.Instance.EventOf(type) is { IsEventActive: true })
                return today.AddDays(i);
        }
        return null;
    }

    /// <summary>As the console does, in the middle of whatever goes on.</summary>
    private void GoBackToIndex()
    {
        WaitUntil(() => !SceneLoader.Instance.isLoading, 60);
        OpenScene.Go(GalleryIndex.Scene);
        Wait(0.2f);
        if (Popups.HasActivePopup || PressBackKeyController.instance.GetCurrentKeyBackStack() != "" || Time.Scale != 1)
            Report($"leaves something behind: {Newest()?.Object.Name} {PressBackKeyController.instance.GetCurrentKeyBackStack()} {Time.Scale}");
    }

    private void SeePopupsOf(string page)
    {
        Load(page);
        foreach (string opener in world.Root.GetInChildren<GalleryOpeners>()!.Object.Children.Select(child => child.Name).ToArray())
        {
            Begin($"popup \"{opener}\"");
            foreach (bool byPointer in (bool[])[true, false])
            {
                if (Scenes.Current != page)
                    Load(page);
                world.Root.GetInChildren<GalleryOpeners>()!.Object.Find(opener)!.Get<Button>()!.Click!();
                Wait(0.6f);
                Inspect();
                if (!byPointer)
                    PressAround(() => Popups.HasActivePopup);
                ClosePopups(byPointer);
            }
        }
    }

    private void Begin(string name)
    {
        Places++;
        (place, lastPress) = (name, "");
        // A press in the settings may have changed it.
        if (Terms.Language != language)
            Languages.Speak(language);
    }

    private void Load(string scene)
    {
        // A load on its way would put its scene over this one.
        WaitUntil(() => !SceneLoader.Instance.isLoading, 60);
        Popups.UnActiveAllPopups();
        PressBackKeyController.instance.ClearAllCallback();
        world.Clock.Scale = 1;
        Scenes.LoadNow(scene);
        Wait(0.6f);
        Inspect();
    }

    private void PressAround(Func<bool> isHere)
    {
        for (int i = 0; i < Presses && isHere() && !SceneLoader.Instance.isLoading; i++)
        {
            PressSomething();
            Wait(random.NextSingle() * 0.8f);
            Inspect();
        }
    }

    private void PressSomething()
    {
        switch (random.Next(10))
        {
            case 0:
                Press(Key.Escape);
                break;
            case 1:
                Press(random.Next(2) == 0 ? Key.Enter : Key.Down);
                break;
            case 2:
                Drag(Somewhere(), Somewhere());
                break;
            case 3:
                input.Wheel = random.Next(-3, 4);
                Wait(0);
                break;
            default:
                if (Choose(IsNew) is { } chosen)
                    Click(chosen.Object);
                break;
        }
    }

    private bool IsNew(Selectable control) => !pressed.Contains(PathOf(control.Object));

    /// <summary>One that can be pressed, rather a better one. Null where there is none.</summary>
    private Selectable? Choose(Predicate<Selectable> isBetter)
    {
        var controls = Hand.Choices(world.Root);
        if (controls.Count == 0)
            return null;
        if (controls.FindAll(isBetter) is { Count: > 0 } better && random.Next(4) > 0)
            controls = better;
        var chosen = controls[random.Next(controls.Count)];
        pressed.Add(PathOf(chosen.Object));
        return chosen;
    }

    private void ClosePopups(bool byPointer)
    {
        // Some want a choice, and ask whether it is meant: Escape would take it back again and again.
        bool wantsChoice = false;
        for (int i = 0; i < 60 && Popups.HasActivePopup; i++)
        {
            var popup = Newest();
            // Who asks whether to leave is told yes: everything else means to stay.
            if (Hand.Choices(popup!.Object).Find(answer => answer.Object.Name == "Leave") is { } leave)
                Click(leave.Object);
            else if (byPointer)
                Click(new Vector2(0, View.Height / 2 - 0.15f), "beside the popup");
            else if (!wantsChoice || i % 7 == 0)
                Press(Key.Escape);
            Wait(0.6f);
            if (Newest() != popup)
                continue;
            wantsChoice = true;
            // A question wants an answer, and not every answer closes it: some ask again.
            if (!byPointer)
            {
                // Not every other time, or a question that comes every other time is always told no.
                if (i % 3 == 1)
                    Press(Key.Tab);
                Press(Key.Enter);
            }
            else if (Hand.Choices(popup!.Object) is { Count: > 0 } answers)
            {
                // Who has chosen something confirms it.
                var confirmation = i % 2 == 1 ? answers.Find(answer => answer is Button { IsMain: true }) : null;
                Click((answers.Find(answer => answer.Object.Name is "Back" or "Close") ?? confirmation ?? answers[random.Next(answers.Count)]).Object);
            }
            Wait(0.6f);
        }
        if (Popups.HasActivePopup)
            Report($"{Newest()?.Object.Name} cannot be closed {(byPointer ? "with the pointer" : "with the keys")}; in front lies {PathOf(world.Get<Screens>().At(Vector2.Zero)?.Object)}");
        Popups.UnActiveAllPopups();
        WaitUntil(() => !IsBlocked(), 15);
        if (IsBlocked())
            Report("takes no touches any more");
    }

    private void GoHome(string home, bool byPointer)
    {
        if (Scenes.Current != home || SceneLoader.Instance.isLoading)
        {
            // A battle has begun, or the way led to another scene.
            Load(home);
            return;
        }
        HearOut(byPointer);
        ClosePopups(byPointer);
        if (Scenes.Current != home || SceneLoader.Instance.isLoading)
        {
            // An answer on the way out did it.
            Load(home);
            return;
        }
        // At home something new can fly to its place.
        for (int i = 0; i < 10 && !PressBackKeyController.instance.IsOnHomeScreen(); i++)
        {
            // No key closes an advert.
            if (!byPointer && !QvAdsHelper.Instance.IsShowing)
                Press(Key.Escape);
            else if (Hand.Choices(world.Root).Find(control => control.Object.Name is "Back" or "Close" or "Home" or "More" or "Go on" or "Leave") is { } way)
                Click(way.Object);
            else
                Click(Vector2.Zero, "what home tells");
            Wait(0.6f);
            // The screen below can have something to say, or to show.
            HearOut(byPointer);
            if (Popups.HasActivePopup)
                ClosePopups(byPointer);
            if (Scenes.Current == home && !SceneLoader.Instance.isLoading)
                continue;
            // So did one here.
            Load(home);
            return;
        }
        if (PressBackKeyController.instance.IsOnHomeScreen() && !IsBlocked())
            return;
        Report($"does not lead home {(byPointer ? "with the pointer" : "with the keys")}: {PressBackKeyController.instance.GetCurrentKeyBackStack()}");
        Load(home);
    }

    private void HearOut(bool byPointer)
    {
        for (int i = 0; i < 20 && Dialogue_Manager.isShow; i++)
        {
            if (byPointer)
                Click(Vector2.Zero, "the dialogue");
            else
                Press(Key.Escape);
            Wait(0.4f);
        }
    }

    private static bool IsBlocked() => ScreenOverlayCanvasManager.Instance.IsVisible || LoadingCanvas.Instance.IsShowing();

    private static IPopupController? Newest()
    {
        var popups = new List<IPopupController>();
        Popups.Object.GetAllInChildren(popups);
        return popups.LastOrDefault();
    }

    private void Inspect()
    {
        // Behind the overlay a screen is still being made.
        if (SceneLoader.Instance.isLoading || GamePlayManager.instance is { canShowScene: false })
            return;
        if (inspectedScene != Scenes.Current)
            Wait(0.5f);
        inspectedScene = Scenes.Current;
        var popups = new List<IPopupController>();
        Popups.Object.GetAllInChildren(popups);
        foreach (var popup in popups)
        {
            if (popup.Object.Template is { } template)
                popupsSeen.Add(template.Path);
        }
        var texts = new List<Text>();
        world.Root.GetAllInChildren(texts);
        foreach (var text in texts)
        {
            if (Appearance.IsFadedOut(text.Object))
                continue;
            if (text.Content == "" && IsAllThereIs(text))
                Report($"{PathOf(text.Object)} is an empty plate");
            else if (text.Content.Contains("{0}", StringComparison.Ordinal) && place != RawTexts || Regex.IsMatch(text.Content, "^[A-Z][A-Za-z]+/[A-Za-z0-9_]{3,}$") && !Terms.Has(text.Content))
                Report($"{PathOf(text.Object)} says \"{text.Content}\"");
            else if (!isOnBench && !text.Fits && text.Object.GetInParents<TextField>() == null)
                Report($"{PathOf(text.Object)} has no room for \"{text.Content}\"");
        }
        var controls = new List<Selectable>();
        world.Root.GetAllInChildren(controls);
        foreach (var control in controls)
        {
            if (control.Object.Frame is not { } frame || control is Slider { Interactable: false })
                continue;
            if (frame.Width < 1 || frame.Height < 1)
                Report($"{PathOf(control.Object)} has no size");
            else if (control.IsUsable && control.Get<Graphic>() is { Clip: null } && control.Object.GetInParents<IPopupController>() != null && !IsInView(frame))
                Report($"{PathOf(control.Object)} lies outside of the screen");
        }
    }

    private static bool IsInView(RectFrame frame) => MathF.Abs(frame.WorldMiddle.X) < View.Width / 2 && MathF.Abs(frame.WorldMiddle.Y) < View.Height / 2;

    /// <summary>Whether the plate around a text shows nothing else.</summary>
    private static bool IsAllThereIs(Text text)
    {
        var plate = text.Object.Parent;
        if (plate?.Get<Image>() is not { IsRunning: true, Color.A: > 0.1f } || plate.Frame!.Height > 160)
            return false;
        var shown = new List<Graphic>();
        plate.GetAllInChildren(shown);
        return !shown.Exists(other => other.Object != plate && (other is Image { Picture: not null } || other is Text { Content: not "" }));
    }

    private static string PathOf(SceneObject? place)
    {
        var names = new List<string>();
        for (var above = place; above?.Parent != null && names.Count < 5; above = above.Parent)
            names.Insert(0, above.Name);
        return string.Join('/', names);
    }

    private void Report(string what) => problems.Add($"{place}: {what}");

    private Vector2 Somewhere() => new((random.NextSingle() - 0.5f) * View.Width, (random.NextSingle() - 0.5f) * View.Height);

    private void Click(SceneObject target) => Click(target.Frame!.WorldMiddle, PathOf(target));

    /// <returns>What has heard it.</returns>
    private Selectable? Click(Vector2 at, string name)
    {
        lastPress = name;
        var pointer = new Pointer { Position = at, IsNew = true };
        input.Pointers.Add(pointer);
        Frame();
        var hit = world.Get<Screens>().At(at)?.Object.GetInParents<Selectable>();
        bool isHeard = hit is { IsPressed: true };
        pointer.IsReleased = true;
        Frame();
        return isHeard ? hit : null;
    }

    private void Drag(Vector2 from, Vector2 to)
    {
        const int steps = 10;
        lastPress = "a drag";
        var pointer = new Pointer { Position = from, IsNew = true };
        input.Pointers.Add(pointer);
        for (int i = 0; i < steps; i++)
        {
            Frame();
            pointer.Delta = (to - from) / steps;
            pointer.Position += pointer.Delta;
        }
        pointer.IsReleased = true;
        Frame();
    }

    /// <inheritdoc cref="Click(Vector2, string)"/>
    private Selectable? Press(Key key)
    {
        lastPress = key.ToString();
        input.Press(key);
        Frame();
        var held = world.Get<KeyFocus>().Held;
        input.Release(key);
        Frame();
        return held;
    }

    private void Wait(float seconds)
    {
        for (int i = 0; i <= seconds * Clock.FramesPerSecond; i++)
            Frame();
    }

    /// <summary>Files are read beside the frames, which take no time here.</summary>
    private void WaitUntil(Func<bool> isSo, float seconds)
    {
        for (int i = 0; i < seconds * Clock.FramesPerSecond && !isSo(); i++)
        {
            Frame();
            if (SceneLoader.Instance.isLoading)
                Thread.Sleep(1);
        }
    }

    private void Frame()
    {
        try
        {
            world.Frame();
        }
        catch (Exception error)
        {
            Report($"after {lastPress}: {error}");
        }
        input.EndFrame();
        // Whoever leaves the game in a test comes back.
        world.Get<Display>().QuitWanted = false;
        for (; errorsSeen < world.Log.Errors.Count; errorsSeen++)
            Report($"after {lastPress}: {world.Log.Errors[errorsSeen]}");
    }
}
