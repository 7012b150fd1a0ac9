using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// A stage is made ready behind the loading screen or the clouds: its waves are drawn, and the pools hold all that it can show
// at the same time, so that nothing is created during play.
public partial class WaveManager
{
    private const int LeadersReady = 5;
    private const int DropsReady = 10;
    private const int ShotsOfGuests = 60;

    private List<WaveMonsterInfo> listWaveMonsterInfo = [];

    /// <summary>Null when the stage ends without a boss.</summary>
    private WaveController? waveBossCached;

    private ThemeDraw themes;

    /// <summary>Makes a stage's list of waves, and ready objects for them.</summary>
    public virtual IEnumerator CreatePoolOfEnemies(bool isStartGame)
    {
        if (!isInstalled)
            yield break;
        PrepareLeaders();
        GenerateListOfWaves();
        var needs = new StageNeeds();
        foreach (var wave in listWaveMonsterInfo)
            needs.Add(wave.listWaveMonster);
        foreach (var step in Script)
            needs.Add(step.Originals);
        needs.AddLateOnes(WaveLeaderController.fewMonsters);
        needs.Add(Mode.canSummonMagicChest ? Mode.listWaveMagicChest : []);
        needs.Add(GamePlayModeInfo.LoadWaves(Mode.pathsWaveBoostersChest));
        needs.Add(Mode.canSummonWaveSaveHostage ? GamePlayModeInfo.LoadWaves(Mode.pathsWaveSaveHostage) : []);
        needs.Add(Mode.canSummonMeteor ? GamePlayModeInfo.LoadWaves(Mode.pathsWaveMeteor) : []);
        needs.Add(listWaveEventInfoCached.Select(guest => guest.currentWaveController)!);
        if ((HasOnlyMiniBoss ? GamePlayModeInfo.LoadWave(Map!.miniBossConfig!.pathToMiniBoss) : waveBossCached) is { } boss)
            needs.Add([boss]);
        if (!isStartGame)
        {
            var kept = needs.Counts.Keys.Select(need => need.Template).ToHashSet();
            foreach (string pool in (string[])[Constant.poolNameBoss, Constant.poolNameMonster, Constant.poolNameWave])
                RemoveIdle(Pools.Of(pool), kept);
            // Helpers and chests of any stage may still fire them.
            foreach (var shots in Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools)
            {
                if (!kept.Contains(shots.Template) && shots.Spawned.Count == 0)
                    shots.Trim(ShotsOfGuests);
            }
        }
        if (!isStartGame)
            yield return MakeReady(needs);
        else
        {
            foreach (var ((pool, template), count) in needs.Counts)
                Pools.Of(pool).Preload(template, count);
        }
    }

    private static IEnumerator MakeReady(StageNeeds needs)
    {
        foreach (var ((pool, template), count) in needs.Counts)
            yield return Pools.Of(pool).PreloadGradually(template, count);
    }

    private static void PrepareLeaders()
    {
        if (Mode.currentPathOfWaveLeader is not { Length: > 0 } path || Assets.Load<Template>(path) is not { } template)
            return;
        Pools.Of(Constant.poolNameWaveLeader).Preload(template, LeadersReady);
        foreach (var drop in template.Get<WaveLeaderController>()!.listItemCanDrop)
        {
            foreach (var item in drop.item.Get<ItemHolderController>()?.listItemInfo.Select(info => info.item) ?? [drop.item])
                Pools.Of(Constant.poolNameItem).Preload(item, DropsReady);
        }
    }

    private void GenerateListOfWaves()
    {
        int stage = Mode.GetIndexStageFromWaveManager(indexStage);
        waveBossCached = HasBoss && GamePlayModeInfo.LoadWave(Mode.GetPathWaveBoss(indexStage)) is { } boss ? boss : null;
        var limited = Map?.listStagesInfo.ElementAtOrDefault(stage);
        var ofStage = StageOfEndless();
        var types = ofStage?.listWaveTypeInfo ?? limited?.listWaveTypeInfo;
        var sequence = Mode.myType == GamePlayModeInfo.TypeGamePlay.Limited ? UtilityForWaveManager.GetAllSequencePatterns(types) : [];
        if (BattleMode.Current.HasPlannedWaves && limited != null)
            listWaveMonsterInfo = UtilityForWaveManager.GetListWaveMonsterInfoInStageForTowerOfTrials(
                limited, indexWave, indexWaveToFightBoss, weightLimitShiftRate, sequence, Mode.GetWeightLimitOfWaveManager);
        else if (ofStage is EndlessStageThemeInfo { listScript: { Count: > 0 } scripts })
            listWaveMonsterInfo = UtilityForWaveManager.GetListWaveMonsterInfoInStageWithTheme(
                indexWave, indexWaveToFightBoss, weightLimitShiftRate, UtilityForWaveManager.GetAllWavePatterns(types), Mode.GetWeightLimitOfWaveManager, World.Random.Pick(scripts));
        else
            listWaveMonsterInfo = UtilityForWaveManager.GetListWaveMonsterInfoInStage(
                indexWave, indexWaveToFightBoss, weightLimitShiftRate, sequence, UtilityForWaveManager.GetAllWavePatterns(types), Mode.GetWeightLimitOfWaveManager);
        Battle.collectionInfo.totalWave += (Script.Count > 0 ? Script.Sum(static step => step.waves.Count) : listWaveMonsterInfo.Sum(static wave => Math.Min(wave.listWaveMonster.Count, MostAtOnce)))
            + (waveBossCached == null ? 0 : 1);
    }

    /// <summary>The share of them tells a beaten player how near he came.</summary>
    public static void CountCleared()
    {
        if (GamePlayManager.instance is { Mount: { } mount } battle && mount.currentState != IMountController.State.die)
            battle.collectionInfo.numWaveCleared++;
    }

    /// <summary>Null where stages have maps.</summary>
    private EndlessStageInfo? StageOfEndless() => Mode switch
    {
        UnLimitedModeInfo { isUsingNewSystem: true } themed => themed.pathsOfEndlessStagesInfo[(themes ??= new(themed.numEndlessStagesInfo)).Next(World.Random)].endlessStageInfo,
        UnLimitedModeInfo endless => endless.GetEndLessStageInfoAtIndexStage(indexStage),
        _ => null,
    };

    /// <summary>Who is still on the field goes on.</summary>
    private static void RemoveIdle(Pool pool, HashSet<Template> kept)
    {
        foreach (var subPool in pool.SubPools.ToArray())
        {
            if (!kept.Contains(subPool.Template) && subPool.Spawned.Count == 0)
                pool.Remove(subPool.Template);
        }
    }
}
