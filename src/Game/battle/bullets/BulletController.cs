using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The common bullet. A gun spawns it, calls one Install, then one movement. It ends in <see cref="SelfDestruction"/>,
/// whatever ends it.
/// </summary>
public partial class BulletController : IBulletController
{
    public enum StyleMove
    {
        normal,
        follow,
    }

    public enum State
    {
        none,
        move,
        moveToFirstPointAndShot,
    }

    private const float DepthStep = 0.2f;
    private const float MostDepth = 50;

    /// <summary>Seconds from the touch of a skill to the end.</summary>
    private const float TimeToEndBySkill = 0.7f;

    private const float TimeToShrink = 0.25f;

    /// <summary>Its place in its volley.</summary>
    public int indexOfBullet = 1;

    public bool isInstalled;

    /// <summary>With only one of the edges it ends there alone, and flies on beyond the others.</summary>
    public bool autoDestroyWhenOutOfCamera = true;

    public bool destroyTop;
    public bool destroyBottom;

    /// <summary>It ends after <see cref="TimeAutoDestroy"/> seconds.</summary>
    public bool AutoDestroy;

    public float TimeAutoDestroy;

    public Vector2 destination;
    public SceneObject? targetLocked;
    public BodyCharInfo bodyInfo = new();

    /// <summary>Carries the heading of a bullet that does not turn as a whole.</summary>
    public SceneObject? compass;

    /// <summary>Takes the colours of the shot's element.</summary>
    public Sprite? mySprite;

    public FindTargetController? findTargetController;

    /// <summary>It looks for another target when it has lost the first.</summary>
    public bool autoReTargeting;

    /// <summary>Its collider is off at first and begins to hit after <see cref="delayTimeEnableMainCollider"/> seconds.</summary>
    public bool hasDelayEnableMainCollider;

    public float delayTimeEnableMainCollider;

    /// <summary>Gets the bullet when it is back in its pool.</summary>
    public Action<BulletController>? callbackDestroyed;

    [NotCopied] private Action end;
    [NotCopied] private Action endFlight;
    [NotCopied] private Action<SceneObject?, Vector2, IEnemyController?> showHit;
    [NotCopied] private Action<SceneObject?, Vector2, IEnemyController?> showCritical;
    [NotCopied] private Action<IBulletInfo, SceneObject?, Vector2> explode;
    [NotCopied] private List<Held<IEnemyController>> spared;
    private float age;
    private string? ownPalette;
    [NotCopied] private Trail? trail;
    private float ownScaleOfExplosion;

    private sealed class Depths
    {
        public float Next;
    }

    public StyleMove styleMove { get; private set; }

    public State state { get; protected set; }

    public bool isBulletOfEnemy { get; set; }

    public SceneObject myCompass => compass ?? Object;

    public Vector2 currentBodySize => bodyInfo.bodySize;

    /// <summary>It takes its speed, its size and all values of the shot from the gun.</summary>
    public virtual void Install(IGunController gun, Vector2 destination)
    {
        if (isInstalled)
            return;
        speed = gun.currentSpeedOfBullet * gun.speedOfBulletMultiplier;
        bulletInfo.Init(gun);
        if (gun.currentSizeOfBulletIncrease != 0)
            Object.LocalScale *= 1 + gun.currentSizeOfBulletIncrease;
        Ready(destination);
        Prepare(gun);
    }

    /// <summary>What a kind of its own does each time that a gun takes it.</summary>
    protected virtual void Prepare(IGunController gun)
    {
    }

    /// <summary>Like another bullet.</summary>
    public virtual void Install(BulletController other, Vector2 destination)
    {
        if (isInstalled)
            return;
        speed = other.speed;
        bulletInfo.Init(other.bulletInfo);
        Object.LocalScale = other.Object.LocalScale;
        Ready(destination);
    }

    /// <summary>The caller sets the speed.</summary>
    public virtual void Install(IBulletInfo shot, Vector2 destination)
    {
        if (isInstalled)
            return;
        bulletInfo.Init(shot);
        Ready(destination);
    }

    public void SetDestination(Vector2 point) => destination = point;

    public override bool CanHit(IEnemyController enemy)
    {
        for (int i = 0; i < spared?.Count; i++)
        {
            if (spared[i].Current == enemy)
                return false;
        }
        return true;
    }

    /// <summary>From now on it passes through this one.</summary>
    public void Spare(IEnemyController? enemy) => (spared ??= []).Add(new(enemy!));

    /// <summary>And through those that another one passes through.</summary>
    protected void SpareLike(BulletController other)
    {
        if (other.spared is { Count: > 0 } known)
            (spared ??= []).AddRange(known);
    }

