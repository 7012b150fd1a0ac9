using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Something held that the item catalogue describes.</summary>
public class ItemData
{
    public ItemInfo.ItemID infoId;

    [NotSaved] private ItemInfo? _myInfo;

    /// <summary>Null, with an error line, for an item that is not in the game.</summary>
    public ItemInfo? myInfo
    {
        get
        {
            if (_myInfo != null)
                return _myInfo;
            var id = infoId == ItemInfo.ItemID.originalMountSoulStone ? ItemInfo.ItemIdFromMountType(DataManager.Instance.mountData.originalMountType) : infoId;
            _myInfo = DOListItem.Instance.GetItemInfo(id);
            if (_myInfo == null)
                World.Current.Log.Error($"[ERROR] cant find myinfo: {infoId}");
            return _myInfo;
        }
    }
}

/// <summary>A countable item.</summary>
public class StackableItemData : ItemData
{
    public int quantity;

    /// <summary>The amount of a gold reward before it was scaled.</summary>
    public int baseQuantity;

    /// <summary>A rarity, a ship type, a number of stars, a gold multiplier: the item decides.</summary>
    public string? extent;

    public StackableItemData() => infoId = ItemInfo.ItemID.none;

    public StackableItemData(ItemInfo.ItemID id, int quantity, string? extent = null)
    {
        infoId = id;
        this.quantity = quantity;
        this.extent = extent;
    }
}
