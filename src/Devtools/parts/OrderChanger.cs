using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Lifts a part of a screen above the others for a while.</summary>
public sealed class OrderChanger : Component
{
    private Canvas canvas;
    private int changeToOrder;
    private int originOrder;

    /// <summary>The canvas has no order of its own at other times.</summary>
    private bool turnOffOverideSorting;

    public void ChangeToNewOrder()
    {
        if (turnOffOverideSorting)
            canvas.Sorts = true;
        canvas.Order = changeToOrder;
    }

    public void ResetToOrigin()
    {
        canvas.Order = originOrder;
        if (turnOffOverideSorting)
            canvas.Sorts = false;
    }

    protected override void OnStarted() => originOrder = canvas.Order;
}
