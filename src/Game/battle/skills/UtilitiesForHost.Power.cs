/*
 * Sums up what skills, bonus effects, equipment and set bonuses are worth, as plain numbers in the
 * two bonus objects that the caller hands in, one for the ship and one for its drones. Passive
 * skills and equipment stats are offered to LoadoutTable first; what it does not take becomes
 * shots of the skill's own, flat percentages or a status effect. Items and set bonuses are split
 * into stats, which go one by one through the last overload. The methods of the same name that
 * take a live host do the installing in battle.
 */
namespace Cindertide.Game;

// What a loadout adds to the power on the screens. Nothing is made in a scene, only numbers are written.
public static partial class UtilitiesForHost
{
    /// <summary>
    /// Shots a second of the bites in OwnShots: one in three seconds. The 1f keeps the division out
    /// of whole numbers, where it would give 0.
    /// </summary>
    private const float OneThird = 1f / 3;

    public static void InstallPassiveSkillToHost(CharactorParameterBonus parameterBonus, CharacterPetParameterBonus petParameterBonus, PassiveSkillDetail skill)
    {
        // Add stands last because it writes as well as answers: a locked skill, or one without a
        // level row, must not reach it. True means that the bonus is in already; going on would
        // count the skill twice.
        if (!skill.unLocked || skill.levelInfo is not { } row || LoadoutTable.Add(skill.myType, skill.level, row, parameterBonus))
            return;
        if (skill.typeHost != PassiveSkillDetail.TypeHost.mount)
            return;
        // The field comes back by reference, so the sum lands in the drones' bonus itself. Other
        // skills go to OwnShots, which by default turns a cooldown of 4 seconds into 0.25 shots a
        // second and without a cooldown takes atkSpeed.
        if (LoadoutTable.PassivesForDrones.TryGetValue(skill.myType, out var field))
            field(petParameterBonus) += row.value;
        else if (skill.myType is not (IPassiveSkillInfo.Type.QuickLearner or IPassiveSkillInfo.Type.TheGoldenFleece))
            parameterBonus.specialBonus.Add(OwnShots(skill.myType, row));
    }

    /// <summary>Locked skills count as well: the ship will have them.</summary>
    public static void InstallActiveSkillToHost(MountDetail mountDetail, CharactorParameterBonus parameterBonus, ActiveSkillDetail skill)
    {
        // Damage of a whole run spread over its cooldown: 4 waves of 50 every 10 seconds count as
        // 20. A cooldown of 0 is kept out because it is the divisor.
        if (skill.levelInfo is { cooldown: > 0 } row)
            parameterBonus.bonusDps += 1 / row.cooldown * (row.GetTotalDamagePerHit(mountDetail.GrownLevel) * row.numShotLoop);
    }

    public static void InstallBonusEffectToHost(CharactorParameterBonus parameterBonus, CharacterPetParameterBonus petBonus, BonusEffectDetail effect)
    {
        if (effect is { unLocked: true, myInfo: { } info })
            LoadoutTable.Add(effect.myType, effect.myTarget, info.StatValue, parameterBonus, petBonus);
    }

    public static void InstallEquipmentToHost(MountDetail mountDetail, CharactorParameterBonus parameterBonus, CharacterPetParameterBonus petParameterBonus,
        EquipmentItemData equipment)
    {
        if (equipment == null)
            return;
        InstallEquipmentToHost(mountDetail, parameterBonus, petParameterBonus, equipment.primaryStat);
        foreach (var stat in equipment.substats ?? [])
            InstallEquipmentToHost(mountDetail, parameterBonus, petParameterBonus, stat);
    }

    public static void InstallSetbonusToHost(MountDetail mountDetail, CharactorParameterBonus parameterBonus, CharacterPetParameterBonus petParameterBonus,
        SetBonusData setBonus)
    {
        foreach (var stat in setBonus?.Stats ?? [])
            InstallEquipmentToHost(mountDetail, parameterBonus, petParameterBonus, stat);
    }

    public static void InstallEquipmentToHost(MountDetail mountDetail, CharactorParameterBonus parameterBonus, CharacterPetParameterBonus petBonus,
        EquipmentItemStatData equipment)
    {
        // The pattern also catches null, so callers may pass a stat that is not there. Without a
        // mount the table gets the default element.
        if (equipment is not { isDisable: false } || LoadoutTable.Add(equipment.id, equipment.value, mountDetail?.element ?? default, parameterBonus, petBonus))
            return;
        switch (equipment.id)
        {
            // Who is immune already gains nothing by the next one.
            case EquipmentItemStatId.Immune when parameterBonus.isImmune:
                break;
            // Guns and shields of their own: the same for each, whatever the value.
            case EquipmentItemStatId.ShootDancingSabre or EquipmentItemStatId.ShootMagicalBolts or EquipmentItemStatId.ShootPiercingSword
                or EquipmentItemStatId.ShootFireBomb or EquipmentItemStatId.ShootIceBomb or EquipmentItemStatId.ShootPoisonBomb or EquipmentItemStatId.Immune:
                parameterBonus.percentDamageBonus += 10;
                // Or-ing keeps an immunity when a gun follows it: Immune and then ShootFireBomb
                // give 20 percent and leave the flag set.
                parameterBonus.isImmune |= equipment.id == EquipmentItemStatId.Immune;
                break;
            default:
                LoadoutTable.AddStatusEffect(equipment.id, equipment.value, parameterBonus);
                break;
        }
    }

    /// <summary>The share of the host's damage and the shots a second of a skill that shoots by itself.</summary>
    private static SpecialBonus OwnShots(IPassiveSkillInfo.Type type, PassiveSkillLevel row) => type switch
    {
        IPassiveSkillInfo.Type.WanderingSouls or IPassiveSkillInfo.Type.WanderingSouls2 or IPassiveSkillInfo.Type.ElementSwitch =>
            new(type.ToString(), row.value, 1),
        IPassiveSkillInfo.Type.SharkBite or IPassiveSkillInfo.Type.SharkBite2 or IPassiveSkillInfo.Type.SharkHead or IPassiveSkillInfo.Type.SharkHead2 =>
            new(type.ToString(), row.value, OneThird),
        // As strong as the ship's own gun.
        IPassiveSkillInfo.Type.ExtraGuns => new(type.ToString(), 100, row.value),
        _ => new(type.ToString(), row.value, row.cooldown > 0 ? 1 / row.cooldown : row.atkSpeed),
    };
}
