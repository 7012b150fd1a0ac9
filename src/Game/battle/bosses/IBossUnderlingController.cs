using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A boss's helper: it keeps its place by the boss, flies where it is sent, hunts the ship, or does what a skill thinks up for
/// it. It counts for nothing, and a special skill blows it away. With a share of the boss's life it is one of his bodies.
/// </summary>
public class IBossUnderlingController : BossFighter
{
    private enum Way
    {
        None,
        Follow,
        Gather,
        Hunt,
        Straight,
    }

    private const float OutOfView = 1;
    private const float ShakePower = 0.12f;

    /// <summary>Many come from above; who is thrown up does not come back.</summary>
    private const float FarAbove = 2;

    private const float LeastDistanceToShoot = 2.2f;

    /// <summary>Shots bounce off; only a skill ends it before its time.</summary>
    public bool isShell;

    /// <summary>Neither cold nor fire nor poison does anything to it.</summary>
    public bool isNumb;

    /// <summary>A hand of the boss's own: shots end on it, nothing hurts it, and it goes when he goes.</summary>
    public bool isLimb;

    /// <summary>Seconds for which it trembles when it is shot, before it bursts. A skill leaves it no time for that.</summary>
    public float shakeDuration;

    /// <summary>Nothing ends it for now, not even a skill.</summary>
    public bool isUntouchable { get; set; }

    public List<IGunController> guns = [];

    /// <summary>Seconds from shot to shot while it flies at the ship; 0 is never.</summary>
    public float timeBetweenShots;

    /// <summary>Its answer when it is shot down; not when it goes with the boss.</summary>
    public IGunController? lastBlow;

    // The hunt in units a second: how fast at first, how much faster in each second, how fast at most.
    public float startSpeed = 2.5f;
    public float acceleration = 5;
    public float maxSpeed = 7;

    /// <summary>Degrees a second.</summary>
    public float turnSpeed = 70;

    /// <summary>It is a body that was thrown, no missile: its level hastens it as it hastens whoever moves. A hunt has its own speed.</summary>
    public bool fliesAsBody;

    /// <summary>It turns its nose (its lower side) along its way.</summary>
    public bool looksAlong = true;

    /// <summary>Share of the boss's hit points that this body has for its own: the boss falls with the last of his bodies. 0 for helpers.</summary>
    public float shareOfBoss;

    /// <summary>Hit points for each of those that a body has on the bar.</summary>
    public float toughness = 1;

    /// <summary>Raised when it is hit.</summary>
    public Action<IBossUnderlingController>? callbackOnHit;

    /// <summary>Raised once when it is gone, however it went.</summary>
    public Action<IBossUnderlingController>? callbackOnDestroy;

    private Way way;
    private SceneObject? place;
    private Vector2 from, target, velocity;
    private float duration, passed, timeToShot, thrust;

    /// <summary>What its level makes of the speeds of its flight.</summary>
    private float haste = 1;

    private RoutineSlot deed;
    private IBossController? embodied;
    private bool isBlownAway;

    public IBossUnderlingController()
    {
        countsAs = Tally.Nothing;
        SkipCountEnemyKilled = true;
    }

    public override bool EnableHPBar => false;

    public override bool IsTarget => base.IsTarget && !isShell && !isLimb;

    public bool IsBody => shareOfBoss > 0;

