using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Special skills, at their first and last levels.</summary>
internal static class SpecialEntries
{
    /// <summary>Seconds for which those that hold their enemies must do so.</summary>
    private const float LeastHold = 5;

    public static IEnumerable<ArsenalEntry> All()
    {
        foreach (var line in Assets.Load<SkillSheet>("skills")!.active)
        {
            var skill = SkillCatalogue.Active(line.Key);
            foreach (int level in (int[])[1, skill!.levelMax])
            {
                var plan = new RangePlan { Special = line.Key, SkillLevel = level, HoldsFire = true, FewTargets = true, Frame = Use };
                yield return ArsenalEntry.ForPower($"{skill.myName} {level}", skill.description, plan, Power, skill.GetLevel(level)!.cooldown, battles: 6);
            }
            if (line.type is IActiveSkillInfo.Type.FrostBurst or IActiveSkillInfo.Type.CharmBurst)
            {
                var plan = new RangePlan { Special = line.Key, HoldsFire = true, Frame = Use };
                yield return new($"{skill.myName}, held", "Whoever is hit stands still.", () =>
                    ArsenalResult.Of(ShootingRange.Watch(plan, ArsenalEntry.Seconds, range => range.Frozen), LeastHold, "seconds", 1, float.PositiveInfinity));
            }
        }
    }

    /// <summary>Once: the trial lasts as long as the skill needs to be ready again.</summary>
    private static void Use(ShootingRange range) => range.Every(100, range.Ship.SetUpSkill);

    private static float Power()
    {
        var ship = DataManager.Instance.mountData.currentMountDetail;
        return CalculateDps.GetParamerterBonus(ship).Find(source => source.sourceDps == CalculateDps.SourceDps.Active_Skill)!.parameterBonus.bonusDps;
    }
}
