using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What the operators changed about waves.</summary>
public static class WaveRules
{
    /// <summary>Waves of up to three formations by appearance rates, and sequences. Otherwise as many as the wave has room for.</summary>
    public static bool UseLvlDesignAug23 => RemoteTables.Read(FirebaseRemoteConfigKey.kLevelDesignAug23, 1) == 1;

    /// <summary>From this map of the story on formations are mixed.</summary>
    public static int StageUnlockMixedWave => RemoteTables.Read(FirebaseRemoteConfigKey.kStageUnlockMixedWave, 10);
}

/// <summary>Draws a stage's waves from the formations of its monster types.</summary>
public static class UtilityForWaveManager
{
    private const int StagesToWanted = 3;

    private static Rng Random => World.Current.Random;

    /// <summary>Nobody has to wait for bombs that seldom come.</summary>
    private static bool AreBombsWanted => GamePlayManager.instance is { waveManager: { } waves } && waves.indexStage % StagesToWanted == 0
        && DataManager.Instance.missionData.IsWeeklyMissionActive(MissionInfomation.MissionValueType.KillMonstersWithMonster21Bomb);

    /// <summary>The formations that a stage can use: of each group some types, of each type all.</summary>
    /// <param name="isUsed">Which types count; a draw of another one gives nothing.</param>
    public static List<WavePatternInfo> GetAllWavePatterns(List<ListWaveTypeInfo>? listWaveTypeInfo, Predicate<MonsterTypeInfo>? isUsed = null)
    {
        var chosen = new List<MonsterTypeInfo>();
        bool areBombsWanted = AreBombsWanted;
        int weightOfWanted = GameInformation.instance.endlessModeInfo.monster21OverrideWeightForMission;
        foreach (var group in listWaveTypeInfo ?? [])
        {
            var types = group.listMonsterTypeInfo;
            int count = group.DrawCount();
            if (count >= types.Count)
            {
                chosen.AddRange(types.Select(type => type.monsterTypeInfo));
                continue;
            }
            for (int i = 0; i < count; i++)
                chosen.Add(Draw(types, type => areBombsWanted && type.monsterTypeInfo.typeEnemy == IEnemyController.TypeEnemy.Monster_21 ? weightOfWanted : type.weight).monsterTypeInfo);
        }
        if (isUsed != null)
            chosen.RemoveAll(type => !isUsed(type));
        if (BattleMode.Current.IsLeague)
            chosen.AddRange(FeaturedTypes().Except(chosen));
        return [.. chosen.SelectMany(type => type.ValidPatterns)];
    }

    /// <summary>Those that come in an order, for the map that the player has reached.</summary>
    public static List<WavePatternInfo> GetAllSequencePatterns(List<ListWaveTypeInfo>? listWaveTypeInfo)
    {
        int map = DataManager.Instance.storyModeData.currentMap;
        return !WaveRules.UseLvlDesignAug23 ? [] : [.. (listWaveTypeInfo ?? []).SelectMany(group => group.listSequenceWave)
            .Where(pattern => pattern.MinStoryStage <= map && map <= pattern.MaxStoryStage)];
    }

    /// <summary>The waves after <paramref name="indexWave"/> up to the boss.</summary>
    /// <param name="limitOf">How much room a wave has.</param>
    /// <param name="weightLimitShiftRate">The share of it at first; it comes back wave by wave.</param>
    public static List<WaveMonsterInfo> GetListWaveMonsterInfoInStage(int indexWave, int indexWaveToFightBoss, float weightLimitShiftRate,
        List<WavePatternInfo> sequence, List<WavePatternInfo> patterns, Func<int, float, float> limitOf) =>
        Build(indexWave, indexWaveToFightBoss, weightLimitShiftRate, sequence, limitOf,
            (_, limit) => Pick(patterns.FindAll(pattern => pattern.wavePatternWeight <= limit), limit));

    /// <summary>The same for a stage whose waves begin with a script.</summary>
    public static List<WaveMonsterInfo> GetListWaveMonsterInfoInStageWithTheme(int indexWave, int indexWaveToFightBoss, float weightLimitShiftRate,
        List<WavePatternInfo> patterns, Func<int, float, float> limitOf, ScriptInTheme scriptInTheme) =>
        Build(indexWave, indexWaveToFightBoss, weightLimitShiftRate, [], limitOf, (wave, limit) =>
        {
            var picked = new List<WavePatternInfo>();
            foreach (var pattern in scriptInTheme.listPatterns.ElementAtOrDefault(wave - indexWave - 1)?.listWavePatternInfo ?? [])
            {
                picked.Add(pattern);
                if ((limit -= pattern.wavePatternWeight) < 0)
                    return picked;
            }
            return [.. picked, .. FillRoom(patterns.FindAll(pattern => pattern.wavePatternWeight <= limit), limit)];
        });

    /// <summary>The same with obstacles: some waves of the stage's range bring one of them, each at most once, and nothing else.</summary>
    public static List<WaveMonsterInfo> GetListWaveMonsterInfoInStageForTowerOfTrials(LimitedStageInfo limitedStageInfo, int indexWave, int indexWaveToFightBoss,
        float weightLimitShiftRate, List<WavePatternInfo> sequence, Func<int, float, float> limitOf)
    {
        var obstacles = GetAllWavePatterns(limitedStageInfo.listWaveTypeInfo, limitedStageInfo.listObstacleTypeInfo.Contains);
        var monsters = GetAllWavePatterns(limitedStageInfo.listWaveTypeInfo, type => !limitedStageInfo.listObstacleTypeInfo.Contains(type));
        int first = Math.Max(limitedStageInfo.minIndexForObstacle, 1);
        int last = Math.Max(Math.Min(indexWaveToFightBoss - 1, limitedStageInfo.maxIndexForObstacle), first);
        var places = Enumerable.Range(first, last - first + 1).ToList();
        Random.Shuffle(places);
        var withObstacle = places.Take(limitedStageInfo.numWaveHasObstacle).ToHashSet();
        return Build(indexWave, indexWaveToFightBoss, weightLimitShiftRate, sequence, limitOf, (wave, limit) =>
        {
            if (!withObstacle.Contains(wave) || obstacles.Count == 0)
                return Pick(monsters.FindAll(pattern => pattern.wavePatternWeight <= limit), limit);
            var picked = PickByRate(obstacles.FindAll(pattern => pattern.wavePatternWeight <= limit), most: 1);
            obstacles.RemoveAll(picked.Contains);
            return picked;
        });
    }

