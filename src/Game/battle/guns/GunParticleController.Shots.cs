using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The bullets of a particle gun, from the muzzle to the hit.</summary>
public partial class GunParticleController
{
    private const float DefaultRange = 14;

    /// <summary>Units a second, upward.</summary>
    private const float HardlyClimbs = 5;

    /// <summary>A fast gun purrs; it does not sound with every shot.</summary>
    private const float TimeBetweenSounds = 0.09f;

    /// <summary>It leaves the gun when that is created, so that bullets fly on when the ship takes another gun.</summary>
    public BulletEmitter emitter;

    /// <summary>Flashes once for each volley.</summary>
    public ParticleEmitter muzzle;

    public Template effectHit;
    public Template effectCritical;
    private readonly Stack<Shot> spare = [];
    private double nextSound;
    private readonly ParticleSystemCollider contact = new();
    [NotCopied] private Action endOfShot;
    [NotCopied] private Action<SceneObject, Vector2, IEnemyController> showHit;
    [NotCopied] private Action<SceneObject, Vector2, IEnemyController> showCritical;
    [NotCopied] private Action<IBulletInfo, SceneObject, Vector2> explode;

    /// <summary>What a bullet does, and how it flies.</summary>
    [NotCopied]
    private sealed class Shot : IBulletInfo
    {
        public GunBullet Kind;
        public SceneObject Target;
    }

    private void PrepareShots()
    {
        endOfShot = () => contact.ends = true;
        showHit = (target, place, enemy) => HitEffects.ShowHit(effectHit, currentElementOfBullet, target, place, enemy);
        showCritical = (target, place, enemy) => HitEffects.ShowCritical(effectCritical, currentElementOfBullet, target, place, enemy);
        explode = (shot, _, place) => HitEffects.Explode((shot as Shot)?.Kind.explosion, shot, place);
        if (emitter == null)
            return;
        emitter.Object.SetParent(null);
        emitter.Hit = HitSomething;
        emitter.Ended = EndShot;
    }

    /// <summary>A shot that was due between two frames starts a little way ahead, so that fast streams are even.</summary>
    private void Shoot(int index, float late)
    {
        var barrel = barrels[index];
        if (index == 0)
            BeginVolley();
        Send(barrel, 1, late);
        if (barrel.mirrored)
            Send(barrel, -1, late);
    }

    private void BeginVolley()
    {
        callbackStartWaveShot?.Invoke();
        if (sfxShot != null && Time.Now >= nextSound)
        {
            nextSound = Time.Now + TimeBetweenSounds;
            AudioManager.PlaySound(sfxShot);
        }
        if (muzzle == null)
            return;
        muzzle.Palette = currentElementOfBullet.Palette();
        muzzle.Emit(1);
    }

    /// <summary>To the right side, or with -1 to the left.</summary>
    private void Send(DOStraightGunElement barrel, float side, float late)
    {
        var kind = barrel.bullet ?? gunData.bullet;
        var picture = kind.picture?.In(currentElementOfBullet.Palette());
        var size = picture == null ? Vector2.Zero : picture.Size / View.PixelsPerUnit;
        for (int i = 0; i < numGunActive; i++)
        {
            float heading = Object.Rotation - side * (barrel.rotation + World.Random.Range(-kind.spread, kind.spread));
            var place = barrel.gunPosition * new Vector2(side, 1) + new Vector2(size.X * (i - (numGunActive - 1) / 2f), 0);
            var direction = Angles.Direction(heading + 90);
            float speed = kind.speed * speedOfBulletMultiplier * speedOfBulletMultiplierByLevel;
            ref var bullet = ref emitter.Emit(Object.Position + Angles.Rotate(place, Object.Rotation) + direction * (speed * late), direction, speed);
            bullet.Picture = picture;
            bullet.Size = MathF.Max(size.X, size.Y) * kind.size.Random() * (1 + currentSizeOfBulletIncrease);
            // Faster shots end sooner: the range stays.
            bullet.Life = kind.life?.Random() / attackSpeedMultiplier ?? DefaultRange / speed;
            bullet.Acceleration = direction * kind.boost - new Vector2(0, kind.gravity);
            bullet.Sway = kind.sway * side;
            bullet.SwaysPerSecond = kind.swaysPerSecond;
            bullet.Record = Load(kind, barrel.damageRatio);
        }
    }

    private Shot Load(GunBullet kind, float damageRatio)
    {
        var shot = spare.Count > 0 ? spare.Pop() : new();
        shot.Kind = kind;
        shot.style = styleOfBullet ?? myBulletInfo.style;
        shot.canExplode = kind.explosion != null;
        shot.canPenetrated = kind.pierces;
        shot.Init(this);
        shot.SetRatioDamage(damageRatio);
        if (kind.knockBack.timeKnockBack > 0)
            shot.valueDetail.knockBackInfo = kind.knockBack;
        shot.callbackSelfDestruction = endOfShot;
        shot.callbackShowEffectHit = showHit;
        shot.callbackShowEffectCritical = showCritical;
        if (shot.canExplode)
            shot.callbackCreateExplosion = explode;
        return shot;
    }

    private BulletFate HitSomething(ref Bullet bullet, Collider other)
    {
        if (other.Object.Tag is Constant.tagGold or Constant.tagIgnoreObstacle || bullet.Record is not Shot shot)
            return BulletFate.Passes;
        if (other.Object.Tag == Constant.tagObstacle && BattleLayers.IsInGap(bullet.Position, new(bullet.Size)))
            return BulletFate.Passes;
        (contact.bulletInfo, contact.position, contact.ends) = (shot, bullet.Position, false);
        if (bullet.Velocity.Y < HardlyClimbs)
            shot.valueDetail.criticalChance += shot.Kind.criticalWhenFalling;
        (contact.DisableDealDmg, contact.Effect) = (shot.Kind.isHarmless, shot.Kind.effect);
        if (other.Owner<ICharacterController>() is { } character)
            character.OnParticleTriggerEnter2D(contact);
        else if (other.Owner<IBulletController>() is { } met)
            met.OnParticleTriggerEnter2D(contact);
        return contact.ends ? BulletFate.Ends : BulletFate.Pierces;
    }

    private void EndShot(ref Bullet bullet)
    {
        if (bullet.Record is not Shot shot)
            return;
        if (shot.countEnemyHit == 0)
            shot.callbackShotMiss?.Invoke();
        shot.ResetData();
        shot.Target = null;
        spare.Push(shot);
        bullet.Record = null;
    }

    private void SteerBullets(float delta)
    {
        if (emitter == null)
            return;
        foreach (ref var bullet in emitter.Live)
        {
            if (bullet.Record is not Shot { Kind.turnSpeed: > 0 } shot)
                continue;
            if (!shot.Target.IsThere())
                shot.Target = FindTargetController.FindEnemyInArea(bullet.Position, float.PositiveInfinity);
            if (shot.Target == null)
                continue;
            float heading = Angles.Of(bullet.Velocity);
            float way = Angles.Difference(heading, Angles.Of(shot.Target.Position - bullet.Position));
            float most = shot.Kind.turnSpeed * delta;
            bullet.Velocity = Angles.Direction(heading + Math.Clamp(way, -most, most)) * bullet.Velocity.Length();
        }
    }
}
