using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What is offered can be used at once by who stands there.</summary>
public sealed class OpenNowTests : IDisposable
{
    private readonly World world = new(1);

    public OpenNowTests() => world.Clock.Trusted = static () => new(2026, 2, 24, 16, 0, 0);

    private static DataManager Save => DataManager.Instance;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(9, true)]
    public void HomeOffersGearOnceItIsOpen(int map, bool isOffered)
    {
        new SceneObject("Player").Add(new SamplePlayer { map = map });
        Save.playerData.Gold = 0;
        Save.mountData.currentMountDetail.UnEquipAllEquipmentWithOutCheckDps();
        Save.inventoryData.AddEquipment(new(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Common) { isNew = true }, null);
        Assert.Equal(isOffered, Save.mountData.currentMountDetail.NewGear != null);
    }

    /// <summary>The next star, the way to it from a full level, and a team for an isle.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyWhoHasOthersToGiveOrToSendIsLedToThem(bool hasOthers)
    {
        new SceneObject("Player").Add(new SamplePlayer { map = 40 });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        var hand = new Hand(world);
        hand.Wait(1);
        PopupManager.Instance.CloseAll();
        var (drones, menu) = (Save.petData, MainMenuScreenController.Current);
        var drone = drones.currentPetOnLeftDetail;
        drone.level = drone.levelCap;
        drones.listPetDetail.RemoveAll(static other => other.IsFree);
        Save.treasureHuntV2Data.CheckAndRefreshTreasureHuntIfNeeded();
        foreach (var kind in DOListPet.Instance.ListPetData.Where(_ => hasOthers).DistinctBy(static kind => kind.element))
        {
            drones.AddNewPetCheckNull(kind.petType, drone.levelEvolution, 1);
            drones.AddNewPetCheckNull(kind.petType, PetData.levelEvolutionMax, 1);
        }
        DroneSteps.Open(drone, []);
        Assert.Equal(hasOthers, IsGolden("Feed"));
        menu.Open<UIPetDetailUpgrade_Leveling_Controller>("screens/drones/feed", screen => screen.petDetail = drone);
        Assert.Equal(hasOthers, IsGolden("Accept"));
        menu.Open<TreasureHuntV2DetailController>("screens/hunts/team", screen => screen.land = Save.treasureHuntV2Data.TreasureLandDatas[0]);
        Assert.Equal(hasOthers, IsGolden("Fill up"));

        bool IsGolden(string name)
        {
            hand.Wait(1);
            var button = menu.Object.FindDeep(name, includeInactive: false).Get<Button>();
            Assert.Equal(button.IsMain, button.Role == "primary");
            return button.IsMain;
        }
    }

    /// <summary>What opens the place stands there instead.</summary>
    [Fact]
    public void AchievementsLeadNowhereThatIsClosed()
    {
        new SceneObject("Player").Add(new SamplePlayer { map = 3 });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        MainMenuScreenController.Current.Open<MissionListController>("screens/missions", static window => window.forceOpenTab = MissionListController.MissionsTabID.Achievement);
        new Hand(world).Wait(1);
        var rows = new List<AchievementRowController>();
        world.Root.GetAllInChildren(rows);
        Assert.Contains(rows, static row => row.Object.Find("Closed") is { Active: true } closed && closed.Find("Condition")!.Get<Text>()!.Content != "");
        Assert.All(rows.FindAll(static row => row.Object.Find("Go") is { Active: true }), static row => Assert.True(
            MainMenuScreenController.CanGoTo(UIAchievement_Controller.GetScreenIdFromAchievementType(row.achievementDetail.GetAchievementInfoFromListAll()!.type))));
    }
}
