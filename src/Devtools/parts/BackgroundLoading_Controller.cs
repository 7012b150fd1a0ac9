using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Enlarges a ground that was drawn 1024 high to the height of the screen.</summary>
public sealed class BackgroundLoading_Controller : Component
{
    private const float DrawnHeight = 1024;

    /// <summary>The whole screen if nothing is set.</summary>
    private Canvas canvas;

    protected override void OnCreated() => Object.LocalScale = new((canvas?.Object.Frame!.Height ?? Canvas.ScreenSize.Y) / DrawnHeight);
}
