/*
 * Animates the height of its object between 0 and 1, while the canvas group's TakesTouches doubles
 * as the record of whether the panel is open or opening, which Turn reads to choose the way.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Opens and shuts its height, and can turn round half way. Shut it takes no touches.</summary>
public sealed class UIPanel : Component
{
    private const float TimeToTurn = 0.3f;

    private CanvasGroup canvasGroup;
    private Tween zoom;

    public void StartZoomIn(float duration)
    {
        Object.Active = true;
        Zoom(1, duration);
    }

    public void StartZoomOutAndStop(float duration) => Zoom(0, duration);

    public void StopZoom() => zoom.Kill();

    /// <summary>At once.</summary>
    public void SetCanvasGroupActive(bool isActive)
    {
        StopZoom();
        (canvasGroup.Alpha, canvasGroup.TakesTouches) = (isActive ? 1 : 0, isActive);
    }

    public void Turn()
    {
        if (canvasGroup.TakesTouches)
            StartZoomOutAndStop(TimeToTurn);
        else
            StartZoomIn(TimeToTurn);
    }

    /// <summary>
    /// Stops the running tween first, so that two never pull at the same scale. Touches change at
    /// once, not at the end, so a Turn half way reverses the movement.
    /// </summary>
    private void Zoom(float height, float duration)
    {
        StopZoom();
        canvasGroup.TakesTouches = height > 0;
        zoom = Tween.Scale(Object, Object.LocalScale with { Y = height }, duration).Eased(Ease.InOutSine).LinkTo(this);
    }
}
