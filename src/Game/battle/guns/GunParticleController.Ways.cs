using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the bullets of a particle gun do between the muzzle and their end.</summary>
public partial class GunParticleController
{
    /// <summary>Units that a bullet jumps from one enemy to the next, and its turn towards it in degrees a second.</summary>
    private const float ReachOfLeap = 3.5f, TurnOfLeap = 1400;

    /// <summary>Shares that a curl loses with each second.</summary>
    private const float CurlEases = 2.2f;

    /// <summary>Units, or this share of their life if that is over sooner.</summary>
    private const float WayOutOfFoe = 0.6f, ShareOfWayOut = 0.33f;

    private const float SizeInMuzzle = 0.2f;

    /// <summary>Degrees.</summary>
    private const float TurnOfEvenRing = 5;

    private readonly List<SceneObject> left = [];
    private double nextBurstSound;

    /// <summary>The last hit was one of the few that an enemy shows: it does so no more often than seven times a second.</summary>
    private bool isHitShown;

    private void SteerShot(ref Bullet bullet)
    {
        if (bullet.Record is not Shot shot)
            return;
        foreach (var part in parts)
            part.BulletFlies(ref bullet);
        if (!shot.Kind.IsSteered)
            return;
        var kind = shot.Kind;
        float delta = Time.Delta * shot.Pace, age = bullet.Age * shot.Pace;
        if (kind.HasWay && delta > 0)
            FollowPath(ref bullet, shot, Time.Delta);
        else if (shot.Leaps > 0)
            TurnToTarget(ref bullet, shot, TurnOfLeap * delta);
        else if (kind.turnSpeed > 0 && age >= kind.turnsAfter)
            TurnToTarget(ref bullet, shot, kind.turnSpeed * delta);
        if (kind.curl != 0)
            Bend(ref bullet, -shot.Side * kind.curl * delta / (1 + age * CurlEases));
        if (kind.zigzag != 0)
            FlyInLegs(ref bullet, shot);
        if (shot.Bounces < kind.bounces)
            TurnBackAtWalls(ref bullet, shot);
        float share = Math.Clamp(bullet.Age / bullet.Life, 0, 1);
        if (kind.grows != Vector2.One || kind.emerges > 0)
            bullet.Size = shot.Size * float.Lerp(kind.grows.X, kind.grows.Y, share) * (age < kind.emerges ? float.Lerp(SizeInMuzzle, 1, age / kind.emerges) : 1);
        if (kind.fades)
            bullet.Color = bullet.Color with { A = 1 - share * share };
        if (kind.burst is not { every: > 0 } burst)
            return;
        float density = 1 + burst.denser * Math.Max(currentLevel, 0);
        if ((shot.SinceBurst += delta * density) < burst.every)
            return;
        shot.SinceBurst -= burst.every;
        Burst(burst, shot, bullet.Position, bullet.Velocity, 1 / density);
    }

    private static void Bend(ref Bullet bullet, float degrees)
    {
        bullet.Velocity = Angles.Rotate(bullet.Velocity, degrees);
        bullet.Acceleration = Angles.Rotate(bullet.Acceleration, degrees);
    }

    private static void TurnToTarget(ref Bullet bullet, Shot shot, float most)
    {
        if (!shot.Target.IsThere())
            shot.Target = FindTargetController.FindEnemyInArea(bullet.Position, float.PositiveInfinity);
        if (shot.Target == null)
            return;
        Bend(ref bullet, Math.Clamp(Angles.Difference(Angles.Of(bullet.Velocity), Angles.Of(shot.Target.PlaceToHit() - bullet.Position)), -most, most));
    }

    private void FollowPath(ref Bullet bullet, Shot shot, float delta)
    {
        var way = shot.Kind.OnPath(MathF.Min((bullet.Age + delta) / bullet.Life, 1)) * new Vector2(shot.Side, 1);
        // A ship that has fallen is put below the view: its shots fly on where they are.
        shot.FliesAlong &= !Constant.IsOutOfSceneGamePlay(Object.Position);
        if (shot.FliesAlong)
            shot.Gun = Object.Position;
        var next = shot.Start + shot.Gun + Angles.Rotate(way, shot.Heading);
        bullet.Velocity = (next - bullet.Position) / delta;
    }

    /// <summary>The first leg is half as long, so that the way stays around its middle.</summary>
    private static void FlyInLegs(ref Bullet bullet, Shot shot)
    {
        int legs = (int)(bullet.Age * shot.Pace * 2 * shot.Kind.swaysPerSecond + 0.5f);
        if (legs == shot.Legs)
            return;
        shot.Legs = legs;
        Bend(ref bullet, (legs % 2 == 1 ? 2 : -2) * shot.Side * shot.Kind.zigzag);
    }

