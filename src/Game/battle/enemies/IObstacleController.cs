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
    /// <summary>Units a second in which a rider comes back that something has pushed or pulled away.</summary>
    private const float SpeedBack = 2;

    /// <summary>Units from its place to its upper edge: with that below the view it is gone.</summary>
    public float destroyOffset = 0.4f;

    protected readonly List<IMonsterController> riders = [];

    /// <summary>Of each rider: its place on the obstacle, and whether something has taken it from there.</summary>
    private readonly List<(Vector2 Place, bool IsAway)> seats = [];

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
        seats.Add((offset, false));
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
        ForgetRiders();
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
        for (int i = 0; i < riders.Count; i++)
            seats[i] = KeepSeat(riders[i], seats[i]);
    }

    protected bool IsStillHere(IMonsterController rider) => rider.Alive() && rider.Object.Parent == Object && rider.IsFighting;

    /// <summary>The obstacle may move it: nobody else has it, and it is not on its way back from there.</summary>
    protected bool Leads(IMonsterController rider) => IsStillHere(rider) && !rider.IsHeld && !seats[riders.IndexOf(rider)].IsAway;

    /// <summary>What it is in moves, and it moves along; also the place to which it comes back.</summary>
    protected void Carry(int rider, Vector2 step)
    {
        seats[rider] = seats[rider] with { Place = seats[rider].Place + step };
        if (Leads(riders[rider]))
            riders[rider].Object.LocalPosition += step;
    }

    private (Vector2 Place, bool IsAway) KeepSeat(IMonsterController rider, (Vector2 Place, bool IsAway) seat)
    {
        if (!IsStillHere(rider))
            return seat;
        if (rider.IsHeld)
            return seat with { IsAway = true };
        if (!seat.IsAway || rider.state == State.retreat)
            return (rider.Object.LocalPosition, false);
        var way = seat.Place - rider.Object.LocalPosition;
        float step = SpeedBack * rider.pace * Time.Delta;
        rider.Object.LocalPosition = way.Length() > step ? rider.Object.LocalPosition + Vector2.Normalize(way) * step : seat.Place;
        return seat with { IsAway = way.Length() > step };
    }

    private void ForgetRiders()
    {
        riders.Clear();
        seats.Clear();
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
        ForgetRiders();
    }
}

/// <summary>What a wave hands to an obstacle of its kind. Ranges are drawn anew each time.</summary>
public abstract class ObstacleInfo
{
    /// <summary>Tokens in one, where an event puts tokens in place of its gold.</summary>
    public int goldBonus = 1;
}
