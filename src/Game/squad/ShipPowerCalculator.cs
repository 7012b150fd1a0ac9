using System.Globalization;
using Stat = Cindertide.Game.EquipmentItemStatId;

namespace Cindertide.Game;

/// <summary>
/// The battle's estimate of what a ship does to its enemies in a second; waves that scale themselves go by it. Make one,
/// give it the ship and ask once: gathering twice counts everything twice.
/// </summary>
public class ShipPowerCalculator
{
    /// <summary>For ships whose shots often miss.</summary>
    public float GunDPSRate = 1;

    // In percent, but for the flat one.
    private float _shipAttackPowerBonus;
    private float _shipDamageBonus;
    private float _shipFlatAttackBonus;
    private float _shipAttackSpeedBonus;
    private float _shipCriticalDamageBonus;
    private float _shipCriticalRateBonus;
    private float _shipBonusElementDamageFromBonusEffect;
    private float _slowChance;
    private float _burnChance;
    private float _poisonChance;

    /// <summary>Of skills and pieces of equipment that shoot by themselves.</summary>
    private float _gunDPSFromExtraAttackBonus;

    private MountDetail _mountDetail;

    public MountDetail MainMountDetail
    {
        get => _mountDetail;
        set
        {
            _mountDetail = value;
            GunDPSRate = value.mountType switch
            {
                IMountInfo.MountType.Pombrel_06 => 0.8f,
                IMountInfo.MountType.Pombrel_05 => 0.9f,
                _ => 1,
            };
        }
    }

    public float TotalShipDamage =>
        _mountDetail.baseAtk * ((_shipDamageBonus + _shipAttackPowerBonus + _mountDetail.currentVipAtkBonusPercent) / 100 + 1)
        + _mountDetail.currentAtkPower + _shipFlatAttackBonus;

    public float TotalShipAttackSpeed => Gun.AtkSpeed * (_shipAttackSpeedBonus / 100 + 1);

    public float TotalShipCriticalDamage => _shipCriticalDamageBonus / 100 + 1;

    /// <summary>A share: 0.1 for one hit in ten.</summary>
    public float TotalShipCriticalRate => (Gun.criticalChance + _shipCriticalRateBonus) / 100;

    public float TotalDPSFromShipStatusEffect => TotalShipDamage * GetBaseElementDamage() / 100;

    public float TotalDPSFromExtraAttack => TotalShipDamage * _gunDPSFromExtraAttackBonus / 100;

    public float EffectiveShipDPS =>
        GunDPSRate * (TotalShipDamage * TotalShipAttackSpeed * (TotalShipCriticalRate * TotalShipCriticalDamage + 1) + TotalDPSFromShipStatusEffect)
        + TotalDPSFromExtraAttack;

    private GunInfo Gun => _mountDetail.myInfo.gunInfo;

    public float CalculatorAllDamage()
    {
        GetAllSourceOfDamageFromMount();
        return EffectiveShipDPS;
    }

    public void GetAllSourceOfDamageFromMount()
    {
        foreach (var stat in _mountDetail.GetListStatFromEquipment())
            GetEquipmentStat(stat);
        foreach (var effect in _mountDetail.bonusEffects)
            AddBonusEffect(effect);
        foreach (var skill in _mountDetail.passiveSkills.Where(skill => skill.unLocked))
            AddPassiveSkill(skill.myType, skill.level);
    }

    public void GetEquipmentStat(EquipmentItemStatData equipmentStat)
    {
        float value = equipmentStat?.value ?? 0;
        switch (equipmentStat?.id)
        {
            case Stat.ShootDancingSabre or Stat.ShootMagicalBolts or Stat.ShootPiercingSword or Stat.ShootFireBomb or Stat.ShootIceBomb or Stat.ShootPoisonBomb:
                _gunDPSFromExtraAttackBonus += value * 0.68f;
                break;
            case Stat.IncreaseMountAttack:
                _shipAttackPowerBonus += value;
                break;
            case Stat.IncreaseMountCriticalRate:
                _shipCriticalRateBonus += value;
                break;
            case Stat.IncreaseMountAttackSpeed:
                _shipAttackSpeedBonus += value;
                break;
            case Stat.IncreaseMountDamageVSBoss or Stat.IncreaseDamageVsFireMonster or Stat.IncreaseDamageVsWaterMonster or Stat.IncreaseDamageVsWoodMonster:
                _shipDamageBonus += value / 3;
                break;
            case Stat.IncreaseMountCriticalRateVSBoss or Stat.IncreaseCriticalRateVsFireMonster or Stat.IncreaseCriticalRateVsWaterMonster
                or Stat.IncreaseCriticalRateVsWoodMonster:
                _shipCriticalRateBonus += value / 3;
                break;
            case Stat.IncreaseMountFlatAttack:
                _shipFlatAttackBonus += value;
                break;
            case Stat.SlowEnemyWhenAttack when _mountDetail.element == ICharacterController.Element.water:
                _slowChance += value;
                break;
            case Stat.BurnEnemyWhenAttack when _mountDetail.element == ICharacterController.Element.fire:
                _burnChance += value;
                break;
            case Stat.PoisonEnemyWhenAttack when _mountDetail.element == ICharacterController.Element.wood:
                _poisonChance += value;
                break;
            case Stat.IncreaseShipPercentCriticalDamage:
                _shipCriticalDamageBonus += value;
                break;
        }
    }

