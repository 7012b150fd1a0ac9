/*
 * Works out what one hit of a shot takes from an enemy. GetTotalDamage starts from the shot's own
 * numbers, raises them for targets struck before, lets BonusesAgainst weigh the victim's element
 * and state, then adds criticals and luck. The critical roll belongs to the shot and is kept
 * between hits, while IsCritical and damageCritical are written anew by each hit that gets as far
 * as the roll. Asking for the damage is not a mere query: it draws random numbers and can show
 * effects on the enemy.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

public partial class IBulletInfo
{
    /// <summary>What one critical adds, as a share of the hit.</summary>
    private const float CriticalStep = 0.2f;

    /// <summary>Shots are held to be close below this distance.</summary>
    private const float CloseRange = 4;

    /// <summary>The critical part of the last hit.</summary>
    public float damageCritical;

    /// <summary>
    /// The damage of one hit: whole, at least 1. Every full hundred of the critical chance is a sure critical, the rest is
    /// rolled once for the shot.
    /// </summary>
    public float GetTotalDamage(IEnemyController target, Vector2 posOfHit, bool getArmorPierceDamage = false)
    {
        float basic = MathF.Max(getArmorPierceDamage ? valueDetail.armorPierceDamage : valueDetail.damageBasic, 1);
        // A local copy, so what is added for this target does not stay in valueDetail for the
        // next.
        float ownChance = valueDetail.criticalChance;
        if (StruckBefore(target) is > 0 and var before)
        {
            // With 2 strikes before and 10 percent, 100 becomes 120, and the later percentages
            // count from 120. Armour damage gains only the critical chance.
            basic *= getArmorPierceDamage ? 1 : 1 + before * parameterBonusFromHost!.percentDamageBonusToNextTarget / 100;
            ownChance += before * parameterBonusFromHost!.criticalChanceBonusToNextTarget;
        }
        var bonus = BonusesAgainst(target, basic);
        // A finishing hit takes exactly the hit points left, with no critical and no luck.
        if (bonus.Kills)
            return target.hp;
        IsCritical = false;
        damageCritical = 0;
        float chance = ownChance + bonus.CriticalChance;
        float damage = (basic + bonus.Damage) * bonus.ElementRatio;
        // A chance of 250 gives two sure criticals, and a third if the roll is below 50. As the
        // chance depends on the victim, one roll may be critical for one enemy and not for
        // another.
        int criticals = (int)(chance / 100);
        SetCritical();
        if (chance % 100 > _tmpCriticalRate)
            criticals++;
        if (criticals > 0)
        {
            IsCritical = true;
            // Criticals add up instead of multiplying: a hit of 100 with two of them, a ratio of 1
            // and no bonus gets 100 * 0.2 * 2 = 40 more.
            damageCritical = damage * (CriticalStep + bonus.CriticalDamage) * criticals * valueDetail.criticalDamageRatio;
            callbackShowEffectCritical?.Invoke(null, posOfHit, target);
        }
        float luck = getArmorPierceDamage ? 1 : World.Current.Random.Range(0.7f, 1.3f);
        return MathF.Max(MathF.Ceiling((damage + damageCritical) * luck), 1);
    }

    public float GetArmorPierceDamage(IEnemyController target, Vector2 posOfHit) => GetTotalDamage(target, posOfHit, getArmorPierceDamage: true);

    /// <summary>Draws the critical roll, once for a shot.</summary>
    public void SetCritical()
    {
        if (hasSetCritical)
            return;
        hasSetCritical = true;
        _tmpCriticalRate = World.Current.Random.Range(0, 100);
    }

    /// <summary>1 when the attacking element beats the other, -1 when it is beaten, else 0.</summary>
    public static int Advantage(ICharacterController.Element attacker, ICharacterController.Element victim) =>
        attacker == ICharacterController.Element.unknown || victim == ICharacterController.Element.unknown || attacker == victim ? 0
        : victim == Beaten(attacker) ? 1
        : -1;

    /// <summary>
    /// Fire beats wood, wood beats water, and water, by the default arm, beats fire.
    /// </summary>
    private static ICharacterController.Element Beaten(ICharacterController.Element element) => element switch
    {
        ICharacterController.Element.fire => ICharacterController.Element.wood,
        ICharacterController.Element.wood => ICharacterController.Element.water,
        _ => ICharacterController.Element.fire,
    };

    /// <summary>
    /// Percentages are summed first and applied to the basic damage once; only the element
    /// multiplies the whole.
    /// </summary>
    private Bonuses BonusesAgainst(IEnemyController target, float basic)
    {
        var record = parameterBonusFromHost;
        // The ratio has to start at 1, since a struct's zero would wipe out the damage.
        var result = new Bonuses { ElementRatio = 1 };
        float percent = 0;
        int advantage = Advantage(valueDetail.element, target.element);
        if (advantage != 0)
        {
            result.ElementRatio += advantage * (target.canBoostElemental ? 0.6f : 0.3f);
            if (target.canBoostElemental && advantage > 0)
                target.CreateEffectDecreaseElemental();
            else if (target.canBoostElemental)
                target.CreateEffectIncreaseElemental();
        }
        // The element counts even for a shot without a bonus record.
        if (record == null)
            return result;
        if (advantage > 0)
            percent += record.percentDamageBonusWhenEnemyHasElementalAbuse;
        var (damage, chance, criticalDamage) = target.element switch
        {
            ICharacterController.Element.fire =>
                (record.percentDamageBonusVsFireMonster, record.criticalChanceBonusVsFireMonster, record.percentCriticalDamageBonusFireMonster),
            ICharacterController.Element.wood =>
                (record.percentDamageBonusVsWoodMonster, record.criticalChanceBonusVsWoodMonster, record.percentCriticalDamageBonusWoodMonster),
            ICharacterController.Element.water =>
                (record.percentDamageBonusVsWaterMonster, record.criticalChanceBonusVsWaterMonster, record.percentCriticalDamageBonusWaterMonster),
            _ => default,
        };
        percent += damage;
        result.CriticalChance += chance;
        result.CriticalDamage += criticalDamage / 100;
        // Several ailments at once still give this bonus once.
        if (target.isFreeze || target.isSlow || target.isPoisoned || target.isBurned)
            percent += record.percentDamageBonusWhenEnemyIsUnbenefitcal;
        if (target.isWeak)
            percent += record.percentDamageBonusWhenEnemyIsWeak;
        if (IsClose(record, target))
        {
            // One positive bonus is enough to get here, so the other is kept from subtracting.
            percent += MathF.Max(record.percentDamageBonusWhenEnemyClose, 0);
            result.CriticalChance += MathF.Max(record.criticalChanceBonusWhenEnemyClose, 0);
        }
        // Judged by full hit points, not by a memory of earlier hits.
        if (target.ratioCurrentHp == 1)
        {
            percent += MathF.Max(record.percentDamageBonusAtFirstHit, 0);
            result.CriticalChance += MathF.Max(record.criticalChanceBonusAtFirstHit, 0);
        }
        // A setting of 10 finishes whoever has a tenth or less left; 0 turns it off, and bosses
        // are exempt.
        result.Kills = !target.IsOfBoss && record.killIfPercentHpOfEnemyRemain > 0 && target.ratioCurrentHp <= record.killIfPercentHpOfEnemyRemain / 100;
        result.Damage = percent * basic / 100;
        return result;
    }

    /// <summary>
    /// Measured from the shooter, not from the bullet, so a shooter who is gone gives no bonus.
    /// </summary>
    private bool IsClose(CharactorParameterBonus record, IEnemyController target) =>
        (record.percentDamageBonusWhenEnemyClose > 0 || record.criticalChanceBonusWhenEnemyClose > 0) && whoShot.Alive() && target.Alive()
        && Vector2.DistanceSquared(whoShot.Object.Position, target.Object.Position) <= CloseRange * CloseRange;

    private struct Bonuses
    {
        public float ElementRatio;
        /// <summary>
        /// In hit points, whereas the critical chance is in percent and the critical damage a
        /// share.
        /// </summary>
        public float Damage;
        public float CriticalChance;
        public float CriticalDamage;

        /// <summary>The victim is so weak that the hit finishes it.</summary>
        public bool Kills;
    }
}
