using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody whose hands are faster than his eyes: his second press is on its way when the first one changes the screen, he holds a key for too long,
/// and presses Escape at any moment. Only what he had in sight is pressed, and Escape ends what lies in front. Whatever the mouse can press, the keys reach.
/// </summary>
internal sealed class HandsHunt : Hunt
{
    private const int Tries = 16, MostTabs = 90, LongestLoad = 60;

    /// <summary>Frames: no hand aims anew in less.</summary>
    private const int FramesToAim = 16;

    /// <summary>Frames until the system repeats a key that is held, between two repeats, and of the whole press.</summary>
    private const int FramesToRepeat = 36, FramesOfRepeat = 2, FramesHeld = 80;

    private readonly List<string> steps = [];
    private Random random = null!;
    private World world = null!;
    private Hand hand = null!;
    private Input input = null!;

    public override string Name => "hands";

    public override string Help => "a second press that is on its way, a key that is held too long, Escape at any moment";

    public override bool KnowsWindow => true;

    private static MainMenuScreenController Home => MainMenuScreenController.Current;

    private static bool IsHome => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading;

    private KeyFocus Keys => world.Get<KeyFocus>();

    public override IEnumerable<string> Play(int seed)
    {
        random = new(seed);
        using (world = Furnish(new(seed), seed))
        {
            (hand, input) = (new(world), world.Get<Input>());
            DataManager.ResetToDefault();
            new SceneObject("Player").Add(new SamplePlayer
            {
                map = random.Next(4, 100), hasEvents = random.Next(3) > 0, isRich = random.Next(3) > 0, eggs = random.Next(5), moreDrones = random.Next(8),
            });
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(1);
            int errors = 0;
            for (int i = 0; i < Tries; i++)
            {
                steps.Clear();
                foreach (string fault in Try().Concat(world.Log.Errors.Skip(errors)))
                    yield return $"{fault}, after {string.Join(", ", steps)}";
                errors = world.Log.Errors.Count;
            }
        }
    }

    private IEnumerable<string> Try()
    {
        // Words can lead into a battle.
        for (Settle(); Dialogue_Manager.isShow; Settle())
            hand.Press(Key.Escape);
        hand.Until(static () => !SceneLoader.Instance.isLoading, LongestLoad);
        if (!IsHome)
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        if (!hand.Until(static () => IsHome, LongestLoad))
        {
            yield return $"no way leads home from {Scenes.Current}";
            yield break;
        }
        Homecomer.LeaveAll(world);
        ScreenID[] screens = [.. Enum.GetValues<ScreenID>().Where(static id => MainMenuScreenController.CanGoTo(id))];
        var screen = screens[random.Next(screens.Length)];
        steps.Add($"{screen}");
        if (random.Next(6) > 0)
            Home.GoToScreen(screen);
        Settle();
        for (int left = random.Next(3); left > 0 && IsHome && Hand.Choices(world.Root) is { Count: > 0 } choices; left--)
        {
            var step = choices[random.Next(choices.Count)];
            steps.Add(NameOf(step));
            hand.Click(step.Object);
            Settle();
        }
        if (!IsHome || Dialogue_Manager.isShow || StepByStepTutorialController.isPlaying || Hand.Choices(world.Root) is not { Count: > 1 } there)
            yield break;
        foreach (string fault in random.Next(5) switch { 0 => HoldKey(), 1 => EscapeSoon(), 2 => GoRound(), _ => PressTwice(there) })
            yield return fault;
    }

    /// <summary>Two presses, the second one where something else has come meanwhile.</summary>
    private IEnumerable<string> PressTwice(List<Selectable> choices)
    {
        var first = choices[random.Next(choices.Count)];
        var places = choices.ConvertAll(choice => (Place: choice.Object.Frame!.WorldMiddle, Seen: At(choice.Object.Frame.WorldMiddle), Name: NameOf(choice)));
        bool isKey = random.Next(4) == 0;
        steps.Add(isKey ? "Escape" : NameOf(first));
        if (isKey)
            hand.Press(Key.Escape);
        else
            hand.Click(first.Object);
        for (int frame = 0; frame < FramesToAim && IsHome; frame++)
        {
            foreach (var (place, seen, name) in places)
            {
                if (At(place) is not { IsUsable: true } now || now == seen)
                    continue;
                var pointer = new Pointer { Position = place, IsNew = true };
                input.Pointers.Add(pointer);
                hand.Frame();
                string? hit = world.Get<Touches>().Main.Pressed is { } pressed && seen?.Object != pressed ? pressed.PathInScene : null;
                pointer.IsReleased = true;
                hand.Frame();
                if (hit != null)
                    yield return $"{frame} frames later a press for {name} hits {hit}";
                yield break;
            }
            hand.Frame();
        }
    }

