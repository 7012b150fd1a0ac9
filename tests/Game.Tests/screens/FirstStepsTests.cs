/*
 * Plays the tutorial lessons from the main menu and checks where each begins, what it pays and how
 * it ends. A test writes the map and the lesson's stage into the save and then loads the scene, in
 * that order, because the menu picks its lesson from the save. Follow lets a Newcomer press what
 * the lesson points at, frame by frame, until a condition holds. Tests about waiting or leaving
 * run bare frames or use Hand instead, so that nobody presses on in the meantime.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Lessons of the first evening, for somebody who presses what has a ring round it.</summary>
public sealed class FirstStepsTests : IDisposable
{
    /// <summary>
    /// Counted in frames, and for one call of Follow: a test that calls it three times may take
    /// three times as long.
    /// </summary>
    private const int LongestLesson = 40 * Clock.FramesPerSecond;

    private readonly World world = new(seed: 1);
    private readonly Newcomer newcomer;

    /// <summary>
    /// Starts from a default save with a name, 1000 gold, the first steps done and the gift counted
    /// as shown, so that the stage a test sets decides which lesson comes. It must run before any
    /// scene is loaded, since the reset would take away what a scene had read.
    /// </summary>
    public FirstStepsTests()
    {
        newcomer = new(world);
        DataManager.ResetToDefault();
        (Save.playerData.name, Save.playerData.Gold, Save.firstSteps) = ("Maro", 1000, FirstSteps.Done);
        Save.dayCounts[DayCounts.GiftShown]++;
    }

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// Because of this check a test here also fails when an error was logged, even if all its own
    /// assertions hold.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Whoever leaves in the middle gets the lesson again.</summary>
    [Theory]
    [InlineData(0, StepByStepTutorialStageV2.GoToBattle1, StepByStepTutorialStageV2.PlayStage1_1)]
    [InlineData(1, StepByStepTutorialStageV2.FeedPombrel2, StepByStepTutorialStageV2.PlayStage1_2)]
    [InlineData(2, StepByStepTutorialStageV2.EquipPet3, StepByStepTutorialStageV2.StarterMission)]
    [InlineData(3, StepByStepTutorialStageV2.StarterMission, StepByStepTutorialStageV2.END)]
    [InlineData(11, StepByStepTutorialStageV2.END, StepByStepTutorialStageV2.None)]
    public void EachLessonIsLearntByPressingWhatIsMeant(int map, StepByStepTutorialStageV2 stage, StepByStepTutorialStageV2 next)
    {
        // The lesson about pets needs one to put on. It is added in each case, so only the lesson
        // itself can account for the pet on the left below.
        Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_06, 1, 1);
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (map, stage);
        int level = Save.mountData.currentMountDetail.level;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => StepByStepTutorialController.isPlaying);
        Assert.Equal(stage, Save.stepByStepTutorialStageV2);
        // Loading the menu again while the lesson plays is the leaving in the middle. The stage
        // must not have moved on by then, or the second visit would begin with the wrong lesson.
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => Save.stepByStepTutorialStageV2 == next);
        // The stage moves on before the lesson is over, so its end is waited for separately; only
        // then must the back key work again.
        Follow(() => !StepByStepTutorialController.isPlaying);
        Assert.True(PressBackKeyController.instance.enableCheckBackKey);
        if (stage == StepByStepTutorialStageV2.END)
        {
            Assert.NotNull(world.Root.GetInChildren<SeasonRewardsPage>());
            Assert.False(Save.playerData.seasonPassData.reset, "the next visit tells of seasons that went by before");
        }
        // Feeding is the one lesson here that raises the ship, by two levels, from 1 to 3 on a new
        // save. The others must leave it alone.
        Assert.Equal(stage == StepByStepTutorialStageV2.FeedPombrel2 ? level + 2 : level, Save.mountData.currentMountDetail.level);
        Assert.Equal(map >= 2 && stage == StepByStepTutorialStageV2.EquipPet3, Save.petData.currentPetOnLeftDetail != null);
    }

    /// <summary>The lesson of the first week ends at its page where no egg waits. In a window that is filled over some frames.</summary>
    [Theory]
    [InlineData(true, false, ScreenID.TimeBox)]
    [InlineData(true, true, ScreenID.TimeBox)]
    [InlineData(false, false, ScreenID.FirstWeek)]
    public void NobodyIsLedToEmptyNests(bool hasEgg, bool hasWindow, ScreenID place)
    {
        world.Get<BackgroundWork>().HasWorkers = hasWindow;
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (3, StepByStepTutorialStageV2.StarterMission);
        // The lesson goes on to the nests only if an egg lies there; without it the test expects
        // to end at the page of the first week.
        if (hasEgg)
            Save.inventoryData.eggStoreData.AddEgg(ItemInfo.ItemID.goldEgg, Save.mountData.currentMountType);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => Save.stepByStepTutorialStageV2 == StepByStepTutorialStageV2.END);
        Follow(() => !StepByStepTutorialController.isPlaying);
        Assert.Equal(ScreenTable.Of(place), MainMenuScreenController.instance.Place);
    }

    /// <summary>The golden buttons lead past the harbour: what was missed is not taught any more, and what comes next is.</summary>
    [Theory]
    [InlineData(2, StepByStepTutorialStageV2.FeedPombrel2, StepByStepTutorialStageV2.EquipPet3)]
    [InlineData(8, StepByStepTutorialStageV2.GoToBattle1, StepByStepTutorialStageV2.StarterMission)]
    [InlineData(30, StepByStepTutorialStageV2.GoToBattle1, StepByStepTutorialStageV2.None)]
    public void WhoHasFlownOnGetsTheNextLesson(int map, StepByStepTutorialStageV2 stage, StepByStepTutorialStageV2 next)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (map, stage);
        // The stage in the save lags behind the map and has to catch up. On map 8 battles, feeding
        // and pets are passed over and StarterMission comes next; on map 30 nothing is left, which
        // is None.
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => Save.stepByStepTutorialStageV2 == next);
    }

    /// <summary>Escape ends a lesson, and the screen is free again at once. What would come with each visit is not offered once more.</summary>
    [Theory]
    [InlineData(1, StepByStepTutorialStageV2.FeedPombrel2, StepByStepTutorialStageV2.FeedPombrel2)]
    [InlineData(3, StepByStepTutorialStageV2.StarterMission, StepByStepTutorialStageV2.END)]
    [InlineData(11, StepByStepTutorialStageV2.END, StepByStepTutorialStageV2.None)]
    public void ALessonCanBeLeft(int map, StepByStepTutorialStageV2 stage, StepByStepTutorialStageV2 next)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (map, stage);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        var lessons = MainMenuScreenController.instance.stepByStepTutorialController;
        // Escape is pressed only once the "Leave" button can be seen, because a lesson does not
        // offer it from its first frame.
        Follow(() => lessons.Object.Find("Leave").ActiveInScene);
        // The key is held for one frame and released in the next, with EndFrame after each, so
        // that it counts as a single press. Step is not used, as the newcomer would go on with the
        // lesson.
        world.Get<Input>().Press(Key.Escape);
        world.Frame();
        world.Get<Input>().EndFrame();
        world.Get<Input>().Release(Key.Escape);
        world.Frame();
        world.Get<Input>().EndFrame();
        world.Frames(Clock.FramesPerSecond / 2);
        Assert.False(StepByStepTutorialController.isPlaying);
        Assert.False(lessons.IsShowingForcedTutorial);
        // Feeding stays open for the next visit, while the other two cases move on although
        // nothing was learnt.
        Assert.Equal(next, Save.stepByStepTutorialStageV2);
    }

    /// <summary>A battle has led to another place: the lesson waits until the player comes home from there.</summary>
    [Theory]
    [InlineData(1, StepByStepTutorialStageV2.FeedPombrel2)]
    [InlineData(3, StepByStepTutorialStageV2.StarterMission)]
    public void WhatTheResultHasPromisedComesBeforeALesson(int map, StepByStepTutorialStageV2 stage)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (map, stage);
        // This has to be set before the scene loads, since it decides which screen the menu opens
        // with.
        MainMenuScreenController.OpensWith = ScreenID.StoryMode;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        // Four seconds without any press: the lesson must hold back by itself, not because nobody
        // has gone on.
        for (int frame = 0; frame < 4 * Clock.FramesPerSecond; frame++)
            world.Frame();
        Assert.Equal((ScreenTable.Of(ScreenID.StoryMode), false), (MainMenuScreenController.instance.Place, StepByStepTutorialController.isPlaying));
        MainMenuScreenController.instance.GoBack();
        Follow(() => StepByStepTutorialController.isPlaying);
    }

    /// <summary>Whatever a lesson points at may be hidden by something else: the player can leave after a moment, and must not wait for it for ever.</summary>
    [Fact]
    public void ALessonEndsWhenWhatItPointsAtDoesNotCome()
    {
        Save.stepByStepTutorialStageV2 = StepByStepTutorialStageV2.GoToBattle1;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        // The button is hidden before the first frame, so the lesson never finds what it wants to
        // point at.
        MainMenuScreenController.instance.Object.GetInChildren<HomePanelController>()!.ButtonBattle.Active = false;
        for (int frame = 0; frame < 15 * Clock.FramesPerSecond; frame++)
        {
            world.Frame();
            // Three seconds in, the way out must be offered. Nobody takes it, so by the end of the
            // 15 seconds the lesson has to have ended by itself.
            if (frame == 3 * Clock.FramesPerSecond)
                Assert.True(MainMenuScreenController.instance.stepByStepTutorialController.Object.Find("Leave").ActiveInScene);
        }
        Assert.False(StepByStepTutorialController.isPlaying);
        Assert.False(MainMenuScreenController.instance.stepByStepTutorialController.IsShowingForcedTutorial);
    }

    /// <summary>The first mission that is done pays before the player's eyes.</summary>
    [Fact]
    public void TheFirstPrizeIsPointedAt()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (4, StepByStepTutorialStageV2.END);
        // The week is begun after map and stage are set, and before its missions are read, as
        // daySaveData is used right below.
        MetaEvent_NewbieQuest.GoOn();
        var missions = Save.metaEvent_NewbieQuest.daySaveData![0].missionDetail;
        missions[0].currentValue = missions[0].GetRealTargetValue();
        var sink = new Listener();
        world.Set<IAnalyticsSink>(sink);
        // One token short of the first milestone, so whatever the mission pays reaches it: with 20
        // required, 19 are given here. The lesson then has a milestone to claim besides the
        // mission.
        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.EVENT_TOKEN_NEWBIE_QUEST, Save.metaEvent_NewbieQuest.TotalMilestone![0].GetInfo()!.tokenRequire - 1, new("test", "null", "null", "null"));
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => missions.Exists(mission => mission.isClaimedReward));
        Follow(() => !StepByStepTutorialController.isPlaying);
        // The milestone must be told once. The listener was set before the scene loaded, so a
        // second report during the lesson would be seen too.
        Assert.Single(sink.Told, told => told.Name == "ScoreMileStone");
    }

    /// <summary>The key that leads home does not leave the lesson that begins there; the next one does, and nothing else.</summary>
    [Fact]
    public void EachPressOfEscapeMeansOneThing()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (4, StepByStepTutorialStageV2.END);
        MetaEvent_NewbieQuest.GoOn();
        var mission = Save.metaEvent_NewbieQuest.daySaveData![0].missionDetail[0];
        mission.currentValue = mission.GetRealTargetValue();
        MainMenuScreenController.OpensWith = ScreenID.StoryMode;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        var hand = new Hand(world);
        // Escape is pressed at least once, and no more after the press that leads home. That last
        // press is the one that could wrongly leave the lesson beginning there.
        do
        {
            hand.Wait(1);
            hand.Press(Key.Escape);
        }
        while (!PressBackKeyController.instance.IsOnHomeScreen());
        hand.Wait(1);
        Assert.True(StepByStepTutorialController.isPlaying);
        hand.Press(Key.Escape);
        hand.Wait(1);
        // The press ends the lesson and must not also open a popup, as a second meaning of the
        // same key would.
        Assert.Equal((false, false), (StepByStepTutorialController.isPlaying, PopupManager.Instance.HasActivePopup));
    }

    /// <summary>A piece for an empty slot is a step of its own, until it is worn.</summary>
    [Fact]
    public void TheFirstGearIsPointedAt()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (9, StepByStepTutorialStageV2.None);
        // Asked before and after the piece is added, so that the hint surely comes from this piece
        // and not from something the save had already.
        Assert.Null(Save.mountData.currentMountDetail.GearForEmptySlot);
        Save.inventoryData.equipments.Add(new(ItemInfo.ItemID.Equipment_Weapon_01, Rarity.Rare) { id = "1" });
        Assert.NotNull(Save.mountData.currentMountDetail.GearForEmptySlot);
        MainMenuScreenController.OpensWith = ScreenID.PombrelDetailEquipment;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => Save.mountData.currentMountDetail.WornEquipment.Any());
        Assert.Null(Save.mountData.currentMountDetail.GearForEmptySlot);
    }

    /// <summary>With what was earned in the mail. The time that is added on its last day is told.</summary>
    [Fact]
    public void TheFirstWeekClosesWhenItIsOver()
    {
        Scenes.LoadNow("gallery/first-week");
        Follow(() => MainMenuScreenController.instance.Object.GetInChildren<EventNewbieQuest_Popupmain>() is { isVisible: true });
        foreach (int days in new[] { 8, 2, 1 })
        {
            // With 8 the clock stands a week before the end, plus 59.5 minutes. With 2 it is 24
            // hours less 59.5 minutes before it, so 23 hours and half a minute are left and
            // "23:00" is shown. With 1 the end is 59.5 minutes past, and the page has to close.
            MovedClock.GoTo(Save.metaEvent_NewbieQuest.timeToInActive.AddDays(1 - days).AddMinutes(59.5));
            for (int frame = 0; frame < 3 * Clock.FramesPerSecond; frame++)
                world.Frame();
            // If the label is missing or inactive the comparison gives false, which is what the
            // first and the last round expect.
            Assert.Equal(days == 2, world.Root.FindDeep("Ended", includeInactive: false)?.Get<Text>().Content.Contains("23:00", StringComparison.Ordinal) == true);
            Assert.Equal(days > 1, MainMenuScreenController.instance.Place == ScreenTable.Of(ScreenID.FirstWeek));
        }
        Assert.Contains(Save.mailBoxData.listMails, mail => mail.kind == MailDetail.MailType.EventNewbie);
    }

    /// <summary>So it does at home: no mission of it stands above the squad any more.</summary>
    [Fact]
    public void TheFirstWeekEndsWhileHomeIsOpen()
    {
        Scenes.LoadNow("gallery/first-week");
        Follow(() => MainMenuScreenController.instance.Object.GetInChildren<EventNewbieQuest_Popupmain>() is { isVisible: true });
        MainMenuScreenController.instance.GoBack();
        // Home has to finish its own start before the clock moves, or the end would be met while
        // the screen is still being built.
        world.RunUntil(() => MainMenuScreenController.instance.completedStartIe);
        var end = Save.metaEvent_NewbieQuest.timeToInActive;
        // One hour before the end the week still runs, and one hour after it is over. The menu is
        // not loaded again in between, so home must notice the change while it is open.
        foreach (int hours in new[] { -1, 1 })
        {
            MovedClock.GoTo(end.AddHours(hours));
            for (int frame = 0; frame < 3 * Clock.FramesPerSecond; frame++)
                world.Frame();
        }
        Assert.Contains(Save.mailBoxData.listMails, mail => mail.kind == MailDetail.MailType.EventNewbie);
        Assert.Null(MainMenuScreenController.instance.Object.GetInChildren<HomeMission>());
    }

    /// <summary>A ship that never grew, and a card of a later stage: Pell pays for two levels, once. Another one may wait to be taken.</summary>
    [Theory]
    [InlineData(4, false)]
    [InlineData(5, true)]
    public void WhoForgetsTheShipIsRemindedOnce(int map, bool isOneWaiting)
    {
        (Save.storyModeData.currentMap, Save.storyModeData.lastCurrentStage, Save.stepByStepTutorialStageV2, Save.playerData.Gold) = (map, map / 5, StepByStepTutorialStageV2.None, 0);
        // Map 4 belongs to stage 0 and map 5 to stage 1, by the division by 5. Only in the second
        // case does a ship wait to be called, and the reminder has to come in both.
        Assert.Equal(isOneWaiting, Save.mountData.ShipToCall != null);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => MainMenuScreenController.instance.completedStartIe);
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        Follow(() => MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>() is { isVisible: true });
        int level = Save.mountData.currentMountDetail.level;
        MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>().OnClickButtonShowMap(map);
        Assert.True(StepByStepTutorialController.isPlaying);
        Follow(() => !StepByStepTutorialController.isPlaying);
        // The save had no gold, so the two levels can only be the gift.
        Assert.Equal(level + 2, Save.mountData.currentMountDetail.level);
        PopupManager.Instance.CloseAll();
        // Back at level 1 the ship looks forgotten again. The check is then called directly and
        // must stay quiet, which shows that the reminder is remembered and not just read from the
        // level.
        Save.mountData.currentMountDetail.level = 1;
        MainMenuScreenController.instance.stepByStepTutorialController.CheckToShowTutorialRemindUpgradeShip(map);
        Assert.False(StepByStepTutorialController.isPlaying);
    }

    /// <summary>The first "Go" to endless flights shows where they are; the next one leads there.</summary>
    [Fact]
    public void AMissionShowsTheWayToEndlessFlightsOnce()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.needShowEndlessModeTutorial) = (30, StepByStepTutorialStageV2.None, true);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => MainMenuScreenController.instance.completedStartIe);
        // The first call opens the page of modes with a lesson on it, and the newcomer's presses
        // lead on to the league. The second call below must not start a lesson.
        HomePanelController.GoToMissionType(MissionInfomation.MissionValueType.KillMonster);
        Assert.True(StepByStepTutorialController.isPlaying);
        Assert.Equal(ScreenTable.Of(ScreenID.Modes), MainMenuScreenController.instance.Place);
        Follow(() => !StepByStepTutorialController.isPlaying);
        Assert.Equal(ScreenTable.Of(ScreenID.LeaderboardLeague), MainMenuScreenController.instance.Place);
        // The flag is set again on purpose: if the second call starts no lesson, that cannot be
        // because the flag was used up.
        Save.needShowEndlessModeTutorial = true;
        MainMenuScreenController.instance.GoToScreen(ScreenID.Home);
        HomePanelController.GoToMissionType(MissionInfomation.MissionValueType.KillMonster);
        Assert.False(StepByStepTutorialController.isPlaying);
    }

    /// <summary>Where they are closed the lesson would wait, and take all touches meanwhile.</summary>
    [Fact]
    public void ClosedEndlessFlightsAreNotTaught()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.needShowEndlessModeTutorial) = (3, StepByStepTutorialStageV2.None, true);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => MainMenuScreenController.instance.completedStartIe);
        HomePanelController.GoToMissionType(MissionInfomation.MissionValueType.PlayEndless);
        // The second value must stay false as well, or the lesson would count as shown although
        // nobody has seen it.
        Assert.Equal((false, false), (StepByStepTutorialController.isPlaying, Save.didShowLeagueModeTutorialThroughStarter));
    }

    /// <summary>Such as a save that cannot be written. The lesson takes all presses, and nobody could confirm it.</summary>
    [Fact]
    public void WhatMustBeReadWaitsForTheEndOfALesson()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (0, StepByStepTutorialStageV2.GoToBattle1);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => StepByStepTutorialController.isPlaying);
        // Told while the lesson plays, the notice must be kept and not dropped: it is absent for
        // 60 frames and has to appear after Leave without being told again.
        PlayerNotices.Tell("The disk is full");
        world.Frames(60);
        Assert.Null(Notice());
        MainMenuScreenController.instance.stepByStepTutorialController.Leave();
        world.RunUntil(() => Notice() != null);

        // Looks for the popup anew at each call, since it comes into being only after the lesson.
        static PopupMessageController Notice() => PopupManager.Instance.Object.GetInChildren<PopupMessageController>();
    }

    /// <summary>What has been bought is seen for a moment. A golden button that takes no press would look broken.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NoButtonShinesThatALessonHolds(bool isLeft)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.playerData.Gold) = (1, StepByStepTutorialStageV2.FeedPombrel2, 5000);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        // Level 3 means both levels are paid for while the lesson still plays, which is the short
        // time in which the button is held. The frames after it let the button fade.
        Follow(() => Save.mountData.currentMountDetail.level == 3);
        world.Frames(5);
        var feed = MainMenuScreenController.instance.Object.GetInChildren<UIMountDetailStatusStatsController>().ButtonFeed.Get<Button>();
        // Dimmed and out of reach belong together: a button that is bright but takes no press is
        // what this test forbids.
        Assert.True(feed.Image.Fade < 0.5f && !Hand.Reaches(feed.Object));
        if (isLeft)
            MainMenuScreenController.instance.stepByStepTutorialController.Leave();
        else
            Follow(() => !StepByStepTutorialController.isPlaying);
        // Follow has already waited for the end in the other case; this is for Leave, after which
        // the lesson may still need some frames.
        world.RunUntil(() => !StepByStepTutorialController.isPlaying);
        MainMenuScreenController.instance.GoToScreen(ScreenID.PombrelDetail);
        world.Frames(60);
        Assert.Equal(1, feed.Image.Fade);
    }

    /// <summary>Whoever leaves after the first press has learnt it: it is not paid again.</summary>
    [Fact]
    public void TheFirstLevelsAreAGiftOnce()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2, Save.playerData.Gold) = (1, StepByStepTutorialStageV2.FeedPombrel2, 0);
        // On the first visit the newcomer presses until the level leaves 1, and the lesson is left
        // at once. On the second the level is 2 already, so the inner loop runs no step. With no
        // gold in the save, a gift paid twice would show as a level above 2.
        for (int visit = 0; visit < 2; visit++)
        {
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            for (int frame = 0; frame < 20 * Clock.FramesPerSecond && Save.mountData.currentMountDetail.level == 1; frame++)
                Step();
            MainMenuScreenController.instance.stepByStepTutorialController.Leave();
            Follow(() => !StepByStepTutorialController.isPlaying);
        }
        Assert.Equal((2, StepByStepTutorialStageV2.PlayStage1_2), (Save.mountData.currentMountDetail.level, Save.stepByStepTutorialStageV2));
    }

    /// <summary>He closed the game on his way between battles, and days have passed since then: the week waits until he hears of it.</summary>
    [Theory]
    [InlineData(1, StepByStepTutorialStageV2.StarterMission, 0)]
    [InlineData(40, StepByStepTutorialStageV2.StarterMission, 0)]
    [InlineData(1, StepByStepTutorialStageV2.END, 1)]
    [InlineData(40, StepByStepTutorialStageV2.END, null)]
    public void TheFirstWeekDoesNotPassBeforeItIsTold(int days, StepByStepTutorialStageV2 stage, int? day)
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (3, stage);
        MetaEvent_NewbieQuest.GoOn();
        // The clock moves after the week has begun and before the menu loads, as if the player had
        // been away. One hour more keeps it clear of the change of day.
        MovedClock.GoTo(Save.metaEvent_NewbieQuest.startEventTime.AddDays(days).AddHours(1));
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        world.Frames(2 * Clock.FramesPerSecond);
        Assert.Equal(day == 0, StepByStepTutorialController.isPlaying);
        // With the lesson still to come the week stands at day 0 even after 40 days. Once it was
        // told, one day later is day 1, and after 40 days it is no longer on home, which gives
        // null.
        Assert.Equal(day, Save.metaEvent_NewbieQuest.IsOnHome ? Save.metaEvent_NewbieQuest.GetCurrentDay() : null);
    }

    /// <summary>The week ends while its first prize is pointed at.</summary>
    [Fact]
    public void ALessonEndsWithWhatItPointsAt()
    {
        (Save.storyModeData.currentMap, Save.stepByStepTutorialStageV2) = (4, StepByStepTutorialStageV2.END);
        MetaEvent_NewbieQuest.GoOn();
        var mission = Save.metaEvent_NewbieQuest.daySaveData![0].missionDetail[0];
        mission.currentValue = mission.GetRealTargetValue();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        // Hiding the mission earlier would test a lesson that never found its target; here the
        // ring is already round it.
        world.RunUntil(() => MainMenuScreenController.instance.stepByStepTutorialController.Object.Find("Focus").ActiveInScene);
        MainMenuScreenController.instance.Object.GetInChildren<HomeMission>()!.Object.Active = false;
        // The newcomer keeps pressing in these three seconds, so the lesson has to end although
        // its target is gone and no press can complete it.
        for (int frame = 0; frame < 3 * Clock.FramesPerSecond; frame++)
            Step();
        Assert.False(StepByStepTutorialController.isPlaying);
    }

    /// <summary>A chapter greets whoever comes first: Escape in its talk ends the talk alone, and the lesson follows.</summary>
    [Fact]
    public void AChaptersTalkIsHeardBeforeALesson()
    {
        (Save.storyModeData.currentMap, Save.storyModeData.lastCurrentStage, Save.stepByStepTutorialStageV2) = (5, 1, StepByStepTutorialStageV2.None);
        var hand = new Hand(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Follow(() => MainMenuScreenController.instance.completedStartIe);
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(2);
        MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>().OnClickButtonShowMap(5);
        hand.Wait(2);
        var speaker = Dialogue_Manager.instance.Object.GetInChildren<Dialogue_Controller>();
        // The talk must be the chapter's own, beginning with its first line, before any key is
        // pressed.
        Assert.Equal(Assets.Load<DataDialogueList>("DataObject/Dialogues/Chapter_02").listDialogue[0].GetMessage, speaker.Object.Find("Speech/Words").Get<Text>().Content);
        // Escape is pressed only while the talk is shown. If the press that ends it also reached
        // the lesson, that would be left too and the last assertion would fail.
        for (int press = 0; press < 20 && Dialogue_Manager.isShow; press++)
        {
            hand.Press(Key.Escape);
            hand.Wait(0.6f);
        }
        Assert.False(Dialogue_Manager.isShow);
        Assert.True(StepByStepTutorialController.isPlaying);
    }

    /// <summary>
    /// The condition is checked before each step, so nothing is pressed when it holds already. If
    /// it does not come true within LongestLesson frames the test fails and names the stage at
    /// which the lesson got stuck.
    /// </summary>
    private void Follow(Func<bool> isThere)
    {
        for (int frame = 0; !isThere(); frame++)
        {
            Assert.True(frame < LongestLesson, $"Nothing leads on from {Save.stepByStepTutorialStageV2}");
            Step();
        }
    }

    /// <summary>
    /// The order matters: the newcomer's press has to be there before the frame that answers it,
    /// and EndFrame closes the input of that frame, so that the next step begins with a new one.
    /// </summary>
    private void Step()
    {
        newcomer.Step();
        world.Frame();
        world.Get<Input>().EndFrame();
    }
}
