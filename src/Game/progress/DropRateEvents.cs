/*
 * Changes the weights by which drones and equipment are drawn from eggs and chests while an event
 * runs. MetaEvent_06_Data writes fixed weights into the pool it is given. MetaEvent_21_Data and
 * MetaEvent_22_Data instead keep a count of misses for each type they name, and DropRateStat turns
 * it into a weight. For these two the order matters: read the settings, apply the weights to the
 * table before a draw, then report what was drawn so that the counts move on.
 */
namespace Cindertide.Game;

/// <summary>Other chances in the shop's eggs and chests.</summary>
public partial class MetaEvent_06_Data : IEventData
{
    public string eventName = "", eventSlogan = "", eventDescription = "";
    public List<RewardPetCollectInfo> listRewardsConfigInNormalPetEgg = [], listRewardsConfigInRarePetEgg = [];
    public List<RewardEquipmentCollectInfo> listRewardsConfigInNormalEquipmentEgg = [], listRewardsConfigInRareEquipmentEgg = [];

    public MetaEvent_06_Data() { }

    public MetaEvent_06_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        // Without readable settings the values held so far stay.
        if (ReadData<MetaEvent_06_Data>() is not { } settings)
            return;
        (eventName, eventSlogan, eventDescription) = (settings.eventName, settings.eventSlogan, settings.eventDescription);
        (listRewardsConfigInNormalPetEgg, listRewardsConfigInRarePetEgg) = (settings.listRewardsConfigInNormalPetEgg, settings.listRewardsConfigInRarePetEgg);
        (listRewardsConfigInNormalEquipmentEgg, listRewardsConfigInRareEquipmentEgg) = (settings.listRewardsConfigInNormalEquipmentEgg, settings.listRewardsConfigInRareEquipmentEgg);
    }

    /// <summary>Changes a copy of the chest's table.</summary>
    public void SetUpRewardCollectInfoAgain(RewardCollectInfo pool, ItemInfo.ItemID eggId)
    {
        // An id that is neither of the two pet eggs gives an empty list, so this loop does nothing
        // for equipment eggs, and the second one nothing for pet eggs.
        foreach (var drone in eggId switch
        {
            ItemInfo.ItemID.petEgg1 => listRewardsConfigInNormalPetEgg,
            ItemInfo.ItemID.petEgg2 => listRewardsConfigInRarePetEgg,
            _ => [],
        })
        {
            // A type already in the pool only gets its weight replaced. A missing one is added as
            // the event's own object, not a copy, so later changes through the pool reach the
            // event's list too.
            if (pool.poolRewardPet.Find(entry => entry.petType == drone.petType) is { } held)
                held.weight = drone.weight;
            else
                pool.poolRewardPet.Add(drone);
        }
        foreach (var piece in eggId switch
        {
            ItemInfo.ItemID.equipmentEgg1 => listRewardsConfigInNormalEquipmentEgg,
            ItemInfo.ItemID.equipmentEgg2 => listRewardsConfigInRareEquipmentEgg,
            _ => [],
        })
        {
            if (pool.poolRewardEquipment.Find(entry => entry.equipmentType == piece.equipmentType) is { } held)
                held.weight = piece.weight;
            else
                pool.poolRewardEquipment.Add(piece);
        }
    }
}

/// <summary>A chance that grows with every draw that misses.</summary>
public abstract class DropRateStat
{
    public float weightBase;
    public float weightDelta;

    /// <summary>Draws since it last came.</summary>
    public int count;

    /// <summary>
    /// With base 2 and delta 0.5, three misses give 3.5. A negative delta can't push the weight
    /// below 0; there is no upper limit.
    /// </summary>
    public float GetWeight() => MathF.Max(0, weightBase + weightDelta * count);

    /// <summary>The stats for what the event names now; those that stay keep their count.</summary>
    internal static List<T> Renew<T>(List<T> held, IEnumerable<T> named, Func<T, T, bool> isSame) where T : DropRateStat
    {
        // The callers pass a lazy query that makes new stats whenever it is walked, so it has to
        // become a list before counts are written into it.
        List<T> renewed = [.. named];
        foreach (var stat in renewed)
            stat.count = held?.Find(other => isSame(stat, other))?.count ?? 0;
        // If A has 4 misses and B has 2, and the event names A and C, the result is A with 4 and C
        // with 0; B's count is lost. When nothing is named, the held stats stay as they are.
        return renewed.Count > 0 ? renewed : held ?? [];
    }

