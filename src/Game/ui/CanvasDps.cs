#nullable disable
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Tells over every screen how the squad's power has changed.</summary>
public sealed class CanvasDps : Component
{
    private DpsChangeUI dpsChangeUI;

    public static CanvasDps Instance => AppWide<CanvasDps>.Get("app/canvas-dps");

    /// <summary>A ship screen that shows the power itself takes the change over, unless it is covered.</summary>
    public Func<DpsChangeUI> ownDisplay;

    public RectFrame RectTransform => Object.Frame;

    public void Show(float currentDps, float newDps, bool forceUseOverlayCanvas)
    {
        if (!forceUseOverlayCanvas && ownDisplay?.Invoke() is { } display && display.Alive() && display.Object.Parent.ActiveInScene)
        {
            display.Show(currentDps, newDps);
            return;
        }
        var toast = dpsChangeUI.Object;
        dpsChangeUI.Show(currentDps, newDps, () =>
        {
            toast.Frame.AnchoredPosition = Vector2.Zero;
            Tween.Value(0, 60, 0.5f, height => toast.Frame.AnchoredPosition = new(0, height)).LinkTo(toast);
        });
    }

    /// <summary>At this height, without the slide.</summary>
    public void ShowWithTargetPos(float currentDps, float newDps, float screenPosition_x, float screenPosition_y)
    {
        dpsChangeUI.Object.Frame.AnchoredPosition = dpsChangeUI.Object.Frame.AnchoredPosition with { Y = screenPosition_y };
        dpsChangeUI.Show(currentDps, newDps);
    }
}
