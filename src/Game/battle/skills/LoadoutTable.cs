/*
 * Turns a skill, bonus effect or equipment stat into a change of one field on the ship's or the
 * drones' bonus object. The tables hold delegates that return a reference to a field, so one
 * generic line in an Add method serves every plain entry, and the switch statements take those
 * that touch several fields or need a limit. Amounts pile up on the object passed in, so a caller
 * must begin with a fresh one whenever it recounts. Nothing here keeps state between calls. Two of
 * the Add methods report whether they knew the type, so that the caller can deal with the rest by
 * other means.
 */
using Effect = Cindertide.Game.IBonusEffectInfo.Type;
using Passive = Cindertide.Game.IPassiveSkillInfo.Type;
using Stat = Cindertide.Game.EquipmentItemStatId;

namespace Cindertide.Game;

/// <summary>Which number each skill, bonus effect and stat of equipment raises. The battle and the power on the screens both go by it.</summary>
internal static class LoadoutTable
{
    /// <summary>
    /// Returns the field itself and not its value, so `field(bonus) += x` changes the object. This
    /// works only while the bonus is a class and its members are fields: a property cannot be
    /// returned by reference.
    /// </summary>
    public delegate ref float ShipField(CharactorParameterBonus bonus);

    /// <summary>
    /// The same for the drones' bonus. Being a separate type, it lets the compiler refuse a drone
    /// field in a table for ships.
    /// </summary>
    public delegate ref float DroneField(CharacterPetParameterBonus bonus);

    /// <summary>Skills that add the value of their level to the one who has them.</summary>
    public static readonly IReadOnlyDictionary<Passive, ShipField> Passives = new Dictionary<Passive, ShipField>
    {
        [Passive.EagleEyes] = bonus => ref bonus.criticalChanceBonusWhenShootMiss,
        [Passive.BossSharpshooter] = bonus => ref bonus.criticalChanceBonusWhenFightBoss,
        [Passive.SwiftHands] = bonus => ref bonus.percentAtkSpeedBonus,
        [Passive.ExploitTheUnbenefitcal] = bonus => ref bonus.percentDamageBonusWhenEnemyIsUnbenefitcal,
        [Passive.ExploitTheWeak] = bonus => ref bonus.percentDamageBonusWhenEnemyIsWeak,
        [Passive.GreatAmmunition] = bonus => ref bonus.percentDamageBonus,
        [Passive.ElementalAbuse] = bonus => ref bonus.percentDamageBonusWhenEnemyHasElementalAbuse,
        [Passive.BossFighter] = bonus => ref bonus.percentDamageBonusWhenFightBoss,
        [Passive.SteadyAim] = bonus => ref bonus.criticalBonusWhenMountStandStill,
        [Passive.CloseCombat] = bonus => ref bonus.percentDamageBonusWhenEnemyClose,
        [Passive.Sharpshooter] = bonus => ref bonus.criticalChanceBonus,
        [Passive.Alchemy] = bonus => ref bonus.percentGoldCollectedBonus,
        [Passive.Medalist] = bonus => ref bonus.percentScoreCollectedBonus,
        [Passive.TormentBoost] = bonus => ref bonus.percentStatusEffectAppearBonus,
        [Passive.TormentExtender] = bonus => ref bonus.percentStatusEffectTimeBonus,
        [Passive.TormentReimburser] = bonus => ref bonus.percentStatusEffectAppearBonusWhenMissBefore,
        [Passive.ChainPower] = bonus => ref bonus.percentDamageBonusToNextTarget,
        [Passive.ChainCrit] = bonus => ref bonus.criticalChanceBonusToNextTarget,
        [Passive.NearSight] = bonus => ref bonus.criticalChanceBonusWhenEnemyClose,
        [Passive.WealthyMagic] = bonus => ref bonus.percentGetDoubleCoinFromMonster,
        [Passive.QuickCooldown] = bonus => ref bonus.percentDecreaseSpecialSkillCountdown,
        [Passive.Fearless] = bonus => ref bonus.percentDamageBonusWhenHaveManyEnemiesInScreen,
        [Passive.SpeedDose] = bonus => ref bonus.percentAtkSpeedBonusInTheMomentAfterUsingSpecialSkill,
        [Passive.CritDose] = bonus => ref bonus.criticalChanceBonusInTheMomentAfterUsingSpecialSkill,
        [Passive.AttackStimulant] = bonus => ref bonus.percentDamageBonusAfterUsingSpecialSkill,
        [Passive.CritStimulant] = bonus => ref bonus.criticalChanceBonusAfterUsingSpecialSkill,
        [Passive.SpeedStimulant] = bonus => ref bonus.percentAtkSpeedBonusAfterUsingSpecialSkill,
        [Passive.FirstTouch] = bonus => ref bonus.percentDamageBonusAtFirstHit,
        [Passive.FirstCrit] = bonus => ref bonus.criticalChanceBonusAtFirstHit,
        [Passive.ThirdShot] = bonus => ref bonus.percentDamageBonusAfterThreeTimesShot,
        [Passive.ThirdCrit] = bonus => ref bonus.criticalChanceBonusAfterThreeTimesShot,
        [Passive.BreakOut] = bonus => ref bonus.percentDamageBonusWhenBeSurrounded,
        [Passive.Bleeding] = bonus => ref bonus.percentAtkSpeedBonusWhenBeBleeding,
    };

