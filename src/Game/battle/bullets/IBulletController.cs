using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Root of everything that a gun fires and that hits by contact.</summary>
public class IBulletController : Component
{
    public IBulletInfo bulletInfo = new();

    /// <summary>A shot of a particle gun touches this one.</summary>
    public virtual void OnParticleTriggerEnter2D(ParticleSystemCollider other)
    {
    }

    /// <summary>The one way in which a shot's life ends.</summary>
    public virtual void SelfDestruction()
    {
    }
}

/// <summary>
/// The common bullet. A gun spawns it, calls one Install, then one movement. It ends in <see cref="SelfDestruction"/>,
/// whatever ends it.
/// </summary>
public class BulletController : IBulletController
{
    /// <summary>Its place in its volley.</summary>
    public int indexOfBullet = 1;

    public bool isInstalled;

    /// <summary>Units a second.</summary>
    public float speed { get; set; }

    /// <summary>Degrees a second while it follows; -1 turns at once.</summary>
    public float rotSpeed;

    public bool isBulletOfEnemy { get; set; }

    public Vector2 destination;
    public SceneObject targetLocked;
    public BodyCharInfo bodyInfo = new();

    /// <summary>Gets the bullet when it is back in its pool.</summary>
    public Action<BulletController> callbackDestroyed;

    public Vector2 currentBodySize => bodyInfo.bodySize;

    public virtual void ResetData()
    {
        isInstalled = false;
        bulletInfo.ResetData();
    }

    public virtual void Install(IGunController gun, Vector2 destination)
    {
        if (isInstalled)
            return;
        this.destination = destination;
        speed = gun.currentSpeedOfBullet * gun.speedOfBulletMultiplier;
        bulletInfo.Init(gun);
        bulletInfo.callbackSelfDestruction = SelfDestruction;
        isInstalled = true;
    }

    public virtual void Install(IBulletInfo shot, Vector2 destination)
    {
        if (isInstalled)
            return;
        this.destination = destination;
        bulletInfo.Init(shot);
        bulletInfo.callbackSelfDestruction = SelfDestruction;
        isInstalled = true;
    }

    /// <summary>Straight to its destination.</summary>
    public virtual void SetUpMove(Ease ease = Ease.Linear) =>
        Tween.Move(Object, destination, Pace.Speed(speed)).Eased(ease).LinkTo(this).OnComplete(SelfDestruction);

    public virtual void SetUpMoveWithPoints(Ease ease, List<Vector2> points)
    {
    }

    public virtual void SetUpMoveWithSpline(Ease ease, Spline path, bool canRotate)
    {
    }

    public virtual void SetUpMoveToFirstPointAndShot(
        Vector2 firstPoint, float timeDelayToShot, float rangeShot, float gunRotZ, bool orientate, bool isPursue, SceneObject target,
        Ease typeMoveToFirstPoint, Ease typeToShot)
    {
    }

    /// <summary>Homing. Without an angle it starts along its nose.</summary>
    public virtual void SetUpFollow(SceneObject target, float defaultAngle = -1)
    {
    }

    public virtual void SetupChangeTarget(SceneObject newTarget) => targetLocked = newTarget;

    public override void SelfDestruction()
    {
        if (!Object.ActiveInScene)
            return;
        Tween.KillAll(this);
        Object.Despawn();
        callbackDestroyed?.Invoke(this);
    }

    protected override void OnDespawned() => ResetData();
}

/// <summary>A hole that draws enemies in.</summary>
public class GravityInfo
{
    public bool canMagnet;
    public float magnetRadius;
}
