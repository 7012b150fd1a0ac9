using System.Numerics;
using System.Runtime.InteropServices;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What carries the gun of a ship's skill and flies by itself. It hangs on the ship, so that it comes and goes with it, but
/// keeps a place of its own in the battle.
/// </summary>
public abstract class Companion : Component
{
    private Vector2 home;
    private Vector2 place;

    protected IGunController? Gun { get; private set; }

    protected Vector2 Home => Ship!.ToWorld(home);

    protected SceneObject? Ship => Object.Parent;

    protected abstract Vector2 Move(Vector2 place);

    /// <summary>The ship fires. When the battle is over it flies home, or it would stay behind.</summary>
    protected bool IsAtWork => Gun!.currentState == IGunController.State.shot && GamePlayManager.instance is not { IsEnding: true };

    protected override void OnStarted()
    {
        Gun = Object.GetInChildren<IGunController>(includeInactive: true);
        home = Object.LocalPosition;
        place = Home;
    }

    protected override void OnAfterFrame()
    {
        // It comes into view and falls with its ship. One that has won it follows out of view.
        if (Constant.IsOutOfSceneGamePlay(Home) && (GamePlayManager.instance is not { IsEnding: true } || Constant.IsOutOfSceneGamePlay(place)))
            place = Home;
        else if (Time.Delta > 0)
            place = Move(place);
        Object.Position = place;
    }

    /// <summary>Never beyond the goal.</summary>
    protected static Vector2 Towards(Vector2 from, Vector2 to, float speed)
    {
        var way = to - from;
        float step = speed * Time.Delta;
        return way.Length() <= step ? to : from + way * (step / way.Length());
    }
}

/// <summary>Flies along the way that the ship has flown, some points behind it.</summary>
public class TailCompanion : Companion
{
    public float deltaMove = 0.1f;
    public int distanceToTarget = 10;
    public float speed = 9;

    private readonly FlownWay way = new();

    protected override Vector2 Move(Vector2 place)
    {
        if (IsAtWork)
            way.GoOn(Ship!.Position, deltaMove, distanceToTarget);
        else
            way.Begin(Home);
        return Towards(place, way.Oldest ?? Home, speed);
    }
}

/// <summary>Keeps to the ship, a little late.</summary>
public class LateCompanion : Companion
{
    /// <summary>Seconds.</summary>
    public float delay = 0.1f;

    protected override Vector2 Move(Vector2 place) => Vector2.Lerp(place, Home, 1 - MathF.Exp(-2 * Time.Delta / delay));
}

/// <summary>Circles an enemy, bites each time it swims through him, and comes back when there is nobody.</summary>
public class HunterCompanion : Companion
{
    /// <summary>Of a round; it swims fastest where it bites.</summary>
    private const float Eagerness = 0.7f;

    public float speed = 9;

    /// <summary>A closed way around its victim, who is at its beginning and half-way.</summary>
    public List<Vector2> points = [new(0, 0), new(0.8f, 0.8f), new(1.6f, 0), new(0.8f, -0.8f), new(0, 0), new(-0.8f, 0.8f), new(-1.6f, 0), new(-0.8f, -0.8f)];

    /// <summary>The other way round.</summary>
    public bool isReversed;

    [NotCopied] private Spline way;

    /// <summary>Of the way from one bite to the next, 1 when it is due.</summary>
    private float passed = 1;

    private bool isSecondHalf;

    protected override void OnStarted()
    {
        base.OnStarted();
        way = new();
        way.Set(CollectionsMarshal.AsSpan(points), SplineKind.CatmullRom, closed: true);
        Jaws!.waitsForHost = true;
    }

    private SlashLauncher? Jaws => (SlashLauncher?)Gun;

