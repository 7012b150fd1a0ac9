using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The battle in a map: its stages, its drops, and how strong the enemies of each wave are.</summary>
public class MapDetail : DataAsset
{
    public BonusStageConfig bonusStageConfig = new();
    public MiniBossConfig? miniBossConfig;
    public GoldCollectConfig goldCollectConfig = new();
    public ItemDropConfig itemDropConfig = new();
    public HpLevelGenerator hpLevelGenerator = new();
    public AtkLevelGenerator atkLevelGenerator = new();
    public WeightLimitGenerator weightLimitGenerator = new();

    /// <summary>In the order of play.</summary>
    public List<LimitedStageInfo> listStagesInfo = [];

    /// <summary>Replaces the chests' own list when it is not empty.</summary>
    public List<ItemTypeDrop> listPowerUpCanDropFromMagicChest = [];

    public float multiGoldStageAllBossInTower = 1;

    /// <summary>How many times as long the boss of a stage stands as others of his level. One among the waves has help enough.</summary>
    public float toughnessOfBoss = 1;

    /// <summary>The share of their usual time that enemies take to the first shot.</summary>
    public float patienceOfEnemies = 1;

    /// <summary>The share of a wave's monsters that may be left when it counts as finished, 0 to 1.</summary>
    public float percentMonsterToFinishWave;

    /// <summary>Every stage is only its boss.</summary>
    public bool stageAllBoss => listStagesInfo.TrueForAll(stage => stage.numWaveToFightBoss < 2);

    public bool IsUseOnlyMiniBoss() => !string.IsNullOrEmpty(miniBossConfig?.pathToMiniBoss);

    public void RandomBoss() => listStagesInfo.ForEach(stage => stage.RandomBossID());

    /// <summary>One for each stage, and this version knows them.</summary>
    public bool HasBosses(List<int>? drawn) =>
        drawn?.Count == listStagesInfo.Count && listStagesInfo.Zip(drawn).All(static pair => pair.First.listBossID.Count == 0 || pair.First.listBossID.Contains(pair.Second));

    public void SetRandomBoss(List<int>? listRandomBossID)
    {
        for (int i = 0; i < listStagesInfo.Count && i < listRandomBossID?.Count; i++)
            listStagesInfo[i].randomBossID = listRandomBossID[i];
    }

    public class BonusStageConfig
    {
        public bool Enable;
        public List<WaveController> listBonusWaves = [];
    }

    public class GoldCollectConfig
    {
        public bool Enable;

        /// <summary>Formations.</summary>
        public int TotalWaveGold = 10;

        /// <summary>Units a second; 0 is 1.</summary>
        public float speed = 5;

        /// <summary>How high above the middle the formations begin, in halves of the view; 0 is just outside.</summary>
        public float ratioStartY;

        public List<string> pathsWaveGoldCollect = [];
    }

    /// <summary>Event tokens that enemies drop.</summary>
    public class ItemDropConfig
    {
        public float bossDropPercent;
        public RandomValue bossDropLimit = new();
        public float monsterPercent;
        public RandomValue monsterDropLimit = new();
        public float magicChestDropPercent;
        public RandomValue magicChestDropLimit = new();
    }

    public class HpLevelGenerator
    {
        public int minEnemyHpLevel = 1;
        public int maxEnemyHpLevel = 1;
        public float k;
        public float HPScale = 1;

        public void Scale(float factor) =>
            (minEnemyHpLevel, maxEnemyHpLevel) = ((int)MathF.Ceiling(minEnemyHpLevel * factor), (int)MathF.Ceiling(maxEnemyHpLevel * factor));

        public int GetCurrentHpLevel(int indexWave) => LevelCurve.At(indexWave, minEnemyHpLevel, maxEnemyHpLevel, k);

        /// <summary>With what the operators changed for this map of the story. Events follow the furthest map that the player has cleared.</summary>
        public int GetCurrentHpLevelRemote(int indexWave)
        {
            if (DataManager.Instance?.storyModeData is not { } story)
                return GetCurrentHpLevel(indexWave);
            var mode = BattleMode.Current;
            if (mode.IsExtraStage)
                return Level(StageOverrides.OfExtraStage(story.currentMapSelected, story.currentExtraMapSelected), indexWave);
            if (mode.IsStory)
            {
                int level = Level(StageOverrides.OfStoryMap(story.currentMapSelected), indexWave);
                return GameInformation.instance.IsEnableGachaWheel() && StageOverrides.HpScaleWithWheel(story.currentMapSelected) is { } scale
                    ? Math.Max(1, (int)MathF.Ceiling(scale * level))
                    : level;
            }
            return mode.FollowsTheStory && story.MapInfoAt(story.currentMap - 1)?.mapDetail is { } furthest
                ? (int)(HPScale * furthest.hpLevelGenerator.GetCurrentHpLevel(indexWave))
                : GetCurrentHpLevel(indexWave);
        }

        private int Level(HpCurve? curve, int indexWave) => curve is { } other ? LevelCurve.At(indexWave, other.Min, other.Max, other.K) : GetCurrentHpLevel(indexWave);
    }

    public class AtkLevelGenerator
    {
        public int minEnemyAttackLevel = 1;
        public int maxEnemyAttackLevel = 1;
        public float k;

        public int GetCurrentAtkLevel(int indexWave) => LevelCurve.At(indexWave, minEnemyAttackLevel, maxEnemyAttackLevel, k);
    }

    public class WeightLimitGenerator
    {
        public float minDensityLimit;
        public float maxDensityLimit;
        public float k;

        public float GetCurrentWeightLimit(int indexWave) => LevelCurve.Share(indexWave, k) * (maxDensityLimit - minDensityLimit) + minDensityLimit;
    }

    /// <summary>Starts at the lowest level and nears the highest, the faster the larger k.</summary>
    private static class LevelCurve
    {
        public static float Share(int indexWave, float k) => 1 - MathF.Exp(-k * indexWave);

        public static int At(int indexWave, int lowest, int highest, float k)
        {
            float level = MathF.Round(Share(indexWave, k) * (highest - lowest) + lowest);
            return level < 2 ? 1 : (int)level;
        }
    }
}

/// <summary>The boss that comes between the waves.</summary>
public class MiniBossConfig
{
    [PathOf<Template>]
    public string pathToMiniBoss = "";

    /// <summary>How many times as long it stands as others of its level.</summary>
    public float toughness = 1;

    /// <summary>Waves of the stage in which it can come.</summary>
    public RandomValue rangeWaveSpawn = new(1, 2);
}
