/*
 * Puts a loadout on a live ship or drone, either as numbers in its bonuses or as controllers and
 * weapons made from templates. The public methods do nothing while there is no GamePlayManager.
 * Plain values go through LoadoutTable; what shoots is instantiated and then installed on or
 * joined to the ship, and some skills of a drone act through the ship it belongs to. The order of
 * calls matters for the active skill: its damage is worked out once from the ship's bonuses at
 * that moment, so these have to be in before it.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Installs skills, bonuses and equipment on a ship or drone. One that cannot be installed is left out with an error line.</summary>
public static partial class UtilitiesForHost
{
    public static void InstallActiveSkillToHost(IMountController host, CharactorParameterBonus bonus, ActiveSkillDetail skill)
    {
        if (GamePlayManager.instance is not { } battle || !skill.unLocked)
            return;
        // The row gives the numbers and the template the object, so the skill needs both. The
        // check comes before anything is made, and a failure leaves currentActiveSkill as it was.
        if (skill.levelInfo is not { } row || Assets.Load<Template>(skill.myInfo!.skillLauncherPath) is not { } template)
        {
            Complain(host, skill.myType.ToString());
            return;
        }
        var controller = template.Instantiate<SkillVolleyController>(battle.playerManager.Object);
        host.currentActiveSkill = controller;
        // The growth counts from level 1, which does the basic damage. With 100 basic, 5 percent a
        // level and a grown level of 21 it is 100 * (1 + 5 * 20 / 100) = 200.
        float damage = row.basicDamagePerHit * (1 + row.percentDamageBonus * (MountData.GrownLevel(host.currentLevelOfMount, host.mountDetail.levelEvolution) - 1) / 100);
        // Multiplies the grown damage instead of joining the percentages: 50 percent on 200 gives
        // 300. The controller keeps the result, so a bonus that changes later does not reach it.
        damage += damage * host.parameterBonus.percentDamageSpecialSkillBonus / 100;
        controller.Install(host, skill.level, damage, row.cooldown, row.numShotLoop);
    }

    public static void InstallPassiveSkillToHost(ICharacterController host, CharactorParameterBonus bonus, PassiveSkillDetail skill)
    {
        if (GamePlayManager.instance == null || !skill.unLocked)
            return;
        if (skill.levelInfo is not { } row)
        {
            Complain(host, skill.myType.ToString());
            return;
        }
        // The ship itself, or the one a drone belongs to; null for any other host.
        var ship = host as IMountController ?? (host as IPetController)?.host;
        switch (skill.myType)
        {
            // What a partner brings along goes with it.
            case IPassiveSkillInfo.Type.BloodThirsty when ship is { isPartner: true }:
                return;
            // The first lesson is about the ship's own guns.
            case IPassiveSkillInfo.Type.Fireball or IPassiveSkillInfo.Type.Fireball2 when BattleMode.Current.IsLesson:
                return;
            case IPassiveSkillInfo.Type.WealthyMagic or IPassiveSkillInfo.Type.QuickCooldown:
                // From a drone these go to its ship's bonus, from the ship to the bonus handed in.
                // A partner gets nothing, and the return keeps both skills away from the table
                // below.
                if (ship is { isPartner: false })
                    LoadoutTable.Add(skill.myType, skill.level, row, ship == host ? bonus : ship.parameterBonus);
                return;
        }
        // What a drone does for all of them it does through the ship.
        bool isForAll = skill.myType is IPassiveSkillInfo.Type.InspiringCompanion or IPassiveSkillInfo.Type.Leadership
            or IPassiveSkillInfo.Type.QuickLearner or IPassiveSkillInfo.Type.TheGoldenFleece;
        // Add runs first, so plain bonuses reach the host even without a ship. What it leaves goes
        // on in two cases: the ship's own skill of type mount, or a drone's skill that is for all.
        if (LoadoutTable.Add(skill.myType, skill.level, row, bonus) || ship is not { } mount || (mount == host ? skill.typeHost != PassiveSkillDetail.TypeHost.mount : !isForAll))
            return;
        if (LoadoutTable.PassivesForDrones.TryGetValue(skill.myType, out var field))
            field(mount.petParameterBonus) += row.value;
        else if (skill.myType == IPassiveSkillInfo.Type.QuickLearner && mount.myCallbackManager is { } callbacks)
        {
            // Before everybody else hears of the level-up: guns and weapons take the ship's damage with it.
            Action learn = () => mount.parameterBonus.percentDamageBonusFromPowerUp += row.value;
            // Handlers run in the order of the list, so learn has to be put in front; += on the
            // event would append it. It adds anew at each level-up: a value of 5 makes 15 percent
            // after three.
            callbacks.onCollectItemLevelUp = learn + callbacks.onCollectItemLevelUp;
        }
        else if (Assets.Load<Template>(skill.myInfo!.skillLauncherPath) is { } weapon)
            weapon.Instantiate<TemporaryWeapon>(mount.Object).Join(mount, row);
        else
            Complain(host, skill.myType.ToString());
    }

    public static void InstallBonusEffectToHost(IMountController host, CharactorParameterBonus bonus, CharacterPetParameterBonus petBonus, BonusEffectDetail effect)
    {
        if (GamePlayManager.instance != null && effect is { unLocked: true, myInfo: { } info })
            LoadoutTable.Add(effect.myType, effect.myTarget, info.StatValue, bonus, petBonus);
    }

    public static void InstallEquipmentToHost(IMountController host, CharactorParameterBonus bonus, CharacterPetParameterBonus petBonus, EquipmentItemStatData stat)
    {
        // Unlike the overload that only counts power, this one needs a stat that is not null.
        if (stat.isDisable || GamePlayManager.instance is not { } battle)
            return;
        switch (stat.id)
        {
            case EquipmentItemStatId.ShootDancingSabre or EquipmentItemStatId.ShootMagicalBolts or EquipmentItemStatId.ShootPiercingSword
                or EquipmentItemStatId.ShootFireBomb or EquipmentItemStatId.ShootIceBomb or EquipmentItemStatId.ShootPoisonBomb:
                AddWeapon(host, stat);
                break;
            case EquipmentItemStatId.Immune:
                host.SetImmune(true);
                break;
            // Where the battle drops no eggs the stat ends here and leaves the bonuses untouched.
            case EquipmentItemStatId.DropEggEarlier when !battle.currentGamePlayInfo.canDropEgg:
                break;
            // The effect has to match the ship's element. Where the guard fails, as for a burning
            // stat on a water ship, the stat goes on to the default case.
            case EquipmentItemStatId.SlowEnemyWhenAttack when host.element == ICharacterController.Element.water:
            case EquipmentItemStatId.BurnEnemyWhenAttack when host.element == ICharacterController.Element.fire:
            case EquipmentItemStatId.PoisonEnemyWhenAttack when host.element == ICharacterController.Element.wood:
                LoadoutTable.AddStatusEffect(stat.id, stat.value, bonus);
                break;
            default:
                LoadoutTable.Add(stat.id, stat.value, host.element, bonus, petBonus);
                break;
        }
    }

    /// <summary>Together with the ship's gun; the second of a kind fires a little later.</summary>
    private static void AddWeapon(IMountController host, EquipmentItemStatData stat)
    {
        const float timeBetweenTwo = 0.5f;
        // Has to be asked before the new weapon is made, as that one would hang on the ship too.
        // It relies on weapons bearing the stat's id as their name.
        bool isSecond = host.Object.Find(stat.id.ToString()) != null;
        var weapon = Assets.Load<Template>("battle/weapons/" + stat.id)!.Instantiate<TemporaryWeapon>(host.Object);
        // Replaces the lead from the template. A third of the same kind also gets 0.5 and fires
        // along with the second.
        weapon.lead = isSecond ? timeBetweenTwo : 0;
        // Join takes a skill's level row, so the stat is wrapped in one that has nothing but its
        // value set.
        weapon.Join(host, new() { value = stat.value });
    }

    /// <summary>
    /// Only logs; leaving the skill out is up to the caller.
    /// </summary>
    private static void Complain(ICharacterController host, string skill) => World.Current.Log.Error($"{host} goes without {skill}: its level or template is missing");
}
