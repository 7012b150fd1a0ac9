using System.Globalization;
using System.Numerics;
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Plays the steps of a shot as a player would: clicks, drags, keys, pauses. One call a frame.</summary>
internal sealed class ScriptedHand
{
    /// <summary>What has only just come is not clicked.</summary>
    private const int FramesToAim = 20;

    private const int FramesOfClick = 5;

    /// <summary>So long may a screen take to bring up what is to be clicked.</summary>
    private const int MostPatience = 5 * Clock.FramesPerSecond;

    /// <summary>That a message lists.</summary>
    private const int MostNames = 20;

    private readonly World world;
    private readonly Input input;
    private readonly Queue<string> steps;
    private readonly Queue<Action> frames = new();
    private int patience = MostPatience;

    /// <summary>Why what was found last cannot be clicked; null when it can.</summary>
    private string? cover;

    /// <summary>Saves what is on the screen under a name.</summary>
    public Action<string> Picture = _ => { };

    public bool IsDone => steps.Count == 0 && frames.Count == 0;

    public ScriptedHand(World world, string script)
    {
        this.world = world;
        input = world.Get<Input>();
        steps = new(script.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
        // Nothing has its place before the first frame has laid it out.
        Wait(2);
    }

    public void Step()
    {
        if (frames.Count == 0 && steps.TryPeek(out string? step) && Plan(step))
        {
            steps.Dequeue();
            patience = MostPatience;
        }
        if (frames.TryDequeue(out var action))
            action();
    }

    /// <summary>False while what the step needs is not on the screen yet.</summary>
    private bool Plan(string step)
    {
        int space = step.IndexOf(' ');
        string verb = space < 0 ? step : step[..space], what = space < 0 ? "" : step[(space + 1)..].Trim();
        switch (verb)
        {
            case "wait":
                Wait((int)(Number(what) * Clock.FramesPerSecond));
                return true;
            case "click":
                if (Find(what) is not { } at)
                    return Miss(what);
                if (cover != null && patience-- > 0)
                    return false;
                if (cover != null)
                    world.Log.Error($"\"{what}\" cannot be clicked: {cover}. {WhatCanBePressed()}");
                Wait(FramesToAim);
                Drag(at, at, FramesOfClick);
                return true;
            case "drag":
                string[] parts = what.Split(' ');
                if (Find(parts[0]) is not { } from || Find(parts[1]) is not { } to)
                    return Miss(what);
                Drag(from, to, parts.Length > 2 ? (int)(Number(parts[2]) * Clock.FramesPerSecond) : 20);
                return true;
            case "point":
            case "hold":
                if (Find(what) is not { } place)
                    return Miss(what);
                frames.Enqueue(() => (input.HasMouse, input.Mouse) = (true, place));
                if (verb == "hold")
                    frames.Enqueue(() => input.Pointers.Add(new() { Number = 0, Position = place, IsNew = true }));
                Wait(1);
                return true;
            case "release":
                frames.Enqueue(() => input.Pointers.ForEach(pointer => pointer.IsReleased = true));
                Wait(2);
                return true;
            case "picture":
                frames.Enqueue(() => Picture(what));
                return true;
            case "fly":
                // A bot plays the battle, from now on for some seconds or until its result is there.
                if (GamePlayManager.instance == null)
                    return GiveUp("There is no battle to fly");
                world.Get<AutoPilot>();
                if (what != "")
                {
                    Wait((int)(Number(what) * Clock.FramesPerSecond));
                    return true;
                }
                return GamePlayManager.instance?.panelResult is { IsAsking: true };
            case "event":
                if (MainMenuScreenController.instance == null)
                    return GiveUp("Events are opened at home, as in gallery/festival");
                frames.Enqueue(() => OpenEvent(what));
                return true;
            case "follow":
                // Somebody who does only what the screen points at.
                string[] diary = what.Split(' ', 2);
                int pressed = 0;
                var newcomer = new Newcomer(world) { Pressing = () => { if (diary.Length > 1) Picture($"{diary[1]}-{++pressed:000}.png"); } };
                for (int i = 0; i < Number(diary[0]) * Clock.FramesPerSecond; i++)
                    frames.Enqueue(newcomer.Step);
                return true;
            case "later":
                var (trusted, device, hours) = (world.Clock.Trusted, world.Clock.Device, Number(what));
                frames.Enqueue(() => (world.Clock.Trusted, world.Clock.Device) = (() => trusted().AddHours(hours), () => device().AddHours(hours)));
                return true;
            case "type":
                frames.Enqueue(() => input.Text = what);
                return true;
            case "key":
                var key = Enum.Parse<Key>(what, ignoreCase: true);
                frames.Enqueue(() => input.Press(key));
                frames.Enqueue(() => input.Release(key));
                return true;
            default:
                world.Log.Error($"Nobody knows how to \"{step}\"");
                return true;
        }
    }

    private bool Miss(string what) => GiveUp($"Nothing on the screen is called \"{what}\" or says so");

    private bool GiveUp(string why)
    {
        if (patience-- > 0)
            return false;
        world.Log.Error($"{why}. {WhatCanBePressed()}");
        return true;
    }

    /// <summary>On the first day on which it runs.</summary>
    private void OpenEvent(string name)
    {
        if (!world.Get<AssetStore>().TryReadName(typeof(IEventData.Type), name, out object? value))
            world.Log.Error($"No event is called \"{name}\". There are: {string.Join(", ", DataManager.EventTypes.Select(type => GameInformation.instance.GetEventInfo(type)?.myName).OfType<string>())}");
        else if (ScreenTour.FirstDayOf((IEventData.Type)value!, DateTimeHelper.Instance.GetTimeNow()) == null)
            world.Log.Error($"{name} does not begin in the next weeks, or not for this player");
        else if (DataManager.Instance.EventOf((IEventData.Type)value) is { Info.eventDetailPrefab: not null } record)
            EventListRowController.Open(record);
        else
            world.Log.Error($"{name} runs, but events/list.json names no screen for it");
    }

    /// <summary>Words with pictures among them are hard to write down: there the object's name is better.</summary>
    private string WhatCanBePressed()
    {
        string[] names = [.. Hand.Choices(world.Root).Select(control => control.Object.GetInChildren<Text>() is { Content: { Length: > 0 } words } && !words.Contains('<', StringComparison.Ordinal) ? words : control.Object.Name).Distinct()];
        return names.Length == 0 ? "Nothing can be pressed now" : $"What can be pressed: {string.Join(", ", names.Take(MostNames))}{(names.Length > MostNames ? " ..." : "")}";
    }

    private void Drag(Vector2 from, Vector2 to, int length)
    {
        var pointer = new Pointer { Number = 0, Position = from, IsNew = true };
        frames.Enqueue(() =>
        {
            input.HasMouse = true;
            input.Mouse = from;
            input.Pointers.Add(pointer);
        });
        for (int i = 1; i <= length; i++)
        {
            var position = Vector2.Lerp(from, to, i / (float)length);
            frames.Enqueue(() =>
            {
                pointer.Delta = position - pointer.Position;
                pointer.Position = input.Mouse = position;
            });
        }
        frames.Enqueue(() => pointer.IsReleased = true);
        Wait(2);
    }

    private void Wait(int length)
    {
        for (int i = 0; i < length; i++)
            frames.Enqueue(() => { });
    }

    /// <summary>
    /// By canvas units from the upper left, by an object's name or path, or by the text it shows; "Open#2" is the second of
    /// them. Without a number, one that can be clicked comes first.
    /// </summary>
    private Vector2? Find(string what)
    {
        cover = null;
        string[] numbers = what.Split(',');
        if (numbers.Length == 2 && float.TryParse(numbers[0], CultureInfo.InvariantCulture, out float x) && float.TryParse(numbers[1], CultureInfo.InvariantCulture, out float y))
            return new Vector2(x, -y) / View.CanvasScale + new Vector2(-View.Width, View.Height) / 2;
        string[] place = what.Split('#', 2);
        string[] path = place[0].Split('/', 2);
        var found = new List<SceneObject>();
        Collect(world.Root, path[0], found);
        if (path.Length > 1)
            found = [.. found.Select(start => start.Find(path[1])).OfType<SceneObject>()];
        found.RemoveAll(one => !one.ActiveInScene);
        if (found.Count == 0)
        {
            var texts = new List<Text>();
            world.Root.GetAllInChildren(texts);
            found = [.. texts.Where(text => text.Content.Equals(place[0], StringComparison.OrdinalIgnoreCase)).Select(text => text.Object)];
        }
        var chosen = place.Length > 1 ? found.ElementAtOrDefault((int)Number(place[1]) - 1) : found.Find(one => CoverOf(one) == null) ?? found.FirstOrDefault();
        if (chosen == null)
            return null;
        cover = CoverOf(chosen);
        // A person would look for it in the list.
        if (cover != null && chosen.Frame is { } frame)
            chosen.GetInParents<ScrollView>()?.Center(frame, atOnce: true);
        return MiddleOf(chosen);
    }

    private static Vector2 MiddleOf(SceneObject found) => found.Get<RectFrame>()?.WorldMiddle ?? found.Position;

    private static void Collect(SceneObject parent, string name, List<SceneObject> found)
    {
        foreach (var child in parent.Children)
        {
            if (!child.Active)
                continue;
            if (child.Name == name)
                found.Add(child);
            Collect(child, name, found);
        }
    }

    private string? CoverOf(SceneObject found)
    {
        // Ships and monsters are no part of a screen.
        if (found.Get<RectFrame>() == null)
            return null;
        var middle = MiddleOf(found);
        if (MathF.Abs(middle.X) > View.Width / 2 || MathF.Abs(middle.Y) > View.Height / 2)
            return "it lies outside of the view";
        var top = world.Get<Screens>().At(middle)?.Object;
        return top == null ? "nothing there takes touches"
            : top == found || top.IsChildOf(found) || ClickTaker(found) is { } taker && taker == ClickTaker(top) ? null
            : found.IsChildOf(top) ? "it is no button"
            : $"{top.Name} lies over it";
    }

    /// <summary>A button's caption and picture pass clicks on to it.</summary>
    private static SceneObject? ClickTaker(SceneObject? place)
    {
        while (place != null && !place.Components.Any(component => component is IClickTarget))
            place = place.Parent;
        return place;
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
