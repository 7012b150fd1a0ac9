using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A cell of a list. As the list opens, the cells fade in one after the other.</summary>
public abstract class AppearingCell : Component
{
    private const float FadeTime = 0.2f;

    private CanvasGroup canvasGroup;

    /// <summary>Below 0 it still waits.</summary>
    private float shown = 1;

    /// <summary>Stands here in place of what the list holds.</summary>
    protected SceneObject? Head { get; private set; }

    protected virtual float FullAlpha => 1;

    /// <summary>Before the cell is filled. One head can go from cell to cell; null takes it off this one.</summary>
    public void ShowInstead(SceneObject? head)
    {
        if (Head != null && Head != head && Head.Parent == Object)
            Head.Active = false;
        Head = head;
        if (head == null)
            return;
        head.SetParent(Object, keepWorldPlace: false);
        head.Active = true;
    }

    /// <param name="delay">Seconds until it fades in; below 0 it is there at once.</param>
    protected void Appear(float delay)
    {
        shown = delay < 0 ? 1 : -delay / FadeTime;
        canvasGroup.Alpha = delay < 0 ? FullAlpha : 0;
    }

    protected override void OnFrame()
    {
        if (shown >= 1)
            return;
        shown = Math.Min(1, shown + Time.Delta / FadeTime);
        if (shown > 0)
            canvasGroup.Alpha = Ease.InOutQuad.At(shown) * FullAlpha;
    }
}
