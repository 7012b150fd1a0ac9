using Cindertide.Engine;

namespace Cindertide.Game;

// A squad that fulfils its ship's collection has a great move of its own, with a button.
public partial class PlayerManager
{
    public static bool CheckSquadrone(MountDetail mount, PetDetail? petLeft, PetDetail? petRight, out Picture? sprSkill)
    {
        sprSkill = null;
        var collection = GameInformation.instance.bonusCollectionDataSO.datas.Find(data => data.dataLevels.Exists(level => level.mountDataRequire?.mountType == mount.mountType));
        if (collection == null)
            return false;
        sprSkill = collection.sprSkill;
        return collection.isActiveSkill && collection.dataLevels.Exists(level => level.IsReachedBy(mount, petLeft, petRight));
    }

    /// <summary>For the ship that has just come into play.</summary>
    public void CheckButtonSuperSquadrone(MountDetail mount, PetDetail? petLeft, PetDetail? petRight) =>
        Battle.btnSuperSquadrone?.Install(CheckSquadrone(mount, petLeft, petRight, out var picture) ? SquadronMove.Of(Battle.Mount) : null, picture, Battle.Mount?.element ?? default);
}
