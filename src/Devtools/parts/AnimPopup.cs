using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Lets what it holds spring up, without waiting for anything.</summary>
public sealed class AnimPopup : Component
{
    private SceneObject contentHolder;

    public void Show() => CommonTweenFunction.ZoomIn(contentHolder);
}
