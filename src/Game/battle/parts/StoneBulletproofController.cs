/*
 * Answers colliders that enter the stone with a sound and an effect, passing over bubbles and
 * whatever is neither enemy nor shot; some shots are also spent.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A stone that shots of enemies do not pass. Of enemies themselves it only strikes sparks.</summary>
public sealed class StoneBulletproofController : Component
{
    public Template? effHitPrefab;

    protected override void OnContactEnter(Collider other)
    {
        if (GamePlayManager.instance is not { } battle)
            return;
        var bullet = other.Object.Tag == Constant.tagEnemy ? null : other.Owner<IBulletController>();
        var shot = bullet?.bulletInfo;
        if (other.Object.Tag != Constant.tagEnemy && shot is null or { style: IBulletInfo.BulletStyle.bubble })
            return;
        bool isBlast = shot is { style: IBulletInfo.BulletStyle.explosion };
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.listHit[0]);
        battle.effectManager?.CreateEffect(effHitPrefab, isBlast ? Object.Position : other.Object.Position);
        // An enemy has no shot here, so it leaves at this line together with blasts, shots that
        // can penetrate and those without a callback. Past it, bullet cannot be null.
        if (isBlast || shot is not { canPenetrated: false, callbackSelfDestruction: { } end })
            return;
        bullet!.Spend();
        end();
    }
}
