/*
 * Looks up ships by type, gives the display order of those not owned, and lets remote settings
 * change single designs. The remote step goes through GetMountInfo, so it touches only ships in
 * the catalogue. Problems compares the catalogue with the ship types, then examines each ship, and
 * last the skills of the ships together with the passive skills of the drones.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The ship catalogue.</summary>
public class DOListShip : DataAsset
{
    public const string PATH_FILE = "DataObject/Ship/List Ship Data";

    public List<IMountInfo> listShip = [];

    /// <summary>The order in which the ships are shown that the player does not have yet.</summary>
    public List<IMountInfo.MountType> ListSortDisplayUnsummon = [];

    private Dictionary<IMountInfo.MountType, int> _dictSortDisplayUnsummon;

    public static DOListShip Instance => Assets.Load<DOListShip>(PATH_FILE)!;

    public List<IMountInfo> ListShipData => listShip;

    /// <summary>
    /// Maps each type to its place in the list, so [B, A] gives B 0 and A 1. Built once; a type
    /// listed twice makes ToDictionary throw, and an unlisted type has no key.
    /// </summary>
    public Dictionary<IMountInfo.MountType, int> DictSortDisplayUnsummon =>
        _dictSortDisplayUnsummon ??= ListSortDisplayUnsummon.Select((type, place) => (type, place)).ToDictionary(pair => pair.type, pair => pair.place);

    /// <summary>Null for a ship that is not in the game.</summary>
    public IMountInfo? GetMountInfo(IMountInfo.MountType shipType) => listShip.Find(ship => ship.mountType == shipType);

    /// <summary>Puts the remote settings of single ships over their design.</summary>
    public void SyncWithRemoteCustomInfo(List<ShipCustomInfo> settings)
    {
        // A null list counts as empty. Entries are applied in order, so for a ship named twice the
        // later one comes last.
        foreach (var custom in settings ?? [])
        {
            // Settings for a ship outside the catalogue are dropped without a message.
            if (custom != null && custom.shipId != IMountInfo.MountType.None)
                GetMountInfo(custom.shipId)?.SyncWithRemote(custom);
        }
    }

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        // Starts from the enum, because a ship missing from the catalogue cannot show up in the
        // loop over the catalogue below.
        foreach (var type in Enum.GetValues<IMountInfo.MountType>())
        {
            if (GameInformation.instance.GetMountShardId(type) != ItemInfo.ItemID.none)
                flaws.Expect(GetMountInfo(type) != null, $"there is no ship {type}, but its soul stones exist");
        }
        foreach (var ship in ListShipData)
        {
            flaws.Text(ship.mountNameTerm, $"ship {ship.mountType}");
            flaws.Text(ship.descriptionTerm, $"ship {ship.mountType}");
            flaws.Expect(ship.activeSkill.skillsInfo.Count == 1, $"ship {ship.mountName} needs exactly one special skill");
            // Entry i of models serves i + 1 stars, so too many entries are a flaw just as too few
            // are.
            flaws.Expect(ship.models.Count == MountData.levelEvolutionMax, $"ship {ship.mountName} can reach {ship.models.Count} stars only");
            foreach (var effect in ship.bonusEffectData.effectsInfo)
                flaws.Effect(effect.info, $"ship {ship.mountName}");
            // A missing gun fails this pattern as well.
            flaws.Expect(ship.gunInfo is { basicDamage: > 0, AtkSpeed: > 0, shipDifficulty: > 0 }, $"ship {ship.mountName} has a gun without damage, speed or difficulty");
            foreach (var model in ship.models)
                flaws.Expect(Assets.Exists<Picture>(model.modelSpritePath), $"ship {ship.mountName} has no picture \"{model.modelSpritePath}\"");
        }

        foreach (var skill in ListShipData.SelectMany(ship => ship.activeSkill.skillsInfo).Select(skill => skill.info).Distinct())
        {
            flaws.Text(skill.myNameTerm, $"skill {skill.myType}");
            flaws.Text(skill.descriptionTerm, $"skill {skill.myType}");
            // The count is tested apart because TrueForAll is true for an empty list.
            flaws.Expect(skill.levelInfo.Count > 0 && skill.levelInfo.TrueForAll(level => level.cooldown > 0), $"skill {skill.myType} has no levels, or one without a pause");
        }
        foreach (var skill in ListShipData.SelectMany(ship => ship.passiveSkill.skillsInfo).Select(skill => skill.info).Concat(DOListPetPassiveSkill.Instance.ListPetPassiveSkill).Distinct())
        {
            flaws.Text(skill.myNameTerm, $"skill {skill.myType}");
            flaws.Text(skill.descriptionTerm, $"skill {skill.myType}");
            flaws.Expect(Assets.Exists<Picture>(skill.pathAvatar), $"skill {skill.myType} has no picture \"{skill.pathAvatar}\"");
            flaws.Expect(skill.levelInfo.Count > 0, $"skill {skill.myType} has no levels");
        }
        return flaws;
    }
}
