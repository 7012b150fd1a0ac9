using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Page up and page down press the arrows beside what a screen shows.</summary>
public sealed class TurnKeys : Component
{
    private Button previous;
    private Button next;

    protected override void OnFrame()
    {
        var input = World.Get<Input>();
        if (input.IsTyped(Key.PageUp))
            Press(previous);
        else if (input.IsTyped(Key.PageDown))
            Press(next);
    }

    /// <summary>Only where a finger would find it: not below a popup, nor while somebody speaks.</summary>
    private void Press(Button arrow)
    {
        if (arrow.IsUsable && World.Get<Screens>().Reaches(arrow.Object))
            arrow.Click?.Invoke();
    }
}
