using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The bullets of a particle gun, from the muzzle to the hit.</summary>
public partial class GunParticleController
{
    private const float DefaultRange = 14;

    /// <summary>Stronger guns are heard.</summary>
    private const float VolumeAtFirst = 0.8f, VolumeOfLevel = 0.1f;

    /// <summary>Of the size of those that only slow.</summary>
    private const float SizeOfPulse = 1.4f;

    /// <summary>Of the picture's narrow side.</summary>
    private const float WidthOfTrail = 0.6f;

    private const float PercentOfBurningShots = 15;

    /// <summary>Units, within which the pieces of one beam lie.</summary>
    private const float WidthOfLine = 0.05f;

    /// <summary>Units a second, upward.</summary>
    private const float HardlyClimbs = 5;

    /// <summary>A fast gun purrs; it does not sound with every shot.</summary>
    private const float TimeBetweenSounds = 0.09f;

    /// <summary>It leaves the gun when that is created, so that bullets fly on when the ship takes another gun.</summary>
    public BulletEmitter emitter;

    /// <summary>Trail of the bullets that have one, in the colours of the element.</summary>
    public Picture trail;

    /// <summary>Flashes once for each volley.</summary>
    public ParticleEmitter muzzle;

    public Template effectHit;
    public Template effectCritical;

    /// <summary>Hits show their sparks only after a pause, in seconds, whomever they strike.</summary>
    public bool EnableEffectThresHold;

    public float _effectHitThresHold;
    private double _lastHitTime = double.NegativeInfinity;
    private const int PlacesOfRow = 13;

    /// <summary>Units, so that no shot pops up at the edge.</summary>
    private const float BelowView = 0.9f;

    private readonly List<int> placesOfRow = new(PlacesOfRow);
    private readonly Stack<Shot> spare = [];
    private double nextSound;
    private SceneObject? prey;
    private readonly ParticleSystemCollider contact = new();
    [NotCopied] private Action endOfShot;
    [NotCopied] private Action<SceneObject?, Vector2, IEnemyController?> showHit;
    [NotCopied] private Action<SceneObject?, Vector2, IEnemyController?> showCritical;
    [NotCopied] private Action<IBulletInfo, SceneObject?, Vector2> explode;

    /// <summary>What a bullet does, and how it flies.</summary>
    [NotCopied]
    private sealed class Shot : IBulletInfo
    {
        public GunBullet Kind;
        public SceneObject? Target;

        /// <summary>From whom it leapt last: not back to him at once.</summary>
        public SceneObject? Former;

        /// <summary>1 flies as it is told, -1 as its mirror image.</summary>
        public float Side;

        /// <summary>Of its gun's damage, and of its picture.</summary>
        public float Ratio, Size;

        /// <summary>Of its usual speed: at any pace it flies the same way.</summary>
        public float Pace;

        /// <summary>It has met somebody on its way down: its critical chance is raised.</summary>
        public bool Falls;

        /// <summary>What it shows as the first or the last piece of a beam.</summary>
        public Picture? End;

        /// <summary>Of a drawn way: where it begins, seen from the gun if it flies along with that one, and where it leads.</summary>
        public Vector2 Start, Gun;

        public float Heading;

        public bool FliesAlong;

        /// <summary>Seconds of its flight; pieces first leave whom they come from.</summary>
        public float Harmless;

        /// <summary>Seconds, for one that sheds pieces on its way.</summary>
        public float SinceBurst;

        /// <summary>Legs of its zigzag, walls and enemies behind it.</summary>
        public int Legs, Bounces, Leaps;
    }

    private void PrepareShots()
    {
        endOfShot = () => contact.ends = true;
        showHit = (target, place, enemy) =>
        {
            if (EnableEffectThresHold && Time.Now - _lastHitTime < _effectHitThresHold || !HitEffects.ShowHit(effectHit, currentElementOfBullet, target, place, enemy))
                return;
            (isHitShown, _lastHitTime) = (true, Time.Now);
        };
        showCritical = (target, place, enemy) => isHitShown |= HitEffects.ShowCritical(effectCritical, currentElementOfBullet, target, place, enemy);
        explode = (shot, target, place) =>
        {
            if (shot is Shot own)
                HitEffects.Explode(own.Kind.explosion, own, place, ScaleOf(own), target);
        };
        if (emitter == null)
            return;
        emitter.Object.SetParent(null);
        emitter.Hit = HitSomething;
        emitter.Steer = SteerShot;
        emitter.Ended = EndShot;
    }

