using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Cindertide.Engine.Desktop;

/// <summary>Hands on what the player does in the window, in world units.</summary>
internal sealed class WindowInput(Input input, Display display)
{
    private static readonly Dictionary<KeyboardKey, Key> keys = MapKeys();

    private readonly StringBuilder typed = new();

    /// <summary>Once after each poll; what it adds stays until the next logic frame has seen it.</summary>
    public void Read(Vector2 mouse)
    {
        var pointer = input.Pointers.Find(pointer => pointer.Number == 0 && !pointer.IsReleased);
        if (pointer != null)
        {
            pointer.Delta += mouse - pointer.Position;
            pointer.Position = mouse;
        }
        input.HasMouse = Raylib.IsCursorOnScreen();
        input.Mouse = mouse;
        if (Raylib.IsMouseButtonPressed(MouseButton.Left) && pointer == null)
            input.Pointers.Add(new Pointer { Number = 0, Position = mouse, IsNew = true });
        else if (pointer != null && !Raylib.IsMouseButtonDown(MouseButton.Left) && !pointer.IsNew)
            pointer.IsReleased = true;
        if (Raylib.IsMouseButtonPressed(MouseButton.Right))
            input.RightButtonPressed = true;
        input.Wheel += Raylib.GetMouseWheelMove();
        ReadKeys();
    }

    /// <summary>Lets go of everything, as the window no longer hears of releases.</summary>
    public void ReleaseAll()
    {
        foreach (var pointer in input.Pointers)
            pointer.IsReleased = true;
        foreach (var (_, key) in keys)
            input.Release(key);
    }

    private void ReadKeys()
    {
        foreach (var (native, key) in keys)
        {
            if (Raylib.IsKeyPressedRepeat(native))
                input.Press(key);
            else if (input.IsHeld(key) && !input.IsPressed(key) && !Raylib.IsKeyDown(native))
                input.Release(key);
        }
        // The queue also knows keys that were pressed and released since the last look.
        for (int native = Raylib.GetKeyPressed(); native != 0; native = Raylib.GetKeyPressed())
        {
            if (!keys.TryGetValue((KeyboardKey)native, out var key))
                continue;
            if (key == Key.Enter && (input.IsHeld(Key.LeftAlt) || input.IsHeld(Key.RightAlt)))
                display.FullScreen = !display.FullScreen;
            else
                input.Press(key);
        }
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
        {
            if (Rune.IsValid(letter))
                typed.Append(new Rune(letter));
        }
        if (typed.Length > 0)
        {
            input.Text += typed;
            typed.Clear();
        }
    }

    private static Dictionary<KeyboardKey, Key> MapKeys()
    {
        var map = new Dictionary<KeyboardKey, Key> { [KeyboardKey.KpEnter] = Key.Enter };
        foreach (var key in Enum.GetValues<Key>())
        {
            string name = key switch
            {
                Key.None => "",
                >= Key.D0 and <= Key.D9 => ((KeyboardKey)(key - Key.D0 + '0')).ToString(),
                _ => key.ToString(),
            };
            if (Enum.TryParse(name, out KeyboardKey native))
                map[native] = key;
        }
        return map;
    }
}
