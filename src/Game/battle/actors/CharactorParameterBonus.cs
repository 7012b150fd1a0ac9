/*
 * Collects bonus numbers as plain public fields and adds them up on demand, so a change to a field
 * shows in the next read of a sum. Granted amounts sit beside `_tmp` fields and small detail
 * objects, which carry the part that counts right now. The `total` properties read that live part,
 * while the `e` properties weigh the granted amounts, so they need no running battle. ResetData,
 * which the constructor also calls, creates the detail objects that the sums read without a null
 * check. ApplySpecialStat instead writes its weighted result into percentDamageBonus, and so
 * changes the record for good.
 */
using System.Reflection;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Everything that skills, equipment and pickups add to a shooter, in percent unless a name says otherwise. Ships and
/// drones own one each, their guns read it whenever they shoot.
/// </summary>
public class CharactorParameterBonus
{
    /// <summary>What pickups and consumables gave for the whole battle.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    private sealed class LastsAttribute : Attribute;

    /// <summary>
    /// Found by reflection: GetFields returns public fields only, and the filter keeps floats
    /// without the Lasts mark. A new public float is therefore cleared by ResetData without further
    /// work, whereas a bool, an object or a private field must be reset there by hand.
    /// </summary>
    private static readonly FieldInfo[] passing =
        [.. typeof(CharactorParameterBonus).GetFields().Where(field => field.FieldType == typeof(float) && !field.IsDefined(typeof(LastsAttribute)))];

    /// <summary>
    /// Boxed once and shared, because SetValue takes an object and would otherwise box a new zero
    /// for each field on each reset.
    /// </summary>
    private static readonly object nothing = 0f;

    public float percentDamageBonus;
    public float criticalChanceBonus;
    public float percentCriticalDamageBonus;
    public float percentAtkSpeedBonus;
    /// <summary>
    /// Counts in full in totalPercentDamageBonus. Since ResetData skips it, whoever grants it must
    /// also take it back if it is to end sooner than the record.
    /// </summary>
    [Lasts] public float percentDamageBonusFromPowerUp;
    public float criticalChanceBonusWhenShootMiss;
    /// <summary>
    /// The granted amount only. The live total reads `_tmpTotalCriticalChanceBonusWhenFightBoss`
    /// instead, so raising this field alone moves the estimates but not totalCriticalChanceBonus.
    /// </summary>
    public float criticalChanceBonusWhenFightBoss;
    public float percentDamageBonusWhenFightBoss;
    public float percentDamageBonusWhenEnemyClose;
    public float criticalChanceBonusWhenEnemyClose;
    /// <summary>
    /// Depends on the enemy being hit, so no total on this record includes it; only the estimates
    /// here weigh it.
    /// </summary>
    public float percentDamageBonusWhenEnemyIsUnbenefitcal;
    public float percentDamageBonusWhenEnemyIsWeak;
    public float percentDamageBonusWhenEnemyHasElementalAbuse;
    public float percentDamageBonusToNextTarget;
    public float criticalChanceBonusToNextTarget;
    public float criticalBonusWhenMountStandStill;
    public float percentStatusEffectAppearBonus;
    public float percentStatusEffectAppearBonusWhenMissBefore;
    public float percentStatusEffectTimeBonus;
    public float killIfPercentHpOfEnemyRemain;
    public float percentGetDoubleCoinFromMonster;
    public float percentDecreaseSpecialSkillCountdown;
    public float percentDamageBonusWhenHaveManyEnemiesInScreen;
    public float percentDamageBonusWhenBeSurrounded;
    public float percentAtkSpeedBonusWhenBeBleeding;
    public float percentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill;
    public float criticalChanceBonusInTheMomentAfterUsingSpecialSkill;
    public float percentDamageBonusAfterUsingSpecialSkill;
    public float criticalChanceBonusAfterUsingSpecialSkill;
    public float percentAtkSpeedBonusAfterUsingSpecialSkill;
    [Lasts] public float percentDamageBonusAtFirstHit;
    [Lasts] public float criticalChanceBonusAtFirstHit;
    public float percentDamageBonusAfterThreeTimesShot;
    public float criticalChanceBonusAfterThreeTimesShot;
    public float percentGoldCollectedBonus;
    public float percentScoreCollectedBonus;

