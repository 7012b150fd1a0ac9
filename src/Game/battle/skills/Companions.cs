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

    protected IGunController Gun { get; private set; }

    protected Vector2 Home => Ship.ToWorld(home);

    protected SceneObject Ship => Object.Parent;

    protected abstract Vector2 Move(Vector2 place);

    /// <summary>The ship fires or has fallen.</summary>
    protected bool IsAtWork => Gun.currentState == IGunController.State.shot;

    protected override void OnStarted()
    {
        Gun = Object.GetInChildren<IGunController>(includeInactive: true);
        home = Object.LocalPosition;
        place = Home;
    }

    protected override void OnAfterFrame()
    {
        if (Time.Delta > 0)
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

    private readonly Queue<Vector2> paths = [];
    private Vector2 last;

    protected override Vector2 Move(Vector2 place)
    {
        if (!IsAtWork)
        {
            paths.Clear();
            last = Home;
        }
        else if (Vector2.Distance(Ship.Position, last) >= deltaMove)
        {
            paths.Enqueue(last);
            last = Ship.Position;
            if (paths.Count > distanceToTarget)
                paths.Dequeue();
        }
        return Towards(place, paths.TryPeek(out var oldest) ? oldest : Home, speed);
    }
}

/// <summary>Swims to and fro through the nearest enemy, where its gun bites, and comes back when there is nobody.</summary>
public class HunterCompanion : Companion
{
    public float speed = 9;

    /// <summary>A closed way around its victim.</summary>
    public List<Vector2> points = [new(0, 0), new(0.5f, 0.45f), new(0.85f, 0), new(0.5f, -0.45f), new(0, 0), new(-0.5f, 0.45f), new(-0.85f, 0), new(-0.5f, -0.45f)];

    /// <summary>The other way round.</summary>
    public bool isReversed;

    [NotCopied] private Spline way;
    private float passed;

    protected override void OnStarted()
    {
        base.OnStarted();
        way = new();
        way.Set(CollectionsMarshal.AsSpan(points), SplineKind.CatmullRom, closed: true);
    }

    protected override Vector2 Move(Vector2 place)
    {
        var target = IsAtWork ? FindTargetController.FindEnemyInArea(place, float.PositiveInfinity) : null;
        var goal = target == null ? Home : target.Position + way.AtDistance(isReversed ? way.Length - passed : passed);
        var next = Towards(place, goal, speed);
        if (next == goal && target != null)
            passed = (passed + speed * Time.Delta) % way.Length;
        Object.Rotation = Angles.Towards(Object.Rotation, target == null || next == place ? 0 : Angles.Of(next - place) - 90, 720 * Time.Delta);
        return next;
    }
}

/// <summary>Leaps out, roams the view for some seconds, and rests beside the ship.</summary>
public class BouncingCompanion : Companion
{
    private const float Margin = 0.4f;

    public float speed = 7;
    public float flyTime = 6;
    public float waitTime = 3;

    /// <summary>Degrees to both sides by which it leaves an edge otherwise than it came.</summary>
    public float randomRange = 35;

    private Vector2 course;
    private float age;

    protected override Vector2 Move(Vector2 place)
    {
        if (!IsAtWork)
        {
            age = 0;
            Object.Rotation = 0;
            return Home;
        }
        if (age == 0)
            course = Vector2.Normalize((FindTargetController.FindEnemyInArea(place, float.PositiveInfinity)?.Position ?? place + Vector2.One) - place + new Vector2(0, 0.001f));
        age += Time.Delta;
        if (age > flyTime + waitTime)
            age = 0;
        bool isResting = age > flyTime;
        Object.Rotation = Angles.Towards(Object.Rotation, isResting ? 0 : Angles.Of(course) - 90, 900 * Time.Delta);
        if (isResting)
            return Towards(place, Home, speed * 2);
        TurnAtEdges(place);
        return place + course * speed * Time.Delta;
    }

    private void TurnAtEdges(Vector2 place)
    {
        var edge = Constant.SizeOfCamera() / 2 - new Vector2(Margin);
        bool isBeside = MathF.Abs(place.X) > edge.X && place.X * course.X > 0;
        bool isAbove = MathF.Abs(place.Y) > edge.Y && place.Y * course.Y > 0;
        if (!isBeside && !isAbove)
            return;
        var inwards = course * new Vector2(isBeside ? -1 : 1, isAbove ? -1 : 1);
        var turned = Angles.Rotate(inwards, World.Random.Range(-randomRange, randomRange));
        // A turn must not lead out again.
        course = new(isBeside ? MathF.CopySign(turned.X, inwards.X) : turned.X, isAbove ? MathF.CopySign(turned.Y, inwards.Y) : turned.Y);
    }
}
