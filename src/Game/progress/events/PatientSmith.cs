namespace Cindertide.Game;

/// <summary>Chests in which some equipment gets likelier until it comes.</summary>
public partial class MetaEvent_22_Data : NamedEventData
{

    /// <inheritdoc cref="MetaEvent_21_Data.available"/>
    public bool available;

    [NotSaved] public List<RewardEquipmentCollectInfo> overridenEquipments = [];
    public List<Event22EquipmentStat> equipmentWeights = [];
    public int equipmentBuyCount;

    public MetaEvent_22_Data() { }

    public MetaEvent_22_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        available = false;
        if (ReadData<FireBase_MetaEvent_22_Value>() is not { } settings)
            return;
        TakeNames(settings);
        overridenEquipments = settings.overridenEquipments;
    }

    /// <inheritdoc cref="MetaEvent_21_Data.ApplyWeightModifier"/>
    public void ApplyWeightModifier(RewardCollectInfo table)
    {
        equipmentWeights = DropRateStat.Renew(equipmentWeights,
            overridenEquipments.Select(piece => new Event22EquipmentStat { itemType = piece.equipmentType, weightBase = piece.weightBase, weightDelta = piece.weightDelta }), (a, b) => a.itemType == b.itemType);
        foreach (var piece in table.poolRewardEquipment)
            piece.weight = equipmentWeights.Find(stat => stat.itemType == piece.equipmentType)?.GetWeight() ?? piece.weight;
    }

    public void UpdateWeightData(ItemInfo.ItemID equipmentType) => DropRateStat.Count(equipmentWeights, stat => stat.itemType == equipmentType);
}

public class Event22EquipmentStat : DropRateStat
{
    public ItemInfo.ItemID itemType;
}