    /// <summary>In points of damage.</summary>
    public float damageBonus;

    public float percentDamageBonusVsFireMonster;
    public float percentDamageBonusVsWaterMonster;
    public float percentDamageBonusVsWoodMonster;
    public float criticalChanceBonusVsFireMonster;
    public float criticalChanceBonusVsWaterMonster;
    public float criticalChanceBonusVsWoodMonster;
    public float percentIncreaseChangeToDropSpecialSkillPowerUp;
    [Lasts] public float percentTimeUseDoubleScoreBonus;
    [Lasts] public float percentTimeUseAtkPowerUpBonus;
    [Lasts] public float percentDamageSpecialSkillBonus;
    /// <summary>
    /// ResetData puts a new object here, so a reference kept from before a reset no longer affects
    /// the sums. Read it through this field each time.
    /// </summary>
    public SkillComboStrikeValueLevelDetail comboStrikeValueDetail;
    public SkillBloodThirstyValueDetail bloodThirstyValueDetail;
    public SkillBerserkValueLevelDetail berserkValueDetail;
    public FreezeStatusEffectInfo freezeStatusEffectBonus;
    public PoisonStatusEffectInfo poisonStatusEffectBonus;
    public BurnStatusEffectInfo burnStatusEffectBonus;
    public float percentValueDropEggEarly;
    public float percentDecreaseMagicalChestCountdown;
    public float percentCriticalDamageBonusFireMonster;
    public float percentCriticalDamageBonusWaterMonster;
    public float percentCriticalDamageBonusWoodMonster;

    // What holds at the moment; its watcher raises and clears it.
    public float _tmpTotalPercentStatusEffectAppearBonusWhenMissBefore;
    /// <summary>
    /// The `_tmp` floats are public and unmarked, so ResetData zeroes them together with the
    /// granted amounts.
    /// </summary>
    public float _tmpTotalCriticalChanceBonusWhenShootMiss;
    public float _tmpTotalCriticalChanceBonusWhenFightBoss;
    public float _tmpTotalPercentDamageBonusWhenFightBoss;
    public float _tmpTotalAtkSpeedBonusWhenHpMountIsOne;
    public float _tmpTotalCriticalBonusWhenMountStandStill;
    public float _tmpTotalPercentDamageBonusWhenHaveManyEnemiesInScreen;
    public float _tmpTotalPercentDamageBonusWhenBeSurrounded;
    public float _tmpPercentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill;
    public float _tmpTotalCriticalChanceBonusInTheMomentAfterUsingSpecialSkill;
    public float _tmpTotalPercentDamageBonusAfterUsingSpecialSkill;
    public float _tmpTotalCriticalChanceBonusAfterUsingSpecialSkill;
    public float _tmpTotalPercentAtkSpeedBonusAfterUsingSpecialSkill;
    public float _tmpTotalPercentAtkSpeedBonusWhenBeBleeding;
    public float _tmpTotalPercentDamageBonusAfterThreeTimesShot;
    public float _tmpTotalCriticalChanceBonusAfterThreeTimesShot;
    /// <summary>
    /// A bool, which the float filter passes over; ResetData clears it by name.
    /// </summary>
    public bool _tmpCheckFightingBoss;

    /// <summary>Raises what holds at the moment.</summary>
    [NotCopied] internal SituationalBonuses situations;

    // For the estimate of power only.
    public List<SpecialBonus> specialBonus = [];
    public bool isImmune;
    [Lasts] public float bonusDps;

    /// <summary>
    /// The detail fields have no initialisers, so without this call the first read of a total would
    /// fail on null.
    /// </summary>
    public CharactorParameterBonus() => ResetData();

    /// <summary>
    /// Percentages are added, not multiplied: 20 granted, 15 from a boss fight and 10 from combo
    /// hits give 45. The flat damageBonus is in points and stays out of this sum.
    /// </summary>
    public float totalPercentDamageBonus =>
        percentDamageBonus + _tmpTotalPercentDamageBonusWhenFightBoss + comboStrikeValueDetail.totalPercentDamageBonus
        + percentDamageBonusFromPowerUp + _tmpTotalPercentDamageBonusAfterUsingSpecialSkill + _tmpTotalPercentDamageBonusWhenBeSurrounded
        + _tmpTotalPercentDamageBonusAfterThreeTimesShot + _tmpTotalPercentDamageBonusWhenHaveManyEnemiesInScreen
        + bloodThirstyValueDetail.totalPercentDamageBonus;

