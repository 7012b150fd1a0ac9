using Cindertide.Engine;
using Cindertide.Game;
using Stat = Cindertide.Game.EquipmentItemStatId;

namespace Cindertide.Workshop;

/// <summary>
/// What stats of gear and passive skills add to the damage of a whole battle, beside a plain bonus to damage of the same rank.
/// </summary>
internal static class WorthEntries
{
    private const int Battles = 8;
    private const int SkillLevel = 3;

    /// <summary>Of a plain bonus. Of what counts against one element, a third of the foes have it.</summary>
    private const float Least = 0.35f, LeastAgainstOne = 0.3f;

    /// <summary>The others slow, protect, bring something home, or are worth as much as the criticals that somebody has.</summary>
    private static bool Fights(Stat stat) =>
        stat is not (Stat.SlowEnemyWhenAttack or Stat.IncreasePercentDamageBonusWhenUseSpecialSkill or Stat.IncreaseShipPercentCriticalDamage or Stat.IncreaseDronePercentCriticalDamage)
        and (<= Stat.PoisonEnemyWhenAttack or > Stat.IncreaseShipPercentCriticalDamage);

    public static IEnumerable<ArsenalEntry> All()
    {
        var stats = Assets.Load<EquipmentSheet>("equipment")!.stats;
        float plainStat = Middle(stats.Find(line => line.id == Stat.IncreaseMountAttack)!);
        foreach (var line in stats.Where(line => Fights(line.id)))
        {
            var plan = PlanFor(line.id.ToString().Contains("Pet")) with { Ship = ShipFor(line.id) };
            // A flat bonus is for young ships, and critical damage for those that hit critically.
            if (line.id == Stat.IncreaseMountFlatAttack)
                plan = plan with { Level = 20 };
            else if (line.id.ToString().Contains("CriticalDamage"))
                plan = plan with { Skill = IPassiveSkillInfo.Type.Sharpshooter };
            float least = line.id.ToString().EndsWith("Monster", StringComparison.Ordinal) ? LeastAgainstOne : Least;
            yield return new(line.id.ToString(), line.text, () => Try(plan with { Stat = new() { id = line.id, value = Middle(line) } }, plan, plainStat, least));
        }
        float plainSkill = SkillCatalogue.Passive(IPassiveSkillInfo.Type.GreatAmmunition).GetLevel(SkillLevel)!.value;
        foreach (var line in Assets.Load<SkillSheet>("skills")!.shared.Where(line => !line.launcher && line.type != IPassiveSkillInfo.Type.Leadership && line.gives.ToString() is var gives && (gives.StartsWith("ATK") || gives.StartsWith("CRIT"))))
        {
            var skill = SkillCatalogue.Passive(line.type);
            // Eagle Eyes are for pilots who miss.
            var plan = PlanFor(drone: false) with { Ship = ShipFor(line.type), Aims = line.type != IPassiveSkillInfo.Type.EagleEyes };
            yield return new(skill.myName, skill.description, () => Try(plan with { Skill = line.type }, plan, plainSkill, Least));
        }
    }

    private static RangePlan PlanFor(bool drone) => RangePlan.LikeBattle with { IsAboutDrone = drone, DronesHoldFire = !drone };

    /// <summary>Of a new piece.</summary>
    private static float Middle(EquipmentSheet.Stat line) => line.min + line.max;

    private static IMountInfo.MountType ShipFor(Stat stat) => stat switch
    {
        Stat.IncreaseAtk_WaterShip => IMountInfo.MountType.Pombrel_06,
        Stat.IncreaseAtk_WoodShip or Stat.PoisonEnemyWhenAttack => IMountInfo.MountType.Pombrel_01,
        _ => BattleSetup.DefaultShip,
    };

    /// <summary>Some need shots that go through enemies, or slow them.</summary>
    private static IMountInfo.MountType ShipFor(IPassiveSkillInfo.Type skill) => skill switch
    {
        IPassiveSkillInfo.Type.ChainPower or IPassiveSkillInfo.Type.ChainCrit => IMountInfo.MountType.Pombrel_06,
        IPassiveSkillInfo.Type.ExploitTheUnbenefitcal => IMountInfo.MountType.Pombrel_02,
        _ => BattleSetup.DefaultShip,
    };

    private static ArsenalResult Try(RangePlan with, RangePlan without, float plain, float least) =>
        ArsenalResult.Of((Damage(with) / Damage(without) - 1) * 100, plain, "% damage", least, float.PositiveInfinity);

    private static float Damage(RangePlan plan) => Enumerable.Range(1, Battles).Sum(seed => ShootingRange.Watch(plan, 2 * ShootingRange.BossAt, range => range.Damage, seed));
}