    /// <summary>Skills of ships that help the drones.</summary>
    public static readonly IReadOnlyDictionary<Passive, DroneField> PassivesForDrones = new Dictionary<Passive, DroneField>
    {
        [Passive.Leadership] = bonus => ref bonus.percentDamageBonusBuff,
        [Passive.InspiringCompanion] = bonus => ref bonus.percentExpBonus,
    };

    /// <summary>
    /// Each effect has a field for the ship and one for the drones, and the target picks which of
    /// them is raised. ACTIVE_SKILL is missing on purpose of the lookup, since Add deals with it
    /// before it comes here.
    /// </summary>
    public static readonly IReadOnlyDictionary<Effect, (ShipField Ship, DroneField Drone)> Effects = new Dictionary<Effect, (ShipField, DroneField)>
    {
        // The first lambda takes the ship's bonus, the second the drones'. Where both read alike,
        // as for STATUS_EFFECT_DURATION, they still reach fields of two different classes, because
        // the tuple's types decide what `bonus` is.
        [Effect.ATTACK_POWER] = (bonus => ref bonus.percentDamageBonus, bonus => ref bonus.percentDamageBonusBuff),
        [Effect.ATTACK_SPEED] = (bonus => ref bonus.percentAtkSpeedBonus, bonus => ref bonus.percentAtkSpeedBonusBuff),
        [Effect.CRIT_RATE] = (bonus => ref bonus.criticalChanceBonus, bonus => ref bonus.criticalChanceBonusBuff),
        [Effect.CRIT_DAMAGE] = (bonus => ref bonus.percentCriticalDamageBonus, bonus => ref bonus.percentCriticalDamageBonusBuff),
        [Effect.STATUS_EFFECT_DURATION] = (bonus => ref bonus.percentStatusEffectTimeBonus, bonus => ref bonus.percentStatusEffectTimeBonus),
        [Effect.ELEMENTAL_DAMAGE] =
            (bonus => ref bonus.percentDamageBonusWhenEnemyHasElementalAbuse, bonus => ref bonus.percentDamageBonusWhenEnemyHasElementalAbuse),
        [Effect.STATUS_EFFECT_DAMAGE] =
            (bonus => ref bonus.percentDamageBonusWhenEnemyIsUnbenefitcal, bonus => ref bonus.percentDamageBonusWhenEnemyIsUnbenefitcal),
        [Effect.ATTACK_POWER_FLAT] = (bonus => ref bonus.damageBonus, bonus => ref bonus.damageBonus),
    };

