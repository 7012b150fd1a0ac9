using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A wave's member that neither flies nor fights: it is there, does its work and ends.</summary>
public abstract class PeacefulMember : Component, IWaveController
{
    public WaveMembership Membership { get; } = new();

    public virtual void Install(int hpLevel, int atkLevel, int index)
    {
    }

    public virtual void Run() => Object.Active = true;

    public void Retreat() => End();

    protected void End()
    {
        var finished = Membership.OnFinished;
        Membership.OnFinished = null;
        finished?.Invoke(this);
        Object.Despawn();
    }
}
