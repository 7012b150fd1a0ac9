using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// What comes beside the waves: chests, hostages, meteors, the mini-boss, a boss's helpers.
public partial class WaveManager
{
    public const string callForSuperShotName = "OnCreateWaveMagicChestDropSuperShot";

    private static readonly RandomValue timeToMeteors = new(3, 5);

    /// <summary>Each chest takes it as its number and raises it.</summary>
    public int indexMagicChest;

    public int indexOfMagicChestContainEgg;

    /// <summary>One of the chests after it holds another one, for the time after the battle.</summary>
    public int indexOfMagicChestContainAdditionalRewardChest;

    /// <summary>One is enough for a battle.</summary>
    public bool FirstHasAdditionalReward;

    // Percent by which the squad's bonuses bring chests and eggs earlier.
    public float percentDecreaseMagicalChestCountdown;
    public float percentValueDropEggEarly;

    /// <summary>Guests of events. Each comes once in a battle, and the boss waits for its end.</summary>
    public List<WaveEventInfo> listWaveEventInfoCached = [];

    private EventCallback callForSuperShot;
    private int guestsOfEvents;
    private Routine? magicChests, boosterChests, hostages, meteors, miniBoss;

    public bool isFightingWithEventMonster => guestsOfEvents > 0;

    public bool isSpawnedMiniBoss { get; private set; }

    public bool isMiniBossDied { get; private set; }

    /// <summary>Drawn anew each time.</summary>
    public bool hasAdditionReward => !FirstHasAdditionalReward && !GameSetting.IsDemoShip && !BattleMode.Current.IsLesson
        && DataManager.Instance.gamePlayAdditionalRewardData.hasReward
        && RemoteTables.Read(FirebaseRemoteConfigKey.kAdsRewardedBoxAppearanceRate, 100f) > World.Random.Range(0f, 100f);

    /// <summary>Off while one is on the field already.</summary>
    private bool CanSummonMagicChest => !listWaveSpawned.Exists(leader => leader.isInstalled && leader.currentTypePattern == WaveLeaderController.TypePattern.magicChest);

    /// <summary>In modes with a last stage chests also come while the boss fights.</summary>
    private bool IsTimeForChests => !isEndNear && currentState != State.ChangeStage && subState != SubState.BossIsDying
        && (Mode.myType == GamePlayModeInfo.TypeGamePlay.Limited || IsTimeForGuests);

    private bool IsTimeForGuests => currentState is not (State.CreateWaveBoss or State.ChangeStage) && indexWave < indexWaveToFightBoss;

    public void CreateWaveMagicChest() => CreateWaveMagicChest(false);

    /// <summary>Helpers of a boss. Their pace is a share of their own; 0 is the slowest.</summary>
    public WaveLeaderController? CreateWaveMinionWhenInitFromBoss(List<WaveController> listWave, Action? onFinishedWaveLeader, float minionSpeedRatioWhenInitFromBoss)
    {
        if (listWave is not { Count: > 0 })
            return null;
        var leader = SpawnLeader();
        leader.Install(WaveLeaderController.TypePattern.monster, listWave, waveHpLevel, (int)MathF.Round(waveAttackLevel * minionSpeedRatioWhenInitFromBoss), onFinishedWaveLeader);
        leader.minionSpeedRatio = minionSpeedRatioWhenInitFromBoss;
        leader.SetUpCreateWave();
        return leader;
    }

    /// <summary>Everybody in sight dies and leaves gold.</summary>
    public void TurnAllMonstersToGold()
    {
        if (Battle.Mount is { } ship && Battle.poolManager?.effectGoldenExplosion is { } effect)
            Battle.effectManager?.CreateEffect(effect, ship.Object.Position);
        // The last ones of a wave may have no leader any more.
        foreach (var wave in Pools.Of(Constant.poolNameWave).CopySpawned())
            wave.Get<WaveController>()?.TurnAllMonstersToGold();
    }

    protected override void OnCreated()
    {
        callForSuperShot = _ => CreateWaveMagicChest(true);
        EventSystemServiceStatic.AddListener(this, callForSuperShotName, callForSuperShot);
    }