    internal static void Count<T>(List<T> stats, Predicate<T> hasCome) where T : DropRateStat
    {
        // A draw of something outside the list counts as a miss for every stat in it.
        foreach (var stat in stats ?? [])
            stat.count = hasCome(stat) ? 0 : stat.count + 1;
    }
}

public class Event21PetStat : DropRateStat
{
    public IPetInfo.PetType petType;
}

public class Event22EquipmentStat : DropRateStat
{
    public ItemInfo.ItemID itemType;
}

/// <summary>Eggs in which some drones get likelier until they come.</summary>
public partial class MetaEvent_21_Data : IEventData
{
    public string eventName = "", eventSlogan = "", eventDescription = "";

    /// <summary>Its screen is open: only eggs bought there take part.</summary>
    public bool available;

    /// <summary>
    /// Refilled from the settings, whereas the counts in petWeights belong to the save.
    /// </summary>
    [NotSaved] public List<RewardPetCollectInfo> overridenPets = [];
    public List<Event21PetStat> petWeights = [];

    /// <summary>Eggs bought on the screen.</summary>
    public int petBuyCount;

    public MetaEvent_21_Data() { }

    public MetaEvent_21_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        available = false;
        // petWeights and petBuyCount are not taken from the settings, so reading them again keeps
        // the player's progress.
        if (ReadData<MetaEvent_21_Data>() is { } settings)
            (eventName, eventSlogan, eventDescription, overridenPets) = (settings.eventName, settings.eventSlogan, settings.eventDescription, settings.overridenPets);
    }

    /// <summary>Brings the chances in line with what the event names now, and puts them into a copy of the egg's table.</summary>
    public void ApplyWeightModifier(RewardCollectInfo table)
    {
        petWeights = DropRateStat.Renew(petWeights,
            overridenPets.Select(drone => new Event21PetStat { petType = drone.petType, weightBase = drone.weightBase, weightDelta = drone.weightDelta }), (a, b) => a.petType == b.petType);
        // Only entries already in the table change; a named drone that is missing there is not
        // added. Types without a stat keep their weight, while a computed 0 does replace it.
        foreach (var drone in table.poolRewardPet)
            drone.weight = petWeights.Find(stat => stat.petType == drone.petType)?.GetWeight() ?? drone.weight;
    }

    /// <summary>After a draw.</summary>
    public void UpdateWeightData(IPetInfo.PetType petType) => DropRateStat.Count(petWeights, stat => stat.petType == petType);
}

/// <summary>Chests in which some equipment gets likelier until it comes.</summary>
public partial class MetaEvent_22_Data : IEventData
{
    public string eventName = "", eventSlogan = "", eventDescription = "";

    /// <inheritdoc cref="MetaEvent_21_Data.available"/>
    public bool available;

    [NotSaved] public List<RewardEquipmentCollectInfo> overridenEquipments = [];
    public List<Event22EquipmentStat> equipmentWeights = [];
    public int equipmentBuyCount;

    public MetaEvent_22_Data() { }

    public MetaEvent_22_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        // Closed again on each reading, even when no settings are found.
        available = false;
        if (ReadData<MetaEvent_22_Data>() is { } settings)
            (eventName, eventSlogan, eventDescription, overridenEquipments) = (settings.eventName, settings.eventSlogan, settings.eventDescription, settings.overridenEquipments);
    }

    /// <inheritdoc cref="MetaEvent_21_Data.ApplyWeightModifier"/>
    public void ApplyWeightModifier(RewardCollectInfo table)
    {
        // Base and delta come from the current settings, the count from the stat held for the same
        // item.
        equipmentWeights = DropRateStat.Renew(equipmentWeights,
            overridenEquipments.Select(piece => new Event22EquipmentStat { itemType = piece.equipmentType, weightBase = piece.weightBase, weightDelta = piece.weightDelta }), (a, b) => a.itemType == b.itemType);
        foreach (var piece in table.poolRewardEquipment)
            piece.weight = equipmentWeights.Find(stat => stat.itemType == piece.equipmentType)?.GetWeight() ?? piece.weight;
    }

    /// <summary>
    /// Call it once for each piece drawn, since each call moves all counts by one draw.
    /// </summary>
    public void UpdateWeightData(ItemInfo.ItemID equipmentType) => DropRateStat.Count(equipmentWeights, stat => stat.itemType == equipmentType);
}
