/*
 * Yields an entry for each passive skill, the shared ones before those of ships. A skill with a
 * trial in Trials.OfSkills is measured with and without it; the others are judged by the power
 * that PowerOfSkill reads.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Passive skills.</summary>
internal static class SkillEntries
{
    public static IEnumerable<ArsenalEntry> All()
    {
        var sheet = Assets.Load<SkillSheet>("skills")!;
        foreach (var line in sheet.shared.Concat(sheet.ship))
        {
            var skill = SkillCatalogue.Passive(line.type);
            if (Trials.OfSkills.TryGetValue(line.type, out var trial))
            {
                float value = trial.Promised(skill.GetLevel(skill.levelMax)!);
                // Both plans have the same level and differ only in the skill, so the difference
                // is the skill's own.
                yield return new(skill.myName, skill.description, () => trial.Run(new() { Skill = line.type, SkillLevel = skill.levelMax }, new() { SkillLevel = skill.levelMax }, value));
                continue;
            }
            yield return ArsenalEntry.ForPower(skill.myName, skill.description, RangePlan.For(line.type), PowerOfSkill);
        }
    }

    /// <summary>That the ship's first passive skill adds.</summary>
    private static float PowerOfSkill()
    {
        var ship = DataManager.Instance.mountData.currentMountDetail;
        float with = CalculateDps.GetDps(ship);
        // Locking changes the current ship itself, so the power with the skill must be read
        // before.
        ship.passiveSkills[0].unLocked = false;
        return with - CalculateDps.GetDps(ship);
    }
}
