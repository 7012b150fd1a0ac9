using System.Numerics;
using SDL;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// Hands on what the player does in the window, event by event, so that the shortest tap between two frames counts.
/// Places come in world units.
/// </summary>
internal sealed class WindowInput(Input input, Display display)
{
    private const int Mouse = -1;

    /// <summary>Seconds; nobody writes a syllable faster.</summary>
    private const double TimeOfEcho = 0.2;

    private static readonly Dictionary<SDL_Scancode, Key> keys = MapKeys();

    private readonly Dictionary<SDL_Scancode, Key> down = [];

    private string forgotten = "";
    private double forgottenAt;

    /// <summary>Who holds each pointer down: the mouse or a finger by its own number.</summary>
    private readonly Dictionary<long, Pointer> holders = [];

    /// <summary>Those whose next place is no way that they went.</summary>
    private readonly HashSet<long> displaced = [];

    /// <summary>Of the mouse: those that were let go where the window did not hear it.</summary>
    private SDL_MouseButtonFlags letGoElsewhere;

    /// <summary>Buttons of the mouse whose press was heard.</summary>
    public SDL_MouseButtonFlags Held { get; private set; }

    public void MoveMouse(Vector2 place)
    {
        input.HasMouse = true;
        input.Mouse = place;
        Move(Mouse, place);
    }

    public void LeaveMouse() => input.HasMouse = false;

    public void PressMouse(SDLButton button, Vector2 place)
    {
        MoveMouse(place);
        Held |= MaskOf(button);
        letGoElsewhere &= ~MaskOf(button);
        if (button == SDLButton.SDL_BUTTON_LEFT)
            Press(Mouse, place);
        else if (button == SDLButton.SDL_BUTTON_RIGHT)
            input.RightButtonPressed = true;
    }

    public void ReleaseMouse(SDLButton button, Vector2 place)
    {
        MoveMouse(place);
        Held &= ~MaskOf(button);
        letGoElsewhere &= ~MaskOf(button);
        if (button == SDLButton.SDL_BUTTON_LEFT)
            Release(Mouse);
    }

    /// <summary>
    /// Who minimises the window while he holds a button lets it go elsewhere. The next press then comes without an event, as
    /// the button counts as held all the time: it is found by looking.
    /// </summary>
    /// <param name="held">What is down on the table now.</param>
    public void LookAtMouse(SDL_MouseButtonFlags held, Vector2 place)
    {
        foreach (var button in (ReadOnlySpan<SDLButton>)[SDLButton.SDL_BUTTON_LEFT, SDLButton.SDL_BUTTON_RIGHT])
        {
            var mask = MaskOf(button);
            if ((held & mask) == 0)
                letGoElsewhere |= mask & ~Held;
            else if ((letGoElsewhere & mask) != 0)
                PressMouse(button, place);
        }
    }

    public void TurnWheel(float notches) => input.Wheel += notches;

    public void PressFinger(SDL_FingerID finger, Vector2 place)
    {
        input.HasMouse = false;
        Press((long)finger, place);
    }

    public void MoveFinger(SDL_FingerID finger, Vector2 place) => Move((long)finger, place);

    public void ReleaseFinger(SDL_FingerID finger) => Release((long)finger);

    public void PressKey(in SDL_KeyboardEvent key)
    {
        if (KeyOf(key) is not { } pressed)
            return;
        if (pressed == Key.Enter && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0)
        {
            display.FullScreen ^= !key.repeat;
            return;
        }
        // It went down for something else, as Enter does with Alt.
        if (key.repeat && !down.ContainsKey(key.scancode))
            return;
        down[key.scancode] = pressed;
        input.Press(pressed);
    }

    public void ReleaseKey(in SDL_KeyboardEvent key)
    {
        if (down.Remove(key.scancode, out var released) && !down.ContainsValue(released))
            input.Release(released);
    }

    /// <summary>The window has another size, so the same place on the table is another one in the world.</summary>
    public void Displace() => displaced.UnionWith(holders.Keys);

    public void Type(string text)
    {
        bool isEcho = text == forgotten && Time.RealNow < forgottenAt + TimeOfEcho;
        input.Draft = forgotten = "";
        if (!isEcho)
            input.Text += text;
    }

    /// <summary>It stands where it was written. Some systems type it once more when they are told so.</summary>
    public void ForgetDraft() => (forgotten, forgottenAt) = (input.Draft, Time.RealNow);

