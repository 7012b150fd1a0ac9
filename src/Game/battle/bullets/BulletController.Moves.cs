using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>How bullets fly. Each movement needs an installed bullet that does not move yet.</summary>
public partial class BulletController
{
    /// <summary>Of a bullet that aims while it waits, in degrees a second.</summary>
    private const float AimingSpeed = 480;

    private const float TurnsAtOnce = -1;
    private const float SlowestFlight = 0.1f;

    /// <summary>Seconds to the point from which it shoots.</summary>
    public float timeMoveToFirstPoint = 0.2f;

    /// <summary>Degrees a second while it follows; -1 turns at once.</summary>
    public float rotSpeed;

    /// <summary>Units a second squared, for bullets that turn or follow.</summary>
    public float acceleration { get; set; }

    /// <summary>Seconds until it flies straight on; -1 follows for ever. So does a shot that found its first target on its way.</summary>
    public float timeFollowTarget = -1;

    private float baseRotSpeed;
    private float timeFollowed;
    private bool hadTargetAtStart;
    private float curl;
    private float timeToCurlBack;
    private float curlLeft;
    private Spline? path;
    private Spline ownPath;
    private float wayOnPath;
    private Ease easeOnPath;
    private bool turnsOnPath;
    private StartOfShot start;
    private Tween flight;
    private bool isAtFirstPoint;
    [NotCopied] private Action reachFirstPoint;

    /// <summary>Where its nose wants to point, in degrees.</summary>
    protected float zAngle { get; set; }

    /// <summary>Where it goes that follows nobody.</summary>
    private Vector2? goal;

    /// <summary>Units a second.</summary>
    public float speed { get; set; }

    /// <summary>For ways that are only this bullet's.</summary>
    public Spline OwnPath => ownPath ??= new();

