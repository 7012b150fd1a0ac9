using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The button that leads out of its screen. Escape presses it: what the screen does first, or refuses while something runs, holds for both.</summary>
public sealed class WayBack : Component
{
    /// <returns>False where the screen has no such button.</returns>
    public static bool Press(SceneObject screen)
    {
        if (screen.GetInChildren<WayBack>()?.Get<Button>() is not { Click: { } go } button)
            return false;
        if (button.Interactable)
            go();
        return true;
    }
}
