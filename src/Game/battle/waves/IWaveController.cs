using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A member of a wave: an enemy, or another wave. The wave installs it, runs it when its time has come, and may tell it to
/// leave; the member reports once through <see cref="WaveMembership.OnFinished"/> when it is done, killed or gone.
/// </summary>
public interface IWaveController
{
    WaveMembership Membership { get; }

    void Install(int hpLevel, int atkLevel, int index);

    void Run();

    void Retreat();
}

/// <summary>What a wave and one of its members have to say to each other.</summary>
public sealed class WaveMembership
{
    /// <summary>The member turns along its way.</summary>
    public bool LookAtTarget { get; set; }

    public WaveExtraData? WaveExtraData { get; set; }

    public Action<IWaveController>? OnFinished { get; set; }

    public Action<SceneObject>? OnReachedDestination { get; set; }

    public Action<IWaveController>? OnReachedEndPosMovePath { get; set; }

    /// <summary>It waits at the end of its intro path for the others of its group.</summary>
    public bool syncReachEndPosIntroPath { get; set; }

    /// <summary>Set by the wave when the whole group has arrived.</summary>
    public bool startMoveIdlePath { get; set; }

    public bool didCountMoveIdlePath { get; set; }

    public int syncGroupID { get; set; }

    /// <summary>The wave hears of it no more. It goes on as it was told.</summary>
    public void Leave()
    {
        OnFinished = OnReachedEndPosMovePath = null;
        OnReachedDestination = null;
    }

    public void Reset()
    {
        Leave();
        WaveExtraData = null;
        LookAtTarget = syncReachEndPosIntroPath = startMoveIdlePath = didCountMoveIdlePath = false;
        syncGroupID = 0;
    }
}

/// <summary>What a wave gives one member besides its levels.</summary>
public class WaveExtraData
{
    /// <summary>Seconds.</summary>
    public float DelayRetreat;

    public SceneObject? DestinationPos;

    /// <summary>Played when the members have reached their places.</summary>
    public TweenHelper? IdleTween;
}
