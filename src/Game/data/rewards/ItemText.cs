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
            if (TryRead(entry, out var item, out int number))
                items.Add((item, number));
            else
                World.Current.Log.Error($"\"{entry}\" is no item with its number");
        }
        return items;
    }

    internal static bool TryRead(string entry, out ItemInfo.ItemID item, out int number)
    {
        (item, number) = (ItemInfo.ItemID.none, 0);
        return entry.Split(':') is [var name, var count, ..] && Assets.TryReadName(name, out item) && int.TryParse(count, CultureInfo.InvariantCulture, out number)
            && number >= 0 && (item == ItemInfo.ItemID.none || DOListItem.Instance.GetItemInfo(item) != null);
    }

    public static List<WSRewardData> ReadRewards(string? text, char separator = ',') =>
        Read(text, separator).ConvertAll(entry => new WSRewardData(new StackableItemData(entry.Item, entry.Number)));
}
