using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A player between two battles, with the mouse on the real screens.</summary>
public sealed class HomeLoopTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public HomeLoopTests()
    {
        hand = new(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void FromTheFirstBattleToTheFirstUpgrade()
    {
        Save.storyModeData.currentMap = 1;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        int stamina = Save.playerData.staminaInfo.stamina;
        Click("Battle");
        world.WaitForBattle();
        Assert.Equal(stamina - Save.storyModeData.MapInfoAt(1).staminaCost, Save.playerData.staminaInfo.stamina);

        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.SetUpEndGame(isWin: true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        battle.panelResult.GoHome();
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_MainMenu && !SceneLoader.Instance.isLoading);

        // This victory brings two drones, and a level with full stamina.
        world.RunUntil(() => PopupManager.Instance.HasActivePopup);
        Assert.Equal((2, 2, Save.playerData.maxStamina), (Save.petData.listPetDetail.Count, Save.playerData.level, Save.playerData.staminaInfo.stamina));
        Assert.Empty(Save.tmpLevelUpRewards);
        for (int i = 0; i < 2 && !PressBackKeyController.instance.IsOnHomeScreen(); i++)
        {
            hand.Wait(0.5f);
            hand.Press(Key.Escape);
        }
        hand.Wait(0.5f);
        Assert.False(PopupManager.Instance.HasActivePopup);
        Assert.Equal("1-3", Find("Next flight/Node/Label").Get<Text>().Content);

        Click("Hangar");
        hand.Wait(0.5f);
        int gold = Save.playerData.gold, price = Save.mountData.currentMountDetail.goldNeedToUpLevel;
        Click("Feed");
        Assert.Equal((2, gold - price), (Save.mountData.currentMountDetail.level, Save.playerData.gold));
        world.Root.GetInChildren<UIUpgradeScreen>().ShowTab(UIUpgradeScreen.Tab.Drones);
        Assert.True(Save.petData.HasAnyNewPet());
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
        Assert.False(Save.petData.HasAnyNewPet());
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Of all that is still closed, home announces what comes first.</summary>
    [Fact]
    public void TheNearestNewFeatureIsAnnounced()
    {
        StageUnlockFeatureController.Instance.defaultConfig =
            [new() { featureType = UnlockFeatureType.League, stage = 30 }, new() { featureType = UnlockFeatureType.Lucky_wheel, stage = 9 }];
        Save.storyModeData.currentMap = 4;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        Assert.Equal((Terms.Get("UI/LuckyWheel"), "4/9"), (Find("Coming next/Name").Get<Text>().Content, Find("Coming next/Way/Count").Get<Text>().Content));
    }

    [Fact]
    public void AnEvolutionTellsWhatItHasBrought()
    {
        var ship = Save.mountData.currentMountDetail;
        int levelCap = ship.levelMax;
        ship.soulStone = ship.numSoulStoneNeedToEvolve;
        Click("Hangar");
        hand.Wait(0.5f);
        Click("Evolve");
        hand.Wait(0.5f);
        Click("Foot/Evolve");
        hand.Wait(5);
        var told = PopupManager.Instance.Object.GetInChildren<PopupEvolveResult>().Object.Find("Panel/Sheet/Gains");
        Assert.Equal((2, $"{levelCap}", $"{ship.levelMax}"), (ship.levelEvolution, Words("Top level/Before"), Words("Top level/After")));
        Assert.Equal(ship.passiveSkills.Find(skill => skill.levelCanBeUnlocked == 2).myInfo.myName, Words("Gift/Title"));
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.False(PopupManager.Instance.HasActivePopup);
        Assert.Empty(world.Log.Errors);

        string Words(string path) => told.Find(path).Get<Text>().Content;
    }

    [Fact]
    public void WithoutStaminaNothingIsPaidAndThePlayerIsTold()
    {
        Save.playerData.ConsumeStamina(Save.playerData.maxStamina - 2);
        int left = Save.playerData.staminaInfo.stamina;
        Click("Battle");
        hand.Wait(0.5f);
        Assert.True(PopupManager.Instance.HasActivePopup);
        Assert.False(SceneLoader.Instance.isLoading);
        Assert.Equal(left, Save.playerData.staminaInfo.stamina);
        Assert.InRange(Save.playerData.TimeUntilStamina(3).TotalMinutes, 0.9, 5);
    }

    /// <summary>Maps cleared with so many stars each; the map that the player is led to, and whether a new chapter opens on the way.</summary>
    [Theory]
    [InlineData(3, 3, 3, 0)]
    [InlineData(5, 1, 4, 0)]
    [InlineData(5, 3, 5, 1)]
    [InlineData(100, 3, 99, 19)]
    public void TheWayGoesOn(int maps, int stars, int next, int chapter)
    {
        var story = Save.storyModeData;
        for (int map = 0; map < maps; map++)
        {
            story.listStarData[map] = new(stars);
            story.stars[map] = stars;
        }
        story.currentMap = maps;
        story.lastCurrentStage = Math.Max(story.currentStage - 1, 0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(4);
        Assert.Equal((next, chapter), (story.MapToPlay, story.lastCurrentStage));
        // Home leads to stars where they are easiest.
        if (stars < 3)
            Assert.Equal("1-1", Find("Next flight/Node/Label").Get<Text>().Content);
    }

    /// <summary>One of them; all that are new wear a badge until the player has been there.</summary>
    [Fact]
    public void AWayThatABattleHasOpenedFliesToItsPlace()
    {
        // The missions; then the league and the modes.
        foreach (var (maps, flies) in ((int, bool)[])[(12, true), (13, true), (13, false)])
        {
            Save.storyModeData.currentMap = maps;
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(3);
            Assert.Equal((maps, flies), (maps, IsShown()));
            if (!flies)
                continue;
            hand.Press(Key.Escape);
            hand.Wait(4);
        }
        Assert.Equal((false, false), (IsShown(), PopupManager.Instance.HasActivePopup));
        Save.needShowEndlessModeTutorial = false;
        MainMenuScreenController.instance.CalculateNotificationBadge();
        Assert.True(HasBadge("League"));
        Click("League");
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.False(HasBadge("League"));

        static bool IsShown() => MainMenuScreenController.instance.Object.GetInChildren<UnlockItemAnimation>().Object.Find("Holder").Active;

        bool HasBadge(string way) => MainMenuScreenController.instance.noticeBadgeManager.IsShowingBadgeForPanel(Find(way).Get<HomeEntry>().Mark);
    }

    /// <summary>A result can lead there before home has told of it.</summary>
    [Theory]
    [InlineData(ScreenID.Mission)]
    [InlineData(ScreenID.SubmarineVolcano)]
    public void WhatThePlayerHasFoundAloneIsNoNews(ScreenID place)
    {
        (Save.storyModeData.currentMap, Save.playerData.level) = (200, 100);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        GameInformation.instance.Festival.Begin(IEventData.Type.DungeonEvent_SubmarineVolcano);
        string template = ScreenTable.Of(place)!.Template;
        Save.playerData.TrackFeatureUnlockAnim.RemoveAll(track => track._key == template);
        Save.SubmarineVolcanoData.playedTutorialEventSubmarine = place != ScreenID.SubmarineVolcano;
        MainMenuScreenController.instance.GoToScreen(place);
        hand.Wait(0.5f);
        MainMenuScreenController.instance.GoHome();
        Assert.Equal((true, true), (Save.playerData.IsPlayedAnimUnlock(template), Save.SubmarineVolcanoData.playedTutorialEventSubmarine));
    }

    /// <summary>For a moment nothing can be pressed, but not for ever.</summary>
    [Fact]
    public void WhoLeavesWhileSomethingNewFliesToItsPlaceCanStillPress()
    {
        Scenes.LoadNow("gallery/dialogues");
        hand.Wait(0.5f);
        var news = world.Root.GetInChildren<UnlockItemAnimation>();
        world.Root.GetInChildren<GalleryDialogues>().Object.Find("Something new").Get<Button>().Click();
        hand.Wait(1.5f);
        news.TapToContinue();
        hand.Wait(0.3f);
        Scenes.LoadNow("gallery/menu");
        hand.Wait(2);
        Click("Hangar");
        hand.Wait(0.5f);
        Assert.False(PressBackKeyController.instance.IsOnHomeScreen());
    }

    /// <summary>A notice waits until home has told its news. Whatever else leads away from them leaves home as it was.</summary>
    [Fact]
    public void WhoIsCalledAwayFromNewsFindsHomeFree()
    {
        Save.storyModeData.currentMap = 12;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
        hand.Wait(3);
        var way = world.Root.FindDeep("Missions", includeInactive: false);
        var notice = InGameNotiController.Instance!.Object.FindDeep("Notice")!;
        Assert.Equal((0f, true), (way.Get<CanvasGroup>().Alpha, notice.Frame!.WorldMiddle.Y > View.Height / 2));
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(3);
        Assert.True(notice.Frame.WorldMiddle.Y < View.Height / 2);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal((1f, true), (way.Get<CanvasGroup>().Alpha, PressBackKeyController.instance.IsOnHomeScreen()));
        Click("Hangar");
        hand.Wait(0.5f);
        Assert.Equal(ScreenTable.Of(ScreenID.PombrelDetail), MainMenuScreenController.instance.Place);
    }

    /// <summary>Neither one that is shown nor one that waits for home comes along into a battle.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void ANoticeStaysAtHome(int maps)
    {
        Scenes.Register("Elsewhere", _ => { });
        Save.storyModeData.currentMap = maps;
        Save.stepByStepTutorialStageV2 = StepByStepTutorialStageV2.None;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
        var notice = InGameNotiController.Instance!.Object.FindDeep("Notice")!;
        hand.Wait(0.5f);
        Assert.Equal(maps == 0, IsInView());
        SceneLoader.Instance.LoadLevel("Elsewhere");
        world.RunUntil(() => Scenes.Current == "Elsewhere" && !SceneLoader.Instance.isLoading);
        for (int i = 0; i < 10; i++)
        {
            Assert.False(IsInView());
            hand.Wait(0.3f);
        }

        bool IsInView() => notice.ActiveInScene && notice.Frame!.WorldMiddle.Y < View.Height / 2;
    }

    /// <summary>Behind the title another language is spoken, or another game goes on.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NoNoticeComesBackFromTheTitle(bool isSeen)
    {
        world.Get<SettingsStore>().Set(Constant.kFirstSesssion, 1);
        if (!isSeen)
            PopupManager.Instance.Open<UISetting_Controller>("popups/settings", popup => popup.StartShow());
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
        var notice = InGameNotiController.Instance!.Object.FindDeep("Notice")!;
        hand.Wait(0.7f);
        Assert.Equal(isSeen, IsInView());
        Load(Constant.SCENENAME_Login);
        Load(Constant.SCENENAME_MainMenu);
        for (int i = 0; i < 10; i++)
        {
            hand.Wait(0.3f);
            Assert.False(IsInView());
        }

        bool IsInView() => notice.ActiveInScene && notice.Frame!.WorldMiddle.Y < View.Height / 2;

        void Load(string scene)
        {
            SceneLoader.Instance.LoadLevel(scene);
            world.RunUntil(() => Scenes.Current == scene && !SceneLoader.Instance.isLoading);
        }
    }

    /// <summary>Whatever comes over it or leads away from it: a treasure, an egg, a battle.</summary>
    [Theory]
    [InlineData("popup")]
    [InlineData("egg")]
    [InlineData("battle")]
    public void ANoticeIsThereUntilItCouldBeRead(string cover)
    {
        Scenes.Register("Elsewhere", _ => { });
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
        var notice = InGameNotiController.Instance!.Object.FindDeep("Notice")!;
        hand.Wait(1);
        Assert.True(IsInView());
        var egg = MainMenuScreenController.Current.eggOpener;
        switch (cover)
        {
            case "popup":
                PopupManager.Instance.CreatePopupMessage("A treasure", "");
                break;
            case "egg":
                egg.Show(null);
                break;
            default:
                Load("Elsewhere");
                break;
        }
        hand.Wait(6);
        PopupManager.Instance.CloseAll();
        egg.Hide(null, haveFinishAnimation: false);
        if (cover == "battle")
            Load(Constant.SCENENAME_MainMenu);
        hand.Wait(2);
        Assert.True(IsInView());
        hand.Wait(3);
        Assert.False(IsInView());

        bool IsInView() => notice.ActiveInScene && notice.Frame!.WorldMiddle.Y < View.Height / 2;

        void Load(string scene)
        {
            SceneLoader.Instance.LoadLevel(scene);
            world.RunUntil(() => Scenes.Current == scene && !SceneLoader.Instance.isLoading);
        }
    }

    /// <summary>Two deeds in a row, of the same thing or of another one of its kind: while it waits below a popup, and while it can be read.</summary>
    [Theory]
    [InlineData(true, "Win 5 stages", "4/5")]
    [InlineData(true, "Hatch 5 eggs", "4/5")]
    [InlineData(false, "Win 5 stages", "4/5")]
    [InlineData(false, "Hatch 5 eggs", "3/5")]
    public void ANoticeTellsWhatIsTrueByNow(bool waits, string next, string told)
    {
        if (waits)
            PopupManager.Instance.CreatePopupMessage("A treasure", "");
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 3, 5);
        hand.Wait(1);
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, next, 4, 5);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        var notice = InGameNotiController.Instance!.Object.FindDeep("Notice")!;
        Assert.Equal((true, told), (notice.Frame!.WorldMiddle.Y < View.Height / 2, notice.FindDeep("Count")!.Get<Text>()!.Content));
    }

    /// <summary>Both stand over the head of a screen.</summary>
    [Fact]
    public void ANoticeWaitsWhileTheNewPowerIsTold()
    {
        MainMenuScreenController.instance.GoToScreen(ScreenID.PetList);
        hand.Wait(1);
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.BATTLE_PASS, "Win 5 stages", 5, 5);
        hand.Wait(1);
        var notice = InGameNotiController.Instance!.Object.FindDeep("Notice")!;
        List<bool> seen = [IsInView()];
        CanvasDps.Instance.Show(1000, 2000, forceUseOverlayCanvas: true);
        foreach (float pause in (float[])[0.5f, 1, 2])
        {
            hand.Wait(pause);
            seen.Add(IsInView());
        }
        Assert.Equal([true, false, false, true], seen);

        bool IsInView() => notice.ActiveInScene && notice.Frame!.WorldMiddle.Y < View.Height / 2;
    }

    /// <summary>Only to players who have come some way with an earlier version, and its button leads to the letter.</summary>
    [Theory]
    [InlineData(14, 0)]
    [InlineData(15, 1)]
    public void AnUpdateIsToldOnce(int maps, int expected)
    {
        GameInformation.instance.appUpdateContentInfo.listUpdates.Add(new() { type = ApplicationUpdateData.APP_UPDATE_ENUM.UPDATE_09 });
        (Save.storyModeData.currentMap, Save.saveVersionCode) = (maps, 1);
        Save.ValidateDataAfterLoading(true);
        int told = 0;
        for (int visit = 0; visit < 2; visit++)
        {
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(3);
            if (PopupManager.Instance.Object.GetInChildren<PopupDialogController>() is not { } news)
                continue;
            told++;
            news.OnButtonYesClicked();
            hand.Wait(1);
            Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupMailDetail>());
        }
        Assert.Equal(expected, told);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheLetterAboutAnUpdateOpensItsPanel(bool hasPanel)
    {
        var update = new AppUpdateContentInfoElement { type = ApplicationUpdateData.APP_UPDATE_ENUM.UPDATE_09, updatePanel = hasPanel ? Assets.Load<Template>("popups/content-update") : null };
        GameInformation.instance.appUpdateContentInfo.listUpdates.Add(update);
        Save.mailBoxData.CreateAndAddNewMail("", MailDetail.MailType.ContentUpdate, "UPDATE_09", "", 0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(2);
        MainMenuScreenController.instance.Open<UIMailBox_Controller>("screens/mail").OpenMailWithType(MailDetail.MailType.ContentUpdate);
        hand.Wait(1);
        var popups = PopupManager.Instance.Object;
        Assert.Equal((hasPanel, !hasPanel), (popups.GetInChildren<ContentUpdatePanel>() != null, popups.GetInChildren<PopupMailDetail>() != null));
        var letter = new List<Text>();
        popups.GetAllInChildren(letter);
        Assert.DoesNotContain(letter, text => text.Content.Contains("UPDATE_09"));
    }

    /// <summary>Somebody comes back after Sunday night: the place and the prize of the week wait at home, once.</summary>
    [Fact]
    public void HomeTellsHowTheWeekHasEnded()
    {
        Save.storyModeData.currentMap = 20;
        ApplicationManager.instance.CheckAndLoadLeaderboard(null);
        hand.Wait(0.5f);
        Save.bestScoreInWeek2 = 50_000;
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(8));
        int gold = Save.playerData.gold;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(3);
        var letter = PopupManager.Instance.Object.GetInChildren<PopupMailDetail>();
        Assert.Contains("place 1 ", letter.Object.FindDeep("Words").Get<Text>().Content);
        letter.OnButtonClaimClicked();
        hand.Wait(1);
        Assert.True(Save.playerData.gold > gold);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(3);
        Assert.Null(PopupManager.Instance.Object.GetInChildren<PopupMailDetail>());
    }

    /// <summary>Once a chapter is won, and not before the player knows the game; never while there is no place to rate it.</summary>
    [Theory]
    [InlineData(70, "https://a.store/cindertide", false)]
    [InlineData(71, "https://a.store/cindertide", true)]
    [InlineData(71, "", false)]
    public void TheGameAsksOnceHowItIsLiked(int maps, string store, bool isAsked)
    {
        world.Get<SettingsStore>().Set(Makers.StoreKey, store);
        (Save.storyModeData.currentMap, Save.remindRatingData.forcedRemind) = (maps, true);
        // One thing a visit: it tells of a new way first. Events and the piggy bank wait for a press, if they are there today.
        RateAppController question = null;
        for (int visit = 0; visit < 5 && question == null; visit++)
        {
            foreach (var known in Save.EventRecords.OfType<IGreatEvent>())
                known.HasWelcomed = true;
            Save.metaEvent_20_Data?.wasTold = true;
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(3);
            question = PopupManager.Instance.Object.GetInChildren<RateAppController>();
            Assert.True(visit > 0 || question == null);
        }
        Assert.Equal(isAsked, question != null);
        if (!isAsked)
            return;
        question.Choose(4);
        question.OnButtonSubmitClicked();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(3);
        Assert.Null(PopupManager.Instance.Object.GetInChildren<RateAppController>());
    }

    /// <summary>As often as the game's team wants, once on each visit that has no lesson.</summary>
    [Fact]
    public void AnnouncementsAreReadAtHome()
    {
        FirebaseInit.Instance.Source = new Announced("""[{"_id":"a","message":"The harbour is open.","repeat":1},{"_id":"b","message":"Mind the fog."}]""");
        FirebaseInit.Instance.InitFirebaseManually();
        var read = new List<string>();
        for (int visit = 0; visit < 3; visit++)
        {
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            for (int i = 0; i < 60; i++)
            {
                hand.Wait(0.5f);
                PopupManager.Instance.CloseAll();
                MainMenuScreenController.instance.GoHome();
                string said = PopupManager.Instance.Object.GetInChildren<ToastController>()?.Object.GetInChildren<Text>()?.Content ?? "";
                if (said is "The harbour is open." or "Mind the fog." && read.LastOrDefault() != said)
                    read.Add(said);
            }
            read.Add("");
        }
        Assert.Equal(["", "The harbour is open.", "Mind the fog.", "", "Mind the fog.", ""], read);
    }

    [Fact]
    public void ReportsTellWhatOpensByItself()
    {
        var heard = new Listener();
        world.Set<IAnalyticsSink>(heard);
        // The gate to the next chapter opens before the player's eyes.
        Save.stepByStepTutorialStageV2 = StepByStepTutorialStageV2.None;
        DebugOptions.Current.TargetChapter = 4;
        DebugOptions.Current.CheatStage();
        hand.Wait(8);
        MainMenuScreenController.instance.GoToScreen(ScreenID.Settings);
        Assert.Equal(["popup", "click"], heard.Told.Where(told => told.Name == "feature_open").Select(told => told.Values["open_type"]));
    }

    private sealed class Announced(string text) : IRemoteConfigSource
    {
        public Task<IReadOnlyDictionary<string, string>> Fetch(bool pastCache) =>
            Task.FromResult<IReadOnlyDictionary<string, string>>(new Dictionary<string, string> { [FirebaseRemoteConfigKey.kAnnouncements] = text });
    }

    [Fact]
    public void AChestIsTheirsOnce()
    {
        var story = Save.storyModeData;
        story.stars[0] = 3;
        story.currentMap = 1;
        Click("Map");
        hand.Wait(0.8f);
        int diamonds = Save.playerData.diamond;
        var chest = world.Root.GetInChildren<ChapterRewardChest>().Object;
        hand.Click(chest);
        int after = Save.playerData.diamond;
        Assert.True(after > diamonds);
        PopupManager.Instance.UnActiveAllPopups();
        hand.Click(chest);
        Assert.Equal(after, Save.playerData.diamond);
    }

    [Fact]
    public void TheHangarLeadsBackToTheMapThatOpenedIt()
    {
        var menu = MainMenuScreenController.instance;
        Assert.Null(world.Root.GetInChildren<UIUpgradeScreen>(includeInactive: true));
        menu.GoToScreen(ScreenID.StoryMode);
        menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.5f);
        var hangar = world.Root.GetInChildren<UIUpgradeScreen>();
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.NotNull(world.Root.GetInChildren<UIStoryMode_Controller>());
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());

        menu.GoToScreen(ScreenID.PetList);
        Assert.Equal((hangar, UIUpgradeScreen.Tab.Drones), (world.Root.GetInChildren<UIUpgradeScreen>(), hangar.currentTab));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AClosedPlaceStaysAndLeadsOnceItsStageIsWon()
    {
        var places = new List<TabbarButtonController>();
        MainMenuScreenController.instance.Object.GetAllInChildren(places);
        var closed = places.Find(place => !place.IsOpen);
        hand.Click(closed.Object);
        hand.Wait(0.5f);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
        Assert.Equal($"After {FBUtils.StageLabel(closed.Way.Needed - 1)}", closed.Object.Find("Caption").Get<Text>().Content);
        // Nothing leads to what is still to come.
        Assert.All(places, place => Assert.True(place.Exists));

        Save.storyModeData.currentMap = closed.Way.Needed;
        MainMenuScreenController.instance.PanelWillAppear();
        hand.Wait(0.4f);
        hand.Click(closed.Object);
        hand.Wait(0.5f);
        Assert.False(PressBackKeyController.instance.IsOnHomeScreen());
    }

    [Fact]
    public void FuelIsFreeNowAndThenAndCostsDiamondsAtAnyTime()
    {
        Save.playerData.ConsumeStamina(30);
        Save.playerData.diamond = GameInformation.instance.cashShopInfo.wingPacks[0].diamond;
        Save.videoAdData.begun = default;
        int fuel = Save.playerData.staminaInfo.stamina, pack = GameInformation.instance.cashShopInfo.wingPacks[0].wing;
        Click("Stamina");
        hand.Wait(0.5f);
        for (int i = 0; i < 2; i++)
            Click("Free/Take");
        Assert.Equal((fuel + 25, 5), (Save.playerData.staminaInfo.stamina, Save.dayCounts[FreeOffers.Fuel.Name]));
        // In a row with the free ones he would be asked first.
        hand.Wait(0.6f);
        for (int i = 0; i < 2; i++)
            Click("Small/Take");
        Assert.Equal((fuel + 25 + pack, 0), (Save.playerData.staminaInfo.stamina, Save.playerData.diamond));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void ANewerBuildIsOfferedAsOftenAsThePlayerAsks()
    {
        Assert.Null(world.Root.FindDeep("Update", includeInactive: false));
        Save.hasNewVersion = true;
        MainMenuScreenController.instance.PanelWillAppear();
        for (int i = 0; i < 2; i++)
        {
            hand.Wait(0.5f);
            Click("Update");
            hand.Wait(0.5f);
            Assert.True(PopupManager.Instance.HasActivePopup);
            hand.Press(Key.Escape);
            hand.Wait(0.5f);
            Assert.False(PopupManager.Instance.HasActivePopup);
        }
    }

    [Fact]
    public void TheKeysGoOnWhereTheyLeftHome()
    {
        var keys = world.Get<KeyFocus>();
        hand.Press(Key.Down);
        hand.Press(Key.Down);
        for (int i = 0; i < 4 && keys.Marked.Object.Name != "Hangar"; i++)
            hand.Press(Key.Left);
        var chosen = keys.Marked;
        Assert.Equal("Hangar", chosen.Object.Name);
        hand.Press(Key.Enter);
        Assert.Null(keys.Current);
        hand.Wait(1);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal(chosen, keys.Marked);
    }

    /// <summary>By a mission's prize. The bar fills first, then come the gifts; also when it was still filling with something else.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALevelThatIsReachedAtHomeIsCelebratedThere(bool isFilling)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (4, StepByStepTutorialStageV2.None);
        if (isFilling)
            Gain(1);
        Gain(GameInformation.instance.GetExpForLevel(1));
        Assert.NotEmpty(Save.tmpLevelUpRewards);
        int gold = Save.playerData.gold;
        Assert.Null(PopupManager.Instance.Object.GetInChildren<LevelUpPanelController>());
        hand.Wait(isFilling ? 9 : 6);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<LevelUpPanelController>());
        Assert.True(Save.playerData.gold > gold);
        Assert.Empty(Save.tmpLevelUpRewards);

        void Gain(int exp)
        {
            ClaimRewardHelper.Instance.StartClaimReward([new(new StackableItemData(ItemInfo.ItemID.exp, exp))], onlyReceive: false, null, null);
            MainMenuScreenController.instance.UpdateCashValue();
            hand.Wait(1);
        }
    }

    /// <summary>By one large gift, or by one victory after another without a look at home: all that they have brought is told, and what has opened on the way.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void SeveralLevelsAreToldTogether(int gains)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.playerData.level) = (4, StepByStepTutorialStageV2.None, 5);
        int tank = Save.playerData.maxStamina, gold = Save.playerData.gold;
        foreach (int[] levels in new[] { 5, 6, 7, 8 }.Chunk(4 / gains))
            ClaimRewardHelper.Instance.StartClaimReward([new(ItemInfo.ItemID.exp, levels.Sum(GameInformation.instance.GetExpForLevel))], onlyReceive: false, null, null);
        MainMenuScreenController.instance.UpdateCashValue();
        hand.Wait(7);
        var plate = PopupManager.Instance.Object.GetInChildren<LevelUpPanelController>().Object.Find("Panel/Plate");
        Assert.Equal((9, gold + 1500), (Save.playerData.level, Save.playerData.gold));
        Assert.Equal(($"{tank}", $"{tank + 4}"), (Words("Tank/Before"), Words("Tank/After")));
        Assert.Equal(Terms.Get("TreasureHuntV2/Tab"), Words("Rewards/Opened/What"));
        Assert.Contains(plate.Find("Rewards").Children, cell => cell.Find("Amount")?.Get<Text>()?.Content == "1,500");

        string Words(string place) => plate.Find(place).Get<Text>().Content;
    }

    /// <summary>Whoever flies on from a result without a look at home: fuel was sold to him while a full tank waited there.</summary>
    [Fact]
    public void ANewLevelFillsTheTankOfWhoFliesOn()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.playerData.level) = (4, StepByStepTutorialStageV2.None, 5);
        Save.playerData.AddExp(GameInformation.instance.GetExpForLevel(5));
        UtilitiesForGamePlayManager.KeepLevelUpRewards(Save.playerData.LevelRewardsSince(5));
        Save.playerData.staminaInfo.stamina = 0;
        Assert.True(BattleStart.PayStory(3));
        int price = Save.storyModeData.MapInfoAt(3).staminaCost;
        Assert.Equal(Save.playerData.maxStamina - price, Save.playerData.staminaInfo.stamina);
        // The next empty one is a matter of its own.
        hand.Wait(2);
        Save.playerData.staminaInfo.stamina = 1;
        Assert.False(BattleStart.PayStory(3));
        PopupManager.Instance.UnActiveAllPopups();
        // The level is still told, and has filled the tank once; the battle that never began gives its price back.
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(5);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<LevelUpPanelController>());
        Assert.InRange(Save.playerData.staminaInfo.stamina, 1, 1 + price);
    }

    /// <summary>The change of the scene would sweep its popup away unseen.</summary>
    [Fact]
    public void ALevelIsNotCelebratedOnTheWayIntoABattle()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (4, StepByStepTutorialStageV2.None);
        hand.Until(() => MainMenuScreenController.Current.completedStartIe, 10, () => PopupManager.Instance.CloseAll());
        hand.Wait(1);
        Save.tmpLevelUpRewards = [new StackableItemData(ItemInfo.ItemID.diamond, 5)];
        MainMenuScreenController.Current.CelebrateLevel();
        hand.Wait(0.4f);
        BattleStart.Story(3);
        Assert.True(hand.Until(() => Scenes.Current == Constant.SCENENAME_GamePlay, 10));
        Assert.NotEmpty(Save.tmpLevelUpRewards);
    }

    /// <summary>Who has taken another game out of the cloud, for instance.</summary>
    [Fact]
    public void AnotherPlayerSeesHisOwnLevel()
    {
        (Save.playerData.Level, Save.playerData.exp) = (2, 1);
        string other = DataManager.GenerateDataJsonString();
        (Save.playerData.Level, Save.playerData.exp) = (9, 0);
        MainMenuScreenController.instance.UpdateCashValue();
        Assert.Equal("Level 9", Level());
        DataManager.Instance = DataManager.Load(other);
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        world.RunUntil(() => SceneLoader.Instance.isLoading);
        world.RunUntil(() => !SceneLoader.Instance.isLoading);
        hand.Wait(0.5f);
        Assert.Equal("Level 2", Level());

        string Level() => world.Root.GetInChildren<LevelBarController>().Object.Find("Level").Get<Text>().Content;
    }

    /// <summary>A second start of the program hands its link on. Who is elsewhere is led there when he comes home.</summary>
    [Fact]
    public void ALinkThatComesWhileTheGameRunsIsFollowed()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (30, StepByStepTutorialStageV2.None);
        Save.dayCounts[DayCounts.GiftShown]++;
        hand.Wait(3);
        PopupManager.Instance.CloseAll();
        MainMenuScreenController.instance.GoToScreen(ScreenID.Mail);
        DeepLink.Follow("cindertide://battlepass");
        hand.Wait(1);
        Assert.Equal(ScreenTable.Of(ScreenID.Mail), MainMenuScreenController.instance.Place);
        MainMenuScreenController.instance.GoHome();
        hand.Wait(0.5f);
        Assert.Equal(ScreenTable.Of(ScreenID.BattlePass), MainMenuScreenController.instance.Place);
    }

    /// <summary>He comes home from where a battle has led him, and would be led there again as soon as he turns back.</summary>
    [Fact]
    public void ALinkThatComesBeforeThePlayerIsHomeLeadsHimOnce()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (30, StepByStepTutorialStageV2.None);
        Save.dayCounts[DayCounts.GiftShown]++;
        MainMenuScreenController.OpensWith = ScreenID.PombrelDetail;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        DeepLink.Follow("cindertide://battlepass");
        MainMenuScreenController.Current.GoHome();
        hand.Wait(1);
        Assert.Equal(ScreenTable.Of(ScreenID.BattlePass), MainMenuScreenController.Current.Place);
        MainMenuScreenController.Current.GoHome();
        hand.Wait(2);
        Assert.Null(MainMenuScreenController.Current.Place);
    }

    /// <summary>A word of an event leads to it while it is on, and nowhere else.</summary>
    [Theory]
    [InlineData("cindertide://xmas", 1, 61, true)]
    [InlineData("cindertide://xmas", 1, 0, false)]
    [InlineData("cindertide://xmas/battlepass", -1, 0, false)]
    [InlineData("cindertide://elsewhere", 1, 0, false)]
    public void ALinkLeadsToTheEvent(string link, int daysLeft, int maps, bool leads)
    {
        world.Get<DeepLink>().Text = link;
        Save.storyModeData.currentMap = maps;
        Save.SubmarineVolcanoData = new() { myType = IEventData.Type.DungeonEvent_SubmarineVolcano, timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(daysLeft) };
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1.5f);
        Assert.Equal((leads, !leads), (world.Root.GetInChildren<UISubmarineVolcano_Controller>() != null, world.Root.GetInChildren<HomePanelController>() != null));
    }

    [Fact]
    public void TheSettingsRemindOfACopyThatIsOld()
    {
        Save.playerData.level = GameInformation.instance.dataBackupUnlockLevel;
        Save.lastSaveTime = DateTimeHelper.Instance.GetTimeNow().AddDays(-2);
        // All tests share the settings, and some sign in.
        world.Get<SettingsStore>().Set(Constant.kLoginType, (int)LoginType.Guest);
        Assert.Equal(NoticeBadgeType.None, new SettingsNotices().Notice);
        world.Get<SettingsStore>().Set(Constant.kLoginType, (int)LoginType.GooglePlay);
        Assert.Equal(NoticeBadgeType.Red, new SettingsNotices().Notice);
        Save.lastSaveTime = DateTimeHelper.Instance.GetTimeNow();
        Assert.Equal(NoticeBadgeType.None, new SettingsNotices().Notice);
    }

    /// <summary>The prize of a week comes while the home screen stands open.</summary>
    [Fact]
    public void NewMailIsSeenAtOnce()
    {
        var entries = new List<HomeEntry>();
        MainMenuScreenController.instance.Object.GetAllInChildren(entries);
        var mark = entries.Find(entry => entry.Screen == ScreenID.Mail).Mark;
        Assert.False(HasBadge());
        Save.mailBoxData.CreateAndAddNewMail("Scout", MailDetail.MailType.Default, new WSRewardData(new StackableItemData(ItemInfo.ItemID.diamond, 50)), 3600);
        hand.Wait(0.1f);
        Assert.True(HasBadge());

        bool HasBadge() => MainMenuScreenController.instance.noticeBadgeManager.IsShowingBadgeForPanel(mark);
    }

    private SceneObject Find(string path)
    {
        string[] parts = path.Split('/', 2);
        var found = world.Root.FindDeep(parts[0], includeInactive: false);
        return parts.Length > 1 ? found.Find(parts[1]) : found;
    }

    [Fact]
    public void EachScreenHasItsMusicAndHomeOneForTheNight()
    {
        int hour = 12;
        world.Clock.Device = () => new(2026, 3, 10, hour, 0, 0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        List<string> heard = [Music.Clip.AssetPath];
        // Two that follow each other can have the same.
        foreach (string screen in new[] { "hangar", "tower", "wreck", "mail", "league", "league/prizes" })
            Listen(() => MainMenuScreenController.instance.Open<PanelController>($"screens/{screen}"));
        Listen(MainMenuScreenController.instance.GoBack);
        hour = 23;
        Listen(MainMenuScreenController.instance.GoHome);
        Assert.Equal(["home", "hangar", "dungeon", "dungeon", "home", "league", "league", "league", "home-night"], heard.Select(path => path["music/".Length..]));

        // Back before the next one has covered the former.
        MainMenuScreenController.instance.Open<PanelController>("screens/hangar");
        hand.Wait(0.5f);
        MainMenuScreenController.instance.Open<PanelController>("screens/shop");
        world.Frames(2);
        Listen(MainMenuScreenController.instance.GoBack);
        Assert.Equal("music/hangar", heard[^1]);

        void Listen(Action go)
        {
            go();
            hand.Wait(0.5f);
            heard.Add(Music.Clip.AssetPath);
        }
    }

    private void Click(string name) => hand.Click(Find(name));
}
