using System.Collections;
using System.Numerics;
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

/// <summary>A warning line with short pieces of fixed length at its ends.</summary>
public sealed class LineRenderer_Controller : Component
{
    public Line lineRenderer;
    public float cornerSize;

    public void StartChangePosition(Vector2 fromNewPosition, Vector2 toNewPosition)
    {
        var way = toNewPosition - fromNewPosition;
        float length = way.Length();
        var corner = length > 2 * cornerSize ? way / length * cornerSize : way * 0.49f;
        lineRenderer.Points.Clear();
        lineRenderer.Points.AddRange([fromNewPosition, fromNewPosition + corner, toNewPosition - corner, toNewPosition]);
    }
}

/// <summary>A panel that goes away with an animation; the clip's last event calls <see cref="hide"/>.</summary>
public sealed class HideSelf : Component
{
    public Animator hideSelfAnim;

    public void onHide() => hideSelfAnim.Play("Box_Hide");

    public void hide() => Object.Active = false;
}

/// <summary>Keeps a countdown's room from shrinking with its digits.</summary>
public sealed class UITimerFitter : Component
{
    protected override void OnAfterFrame()
    {
        var element = Object.GetOrAdd<LayoutElement>();
        element.MinWidth = MathF.Max(element.MinWidth, Object.Frame.Width);
    }
}
