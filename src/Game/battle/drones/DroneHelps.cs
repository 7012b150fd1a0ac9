using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Fetches pickups for the ship. Where it has got one it fires for a while like mad, or opens a hole that burns, and then
/// comes home.
/// </summary>
public class DroneFetches : DroneBehaviour
{
    private const float FastFire = 10;

    private enum State
    {
        none,
        collectPowerUp,
        shotFaster,
        comeBack,
    }

    public float speedCollectPowerUp = 8;
    public FindTargetController finder;
    public MyCollider2D myCollider;

    /// <summary>Seconds that it fires there.</summary>
    public float timeShot = 3;

    /// <summary>What it sets on fire there, in place of firing.</summary>
    public Template? fireHole;

    public float additionalDurationOfFireHole = 0.3f;

    private State state;
    private Held<PowerUpController> prey;
    private Held<LastingExplosionController> hole;
    private float left;

    public override void GunInstalled() => gun.callbackKillEnemy += CountBoss;

    protected override void Started() => state = State.none;

    protected override void Stopped()
    {
        Calm();
        (state, prey, drone.canFollow) = (State.none, default, true);
    }

    protected override void OnFrame()
    {
        if (!IsAtWork || drone.isPause)
            return;
        bool isOver = GamePlayManager.Current.IsEnding;
        switch (state)
        {
            // Its ship leaves the field, and does not wait for it.
            case State.collectPowerUp or State.shotFaster when isOver:
                Calm();
                GoHome();
                break;
            case State.none when !isOver && !drone.isSilent && finder.FindTarget()?.Get<PowerUpController>() is { canBeCollected: true } found:
                (prey, state, drone.canFollow) = (new(found), State.collectPowerUp, false);
                gun.PauseShot();
                break;
            case State.collectPowerUp:
                Fetch();
                break;
            case State.shotFaster when drone.isSilent || (left -= Time.Delta) <= 0:
                Calm();
                GoHome();
                break;
            case State.comeBack when FlyHome(speedCollectPowerUp):
                state = State.none;
                if (!drone.isSilent)
                    gun.ResumeShot();
                break;
        }
    }

    private void Fetch()
    {
        if (prey.Current is not { canBeCollected: true } pickup)
        {
            GoHome();
            return;
        }
        var way = pickup.Object.Position - drone.Object.Position;
        drone.Object.Position += way * MathF.Min(1, speedCollectPowerUp * Time.Delta / MathF.Max(way.Length(), 0.01f));
        if (!myCollider.IsOverLap(pickup.myCollider) || Battle?.Mount is not { } ship || !pickup.HandleTakenItem(ship))
            return;
        if (drone.isSilent)
            GoHome();
        else
            Act();
    }

    private void Act()
    {
        (state, left) = (State.shotFaster, timeShot);
        if (fireHole == null)
        {
            gun.attackSpeedMultiplier = FastFire;
            gun.ResumeShot();
            return;
        }
        var shot = new IBulletInfo();
        shot.Init(gun);
        shot.SetRatioDamage(share);
        if (GamePlayManager.Current.explosionManager.CreateExplosion(fireHole, drone.Object.Position, shot) is not LastingExplosionController burning)
            return;
        hole = new(burning);
        left = burning.Prolong(additionalDurationOfFireHole * (drone.currentLevel - (drone.petDetail?.level ?? 1)));
    }

    private void GoHome()
    {
        state = State.comeBack;
        gun.PauseShot();
    }

    private void Calm()
    {
        if (state != State.shotFaster)
            return;
        if (fireHole == null)
            gun.attackSpeedMultiplier = 1;
        else
            hole.Current?.ForcedFinish();
    }

    private void CountBoss(IEnemyController enemy)
    {
        if (fireHole != null && !drone.isPartner && enemy is { isBoss: true })
            GamePlayManager.Current.collectionInfo.bossKilledByDuskHartCount++;
    }
}

/// <summary>Swallows the shots that touch it. Each hostile touch sets off another gun, when it has digested the last.</summary>
public class DroneEats : DroneBehaviour
{
    public float currentTimeCharge = 4;

    /// <summary>Shown over the drone while it digests, and when it is hungry again.</summary>
    public SceneObject chargeAura;

    public SceneObject idleAura;

    /// <summary>Shown when a charge begins, and when it has ended.</summary>
    public Template effHit;

    public Template effReady;

    /// <summary>It swallows for the tally of big eaters as well.</summary>
    public bool countsMeals;

    private float left;

    /// <summary>On the left of the ship its whirls turn with the clock, elsewhere they are the mirror image.</summary>
    public override void GunInstalled()
    {
        foreach (var whirl in guns.Append(gun).OfType<GunSpiralController>())
        {
            if (whirl.styteRotate == GunSpiralController.StyteRotate.clockwise == drone.IsLeftPet)
                continue;
            whirl.styteRotate = drone.IsLeftPet ? GunSpiralController.StyteRotate.clockwise : GunSpiralController.StyteRotate.counter_Clockwise;
            whirl.degreeStart = 360 - whirl.degreeStart;
        }
    }

