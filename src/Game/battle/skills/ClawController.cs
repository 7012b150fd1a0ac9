using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The shot of a special skill: it appears in the ship's colours, plays its clip, hurts whom its collider touches while that
/// is on, and is gone. The clip calls <see cref="OnExplode"/>; an <see cref="Effect"/> beside this ends it.
/// </summary>
public class ClawController : BulletController
{
    public string explodeSfx = "";
    public float shakeTime = 0.12f;
    public float shakeIntensity = 0.06f;

    public override void Install(IBulletInfo shot, Vector2 destination)
    {
        base.Install(shot, destination);
        Get<Effect>()?.SetPalette(shot.valueDetail.element.Palette());
    }

    public void OnExplode()
    {
        if (explodeSfx != "")
            AudioManager.PlaySound(explodeSfx);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(shakeTime, shakeIntensity);
    }
}
