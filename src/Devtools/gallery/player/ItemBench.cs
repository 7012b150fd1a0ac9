/*
 * Searches the item catalogue and grants the clicked item. Search keeps its matches in items and
 * fills one cell for each, a click on a cell calls Grant with that item, and Grant refreshes the
 * bench above so that its totals follow. The quantity is shared state, read at the moment of the
 * grant.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>The page of the player bench that grants any item of the catalogue.</summary>
public sealed class ItemBench : Component
{
    private RecycledList list;
    private Text told;
    private int quantity = 1;
    private List<ItemInfo> items = [];

    protected override void OnStarted() => Search("");

    /// <summary>By number or by a part of the name.</summary>
    private void Search(string text)
    {
        string wanted = text.Trim();
        // A number must match the whole id, so 12 does not find 112 by number, while names match
        // on any part.
        items = DOListItem.Instance.ListItemData.FindAll(item => ((int)item.id).ToString() == wanted
            || item.myName.Contains(wanted, StringComparison.OrdinalIgnoreCase) || item.id.ToString().Contains(wanted, StringComparison.OrdinalIgnoreCase));
        list.Show(items.Count, (cell, index) =>
        {
            // The click holds the item itself, not the index, which would point elsewhere once a
            // new search replaces the list.
            var item = items[index];
            // Rarity values 0, 1 and 2 give cells 1, 3 and 5.
            cell.Get<Image>()!.Picture = Assets.Load<Picture>($"ui/cells/cell-{1 + 2 * (int)item.borderRarity}");
            cell.Find("Icon")!.Get<Image>()!.Picture = item.icon;
            cell.Find("Amount")!.Get<Text>()!.Content = ((int)item.id).ToString();
            cell.Get<Button>()!.Click = () => Grant(item);
        });
    }

    /// <summary>
    /// Text that is no whole number, or does not fit an int, counts as 1.
    /// </summary>
    private void TakeQuantity(string text) => quantity = int.TryParse(text, out int number) ? number : 1;

    private void Grant(ItemInfo item)
    {
        var given = ClaimRewardHelper.Instance.StartClaimReward([new(new StackableItemData(item.id, quantity))], false, null, new("bench", "null", "bench", "null"));
        told.Content = $"{item.myName}: {string.Join(", ", given)}";
        Object.GetInParents<PlayerBench>()!.Refresh();
    }
}
