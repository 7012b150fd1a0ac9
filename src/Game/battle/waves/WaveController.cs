using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One formation of enemies: a template whose children are its members' containers.</summary>
public class WaveController : Component, IWaveController
{
    public List<WaveContainer> monsters = [];

    /// <summary>The share of members that may be left when the wave counts as finished, 0 to 1.</summary>
    public float percentMonsterToFinishedWave;

    public bool PreventWaveOverlap { get; set; }

    /// <summary>Raised once when the wave ends, then emptied.</summary>
    public Action OnSelfDestroy;

    public bool LookAtTarget { get; set; }

    public WaveExtraData WaveExtraData { get; set; }

    public Action<IWaveController> OnFinished { get; set; }

    public Action<SceneObject> OnReachedDestination { get; set; }

    public Action<IWaveController> OnReachedEndPosMovePath { get; set; }

    public bool syncReachEndPosIntroPath { get; set; }

    public bool startMoveIdlePath { get; set; }

    public bool didCountMoveIdlePath { get; set; }

    public int syncGroupID { get; set; }

    public virtual void Install(int hpLevel, int atkLevel, int index)
    {
    }

    public virtual void Run()
    {
    }

    public virtual void Retreat()
    {
    }
}

/// <summary>One member of a wave: what it is, when it comes, which ways it flies.</summary>
public class WaveContainer : Component
{
    public Template defaultPrefab;

    /// <summary>Seconds after the wave's beginning.</summary>
    public float time;
}
