using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Keeps its object on a target until that is gone: crosshairs, marks.</summary>
public class FollowController : Component
{
    public bool playOnAwake = true;

    /// <summary>Exactly on the target; otherwise it closes half of the way each frame.</summary>
    public bool moveOnNow = true;

    /// <summary>Finds a target where none is set.</summary>
    public FindTargetController findTargetController;

    public SceneObject target;
    private bool isFollowing;

    public void SetUpFollow()
    {
        if (isFollowing)
            return;
        target ??= findTargetController?.FindTarget();
        isFollowing = true;
    }

    public void StopFollow() => isFollowing = false;

    protected override void OnEnabled()
    {
        if (playOnAwake)
            SetUpFollow();
    }

    protected override void OnDisabled() => StopFollow();

    protected override void OnFrame()
    {
        if (!isFollowing)
            return;
        isFollowing = target.IsThere();
        if (isFollowing)
            Object.Position += (target.Position - Object.Position) * (moveOnNow ? 1 : 0.5f);
    }
}
