using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// The power of ships, drones and the squad as the screens show it: an estimate of damage per second. Whoever changes the
/// squad calls <see cref="Record"/> before and <see cref="CheckUpdate(bool, bool)"/> after: the player sees the difference.
/// The battle estimates for itself, see <see cref="ShipPowerCalculator"/>.
/// </summary>
public static partial class CalculateDps
{
    private sealed class State
    {
        public float CurrentTeamDps;
        public bool IgnoreRecord;
        public bool IgnoreCheckUpdate;
        public bool IsBlockByNavyRank;
    }

    private static State Now => World.Current.Get<State>();

    /// <summary>As it was last recorded or announced.</summary>
    public static float currentTeamDps { get => Now.CurrentTeamDps; set => Now.CurrentTeamDps = value; }

    /// <summary>While the save is rebuilt nothing is recorded or announced.</summary>
    public static bool ignoreRecord { get => Now.IgnoreRecord; set => Now.IgnoreRecord = value; }

    public static bool ignoreCheckUpdate { get => Now.IgnoreCheckUpdate; set => Now.IgnoreCheckUpdate = value; }

    /// <summary>A new navy rank has not been shown yet: the ship screen keeps the power from before its bonus.</summary>
    public static bool isBlockByNavyRank { get => Now.IsBlockByNavyRank; set => Now.IsBlockByNavyRank = value; }

    private static MountDetail? CurrentShip => DataManager.Instance?.mountData.currentMountDetail;

    public static void Record()
    {
        if (!ignoreRecord)
            currentTeamDps = GetDpsTeam(CurrentShip);
    }

    /// <summary>The squad with this ship. The drones are always the current ones.</summary>
    public static float GetDpsTeam(MountDetail? mountDetail) => (mountDetail == null ? 0 : GetDps(mountDetail)) + GetDpsOfDrones();

    public static float GetDpsTeamWithBonusEffect(MountDetail mountDetail, List<BonusEffectDetail> overrideBonusEffect) =>
        (mountDetail == null ? 0 : GetDps(mountDetail, overrideBonusEffect)) + GetDpsOfDrones();

    public static float GetDps(MountDetail mountDetail) => GetDps(mountDetail, NavyRankData.GetAvailableBonusEffect());

    public static float GetDps(MountDetail mountDetail, List<BonusEffectDetail> overrideBonusEffect)
    {
        float power = GetBaseDps(mountDetail);
        foreach (var source in SourcesOf(mountDetail, overrideBonusEffect))
            power += source.dps;
        return power;
    }

    /// <summary>What adds to the power of its gun, each with its share.</summary>
    public static List<CharactorBonusData> SourcesOf(MountDetail mountDetail) => SourcesOf(mountDetail, NavyRankData.GetAvailableBonusEffect());

    /// <summary>What the ship's gear adds with these sets, the same as among <see cref="SourcesOf(MountDetail)"/>.</summary>
    public static float GetDpsOfGear(MountDetail mountDetail, List<SetBonusData> sets)
    {
        var gear = BonusOfGear(mountDetail, sets);
        gear.CalculateDps(mountDetail, GetBaseDps(mountDetail), mountDetail.GetBaseAtk());
        return gear.dps;
    }

    /// <summary>At its own level, or at another.</summary>
    public static float GetDps(PetDetail petDetail, int overrideLevel = -1)
    {
        int level = overrideLevel == -1 ? petDetail.level : overrideLevel;
        float power = GetBaseDps(petDetail, level), baseDps = power;
        foreach (var source in GetParamerterBonus(petDetail))
        {
            source.CalculateDps(petDetail, baseDps, petDetail.GetBaseAtk(level));
            power += source.dps;
        }
        return power;
    }

    /// <summary>Of the gun alone. A critical hit counts 1.2 times.</summary>
    public static float GetBaseDps(MountDetail mountDetail) => PowerOfGun(mountDetail, mountDetail.GetBaseAtk());

    public static float GetBaseDpsAt(MountDetail mountDetail, int level) => PowerOfGun(mountDetail, mountDetail.GetBaseAtk(level));

    private static float PowerOfGun(MountDetail mountDetail, float damage)
    {
        var gun = mountDetail.myInfo.gunInfo;
        float critical = gun.criticalChance;
        return MathF.Floor(gun.AtkSpeed * ((1 - critical / 100) * damage + critical * damage / 100 * 1.2f) / gun.shipDifficulty);
    }

    public static float GetBaseDps(PetDetail petDetail, int level) =>
        MathF.Floor(AttackSpeed(petDetail) * petDetail.GetBaseAtk(level) / petDetail.myInfo.ControlDifficulty);

    public static List<CharactorBonusData> GetParamerterBonus(MountDetail mountDetail) =>
        GetParamerterBonus(mountDetail, NavyRankData.GetAvailableBonusEffect());

    public static List<CharactorBonusData> GetParamerterBonus(MountDetail mountDetail, List<BonusEffectDetail> overrideBonusEffect)
    {
        CharactorBonusData passives = new(SourceDps.Passive_Skill), shared = new(SourceDps.Shared_Bonus), actives = new(SourceDps.Active_Skill);
        foreach (var skill in mountDetail.passiveSkills)
            UtilitiesForHost.InstallPassiveSkillToHost(passives.parameterBonus, passives.petParameterBonus, skill);
        foreach (var effect in mountDetail.bonusEffects)
            UtilitiesForHost.InstallBonusEffectToHost(passives.parameterBonus, passives.petParameterBonus, effect);
        foreach (var effect in overrideBonusEffect)
            UtilitiesForHost.InstallBonusEffectToHost(shared.parameterBonus, shared.petParameterBonus, effect);
        foreach (var skill in mountDetail.activeSkills)
            UtilitiesForHost.InstallActiveSkillToHost(mountDetail, actives.parameterBonus, skill);
        return [passives, BonusOfGear(mountDetail, mountDetail.SetBonusData ?? []), shared, .. Vip(mountDetail.currentVipAtkBonusPercent), actives];
    }

