/*
 * Shows a single reward in the popup it inherits from. ShowWithData lets the caller fill the cell,
 * then reads back from that cell which item it holds. Drones and ships are drawn through
 * ShowFigure as a large picture with stars and an element icon, while other items leave the cell
 * itself in view. Whichever of the two is shown goes to Begin as the only part to be revealed.
 */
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
    public void ShowWithData(Action<RewardCellController_v2> fill, Action? onSkip)
    {
        // Has to come first: the item, stars and name read below are what this call puts into the
        // cell.
        fill(rewardCellController);
        string about = "";
        if (rewardCellController.CurrentItem is PetDetail drone)
        {
            ShowFigure(drone.GetCurrentModelInfo()?.icon, drone.levelEvolution, drone.myInfo.element);
            about = Terms.Get("Item/RewardPopUp_Glimmerkin");
        }
        else if (rewardCellController.CurrentItem is IMountInfo.MountType type && DOListShip.Instance.GetMountInfo(type) is { } ship)
        {
            // The higher star count wins: a ship that starts at 3 in a cell with 5 stars shows 5,
            // and a cell with 0 still shows 3.
            ShowFigure(ship.GetBigAvatar(), Math.Max(ship.basicLevelEvolution, rewardCellController.Stars), ship.element);
        }
        bool isFigure = rewardCellController.CurrentItem is PetDetail or IMountInfo.MountType;
        rewardCellController.Object.Active = !isFigure;
        picture.Object.Active = isFigure;
        txtDescription.Content = about;
        Begin(rewardCellController.Name, [isFigure ? picture.Object : rewardCellController.Object], onSkip);
    }

    private void ShowFigure(Picture? figure, int count, ICharacterController.Element kind)
    {
        picture.Picture = figure;
        stars.StartShow(count);
        element.Picture = GameInformation.instance.commonSprites.IconOf(kind);
    }
}
