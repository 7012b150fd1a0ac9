using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Stands at a share of the view: (0,0) is its lower left corner, (1,1) the upper right one.</summary>
public sealed class AnchorToWorldPosition : Component
{
    private Vector2 anchor = new(0.5f);

    /// <summary>World units.</summary>
    private Vector2 offset;

    public static Vector2 GetWorldPositionFromAnchor(Vector2 anchor, Vector2 offset = default) =>
        World.Current.Get<View>().Min + anchor * View.Size + offset;

    protected override void OnStarted() => Object.Position = GetWorldPositionFromAnchor(anchor, offset);
}

/// <summary>Stays where another object is.</summary>
public sealed class CloneTransformPosition : Component
{
    private SceneObject targetTransform;

    protected override void OnAfterFrame()
    {
        if (targetTransform.Alive() && Vector2.DistanceSquared(targetTransform.Position, Object.Position) >= 1e-10f)
            Object.Position = targetTransform.Position;
    }
}

/// <summary>Goes half of the way to its target with each frame.</summary>
public sealed class Follow : Component
{
    public SceneObject? target;

    protected override void OnFrame()
    {
        if (target.Alive())
            Object.Position = Vector2.Lerp(Object.Position, target.Position, 0.5f);
    }
}

/// <summary>Stays on its target until that is gone, and looks for one itself if it has none.</summary>
public sealed class FollowController : Component
{
    /// <summary>As soon as it appears.</summary>
    public bool playOnAwake = true;

    public FindTargetController? findTargetController;
    public SceneObject? target;

    private RoutineSlot actionFollow;

    public bool IsFollowing => actionFollow.IsRunning;

    public void SetUpFollow()
    {
        if (IsFollowing)
            return;
        target ??= findTargetController?.FindTarget();
        actionFollow.Restart(this, StayOnTarget());
    }

    public void StopFollow() => actionFollow.Stop();

    protected override void OnEnabled()
    {
        if (playOnAwake)
            SetUpFollow();
    }

    private IEnumerator StayOnTarget()
    {
        while (target.IsThere())
        {
            yield return Wait.PhysicsStep;
            if (target.Alive())
                Object.Position = target.Position;
        }
    }
}

/// <summary>Takes over the place and turn of another frame, whatever its parent is.</summary>
public sealed class CloneRectTransformPosition : Component
{
    public RectFrame target;

    public void ForceUpdate()
    {
        if (!target.Alive())
            return;
        var frame = Object.Frame;
        frame!.SetAnchors(target.AnchorMin, target.AnchorMax);
        frame.Pivot = target.Pivot;
        Object.Position = target.Object.Position;
        Object.LocalRotation = target.Object.LocalRotation;
    }

    protected override void OnAfterFrame() => ForceUpdate();
}

/// <summary>Lies over another frame in its size, whatever its parent is.</summary>
public sealed class MatchRectransform : Component
{
    public RectFrame target;

    /// <summary>Its own frame if nothing is set.</summary>
    public RectFrame? myRect;

    /// <summary>Once, at once.</summary>
    public void Run()
    {
        if (!target.Alive())
            return;
        myRect ??= Object.Frame!;
        (myRect.Object.Position, myRect.Size) = (target.Object.Position, target.Size);
    }

    protected override void OnAfterFrame() => Run();
}

/// <summary>Stays over something in a list, and goes when the list uses its row for something else.</summary>
public sealed class FollowObjectScrollView : Component
{
    private SceneObject? target;
    private string parentName = "";

    public bool Following => target != null;

    public void SetFollow(SceneObject newTarget)
    {
        (target, parentName) = (newTarget, newTarget.Parent?.Name ?? "");
        Object.Position = newTarget.Position;
        Object.Active = true;
    }

    public void StopFollow()
    {
        target = null;
        Object.Active = false;
    }

    /// <summary>After the list has moved.</summary>
    protected override void OnAfterFrame()
    {
        if (target == null)
            return;
        if (!target.Alive() || target.Parent?.Name != parentName)
            StopFollow();
        else
            Object.Position = target.Position;
    }
}
