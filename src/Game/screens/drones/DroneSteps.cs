using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Where the player goes with drones, the same from every screen that shows them.</summary>
public static class DroneSteps
{
    /// <summary>Maps that are won when the first drones have come.</summary>
    private const int MapOfFirst = 2;

    /// <summary>Null where there is nothing but popups.</summary>
    private static MainMenuScreenController? Menu => MainMenuScreenController.instance;

    public static bool CanOpen => Menu != null;

    /// <summary>For who has none: the first two come with the story, and who has given them away finds others in eggs.</summary>
    public static string WayToFirst => Terms.Get(DataManager.Instance.storyModeData.currentMap < MapOfFirst ? "MountPetDetail/NoDrones" : "MountPetDetail/NoDronesLeft");

    /// <summary>All about one drone.</summary>
    /// <param name="row">In which it stands: the arrows lead through it.</param>
    public static void Open(PetDetail drone, List<PetDetail> row) => Menu?.Open<UIPetDetail_Controller>("screens/drones/detail", screen => (screen.petDetail, screen.row) = (drone, row));

    /// <summary>The player's best one of a kind, or what it would be like.</summary>
    public static void Open(IPetInfo.PetType type) => Open(ShipPartners.Best(type) ?? PetDetail.Preview(IPetInfo.Of(type)), []);

    /// <summary>Of one that is away.</summary>
    public static string TellWhereIs(PetDetail drone) =>
        FBUtils.SafeStringFormat(Terms.Get("UI/DroneBusy"), drone.myInfo.petName, Terms.Get(drone.IsOnExpedition ? "Events/EventInGame_Expedition_Name" : "UI/TreasureHunt"));

    /// <summary>Others feed it; where its levels are full they become its next star.</summary>
    /// <param name="food">Proposed to be given up.</param>
    public static void Grow(PetDetail drone, List<PetDetail>? food = null)
    {
        if (PetData.CanEvolve(drone.levelEvolution, drone.level))
            Menu?.Open<UIPetDetailUpgrade_Evolution_Controller>("screens/drones/merge", screen => (screen.petDetail, screen.proposed) = (drone, food ?? []));
        else
            Menu?.Open<UIPetDetailUpgrade_Leveling_Controller>("screens/drones/feed", screen => (screen.petDetail, screen.proposed) = (drone, food ?? []));
    }

    public static void RaiseSkill(PetDetail drone, PassiveSkillDetail skill) =>
        Menu?.Open<UIPetDetailUpgrade_Skillup_Controller>("screens/drones/skill-up", screen => (screen.petDetail, screen.skillDetail) = (drone, skill));

    public static void ChangeSkills(PetDetail drone) => Menu?.Open<UIPetDetailUpgrade_SkillReroll_Controller>("screens/drones/skills", screen => screen.petDetail = drone);

    /// <summary>What it has learnt, in a battle that costs nothing.</summary>
    public static void TryOut(PetDetail drone) => ShipDemoController.Instance.PlayOwn(DataManager.Instance.mountData.currentMountDetail, drone);

    /// <summary>The hangar asks on which side.</summary>
    public static void TakeAlong(PetDetail drone) => Menu?.Open<UIUpgradeScreen>("screens/hangar", hangar => hangar.ShowChooseDrone(drone));

    /// <summary>Asks first, then leads to the drone eggs by way of the home screen. Without a shop it says how drones come.</summary>
    public static void OpenShop()
    {
        if (!MainMenuScreenController.CanGoTo(ScreenID.ShopPet))
        {
            PopupManager.Instance.CreatePopupMessage(Constant.kNotice, WayToFirst);
            return;
        }
        string question = Terms.Get(DataManager.Instance.petData.listPetDetail.Count == 0 ? "UI/BuyMoreDrone" : "MountPetDetail/MoreInShop");
        PopupManager.Instance.CreatePopupDialog(
            Constant.kNotice, question, Constant.kOk, Constant.kCancel, () => PressBackKeyController.instance.NavigateToHomeScreen(
                () => Menu?.GoToScreen(ScreenID.ShopPet), hideLoadingAfterFinish: true))?.SetEnableBackKey(true);
    }
}