    private IEnumerable<string> HoldKey()
    {
        if (!Lead())
            yield break;
        var first = Keys.Marked;
        steps.Add($"Enter is held on {NameOf(first!)}");
        string? other = null;
        for (int frame = 0; frame < FramesHeld && IsHome; frame++)
        {
            if (frame == 0 || frame >= FramesToRepeat && frame % FramesOfRepeat == 0)
                input.Press(Key.Enter);
            hand.Frame();
            other ??= Keys.Held is { } held && held != first ? NameOf(held) : null;
        }
        input.Release(Key.Enter);
        hand.Frame();
        if (other != null)
            yield return $"it presses {other} too";
    }

    /// <summary>It takes away the popup in front, and the keys go on where they were.</summary>
    private IEnumerable<string> EscapeSoon()
    {
        if (!Lead())
            yield break;
        var (from, below, place) = (Keys.Marked!, Popups(), Home.Place);
        var (caption, owned) = (from.Caption, Possessions.Now([]));
        steps.Add($"Enter on {NameOf(from)}");
        hand.Press(Key.Enter);
        float pause = random.NextSingle() * 1.2f;
        hand.Wait(pause);
        if (!IsHome || Home.Place != place || Dialogue_Manager.isShow || Popups() is not { } open || open.Count != below.Count + 1 || !open.Take(below.Count).SequenceEqual(below))
            yield break;
        steps.Add($"Escape {pause:0.00} s later");
        hand.Press(Key.Escape);
        Settle();
        // A deed may close what it was done in; whoever was leaving may be asked whether to stay, and "No" leads out.
        if (IsHome && (from.Object.Name == "Close" || Possessions.Now([]).Since(owned) != ""))
            yield break;
        if (!IsHome || Home.Place != place || !below.TrueForAll(static popup => popup.IsOpen))
            yield return $"{open[^1].Object.Name} was in front, and what lay behind it has gone";
        else if (Popups().SequenceEqual(below) && from.Alive() && from.Caption == caption && from.IsUsable && Hand.Reaches(from.Object) && Keys.Marked != from)
            yield return $"the keys have gone to {(Keys.Marked is { } marked ? NameOf(marked) : "nothing")}";
    }

    private IEnumerable<string> GoRound()
    {
        var reached = new HashSet<Selectable>();
        var inSight = Hand.Choices(world.Root);
        // What a list moves on the way may be passed by once.
        for (int left = inSight.Count * 2 + 8; left > 0; left--)
        {
            hand.Press(Key.Tab);
            if (Keys.Marked is { } marked)
                reached.Add(marked);
        }
        steps.Add("Tab all round");
        foreach (var control in Hand.Choices(world.Root).Intersect(inSight).Except(reached).Where(static control => control is not Slider { IsBar: true }))
            yield return $"no key has come to {NameOf(control)}";
        var targets = new List<IClickTarget>();
        world.Root.GetAllInChildren(targets);
        foreach (var target in targets.OfType<Component>().Where(static target => target is not IPopupController && target.Get<Selectable>() == null && target.IsRunning && Hand.Reaches(target.Object)))
            yield return $"no key can come to {target}, which is no button";
    }

    /// <summary>The keys, to anything.</summary>
    private bool Lead()
    {
        for (int left = random.Next(1, Math.Min(MostTabs, Hand.Choices(world.Root).Count + 1)); left > 0; left--)
            hand.Press(Key.Tab);
        hand.Wait(0.6f);
        return Keys.Marked is { IsUsable: true } marked && Hand.Reaches(marked.Object);
    }

    private Selectable? At(Vector2 place) => world.Get<Screens>().At(place)?.Object.GetInParents<Selectable>();

    private static List<IPopupController> Popups()
    {
        var popups = new List<IPopupController>();
        PopupManager.Instance.Object.GetAllInChildren(popups);
        return popups.FindAll(static popup => popup.IsOpen);
    }

    private void Settle()
    {
        hand.Wait(0.7f);
        hand.Until(static () => !ScreenOverlayCanvasManager.Instance.IsVisible, 3);
    }

    private static string NameOf(Selectable control) => $"{control.Object.Parent?.Name}/{control.Object.Name}{(control.Caption == "" ? "" : $" \"{control.Caption}\"")}";
}
