using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The best of what came out of an egg or a chest, large: ships and drones as they are, a piece of equipment on its plate.</summary>
public sealed class OpenedThing : Component
{
    private Image figure;
    private RewardCellController_v2 piece;
    private Text txtName;
    private UIStarList stars;
    private SceneObject? newTag;

    /// <summary>What it can do, where there is room for it.</summary>
    private Image? skillIcon;

    private Text? skillName, skillAbout;

    public string Name => piece.Name;

    public Picture? Picture => piece.Picture.Picture;

    public void Show(WSRewardData thing, bool isNew)
    {
        piece.SetData(thing);
        var (element, icon, name, about) = piece.CurrentItem switch
        {
            PetDetail { KnownInfo: { } drone } => (drone.element, drone.basicAttackInfo.sprite, drone.basicAttackInfo.myName, drone.basicAttackInfo.description),
            IMountInfo.MountType type when DOListShip.Instance.GetMountInfo(type) is { } ship => About(ship),
            EquipmentItemData equipment => About(equipment),
            _ => default,
        };
        bool isPiece = piece.CurrentItem is EquipmentItemData;
        piece.Object.Active = isPiece;
        figure.Object.Active = !isPiece;
        figure.Picture = Picture;
        txtName.Content = isPiece ? Name : Markup.Named(element, Name);
        stars.StartShow(piece.Stars);
        piece.ShowStars(0);
        newTag?.Active = isNew;
        skillIcon?.Picture = icon;
        skillName?.Content = name ?? "";
        skillAbout?.Content = about ?? "";
    }

    private static (ICharacterController.Element, Picture?, string?, string?) About(IMountInfo ship)
    {
        var skill = ship.activeSkill.skillsInfo[0].info;
        return (ship.element, skill.spriteAvatar, skill.myName, skill.description);
    }

    private static (ICharacterController.Element, Picture?, string?, string?) About(EquipmentItemData equipment) =>
        (default, equipment.myInfo.icon, ItemTooltip.OfStat(equipment.primaryStat), FBUtils.Listed(equipment.substats.Where(stat => !stat.isDisable).Select(ItemTooltip.OfStat)));
}
