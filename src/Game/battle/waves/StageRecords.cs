using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One stage of a map that has a last one.</summary>
public class LimitedStageInfo
{
    public enum NextWave
    {
        /// <summary>When the one before is gone.</summary>
        Finished,

        /// <summary>After some seconds, whoever is still there.</summary>
        Timer,

        /// <summary>When something calls <see cref="WaveManager.CallNextWave"/>.</summary>
        Script,
    }

    /// <summary>What starts the next wave.</summary>
    public NextWave nextWave;

    public float secondsToNextWave = 8;

    /// <summary>The groups of monsters that the stage draws its waves from.</summary>
    public List<ListWaveTypeInfo> listWaveTypeInfo = [];

    /// <summary>Written by hand: these come in place of drawn ones. Only the story has such stages.</summary>
    public List<ScriptedWaves> overideStage = [];

    /// <summary>The boss wave is the last of them.</summary>
    public int numWaveToFightBoss;

    [PathOf<Template>]
    public string pathWaveBoss = "";

    /// <summary>In the tower of trials one of these comes instead.</summary>
    public List<int> listBossID = [];

    /// <summary>0 before the first draw.</summary>
    public int randomBossID { get; set; }

    /// <summary>The map shows the first stage's background.</summary>
    public string pathBg = "";

    public BackgroundDecorParticleType backgroundDecorParticleType;
    public RandomValue timeToSummonWaveMagicChest = new(9, 15);
    public RandomValue timeToSummonWaveBoosterChest = new(25, 40);
    public DODroprateItemGun gunDropRateConfig;

    // In the tower of trials: which waves can bring an obstacle, and how many of them do.
    public int minIndexForObstacle;
    public int maxIndexForObstacle;
    public int numWaveHasObstacle;
    public List<MonsterTypeInfo> listObstacleTypeInfo = [];

    /// <summary>-1 when there is nothing to draw from.</summary>
    public void RandomBossID() => randomBossID = listBossID.Count == 0 ? -1 : World.Current.Random.Pick(listBossID);

    /// <summary>The wave of the drawn boss; the stage's own without one.</summary>
    public string GetPathWaveBossByBossIDRandom()
    {
        if (randomBossID <= 0)
            return pathWaveBoss;
        var (format, first) = randomBossID switch
        {
            <= 2999 => ("Prefabs/Gameplay/Waves/WaveBoss/WaveBoss{0:00}", 1000),
            <= 3999 => ("Prefabs/Gameplay/Waves/WaveMiniBoss/WaveMiniBoss{0:00}", 3000),
            <= 4999 => ("Prefabs/Gameplay/Waves/WaveEasyMiniBoss/WaveEasyMiniBoss{0:00}", 4000),
            _ => ("Prefabs/Gameplay/Waves/WaveBossEasy/WaveBoss{0:00}Easy", 5000),
        };
        return FBUtils.SafeStringFormat(format, randomBossID - first);
    }
}

public enum BackgroundDecorParticleType
{
    None,
    Snow,
}

/// <summary>One stage of the endless mode.</summary>
public class EndlessStageInfo : DataAsset
{
    public List<ListWaveTypeInfo> listWaveTypeInfo = [];
    public RandomValue timeToSummonWaveMagicChest = new(9, 15);
    public DODroprateItemGun gunDropRateConfig;
}

/// <summary>The bosses that one endless stage can end with.</summary>
public class BossStageInfo
{
    [PathOf<Template>]
    public List<string> pathsWaveBoss = [];
}

/// <summary>How crowded the waves of the endless mode may be.</summary>
public class EndlessModeGenerator
{
    public float powerExponent = 0.22f;
    public float densityOffset = -3.5f;
    public float pointMultiplier = 1000;
    public float divider = 1;

    public float GetDensityLimit(int indexWave) => densityOffset + MathF.Pow(pointMultiplier * indexWave, powerExponent) / divider;
}
