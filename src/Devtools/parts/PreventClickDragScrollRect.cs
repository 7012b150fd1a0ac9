/*
 * Overrides the three drag handlers with empty bodies, so a drag never reaches the base view's
 * handling.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Moved by code alone.</summary>
public sealed class PreventClickDragScrollRect : ScrollView
{
    public override void OnBeginDrag(PointerEvent pointer) { }

    public override void OnDrag(PointerEvent pointer) { }

    public override void OnEndDrag(PointerEvent pointer) { }
}
