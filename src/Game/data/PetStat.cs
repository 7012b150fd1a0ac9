using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The attack of a drone.</summary>
public class PetStat
{
    /// <summary>Percent of the basic damage that each level adds, by stars.</summary>
    private static readonly float[] grownRate = [50, 60, 70, 80, 90, 100, 120];

    public string spritePath = "";
    public string myNameTerm = "PetInfo/Stat_AtkPower";
    public float basicDamage;

    /// <summary>Attacks a second.</summary>
    public float basicAtkSpeed;

    public float basicArmorPierceDamage = 1;
    public float numerOfBulletEachShot = 1;

    public Picture sprite => Assets.Load<Picture>(spritePath);

    public string myName => Terms.Get(myNameTerm);
}
