using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The item catalogue.</summary>
public class DOListItem : DataAsset
{
    public const string PATH_FILE = "DataObject/Item/List Item Data";

    public List<ItemInfo> listItemData = [];
    private List<ItemInfo> listEnable;
    private Dictionary<ItemInfo.ItemID, ItemInfo> dictCacheItemInfo;

    public static DOListItem Instance => Assets.Load<DOListItem>(PATH_FILE)!;

    /// <summary>The enabled items, in the order of the catalogue.</summary>
    public List<ItemInfo> ListItemData => listEnable ??= listItemData.FindAll(item => item.isEnabled);

    /// <summary>Disabled items answer too. One entry serves all purchase packages without an entry of their own. Null for unknown ids.</summary>
    public ItemInfo? GetItemInfo(ItemInfo.ItemID itemId)
    {
        if (dictCacheItemInfo == null)
        {
            dictCacheItemInfo = [];
            foreach (var item in listItemData)
                dictCacheItemInfo[item.id] = item;
        }
        if (dictCacheItemInfo.TryGetValue(itemId, out var found))
            return found;
        return itemId is >= ItemInfo.ItemID.IAP_TARGET_PACKAGE and <= ItemInfo.ItemID.IAP_MAX_VALUE_ENUM
            ? dictCacheItemInfo.GetValueOrDefault(ItemInfo.ItemID.IAP_TARGET_PACKAGE)
            : null;
    }

    public override IEnumerable<string> Problems()
    {
        var flaws = new Flaws();
        var seen = new HashSet<ItemInfo.ItemID>();
        foreach (var item in listItemData)
        {
            flaws.Expect(seen.Add(item.id), $"item {item} stands in the catalogue twice");
            flaws.Text(item.nameTerm, $"item {item}");
            flaws.Text(item.descriptionTerm, $"item {item}");
            flaws.Expect(Assets.Exists<Picture>(item.pathIcon), $"item {item} has no icon \"{item.pathIcon}\"");
        }
        foreach (var piece in listItemData.OfType<EquipmentInfo>())
            flaws.Expect(piece.poolSecondaryStats.Count >= 7, $"{piece.myName} can have fewer than 7 other stats, too few for the rarest pieces");
        return flaws;
    }
}