    /// <summary>Straight to its destination, without turning.</summary>
    public virtual void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!BeginMove())
            return;
        flight = Tween.Move(Object, destination, Pace.Speed(speed)).Eased(ease).OnComplete(endFlight);
    }

    /// <summary>From point to point, its nose ahead.</summary>
    public void SetUpMoveWithPoints(Ease ease, List<Vector2> points)
    {
        if (points is { Count: > 1 })
        {
            OwnPath.Set(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(points), SplineKind.Linear);
        }
        SetUpMoveWithSpline(ease, points is { Count: > 1 } ? ownPath : null, canRotate: true);
    }

    public void SetUpMoveWithSpline(Ease ease, Spline? path, bool canRotate)
    {
        if (path is not { SegmentCount: > 0 })
        {
            SetUpMove(ease);
            return;
        }
        if (!BeginMove())
            return;
        (this.path, wayOnPath, easeOnPath, turnsOnPath) = (path, 0, ease, canRotate);
    }

    /// <summary>The same curve once more, from the middle of the field.</summary>
    public void ResetAll()
    {
        // One that several share stays as it is.
        if (path == null || path != ownPath)
            return;
        path[0] = Vector2.Zero;
        wayOnPath = 0;
    }

    /// <summary>It goes to a point, may aim there for a while, and only then shoots.</summary>
    public void SetUpMoveToFirstPointAndShot(
        Vector2 firstPoint, float timeDelayToShot, float rangeShot, float gunRotZ, bool orientate, bool isPursue, SceneObject? target,
        Ease typeMoveToFirstPoint, Ease typeToShot)
    {
        if (!isInstalled || state == State.moveToFirstPointAndShot)
            return;
        state = State.moveToFirstPointAndShot;
        targetLocked = target;
        start = new(timeDelayToShot, rangeShot, orientate, isPursue, typeToShot);
        isAtFirstPoint = false;
        Tween.Move(Object, firstPoint, timeMoveToFirstPoint).Eased(typeMoveToFirstPoint).OnComplete(reachFirstPoint ??= () => isAtFirstPoint = true);
    }

    /// <summary>Homing. Without an angle it starts along its nose; without a target it flies straight.</summary>
    public virtual void SetUpFollow(SceneObject? target, float defaultAngle = -1)
    {
        if (!BeginMove())
            return;
        styleMove = StyleMove.follow;
        (targetLocked, goal) = (target, null);
        (timeFollowed, hadTargetAtStart) = (0, target.IsThere());
        zAngle = defaultAngle == -1 ? myCompass.Rotation : defaultAngle;
    }

    /// <summary>Homing on a place, whichever way its nose points at first.</summary>
    public void SetUpFollowPlace(Vector2 place)
    {
        SetUpFollow(null);
        goal = place;
    }

    /// <summary>Along its nose, which keeps turning by some degrees a second; it swings when it turns back time after time.</summary>
    public void SetUpCurl(float degreesPerSecond, float timeToCurlBack = 0)
    {
        SetUpFollow(null);
        curl = degreesPerSecond;
        this.timeToCurlBack = timeToCurlBack;
        curlLeft = timeToCurlBack / 2;
    }

    public void SetupChangeTarget(SceneObject? newTarget)
    {
        if (state == State.move && styleMove == StyleMove.follow)
            targetLocked = newTarget;
    }

    /// <summary>False for one that moves already or is not installed. One without speed would stay for ever: it ends.</summary>
    protected virtual bool BeginMove()
    {
        if (!isInstalled || state == State.move)
            return false;
        state = State.move;
        if (speed > 0)
            return true;
        SelfDestruction();
        return false;
    }

    /// <summary>Along its nose.</summary>
    protected void Advance(float way) => Object.Position += myCompass.Up * way;

    /// <summary>True when it leaves through a side: it heads inwards from now on.</summary>
    protected bool TurnAtSides()
    {
        var up = myCompass.Up;
        float x = Object.Position.X;
        if (MathF.Abs(x) + bodyInfo.sizeOnCamera.X / 2 <= Constant.SizeOfCamera().X / 2 || up.X * x <= 0)
            return false;
        myCompass.Rotation = -myCompass.Rotation;
        return true;
    }

    /// <summary>It has come to its destination.</summary>
    protected virtual void EndFlight() => SelfDestruction();

    /// <summary>In the middle of whatever flight: a share of the speed at which it started.</summary>
    protected void ChangeSpeed(float fullSpeed, float share)
    {
        speed = fullSpeed * share;
        flight.TimeScale = share;
    }

    /// <summary>One frame of its way. Other movements begin here.</summary>
    protected virtual void Fly(float delta)
    {
        if (state == State.moveToFirstPointAndShot && isAtFirstPoint)
            WaitAndShoot(delta);
        else if (state == State.move && styleMove == StyleMove.follow)
            Follow(delta);
        else if (state == State.move && path != null)
            FlyAlongPath(delta);
    }

    private void Follow(float delta)
    {
        if (targetLocked.IsThere())
        {
            timeFollowed += delta;
            if (timeFollowTarget < 0 || !hadTargetAtStart || timeFollowed <= timeFollowTarget)
                zAngle = Angles.Of(targetLocked.PlaceToHit() - Object.Position) - 90;
            else
                zAngle = myCompass.Rotation;
        }
        else
            targetLocked = null;
        if (goal is { } place)
            zAngle = Angles.Of(place - Object.Position) - 90;
        if (timeToCurlBack > 0 && (curlLeft -= delta) <= 0)
            (curl, curlLeft) = (-curl, curlLeft + timeToCurlBack);
        zAngle += curl * delta;
        if (acceleration != 0)
            speed = MathF.Max(speed + acceleration * delta, SlowestFlight);
        Turn(zAngle, curl != 0 || rotSpeed == TurnsAtOnce ? float.PositiveInfinity : rotSpeed * delta);
        Object.Position += myCompass.Up * (speed * delta);
    }

    private void FlyAlongPath(float delta)
    {
        float length = path!.Length;
        wayOnPath += speed * delta;
        if (wayOnPath >= length || speed <= 0)
        {
            Object.Position = path.AtDistance(length);
            EndFlight();
            return;
        }
        float way = easeOnPath.At(wayOnPath / length) * length;
        Object.Position = path.AtDistance(way);
        if (turnsOnPath)
            Object.Rotation = Angles.Of(path.DirectionAtDistance(way)) - 90;
    }

    private void WaitAndShoot(float delta)
    {
        if (start.Delay > 0)
        {
            if (start.Aims)
                Turn(Angles.Of((targetLocked.IsThere() ? targetLocked.PlaceToHit() : destination) - Object.Position) - 90, AimingSpeed * delta);
            start = start with { Delay = start.Delay - delta };
            if (start.Delay > 0)
                return;
        }
        if (start.Follows)
        {
            if (!targetLocked.IsThere() && findTargetController != null)
                targetLocked = findTargetController.FindTarget()!;
            SetUpFollow(targetLocked);
            return;
        }
        destination = Object.Position + myCompass.Up * start.Range;
        SetUpMove(start.Ease);
    }

    protected void Turn(float toward, float most)
    {
        float way = Angles.Difference(myCompass.Rotation, toward);
        myCompass.Rotation = MathF.Abs(way) <= most ? toward : myCompass.Rotation + MathF.CopySign(most, way);
    }

    private readonly record struct StartOfShot(float Delay, float Range, bool Aims, bool Follows, Ease Ease);
}
