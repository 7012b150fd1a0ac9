using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A blast: everyone who touches it takes the shot that caused it.</summary>
public class ExplosionController : IBulletController
{
    public float timeToSelfDestruction = 0.5f;

    /// <summary>Path of a sound; empty is silent.</summary>
    public string soundSfx = "battle/explosion-bomb";

    /// <summary>Shown at each enemy that the blast hits.</summary>
    public Template? effectHit;

    /// <summary>How the ground shakes; a blast that shakes nothing leaves it 0.</summary>
    public float shakeIntensity;

    /// <summary>It spends itself on the first enemy that it hits.</summary>
    public bool hitsOne;

    /// <summary>A special skill that touches it puts it out.</summary>
    public bool goesOutBySkill;

    [NotCopied] private Action<SceneObject?, Vector2, IEnemyController?> addEffectHit;
    [NotCopied] private Action end;

    public virtual void SetUpExplode()
    {
        Begin();
        Tween.Call(timeToSelfDestruction, end ??= SelfDestruction).LinkTo(this);
    }

    /// <summary>Some travel; the others stay where they are.</summary>
    public virtual void SetUpMove(Vector2 destination, float speed)
    {
    }

    /// <summary>Some stay with the enemy that set them off.</summary>
    public virtual void SetUpFollow(IEnemyController target)
    {
    }

    public override void SelfDestruction()
    {
        if (!Object.ActiveInScene)
            return;
        TellEnd();
        Object.Despawn();
    }

    /// <summary>Sound, shake and the looks of its hits.</summary>
    protected void Begin()
    {
        if (soundSfx != "")
            AudioManager.PlaySound(soundSfx);
        if (shakeIntensity > 0)
            GamePlayManager.instance?.shakeController?.SetUpShakeLocalPoint(0.12f, shakeIntensity);
        if (effectHit != null || hitsOne)
            bulletInfo.callbackShowEffectHit = addEffectHit ??= AddEffectHit;
        if (hitsOne)
            (bulletInfo.mainCollider ??= Object.GetInChildren<Collider>()!).Enabled = true;
    }

    protected virtual void AddEffectHit(SceneObject? target, Vector2 posOfHit, IEnemyController? enemy)
    {
        if (effectHit != null)
            HitEffects.ShowHit(effectHit, bulletInfo.whichGun?.currentElementOfBullet ?? default, target, enemy?.bodyCentre ?? posOfHit, enemy);
        if (hitsOne)
            bulletInfo.mainCollider.Enabled = false;
    }

    protected override void OnDespawned() => ForgetShot();

    protected override void OnContactEnter(Collider other)
    {
        if (goesOutBySkill && other.Object.Tag == Constant.tagSkill)
            SelfDestruction();
    }
}

/// <summary>Nothing happens until its clip calls <see cref="TurnOnCollider"/>.</summary>
public class ExplosionDragonBallController : ExplosionController
{
    private const float TimeToHit = 0.1f;

    public Collider colliderExplosion;

    [NotCopied] private Action endHit;
    private bool hasBegun;

    public override void SetUpExplode()
    {
    }

    public void TurnOnCollider()
    {
        if (hasBegun)
            return;
        hasBegun = colliderExplosion.Enabled = true;
        Tween.Call(TimeToHit, endHit ??= () => colliderExplosion.Enabled = false).LinkTo(this);
        base.SetUpExplode();
    }
}

public class ExplosionManager : Component
{
    public virtual ExplosionController? CreateExplosion(Template? explosion, Vector2 position, IBulletInfo? shot = null, SceneObject? parent = null, float scale = 1)
    {
        if (explosion == null)
            return null;
        var made = Pools.Of(Constant.poolNameExplosion).Spawn<ExplosionController>(explosion, position, 0, parent);
        made.Object.LocalScale = new(scale);
        made.bulletInfo.Init(shot);
        made.bulletInfo.canExplode = false;
        made.bulletInfo.canPenetrated = true;
        // It strikes from its middle, unless the shot's own style says more: by whom kills are counted, what it does to a ship.
        if (made.bulletInfo.style is not (IBulletInfo.BulletStyle.skill or IBulletInfo.BulletStyle.SuperShot or IBulletInfo.BulletStyle.Laser
            or IBulletInfo.BulletStyle.Monster21Bomb or IBulletInfo.BulletStyle.pet or IBulletInfo.BulletStyle.bubble or IBulletInfo.BulletStyle.Unknown))
            made.bulletInfo.style = IBulletInfo.BulletStyle.explosion;
        // The blast of a stunning shot stuns all of its victims or none.
        var values = made.bulletInfo.valueDetail;
        values.hasStunnedEffect = shot is { valueDetail.hasStunnedEffect: true };
        values.willBeStunned = values.hasStunnedEffect && World.Random.Range(0, 100) < values.freezingChance;
        ShowElement(made);
        made.SetUpExplode();
        return made;
    }

    /// <summary>As a gun's shot, towards a place.</summary>
    public void CreateExplosionByLauncher(ExplosionLauncherController launcher, Template explosion, Vector2 position, Vector2 destination, SceneObject? parent = null)
    {
        if (explosion == null)
            return;
        var made = Pools.Of(Constant.poolNameExplosion).Spawn<ExplosionController>(explosion, position, 0, parent);
        made.bulletInfo.Init(launcher);
        made.bulletInfo.SetRatioDamage(launcher.damageRatio);
        made.bulletInfo.canPenetrated = true;
        made.bulletInfo.canExplode = made.bulletInfo.damagedBeforeExploding = false;
        ShowElement(made);
        made.SetUpExplode();
        made.SetUpMove(destination, launcher.currentSpeedOfBullet);
    }

    private static void ShowElement(ExplosionController made)
    {
        if (made.bulletInfo.valueDetail.element.Palette() is not "" and var palette)
            made.Get<Effect>()?.SetPalette(palette);
    }
}
