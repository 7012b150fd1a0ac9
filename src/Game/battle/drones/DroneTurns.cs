using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Its guns swing round against its course, like a weathercock.</summary>
public class DroneTurnsWithCourse : DroneTimedGun
{
    private const float LeastMove = 0.1f;

    /// <summary>Degrees a second.</summary>
    public float rotSpeed = 240;

    private Vector2 lastPostition;
    private float wanted;
    private float angle;

    protected override void Started()
    {
        base.Started();
        lastPostition = drone.Object.Position;
        Turn(wanted = 0);
    }

    protected override void Stopped() => Turn(0);

    protected override void OnPhysicsStep()
    {
        if (!IsAtWork)
            return;
        var way = drone.Object.Position - lastPostition;
        if (way.LengthSquared() >= LeastMove * LeastMove)
            (wanted, lastPostition) = (Angles.Of(-way) - 90, drone.Object.Position);
        Turn(Angles.Towards(angle, wanted, rotSpeed * Time.PhysicsStep));
    }

    private void Turn(float degrees)
    {
        angle = degrees;
        gun.Object.LocalRotation = degrees;
        foreach (var own in guns)
            own.Object.LocalRotation = degrees;
    }
}

/// <summary>It circles the ship: its place turns with the holder that it lies on.</summary>
public class DroneOrbits : DroneBehaviour
{
    // Of the body, against the holder, so that its face leads.
    private const float TurnOnLeft = 120;
    private const float TurnOnRight = -90;

    /// <summary>Degrees a second.</summary>
    public float rotSpeed = 100;

    public bool turnsBody;

    private SceneObject? holder;

    protected override void Started()
    {
        holder = drone.objFollow?.Parent;
        if (turnsBody)
            drone.myAnimator?.Play("Attack");
    }

    protected override void Stopped()
    {
        if (holder.Alive())
            holder.LocalRotation = 0;
        holder = null;
        drone.Object.Rotation = 0;
    }

    protected override void OnPhysicsStep()
    {
        if (!IsAtWork || !holder.IsThere())
            return;
        holder!.LocalRotation += rotSpeed * Time.PhysicsStep;
        if (turnsBody)
            drone.Object.Rotation = holder.LocalRotation + (drone.IsLeftPet ? TurnOnLeft : TurnOnRight);
    }
}

/// <summary>Leans into the ship's curves, and its shots with it.</summary>
public class DroneTilts : DroneBehaviour
{
    /// <summary>Units between two steps that count as a move.</summary>
    private const float Threshold = 0.05f;

    private const float DegreesPerSecond = 100;
    private const float DelayBeforeIdle = 0.1f;

    /// <summary>Degrees to either side.</summary>
    public float angleLimit = 25;

    /// <summary>Degrees a second for each unit of a step.</summary>
    public float unitToAngle = 800;

    private Vector2 last;
    private float target;
    private float idle;

    /// <summary>After a fall it leans as far as it can and comes back; before, it keeps the lean that it has.</summary>
    private bool hasFallen;

    protected override void Started()
    {
        (last, target, idle) = (drone.Object.Position, 0, 0);
        drone.Object.Rotation = 0;
    }

    protected override void Stopped()
    {
        hasFallen = drone.isInstalled;
        drone.Object.Rotation = 0;
    }

    protected override void OnPhysicsStep()
    {
        if (!IsAtWork)
            return;
        var step = drone.Object.Position - last;
        last = drone.Object.Position;
        if (hasFallen)
            LeanAndReturn(step);
        else if (MathF.Abs(step.X) > Threshold)
            drone.Object.Rotation = Math.Clamp(Angles.Difference(0, drone.Object.Rotation) - step.X * unitToAngle * Time.PhysicsStep, -angleLimit, angleLimit);
    }

    private void LeanAndReturn(Vector2 step)
    {
        bool movesAside = MathF.Abs(step.X) > Threshold;
        idle = movesAside || MathF.Abs(step.Y) > Threshold ? 0 : idle + Time.PhysicsStep;
        if (movesAside && target == 0)
            target = step.X < 0 ? angleLimit : -angleLimit;
        else if (idle > DelayBeforeIdle)
            target = 0;
        drone.Object.Rotation = Angles.Towards(drone.Object.Rotation, target, DegreesPerSecond * Time.PhysicsStep);
    }
}

