/*
 * Keeps the player's pieces of equipment, the number of slots for them and the egg store. InitData
 * sets up a new player, while ValidateData fits loaded state to the game's tables. Pieces enter
 * through AddEquipment, which numbers them, and leave through RemoveEquipment; both report the new
 * count. Slots grow through ExtendEquipmentSlot, which checks locally first and then takes slots
 * and balances from the web service's reply.
 */
using System.Globalization;

namespace Cindertide.Game;

/// <summary>The player's equipment and its slots, and the eggs that are being hatched. Countable items come in by <see cref="AddStackableItem"/>.</summary>
public partial class InventoryData : IHasDates
{
    /// <summary>The next piece of equipment gets this number as its id. Ids are never used again.</summary>
    public int currentEquipmentId;

    private List<EquipmentItemData> _equipments = [];

    /// <summary>See <see cref="UnknownDesigns"/>.</summary>
    private List<EquipmentItemData> unknownEquipments = [];

    /// <summary>Every kind ever owned, once, in order of first gain.</summary>
    public List<ItemInfo.ItemID> unlockedEquipments = [];

    public BasicSlotInfo basicSlotEquipmentInfo = new();
    /// <summary>
    /// Picks the row of extendSlotEquipmentInfo from which ValidateData rebuilds the slot info.
    /// </summary>
    public int countTimeExtendSlotEquipment;
    private EggStoreData _eggStoreData = new();

    /// <summary>
    /// Null, whether set or left in the field, turns into an empty list, so callers can count and
    /// search without a check.
    /// </summary>
    public List<EquipmentItemData> equipments { get => _equipments ??= []; set => _equipments = value ?? []; }

    public EggStoreData eggStoreData { get => _eggStoreData ??= new(); set => _eggStoreData = value; }

    public int totalEquipment => equipments.Count;

    /// <summary>With those of the VIP level.</summary>
    public int totalEquipmentSlot => basicSlotEquipmentInfo.currentSlot + VipData.Bonus.inventoryLimitBonus;

    /// <summary>Below zero for a player with too many pieces.</summary>
    public int totalEquipmentSlotsEmpty => totalEquipmentSlot - totalEquipment;

    /// <summary>
    /// A missing slot info or price counts as -1 and so as the maximum; a price of 0 still leaves a
    /// step to take.
    /// </summary>
    public bool equipmentSlotHasExtendedMax => (basicSlotEquipmentInfo?.priceInfoNeedToExtend?.price ?? -1) < 0;

    /// <summary>A new player.</summary>
    public void InitData()
    {
        equipments = [];
        eggStoreData = new();
        currentEquipmentId = countTimeExtendSlotEquipment = 0;
        (basicSlotEquipmentInfo = new()).Init(GameInformation.instance.extendSlotEquipmentInfo[0]);
    }

    public void CheckAndFixDateTimeBug() => eggStoreData.CheckAndFixDateTimeBug();

    /// <summary>Brings a loaded save in line with the tables.</summary>
    public void ValidateData()
    {
        var slots = GameInformation.instance.extendSlotEquipmentInfo;
        // The clamp keeps a saved count inside the table: with 5 rows, 7 reads row 4 and -2 reads
        // row 0. The table needs at least one row, as Math.Clamp throws when its upper bound is
        // below the lower.
        basicSlotEquipmentInfo?.Init(slots[Math.Clamp(countTimeExtendSlotEquipment, 0, slots.Count - 1)]);
        unlockedEquipments ??= [];
        UnknownDesigns.Sort(equipments, unknownEquipments, piece => piece.IsKnown);
        foreach (var piece in equipments)
            Unlock(piece);
        LogEquipmentBalance();
    }

    public EquipmentItemData? GetEquipmentData(string id) => equipments.Find(piece => piece.id == id);

    public void AddEquipment(EquipmentItemData? item, ResourceLogParams? resourceLog)
    {
        // Overwrites any id the piece had: at counter 7 it becomes "7", and the next piece "8".
        // Room is not checked here, so callers who care must look at totalEquipmentSlotsEmpty
        // first.
        item!.id = currentEquipmentId.ToString(CultureInfo.InvariantCulture);
        currentEquipmentId++;
        equipments.Add(item);
        Unlock(item);
        LogEquipmentBalance();
        ApplicationManager.enableSave = true;
        if (resourceLog != null)
        {
            TallyHiveController.Instance.LogResourcesEarn("equipment", "equipment", 1, item.ToLog(), resourceLog.placement, resourceLog.placementDetail,
                resourceLog.reason);
        }
    }

    /// <summary>Off the ship that wears it, too.</summary>
    public void RemoveEquipment(EquipmentItemData item)
    {
        // The wearer lets go first, or a ship would keep a piece that the inventory no longer
        // holds. The kind stays in unlockedEquipments.
        if (DataManager.Instance.isEquipmentUsed(item, out var wearer))
            wearer!.UnEquipEquipmentWithOutCheckDps(item);
        equipments.Remove(item);
        LogEquipmentBalance();
    }

    public void LogEquipmentBalance() => TallyHiveController.Instance.SetProperty("balance_equipment", totalEquipment);

    public void ExtendEquipmentSlot(Action<ExtendEquipmentSlotResult>? callback)
    {
        var status = ExtendSlotResult.Check(basicSlotEquipmentInfo);
        // A refusal is told to the callback at once, and no request goes out.
        if (status != ExtendSlotResult.Status.Successful)
        {
            callback?.Invoke(new() { status = status });
            return;
        }
        WebserviceHelper.Instance.ExtendEquipmentSlot((isSuccess, error, reply) =>
        {
            if (isSuccess && reply != null)
            {
                // The reply holds resulting totals, not differences, so they replace the local
                // values.
                basicSlotEquipmentInfo = reply.basicSlotEquipmentInfo;
                DataManager.Instance.playerData.Gold = reply.gold;
                DataManager.Instance.playerData.Diamond = reply.diamond;
            }
            callback?.Invoke(new() { status = isSuccess ? ExtendSlotResult.Status.Successful : ExtendSlotResult.Status.ErrorFromServer, error = error });
        });
    }

    private void Unlock(EquipmentItemData piece)
    {
        if (!unlockedEquipments.Contains(piece.infoId))
            unlockedEquipments.Add(piece.infoId);
    }
}
