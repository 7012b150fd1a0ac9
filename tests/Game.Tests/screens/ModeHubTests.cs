/*
 * Plays through the menu's battle modes, the card before a stage and trial flights, and checks
 * what is offered, what is paid and what remains in the save. A test usually prepares the save,
 * the clock or the remote settings first and only then loads a scene or opens a screen, so that
 * these are built from the prepared state. From there Hand clicks and presses keys, and RunUntil
 * bridges changes whose length is not fixed, such as the way back from a battle. Save, popups and
 * scene loader are reached through static instances, while the World belongs to the single test
 * and ends in Dispose.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The hub of modes and the card of a stage, with mouse and keys on the real screens.</summary>
public sealed class ModeHubTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public ModeHubTests()
    {
        hand = new(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
    }

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// Serves in two ways: as proof that a press on the start button was accepted, and, negated
    /// beside the scene's name, as proof that the return to the menu is finished.
    /// </summary>
    private static bool IsStarting => SceneLoader.Instance.isLoading;

    /// <summary>
    /// Reads the dialog that is open at this moment, so a countdown in it can be followed by asking
    /// again. Use it only while a dialog is up.
    /// </summary>
    private static string Question => PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.FindDeep("Message").GetInChildren<Text>().Content;

    public void Dispose() => world.Dispose();

    /// <summary>Maps won, and the modes that are open then.</summary>
    [Theory]
    [InlineData(0, "StoryMode")]
    [InlineData(13, "StoryMode Endless")]
    [InlineData(26, "StoryMode Endless TowerOfTrials ShipDungeon")]
    public void ModesOpenWithTheStory(int maps, string open)
    {
        // Has to come before the hub opens, whose cards are then checked against this number.
        Save.storyModeData.currentMap = maps;
        OpenHub();
        var cards = new List<BattleButtonController>();
        world.Root.GetAllInChildren(cards, includeInactive: false);
        // Events have no card while they do not run.
        Assert.Equal("StoryMode Endless TowerOfTrials ShipDungeon", string.Join(" ", cards.Select(card => card.Mode)));
        // Compares the order as well as the choice. Locked modes keep their cards: with 13 maps
        // three cards are shown, but two are unlocked.
        Assert.Equal(open, string.Join(" ", cards.Where(card => card.Battle.IsUnlocked).Select(card => card.Mode)));
        // The click is tried only with no map won. Then cards[1] is Endless, which is still
        // locked, and pressing it must open no popup.
        if (maps > 0)
            return;
        hand.Click(cards[1].Object);
        hand.Wait(0.5f);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>It said that it opens "After 0-0".</summary>
    [Fact]
    public void WhatOperatorsHaveClosedIsNotThere()
    {
        // Set before the menu is loaded again, since the constructor's menu was built without it.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kUnlockFeatureData, """[{"featureTypeString": "Patrol", "stage": 1000000}, {"featureTypeString": "Dungeon", "stage": 1000000}]""");
        Save.storyModeData.currentMap = 13;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        // Patrol would have no card in the hub anyway, so its absence is checked through the
        // menu's screens. The closed Dungeon feature is checked below: ShipDungeon loses its card
        // altogether instead of staying there locked, while the tower keeps its own.
        Assert.False(MainMenuScreenController.HasScreen(ScreenID.ShipPatrol));
        OpenHub();
        var cards = new List<BattleButtonController>();
        world.Root.GetAllInChildren(cards, includeInactive: false);
        Assert.Equal("StoryMode Endless TowerOfTrials", string.Join(" ", cards.Select(card => card.Mode)));
    }

    /// <summary>Each card counts along while the player looks at it.</summary>
    [Fact]
    public void ATicketThatComesBackIsSeenAtOnce()
    {
        Scenes.LoadNow("gallery/flights");
        hand.Wait(1);
        var flight = Save.EventRecords.OfType<FlightEventData>().First(static run => run.isStillActive);
        var cards = new List<BattleButtonController>();
        world.Root.GetAllInChildren(cards);
        // Cards without tickets have no count to watch, so the first one whose offer has tickets
        // is taken.
        var card = cards.Find(static card => card.Battle.Offer?.Tickets != null);
        (flight.currentKey, flight.timeToRegainKey) = (1, DateTimeHelper.Instance.GetTimeNow().AddSeconds(0.3));
        // Draws the card with the one ticket just set. Show is not called again, so the change to
        // "2/3" after 0.3 seconds has to come from the card itself.
        card.Show(0);
        Assert.Contains("1/3", Numbers());
        world.RunUntil(() => Numbers().Contains("2/3"));

        string Numbers()
        {
            // Joins the texts of the whole card, so the check does not depend on which of them
            // holds the count.
            var texts = new List<Text>();
            card.Object.GetAllInChildren(texts);
            return string.Join(' ', texts.Select(static text => text.Content));
        }
    }

    /// <summary>The question counts along, and goes by itself: nobody pays for what is there.</summary>
    [Fact]
    public void WhoIsOutOfTicketsSeesTheNextOneCome()
    {
        Scenes.LoadNow("gallery/flights");
        hand.Wait(1);
        var flight = Save.EventRecords.OfType<FlightEventData>().First(static run => run.isStillActive);
        (flight.currentKey, flight.timeToRegainKey) = (0, DateTimeHelper.Instance.GetTimeNow().AddSeconds(2.5));
        // Without a ticket Pay returns false and leaves a question open, which the following lines
        // read.
        Assert.False(BattleMode.Of(GamePlayMode.TourDeSky).Pay());
        // Parts of a second are dropped: of the 2.5 seconds set above, "0:02" is shown.
        Assert.Equal(FBUtils.SafeStringFormat(Terms.Get("Events/OneMoreIn"), "0:02"), Question);
        world.RunUntil(() => Question.Contains("0:01", StringComparison.Ordinal));
        // Nothing is pressed here. The question must close when the ticket arrives, and the next
        // Pay then succeeds with that ticket.
        world.RunUntil(static () => !PopupManager.Instance.HasActivePopup);
        Assert.True(BattleMode.Of(GamePlayMode.TourDeSky).Pay());
    }

    /// <summary>Gold means the way back as long as something stays behind.</summary>
    [Theory]
    [InlineData(11, true)]
    [InlineData(12, false)]
    public void StartingTheTowerOverNamesWhatItTakesAndWhatStaysBehind(int won, bool isSomethingLeft)
    {
        Scenes.LoadNow("gallery/tower");
        hand.Wait(2);
        var tower = Save.dungeonTowerOfTrialsData;
        // The tower has twelve floors to win here: 11 leave one behind, which the question must
        // count, and 12 leave none.
        tower.currentMap = won;
        hand.Click(world.Root.FindDeep("Reset", includeInactive: false));
        hand.Wait(1);
        Assert.Contains(Markup.Price(tower.OtherTower), Question);
        Assert.Equal(isSomethingLeft, Question.Contains(FBUtils.SafeStringFormat(Terms.Get("Events/StaysBehind"), FBUtils.Counted("Dungeons/Floors", 1)), StringComparison.Ordinal));
        // Enter takes the golden button, and which one that is depends on the case. With 11 won it
        // is the way back, and currentMap stays 11; with 12 it starts the tower over, and
        // currentMap falls to 0.
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.Equal(isSomethingLeft ? won : 0, tower.currentMap);
    }

    /// <summary>While the Deep Forge runs it lies below the edge.</summary>
    [Fact]
    public void TheFestivalLeadsToTheFlightItself()
    {
        Scenes.LoadNow("gallery/flights");
        // The clock moves before StartSeasons, so that the seasons are started for the new date.
        MovedClock.GoTo(new(2026, 3, 19, 15, 0, 0));
        ApplicationManager.StartSeasons();
        hand.Wait(1);
        // Leaves the screen that the gallery opened, so that the festival has to find the way to
        // the flight by itself.
        MainMenuScreenController.instance.GoBack();
        hand.Wait(1);
        EventListRowController.Open(Save.EventOf(IEventData.Type.DungeonEvent_02));
        hand.Wait(1);
        hand.Click(world.Root.FindDeep("Land", includeInactive: false));
        hand.Wait(0.6f);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>());
    }

    /// <summary>Its price says so before the press, until there are tickets again.</summary>
    [Fact]
    public void NoGoldLeadsToAFlightWithoutATicket()
    {
        Scenes.LoadNow("gallery/flights");
        hand.Wait(1);
        // The next line takes the tickets away and puts the return of the next one at
        // DateTime.MaxValue. None can come back during the test, so only a purchase can fill them.
        var flight = Save.EventRecords.OfType<FlightEventData>().First(static run => run.isStillActive);
        (flight.currentKey, flight.timeToRegainKey) = (0, DateTime.MaxValue);
        Save.playerData.Diamond = 1000;
        hand.Click(world.Root.FindDeep("Sky tour", includeInactive: false));
        hand.Wait(0.6f);
        var start = PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>().Object.FindDeep("Battle").Get<Button>();
        Assert.Equal(("secondary", true), (start.Role, start.Caption.Contains(Markup.Price("ticket", 1, 0), StringComparison.Ordinal)));
        // The click brings up an offer instead of a battle, and Enter accepts it. Afterwards the
        // tickets are at their maximum, and the same button, on the card that is still open, has
        // turned from "secondary" to "primary".
        hand.Click(start.Object);
        hand.Wait(1);
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        Assert.Equal((flight.maxCurrentKey, "primary"), (flight.currentKey, start.Role));
    }

    /// <summary>Nothing from there flies along.</summary>
    [Fact]
    public void TheTourOfTheSkySendsNobodyToTheHangar()
    {
        Scenes.LoadNow("gallery/flights");
        hand.Wait(1);
        hand.Click(world.Root.FindDeep("Sky tour", includeInactive: false));
        hand.Wait(0.6f);
        Assert.False(PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>().Object.FindDeep("Hangar").Active);
    }

    [Fact]
    public void WhoFliesFromTheTowerComesBackThere()
    {
        // Enough for the tower, which is still locked with 13 maps won.
        Save.storyModeData.currentMap = 21;
        OpenHub();
        hand.Click(world.Root.FindDeep("Tower", includeInactive: false));
        hand.Wait(1.5f);
        // The keys alone: into the open floor, then into the battle.
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        hand.Press(Key.Enter);
        var battle = world.WaitForBattle();
        // Stands in for the player's first touch, and comes before the battle is ended as won.
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.SetUpEndGame(isWin: true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // The next floor is heard once.
        int heard = 0;
        // Subscribed before the way home, because the sound may come as soon as the tower is shown
        // again.
        world.Get<AudioMixer>().Played += (clip, _) => heard += clip.AssetName == "tower-floor" ? 1 : 0;
        battle.panelResult.GoHome();
        // The scene's name alone is not enough: the loader must also have finished before the menu
        // is examined.
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_MainMenu && !IsStarting);
        hand.Wait(0.5f);
        Assert.NotNull(world.Root.GetInChildren<UITowerOfTrials_Controller>());
        Assert.Equal(1, Save.dungeonTowerOfTrialsData.currentMap);
        // Leaves the tower and enters it again twice. The win has been announced by then, so the
        // count of sounds must stay at 1.
        for (int look = 0; look < 2; look++)
        {
            MainMenuScreenController.instance.GoBack();
            hand.Wait(1);
            MainMenuScreenController.instance.GoToScreen(ScreenID.Dungeon);
            hand.Wait(1);
        }
        Assert.Equal(1, heard);
        // Asked for here because Dispose in this class ends the world without looking at the log.
        Assert.Empty(world.Log.Errors);
    }

    /// <param name="frames">Since the screen was asked for: it may still be opening.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(90)]
    public void AScreenHearsTheNewDay(int frames)
    {
        Save.storyModeData.currentMap = 40;
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        var dives = ShipDungeonV2Storage.Instance.Data;
        // Today's refresh is done first, so that it cannot come later and undo the zero attempts
        // set on the next line.
        dives.CheckForRefreshDungeonOnNewDay();
        dives.TodayAttempt = 0;
        MainMenuScreenController.instance.GoToScreen(ScreenID.Wreck);
        // After one frame the screen may still be opening, after 90 it has had time to settle; the
        // new day must reach it in both cases.
        world.Frames(frames);
        Assert.Contains(Terms.Get("ShipDungeonV2/Practise"), ButtonToDive());
        // Two steps make the new day: the clock moves on, and the server date is set to match.
        // With attempts available again, the caption changes from practising to diving.
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().AddDays(1));
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        hand.Wait(0.5f);
        Assert.Contains(Terms.Get("ShipDungeonV2/Dive"), ButtonToDive());

        string ButtonToDive() => world.Root.GetInChildren<WreckScreen>().Object.FindDeep("Dive").Get<Button>().Caption;
    }

    [Fact]
    public void AfterADiveTheOtherWrecksAreOneStepBack()
    {
        Save.storyModeData.currentMap = 40;
        // Read when the menu loads, so it is set before LoadNow.
        MainMenuScreenController.OpensWith = ScreenID.Wreck;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        var menu = MainMenuScreenController.Current;
        Assert.Equal("screens/wreck", menu.Place?.Template);
        // The test never opened the list of wrecks, yet the first Escape must lead there. The
        // second one leads home, where Place is null.
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal("screens/ship-dungeon", menu.Place?.Template);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Null(menu.Place);
    }

    [Fact]
    public void AShipOnTrialCostsNothingAndLeavesNothing()
    {
        var own = Save.mountData.currentMountDetail;
        // Gives the player a drone of his own in the left slot. Without it, the check that no
        // drone flies along would prove nothing.
        Save.petData.SetPetOnLeftSlot(Save.petData.AddNewPet(IPetInfo.PetType.Pet_03, 1));
        // Taken before the trial starts, so that a cost charged at the start would show up as well
        // as one charged at the end.
        var (fuel, gold, diamonds, map) = (Save.playerData.staminaInfo.stamina, Save.playerData.gold, Save.playerData.diamond, Save.storyModeData.currentMap);
        Assert.True(ShipDemoController.Instance.PlayLevel(GameSetting.DemoShipLevel, IMountInfo.MountType.Pombrel_06));
        var battle = world.WaitForBattle();
        Assert.Equal(IMountInfo.MountType.Pombrel_06, battle.Mount.mountDetail.mountType);
        // Nobody else is lent with it.
        Assert.Empty(battle.playerManager.petControllers);
        // The next line puts 100 gold and 5 diamonds into the battle's collection. Winning must
        // not carry them over: the four values at the end equal those from before the flight.
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        (battle.collectionInfo.gold, battle.collectionInfo.diamond) = (100, 5);
        battle.SetUpEndGame(isWin: true);
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_MainMenu && !IsStarting);
        hand.Wait(0.5f);
        Assert.Equal((fuel, gold, diamonds, map), (Save.playerData.staminaInfo.stamina, Save.playerData.gold, Save.playerData.diamond, Save.storyModeData.currentMap));
        Assert.Equal((own, false), (Save.mountData.currentMountDetail, GameSetting.IsDemoShip));
        // The hangar shows what was tried.
        Assert.Equal(IMountInfo.MountType.Pombrel_06, world.Root.GetInChildren<UIMountDetail_Controller>().mountDetail.mountType);
    }

    /// <summary>A trial counts for nothing, but the world goes on: the day counts for the row of days, and the First Week pays at its end.</summary>
    [Fact]
    public void MidnightComesToTrialsAsToEverybody()
    {
        DateTimeHelper.Instance.StartCountdowns();
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        var week = Save.metaEvent_NewbieQuest = new();
        week.Init();
        Save.stepByStepTutorialStageV2 = StepByStepTutorialStageV2.END;
        // Moves the start back by the full length of the event and forward by one hour, which
        // leaves one hour to go. The jump of a day made during the flight therefore passes both a
        // midnight and the end of the event.
        week.startEventTime = week.startEventTime.AddDays(-MetaEvent_NewbieQuest.totalDayEvent).AddHours(1);
        var mission = week.daySaveData[0].missionDetail[0];
        // Finishes a mission without claiming it, so that there is something to pay when the event
        // ends; the tokens counted at the end come from this.
        mission.currentValue = mission.GetRealTargetValue();
        var row = Save.achievementData.achievements.Find(achievement => achievement.IsOfType(AchievementValueType.LoginContinuous));
        int days = row.currentValue;
        Assert.True(ShipDemoController.Instance.PlayLevel(GameSetting.DemoShipLevel, IMountInfo.MountType.Pombrel_06));
        world.WaitForBattle();
        // Moved while the battle is running, since the trial itself must not hold up the new day.
        MovedClock.GoTo(DateTimeHelper.Instance.ClockNow.AddDays(1));
        hand.Wait(1);
        hand.Press(Key.Escape);
        world.RunUntil(() => Scenes.Current == Constant.SCENENAME_MainMenu && !IsStarting);
        hand.Wait(0.5f);
        // One midnight has passed, so the row of days grows by exactly one.
        Assert.Equal(days + 1, row.currentValue);
        Assert.True(Purse.Of(ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST) > 0);
    }

    [Fact]
    public void AShipOfAnEventFliesWithItsFavouritesAtTheirBest()
    {
        ShipDemoController.Instance.Offer(IMountInfo.MountType.Pombrel_22, ScreenID.Modes);
        hand.Wait(0.5f);
        hand.Click(world.Root.FindDeep("Submit", includeInactive: false));
        world.WaitForBattle();
        // During the trial the lent drones stand in the save's own slots, so they are read from
        // there. Both slots must be filled.
        foreach (var drone in new[] { Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail })
            Assert.Equal((PetData.levelEvolutionMax, PetData.levelMax), (drone.levelEvolution, drone.level));
    }

    /// <summary>The program ends in the middle of it: what was lent is gone, and nothing else.</summary>
    [Fact]
    public void ATrialFlightThatIsCutOffLeavesThePlayerWhatIsHis()
    {
        // The ship is remembered by its type and the drone later by its id, values that can still
        // be compared after the restart, whichever objects hold the save then.
        var own = Save.mountData.currentMountDetail.mountType;
        var drone = Save.petData.AddNewPet(IPetInfo.PetType.Pet_03, 1);
        Save.petData.SetPetOnLeftSlot(drone);
        int fuel = Save.playerData.staminaInfo.stamina;
        Assert.True(ShipDemoController.Instance.PlayLevel(GameSetting.DemoShipLevel, IMountInfo.MountType.Pombrel_06, IPetInfo.PetType.Pet_05, 5));
        world.WaitForBattle();
        // With the first touch and the 60 frames after it the flight is really under way when the
        // program ends, unlike in the next test.
        GamePlayManager.instance.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
        // As one that was won.
        Assert.Equal(5, Save.petData.currentPetOnLeftDetail.passiveSkills.Count);
        Restart.Now();
        // The right slot must be empty again, because the player had only filled the left one. The
        // fuel is the same as before the trial.
        Assert.Equal((own, drone.id, null, fuel), (Save.mountData.currentMountDetail.mountType, Save.petData.currentPetOnLeftDetail?.id, Save.petData.currentPetOnRightDetail?.id, Save.playerData.staminaInfo.stamina));
        Assert.False(Save.mountData.GetMountDetail(IMountInfo.MountType.Pombrel_06).hasSummoned);
        Assert.DoesNotContain(Save.petData.listPetDetail, pet => pet.petType == IPetInfo.PetType.Pet_05);
    }

    /// <summary>The program ends before the ship on trial has taken off.</summary>
    [Fact]
    public void ATrialFlightThatNeverBeganMovesNobodyOnTheMap()
    {
        Save.storyModeData.currentMap = 41;
        // Makes the last stage agree with the current one, so the map has a settled place to
        // return to, and a move made by the trial would be noticed.
        Save.storyModeData.lastCurrentStage = Save.storyModeData.currentStage;
        Assert.True(ShipDemoController.Instance.PlayLevel(GameSetting.DemoShipLevel, IMountInfo.MountType.Pombrel_06));
        Restart.Now();
        // Static state, cleared by hand so that the menu loads with no trial marked as running.
        GameSetting.IsDemoShip = false;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        Assert.Equal(41, UIStoryMode_WorldMap_Controller.WhereToLook(Save.storyModeData).Map);
    }

    /// <summary>Drones and gear come from battles: who has no room for more flies on, and loses nothing of it.</summary>
    [Fact]
    public void FullStoresKeepNobodyFromFlying()
    {
        while (Save.petData.totalPetSlotsEmpty > 0)
            Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_03, 1, 1);
        while (Save.inventoryData.totalEquipmentSlotsEmpty > 0)
            Save.inventoryData.equipments.Add(new(ItemInfo.ItemID.Equipment_Weapon_03, Rarity.Common));
        // One weapon more than fits. That it turns up in the mail proves that the store is full
        // and that the piece is not lost.
        ClaimRewardHelper.Instance.StartClaimReward([new(new StackableItemData(ItemInfo.ItemID.Equipment_Weapon_04, 1))], false, null, null);
        Assert.Single(Save.mailBoxData.listMails, mail => mail.reward.equipment != null);
        PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(0)).ButtonStartOnClick();
        hand.Wait(0.5f);
        Assert.True(IsStarting);
    }

    [Theory]
    [InlineData("fuel")]
    [InlineData("ship")]
    public void WhatIsMissingIsToldAndNothingIsPaid(string missing)
    {
        var map = Save.storyModeData.MapInfoAt(0);
        switch (missing)
        {
            case "fuel":
                // Leaves one less than the stage costs, counted from a full tank: with a maximum
                // of 30 and a cost of 5, it would use up 26 and leave 4.
                Save.playerData.ConsumeStamina(Save.playerData.maxStamina - map.staminaCost + 1);
                break;
            case "ship":
                map.ShipRequired = IMountInfo.MountType.Pombrel_06;
                break;
        }
        // Read after the switch, because the "fuel" case spends some itself.
        int fuel = Save.playerData.staminaInfo.stamina;
        PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(0)).ButtonStartOnClick();
        hand.Wait(0.5f);
        Assert.Equal((false, fuel), (IsStarting, Save.playerData.staminaInfo.stamina));
        Assert.True(PressBackKeyController.instance.HasCallback("UIPanelStoryMapDetail_ButtonCloseClick"));
        // Closes what told the player of the lack, not the card beneath it: the card's own
        // callback for the back key is still registered afterwards.
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.True(PressBackKeyController.instance.HasCallback("UIPanelStoryMapDetail_ButtonCloseClick"));
    }

    /// <summary>Before a stage that wants a higher level, gold leads to the hangar only when the hangar's own gold can be pressed.</summary>
    [Theory]
    [InlineData(1, 0, false)]
    [InlineData(1, 100_000, true)]
    [InlineData(10, 100_000, true)]
    public void ACardSendsNobodyToTheHangarInVain(int level, int gold, bool leadsToHangar)
    {
        var ship = Save.mountData.currentMountDetail;
        (ship.level, Save.playerData.Gold, Save.playerData.genericShipPart) = (level, gold, 1000);
        // Holds in all three cases thanks to the 1000 parts, so material is not what decides
        // between them. With no gold, the hangar must not be recommended even so.
        Assert.True(ship.CanFeedToEvolve());
        var card = PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(40)).Object;
        hand.Wait(0.5f);
        // Just one of the two buttons is the main one: the hangar when it can help, otherwise the
        // battle.
        Assert.Equal((leadsToHangar, !leadsToHangar), (card.FindDeep("Hangar").Get<Button>().IsMain, card.FindDeep("Battle").Get<Button>().IsMain));
        // The hangar is visited in any case, to see whether it keeps the promise: a golden button
        // that can be pressed must be there exactly when the card pointed to it.
        hand.Click(card.FindDeep("Hangar"));
        hand.Wait(1);
        var offers = new List<Button>();
        world.Root.GetInChildren<ShipGrowthView>().Object.GetAllInChildren(offers, includeInactive: false);
        Assert.Equal(leadsToHangar, offers.Exists(offer => offer is { IsMain: true, IsUsable: true, Role: "primary" }));
    }

    /// <summary>A ship that is lent has friends of its own, and the player's drones may be none of them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheCardTiesDronesToTheShipThatFliesThere(bool areFriendsOfLoan)
    {
        // Picks the first map whose trial ship can be lent, so the ship that flies there differs
        // from the player's own.
        int map = Enumerable.Range(0, StoryModeData.TotalMaps).First(map => Save.mountData.CanLend(Save.storyModeData.KnownMap(map).ShipTrialType));
        var ship = areFriendsOfLoan ? Save.storyModeData.KnownMap(map).ShipTrialType : Save.mountData.currentMountType;
        // Adds the favourites of the chosen ship to the player's drones. The next line needs at
        // least two of them, one for each slot.
        var friends = GameInformation.instance.bonusCollectionDataSO.FavouritesOf(ship).ConvertAll(drone => Save.petData.AddNewPetCheckNull(drone.petType, drone.levelEvolution, 1));
        (Save.petData.currentPetOnLeftDetail, Save.petData.currentPetOnRightDetail) = (friends[0], friends[1]);
        var card = PopupManager.Instance.Open<UIPanelStoryMapDetail>("popups/stage", popup => popup.Init(map)).Object;
        // The trail shows only for favourites of the lent ship. Those of the player's current ship
        // do not count, although that is the one he has selected.
        Assert.Equal(areFriendsOfLoan, card.FindDeep("Trail").Active);
    }

    private void OpenHub()
    {
        MainMenuScreenController.instance.Open<BattleController>("screens/modes");
        hand.Wait(1);
    }
}