    protected override void Started()
    {
        left = 0;
        Show(isCharging: false);
    }

    protected override void Stopped() => chargeAura.Active = idleAura.Active = false;

    protected override void OnContactEnter(Collider other)
    {
        if (!IsHostile(other))
            return;
        Charge();
        if (!drone.isPartner && other.Owner<IBulletController>() is { } shot)
        {
            shot.Spend();
            if (countsMeals)
                GamePlayManager.Current.collectionInfo.gulperEatBulletCount++;
        }
        HitEffects.EndShot(other);
    }

    protected override void OnContactStay(Collider other)
    {
        if (IsHostile(other))
            Charge();
    }

    protected override void OnFrame()
    {
        if (left <= 0 || (left -= Time.Delta) > 0 || !IsAtWork)
            return;
        Show(isCharging: false);
        ShowEffect(effReady);
    }

    private static bool IsHostile(Collider other) => other.Object.Tag is Constant.tagEnemy or Constant.tagBulletOfEnemy or Constant.tagExplosion;

    private void Charge()
    {
        if (!CanAct || left > 0)
            return;
        left = currentTimeCharge;
        ShowEffect(effHit);
        Show(isCharging: true);
        ShootOwnGuns();
    }

    private void ShowEffect(Template effect) => Battle?.effectManager?.CreateEffect(effect, drone.Object.Position)?.Get<Effect>()?.SetPalette(drone.element.Palette());

    private void Show(bool isCharging) => (chargeAura.Active, idleAura.Active) = (isCharging, !isCharging);
}

/// <summary>Holds a shield before the ship that stops one shot and grows again. It turns with the ship's course.</summary>
public class DroneShields : DroneBehaviour
{
    private const float LeastTimeToResume = 3;
    private const float LeastMove = 0.1f;

    public float baseTimeResumeShield = 12;

    /// <summary>Seconds less for each level.</summary>
    public float additionalTimeResumeShield = 0.1f;

    public float rotSpeed = 240;
    public Sprite shield;
    public Collider hull;
    public Template effHitPrefab;

    private float left;
    private float wanted;
    private Vector2 last;

    public bool IsUp => shield.Enabled;

    /// <summary>The ship comes into battle behind it.</summary>
    public override void GunInstalled() => Show(true);

    protected override void Started()
    {
        (wanted, last) = (0, drone.host!.Object.Position);
        Object.Rotation = 0;
        Show(true);
    }

    protected override void Stopped() => Show(false);

    public override void Left() => Show(false);

    protected override void OnCreated() => Show(false);

    protected override void OnContactEnter(Collider other)
    {
        if (!IsUp || other.Object.Tag != Constant.tagBulletOfEnemy || !HitEffects.EndShot(other))
            return;
        Battle?.effectManager?.CreateEffect(effHitPrefab, other.Object.Position);
        Show(false);
        left = MathF.Max(baseTimeResumeShield - additionalTimeResumeShield * (drone.currentLevel - 1), LeastTimeToResume);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.listHit[0]);
    }

    protected override void OnAfterFrame()
    {
        if (!drone.host.Alive())
            return;
        var ship = drone.host.Object.Position;
        Object.Position = ship;
        if (!IsAtWork)
            return;
        if (!shield.Enabled)
        {
            if (CanAct && (left -= Time.Delta) <= 0)
                Show(true);
            return;
        }
        if (Vector2.Distance(ship, last) >= LeastMove)
            (wanted, last) = (Angles.Of(ship - last) - 90, ship);
        Object.Rotation = Angles.Towards(Object.Rotation, wanted, rotSpeed * Time.Delta);
    }

    private void Show(bool isUp) => shield.Enabled = hull.Enabled = isUp;
}

/// <summary>Holds a weight on a chain that swings ahead of it, where the enemies are, and hurts whom it meets. A silence does not stop a weight.</summary>
public class FlailController : GunOrbitController
{
    /// <summary>Upwards.</summary>
    private const float Pull = 14;

    /// <summary>Of the speed, lost each second.</summary>
    private const float Drag = 0.6f;

    public float rope = 3.5f;
    public Line chain;

    private Vector2 place;
    private Vector2 velocity;

    public override void PauseShot()
    {
    }

    public override void SetUpShot()
    {
        (place, velocity) = (Object.Position + new Vector2(0, rope), default);
        base.SetUpShot();
    }

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        HideAtOnce();
    }

    protected override void Place(float reach)
    {
        velocity += new Vector2(0, Pull) * Time.Delta;
        velocity *= 1 - Math.Clamp(Drag * Time.Delta, 0, 1);
        var next = place + velocity * Time.Delta;
        var way = next - Object.Position;
        if (way.Length() > rope)
            next = Object.Position + way * (rope / way.Length());
        velocity = (next - place) / Time.Delta;
        place = next;
        foreach (var body in bodies)
        {
            body.Object.Position = place;
            body.Object.Rotation = Angles.Of(Object.Position - place) - 90;
        }
        chain.Enabled = true;
        chain.Set(Object.Position, place);
    }

    protected override void Hide()
    {
        base.Hide();
        chain.Enabled = false;
    }
}
