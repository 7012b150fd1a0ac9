using System.Numerics;

namespace Cindertide.Engine;

public enum Key
{
    None, Escape, Enter, Space, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>A finger, or the mouse while its left button is held. The first one is number 0.</summary>
public sealed class Pointer
{
    public int Number { get; init; }

    /// <summary>World units; never window pixels.</summary>
    public Vector2 Position { get; set; }

    public Vector2 Delta { get; set; }

    /// <summary>True in the frame in which it went down.</summary>
    public bool IsNew { get; set; }

    /// <summary>True in its last frame.</summary>
    public bool IsReleased { get; set; }
}

/// <summary>What the player does in this frame. The window fills it; tests and bots fill it too.</summary>
public sealed class Input
{
    public const char Back = '\b';

    private readonly HashSet<Key> held = [];
    private readonly HashSet<Key> pressed = [];
    private readonly HashSet<Key> typed = [];
    private readonly HashSet<Key> released = [];

    public List<Pointer> Pointers { get; } = [];

    /// <summary>Where the mouse is, also while no button is held.</summary>
    public Vector2 Mouse { get; set; }

    public bool HasMouse { get; set; }

    public bool RightButtonPressed { get; set; }

    /// <summary>Notches since the last frame; up is positive.</summary>
    public float Wheel { get; set; }

    /// <summary>
    /// Letters typed in this frame, and <see cref="Back"/> for each press of Backspace among them: programs that help to write take some
    /// letters back and type others in their place, all at once.
    /// </summary>
    public string Text { get; set; } = "";

    /// <summary>
    /// Letters that the system's help for writing may still change, as a Korean syllable that grows with each key. Whatever is typed next
    /// takes their place.
    /// </summary>
    public string Draft { get; set; } = "";

    /// <summary>Called where the player has gone on and the draft stays as it is: the system begins another one.</summary>
    public Action ForgetDraft { get; set; } = () => { };

    public Func<string> ReadClipboard { get; set; } = () => "";

    public Action<string> WriteClipboard { get; set; } = _ => { };

    /// <summary>Somebody touches the screen or holds a key.</summary>
    public bool IsInUse => Pointers.Count > 0 || held.Count > 0 || typed.Count > 0 || RightButtonPressed;

    /// <summary>Also true in the frame of a press that was over at once.</summary>
    public bool IsHeld(Key key) => held.Contains(key) || pressed.Contains(key);

    /// <summary>Only in the frame in which it went down: what comes while it stays held was not meant.</summary>
    public bool IsPressed(Key key) => pressed.Contains(key);

    /// <summary>Also true for the repeats of a key that stays held, as when one writes or moves along a row.</summary>
    public bool IsTyped(Key key) => typed.Contains(key);

    public bool IsReleased(Key key) => released.Contains(key);

    /// <summary>Again and again while the system repeats it.</summary>
    public void Press(Key key)
    {
        if (held.Add(key))
            pressed.Add(key);
        typed.Add(key);
        if (key == Key.Backspace)
            Text += Back;
    }

    public void Release(Key key)
    {
        if (held.Remove(key))
            released.Add(key);
    }

    /// <summary>Forgets what lasted one frame; called after each logic frame.</summary>
    public void EndFrame()
    {
        pressed.Clear();
        typed.Clear();
        released.Clear();
        Text = "";
        Wheel = 0;
        RightButtonPressed = false;
        Pointers.RemoveAll(pointer => pointer.IsReleased);
        foreach (var pointer in Pointers)
        {
            pointer.IsNew = false;
            pointer.Delta = Vector2.Zero;
        }
    }
}
