using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Squads that are stronger together.</summary>
public class BonusCollectionDataSO : DataAsset
{
    public const string PATH_FILE = "DataObject/Collections/BonusCollectionDataSO";

    public List<BonusCollectionDataByLevel> datas = [];

    /// <summary>The collections that the squad fulfils, each with the highest level that it reaches.</summary>
    public IEnumerable<(BonusCollectionDataByLevel Collection, int Level)> ReachedBy(MountDetail ship, PetDetail? left, PetDetail? right) =>
        datas.Select(collection => (collection, collection.dataLevels.FindLastIndex(level => level.IsReachedBy(ship, left, right)) + 1)).Where(reached => reached.Item2 > 0);

    /// <summary>Told by kinds and stars alone, whether such a squad reaches the first level of the ship's collection.</summary>
    public bool IsSuperSquadron(IMountInfo.MountType ship, int shipStar, IPetInfo.PetType left, int leftStar, IPetInfo.PetType right, int rightStar) =>
        datas.Find(collection => collection.dataLevels.Exists(level => level.mountDataRequire?.mountType == ship))?.dataLevels[0] is { } first
        && (first.mountDataRequire is not { mountType: not IMountInfo.MountType.None } wanted || shipStar >= wanted.star)
        && BonusCollectionData.AreMet(first.petDataRequire, [new() { petType = left, star = leftStar }, new BonusCollectionPetData { petType = right, star = rightStar }],
            static (wanted, drone) => drone.petType == wanted.petType && drone.star >= wanted.star);

    /// <summary>Whom the ship is stronger with. Empty for a ship without a collection.</summary>
    public List<PetDetail> FavouritesOf(IMountInfo.MountType ship) =>
        datas.Find(collection => collection.dataLevels.Exists(level => level.mountDataRequire?.mountType == ship)) is { } collection
            ? collection.dataLevels[0].petDataRequire.ConvertAll(drone => new PetDetail(drone.petType, "demo", drone.star, isNew: false)) : [];
}

/// <summary>One ship with its two favourite drones. All of them get the same skill.</summary>
public class BonusCollectionDataByLevel
{
    /// <summary>The first one is the skill.</summary>
    public List<IPassiveSkillInfo> mountPassiveBonus = [];

    /// <summary>The drones that get it too.</summary>
    public List<PetPassiveSkillInfo> petPassiveBonus = [];

    /// <summary>What each level of the skill asks for, from level 1.</summary>
    public List<BonusCollectionData> dataLevels = [];

    /// <summary>The squad also has a special skill of its own.</summary>
    public bool isActiveSkill;

    public Picture? sprSkill;

    public PassiveSkillDetail GetPassiveSkillDetailForMount(IMountInfo mountInfo, int level) => Unlocked(new(mountInfo, mountPassiveBonus[0], 0), level);

    public PassiveSkillDetail GetPassiveSkillDetailForPet(PetDetail? petDetail, int level) => Unlocked(new(petDetail!.id, mountPassiveBonus[0], 0), level);

    private PassiveSkillDetail Unlocked(PassiveSkillDetail skill, int level)
    {
        skill.ForceSetMyInfo(mountPassiveBonus[0]);
        skill.level = level;
        skill.ForcedUnlock();
        return skill;
    }
}

public class PetPassiveSkillInfo
{
    public IPetInfo.PetType petType;
}

/// <summary>What a squad needs for one level of a collection.</summary>
public class BonusCollectionData
{
    /// <summary>Its level does not count.</summary>
    public BonusCollectionMountData mountDataRequire;

    public List<BonusCollectionPetData> petDataRequire = [];
    public List<BonusCollectionEquipmentData> equipmentDataRequire = [];

    /// <summary>Every drone and every piece of equipment counts for one demand only.</summary>
    public bool IsReachedBy(MountDetail ship, PetDetail? left, PetDetail? right)
    {
        if (mountDataRequire is { mountType: not IMountInfo.MountType.None } wanted && (ship?.mountType != wanted.mountType || ship.levelEvolution < wanted.star))
            return false;
        return AreMet(petDataRequire, [left!, right!], static (wanted, drone) => drone.petType == wanted.petType && drone.levelEvolution >= wanted.star && drone.level >= wanted.level)
            && (ship == null || AreMet(equipmentDataRequire, [.. ship.WornEquipment],
                static (wanted, piece) => piece.infoId == wanted.equipmentId && (int)piece.rarity + 1 >= wanted.star && piece.level >= wanted.level));
    }

    internal static bool AreMet<TWanted, THeld>(List<TWanted> demands, List<THeld> held, Func<TWanted, THeld, bool> meets) where THeld : class
    {
        foreach (var wanted in demands ?? [])
        {
            int place = held.FindIndex(item => item != null && meets(wanted, item));
            if (place < 0)
                return false;
            held.RemoveAt(place);
        }
        return true;
    }
}

public class BonusCollectionPetData
{
    public IPetInfo.PetType petType;
    public int star;
    public int level;
}

public class BonusCollectionEquipmentData
{
    public ItemInfo.ItemID equipmentId;

    /// <summary>1 for the commonest.</summary>
    public int star;

    public int level;
}

public partial class GameInformation
{
    public BonusCollectionDataSO bonusCollectionDataSO => Assets.Load<BonusCollectionDataSO>(BonusCollectionDataSO.PATH_FILE)!;
}
