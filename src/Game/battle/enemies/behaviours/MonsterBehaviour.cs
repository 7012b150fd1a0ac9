using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something that a kind of monster does, written once and put on the templates of all kinds that do it.</summary>
public abstract class MonsterBehaviour : Component
{
    public IMonsterController monster { get; set; }

    /// <summary>What clips and plans call late does nothing.</summary>
    protected bool CanAct => monster is { IsFighting: true, IsFalling: false };

    /// <summary>He takes everybody along: whoever comes out of them now would stay behind.</summary>
    protected static bool IsLastGuardianFalling => GamePlayManager.instance is { waveManager.subState: WaveManager.SubState.BossIsDying };

    /// <summary>True while nothing pushes, pulls or stuns the monster.</summary>
    public virtual bool StandsFirm => false;

    /// <summary>True while the monster has something else to do than to shoot.</summary>
    public virtual bool HoldsFire => false;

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
    public virtual void OnHit(IBulletInfo shot, Vector2 place)
    {
    }

    /// <summary>True when shots neither hurt nor slow nor poison it.</summary>
    public virtual bool Absorbs(IBulletInfo shot) => false;

    /// <summary>A shot has cost it hit points.</summary>
    public virtual void OnDamaged()
    {
    }

    /// <summary>It sets out on a leg of its way.</summary>
    public virtual void LegBegins(int leg)
    {
    }

    /// <summary>It has flown a leg; the next one begins after the delay, in seconds of its own time.</summary>
    public virtual void LegEnded(int leg, float delay)
    {
    }

    /// <summary>It has come to its place in the formation.</summary>
    public virtual void Arrived()
    {
    }

    /// <summary>True while the behaviour ends what it has begun before the monster leaves; it then orders the retreat itself.</summary>
    public virtual bool HoldsRetreat() => false;

    /// <summary>True when the behaviour has something to do before the monster dies: <see cref="Fall"/>.</summary>
    public virtual bool HoldsDeath() => false;

    /// <summary>It has the monster for itself, and ends with <see cref="IMonsterController.DieNow"/>.</summary>
    public virtual void Fall()
    {
    }

    /// <summary>The last moment of a killed monster, on the spot.</summary>
    public virtual void OnDied()
    {
    }

    /// <summary>True while a killed monster has to wait out of sight; <see cref="IMonsterController.Leave"/> then ends its life.</summary>
    public virtual bool HoldsRemoval() => false;
}
