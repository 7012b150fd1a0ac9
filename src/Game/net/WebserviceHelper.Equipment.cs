using Cindertide.Engine;

namespace Cindertide.Game;

// Operations on equipment. Only an upgrade changes the piece itself; all else is put in force by the caller.
public partial class WebserviceHelper
{
    public void ExtendEquipmentSlot(ServiceAnswer<WSExtendEquipmentSlot> onFinished)
    {
        var (slots, gold, diamond) = BuySlots(GameInformation.instance.extendSlotEquipmentInfo, ref Inventory.countTimeExtendSlotEquipment, "buy_slot_equipment");
        onFinished?.Invoke(true, null, new() { basicSlotEquipmentInfo = slots, gold = gold, diamond = diamond });
        ApplicationManager.enableSave = true;
    }

    /// <summary>A lost draw costs as much as a won one, and is a successful request as well.</summary>
    public void UpgradeEquipment(EquipmentItemData equipmentDetail, List<string> listIdEquipmentSacrifice, List<ItemInfo.ItemID> upgradeTickets,
        ServiceAnswer<WSUpgradeEquipmentResponse> onFinished)
    {
        var sacrifices = (listIdEquipmentSacrifice ?? []).Select(Inventory.GetEquipmentData).Where(piece => piece != null).ToList();
        float percent = equipmentDetail.UpgradeSuccessRate(sacrifices!) + EquipmentItemData.ExtraSuccessRate(SpendTickets(upgradeTickets ?? []));

        int gold = equipmentDetail.GoldNeedToUpgrade(), diamond = equipmentDetail.DiamondNeedToUpgrade();
        LogSpent("gold", gold, "upgrade_equipment", "equipment_details");
        LogSpent("diamond", diamond, "upgrade_equipment", "equipment_details");
        ApplicationManager.LogSpendDiamond("upgrade_equipment", diamond);

        bool isWon = World.Current.Random.Chance(percent / 100);
        if (isWon)
            equipmentDetail.GainLevel();
        onFinished?.Invoke(true, null, new() { gold = Player.gold - gold, diamond = Player.diamond - diamond, newEquipment = isWon ? equipmentDetail : null });
        ApplicationManager.enableSave = true;
    }

    private static InventoryData Inventory => DataManager.Instance.inventoryData;

    /// <summary>Those that the player holds. They are gone now.</summary>
    private static List<ItemInfo.ItemID> SpendTickets(List<ItemInfo.ItemID> tickets) => tickets.FindAll(ticket =>
    {
        bool isThere = Player.GetStackableItemNum(ticket) >= 1;
        if (isThere)
            Player.MinusStackableItemNum(ticket, 1);
        return isThere;
    });
}
