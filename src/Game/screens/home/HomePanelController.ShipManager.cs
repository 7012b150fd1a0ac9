using Cindertide.Engine;

namespace Cindertide.Game;

// The button that names the most useful next step with ships and drones.
public partial class HomePanelController
{
    /// <summary>A ship to win is announced on so many visits.</summary>
    private const int MostShipNotices = 3;

    private Button buttonShipManager;
    private Image buttonShipManagerIcon;
    private SceneObject upgradeArrow;

    /// <summary>The first that applies: a ship to win, a new drone, an empty side, gear for an empty slot, a level, a star, a drone's star, a drone to make, better gear.</summary>
    public void CheckStatusShipManager()
    {
        var save = DataManager.Instance;
        var ship = save.mountData.currentMountDetail;
        var shipIcon = ship.GetCurrentModelInfo().icon;
        buttonShipManager.Object.Active = true;
        if (ShipToAnnounce(save.mountData) is { } won)
            Offer(Terms.Get("UI/NewShip"), won.myInfo.AvatarIcon, () => Menu.GoToMountDetail(won));
        else if (save.petData.listPetDetail.Find(drone => drone.isNew) is { } drone)
            Offer(Terms.Get("UI/NewDrone"), drone.GetCurrentModelInfo()?.icon, OnButtonPetsClicked);
        else if (save.petData.DroneForEmptySide is { } idle)
            Offer(Terms.Get("UI/TakeDrone"), idle.GetCurrentModelInfo()?.icon, OnButtonPetsClicked);
        else if (ship.GearForEmptySlot is { } piece)
            Offer(Terms.Get("UI/WearGear"), DOListItem.Instance.GetItemInfo(piece.infoId)?.icon, () => Menu.GoToScreen(ScreenID.PombrelDetailEquipment));
        else if (ship.CanLevelUp)
            Offer($"{Terms.Get("MountPetDetail/LevelUp")}  {Markup.Icon("gold")} {AbbrevationUtility.AbbreviateAmount(ship.expLimit - ship.exp)}", shipIcon, () => Menu.GoToMountDetail(ship), isUpgrade: true);
        else if (ship.CanFeedToEvolve())
            Offer(Terms.Get("MountPetDetail/Evolve"), shipIcon, () => Menu.GoToMountDetail(ship), isUpgrade: true);
        else if (save.petData.DroneToMerge is { } grown)
            Offer(Terms.Get("MountPetDetail/Merge"), grown.GetCurrentModelInfo()?.icon, () => DroneSteps.Open(grown, []), isUpgrade: true);
        else if (save.petData.HasCanCraftPet())
            Offer(Terms.Get("UI/NewDrone"), Assets.Load<Picture>("ui/icons/drone-shard"), () => Menu.Open<DronesScreen>("screens/drones").ShowShards());
        else if (ship.NewGear is { } better)
            Offer(Terms.Get("UI/WearGear"), better.myInfo.icon, () => Menu.GoToScreen(ScreenID.PombrelDetailEquipment));
        else
            buttonShipManager.Object.Active = false;
    }

    /// <summary>The newest ship that can be won, on its first visits. Each call makes one more of them known.</summary>
    private static MountDetail? ShipToAnnounce(MountData ships)
    {
        var known = ships.newShipNotifyAdded;
        if (ships.listMountDetail.Find(ship => ship.CanSummonV2() && !known.Contains(ship.mountType)) is { } unknown)
        {
            known.Add(unknown.mountType);
            ships.newShipNotifyCount = 0;
        }
        return known.Count > 0 && ships.newShipNotifyCount < MostShipNotices && ships.GetMountDetail(known[^1]) is { } ship && ship.CanSummonV2() ? ship : null;
    }

    private void Offer(string caption, Picture? icon, Action click, bool isUpgrade = false)
    {
        buttonShipManager.Caption = caption;
        buttonShipManager.Click = click;
        buttonShipManagerIcon.Picture = icon;
        upgradeArrow.Active = isUpgrade;
    }
}
