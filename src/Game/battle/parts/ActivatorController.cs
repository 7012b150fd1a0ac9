/*
 * Compares visibility with the previous frame and reports only the change from hidden to visible;
 * enabling forgets the old state, so an object already in view is reported again.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells each time that its object comes into view.</summary>
public sealed class ActivatorController : Component
{
    public Action? onBecameVisible;

    private bool isVisible;

    protected override void OnEnabled() => isVisible = false;

    protected override void OnFrame()
    {
        bool wasVisible = isVisible;
        isVisible = !Constant.IsOutOfCamera(Object.Position);
        if (isVisible && !wasVisible)
            onBecameVisible?.Invoke();
    }
}
