using Cindertide.Engine;

namespace Cindertide.Game;

// What the ship fights with: guns, skills, bonuses, equipment.
public partial class IMountController
{
    public List<Template> listGunPrefab = [];

    /// <summary>Which of the looks that its stars give it, counted from 1.</summary>
    public int model = 1;

    /// <summary>One for each of its gun templates, in the same order.</summary>
    public List<IGunController> listGunController = [];

    public IGunController currentActiveGun;

    public int CurrentIndexGun => listGunController.IndexOf(currentActiveGun);

    /// <summary>From 1; 0 before the first.</summary>
    public int CurrentLevelGun => (currentActiveGun?.currentLevel ?? -1) + 1;

    /// <summary>Of one shot of the main gun, before bonuses.</summary>
    public float AttackPower => MountData.GetAtkPowerOfMountAtLevel(mountDetail, currentLevelOfMount, mountDetail.levelEvolution);

    public void InstallPassiveSkill()
    {
        foreach (var skill in mountDetail?.passiveSkills ?? [])
            UtilitiesForHost.InstallPassiveSkillToHost(this, parameterBonus, skill);
    }

    public void InstallMyEquipment(List<EquipmentItemData?> weapons, List<EquipmentItemData?> clothes, List<EquipmentItemData?> jewels, List<SetBonusData> setBonuses)
    {
        foreach (var piece in (IEnumerable<EquipmentItemData?>)[.. weapons ?? [], .. clothes ?? [], .. jewels ?? []])
        {
            if (piece == null)
                continue;
            Install(piece.primaryStat);
            foreach (var stat in piece.substats ?? [])
                Install(stat);
        }
        foreach (var setBonus in setBonuses ?? [])
        {
            foreach (var stat in setBonus?.Stats ?? [])
            {
                if (stat is { isDisable: false })
                    Install(stat);
            }
        }

        void Install(EquipmentItemStatData stat)
        {
            if (stat != null)
                UtilitiesForHost.InstallEquipmentToHost(this, parameterBonus, petParameterBonus, stat);
        }
    }

    /// <summary>What the ranks of the navy give to every ship, and its own stars to this one.</summary>
    public void InstallBonusEffect()
    {
        foreach (var effect in (IEnumerable<BonusEffectDetail>)[.. NavyRankData.GetAvailableBonusEffect(), .. mountDetail?.bonusEffects ?? []])
            UtilitiesForHost.InstallBonusEffectToHost(this, parameterBonus, petParameterBonus, effect);
    }

    /// <summary>The skills of the collections that the squad fulfils.</summary>
    public void InstallCollectionBonus(MountDetail ship, PetDetail? left, PetDetail? right)
    {
        foreach (var (collection, level) in GameInformation.instance.bonusCollectionDataSO.ReachedBy(ship, left, right))
            UtilitiesForHost.InstallPassiveSkillToHost(this, parameterBonus, collection.GetPassiveSkillDetailForMount(ship.myInfo, level));
    }

    public void InstallGun()
    {
        if (!isInstalled)
            return;
        foreach (var gun in listGunController)
        {
            gun.currentElementOfBullet = element;
            gun.SetParameterBonusFromHost(parameterBonus);
            gun.Install(this, currentLevelOfMount, mountDetail.myInfo.gunInfo);
            GiveStatusEffects(gun);
            gun.SetModel(model);
            gun.SetGunLevel(Math.Max(gun.currentLevel, 0));
            gun.basicDamage = AttackPower;
        }
        if (currentActiveGun != null)
            currentActiveGun.Object.Active = true;
        myCallbackManager?.onInstallGun?.Invoke();
    }

    public void InstallActiveSkill()
    {
        foreach (var skill in mountDetail?.activeSkills ?? [])
            UtilitiesForHost.InstallActiveSkillToHost(this, parameterBonus, skill);
    }

    private void CreateGuns()
    {
        foreach (var template in listGunPrefab)
        {
            var gun = template.Instantiate<IGunController>(Object, firePosition?.LocalPosition ?? default);
            gun.Object.Active = false;
            listGunController.Add(gun);
        }
        if (listGunController.Count == 0)
            return;
        int wanted = BattleMode.Current.IsLesson ? RemoteTables.Read<int>(FirebaseRemoteConfigKey.kTutorialGunType) : 0;
        currentActiveGun = listGunController[Math.Min(wanted, listGunController.Count - 1)];
    }

    private void RaiseLevel()
    {
        currentLevelOfMount++;
        foreach (var gun in listGunController)
        {
            gun.InstallAgain(this, currentLevelOfMount);
            GiveStatusEffects(gun);
            gun.basicDamage = AttackPower;
            gun.SetInfoAgain();
        }
    }

    /// <summary>Of a shot, ten times a second, at least: poison grows with the ship.</summary>
    private const float ShareOfPoison = 0.1f;

    /// <summary>Frost, fire and poison that equipment adds to every shot, also where the gun has some of its own. After the gun's install.</summary>
    private void GiveStatusEffects(IGunController gun)
    {
        gun.ResetBasicStatusEffect();
        if (parameterBonus.freezeStatusEffectBonus is { basicSlowChance: > 0 } freeze)
        {
            gun.basicSlowChance += freeze.basicSlowChance;
            gun.basicPercentSpeedSlow = MathF.Max(gun.basicPercentSpeedSlow, freeze.basicPercentSpeedSlow);
            gun.basicTimeSlow = MathF.Max(gun.basicTimeSlow, freeze.basicTimeSlow);
        }
        if (parameterBonus.burnStatusEffectBonus is { basicBurnChance: > 0 } burn)
        {
            gun.basicBurnChance += burn.basicBurnChance;
            gun.basicPercentDamageBonusWhenBurn = MathF.Max(gun.basicPercentDamageBonusWhenBurn, burn.basicPercentDamageBonusWhenBurn);
            gun.basicTimeBurn = MathF.Max(gun.basicTimeBurn, burn.basicTimeBurn);
        }
        if (parameterBonus.poisonStatusEffectBonus is { basicPoisonChance: > 0 } poison)
        {
            gun.basicPoisonChance += poison.basicPoisonChance;
            gun.basicDamagePoison = MathF.Max(gun.basicDamagePoison, MathF.Max(poison.basicDamagePoison, AttackPower * ShareOfPoison));
            gun.basicTimePoison = MathF.Max(gun.basicTimePoison, poison.basicTimePoison);
        }
    }
}