    /// <summary>
    /// Several sources may share a field and then simply sum up: GreatAmmunition with 10,
    /// ATTACK_POWER with 5 and IncreaseMountAttack with 3 raise percentDamageBonus by 18. A key
    /// written twice in this kind of initializer replaces the earlier entry without an error, so
    /// look for a stat before adding it.
    /// </summary>
    public static readonly IReadOnlyDictionary<Stat, ShipField> Stats = new Dictionary<Stat, ShipField>
    {
        [Stat.IncreaseMountAttack] = bonus => ref bonus.percentDamageBonus,
        [Stat.IncreaseMountCriticalRate] = bonus => ref bonus.criticalChanceBonus,
        [Stat.IncreaseMountAttackSpeed] = bonus => ref bonus.percentAtkSpeedBonus,
        [Stat.IncreaseMountDamageVSBoss] = bonus => ref bonus.percentDamageBonusWhenFightBoss,
        [Stat.IncreaseMountCriticalRateVSBoss] = bonus => ref bonus.criticalChanceBonusWhenFightBoss,
        [Stat.IncreaseMountFlatAttack] = bonus => ref bonus.damageBonus,
        [Stat.IncreaseDamageVsFireMonster] = bonus => ref bonus.percentDamageBonusVsFireMonster,
        [Stat.IncreaseDamageVsWaterMonster] = bonus => ref bonus.percentDamageBonusVsWaterMonster,
        [Stat.IncreaseDamageVsWoodMonster] = bonus => ref bonus.percentDamageBonusVsWoodMonster,
        [Stat.IncreaseCriticalRateVsFireMonster] = bonus => ref bonus.criticalChanceBonusVsFireMonster,
        [Stat.IncreaseCriticalRateVsWaterMonster] = bonus => ref bonus.criticalChanceBonusVsWaterMonster,
        [Stat.IncreaseCriticalRateVsWoodMonster] = bonus => ref bonus.criticalChanceBonusVsWoodMonster,
        [Stat.IncreaseScore] = bonus => ref bonus.percentScoreCollectedBonus,
        [Stat.IncreaseGold] = bonus => ref bonus.percentGoldCollectedBonus,
        [Stat.DropEggEarlier] = bonus => ref bonus.percentValueDropEggEarly,
        [Stat.DecreaseMagicalChestCountdown] = bonus => ref bonus.percentDecreaseMagicalChestCountdown,
        [Stat.IncreaseChangeToDropSpecialSkill] = bonus => ref bonus.percentIncreaseChangeToDropSpecialSkillPowerUp,
        [Stat.IncreasePercentTimeUseDoubleScore] = bonus => ref bonus.percentTimeUseDoubleScoreBonus,
        [Stat.IncreasePercentTimeUseDoubleGun] = bonus => ref bonus.percentTimeUseAtkPowerUpBonus,
        [Stat.IncreasePercentDamageBonusWhenUseSpecialSkill] = bonus => ref bonus.percentDamageSpecialSkillBonus,
        [Stat.IncreaseShipPercentCriticalDamage] = bonus => ref bonus.percentCriticalDamageBonus,
        [Stat.IncreaseShipCriticalDamageFireMonster] = bonus => ref bonus.percentCriticalDamageBonusFireMonster,
        [Stat.IncreaseShipCriticalDamageWaterMonster] = bonus => ref bonus.percentCriticalDamageBonusWaterMonster,
        [Stat.IncreaseShipCriticalDamageWoodMonster] = bonus => ref bonus.percentCriticalDamageBonusWoodMonster,
    };

    /// <summary>
    /// Kept apart from the ship's stats because these write to the other bonus object. A stat that
    /// is in neither table nor among the elements makes Add return false.
    /// </summary>
    public static readonly IReadOnlyDictionary<Stat, DroneField> StatsForDrones = new Dictionary<Stat, DroneField>
    {
        [Stat.IncreasePetAttack] = bonus => ref bonus.percentDamageBonusBuff,
        [Stat.IncreasePetCriticalRate] = bonus => ref bonus.criticalChanceBonusBuff,
        [Stat.IncreasePetAttackSpeed] = bonus => ref bonus.percentAtkSpeedBonusBuff,
        [Stat.IncreasePetExp] = bonus => ref bonus.percentExpBonus,
        [Stat.IncreaseDronePercentCriticalDamage] = bonus => ref bonus.percentCriticalDamageBonusBuff,
    };

    /// <summary>Stats that strengthen only ships of one element.</summary>
    private static readonly Dictionary<Stat, ICharacterController.Element> elements = new()
    {
        [Stat.IncreaseAtk_FireShip] = ICharacterController.Element.fire,
        [Stat.IncreaseAtk_WaterShip] = ICharacterController.Element.water,
        [Stat.IncreaseAtk_WoodShip] = ICharacterController.Element.wood,
    };

    /// <summary>
    /// Limits the sum of all sources, not what a single one gives.
    /// </summary>
    private const float MaxPercentForSpecialEffect = 80;

