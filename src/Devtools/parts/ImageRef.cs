using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Through it a template hands over one of its images.</summary>
public sealed class ImageRef : Component
{
    public Image imageRef;
}
