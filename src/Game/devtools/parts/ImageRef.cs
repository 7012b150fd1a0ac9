using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Through it a template hands over one of its images.</summary>
public sealed class ImageRef : Component
{
    public Image imageRef;
}