    /// <summary>Adds what a passive skill gives all the time or builds up; false for one that does something else.</summary>
    public static bool Add(Passive type, int level, PassiveSkillLevel row, CharactorParameterBonus bonus)
    {
        // The table comes first, so a type listed there never reaches the switch. Skills of
        // PassivesForDrones are not looked up here, as this method has no drone bonus to write to;
        // they end in the default case with false.
        if (Passives.TryGetValue(type, out var field))
        {
            // Only the row's value counts for these; the level passed in matters just to the cases
            // below that count steps.
            field(bonus) += row.value;
            return true;
        }
        // The columns of the row change their meaning from case to case, so read each case before
        // altering a row's numbers.
        switch (type)
        {
            // A threshold and not a sum: a further call replaces the earlier value.
            case Passive.SuddenDeath:
                bonus.killIfPercentHpOfEnemyRemain = row.value;
                return true;
            // With level 3, a bonus of 2 and a value of 20, the step rises by 3, the damage by 2
            // and the limit by 20.
            case Passive.ComboStrike:
                bonus.comboStrikeValueDetail.step += level;
                bonus.comboStrikeValueDetail.percentDamageBonus += row.bonus;
                bonus.comboStrikeValueDetail.limitPercentDamageBonus += row.value;
                return true;
            // Here the value column adds to the duration, whereas for ComboStrike it adds to the
            // limit.
            case Passive.Berserk:
                bonus.berserkValueDetail.step += level;
                bonus.berserkValueDetail.percentAtkSpeedBonus += row.bonus;
                bonus.berserkValueDetail.timeDuration += row.value;
                return true;
            // The limit comes from a column of its own, because the value column already holds the
            // damage.
            case Passive.BloodThirsty:
                bonus.bloodThirstyValueDetail.step += level;
                bonus.bloodThirstyValueDetail.percentDamageBonus = row.value;
                bonus.bloodThirstyValueDetail.limitPercentDamageBonus += row.limit;
                return true;
            // The bonus is untouched at this point, so the caller can handle the type itself
            // without undoing anything.
            default:
                return false;
        }
    }

    /// <summary>
    /// Adds a bonus effect for the ship, the drones or both. Unlike the other two it returns
    /// nothing: an effect missing from the table is passed over in silence.
    /// </summary>
    public static void Add(Effect type, IBonusEffectInfo.Target target, float value, CharactorParameterBonus bonus, CharacterPetParameterBonus petBonus)
    {
        // Handled ahead of the target, so it shortens the ship's countdown even if the effect is
        // aimed at the drones.
        if (type == Effect.ACTIVE_SKILL)
        {
            bonus.percentDecreaseSpecialSkillCountdown += value;
            return;
        }
        if (!Effects.TryGetValue(type, out var fields))
            return;
        // Two separate checks instead of an either-or, since TEAM has to pass both. ATTACK_POWER
        // of 5 for TEAM gives the full 5 to the ship and the full 5 to the drones; it is not
        // shared out.
        if (target is IBonusEffectInfo.Target.DRONE or IBonusEffectInfo.Target.TEAM)
            fields.Drone(petBonus) += value;
        if (target is IBonusEffectInfo.Target.SHIP or IBonusEffectInfo.Target.TEAM)
            fields.Ship(bonus) += value;
    }

    /// <summary>Adds what a stat gives a ship of some element all the time; false for one that does something else.</summary>
    public static bool Add(Stat stat, float value, ICharacterController.Element ship, CharactorParameterBonus bonus, CharacterPetParameterBonus petBonus)
    {
        // A stat for another element still counts as known: IncreaseAtk_FireShip with 10 adds 0 to
        // a water ship and the method returns true. Returning false would tell the caller that the
        // stat does something else.
        if (elements.TryGetValue(stat, out var favoured))
            bonus.percentDamageBonus += favoured == ship ? value : 0;
        else if (Stats.TryGetValue(stat, out var shipField))
            shipField(bonus) += value;
        else if (StatsForDrones.TryGetValue(stat, out var droneField))
            droneField(petBonus) += value;
        else
            return false;
        return true;
    }

    /// <summary>Frost, fire or poison with every shot. The chance has a limit.</summary>
    public static void AddStatusEffect(Stat stat, float chance, CharactorParameterBonus bonus)
    {
        // These three stats are in none of the tables, so Add returns false for them and they have
        // to be brought here. Other stats change nothing.
        switch (stat)
        {
            case Stat.SlowEnemyWhenAttack:
                // Time and strength are set, not added, so a second source of the same stat raises
                // only the chance.
                var slow = bonus.freezeStatusEffectBonus;
                (slow.basicTimeSlow, slow.basicPercentSpeedSlow) = (1, 40);
                Raise(ref slow.basicSlowChance);
                break;
            case Stat.BurnEnemyWhenAttack:
                var burn = bonus.burnStatusEffectBonus;
                (burn.basicTimeBurn, burn.basicPercentDamageBonusWhenBurn) = (1, 20);
                Raise(ref burn.basicBurnChance);
                break;
            case Stat.PoisonEnemyWhenAttack:
                var poison = bonus.poisonStatusEffectBonus;
                (poison.basicTimePoison, poison.basicDamagePoison) = (1, 40);
                Raise(ref poison.basicPoisonChance);
                break;
        }

        // Adds the chance to what is there and keeps the result between 0 and the limit: 70 and 15
        // give 80, and a further 15 leaves it at 80. The reference lets one helper write to
        // whichever of the three chances the case hands over.
        void Raise(ref float current) => current = Math.Clamp(current + chance, 0, MaxPercentForSpecialEffect);
    }
}
