using System.Numerics;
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

/// <summary>Circles the nearest enemy, where its gun bites, and comes back when there is nobody.</summary>
public class HunterCompanion : Companion
{
    public float speed = 9;
    public float radius = 0.55f;

    /// <summary>Degrees a second around its victim.</summary>
    public float spin = 200;

    protected override Vector2 Move(Vector2 place)
    {
        var target = IsAtWork ? FindTargetController.FindEnemyInArea(place, float.PositiveInfinity) : null;
        var goal = target == null ? Home : target.Position + Angles.Direction((float)Time.Now * spin % 360) * radius;
        var next = Towards(place, goal, speed);
        if (next != place)
            Object.Rotation = Angles.Towards(Object.Rotation, target == null ? 0 : Angles.Of(target.Position - next) - 90, 720 * Time.Delta);
        return next;
    }
}

/// <summary>Leaps out, bounces about the view for some seconds, and rests beside the ship.</summary>
public class BouncingCompanion : Companion
{
    public float speed = 7;
    public float flyTime = 6;
    public float waitTime = 3;

    private Vector2 course;
    private float age;

    protected override Vector2 Move(Vector2 place)
    {
        if (!IsAtWork)
        {
            age = 0;
            return Home;
        }
        if (age == 0)
            course = Vector2.Normalize((FindTargetController.FindEnemyInArea(place, float.PositiveInfinity)?.Position ?? place + Vector2.One) - place + new Vector2(0, 0.001f));
        age += Time.Delta;
        if (age > flyTime + waitTime)
            age = 0;
        if (age > flyTime)
            return Towards(place, Home, speed * 2);
        var edge = Constant.SizeOfCamera() / 2 - new Vector2(0.4f);
        if (MathF.Abs(place.X) > edge.X)
            course.X = -MathF.Sign(place.X) * MathF.Abs(course.X);
        if (MathF.Abs(place.Y) > edge.Y)
            course.Y = -MathF.Sign(place.Y) * MathF.Abs(course.Y);
        return place + course * speed * Time.Delta;
    }
}
