using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The attack of a drone.</summary>
public class PetStat
{
    /// <summary>Percent of the basic damage that each level adds, by stars.</summary>
    private static readonly float[] grownRate = [50, 60, 70, 80, 90, 100, 120];

    [PathOf<Picture>]
    public string spritePath = "";

    public string myNameTerm = "PetInfo/Stat_AtkPower";
    private float _basicDamge;

    /// <summary>Added by each level above the first, as it was last worked out.</summary>
    public float additionalDamage;

    /// <summary>Attacks a second.</summary>
    public float basicAtkSpeed;

    public float basicArmorPierceDamage = 1;
    public float numerOfBulletEachShot = 1;

    /// <summary>The damage for the screens, with the share of the VIP level apart.</summary>
    public string value = "";

    public string valueMergedBonus = "";

    /// <summary>As it was written.</summary>
    public float ownDamage => _basicDamge;

    /// <summary>Reads with the bonus of the player's VIP level.</summary>
    public float basicDamage { get => _basicDamge + _basicDamge * currentVipAtkBonusPercent / 100; set => _basicDamge = value; }

    public float currentVipAtkBonusPercent => VipData.Bonus.increaseShipAndDroneDmg;

    public Picture? sprite => spritePath == "" ? null : Assets.Load<Picture>(spritePath);

    public static float GrownRate(int levelEvolution) => grownRate[Math.Clamp(levelEvolution, 1, grownRate.Length) - 1];

    public float GetValue(int levelEvolution, int level)
    {
        additionalDamage = basicDamage * GrownRate(levelEvolution) / 100;
        return Math.Max(basicDamage + additionalDamage * (level - 1), 0);
    }

    /// <summary>
    /// What a drone has with these stars at this level. Its own damage holds the VIP bonus already, and reading it adds the
    /// bonus once more: VIP counts twice for drones.
    /// </summary>
    public PetStat At(int levelEvolution, int level)
    {
        var stat = new PetStat
        {
            spritePath = spritePath,
            myNameTerm = myNameTerm,
            basicDamage = basicDamage,
            basicAtkSpeed = basicAtkSpeed,
            basicArmorPierceDamage = basicArmorPierceDamage,
        };
        stat.additionalDamage = stat.basicDamage * GrownRate(levelEvolution) / 100;

        int damage = (int)MathF.Ceiling(GetValue(levelEvolution, level));
        int withoutVip = (int)(damage * 100.0 / (100 + currentVipAtkBonusPercent));
        stat.valueMergedBonus = damage.ToString(CultureInfo.InvariantCulture);
        stat.value = currentVipAtkBonusPercent > 0
            ? string.Create(CultureInfo.InvariantCulture, $"{withoutVip} <color=lime>+{damage - withoutVip}</color>")
            : stat.valueMergedBonus;
        return stat;
    }
}