    private GunBullet BulletOf(DOStraightGunElement barrel) => barrel.bullet ?? gunData.bullet;

    /// <summary>A shot that was due between two frames starts a little way ahead, so that fast streams are even.</summary>
    private void Shoot(int index, float late)
    {
        var barrel = barrels[index];
        int shot = turns[index].Shots;
        if (index == 0 && shot == 0)
            BeginVolley();
        var kind = BulletOf(barrel);
        var end = shot == 0 ? kind.head : kind.tail;
        // The barrels have their pulses one after the other.
        float pulse = kind.pulse <= 1 ? 1 : (turns[index].Volleys + index) % kind.pulse == 0 ? kind.pulse : 0;
        // The shots of a beam are one body: it stays straight while the ship moves on.
        var from = kind.head != null ? turns[index].Muzzle : Object.Position;
        Send(barrel, kind, end, from, 1, late, pulse);
        if (barrel.mirrored)
            Send(barrel, kind, end, from, -1, late, pulse);
    }

    private void BeginVolley()
    {
        prey = gunData.bullet.huntsTogether ? FindTargetController.FindEnemyInArea(Object.Position, float.PositiveInfinity) : null;
        callbackStartWaveShot?.Invoke();
        if (sfxShot != null && Time.Now >= nextSound)
        {
            nextSound = Time.Now + TimeBetweenSounds;
            AudioManager.PlaySound(sfxShot, VolumeAtFirst + VolumeOfLevel * (shotState == ShotState.SUPER_LEVEL ? TotalNormalLevel() : currentLevel));
        }
        if (muzzle == null)
            return;
        muzzle.Palette = currentElementOfBullet.Palette();
        muzzle.Emit(1);
    }

    /// <summary>To the right side, or with -1 to the left.</summary>
    private void Send(DOStraightGunElement barrel, GunBullet kind, Picture end, Vector2 from, float side, float late, float pulse)
    {
        float width = kind.picture == null ? 0 : kind.picture.Size.X / View.PixelsPerUnit;
        var muzzlePlace = barrel.fromBelow ? new(0, -View.Height / 2 - BelowView) : barrel is { helper: 0, helpersInTurn: false } ? from : HelperOf(barrel, side);
        for (int i = 0; i < numGunActive; i++)
        {
            float heading = Object.Rotation - side * RotationOf(barrel);
            var place = barrel.gunPosition * new Vector2(side, 1) + new Vector2(width * (i - (numGunActive - 1) / 2f), 0);
            if (barrel.strays > 0)
                place.X += barrel.strays * NextPlaceOfRow();
            ref var bullet = ref Send(
                kind, muzzlePlace + Angles.Rotate(place, Object.Rotation), heading, side,
                barrel.damageRatio * pulse * SavedUp(barrel), barrel.size * bulletScale * (pulse > 1 ? SizeOfPulse : 1), late);
            if (end != null && bullet.Record is Shot shot)
                AddToBeam(ref bullet, shot, end, barrel.timeBetweenShots);
            foreach (var part in parts)
                part.BulletSent(ref bullet, barrel, side);
        }
    }

    /// <summary>The newest piece is always the end, so that nothing can cut a beam open; the one before it was that until now.</summary>
    private void AddToBeam(ref Bullet bullet, Shot shot, Picture end, float timeBetween)
    {
        Shape(ref bullet, shot, end);
        if (end != shot.Kind.tail)
            return;
        foreach (ref var other in emitter.Live)
        {
            if (other.Id < bullet.Id && other.Age < timeBetween * 2 && other.Record is Shot former && former.End == end && IsInLine(other, bullet))
                Shape(ref other, former, null);
        }
    }

    /// <summary>Whoever stands in a beam eats its tip: the next piece is the tip now.</summary>
    private void MoveTip(in Bullet tip, GunBullet kind)
    {
        foreach (ref var bullet in emitter.Live)
        {
            if (bullet.Id <= tip.Id || bullet.Record is not Shot next || next.Kind != kind || !IsInLine(bullet, tip))
                continue;
            Shape(ref bullet, next, kind.head);
            return;
        }
    }

