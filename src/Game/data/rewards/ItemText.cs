using System.Globalization;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Items with a number each, written as one line: "gold:500,22:10". Designers name the items, operators number them.</summary>
public static class ItemText
{
    /// <summary>What does not read so is reported and left out, as are items that do not exist and numbers below 0.</summary>
    public static List<(ItemInfo.ItemID Item, int Number)> Read(string? text, char separator = ',')
    {
        var items = new List<(ItemInfo.ItemID Item, int Number)>();
        foreach (string entry in (text ?? "").Split(separator, StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split(':') is [var item, var number, ..] && Assets.TryReadName<ItemInfo.ItemID>(item, out var id)
                && int.TryParse(number, CultureInfo.InvariantCulture, out int count) && count >= 0 && (id == ItemInfo.ItemID.none || DOListItem.Instance.GetItemInfo(id) != null))
                items.Add((id, count));
            else
                World.Current.Log.Error($"\"{entry}\" is no item with its number");
        }
        return items;
    }

    public static List<WSRewardData> ReadRewards(string? text, char separator = ',') =>
        Read(text, separator).ConvertAll(entry => new WSRewardData(new StackableItemData(entry.Item, entry.Number)));
}
