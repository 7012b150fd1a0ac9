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

    /// <summary>Strength lost with each step at the end of the shake; 0 is the usual.</summary>
    public float shakeDecay;

    public override void Install(IBulletInfo shot, Vector2 destination)
    {
        base.Install(shot, destination);
        Get<Effect>()?.SetPalette(shot.valueDetail.element.Palette());
    }

    public void OnExplode()
    {
        if (explodeSfx != "")
            AudioManager.PlaySound(explodeSfx);
        Shake();
    }

    /// <summary>For clips in which it rocks once more.</summary>
    public void Shake()
    {
        if (shakeDecay > 0)
            GamePlayManager.instance?.shakeController?.SetUpShakeWorldPointV2(shakeTime * 10, shakeIntensity, shakeDecay);
        else
            GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(shakeTime, shakeIntensity);
    }
}
