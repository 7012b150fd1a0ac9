using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Page up and page down press the arrows beside what a screen shows.</summary>
public sealed class TurnKeys : Component
{
    private Button previous;
    private Button next;

    protected override void OnFrame()
    {
        if (PopupManager.Instance.HasActivePopup)
            return;
        var input = World.Get<Input>();
        if (input.IsPressed(Key.PageUp))
            previous.Click?.Invoke();
        else if (input.IsPressed(Key.PageDown))
            next.Click?.Invoke();
    }
}
