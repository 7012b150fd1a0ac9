using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Whoever fights on a boss's side: the boss, his helpers, his other bodies. Here are the steps that all their deeds are made
/// of. They run at the fighter's own pace: slow effects lengthen them, its level and its rage shorten them.
/// </summary>
public abstract class BossFighter : IEnemyController
{
    /// <summary>Its own seconds. After that a clip that never strikes holds nothing up.</summary>
    private const float Patience = 6;

    /// <summary>Seconds. The longest volley of a beginner's boss takes eight.</summary>
    private const float PatienceWithGuns = 10;

    private const float LeastStep = 0.25f;

    public FindTargetController findTargetController;

    private readonly List<Routine> beside = [];
    private bool hasStruck;
    private string awaited = "";

    /// <summary>Whom all its deeds are meant for: the nearest decoy, else the ship in play.</summary>
    public SceneObject? transformPlayer => findTargetController.FindTarget();

    /// <summary>Where it flew when it last bounced.</summary>
    public Vector2 Heading { get; private set; }

    /// <summary>Of the skill that touches it at this moment: the boss's shots become coins.</summary>
    protected CauldronBurstController? Alchemy { get; private set; }

    /// <summary>Seconds of this frame in which it moves.</summary>
    internal float MoveDelta => Time.Delta * pace * moveSpeedMultiplierThisLevel;

    protected override void OnCreated()
    {
        base.OnCreated();
        findTargetController ??= Object.GetOrAdd<FindTargetController>();
    }

    public IEnumerator WaitForSeconds(float duration)
    {
        for (float left = duration; left > 0; left -= OwnDelta)
            yield return null;
    }

    /// <summary>Eased, in a given time. A height bends the way up, or down when it is negative.</summary>
    public IEnumerator MoveTo(Vector2 place, float duration, float height = 0)
    {
        var from = Object.Position;
        for (float way = 0; way < 1;)
        {
            way = MathF.Min(way + MoveDelta / MathF.Max(duration, 0.01f), 1);
            Object.Position = Vector2.Lerp(from, place, Ease.Smooth.At(way)) + new Vector2(0, height * MathF.Sin(way * MathF.PI));
            yield return null;
        }
    }

    /// <summary>Straight there, in units a second.</summary>
    public IEnumerator MoveAtSpeed(Vector2 place, float speed)
    {
        while (Object.Position != place)
        {
            var way = place - Object.Position;
            float step = speed * MoveDelta;
            Object.Position = way.Length() <= step ? place : Object.Position + Vector2.Normalize(way) * step;
            yield return null;
        }
    }

    /// <summary>From place to place in a room, always across its middle, until somebody ends it.</summary>
    public IEnumerator Drift(Vector2 min, Vector2 max, float speed)
    {
        for (; ; )
        {
            yield return MoveAtSpeed(NextPlace(min, max), speed);
            yield return null;
        }
    }

    /// <summary>Off in a direction, and back from the edges of a room, for some seconds. Whoever is faster has less time: the way is the same.</summary>
    public IEnumerator Bounce(Vector2 direction, float speed, float duration, Vector2 min, Vector2 max)
    {
        for (float left = duration; left > 0; left -= MoveDelta)
        {
            var next = Object.Position + direction * speed * MoveDelta;
            if (next.X < min.X && direction.X < 0 || next.X > max.X && direction.X > 0)
                direction.X = -direction.X;
            if (next.Y < min.Y && direction.Y < 0 || next.Y > max.Y && direction.Y > 0)
                direction.Y = -direction.Y;
            Object.Position = next;
            Heading = direction;
            yield return null;
        }
    }

    /// <summary>The whole body, to an angle of its own; more than half a turn goes the long way.</summary>
    public IEnumerator TurnTo(float degrees, float duration)
    {
        float from = Object.Rotation;
        for (float way = 0; way < 1;)
        {
            way = MathF.Min(way + MoveDelta / MathF.Max(duration, 0.01f), 1);
            Object.Rotation = float.Lerp(from, degrees, Ease.Smooth.At(way));
            yield return null;
        }
    }

    /// <summary>Plays the clip of an attack up to the moment when it strikes. A shape without that clip strikes at once.</summary>
    public IEnumerator Act(string trigger)
    {
        hasStruck = myAnimator?.HasState(trigger) != true;
        if (hasStruck)
            yield break;
        awaited = trigger;
        Clips.Trigger(trigger);
        for (float left = Patience; !hasStruck && left > 0; left -= OwnDelta)
            yield return null;
    }

