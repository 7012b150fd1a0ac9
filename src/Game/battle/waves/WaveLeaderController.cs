using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Brings one group of waves onto the field and reports when all of them are over. The kinds differ in what surrounds their
/// waves: a boss is announced, monsters fill the boss-approach bar and leave drops, the others just come.
/// </summary>
public class WaveLeaderController : Component
{
    public enum TypePattern
    {
        monster,
        magicChest,
        boss,
        eventMonster,
        meteor,
        gold_collect,
        save_hostage,
        mini_boss,
        bonus_stage,
    }

    /// <summary>The most waves that a story battle brings at once.</summary>
    public const int MaxSubStageStoryMode = 3;

    /// <summary>Drawing order of waves that are nobody's next.</summary>
    private const int OrderOfSpecialWaves = 10;

    /// <summary>Seconds from a wave to the next of the same group.</summary>
    public float timeDelaySummonNextWave = 4;

    /// <summary>Scattered when the last wave of a group of monsters begins.</summary>
    public List<ItemTypeDrop> listItemCanDrop = [];

    /// <summary>The upper end is not drawn.</summary>
    public RandomValue numItemCanDrop = new();

    public float timeDelayToCreateItemAtLastPatern;

    /// <summary>Monsters of a wave that may still fly about when the next one comes. The last wave before a boss leaves nobody.</summary>
    public const int fewMonsters = 2;

    private readonly List<WaveController> listWaveCanSummon = [];
    private readonly List<WaveController> listWaveSpawned = [];
    private Action<IWaveController> waveFinished;
    private Action<WaveController> waveNearlyFinished;
    private Action? onJustFinished;
    private Action? onFinished;
    private int hpLvWave, atkLvWave;
    private int waveSummoned, numWaveFinished;
    private float dPercent;
    private float lifeTimeBonus;
    private bool isLastWave;
    private float percentMonsterToFinishWave;
    private bool isSummoning;
    private bool isFinishing;
    private RoutineSlot work;

    public TypePattern currentTypePattern { get; private set; }

    public bool isInstalled { get; private set; }

    /// <summary>The next magic chest holds a super shot.</summary>
    public bool forceDropSuperShotForMagicChestWave { get; set; }

    /// <summary>Its helpers' pace, when a boss called them; below 0 they keep their own.</summary>
    public float minionSpeedRatio { get; set; } = -1;

    private static GamePlayManager Battle => GamePlayManager.Current;

    /// <summary>In modes with an end nothing rains down for the helpers that a boss calls.</summary>
    private static bool IsTimeOfBoss => Battle.currentGamePlayInfo.myType == GamePlayModeInfo.TypeGamePlay.Limited && Battle.waveManager.indexWave >= Battle.waveManager.indexWaveToFightBoss;

    /// <summary>Its waves are made, announced or on the field, or it rests after them. Otherwise a fault has ended it.</summary>
    public bool IsAtWork => isInstalled && (work.IsRunning || listWaveSpawned.Exists(static wave => wave.IsAtWork));

    /// <summary>Nobody else is to come.</summary>
    public bool HasBroughtAll => isInstalled && !isSummoning && listWaveSpawned.TrueForAll(static wave => wave.HasAllCome);

    /// <summary>Nobody of its waves fights any more or is still to come.</summary>
    public bool IsSpent => isInstalled && !isSummoning && listWaveSpawned.TrueForAll(static wave => wave.IsSpent);

    /// <summary>On the way to the end of the stage. A boss's helpers are not.</summary>
    private bool IsCounted => IsMain && minionSpeedRatio < 0;

    private bool IsMain => currentTypePattern is TypePattern.monster or TypePattern.boss or TypePattern.bonus_stage;

