using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The common monster: it flies the ways of a <see cref="MonsterRoute"/>. Pushed away, it comes back to where it left its
/// way and goes on.
/// </summary>
public class MonsterWithCustomPathController : IMonsterController
{
    private const float LeastSpeed = 0.1f;
    private const float FarBehindTheShip = 12;

    /// <summary>A tenth of the way to its place in a dance in each sixtieth of a second.</summary>
    private const float HasteToPlace = 6.3f;

    /// <summary>Seconds in which it turns its lower side to whom it rushes at.</summary>
    private const float TimeToTurn = 0.3f;

    public PathMover splineMove;

    private static readonly MonsterRoute none = new();

    /// <summary>For straight ways and for those that are bent toward the ship.</summary>
    private WaypointPath ownPath;

    [NotCopied] private Action endOfWay;

    /// <summary>What follows the present way.</summary>
    [NotCopied] private Action<MonsterWithCustomPathController> atEndOfWay;

    private MonsterRoute route = none;
    private Vector2 home;
    private float originalSpeed;
    private bool alwaysLooksAlong;
    private float currentSpeed;
    private int leg;
    private float timeToNextLeg;
    private bool isWaitingForLeg;
    private bool isWaitingForGroup;
    private bool isFollowing;
    private Vector2? pausePoint;
    private bool isComingBack;

    /// <summary>Where it rushed to; it also leaves that way.</summary>
    private Vector2? farPoint;

    /// <summary>Units a second at this level, or seconds for a path.</summary>
    public float CurrentSpeed => currentSpeed;

    private TweenHelper? Sway => Membership.WaveExtraData?.IdleTween;

    public override void SetRoute(MonsterRoute route) => this.route = route ?? none;

    public override void Install(int hpLevel, int atkLevel, int index)
    {
        if (isInstalled)
            return;
        triggerImmortalWhenIntro = route.immortalWhenIntro;
        home = Object.Position;
        base.Install(hpLevel, atkLevel, index);
        float speed = route.overideMonsterSpeed > LeastSpeed ? route.overideMonsterSpeed : originalSpeed;
        currentSpeed = route.useMoveTime ? speed / moveSpeedMultiplierThisLevel : speed * moveSpeedMultiplierThisLevel;
        splineMove.Kind = route.pathType;
        splineMove.IsRelative = route.isRelativeMove;
    }

    public override void Run()
    {
        base.Run();
        StartMoveIntro();
    }

    public void StartMoveIntro()
    {
        if (route.introPath.Alive())
        {
            if (triggerImmortalWhenIntro)
                canBeDamaged = false;
            Fly(route.introPath, static monster => monster.FlyToEndPosition());
        }
        else
            OnIntroPathFinished();
    }

    public override void Retreat()
    {
        if (!CanRetreat())
            return;
        Sway?.StopTween();
        StopMoving();
        base.Retreat();
        if (IsOnWay && !splineMove.IsMoving)
            FlyOut();
    }

    public override void ResetData()
    {
        StopMoving();
        base.ResetData();
        route = none;
        farPoint = null;
        Object.LocalRotation = 0;
        splineMove.TimeScale = 1;
    }

    protected override void LeaveWay()
    {
        // Taken again while it comes back, it still returns to where it left its way.
        if (!isComingBack && (splineMove.IsMoving || Sway is { IsPlaying: true }))
            pausePoint = Object.Position;
        isComingBack = false;
        TakePace();
    }

    protected override void ReturnToWay()
    {
        isComingBack = pausePoint != null;
        // Those beside it may have begun to sway while somebody held it.
        if (state == State.retreat)
            Sway?.StopTween();
        TakePace();
        // Who leaves on no path of his wave's goes on from where he is: shots that push hold nobody at the edge of the view.
        if (state == State.retreat && !(splineMove.IsMoving && route.retreatPath.Alive()))
            FlyOut();
    }

    protected override void PaceChanged()
    {
        base.PaceChanged();
        TakePace();
    }

    protected override void BeganToDie()
    {
        base.BeganToDie();
        StopMoving();
    }