    private static void TurnBackAtWalls(ref Bullet bullet, Shot shot)
    {
        if (MathF.Abs(bullet.Position.X) < View.Width / 2 || bullet.Position.X * bullet.Velocity.X <= 0)
            return;
        shot.Bounces++;
        bullet.Velocity.X = -bullet.Velocity.X;
        bullet.Acceleration.X = -bullet.Acceleration.X;
    }

    /// <summary>Pieces fly out of whom it hit, and it may jump on to somebody else.</summary>
    private BulletFate AfterHit(ref Bullet bullet, Shot shot, Collider other)
    {
        if (isHitShown && shot.Kind.burst is { withEachHit: true } burst)
            Burst(burst, shot, bullet.Position, bullet.Velocity);
        if (shot.countEnemyHit > 0)
        {
            shot.valueDetail.damageBasic *= shot.Kind.keeps;
            shot.valueDetail.poisonChance *= shot.Kind.keeps;
        }
        if (!contact.ends)
            return BulletFate.Pierces;
        if (shot.Leaps >= shot.Kind.leaps)
            return BulletFate.Ends;
        left.Clear();
        left.Add(shot.Former!);
        shot.Former = other.Owner<ICharacterController>()?.Object;
        left.Add(shot.Former!);
        shot.Target = FindTargetController.FindEnemyInArea(bullet.Position, ReachOfLeap, left);
        if (shot.Target == null)
            return BulletFate.Ends;
        shot.Leaps++;
        // Each leap is a flight of its own.
        bullet.Life = MathF.Max(bullet.Life, bullet.Age + DefaultRange / bullet.Velocity.Length());
        var way = shot.Target.PlaceToHit() - bullet.Position;
        if (way != Vector2.Zero)
            bullet.Velocity = Vector2.Normalize(way) * bullet.Velocity.Length();
        return BulletFate.Pierces;
    }

    /// <summary>Of its picture: what breaks out of a large one is larger as well.</summary>
    private static float ScaleOf(Shot shot) =>
        shot.Kind.picture is { } picture ? shot.Size * View.PixelsPerUnit / MathF.Max(picture.Size.X, picture.Size.Y) : 1;

    private void Burst(GunBurst burst, Shot shot, Vector2 place, Vector2 velocity, float worth = 1)
    {
        // Nothing bursts beyond the edges.
        if (Constant.IsOutOfSceneGamePlay(place))
            return;
        if (burst.sound != null && Time.Now >= nextBurstSound)
        {
            nextBurstSound = Time.Now + TimeBetweenSounds;
            AudioManager.PlaySound(burst.sound);
        }
        int count = burst.count + burst.more * Math.Max(currentLevel, 0);
        float ahead = burst.isLevel || burst.arc >= 360 || velocity == Vector2.Zero ? 0 : Angles.Of(velocity) - 90;
        float step = burst.arc >= 360 ? burst.arc / count : count > 1 ? burst.arc / (count - 1) : 0;
        // A ring begins straight up; an even one is turned a little, or it would look like a cross.
        float first = burst.arc >= 360 ? (count % 2 == 0 ? -TurnOfEvenRing : 0) : count > 1 ? burst.arc / 2 : 0;
        float size = ScaleOf(shot);
        float damageRatio = shot.Ratio * burst.damageRatio * worth * burst.count / count;
        for (int i = 0; i < count; i++)
        {
            float heading = ahead + first - step * i;
            float side = i % 2 == 0 || burst.bullet.curl != 0 || burst.bullet.spiral != default ? 1 : -1;
            var start = place + Angles.Direction(heading + 90) * burst.beside + new Vector2(0, burst.above);
            ref var piece = ref Send(burst.bullet, start, heading, side, damageRatio, size);
            ((Shot)piece.Record!).Harmless = MathF.Min((WayOutOfFoe - burst.beside) / (burst.bullet.speed * speedOfBulletMultiplier), piece.Life * ShareOfWayOut);
        }
    }

    /// <summary>For parts that hurt whoever stands between two points.</summary>
    internal void HurtAlong(Vector2 from, Vector2 to, float width, float damageRatio, Collider[] found)
    {
        var way = to - from;
        int count = Contacts.Box((from + to) / 2, new(way.Length(), width), Angles.Of(way), World.Layers.MaskOf(emitter.Object.Layer), found);
        for (int i = 0; i < count; i++)
        {
            if (found[i].IsRunning && found[i].Owner<IEnemyController>() is { } enemy)
                Strike(enemy, damageRatio);
        }
    }

    private void Strike(IEnemyController enemy, float damageRatio)
    {
        var shot = Load(lightning, damageRatio);
        (contact.bulletInfo, contact.position, contact.ends) = (shot, enemy.Object.Position, false);
        (contact.DisableDealDmg, contact.Effect) = (false, null);
        enemy.OnParticleTriggerEnter2D(contact);
        shot.ResetData();
        spare.Push(shot);
    }

    private static readonly GunBullet lightning = new() { pierces = true };
}