    /// <summary>A piece of a beam becomes one of its ends, or with null a part of its middle.</summary>
    private void Shape(ref Bullet bullet, Shot shot, Picture? end)
    {
        Picture? middle = shot.Kind.picture, picture = end ?? middle;
        bullet.Size = shot.Size * MathF.Max(picture!.Size.X, picture.Size.Y) / MathF.Max(middle!.Size.X, middle.Size.Y);
        bullet.Picture = picture.In(currentElementOfBullet.Palette());
        shot.End = end;
    }

    private static bool IsInLine(in Bullet one, in Bullet other) =>
        MathF.Abs(Vector2.Dot(one.Position - other.Position, new(other.Up.Y, -other.Up.X))) < WidthOfLine;

    /// <summary>What a gun that has to wait puts into each of its shots.</summary>
    private float SavedUp(DOStraightGunElement barrel) =>
        barrel.leastPause > 0 && timeDelayToShot > 0 ? MathF.Max(1, barrel.leastPause * barrel.shotSpeedRatio * attackSpeedMultiplier / timeDelayToShot) : 1;

    private float RotationOf(DOStraightGunElement barrel)
    {
        if (!barrel.drawsRotation)
            return barrel.rotation;
        // They come first in the row.
        int last = barrels.FindLastIndex(static other => other.drawsRotation);
        return barrels[World.Random.Range(0, last + 1)].rotation;
    }

    /// <summary>From -1 to 1. None comes again before all have been taken.</summary>
    private float NextPlaceOfRow()
    {
        if (placesOfRow.Count == 0)
        {
            for (int i = 0; i < PlacesOfRow; i++)
                placesOfRow.Add(i);
        }
        int next = World.Random.Range(0, placesOfRow.Count);
        int place = placesOfRow[next];
        placesOfRow.RemoveAt(next);
        return place * 2f / (PlacesOfRow - 1) - 1;
    }

    private Vector2 HelperOf(DOStraightGunElement barrel, float side)
    {
        if (Helpers is not { } helpers)
            return Object.Position;
        return barrel.helpersInTurn ? helpers.NextPlace() : helpers.PlaceOf(barrel.helper, side);
    }

    private ref Bullet Send(GunBullet kind, Vector2 place, float heading, float side, float damageRatio, float size, float late = 0)
    {
        heading -= side * kind.zigzag + World.Random.Range(-kind.spread, kind.spread);
        var picture = kind.picture?.In(currentElementOfBullet.Palette());
        var direction = Angles.Direction(heading + 90);
        float speed = kind.speed * speedOfBulletMultiplier * speedOfBulletMultiplierByLevel;
        ref var bullet = ref emitter.Emit(place + direction * (speed * late), direction, speed);
        bullet.Picture = picture;
        float full = picture == null ? 0 : MathF.Max(picture.Size.X, picture.Size.Y) / View.PixelsPerUnit * kind.size.Random() * size * (1 + currentSizeOfBulletIncrease);
        bullet.Size = full * kind.grows.X;
        (bullet.Turn, bullet.Spin) = (kind.turn, kind.spins * -side);
        if (kind.trail > 0 && trail != null && picture != null)
        {
            (bullet.Trail, bullet.TrailTime) = (trail.In(currentElementOfBullet.Palette()), kind.trail);
            bullet.TrailWidth = full * WidthOfTrail * MathF.Min(picture.Size.X, picture.Size.Y) / MathF.Max(picture.Size.X, picture.Size.Y);
        }
        // Faster shots end sooner: the range stays.
        bullet.Life = kind.life?.Random() / attackSpeedMultiplier ?? DefaultRange / speed;
        bullet.Acceleration = direction * kind.boost - new Vector2(0, kind.gravity);
        if (kind.drift != null)
            bullet.Acceleration += new Vector2(direction.Y, -direction.X) * (side * kind.drift.Random());
        bullet.Acceleration *= speedOfBulletMultiplier * speedOfBulletMultiplier;
        bullet.Sway = kind.sway * side;
        bullet.SwaysPerSecond = kind.swaysPerSecond * speedOfBulletMultiplier;
        var shot = Load(kind, damageRatio);
        (shot.Side, shot.Ratio, shot.Size, shot.Pace) = (side, damageRatio, full, speedOfBulletMultiplier);
        if (kind.huntsTogether)
            shot.Target = prey;
        if (kind.HasWay)
        {
            (shot.FliesAlong, shot.Gun, shot.Heading) = (kind.fliesAlong, kind.fliesAlong ? Object.Position : Vector2.Zero, heading);
            shot.Start = place - shot.Gun;
            (bullet.Life, bullet.Acceleration) = (kind.timeOfPath * kind.speed / speed, Vector2.Zero);
        }
        bullet.Record = shot;
        return ref bullet;
    }

