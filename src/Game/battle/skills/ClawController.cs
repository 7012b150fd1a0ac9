using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The shot of a special skill: it appears, plays its clip, hurts whom its collider touches while that is on, and is gone.
/// The clip calls <see cref="OnExplode"/> and ends with <see cref="OnFinish"/>.
/// </summary>
public class ClawController : BulletController
{
    public string explodeSfx = "";
    public float shakeTime = 0.12f;
    public float shakeIntensity = 0.06f;

    public void OnExplode()
    {
        if (explodeSfx != "")
            AudioManager.PlaySound(explodeSfx);
        GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(shakeTime, shakeIntensity);
    }

    public void OnFinish() => SelfDestruction();
}
