/*
 * Tries each passive skill that drones or helpers can learn, at its highest level, on a drone
 * suited to showing it. The shared trial for the skill type is redirected to that drone, and the
 * plan with the skill is run against one without it.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>What drones can learn, on a drone.</summary>
internal static class DroneSkillEntries
{
    private const string Plain = "Limpet", Pierces = "Lob", Slows = "Floe";

    public static IEnumerable<ArsenalEntry> All()
    {
        // Union drops repeats, so a skill found in both lists is tried once.
        foreach (var type in SkillCatalogue.ForDrones().Union(SkillCatalogue.ForHelpers()))
        {
            var skill = SkillCatalogue.Passive(type);
            var trial = type switch
            {
                // It goes through more enemies than the ship's shots.
                IPassiveSkillInfo.Type.ChainPower or IPassiveSkillInfo.Type.ChainCrit => Trials.OfSkills[type].ByDrone(Find(Pierces)) with { Holds = 1 },
                IPassiveSkillInfo.Type.TormentExtender => Trials.OfSkills[type].ByDrone(Find(Slows)),
                // The ship is what it makes stronger.
                IPassiveSkillInfo.Type.QuickLearner => (Trials.OfSkills[type] with { Read = range => range.Ship.currentActiveGun!.currentDamageOfBullet }).ByDrone(Find(Plain)),
                _ => Trials.OfSkills[type].ByDrone(Find(Plain)),
            };
            float value = trial.Promised(skill.GetLevel(skill.levelMax)!);
            yield return new(skill.myName, skill.description, () => trial.Run(new() { Skill = type, SkillLevel = skill.levelMax }, new() { SkillLevel = skill.levelMax }, value));
        }
    }

    /// <summary>
    /// Throws if no drone in the roster has that name, so renaming one there means changing the
    /// constants above.
    /// </summary>
    private static IPetInfo.PetType Find(string name) => (IPetInfo.PetType)Assets.Load<Roster>("roster")!.Drones.First(drone => drone.Name == name).Type;
}
