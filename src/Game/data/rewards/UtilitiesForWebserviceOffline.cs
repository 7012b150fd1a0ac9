using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Makes new drones, equipment and ships as rewards. Without a source of its own a draw uses the world's.</summary>
public static partial class UtilitiesForWebserviceOffline
{
    /// <summary>With the stars of its rarity. Null for a drone that does not exist.</summary>
    public static WSRewardData? CreateRewardPet(IPetInfo.PetType type, Random? randomizer) => CreateRewardPet(type, -1, randomizer);

    public static WSRewardData? CreateRewardPet(IPetInfo.PetType type, int levelEvolution, Random? randomizer) =>
        CreateNewPetDetail(type, levelEvolution, randomizer) is { } pet ? new(pet) { petCount = 1 } : null;

    /// <summary>Null for what is no equipment.</summary>
    public static WSRewardData? CreateRewardEquipment(ItemInfo.ItemID type, Rarity rarity, Random? randomizer) =>
        CreateNewEquipmentDetail(type, rarity, randomizer) is { } equipment ? new(equipment) { equipmentCount = 1 } : null;

    public static WSRewardData CreateRewardMount(IMountInfo.MountType type, string extendData) => new() { rewardMount = type, extendData = extendData };

    /// <summary>Has as many skills as stars, each drawn once from those that the drone can learn; all of them where those are fewer.</summary>
    public static WSPetDetail? CreateNewPetDetail(IPetInfo.PetType type, int levelEvolution, Random? randomizer)
    {
        var info = DOListPet.Instance.GetPetInfo(type);
        if (info == null)
            return null;
        int stars = levelEvolution < 0 ? info.rarityValue : levelEvolution;
        var pet = new WSPetDetail { petType = type, levelEvolution = stars };
        if (info.IsFood)
            pet.level = stars * 10;
        else if (info.poolSkill is { Count: >= PetDetail.SmallestPool } pool)
            pet.passiveSkills = [.. Draw(pool, stars, randomizer).Select(skill => new WSPassiveSkillDetail { type = skill, level = 1 })];
        return pet;
    }

    /// <summary>Has as many other stats as its rarity says, each drawn once.</summary>
    public static EquipmentItemData? CreateNewEquipmentDetail(ItemInfo.ItemID type, Rarity rarity, Random? randomizer)
    {
        if (DOListItem.Instance.GetItemInfo(type) is not EquipmentInfo { poolSecondaryStats.Count: >= 4 } info)
            return null;
        return new(type, rarity)
        {
            primaryStat = DrawStat(info.primaryStat, randomizer),
            substats = [.. Draw(info.poolSecondaryStats, (int)rarity, randomizer).Select(stat => DrawStat(stat, randomizer))],
        };
    }

    /// <summary>One that the piece does not have yet; null when it has all.</summary>
    public static EquipmentItemStatData? CreateNewSubstat(EquipmentItemData piece) =>
        piece.IsKnown && Draw(piece.myInfo.poolSecondaryStats.FindAll(stat => !piece.substats.Exists(held => held.id == stat.id)), 1, null) is [var drawn]
            ? DrawStat(drawn, null)
            : null;

    private static EquipmentItemStatData DrawStat(EquipmentItemStatInfo stat, Random? randomizer)
    {
        float value = randomizer.Range(stat.rdValue.min, stat.rdValue.max);
        return new() { id = stat.id, value = value, baseValue = value };
    }

    /// <summary>Different entries; all of them when the pool is too small.</summary>
    internal static List<T> Draw<T>(List<T> pool, int count, Random? randomizer)
    {
        var left = new List<T>(pool);
        var drawn = new List<T>();
        for (int i = 0; i < count && left.Count > 0; i++)
        {
            int place = randomizer?.Next(0, left.Count) ?? World.Current.Random.Range(0, left.Count);
            drawn.Add(left[place]);
            left.RemoveAt(place);
        }
        return drawn;
    }
}
