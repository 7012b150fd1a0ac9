using System.Globalization;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the player reads after a tap on an item, a ship, a drone or a piece of equipment.
public partial class PopupManager
{
    /// <summary>In the middle of the screen.</summary>
    public PopupInfoController CreatePopupInfo(TooltipText text) => OpenTooltip(text, tooltip => tooltip.PlaceInMiddle());

    public PopupInfoController CreatePopupInfo(string description) => CreatePopupInfo(new TooltipText(Description: description));

    /// <summary>Beside a frame of any screen; without one in the middle.</summary>
    /// <param name="continueTooltip">The touch that closes it does its work below as well.</param>
    public PopupInfoController CreatePopupInfoAutoPosition(TooltipText text, RectFrame rect, bool continueTooltip = false) => OpenTooltip(text, tooltip =>
    {
        if (rect == null)
            tooltip.PlaceInMiddle();
        else
            tooltip.SetAutoPosition(rect);
    }, continueTooltip);

    /// <summary>At a place in the world.</summary>
    public PopupInfoController CreatePopupInfoWithPosition(TooltipText text, Vector2 position) => OpenTooltip(text, tooltip => tooltip.PointAt(new(position, position)));

    public PopupInfoController CreatePopupInfo(StackableItemData item) => CreatePopupInfo(ItemTooltip.Of(item));

    public PopupInfoController CreatePopupInfoAutoPosition(StackableItemData item, RectFrame rect = null, bool continueTooltip = false) =>
        CreatePopupInfoAutoPosition(ItemTooltip.Of(item, isBesideItem: true), rect, continueTooltip);

    /// <summary>Ships and drones that are given as items are shown as what they are.</summary>
    public IPopupController CreatePopupInfoWithPosition(StackableItemData item, Vector2 position)
    {
        if (item.infoId == ItemInfo.ItemID.TargetMount)
            return CreatePopupShipInfo(new((IMountInfo.MountType)Whole(item.extent?.Split(':')[0], 0), -1));
        if (!ItemInfo.IsRewardPetItem(item.infoId))
            return CreatePopupInfoWithPosition(ItemTooltip.Of(item), position);
        var type = ItemInfo.PetTypeFromRewardItemId(item.infoId);
        return CreatePopupPetInfo(new(type, "", Whole(item.extent, DOListPet.Instance.GetPetInfo(type)?.rarityValue ?? 1), isNew: true));
    }

    public PopupInfoController CreatePopupInfo(PetDetail petDetail) =>
        petDetail?.myInfo is { } drone ? CreatePopupInfo(new TooltipText(drone.petName, Description: drone.description)) : null;

    public PopupInfoController CreatePopupInfoAutoPosition(PetDetail petDetail, RectFrame rect, bool continueTooltip = false) =>
        petDetail?.myInfo is { } drone
            ? CreatePopupInfoAutoPosition(new TooltipText(drone.petName, Description: drone.basicAttackInfo.description), rect, continueTooltip)
            : null;

    public PopupInfoController CreatePopupInfoWithPosition(PetDetail petDetail, Vector2 position) =>
        petDetail?.myInfo is { } drone ? CreatePopupInfoWithPosition(new TooltipText(drone.petName, Description: drone.description), position) : null;

    public PopupInfoController CreatePopupInfo(EquipmentItemData equipment) => CreatePopupInfo(ItemTooltip.OfPiece(equipment));

    public PopupInfoController CreatePopupInfoAutoPosition(EquipmentItemData equipment, RectFrame rect = null) => CreatePopupInfoAutoPosition(ItemTooltip.OfPiece(equipment), rect);

    private static int Whole(string text, int otherwise) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : otherwise;

    private PopupInfoController OpenTooltip(TooltipText text, Action<PopupInfoController> place, bool continueTooltip = false, string template = "popups/info") =>
        Open<PopupInfoController>(template, tooltip =>
        {
            tooltip.Init(text, continueTooltip);
            place(tooltip);
        });
}