    /// <param name="waves">Originals. Groups of monsters bring all of them, the other kinds one.</param>
    /// <param name="lifeTimeBonus">Seconds between the two callbacks.</param>
    /// <param name="totalPercent">The share of the boss-approach bar.</param>
    /// <param name="percentMonsterToFinishWave">The share of a wave's members that may be left, where the waves allow less.</param>
    public void Install(TypePattern type, IReadOnlyList<WaveController> waves, int hpLevel, int atkLevel, Action? onFinished = null,
        Action? onJustFinished = null, float lifeTimeBonus = 0, float totalPercent = 0, bool isLastWave = false, float percentMonsterToFinishWave = 0)
    {
        if (isInstalled)
            return;
        isInstalled = true;
        currentTypePattern = type;
        (hpLvWave, atkLvWave) = (hpLevel, atkLevel);
        (this.onFinished, this.onJustFinished, this.lifeTimeBonus, this.isLastWave) = (onFinished, onJustFinished, lifeTimeBonus, isLastWave);
        this.percentMonsterToFinishWave = percentMonsterToFinishWave;
        if (type == TypePattern.monster)
            listWaveCanSummon.AddRange(waves);
        else if (waves.Count > 0)
            listWaveCanSummon.Add(World.Random.Pick(waves));
        dPercent = totalPercent / Math.Max(listWaveCanSummon.Count, 1);
    }

    public void SetUpCreateWave()
    {
        if (!isInstalled || isSummoning)
            return;
        isSummoning = true;
        work.RestartSteps(this, Summon());
    }

    /// <summary>One of its waves wants the field for itself.</summary>
    public bool HasAnyPreventOverlapWave()
    {
        foreach (var wave in listWaveSpawned)
        {
            if (wave.PreventWaveOverlap)
                return true;
        }
        return false;
    }

    /// <summary>Nobody comes any more. Who is on the field belongs to no wave from here on.</summary>
    public void EndWaves()
    {
        foreach (var wave in listWaveSpawned)
            wave.Object.Despawn();
        SelfDestruction();
    }

    public void SelfDestruction() => Object.Despawn();

    protected override void OnCreated()
    {
        waveFinished = OnWaveFinished;
        // Who is left goes on, and nobody waits for them.
        waveNearlyFinished = wave =>
        {
            LetGo(wave);
            OnWaveFinished(wave);
        };
    }

    protected override void OnDespawned()
    {
        StopRoutines();
        // What their coins and gifts still have to tell belongs to no later life.
        foreach (var wave in listWaveSpawned)
            LetGo(wave);
        listWaveCanSummon.Clear();
        listWaveSpawned.Clear();
        onFinished = onJustFinished = null;
        waveSummoned = numWaveFinished = 0;
        isInstalled = isSummoning = isFinishing = forceDropSuperShotForMagicChestWave = false;
        minionSpeedRatio = -1;
    }

    /// <summary>It goes on and reports to nobody.</summary>
    private static void LetGo(WaveController wave) => (wave.Membership.OnFinished, wave.OnNearlyFinished) = (null, null);

    private IEnumerator Summon()
    {
        bool isAnnounced = currentTypePattern is TypePattern.boss or TypePattern.bonus_stage;
        while (listWaveCanSummon.Count > 0)
        {
            while (GamePlayManager.instance?.Mount == null)
                yield return null;
            var template = listWaveCanSummon[0];
            if (!isAnnounced && template.PreventWaveOverlap && Battle.waveManager.HasAnyPreventOverlapWaveActived())
            {
                // A group that was to bring nothing at all waits for its first wave's turn.
                if (currentTypePattern == TypePattern.monster && waveSummoned == 0 && listWaveCanSummon.Count == 1)
                    yield return null;
                else
                {
                    TakeNext();
                    Battle.collectionInfo.totalWave -= IsCounted ? 1 : 0;
                }
                continue;
            }
            TakeNext();
            var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(template.Object.Template!, default(System.Numerics.Vector2));
            (wave.PreventWaveOverlap, wave.percentMonsterToFinishedWave) = (template.PreventWaveOverlap,
                isLastWave ? 0 : MathF.Max(template.percentMonsterToFinishedWave, percentMonsterToFinishWave));
            listWaveSpawned.Add(wave);
            yield return wave.InstallMe(hpLvWave, atkLvWave, IsMain ? waveSummoned : OrderOfSpecialWaves);
            if (forceDropSuperShotForMagicChestWave)
                wave.Find<MagicChestController>()?.forceDropSuperShot = true;
            if (isAnnounced)
                yield return Announce(wave);
            if (minionSpeedRatio >= 0)
                wave.InstallMinionSpeedRatioWhenInitFromBoss(minionSpeedRatio);
            waveSummoned++;
            wave.Membership.OnFinished = waveFinished;
            (wave.fewMonsters, wave.OnNearlyFinished) = (fewMonsters, currentTypePattern == TypePattern.monster && !isLastWave ? waveNearlyFinished : null);
            wave.Run();
            // A garland of coins keeps nobody busy.
            if (currentTypePattern == TypePattern.monster && !wave.HasFoes)
                waveNearlyFinished(wave);
            if (currentTypePattern == TypePattern.monster)
                AfterMonsters();
            // Who is done early need not wait.
            for (float left = timeDelaySummonNextWave; left > 0 && listWaveCanSummon.Count > 0 && numWaveFinished < waveSummoned; left -= Time.Delta)
                yield return null;
        }
        isSummoning = false;
        CheckFinish();
    }

