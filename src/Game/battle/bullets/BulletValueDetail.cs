namespace Cindertide.Game;

/// <summary>The numbers of a shot; chances and shares in percent, times in seconds.</summary>
public class BulletValueDetail
{
    public const float PercentOfSlowShots = 25;

    public ICharacterController.Element element;
    public float damageBasic = 100;

    /// <summary>Instead of the basic damage against armour.</summary>
    public float armorPierceDamage = 1;

    /// <summary>May exceed 100: each hundred is a sure critical.</summary>
    public float criticalChance;

    /// <summary>Multiplies what criticals add.</summary>
    public float criticalDamageRatio;

    public float freezingChance;
    public float timeFreezing;
    public float slowChance;
    public float timeSlow;
    public float percentSpeedSlow;

    /// <summary>Its slow adds to others; an enemy that was slow has no peace from it.</summary>
    public bool slowsAgain;

    public bool hasStunnedEffect;
    public bool willBeStunned;
    public float poisonChance;
    public float timePoison;
    public float damagePoison;
    public float burnChance;
    public float timeBurn;
    public float percentDamageBonusWhenBurn;

    /// <summary>A hit holds the enemy for a moment.</summary>
    public bool canParalyzed;

    /// <summary>The damage is a share of the victim's full hit points.</summary>
    public bool dealDmgByPercent;

    public float percentDealDmg;
    public KnockBackInfo knockBackInfo = new();

    /// <summary>Whoever it hits is sure to be slow for so many seconds.</summary>
    public void Slow(float seconds, float percent = PercentOfSlowShots) => (slowChance, timeSlow, percentSpeedSlow) = (100, seconds, percent);

    /// <summary>For shots that come in numbers: together they poison no more than a single one.</summary>
    public void WeakenEffects(float share)
    {
        poisonChance *= share;
        slowChance *= share;
        burnChance *= share;
    }

    /// <summary>All but what belongs to the template: stun and damage by share.</summary>
    public void Take(BulletValueDetail other)
    {
        (element, damageBasic, armorPierceDamage) = (other.element, other.damageBasic, other.armorPierceDamage);
        (criticalChance, criticalDamageRatio) = (other.criticalChance, other.criticalDamageRatio);
        (freezingChance, timeFreezing) = (other.freezingChance, other.timeFreezing);
        (slowChance, timeSlow, percentSpeedSlow, slowsAgain) = (other.slowChance, other.timeSlow, other.percentSpeedSlow, other.slowsAgain);
        (poisonChance, timePoison, damagePoison) = (other.poisonChance, other.timePoison, other.damagePoison);
        (burnChance, timeBurn, percentDamageBonusWhenBurn) = (other.burnChance, other.timeBurn, other.percentDamageBonusWhenBurn);
        (canParalyzed, knockBackInfo) = (other.canParalyzed, other.knockBackInfo);
    }

    public void Take(IGunController gun)
    {
        (element, damageBasic, armorPierceDamage) = (gun.currentElementOfBullet, gun.currentDamageOfBullet, gun.currentArmorPierceDamage);
        (criticalChance, criticalDamageRatio) = (gun.currentCriticalChance, gun.currentCriticalDamageRatio);
        (freezingChance, timeFreezing) = (gun.currentFreezingChance, gun.currentTimeFreezing);
        (slowChance, timeSlow, percentSpeedSlow, slowsAgain) = (gun.currentSlowChance, gun.currentTimeSlow, gun.currentPercentSpeedSlow, false);
        (poisonChance, timePoison, damagePoison) = (gun.currentPoisonChance, gun.currentTimePoison, gun.currentDamagePoison);
        (burnChance, timeBurn, percentDamageBonusWhenBurn) = (gun.currentBurnChance, gun.currentTimeBurn, gun.currentPercentDamageBonusWhenBurn);
        (canParalyzed, knockBackInfo) = (gun.GunValue?.canParalyzed ?? false, gun.currentKnockBackInfo);
    }
}