    /// <summary>At its place, or where it starts when no intro path leads there.</summary>
    protected void OnIntroPathFinished()
    {
        if (triggerImmortalWhenIntro)
        {
            triggerImmortalWhenIntro = false;
            BeginEntryImmortality(route.extraImmortalAfterIntro);
        }
        Membership.OnReachedEndPosMovePath?.Invoke(this);
        Arrived();
        if (route.FollowEndPositionWhenFinishedIntro)
            isFollowing = route.endPosition.Alive();
        else if (route.movePath.Alive())
            Fly(route.movePath, static monster => monster.OnMovePathFinished());
        else if (route.idlePath.Alive())
            isWaitingForGroup = true;
        else if (route.movePaths.Count > 0)
            FlyLeg(0);
    }

    /// <summary>The end of a move path or of the last leg.</summary>
    protected void OnMoveCompleted()
    {
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        splineMove ??= Object.GetOrAdd<PathMover>();
        endOfWay = () => atEndOfWay(this);
        originalSpeed = splineMove.Speed;
        alwaysLooksAlong = splineMove.LooksAlong;
        ownPath = new SceneObject("OwnPath", Object).Add<WaypointPath>();
        // One place is what it mostly holds.
        SetLengthOfOwnPath(1);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsFighting || !IsOnWay)
            return;
        if (isComingBack)
            ComeBack();
        else if (isFollowing && route.endPosition.Alive())
            Object.Position = Vector2.Lerp(Object.Position, route.endPosition.Position, 1 - MathF.Exp(-HasteToPlace * Time.Delta * pace));
        else if (isWaitingForGroup && (!Membership.syncReachEndPosIntroPath || Membership.startMoveIdlePath))
            MoveIdlePath(joins: route.introPath.Alive());
        else if (isWaitingForLeg && (timeToNextLeg -= OwnDelta) <= 0)
            FlyLeg(leg);
    }

    private void FlyToEndPosition()
    {
        if (route.endPosition.Alive())
            FlyTo(route.endPosition.Position, static monster => monster.OnIntroPathFinished(), route.speedMultiplierToEndPos);
        else
            OnIntroPathFinished();
    }

    private void OnMovePathFinished()
    {
        EndImmortality();
        if (Membership.WaveExtraData?.DestinationPos is { } destination && destination.Alive())
            FlyTo(destination.Position, static monster => monster.Arrive());
        else if (route.idlePath.Alive())
            Arrive();
        else
            FinishWay();
    }

    private void Arrive()
    {
        Membership.OnReachedDestination?.Invoke(Object);
        OnMoveCompleted();
        if (route.idlePath.Alive())
            MoveIdlePath(joins: true);
    }

    private void FinishWay()
    {
        if (route.destroyMonsterWhenFinished)
            Escape();
        else
            OnMoveCompleted();
    }

    private void MoveIdlePath(bool joins)
    {
        isWaitingForGroup = false;
        Fly(route.idlePath, static monster => monster.EndImmortality(), joins, route.idlePathLoopType);
    }

    private void FlyLeg(int number)
    {
        leg = number;
        isWaitingForLeg = false;
        var way = route.movePaths[number];
        if (!way.path.Alive())
        {
            World.Log.Error($"{this}: leg {number} has no path");
            FinishLeg();
            return;
        }
        LegBegins(number);
        float speed = (way.speed > 0 ? way.speed : originalSpeed) * moveSpeedMultiplierThisLevel;
        if (way.aimToPlayer && way.path.Count > 1 && Battle?.playerManager?.GetMount() is { } ship)
            Fly(Aim(way.path, ship.Position), static monster => monster.FinishLeg(), way.moveToPath, PathLoop.None, speed, usesTime: false);
        else
            Fly(way.path, static monster => monster.FinishLeg(), way.moveToPath, PathLoop.None, speed, usesTime: false);
    }

    private void FinishLeg()
    {
        EndImmortality();
        timeToNextLeg = route.movePaths[leg].delay;
        LegEnded(leg, timeToNextLeg);
        if (++leg == route.movePaths.Count)
        {
            if (!route.loopMovePaths)
            {
                FinishWay();
                return;
            }
            leg = 0;
            timeToNextLeg = route.movePaths[0].delay;
        }
        isWaitingForLeg = true;
    }

    /// <summary>The same way with its end beyond the ship. The original belongs to the whole wave.</summary>
    private WaypointPath Aim(WaypointPath path, Vector2 ship)
    {
        SetLengthOfOwnPath(path.Count);
        for (int i = 0; i < path.Count; i++)
            ownPath.Points[i] = ownPath.Object.ToLocal(path[i]);
        var way = ship - Object.Position;
        if (way != Vector2.Zero)
        {
            farPoint = path[path.Count - 2] + Vector2.Normalize(way) * FarBehindTheShip;
            ownPath.Points[^1] = ownPath.Object.ToLocal(farPoint.Value);
            if (!alwaysLooksAlong)
                Tween.Rotate(Object, Angles.Of(way) + 90, TimeToTurn).Eased(Ease.InOutSine).LinkTo(this);
        }
        return ownPath;
    }

    private void SetLengthOfOwnPath(int count)
    {
        if (ownPath.Points.Length != count)
            ownPath.Points = new Vector2[count];
    }

    private void FlyTo(Vector2 place, Action<MonsterWithCustomPathController> arrived, float speedFactor = 1)
    {
        SetLengthOfOwnPath(1);
        ownPath.Points[0] = ownPath.Object.ToLocal(place);
        Fly(ownPath, arrived, joins: true, PathLoop.None, currentSpeed * speedFactor, route.useMoveTime);
    }

    private void Fly(WaypointPath path, Action<MonsterWithCustomPathController> arrived, bool joins = false, PathLoop loop = PathLoop.None) =>
        Fly(path, arrived, joins, loop, currentSpeed, route.useMoveTime);

    private void Fly(WaypointPath path, Action<MonsterWithCustomPathController> arrived, bool joins, PathLoop loop, float speed, bool usesTime)
    {
        StopMoving();
        if (path.Immortal)
        {
            triggerImmortalAlongPath = true;
            canBeDamaged = false;
        }
        splineMove.LooksAlong = Membership.LookAtTarget || alwaysLooksAlong;
        splineMove.MovesToPath = joins;
        splineMove.Loop = loop;
        splineMove.UsesTime = usesTime;
        splineMove.Speed = speed;
        // The intro ends at the member's place, everything else begins there.
        splineMove.RelativeOffset = path == ownPath ? Vector2.Zero
            : path == route.introPath ? home - path[path.Count - 1]
            : home - (route.movePath.Alive() ? route.movePath : path)[0];
        splineMove.StartMove(path);
        TakePace();
        splineMove.OnEnd(endOfWay);
        atEndOfWay = arrived;
    }

    private void EndImmortality()
    {
        if (!triggerImmortalAlongPath)
            return;
        triggerImmortalAlongPath = false;
        canBeDamaged = true;
    }

    private void ComeBack()
    {
        var way = pausePoint!.Value - Object.Position;
        float step = MathF.Max(originalSpeed, 1) * moveSpeedMultiplierThisLevel * pace * Time.Delta;
        if (way.Length() > step)
        {
            Object.Position += Vector2.Normalize(way) * step;
            return;
        }
        Object.Position = pausePoint.Value;
        pausePoint = null;
        isComingBack = false;
        TakePace();
    }

    /// <summary>Its flight, or its sway at the place where it rests, waits while somebody else has it.</summary>
    private void TakePace()
    {
        float share = IsOnWay && !isComingBack ? pace : 0;
        splineMove.TimeScale = share;
        if (Sway is { } sway)
            sway.TimeScale = share;
    }

    private void FlyOut()
    {
        if (farPoint is { } far)
            FlyTo(far, static monster => monster.Escape());
        else if (route.retreatPath.Alive())
            Fly(route.retreatPath, static monster => monster.Escape(), joins: true);
        else
            FlyTo(new(Object.Position.X, Constant.CameraTopRight().Y + bodyCharInfo.sizeOnCamera.Y + 1), static monster => monster.Escape());
    }

    private void StopMoving()
    {
        splineMove.Stop();
        isWaitingForLeg = isWaitingForGroup = isFollowing = isComingBack = false;
        pausePoint = null;
    }
}
