using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something that a kind of monster does, written once and put on the templates of all kinds that do it.</summary>
public abstract class MonsterBehaviour : Component
{
    public IMonsterController monster { get; set; }

    /// <summary>What clips and plans call late does nothing.</summary>
    protected bool CanAct => monster is { IsFighting: true };

    /// <summary>At the end of the monster's installation.</summary>
    public virtual void Install()
    {
    }

    public virtual void Run()
    {
    }

    /// <summary>It leaves or dies.</summary>
    public virtual void Stop()
    {
    }

    /// <summary>Back in the pool.</summary>
    public virtual void Reset()
    {
    }

    public virtual void PaceChanged()
    {
    }

    /// <summary>Before the damage.</summary>
    public virtual void OnHit(IBulletInfo shot)
    {
    }

    /// <summary>True while the behaviour has something to do before the monster dies; it ends with <see cref="IMonsterController.DieNow"/>.</summary>
    public virtual bool HoldsDeath() => false;

    /// <summary>The last moment of a killed monster, on the spot.</summary>
    public virtual void OnDied()
    {
    }
}
