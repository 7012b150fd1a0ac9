using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Keeps a countdown's room from shrinking with its digits.</summary>
public sealed class UITimerFitter : Component
{
    private LayoutElement element;

    protected override void OnCreated() => element = Object.GetOrAdd<LayoutElement>();

    protected override void OnAfterFrame() => element.MinWidth = MathF.Max(element.MinWidth, Object.Frame.Width);
}
