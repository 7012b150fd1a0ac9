using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EventScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public EventScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/festival");
        hand.Wait(0.5f);
    }

    private static DataManager Save => DataManager.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void AWordOfABattleIsTradedAsOftenAsThereAreLetters()
    {
        Open("screens/lost-letters");
        var letters = Save.eventInGame_04_Data;
        Click("Trade");
        Assert.Equal(0, letters.exchangedRewardCount);
        MainMenuScreenController.instance.GoBack();
        letters.SetWordItemCollected(letters.wordEvent + letters.wordEvent + letters.wordEvent[1..]);
        int diamonds = Save.playerData.diamond, each = letters.rewards.Sum(reward => reward.item.infoId == ItemInfo.ItemID.diamond ? reward.item.quantity : 0);
        Open("screens/lost-letters");
        for (int i = 0; i < 3; i++)
        {
            Click("Trade");
            // Which ship's soul stones?
            if (PopupManager.Instance.Object.GetInChildren<PopupRewardSelect>() is { } question)
            {
                question.Select(question.Choice.Options[0]);
                question.CollectSoulstone();
            }
            hand.Wait(2);
            PopupManager.Instance.UnActiveAllPopups();
            hand.Wait(0.5f);
        }
        Assert.Equal((2, diamonds + 2 * each), (letters.exchangedRewardCount, Save.playerData.diamond));
        Assert.Equal(letters.wordEvent.Length - 1, letters.myWordQuantity.Sum());
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Letters that buy nothing do not fall.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(0, false)]
    public void NobodyIsSentForLettersWhenAllIsTraded(int left, bool isSent)
    {
        var letters = Save.eventInGame_04_Data;
        letters.exchangedRewardCount = letters.maxExchangeReward - left;
        Open("screens/lost-letters");
        var sheet = world.Root.GetInChildren<Event105DetailController>().Object.Find("Sheet");
        Assert.Equal((isSent, isSent), (sheet.Find("Hint").Active, sheet.Find("Battle").Get<Button>().IsMain));
    }

    /// <summary>Of several events the one that gives nothing more is the last, and its screen promises no more points.</summary>
    [Fact]
    public void AnEventThatIsTradedOutCallsNobody()
    {
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_04);
        var points = Save.metaEvent_04_Data;
        points.totalPoint = points.pointNeedToClaimReward;
        Assert.Equal(points.Name, First());
        points.exchangedRewardCount = points.maxExchangeReward;
        Assert.NotEqual(points.Name, First());
        Open("screens/egg-points");
        Assert.False(world.Root.GetInChildren<Event05DetailController>().Object.FindDeep("Drone egg").Active);

        string First()
        {
            MainMenuScreenController.instance.GoToScreen(ScreenID.Events);
            hand.Wait(1);
            string name = world.Root.GetInChildren<EventListController>().Object.FindDeep("Great").FindDeep("Title").Get<Text>().Content;
            MainMenuScreenController.instance.GoHome();
            hand.Wait(0.5f);
            return name;
        }
    }

    [Theory]
    [InlineData("Drone egg")]
    [InlineData("Rare drone egg")]
    [InlineData("Gear chest")]
    [InlineData("Rare gear chest")]
    public void TheShopPointsToTheEggThatWasPressed(string kind)
    {
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_04);
        Open("screens/egg-points");
        string name = world.Root.FindDeep(kind, includeInactive: false).Find("Name").Get<Text>().Content;
        Click(kind);
        hand.Wait(2);
        var light = MainMenuScreenController.instance.Object.GetInChildren<ShopEggTabController>().Object.GetInChildren<ShineSweep>();
        Assert.Equal(name, light.Object.FindDeep("Name").Get<Text>().Content);
    }

    /// <summary>It is shown when the letter is opened.</summary>
    [Fact]
    public void AnEggThatComesByMailIsNotCollectedTwice()
    {
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_04);
        Save.metaEvent_04_Data.totalPoint = Save.metaEvent_04_Data.pointNeedToClaimReward;
        Purchase.Start(Save.metaEvent_04_Data.Trade.With([new(ItemInfo.ItemID.goldEgg, 1)]));
        hand.Wait(0.5f);
        Assert.Null(PopupManager.Instance.Object.GetInChildren<RewardDetailPanelController>());
        Assert.StartsWith(Terms.Get("UI/checkMailBox"), PopupManager.Instance.Object.GetInChildren<ToastController>().Words);
    }

    /// <summary>What a screen opens as it appears is closed before the screen.</summary>
    [Fact]
    public void EscapeClosesTheGiftThatOpensByItself()
    {
        Scenes.LoadNow("gallery/forge");
        hand.Wait(2.5f);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupEventGifts>());
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Null(PopupManager.Instance.Object.GetInChildren<PopupEventGifts>());
        Assert.Equal("screens/forge", MainMenuScreenController.instance.Place?.Template);
    }

    /// <summary>"New missions in ...", and then they are there.</summary>
    [Fact]
    public void MissionsOfTheForgeChangeBeforeThePlayersEyes()
    {
        Scenes.LoadNow("gallery/forge");
        hand.Wait(3);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        hand.Click(MainMenuScreenController.instance.Object.GetInChildren<UISubmarineVolcano_Controller>()!.Object.FindDeep("Pages", includeInactive: false).Find("Missions"));
        hand.Wait(0.5f);
        var (forge, due) = (Save.SubmarineVolcanoData, Save.SubmarineVolcanoData.DateMissionExpired);
        // What a new day brings by itself has come before.
        MovedClock.GoTo(due.AddSeconds(-1));
        hand.Wait(2);
        MovedClock.GoTo(due);
        hand.Wait(2);
        Assert.True(forge.DateMissionExpired > due);
    }

    /// <summary>Until the program ends, and for tokens alone.</summary>
    [Fact]
    public void WhoTradesALotIsAskedOnce()
    {
        const ItemInfo.ItemID token = ItemInfo.ItemID.EVENT_TOKEN_01;
        Save.SubmarineVolcanoData.givedFirstReward = true;
        Save.inventoryData.AddStackableItem(token, 100_000);
        Open("screens/forge");
        hand.Click(world.Root.GetInChildren<UISubmarineVolcano_Controller>().Object.FindDeep("Trade", includeInactive: false));
        hand.Wait(0.6f);
        List<ShopItemUi> goods = [];
        world.Root.GetInChildren<EventTradePage>().Object.GetAllInChildren(goods);
        var many = goods.FindAll(good => good is not TradedFigure);
        Trade(many[^1]);
        Assert.Equal((true, 100_000), (PopupManager.Instance.HasActivePopup, Purse.Of(token)));
        foreach (string name in (string[])["Switch", "Buy"])
        {
            hand.Click(PopupManager.Instance.Object.GetInChildren<PopupConfirmPurchase>().Object.FindDeep(name, includeInactive: false));
            hand.Wait(0.6f);
        }
        int left = Purse.Of(token);
        Assert.True(left < 100_000);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        Trade(many[^2]);
        Assert.True(Purse.Of(token) < left);
        Assert.Empty(world.Log.Errors);

        void Trade(ShopItemUi good)
        {
            hand.Click(good.Object.GetInChildren<ShopBuyButton>().Object);
            hand.Wait(0.6f);
        }
    }

    /// <summary>The next dive of the way does not take the place of the one beside it while the player gets air.</summary>
    [Fact]
    public void TheChosenSideDiveStaysWhileThePlayerGetsAir()
    {
        var forge = Save.SubmarineVolcanoData;
        int parent = forge.listExtraMapId.FindIndex(static id => id >= 0);
        (forge.givedFirstReward, forge.currentMap, forge.EventStamina.stamina) = (true, parent + 1, 0);
        forge.ReCaculateStamina();
        Open("screens/forge");
        var region = world.Root.GetInChildren<ForgeRegion>().Object;
        region.GetInChildren<UIMapList_Controller_WorldMap>().callbackOnClickButtonBattle(parent, true);
        hand.Click(region.FindDeep("Go"));
        hand.Wait(0.6f);
        Assert.True(PopupManager.Instance.HasActivePopup);
        forge.EventStamina.stamina = 20;
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        Assert.Equal(parent, forge.PickedExtra);
        hand.Click(region.FindDeep("Go"));
        hand.Wait(1);
        Assert.Same(forge.ExtraAt(parent), forge.mapInfoSelected);
    }

    /// <summary>Keys, air, missions and tickets come back with time, but not after the end.</summary>
    [Fact]
    public void TheLastEveningPromisesNothingForTomorrow()
    {
        var forge = Save.SubmarineVolcanoData;
        (forge.givedFirstReward, forge.currentKey, forge.EventStamina.stamina) = (true, 1, 0);
        forge.ReCaculateStamina();
        var flight = Save.EventRecords.OfType<FlightEventData>().First(run => run.isStillActive);
        Assert.Equal((true, true, true, true), Promises(DateTimeHelper.Instance.GetTimeNow().AddDays(9)));
        Assert.Equal((false, false, false, false), Promises(DateTimeHelper.Instance.GetTimeNow().AddMinutes(5)));

        (bool Keys, bool Missions, bool Air, bool Tickets) Promises(DateTime end)
        {
            forge.timeToInActive = flight.timeToInActive = end;
            Open("screens/forge");
            var screen = world.Root.GetInChildren<UISubmarineVolcano_Controller>().Object;
            bool keys = screen.FindDeep("Keys come").Active, missions = screen.GetInChildren<ForgeMissions>(includeInactive: true).Object.Find("New").Active;
            var air = ApplicationManager.PromptForAir();
            hand.Wait(0.6f);
            bool comes = air.Object.FindDeep("Wait").Active;
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
            flight.currentKey = 0;
            BattleMode.Of(BattleMode.Known.First(static mode => BattleMode.Of(mode).Offer?.Tickets != null)).Pay();
            hand.Wait(0.6f);
            List<Text> words = [];
            PopupManager.Instance.Object.GetAllInChildren(words);
            bool tickets = words.Exists(static text => text.Content.Contains("One more in"));
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
            return (keys, missions, comes, tickets);
        }
    }

    /// <summary>Who has only tried a ship out comes back to where it is for sale.</summary>
    [Fact]
    public void ATrialLeadsBackToTheShop()
    {
        Save.SubmarineVolcanoData.givedFirstReward = true;
        (MainMenuScreenController.OpensWith, MainMenuScreenController.OpensWithPage) = (ScreenID.SubmarineVolcano, "Trade");
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(1.5f);
        Assert.True(world.Root.GetInChildren<EventTradePage>(includeInactive: true).Object.ActiveInScene);
    }

    /// <summary>It lies among the goods, not on the first page.</summary>
    [Fact]
    public void TheHangarLeadsToTheShipThatAnEventTrades()
    {
        Save.SubmarineVolcanoData.givedFirstReward = true;
        MainMenuScreenController.instance.GoToMountDetail(Save.mountData.ShipOf(Save.SubmarineVolcanoData.TokenShop.Ship));
        hand.Wait(1);
        hand.Click(Hand.Choices(world.Root).Find(control => control.Caption == Terms.Get("MountPetDetail/ToTheEvent")).Object);
        hand.Wait(1.5f);
        Assert.True(world.Root.GetInChildren<EventTradePage>(includeInactive: true).Object.ActiveInScene);
        Assert.Equal("", MainMenuScreenController.OpensWithPage);
    }

    /// <summary>The window of missions knows nothing of them.</summary>
    [Theory]
    [InlineData(IEventData.Type.DungeonEvent_SubmarineVolcano)]
    [InlineData(IEventData.Type.EventInGame_Fireworks)]
    public void TheNoticeOfAnEventsMissionLeadsToItsPrize(IEventData.Type type)
    {
        (Save.SubmarineVolcanoData.givedFirstReward, Save.metaEvent_Fireworks.givedFirstReward, Save.metaEvent_Fireworks.isChangedReward) = (true, true, true);
        // Both ask for some deeds.
        foreach (var record in (IEventData[])[Save.SubmarineVolcanoData, Save.metaEvent_Fireworks])
            record.EventMissions[0].currentValue = record.EventMissions[0].GetRealTargetValue();
        var mission = Save.EventOf(type).EventMissions[0];
        ApplicationManager.ShowOrQueueInGameNoti(IN_GAME_NOTI.SPECIAL_EVENT_MISSION, mission.GetLocalizedDesc(), 5, 5);
        hand.Wait(1);
        hand.Click(InGameNotiController.Instance!.Object.FindDeep("Notice"));
        hand.Wait(1.5f);
        List<DailyMissionListRowController> rows = [];
        world.Root.GetAllInChildren(rows);
        Assert.Contains(rows, row => row.Object.ActiveInScene && row.missionDetail == mission);
    }

    /// <summary>Gifts open by themselves over the screen: when they are closed, nobody has seen the missions yet.</summary>
    [Fact]
    public void NewMissionsWearTheirMarkUntilThePlayerIsOnTheirPage()
    {
        var forge = Save.SubmarineVolcanoData;
        (forge.givedFirstReward, forge.DateMissionExpired) = (true, DateTimeHelper.Instance.GetTimeNow());
        MainMenuScreenController.instance.Open<PanelController>("screens/forge");
        hand.Wait(1);
        var tab = world.Root.GetInChildren<UISubmarineVolcano_Controller>().Object.FindDeep("Missions", includeInactive: false);
        Assert.Equal((true, true), (PopupManager.Instance.HasActivePopup, IsMarked()));
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        Assert.Equal((false, true), (PopupManager.Instance.HasActivePopup, IsMarked()));
        hand.Click(tab);
        hand.Wait(0.6f);
        Assert.False(IsMarked());

        bool IsMarked() => MainMenuScreenController.instance.noticeBadgeManager.IsShowingBadgeForPanel(tab.Frame);
    }

    /// <summary>It has a moment of its own, and its page opens to who flies it at once.</summary>
    [Theory]
    [InlineData("Fly", "screens/hangar")]
    [InlineData("Later", "screens/forge")]
    public void ATradedShipLeadsToItsPage(string answer, string place)
    {
        var forge = Save.SubmarineVolcanoData;
        forge.givedFirstReward = true;
        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.EVENT_TOKEN_01, 100_000);
        Open("screens/forge");
        hand.Click(world.Root.GetInChildren<UISubmarineVolcano_Controller>().Object.FindDeep("Trade", includeInactive: false));
        hand.Wait(0.6f);
        var ship = Save.mountData.GetMountDetail(forge.TokenShop.Ship);
        Assert.False(ship.hasSummoned);
        hand.Click(world.Root.GetInChildren<EventTradePage>().Object.Find("Ship").Find("Buy"));
        hand.Wait(0.6f);
        // Whoever trades that much is asked first.
        hand.Press(Key.Enter);
        hand.Wait(5);
        hand.Click(PopupManager.Instance.Object.GetInChildren<PopupNewShip>().Object.FindDeep(answer, includeInactive: false));
        hand.Wait(1.5f);
        Assert.Equal((true, place), (ship.hasSummoned, MainMenuScreenController.instance.Place?.Template));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Once since the program began.</summary>
    [Fact]
    public void TheNextGiftOpensByItselfOnce()
    {
        Save.SubmarineVolcanoData.givedFirstReward = true;
        for (int visit = 0; visit < 2; visit++)
        {
            MainMenuScreenController.instance.Open<PanelController>("screens/forge");
            hand.Wait(0.6f);
            Assert.Equal(visit == 0, PopupManager.Instance.HasActivePopup);
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
            MainMenuScreenController.instance.GoBack();
            hand.Wait(0.6f);
        }
    }

    /// <summary>A piggy bank's free diamonds.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void NobodyWaitsForWhatComesAfterTheLastDay(int days, bool isLast)
    {
        var bank = Save.metaEvent_20_Data = new() { myType = IEventData.Type.MetaEvent_20, timeToInActive = DateTimeHelper.Instance.GetTimeNow().Date.AddDays(days) };
        Assert.NotNull(IPiggyBank.GiftOf(bank).Take());
        Open("screens/piggy-bank");
        Assert.Equal(isLast, world.Root.GetInChildren<RvAdButton>().Object.Get<Button>().Caption.Contains(Terms.Get("Offer/Taken")));
    }

    /// <summary>From Monday to Wednesday.</summary>
    [Fact]
    public void WithoutAPiggyBankItsScreenLeadsHome()
    {
        MovedClock.GoTo(new(2026, 3, 16, 12, 0, 0));
        ApplicationManager.StartSeasons();
        Open("screens/piggy-bank");
        hand.Wait(0.5f);
        Assert.Equal((null, true), (Save.metaEvent_20_Data, PressBackKeyController.instance.IsOnHomeScreen()));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Whoever reads the rules is not thrown out of them.</summary>
    [Theory]
    [InlineData("screens/lost-letters", IEventData.Type.EventInGame_04, false)]
    [InlineData("screens/lost-letters", IEventData.Type.EventInGame_04, true)]
    [InlineData("screens/forge", IEventData.Type.DungeonEvent_SubmarineVolcano, true)]
    public void AScreenClosesWhenItsEventIsOver(string screen, IEventData.Type type, bool readsRules)
    {
        if (Save.SubmarineVolcanoData is { } forge)
            forge.givedFirstReward = true;
        Open(screen);
        if (readsRules)
            Click("Rules");
        MovedClock.GoTo(Save.EventOf(type).timeToInActive);
        hand.Wait(3);
        Assert.Equal(readsRules, PopupManager.Instance.HasActivePopup);
        PopupManager.Instance.CloseAll();
        hand.Wait(2);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The screen still fades when its event is over.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(8)]
    public void WhoHasJustGoneElsewhereIsNotLedBack(int frames)
    {
        Open("screens/lost-letters");
        hand.Wait(1);
        MainMenuScreenController.instance.GoToScreen(ScreenID.ShopDiamond);
        world.Frames(frames);
        MovedClock.GoTo(Save.EventOf(IEventData.Type.EventInGame_04).timeToInActive);
        hand.Wait(3);
        Assert.Equal("screens/shop", MainMenuScreenController.instance.Place.Template);
    }

    /// <summary>On the evening before an event begins the festival tells its seconds.</summary>
    [Fact]
    public void WhatComesIsCountedDownTo()
    {
        var (next, start) = GameInformation.instance.Festival.Coming(DateTimeHelper.Instance.GetTimeNow()).First();
        MovedClock.GoTo(start.AddHours(-3));
        Open("screens/events");
        foreach (int hours in (int[])[2, 1])
        {
            MovedClock.GoTo(start.AddHours(-hours));
            hand.Wait(0.1f);
            List<EventListRowController> rows = [];
            world.Root.GetAllInChildren(rows);
            Assert.Contains(rows, row => row.Object.Find("Title")!.Get<Text>()!.Content == next.myName && row.Object.Find("Line")!.Get<Text>()!.Content == TimeLeft.Text("Events/BeginsIn", TimeSpan.FromHours(hours)));
        }
    }

    /// <summary>On the first visit, in the event's last minute.</summary>
    [Fact]
    public void AnEventThatEndsLetsWhoeverGreetsThereFinish()
    {
        Open("screens/forge");
        MovedClock.GoTo(Save.SubmarineVolcanoData.timeToInActive);
        hand.Wait(3);
        Assert.Equal((true, "screens/forge"), (Dialogue_Manager.IsSpeaking, MainMenuScreenController.instance.Place?.Template));
        for (int i = 0; i < 12 && (Dialogue_Manager.IsSpeaking || PopupManager.Instance.HasActivePopup); i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(0.5f);
        }
        hand.Wait(1);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>One on each visit. It counts from the press on, also for whoever leaves while it flies.</summary>
    [Fact]
    public void EachGreatEventIntroducesItselfOnce()
    {
        Scenes.LoadNow("gallery/event-welcome");
        List<IGreatEvent> events = [.. Save.ActiveEvents.OfType<IGreatEvent>()];
        Assert.Equal(2, events.Count);
        for (int met = 0; met < events.Count; met++)
        {
            hand.Wait(3);
            Assert.Equal(met, events.Count(record => record.HasWelcomed));
            hand.Press(Key.Escape);
            hand.Wait(0.1f);
            Assert.Equal(met + 1, events.Count(record => record.HasWelcomed));
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        }
        hand.Wait(3);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void EventsBeginAndEndAtMidnightWhileHomeIsOpen()
    {
        Assert.Null(Save.metaEvent_22_Data);
        MovedClock.GoTo(new(2026, 3, 25, 12, 0, 0));
        ApplicationManager.ApplyNewServerDate(new(2026, 3, 25));
        hand.Wait(0.5f);
        Assert.Equal((true, null), (Save.metaEvent_22_Data.IsEventActive, Save.metaEvent_19_Data));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AFirstVisitToTheForgeGreetsPaysAndLeadsToADive()
    {
        int fuel = Save.playerData.staminaInfo.stamina;
        Open("screens/forge");
        var forge = Save.SubmarineVolcanoData;
        Assert.Equal((true, fuel + 10), (forge.givedFirstReward, Save.playerData.staminaInfo.stamina));
        for (int i = 0; i < 12 && !PopupManager.Instance.HasActivePopup; i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(0.5f);
        }
        PopupManager.Instance.CloseAll();
        hand.Wait(1);

        var mission = forge.EventMissions[0];
        mission.currentValue = mission.GetRealTargetValue();
        MainMenuScreenController.instance.GoBack();
        Open("screens/forge");
        Press("Missions");
        Press("Claim");
        hand.Wait(1);
        Assert.Equal((true, mission.Reward.Goods[0].item.quantity), (mission.isClaimedReward, Purse.Of(ItemInfo.ItemID.EVENT_TOKEN_01)));

        Press("Map");
        forge.ConsumeStamina(forge.EventStamina.stamina);
        Press("Next", "Go");
        Assert.Equal((true, false), (PopupManager.Instance.HasActivePopup, SceneLoader.Instance.isLoading));
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        forge.EventStamina.stamina = 1;
        Press("Next", "Go");
        Assert.Equal((0, true), (forge.EventStamina.stamina, SceneLoader.Instance.isLoading));
        Assert.Empty(world.Log.Errors);

        // Home has some of these names, too.
        void Press(params string[] way)
        {
            hand.Click(way.Aggregate(world.Root.GetInChildren<UISubmarineVolcano_Controller>().Object, (place, name) => place.FindDeep(name, includeInactive: false)));
            hand.Wait(0.6f);
        }
    }

    /// <summary>A gift that opens by itself is not closed for good by accident when the event is almost over.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(9, false)]
    public void WhoClosesAGiftInTheLastDaysIsAskedOnce(int daysLeft, bool asks)
    {
        Save.SubmarineVolcanoData.givedFirstReward = true;
        Save.SubmarineVolcanoData.timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(daysLeft);
        MainMenuScreenController.instance.Open<PanelController>("screens/forge");
        hand.Wait(1);
        Gifts().Close();
        hand.Wait(1);
        Assert.Equal(asks, Gifts() != null);
        if (asks)
        {
            hand.Click(PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.FindDeep("Cancel", includeInactive: false));
            hand.Wait(1);
            Assert.Null(Gifts());
        }
        Assert.Empty(world.Log.Errors);

        static PopupEventGifts Gifts() => PopupManager.Instance.Object.GetInChildren<PopupEventGifts>();
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(5, 0.5)]
    [InlineData(10, 1)]
    [InlineData(20, 1.5)]
    [InlineData(75, 3)]
    public void TheWayOfPrizesFillsInProportionBetweenThem(float reached, float prizes)
    {
        float one = PrizeWay.Fill([10, 30, 60], 10);
        Assert.Equal(prizes < 3 ? prizes * one : 1, PrizeWay.Fill([10, 30, 60], reached), 0.001f);
    }

    /// <summary>It ended while he read something there: the screen called him back. Once more there, he hears that it is over.</summary>
    [Fact]
    public void WhoGoesOnFromAnEventThatIsOverStaysWhereHeGoes()
    {
        Open("screens/lost-letters");
        Click("Rules");
        MovedClock.GoTo(Save.EventOf(IEventData.Type.EventInGame_04).timeToInActive);
        hand.Wait(2);
        MainMenuScreenController.instance.GoToScreen(ScreenID.ShopDiamond);
        hand.Wait(3);
        Assert.Equal("screens/shop", MainMenuScreenController.instance.Place?.Template);
        // The next one has begun meanwhile.
        Save.eventInGame_04_Data.timeToInActive = DateTimeHelper.Instance.GetTimeNow();
        MainMenuScreenController.instance.GoBack();
        hand.Wait(1);
        PopupManager.Instance.CloseAll();
        hand.Wait(2);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
        Assert.Empty(world.Log.Errors);
    }

    private void Open(string screen)
    {
        MainMenuScreenController.instance.Open<PanelController>(screen);
        hand.Wait(0.6f);
        if (PopupManager.Instance.Object.GetInChildren<PopupEventGifts>() == null)
            return;
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
    }

    private void Click(string name)
    {
        hand.Click(world.Root.FindDeep(name, includeInactive: false));
        hand.Wait(0.6f);
    }
}
