using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The stage takes the colours of the ship's element; the former ones fade away over them.</summary>
public sealed class UIMountDetailBackground_Controller : Component
{
    private const float FadeTime = 2;
    private const float HalfGone = 0.5f;

    private Image scene;
    private Image former;

    /// <param name="isAnimated">False where the stage is not in view yet.</param>
    public void StartSwitch(ICharacterController.Element element, bool isAnimated)
    {
        string palette = element.ToString();
        if (scene.Palette == palette)
            return;
        Tween.KillAll(former);
        // Who goes on while the last colours are still in sight sees no jump: they fade on.
        if (!former.Object.Active || former.Color.A < HalfGone)
            (former.Palette, former.Color) = (scene.Palette, Color.White);
        former.Object.Active = isAnimated;
        scene.Palette = palette;
        if (isAnimated)
            Tween.Fade(former, 0, FadeTime).InRealTime().OnComplete(() => former.Object.Active = false);
    }
}
