using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The drone itself is the shot: it dashes at its target, hurts whom it touches, and flies back to its place.</summary>
public class ButtController : GunController
{
    private const float Arrived = 0.1f;

    private enum SubState
    {
        none,
        push,
        comeBack,
    }

    /// <summary>What hurts: a part of the drone with a collider of its own.</summary>
    public BulletController ram;

    /// <summary>How far it dashes, and how near a target has to be.</summary>
    public float rangePush = 4;

    /// <summary>It darts only at a target; otherwise straight ahead.</summary>
    public bool pushAtTarget = true;

    // Units a second.
    public float speedPush = 14;
    public float speedComeback = 8;

    public SceneObject auraAttack;
    public IPetController? myPetController;

    private SubState currentSubState;
    private float wayLeft;
    [NotCopied] private Action endDash;

    public override TypeGun typeGun => TypeGun.butt;

    /// <summary>There and back takes its time.</summary>
    protected override bool KeepsPace => true;

    protected override bool IsReadyToShoot => true;

    /// <summary>It rests in its place.</summary>
    protected override bool IsTurnOver => currentSubState == SubState.none;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        base.Install(host, levelOfBullet, gunInfo);
        myPetController ??= host as IPetController;
        TakeElement(auraAttack);
    }

    public override void ResetData()
    {
        base.ResetData();
        currentSubState = SubState.none;
        SetHurting(false);
    }

    /// <summary>A dash ends where it is.</summary>
    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        if (currentSubState == SubState.none)
            return;
        currentSubState = SubState.none;
        SetHurting(false);
        Body.Rotation = 0;
        if (myPetController.Alive())
            myPetController.canFollow = true;
    }

    protected override bool IsReadyForBullet()
    {
        if (!base.IsReadyForBullet())
            return false;
        if (!pushAtTarget)
            return true;
        targetLocked = Target();
        return targetLocked.IsThere() && Vector2.Distance(targetLocked.PlaceToHit(), Body.Position) <= rangePush;
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        ram.ResetData();
        ram.Install(this, Body.Position);
        ram.bulletInfo.SetRatioDamage(damageRatio);
        ram.bulletInfo.style = IBulletInfo.BulletStyle.pet;
        ram.bulletInfo.callbackSelfDestruction = endDash ??= () => wayLeft = 0;
        wayLeft = rangePush;
        if (pushAtTarget)
        {
            var way = targetLocked!.PlaceToHit() - Body.Position;
            Body.Rotation = Angles.Of(way) - 90;
            wayLeft = way.Length();
        }
        currentSubState = SubState.push;
        SetHurting(true);
    }

    protected override void OnFrame()
    {
        if (currentSubState == SubState.push)
            Dash();
        else if (currentSubState == SubState.comeBack)
            ComeBack();
    }

    private SceneObject Body => myPetController.Alive() ? myPetController.Object : Object;

    private void Dash()
    {
        float step = MathF.Min(speedPush * Time.Delta, wayLeft);
        wayLeft -= step;
        Body.Position = Constant.ClaimPositionInsideSceneGamePlay(Body.Position + Body.Up * step);
        if (wayLeft > 0)
            return;
        if (ram.bulletInfo.countEnemyHit == 0)
            ram.bulletInfo.callbackShotMiss?.Invoke();
        currentSubState = SubState.comeBack;
        SetHurting(false);
        if (myPetController.Alive())
            myPetController.canFollow = false;
    }

    private void ComeBack()
    {
        Body.Rotation = Angles.Towards(Body.Rotation, 0, 720 * Time.Delta);
        if (myPetController is { objFollow: { } place } && place.Alive())
        {
            var way = place.Position - Body.Position;
            if (way.Length() > Arrived)
            {
                Body.Position += way * MathF.Min(1, speedComeback * Time.Delta / way.Length());
                return;
            }
            Body.Position = place.Position;
            myPetController.canFollow = true;
        }
        Body.Rotation = 0;
        currentSubState = SubState.none;
    }

    private void SetHurting(bool isHurting)
    {
        if (auraAttack != null)
            auraAttack.Active = isHurting;
        if (ram.bulletInfo.mainCollider is { } collider)
            collider.Enabled = isHurting;
        if (!myPetController.Alive())
            return;
        myPetController.canMakeDamage = isHurting;
        if (isHurting)
            myPetController.canFollow = false;
    }
}

/// <summary>Lets its host strike: the clip does the harm.</summary>
public class GunMeleeController : GunController
{
    public string AnimKeyMelee = "Melee";

    private Animator? animator;

    protected override bool IsReadyToShoot => true;

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        base.Install(host, levelOfBullet, gunInfo);
        animator = host?.Object.GetInChildren<Animator>(includeInactive: true);
    }

    protected override void ShootBullet(int wave, int index, Ease ease) => animator?.Trigger(AnimKeyMelee);
}

/// <summary>Cuts where a target is, when its host says so.</summary>
public class SlashLauncher : GunController
{
    /// <summary>It never strikes by itself.</summary>
    public bool waitsForHost { get; set; }

    /// <summary>One blow, as loud as a turn of other guns.</summary>
    public void Strike(SceneObject target)
    {
        ShowShot();
        ShotAtTarget(target);
    }

    public void ShotAtTarget(SceneObject target)
    {
        if (!isInstalled || bulletPrefab == null || !target.IsThere())
            return;
        SetCheckCallBackForGun();
        CreateBullet(0, target.PlaceToHit(), 0).SetUpFollow(target);
    }

    /// <summary>Started like other guns it cuts at what it finds.</summary>
    protected override bool IsReadyForBullet() => base.IsReadyForBullet() && (targetLocked = Target()).IsThere();

    protected override bool IsReadyToShoot => base.IsReadyToShoot && !waitsForHost;

    protected override void ShootBullet(int wave, int index, Ease ease) => ShotAtTarget(targetLocked!);
}

/// <summary>Stays on its target for a moment.</summary>
public class SlashController : BulletController
{
    private const float Closeness = 20;

    public float selfDestructionTime = 0.3f;

    private float left;

    public override void SetUpFollow(SceneObject? target, float defaultAngle = -1)
    {
        if (!isInstalled || state == State.move)
            return;
        (state, targetLocked, left) = (State.move, target!, selfDestructionTime);
    }

    protected override void Fly(float delta)
    {
        if (state != State.move)
            return;
        if (!targetLocked.IsThere() || (left -= delta) <= 0)
            SelfDestruction();
        else
            Object.Position += (targetLocked.PlaceToHit() - Object.Position) * MathF.Min(1, Closeness * delta);
    }
}
