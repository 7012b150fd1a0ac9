using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A barrier that comes down the view on its way. It is nobody's target and counts for nothing; no status effect holds it, and
/// it leaves below. Others may ride on it: they are members of the same wave, and whatever becomes of their carrier, they go on
/// to an end of their own.
/// </summary>
public class IObstacleController : MonsterWithCustomPathController
{
    /// <summary>Units from its place to its upper edge: with that below the view it is gone.</summary>
    public float destroyOffset = 0.4f;

    protected readonly List<IMonsterController> riders = [];

    public override bool IsNormalEnemy => false;

    /// <summary>What its wave wants of it, before <see cref="IEnemyController.Run"/>. Kinds take their own record.</summary>
    public virtual void SetData(ObstacleInfo info)
    {
    }

    /// <summary>From now on it moves along, at an offset from the obstacle's place.</summary>
    public virtual void AddRider(IMonsterController rider, Vector2 offset)
    {
        rider.Object.SetParent(Object);
        rider.Object.LocalPosition = offset;
        riders.Add(rider);
    }

    public override void Retreat()
    {
    }

    public override void SetUpGravitated(GravityInfo gravityInfo)
    {
    }

    public override void SetUpSlow(float time, float percentSpeedSlow)
    {
    }

    public override void SetUpFreeze(float time, bool hasStunnedEffect)
    {
    }

    public override void SetUpKnockBack(float time, Vector2 knockBackRange)
    {
    }

    public override void SetUpParalyzed(float time)
    {
    }

    public override void DestroyEnemy()
    {
        ReleaseRiders();
        base.DestroyEnemy();
    }

    protected override void CountTotalEnemiesSummoned()
    {
    }

    protected override void CountTotalEnemiesKilled()
    {
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (IsFighting && state == State.attack && Object.Position.Y + destroyOffset < -Constant.HalfSizeOfCamera().Y)
            Escape();
    }

    /// <summary>Who is still in view flies away; who has not been seen or is below it is gone with the obstacle.</summary>
    private void ReleaseRiders()
    {
        foreach (var rider in riders)
        {
            if (!rider.Alive() || rider.Object.Parent != Object)
                continue;
            rider.Object.SetParent(Object.Parent);
            if (rider.IsInsideView && rider.IsFighting && rider.Object.ActiveInScene)
                rider.Retreat();
            else if (rider.Object.ActiveInScene)
                rider.Escape();
        }
        riders.Clear();
    }
}

/// <summary>What a wave hands to an obstacle of its kind. Ranges are drawn anew each time.</summary>
public abstract class ObstacleInfo
{
    /// <summary>A share more of its gold.</summary>
    public int goldBonus = 1;
}

/// <summary>A bar of tiles from one side, which may grow when the ship comes near; the carrier has a second bar.</summary>
public class Obstacle01Info : ObstacleInfo
{
    // Shares of the view's width.
    public RandomValue percentLength = new();
    public RandomValue percentLengthWhenAttack = new();

    /// <summary>Degrees.</summary>
    public RandomValue angleZ = new();

    public bool hasAttack;

    /// <summary>Units above the ship.</summary>
    public RandomValue atkDistance = new();

    /// <summary>Seconds.</summary>
    public RandomValue attackTimeOfOneTile = new(0.1f, 0.1f);

    // Units that stay free.
    public RandomValue safeDistanceWithOtherObstacle = new(1.5f, 1.5f);
    public RandomValue safeDistanceWithSide = new(1.5f, 1.5f);

    public bool hasGold = true;

    /// <summary>Units from the bar to its gold.</summary>
    public float distanceGold = 1;

    /// <summary>Tiles of the second bar.</summary>
    public RandomValue numTile2 = new(1, 1);

    public bool isDown;
}

/// <summary>A wide band with a way through along a curve.</summary>
public class Obstacle03Info : ObstacleInfo
{
    public float height;
    public int numGold;

    /// <summary>Points of the curve on a scale from -1 to 1; each is drawn within its two corners.</summary>
    public List<(Vector2 From, Vector2 To)> randomedBezierPoints = [];

    public float moveSpeed;
    public bool hasAttack;
    public bool hasReverse;
    public float atkDistance = 3;
}

/// <summary>A block of cells, row by row from the top; its kind reads the signs.</summary>
public class Obstacle05Info : ObstacleInfo
{
    public List<string> rows = [];
    public int numGold;
}
