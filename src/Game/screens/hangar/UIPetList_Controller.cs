#nullable disable
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The two drones that fly with the ship, and all the others.</summary>
public sealed class UIPetList_Controller : HangarPage
{
    private UIPetScrollViewController scrollViewController;
    private UIPetListUsingListItem_Controller petUsingLeft;
    private UIPetListUsingListItem_Controller petUsingRight;

    /// <summary>Shown in place of an empty list.</summary>
    private SceneObject guide;
    private Text txtGuide;

    public override void StartRefresh(MountDetail ship)
    {
        var data = DataManager.Instance.petData;
        var others = data.IdleDrones.ToList();
        guide.Active = others.Count == 0;
        txtGuide.Content = Terms.Get(data.listPetDetail.Count == 0 ? "MountPetDetail/NoDrones" : "MountPetDetail/AllDronesFly");
        scrollViewController.callbackOnClickPet = (drone, _) => Open(drone);
        scrollViewController.StartChange(others);
    }

    /// <summary>They stand beside the ship whatever page is open.</summary>
    public void RefreshSides()
    {
        var data = DataManager.Instance.petData;
        var best = data.DroneForEmptySide;
        petUsingLeft.StartRefresh(data.currentPetOnLeftDetail, ClickOf(data.currentPetOnLeftDetail, () => data.SetPetOnLeftSlot(best, AfterJoining)));
        petUsingRight.StartRefresh(data.currentPetOnRightDetail, ClickOf(data.currentPetOnRightDetail, () => data.SetPetOnRightSlot(best, AfterJoining)), isNext: data.currentPetOnLeftDetail != null);

        // An empty side takes the best drone that has no place yet.
        Action ClickOf(PetDetail drone, Action join) => drone != null ? () => Open(drone) : best == null ? null : () =>
        {
            best.isNew = false;
            join();
        };
    }

    private void AfterJoining()
    {
        AudioManager.PlaySound(DataAudioList.Instance.listAudioInUi.sfxEquipPetVsMount);
        controller.StartRefresh();
        if (DataManager.Instance.petData.DroneForEmptySide == null)
            Object.GetInParents<UIUpgradeScreen>()?.LeadToShip();
    }

    private void Open(PetDetail drone)
    {
        if (drone == null)
            return;
        if (drone.isNew)
        {
            drone.isNew = false;
            controller.StartRefresh();
        }
        PopupManager.Instance.Open<UIPetDetail_Controller>("popups/drone", popup => popup.Init(drone, controller.StartRefresh));
    }
}

/// <summary>One side of the ship.</summary>
public sealed class UIPetListUsingListItem_Controller : Component
{
    private FormationPrefabHolder _imgAvatar;
    private Hint hint;
    private SceneObject empty;
    private Button button;

    /// <summary>In the next empty place, while a drone waits for it.</summary>
    private Button join;

    /// <param name="click">Null when there is nothing to do here.</param>
    public void StartRefresh(PetDetail drone, Action click, bool isNext = true)
    {
        _imgAvatar.Object.Active = drone != null;
        _imgAvatar.Show(drone?.GetCurrentModelInfo());
        hint.Text = drone == null ? Terms.Get("MountPetDetail/EmptySide") : $"{drone.myInfo.petName} {Markup.ShortLevel(drone.level)}";
        join.Object.Active = drone == null && click != null && isNext;
        empty.Active = drone == null && !join.Object.Active;
        button.Interactable = click != null;
        button.Click = join.Click = click;
    }
}
