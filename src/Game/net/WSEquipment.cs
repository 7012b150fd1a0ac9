namespace Cindertide.Game.Drovemark;

// What the operations on equipment answer. Balances are those after the operation.

public class WSExtendEquipmentSlot : WSBaseDataResponse
{
    public BasicSlotInfo basicSlotEquipmentInfo;
    public int gold;
    public int diamond;
}

public class WSUpgradeEquipmentResponse : WSBaseDataResponse
{
    public int gold;
    public int diamond;

    /// <summary>Null when the draw was lost.</summary>
    public EquipmentItemData? newEquipment;
}
