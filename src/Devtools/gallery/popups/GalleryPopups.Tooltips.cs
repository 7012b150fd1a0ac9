/*
 * Shows the tooltips of an item, a drone and a piece of gear, using a different PopupManager call
 * for each way of placing them. AddTooltips builds the three objects once and the click handlers
 * share them.
 */
using System.Numerics;

namespace Cindertide.Devtools;

/// <summary>Beside what they tell of, in the middle of the screen, or at a place in the world.</summary>
public sealed partial class GalleryPopups
{
    private void AddTooltips()
    {
        var popups = PopupManager.Instance;
        var item = new StackableItemData(ItemInfo.ItemID.SoulStone_Pombrel_02, 12);
        var drone = new PetDetail(IPetInfo.PetType.Pet_03, "", 5, isNew: false);
        var piece = new EquipmentItemData(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Rare);
        Vector2 place = new(-1.5f, 2.5f);
        // A lambda with a parameter selects the Add overload that passes the frame of the clicked
        // button, and the tooltip is placed by that frame.
        Add("Tooltip, item", from => popups.CreatePopupInfoAutoPosition(item, from));
        Add("Tooltip, item, middle", () => popups.CreatePopupInfo(item));
        Add("Tooltip, item, place", () => popups.CreatePopupInfoWithPosition(item, place));
        Add("Tooltip, drone", from => popups.CreatePopupInfoAutoPosition(drone, from));
        Add("Tooltip, drone, middle", () => popups.CreatePopupInfo(drone));
        Add("Tooltip, drone, place", () => popups.CreatePopupInfoWithPosition(drone, place));
        Add("Tooltip, piece", from => popups.CreatePopupInfoAutoPosition(piece, from));
        Add("Tooltip, piece, middle", () => popups.CreatePopupInfo(piece));
    }
}
