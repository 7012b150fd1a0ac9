using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// How a wave member flies: in along the intro path and straight to its place, then the move path or the legs, then the idle
/// path round and round, and out along the retreat path. All of them may be missing.
/// </summary>
public class MonsterRoute
{
    public WaypointPath introPath;

    /// <summary>Where the member goes after its intro, normally the place of its container.</summary>
    public SceneObject endPosition;

    public float speedMultiplierToEndPos = 1;

    /// <summary>After the intro it keeps to a moving place.</summary>
    public bool FollowEndPositionWhenFinishedIntro;

    public bool immortalWhenIntro;
    public float extraImmortalAfterIntro;
    public WaypointPath movePath;

    /// <summary>Leg after leg, in place of one move path.</summary>
    public List<MovePathContainer> movePaths = [];

    public bool loopMovePaths;
    public WaypointPath idlePath;
    public PathLoop idlePathLoopType = PathLoop.PingPong;
    public WaypointPath retreatPath;

    /// <summary>It is gone when its way is over. Otherwise it stays until the wave sends it away.</summary>
    public bool destroyMonsterWhenFinished;

    public SplineKind pathType = SplineKind.CatmullRom;

    /// <summary>Instead of the monster's own speed, where it is above 0.1.</summary>
    public float overideMonsterSpeed;

    /// <summary>Speeds are seconds for a whole path.</summary>
    public bool useMoveTime;

    /// <summary>The paths are shifted to where the member stands when it is installed.</summary>
    public bool isRelativeMove;
}

public class MovePathContainer
{
    public WaypointPath path;

    /// <summary>It joins the path from where it is.</summary>
    public bool moveToPath = true;

    /// <summary>0 is the monster's own.</summary>
    public float speed;

    /// <summary>Seconds until the next leg.</summary>
    public float delay;

    /// <summary>The last waypoint lies far behind the ship.</summary>
    public bool aimToPlayer;
}
