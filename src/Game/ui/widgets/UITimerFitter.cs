using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Keeps a countdown's room from shrinking with its digits.</summary>
public sealed class UITimerFitter : Component
{
    protected override void OnAfterFrame()
    {
        var element = Object.GetOrAdd<LayoutElement>();
        element.MinWidth = MathF.Max(element.MinWidth, Object.Frame.Width);
    }
}