    /// <summary>
    /// Nothing caps the sum, so it can pass 100 when several conditions hold together.
    /// </summary>
    public float totalCriticalChanceBonus =>
        criticalChanceBonus + _tmpTotalCriticalChanceBonusWhenShootMiss + _tmpTotalCriticalChanceBonusWhenFightBoss
        + _tmpTotalCriticalBonusWhenMountStandStill + _tmpTotalCriticalChanceBonusInTheMomentAfterUsingSpecialSkill
        + _tmpTotalCriticalChanceBonusAfterUsingSpecialSkill + _tmpTotalCriticalChanceBonusAfterThreeTimesShot;

    /// <summary>
    /// Takes the berserk detail's totalpercentAtkSpeedBonus, the part in force, and not
    /// percentAtkSpeedBonus, which is the granted amount.
    /// </summary>
    public float totalPercentAttackSpeedBonus =>
        percentAtkSpeedBonus + berserkValueDetail.totalpercentAtkSpeedBonus + _tmpTotalPercentAtkSpeedBonusAfterUsingSpecialSkill
        + _tmpPercentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill + _tmpTotalPercentAtkSpeedBonusWhenBeBleeding;

    // What the conditional bonuses are worth on average, for the estimates.

    public float ePercentDamageBonus =>
        killIfPercentHpOfEnemyRemain + percentDamageBonus + percentDamageBonusWhenFightBoss / 3 + percentDamageBonusWhenEnemyClose / 3
        + percentDamageBonusWhenEnemyIsUnbenefitcal / 1.5f + percentDamageBonusWhenEnemyIsWeak / 3
        + percentDamageBonusWhenEnemyHasElementalAbuse / 3 + percentDamageBonusToNextTarget / 1.5f
        + percentDamageBonusWhenHaveManyEnemiesInScreen / 1.5f + percentDamageBonusWhenBeSurrounded / 2
        + percentDamageBonusAfterUsingSpecialSkill / 2 + percentDamageBonusAtFirstHit / 2 + percentDamageBonusAfterThreeTimesShot / 3
        + comboStrikeValueDetail.limitPercentDamageBonus / 3 + bloodThirstyValueDetail.limitPercentDamageBonus / 3;

    /// <summary>
    /// Each condition is divided by a fixed weight: 10 granted, 15 after a miss and 30 against
    /// bosses give 10 + 3 + 10 = 23. A bonus of 9 against one element adds 3, and 9 against all
    /// three adds 9.
    /// </summary>
    public float eCriticalChanceBonus =>
        criticalChanceBonus + criticalChanceBonusWhenShootMiss / 5 + criticalChanceBonusWhenFightBoss / 3 + criticalChanceBonusWhenEnemyClose / 3
        + criticalChanceBonusToNextTarget / 3 + criticalChanceBonusInTheMomentAfterUsingSpecialSkill / 3
        + criticalChanceBonusAfterUsingSpecialSkill / 2 + criticalChanceBonusAtFirstHit / 2 + criticalChanceBonusAfterThreeTimesShot / 3
        + criticalChanceBonusVsFireMonster / 3 + criticalChanceBonusVsWaterMonster / 3 + criticalChanceBonusVsWoodMonster / 3
        + criticalBonusWhenMountStandStill / 5;

    /// <summary>
    /// Reads the granted berserk speed, so it has a value even while no berserk runs: 10 granted,
    /// 30 from berserk and 20 after a special skill give 10 + 10 + 10 = 30.
    /// </summary>
    public float ePercentAttackSpeedBonus =>
        percentAtkSpeedBonus + berserkValueDetail.percentAtkSpeedBonus / 3 + percentAtkSpeedBonusAfterUsingSpecialSkill / 2
        + percentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill / 3 + percentAtkSpeedBonusWhenBeBleeding / 3;

