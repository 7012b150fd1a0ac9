using Cindertide.Engine;

namespace Cindertide.Game;

// What a level brings.
public partial class EquipmentItemData
{
    /// <summary>Every third level may bring a star, and a stat with it.</summary>
    private const int LevelsToStar = 3;

    // Shares of what a stat was worth when the piece was new: the main one at each level, another one at those of the stars.
    private const float LeastGrowth = 0.07f, MostGrowth = 0.1f;
    private const float LeastLeap = 0.3f, MostLeap = 0.7f;

    /// <summary>Each level raises it: the main stat, or the first other one where that is there or not. Null while there is none: a level brings it.</summary>
    public EquipmentItemStatData? GrowingStat => substats.Prepend(primaryStat).FirstOrDefault(CanGrow);

    /// <summary>The least and the most that the growing stat can be worth after the next level.</summary>
    public (float Least, float Most) NextValue => GrowingStat is { } stat ? (stat.value + stat.baseValue * LeastGrowth, stat.value + stat.baseValue * MostGrowth) : default;

    public bool NextLevelBringsStar => !IsLevelMax() && StarAt(level + 1) > rarity;

    internal void GainLevel()
    {
        level++;
        if (GrowingStat is { } growing)
            Grow(growing, LeastGrowth, MostGrowth);
        else
            LearnStat();
        if (level % LevelsToStar != 0)
            return;
        rarity = StarAt(level);
        if (substats.Count < (int)rarity && LearnStat())
            return;
        var others = substats.FindAll(CanGrow);
        if (others.Count > 0)
            Grow(others.GetRandom(), LeastLeap, MostLeap);
    }

    /// <summary>The ship is immune or not, whatever the number says.</summary>
    private static bool CanGrow(EquipmentItemStatData stat) => stat.id != EquipmentItemStatId.Immune;

    private bool LearnStat()
    {
        if (UtilitiesForWebserviceOffline.CreateNewSubstat(this) is not { } stat)
            return false;
        substats.Add(stat);
        return true;
    }

    private static void Grow(EquipmentItemStatData stat, float least, float most) =>
        stat.value = MathF.Round((stat.value + stat.baseValue * World.Current.Random.Range(least, most)) * 100) / 100;

    private Rarity StarAt(int newLevel) => (Rarity)Math.Max((int)rarity, newLevel / LevelsToStar);
}
