using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The author's lines of assets/data/collections.json.</summary>
public sealed class CollectionSheet : DataAsset
{
    /// <summary>What each level of a collection asks for.</summary>
    public List<Level> levels = [];

    /// <summary>The ships take them in turn.</summary>
    public List<IPassiveSkillInfo.Type> skills = [];

    public sealed class Level
    {
        public int shipStars = 1;

        /// <summary>Above those that the drone is built with.</summary>
        public int moreDroneStars;

        /// <summary>At least.</summary>
        public int droneStars = 1;
    }
}

/// <summary>Gives every ship two favourite drones of its element.</summary>
public sealed class CollectionCatalogue : IAssetSource
{
    public object? Make(Type type, string path)
    {
        if (path != BonusCollectionDataSO.PATH_FILE)
            return null;
        var sheet = Assets.Load<CollectionSheet>("collections")!;
        var drones = DOListPet.Instance.ListPetData.Where(drone => !drone.IsFood).ToLookup(drone => drone.element);
        var table = new BonusCollectionDataSO();
        foreach (var ship in DOListShip.Instance.ListShipData)
        {
            int place = table.datas.Count;
            var choice = drones[ship.element].ToList();
            table.datas.Add(Make(sheet, ship, SkillCatalogue.Passive(sheet.skills[place % sheet.skills.Count]), [choice[place * 2 % choice.Count], choice[(place * 2 + 1) % choice.Count]]));
        }
        return table;
    }

    public IEnumerable<string> Paths(Type type) => type == typeof(DataAsset) ? [BonusCollectionDataSO.PATH_FILE] : [];

    /// <summary>A ship with a great move can call it when the collection is fulfilled.</summary>
    private static BonusCollectionDataByLevel Make(CollectionSheet sheet, IMountInfo ship, IPassiveSkillInfo skill, List<IPetInfo> favourites) => new()
    {
        isActiveSkill = GreatMoveOf(ship) != null,
        sprSkill = GreatMoveOf(ship)?.avatar,
        mountPassiveBonus = [skill],
        petPassiveBonus = favourites.ConvertAll(drone => new PetPassiveSkillInfo { petType = drone.petType }),
        dataLevels = sheet.levels.ConvertAll(level => new BonusCollectionData
        {
            mountDataRequire = new() { mountType = ship.mountType, star = level.shipStars },
            petDataRequire = favourites.ConvertAll(drone => new BonusCollectionPetData
            {
                petType = drone.petType,
                star = Math.Clamp(drone.rarityValue + level.moreDroneStars, level.droneStars, DroneCatalogue.MaxStars),
                level = 1,
            }),
        }),
    };

    /// <summary>Null for a ship without one.</summary>
    internal static IPassiveSkillInfo? GreatMoveOf(IMountInfo ship) =>
        ship.passiveSkill.skillsInfo.Find(skill => SquadronMove.Is(skill.info))?.info;
}
