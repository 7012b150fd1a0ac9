using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Flies out, stands still for a moment, and comes back to its gun.</summary>
public class BoomerangController : BulletController
{
    /// <summary>Seconds from full speed to rest, and from there to full speed.</summary>
    private const float TimeToTurn = 0.6f;

    private const float PauseAtTurn = 0.1f;

    protected enum SubState
    {
        leaving,
        slowing,
        waiting,
        gathering,
        returning,
    }

    public MyCollider2D myCollider;

    private float wayLeft;
    private float pace;
    private float pause;

    protected SubState currentSubState { get; set; }

    /// <summary>None any more once it was away: the next one in its body has not thrown this.</summary>
    public GunBoomerangController? gun { get; private set; }

    public void SetUpReturnToGun(GunBoomerangController gun) => this.gun = gun;

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!BeginMove())
            return;
        (currentSubState, pace, pause) = (SubState.leaving, 1, PauseAtTurn);
        wayLeft = Vector2.Distance(Object.Position, destination);
    }

    /// <summary>Thrown anew from where it is.</summary>
    public void SetUpContinueMove(float heading, float rangeShot)
    {
        myCompass.Rotation = heading;
        destination = Object.Position + myCompass.Up * rangeShot;
        state = State.none;
        SetUpMove();
    }

    public override void ResetData()
    {
        base.ResetData();
        gun = null;
    }

    protected override void Fly(float delta)
    {
        if (state != State.move)
            return;
        if (!gun.Alive() || !gun.Object.ActiveInScene)
            gun = null;
        switch (currentSubState)
        {
            case SubState.leaving:
                FlyOut(delta);
                break;
            case SubState.slowing:
                Advance(speed * (pace -= delta / TimeToTurn) * delta);
                if (pace > 0)
                    break;
                pace = 0;
                TurnBack();
                currentSubState = SubState.waiting;
                break;
            case SubState.waiting when (pause -= delta) <= 0:
                currentSubState = SubState.gathering;
                break;
            case SubState.gathering:
                Advance(speed * (pace += delta / TimeToTurn) * delta);
                if (pace >= 1)
                    currentSubState = SubState.returning;
                break;
            case SubState.returning:
                ComeBack(delta);
                break;
        }
    }

    protected virtual void FlyOut(float delta)
    {
        Advance(speed * delta);
        if ((wayLeft -= speed * delta) <= 0)
            currentSubState = SubState.slowing;
    }

    protected virtual void TurnBack() => myCompass.Rotation = gun != null ? Angles.Of(gun.Object.Position - Object.Position) - 90 : myCompass.Rotation + 180;

    protected virtual void ComeBack(float delta)
    {
        if (gun != null)
            Turn(Angles.Of(gun.Object.Position - Object.Position) - 90, rotSpeed * delta);
        Advance(speed * delta);
        if (gun != null ? myCollider.IsOverLap(gun.myCollider) : IsLost)
            SelfDestruction();
    }

    protected bool IsLost => Constant.IsOutOfCameraForBullet(Object.Position, new(2));
}

/// <summary>
/// Falls back down the view, where any gun of its kind may catch it and throw it again. Lost, it lets its own gun load the next.
/// </summary>
public class BoomerangType02Controller : BoomerangController
{
    /// <summary>It turns at the upper edge and at the sides instead of slowing down.</summary>
    public bool bouncesAtEdges;

    // Share of its first damage and speed that is added with each catch.
    public float damageRatioIncreasePerbouncing;
    public float speedRatioIncreasePerBouncing;

    /// <summary>Catches after which the next hit opens a fire hole in its place; 0 never.</summary>
    public int countToCastSkill;

    public Template? fireHole;

    /// <summary>Shown once its next hit opens a fire hole.</summary>
    public SceneObject? auraParticle;

    /// <summary>Its colour says how often it was caught.</summary>
    public Trail? trail;

    /// <summary>The trail's colours from the first throw on; the last one stays.</summary>
    public List<Color> colors = [];

    private float originalDamage;
    private float originalSpeed;
    [NotCopied] private Action<SceneObject> open;

    /// <summary>Catches so far.</summary>
    public int boucingByPlayer { get; private set; }

    private bool IsFull => countToCastSkill > 0 && boucingByPlayer >= countToCastSkill;

    protected override void Prepare(IGunController gun)
    {
        boucingByPlayer = 0;
        ColorTrail();
        if (auraParticle != null)
            auraParticle.Active = false;
        if (countToCastSkill > 0)
            bulletInfo.callbackHitOfBullet = open ??= _ => OpenFireHole();
    }

    /// <summary>Its first throw says what each catch adds to.</summary>
    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (boucingByPlayer == 0)
            (originalDamage, originalSpeed) = (bulletInfo.valueDetail.damageBasic, speed);
        base.SetUpMove(ease);
    }

    protected override void FlyOut(float delta)
    {
        if (!bouncesAtEdges)
        {
            base.FlyOut(delta);
            return;
        }
        TurnAtSides();
        Advance(speed * delta);
        if (Object.Position.Y + bodyInfo.sizeOnCamera.Y / 2 < Constant.SizeOfCamera().Y / 2)
            return;
        myCompass.Rotation = 180 - myCompass.Rotation;
        currentSubState = SubState.returning;
    }

    protected override void TurnBack() => myCompass.Rotation = 180;

    protected override void ComeBack(float delta)
    {
        if (bouncesAtEdges)
            TurnAtSides();
        Advance(speed * delta);
        if (IsLost)
        {
            SelfDestruction();
            return;
        }
        if (GamePlayManager.instance?.playerManager?.petControllers is not { } drones)
            return;
        foreach (var drone in drones)
        {
            if (drone.gunController is not GunBoomerangType02Controller { currentState: IGunController.State.shot } catcher || catcher.bulletPrefab != Object.Template
                || !catcher.Object.ActiveInScene || !myCollider.IsOverLap(catcher.myCollider))
                continue;
            boucingByPlayer++;
            speed = originalSpeed * (1 + speedRatioIncreasePerBouncing * boucingByPlayer);
            bulletInfo.valueDetail.damageBasic = originalDamage * (1 + damageRatioIncreasePerbouncing * boucingByPlayer);
            ColorTrail();
            if (auraParticle != null)
                auraParticle.Active = IsFull;
            catcher.SetUpGetBulletBack(this);
            return;
        }
    }

    private void ColorTrail()
    {
        if (trail != null)
            trail.Color = colors[Math.Min(boucingByPlayer, colors.Count - 1)];
    }

    /// <summary>It lies in it until the hole has burnt out.</summary>
    private void OpenFireHole()
    {
        if (!IsFull || state != State.move)
            return;
        state = State.none;
        bulletInfo.mainCollider.Enabled = false;
        bulletInfo.valueDetail.damageBasic = originalDamage;
        var hole = GamePlayManager.instance?.explosionManager?.CreateExplosion(fireHole, Object.Position, bulletInfo);
        Tween.Call((hole as LastingExplosionController)?.timeDuration ?? 0, bulletInfo.callbackSelfDestruction!).LinkTo(this);
    }
}