    /// <summary>
    /// Called by clips. The end of a clip calls it too, so that one cut short holds nobody up; the end of the clip before is no
    /// strike of the next one.
    /// </summary>
    public void Strike() => hasStruck |= Clips.Coming != awaited;

    /// <summary>Leaves the last pose of a clip that holds it.</summary>
    public void Relax()
    {
        if (myAnimator.Alive() && myAnimator.Clips.GetValueOrDefault(myAnimator.State) is { Hold: true })
            myAnimator.Trigger("Idle");
    }

    /// <summary>Lets guns go off and waits until they are done.</summary>
    public IEnumerator Fire(List<IGunController> guns)
    {
        foreach (var gun in guns)
            gun.SetUpShot();
        yield return WaitForGuns(guns);
        Relax();
    }

    /// <summary>Those that go on and on are stopped. However hasty a boss is, their volleys take as long as ever.</summary>
    public IEnumerator WaitForGuns(List<IGunController> guns)
    {
        float left = PatienceWithGuns;
        for (; left > 0 && guns.Exists(static gun => gun.currentState == IGunController.State.shot && gun.Object.ActiveInScene); left -= Time.Delta * pace)
            yield return null;
        if (left > 0)
            yield break;
        foreach (var gun in guns)
            gun.SetUpStopShot();
    }

    /// <summary>At the same time as what follows. It ends with the deed of which it is a part.</summary>
    public Routine Beside(IEnumerator steps)
    {
        var routine = StartRoutine(steps);
        beside.Add(routine);
        return routine;
    }

    /// <summary>Somewhere in the half of a room where it is not.</summary>
    public Vector2 NextPlace(Vector2 min, Vector2 max)
    {
        var middle = (min + max) / 2;
        var at = Object.Position;
        // From the middle to either side, or everybody would know where he goes.
        bool goesLeft = at.X > middle.X || at.X == middle.X && World.Random.Chance(0.5f);
        return new(
            goesLeft ? World.Random.Range(min.X, middle.X - LeastStep) : World.Random.Range(middle.X + LeastStep, max.X),
            at.Y > middle.Y ? World.Random.Range(min.Y, middle.Y) : World.Random.Range(middle.Y, max.Y));
    }

    /// <summary>As near to the ship's column as the room allows, or so far beside that.</summary>
    public Vector2 PlaceAboveShip(Vector2 min, Vector2 max, float beside = 0) =>
        new(Math.Clamp(transformPlayer?.Position.X ?? 0, min.X, max.X) + beside, World.Random.Range(min.Y, max.Y));

    /// <summary>Straight down without a ship.</summary>
    public Vector2 DirectionToShip(Vector2 from)
    {
        var way = (transformPlayer?.Position ?? from - Vector2.UnitY) - from;
        return way.LengthSquared() < 1e-4f ? -Vector2.UnitY : Vector2.Normalize(way);
    }

    /// <summary>A rage comes, changes or goes.</summary>
    internal void Hasten(Fury change)
    {
        moveSpeedMultiplierThisLevel *= change.Move;
        attackSpeedMulplierThisLevel *= change.Attack;
        bulletSpeedMultiplierThisLevel *= change.Bullet;
        PaceChanged();
    }

    internal void Blink(Color color) => Tint(color);

    /// <summary>No boss stands still, whichever of his bodies is hit.</summary>
    public override void SetUpFreeze(float time, bool hasStunnedEffect)
    {
        if (!IsOfBoss)
            base.SetUpFreeze(time, hasStunnedEffect);
    }

    protected override void OnEventTriggerEnter2D(Collider other)
    {
        Alchemy = other.Owner<CauldronBurstController>();
        base.OnEventTriggerEnter2D(other);
        Alchemy = null;
    }

    protected void EndBeside()
    {
        foreach (var routine in beside)
            routine.Stop();
        beside.Clear();
    }
}

/// <summary>How many times as fast a fighter moves, attacks, and sends its shots.</summary>
internal readonly record struct Fury(float Move, float Attack, float Bullet)
{
    public static readonly Fury None = new(1, 1, 1);

    public Fury Since(Fury former) => new(Move / former.Move, Attack / former.Attack, Bullet / former.Bullet);
}
