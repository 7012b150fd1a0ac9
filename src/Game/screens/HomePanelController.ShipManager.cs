using Cindertide.Engine;

namespace Cindertide.Game;

// The button that names the most useful next step with ships and drones.
public partial class HomePanelController
{
    private Button buttonShipManager;

    /// <summary>The first that applies: a ship to win, a new drone, a level, a star.</summary>
    public void CheckStatusShipManager()
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        buttonShipManager.Object.Active = true;
        if (save.mountData.listMountDetail.Find(other => other.CanSummonV2()) is { } won)
            Offer("UI/NewShip", won.myInfo.AvatarIcon, () => Menu.GoToMountDetail(won));
        else if (save.petData.listPetDetail.Find(drone => drone.isNew) is { } drone)
            Offer("UI/NewDrone", drone.GetCurrentModelInfo()?.icon, OnButtonPetsClicked);
        else if (ship.CanFeedToUpLevel() && ship.HasEnoughShardToUpgrade())
            Offer("MountPetDetail/LevelUp", ship.GetCurrentModelInfo().icon, OnButtonPombrelsClicked);
        else if (ship.CanFeedToEvolve())
            Offer("MountPetDetail/Evolve", ship.GetCurrentModelInfo().icon, OnButtonPombrelsClicked);
        else
            buttonShipManager.Object.Active = false;
    }

    private void Offer(string term, Picture icon, Action click)
    {
        buttonShipManager.Caption = Terms.Get(term);
        buttonShipManager.Image.Picture = icon;
        buttonShipManager.Click = click;
    }
}