    /// <summary>What frost, fire, poison and pushes are worth, in percent of the damage.</summary>
    public float GetBaseElementDamage()
    {
        float speed = Gun.AtkSpeed;
        var (freeze, burn, poison, push) = (Gun.freezeStatusEffect, Gun.burnStatusEffect, Gun.poisonStatusEffect, Gun.knockBackInfo);
        return _shipBonusElementDamageFromBonusEffect
            + freeze.currentPercentSpeedSlow / 100 * (speed * (freeze.currentSlowChance + _slowChance) / 100) * 200
            + burn.currentPercentDamageBonusWhenBurn / 100 * (speed * (burn.currentBurnChance + _burnChance) / 100) * 150
            + poison.currentDamagePoison * (speed * (poison.currentPoisonChance + _poisonChance) / 100) * 0.8f
            + speed * freeze.currentFreezingChance / 100 * 200
            + push.knockBackRange * (speed * push.knockBackChance / 100) * 250;
    }

    /// <summary>For developers.</summary>
    public string DamangeNoteForShip() => string.Create(CultureInfo.InvariantCulture, $"""
        Total damage: {EffectiveShipDPS} 
        Damage:  {TotalShipDamage} 
        Att speed: {TotalShipAttackSpeed} 
        Critrate: {TotalShipCriticalRate} 
        Critdamage:  {TotalShipCriticalDamage} 
        dam from effect: {TotalDPSFromShipStatusEffect} 
        dam extra attack: {TotalDPSFromExtraAttack} 
        Base Attack: {_mountDetail.currentAtkPower} 
        == Bonus figures == 
        AttackPowerBonus: {_shipAttackPowerBonus} %
        DamageBonus: {_shipDamageBonus} %
        Flat Attack Bonus: {_shipFlatAttackBonus} %
        AttackSpeedBonus: {_shipAttackSpeedBonus} %
        CriticalDamageBonus: {_shipCriticalDamageBonus} %
        CriticalRateBonus: {_shipCriticalRateBonus} %
        BonusElementDamageFromBonusEffect: {_shipBonusElementDamageFromBonusEffect} %
        DPSFromExtraAttackBonus: {_gunDPSFromExtraAttackBonus} %

        """);

    private void AddBonusEffect(BonusEffectDetail effect)
    {
        if (effect is not { unLocked: true, myInfo: { } info } || effect.myTarget == IBonusEffectInfo.Target.DRONE)
            return;
        float value = info.StatValue;
        bool isForTeam = effect.myTarget == IBonusEffectInfo.Target.TEAM, isForShip = effect.myTarget == IBonusEffectInfo.Target.SHIP;
        switch (effect.myType)
        {
            case IBonusEffectInfo.Type.ATTACK_POWER when !isForTeam:
                _shipAttackPowerBonus += value;
                break;
            case IBonusEffectInfo.Type.ATTACK_SPEED when !isForShip:
                _shipAttackSpeedBonus += value;
                break;
            case IBonusEffectInfo.Type.CRIT_RATE:
                _shipCriticalRateBonus += value;
                break;
            case IBonusEffectInfo.Type.CRIT_DAMAGE:
                _shipCriticalDamageBonus += value;
                break;
            case IBonusEffectInfo.Type.STATUS_EFFECT_DURATION when !isForShip:
                _shipBonusElementDamageFromBonusEffect += value * 0.5f;
                break;
            case IBonusEffectInfo.Type.ELEMENTAL_DAMAGE when !isForShip:
                _shipDamageBonus += value / 3;
                break;
            case IBonusEffectInfo.Type.STATUS_EFFECT_DAMAGE when !isForTeam:
                _shipDamageBonus += value * 0.5f;
                break;
        }
    }

    private void AddPassiveSkill(IPassiveSkillInfo.Type type, int level)
    {
        switch (type)
        {
            case IPassiveSkillInfo.Type.Fireball or IPassiveSkillInfo.Type.DiagonalIce or IPassiveSkillInfo.Type.HomingLeaves
                or IPassiveSkillInfo.Type.DiagonalIce2 or IPassiveSkillInfo.Type.HomingLeaves2 or IPassiveSkillInfo.Type.Fireball2
                or IPassiveSkillInfo.Type.IceBall or IPassiveSkillInfo.Type.IceBall2 or IPassiveSkillInfo.Type.LeafBall1 or IPassiveSkillInfo.Type.LeafBall2:
                _gunDPSFromExtraAttackBonus += 14 * level;
                break;
            case IPassiveSkillInfo.Type.WanderingSouls or IPassiveSkillInfo.Type.WanderingSouls2:
                _gunDPSFromExtraAttackBonus += 70 * level;
                break;
            case IPassiveSkillInfo.Type.SwiftHands:
                _shipAttackSpeedBonus += 3.5f * level;
                break;
            case IPassiveSkillInfo.Type.Berserk:
                _shipAttackSpeedBonus += 5 * level;
                break;
            case IPassiveSkillInfo.Type.ExploitTheUnbenefitcal or IPassiveSkillInfo.Type.ElementalAbuse or IPassiveSkillInfo.Type.ComboStrike
                or IPassiveSkillInfo.Type.CloseCombat:
                _shipDamageBonus += 5 * level;
                break;
            case IPassiveSkillInfo.Type.GreatAmmunition:
                _shipAttackPowerBonus += 5 * level;
                break;
            case IPassiveSkillInfo.Type.Sharpshooter:
                _shipCriticalRateBonus += 5 * level;
                break;
        }
    }
}