    private static List<WaveMonsterInfo> Build(int indexWave, int indexWaveToFightBoss, float weightLimitShiftRate,
        List<WavePatternInfo> sequence, Func<int, float, float> limitOf, Func<int, float, List<WavePatternInfo>> pick)
    {
        var list = new List<WaveMonsterInfo>();
        // Equal numbers stay in the author's order.
        var waiting = new Queue<WavePatternInfo>(sequence.OrderBy(pattern => pattern.StartIndex));
        for (int wave = indexWave + 1; wave < indexWaveToFightBoss; wave++)
        {
            List<WavePatternInfo> picked;
            if (waiting.TryPeek(out var next) && (next.StartIndex < 0 || next.StartIndex < wave))
                picked = [waiting.Dequeue()];
            else
            {
                picked = pick(wave, limitOf(wave, weightLimitShiftRate));
                weightLimitShiftRate = MathF.Min(weightLimitShiftRate + 0.1f, 1);
            }
            list.Add(new(wave, [.. picked.Select(Load).OfType<WaveController>()]));
        }
        return list;
    }

    private static List<WavePatternInfo> Pick(List<WavePatternInfo> candidates, float limit) =>
        WaveRules.UseLvlDesignAug23 ? PickByRate(candidates, WaveLeaderController.MaxSubStageStoryMode) : FillRoom(candidates, limit);

    /// <summary>Monsters that the player asked for.</summary>
    private static IEnumerable<MonsterTypeInfo> FeaturedTypes() => DataManager.Instance.featuredMonsters is not { Count: > 0 } featured ? []
        : Assets.LoadFolder<MonsterTypeInfo>("battle/kinds").Where(type => featured.Contains((int)type.typeEnemy));

    private static WaveController? Load(WavePatternInfo pattern)
    {
        var original = pattern.GetWaveController;
        if (original != null && WaveRules.UseLvlDesignAug23)
            original.PreventWaveOverlap = pattern.PreventWaveOverlap;
        return original;
    }

    /// <summary>Formations that came often lately, in this battle and before, come less.</summary>
    private static List<WavePatternInfo> PickByRate(List<WavePatternInfo> candidates, int most)
    {
        var picked = new List<WavePatternInfo>();
        var working = new List<WavePatternInfo>(candidates);
        Random.Shuffle(working);
        while (picked.Count < most && working.Count > 0)
        {
            var pattern = Draw(Apart(working, picked, static pattern => pattern.wavePatternPath), RateLeft);
            picked.Add(pattern);
            working.Remove(pattern);
            GamePlayManager.AddSpawnedAppreanceRate(pattern.waveInstanceId, pattern.waveAppearanceRate * 0.5f);
        }
        return picked;
    }

    /// <summary>
    /// Those that want other places than what was picked, if there are any, else those that were not picked themselves: two foes in one place look
    /// like one. Formations with a squad in common ("trio", "trio+pair") share its places, whoever flies in them.
    /// </summary>
    internal static List<T> Apart<T>(List<T> candidates, List<T> picked, Func<T, string> pathOf) where T : class
    {
        var squads = picked.SelectMany(one => SquadsOf(pathOf(one))).ToHashSet();
        var apart = candidates.FindAll(one => !squads.Overlaps(SquadsOf(pathOf(one))));
        if (apart.Count == 0)
            apart = candidates.FindAll(one => !picked.Contains(one));
        return apart.Count > 0 ? apart : candidates;
    }

    private static string[] SquadsOf(string path) => path[(path.LastIndexOf('/') + 1)..].Split('-')[0].Split('+');

    private static float RateLeft(WavePatternInfo pattern)
    {
        float rate = pattern.waveAppearanceRate - GamePlayManager.GetSpanwedAppranceRate(pattern.waveInstanceId);
        if (rate >= 0)
            return rate;
        GamePlayManager.ResetSpawnRate(pattern.waveInstanceId);
        return pattern.waveAppearanceRate;
    }

    /// <summary>The older design: as many formations as the wave has room for.</summary>
    private static List<WavePatternInfo> FillRoom(List<WavePatternInfo> candidates, float room)
    {
        var picked = new List<WavePatternInfo>();
        var working = new List<WavePatternInfo>(candidates);
        while (working.Count > 0)
        {
            var pattern = Draw(working, candidate => candidate.waveAppearanceRate);
            picked.Add(pattern);
            room -= MathF.Max(pattern.wavePatternWeight, 0.1f);
            working.RemoveAll(candidate => candidate.wavePatternWeight > room || picked.Count(other => other == candidate) >= candidate.waveNumberOfConcurrentWave);
        }
        return picked;
    }

    /// <summary>Where nothing has any weight the first one comes: a wave is never empty.</summary>
    private static T Draw<T>(List<T> list, Func<T, float> weightOf) where T : class => Weightable.Draw(list, weightOf) ?? list[0];
}
