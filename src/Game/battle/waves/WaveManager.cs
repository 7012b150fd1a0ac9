using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The enemy side of a battle: wave after wave, the boss, the next stage, the end of the map.</summary>
public class WaveManager : Component
{
    public enum State
    {
        None,
        CreateWaveMonster,
        CreateWaveBoss,
        CreateWaveDialogue,

        /// <summary>From the fall of a boss to the next wave. Nobody fires, is hit or pauses.</summary>
        ChangeStage,
    }

    public enum SubState
    {
        None,
        BossIsDying,
    }

    private State _currentState;

    /// <summary>Written by the bosses.</summary>
    public SubState subState;

    public bool isInstalled { get; protected set; }

    /// <summary>The newest wave of the battle, from 1.</summary>
    public int indexWave;

    public int indexStage;
    public int indexWaveToFightBoss;
    public int waveAttackLevel = 1;
    public int waveHpLevel = 1;

    /// <summary>Each chest takes it as its number and raises it.</summary>
    public int indexMagicChest;

    public int indexOfMagicChestContainEgg;

    // Given by the squad's bonuses.
    public float percentDecreaseMagicalChestCountdown;
    public float percentValueDropEggEarly;

    public State currentState
    {
        get => _currentState;
        set
        {
            var former = _currentState;
            _currentState = value;
            var callbacks = GamePlayManager.instance?.callbackManager;
            if (value == State.CreateWaveBoss && former != State.CreateWaveBoss)
                callbacks?.callbackFightBoss?.Invoke();
            else if (value != State.CreateWaveBoss && former == State.CreateWaveBoss)
                callbacks?.callbackFinishBoss?.Invoke();
        }
    }

    public virtual void Install()
    {
        isInstalled = true;
        indexWaveToFightBoss = GamePlayManager.instance.currentGamePlayInfo.GetNumWaveToFightBoss(0);
    }

    /// <summary>Makes a stage's list of waves, and ready objects for them.</summary>
    public virtual IEnumerator CreatePoolOfEnemies(bool isStartGame)
    {
        yield break;
    }

    /// <summary>The stage begins.</summary>
    public virtual void CreateWaves()
    {
    }

    public virtual DODroprateItemGun GetCurrentDropRateConfig() =>
        GamePlayManager.instance?.currentGamePlayInfo is { } info ? info.GetDropRateConfig(info.GetIndexStageFromWaveManager(indexStage)) : null;
}
