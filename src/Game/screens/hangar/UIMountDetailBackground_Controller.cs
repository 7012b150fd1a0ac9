using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The stage takes the colours of the ship's element; the former ones fade away over them.</summary>
public sealed class UIMountDetailBackground_Controller : Component
{
    private const float FadeTime = 2;

    private Image scene;
    private Image former;

    /// <param name="isAnimated">False where the stage is not in view yet.</param>
    public void StartSwitch(ICharacterController.Element element, bool isAnimated)
    {
        string palette = element.ToString();
        if (scene.Palette == palette)
            return;
        Tween.KillAll(former);
        former.Palette = scene.Palette;
        former.Color = Color.White;
        former.Object.Active = isAnimated;
        scene.Palette = palette;
        if (isAnimated)
            Tween.Fade(former, 0, FadeTime).InRealTime().OnComplete(() => former.Object.Active = false);
    }
}
