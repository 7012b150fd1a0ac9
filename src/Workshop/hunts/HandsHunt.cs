using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>
/// Somebody whose hands are faster than his eyes: his second press is on its way when the first one changes the screen, he holds a key for too long,
/// and presses Escape at any moment. Only what he had in sight is pressed, and Escape ends what lies in front. Whatever the mouse can press, the keys reach.
/// </summary>
internal sealed class HandsHunt : TriesHunt
{
    private const int MostTabs = 90;

    /// <summary>Frames: no hand aims anew in less.</summary>
    private const int FramesToAim = 16;

    /// <summary>Frames until the system repeats a key that is held, between two repeats, and of the whole press.</summary>
    private const int FramesToRepeat = 36, FramesOfRepeat = 2, FramesHeld = 80;

    public override string Name => "hands";

    public override string Help => "a second press that is on its way, a key that is held too long, Escape at any moment";

    protected override int Tries => 16;

    private Input Input => World.Get<Input>();

    private KeyFocus Keys => World.Get<KeyFocus>();

    protected override SamplePlayer MakePlayer() => new()
    {
        map = Random.Next(4, 100), hasEvents = Random.Next(3) > 0, isRich = Random.Next(3) > 0, eggs = Random.Next(5), moreDrones = Random.Next(8),
    };

    protected override IEnumerable<string> Try()
    {
        // Words can lead into a battle.
        for (Settle(); Dialogue_Manager.isShow; Settle())
            Hand.Press(Key.Escape);
        if (!GoHome())
        {
            yield return $"no way leads home from {Scenes.Current}";
            yield break;
        }
        Homecomer.LeaveAll(World);
        var screen = ChooseScreen();
        if (Random.Next(6) > 0)
            Home.GoToScreen(screen);
        Settle();
        for (int left = Random.Next(3); left > 0 && IsHome && Hand.Choices(World.Root) is { Count: > 0 } choices; left--)
        {
            var step = choices[Random.Next(choices.Count)];
            Steps.Add(NameOf(step));
            Hand.Click(step.Object);
            Settle();
        }
        if (!IsHome || Dialogue_Manager.isShow || StepByStepTutorialController.isPlaying || Hand.Choices(World.Root) is not { Count: > 1 } there)
            yield break;
        foreach (string fault in Random.Next(5) switch { 0 => HoldKey(), 1 => EscapeSoon(), 2 => GoRound(), _ => PressTwice(there) })
            yield return fault;
    }

    /// <summary>Two presses, the second one where something else has come meanwhile.</summary>
    private IEnumerable<string> PressTwice(List<Selectable> choices)
    {
        var first = choices[Random.Next(choices.Count)];
        var places = choices.ConvertAll(choice => (Place: choice.Object.Frame!.WorldMiddle, Seen: At(choice.Object.Frame.WorldMiddle), Name: NameOf(choice)));
        bool isKey = Random.Next(4) == 0;
        Steps.Add(isKey ? "Escape" : NameOf(first));
        if (isKey)
            Hand.Press(Key.Escape);
        else
            Hand.Click(first.Object);
        for (int frame = 0; frame < FramesToAim && IsHome; frame++)
        {
            foreach (var (place, seen, name) in places)
            {
                if (At(place) is not { IsUsable: true } now || now == seen)
                    continue;
                var pointer = new Pointer { Position = place, IsNew = true };
                Input.Pointers.Add(pointer);
                Hand.Frame();
                string? hit = World.Get<Touches>().Main.Pressed is { } pressed && seen?.Object != pressed ? pressed.PathInScene : null;
                pointer.IsReleased = true;
                Hand.Frame();
                if (hit != null)
                    yield return $"{frame} frames later a press for {name} hits {hit}";
                yield break;
            }
            Hand.Frame();
        }
    }

    private IEnumerable<string> HoldKey()
    {
        if (!Lead())
            yield break;
        var first = Keys.Marked;
        Steps.Add($"Enter is held on {NameOf(first!)}");
        string? other = null;
        for (int frame = 0; frame < FramesHeld && IsHome; frame++)
        {
            if (frame == 0 || frame >= FramesToRepeat && frame % FramesOfRepeat == 0)
                Input.Press(Key.Enter);
            Hand.Frame();
            other ??= Keys.Held is { } held && held != first ? NameOf(held) : null;
        }
        Input.Release(Key.Enter);
        Hand.Frame();
        if (other != null)
            yield return $"it presses {other} too";
    }

    /// <summary>It takes away the popup in front, and the keys go on where they were.</summary>
    private IEnumerable<string> EscapeSoon()
    {
        if (!Lead())
            yield break;
        var (from, below, place) = (Keys.Marked!, Popups, Home.Place);
        var (caption, owned) = (from.Caption, Possessions.Now([]));
        Steps.Add($"Enter on {NameOf(from)}");
        Hand.Press(Key.Enter);
        float pause = Random.NextSingle() * 1.2f;
        Hand.Wait(pause);
        if (!IsHome || Home.Place != place || Dialogue_Manager.isShow || Popups is not { } open || open.Count != below.Count + 1 || !open.Take(below.Count).SequenceEqual(below))
            yield break;
        Steps.Add($"Escape {pause:0.00} s later");
        Hand.Press(Key.Escape);
        Settle();
        // A deed may close what it was done in; whoever was leaving may be asked whether to stay, and "No" leads out.
        if (IsHome && (from.Object.Name == "Close" || Possessions.Now([]).Since(owned) != ""))
            yield break;
        if (!IsHome || Home.Place != place || !below.TrueForAll(static popup => popup.IsOpen))
            yield return $"{open[^1].Object.Name} was in front, and what lay behind it has gone";
        else if (Popups.SequenceEqual(below) && from.Alive() && from.Caption == caption && from.IsUsable && Hand.Reaches(from.Object) && Keys.Marked != from)
            yield return $"the keys have gone to {(Keys.Marked is { } marked ? NameOf(marked) : "nothing")}";
    }

    private IEnumerable<string> GoRound()
    {
        var reached = new HashSet<Selectable>();
        // What peeps over the lower edge comes and goes with each move of its list.
        var inSight = Hand.Choices(World.Root).FindAll(static control => control.Object.Frame!.WorldMiddle.Y > 0.3f - View.Size.Y / 2);
        // What a list moves on the way may be passed by once.
        for (int left = inSight.Count * 2 + 8; left > 0; left--)
        {
            Hand.Press(Key.Tab);
            if (Keys.Marked is { } marked)
                reached.Add(marked);
        }
        Steps.Add("Tab all round");
        foreach (var control in Hand.Choices(World.Root).Intersect(inSight).Except(reached).Where(static control => control is not Slider { IsBar: true }))
            yield return $"no key has come to {NameOf(control)}";
        var targets = new List<IClickTarget>();
        World.Root.GetAllInChildren(targets);
        foreach (var target in targets.OfType<Component>().Where(static target => target is not IPopupController && target.Get<Selectable>() == null && target.IsRunning && Hand.Reaches(target.Object)))
            yield return $"no key can come to {target}, which is no button";
    }

    /// <summary>The keys, to anything.</summary>
    private bool Lead()
    {
        for (int left = Random.Next(1, Math.Min(MostTabs, Hand.Choices(World.Root).Count + 1)); left > 0; left--)
            Hand.Press(Key.Tab);
        Hand.Wait(0.6f);
        return Keys.Marked is { IsUsable: true } marked && Hand.Reaches(marked.Object);
    }

    private Selectable? At(Vector2 place) => World.Get<Screens>().At(place)?.Object.GetInParents<Selectable>();
}
