using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

// What the player reads after a tap on an item, a ship, a drone or a piece of equipment.
public partial class PopupManager
{
    /// <summary>In the middle of the screen.</summary>
    public PopupInfoController? CreatePopupInfo(TooltipText text) => OpenTooltip(text, tooltip => tooltip.PlaceInMiddle());

    public PopupInfoController? CreatePopupInfo(string description) => CreatePopupInfo(new TooltipText(Description: description));

    /// <summary>Beside a frame of any screen; without one in the middle.</summary>
    /// <param name="continueTooltip">The touch that closes it does its work below as well.</param>
    public PopupInfoController? CreatePopupInfoAutoPosition(TooltipText text, RectFrame? rect, bool continueTooltip = false) => OpenTooltip(text, tooltip =>
    {
        if (rect == null)
            tooltip.PlaceInMiddle();
        else
            tooltip.SetAutoPosition(rect);
    }, continueTooltip);

    /// <summary>At a place in the world.</summary>
    public PopupInfoController? CreatePopupInfoWithPosition(TooltipText text, Vector2 position) => OpenTooltip(text, tooltip => tooltip.PointAt(new(position, position)));

    public IPopupController? CreatePopupInfo(StackableItemData item) => CreatePopupInfoAutoPosition(ItemTooltip.Of(item), item, null, false);

    public IPopupController? CreatePopupInfoAutoPosition(StackableItemData item, RectFrame? rect = null, bool continueTooltip = false) =>
        CreatePopupInfoAutoPosition(ItemTooltip.Of(item, isBesideItem: true), item, rect, continueTooltip);

    /// <summary>Ships and drones that are given as items are shown as what they are.</summary>
    public IPopupController? CreatePopupInfoWithPosition(StackableItemData item, Vector2 position)
    {
        if (item.infoId == ItemInfo.ItemID.TargetMount)
            return CreatePopupShipInfo(new((IMountInfo.MountType)DataHelper.ReadInt(item.extent?.Split(':')[0]), -1));
        if (!ItemInfo.IsRewardPetItem(item.infoId))
            return ShopChest.Of(item.infoId) is { IsOfStones: true } chest ? ShowOdds(chest) : CreatePopupInfoWithPosition(ItemTooltip.Of(item), position);
        var type = ItemInfo.PetTypeFromRewardItemId(item.infoId);
        return CreatePopupPetInfo(new(type, "", DataHelper.ReadInt(item.extent, DOListPet.Instance.GetPetInfo(type)?.rarityValue ?? 1), isNew: true));
    }

    public PopupInfoController? CreatePopupInfo(PetDetail petDetail) =>
        petDetail?.KnownInfo is { } drone ? CreatePopupInfo(new TooltipText(drone.petName, Description: drone.description)) : null;

    public PopupInfoController? CreatePopupInfoAutoPosition(PetDetail petDetail, RectFrame rect, bool continueTooltip = false) =>
        petDetail?.KnownInfo is { } drone
            ? CreatePopupInfoAutoPosition(new TooltipText(drone.petName, Description: drone.basicAttackInfo.description), rect, continueTooltip)
            : null;

    public PopupInfoController? CreatePopupInfoWithPosition(PetDetail petDetail, Vector2 position) =>
        petDetail?.KnownInfo is { } drone ? CreatePopupInfoWithPosition(new TooltipText(drone.petName, Description: drone.description), position) : null;

    public PopupInfoController? CreatePopupInfo(EquipmentItemData equipment) => CreatePopupInfo(ItemTooltip.OfPiece(equipment));

    public PopupInfoController? CreatePopupInfoAutoPosition(EquipmentItemData equipment, RectFrame? rect = null) => CreatePopupInfoAutoPosition(ItemTooltip.OfPiece(equipment), rect);

    public PopupShipInfoController? CreatePopupShipInfo(MountDetail mountDetail) => Open<PopupShipInfoController>("popups/ship-info", popup => popup.Init(mountDetail));

    public PopupPetInfoController? CreatePopupPetInfo(PetDetail petDetail) => Open<PopupPetInfoController>("popups/drone-info", popup => popup.Init(petDetail));

    /// <summary>What an egg or chest of the shop can hold, and how likely each thing is.</summary>
    public PopupOdds? ShowOdds(ShopChest chest)
    {
        string about = Terms.Get(chest.IsOfStones ? "Shop/OddsOfStones" : chest.IsOfDrones ? "Shop/OddsOfEgg" : "Shop/OddsOfChest");
        // Operators can keep to themselves what is sure of soul stones.
        bool tellsSure = !chest.IsOfStones || RemoteTables.IsOn(FirebaseRemoteConfigKey.kEnableGuaranteeEvent01ShipShardChest);
        return Open<PopupOdds>("popups/odds", popup => popup.Init(about, () => Odds.Of(chest.Id), chest.IsOfStones, tellsSure ? string.Join("<br>", chest.Sure.Select(sure => $"{SureBar.Rule(sure)} {Markup.Aside(SureBar.Words(sure))}")) : ""));
    }

    public PopupPerkInfo? CreatePopupPerkInfo(List<ItemInfo> perks) => Open<PopupPerkInfo>("popups/perks", popup => popup.Init(perks));

    /// <summary>Which element beats which.</summary>
    /// <param name="autoCloseSeconds">0 leaves it to the player.</param>
    public PopupElementInfo? CreatePopupElementInfo(Action? onClose = null, float autoCloseSeconds = 0) => Open<PopupElementInfo>("popups/element-info", popup =>
    {
        popup.onClose = onClose;
        popup.Init(autoCloseSeconds);
    });

    /// <summary>Chests with shards of ships have more to tell than a tooltip holds.</summary>
    private IPopupController? CreatePopupInfoAutoPosition(TooltipText text, StackableItemData item, RectFrame? rect, bool continueTooltip) =>
        ShopChest.Of(item.infoId) is { IsOfStones: true } chest ? ShowOdds(chest) : CreatePopupInfoAutoPosition(text, rect, continueTooltip);

    private PopupInfoController? OpenTooltip(TooltipText text, Action<PopupInfoController> place, bool continueTooltip = false, string template = "popups/info") =>
        Open<PopupInfoController>(template, tooltip =>
        {
            tooltip.Init(text, continueTooltip);
            place(tooltip);
        });
}
