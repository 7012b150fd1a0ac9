using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>A place on an isle: whom it wishes for, or who has it.</summary>
public sealed class SelectedDroneCell : Component
{
    private RewardCellController_v2 drone;

    /// <summary>Shown while the cell is empty.</summary>
    private SceneObject wish;
    private Image _imgElement;
    private UIStarListV3 _evolutionStars;
    private SceneObject _imgPointerBorder;
    private Button button;

    /// <summary>Its drone is still on the way here.</summary>
    public bool IsAwaited { set => drone.Object.Active = !value; }

    /// <param name="click">Null where nothing can be changed.</param>
    public void Show(HuntRequirementData requirement, PetDetail? who, bool isChosen, Action? click)
    {
        drone.Object.Active = who != null;
        wish.Active = who == null;
        _imgPointerBorder.Active = isChosen;
        button.Interactable = click != null;
        button.Click = click;
        if (who != null)
        {
            drone.LoadDroneData(who);
            drone.SetTextQuantity(Markup.Number(who.level));
            return;
        }
        _imgElement.Object.Active = requirement.IsCompareElement;
        _imgElement.Picture = GameInformation.instance.commonSprites.IconOf(requirement.Element);
        _evolutionStars.Object.Active = requirement.IsCompareEvolution;
        if (requirement.IsCompareEvolution)
            _evolutionStars.StartShow(requirement.Evolution);
    }
}