    /// <summary>Back to what it was in its pool.</summary>
    public virtual void ResetData()
    {
        StopRoutines();
        Tween.KillAll(Object);
        styleMove = StyleMove.normal;
        state = State.none;
        isInstalled = false;
        rotSpeed = baseRotSpeed;
        path = null;
        curl = acceleration = 0;
        targetLocked = null;
        indexOfBullet = 1;
        age = 0;
        spared?.Clear();
        callbackDestroyed = null;
        explosionBonusCustomScale = ownScaleOfExplosion;
        if (mySprite != null)
            mySprite.Palette = ownPalette!;
        if (hasDelayEnableMainCollider && bulletInfo.mainCollider != null)
            bulletInfo.mainCollider.Enabled = false;
        ForgetShot();
    }

    public override void SelfDestruction()
    {
        if (!Object.ActiveInScene)
            return;
        TellEnd();
        var destroyed = callbackDestroyed;
        Object.Despawn();
        destroyed?.Invoke(this);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        baseRotSpeed = rotSpeed;
        ownPalette = mySprite?.Palette;
        trail = Get<Trail>();
        ownScaleOfExplosion = explosionBonusCustomScale;
        end = SelfDestruction;
        endFlight = EndFlight;
        showHit = AddEffectHit;
        showCritical = AddEffectCritical;
        explode = AddEffectExplode;
        ResetData();
    }

    protected override void OnEnabled()
    {
        if (hasDelayEnableMainCollider && bulletInfo.mainCollider != null)
            Tween.Call(delayTimeEnableMainCollider, () => bulletInfo.mainCollider.Enabled = true).LinkTo(this);
    }

    protected override void OnDespawned()
    {
        // It may have ended while it touched nobody: held in a ring, or just off on its next hop.
        if (bulletInfo.mainCollider is { } collider)
            collider.Enabled = true;
        ResetData();
    }

    protected override void OnFrame()
    {
        if (!isInstalled || Time.Delta <= 0)
            return;
        if (autoReTargeting && findTargetController != null && !targetLocked.IsThere())
            targetLocked = findTargetController.FindTarget();
        Fly(Time.Delta);
        if (state == State.move && isInstalled && !EndsOutside())
            GrowOlder(Time.Delta);
    }

    /// <summary>A special skill wipes it away.</summary>
    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Tag != Constant.tagSkill)
            return;
        bool isBeam = !Object.IsSpawned;
        // One that is out already counts for no other skill.
        if (isBeam && !isInstalled)
            return;
        if (!isBeam && !IsSpent)
            Tween.Scale(Object, 0, TimeToShrink).InSteadyTime();
        Spend(other.Owner<CauldronBurstController>());
        if (isBeam)
        {
            SelfDestruction();
            return;
        }
        // A pattern goes as a whole, also when the shot that was touched has left the view before.
        if (bulletInfo.whichGun is GunVollexController gun)
            Tween.Call(TimeToEndBySkill, GunVollexController.KillAll).InSteadyTime().LinkTo(gun);
        else
            Tween.Call(TimeToEndBySkill, end).InSteadyTime().LinkTo(this);
    }

    private void Ready(Vector2 destination)
    {
        this.destination = destination;
        bulletInfo.myCompass = myCompass;
        bulletInfo.callbackSelfDestruction = end;
        bulletInfo.callbackShowEffectHit = showHit;
        bulletInfo.callbackShowEffectCritical = showCritical;
        if (bulletInfo.canExplode)
            bulletInfo.callbackCreateExplosion = explode;
        if (shootRay)
            bulletInfo.callbackHitEnemy += backOff ??= _ => BackOffAndShootRays();
        JoinListOfGun();
        if (compass != null)
            compass.Rotation = Object.Rotation;
        if (bulletInfo.valueDetail.element.Palette() is not "" and var palette)
        {
            if (mySprite != null)
                mySprite.Palette = palette;
            if (trail?.Picture != null)
                trail.Picture = trail.Picture.In(palette);
        }
        // No two shots that meet lie at the same depth.
        var depths = World.Get<Depths>();
        Object.LocalDepth = depths.Next;
        depths.Next = depths.Next + DepthStep > MostDepth ? 0 : depths.Next + DepthStep;
        isInstalled = true;
    }

    /// <summary>True when it has left the screen and ended.</summary>
    private bool EndsOutside()
    {
        var place = Object.Position;
        if (!autoDestroyWhenOutOfCamera && styleMove != StyleMove.follow || !Constant.IsOutOfCameraForBullet(place, bodyInfo.sizeOnCamera))
            return false;
        float edge = Constant.SizeOfCamera().Y / 2;
        if (destroyTop && place.Y < edge || destroyBottom && place.Y > -edge)
            return false;
        SelfDestruction();
        return true;
    }

    private void GrowOlder(float delta)
    {
        if (!AutoDestroy || styleMove == StyleMove.follow)
            return;
        age += delta;
        if (age < TimeAutoDestroy)
            return;
        EndByAge();
    }

    protected virtual void EndByAge()
    {
        bulletInfo.callbackShowEffectHit?.Invoke(null, Object.Position, null);
        SelfDestruction();
    }

    /// <summary>Where it is, if its shot is one that explodes.</summary>
    protected void Explode() => bulletInfo.callbackCreateExplosion?.Invoke(bulletInfo, null, Object.Position);
}
