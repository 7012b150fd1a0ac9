using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Turns at another speed each time it appears.</summary>
public sealed class RandomRotationOnEnable : RotateSelf
{
    // Degrees a second.
    private float minRotation;
    private float maxRotation;

    protected override void OnEnabled() => speed = World.Random.Range(minRotation, maxRotation);
}

/// <summary>Has another size each time it appears.</summary>
public sealed class RandomScaleOnEnable : Component
{
    private Vector2 minScale = Vector2.One;
    private Vector2 maxScale = Vector2.One;

    protected override void OnEnabled() =>
        Object.LocalScale = new(World.Random.Range(minScale.X, maxScale.X), World.Random.Range(minScale.Y, maxScale.Y));
}

/// <summary>Tells where its object is being moved.</summary>
public sealed class DirectionInfo : Component
{
    /// <summary>World units in a physics step; from here on only the side counts.</summary>
    private const float Fast = 0.2f;

    private Vector2 last;

    /// <summary>The last step, -1 to 1 on each axis.</summary>
    public Vector2 direction { get; private set; }

    protected override void OnEnabled() => last = Object.Position;

    protected override void OnPhysicsStep()
    {
        var step = Object.Position - last;
        last = Object.Position;
        direction = new(SideOf(step.X), SideOf(step.Y));
    }

    protected override void OnDisabled() => direction = default;

    private static float SideOf(float step) => MathF.Abs(step) > Fast ? MathF.Sign(step) : step;
}

/// <summary>Turns its object steadily, in step with what moves by physics steps; it can be held.</summary>
public class RotateSelfFixedUpdate : Component
{
    public float speed = -50;
    public bool stopRotate;

    public void StartRotate() => stopRotate = false;

    public void StopRotate() => stopRotate = true;

    protected override void OnPhysicsStep()
    {
        if (!stopRotate)
            Object.LocalRotation += speed * Time.PhysicsStep;
    }

    protected override void OnDisabled() => Object.LocalRotation = 0;
}

/// <summary>Keeps its angle in the world, however its parent turns.</summary>
public sealed class MaintainGlobalRotation : Component
{
    /// <summary>Degrees.</summary>
    private float z;

    protected override void OnAfterFrame() => Object.Rotation = z;
}

/// <summary>Takes an object out of sight for a moment whenever its own object appears.</summary>
public class HideTargetOnEnable : Component
{
    public SceneObject target;
    private RoutineSlot hiding;

    public void Refresh()
    {
        if (target.Alive() && Object.ActiveInScene)
            hiding.Restart(this, Hide());
    }

    protected override void OnEnabled() => Refresh();

    private IEnumerator Hide()
    {
        target.Active = false;
        yield return Wait.Seconds(0.5f);
        target.Active = true;
        var trails = new List<Trail>();
        Object.GetAllInChildren(trails);
        trails.ForEach(static trail => trail.Clear());
    }
}

/// <summary>Turns steadily to and fro between two angles.</summary>
public sealed class RotateZOvertime : Component
{
    /// <summary>The parent's turns do not count.</summary>
    public bool isLocal;

    /// <summary>Lowest and highest angle.</summary>
    public Vector2 range = new(-30, 30);

    /// <summary>Degrees a second.</summary>
    public float speed = 60;

    private float currentSpeed;

    protected override void OnCreated() => currentSpeed = speed;

    protected override void OnFrame()
    {
        float angle = MathF.IEEERemainder(isLocal ? Object.LocalRotation : Object.Rotation, 360);
        angle = Math.Clamp(angle + currentSpeed * Time.Delta, range.X, range.Y);
        // From an end always back, also where the way is shorter than a frame.
        if (angle == range.X || angle == range.Y)
            currentSpeed = MathF.CopySign(currentSpeed, angle == range.X ? 1 : -1);
        if (isLocal)
            Object.LocalRotation = angle;
        else
            Object.Rotation = angle;
    }
}

/// <summary>Grows from one size to another each time it appears.</summary>
public sealed class ScaleOverTime : Component
{
    public Vector2 initScale = new(0.5f);
    public Vector2 maxScale = new(2);

    /// <summary>A second.</summary>
    public float scaleSpeed = 1;

    private bool scalingUp;

    public void ResetScale() => (Object.LocalScale, scalingUp) = (initScale, true);

    protected override void OnEnabled() => ResetScale();

    protected override void OnFrame()
    {
        if (!scalingUp)
            return;
        var left = maxScale - Object.LocalScale;
        float step = scaleSpeed * Time.Delta;
        scalingUp = left.Length() > step;
        Object.LocalScale = scalingUp ? Object.LocalScale + Vector2.Normalize(left) * step : maxScale;
    }
}
