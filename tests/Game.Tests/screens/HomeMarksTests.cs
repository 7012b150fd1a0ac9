using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The marks that call a player who has come far.</summary>
public sealed class HomeMarksTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public HomeMarksTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/late");
        hand.Wait(3);
        PopupManager.Instance.CloseAll();
    }

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    private static SeenNews Seen => DataManager.Instance.seenNews;

    public void Dispose() => world.Dispose();

    [Fact]
    public void WhatThePlayerHasSeenKeepsAStillMarkAndOnlyMoreCallsAgain()
    {
        Assert.Equal(NoticeBadgeType.Red, Letters(2));
        Seen.Look("Letters", 2);
        Assert.Equal(NoticeBadgeType.Still, Letters(2));
        Assert.Equal(NoticeBadgeType.Still, Letters(1));
        Assert.Equal(NoticeBadgeType.Red, Letters(2));
        Seen.Look("Letters", 2);
        Assert.Equal(NoticeBadgeType.None, Seen.MarkOf("Letters", NoticeBadgeType.None, 0));
        Assert.Equal(NoticeBadgeType.Red, Letters(1));

        static NoticeBadgeType Letters(int count) => Seen.MarkOf("Letters", NoticeBadgeType.Red, count);
    }

    /// <summary>The way to a bank says which one it is, and moves until the last one is open.</summary>
    [Fact]
    public void ThePiggyHopsUntilAllBanksAreOpen()
    {
        var save = DataManager.Instance;
        save.metaEvent_PiggyBankStages.Clear();
        GameInformation.instance.Festival.Begin(IEventData.Type.MetaEvent_PiggyBankStage_2);
        world.Root.GetInChildren<HomePanelController>().RefreshEntries();
        var way = world.Root.FindDeep("Small piggy").Get<PiggyEntry>();
        Assert.Equal([Terms.Get("Events/SmallPiggyShort"), MetaEvent_PiggyBank_Stage.Shown.First().Title], Enumerable.Repeat(way.Object.Get<Button>().Caption, 2));
        world.Root.FindDeep("More").Get<Button>().Click();
        Assert.True(HasMoved());
        MetaEvent_PiggyBank_Stage.Shown.First().Open();
        world.Root.GetInChildren<HomePanelController>().RefreshEntries();
        Assert.False(way.Object.Active && HasMoved());

        bool HasMoved()
        {
            var icon = way.Object.Find("Icon");
            var places = new HashSet<Vector2>();
            for (int i = 0; i < 400; i++)
            {
                world.Frame();
                places.Add(icon.LocalPosition);
            }
            return places.Count > 1;
        }
    }

    /// <summary>What is done on home itself can be the very mission that stands there.</summary>
    [Fact]
    public void TheMissionFollowsTheNestsBelowIt()
    {
        var save = DataManager.Instance;
        var nests = save.inventoryData.eggStoreData;
        nests.slots.ForEach(static nest => nest.ResetData());
        (nests.slots[0].status, nests.slots[0].egg) = (EggStatus.NewEgg, ItemInfo.ItemID.goldEgg);
        save.missionData.AllStarterMissions = save.missionData.currentStarterMissions = [];
        save.missionData.dailyMissions = [new HatchTwo()];
        var home = world.Root.GetInChildren<HomePanelController>();
        home.RefreshEntries();
        var progress = world.Root.GetInChildren<HomeMission>().Object.FindDeep("Count").Get<Text>();
        Assert.Equal("0/2", progress.Content);
        hand.Click(world.Root.GetInChildren<HomeNests>().Object.GetInChildren<EggController>().Object);
        hand.Wait(0.5f);
        Assert.Equal((EggStatus.Hatching, "1/2"), (nests.slots[0].status, progress.Content));
    }

    /// <summary>The egg that is shown is none of those behind it.</summary>
    [Fact]
    public void EggsWithoutAPlaceOfTheirOwnAreCountedOnce()
    {
        var eggs = DataManager.Instance.inventoryData.eggStoreData.slots.Take(4).ToList();
        eggs.ForEach(nest => (nest.status, nest.egg) = (EggStatus.NewEgg, ItemInfo.ItemID.goldEgg));
        var button = Assets.Load<Template>("screens/home/more-eggs").Instantiate<ButtonDroneEggsController>();
        button.Object.SetParent(world.Root);
        button.Show(eggs, _ => { }, () => { });
        Assert.Equal("+3", button.Object.FindDeep("Count").Get<Text>().Content);
    }

    /// <summary>After all that the ship itself can do: what each thing leads to, and the mark of the hangar's drones.</summary>
    [Theory]
    [InlineData("nothing", "", NoticeBadgeType.None)]
    [InlineData("a drone that can merge", "MountPetDetail/Merge", NoticeBadgeType.Green)]
    [InlineData("the shards of a drone", "UI/NewDrone", NoticeBadgeType.Red)]
    [InlineData("a better piece", "UI/WearGear", NoticeBadgeType.None)]
    [InlineData("a showy piece", "", NoticeBadgeType.None)]
    public void TheButtonUnderTheShipNamesTheNextStep(string thing, string term, NoticeBadgeType ofDrones)
    {
        var save = DataManager.Instance;
        var (ship, drones, bag) = (save.mountData.currentMountDetail, save.petData, save.inventoryData);
        (ship.levelEvolution, ship.level, save.mountData.newShipNotifyCount) = (ship.levelEvolutionMax, MountData.levelMax(ship.levelEvolutionMax), 99);
        save.mountData.newShipNotifyAdded = save.mountData.listMountDetail.ConvertAll(other => other.mountType);
        PetDetail[] squad = [drones.currentPetOnLeftDetail, drones.currentPetOnRightDetail];
        drones.listPetDetail.RemoveAll(drone => !squad.Contains(drone));
        foreach (var drone in squad)
            (drone.isNew, drone.level) = (false, 1);
        drones.petShards.Clear();
        bag.equipments.Clear();
        var kinds = DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().GroupBy(kind => kind.ItemType).Select(kinds => kinds.First()).ToList();
        foreach (var kind in kinds.Concat(kinds))
            bag.AddEquipment(new(kind.id, Rarity.Common) { level = 1 }, null);
        ship.WearBest();
        save.playerData.Gold = 1_000_000;
        if (thing == "a drone that can merge")
        {
            squad[0].level = squad[0].levelCap;
            for (int i = 0; i < squad[0].levelEvolution; i++)
                drones.AddNewPet(squad[0].petType, squad[0].levelEvolution).isNew = false;
        }
        else if (thing == "the shards of a drone")
            drones.petShards.Add(new() { petType = IPetInfo.PetType.Pet_03, quantity = 1000 });
        else if (thing.EndsWith("piece"))
        {
            var stat = thing == "a better piece" ? EquipmentItemStatId.IncreaseMountAttack : EquipmentItemStatId.IncreaseGold;
            bag.AddEquipment(new(kinds[0].id, Rarity.Rare) { level = 9, isNew = true, primaryStat = new() { id = stat, value = 50 } }, null);
        }

        world.Root.GetInChildren<HomePanelController>()!.CheckStatusShipManager();
        var button = world.Root.FindDeep("Next step", includeInactive: true)!;
        Assert.Equal(term == "" ? "" : Terms.Get(term), button.Active ? button.Get<Button>()!.Caption : "");
        Assert.Equal(ofDrones, new HangarNotices().Of(UIUpgradeScreen.Tab.Drones));
        if (thing != "a better piece")
            return;
        // The golden button there does what this one says, and is golden no more.
        hand.Wait(0.5f);
        hand.Click(button);
        hand.Wait(1.5f);
        var best = world.Root.GetInChildren<UIMountDetailEquipmentListController>()!.Object.Find("Best")!.Get<Button>()!;
        Assert.Equal("primary", best.Role);
        hand.Press(Key.Enter);
        Assert.Equal((true, "secondary"), (ship.IsEquipEquipment(bag.equipments[^1].id), best.Role));
    }

    /// <summary>Also while another one waits to be taken, which has been announced often enough.</summary>
    [Fact]
    public void WhatMakesTheShipStrongerLeadsToThatShip()
    {
        var (save, home) = (DataManager.Instance, world.Root.GetInChildren<HomePanelController>()!);
        var ship = save.mountData.currentMountDetail;
        save.storyModeData.currentMap = 40;
        save.petData.listPetDetail.ForEach(static drone => drone.isNew = false);
        save.inventoryData.equipments.Clear();
        (save.mountData.newShipNotifyAdded, save.mountData.newShipNotifyCount) = (save.mountData.listMountDetail.ConvertAll(static other => other.mountType), 99);
        (save.playerData.Gold, ship.level) = (1_000_000, 1);
        home.CheckStatusShipManager();
        Assert.NotNull(save.mountData.ShipToCall);
        hand.Wait(0.5f);
        hand.Click(world.Root.FindDeep("Next step")!);
        hand.Wait(1);
        Assert.Same(ship, world.Root.GetInChildren<UIMountDetail_Controller>()!.mountDetail);
        hand.Press(Key.Enter);
        hand.Wait(0.5f);
        Assert.True(ship.level > 1);
    }

    /// <summary>The fold gives its entries another size.</summary>
    [Fact]
    public void WhoLeavesTheFoldStandsInLineWithTheOthers()
    {
        var fold = world.Root.GetInChildren<CollapseMenuView>()!;
        var column = fold.Object.Find("Column")!;
        var places = Places();
        column.Children.First(way => way.Active).Active = false;
        fold.Arrange();
        hand.Wait(0.2f);
        Assert.Equal(places, Places());

        List<Vector2> Places() => column.Children.Where(way => way.Active).Select(way => way.Position).ToList();
    }

    /// <summary>Its dim would take all presses.</summary>
    [Fact]
    public void AFoldThatIsCutOffLeavesNothingOverHome()
    {
        var fold = world.Root.GetInChildren<CollapseMenuView>()!;
        var home = world.Root.GetInChildren<HomePanelController>()!;
        fold.OnClick();
        hand.Wait(0.5f);
        Assert.False(Hand.Reaches(home.ButtonBattle));
        fold.OnClick();
        world.Frames(3);
        home.Object.Active = false;
        home.Object.Active = true;
        hand.Wait(0.5f);
        Assert.True(Hand.Reaches(home.ButtonBattle));
    }

    /// <summary>The fold calls for those that lie in it, not for those that have left with their marks.</summary>
    [Fact]
    public void WhoHasLeftTheFoldCallsNoMore()
    {
        var fold = world.Root.GetInChildren<CollapseMenuView>()!;
        var home = world.Root.GetInChildren<HomePanelController>()!;
        home.RefreshEntries();
        Assert.Equal(NoticeBadgeType.Red, Mark());
        Ways().FindAll(way => fold.Folds(way.Object) && way.Notice != NoticeBadgeType.None).ForEach(way => way.Object.Active = false);
        home.CalculateNotificationBadge();
        Assert.Null(Mark());

        NoticeBadgeType? Mark() => world.Root.FindDeep("More")!.GetInChildren<NoticeBadgeController>()?.currentType;
    }

    [Fact]
    public void MarksGoOutWithAVisitToEachPlace()
    {
        var calling = Ways().FindAll(way => way.Notice == NoticeBadgeType.Red);
        Assert.True(calling.Count > 3);
        foreach (var way in calling)
        {
            Menu.GoToScreen(way.Screen);
            hand.Wait(1);
            PopupManager.Instance.CloseAll();
            Menu.GoHome();
            hand.Wait(1);
        }
        Assert.Empty(Ways().FindAll(way => way.Notice == NoticeBadgeType.Red).ConvertAll(way => way.Screen));
        Assert.InRange(Marks(), 1, 5);

        // From the other places of the footer home calls too.
        var home = Ways().Find(way => way.Screen == ScreenID.Home)!;
        Assert.Equal(NoticeBadgeType.None, home.Notice);
        DataManager.Instance.mailBoxData.CreateAndAddNewMail("Scout", MailDetail.MailType.Default, new WSRewardData(ItemInfo.ItemID.diamond, 50), 3600);
        Assert.Equal(NoticeBadgeType.Red, home.Notice);

        // Every morning has new gifts.
        MovedClock.GoTo(DateTimeHelper.Instance.GetTimeNow().Date.AddDays(1).AddHours(9));
        hand.Wait(3);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        Assert.InRange(Marks(), 1, 5);

        int Marks()
        {
            Menu.CalculateNotificationBadge();
            var marks = new List<NoticeBadgeController>();
            world.Root.GetAllInChildren(marks);
            return marks.Count(static mark => mark.Object.ActiveInScene);
        }
    }

    /// <summary>Who has been in the shop knows of its gifts, and is still shown that they lie there.</summary>
    [Fact]
    public void TheShopKeepsItsDotWhoeverElseCalls()
    {
        Menu.GoToScreen(ScreenID.ShopSoulstone);
        hand.Wait(1);
        PopupManager.Instance.CloseAll();
        Menu.GoHome();
        hand.Wait(1);
        var home = world.Root.GetInChildren<HomePanelController>()!;
        Assert.True(home.WaysThatCall >= 5);
        Assert.Equal(NoticeBadgeType.Still, home.WayTo(ScreenID.ShopSoulstone)!.Mark.Object.GetInChildren<NoticeBadgeController>()?.currentType);
    }

    [Fact]
    public void DronesThatAreBackCallFromTheFooter()
    {
        var hunts = DataManager.Instance.treasureHuntV2Data;
        Menu.GoToScreen(ScreenID.ShipPatrol);
        Menu.GoToScreen(ScreenID.TreasureHunt);
        hand.Wait(1);
        Menu.GoHome();
        Assert.NotEqual(NoticeBadgeType.Red, Way().Notice);
        hunts.TreasureLandDatas[0].StartHunt([]);
        hunts.TreasureLandDatas[0].FinishHunt();
        Assert.Equal(NoticeBadgeType.Red, Way().Notice);
        Menu.GoToScreen(ScreenID.TreasureHunt);
        Assert.Equal(NoticeBadgeType.Still, Way().Notice);

        HomeEntry Way() => Ways().Find(way => way.Screen == ScreenID.ShipPatrol)!;
    }

    /// <summary>An egg that the shop opens bobs there, for who is elsewhere and may go there.</summary>
    [Fact]
    public void WhatWaitsInTheShopShowsItself()
    {
        ItemInfo.ItemID[] chests = [ItemInfo.ItemID.petEgg1, ItemInfo.ItemID.equipmentEgg1, ItemInfo.ItemID.petEgg2, ItemInfo.ItemID.equipmentEgg2, ItemInfo.ItemID.shipShardChest1];
        foreach (var chest in chests)
            DataManager.Instance.playerData.SetStackableItemNum(chest, 0);
        Assert.False(IsWaiting(ScreenID.Home));
        DataManager.Instance.playerData.SetStackableItemNum(ItemInfo.ItemID.equipmentEgg1, 1);
        Assert.True(IsWaiting(ScreenID.BattlePass));
        Assert.True(IsWaiting(ScreenID.Home));
        // A closed shop opens nothing yet.
        Menu.GoToScreen(ScreenID.BattlePass);
        DataManager.Instance.storyModeData.currentMap = 2;
        Assert.False(IsWaiting(ScreenID.Home));

        bool IsWaiting(ScreenID place)
        {
            Menu.GoToScreen(ScreenID.ShopSoulstone);
            hand.Wait(1);
            PopupManager.Instance.CloseAll();
            Menu.GoToScreen(place);
            hand.Wait(1);
            PopupManager.Instance.CloseAll();
            var footers = new List<TabbarPanelController>();
            Menu.Object.GetAllInChildren(footers);
            return footers.Single(footer => footer.Object.ActiveInScene).Object.Find("Shop")!.Find("Waiting")!.ActiveInScene;
        }
    }

    [Fact]
    public void ALetterThatWasFoundLandsInItsBoatOnce()
    {
        Scenes.LoadNow("gallery/festival");
        hand.Wait(3);
        PopupManager.Instance.CloseAll();
        var letters = DataManager.Instance.ActiveEvents.OfType<EventInGame_04_Data>().First();
        letters.listGlobalQuantity[letters.wordEvent[1] - 'A'] = 1;
        int place = letters.myWordQuantity.IndexOf(1);
        var screen = Menu.Open<Event105DetailController>("screens/lost-letters");
        // Not while the screen is still on its way.
        world.RunUntil(() => screen.canvasGroup.Alpha > 0.9f || Moment.IsAnyShown);
        Assert.False(Moment.IsAnyShown);
        hand.Wait(2);
        Assert.Equal([place], letters.seenPlaces);
        var boats = new List<Event105_WordItem_Controller>();
        world.Root.GetAllInChildren(boats);
        Assert.Equal([place], Enumerable.Range(0, boats.Count).Where(i => boats[i].Tile.Active));
    }

    private List<HomeEntry> Ways()
    {
        var ways = new List<HomeEntry>();
        world.Root.GetAllInChildren(ways, includeInactive: true);
        return ways.FindAll(way => way.Object.Active && way.Exists);
    }

    private sealed class HatchTwo() : WSDailyMissionDetail(2000)
    {
        private readonly MissionInfomation info = new() { type = MissionInfomation.MissionValueType.HatchEgg, valueTarget = 2 };

        public override MissionInfomation GetMissionInfo() => info;
    }
}
