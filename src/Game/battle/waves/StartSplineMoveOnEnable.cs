using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Sets its object out on a way: some seconds after it has come, or after a group of its wave's monsters has reached its places.
/// Each time it comes it begins anew from home.
/// </summary>
public sealed class StartSplineMoveOnEnable : Component
{
    public PathMover splineMove;

    /// <summary>Seconds.</summary>
    public float delayToStart = 5;

    /// <summary>It flies to the beginning of its way; otherwise it jumps there.</summary>
    public bool moveToPath = true;

    /// <summary>It waits for the group <see cref="syncGroupID"/>.</summary>
    public bool syncGroup;

    public int syncGroupID;

    private WaveController? wave;
    private Vector2 home;
    private float originalSpeed;
    private RoutineSlot start;

    protected override void OnCreated()
    {
        wave = Object.GetInParents<WaveController>();
        (home, originalSpeed) = (splineMove.Object.LocalPosition, splineMove.Speed);
    }

    protected override void OnEnabled()
    {
        EventSystemServiceStatic.AddListener(this, GameConstant.OnSyncGroupIntroPath, OnSyncGroupIntroPath);
        splineMove.Speed = originalSpeed;
        splineMove.Object.LocalPosition = home;
        if (!syncGroup)
            start.Restart(this, StartMove());
    }

    protected override void OnDisabled()
    {
        EventSystemServiceStatic.RemoveListener(this, GameConstant.OnSyncGroupIntroPath, OnSyncGroupIntroPath);
        splineMove.Stop();
    }

    /// <summary>Groups of other waves have the same numbers.</summary>
    private void OnSyncGroupIntroPath(object[] args)
    {
        if (syncGroup && args is [int group, WaveController from] && group == syncGroupID && from == wave)
            start.Restart(this, StartMove());
    }

    private IEnumerator StartMove()
    {
        yield return Wait.Seconds(delayToStart);
        splineMove.MovesToPath = moveToPath;
        splineMove.StartMove();
    }
}
