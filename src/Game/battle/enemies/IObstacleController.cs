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

    public IObstacleController()
    {
        countsAs = Tally.Nothing;
        SkipCountEnemyKilled = cannotBeFrozen = cannotBeSlowed = cannotBePushed = cannotTurnToGold = true;
    }

    /// <summary>It is hard enough.</summary>
    protected override bool TakesArmor => false;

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

    public override void DestroyEnemy()
    {
        ReleaseRiders();
        base.DestroyEnemy();
    }

    protected override void OnDespawned()
    {
        base.OnDespawned();
        // With its scene it goes back to the pool as it is.
        riders.Clear();
    }

    /// <summary>Neither ice nor poison nor fire bites into iron, and nobody hears that it did not.</summary>
    protected override void SetStatusEffect(IBulletInfo shot, Vector2 posOfHit)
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
    /// <summary>Tokens in one, where an event puts tokens in place of its gold.</summary>
    public int goldBonus = 1;
}
