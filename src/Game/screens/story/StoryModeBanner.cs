using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A banner whose needle never rests.</summary>
public sealed class UIStoryModeBanner_Controller : Component
{
    /// <summary>Degrees to each side, and seconds from one to the other.</summary>
    private float deltaAngle = 10, duration = 0.2f;

    private SceneObject imageBannerNeedle;

    protected override void OnEnabled()
    {
        Tween.KillAll(imageBannerNeedle);
        imageBannerNeedle.LocalRotation = -deltaAngle;
        Tween.RotateLocal(imageBannerNeedle, deltaAngle, duration).Eased(Ease.InOutSine).PingPong();
    }
}

/// <summary>What a map drops, with a tick when the player has it.</summary>
public sealed class MapDropItemTutorial : Component
{
    private Image iconImage;
    private SceneObject checkIcon;
    private Color collectedColor = Color.White;

    public void Load(Picture? picture, bool collected)
    {
        checkIcon.Active = collected;
        iconImage.Picture = picture;
        iconImage.Color = collected ? collectedColor : Color.White;
    }
}
