/*
 * Holds the chances, times and strengths of poison, burn, freeze and knock-back. For the first
 * three, Init copies the basic and additional values of another record but takes the levels from
 * its arguments. The current values are not stored: each read computes them through Grown, so a
 * new level shows at once. ResetData clears the copied values and leaves the levels alone.
 */
namespace Cindertide.Game;

/// <summary>What a hit can do besides damage. Each value grows with the level of the gun.</summary>
public abstract class IStatusEffectInfo
{
    public enum TypeStatusEffect
    {
        poison,
        burn,
        freeze,
    }

    /// <summary>
    /// Counted from 1, where a current value equals its basic one.
    /// </summary>
    public int level = 1;
    public int levelEvolution = 1;

    public abstract TypeStatusEffect type { get; }

    public void Init(int level) => this.level = level;

    /// <summary>
    /// The evolution level comes first; both are plain integers, so the compiler does not notice a
    /// swap.
    /// </summary>
    public void Init(int levelEvolution, int level)
    {
        this.levelEvolution = levelEvolution;
        this.level = level;
    }

    public abstract void ResetData();

    /// <summary>
    /// Linear and without limits. Basic 10 and additional 2 at level 4 give 10 + 2 * 3 = 16; a
    /// level of 0 would give 8.
    /// </summary>
    protected float Grown(float basic, float additional) => basic + additional * (level - 1);
}

public class FreezeStatusEffectInfo : IStatusEffectInfo
{
    public float basicFreezingChance, basicTimeFreezing, basicSlowChance, basicTimeSlow, basicPercentSpeedSlow;
    public float additionalFreezingChance, additionalTimeFreezing, additionalSlowChance, additionalTimeSlow, additionalPercentSpeedSlow;

    public override TypeStatusEffect type => TypeStatusEffect.freeze;

    /// <summary>
    /// Computed anew at each read and not capped here: basic 20 with 5 more per level is 115 at
    /// level 20.
    /// </summary>
    public float currentFreezingChance => Grown(basicFreezingChance, additionalFreezingChance);

    public float currentTimeFreezing => Grown(basicTimeFreezing, additionalTimeFreezing);

    public float currentSlowChance => Grown(basicSlowChance, additionalSlowChance);

    public float currentTimeSlow => Grown(basicTimeSlow, additionalTimeSlow);

    public float currentPercentSpeedSlow => Grown(basicPercentSpeedSlow, additionalPercentSpeedSlow);

    public void Init(FreezeStatusEffectInfo other, int levelEvolution, int level)
    {
        // The levels are set before the check for null, so a call without another record still
        // changes them and keeps the values that were there.
        Init(levelEvolution, level);
        if (other == null)
            return;
        // Copied field by field: a new value needs a line here and one in ResetData, or it keeps
        // what an earlier use left in it.
        basicFreezingChance = other.basicFreezingChance;
        basicTimeFreezing = other.basicTimeFreezing;
        basicSlowChance = other.basicSlowChance;
        basicTimeSlow = other.basicTimeSlow;
        basicPercentSpeedSlow = other.basicPercentSpeedSlow;
        additionalFreezingChance = other.additionalFreezingChance;
        additionalTimeFreezing = other.additionalTimeFreezing;
        additionalSlowChance = other.additionalSlowChance;
        additionalTimeSlow = other.additionalTimeSlow;
        additionalPercentSpeedSlow = other.additionalPercentSpeedSlow;
    }

    public override void ResetData()
    {
        basicFreezingChance = basicTimeFreezing = basicSlowChance = basicTimeSlow = basicPercentSpeedSlow = 0;
        additionalFreezingChance = additionalTimeFreezing = additionalSlowChance = additionalTimeSlow = additionalPercentSpeedSlow = 0;
    }
}

