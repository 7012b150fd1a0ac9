using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The two drones that fly with the ship, and all the others.</summary>
public sealed class UIPetList_Controller : Component
{
    private UIPetScrollViewController scrollViewController;
    private UIPetListUsingListItem_Controller petUsingLeft;
    private UIPetListUsingListItem_Controller petUsingRight;

    /// <summary>Shown to a player without drones.</summary>
    private SceneObject guide;

    public void StartRefresh()
    {
        var data = DataManager.Instance.petData;
        petUsingLeft.StartRefresh(data.currentPetOnLeftDetail, Open);
        petUsingRight.StartRefresh(data.currentPetOnRightDetail, Open);
        guide.Active = data.listPetDetail.Count == 0;
        scrollViewController.callbackOnClickPet = (drone, _) => Open(drone);
        scrollViewController.StartChange([.. data.listPetDetail.Where(drone => !data.IsEquipped(drone)).OrderByDescending(drone => drone.levelEvolution).ThenByDescending(drone => drone.level)]);
    }

    private void Open(PetDetail drone)
    {
        if (drone == null)
            return;
        drone.isNew = false;
        PopupManager.Instance.Open<UIPetDetail_Controller>("popups/drone", popup => popup.Init(drone, StartRefresh));
    }
}

/// <summary>One side of the ship.</summary>
public sealed class UIPetListUsingListItem_Controller : Component
{
    private Image _imgAvatar;
    private Text txtName;
    private SceneObject empty;
    private Button button;

    public void StartRefresh(PetDetail drone, Action<PetDetail> callbackOnClick)
    {
        _imgAvatar.Object.Active = drone != null;
        _imgAvatar.Picture = drone?.GetCurrentModelInfo()?.modelSprite;
        txtName.Content = drone == null ? Terms.Get("MountPetDetail/EmptySide") : $"{drone.myInfo.petName} {drone.level}";
        empty.Active = drone == null;
        button.Interactable = drone != null;
        button.Click = () => callbackOnClick(drone);
    }
}