    /// <summary>Back to nothing, but for what lasts.</summary>
    public void ResetData()
    {
        foreach (var number in passing)
            number.SetValue(this, nothing);
        // The reflection loop handles floats only, so the flags need their own line.
        _tmpCheckFightingBoss = isImmune = false;
        // Fresh objects drop the last target, the kill count and the callbacks at once. A running
        // berserk is discarded without its setter, so callbackFinishBerserk is not called, and
        // callbacks must be attached again after a reset.
        comboStrikeValueDetail = new();
        bloodThirstyValueDetail = new();
        berserkValueDetail = new();
        freezeStatusEffectBonus = new();
        poisonStatusEffectBonus = new();
        burnStatusEffectBonus = new();
        // A new list instead of Clear, so whoever still holds the old one keeps its entries.
        specialBonus = [];
    }

    /// <summary>Folds the conditional bonuses into the damage bonus, for the estimate of power. Not for a record that shoots.</summary>
    public void ApplySpecialStat(CharacterPetParameterBonus? petParams = null)
    {
        // Despite its name this is the whole sum of the three chances; the 0.25 group below weighs
        // it. Chances of 10, 20 and 10 make 40 and add 10.
        float half = freezeStatusEffectBonus.basicFreezingChance + poisonStatusEffectBonus.basicPoisonChance + burnStatusEffectBonus.basicBurnChance;
        // Gold 20, boss damage 40 and a kill threshold of 10 add 2 + 10 + 3 = 15. The sources keep
        // their values, so a second call would add everything again: call it once per record. A
        // berserk step counts only when the skill also grants speed.
        percentDamageBonus +=
            0.1f * (percentGetDoubleCoinFromMonster + percentGoldCollectedBonus + percentScoreCollectedBonus
                + percentIncreaseChangeToDropSpecialSkillPowerUp + percentTimeUseDoubleScoreBonus + percentTimeUseAtkPowerUpBonus
                + percentDamageSpecialSkillBonus + percentValueDropEggEarly + percentDecreaseMagicalChestCountdown)
            + 0.2f * (percentDamageBonusFromPowerUp + percentDamageBonusWhenEnemyClose + criticalChanceBonusWhenEnemyClose
                + criticalChanceBonusToNextTarget + criticalBonusWhenMountStandStill
                + percentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill + criticalChanceBonusInTheMomentAfterUsingSpecialSkill
                + percentDamageBonusVsFireMonster + percentDamageBonusVsWaterMonster + percentDamageBonusVsWoodMonster
                + criticalChanceBonusVsFireMonster + criticalChanceBonusVsWaterMonster + criticalChanceBonusVsWoodMonster
                + percentCriticalDamageBonusWoodMonster + percentCriticalDamageBonusFireMonster + percentCriticalDamageBonusWaterMonster)
            + 0.25f * (criticalChanceBonusWhenShootMiss + criticalChanceBonusWhenFightBoss + percentDamageBonusWhenFightBoss
                + percentDamageBonusWhenEnemyIsUnbenefitcal + percentDamageBonusWhenEnemyIsWeak + percentDamageBonusToNextTarget
                + comboStrikeValueDetail.step + bloodThirstyValueDetail.step
                + (berserkValueDetail.percentAtkSpeedBonus > 0 ? berserkValueDetail.step : 0)
                + percentStatusEffectAppearBonus + percentStatusEffectAppearBonusWhenMissBefore + percentStatusEffectTimeBonus
                + percentDecreaseSpecialSkillCountdown + percentDamageBonusWhenHaveManyEnemiesInScreen + percentDamageBonusWhenBeSurrounded
                + percentAtkSpeedBonusWhenBeBleeding + percentDamageBonusAfterUsingSpecialSkill + criticalChanceBonusAfterUsingSpecialSkill
                + percentAtkSpeedBonusAfterUsingSpecialSkill + percentDamageBonusAtFirstHit + criticalChanceBonusAtFirstHit + half)
            + 0.3f * (killIfPercentHpOfEnemyRemain + percentDamageBonusAfterThreeTimesShot + criticalChanceBonusAfterThreeTimesShot)
            + 0.33f * percentDamageBonusWhenEnemyHasElementalAbuse;
        // Without drone bonuses the estimate ends with the shooter's own share.
        if (petParams == null)
            return;
        // The drone record is only read; its weighted share lands in this record. A damage buff of
        // 50 adds 10, and 30 points of flat damage add 3 as if they were percent.
        percentDamageBonus +=
            0.2f * (petParams.percentDamageBonusBuff + petParams.percentAtkSpeedBonusBuff + petParams.criticalChanceBonusBuff + petParams.percentCriticalDamageBonusBuff)
            + 0.15f * (petParams.percentDamageBonusWhenEnemyIsUnbenefitcal + petParams.percentDamageBonusWhenEnemyIsWeak + petParams.percentDamageBonusWhenEnemyHasElementalAbuse)
            + 0.1f * (petParams.percentStatusEffectTimeBonus + petParams.percentExpBonus + petParams.damageBonus);
    }
}