/// <summary>On the right of the ship its ring is the mirror image of one on the left: what leaves the ring would miss the field.</summary>
public class DroneMirrorsRing : DroneBehaviour
{
    public override void GunInstalled() => ((GunRingController)gun).isMirrored = drone.host is { } ship && drone.objFollow.Position.X > ship.Object.Position.X;
}

/// <summary>Its head follows the gun from side to side.</summary>
public class DroneTurnsHead : DroneBehaviour
{
    private SceneObject head;
    private float angle;

    public override void GunInstalled()
    {
        head = drone.Object.Find("Figure")!;
        if (gun is GunSpiralController turning)
            turning.OnShotWithRotation = heading => angle = heading;
    }

    protected override void Stopped() => head.LocalRotation = angle = 0;

    protected override void OnAfterFrame()
    {
        if (IsAtWork)
            head.LocalRotation = drone.isSilent ? 0 : angle;
    }
}

/// <summary>Its fan opens while the ship climbs and closes while it sinks, and it spreads itself with it. At first it is open.</summary>
public class DroneFans : DroneBehaviour
{
    private const float ClosingSpeed = 1.5f;
    private const float WidthWhenClosed = 0.65f;
    private const float WidthWhenOpen = 1.2f;

    /// <summary>Units of the whole climb.</summary>
    public float maxDeltaY = 2.05f;

    public float minDegreeOfGun = 1;
    public float maxDegreeOfGun = 40;

    private SceneObject figure;
    private float lastHeight;
    private float deltaY;

    public override void GunInstalled() => figure = drone.Object.Find("Figure")!;

    protected override void Started()
    {
        (lastHeight, deltaY) = (drone.Object.Position.Y, maxDeltaY);
        Open();
    }

    protected override void OnPhysicsStep()
    {
        if (!IsAtWork)
            return;
        float climb = drone.Object.Position.Y - lastHeight;
        lastHeight += climb;
        deltaY = Math.Clamp(deltaY + climb * (climb < 0 ? ClosingSpeed : 1), 0, maxDeltaY);
        Open();
    }

    private void Open()
    {
        float open = deltaY / maxDeltaY;
        ((GunSpreadController)gun).dDegree = float.Lerp(minDegreeOfGun, maxDegreeOfGun, open);
        figure.LocalScale = new(float.Lerp(WidthWhenClosed, WidthWhenOpen, open), 1);
    }
}

/// <summary>Its lightning grows while the ship keeps still and fades while it moves.</summary>
public class DroneGathersInRest : DroneBehaviour
{
    private const float TimeBetweenSteps = 0.1f;

    public float width = 0.4f;

    /// <summary>Share of the whole power that each tenth of a second adds.</summary>
    public float deltaPower = 0.2f;

    /// <summary>Square units for which one step is lost.</summary>
    public float deltaDistanceToChangePower = 0.05f;

    private Vector2 place;
    private float power = 1;
    private float full;
    private float left;

    public override void Armed()
    {
        full = gun.basicDamage;
        Give();
    }

    public override void Left() => power = 1;

    protected override void Started() => (place, left) = (drone.Object.Position, TimeBetweenSteps);

    protected override void OnFrame()
    {
        if (!IsAtWork || (left -= Time.Delta) > 0)
            return;
        left = TimeBetweenSteps;
        int moved = (int)(Vector2.DistanceSquared(place, drone.Object.Position) / deltaDistanceToChangePower);
        if (moved > 0)
            place = drone.Object.Position;
        power = Math.Clamp(power + deltaPower * (moved < 1 ? 1 : -moved), 0, 1);
        Give();
    }

    private void Give()
    {
        gun.basicDamage = full * power;
        if (gun is GunLightningController lightning)
            lightning.widthLightning = MathF.Max(width * power, 0.01f);
    }
}

/// <summary>Draws breath before each turn of its gun.</summary>
public class DroneWindsUp : DroneBehaviour
{
    public float seconds = 0.25f;

    private float left;

    public override void GunInstalled()
    {
        if (gun is not GunNormalController waiting)
            return;
        waiting.waitsForHost = true;
        waiting.callbackShot = () =>
        {
            left = seconds;
            var figure = drone.Object.Find("Figure")!;
            Tween.Scale(figure, 1.25f, seconds * 0.8f).Eased(Ease.OutQuad).OnComplete(() => Tween.Scale(figure, 1, seconds * 0.2f));
        };
    }

    protected override void Stopped() => left = 0;

    protected override void OnFrame()
    {
        if (left > 0 && (left -= Time.Delta) <= 0)
            ((GunNormalController)gun).triggerShot = true;
    }
}