    private Shot Load(GunBullet kind, float damageRatio)
    {
        var shot = spare.Count > 0 ? spare.Pop() : new();
        (shot.Kind, shot.End) = (kind, null);
        shot.Falls = false;
        (shot.Legs, shot.Bounces, shot.Leaps, shot.Harmless, shot.SinceBurst) = (0, 0, 0, 0, 0);
        shot.style = styleOfBullet ?? myBulletInfo.style;
        shot.canExplode = kind.explosion != null;
        shot.canPenetrated = kind.pierces;
        shot.Init(this);
        shot.SetRatioDamage(damageRatio);
        // Many light shots poison, slow and burn no more than few heavy ones.
        shot.valueDetail.WeakenEffects(MathF.Min(damageRatio, 1));
        if (kind.knockBack.timeKnockBack > 0)
            shot.valueDetail.knockBackInfo = kind.knockBack;
        if (kind.slows > 0)
            shot.valueDetail.Slow(kind.slows, kind.slowsBy);
        shot.valueDetail.slowsAgain = kind.slowsAgain;
        if (kind.burns > 0)
            (shot.valueDetail.burnChance, shot.valueDetail.timeBurn, shot.valueDetail.percentDamageBonusWhenBurn) = (100, kind.burns, PercentOfBurningShots);
        shot.callbackSelfDestruction = endOfShot;
        shot.callbackShowEffectHit = showHit;
        shot.callbackShowEffectCritical = showCritical;
        if (shot.canExplode)
            shot.callbackCreateExplosion = explode;
        return shot;
    }

    private BulletFate HitSomething(ref Bullet bullet, Collider other)
    {
        if (other.Object.Tag == Constant.tagGold || bullet.Record is not Shot shot || bullet.Age < shot.Harmless || shot.Kind is { isHarmless: true, effect: null })
            return BulletFate.Passes;
        if (other.Object.Tag == Constant.tagObstacle && BattleLayers.IsInGap(bullet.Position, new(bullet.Size)))
            return BulletFate.Passes;
        (contact.bulletInfo, contact.position, contact.ends) = (shot, bullet.Position, false);
        isHitShown = false;
        shot.heading = bullet.Velocity == Vector2.Zero ? Vector2.UnitY : Vector2.Normalize(bullet.Velocity);
        if (!shot.Falls && bullet.Velocity.Y < HardlyClimbs * shot.Pace)
        {
            shot.Falls = true;
            shot.valueDetail.criticalChance += shot.Kind.criticalWhenFalling;
        }
        (contact.DisableDealDmg, contact.Effect) = (shot.Kind.isHarmless, shot.Kind.effect);
        if (other.Owner<ICharacterController>() is { } character)
        {
            character.OnParticleTriggerEnter2D(contact);
            if (shot.Kind.snare != null)
                GamePlayManager.instance?.explosionManager?.CreateExplosion(shot.Kind.snare, bullet.Position, shot)?.bulletInfo.SetRatioDamage(shot.Kind.snareRatio);
        }
        else if (other.Owner<IBulletController>() is { } met)
            met.OnParticleTriggerEnter2D(contact);
        return AfterHit(ref bullet, shot, other);
    }

    private void EndShot(ref Bullet bullet)
    {
        if (bullet.Record is not Shot shot)
            return;
        // Its pieces may move the bullets to a larger list: this one is not touched after them.
        bullet.Record = null;
        if (shot.countEnemyHit == 0)
            shot.callbackShotMiss?.Invoke();
        if (shot.End != null && shot.End == shot.Kind.head)
            MoveTip(bullet, shot.Kind);
        if (shot.Kind.burst is { withEachHit: false, every: 0 } burst)
            Burst(burst, shot, bullet.Position, bullet.Velocity);
        shot.ResetData();
        shot.Target = shot.Former = null;
        spare.Push(shot);
    }
}
