using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A member of a wave: an enemy, or another wave. The wave installs it, runs it when its time has come, and may tell it to
/// leave; the member reports once through <see cref="OnFinished"/> when it is done, killed or gone.
/// </summary>
public interface IWaveController
{
    /// <summary>The member turns along its way.</summary>
    bool LookAtTarget { get; set; }

    WaveExtraData? WaveExtraData { get; set; }

    Action<IWaveController>? OnFinished { get; set; }

    Action<SceneObject>? OnReachedDestination { get; set; }

    Action<IWaveController>? OnReachedEndPosMovePath { get; set; }

    /// <summary>It waits at the end of its intro path for the others of its group.</summary>
    bool syncReachEndPosIntroPath { get; set; }

    /// <summary>Set by the wave when the whole group has arrived.</summary>
    bool startMoveIdlePath { get; set; }

    bool didCountMoveIdlePath { get; set; }

    int syncGroupID { get; set; }

    void Install(int hpLevel, int atkLevel, int index);

    void Run();

    void Retreat();
}

/// <summary>What a wave gives one member besides its levels.</summary>
public class WaveExtraData
{
    /// <summary>Seconds.</summary>
    public float DelayRetreat;

    public SceneObject DestinationPos;

    /// <summary>Played when the members have reached their places.</summary>
    public TweenHelper? IdleTween;
}
