/*
 * Sells a limited number of chests for diamonds, in which the equipment named by the settings has
 * weights of its own. InitDataFromJsonString fills overridenEquipments, and UpdateStats brings
 * equipmentWeights in line with it. Those stats serve both the displayed chance, worked out in the
 * base class, and the chest's table, which ApplyWeightModifier changes before a draw.
 * UpdateWeightData must hear of the result afterwards.
 */
namespace Cindertide.Game;

/// <summary>Patient Smith: chests in which some equipment gets likelier until it comes.</summary>
public partial class MetaEvent_22_Data : PatientEventData, IDeals
{
    [NotSaved] public List<RewardEquipmentCollectInfo> overridenEquipments = [];
    public List<Event22EquipmentStat> equipmentWeights = [];
    public int equipmentBuyCount;

    public MetaEvent_22_Data() { }

    public MetaEvent_22_Data(WSEventData description) : base(description) { }

    public override ItemInfo.ItemID Egg => ItemInfo.ItemID.equipmentEgg3;

    public override List<WSRewardData> Wanted => equipmentWeights.ConvertAll(stat => new WSRewardData(stat.itemType, 1));

    protected override List<WSRewardData> Possible =>
        [new(ItemInfo.ItemID.Random_Equipment_3_Star, 1), new(ItemInfo.ItemID.Random_Equipment_4_Star, 1), new(ItemInfo.ItemID.Random_Equipment_5_Star, 1)];

    protected override string Kind => "patient-smith";

    protected override int Cost => 50;

    /// <summary>
    /// Left is limitMax less this: after 7 chests 3 remain, and at 10 the event is done and Opening
    /// closes.
    /// </summary>
    protected override int Bought => equipmentBuyCount;

    protected override IEnumerable<DropRateStat> Stats => equipmentWeights;

    /// <summary>
    /// A piece with a stat is skipped here, or it would count on both sides of the chance and make
    /// it look smaller.
    /// </summary>
    protected override float OtherWeight =>
        GameInformation.instance.listResourceInfo.shopEvent21EquipmentEggRewardInfo.poolRewardEquipment
            .Where(piece => !equipmentWeights.Exists(stat => stat.itemType == piece.equipmentType)).Sum(piece => piece.weight);

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_22_Value>() is not { } settings)
            return;
        TakeNames(settings);
        overridenEquipments = settings.overridenEquipments;
        UpdateStats();
    }

    /// <inheritdoc cref="MetaEvent_21_Data.ApplyWeightModifier"/>
    public void ApplyWeightModifier(RewardCollectInfo table)
    {
        // Comes first because equipmentWeights decides below which pieces get a new weight.
        UpdateStats();
        foreach (var piece in table.poolRewardEquipment)
            piece.weight = equipmentWeights.Find(stat => stat.itemType == piece.equipmentType)?.GetWeight() ?? piece.weight;
    }

    /// <summary>
    /// Only the stat of the piece that came passes the test; for a piece that the event does not
    /// name, none does.
    /// </summary>
    public void UpdateWeightData(ItemInfo.ItemID equipmentType) => DropRateStat.Count(equipmentWeights, stat => stat.itemType == equipmentType);

    static IEnumerable<Deal> IDeals.All() => DataManager.Instance.metaEvent_22_Data is { } smith ? [smith.Opening] : [];

    static void IDeals.Prepare() => GameInformation.instance.Festival.Begin(Type.MetaEvent_22);

    protected override void CountOne() => equipmentBuyCount++;

    private void UpdateStats() => equipmentWeights = DropRateStat.Renew(equipmentWeights,
        overridenEquipments.Select(piece => new Event22EquipmentStat { itemType = piece.equipmentType, weightBase = piece.weightBase, weightDelta = piece.weightDelta }),
        (a, b) => a.itemType == b.itemType);
}

public class Event22EquipmentStat : DropRateStat
{
    /// <summary>
    /// The key of the stat: Find takes the first match, so a second stat with the same value would
    /// be ignored.
    /// </summary>
    public ItemInfo.ItemID itemType;
}
