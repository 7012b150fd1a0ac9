using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>An effect that points where something else points.</summary>
public sealed class ParticleDirectionSync : Component
{
    /// <summary>Degrees, added to the other's angle.</summary>
    public float deltaAngle;

    public SceneObject? targetTransform;

    public void StartChangeDirection() => Object.Rotation = targetTransform!.Rotation + deltaAngle;

    protected override void OnAfterFrame()
    {
        if (targetTransform.Alive())
            StartChangeDirection();
    }
}

/// <summary>The particles of the emitter beside it are turned as something else is: each keeps the angle with which it came.</summary>
public sealed class ParticleRotationSync : Component
{
    /// <summary>Once for each round of the emitter; otherwise in each frame.</summary>
    public bool isSingle;

    /// <summary>Degrees, added to the other's angle.</summary>
    public float deltaAngle;

    public SceneObject? targetTransform;
    public ParticleEmitter? particleSystem;

    private float timeLeft;

    protected override void OnEnabled() => timeLeft = 0;

    protected override void OnAfterFrame()
    {
        if (!targetTransform.Alive() || particleSystem == null || isSingle && (timeLeft -= Time.Delta) > 0)
            return;
        particleSystem.Rotation = targetTransform.Rotation + deltaAngle;
        timeLeft = particleSystem.Duration;
    }
}
