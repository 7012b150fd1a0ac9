using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a hit shows and sets off.</summary>
public partial class BulletController
{
    public Template? effectHit;
    public Template? effectCritical;

    /// <summary>The blast of a shot that explodes.</summary>
    public Template? explosionBonus;

    public float explosionBonusCustomScale = 1;

    /// <summary>After its first hit it backs off and bursts into rays. Such a shot has to penetrate.</summary>
    public bool shootRay;

    public Template? rayPrefab;
    public float raySpeed;

    /// <summary>Degrees between two rays.</summary>
    public float rayDegree;

    public int numberOfRays;

    /// <summary>Of the shot's damage, for each ray.</summary>
    public float shareOfRay = 0.3f;

    /// <summary>Seconds and units of the way back.</summary>
    public float bulletMoveBackSpeed;

    public float bulletMoveBackDelta;
    [NotCopied] private Action<SceneObject> backOff;

    public virtual void AddEffectHit(SceneObject? target, Vector2 posOfHit, IEnemyController? enemy) =>
        HitEffects.ShowHit(effectHit, bulletInfo.valueDetail.element, target, posOfHit, enemy);

    public void AddEffectCritical(SceneObject? target, Vector2 posOfHit, IEnemyController? enemy) =>
        HitEffects.ShowCritical(effectCritical, bulletInfo.valueDetail.element, target, posOfHit, enemy);

    public virtual void AddEffectExplode(IBulletInfo shot, SceneObject? target, Vector2 posOfHit) =>
        HitEffects.Explode(explosionBonus, shot, posOfHit, explosionBonusCustomScale, target);

    private void BackOffAndShootRays()
    {
        if (state != State.move)
            return;
        state = State.none;
        // On its way back it hurts nobody.
        float damage = bulletInfo.valueDetail.damageBasic * shareOfRay;
        bulletInfo.SetRatioDamage(0);
        var back = Object.Position + new Vector2(0, bulletMoveBackDelta);
        Tween.KillAll(Object);
        Tween.Move(Object, back, bulletMoveBackSpeed).OnComplete(() =>
        {
            bulletInfo.valueDetail.damageBasic = damage;
            ShootRays();
            SelfDestruction();
        });
    }

    private void ShootRays()
    {
        for (int i = 0; i < numberOfRays; i++)
        {
            float heading = -rayDegree * i;
            var place = Object.Position;
            var ray = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(Needed(rayPrefab), place, heading);
            ray.Install(this, place);
            ray.speed = raySpeed;
            ray.SetUpFollow(null, heading);
        }
    }
}
