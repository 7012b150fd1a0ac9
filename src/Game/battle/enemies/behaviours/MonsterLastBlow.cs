using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Dies with a bang: it swells, untouchable, then a blast or a last volley leaves it. The clip "Die" calls <see cref="OnAnimationDieFinished"/>.</summary>
public class MonsterLastBlow : MonsterBehaviour
{
    public Template? explosionWhenDiePrefab;

    /// <summary>Damage of the explosion at the hit points of the template; it grows with them.</summary>
    public float explosionDamage = 1;

    public IGunController? gun;

    public override void Install()
    {
        if (!gun.Alive())
            return;
        gun.Install(monster, 1);
        monster.ChangeSpeedForGunBaseOnLevel(gun);
    }

    public override bool HoldsDeath() => true;

    public override void Fall() => monster.Clips.Play("Die");

    public void OnAnimationDieFinished()
    {
        if (monster is not { IsFighting: true, IsFalling: true })
            return;
        if (GamePlayManager.instance?.explosionManager?.CreateExplosion(explosionWhenDiePrefab, monster.bodyCentre) is { } explosion)
        {
            explosion.bulletInfo.valueDetail.damageBasic = explosionDamage * monster.hpGrowth;
            explosion.bulletInfo.isInstalled = true;
        }
        if (gun.Alive())
            gun.SetUpShot();
        monster.DieNow();
    }

    public override void Reset()
    {
        if (gun.Alive())
            gun.ResetData();
    }
}
