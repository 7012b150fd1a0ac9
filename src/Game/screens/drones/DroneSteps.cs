using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where the player goes with drones, the same from every screen that shows them.</summary>
public static class DroneSteps
{
    /// <summary>Null where there is nothing but popups.</summary>
    private static MainMenuScreenController? Menu => MainMenuScreenController.instance;

    public static bool CanOpen => Menu != null;

    /// <summary>All about one drone.</summary>
    /// <param name="row">In which it stands: the arrows lead through it.</param>
    public static void Open(PetDetail drone, List<PetDetail> row) => Menu?.Open<UIPetDetail_Controller>("screens/drones/detail", screen => (screen.petDetail, screen.row) = (drone, row));

    /// <summary>The hangar asks on which side.</summary>
    public static void TakeAlong(PetDetail drone) => Menu?.Open<UIUpgradeScreen>("screens/hangar", hangar => hangar.ShowChooseDrone(drone));

    /// <summary>Asks first, then leads there by way of the home screen. Without a shop it says how drones come.</summary>
    public static void OpenShop()
    {
        if (!MainMenuScreenController.CanGoTo(ScreenID.ShopSoulstone))
        {
            PopupManager.Instance.CreatePopupMessage(Constant.kNotice, Terms.Get("MountPetDetail/NoDrones"));
            return;
        }
        PopupManager.Instance.CreatePopupDialog(
            Constant.kNotice, Terms.Get("UI/BuyMoreDrone"), Constant.kOk, Constant.kCancel, () => PressBackKeyController.instance.NavigateToHomeScreen(
                () => Menu?.GoToScreen(ScreenID.ShopSoulstone), hideLoadingAfterFinish: true)).SetEnableBackKey(true);
    }
}
