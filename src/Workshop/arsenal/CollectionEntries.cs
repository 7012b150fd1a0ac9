/*
 * Compares, for each collection in the bonus data, a ship with both of its favourite drones
 * against the same ship with one favourite and an outsider. One entry measures what the bonus does
 * for the ship while the drones hold fire, the other what it does for the left drone. The save is
 * prepared while the entries are enumerated, but the trials run only when an entry's delegate is
 * called.
 */
using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Ships with their two favourite drones, beside the same ships with only one of them: what it gives the ship, and the left drone.</summary>
internal static class CollectionEntries
{
    /// <summary>Of a ship whose squad reaches most levels.</summary>
    private const int Level = 80;

    public static IEnumerable<ArsenalEntry> All()
    {
        var kinds = DOListPet.Instance.ListPetData;
        foreach (var collection in GameInformation.instance.bonusCollectionDataSO.datas)
        {
            // Whoever just fires, without tricks, is the one to be looked at.
            List<IPetInfo.PetType> favourites = [.. collection.petPassiveBonus.Select(drone => drone.petType).OrderBy(PartsOf)];
            // An outsider that is no food takes the second place, so both plans fly two drones and
            // only the pair is broken.
            var stranger = kinds.Find(drone => !drone.IsFood && !favourites.Contains(drone.petType))!.petType;
            var with = new RangePlan(collection.dataLevels[0].mountDataRequire.mountType) { Level = Level, Drones = [.. favourites], DronesHoldFire = true };
            // Must come before the level is read, which is taken from the current save.
            ShootingRange.Prepare(with);
            var save = DataManager.Instance;
            // If the collection is not among those reached, this gives level 0, and the ship's
            // entry then reports "is out of reach".
            int level = GameInformation.instance.bonusCollectionDataSO.ReachedBy(save.mountData.currentMountDetail, save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail)
                .FirstOrDefault(reached => reached.Collection == collection).Level;
            var skill = collection.mountPassiveBonus[0];
            string name = IMountInfo.Of(with.Ship).mountName;
            float value = skill.GetLevel(level)?.value ?? 0;
            string promise = $"{skill.myName} {level}: {skill.description}";
            var without = with with { Drones = [favourites[0], stranger] };
            yield return new(name, promise, () => level == 0 ? new(0, 0, "", "is out of reach") : Trials.OfSkills[skill.myType].Run(with, without, value));
            yield return new($"{name}'s {IPetInfo.Of(favourites[0]).petName}", promise, () => Trials.OfSkills[skill.myType].ByDrone(favourites[0])
                .Run(with with { DronesHoldFire = false, IsUnderFire = true }, without with { DronesHoldFire = false, IsUnderFire = true }, value));
        }
    }

    /// <summary>
    /// Sorts ascending, so a drone with no parts comes before one with two; one without a gun gets
    /// int.MaxValue and comes last.
    /// </summary>
    private static int PartsOf(IPetInfo.PetType drone) =>
        DroneCatalogue.AttackOf(Assets.Load<Roster>("roster")!.Drones.First(entry => entry.Type == (int)drone)) is { gun: not "", parts.Count: var parts } ? parts : int.MaxValue;
}
