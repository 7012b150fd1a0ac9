namespace Cindertide.Game;

/// <summary>Eggs in which some drones get likelier until they come.</summary>
public partial class MetaEvent_21_Data : NamedEventData
{

    /// <summary>Its screen is open: only eggs bought there take part.</summary>
    public bool available;

    [NotSaved] public List<RewardPetCollectInfo> overridenPets = [];
    public List<Event21PetStat> petWeights = [];

    /// <summary>Eggs bought on the screen.</summary>
    public int petBuyCount;

    public MetaEvent_21_Data() { }

    public MetaEvent_21_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        available = false;
        if (ReadData<FireBase_MetaEvent_21_Value>() is not { } settings)
            return;
        TakeNames(settings);
        overridenPets = settings.overridenPets;
    }

    /// <summary>Brings the chances in line with what the event names now, and puts them into a copy of the egg's table.</summary>
    public void ApplyWeightModifier(RewardCollectInfo table)
    {
        petWeights = DropRateStat.Renew(petWeights,
            overridenPets.Select(drone => new Event21PetStat { petType = drone.petType, weightBase = drone.weightBase, weightDelta = drone.weightDelta }), (a, b) => a.petType == b.petType);
        foreach (var drone in table.poolRewardPet)
            drone.weight = petWeights.Find(stat => stat.petType == drone.petType)?.GetWeight() ?? drone.weight;
    }

    /// <summary>After a draw.</summary>
    public void UpdateWeightData(IPetInfo.PetType petType) => DropRateStat.Count(petWeights, stat => stat.petType == petType);
}

public class Event21PetStat : DropRateStat
{
    public IPetInfo.PetType petType;
}
