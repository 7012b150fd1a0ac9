namespace Cindertide.Game.Drovemark;

/// <summary>The one reward record of the game: an item, a drone, a ship or a piece of equipment, whichever part is filled.</summary>
public partial class WSRewardData
{
    public enum RewardType
    {
        item,
        pet,
        equipment,
        battlePass,
        mount,
    }

    public StackableItemData item;
    public int petCount;
    public WSPetDetail pet;
    public int equipmentCount;
    public EquipmentItemData equipment;
    public IMountInfo.MountType rewardMount;

    /// <summary>Of a ship: its stars.</summary>
    public string extendData;

    /// <summary>Of a ship: its level.</summary>
    public string extendData2;

    /// <summary>Bounds of an amount that is worked out.</summary>
    public RandomValue minMaxValue;

    public WSRewardData()
    {
    }

    public WSRewardData(RewardType type)
    {
        switch (type)
        {
            case RewardType.item:
                item = new();
                break;
            case RewardType.pet:
                pet = new();
                break;
            case RewardType.mount:
                break;
            default:
                equipment = new();
                break;
        }
    }

    public WSRewardData(StackableItemData item) => this.item = item;

    public WSRewardData(ItemInfo.ItemID item, int quantity, string? extent = null) : this(new StackableItemData(item, quantity, extent))
    {
    }

    public WSRewardData(WSPetDetail? pet) => this.pet = pet!;

    public WSRewardData(EquipmentItemData? equipment) => this.equipment = equipment!;

    /// <summary>The goods alone: a ship and what worked out an amount stay behind.</summary>
    public WSRewardData(WSRewardData other)
    {
        if (other.item != null)
            item = new(other.item.infoId, other.item.quantity);
        petCount = other.petCount;
        pet = other.pet;
        equipmentCount = other.equipmentCount;
        equipment = other.equipment;
    }

    public RewardType type =>
        item != null && item.infoId != ItemInfo.ItemID.none ? RewardType.item
        : pet != null && pet.petType != IPetInfo.PetType.None ? RewardType.pet
        : rewardMount != IMountInfo.MountType.None ? RewardType.mount
        : RewardType.equipment;

    /// <summary>The ship that it is, or whose soul stones; none for all else.</summary>
    public IMountInfo.MountType ShipOrStones =>
        item != null && ItemInfo.IsShipShardItem(item.infoId) ? ItemInfo.MountTypeFromItemId(item.infoId) : rewardMount;

    /// <summary>As analytics name it.</summary>
    public string GetItemTypeStr => type switch
    {
        RewardType.item => item.infoId.ToString(),
        RewardType.pet => pet.petType.ToString(),
        RewardType.mount => rewardMount.ToString(),
        _ => equipment?.infoId.ToString() ?? ItemInfo.ItemID.none.ToString(),
    };

    public int GetItemQuantity => item != null ? item.quantity : pet != null ? petCount : rewardMount != IMountInfo.MountType.None ? 1 : 0;

    /// <summary>Gold that is given as a factor becomes an amount: that many first gold packs of the shop. All else stays as it is.</summary>
    public WSRewardData ConvertIfGold()
    {
        if (item?.infoId != ItemInfo.ItemID.gold || string.IsNullOrEmpty(item.extent))
            return this;
        int gold = GameInformation.instance.cashShopInfo.GoldIn(FBUtils.ParseFloat(item.extent));
        if (minMaxValue is { max: not 0 } range && range.max < gold)
            gold = (int)range.max;
        return new(new StackableItemData(ItemInfo.ItemID.gold, gold, item.extent));
    }

    public override string ToString() => FormattableString.Invariant($"{GetItemTypeStr}:{GetItemQuantity}");
}

/// <summary>A drone as a reward carries it.</summary>
public class WSPetDetail
{
    public int level = 1;
    public int levelEvolution = 1;
    public string id = "";
    public int exp;
    public IPetInfo.PetType petType;
    public List<WSPassiveSkillDetail> passiveSkills = [];
    public bool isLocked;
}

public class WSPassiveSkillDetail
{
    public IPassiveSkillInfo.Type type;
    public int level;
}

public class WSItemNum
{
    [Good]
    public ItemInfo.ItemID itemId;

    public int quantity;
    public string? ExtentData;
    public int rank;
}
