using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A wave's member that neither flies nor fights: it is there, does its work and ends.</summary>
public abstract class PeacefulMember : Component, IWaveController
{
    public bool LookAtTarget { get; set; }

    public WaveExtraData? WaveExtraData { get; set; }

    public Action<IWaveController>? OnFinished { get; set; }

    public Action<SceneObject>? OnReachedDestination { get; set; }

    public Action<IWaveController>? OnReachedEndPosMovePath { get; set; }

    public bool syncReachEndPosIntroPath { get; set; }

    public bool startMoveIdlePath { get; set; }

    public bool didCountMoveIdlePath { get; set; }

    public int syncGroupID { get; set; }

    public virtual void Install(int hpLevel, int atkLevel, int index)
    {
    }

    public virtual void Run() => Object.Active = true;

    public void Retreat() => End();

    protected void End()
    {
        var finished = OnFinished;
        OnFinished = null;
        finished?.Invoke(this);
        Object.Despawn();
    }
}
