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

    private State _currentState;

    private readonly List<WaveLeaderController> listWaveSpawned = [];

    /// <summary>Brings the last monsters of the stage, as long as somebody of them is there.</summary>
    private WaveLeaderController? lastWave;

    private bool areWavesOver;
    private bool hasGuardianFallen;
    private bool isStageBegun;
    private int indexWaveOfLastStage;
    private float totalTeamPower;

    /// <summary>After a boss it gets calmer for some waves.</summary>
    private float weightLimitShiftRate = 1;
    private bool hasToldOfBoss;

    public bool isInstalled { get; protected set; }

    /// <summary>Neither wave nor guardian comes any more.</summary>
    private bool forceStop;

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
            if (value == State.ChangeStage && former != value)
            {
                subState = SubState.None;
                SettleGifts();
                LookForVictory();
            }
            TellOfBoss();
        }
    }

    /// <summary>Of the guardian with whom the stage ends.</summary>
    public SubState subState { get; private set; }

    /// <summary>Its last foe has fallen, or is falling: nobody comes any more but with gifts.</summary>
    public bool IsMapBeaten { get; private set; }

    protected static GamePlayManager Battle => GamePlayManager.Current;

    protected static GamePlayModeInfo Mode => Battle.currentGamePlayInfo;

    private MapDetail? Map => (Mode as LimitedModeInfo)?.myMapDetail;

    private List<ScriptedWaves> Script =>
        BattleMode.Current.IsStory && Map?.listStagesInfo.ElementAtOrDefault(Mode.GetIndexStageFromWaveManager(indexStage)) is { } stage ? stage.overideStage : [];

    private bool HasBoss => Mode.canSummonBoss && !HasOnlyMiniBoss;

    private bool HasOnlyMiniBoss => BattleMode.Current.IsStory && Map?.IsUseOnlyMiniBoss() == true;

    /// <summary>A boss has the word. Shots that are still in the air hurt nobody who listens.</summary>
    public bool IsTalking { get; private set; }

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
    public DODroprateItemGun? GetCurrentDropRateConfig() =>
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

    /// <summary>The same for the rest of the battle, guests included.</summary>
    public void StopForGood()
    {
        forceStop = true;
        EndWaves();
        Object.Active = false;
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
        if (!isInstalled || forceStop || GamePlayManager.instance is not { IsEnding: false })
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
        script.Install(Script, indexWaveOfLastStage);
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

    private void NextWave() => BeginWave(indexWave + 1);

    /// <summary>Whoever comes from now on, guests as well, has its levels.</summary>
    public void BeginWave(int number)
    {
        indexWave = number;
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
        lastWave = isLastWave ? leader : null;
        leader.Install(WaveLeaderController.TypePattern.monster, MostAtOnce < waves.Count ? waves.GetRange(0, MostAtOnce) : waves, waveHpLevel, waveAttackLevel,
            onFinished, isLastWave ? WavesAreOver : null, lifeTimeBonus: PauseAfterMonsters, totalPercent: 1f / Math.Max(indexWaveToFightBoss - indexWaveOfLastStage, 1), isLastWave: isLastWave,
            percentMonsterToFinishWave: ShareThatMayBeLeft);
        leader.SetUpCreateWave();
    }

    /// <summary>Some modes go on before the last monsters of a wave are gone.</summary>
    private float ShareThatMayBeLeft =>
        BattleMode.Current.LeavesStragglers ? Map?.percentMonsterToFinishWave ?? 0 : 0;

    private static int MostAtOnce => BattleMode.Current.MostFormations;

    private void FinishWithBoss()
    {
        WavesAreOver();
        if (HasOnlyMiniBoss)
            StartRoutine(After(Wait.Until(() => !isSpawnedMiniBoss || isMiniBossDied), () => EndAndChangeStage()));
        else if (HasBoss && waveBossCached != null)
            StartRoutine(After(Wait.While(() => isFightingWithEventMonster), () => Talk(BattleMode.Current.TakeWordsOfBoss(isBeaten: false), CreateWaveBoss)));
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
            () => EndAndChangeStage(hasLastWords: true), () => currentState = State.ChangeStage, PauseAfterBoss);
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
            yield return StartRoutine(Say(words));
            then();
        }
    }

    private IEnumerator Say(DataDialogueList words)
    {
        IsTalking = true;
        yield return Dialogue_Manager.StartShowDialogueList(words);
        IsTalking = false;
    }

    /// <summary>Whenever one may have come or gone.</summary>
    private void TellOfBoss()
    {
        if (hasToldOfBoss == IsBossThere)
            return;
        hasToldOfBoss = !hasToldOfBoss;
        var callbacks = GamePlayManager.instance?.callbackManager;
        (hasToldOfBoss ? callbacks?.callbackFightBoss : callbacks?.callbackFinishBoss)?.Invoke();
    }

    /// <summary>Who guards the stage, its boss or the mini-boss amid its waves, begins to fall and takes everybody along.</summary>
    public void GuardianFalls()
    {
        hasGuardianFallen = true;
        LookForEnd();
    }

    /// <summary>He is gone.</summary>
    public void GuardianHasFallen() => subState = SubState.None;

    private void WavesAreOver()
    {
        (lastWave, areWavesOver) = (null, true);
        LookForEnd();
    }

    /// <summary>The last guardian is whoever falls when nobody else is to come.</summary>
    private void LookForEnd()
    {
        if (!hasGuardianFallen || currentState != State.CreateWaveBoss && !(HasOnlyMiniBoss && (areWavesOver || lastWave is { IsSpent: true })))
            return;
        subState = SubState.BossIsDying;
        SettleGifts();
        LookForVictory();
    }

    /// <summary>Asked when a stage ends, as the next one is counted before the clouds are gone.</summary>
    private void LookForVictory()
    {
        if (IsMapBeaten || !Mode.CanFinishMap(indexStage + 1))
            return;
        IsMapBeaten = true;
        Battle.NoteVictory();
    }

    private void EndAndChangeStage(bool hasLastWords = false)
    {
        // Where single foes are tried out there are no stages.
        if (IsRunning)
            StartRoutine(LeadOn(hasLastWords));
    }

    /// <summary>
    /// All that lies between two stages is a step of this routine, or somebody it waits for. When it is through and nothing has begun,
    /// a fault has left an empty sky, in which nobody can pause.
    /// </summary>
    private IEnumerator LeadOn(bool hasLastWords)
    {
        isStageBegun = false;
        if (hasLastWords && BattleMode.Current.TakeWordsOfBoss(isBeaten: true) is { } words)
        {
            // What he has dropped would be gone before everything is said.
            yield return StartRoutine(TakePickups());
            if (!Battle.IsEnding)
                yield return StartRoutine(Say(words));
        }
        yield return StartRoutine(EndAndChangeStageRoutine());
        if (!isStageBegun)
            Battle.BreakOff();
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
        areWavesOver = hasGuardianFallen = false;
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
        yield return AfterClouds(() => isStageBegun);
    }

    /// <summary>A fault behind them ends who waits, too.</summary>
    private static IEnumerator AfterClouds(Func<bool> isThere)
    {
        yield return Wait.Until(() => isThere() || Battle.cloudController is not { IsBusy: true });
        if (!isThere())
            throw new InvalidOperationException("Nobody has come after the clouds");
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
        isStageBegun = true;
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
