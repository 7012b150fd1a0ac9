/*
 * Lifts a copy of an icon out of its cell after a long press. OnPointerDown starts the clock,
 * OnFrame counts real time and makes the copy on the drag canvas, OnDrag moves it, and OnPointerUp
 * destroys it. While held is null, nothing can be lifted.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Held for half a second, the icon of a cell comes off and follows the pointer until it is let go. A drag that begins earlier moves the list.</summary>
public sealed class LiftableIcon : Component, IPressTarget, IDragTarget
{
    private const float TimeToLift = 0.5f;

    private Image icon;

    private SceneObject? lifted;
    private PointerEvent? held;
    private float timeHolding;

    public bool IsLifted => lifted.Alive();

    public void OnPointerDown(PointerEvent pointer) => (held, timeHolding) = (pointer, 0);

    public void OnPointerUp(PointerEvent pointer)
    {
        held = null;
        lifted?.Destroy();
        lifted = null;
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!IsLifted && Object.GetInParents<ScrollView>() is { } list)
            pointer.PassDragTo(list.Object);
        // Forgetting the pointer stops the clock, so an early drag can no longer lift the icon.
        if (!IsLifted)
            held = null;
    }

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public void OnEndDrag(PointerEvent pointer)
    {
    }

    protected override void OnFrame()
    {
        if (held == null || IsLifted || icon.Picture == null)
            return;
        timeHolding += Time.RealDelta;
        if (timeHolding < TimeToLift || UICanvasDragObject.Instance is not { } canvas)
            return;
        lifted = icon.Object.Copy(canvas.Object);
        // Places the copy at once, without waiting for a drag.
        Follow(held);
    }

    protected override void OnDisabled()
    {
        // Removes the copy when the cell is disabled in the middle of a press.
        if (held != null)
            OnPointerUp(held);
    }

    private void Follow(PointerEvent pointer)
    {
        if (lifted.Alive() && UICanvasDragObject.Instance is { } canvas)
            lifted.LocalPosition = canvas.GetPositionFromScreen(pointer.Position);
    }
}
