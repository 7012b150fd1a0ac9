using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The story's map with the mouse on it.</summary>
public sealed class WorldMapTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public WorldMapTests()
    {
        hand = new(world);
        DataManager.ResetToDefault();
    }

    private static StoryModeData Story => DataManager.Instance.storyModeData;

    public void Dispose() => world.Dispose();

    /// <summary>Maps won with so many stars each, chapters entered, and what the last battle was: what the map opens on.</summary>
    [Theory]
    [InlineData(0, 3, 0, -1, -1, 0, 0.6f)]
    [InlineData(7, 3, 1, -1, -1, 7, 0.6f)]
    [InlineData(7, 3, 1, 2, -1, 3, 0.6f)]
    [InlineData(7, 3, 1, 7, -1, 7, 0.6f)]
    [InlineData(8, 3, 1, 5, 0, 5, 0.6f)]
    [InlineData(10, 3, 1, -1, -1, 9, 0.25f)]
    [InlineData(10, 1, 1, -1, -1, 9, 0.38f)]
    [InlineData(100, 3, 19, -1, -1, 99, 0.6f)]
    public void ItOpensWhereTheWayGoesOn(int won, int stars, int entered, int played, int extra, int map, float height)
    {
        Win(won, stars, entered);
        Story.currentMapSelected = played;
        (Story.currentExtraMainMapSelected, Story.currentExtraMapSelected) = extra < 0 ? (-1, -1) : (played, extra);
        Assert.Equal((map, height), UIStoryMode_WorldMap_Controller.WhereToLook(Story));
    }

    [Fact]
    public void ABattleOnASideIsleLeadsThereOnce()
    {
        Win(8, 3, 1);
        (Story.currentMapSelected, Story.currentExtraMainMapSelected, Story.currentExtraMapSelected) = (5, 5, 0);
        Assert.Equal([5, 8], [UIStoryMode_WorldMap_Controller.WhereToLook(Story).Map, UIStoryMode_WorldMap_Controller.WhereToLook(Story).Map]);
    }

    /// <summary>The stars for it were won on an earlier map.</summary>
    [Fact]
    public void BehindAGateThatHasOpenedTheWayGoesOn()
    {
        Win(5, 3, 0);
        Story.currentMapSelected = 1;
        int before = UIStoryMode_WorldMap_Controller.WhereToLook(Story).Map;
        Story.UnlockStage();
        Assert.Equal([4, 5], [before, UIStoryMode_WorldMap_Controller.WhereToLook(Story).Map]);
    }

    [Fact]
    public void WhoIsSentToAMapFindsItAlsoWhenAGateOpensFirst()
    {
        ComeHome();
        Win(5, 3, 0);
        UIStoryMode_Controller.ShowOnMap(24);
        hand.Until(() => world.Root.GetInChildren<PopupNewChapter>() != null, 15);
        world.Root.GetInChildren<PopupNewChapter>().Close();
        hand.Wait(4);
        Assert.Equal(1, Story.lastCurrentStage);
        Assert.NotNull(world.Root.GetInChildren<UIStoryMode_WorldMap_Controller>().ItemOf(24));
    }

    /// <summary>A press on it would lead nowhere as long as the new chapter's gift lies there.</summary>
    [Fact]
    public void TheWayToWhatWaitsElsewhereGoesWhenAGateBringsAGiftIntoView()
    {
        // As many stars as the gate wants, and too few for a chest behind it.
        Win(25, 2, 4);
        Story.stars[0] = Story.stars[1] = 3;
        Open();
        var way = world.Root.GetInChildren<UIStoryMode_Controller>().Object.FindDeep("Rewards", includeInactive: true);
        hand.Until(() => way.Active, 2);
        Assert.True(way.Active);
        hand.Until(() => world.Root.GetInChildren<PopupNewChapter>() != null, 15);
        world.Root.GetInChildren<PopupNewChapter>().Close();
        hand.Wait(4);
        Assert.Equal((true, false), (Story.GiftOf(5) != null, way.Active));
    }

    /// <summary>The card of the next stage was on its way to him: it opened over home, or on the next visit.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(0.3f)]
    public void WhoLeavesTheMapAtOnceHasChangedHisMind(float time)
    {
        ComeHome();
        Win(7, 3, 1);
        UIStoryMode_Controller.ShowNextStage();
        hand.Wait(time);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal((null, false), (MainMenuScreenController.instance.Place, PopupManager.Instance.HasActivePopup));
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(2);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>After the battle that he began so it opened the card of the stage that he had just won.</summary>
    [Fact]
    public void WhoOpensAStageBeforeTheMapDoesIsShownNoOtherOne()
    {
        ComeHome();
        Win(7, 3, 1);
        UIStoryMode_Controller.ShowNextStage();
        hand.Wait(0.4f);
        MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>().OnClickButtonShowMap(7);
        ComeHome();
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(2);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>Who has opened a stage by then wants to fly, and sees it when that is closed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheOfferAfterADefeatComesOverNothingElse(bool isStageOpen)
    {
        Win(13, 3, 2);
        ComeHome();
        UIStoryMode_Controller.HasLost = true;
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(0.5f);
        if (isStageOpen)
            MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>().OnClickButtonShowMap(3);
        hand.Wait(5);
        Assert.Equal(!isStageOpen, IsOffered());
        PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>()?.Close();
        hand.Wait(2);
        Assert.True(IsOffered());

        static bool IsOffered() => PopupManager.Instance.Object.GetInChildren<PopupEvolveLevelUpOffer>() != null;
    }

    [Fact]
    public void WhoLooksAtTheShipThatAnIsleWantsComesBackToTheIsle()
    {
        Win(13, 3, 2);
        var (map, extra) = Enumerable.Range(0, 13).SelectMany(map => Story.MapInfoAt(map).MapExtraInfos.Select((isle, i) => (map, i, isle.ShipRequired)))
            .Where(isle => isle.ShipRequired != IMountInfo.MountType.None).Select(isle => (isle.map, isle.i)).First();
        Open();
        MainMenuScreenController.instance.Object.GetInChildren<UIStoryMode_Controller>().OnClickButtonShowMapExtra(map, extra);
        hand.Wait(2);
        hand.Until(() => !StepByStepTutorialController.isPlaying, 20, () => hand.Press(Key.Escape));
        hand.Wait(0.5f);
        hand.Click(PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>().Object.FindDeep("Battle"));
        hand.Wait(0.5f);
        hand.Click(world.Root.FindDeep("Submit", includeInactive: false));
        hand.Wait(1.5f);
        MainMenuScreenController.instance.GoBack();
        hand.Wait(3);
        var card = PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>();
        Assert.Contains(FBUtils.ExtraStageLabel(map), card?.Object.Find("Panel/Stage").Get<Text>().Content ?? "");
    }

    [Fact]
    public void AnIsleThatIsNotKnownYetSaysWhatUncoversIt()
    {
        Win(11, 3, 2);
        Open();
        world.Root.GetInChildren<UIStoryMode_WorldMap_Controller>()!.CenterStage(11, 0.5f, atOnce: true);
        hand.Wait(0.5f);
        hand.Click(world.Root.FindDeep("Hidden", includeInactive: false)!);
        hand.Wait(0.5f);
        Assert.Equal(FBUtils.GetUnlockAtStageText(12), PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words);
    }

    [Fact]
    public void ChaptersAreUsedAgainWhileThePlayerScrolls()
    {
        Win(99, 3, 19);
        Open();
        var view = world.Root.GetInChildren<LimitedElasticScrollRect>();
        var map = world.Root.GetInChildren<UIStoryMode_WorldMap_Controller>();
        foreach (int place in new[] { 0, 50, 97, 3, 98 })
        {
            map.CenterStage(place, 0.5f, atOnce: true);
            hand.Wait(0.1f);
            Assert.Equal(place, map.ItemOf(place).mapIndex);
            Assert.Equal(FBUtils.StageLabel(place), map.ItemOf(place).Object.Find("Label").Get<Text>().Content);
        }
        var made = new List<UIStoryMode_WorldMap_ChapterController>();
        view.Object.GetAllInChildren(made, includeInactive: true);
        Assert.InRange(made.Count, 2, 4);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void TheGateOpensByItselfAndTouchesComeBack()
    {
        Win(5, 3, 0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1.2f);
        Assert.True(UIStoryMode_Controller.IsPlayingAnimUnlock);
        Assert.True(ScreenOverlayCanvasManager.Instance.IsVisible);
        hand.Wait(3.5f);
        Assert.Equal(1, Story.lastCurrentStage);
        Assert.False(ScreenOverlayCanvasManager.Instance.IsVisible);
        Assert.NotNull(world.Root.GetInChildren<PopupNewChapter>());
        // The boss who was struck has his colours back, and is dizzy.
        var boss = world.Root.GetInChildren<UIStoryMode_WorldMap_Controller>().ItemOf(4).Object;
        Assert.Equal((0, true), (boss.Find("Face").Get<Image>().Grey, boss.Find("Dizzy").Active));
    }

    /// <summary>While the padlock of the next chapter trembles, a press on it hurries it, and other presses do nothing.</summary>
    [Fact]
    public void ThePadlockOfAChapterCanBeHurried()
    {
        Scenes.LoadNow("gallery/chapters");
        hand.Wait(0.5f);
        Win(20, 3, 3);
        int? chosen = null;
        var strip = world.Root.GetInChildren<UIStageList_Controller>();
        strip.StartShow(chapter => chosen = chapter);
        hand.Wait(0.2f);
        strip.OnClickStage(0);
        strip.OnClickStage(4);
        hand.Wait(1.1f);
        Assert.Equal((4, null), (Story.lastCurrentStage, chosen));
        strip.OnClickStage(0);
        Assert.Equal(0, chosen);
    }

    /// <summary>A stage that nobody shall know yet leaves a sign on its isle, until it is there.</summary>
    [Fact]
    public void AHiddenStageHasALookOfItsOwn()
    {
        var chapters = GameInformation.instance.mapStoryModeInfo.listStageInfo;
        int map = Enumerable.Range(0, Story.listStarData.Count).First(map => chapters[map / 5].GetExtraMapMetaData(map % 5, 0) is { HiddenWhenNotUnlocked: true });
        Win(map, 3, map / 5);
        var path = Assets.Load<Template>("screens/story/side-isle").Instantiate<UIExtraPath>(world.Root);
        Assert.Equal((false, true), Look());
        Win(map + 1, 3, (map + 1) / 5);
        Assert.Equal((true, false), Look());

        (bool, bool) Look()
        {
            path.Load(path.Object.Frame, default, map, 0, null);
            return (path.Item.Object.Active, path.Object.Find("Hidden").Active);
        }
    }

    /// <summary>The result of the battle has sent the player there for it.</summary>
    [Fact]
    public void TheGateWaitsUntilTheChestIsOpen()
    {
        Win(5, 3, 0);
        UIStoryMode_Controller.NextErrand = UIStoryMode_Controller.Errand.chest;
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(4);
        Assert.Equal((1, 0), (Story.ListChapterRewardUnlockData[0].CountClaimed(), Story.lastCurrentStage));
        hand.Press(Key.Escape);
        hand.Wait(5);
        Assert.Equal(1, Story.lastCurrentStage);
    }

    /// <summary>The golden button would lead on into a battle.</summary>
    [Fact]
    public void WhoPressesOnSeesHisChestBeforeAnyStage()
    {
        new SceneObject("Player").Add(new SamplePlayer { map = 12 });
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1);
        Homecomer.LeaveAll(world);
        UIStoryMode_Controller.NextErrand = UIStoryMode_Controller.Errand.chest;
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        Assert.True(hand.Until(() => Story.ListChapterRewardUnlockData.Exists(static chapter => chapter.CountClaimed() > 0) || PopupManager.Instance.HasActivePopup, 10, () =>
        {
            if (world.Clock.FrameNumber % 15 == 0)
                hand.Press(Key.Enter);
        }));
        Assert.Null(PopupManager.Instance.Object.GetInChildren<UIPanelStoryMapDetail>());
    }

    /// <summary>Several wait: a press takes that one, and the others stay.</summary>
    [Fact]
    public void TheChestThatIsPressedOpens()
    {
        Win(5, 3, 1);
        Open();
        var chests = new List<ChapterRewardChest>();
        world.Root.GetAllInChildren(chests);
        Assert.True(chests.Count > 1 && chests.TrueForAll(chest => chest.IsReady));
        int diamonds = DataManager.Instance.playerData.diamond;
        hand.Click(chests[^1].Object);
        var goods = GameInformation.instance.mapStoryModeInfo.listStageInfo[0].ListRewardChest[^1].Rewards;
        Assert.Equal(goods.Where(good => good.item?.infoId == ItemInfo.ItemID.diamond).Sum(good => good.item.quantity), DataManager.Instance.playerData.diamond - diamonds);
        Assert.Equal([.. chests.SkipLast(1).Select(_ => false), true], Story.ListChapterRewardUnlockData[0].IsOpened);
    }

    [Fact]
    public void TheMapStaysCoveredFromTheChestToItsContent()
    {
        Win(2, 3, 1);
        Open();
        hand.Click(world.Root.GetInChildren<ChapterRewardChest>().Object);
        var opener = MainMenuScreenController.instance.eggOpener;
        var ground = PopupManager.Instance.Object.Find("Ground");
        hand.Until(opener.isShowing, 1);
        for (int frame = 0; frame < 180; frame++)
        {
            world.Frame();
            Assert.True(opener.isShowing() || ground.Active, $"{frame}");
        }
        Assert.True(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>Crystals of a chest are for the ship that the player grows. Who closes the question finds the chest as it was.</summary>
    [Fact]
    public void AChestAsksWhichCrystalsItHolds()
    {
        const int chapter = 1;
        Win(9, 3, chapter);
        Open();
        world.Root.GetInChildren<ChapterRewardUnlockController>().Show(chapter);
        var chests = new List<ChapterRewardChest>();
        world.Root.GetAllInChildren(chests);
        var goods = GameInformation.instance.mapStoryModeInfo.listStageInfo[chapter].ListRewardChest.ConvertAll(chest => chest.Rewards);
        int place = goods.FindIndex(all => all.Exists(good => RewardChoice.Of(good) != null));
        int diamonds = DataManager.Instance.playerData.diamond;
        hand.Click(chests[place].Object);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>());
        hand.Wait(0.3f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal((true, diamonds), (chests[place].IsReady, DataManager.Instance.playerData.diamond));
        hand.Click(chests[place].Object);
        hand.Wait(0.3f);
        var question = PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>();
        var wood = question.Choice.Options.Find(option => option.Item == ItemInfo.ItemID.Shard_Wood);
        question.Select(wood);
        question.CollectSoulstone();
        Assert.Equal((false, wood.Quantity), (chests[place].IsReady, Purse.Of(ItemInfo.ItemID.Shard_Wood)));
        Assert.Equal(goods[place].Where(good => good.item?.infoId == ItemInfo.ItemID.diamond).Sum(good => good.item.quantity), DataManager.Instance.playerData.diamond - diamonds);
        Assert.Empty(DataManager.Instance.mailBoxData.listMails);
    }

    [Fact]
    public void WhoHasTakenWhatIsInViewIsShownToTheRest()
    {
        const int chapter = 2;
        Win(12, 3, chapter);
        Story.currentMapSelected = -1;
        Story.CheckForRewardChestCanUnlock();
        var record = Story.ListChapterRewardUnlockData[chapter];
        record.instantReward.isClaimed = true;
        for (int i = 1; i < record.IsOpened.Count; i++)
            record.ForceOpenAt(i);
        Open();
        var chests = new List<ChapterRewardChest>();
        world.Root.GetAllInChildren(chests);
        var way = world.Root.GetInChildren<UIStoryMode_Controller>().Object.Find("Sheet/Rewards");
        Assert.False(way.Active);
        hand.Click(chests[0].Object);
        Assert.True(way.Active);
    }

    /// <summary>The map is left in the middle of it: touches come back, home shows the new chapter, and its gold button leads to the gate.</summary>
    [Fact]
    public void WhoeverLeavesTheOpeningGateSeesItAgain()
    {
        Win(5, 3, 0);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1.2f);
        MainMenuScreenController.instance.GoHome();
        hand.Wait(5);
        Assert.Equal((0, false, false), (Story.lastCurrentStage, UIStoryMode_Controller.IsPlayingAnimUnlock, ScreenOverlayCanvasManager.Instance.IsVisible));
        var home = world.Root.FindDeep("Next flight", includeInactive: false);
        Assert.Equal(("2-1", GameInformation.instance.mapStoryModeInfo.listStageInfo[1].myName), (home.Find("Node/Label").Get<Text>().Content, home.FindDeep("Chapter").Get<Text>().Content));
        hand.Click(world.Root.FindDeep("Battle", includeInactive: false));
        hand.Wait(4);
        Assert.Equal((1, Constant.SCENENAME_MainMenu), (Story.lastCurrentStage, Scenes.Current));
    }

    [Fact]
    public void AClosedGateSaysWhereStarsAre()
    {
        Win(5, 1, 0);
        // All foes were beaten everywhere but in the fourth stage: that star is won more easily than one for a flight without a hit.
        foreach (int map in new[] { 0, 1, 2, 4 })
            Story.listStarData[map].AddWin(withoutHit: false, killedMost: true);
        Open();
        hand.Click(Beside(4, "Gate"));
        hand.Wait(0.5f);
        var info = world.Root.GetInChildren<UIStoryMode_WorldMap_StageUnlockInfo_Controller>();
        Assert.Equal($"5/{GameInformation.instance.mapStoryModeInfo.listStageInfo[1].starNeedUnlockStage}", info.Object.FindDeep("Count").Get<Text>().Content);
        hand.Click(info.Object.FindDeep("Show"));
        hand.Wait(1.5f);
        Assert.Equal(MapStoryModeInfo.NameOf(3), world.Root.GetInChildren<UIPanelStoryMapDetail>().Object.FindDeep("Title").Find("Label").Get<Text>().Content);
        Assert.Equal(0, Story.lastCurrentStage);
    }

    /// <summary>The game ends while the popup still shows what came.</summary>
    [Fact]
    public void AGiftIsGivenOnceWhateverHappensToItsPopup()
    {
        Win(6, 3, 1);
        Story.Select(5);
        Open();
        int diamonds = DataManager.Instance.playerData.diamond;
        Assert.True(Beside(5, "Gift").Get<WorldMapChest>().IsReady);
        ClickGift();
        Assert.True(DataManager.Instance.playerData.diamond > diamonds);

        DataManager.Instance = DataManager.Load(DataManager.GenerateDataJsonString());
        Assert.Null(Story.GiftOf(1));
        Open();
        diamonds = DataManager.Instance.playerData.diamond;
        ClickGift();
        Assert.Equal(diamonds, DataManager.Instance.playerData.diamond);

        void ClickGift()
        {
            world.Root.GetInChildren<UIStoryMode_WorldMap_Controller>().CenterStage(5, 0.5f, atOnce: true);
            hand.Wait(0.1f);
            hand.Click(Beside(5, "Gift"));
        }
    }

    /// <summary>Some in a form of their own.</summary>
    [Fact]
    public void EachChapterShowsTheBossWhoWaitsThere()
    {
        for (int chapter = 0; chapter < GameInformation.instance.mapStoryModeInfo.MaxStageStoryMode; chapter++)
        {
            var faces = from enemy in Story.MapInfoAt(Story.GetMapIndexByStageIndexAndSubMapIndex(chapter, 4)).listEnemyInfo
                        let kind = GameInformation.instance.monsterInfos.FindByMonsterID(enemy.monsterType)
                        where kind.isBoss
                        select kind.AvatarOf(enemy.element);
            var (expected, shown) = (faces.Last(), ChapterLooks.Of(chapter).Boss);
            Assert.Equal(expected.Palette, shown.Palette);
            Assert.StartsWith(expected.Path.Replace("-whole", ""), shown.Path);
        }
    }

    /// <summary>Blue stars come from the side isle where they were won, and are counted once.</summary>
    [Fact]
    public void StarsOfASideIsleFlyToItsChest()
    {
        int parent = WinSideIsle(Enumerable.Last);
        Open();
        var map = world.Root.GetInChildren<UIStoryMode_WorldMap_Controller>();
        Assert.Equal((parent, true), (map.ExtraItemOf(parent).mapIndex, map.ExtraItemOf(parent) != map.ItemOf(parent)));
        hand.Wait(2);
        Assert.Equal(0, Story.numChangeStarExtra);
        var chest = world.Root.GetInChildren<ChapterRewardExtraUnlockController>();
        Assert.NotNull(chest);
        Assert.StartsWith("3/", chest.Object.FindDeep("Count").Get<Text>().Content);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The first chapter has no chest for them. What comes after the stars comes all the same, and gates answer again.</summary>
    [Fact]
    public void WhoTurnsAwayFromFlyingStarsFindsTheMapAwake()
    {
        WinSideIsle(Enumerable.First);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.2f);
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Until(() => Story.numChangeStarExtra == 0, 5, PopupManager.Instance.UnActiveAllPopups);
        var screen = world.Root.GetInChildren<UIStoryMode_Controller>();
        screen.OnClickButtonPrevious();
        hand.Wait(5);
        PopupManager.Instance.UnActiveAllPopups();
        screen.OnClickButtonUnlockStage(4);
        Assert.Equal(Terms.Get("Error/StageIsLocked"), PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words);
    }

    /// <summary>Also for who starts the game again, and for levels behind the last page.</summary>
    [Fact]
    public void APieceOfTheLogbookComesToLightOnce()
    {
        Open();
        Assert.Equal([true, false, true, false], [IsNew(80), IsNew(80), IsNew(81), IsNew(82)]);

        bool IsNew(int level)
        {
            Restart.Now();
            DataManager.Instance.playerData.level = level;
            world.Root.GetInChildren<UIStoryMode_Controller>().OnClickButtonStoryBook();
            hand.Wait(1);
            var book = PopupManager.Instance.Object.GetInChildren<StoryBookController>();
            bool isNew = book.Object.Find("Panel/New piece").Active;
            book.Close();
            hand.Wait(0.5f);
            return isNew;
        }
    }

    /// <summary>From where nobody would see them fly.</summary>
    [Fact]
    public void StarsOfAFarChapterCountAtOnce()
    {
        Win(96, 2, 19);
        (Story.oldMapSelected, Story.currentMapSelected, Story.numChangeStar) = (0, 95, 2);
        Open();
        hand.Wait(2);
        var bars = new List<ChapterRewardUnlockController>();
        world.Root.GetAllInChildren(bars);
        Assert.StartsWith($"{Story.GetTotalStars()}/", bars.Find(bar => bar is not ChapterRewardExtraUnlockController).Object.FindDeep("Count").Get<Text>().Content);
    }

    /// <summary>Chests for stars of side isles are spoken of as soon as they can be seen. The map leads also to one that stands beyond its horizon.</summary>
    [Theory]
    [InlineData(15, 1, false)]
    [InlineData(16, 1, true)]
    [InlineData(47, 13, true)]
    public void WhoIsLedToAChestOpensIt(int won, int chapter, bool isShown)
    {
        Win(won, 3, Story.GetStageIndexByMapIndex(won));
        Story.CheckForRewardChestCanUnlock();
        foreach (var record in Story.ListChapterRewardUnlockData.Concat(Story.ListChapterRewardExtraUnlockData))
        {
            for (int i = 0; i < record.IsOpened.Count; i++)
                record.ForceOpenAt(i);
        }
        var chest = Story.ListChapterRewardExtraUnlockData[chapter];
        chest.Unlock();
        Assert.Equal(isShown ? chapter : -1, Story.ChapterOfChest);
        UIStoryMode_Controller.NextErrand = UIStoryMode_Controller.Errand.chest;
        Open();
        hand.Wait(4);
        Assert.Equal(isShown, chest.IsOpened[0]);
    }

    [Fact]
    public void TheLastSkyThatWasDrawnStaysBehindThoseThatAreNotYet()
    {
        Win(17, 3, 3);
        Open();
        var story = world.Root.GetInChildren<UIStoryMode_Controller>();
        Picture Sky(string name) => story.Object.Find($"Sky/{name}").Get<Image>().Picture;
        var drawn = Sky("Now");
        drawn.Region = new(new Sheet(), default, default);
        for (int i = 0; i < 2; i++)
        {
            story.OnClickButtonNext();
            hand.Wait(2);
        }
        Assert.Equal([drawn, ChapterLooks.Of(2).Scene], [Sky("Before"), Sky("Now")]);
    }

    private static void Win(int maps, int stars, int enteredChapter)
    {
        for (int map = 0; map < maps; map++)
            (Story.stars[map], Story.listStarData[map]) = (stars, new(stars));
        Story.currentMap = maps;
        Story.lastCurrentStage = enteredChapter;
    }

    /// <summary>The last battle has won all stars of the isle beside one of 17 maps.</summary>
    private static int WinSideIsle(Func<IEnumerable<int>, Func<int, bool>, int> choose)
    {
        Win(17, 3, 3);
        int parent = choose(Enumerable.Range(0, 17), Story.IsContainExtraMap);
        Story.IsExtraStageUnlocked(parent, 0);
        var record = Story.ListExtraStage.Find(extra => extra.parentMapIndex == parent);
        record.extraStageStarsData.Add(new(3));
        record.currentExtraStage = 1;
        (Story.oldMapSelected, Story.numChangeStarExtra) = (parent, 3);
        (Story.currentMapSelected, Story.currentExtraMainMapSelected, Story.currentExtraMapSelected) = (parent, parent, 0);
        return parent;
    }

    /// <summary>Something else in the chapter of a map.</summary>
    private SceneObject Beside(int map, string name) => world.Root.GetInChildren<UIStoryMode_WorldMap_Controller>().ItemOf(map).Object.Parent.Find(name);

    /// <summary>To nothing but home itself.</summary>
    private void ComeHome()
    {
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.2f);
        PopupManager.Instance.UnActiveAllPopups();
    }

    private void Open()
    {
        ComeHome();
        MainMenuScreenController.instance.GoToScreen(ScreenID.StoryMode);
        hand.Wait(2);
        PopupManager.Instance.UnActiveAllPopups();
    }

    private sealed class Sheet : Texture;
}
