/*
 * Turns a tap on a reward cell into an explanation that fits the type of the cell's CurrentItem.
 * An override, if set, runs instead, but ShowPopupInfo can still be called directly.
 */
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A tap on a reward explains it beside the cell, unless the screen has other plans.</summary>
public sealed class RewardCellClickController : Component
{
    /// <summary>
    /// Replaces the explanation completely while it is set; null brings it back.
    /// </summary>
    public Action? OverwriteOnClicked;

    private RewardCellController_v2 rewardCell;

    public void OnPointerClick()
    {
        if (OverwriteOnClicked != null)
            OverwriteOnClicked();
        else
            ShowPopupInfo();
    }

    public void ShowPopupInfo()
    {
        var (popups, place) = (PopupManager.Instance, Object.Frame);
        // An empty cell, a ship type without info and a text without a name match no case, so
        // nothing opens.
        switch (rewardCell.CurrentItem)
        {
            case ItemInfo item:
                // CurrentItem holds the kind of item and no amount, so 0 is passed.
                popups.CreatePopupInfoAutoPosition(new StackableItemData(item.id, 0), place);
                break;
            case PetDetail drone:
                popups.CreatePopupPetInfo(drone);
                break;
            case EquipmentItemData equipment:
                popups.CreatePopupInfoAutoPosition(equipment, place);
                break;
            case IMountInfo.MountType type when DOListShip.Instance.GetMountInfo(type) is { } ship:
                popups.CreatePopupInfoAutoPosition(new TooltipText(ship.mountName, Description: ship.description), place);
                break;
            case TooltipText { Name: not "" } text:
                popups.CreatePopupInfoAutoPosition(text, place);
                break;
        }
    }
}