public class PoisonStatusEffectInfo : IStatusEffectInfo
{
    /// <summary>
    /// Damage has no additional field of its own, because its growth follows from the basic damage.
    /// </summary>
    public float basicPoisonChance, basicTimePoison, basicDamagePoison;
    public float additionalPoisonChance, additionalTimePoison;

    /// <summary>Percent of the basic damage that each level adds, by evolution level.</summary>
    public float[] grownRate = [50, 60, 70, 80, 90, 100];

    public override TypeStatusEffect type => TypeStatusEffect.poison;

    /// <summary>
    /// With basic damage 20 and evolution level 3 the rate is 70, so each level adds 14, and level
    /// 4 deals 20 + 14 * 3 = 62. Evolution levels outside the table use its first or last entry.
    /// The table must not be empty, since Math.Clamp throws when its upper bound is below the lower
    /// one.
    /// </summary>
    public float additionalDamagePoison => basicDamagePoison * grownRate[Math.Clamp(levelEvolution, 1, grownRate.Length) - 1] / 100;

    public float currentPoisonChance => Grown(basicPoisonChance, additionalPoisonChance);

    public float currentTimePoison => Grown(basicTimePoison, additionalTimePoison);

    public float currentDamagePoison => Grown(basicDamagePoison, additionalDamagePoison);

    /// <summary>
    /// The growth table is not copied; each record goes on using its own grownRate.
    /// </summary>
    public void Init(PoisonStatusEffectInfo other, int levelEvolution, int level)
    {
        Init(levelEvolution, level);
        if (other == null)
            return;
        basicPoisonChance = other.basicPoisonChance;
        basicTimePoison = other.basicTimePoison;
        basicDamagePoison = other.basicDamagePoison;
        additionalPoisonChance = other.additionalPoisonChance;
        additionalTimePoison = other.additionalTimePoison;
    }

    /// <summary>
    /// With the basic damage at 0 its growth is 0 too, so grownRate can stay as it is.
    /// </summary>
    public override void ResetData() =>
        basicPoisonChance = basicTimePoison = basicDamagePoison = additionalPoisonChance = additionalTimePoison = 0;
}

public class BurnStatusEffectInfo : IStatusEffectInfo
{
    public float basicBurnChance, basicTimeBurn, basicPercentDamageBonusWhenBurn;
    public float additionalBurnChance, additionalTimeBurn, additionalPercentDamageBonusWhenBurn;

    public override TypeStatusEffect type => TypeStatusEffect.burn;

    public float currentBurnChance => Grown(basicBurnChance, additionalBurnChance);

    public float currentTimeBurn => Grown(basicTimeBurn, additionalTimeBurn);

    /// <summary>
    /// Percentage points are added, not multiplied: basic 10 and additional 1.5 at level 3 give 13.
    /// </summary>
    public float currentPercentDamageBonusWhenBurn => Grown(basicPercentDamageBonusWhenBurn, additionalPercentDamageBonusWhenBurn);

    public void Init(BurnStatusEffectInfo other, int levelEvolution, int level)
    {
        Init(levelEvolution, level);
        if (other == null)
            return;
        basicBurnChance = other.basicBurnChance;
        basicTimeBurn = other.basicTimeBurn;
        basicPercentDamageBonusWhenBurn = other.basicPercentDamageBonusWhenBurn;
        additionalBurnChance = other.additionalBurnChance;
        additionalTimeBurn = other.additionalTimeBurn;
        additionalPercentDamageBonusWhenBurn = other.additionalPercentDamageBonusWhenBurn;
    }

    public override void ResetData()
    {
        basicBurnChance = basicTimeBurn = basicPercentDamageBonusWhenBurn = 0;
        additionalBurnChance = additionalTimeBurn = additionalPercentDamageBonusWhenBurn = 0;
    }
}

/// <summary>
/// Stands apart from the status effects: it has no level, so its values apply as they are written.
/// </summary>
public class KnockBackInfo
{
    public float knockBackChance, timeKnockBack, knockBackRange;
}