    protected override Vector2 Move(Vector2 place)
    {
        var jaws = Jaws;
        passed = MathF.Min(passed + Time.Delta * jaws!.attackSpeedMultiplier / jaws.timeDelayToShot, 1);
        var target = IsAtWork && jaws.findTargetController?.targetLocked is { } found && found.IsThere() ? found : null;
        var goal = target == null ? Home : target.PlaceToHit() + PlaceOnWay();
        var next = Towards(place, goal, speed);
        if (target != null && next == goal && passed >= 1 && CheckLogicGamePlay.CanAttack(jaws))
        {
            (passed, isSecondHalf) = (0, !isSecondHalf);
            jaws.Strike(target);
        }
        Object.Rotation = Angles.Towards(Object.Rotation, target == null || next == place ? 0 : Angles.Of(next - place) - 90, 720 * Time.Delta);
        return next;
    }

    private Vector2 PlaceOnWay()
    {
        float share = passed + Eagerness * MathF.Sin(passed * MathF.Tau) / MathF.Tau;
        float length = (isSecondHalf ? 1 + share : share) * way.Length / 2;
        return way.AtDistance(isReversed ? way.Length - length : length);
    }
}

/// <summary>Leaps out at the nearest enemy, roams the view for some seconds, and rests beside the ship. It only hurts while it leaps.</summary>
public class BouncingCompanion : Companion
{
    private const float Margin = 0.4f;
    private const float TimeToGrow = 0.15f;

    private enum State
    {
        idle,
        fly,
        goBack,
    }

    public float speed = 7;
    public float flyTime = 6;
    public float waitTime = 3;

    /// <summary>Percent by which it grows while it leaps.</summary>
    public float scalePercentOffset = 30;

    /// <summary>Shown while it leaps.</summary>
    public SceneObject aura;

    /// <summary>Drawn up to this at each edge and added to its course along it: it can turn steeply.</summary>
    public float randomRange = 10;

    private State state;
    private Vector2 course;

    /// <summary>Seconds of this leap or rest. It begins well rested.</summary>
    private float age = float.PositiveInfinity;

    protected override Vector2 Move(Vector2 place)
    {
        age += Time.Delta;
        if (state == State.idle && IsAtWork && age > waitTime)
            Leap(place);
        else if (state == State.fly && (!IsAtWork || age > flyTime))
            Change(State.goBack);
        // It may have been armed anew.
        if (Gun is GunOrbitController body)
            body.IsHurting = state == State.fly;
        var next = state switch
        {
            State.fly => place + Vector2.Normalize(course) * speed * Time.Delta,
            State.goBack => Towards(place, Home, speed),
            _ => Home,
        };
        if (state == State.fly)
            TurnAtEdges(next);
        else if (state == State.goBack && next == Home)
            Change(State.idle);
        Object.Rotation = Angles.Towards(Object.Rotation, state == State.idle || next == place ? 0 : Angles.Of(next - place) - 90, 900 * Time.Delta);
        return next;
    }

    private void Leap(Vector2 place)
    {
        var way = FindTargetController.FindEnemyInArea(place, float.PositiveInfinity) is { } enemy ? enemy.PlaceToHit() - place : Vector2.One;
        course = Vector2.Normalize(way + new Vector2(0, 0.001f));
        Change(State.fly);
    }

    private void Change(State next)
    {
        (state, age) = (next, 0);
        aura.Active = state == State.fly;
        Tween.Scale(Object, state == State.fly ? 1 + scalePercentOffset / 100 : 1, TimeToGrow);
    }

    private void TurnAtEdges(Vector2 place)
    {
        var edge = Constant.SizeOfCamera() / 2 - new Vector2(Margin);
        bool isBeside = MathF.Abs(place.X) > edge.X && place.X * course.X > 0;
        bool isAbove = MathF.Abs(place.Y) > edge.Y && place.Y * course.Y > 0;
        if (!isBeside && !isAbove)
            return;
        GamePlayManager.instance?.shakeController?.SetUpShakeWorldPoint(0.05f, 0.1f);
        if (isBeside)
            course = new(-course.X, course.Y + World.Random.Range(-randomRange, randomRange));
        if (isAbove)
            course = new(course.X + World.Random.Range(-randomRange, randomRange), -course.Y);
    }
}
