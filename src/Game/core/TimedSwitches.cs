using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Deactivates its object some game seconds after its first frame.</summary>
public sealed class AutoDisable : Component
{
    public float time = 1;

    protected override void OnStarted() => this.Invoke(() => Object.Active = false, time);
}

/// <summary>Its collider works for some seconds after each activation.</summary>
public sealed class AutoDisableCollider : Component
{
    public Collider mainCollider;
    public float timeToDisableCollider = 0.3f;

    protected override void OnEnabled() => StartRoutine(Run());

    private IEnumerator Run()
    {
        mainCollider.Enabled = true;
        yield return PhysicsSteps.For(timeToDisableCollider);
        mainCollider.Enabled = false;
    }
}

/// <summary>Its collider begins to work some seconds after each activation, for half a second.</summary>
public sealed class AutoEnableCollider : Component
{
    private const float liveTime = 0.5f;

    public Collider mainCollider;
    public float timeToEnableCollider = 0.3f;

    protected override void OnEnabled() => StartRoutine(Run());

    private IEnumerator Run()
    {
        mainCollider.Enabled = false;
        yield return PhysicsSteps.For(timeToEnableCollider);
        mainCollider.Enabled = true;
        yield return Wait.Seconds(liveTime);
        mainCollider.Enabled = false;
    }
}

internal static class PhysicsSteps
{
    /// <summary>Counts whole steps, so that contacts and switches agree.</summary>
    public static IEnumerator For(float seconds)
    {
        for (float count = 0; count < seconds; count += Time.PhysicsStep)
            yield return Wait.PhysicsStep;
    }
}
