using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A panel that opens and shuts in height. Each movement starts from where the other one was stopped.</summary>
public sealed class UIPanel : Component
{
    private CanvasGroup canvasGroup;
    private Tween zoomIn;
    private Tween zoomOut;

    public Tween StartZoomIn(float duration)
    {
        Object.Active = true;
        StopZoomOut();
        return zoomIn = zoomIn.IsRunning ? zoomIn : Zoom(1, duration);
    }

    /// <summary>Stays active, but takes no more touches.</summary>
    public Tween StartZoomOutAndStop(float duration)
    {
        StopZoomIn();
        return zoomOut = zoomOut.IsRunning ? zoomOut : Zoom(0, duration);
    }

    public void StopZoomIn() => zoomIn.Kill();

    public void StopZoomOut() => zoomOut.Kill();

    /// <summary>At once.</summary>
    public void SetCanvasGroupActive(bool value)
    {
        if (!value)
        {
            StopZoomIn();
            StopZoomOut();
        }
        canvasGroup.Alpha = value ? 1 : 0;
        canvasGroup.TakesTouches = value;
    }

    private Tween Zoom(float to, float duration) =>
        Tween.Scale(Object, Object.LocalScale with { Y = to }, duration).Eased(Ease.InOutSine).OnComplete(() => canvasGroup.TakesTouches = to > 0);
}
