/*
 * Sells a limited number of eggs for diamonds, in which the drones named by the settings have
 * weights of their own. The settings land in overridenPets, and UpdateStats merges them into
 * petWeights. From there the weights reach the chance that players read, through Stats, and the
 * egg's table, through ApplyWeightModifier. UpdateWeightData reports each drawn drone back to the
 * same stats.
 */
namespace Cindertide.Game;

/// <summary>Patient Hatcher: eggs in which some drones get likelier until they come.</summary>
public partial class MetaEvent_21_Data : PatientEventData, IDeals
{
    [NotSaved] public List<RewardPetCollectInfo> overridenPets = [];
    public List<Event21PetStat> petWeights = [];
    public int petBuyCount;

    public MetaEvent_21_Data() { }

    public MetaEvent_21_Data(WSEventData description) : base(description) { }

    public override ItemInfo.ItemID Egg => ItemInfo.ItemID.petEgg3;

    /// <summary>
    /// A drone for which no reward can be made is dropped, so this list may be shorter than
    /// petWeights.
    /// </summary>
    public override List<WSRewardData> Wanted => [.. petWeights.Select(stat => UtilitiesForWebserviceOffline.CreateRewardPet(stat.petType, null)).OfType<WSRewardData>()];

    protected override List<WSRewardData> Possible => [new(ItemInfo.ItemID.Random_Drone_3_Star, 1), new(ItemInfo.ItemID.Random_Drone_4_Star, 1), new(ItemInfo.ItemID.Random_Drone_5_Star, 1)];

    protected override string Kind => "patient-hatcher";

    protected override int Cost => 60;

    protected override int Bought => petBuyCount;

    protected override IEnumerable<DropRateStat> Stats => petWeights;

    /// <summary>
    /// Leaves out the drones in petWeights, because Stats already brings their weight. With 5 for
    /// those and 15 for the rest, Chance is 5 / (5 + 15) = 0.25, read as 25%.
    /// </summary>
    protected override float OtherWeight =>
        GameInformation.instance.listResourceInfo.shopEvent21EggRewardInfo.poolRewardPet.Where(drone => !petWeights.Exists(stat => stat.petType == drone.petType)).Sum(drone => drone.weight);

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_21_Value>() is not { } settings)
            return;
        TakeNames(settings);
        overridenPets = settings.overridenPets;
        UpdateStats();
    }

    /// <summary>Brings the chances in line with what the event names now, and puts them into a copy of the egg's table.</summary>
    public void ApplyWeightModifier(RewardCollectInfo table)
    {
        UpdateStats();
        // Drones without a stat keep the table's weight. The entries themselves are changed, so a
        // shared table would stay changed.
        foreach (var drone in table.poolRewardPet)
            drone.weight = petWeights.Find(stat => stat.petType == drone.petType)?.GetWeight() ?? drone.weight;
    }

    /// <summary>After a draw.</summary>
    public void UpdateWeightData(IPetInfo.PetType petType) => DropRateStat.Count(petWeights, stat => stat.petType == petType);

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.metaEvent_21_Data is { } hatcher ? [hatcher.Opening] : [];

    static void IDeals.Prepare() => GameInformation.instance.Festival.Begin(Type.MetaEvent_21);

    protected override void CountOne()
    {
        petBuyCount++;
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.BuyPet, 1);
    }

    /// <summary>
    /// Old and new stats are matched by petType alone, so a drone whose weights were edited still
    /// counts as the same one.
    /// </summary>
    private void UpdateStats() => petWeights = DropRateStat.Renew(petWeights,
        overridenPets.Select(drone => new Event21PetStat { petType = drone.petType, weightBase = drone.weightBase, weightDelta = drone.weightDelta }), (a, b) => a.petType == b.petType);
}

public class Event21PetStat : DropRateStat
{
    public IPetInfo.PetType petType;
}