    public bool IsHunting => way is Way.Hunt or Way.Straight;

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        base.Install(hpLevel, atkLevel, index);
        Object.LocalDepth = index * 0.01f;
        foreach (var gun in guns)
        {
            gun.Install(this, 1);
            ChangeSpeedForGunBaseOnLevel(gun);
        }
        lastBlow?.Install(this, 1);
    }

    public override void Run()
    {
        base.Run();
        state = State.attack;
        canBeDamaged = !isShell && !isLimb;
    }

    public override void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
    {
        if (state == State.die || isUntouchable)
            return;
        callbackOnHit?.Invoke(this);
        if (bulletInfo.style == IBulletInfo.BulletStyle.skill && !IsBody && !isLimb)
        {
            if (countsAs != Tally.Bullet)
                CountBullet();
            isBlownAway = true;
            SetUpDie();
            return;
        }
        var whole = embodied;
        base.SetUpHit(bulletInfo, posOfHit);
        if (bulletInfo.style == IBulletInfo.BulletStyle.skill)
            whole?.ClearShots(Alchemy);
    }

    /// <summary>What a body loses is lost on the boss's bar.</summary>
    public override void TakeDamage(IBulletInfo? bulletInfo, float hpLost)
    {
        if (isLimb)
            return;
        float before = hp;
        base.TakeDamage(bulletInfo, hpLost);
        if (before != hp)
            embodied?.CountBodies(bulletInfo, this);
    }

    /// <summary>From now on it is one of the boss's bodies.</summary>
    public void Embody(IBossController boss)
    {
        embodied = boss;
        hp = maxHp = shareOfBoss * toughness * boss.HpToShare;
        (moveSpeedMultiplierThisLevel, attackSpeedMulplierThisLevel, bulletSpeedMultiplierThisLevel) =
            (boss.moveSpeedMultiplierThisLevel, boss.attackSpeedMulplierThisLevel, boss.bulletSpeedMultiplierThisLevel);
        boss.AddBody(this);
    }

    /// <summary>Does that until it is done or gets something else to do. Who went with a battle that was left does nothing more.</summary>
    public Routine Do(IEnumerator steps)
    {
        if (!Object.IsThere())
            return Routine.Ended;
        way = Way.None;
        EndBeside();
        return deed.Restart(this, steps);
    }

    public override void DestroyEnemy()
    {
        var gone = callbackOnDestroy;
        callbackOnDestroy = null;
        gone?.Invoke(this);
        base.DestroyEnemy();
    }

    public override void ResetData()
    {
        base.ResetData();
        (way, place, velocity) = (Way.None, null, default);
        callbackOnDestroy = callbackOnHit = null;
        embodied = null;
        isUntouchable = isBlownAway = false;
        deed.Stop();
        Object.LocalRotation = 0;
        foreach (var gun in guns)
            gun.ResetData();
        lastBlow?.ResetData();
    }

    /// <summary>The clip of the shot winds up and calls <see cref="Shoot"/>.</summary>
    public void StartShot() => Clips.Trigger("Shot");

    public void Shoot()
    {
        if (state != State.attack)
            return;
        foreach (var gun in guns)
            gun.SetUpShot();
    }

    /// <summary>It stays at a place that moves, with a little delay.</summary>
    public void Follow(SceneObject place) => (way, this.place) = (Way.Follow, place);

    public void Gather(Vector2 to, float seconds) =>
        (way, from, target, duration, passed) = (Way.Gather, Object.Position, to, MathF.Max(seconds / MathF.Max(bulletSpeedMultiplierThisLevel, 0.1f), 0.05f), 0);

    /// <summary>Off to one side first, then after the ship until it is out of the view.</summary>
    public void Hunt(int side, SceneObject? ship)
    {
        var direction = ship.Alive() ? DirectionTo(ship.Position) : -Vector2.UnitY;
        direction.X += World.Random.Range(0.2f, 1) * side;
        Hunt(Vector2.Normalize(direction), ship);
    }

    /// <summary>Off in any direction, and then after the ship.</summary>
    public void Hunt(Vector2 direction, SceneObject? ship)
    {
        place = ship;
        Begin(Way.Hunt, direction * startSpeed);
    }

    /// <summary>Straight there, and on.</summary>
    public void ThrowAt(Vector2 target, float speed, float thrust = 0)
    {
        Begin(Way.Straight, DirectionTo(target) * speed);
        this.thrust = thrust;
    }

    protected override void SetStatusEffect(IBulletInfo shot, Vector2 posOfHit)
    {
        if (!isNumb && !isLimb)
            base.SetStatusEffect(shot, posOfHit);
    }

    public override void SetUpPoison(Component toxicSmoke, IBulletInfo bulletInfo, float timePoison, float damagePoison)
    {
        if (!isNumb && !isLimb)
            base.SetUpPoison(toxicSmoke, bulletInfo, timePoison, damagePoison);
    }

    protected override IEnemyController Whole => embodied ?? base.Whole;

    protected override void BeganToDie()
    {
        base.BeganToDie();
        lastBlow?.SetUpShot();
    }

    protected override IEnumerator DoActionDie(bool forceGolden) =>
        shakeDuration > 0 && !isBlownAway ? Tremble(forceGolden) : base.DoActionDie(forceGolden);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!isInstalled || state != State.attack)
            return;
        float delta = Time.Delta * pace;
        switch (way)
        {
            case Way.Follow when place.Alive():
                Object.Position = Vector2.Lerp(Object.Position, place.Position, 1 - MathF.Exp(-12 * delta));
                break;
            case Way.Gather:
                passed = MathF.Min(passed + delta / duration, 1);
                Object.Position = Vector2.Lerp(from, target, Ease.Smooth.At(passed));
                break;
            case Way.Hunt or Way.Straight:
                Fly(delta);
                break;
        }
    }

    private IEnumerator Tremble(bool forceGolden)
    {
        deed.Stop();
        var from = Object.Position;
        for (float left = shakeDuration; left > 0; left -= Time.Delta)
        {
            if (Time.Delta > 0)
                Object.Position = from + new Vector2(World.Random.Range(-ShakePower, ShakePower), World.Random.Range(-ShakePower, ShakePower));
            yield return null;
        }
        Object.Position = from;
        yield return LastSteps(forceGolden);
    }

    private static void CountBullet()
    {
        if (Battle is { } battle)
            battle.collectionInfo.numBulletsDestroyed++;
    }

    /// <summary>Nobody dodges what starts that near.</summary>
    private bool IsInFaceOfShip() => Battle?.Mount is { } ship && Vector2.DistanceSquared(ship.Object.Position, Object.Position) < LeastDistanceToShoot * LeastDistanceToShoot;

    private Vector2 DirectionTo(Vector2 target)
    {
        var way = target - Object.Position;
        return way.LengthSquared() < 1e-4f ? -Vector2.UnitY : Vector2.Normalize(way);
    }

    private void Begin(Way way, Vector2 velocity)
    {
        deed.Stop();
        haste = !fliesAsBody ? bulletSpeedMultiplierThisLevel : way == Way.Hunt ? 1 : moveSpeedMultiplierThisLevel;
        (this.way, this.velocity) = (way, velocity * haste);
        timeToShot = timeBetweenShots;
    }

    private void Fly(float delta)
    {
        float speed = velocity.Length();
        if (way == Way.Hunt)
        {
            speed = MathF.Min(speed + acceleration * haste * haste * delta, maxSpeed * haste);
            float now = Angles.Of(velocity);
            // What is behind it already is lost.
            float wanted = place.IsThere() && place.Position.Y < Object.Position.Y ? Angles.Of(place.Position - Object.Position) : now;
            velocity = Angles.Direction(Angles.Towards(now, wanted, turnSpeed * haste * delta)) * speed;
        }
        else if (thrust > 0)
            velocity *= (speed + thrust * haste * haste * delta) / speed;
        Object.Position += velocity * delta;
        if (looksAlong)
            Object.Rotation = Angles.Of(-velocity) - 90;
        if (timeBetweenShots > 0 && (timeToShot -= delta) <= 0 && !IsInFaceOfShip())
        {
            timeToShot = timeBetweenShots;
            Shoot();
        }
        var corner = Constant.CameraTopRight() + new Vector2(OutOfView);
        var at = Object.Position;
        if (at.Y < -corner.Y || at.Y > corner.Y + FarAbove || MathF.Abs(at.X) > corner.X)
            DestroyEnemy();
    }
}
