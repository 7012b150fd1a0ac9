using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Lets the player try a ship, and drones with it, in a battle of the story that costs nothing and counts for nothing.</summary>
public sealed class ShipDemoController
{
    private PetDetail? left, right;

    /// <summary>Tried as it is; null for one at its best.</summary>
    private MountDetail? own;

    public static ShipDemoController Instance => World.Current.Get<ShipDemoController>();

    /// <summary>None when no demo is played.</summary>
    public IMountInfo.MountType CurrentDemoShip { get; set; } = IMountInfo.MountType.None;

    /// <summary>The ship is the player's own, and what its drone can do is tried.</summary>
    public bool IsOfDrone => own != null && left != null;

    /// <summary>Asks whether the player wants to see a ship at its best.</summary>
    /// <param name="season">The screen of the event that has the ship: then its favourite drones fly along, and the player comes back there.</param>
    /// <param name="page">Its tab.</param>
    public void Offer(IMountInfo.MountType ship, ScreenID season = ScreenID.NONE, string page = "") => PopupManager.Instance.CreatePopupDialog(
        IMountInfo.Of(ship).mountName, Terms.Get("UI/DEMO_SHIP_MAXIMUM_RANK"), Terms.Get("Events/TryOut"), "", hasXBtn: true, hasCancelBtn: false, onSubmit: () =>
        {
            var friends = season == ScreenID.NONE ? [] : GameInformation.instance.bonusCollectionDataSO.FavouritesOf(ship);
            var (left, right) = (friends.ElementAtOrDefault(0), friends.ElementAtOrDefault(1));
            if (!PlayLevel(GameSetting.DemoShipLevel, ship, left?.petType ?? IPetInfo.PetType.None, PetData.levelEvolutionMax, right?.petType ?? IPetInfo.PetType.None, PetData.levelEvolutionMax)
                || season == ScreenID.NONE)
                return;
            GameSetting.IsDemoShipEvent = true;
            (MainMenuScreenController.OpensWith, MainMenuScreenController.OpensWithPage) = (season, page);
        });

    /// <param name="leftPetStar">Stars of the drone; without drones the ship flies alone.</param>
    public bool PlayLevel(
        int level, IMountInfo.MountType ship, IPetInfo.PetType leftPet = IPetInfo.PetType.None, int leftPetStar = 0, IPetInfo.PetType rightPet = IPetInfo.PetType.None, int rightPetStar = 0)
    {
        (CurrentDemoShip, own) = (ship, null);
        (left, right) = (Drone(leftPet, leftPetStar), Drone(rightPet, rightPetStar));
        return BattleStart.Demo(level);
    }

    /// <summary>With the player's own ship, on the farthest map that he has won and that fits it: to see what it has learnt.</summary>
    /// <param name="drone">Flies along, to see what that one has learnt.</param>
    public bool PlayOwn(MountDetail ship, PetDetail? drone = null)
    {
        (CurrentDemoShip, own, left, right) = (ship.mountType, ship, drone, null);
        var story = StorySheet.Instance;
        int map = 0;
        while (map + 1 < DataManager.Instance.storyModeData.currentMap && story.FittingLevel(map + 1) <= ship.level)
            map++;
        return BattleStart.Demo(map);
    }

    /// <summary>The squad of the demo, until the battle is over.</summary>
    public void Lend()
    {
        var save = DataManager.Instance;
        save.mountData.SetCurrentMountDetail(own ?? save.mountData.AtItsBest(CurrentDemoShip));
        save.petData.SetTempPet(left, isLeft: true);
        save.petData.SetTempPet(right, isLeft: false);
    }

    /// <summary>Home again. The ship that was tried, null when no demo was played, and the player's drone whose skills were.</summary>
    public (MountDetail? Ship, PetDetail? Drone) Finish()
    {
        if (!GameSetting.IsDemoShip)
            return default;
        var save = DataManager.Instance;
        save.mountData.ResetCurrentMountDetail();
        save.petData.ResetTempPet();
        // The map of the story opens where the player is, not where he tried it.
        save.storyModeData.currentMapSelected = -1;
        var tried = GameSetting.IsDemoShipEvent ? default : (save.mountData.GetMountDetail(CurrentDemoShip), own == null ? null : left);
        GameSetting.IsDemoShip = GameSetting.IsDemoShipEvent = false;
        ResetData();
        return tried;
    }

    public void ResetData() => (CurrentDemoShip, own) = (IMountInfo.MountType.None, null);

    private static PetDetail? Drone(IPetInfo.PetType type, int stars)
    {
        if (type == IPetInfo.PetType.None)
            return null;
        var drone = new PetDetail(type, "demo", stars, isNew: false) { level = PetData.levelMax * stars / PetData.levelEvolutionMax };
        drone.LearnMissingSkills();
        return drone;
    }
}
