namespace Cindertide.Game;

/// <summary>The player's equipment and its slots, and the eggs that are being hatched.</summary>
public class InventoryData
{
    public bool didCheckFlatAttack;
    public bool didCheckFlatAttackInfinity;
    public bool didCheckZeroBaseValue;
    public bool didGenerateUnlockedEquipments;

    /// <summary>The next piece of equipment gets this number as its id. Ids are never used again.</summary>
    public int currentEquipmentId;

    private List<EquipmentItemData> _equipments = [];

    /// <summary>Every kind ever owned, once, in order of first gain.</summary>
    public List<ItemInfo.ItemID> unlockedEquipments = [];

    public BasicSlotInfo basicSlotEquipmentInfo = new();
    public int countTimeExtendSlotEquipment;
    private EggStoreData _eggStoreData = new();

    public List<EquipmentItemData> equipments { get => _equipments ??= []; set => _equipments = value ?? []; }

    public EggStoreData eggStoreData { get => _eggStoreData ??= new(); set => _eggStoreData = value; }

    public void InitData()
    {
    }
}
