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
