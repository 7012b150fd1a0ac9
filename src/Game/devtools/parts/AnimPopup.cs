using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lets what it holds spring up, without waiting for anything.</summary>
public sealed class AnimPopup : Component
{
    private SceneObject contentHolder;

    public void Show() => CommonTweenFunction.ZoomIn(contentHolder);
}
