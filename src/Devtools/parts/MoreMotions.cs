using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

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

/// <summary>Reports foes that stay inside its collider, ten times a second at most.</summary>
public sealed class ColliderCheckToProtectMountController : Component
{
    private const float Pause = 0.1f;

    public Action? callbackProtect;

    private double last;

    protected override void OnCreated() => last = Time.Now;

    protected override void OnContactStay(Collider other)
    {
        if (Time.Now - last < Pause || other.Object.Tag != Constant.tagEnemy)
            return;
        last = Time.Now;
        callbackProtect?.Invoke();
    }
}

/// <summary>Two emitters that run along drawn ways, one after the other, each time it appears.</summary>
public sealed class TrailSlashController : Component
{
    public WaypointPath? spline1, spline2;
    public ParticleEmitter particleSystem1, particleSystem2;

    /// <summary>Of the way, a second.</summary>
    public float speed = 2;

    /// <summary>Seconds until the second one sets out.</summary>
    public float delayTime = 0.8f;

    /// <summary>Seconds for which an emitter goes on at the end of its way.</summary>
    public float disableDelayTime = 0.1f;

    /// <summary>Who goes further in a step keeps the direction.</summary>
    public float distanceMin = 2;

    private RoutineSlot first, second;

    protected override void OnEnabled()
    {
        first.Restart(this, Slash(particleSystem1, particleSystem2, spline1));
        second.Restart(this, SlashLater());
    }

    private IEnumerator SlashLater()
    {
        yield return Wait.Seconds(delayTime);
        yield return Slash(particleSystem2, particleSystem1, spline2);
    }

    private IEnumerator Slash(ParticleEmitter emitter, ParticleEmitter other, WaypointPath? way)
    {
        other.Object.Active = false;
        emitter.Object.Active = true;
        var line = new Spline(SplineKind.CatmullRom, way?.Points ?? []);
        var last = emitter.Object.LocalPosition = line.At(0);
        emitter.Play();
        for (float share = 0; share <= 1; share += speed * Time.PhysicsStep)
        {
            var place = line.At(share);
            emitter.Object.LocalPosition = place;
            if (place != last && Vector2.Distance(place, last) < distanceMin)
                emitter.Object.LocalRotation = Angles.Of(place - last) - 90;
            last = place;
            yield return Wait.PhysicsStep;
        }
        yield return Wait.Seconds(disableDelayTime);
        emitter.Stop();
    }
}

/// <summary>A shot that bursts when an enemy's shot touches it.</summary>
public sealed class BulletHitByBulletController : BulletController
{
    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Tag != Constant.tagBulletOfEnemy)
            return;
        Explode();
        bulletInfo.callbackSelfDestruction?.Invoke();
    }
}