/// <summary>What a skill that shoots by itself adds to the estimate of power.</summary>
public record struct SpecialBonus(string source, float percentDmgFromHost, float atkSpd);

/// <summary>What a ship gives its drones.</summary>
public class CharacterPetParameterBonus
{
    public float damageBonus;
    public float percentDamageBonusBuff;
    public float percentAtkSpeedBonusBuff;
    public float criticalChanceBonusBuff;
    public float percentCriticalDamageBonusBuff;
    public float percentDamageBonusWhenEnemyIsUnbenefitcal;
    public float percentDamageBonusWhenEnemyIsWeak;
    public float percentDamageBonusWhenEnemyHasElementalAbuse;
    public float percentStatusEffectTimeBonus;
    public float percentExpBonus;

    public void ResetData()
    {
        // Cleared by name, not by reflection, so a new field is reset only if it is added here.
        percentDamageBonusBuff = percentAtkSpeedBonusBuff = criticalChanceBonusBuff = percentCriticalDamageBonusBuff = 0;
        percentDamageBonusWhenEnemyIsUnbenefitcal = percentDamageBonusWhenEnemyIsWeak = percentDamageBonusWhenEnemyHasElementalAbuse = 0;
        percentStatusEffectTimeBonus = percentExpBonus = 0;
    }
}

/// <summary>Damage that grows with every hit on the same target.</summary>
public class SkillComboStrikeValueLevelDetail
{
    public int step;
    public float percentDamageBonus;
    /// <summary>
    /// The estimate takes a third of this, whatever the combo has reached so far.
    /// </summary>
    public float limitPercentDamageBonus;
    public SceneObject? lastTarget;
    /// <summary>
    /// The part that counts in the live damage total; it starts at zero in each new object.
    /// </summary>
    public float totalPercentDamageBonus;
}

/// <summary>Damage that grows with every kill.</summary>
public class SkillBloodThirstyValueDetail
{
    public int step;
    public float percentDamageBonus;
    public float limitPercentDamageBonus;
    /// <summary>
    /// Read by the live damage total, while the estimate uses limitPercentDamageBonus.
    /// </summary>
    public float totalPercentDamageBonus;
}

/// <summary>A time of fast shooting after some kills.</summary>
public class SkillBerserkValueLevelDetail
{
    /// <summary>
    /// Enters the power estimate only while percentAtkSpeedBonus is above zero.
    /// </summary>
    public int step;
    public float percentAtkSpeedBonus;
    public float timeDuration;
    public int totalEnemyKilled;
    /// <summary>
    /// The speed in force now, which the live total adds; percentAtkSpeedBonus beside it feeds only
    /// the estimates.
    /// </summary>
    public float totalpercentAtkSpeedBonus;
    public Action? callbackBerserk;
    public Action? callbackFinishBerserk;
    private bool _isBerserk;

    /// <summary>
    /// Assigning it is what fires the callbacks: true calls callbackBerserk, false calls
    /// callbackFinishBerserk, and a missing one is skipped.
    /// </summary>
    public bool isBerserk
    {
        get => _isBerserk;
        set
        {
            // Only a real change goes on, so setting true during a berserk does not announce it
            // twice, and setting false on a new object does nothing.
            if (_isBerserk == value)
                return;
            // Stored before the call, so a callback that reads isBerserk sees the new state, and
            // one that sets the same value again returns at once instead of recursing.
            _isBerserk = value;
            (value ? callbackBerserk : callbackFinishBerserk)?.Invoke();
        }
    }
}
