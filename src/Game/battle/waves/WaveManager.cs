using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The enemy side of a battle: wave after wave, the boss, the next stage, the end of the map. Beside that road come chests,
/// meteors and guests, see WaveManager.Guests.cs; how a stage is made ready is in WaveManager.Stage.cs.
/// </summary>
public partial class WaveManager : Component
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

    private const float PauseAfterMonsters = 0.2f;
    private const float PauseAfterBoss = 1.4f;

    /// <summary>Seconds that pickups have to be collected before a stage ends.</summary>
    private const float TimeForPickups = 5;

    /// <summary>Seconds that a change of stage, and each part of the way out of a beaten map, can take.</summary>
    private const float LongestChange = 30;

    private State _currentState;

    private SubState _subState;

    /// <summary>Seconds of game time since the last step from one state to another. Whoever talks may take his time.</summary>
    private float timeOfState;

    private readonly List<WaveLeaderController> listWaveSpawned = [];
    private bool isTalking;
    private int indexWaveOfLastStage;
    private float totalTeamPower;

    /// <summary>After a boss it gets calmer for some waves.</summary>
    private float weightLimitShiftRate = 1;

    public bool isInstalled { get; protected set; }

    /// <summary>The newest wave of the battle, from 1.</summary>
    public int indexWave;

    public int indexStage;
    public int indexWaveToFightBoss;
    public int waveAttackLevel = 1;
    public int waveHpLevel = 1;

    public State currentState
    {
        get => _currentState;
        set
        {
            var former = _currentState;
            _currentState = value;
            timeOfState = former == value ? timeOfState : 0;
            if (value == State.ChangeStage && former != value)
                LookForVictory();
            var callbacks = GamePlayManager.instance?.callbackManager;
            if (value == State.CreateWaveBoss && former != State.CreateWaveBoss)
                callbacks?.callbackFightBoss?.Invoke();
            else if (value != State.CreateWaveBoss && former == State.CreateWaveBoss)
                callbacks?.callbackFinishBoss?.Invoke();
        }
    }

    /// <summary>Written by the bosses.</summary>
    public SubState subState
    {
        get => _subState;
        set
        {
            (_subState, timeOfState) = (value, 0);
            if (value == SubState.BossIsDying)
                LookForVictory();
        }
    }

    /// <summary>Its last foe has fallen, or is falling: nobody comes any more but with gifts.</summary>
    public bool IsMapBeaten { get; private set; }

    protected static GamePlayManager Battle => GamePlayManager.Current;

    protected static GamePlayModeInfo Mode => Battle.currentGamePlayInfo;

    private MapDetail? Map => (Mode as LimitedModeInfo)?.myMapDetail;

    private List<ScriptedWaves> Script =>
        BattleMode.Current.IsStory && Map?.listStagesInfo.ElementAtOrDefault(Mode.GetIndexStageFromWaveManager(indexStage)) is { } stage ? stage.overideStage : [];

    private bool HasBoss => Mode.canSummonBoss && !HasOnlyMiniBoss;

    private bool HasOnlyMiniBoss => BattleMode.Current.IsStory && Map?.IsUseOnlyMiniBoss() == true;

    /// <summary>At the end of the stage, or in the middle of its waves.</summary>
    public bool IsBossThere => currentState == State.CreateWaveBoss || isSpawnedMiniBoss && !isMiniBossDied;

    public virtual void Install()
    {
        if (isInstalled)
            return;
        totalTeamPower = Mode.GetTotalTeamPowerInWaveManager();
        currentState = State.None;
        indexWaveToFightBoss = Mode.GetNumWaveToFightBoss(0);
        DrawChestOfEgg();
        listWaveEventInfoCached.AddRange(WaveEventInfo.Draw(Battle.EventRules));
        isInstalled = true;
    }

    /// <summary>Goes on from the wave that an earlier battle on this map has reached. Before the first stage is made ready.</summary>
    public void ResumeGame(MapResumeData record)
    {
        int stages = Map?.listStagesInfo.Count ?? 1;
        int rest = Math.Max(record.LastWave - 1, 0);
        while (indexStage < stages && rest >= Mode.GetNumWaveToFightBoss(indexStage))
            rest -= Mode.GetNumWaveToFightBoss(indexStage++);
        indexStage = Math.Min(indexStage, stages - 1);
        indexWave = Math.Max(record.LastWave - 1, 0);
        indexWaveToFightBoss = Enumerable.Range(0, indexStage + 1).Sum(Mode.GetNumWaveToFightBoss);
        World.Log.Info($"[Resume Data]: indexStage:{indexStage} indexWave:{indexWave} indexWaveToFightBoss:{indexWaveToFightBoss}");
    }

    /// <summary>The stage begins.</summary>
    public virtual void CreateWaves()
    {
        if (Script.Count > 0)
            PlayScript();
        else
            CreateWaveAtCurrentIndex();
        StartGuests();
    }

    /// <summary>What magic chests of this stage drop; null where the mode has no table.</summary>
    public virtual DODroprateItemGun? GetCurrentDropRateConfig() =>
        GamePlayManager.instance?.currentGamePlayInfo is { } info ? info.GetDropRateConfig(info.GetIndexStageFromWaveManager(indexStage)) : null;

    public bool HasAnyPreventOverlapWaveActived()
    {
        foreach (var leader in listWaveSpawned)
        {
            if (leader.isInstalled && leader.HasAnyPreventOverlapWave())
                return true;
        }
        return false;
    }

    /// <summary>Who is on the field stays; nobody else comes.</summary>
    public void EndWaves()
    {
        foreach (var leader in listWaveSpawned)
        {
            if (leader.isInstalled)
                leader.EndWaves();
        }
    }

    /// <summary>A fault behind the clouds would leave an empty sky, in which nobody can pause.</summary>
    protected override void OnFrame()
    {
        if (currentState != State.ChangeStage && !IsMapBeaten)
            return;
        timeOfState += isTalking ? 0 : Time.Delta;
        if (timeOfState > LongestChange)
            Battle.BreakOff();
    }

    protected WaveLeaderController SpawnLeader()
    {
        var template = Assets.Load<Template>(Mode.currentPathOfWaveLeader);
        var leader = Pools.Of(Constant.poolNameWaveLeader).Spawn<WaveLeaderController>(template!, default(System.Numerics.Vector2));
        if (!listWaveSpawned.Contains(leader))
            listWaveSpawned.Add(leader);
        return leader;
    }

    private void CreateWaveAtCurrentIndex()
    {
        // The last wave can outlive the battle's scene.
        if (!isInstalled || GamePlayManager.instance is not { IsEnding: false })
            return;
        if (Battle.Mount is not { } ship || ship.currentState == IMountController.State.waitToRevive)
        {
            StartRoutine(After(Wait.Until(() => Battle.IsEnding || Battle.Mount is { } back && back.currentState != IMountController.State.waitToRevive), CreateWaveAtCurrentIndex));
            return;
        }
        NextWave();
        if (indexWave < indexWaveToFightBoss && listWaveMonsterInfo.Exists(wave => wave.listWaveMonster.Count > 0))
            CreateWaveMonsterByRule();
        else
            FinishWithBoss();
        RaiseTimeScale();
    }

    /// <summary>For stages whose waves follow a script.</summary>
    public void CallNextWave() => CreateWaveAtCurrentIndex();

    /// <summary>The stage says what the wave after this one waits for.</summary>
    private void CreateWaveMonsterByRule()
    {
        var stage = Map?.listStagesInfo.ElementAtOrDefault(indexStage);
        var rule = stage?.nextWave ?? LimitedStageInfo.NextWave.Finished;
        CreateWaveMonster(rule == LimitedStageInfo.NextWave.Finished ? CreateWaveAtCurrentIndex : static () => { }, isLastWave: indexWaveToFightBoss - indexWave == 1);
        if (rule == LimitedStageInfo.NextWave.Timer)
            StartRoutine(After(Wait.Seconds(stage!.secondsToNextWave), CreateWaveAtCurrentIndex));
    }

    private void PlayScript()
    {
        currentState = State.CreateWaveMonster;
        var script = new SceneObject("Script", Object).Add<StoryStageController>();
        script.Install(Script, indexWaveOfLastStage, totalTeamPower);
        script.waveWillActive = _ => Battle.fightBossProgressBar?.AddProgress(1f / script.numberOfWave);
        script.OnFinished = () =>
        {
            // The boss has the last number.
            indexWave = indexWaveToFightBoss - 1;
            NextWave();
            FinishWithBoss();
        };
        script.Run();
    }

    private void NextWave()
    {
        indexWave++;
        waveHpLevel = Mode.GetWaveHpLevelInWaveManager(indexWave, totalTeamPower);
        waveAttackLevel = Mode.GetWaveAttackLevelInWaveManager(indexWave);
    }

    private void RaiseTimeScale()
    {
        var time = Battle.timeScaleManager;
        time.currenTimeScale = Mode.timeScaleIncreasementPerWave * indexWave + 1;
        if (CheckLogicGamePlay.CheckIncreaseTimeScaleNow(Battle))
            TimeScaleManager.timeScale = time.currenTimeScale;
    }

    private void CreateWaveMonster(Action onFinished, bool isLastWave)
    {
        currentState = State.CreateWaveMonster;
        var waves = (listWaveMonsterInfo.FindLast(wave => wave.indexWave == indexWave && wave.listWaveMonster.Count > 0)
            ?? listWaveMonsterInfo.Find(wave => wave.listWaveMonster.Count > 0)!).listWaveMonster;
        World.Random.Shuffle(waves);
        var leader = SpawnLeader();
        leader.Install(WaveLeaderController.TypePattern.monster, MostAtOnce < waves.Count ? waves.GetRange(0, MostAtOnce) : waves, waveHpLevel, waveAttackLevel,
            onFinished, lifeTimeBonus: PauseAfterMonsters, totalPercent: 1f / Math.Max(indexWaveToFightBoss - indexWaveOfLastStage, 1), isLastWave: isLastWave,
            percentMonsterToFinishWave: ShareThatMayBeLeft);
        leader.SetUpCreateWave();
    }

    /// <summary>Some modes go on before the last monsters of a wave are gone.</summary>
    private float ShareThatMayBeLeft =>
        BattleMode.Current.LeavesStragglers ? Map?.percentMonsterToFinishWave ?? 0 : 0;

    private static int MostAtOnce => BattleMode.Current.MostFormations;

    private void FinishWithBoss()
    {
        if (HasOnlyMiniBoss)
            StartRoutine(After(Wait.Until(() => !isSpawnedMiniBoss || isMiniBossDied), EndAndChangeStage));
        else if (HasBoss && waveBossCached != null)
            StartRoutine(After(Wait.While(() => isFightingWithEventMonster), () => Talk(BattleMode.Current.WordsOfBoss(isBeaten: false), CreateWaveBoss)));
        else
            EndAndChangeStage();
    }

    private void CreateWaveBoss()
    {
        if (Battle.currentState != GamePlayManager.State.play)
            return;
        Battle.backgroundManager?.SetSpeedWhenFightBoss(1);
        currentState = State.CreateWaveBoss;
        var leader = SpawnLeader();
        leader.Install(WaveLeaderController.TypePattern.boss, [waveBossCached!], (int)MathF.Round(waveHpLevel * Mode.toughnessOfBoss), waveAttackLevel,
            () => Talk(BattleMode.Current.WordsOfBoss(isBeaten: true), EndAndChangeStage), () => currentState = State.ChangeStage, PauseAfterBoss);
        leader.SetUpCreateWave();
        Battle.boosterManager.ClearAllBoosters();
    }

    /// <summary>The battle goes on when everything is said.</summary>
    private void Talk(DataDialogueList? words, Action then)
    {
        if (words == null || Battle.IsEnding)
            then();
        else
            StartRoutine(Listen());

        IEnumerator Listen()
        {
            isTalking = true;
            yield return Dialogue_Manager.StartShowDialogueList(words);
            isTalking = false;
            then();
        }
    }

    /// <summary>Asked when a stage ends, as the next one is counted before the clouds are gone.</summary>
    private void LookForVictory()
    {
        if (!Mode.CanFinishMap(indexStage + 1))
            return;
        IsMapBeaten = true;
        Battle.NoteVictory();
    }

    private void EndAndChangeStage()
    {
        // Where single foes are tried out there are no stages.
        if (IsRunning)
            StartRoutine(EndAndChangeStageRoutine());
    }

    private IEnumerator EndAndChangeStageRoutine()
    {
        if (Battle.IsEnding)
            yield break;
        // From here on no guest comes any more, and nobody can pause until the clouds are gone.
        currentState = State.ChangeStage;
        Battle.btnPause?.Hide();
        yield return TakePickups();
        Battle.boosterManager.ClearAllBoosters();
        Battle.callbackManager.callbackChangeStage?.Invoke();
        if (Mode.CanFinishMap(indexStage + 1))
        {
            Battle.NoteVictory();
            yield return null;
            // A fault costs gifts, not the way home.
            yield return StartRoutine(ExtraStages());
            Battle.SetUpEndGame(true);
            yield break;
        }
        weightLimitShiftRate = 0.5f;
        indexStage++;
        indexWaveOfLastStage = indexWave;
        indexWaveToFightBoss = Mode.GetNumWaveToFightBoss(indexStage) + indexWave;
        StopChests();
        var sky = Battle.backgroundManager;
        sky?.SetSpeedWhenAfterFightBoss(1.5f);
        yield return Wait.Seconds(0.5f);
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInGamePlay.throughTheCloud);
        yield return Wait.Seconds(0.5f);
        if (sky == null)
        {
            yield return CreatePoolOfEnemies(false);
            yield return SetUpForNewStageAfterKilledBossRoutine();
            yield break;
        }
        Func<IEnumerator> behindTheClouds = () => CreatePoolOfEnemies(false), afterThem = SetUpForNewStageAfterKilledBossRoutine;
        if (Map is { listStagesInfo: var stages })
            sky.SetUpChangeBackground(stages[indexStage].pathBg, stages[indexStage].backgroundDecorParticleType, behindTheClouds, afterThem);
        else
            sky.SetUpChangeBackground(BattleMode.Current.Sky, behindTheClouds, afterThem);
    }

    private IEnumerator SetUpForNewStageAfterKilledBossRoutine()
    {
        Battle.PlayBattleMusic();
        yield return null;
        Battle.btnPause?.Show();
        Battle.btnSkill?.Show();
        Battle.fightBossProgressBar?.SetProgress(0, true);
        Battle.fightBossProgressBar?.Show();
        Battle.callbackManager.callbackFinishChangeStage?.Invoke();
        CreateWaves();
    }

    /// <summary>Nobody waits until all of it has fallen.</summary>
    public static IEnumerator TakePickups()
    {
        // Whoever falls last drops them meanwhile.
        for (float waited = 0; waited < TimeForPickups && HasPickups(); waited += Time.Delta)
        {
            Battle.itemGoldContainer?.DrawInAll();
            Battle.powerUpContainer?.DrawInAll();
            Battle.itemContainer?.DrawInAll();
            yield return null;
        }
    }

    private static bool HasPickups() =>
        HasItems(Battle.itemGoldContainer) || HasItems(Battle.powerUpContainer) || HasItems(Battle.itemContainer);

    private static bool HasItems(ItemContainerController container) => container is { listItem.Count: > 0 };

    private static IEnumerator After(Wait wait, Action action)
    {
        yield return wait;
        action();
    }
}
