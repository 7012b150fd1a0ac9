using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A place for one piece on a ship. Empty it shows which kind belongs there.</summary>
public sealed class UIMountDetailEquipmentUsingListItem_Controller : UIMountDetailEquipmentListScrollviewRowItem_Controller
{
    /// <summary>Shines behind pieces that have others of their set beside them.</summary>
    private SceneObject lightBack;

    private Image imageType;

    /// <summary>For places that take any kind.</summary>
    public void ShowKind(ItemType kind) => imageType.Picture = Assets.Load<Picture>(kind switch
    {
        ItemType.Weapon => "ui/icons/weapon",
        ItemType.Clothes => "ui/icons/clothes",
        _ => "ui/icons/jewel",
    });

    public void Show(EquipmentItemData? piece, MountDetail ship)
    {
        Show(piece);
        lightBack.Active = piece != null && DOListEquipmentSetBonus.Instance.GetSetBonusFromEquipment(piece.infoId) is { } set && ship.CountWornOf(set) > 1;
    }
}
