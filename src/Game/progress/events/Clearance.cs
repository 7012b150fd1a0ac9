namespace Cindertide.Game;

/// <summary>Clearance: what the shop and the events sell costs less.</summary>
public partial class MetaEvent_05_Data : IEventData
{
    // Percent that prices go down.
    public float percentDecreaseDailyShop, percentDecreaseEquipmentEgg, percentDecreasePetEgg, percentDecreaseEventFortuneTree, percentDecreaseEventSubmarineVolcano;

    public MetaEvent_05_Data() { }

    public MetaEvent_05_Data(WSEventData description) : base(description) { }

    public override void InitDataFromJsonString()
    {
        if (ReadData<FireBase_MetaEvent_05_Value>() is not { } settings)
            return;
        (percentDecreaseDailyShop, percentDecreaseEquipmentEgg, percentDecreasePetEgg) = (settings.percentDecreaseDailyShop, settings.percentDecreaseEquipmentEgg, settings.percentDecreasePetEgg);
        (percentDecreaseEventFortuneTree, percentDecreaseEventSubmarineVolcano) = (settings.percentDecreaseEventFortuneTree, settings.percentDecreaseEventSubmarineVolcano);
    }
}