    /// <summary>The boss is nearer, whether this one comes or has no room.</summary>
    private void TakeNext()
    {
        listWaveCanSummon.RemoveAt(0);
        Battle.fightBossProgressBar?.AddProgress(dPercent);
    }

    private void AfterMonsters()
    {
        // The battle may have been left while its wave was made.
        if (GamePlayManager.instance == null)
            return;
        if (listWaveCanSummon.Count > 0 || listItemCanDrop.Count == 0 || IsTimeOfBoss)
            return;
        int count = World.Random.Range((int)numItemCanDrop.min, (int)numItemCanDrop.max);
        Battle.itemManager?.CreateItemsAfterWaveLeaderFinished(listItemCanDrop, count, 1, timeDelayToCreateItemAtLastPatern, new(-2, 2), new(-5, 5));
    }

    /// <summary>The display makes room for the boss's name, and the music changes. Should the last ship fall meanwhile, nothing comes back behind the result.</summary>
    private IEnumerator Announce(WaveController wave)
    {
        var battle = Battle;
        HudPart[] parts = [battle.btnPause, battle.collectObject, battle.mountHealthBar, battle.btnSkill, battle.lootItemIndicatorController];
        foreach (var part in parts)
            part?.Hide(true);
        battle.fightBossProgressBar?.Hide(true);
        if (currentTypePattern == TypePattern.bonus_stage)
        {
            yield return Wait.Seconds(1);
            if (battle.bonusStage != null)
                yield return battle.bonusStage.Hide();
        }
        else
        {
            var sounds = DataAudioList.Instance.listAudioInGamePlay;
            AudioManager.FadeMusic(0.5f, 0);
            AudioManager.PlaySound(sounds.bossWarning);
            var warning = IEnemyController.IsBigBoss(wave.Boss?.typeEnemy ?? default) ? battle.bigBossWarning ?? battle.bossWarning : battle.bossWarning;
            warning?.Show(wave.Boss?.element ?? default, wave.Boss?.myName ?? "", BattleMode.Current.LevelOfBoss);
            yield return UnlessOver(0.5f);
            AudioManager.PlaySound(sounds.bossComing);
            yield return UnlessOver(1);
            if (!battle.IsEnding)
            {
                if (wave.Boss is IBossController { music: { } own })
                    AudioManager.PlayMusic(own);
                else
                    AudioManager.PlayMusic(BattleMode.Current.BossMusic(sounds));
                // Its first bars are calm enough to stand beside the warning.
                AudioManager.FadeMusic(0.1f, 1);
            }
            yield return UnlessOver(1.5f);
            if (warning != null)
                yield return warning.Hide();
        }
        if (battle.IsEnding)
            yield break;
        foreach (var part in parts)
            part?.Show();

        Wait UnlessOver(float seconds) => Wait.Elapsed(() => battle.IsEnding ? 0 : seconds);
    }

    private void OnWaveFinished(IWaveController wave)
    {
        if (!listWaveSpawned.Remove((WaveController)wave))
        {
            World.Log.Error($"{((WaveController)wave).Object.Name} reports to a leader who has not sent it");
            return;
        }
        numWaveFinished++;
        if (IsCounted)
            WaveManager.CountCleared();
        CheckFinish();
    }

    private void CheckFinish()
    {
        if (isSummoning || isFinishing || !isInstalled || numWaveFinished < waveSummoned)
            return;
        isFinishing = true;
        work.RestartSteps(this, Finish());
    }

    private IEnumerator Finish()
    {
        onJustFinished?.Invoke();
        yield return Wait.Seconds(lifeTimeBonus);
        var finished = onFinished;
        SelfDestruction();
        finished?.Invoke();
    }
}
