/*
 * Runs the game's real screens in a simulated World and checks what a player finds when he returns
 * to something he has left. A Hand clicks, presses keys and lets time pass, while the tests reach
 * into the game's singletons to read and change its state. A test starts with Open, which loads a
 * gallery scene and goes home; it then opens a screen or popup, leaves it, often by
 * LookIntoTheShop, and compares what stands there afterwards with what stood there before. Shown
 * supplies that comparison for whole screens, as a sorted list of their texts.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Who looks into the shop, or is led elsewhere, comes back to what he has left. Who opens a screen finds it at its beginning.</summary>
public sealed class ComingBackTests : IDisposable
{
    /// <summary>
    /// xUnit builds this class anew for every test case, so no row of a theory sees what another
    /// has changed. The initializer runs before the constructor's body, which hands the world on to
    /// the hand.
    /// </summary>
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public ComingBackTests() => hand = new(world);

    private static MainMenuScreenController Menu => MainMenuScreenController.Current;

    public void Dispose()
    {
        // A test whose own assertions held still fails here if something was logged as an error.
        // The log is read before the world is disposed of.
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>
    /// Each row names the gallery scene to start from, the screen to open and the end of the path
    /// of the thing to click there. A new row needs a choice that changes some text of its screen,
    /// or ChooseAndComeBack stops before it has tested anything.
    /// </summary>
    [Theory]
    [InlineData("menu", ScreenID.BattlePass, "Tabs/Rewards")]
    [InlineData("menu", ScreenID.Mission, "Tabs/Gift")]
    [InlineData("menu", ScreenID.Vip, "Next")]
    [InlineData("menu", ScreenID.StoryMode, "Previous")]
    [InlineData("menu", ScreenID.PetList, "Left drone/Change")]
    [InlineData("menu", ScreenID.PombrelDetail, "Next")]
    [InlineData("first-week", ScreenID.FirstWeek, "Sheet/Day 1")]
    [InlineData("forge", ScreenID.SubmarineVolcano, "Dives/Dive 1")]
    [InlineData("forge", ScreenID.SubmarineVolcano, "Pages/Trade")]
    [InlineData("nests", ScreenID.TimeBox, "Sheet/Nest 3")]
    public void AScreenBeginsAnewOnlyWhenItIsOpened(string home, ScreenID screen, string choice)
    {
        Open(home);
        ChooseAndComeBack(() => Menu.GoToScreen(screen), choice);
    }

    /// <summary>
    /// These lists are opened by their path under "screens/" and not by a ScreenID, but the same
    /// rule holds for them: a way to the shop keeps the tab, a new opening does not.
    /// </summary>
    [Theory]
    [InlineData("drones", "Tabs/Shards")]
    [InlineData("gear", "Tabs/Jewels")]
    [InlineData("gear", "Sheet/Sets")]
    public void AListShowsAllWhenItIsOpened(string screen, string choice)
    {
        Open("menu");
        ChooseAndComeBack(() => Menu.Open<PanelController>($"screens/{screen}"), choice);
    }

    [Fact]
    public void ADroneShowsItsNumbersFirst()
    {
        Open("menu");
        var drone = DataManager.Instance.petData.listPetDetail.First(drone => !drone.IsFood);
        ChooseAndComeBack(() => DroneSteps.Open(drone, [drone]), "Tabs/Skills");
    }

    /// <summary>
    /// The delegate is run twice, since the two rules need two kinds of return. Coming back from
    /// the shop must show the chosen state, and calling open again after GoHome must show the first
    /// one. Any way of opening will do, as long as it can be repeated from home.
    /// </summary>
    private void ChooseAndComeBack(Action open, string choice)
    {
        open();
        hand.Wait(3);
        // Shown sorts the texts and drops their keys. A text that only moved to another place is
        // therefore no difference, while one that is missing, added or changed is.
        var atFirst = Shown();
        hand.Click(Find(Menu.Object, choice));
        hand.Wait(2);
        var chosen = Shown();
        // Guards the two comparisons below: if the choice changed no text, keeping it and
        // forgetting it would look the same.
        Assert.NotEqual(atFirst, chosen);

        LookIntoTheShop();
        hand.Wait(2);
        Assert.Equal(chosen, Shown());

        // GoHome ends the visit, so the next call of open counts as an opening and not as a
        // return.
        Menu.GoHome();
        hand.Wait(1);
        open();
        hand.Wait(3);
        Assert.Equal(atFirst, Shown());
    }

    /// <summary>Only who opens it, or finds another floor open, is led up from its foot.</summary>
    [Fact]
    public void TheTowerStaysWhereItWasLeft()
    {
        Open("tower");
        Menu.GoToScreen(ScreenID.Dungeon);
        hand.Wait(3);
        var list = Menu.Object.GetInChildren<UIMapList_Controller>().Object.GetInChildren<ScrollView>();
        // Where the list stands by itself after an opening is measured here and not written as a
        // number; the second opening below has to reach the same position.
        float atOpenFloor = list.VerticalNormalizedPosition;
        // Moves the list to the end opposite to the one where map 0 lies, which the last assertion
        // expects at position 0. If the return from the shop led the player to his floor again,
        // the list would no longer stand at 1.
        list.NormalizedPosition = new(0, 1);
        LookIntoTheShop();
        hand.Wait(2);
        Assert.Equal(1, list.VerticalNormalizedPosition, 0.01f);

        Menu.GoHome();
        hand.Wait(1);
        Menu.GoToScreen(ScreenID.Dungeon);
        hand.Wait(3);
        // The list variable still points to the object found on the first visit, so this also
        // relies on the screen being kept and shown again, not built anew.
        Assert.Equal(atOpenFloor, list.VerticalNormalizedPosition, 0.01f);

        // The open floor changes while the screen is in use. Now a mere return from the shop has
        // to move the list, although it kept its position a moment ago.
        DataManager.Instance.dungeonTowerOfTrialsData.currentMap = 0;
        LookIntoTheShop();
        hand.Wait(2);
        Assert.Equal(0, list.VerticalNormalizedPosition, 0.01f);
    }

    [Fact]
    public void WhoGoesOnWhileAScreenFadesInHasLeftIt()
    {
        Open("menu");
        Menu.GoToScreen(ScreenID.CashShop);
        var shop = Menu.Object.GetInChildren<ShopPanelController>();
        // Stops in the middle of the fade: the shop can be seen already, but isVisible is not set
        // yet. The second that passes after going on to the mail would be enough for a late end of
        // that fade to set it.
        Assert.True(hand.Until(() => shop.canvasGroup.Alpha > 0.2f, 3));
        Assert.False(shop.isVisible);
        Menu.GoToScreen(ScreenID.Mail);
        hand.Wait(1);
        Assert.False(shop.isVisible);
    }

    /// <summary>What was chosen to be given up, and what was chosen to be kept, which is dear to lose. The page begins anew for the next drone.</summary>
    [Fact]
    public void SkillsThatAreKeptStayKept()
    {
        Open("full-bag");
        var drones = DataManager.Instance.petData;
        // More than two skills are asked for, so that one can be kept while others remain to be
        // exchanged. The food added next makes sure that there is somebody to give for it.
        var drone = drones.listPetDetail.First(drone => drone.passiveSkills.Count > 2);
        drones.AddNewPet(IPetInfo.PetType.PetFoodSkill, 1);
        DroneSteps.ChangeSkills(drone);
        hand.Wait(1);
        var page = Menu.Object.GetInChildren<UIPetDetailUpgrade_SkillReroll_Controller>().Object;
        hand.Click(page.FindDeep("Keep", includeInactive: false));
        hand.Wait(0.2f);
        hand.Click(Menu.Object.GetInChildren<UIPetSelectionListController>().Places[0].Object);
        hand.Wait(0.5f);
        var chosen = Shown();
        // The expected line is put together from the game's own term, with 1 for the skill just
        // kept and the limit for this drone's stars, so a changed wording does not break the test.
        string kept = FBUtils.SafeStringFormat(Terms.Get("MountPetDetail/KeptCount"), 1, PetData.MaxSkillCanBeLocked(drone.levelEvolution));
        Assert.Contains(kept, chosen);
        hand.Click(page.FindDeep("Plus", includeInactive: false));
        hand.Wait(1);
        // Makes sure that the plus really led to the shop; otherwise the Escape below would close
        // the page itself and not return to it.
        Assert.Equal(ScreenTable.Of(ScreenID.ShopDiamond), Menu.Place);
        hand.Press(Key.Escape);
        hand.Wait(2);
        Assert.Equal(chosen, Shown());
        hand.Press(Key.Escape);
        hand.Wait(1);
        // It is the same drone again, so what clears the kept skill is the new opening and not a
        // change of drone.
        DroneSteps.ChangeSkills(drone);
        hand.Wait(1);
        Assert.DoesNotContain(kept, Shown());
    }

    /// <summary>Who has looked at a tab of the hangar knows what he has left there, also after a way to the shop, until there is more.</summary>
    [Fact]
    public void TheHangarCallsOnceForWhatWaitsThere()
    {
        Open("hangar");
        // This ship's stones are taken away now and given back near the end, which makes something
        // new turn up between two looks. The mark goes from Red to Still once the tab was shown
        // and left, stays Still after the shop, and is Red again when the stones are back.
        var ship = DataManager.Instance.mountData.listMountDetail.First(other => ShipWay.Of(other) is { Kind: ShipWayKind.League or ShipWayKind.Stones } && other.CanSummonV2());
        int stones = ship.soulStone;
        ship.soulStone = 0;
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(1);
        var hangar = Menu.Object.GetInChildren<UIUpgradeScreen>()!;
        Assert.Equal(NoticeBadgeType.Red, Mark());
        hangar.ShowTab(UIUpgradeScreen.Tab.Ships);
        hangar.ShowTab(UIUpgradeScreen.Tab.Ship);
        Assert.Equal(NoticeBadgeType.Still, Mark());
        LookIntoTheShop();
        Assert.Equal(NoticeBadgeType.Still, Mark());
        ship.soulStone = stones;
        LookIntoTheShop();
        Assert.Equal(NoticeBadgeType.Red, Mark());

        NoticeBadgeType? Mark() => Find(hangar.Object, "Tabs/Ships").GetInChildren<NoticeBadgeController>()?.currentType;
    }

    /// <summary>What is new among the drones stays so for their own screen; the gear beside them has been seen.</summary>
    [Fact]
    public void GearThatWasSeenIsKnownAfterAWayToTheDrones()
    {
        Open("full-bag");
        var save = DataManager.Instance;
        Menu.GoToScreen(ScreenID.PombrelDetailEquipment);
        hand.Wait(1);
        // Both are marked only after the gear screen has opened, so it is leaving that screen, not
        // entering it, that has to clear the gear. Open had already cleared the mark of the
        // drones.
        save.inventoryData.equipments[0].isNew = save.petData.listPetDetail[0].isNew = true;
        var hangar = Menu.Object.GetInChildren<UIUpgradeScreen>()!;
        hangar.ShowTab(UIUpgradeScreen.Tab.Drones);
        ((UIPetList_Controller)hangar.Page!).OnClickAll();
        Assert.DoesNotContain(save.inventoryData.equipments, piece => piece.isNew);
        Assert.True(save.petData.listPetDetail[0].isNew);
    }

    /// <summary>Any key puts a tooltip away, also while it makes room for a screen.</summary>
    [Fact]
    public void WhatHasClosedOnItsWayAsideDoesNotComeBack()
    {
        Open("menu");
        PopupManager.Instance.CreatePopupInfo(new TooltipText("Gold"));
        hand.Wait(0.5f);
        Menu.GoToScreen(ScreenID.ShopDiamond);
        // Pressed without any wait after GoToScreen, so the key meets the tooltip while it is
        // still on its way aside.
        hand.Press(Key.Down);
        hand.Wait(1);
        hand.Press(Key.Escape);
        hand.Wait(1);
        // A null place means that no screen stands over home. The Escape closed the shop, and the
        // tooltip did not return with it.
        Assert.Equal((null, false), (Menu.Place, PopupManager.Instance.HasActivePopup));
    }

    /// <summary>Gold costs diamonds, which are missing too. Those that come at once can be seen in the price; who goes to the shop for them is not told on the way back what he lacked.</summary>
    [Fact]
    public void WhatIsMissingIsNotToldAfterwards()
    {
        Open("menu");
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(1);
        var player = DataManager.Instance.playerData;
        (player.Gold, player.Diamond) = (0, 0);
        // Uses up free gold as often as AtOnce allows, after gold and diamonds were both set to 0,
        // so that the prompt names a price in diamonds that the player lacks.
        FreeOffers.Gold.Use(times: FreeOffers.Gold.AtOnce);
        ApplicationManager.PromptForBuyGold(5000);
        hand.Wait(1);
        var price = PopupManager.Instance.Object.GetInChildren<ShopBuyButton>().Get<Button>();
        Assert.Contains(Markup.Lack, price.Caption);
        hand.Click(price.Object);
        hand.Wait(1);
        // The diamonds arrive while the prompt is out of sight behind the shop. Its caption has to
        // be made again on the return, or it would still carry the mark of the lack.
        player.Diamond = 10_000;
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.DoesNotContain(Markup.Lack, price.Caption);

        player.Diamond = 0;
        hand.Click(price.Object);
        hand.Wait(1);
        var prompts = new List<PromptForMoneyController>();
        PopupManager.Instance.Object.GetAllInChildren(prompts);
        // Two prompts are open by now, the one for gold and the one for diamonds over it. The last
        // in the list is the upper one.
        hand.Click(prompts[^1].Object.FindDeep("Shop"));
        hand.Wait(1);
        // 50,000 is more than the 5,000 that were asked for. With the gold there, the prompt for
        // diamonds has lost its reason too, although the diamonds are still 0, so neither may
        // return.
        player.Gold = 50_000;
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal((ScreenTable.Of(ScreenID.PombrelDetail), false), (Menu.Place, PopupManager.Instance.HasActivePopup));
    }

    [Fact]
    public void WhoHasDoneAMissionIsNotSentForItAgain()
    {
        Open("menu");
        var missions = DataManager.Instance.missionData;
        // The mission must still be open, and its place must not be home, because "Go" has to lead
        // to another screen for the popup to be left at all.
        var mission = missions.dailyMissions.First(mission => !mission.CanBeClaimed && HomePanelController.PlaceOfMission(mission.GetMissionInfo().type) != ScreenID.Home);
        PopupManager.Instance.Open<MissionDetailPanelController>("popups/mission", popup => popup.Init(mission, isLater: false, _ => { }));
        hand.Wait(1);
        var detail = PopupManager.Instance.Object.GetInChildren<DailyMissionListRowController>();
        hand.Click(detail.ButtonGo);
        hand.Wait(1);
        Assert.False(detail.Object.ActiveInScene);
        // A number far beyond what a daily mission is expected to ask, so it is done whatever its
        // target is.
        missions.AddValueToOrderedMission(mission.GetMissionInfo().type, 1_000_000);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal((true, false), (detail.Object.ActiveInScene, detail.ButtonGo.Active));
    }

    /// <summary>At any moment of its show: while the egg drops, while it trembles, and while what came appears.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(1)]
    [InlineData(1.6f)]
    [InlineData(2.2f)]
    [InlineData(3)]
    public void AnOpeningThatIsLeftNeverLocksHome(float seconds)
    {
        Open("menu");
        PopupManager.Instance.ShowOpening(new([new(ItemInfo.ItemID.gold, 5), new(ItemInfo.ItemID.diamond, 5)]));
        hand.Wait(seconds);
        LookIntoTheShop();
        hand.Wait(1);
        // The pattern fails only for a cell that exists and is smaller than full size. If no cell
        // is left, the value is null and the line holds.
        Assert.True(PopupManager.Instance.Object.GetInChildren<RewardCellController_v2>() is not { Object.LocalScale.X: < 1 });
        // After the longer waits the show may have ended by itself. Where it has not, a single
        // Escape has to be enough.
        if (PopupManager.Instance.HasActivePopup)
            hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>"Go" leads away from a popup, which then shows what was done there.</summary>
    [Theory]
    [InlineData("menu")]
    [InlineData("fireworks")]
    public void AMissionThatWasDoneOnTheWayIsDone(string home)
    {
        Open(home);
        if (home == "menu")
        {
            Menu.GoToScreen(ScreenID.BattlePass);
            hand.Wait(1);
            MissionIn(Menu.Object).OnClickButtonDetailPanel();
        }
        else
        {
            PopupManager.Instance.Open<Event_Firework_PopupGetToken>("popups/fireworks-tokens", popup => popup.Init(DataManager.Instance.metaEvent_Fireworks));
        }
        hand.Wait(1);
        MissionIn(PopupManager.Instance.Object).OnClickButtonGo();
        hand.Wait(1);
        Assert.Equal(ScreenTable.Of(ScreenID.TimeBox), Menu.Place);
        // Done by hand while the nests are open; the popup that was left behind has to notice it
        // on the return.
        DataManager.Instance.missionData.AddValueToOrderedMission(MissionInfomation.MissionValueType.OpenEgg, 5);
        Menu.GoBack();
        hand.Wait(1);
        Assert.False(MissionIn(PopupManager.Instance.Object).ButtonGo.Active);

        static DailyMissionListRowController MissionIn(SceneObject place)
        {
            // Rows out of sight are searched as well, and a row without a mission is passed over
            // by the null check. The search is repeated at each call, so it reads the row as it
            // stands then.
            var rows = new List<DailyMissionListRowController>();
            place.GetAllInChildren(rows, includeInactive: true);
            return rows.Find(row => row.missionDetail?.IsOfType(MissionInfomation.MissionValueType.OpenEgg) == true)!;
        }
    }

    /// <summary>The rows behind the popup have changed their places by then.</summary>
    [Fact]
    public void AnAchievementThatWasReachedOnTheWayIsClaimedWhereItWasLookedAt()
    {
        Open("menu");
        Menu.GoToScreen(ScreenID.Mission);
        hand.Wait(1);
        // The achievement is held by reference and its row is found by it, so the order of the
        // rows does not matter for the first click.
        var wheel = DataManager.Instance.achievementData.achievements.Find(achievement => achievement.IsOfType(AchievementValueType.RollLuckyWheel))!;
        var rows = new List<AchievementRowController>();
        Menu.Object.GetAllInChildren(rows);
        hand.Click(rows.Find(row => row.achievementDetail == wheel)!.Object);
        hand.Wait(1);
        var popup = PopupManager.Instance.Object.GetInChildren<AchievementDetailPanelController>()!.Object;
        hand.Click(popup.FindDeep("Go", includeInactive: false));
        hand.Wait(1);
        // Adds just the current target, which completes one step. A claim by the popup then leaves
        // Claimed at 1; had it claimed for whatever row now stands in that place, this would
        // remain 0.
        DataManager.Instance.achievementData.AddValueToAchievement(AchievementValueType.RollLuckyWheel, wheel.GetCurrentTarget());
        Menu.GoBack();
        hand.Wait(1);
        hand.Click(popup.FindDeep("Claim", includeInactive: false));
        hand.Wait(1);
        Assert.Equal(1, wheel.Steps.Claimed);
    }

    [Fact]
    public void AnEggGoesOnHatchingAfterAWayToTheShop()
    {
        Open("nests");
        var nest = DataManager.Instance.inventoryData.eggStoreData.slots.First(nest => nest.status == EggStatus.Hatching);
        var popup = PopupManager.Instance.Open<EggRemoveController>("popups/egg-remove", popup => popup.Init(nest, () => { }))!;
        hand.Wait(0.5f);
        LookIntoTheShop();
        string before = Time();
        // Ten minutes pass at once. The text can only differ if the popup goes on counting after
        // it came back.
        MovedClock.GoTo(DateTimeHelper.Instance.ClockNow.AddMinutes(10));
        hand.Wait(0.1f);
        Assert.NotEqual(before, Time());

        string Time() => popup.Object.FindDeep("Time").Get<Text>().Content;
    }

    /// <summary>A question stands on the hangar's platform, and two popups over it lead to the shop.</summary>
    [Fact]
    public void EscapeClosesWhatCameBackBeforeTheQuestionBehindIt()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        Open("menu");
        Menu.GoToScreen(ScreenID.PetList);
        hand.Wait(1);
        hand.Click(Find(Menu.Object, "Left drone/Change"));
        hand.Wait(0.5f);
        var drones = Menu.Object.GetInChildren<UIPetList_Controller>();
        PopupManager.Instance.CreatePopupElementInfo();
        hand.Wait(0.5f);
        LookIntoTheShop();
        // LookIntoTheShop has pressed Escape once itself, to leave the shop. The popup must be
        // back after that, and the question must still wait behind it.
        Assert.True(PopupManager.Instance.HasActivePopup);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal((false, true), (PopupManager.Instance.HasActivePopup, drones.IsAsking));
        hand.Press(Key.Escape);
        Assert.False(drones.IsAsking);
    }

    [Theory]
    [InlineData(0.05f, false)]
    [InlineData(0.15f, false)]
    [InlineData(0.5f, true)]
    public void AQuestionThatNobodyHasSeenIsNotAskedOnTheNextVisit(float seconds, bool isAsked)
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        Open("menu");
        var drone = DataManager.Instance.petData.IdleDrones.First(drone => !drone.IsFood);
        DroneSteps.TakeAlong(drone);
        // The seconds of each row count from the first trace of the fade. After 0.05 and 0.15 the
        // question is not asked yet, after 0.5 it is; in all three cases the next visit starts
        // without the list that asks.
        Assert.True(hand.Until(() => Menu.Object.GetInChildren<UIUpgradeScreen>() is { canvasGroup.Alpha: > 0.01f }, 3));
        hand.Wait(seconds);
        Assert.Equal(isAsked, Menu.Object.GetInChildren<UIPetList_Controller>().IsAsking);
        Menu.GoBack();
        hand.Wait(1);
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(1);
        Assert.Null(Menu.Object.GetInChildren<UIPetList_Controller>());
    }

    /// <summary>They were on their way to the bar when the player went on.</summary>
    [Fact]
    public void StarsThatNobodyHasSeenArriveAreCounted()
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        Open("menu");
        Menu.GoToScreen(ScreenID.StoryMode);
        hand.Wait(2);
        // An ordinary visit first tells what the full count looks like, as the measure for the
        // end.
        string full = Bar();
        Menu.GoHome();
        hand.Wait(1);
        var story = DataManager.Instance.storyModeData;
        (story.numChangeStar, story.oldMapSelected) = (3, story.currentMap - 1);
        Menu.GoToScreen(ScreenID.StoryMode);
        // The pending stars are taken from the save as soon as their show begins, while the bar
        // still shows the lower count. Leaving at that moment must not lose them.
        Assert.True(hand.Until(() => story.numChangeStar == 0, 5));
        Assert.NotEqual(full, Bar());
        hand.Wait(0.1f);
        Menu.GoToScreen(ScreenID.PombrelDetail);
        Assert.True(hand.Until(() => Menu.Object.GetInChildren<UIUpgradeScreen>() is { canvasGroup.Alpha: > 0.01f }, 3));
        hand.Press(Key.Escape);
        hand.Wait(2);
        Assert.Equal(full, Bar());

        string Bar()
        {
            var bars = new List<ChapterRewardUnlockController>();
            Menu.Object.GetAllInChildren(bars);
            // The extra bar is of a more special type and would be found too. Single throws unless
            // exactly one other remains.
            return bars.Single(static bar => bar is not ChapterRewardExtraUnlockController).Object.FindDeep("Count").Get<Text>().Content;
        }
    }

    /// <summary>
    /// The usual way out and back. It starts from any screen or popup and ends where it began,
    /// provided that nothing over the shop takes the Escape.
    /// </summary>
    private void LookIntoTheShop()
    {
        Menu.GoToScreen(ScreenID.ShopDiamond);
        hand.Wait(1);
        hand.Press(Key.Escape);
        hand.Wait(1);
    }

    private void Open(string home)
    {
        Scenes.LoadNow($"gallery/{home}");
        hand.Wait(2);
        // Some scenes bring popups or screens of their own. Both are put away, so a test starts
        // from home whichever scene it names.
        PopupManager.Instance.UnActiveAllPopups();
        Menu.GoHome();
        hand.Wait(1);
        // What is new says so until somebody has been there.
        DataManager.Instance.petData.listPetDetail.ForEach(drone => drone.isNew = false);
    }

    /// <summary>The first object at the end of such a path.</summary>
    private static SceneObject Find(SceneObject below, string path)
    {
        // The slash put before both sides makes whole names match: "Tabs/Gift" fits
        // ".../Tabs/Gift" but not ".../SubTabs/Gift". Where nothing fits, First throws and the
        // test ends there.
        var found = new List<RectFrame>();
        below.GetAllInChildren(found);
        return found.Select(frame => frame.Object).First(thing => $"/{thing.PathInScene}".EndsWith($"/{path}"));
    }

    /// <summary>Texts of the screen that stands open, without marks that call and what counts down.</summary>
    private List<string> Shown() => [.. Appearance.Of(world).Where(part => part.Key.EndsWith(".Text") && !part.Key.Contains("/notice-badge#") && !part.Key.Contains("/New#")).Select(part => part.Value).Order()];
}
