using Cindertide.Engine;

namespace Cindertide.Game;

// What levels, stars and skills of ships cost and bring. The index is the level of what is raised; -1 stands for "no such step".
public partial class MountData
{
    public const int levelEvolutionMax = 20;

    /// <summary>The screens name it when they explain the rule of today.</summary>
    public const int oldLevelEvolutionMax = 10;

    /// <summary>The highest level, by stars.</summary>
    private static readonly int[] _levelNeedToEvolve =
        [0, 10, 25, 40, 60, 80, 100, 120, 140, 160, 180, 200, 220, 240, 260, 280, 300, 325, 350, 375, 400];

    private static readonly float[] _growthValue =
        [0, 50, 60, 70, 80, 90, 110, 130, 150, 170, 200, 230, 260, 300, 350, 400, 450, 500, 550, 600, 700];

    private static readonly int[] _numSoulStonesNeedToEvolve =
        [30, 50, 100, 150, 200, 250, 300, 350, 400, 450, 500, 550, 600, 650, 700, 800, 1000, 1200, 1500, 2000];

    private static readonly int[] _goldNeedToUpgradeSkill = [0, 1000, 3000, 9000, 27000];
    private static readonly int[] _soulStoneNeedToUpgradeSkill = [0, 30, 90, 270, 810];

    /// <summary>As many points as the level costs gold.</summary>
    public static int ExpNeedToUpLevel(int level) => GoldNeedToUpLevel(level);

    public static int GoldNeedToUpLevel(int level) => Entry(DOShipDataConfig.Instance.goldNeedToUpLevel, level);

    /// <summary>Percent of the gun's damage that each level adds.</summary>
    public static float GrowthValue(int levelEvolution) => Entry(World.Current.Get<Growth>().Table, levelEvolution);

    /// <summary>How far a ship has grown, in levels of one with a single star. Its special skill keeps up with its guns by them.</summary>
    public static int GrownLevel(int level, int levelEvolution) => Math.Max((int)MathF.Round(level * GrowthValue(levelEvolution) / GrowthValue(1)), 1);

    public static int levelMax(int levelEvolution) => _levelNeedToEvolve[Math.Clamp(levelEvolution, 0, levelEvolutionMax)];

    public static bool IsMaxLevelEvolution(int levelEvolution) => levelEvolution >= levelEvolutionMax;

    /// <summary>The stars that a level asks for.</summary>
    public static int LevelEvolutionAt(int level) => level < 1 ? -1 : Array.FindIndex(_levelNeedToEvolve, cap => cap >= level);

    public static int NumSoulStonesNeedToEvolve(IMountInfo.MountType mountType, int levelEvolution)
    {
        int own = Entry(ShipShardCustomData.GetCustomShardData(mountType)?.shardNeedToEvolve ?? [], levelEvolution);
        return own >= 0 && levelEvolution < levelEvolutionMax ? own : Entry(_numSoulStonesNeedToEvolve, levelEvolution);
    }

    /// <summary>All stars that the ship starts with are paid for.</summary>
    public static int NumShardNeedToUnlock(IMountInfo.MountType mountType, int levelEvolution) =>
        ShipShardCustomData.GetCustomShardData(mountType)?.shardNeedToUnlock
        ?? Enumerable.Range(0, Math.Max(levelEvolution, 0)).Sum(star => NumSoulStonesNeedToEvolve(mountType, star));

    /// <summary>Stars cost no gold.</summary>
    public static int GoldNeedToEvolve(int levelEvolution) => levelEvolution is >= 0 and < levelEvolutionMax ? 0 : -1;

    public static int GoldNeedToUpgradePassiveSkill(int level) => Entry(_goldNeedToUpgradeSkill, level);

    public static int SoulStoneNeedToUpgradePassiveSkill(int level) => Entry(_soulStoneNeedToUpgradeSkill, level);

    public static int GoldNeedToUpgradeActiveSkill(int level) => Entry(_goldNeedToUpgradeSkill, level);

    public static int SoulStoneNeedToUpgradeActiveSkill(int level) => Entry(_soulStoneNeedToUpgradeSkill, level);

    public static float GetAtkPowerOfMountAtLevel(MountDetail mountDetail, int level, int levelEvolution)
    {
        if (mountDetail?.KnownInfo?.gunInfo is not { } gun)
            return 0;
        float attack = gun.basicDamage + GrowthValue(levelEvolution) * (gun.basicDamage * level) / 100;
        float vip = mountDetail.currentVipAtkBonusPercent;
        return vip > 0 ? attack + attack * vip / 100 : attack;
    }

    /// <summary>Parts that fit every ship.</summary>
    public static bool EnableUseGenricShipShard(MountDetail mountDetail) => true;

    private static int Entry(IReadOnlyList<int> table, int index) => index >= 0 && index < table.Count ? table[index] : -1;

    private static float Entry(IReadOnlyList<float> table, int index) => index >= 0 && index < table.Count ? table[index] : -1;

    /// <summary>The growth table, or the remote one that takes its place as soon as it is there.</summary>
    private sealed class Growth
    {
        private string text;
        private IReadOnlyList<float> table = _growthValue;

        public IReadOnlyList<float> Table
        {
            get
            {
                string newText = FirebaseInit.GetValueRemoteConfig(FirebaseRemoteConfigKey.kShipGrowthValue);
                if (!ReferenceEquals(text, newText))
                {
                    text = newText;
                    var remote = RemoteTables.Read<List<float>>(FirebaseRemoteConfigKey.kShipGrowthValue, []);
                    table = remote.Count >= _growthValue.Length ? remote : _growthValue;
                }
                return table;
            }
        }
    }
}
