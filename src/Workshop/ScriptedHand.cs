using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>Plays the steps of a shot as a player would: clicks, drags, keys, pauses. One call a frame.</summary>
internal sealed class ScriptedHand
{
    private const int FramesOfClick = 5;

    private readonly World world;
    private readonly Input input;
    private readonly Queue<string> steps;
    private readonly Queue<Action> frames = new();

    public ScriptedHand(World world, string script)
    {
        this.world = world;
        input = world.Get<Input>();
        steps = new(script.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
    }

    public void Step()
    {
        if (frames.Count == 0 && steps.TryDequeue(out string? step))
            Plan(step);
        if (frames.TryDequeue(out var action))
            action();
    }

    private void Plan(string step)
    {
        int space = step.IndexOf(' ');
        string verb = space < 0 ? step : step[..space], what = space < 0 ? "" : step[(space + 1)..].Trim();
        switch (verb)
        {
            case "wait":
                Wait((int)(Number(what) * Clock.FramesPerSecond));
                break;
            case "click":
                var at = Find(what);
                Drag(at, at, FramesOfClick);
                break;
            case "drag":
                string[] parts = what.Split(' ');
                Drag(Find(parts[0]), Find(parts[1]), parts.Length > 2 ? (int)(Number(parts[2]) * Clock.FramesPerSecond) : 20);
                break;
            case "type":
                frames.Enqueue(() => input.Text = what);
                break;
            case "key":
                var key = Enum.Parse<Key>(what, ignoreCase: true);
                frames.Enqueue(() => input.Press(key));
                frames.Enqueue(() => input.Release(key));
                break;
            default:
                world.Log.Error($"Nobody knows how to \"{step}\"");
                break;
        }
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

    /// <summary>An object's name, or canvas units from the upper left.</summary>
    private Vector2 Find(string what)
    {
        string[] numbers = what.Split(',');
        if (numbers.Length == 2 && float.TryParse(numbers[0], CultureInfo.InvariantCulture, out float x) && float.TryParse(numbers[1], CultureInfo.InvariantCulture, out float y))
            return new Vector2(x, -y) / View.CanvasScale + new Vector2(-View.Width, View.Height) / 2;
        var found = world.Root.FindDeep(what, includeInactive: false);
        if (found == null)
            world.Log.Error($"There is no active object {what}");
        return found?.Get<RectFrame>()?.WorldMiddle ?? found?.Position ?? default;
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
