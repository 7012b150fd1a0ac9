using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game;

// A stage is made ready behind the loading screen or the clouds: its waves are drawn, and the pools hold all that it can show
// at the same time, so that nothing is created during play.
public partial class WaveManager
{
    private const int MostShots = 50;

    private List<WaveMonsterInfo> listWaveMonsterInfo = [];

    /// <summary>Null when the stage ends without a boss.</summary>
    private WaveController waveBossCached;

    /// <summary>Makes a stage's list of waves, and ready objects for them.</summary>
    public virtual IEnumerator CreatePoolOfEnemies(bool isStartGame)
    {
        if (!isInstalled)
            yield break;
        GenerateListOfWaves();
        var needs = new Dictionary<(string Pool, Template Template), int>();
        foreach (var wave in listWaveMonsterInfo)
            Need(needs, wave.listWaveMonster);
        Need(needs, Mode.canSummonMagicChest ? Mode.listWaveMagicChest : []);
        Need(needs, Originals(Mode.pathsWaveBoostersChest));
        Need(needs, Mode.canSummonMeteor ? Originals(Mode.pathsWaveMeteor) : []);
        if (waveBossCached != null)
            Need(needs, [waveBossCached]);
        if (!isStartGame)
        {
            var kept = needs.Keys.Select(need => need.Template).ToHashSet();
            foreach (string pool in (string[])[Constant.poolNameBoss, Constant.poolNameMonster, Constant.poolNameWave])
                RemoveIdle(Pools.Of(pool), kept);
        }
        foreach (var ((pool, template), count) in needs)
        {
            if (isStartGame)
                Pools.Of(pool).Preload(template, count);
            else
                yield return Pools.Of(pool).PreloadGradually(template, count);
        }
    }

    private void GenerateListOfWaves()
    {
        int stage = Mode.GetIndexStageFromWaveManager(indexStage);
        waveBossCached = HasBoss && GamePlayModeInfo.LoadWave(Mode.GetPathWaveBoss(indexStage)) is { } boss ? boss : null;
        var types = Mode is UnLimitedModeInfo endless ? endless.GetEndLessStageInfoAtIndexStage(indexStage)?.listWaveTypeInfo
            : Map?.listStagesInfo.ElementAtOrDefault(stage)?.listWaveTypeInfo;
        var sequence = Mode.myType == GamePlayModeInfo.TypeGamePlay.Limited ? UtilityForWaveManager.GetAllSequencePatterns(types) : [];
        listWaveMonsterInfo = UtilityForWaveManager.GetListWaveMonsterInfoInStage(
            indexWave, indexWaveToFightBoss, weightLimitShiftRate, sequence, UtilityForWaveManager.GetAllWavePatterns(types), Mode.GetWeightLimitOfWaveManager);
        Battle.collectionInfo.totalWave += listWaveMonsterInfo.Sum(wave => wave.listWaveMonster.Count) + (waveBossCached == null ? 0 : 1);
    }

    /// <summary>The most that one group of waves shows at the same time.</summary>
    private static void Need(Dictionary<(string, Template), int> needs, List<WaveController> waves)
    {
        var together = new Dictionary<(string, Template), int>();
        foreach (var wave in waves)
        {
            Add(Constant.poolNameWave, wave.Object.Template, 1);
            foreach (var container in wave.monsters)
            {
                if (container.defaultPrefab == null)
                    continue;
                Add(container.prefabPoolName, container.defaultPrefab, 1);
                foreach (var part in container.defaultPrefab.Get<IEnemyController>()?.listPrefabNeedToCreateInPool ?? [])
                    Add(PoolOf(part.myType), part.prefab, part.quantity);
            }
        }
        foreach (var (need, count) in together)
            needs[need] = Math.Max(needs.GetValueOrDefault(need), count);

        void Add(string pool, Template template, int count)
        {
            int sum = together.GetValueOrDefault((pool, template)) + count;
            together[(pool, template)] = pool is Constant.poolNameMonster or Constant.poolNameWave ? sum : Math.Min(sum, MostShots);
        }
    }

    private static string PoolOf(PrefabNeedToCreateInPool.Type type) => type switch
    {
        PrefabNeedToCreateInPool.Type.Enemy => Constant.poolNameMonster,
        PrefabNeedToCreateInPool.Type.Bullet => Constant.poolNameBulletsOfEnemy,
        PrefabNeedToCreateInPool.Type.Explosion => Constant.poolNameExplosion,
        _ => Constant.poolNameEffectOfEnemy,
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