    protected override void OnDestroyed() => EventSystemServiceStatic.RemoveListener(this, callForSuperShotName, callForSuperShot);

    private void StartGuests()
    {
        int stage = Mode.GetIndexStageFromWaveManager(indexStage);
        if (Mode.canSummonMagicChest)
            magicChests ??= StartRoutine(Chests(Mode.GetTimeToSummonWaveMagicChest(stage), () => CanSummonMagicChest, CreateWaveMagicChest));
        if (Mode.canSummonBoostersChest && Mode.pathsWaveBoostersChest.Count > 0)
            boosterChests ??= StartRoutine(Chests(Mode.GetTimeToSummonBoostersChest(stage), () => true, CreateWaveBoostersChest));
        if (Mode.canSummonWaveSaveHostage)
            hostages ??= StartRoutine(Chests(Mode.GetTimeToSummonWaveMagicChest(stage), () => true,
                () => Guest(WaveLeaderController.TypePattern.save_hostage, GamePlayModeInfo.LoadWaves(Mode.pathsWaveSaveHostage))));
        if (Mode.canSummonMeteor)
            meteors ??= StartRoutine(Meteors());
        if (HasOnlyMiniBoss)
            miniBoss ??= StartRoutine(MiniBoss(Map!.miniBossConfig!));
        foreach (var info in listWaveEventInfoCached)
            StartRoutine(EventMonster(info));
        listWaveEventInfoCached.Clear();
    }

    private void StopChests()
    {
        magicChests?.Stop();
        magicChests = null;
    }

    /// <summary>An egg lies in one of the battle's chests.</summary>
    private void DrawChestOfEgg()
    {
        var range = Mode.randomIndexMagicChestContainEgg;
        if (Mode is StoryModeInfo { customTimeboxWeight: { Count: > 0 } custom })
        {
            int map = DataManager.Instance.storyModeData.currentMapSelected;
            range = (custom.Find(entry => entry.toStage >= map) ?? custom[^1]).overrideRandomIndexMagicChestContainEgg ?? range;
        }
        else if (DataManager.Instance.missionData.HasOpenMission(MissionInfomation.MissionValueType.CollectEggDuringEndless))
            range = Mode.randomIndexMagicChestContainEggPrioritized;
        float index = World.Random.Range((int)range.min, (int)range.max + 1);
        indexOfMagicChestContainEgg = (int)(index - index * MathF.Max(percentValueDropEggEarly, 0) / 100);
        var chest = Mode.randomIndexMagicChestContainAdditionalReward;
        bool canHoldChest = chest != null && (BattleMode.Current.IsStory || BattleMode.Current.IsLeague) && StageUnlockFeatureController.Instance.IsUnlocked(UnlockFeatureType.Video_reward_box);
        indexOfMagicChestContainAdditionalRewardChest = !canHoldChest ? int.MaxValue : World.Random.Range((int)chest!.min, (int)chest.max + 1);
    }

    private IEnumerator Chests(RandomValue seconds, Func<bool> isAllowed, Action create)
    {
        float factor = 1 - percentDecreaseMagicalChestCountdown / 100;
        if (GameSetting.IsDemoShip)
            seconds = new(GameSetting.DemoTimGenChest, GameSetting.DemoTimGenChest);
        float left = seconds.Random() * factor;
        while (Battle.currentState != GamePlayManager.State.endgame)
        {
            yield return null;
            if (!IsTimeForChests || !isAllowed() || (left -= Time.Delta) > 0)
                continue;
            create();
            left = seconds.Random() * factor;
        }
    }

    private void CreateWaveMagicChest(bool withSuperShot) =>
        Guest(WaveLeaderController.TypePattern.magicChest, Mode.listWaveMagicChest, withSuperShot: withSuperShot);

