using Cindertide.Engine;

namespace Cindertide.Game;

// What a level brings.
public partial class EquipmentItemData
{
    /// <summary>Every third level may bring a star, and a stat with it.</summary>
    private const int levelsToStar = 3;

    // Shares of what a stat was worth when the piece was new: the main one at each level, another one at those of the stars.
    private const float leastGrowth = 0.07f, mostGrowth = 0.1f;
    private const float leastLeap = 0.3f, mostLeap = 0.7f;

    /// <summary>The least and the most that the main stat can be worth after the next level.</summary>
    public (float Least, float Most) NextPrimaryValue => (primaryStat.value + primaryStat.baseValue * leastGrowth, primaryStat.value + primaryStat.baseValue * mostGrowth);

    public bool NextLevelBringsStar => !IsLevelMax() && StarAt(level + 1) > rarity;

    internal void GainLevel()
    {
        level++;
        Grow(primaryStat, leastGrowth, mostGrowth);
        if (level % levelsToStar != 0)
            return;
        rarity = StarAt(level);
        if (substats.Count < (int)rarity && UtilitiesForWebserviceOffline.CreateNewSubstat(this) is { } stat)
        {
            substats.Add(stat);
            return;
        }
        // Growing suits every stat but this one.
        var growing = substats.Count == 1 ? substats : substats.FindAll(stat => stat.id != EquipmentItemStatId.Immune);
        if (growing.Count > 0)
            Grow(growing.GetRandom(), leastLeap, mostLeap);
    }

    private static void Grow(EquipmentItemStatData stat, float least, float most) =>
        stat.value = MathF.Round((stat.value + stat.baseValue * World.Current.Random.Range(least, most)) * 100) / 100;

    private Rarity StarAt(int newLevel) => (Rarity)Math.Max((int)rarity, newLevel / levelsToStar);
}
