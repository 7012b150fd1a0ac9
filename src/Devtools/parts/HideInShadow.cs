using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Parts of a ship that its shadow does not have.</summary>
public sealed class HideInShadow : Component
{
    private List<Drawable> hideRenderer = [];

    public void Hide() => hideRenderer.ForEach(part => part.Enabled = false);
}