    /// <summary>From now on nobody can shoot at a chest or stay with a captive. Chests in view open by themselves, and none sets out any more.</summary>
    private void SettleGifts()
    {
        foreach (var enemy in GamePlayManager.instance?.enemyContainer?.listEnemies.ToArray() ?? [])
        {
            if (enemy is MagicChestController { IsInsideView: true })
                enemy.SetUpDie();
        }
        foreach (var leader in listWaveSpawned)
        {
            if (leader is { isInstalled: true, HasBroughtAll: false, currentTypePattern: WaveLeaderController.TypePattern.magicChest or WaveLeaderController.TypePattern.save_hostage })
                leader.EndWaves();
        }
    }

    /// <summary>Groups of the stage's own monsters, all at once, for a ship that runs over them.</summary>
    public void CreateWavesForDash(int count)
    {
        var known = listWaveMonsterInfo.SelectMany(wave => wave.listWaveMonster).Where(wave => !wave.PreventWaveOverlap).ToList();
        var picked = new List<WaveController>();
        for (int i = 0; i < count && known.Count > 0; i++)
        {
            picked.Add(World.Random.Pick(UtilityForWaveManager.Apart(known, picked, static wave => wave.Object.Template!.Path)));
            Guest(WaveLeaderController.TypePattern.eventMonster, [picked[^1]]);
        }
    }

    /// <summary>Not for nothing.</summary>
    private void CreateWaveBoostersChest()
    {
        if (Battle.Mount is { immortal: false } && currentState != State.CreateWaveBoss && DOBoostersDroprateConfig.Instance.GetItemDrop(GameSetting.gamePlayMode) != null)
            Guest(WaveLeaderController.TypePattern.magicChest, GamePlayModeInfo.LoadWaves(Mode.pathsWaveBoostersChest));
    }

    private IEnumerator Meteors()
    {
        while (Battle.currentState != GamePlayManager.State.endgame)
        {
            float left = timeToMeteors.Random();
            while (left > 0)
            {
                yield return null;
                if (IsTimeForGuests)
                    left -= Time.Delta;
            }
            bool isOver = false;
            if (Guest(WaveLeaderController.TypePattern.meteor, GamePlayModeInfo.LoadWaves(Mode.pathsWaveMeteor), () => isOver = true) == null)
                yield break;
            yield return Wait.Until(() => isOver);
        }
    }

    private IEnumerator MiniBoss(MiniBossConfig config)
    {
        // Outside the stage's waves of monsters it would never come.
        int wave = Math.Clamp((int)config.rangeWaveSpawn.Random(), 1, Math.Max(indexWaveToFightBoss - 1, 1));
        yield return Wait.Until(() => indexWave >= wave);
        if (GamePlayModeInfo.LoadWave(config.pathToMiniBoss) is not { } template)
            yield break;
        isSpawnedMiniBoss = true;
        TellOfBoss();
        Guest(WaveLeaderController.TypePattern.mini_boss, [template], () =>
        {
            isMiniBossDied = true;
            TellOfBoss();
        }, PauseAfterBoss, toughness: config.toughness);
    }

    private IEnumerator EventMonster(WaveEventInfo info)
    {
        for (float left = info.timeSummon; left > 0; left -= IsTimeForGuests ? Time.Delta : 0)
            yield return null;
        if (Battle.IsEnding)
            yield break;
        guestsOfEvents++;
        waveAttackLevel = Mode.GetWaveAttackLevelInWaveManager(indexWave);
        Guest(WaveLeaderController.TypePattern.eventMonster, [info.currentWaveController!], () => guestsOfEvents--);
    }

    private WaveLeaderController? Guest(WaveLeaderController.TypePattern type, List<WaveController> waves, Action? onFinished = null, float pause = 0, float toughness = 1, bool withSuperShot = false)
    {
        if (waves.Count == 0)
            return null;
        var leader = SpawnLeader();
        leader.Install(type, waves, (int)MathF.Round(waveHpLevel * toughness), waveAttackLevel, onFinished, lifeTimeBonus: pause);
        leader.forceDropSuperShotForMagicChestWave = withSuperShot;
        leader.SetUpCreateWave();
        return leader;
    }
}
