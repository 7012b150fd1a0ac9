using Cindertide.Engine;
using Cindertide.Game;

namespace Cindertide.Workshop;

/// <summary>Ships with their two favourite drones, beside the same ships with only one of them.</summary>
internal static class CollectionEntries
{
    /// <summary>Of a ship whose squad reaches most levels.</summary>
    private const int Level = 80;

    public static IEnumerable<ArsenalEntry> All()
    {
        var kinds = DOListPet.Instance.ListPetData;
        foreach (var collection in GameInformation.instance.bonusCollectionDataSO.datas)
        {
            var favourites = collection.petPassiveBonus.ConvertAll(drone => drone.petType);
            var stranger = kinds.Find(drone => !drone.IsFood && !favourites.Contains(drone.petType))!.petType;
            var with = new RangePlan(collection.dataLevels[0].mountDataRequire.mountType) { Level = Level, Drones = [.. favourites], DronesHoldFire = true };
            ShootingRange.Prepare(with);
            var save = DataManager.Instance;
            int level = GameInformation.instance.bonusCollectionDataSO.ReachedBy(save.mountData.currentMountDetail, save.petData.currentPetOnLeftDetail, save.petData.currentPetOnRightDetail)
                .FirstOrDefault(reached => reached.Collection == collection).Level;
            var skill = collection.mountPassiveBonus[0];
            string name = DOListShip.Instance.GetMountInfo(with.Ship).mountName;
            float value = skill.GetLevel(level)?.value ?? 0;
            yield return new(name, $"{skill.myName} {level}: {skill.description}", () =>
                level == 0 ? new(0, 0, "", "is out of reach") : Trials.OfSkills[skill.myType].Run(with, with with { Drones = [favourites[0], stranger] }, value));
        }
    }
}
