using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The way to the shop, and what the player finds there.</summary>
public sealed class ShopScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public ShopScreenTests() => hand = new(world);

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    private static ShopPanelController Shop => Menu.Object.GetInChildren<ShopPanelController>();

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <param name="lit">What a light runs over.</param>
    [Theory]
    [InlineData(ScreenID.ShopSoulstone, "Today")]
    [InlineData(ScreenID.ShopSoulStoneEvolveScreen, "Today")]
    [InlineData(ScreenID.ShopPet, "Eggs", "Fine Drone Egg")]
    [InlineData(ScreenID.ShopEquipment, "Eggs", "Fine Gear Chest")]
    [InlineData(ScreenID.ShopShipShard, "Ships")]
    [InlineData(ScreenID.ShopShipShardFromStoryMode, "Ships")]
    [InlineData(ScreenID.ShopShipShardEvolveScreen, "Ships")]
    [InlineData(ScreenID.ShopDiamond, "Diamonds")]
    [InlineData(ScreenID.CashShop, "Diamonds")]
    [InlineData(ScreenID.ShopGold, "Gold")]
    public void EachWayLeadsToItsGoods(ScreenID place, string tab, string lit = null)
    {
        Open("menu");
        Menu.GoToScreen(place);
        hand.Wait(2);
        Assert.Equal(tab, All<Toggle>().Single(toggle => toggle.On).Object.Find("Label").Get<Text>().Content);
        var light = All<ShineSweep>().SingleOrDefault(IsOfRow);
        Assert.Equal(lit, light?.Object.FindDeep("Name").Get<Text>().Content);
    }

    /// <summary>Operators can date them for the same days: each has its own drones.</summary>
    [Fact]
    public void TheKilnTurnsBetweenItsWeeks()
    {
        foreach (string key in (string[])["Rotating_Banner_01", "Rotating_Banner_02"])
        {
            var week = RemoteTables.Get<FirebaseBannerValue>(key);
            (week.timeStart, week.expiredDays) = ("2025-12-20T00:00:00Z", 3650);
            FirebaseInit.FakeDefaultKey(key, GameJson.Write(week));
        }
        Open("late");
        Menu.GoToScreen(ScreenID.Kiln);
        hand.Wait(1);
        var kiln = Menu.Object.GetInChildren<KilnPanelController>().Object;
        string first = Shown();
        hand.Click(kiln.Find("Sheet/Next"));
        Assert.NotEqual(first, Shown());
        hand.Wait(0.3f);
        hand.Click(kiln.Find("Sheet/Previous"));
        Assert.Equal((first, 2), (Shown(), Save.GachaData.ActiveBanners.Count()));

        string Shown() => kiln.Find("Sheet/First").GetInChildren<RewardCellController_v2>().Picture.Picture.Path;
    }

    /// <summary>Its weeks end while the player is in the shop: he could neither go on nor back.</summary>
    [Fact]
    public void WhoComesBackToAnEndedKilnIsFree()
    {
        Open("late");
        Menu.GoToScreen(ScreenID.Kiln);
        hand.Wait(1);
        Menu.GoToScreen(ScreenID.ShopDiamond);
        hand.Wait(1);
        for (int number = 1; number <= 7; number++)
        {
            var week = RemoteTables.Get<FirebaseBannerValue>($"Rotating_Banner_0{number}");
            week.timeStart = "2099-01-01T00:00:00Z";
            FirebaseInit.FakeDefaultKey($"Rotating_Banner_0{number}", GameJson.Write(week));
        }
        Menu.GoBack();
        hand.Wait(1);
        Assert.Null(Menu.Place);
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
    }

    /// <summary>Whoever presses on at once, at any purse, notice or key, would never know who has come.</summary>
    [Fact]
    public void NobodyLeavesTheKilnBeforeItHasTold()
    {
        Open("late");
        Save.playerData.Diamond = 10_000;
        Menu.GoToScreen(ScreenID.Kiln);
        hand.Wait(1);
        int drones = Save.petData.listPetDetail.Count;
        hand.Click(Menu.Object.GetInChildren<KilnPanelController>().Object.Find("Sheet/One"));
        var purse = Menu.Object.GetInChildren<ShopPurse>().Object;
        for (int i = 0; i < 5; i++)
        {
            hand.Click(purse);
            hand.Press(Key.Escape);
        }
        Assert.Equal((drones + 1, ScreenTable.Of(ScreenID.Kiln)), (Save.petData.listPetDetail.Count, Menu.Place));
        Assert.True(hand.Until(() => PopupManager.Instance.Object.GetInChildren<PopupOpened>() != null, seconds: 5));
    }

    /// <summary>The kiln's ten eggs lie just where the drone was welcomed.</summary>
    [Theory]
    [InlineData(true, 0.25f)]
    [InlineData(true, 0.7f)]
    [InlineData(false, 0.25f)]
    [InlineData(false, 0.45f)]
    [InlineData(false, 0.8f)]
    public void WhoeverWelcomesADroneInAHurryDoesNotPayForTheNext(bool isByKey, float pause)
    {
        var place = Bake();
        int diamonds = Save.playerData.diamond;
        for (int i = 0; i < 12; i++)
        {
            // No hand holds quite still.
            if (isByKey)
                hand.Press(Key.Enter);
            else
                hand.Click(place + new Vector2(i % 2 * 0.3f, 0));
            hand.Wait(pause);
        }
        Assert.Equal((null, diamonds), (PopupManager.Instance.Object.GetInChildren<PopupOpened>(), Save.playerData.diamond));
    }

    [Fact]
    public void NorDoesHeWhoseFingerIsWhereTheQuestionHasItsPrice()
    {
        var place = Bake();
        int diamonds = Save.playerData.diamond;
        for (int i = 0; i < 24; i++)
        {
            hand.Click(Price()?.Frame.WorldMiddle ?? place);
            hand.Wait(0.25f);
        }
        Assert.Equal(diamonds, Save.playerData.diamond);
        // Who rests is not asked.
        PopupManager.Instance.UnActiveAllPopups();
        hand.Wait(1);
        hand.Click(Menu.Object.GetInChildren<KilnPanelController>().Object.Find("Sheet/Ten"));
        Assert.Equal(diamonds - 900, Save.playerData.diamond);

        static SceneObject Price() => PopupManager.Instance.Object.GetInChildren<PopupDialogController>()?.Object.FindDeep("Submit", includeInactive: false);
    }

    /// <summary>The next ten are sold where he presses.</summary>
    [Fact]
    public void WhoeverPressesAShowAwayDoesNotPayForTheNext()
    {
        Open("late");
        Save.playerData.Diamond = 10_000;
        Menu.GoToScreen(ScreenID.ShopPet, forceSetTab: true);
        hand.Wait(2);
        var again = OpenTen().Find("Again");
        Assert.True(hand.Until(() => again.ActiveInScene, seconds: 8));
        hand.Wait(1);
        var place = again.Frame.WorldMiddle;
        hand.Click(again.Parent.Find("Collect"));
        hand.Wait(2);
        OpenTen();
        int diamonds = Save.playerData.diamond;
        for (int i = 0; i < 6; i++)
        {
            hand.Wait(0.8f);
            hand.Click(place);
        }
        Assert.Equal(diamonds, Save.playerData.diamond);

        SceneObject OpenTen()
        {
            hand.Click(Hand.Choices(world.Root).Find(static button => button.Object.Name == "Ten").Object);
            return PopupManager.Instance.Object.GetInChildren<PopupOpened>().Object.Find("Panel/Sheet/Buttons");
        }
    }

    /// <summary>The last look comes under the finger that has pressed the price. Whoever goes on there is asked, and that question's own price lies elsewhere.</summary>
    [Fact]
    public void WhoeverHasAimedAtAPriceIsNotAskedAgain()
    {
        Open("late");
        Save.playerData.Diamond = 10_000;
        Menu.GoToScreen(ScreenID.ShopGold);
        hand.Wait(2);
        var place = Hand.Choices(world.Root).Find(static button => button is Button { Caption: "<icon=ui/icons/diamond> 370" }).Object.Frame.WorldMiddle + new Vector2(0, 0.2f);
        Press(place);
        Press(place);
        Assert.Equal(9_630, Save.playerData.diamond);
        Press(place);
        Press(place);
        Assert.Equal(9_630, Save.playerData.diamond);
        var price = PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.FindDeep("Submit").Frame.WorldBounds;
        Press(Vector2.Clamp(place, price.Min + new Vector2(0.1f), price.Max - new Vector2(0.1f)));
        Assert.Equal(9_260, Save.playerData.diamond);

        void Press(Vector2 at)
        {
            hand.Click(at);
            hand.Wait(0.7f);
        }
    }

    /// <summary>It answers nothing while its drone is shown.</summary>
    [Fact]
    public void TheKeysStayAtOneEgg()
    {
        Open("late");
        Save.playerData.Diamond = 10_000;
        Menu.GoToScreen(ScreenID.Kiln);
        hand.Wait(1);
        var keys = world.Get<KeyFocus>();
        for (int i = 0; i < 20 && keys.Marked?.Object.Name != "One"; i++)
            hand.Press(i == 0 ? Key.Down : Key.Left);
        for (int i = 1; i <= 2; i++)
        {
            Assert.Equal("One", keys.Marked.Object.Name);
            hand.Press(Key.Enter);
            Assert.True(hand.Until(() => PopupManager.Instance.Object.GetInChildren<PopupOpened>()?.Object.Find("Panel") is { ActiveInScene: true }, seconds: 8));
            hand.Wait(1);
            hand.Press(Key.Enter);
            hand.Wait(1.5f);
            Assert.Equal(10_000 - i * 100, Save.playerData.diamond);
        }
    }

    /// <summary>A sale ends while the player still looks at what has come.</summary>
    [Fact]
    public void TheNextEggCostsWhatItsButtonSays()
    {
        Open("menu");
        Save.playerData.Diamond = 10_000;
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_05);
        ShopPanelRowController.Open(ShopChest.FineDroneEgg, () => ShopChest.FineDroneEgg.Buy(1), () => { });
        Assert.True(hand.Until(() => Again() != null, seconds: 8));
        string cheaper = Again().Caption;
        MovedClock.GoTo(Save.metaEvent_05_Data.timeToInActive);
        hand.Wait(1);
        Assert.NotEqual(cheaper, Again().Caption);
        (string told, int diamonds) = (Again().Caption, Save.playerData.diamond);
        hand.Click(Again().Object);
        hand.Wait(1);
        Assert.EndsWith($" {diamonds - Save.playerData.diamond}</size>", told);

        static Button Again() => PopupManager.Instance.Object.GetInChildren<PopupOpened>()?.Object.Find("Panel/Sheet/Buttons/Again") is { ActiveInScene: true } button ? button.Get<Button>() : null;
    }

    /// <summary>The price rises under the finger, or right before it comes down.</summary>
    [Theory]
    [InlineData(-0.05f)]
    [InlineData(0.1f)]
    public void NobodyPaysMoreThanTheSalesPriceThatHeWasPressing(float secondsAfterItsEnd)
    {
        var start = new DateTime(2026, 3, 12, 12, 0, 0, DateTimeKind.Utc);
        world.Clock.Trusted = world.Clock.Device = () => start.AddSeconds(world.Clock.RealNow);
        Open("menu");
        Save.playerData.Diamond = 10_000;
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_05);
        Menu.GoToScreen(ScreenID.ShopPet, forceSetTab: true);
        hand.Wait(2);
        var ten = Hand.Choices(world.Root).Find(static button => button.Object.Name == "Ten");
        string cheaper = ten.Caption;
        MovedClock.GoTo(Save.metaEvent_05_Data.timeToInActive.AddSeconds(-1));
        hand.Wait(1 + secondsAfterItsEnd);
        Press();
        Assert.NotEqual(cheaper, ten.Caption);
        Assert.Equal(10_000, Save.playerData.diamond);
        hand.Wait(1);
        Press();
        Assert.EndsWith($" {10_000 - Save.playerData.diamond}</size>", ten.Caption);

        void Press()
        {
            var finger = new Pointer { Position = ten.Object.Frame.WorldMiddle, IsNew = true };
            world.Get<Input>().Pointers.Add(finger);
            hand.Wait(0.15f);
            finger.IsReleased = true;
            hand.Frame();
        }
    }

    /// <summary>Operators can want diamonds first. Who just looks in sees what comes first.</summary>
    [Theory]
    [InlineData("0", "Today")]
    [InlineData("1", "Diamonds")]
    public void TheShopOpensAtItsTop(string hasDiamondsFirst, string tab)
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kShopDiamondOnTop, hasDiamondsFirst);
        Open("menu");
        foreach (var chest in ShopChest.All)
            Save.playerData.SetStackableItemNum(chest.Id, 0);
        Menu.GoToScreen(ScreenID.ShopSoulstone);
        hand.Wait(2);
        Assert.Equal(tab, All<Toggle>().Single(toggle => toggle.On).Object.Find("Label").Get<Text>().Content);
        Assert.True(Shop.Object.GetInChildren<ScrollView>().VerticalNormalizedPosition > 0.97f);
    }

    /// <summary>In a window the sections come over some frames: nobody sees the shop before all are there, and who comes back finds his place.</summary>
    [Fact]
    public void TheShopIsSeenWhole()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        Open("menu");
        Menu.GoToScreen(ScreenID.ShopGold);
        world.RunUntil(() => Shop.canvasGroup.Alpha > 0.05f);
        int sections = All<ShopTabController>().Count;
        hand.Wait(1);
        float place = Shop.Object.GetInChildren<ScrollView>().VerticalNormalizedPosition;
        Assert.Equal(All<ShopTabController>().Count, sections);
        Assert.InRange(sections, 6, 20);
        Menu.GoToScreen(ScreenID.Vip);
        hand.Wait(1);
        Menu.GoBack();
        hand.Wait(1);
        Assert.Equal((sections, place), (All<ShopTabController>().Count, Shop.Object.GetInChildren<ScrollView>().VerticalNormalizedPosition));
        Assert.InRange(place, -0.01f, 0.5f);
    }

    /// <summary>The small egg promises nothing.</summary>
    [Fact]
    public void OddsShowAPlateOnlyForWhatIsSure()
    {
        Open("menu");
        foreach (var chest in ShopChest.All)
        {
            var odds = PopupManager.Instance.ShowOdds(chest);
            Assert.Equal(chest.Sure.Any(), odds.Object.FindDeep("Note", includeInactive: false) != null);
            odds.Close();
            hand.Wait(1);
        }
    }

    /// <summary>They are free each day, also for who looks at them at midnight.</summary>
    [Fact]
    public void ANewDayBringsItsSpins()
    {
        Open("menu");
        while (FreeOffers.WheelSpin.IsOpen)
            FreeOffers.WheelSpin.Use(times: FreeOffers.WheelSpin.AtOnce);
        Menu.GoToScreen(ScreenID.ShopDiamond);
        hand.Wait(1);
        int free = LuckyWheelData.FreeSpins;
        Assert.Contains(All<Text>(), text => text.Content == SpinsLeft());
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1));
        hand.Wait(3);
        Assert.True(LuckyWheelData.FreeSpins > free);
        Assert.Contains(All<Text>(), text => text.Content == SpinsLeft());

        static string SpinsLeft() => FBUtils.SafeStringFormat(Terms.Get("Shop/WheelFree"), LuckyWheelData.FreeSpins);
    }

    /// <summary>Also when it comes while the shop is on its way.</summary>
    [Fact]
    public void ASecondWayIsFollowed()
    {
        Open("menu");
        for (int frames = 0; frames < 16; frames += 3)
        {
            Menu.GoToScreen(ScreenID.ShopSoulstone);
            world.Frames(frames);
            Menu.GoToScreen(ScreenID.ShopGold);
            hand.Wait(2);
            Assert.Equal((frames, "Gold"), (frames, All<Toggle>().Single(toggle => toggle.On).Object.Find("Label").Get<Text>().Content));
            Menu.GoHome();
            hand.Wait(1);
        }
    }

    /// <summary>In a window the shop is made while the player looks at home. He has not been there.</summary>
    [Fact]
    public void AShopThatIsMadeReadyLooksAtNothing()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        DataManager.ResetToDefault();
        new SceneObject("Player").Add(new SamplePlayer { map = 40 });
        int news = Save.shopData.NewsOf(ShopTabId.ChapterPack);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        Homecomer.ComeHome(world);
        world.RunUntil(() => !Menu.IsGettingReady);
        Assert.NotNull(Menu.Object.GetInChildren<ShopPanelController>(includeInactive: true));
        Assert.Equal(news, Save.shopData.NewsOf(ShopTabId.ChapterPack));
        Menu.GoToScreen(ScreenID.ShopSoulstone);
        hand.Wait(2);
        Assert.InRange(Save.shopData.NewsOf(ShopTabId.ChapterPack), 0, news - 1);
    }

    /// <summary>Between two free ones a common egg can have a price.</summary>
    [Fact]
    public void TheTableCanSellCommonEggs()
    {
        Open("menu");
        var chest = ShopChest.DroneEgg;
        Assert.False(chest.IsForSale);
        GameInformation.instance.shopInfo.priceInfoCommonChestDrone = new() { currency = PriceInfo.Currency.gold, price = 500 };
        Save.playerData.SetStackableItemNum(chest.Id, 0);
        FreeOffers.DroneEgg.Use(times: FreeOffers.DroneEgg.AtOnce);
        (Save.playerData.gold, int drones) = (600, Save.petData.listPetDetail.Count);
        Menu.GoToScreen(ScreenID.ShopPet);
        hand.Wait(2);
        var button = All<ShopPanelFreeEggRowController>()[0].Object.GetInChildren<ShopBuyButton>().Get<Button>();
        Assert.Equal("secondary", button.Role);
        button.Click();
        hand.Wait(0.5f);
        Assert.Equal((100, drones + 1), (Save.playerData.gold, Save.petData.listPetDetail.Count));
    }

    /// <summary>Operators can sell it for some hours, and ten of them for less.</summary>
    [Fact]
    public void AChestOfSomeHoursSaysSoAndGoes()
    {
        Open("menu");
        Save.playerData.SetStackableItemNum(ShopChest.StoneChest.Id, 0);
        string At(int hours) => DateTimeHelper.Instance.GetTimeNow().AddHours(hours).ToString("yyyy-MM-ddTHH:mm:ssZ");
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kValueMetaEventShipShardChest, $$"""
            { "eventId": "hours", "timeStart": "{{At(-1)}}", "timeExpire": "{{At(6)}}", "buyX1Price": 80, "buyX10Price": 700, "buyX10_OldPrice": 1000 }
            """);
        ApplicationManager.StartSeasons();
        var sale = Save.metaEvent_ShipShardChest;
        FreeOffers.ShipChest.Use();
        Menu.GoToScreen(ScreenID.ShopShipShard);
        hand.Wait(2);
        var texts = Shown();
        Assert.Contains("−30%", texts);
        Assert.Contains(texts, text => text.StartsWith("Ends in 5:59"));
        MovedClock.GoTo(sale.timeToInActive);
        hand.Wait(3);
        Assert.DoesNotContain("Soul Stone Chest", Shown());

        static List<string> Shown()
        {
            List<Text> found = [];
            All<ShopPanelRowController>().ForEach(row => row.Object.GetAllInChildren(found));
            return found.ConvertAll(text => text.Content);
        }
    }

    /// <summary>Operators can hold one for an hour of the day: a button takes what it says.</summary>
    [Fact]
    public void PricesFollowASaleThatTurnsWhileTheShopIsOpen()
    {
        var today = DateTimeHelper.Instance.GetTimeNow().Date;
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kValueMetaEvent05,
            $$"""{ "eventId": "tea", "timeStart": "{{today:yyyy-MM-dd}}T16:00:00Z", "timeExpire": "{{today:yyyy-MM-dd}}T17:00:00Z", "percentDecreasePetEgg": 20 }""");
        Open("late");
        Save.playerData.SetStackableItemNum(ShopChest.FineDroneEgg.Id, 0);
        Save.playerData.Diamond = 10_000;
        Menu.GoToScreen(ScreenID.ShopPet);
        hand.Wait(2);
        foreach (var (hour, price) in new[] { (15, 900), (16, 720), (17, 900) })
        {
            MovedClock.GoTo(today.AddHours(hour));
            hand.Wait(1);
            var ten = All<ShopPanelRowController>()[0].Object.FindDeep("Ten");
            Assert.Contains($"> {price}<", ten.Get<Button>().Caption);
            int diamonds = Save.playerData.Diamond;
            hand.Click(ten);
            hand.Wait(1);
            Assert.Equal((hour, price), (hour, diamonds - Save.playerData.Diamond));
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
        }
    }

    /// <summary>What is free in them now and then calls nobody who cannot have it; what he holds does.</summary>
    [Fact]
    public void OnlyChestsThatAreThereCallThePlayer()
    {
        Open("late");
        foreach (var chest in ShopChest.All)
            Save.playerData.SetStackableItemNum(chest.Id, 0);
        foreach (var free in (FreeOffer[])[FreeOffers.DroneEgg, FreeOffers.GearChest])
            free.Use(times: free.AtOnce);
        Save.storyModeData.currentMap = 80;
        Save.GachaData.SeeWeek();
        Assert.Equal((NoticeBadgeType.Red, NoticeBadgeType.Red), Called());
        Save.metaEvent_ShipShardChest.stageUnlock = int.MaxValue;
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kEnableGachaWheel, "1");
        Save.metaEvent_GachWheel = new() { timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(1) };
        Assert.True(ShopChest.IsWheelInstead);
        Assert.Equal((NoticeBadgeType.None, NoticeBadgeType.None), Called());
        Save.playerData.SetStackableItemNum(ShopChest.StoneChest.Id, 1);
        Assert.Equal((NoticeBadgeType.None, NoticeBadgeType.Red), Called());

        static (NoticeBadgeType, NoticeBadgeType) Called() => (Save.shopData.NoticeOf(ShopTabId.Gacha), Save.shopData.NoticeOf(ShopTabId.ShipShardChest));
    }

    /// <summary>Who has drones is not told that he has none.</summary>
    [Fact]
    public void WhoWantsMoreDronesComesToTheirEggs()
    {
        Open("menu");
        DroneSteps.OpenShop();
        hand.Wait(0.5f);
        Assert.NotEqual(Terms.Get("UI/BuyMoreDrone"), world.Root.FindDeep("Message", includeInactive: false)?.Get<Text>()?.Content);
        hand.Click(world.Root.FindDeep("Submit", includeInactive: false));
        hand.Wait(3);
        Assert.Contains(All<ShineSweep>(), IsOfRow);
    }

    /// <summary>A designer adds a line to the shop's table.</summary>
    [Fact]
    public void WhatElseTheTableNamesIsSold()
    {
        GameInformation.instance.shopInfo.eggInfos.Add(new() { itemId = ItemInfo.ItemID.petEgg3, priceInfo = new(PriceInfo.Currency.diamond, 70), x10MultiPrice = 9 });
        Open("menu");
        Menu.GoToScreen(ScreenID.ShopPet);
        hand.Wait(2);
        Assert.Contains("Event Drone Egg", All<Text>().Select(text => text.Content));
        Save.playerData.Diamond = 1000;
        Assert.Equal((10, 370), (ShopChest.Of(ItemInfo.ItemID.petEgg3).Buy(10).Take().Count, Save.playerData.diamond));
    }

    /// <summary>The way to the shop shows the best that is held, and leads to it.</summary>
    [Fact]
    public void WhoHoldsSomeIsLedToTheBest()
    {
        Open("menu");
        foreach (var chest in ShopChest.All)
            Save.playerData.SetStackableItemNum(chest.Id, 0);
        Assert.False(Save.playerData.IsAnyFreeOpenChest);
        Save.playerData.SetStackableItemNum(ShopChest.DroneEgg.Id, 2);
        Save.playerData.SetStackableItemNum(ShopChest.FineDroneEgg.Id, 1);
        Save.playerData.SetStackableItemNum(ShopChest.StoneChest.Id, 1);
        Assert.True(Save.playerData.IsAnyFreeOpenChest);
        Menu.GoToScreen(ScreenID.ShopSoulstone);
        hand.Wait(2);
        Assert.Equal("Ships", All<Toggle>().Single(toggle => toggle.On).Object.Find("Label").Get<Text>().Content);
    }

    /// <summary>Also with a full bag, as long as only drones come.</summary>
    [Fact]
    public void OnePressOpensAllEggs()
    {
        Open("late");
        while (Save.inventoryData.totalEquipmentSlotsEmpty > 0)
            Save.inventoryData.AddEquipment(new(ItemInfo.ItemID.Equipment_Weapon_00, Rarity.Common), null);
        foreach (var chest in ShopChest.All)
            Save.playerData.SetStackableItemNum(chest.Id, chest.IsOfDrones ? 2 : 0);
        foreach (var free in (FreeOffer[])[FreeOffers.GearChest, FreeOffers.FineGearChest])
            free.Use(times: free.AtOnce);
        Menu.GoToScreen(ScreenID.CashShop);
        hand.Wait(2);
        int drones = Save.petData.listPetDetail.Count;
        Shop.Object.GetInChildren<ShopChestsController>().OnTakeClicked();
        Assert.InRange(Save.petData.listPetDetail.Count, drones + 4, drones + 6);
        Assert.Empty(ShopChest.Waiting);
        hand.Wait(1);
    }

    /// <summary>By the price of the flight that is next; a full can goes before what costs diamonds.</summary>
    [Fact]
    public void FuelIsCountedInFlightsOfToday()
    {
        Open("late");
        // While the Fuel Fair runs, the price before it stands there.
        Save.EventOf(IEventData.Type.MetaEvent_03).timeToInActive = DateTimeHelper.Instance.GetTimeNow();
        Save.playerData.staminaInfo.stamina = 94;
        Assert.Equal(["4 flights", "12 flights"], Notes());
        Save.playerData.staminaPackCount = 1;
        Assert.Equal(["4 flights", "Full cans: 1"], Notes());
        hand.Click(world.Root.FindDeep("Large", includeInactive: false).Find("Take"));
        hand.Wait(1);
        Assert.Equal((0, 94 + Save.playerData.maxStamina), (Save.playerData.staminaPackCount, Purse.Of(ItemInfo.ItemID.stamina)));

        string[] Notes()
        {
            PopupManager.Instance.CloseAll();
            hand.Wait(1);
            ApplicationManager.PromptForBuyStamina(0);
            hand.Wait(1);
            return [.. new[] { "Small", "Large" }.Select(name => world.Root.FindDeep(name, includeInactive: false).Find("Note").Get<Text>().Content)];
        }
    }

    /// <summary>By waiting the tank fills, too: nobody is sold more than it takes by then.</summary>
    [Fact]
    public void FuelOnSaleFollowsTheTank()
    {
        Open("late");
        Save.playerData.staminaInfo.stamina = 0;
        string atFirst = Look();
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow() + Save.playerData.TimeUntilStamina(Save.playerData.maxStamina - 1));
        hand.Wait(1.5f);
        string shown = Amount();
        Assert.NotEqual(atFirst, shown);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        Assert.Equal(Look(), shown);

        string Look()
        {
            ApplicationManager.PromptForBuyStamina(0);
            hand.Wait(1);
            return Amount();
        }

        string Amount() => world.Root.FindDeep("Large", includeInactive: false).Find("Amount").Get<Text>().Content;
    }

    /// <summary>With less in it one press is enough.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyBuysFuelForAFullTankByOnePress(bool isFull)
    {
        Open("late");
        Save.playerData.staminaInfo.stamina = isFull ? Save.playerData.maxStamina : 0;
        int diamonds = Save.playerData.diamond;
        ApplicationManager.PromptForBuyStamina(0);
        hand.Wait(1);
        hand.Click(world.Root.FindDeep("Small", includeInactive: false).Find("Take"));
        hand.Wait(1);
        Assert.Equal((isFull, isFull), (Save.playerData.diamond == diamonds, PopupManager.Instance.Object.GetInChildren<PopupConfirmPurchase>() != null));
    }

    /// <summary>The packs that begin again by themselves stand behind those that "Claim all" has taken.</summary>
    [Fact]
    public void TheArrowLeadsToGiftsOfTheBandAndACanIsTold()
    {
        Open("late");
        foreach (var pack in Save.cashShopData.specialPacks.Where(pack => pack.packageId.StartsWith("post")))
            StoreGoods.Complete(pack.packageId);
        Menu.GoToScreen(ScreenID.ShopDiamond);
        hand.Wait(2);
        var band = Shop.Object.GetInChildren<SpecialPackController>().Object;
        var next = band.FindDeep("Next");
        for (int page = 0; page < 5; page++)
        {
            Assert.True(band.GetInChildren<NoticeBadgeManager>().IsShowingBadgeForPanel(next.Frame));
            hand.Click(next);
            hand.Wait(1);
        }
        var packs = new List<PackCardUi>();
        band.GetAllInChildren(packs);
        var can = packs.Find(pack => pack.Object.FindDeep("Name").Get<Text>().Content == Terms.Get("Offer/Round1")).Object.Find("Buy");
        hand.Click(can);
        hand.Wait(0.5f);
        Assert.StartsWith("Full cans: 1", PopupManager.Instance.Object.GetInChildren<ToastController>().Words);
        // The next press there stops it, and asks.
        hand.Click(can);
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.True(Save.cashShopData.specialPacks.Find(pack => pack.packageId == "round1").isSubscribed);
    }

    /// <summary>Whoever lacks it buys once and is back where he wanted to fly: nothing leads on to buy more and more.</summary>
    [Fact]
    public void FuelForAFlightIsBoughtOnce()
    {
        Open("late");
        Save.playerData.staminaInfo.stamina = 0;
        var battle = Menu.Object.FindDeep("Battle", includeInactive: false);
        hand.Click(battle);
        hand.Wait(1);
        int diamonds = Save.playerData.diamond;
        hand.Click(world.Root.FindDeep("Small", includeInactive: false).Find("Take"));
        hand.Wait(1);
        Assert.True(Save.playerData.diamond < diamonds);
        Assert.False(PopupManager.Instance.HasActivePopup);
        Assert.True(Hand.Reaches(battle));
    }

    /// <summary>The diamonds that he lacks for it bring a VIP level, and that fills the tank.</summary>
    [Fact]
    public void FuelThatComesFromElsewhereIsNotSoldAgain()
    {
        Open("menu");
        (Save.playerData.staminaInfo.stamina, Save.playerData.diamond, Save.playerData.vipData.vipPoint) = (0, 0, 9);
        var battle = Menu.Object.FindDeep("Battle", includeInactive: false);
        hand.Click(battle);
        hand.Wait(1);
        hand.Click(world.Root.FindDeep("Large", includeInactive: false).Find("Take"));
        hand.Wait(1);
        hand.Click(world.Root.FindDeep("Buy", includeInactive: false).Find("Take"));
        hand.Wait(1);
        while (world.Root.FindDeep("Collect", includeInactive: false) is { } collect)
        {
            hand.Click(collect);
            hand.Wait(1);
        }
        Assert.False(PopupManager.Instance.HasActivePopup);
        Assert.True(Hand.Reaches(battle));
    }

    private static bool IsOfRow(ShineSweep light) => light.Object.Get<ShopPanelRowController>() != null;

    private static List<T> All<T>() where T : Component
    {
        List<T> found = [];
        Shop.Object.GetAllInChildren(found);
        return found;
    }

    private void Open(string page)
    {
        Scenes.LoadNow($"gallery/{page}");
        hand.Wait(1);
        Menu.GoHome();
        hand.Wait(0.5f);
    }

    /// <summary>A drone has hatched in the kiln.</summary>
    /// <returns>Where it is welcomed.</returns>
    private Vector2 Bake()
    {
        Open("late");
        Save.playerData.Diamond = 10_000;
        Menu.GoToScreen(ScreenID.Kiln);
        hand.Wait(1);
        hand.Click(Menu.Object.GetInChildren<KilnPanelController>().Object.Find("Sheet/One"));
        Assert.True(hand.Until(() => PopupManager.Instance.Object.GetInChildren<PopupOpened>()?.Object.Find("Panel") is { ActiveInScene: true }, seconds: 8));
        hand.Wait(1);
        return PopupManager.Instance.Object.GetInChildren<PopupOpened>().Object.Find("Panel/Sheet/Buttons/Collect").Frame.WorldBounds.Center;
    }
}
