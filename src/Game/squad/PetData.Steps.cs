using Cindertide.Engine;

namespace Cindertide.Game;

// What each step of a drone's growth takes. -1 means that there is no such step.
public partial class PetData
{
    public const int levelMax = 70;
    public const int levelEvolutionMax = 7;

    private static readonly int[] goldNeedToEvolve = [0, 1000, 3000, 9000, 12000, 25000, 50000];
    private static readonly int[] goldNeedToUpgradePassiveSkill = [0, 1000, 3000, 9000, 27000, 81000];

    /// <summary>By the number of skills that are kept.</summary>
    private static readonly int[] diamondNeedToRerollPassiveSkill = [50, 100, 200, 400, 600];

    public static bool IsMaxLevel(int level) => level >= levelMax;

    public static bool IsMaxLevelEvolution(int levelEvolution) => levelEvolution >= levelEvolutionMax;

    /// <summary>Dearer from level 60 on.</summary>
    public static int ExpNeedToUpLevel(int level) =>
        level < 0 || IsMaxLevel(level) ? -1 : 200 * Math.Min(level, 60) + 500 * Math.Max(level - 60, 0);

    /// <summary>At this level only more stars let a drone grow on.</summary>
    public static int NextLvToEvolve(int levelEvolution) => HasNextStar(levelEvolution) ? 10 * levelEvolution : -1;

    /// <summary>The fewest that a drone of this level can have.</summary>
    public static int StarsAt(int level) => Math.Clamp((level + 9) / 10, 1, levelEvolutionMax);

    public static bool CanEvolve(int levelEvolution, int level) => level == NextLvToEvolve(levelEvolution);

    public static int GoldNeedToEvolve(int levelEvolution) => Step(goldNeedToEvolve, levelEvolution);

    public static int PetsSacrificeNeedToEvolve(int levelEvolution) => HasNextStar(levelEvolution) ? levelEvolution : -1;

    public static int GoldNeedToUpgradePassiveSkill(int level) => Step(goldNeedToUpgradePassiveSkill, level);

    public static int PetsSacrificeNeedToUpgradePassiveSkill() => 1;

    public static int PetsSacrificeNeedToRerollPassiveSkill() => 1;

    public static int DiamondNeedToRerollPassiveSkill(int numSkillLocked)
    {
        int price = Step(diamondNeedToRerollPassiveSkill, numSkillLocked);
        if (price < 0)
            World.Current.Log.Error("_numSkillLocked is wrong");
        return price;
    }

    public static int MaxSkillCanBeLocked(int levelEvolution) => Math.Clamp(levelEvolution - 1, 0, 3);

    /// <summary>All that a drone has learnt since it was new.</summary>
    public static int TotalExpEarned(int level, int exp)
    {
        for (int i = Math.Min(level, levelMax) - 1; i > 0; i--)
            exp += ExpNeedToUpLevel(i);
        return exp;
    }

    private static bool HasNextStar(int levelEvolution) => levelEvolution >= 0 && !IsMaxLevelEvolution(levelEvolution);

    private static int Step(int[] table, int index) => index >= 0 && index < table.Length ? table[index] : -1;
}
