/*
 * Offers the next extension of the equipment slots as a deal. Mark hands over to
 * ExtendEquipmentSlot, whose reply sets gold and diamonds, so IsPaidByMark is set; Left drops to 0
 * once no further step has a price.
 */
namespace Cindertide.Game;

// Room for more equipment, step by step.
public partial class InventoryData : IDeals
{
    public Deal MoreRoom => new("buy_slot_equipment")
    {
        Price = basicSlotEquipmentInfo.priceInfoNeedToExtend.Things(),
        Changes = [new("MountPetDetail/Equipment Slot Expansion", () => countTimeExtendSlotEquipment, countTimeExtendSlotEquipment + 1)],
        Left = () => equipmentSlotHasExtendedMax ? 0 : 1,
        Mark = () =>
        {
            ExtendEquipmentSlot(null);
            ApplicationManager.LogEvent("equipment_inv_extend", ("player_lv", DataManager.Instance.playerData.level));
        },
        IsPaidByMark = true,
    };

    static IEnumerable<Deal> IDeals.All() => [DataManager.Instance.inventoryData.MoreRoom];
}
