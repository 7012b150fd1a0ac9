using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Ways between the screens of the home scene, for a player to whom everything is open.</summary>
public sealed class WayTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public WayTests()
    {
        hand = new(world);
        DataManager.ResetToDefault();
        (Save.storyModeData.currentMap, Save.playerData.level) = (100, 60);
        (Save.needShowEndlessModeTutorial, Save.didShowDialogueIntroduceStarterMission) = (false, true);
        // It has opened by itself before.
        Save.luckyWheelData.gameCountLeft = 3;
        BattleSetup.OpenEvents();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        // Whichever of them runs now has greeted already.
        if (Save.metaEvent_RoadGift is { } tree)
            tree.givedFirstReward = true;
        if (Save.metaEvent_Fireworks is { } fireworks)
            (fireworks.givedFirstReward, fireworks.isChangedReward) = (true, true);
    }

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    public void Dispose() => world.Dispose();

    /// <summary>From home, from another screen and from a popup; Escape leads back to each of them.</summary>
    [Theory]
    [InlineData(ScreenID.Home)]
    [InlineData(ScreenID.Mail)]
    [InlineData(ScreenID.Settings)]
    public void EveryPlaceIsOpenedFromAnywhereAndLeadsBack(ScreenID from)
    {
        var seen = new HashSet<string> { ScreenTable.Of(from)!.Template, "screens/home" };
        // Nobody talks on a second visit.
        if (DataManager.Instance.eventExpeditionaryData is { } expedition)
            expedition.showedFocusFirstSquad = true;
        foreach (var id in Enum.GetValues<ScreenID>().Where(id => MainMenuScreenController.CanGoTo(id) && seen.Add(ScreenTable.Of(id)!.Template)))
        {
            Menu.GoToScreen(from);
            hand.Wait(0.5f);
            string start = Here();
            Menu.GoToScreen(id);
            hand.Wait(0.5f);
            Assert.Contains(ScreenTable.Of(id)!.Template, Here());
            // An event's next gift comes by itself, once, and asks before it goes.
            while (PopupManager.Instance.HasActivePopup && PopupManager.Instance.Object.GetInChildren<PopupEventGifts>() != null)
            {
                PopupManager.Instance.CloseAll();
                hand.Wait(1);
            }
            hand.Press(Key.Escape);
            hand.Wait(0.5f);
            Assert.Equal((id, start), (id, Here()));
            PopupManager.Instance.CloseAll();
            Menu.GoHome();
            hand.Wait(0.5f);
            Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
        }
        Assert.True(seen.Count > 8);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>"Go" of a mission or an achievement leads to the very page, or a lock beside it says what opens that.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(8)]
    [InlineData(30)]
    public void EachGoalLeadsToItsPage(int map)
    {
        (Save.storyModeData.currentMap, Save.playerData.level) = (map, 3 + map / 3);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        foreach (var place in Enum.GetValues<MissionInfomation.MissionValueType>().Select(HomePanelController.PlaceOfMission)
            .Concat(Enum.GetValues<AchievementValueType>().Select(UIAchievement_Controller.GetScreenIdFromAchievementType)).Distinct().Where(static place => place != ScreenID.Home && MainMenuScreenController.CanGoTo(place) && !ScreenTable.Of(place)!.IsPopup))
        {
            PopupManager.Instance.CloseAll();
            Menu.GoHome();
            Menu.GoToScreen(place, forceSetTab: true);
            hand.Wait(0.3f);
            Assert.Equal((place, ScreenTable.Of(place)!.Template), (place, Menu.Place?.Template));
            if (Menu.Object.GetInChildren<UIUpgradeScreen>() is { Object.ActiveInScene: true } hangar)
                Assert.Equal((place, place switch { ScreenID.PombrelDetailEquipment => UIUpgradeScreen.Tab.Gear, ScreenID.PetList => UIUpgradeScreen.Tab.Drones, _ => UIUpgradeScreen.Tab.Ship }), (place, hangar.currentTab));
        }
    }

    /// <summary>In a window the screens are made while the player looks at home. He neither sees them nor hears their music.</summary>
    [Fact]
    public void ScreensMadeReadyWaitUnseen()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.Frames(2);
        Music.Play("music/login");
        var made = new List<PanelController>();
        world.RunUntil(() =>
        {
            made = [.. Menu.Object.Children.Select(child => child.Get<PanelController>()).OfType<PanelController>()];
            return made.Count > 15;
        });
        world.Frames(60);
        Assert.Equal("home", Assert.Single(made, panel => panel.Object.Active).Object.Name);
        Assert.Equal("music/login", Music.Clip.AssetPath);
        Menu.GoToScreen(ScreenID.StoryMode);
        hand.Wait(1);
        Assert.Equal("story", Assert.Single(made, panel => panel.Object.Active).Object.Name);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The map leads to the modes, these to the tower, which leads to the map again.</summary>
    [Fact]
    public void NoWayLeadsInCircles()
    {
        foreach (var id in (ScreenID[])[ScreenID.StoryMode, ScreenID.Modes, ScreenID.Dungeon, ScreenID.StoryMode, ScreenID.Modes])
            Menu.GoToScreen(id);
        var places = new List<string>();
        for (; Menu.Place != null; Menu.GoBack())
            places.Add(Menu.Place.Template);
        Assert.Equal(["screens/modes", "screens/story"], places);
    }

    [Fact]
    public void EachOpeningIsReportedOnce()
    {
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        Menu.GoToScreen(ScreenID.ShipDungeonV2);
        Menu.GoToScreen(ScreenID.Settings);
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Menu.GoHome();
        Assert.Equal(
            ["feature_open ship-dungeon", "feature_open settings", "feature_close settings", "feature_close ship-dungeon"],
            heard.Told.Where(told => told.Name.StartsWith("feature_")).Select(told => $"{told.Name} {told.Values["feature_name"]}"));
        Assert.Equal(TallyHiveController.GetOpenIndex("settings"), heard.Told.Find(told => told.Name == "feature_open" && "settings".Equals(told.Values["feature_name"])).Values["open_index"]);
    }

    /// <summary>A place that is still closed says so, and the player stays.</summary>
    [Theory]
    [InlineData(ScreenID.LuckyWheel, 100, 6)]
    [InlineData(ScreenID.Dungeon, 20, 60)]
    [InlineData(ScreenID.SubmarineVolcano, 60, 60)]
    public void AClosedPlaceSaysWhatOpensIt(ScreenID id, int maps, int level)
    {
        Menu.GoToScreen(id);
        Assert.NotNull(Menu.Place);
        Menu.GoHome();
        (Save.storyModeData.currentMap, Save.playerData.level) = (maps, level);
        Menu.GoToScreen(id);
        Assert.Null(Menu.Place);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<ToastController>());
    }

    [Fact]
    public void EveryMissionLeadsToItsPlace()
    {
        foreach (var mission in Enum.GetValues<MissionInfomation.MissionValueType>())
        {
            var place = HomePanelController.GetScreenIdFromMissionType(mission);
            HomePanelController.GoToMissionType(mission);
            var expected = place == ScreenID.Home || !MainMenuScreenController.HasScreen(place) ? null : ScreenTable.Of(place);
            Assert.Equal((mission, expected is { IsPopup: false } ? expected.Template : null), (mission, Menu.Place?.Template));
            Menu.GoHome();
        }
        Assert.Equal((ScreenID.Home, ScreenID.LeaderboardLeague, ScreenID.PetList), (
            HomePanelController.GetScreenIdFromMissionType(MissionInfomation.MissionValueType.OpenVideoGiftBox),
            HomePanelController.GetScreenIdFromMissionType(MissionInfomation.MissionValueType.PlayEndless),
            HomePanelController.GetScreenIdFromMissionType(MissionInfomation.MissionValueType.LevelUpPetBySacrifice)));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The screen, and the popup in front of it.</summary>
    private static string Here()
    {
        var popups = new List<IPopupController>();
        PopupManager.Instance.Object.GetAllInChildren(popups);
        return $"{Menu.Place?.Template} {popups.LastOrDefault()?.Object.Template?.Path}";
    }
}
