using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>An image that shows an item's icon.</summary>
public sealed class StackableItemIconImage : Component
{
    public ItemInfo.ItemID ItemID;

    private ItemInfo.ItemID lastItemId = ItemInfo.ItemID.none;

    /// <summary>After a change of <see cref="ItemID"/>.</summary>
    public void Load()
    {
        if (ItemID == lastItemId)
            return;
        lastItemId = ItemID;
        Get<Image>()!.Picture = DOListItem.Instance.GetItemInfo(ItemID)?.icon;
    }

    protected override void OnEnabled() => Load();
}
