using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>One reward in the middle of the light: ships and drones as they are, everything else on its plate.</summary>
public sealed class RewardDetailPanelController : RewardPopup
{
    private RewardCellController_v2 rewardCellController;
    private Image picture;
    private UIStarList stars;
    private Image element;
    private Text txtDescription;

    /// <param name="fill">Gives the cell its reward.</param>
    public void ShowWithData(Action<RewardCellController_v2> fill, Action onSkip)
    {
        fill(rewardCellController);
        switch (rewardCellController.CurrentItem)
        {
            case PetDetail drone:
                ShowFigure(drone.GetCurrentModelInfo()?.icon, drone.levelEvolution, drone.myInfo.element);
                Begin(drone.myInfo.petName, onSkip, Terms.Get("Item/RewardPopUp_Glimmerkin"));
                break;
            case IMountInfo.MountType type when DOListShip.Instance.GetMountInfo(type) is { } ship:
                ShowFigure(ship.GetBigAvatar(), Math.Max(ship.basicLevelEvolution, rewardCellController.Stars), ship.element);
                Begin(ship.mountName, onSkip);
                break;
            case EquipmentItemData equipment:
                Begin(DOListItem.Instance.GetItemInfo(equipment.infoId)?.myName, onSkip);
                break;
            default:
                Begin((rewardCellController.CurrentItem as ItemInfo)?.myName, onSkip);
                break;
        }
    }

    private void ShowFigure(Picture figure, int count, ICharacterController.Element kind)
    {
        picture.Picture = figure;
        stars.StartShow(count);
        element.Picture = Assets.Load<Picture>($"ui/icons/{(kind is ICharacterController.Element.water or ICharacterController.Element.wood ? kind : ICharacterController.Element.fire)}");
    }

    private void Begin(string name, Action onSkip, string description = "")
    {
        bool isFigure = rewardCellController.CurrentItem is PetDetail or IMountInfo.MountType;
        rewardCellController.Object.Active = !isFigure;
        picture.Object.Active = isFigure;
        txtDescription.Content = description;
        Begin(name ?? "", [isFigure ? picture.Object : rewardCellController.Object], onSkip);
    }
}
