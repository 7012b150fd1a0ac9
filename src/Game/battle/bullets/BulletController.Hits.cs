using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a hit shows and sets off.</summary>
public partial class BulletController
{
    private const float HitJitter = 0.1f;

    public Template effectHit;
    public Template effectCritical;

    /// <summary>The blast of a shot that explodes.</summary>
    public Template explosionBonus;

    public float explosionBonusCustomScale = 1;

    /// <summary>After its first hit it backs off and bursts into rays. Such a shot has to penetrate.</summary>
    public bool shootRay;

    public Template rayPrefab;
    public float raySpeed;

    /// <summary>Degrees between two rays.</summary>
    public float rayDegree;

    public int numberOfRays;

    /// <summary>Seconds and units of the way back.</summary>
    public float bulletMoveBackSpeed;

    public float bulletMoveBackDelta;
    [NotCopied] private Action<SceneObject> backOff;

    public virtual void AddEffectHit(SceneObject target, Vector2 posOfHit, IEnemyController enemy)
    {
        var random = World.Random;
        var jitter = new Vector2(random.Range(-HitJitter, HitJitter), random.Range(-HitJitter, HitJitter));
        ShowHit(effectHit, DataAudioList.Instance.listAudioInGamePlay.hit, target, posOfHit, jitter, enemy);
    }

    public virtual void AddEffectCritical(SceneObject target, Vector2 posOfHit, IEnemyController enemy) =>
        ShowHit(effectCritical, DataAudioList.Instance.listAudioInGamePlay.critical, target, posOfHit, Vector2.Zero, enemy);

    public virtual void AddEffectExplode(IBulletInfo shot, SceneObject target, Vector2 posOfHit)
    {
        if (shot == null)
            return;
        shot.SetCritical();
        if (explosionBonus != null && !Constant.V2Equal(posOfHit, Constant.posOfHitNull))
            GamePlayManager.instance?.explosionManager?.CreateExplosion(explosionBonus, posOfHit, shot, null, explosionBonusCustomScale);
    }

    private void ShowHit(Template effect, string sound, SceneObject target, Vector2 posOfHit, Vector2 jitter, IEnemyController enemy)
    {
        if (effect == null || enemy != null && !enemy.AddEffectHit() || GamePlayManager.instance is not { } battle)
            return;
        var place = target != null ? target.Position : posOfHit;
        if (target == null && Constant.V2Equal(place, Constant.posOfHitNull))
            return;
        if (enemy is { canBeDamaged: false } && battle.HitShieldEffectPrefab is { } shield)
            (effect, sound) = (shield, DataAudioList.Instance.listAudioInGamePlay.hitShield);
        AudioManager.PlaySound(sound);
        battle.effectManager?.CreateEffect(effect, place + jitter)?.Get<Effect>()?.SetPalette(bulletInfo.valueDetail.element.Palette());
    }

    private void BackOffAndShootRays()
    {
        if (state != State.move)
            return;
        state = State.none;
        bulletInfo.valueDetail.damageBasic = 0;
        var back = Object.Position + new Vector2(0, bulletMoveBackDelta);
        Tween.KillAll(Object);
        Tween.Move(Object, back, bulletMoveBackSpeed).OnComplete(() =>
        {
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
            var ray = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(rayPrefab, place, heading);
            ray.Install(this, place);
            ray.speed = raySpeed;
            ray.SetUpFollow(null, heading);
        }
    }
}