    public static List<CharactorBonusData> GetParamerterBonus(PetDetail petDetail)
    {
        CharactorBonusData passives = new(SourceDps.Passive_Skill), shared = new(SourceDps.Shared_Bonus);
        foreach (var skill in petDetail.passiveSkills)
            UtilitiesForHost.InstallPassiveSkillToHost(passives.parameterBonus, passives.petParameterBonus, skill);
        foreach (var effect in NavyRankData.GetAvailableBonusEffect())
        {
            if (effect.myTarget is IBonusEffectInfo.Target.DRONE or IBonusEffectInfo.Target.TEAM)
                UtilitiesForHost.InstallBonusEffectToHost(shared.parameterBonus, shared.petParameterBonus, effect);
        }
        return [passives, shared, .. Vip(petDetail.myInfo.mainStat.currentVipAtkBonusPercent)];
    }

    /// <summary>What the ship screen shows.</summary>
    public static DisplayMountStat GetDisplayMountStats(MountDetail mountDetail)
    {
        var sources = GetParamerterBonus(mountDetail);
        sources[0].ApplySpecialStat();
        var bonuses = sources.ConvertAll(source => source.parameterBonus);
        var gun = mountDetail.myInfo.gunInfo;
        float damage = mountDetail.GetBaseAtk();
        return new(
            MathF.Floor(bonuses.Sum(bonus => bonus.damageBonus) + (damage + damage * bonuses.Sum(bonus => bonus.percentDamageBonus) / 100)),
            MathF.Floor(gun.AtkSpeed + gun.AtkSpeed * bonuses.Sum(bonus => bonus.percentAtkSpeedBonus) / 100),
            gun.criticalChance + bonuses.Sum(bonus => bonus.criticalChanceBonus),
            MathF.Floor(bonuses.Sum(bonus => bonus.percentCriticalDamageBonus) + 120),
            MathF.Floor(damage * mountDetail.currentVipAtkBonusPercent / 100));
    }

    /// <summary>What the drone screens show, at its own level or at another.</summary>
    public static DisplayMountStat GetDisplayPetStats(PetDetail petDetail, int overrideLevel = -1)
    {
        int level = overrideLevel == -1 ? petDetail.level : overrideLevel;
        var bonuses = GetParamerterBonus(petDetail).ConvertAll(source => source.petParameterBonus);
        var stat = petDetail.myInfo.MainStat(petDetail.levelEvolution, level);
        float damage = MathF.Ceiling(stat.GetValue(petDetail.levelEvolution, level)), vip = 1 + stat.currentVipAtkBonusPercent / 100;
        return new(
            bonuses.Sum(bonus => bonus.damageBonus) + (damage + damage * bonuses.Sum(bonus => bonus.percentDamageBonusBuff) / 100),
            stat.basicAtkSpeed + stat.basicAtkSpeed * bonuses.Sum(bonus => bonus.percentAtkSpeedBonusBuff) / 100,
            bonuses.Sum(bonus => bonus.criticalChanceBonusBuff),
            bonuses.Sum(bonus => bonus.percentCriticalDamageBonusBuff) + 120,
            // Theirs counts twice, see PetStat.
            MathF.Floor(damage - damage / (vip * vip)));
    }

    /// <summary>A drone without a speed attacks once a second.</summary>
    private static float AttackSpeed(PetDetail petDetail) => petDetail.myInfo.mainStat.basicAtkSpeed is > 0 and var speed ? speed : 1;

    private static float GetDpsOfDrones()
    {
        float power = 0;
        if (DataManager.Instance?.petData is { } drones)
        {
            if (drones.currentPetOnLeftDetail is { } left)
                power += GetDps(left);
            if (drones.currentPetOnRightDetail is { } right)
                power += GetDps(right);
        }
        return power;
    }

    private static CharactorBonusData BonusOfGear(MountDetail mountDetail, List<SetBonusData> sets)
    {
        CharactorBonusData gear = new(SourceDps.Equipment);
        foreach (var item in mountDetail.WornEquipment)
            UtilitiesForHost.InstallEquipmentToHost(mountDetail, gear.parameterBonus, gear.petParameterBonus, item);
        foreach (var set in sets)
            UtilitiesForHost.InstallSetbonusToHost(mountDetail, gear.parameterBonus, gear.petParameterBonus, set);
        return gear;
    }

    private static CharactorBonusData[] Vip(float percent) =>
        percent > 0 ? [new(SourceDps.VIP) { parameterBonus = { percentDamageBonus = percent } }] : [];

    private static List<CharactorBonusData> SourcesOf(MountDetail mountDetail, List<BonusEffectDetail> overrideBonusEffect)
    {
        var sources = GetParamerterBonus(mountDetail, overrideBonusEffect);
        float baseDps = GetBaseDps(mountDetail), attack = mountDetail.GetBaseAtk();
        sources.ForEach(source => source.CalculateDps(mountDetail, baseDps, attack));
        return sources;
    }
}

/// <summary>The four numbers of a ship or drone on its screen; chances and critical damage in percent.</summary>
/// <param name="vipAtk">The part of the attack that comes from the player's VIP level.</param>
public readonly record struct DisplayMountStat(float atk, float atkSpd, float critRate, float critDmgPercent, float vipAtk = 0);