    /// <summary>Lets go of everything, as the window no longer hears of releases.</summary>
    public void ReleaseAll()
    {
        foreach (long holder in holders.Keys)
            Release(holder);
        foreach (var key in down.Values)
            input.Release(key);
        down.Clear();
        Held = 0;
    }

    private void Press(long holder, Vector2 place)
    {
        Release(holder);
        int number = 0;
        while (input.Pointers.Exists(pointer => pointer.Number == number && !pointer.IsReleased))
            number++;
        input.Pointers.Add(holders[holder] = new Pointer { Number = number, Position = place, IsNew = true });
    }

    private void Move(long holder, Vector2 place)
    {
        if (!holders.TryGetValue(holder, out var pointer))
            return;
        if (!displaced.Remove(holder))
            pointer.Delta += place - pointer.Position;
        pointer.Position = place;
    }

    private void Release(long holder)
    {
        displaced.Remove(holder);
        if (holders.Remove(holder, out var pointer))
            pointer.IsReleased = true;
    }

    private static SDL_MouseButtonFlags MaskOf(SDLButton button) => (SDL_MouseButtonFlags)(1u << ((int)button - 1));

    /// <summary>
    /// Keys count by their place, so that W, A, S and D lie together on every keyboard; with Control by their letter.
    /// </summary>
    private static Key? KeyOf(in SDL_KeyboardEvent key)
    {
        bool isShortcut = (key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        if (isShortcut && key.key is >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z)
            return Key.A + (int)(key.key - SDL_Keycode.SDLK_A);
        return keys.TryGetValue(key.scancode, out var known) ? known : null;
    }

    private static Dictionary<SDL_Scancode, Key> MapKeys()
    {
        var map = new Dictionary<SDL_Scancode, Key>
        {
            [SDL_Scancode.SDL_SCANCODE_ESCAPE] = Key.Escape,
            [SDL_Scancode.SDL_SCANCODE_RETURN] = Key.Enter,
            [SDL_Scancode.SDL_SCANCODE_KP_ENTER] = Key.Enter,
            [SDL_Scancode.SDL_SCANCODE_SPACE] = Key.Space,
            [SDL_Scancode.SDL_SCANCODE_TAB] = Key.Tab,
            [SDL_Scancode.SDL_SCANCODE_BACKSPACE] = Key.Backspace,
            [SDL_Scancode.SDL_SCANCODE_DELETE] = Key.Delete,
            [SDL_Scancode.SDL_SCANCODE_LEFT] = Key.Left,
            [SDL_Scancode.SDL_SCANCODE_RIGHT] = Key.Right,
            [SDL_Scancode.SDL_SCANCODE_UP] = Key.Up,
            [SDL_Scancode.SDL_SCANCODE_DOWN] = Key.Down,
            [SDL_Scancode.SDL_SCANCODE_HOME] = Key.Home,
            [SDL_Scancode.SDL_SCANCODE_END] = Key.End,
            [SDL_Scancode.SDL_SCANCODE_PAGEUP] = Key.PageUp,
            [SDL_Scancode.SDL_SCANCODE_PAGEDOWN] = Key.PageDown,
            [SDL_Scancode.SDL_SCANCODE_LSHIFT] = Key.LeftShift,
            [SDL_Scancode.SDL_SCANCODE_RSHIFT] = Key.RightShift,
            [SDL_Scancode.SDL_SCANCODE_LCTRL] = Key.LeftControl,
            [SDL_Scancode.SDL_SCANCODE_RCTRL] = Key.RightControl,
            [SDL_Scancode.SDL_SCANCODE_LALT] = Key.LeftAlt,
            [SDL_Scancode.SDL_SCANCODE_RALT] = Key.RightAlt,
            [SDL_Scancode.SDL_SCANCODE_0] = Key.D0,
        };
        AddRow(SDL_Scancode.SDL_SCANCODE_A, Key.A, 26);
        AddRow(SDL_Scancode.SDL_SCANCODE_1, Key.D1, 9);
        AddRow(SDL_Scancode.SDL_SCANCODE_F1, Key.F1, 12);
        // There the command key does what Control does elsewhere.
        if (OperatingSystem.IsMacOS())
            map[SDL_Scancode.SDL_SCANCODE_LGUI] = map[SDL_Scancode.SDL_SCANCODE_RGUI] = Key.LeftControl;
        return map;

        void AddRow(SDL_Scancode place, Key key, int count)
        {
            for (int i = 0; i < count; i++)
                map[place + i] = key + i;
        }
    }
}
