/*
 * Plays the life of drones through the game's real screens: choosing who flies, feeding, raising
 * skills, selling, hatching and making room in a full hangar. The constructor loads one
 * well-filled scene and goes home; a test then shapes the save by hand, opens a screen and works
 * it with a simulated mouse and keys. Results are read from both sides, the save and what the
 * screen shows. The helpers at the end find things by their paths below the screen they belong to,
 * so that screen has to be open before they are used.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Drones with mouse and keys on the real screens.</summary>
public sealed class DroneScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    /// <summary>
    /// The order matters: the scene must be loaded before Menu can be reached, and it gets half a
    /// second to settle before it is sent home. Popups are closed last, so that no test begins
    /// behind one.
    /// </summary>
    public DroneScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/full-bag");
        hand.Wait(0.5f);
        Menu.GoHome();
        hand.Wait(0.5f);
        // A letter with a drone lies there.
        PopupManager.Instance.CloseAll();
    }

    /// <summary>
    /// Save, Drones, Menu and Hangar are looked up at each use and not stored, so they follow
    /// whatever is loaded or open at that moment.
    /// </summary>
    private static DataManager Save => DataManager.Instance;

    private static PetData Drones => Save.petData;

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    /// <summary>
    /// Looked for below the menu, so a test has to open one of the hangar's screens before it goes
    /// on from here to Object.
    /// </summary>
    private static UIUpgradeScreen Hangar => Menu.Object.GetInChildren<UIUpgradeScreen>();

    public void Dispose()
    {
        // An error in the log fails the test even if all its own assertions held.
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>It can be turned to from others, and from the ship that the drone is a friend of.</summary>
    [Fact]
    public void ThePageOfADroneThatIsAwaySaysWhereItIs()
    {
        var drone = Drones.IdleDrones.First();
        // The journey is written straight into the save. With the latest possible end it cannot be
        // over while the test runs.
        Save.treasureHuntV2Data.TreasureLandDatas.Add(new() { State = TreasureLandV2State.Hunting, TimeEnd = DateTime.MaxValue, Drones = [new(drone)] });
        DroneSteps.Open(drone, [drone]);
        hand.Wait(1);
        foreach (string button in (string[])["Stats/Buttons/Use", "Sell"])
        {
            hand.Click(Detail(button));
            Assert.Equal(DroneSteps.TellWhereIs(drone), PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words);
            // Gives the first message time to go, so that the second button is judged by its own.
            hand.Wait(5);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ADroneThatCannotBeSoldSaysWhy(bool isFlying)
    {
        var drone = isFlying ? Drones.currentPetOnLeftDetail : Drones.IdleDrones.First();
        // Exactly one reason holds in each case: the drone that flies is not locked, and the one
        // that is locked stays at home. The expected text therefore names one of them.
        drone.isLocked = !isFlying;
        DroneSteps.Open(drone, [drone]);
        hand.Wait(1);
        hand.Click(Detail("Sell"));
        Assert.Equal($"{drone.myInfo.petName} {(isFlying ? "flies with you." : "is locked.")}", PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words);
    }

    /// <summary>Somebody stronger than one of the two, or anybody for an empty side.</summary>
    [Fact]
    public void GoldTakesNobodyAlongWhoMakesTheSquadWeaker()
    {
        // A drone of the same kind as the left one, with a single star. Raising both flying drones
        // to level 2 leaves it weaker than either, so the button is only "secondary". With the
        // right side empty it becomes "primary", since anybody is better than nobody. Once it
        // flies there itself, the first drone at home is stronger and gets the "primary" button in
        // turn.
        var weakest = Drones.AddNewPet(Drones.currentPetOnLeftDetail.petType, 1);
        Drones.currentPetOnLeftDetail.level = Drones.currentPetOnRightDetail.level = 2;
        Assert.Equal("secondary", RoleFor(weakest));
        Drones.SetUnEquipPetOnRight(null);
        Assert.Equal("primary", RoleFor(weakest));
        Drones.SetPetOnRightSlot(weakest);
        Assert.Equal("primary", RoleFor(Drones.IdleDrones.First()));

        // Goes back after reading, so that each call starts from the same place and sees the squad
        // as it is by then.
        string RoleFor(PetDetail drone)
        {
            DroneSteps.Open(drone, [drone]);
            hand.Wait(1);
            string role = Detail("Stats/Buttons/Use").Get<Button>().Role;
            Menu.GoBack();
            hand.Wait(1);
            return role;
        }
    }

    /// <summary>To the nests while an egg waits there, else to those that the shop gives away; no gold where there is neither.</summary>
    [Fact]
    public void GoldLeadsToTheEggsThatCanBeOpened()
    {
        var nests = Save.inventoryData.eggStoreData;
        // The save is led through three states. One egg waits in a nest, so the way leads there.
        // Then that egg is hatching and none waits, so it leads to the free eggs of the shop. At
        // last those are gone too, and the button leads to the nests again, but without gold.
        nests.slots.ForEach(static nest => nest.status = EggStatus.Empty);
        nests.AddEgg(ItemInfo.ItemID.silverEgg, IMountInfo.MountType.None);
        Assert.Equal(("primary", ScreenTable.Of(ScreenID.TimeBox)), Way());
        nests.HatchEgg(0);
        Assert.Equal(("primary", ScreenTable.Of(ScreenID.ShopPet)), Way());
        foreach (var egg in ShopChest.All.Where(static chest => chest.IsOfDrones))
        {
            Save.playerData.SetStackableItemNum(egg.Id, 0);
            // The offer is read again on each pass. The loop ends when there is none or when it is
            // no longer open, so a chest that gives several away is emptied completely.
            while (egg.Free is { IsOpen: true } free)
                free.Take();
        }
        Assert.Equal(("secondary", ScreenTable.Of(ScreenID.TimeBox)), Way());

        (string Role, ScreenRow Place) Way()
        {
            Menu.Open<DronesScreen>("screens/drones");
            hand.Wait(1);
            // Read before the click, because the click leaves this screen.
            string role = List("Eggs").Get<Button>().Role;
            Click(List("Eggs"));
            return (role, Menu.Place);
        }
    }

    [Fact]
    public void TheHangarAsksWhoFliesThere()
    {
        var food = Drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 1);
        // Keeps the first ten and the last, which is the food just added. Of 30 drones, 19 are
        // removed from index 10 on, and 11 remain. With fewer than eleven the count would be
        // negative and RemoveRange would throw.
        Drones.listPetDetail.RemoveRange(10, Drones.listPetDetail.Count - 11);
        Open(ScreenID.PetList);
        var (left, right, best) = (Drones.currentPetOnLeftDetail, Drones.currentPetOnRightDetail, Drones.IdleDrones.First());
        Click(Hangar.Object.Find("Left drone/Change"));
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        // Escape took back the question only; the hangar is still open for the next click.
        Assert.False(Hangar.Object.Find("Question").Active);

        Click(Hangar.Object.Find("Left drone/Change"));
        Click(PlaceOf(food));
        // Food cannot fly. The click on it changes nobody and leaves the question open, so the
        // next click can still answer it.
        Assert.Equal((left, true), (Drones.currentPetOnLeftDetail, Hangar.Object.Find("Question").Active));
        Click(PlaceOf(best));
        Assert.Equal((best, right, false), (Drones.currentPetOnLeftDetail, Drones.currentPetOnRightDetail, Hangar.Object.Find("Question").Active));
        // Whoever was replaced is back in the grid, among those who can be chosen.
        Assert.NotNull(PlaceOf(left));

        Click(Hangar.Object.Find("Right drone/Change"));
        Click(Hangar.Object.Find("Pages/drones/Take off"));
        Assert.Null(Drones.currentPetOnRightDetail);
        // The plus brings the best of those who wait.
        best = Drones.IdleDrones.First();
        // Clicked without the usual second of waiting: the drone has to be beside the ship at
        // once, and no question comes first.
        hand.Click(Hangar.Object.Find("Right drone/Join"));
        Assert.Equal(best, Drones.currentPetOnRightDetail);
    }

    /// <summary>The list where it stood goes away with it, as with everybody's first drone, or is on another page.</summary>
    [Theory]
    [InlineData("Drones")]
    [InlineData("Ship")]
    public void TheLastDroneAtHomeIsSeenBesideTheShip(string tab)
    {
        Drones.SetUnEquipPetOnLeft(null);
        var last = Drones.IdleDrones.First();
        // Only two are left, the last one at home and the one on the right. When the first of them
        // joins, the grid has nobody more to show.
        Drones.listPetDetail.RemoveAll(drone => drone != last && drone != Drones.currentPetOnRightDetail);
        Open(ScreenID.PetList);
        Click(Hangar.Object.Find($"Window/Tabs/{tab}"));
        Click(Hangar.Object.Find("Left drone/Join"));
        hand.Wait(1);
        Assert.Equal(last, Drones.currentPetOnLeftDetail);
        // The save alone would not prove it. The figure has to stand on the left side as well,
        // also when the list it came from is gone or was never on the page.
        Assert.True(Hangar.Object.Find("Left drone").GetInChildren<FormationPrefabHolder>() is { Object.ActiveInScene: true });
    }

    /// <summary>
    /// An empty side asks who flies there, on the page where somebody can be chosen, and a click on food says why it does not.
    /// Nobody is sent shopping who has somebody at home.
    /// </summary>
    [Theory]
    [InlineData(ScreenID.PetList)]
    [InlineData(ScreenID.PombrelDetail)]
    public void FoodAloneAtHomeIsNoReasonToGoShopping(ScreenID place)
    {
        var food = Drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 1);
        // First everybody goes except the food and the two who fly; then the left one is taken
        // off, and only after that removed. In this order the squad never points to a drone that
        // is no longer owned.
        Drones.listPetDetail.RemoveAll(drone => drone != food && drone != Drones.currentPetOnRightDetail && drone != Drones.currentPetOnLeftDetail);
        var left = Drones.currentPetOnLeftDetail;
        Drones.SetUnEquipPetOnLeft(null);
        Drones.listPetDetail.Remove(left);
        Open(place);
        Click(Hangar.Object.Find("Left drone"));
        // The question is open and no popup is, so nobody was sent to the shop although the only
        // one at home is food.
        Assert.Equal((true, false), (Hangar.Object.Find("Question").Active, PopupManager.Instance.HasActivePopup));
        // Nobody is there who could be taken off.
        Assert.False(Hangar.Object.Find("Pages/drones/Take off").Active);
        Click(PlaceOf(food));
        Assert.Equal((null, true), (Drones.currentPetOnLeftDetail, Hangar.Object.Find("Question").Active));
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        // The Escape ends the question and is used up by it, so the hangar stays.
        Assert.Equal((true, false), (Hangar.Object.ActiveInScene, Hangar.Object.Find("Question").Active));
    }

    /// <summary>Who leaves the hangar in the middle of a question has not to answer it when he comes for something else.</summary>
    [Fact]
    public void AQuestionEndsWithTheVisit()
    {
        Open(ScreenID.PetList);
        Click(Hangar.Object.Find("Left drone/Change"));
        // Leaves by the button that closes the screen and not by Escape, which would only have
        // ended the question.
        Click(Hangar.ButtonClose);
        Open(ScreenID.PombrelDetail);
        Assert.False(Hangar.Object.Find("Question").Active);
    }

    /// <summary>The short ways put a drone beside the ship as well, but no mission counts them.</summary>
    [Fact]
    public void DronesJoinWithoutAService()
    {
        Open(ScreenID.PetList);
        var (first, second) = (Drones.IdleDrones.First(), Drones.IdleDrones.ElementAt(1));
        Click(Hangar.Object.Find("Left drone/Change"));
        // Called directly and not clicked, as the short way has no button that the test could
        // find. It answers the question that is open, which is for the left side.
        Hangar.Object.GetInChildren<UIPetList_Controller>().OnClickPetFake(first);
        Assert.Equal((first, false), (Drones.currentPetOnLeftDetail, Hangar.Object.Find("Question").Active));
        Click(PlaceOf(second));
        // Starts from the page of the second drone. The argument 1 puts it on the right.
        Menu.Object.GetInChildren<UIPetDetail_Controller>().OnClickButtonUsePetFake(1);
        Assert.Equal(second, Drones.currentPetOnRightDetail);
    }

    [Fact]
    public void ADroneIsLockedTakenAlongAndSold()
    {
        // Those beside the ship can be looked at from every tab.
        Open(ScreenID.PombrelDetail);
        Click(Hangar.Object.Find("Left drone"));
        // EndsWith is used because something may stand before the name in that line.
        Assert.EndsWith(Drones.currentPetOnLeftDetail.myInfo.petName, Detail("Name/Line/Name").Get<Text>().Content);
        // PageDown turns the page from the left to the right drone, so both can be looked at
        // although no list was opened.
        hand.Press(Key.PageDown);
        Assert.EndsWith(Drones.currentPetOnRightDetail.myInfo.petName, Detail("Name/Line/Name").Get<Text>().Content);
        Open(ScreenID.PetList);
        var drone = Drones.IdleDrones.First();
        // Noted before anything happens. Locking, taking along and taking off must cost nothing,
        // since the sale at the end is compared with this number.
        int gold = Save.playerData.gold;
        Click(PlaceOf(drone));
        Click(Detail("Lock"));
        Assert.Equal((true, false), (drone.isLocked, Detail("Sell").Get<Button>().Interactable));
        // Unlocks it again, or it could not be sold further down.
        Click(Detail("Lock"));

        // The hangar asks where.
        Click(Detail("Stats/Buttons/Use"));
        // While the question is open, a click on a side answers it. Two lines below, the same
        // click opens the page of whoever flies there.
        Click(Hangar.Object.Find("Right drone"));
        Assert.Equal(drone, Drones.currentPetOnRightDetail);
        Click(Hangar.Object.Find("Right drone"));
        Assert.False(Detail("Sell").Get<Button>().Interactable);
        // The button that took the drone along now takes it off, because it is already beside the
        // ship. Only then can it be sold.
        Click(Detail("Stats/Buttons/Use"));
        Assert.Null(Drones.currentPetOnRightDetail);

        Click(PlaceOf(drone));
        Click(Detail("Sell"));
        Click(world.Root.FindDeep("Submit", includeInactive: false));
        hand.Wait(1);
        Assert.DoesNotContain(drone, Drones.listPetDetail);
        // The drone has left the list, but the object still knows its price.
        Assert.Equal(gold + drone.GetSalePrice(), Save.playerData.gold);
        Assert.True(Hangar.Object.ActiveInScene);
    }

    /// <summary>The service is asked before anything is paid; it answers a little later.</summary>
    [Fact]
    public void NewSkillsAreThoseThatTheServiceHasDrawn()
    {
        var drone = Drones.listPetDetail.First(drone => !drone.IsFood && drone.passiveSkills.Count > 1);
        Save.playerData.Diamond = 1000;
        var food = Drones.AddNewPet(IPetInfo.PetType.PetFoodSkill, 1);
        // ConvertAll makes a list of its own, so the former kinds are still known after the
        // drone's skills have changed.
        var former = drone.passiveSkills.ConvertAll(skill => skill.myType);
        DroneSteps.ChangeSkills(drone);
        hand.Wait(1);
        var screen = Menu.Object.GetInChildren<UIPetDetailUpgrade_SkillReroll_Controller>();
        hand.Click(screen.Object.GetInChildren<UIPetScrollViewController>().PlaceOf(food));
        screen.OnClickButtonSubmit();
        // Long enough for the answer of the service and for the show that follows it.
        hand.Wait(4);
        // The price is that for keeping no skill at all, hence the argument 0. The food is used up
        // together with it.
        Assert.Equal((false, 1000 - PetData.DiamondNeedToRerollPassiveSkill(0)), (Drones.listPetDetail.Contains(food), Save.playerData.diamond));
        // No kind that the drone had before may come again, not even in another place.
        Assert.Empty(drone.passiveSkills.ConvertAll(skill => skill.myType).Intersect(former));
    }

    /// <summary>A full hangar makes its own room first.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FullShardsBecomeADrone(bool isFull)
    {
        // With isFull false the loop is not entered at all, and the scene's own room is used.
        while (isFull && Drones.totalPetSlotsEmpty > 0)
            Drones.AddNewPet(IPetInfo.PetType.Pet_00, 1);
        var shard = Drones.ShardsToUse[0];
        var info = DOListPet.Instance.GetPetInfo(shard.petType);
        OpenList();
        Click(List("Tabs/Shards"));
        Assert.Equal("1", List("Tabs/Shards/Badge/Label").Get<Text>().Content);
        // The rows of wishes stand first in this list. Their number is therefore the index of the
        // first ordinary shard, which is the one taken from ShardsToUse above.
        Click(List("Shards").Get<RecycledList>().RowOf(PetData.Wishes.Count));
        int own = Drones.listPetDetail.Count(drone => drone.petType == shard.petType), gold = Save.playerData.gold, price = info.summonPrice;
        hand.Press(Key.Enter);
        hand.Wait(0.5f);
        if (isFull)
        {
            // Enter only asked for room. Nothing may be paid or built before the player has
            // answered.
            Assert.Equal((own, gold), (Drones.listPetDetail.Count(drone => drone.petType == shard.petType), Save.playerData.gold));
            Click(world.Root.GetInChildren<PopupMakeRoom>().Object.Find("Panel/Buttons/Sell"));
            // The sale brought gold, so the price becomes what was spent on balance. With 1000
            // before, a price of 300 and 50 from the sale there are 750 now, and 300 - (750 + 300
            // - 1000) gives 250.
            price -= Save.playerData.gold + price - gold;
        }
        Assert.Equal((own + 1, gold - price), (Drones.listPetDetail.Count(drone => drone.petType == shard.petType), Save.playerData.gold));
        // The shards have been spent: fewer are left than another drone would need.
        Assert.True(shard.quantity < info.shardRequired);
        // It hatches, and stands on its stage in full colour.
        hand.Wait(4);
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.True(Detail("Stats/Buttons/Use").ActiveInScene);
    }

    /// <summary>Drones that are used up for room feed the first who grows by them. Who flies is told by stars and level; "" for nobody.</summary>
    [Theory]
    [InlineData(1, 3, 2, 1, "left")]
    [InlineData(50, 5, 2, 1, "right")]
    [InlineData(70, 7, 2, 1, "right")]
    [InlineData(70, 7, 70, 7, "home")]
    [InlineData(0, 0, 0, 0, "home")]
    public void AFullHangarFeedsWhoeverIsHungry(int leftLevel, int leftStars, int rightLevel, int rightStars, string eater)
    {
        // The theory needs to know everybody who could be hungry, so it starts without any drones
        // and adds its own.
        Drones.listPetDetail.Clear();
        Save.playerData.Gold = 10_000;
        // The top level is ten times the stars: 50 with five stars and 70 with seven are full,
        // while 1 with three stars and 12 with four are not. So the left one eats first if it can,
        // then the right one, then the one at home. Zero stars stand for an empty side.
        PetDetail left = Fly(leftLevel, leftStars), right = Fly(rightLevel, rightStars), home = Drones.AddNewPetCheckNull(IPetInfo.PetType.Pet_01, 4, 12);
        (Drones.currentPetOnLeftDetail, Drones.currentPetOnRightDetail) = (left, right);
        // The room left is filled with drones of one star, which are there to be eaten.
        while (Drones.totalPetSlotsEmpty > 0)
            Drones.AddNewPet(IPetInfo.PetType.Pet_00, 1);
        var popup = PopupManager.Instance.MakeRoom(WSRewardData.RewardType.pet, _ => { });
        hand.Wait(1);
        Click(popup.Object.Find("Panel/Buttons/Use"));
        hand.Wait(1);
        var screen = world.Root.GetInChildren<UIPetDetailUpgrade_Leveling_Controller>();
        Assert.Same(eater == "left" ? left : eater == "right" ? right : home, screen.petDetail);
        // Taken after the screen has opened and before Enter. The total is compared and not the
        // level alone, since a small meal need not bring a whole level.
        int drones = Drones.listPetDetail.Count, learnt = PetData.TotalExpEarned(screen.petDetail.level, screen.petDetail.exp);
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.True(Drones.listPetDetail.Count < drones && PetData.TotalExpEarned(screen.petDetail.level, screen.petDetail.exp) > learnt);

        PetDetail Fly(int level, int stars) => stars == 0 ? null : Drones.AddNewPetCheckNull(IPetInfo.PetType.Pet_00, stars, level);
    }

    /// <summary>What somebody has raised is not proposed for sale.</summary>
    [Fact]
    public void NobodySellsHisBestDronesUnasked()
    {
        Drones.listPetDetail.Clear();
        // Seven stars and level 70 is the end for a drone, so the hangar holds nobody who could be
        // proposed and nobody who could still eat.
        while (Drones.totalPetSlotsEmpty > 0)
            Drones.AddNewPetCheckNull(IPetInfo.PetType.Pet_00, 7, 70);
        var popup = PopupManager.Instance.MakeRoom(WSRewardData.RewardType.pet, _ => { });
        hand.Wait(1);
        var (use, sell) = (popup.Object.Find("Panel/Buttons/Use").Get<Button>(), popup.Object.Find("Panel/Buttons/Sell").Get<Button>());
        Assert.Equal((false, false), (use.Interactable, sell.Interactable));
        // What the player chooses himself may be sold. Using it up remains impossible, since there
        // is nobody to feed.
        Click(popup.Object.Find("Panel/List").Get<RecycledList>().RowOf(0));
        // Nobody is hungry.
        Assert.Equal((false, true), (use.Interactable, sell.Interactable));
    }

    /// <summary>The diamonds for more room come with VIP points. Their level brings places: nobody then pays, or sells drones, for room that is there.</summary>
    [Fact]
    public void RoomThatComesWithAVipLevelIsEnough()
    {
        Save.playerData.Diamond = 0;
        // One point below the first level, so that any purchase that brings points reaches it.
        Save.playerData.vipData = new() { vipPoint = GameInformation.instance.vipInfo.levels[1].vipPoint - 1 };
        Drones.listPetDetail.RemoveAll(drone => !Drones.IsEquipped(drone));
        while (Drones.totalPetSlotsEmpty > 0)
            Drones.AddNewPet(IPetInfo.PetType.Pet_00, 1);
        // Null stands for no answer yet. That way the wait below can tell an answer of false from
        // none at all.
        bool? hasRoom = null;
        var popup = PopupManager.Instance.MakeRoom(WSRewardData.RewardType.pet, answer => hasRoom = answer);
        hand.Wait(1);
        // Without diamonds the button for more room leads to the prompt for money, where the
        // purchase begins that brings the VIP points.
        Click(popup.Object.Find("Panel/Buttons/Room"));
        hand.Wait(1);
        Assert.NotNull(world.Root.GetInChildren<PromptForMoneyController>());
        // A pack of the store, then whatever tells of it.
        Assert.True(hand.Until(() => hasRoom != null, 20, () =>
        {
            // Presses Enter once in 60 frames, and only if something outside the first popup can
            // be chosen. So the purchase is led through, but the popup for room is never answered
            // by this key: it has to find out by itself that there is room.
            if (world.Clock.FrameNumber % 60 == 0 && Hand.Choices(PopupManager.Instance.Object).Exists(choice => !choice.Object.IsChildOf(popup.Object)))
                hand.Press(Key.Enter);
        }));
        Assert.Equal((true, 1), (hasRoom, Save.playerData.vipData.vipLevel));
    }

    [Fact]
    public void WhoHasAllTheRoomThereIsIsNotToldToMakeMore()
    {
        while (!Drones.petSlotHasExtendedMax)
        {
            // Each extension is paid for, so the diamonds are filled up before every round.
            Save.playerData.Diamond = 1000;
            Drones.ExtendPetSlot(null);
        }
        var popup = PopupManager.Instance.MakeRoom(WSRewardData.RewardType.pet, _ => { });
        // Compared with the term of the game, so the wording may change without breaking the test.
        Assert.Equal(Terms.Get("Error/PetSlotReachedLimit"), popup.Object.Find("Panel/Reason").Get<Text>().Content);
    }

    /// <summary>Young and weak as they are, the ship has its great move with them.</summary>
    [Fact]
    public void TheShipsFavouritesAreNotProposedToBeGivenUp()
    {
        var kinds = GameInformation.instance.bonusCollectionDataSO.FavouritesOf(Save.mountData.currentMountType).ConvertAll(drone => drone.petType);
        // The rarest kind that the ship does not favour. Whoever judges by rarity alone would give
        // up the favourites first, so the test can tell the two rules apart.
        var rare = DOListPet.Instance.ListPetData.Where(info => !kinds.Contains(info.petType)).MaxBy(info => info.rarityValue).petType;
        Drones.listPetDetail.RemoveAll(drone => !Drones.IsEquipped(drone));
        // One star and level 1, the same as the rare ones that fill the hangar next. Neither stars
        // nor level can then protect the favourites.
        var favourites = kinds.ConvertAll(kind => Drones.AddNewPetCheckNull(kind, 1, 1));
        while (Drones.totalPetSlotsEmpty > 0)
            Drones.AddNewPetCheckNull(rare, 1, 1);
        var eater = Drones.currentPetOnLeftDetail;
        // At level 1 the eater has room to grow, so the screen has something to propose.
        eater.level = 1;
        DroneSteps.Grow(eater);
        hand.Wait(1);
        var given = Menu.Object.GetInChildren<UIPetDetailUpgrade_Leveling_Controller>().Object.GetInChildren<UIPetSelectionListController>();
        // A click on an empty place lets the game itself choose whom to give, and that choice is
        // what is tested here.
        Click(given.Places[0].Object);
        Assert.Equal(rare, Assert.Single(given.listPetSelected).petType);
        int drones = Drones.listPetDetail.Count;
        PopupManager.Instance.MakeRoom(WSRewardData.RewardType.pet, _ => { });
        hand.Wait(1);
        Click(world.Root.GetInChildren<PopupMakeRoom>().Object.Find("Panel/Buttons/Sell"));
        Assert.True(Drones.listPetDetail.Count < drones);
        // The very same objects must still be there; others of their kind would not do.
        Assert.All(favourites, drone => Assert.Contains(drone, Drones.listPetDetail));
    }

    /// <summary>Enter would press the golden "Sell 5" of a full hangar.</summary>
    [Fact]
    public void WhoeverPressesOnSellsNoDrones()
    {
        while (Drones.totalPetSlotsEmpty > 0)
            Drones.AddNewPet(IPetInfo.PetType.Pet_00, 1);
        int drones = Drones.listPetDetail.Count;
        Save.playerData.Diamond = 1_000;
        Menu.GoToScreen(ScreenID.Kiln);
        hand.Wait(1);
        hand.Click(Menu.Object.GetInChildren<KilnPanelController>().Object.Find("Sheet/Ten"));
        // Eight presses, 0.45 seconds apart, are those of somebody who hurries through. None of
        // them may sell a drone or spend a diamond.
        for (int i = 0; i < 8; i++)
        {
            hand.Wait(0.45f);
            hand.Press(Key.Enter);
        }
        Assert.Equal((drones, 1_000), (Drones.listPetDetail.Count, Save.playerData.diamond));
        // One answer sells them, and brings the eggs.
        hand.Wait(0.5f);
        // Whoever goes on pressing gets as far as a question in a dialog, and the sale waits for
        // that answer.
        Assert.True(hand.Until(static () => PopupManager.Instance.Object.GetInChildren<PopupDialogController>() != null, 5, () => hand.Press(Key.Enter)));
        hand.Wait(0.5f);
        hand.Click(PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.FindDeep("Submit"));
        hand.Wait(0.5f);
        // 900 of the 1,000 diamonds were paid for the ten. The number of drones is the same as
        // before, so as many came out of the kiln as were sold for them.
        Assert.Equal((drones, 100), (Drones.listPetDetail.Count, Save.playerData.diamond));
    }

    /// <summary>Nobody sells drones to make room for what he cannot pay.</summary>
    [Theory]
    [InlineData("shards")]
    [InlineData("egg")]
    [InlineData("kiln")]
    public void WhatIsMissingIsToldBeforeRoomIsMade(string way)
    {
        // The hangar is full in all three cases, so each way would have to ask for room if the
        // price were not looked at first.
        while (Drones.totalPetSlotsEmpty > 0)
            Drones.AddNewPet(IPetInfo.PetType.Pet_00, 1);
        Save.playerData.Diamond = 0;
        if (way == "shards")
        {
            // Picks a kind of which no shards are owned at all, and opens its page as a preview,
            // since there is no such drone to show.
            DroneSteps.Open(PetDetail.Preview(DOListPet.Instance.ListPetData.Find(info => Purse.Of(ItemInfo.ItemIdFromPetType(info.petType)) == 0)), []);
            hand.Wait(1);
            Menu.Object.GetInChildren<UIPetDetail_Controller>().OnClickButtonSummon();
        }
        else if (way == "egg")
        {
            ShopPanelRowController.Open(ShopChest.FineDroneEgg, () => ShopChest.FineDroneEgg.Buy(1), () => { });
        }
        else
        {
            Menu.GoToScreen(ScreenID.Kiln);
            hand.Wait(1);
            Click(Menu.Object.GetInChildren<KilnPanelController>().Object.Find("Sheet/Ten"));
        }
        hand.Wait(1);
        Assert.Null(world.Root.GetInChildren<PopupMakeRoom>());
        // Another popup must be open, so the player is told something and his click is not just
        // ignored.
        Assert.True(PopupManager.Instance.HasActivePopup);
    }

    [Fact]
    public void WishedForShardsBecomeThoseOfTheChosenDrone()
    {
        OpenList();
        Click(List("Tabs/Shards"));
        Click(List("Shards").Get<RecycledList>().RowOf(0));
        var popup = world.Root.GetInChildren<PopupSelectWishfulDroneShard>().Object;
        var (take, number) = (popup.Find("Panel/Take"), popup.Find("Panel/Count/Number").Get<TextField>());
        Click(popup.Find("Panel/Count/Ten more"));
        // Ten more were asked for, but the number stops at the 6 that are owned. Nothing can be
        // taken yet, because no drone is chosen.
        Assert.Equal(("6", false), (number.Content, take.Get<Button>().Interactable));
        var cell = popup.Find("Panel/List").Get<RecycledList>().RowOf(2);
        // Read from the cell before the exchange, while it is known to show this kind.
        var type = cell.Get<PetShardRowItemController>().petShard.Shard.petType;
        Click(cell);
        number.Content = "4";
        Click(take);
        // 6 wishes less 4 leaves 2, and the chosen kind has gained the same 4.
        Assert.Equal((2, 4), (Purse.Of(ItemInfo.ItemID.Wishful_DroneShard_Fire), Purse.Of(ItemInfo.ItemIdFromPetType(type))));
        Assert.Equal("0", number.Content);
    }

    [Fact]
    public void TheBookTurnsItsCardAndKnowsWhoWasThere()
    {
        Open(ScreenID.Glimmerdex);
        var book = Menu.Object.GetInChildren<Glimmerdex_Controller>().Object.Find("Sheet");
        var listed = Save.glimmerdexData.globalGlimmerdexInfo;
        Assert.Equal($"{Save.glimmerdexData.CollectedCount}/{listed.Count}", book.Find("Count/Amount").Get<Text>().Content);
        // The first drone in the book that the player has not met. The scene must leave at least
        // one, or the index would be -1.
        int unknown = listed.FindIndex(type => !Save.glimmerdexData.myGlimmerdex.Contains(type));
        // The list reuses its rows, so the one that is wanted is brought into view before RowOf
        // asks for it.
        book.Find("List").Get<RecycledList>().ScrollTo(unknown, atOnce: true);
        hand.Wait(0.1f);
        Click(book.Find("List").Get<RecycledList>().RowOf(unknown));
        var card = book.Find("Card");
        Assert.EndsWith(DOListPet.Instance.GetPetInfo(listed[unknown]).petName, card.Find("Name").Get<Text>().Content);
        // An unknown drone is named on the card, but its picture keeps the tint of the unknown.
        Assert.Equal(FormationPrefabHolder.UnknownTint, card.Find("Picture").GetInChildren<Figure>().Tint);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        // A single Escape leads home, although a card was turned over.
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());
    }

    [Fact]
    public void OthersFeedADroneUpToItsTopLevelAndBecomeItsNextStar()
    {
        Save.playerData.gold = 100_000;
        var drone = Drones.AddNewPet(IPetInfo.PetType.Pet_03, 2);
        // Two meals of different size: the snack brings some levels, while the feast holds far
        // more than the drone can still take.
        PetDetail snack = Drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 1), feast = Drones.AddNewPet(IPetInfo.PetType.PetFoodExp, 7);
        (snack.level, feast.level) = (10, 70);
        var (flying, locked) = (Drones.currentPetOnLeftDetail, Drones.AddNewPet(IPetInfo.PetType.Pet_01, 1));
        locked.isLocked = true;
        DroneSteps.Open(drone, [drone, snack]);
        hand.Wait(1);
        // There are arrows because the page was opened with two drones to turn between.
        Assert.True(Detail("Arrows").Active);
        Click(Detail("Stats/Buttons/Feed"));
        // Who flies and who is locked is not among the candidates at all, so PlaceOf finds no
        // place for them.
        Assert.Equal((null, null), (Candidate(flying), Candidate(locked)));
        Assert.False(Growth("Choice/Accept").Get<Button>().Interactable);

        // An empty place takes what is missed least, a filled one gives it back.
        hand.Click(Place(0));
        hand.Click(Place(0));
        Click(Place(2));
        // The price is worked out before the button is pressed, because it belongs to the level
        // that the drone has now.
        var (food, gold) = (drone.LevelUp([snack]).Price[0].item.quantity, Save.playerData.gold);
        Click(Growth("Choice/Accept"));
        Assert.Equal((gold - food, false, true), (Save.playerData.gold, Drones.listPetDetail.Contains(snack), drone.level > 1));
        hand.Wait(4);
        Click(Candidate(feast));
        Click(Growth("Choice/Accept"));
        hand.Wait(4);
        // The feast would carry it further, but two stars end at level 20.
        Assert.Equal((2, 20), (drone.levelEvolution, drone.level));

        // Full: the same button leads on.
        Click(Growth("Choice/Accept"));
        hand.Click(Place(0));
        // One drone is not enough for the next star. The second place has to be filled too, and
        // both are used up, as the count below shows.
        Assert.False(Growth("Choice/Accept").Get<Button>().Interactable);
        hand.Click(Place(1));
        int owned = Drones.listPetDetail.Count;
        // Measured before the star, since the line on the screen tells the step from the old power
        // to the new.
        float power = CalculateDps.GetDps(drone);
        Click(Growth("Choice/Accept"));
        hand.Wait(5);
        Assert.Equal((3, 1, owned - 2), (drone.levelEvolution, drone.level, Drones.listPetDetail.Count));
        // What is told is what came, the new skill and all.
        Assert.Equal(Markup.PowerStep(power, CalculateDps.GetDps(drone)), Growth("Power/Line").Get<Text>().Content);
        Assert.Equal(drone.passiveSkills[2].myInfo.myName, Growth("Outcome/Skill/Name").Get<Text>().Content);
        hand.Press(Key.Enter);
        hand.Wait(1);
        // A new star begins at level 1 again, and the screen has to show that as well as the save.
        Assert.Equal("1", Growth("Level now").Get<Text>().Content);
        hand.Press(Key.Escape);
        hand.Wait(1);
        // The snack was eaten, so only one of the two drones that the page was opened with is
        // left, and there is nobody to turn to.
        Assert.False(Detail("Arrows").Active);
    }

    /// <summary>A quick hand finds each drone where it was, and the same press takes it back. Who gives more stars than he feeds is asked.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void QuicklyChosenDronesKeepTheirPlaces(int stars, bool isAsked)
    {
        Save.playerData.gold = 1_000_000;
        var eater = Drones.AddNewPetCheckNull(IPetInfo.PetType.Pet_03, 4, 1);
        // Clears away all others that are free, so that the candidates are just the four made
        // here.
        Drones.listPetDetail.RemoveAll(other => other != eater && other.IsFree);
        List<PetDetail> food = [.. new[] { 1, 1, 1, stars }.Select(count => Drones.AddNewPetCheckNull(IPetInfo.PetType.Pet_00, count, 1))];
        DroneSteps.Grow(eater);
        hand.Wait(1);
        // The positions are noted before the first click and used for all of them. If a choice
        // moved the others in the list, a later click would meet the wrong drone.
        var places = food.ConvertAll(drone => Candidate(drone).Frame.WorldMiddle);
        // The second drone is clicked twice, which takes it back. The first, third and fourth
        // remain, in the order in which they were chosen.
        foreach (int chosen in new[] { 0, 1, 2, 3, 1 })
            hand.Click(places[chosen]);
        Assert.Equal([food[0], food[2], food[3]], Growth("Choice/Given").Get<UIPetSelectionListController>().listPetSelected);
        Assert.Equal([true, false, true, true], food.ConvertAll(drone => Candidate(drone).Find("Drone/Tick").Active));
        hand.Wait(0.5f);
        Click(Growth("Choice/Accept"));
        // The eater has four stars. Giving one with five is asked about, giving one with a single
        // star is not. Escape means no, and everybody is still there; only the second attempt is
        // confirmed.
        if (isAsked)
        {
            hand.Press(Key.Escape);
            hand.Wait(1);
            Assert.Contains(food[3], Drones.listPetDetail);
            Click(Growth("Choice/Accept"));
            Click(world.Root.FindDeep("Submit", includeInactive: false));
        }
        Assert.Equal([food[1]], food.Intersect(Drones.listPetDetail));
    }

    /// <summary>Whoever has come to the end is told so, not asked for more drones.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheLastLevelIsTheLast(bool isSkill)
    {
        Save.playerData.gold = 100_000;
        // Level 69 of 70, and below it a skill that is one short of its end. One meal finishes
        // whichever of the two is raised.
        var drone = Drones.AddNewPetCheckNull(IPetInfo.PetType.Pet_03, 7, 69);
        var skill = drone.passiveSkills[0];
        skill.level = skill.levelMax - 1;
        var food = Drones.AddNewPet(isSkill ? IPetInfo.PetType.PetFoodSkill : IPetInfo.PetType.PetFoodExp, 7);
        food.level = 70;
        if (isSkill)
            DroneSteps.RaiseSkill(drone, skill);
        else
            DroneSteps.Grow(drone, [food]);
        hand.Wait(1);
        // Grow was given the food to begin with, while RaiseSkill was not, so only there it has to
        // be chosen by hand.
        if (isSkill)
            Click(Candidate(food));
        Click(Growth("Choice/Accept"));
        hand.Wait(5);
        // The one that was raised is at its end, and the other must not have moved.
        Assert.Equal(isSkill ? (69, skill.levelMax) : (70, skill.levelMax - 1), (drone.level, skill.level));
        // Pressed once more at the end: the button answers with words and does not ask for more
        // food.
        Click(Growth("Choice/Accept"));
        Assert.Equal((Terms.Get("MountPetDetail/Complete"), Terms.Get("Error/MaxLevel")), (Growth("Choice/Accept").Get<Button>().Caption, PopupManager.Instance.Object.GetInChildren<ToastController>()?.Words));
    }

    [Fact]
    public void SkillsAreRaisedAndExchangedExceptThoseThatAreKept()
    {
        (Save.playerData.gold, Save.playerData.diamond) = (1000, 500);
        var drone = Drones.AddNewPet(IPetInfo.PetType.Pet_03, 4);
        // Removes everybody this drone could learn from, so that the screen first has to say that
        // there is nobody.
        Drones.listPetDetail.RemoveAll(other => other != drone && drone.LearnsFrom(other));
        DroneSteps.Open(drone, [drone]);
        hand.Wait(1);
        Click(Detail("Tabs/Skills"));
        Click(Detail("Skills/List").Get<ScrollView>().Content.Object.Children[0].Find("Upgrade"));
        Assert.True(Growth("Choice/Nobody").ActiveInScene);
        // Now there are two to learn from, one of the same kind and one that is food for skills.
        // One is given for raising a skill, the other for exchanging skills.
        Drones.AddNewPet(IPetInfo.PetType.Pet_03, 1);
        Drones.AddNewPet(IPetInfo.PetType.PetFoodSkill, 1);
        hand.Press(Key.Escape);
        hand.Wait(1);
        Click(Detail("Tabs/Skills"));
        Click(Detail("Skills/List").Get<ScrollView>().Content.Object.Children[0].Find("Upgrade"));
        hand.Click(Place(0));
        Click(Growth("Choice/Accept"));
        hand.Wait(1);
        // The step to level 2 took all of the 1,000 gold.
        Assert.Equal((2, 0), (drone.passiveSkills[0].level, Save.playerData.gold));
        hand.Press(Key.Escape);
        hand.Wait(1);

        Click(Detail("Tabs/Skills"));
        Click(Detail("Skills/New"));
        // Pairs of kind and level are copied, so they keep the old state while the drone itself
        // changes.
        var before = drone.passiveSkills.ConvertAll(skill => (skill.myType, skill.level));
        foreach (int kept in new[] { 0, 1 })
            hand.Click(Growth("Skills").Children[kept].Find("Keep"));
        hand.Click(Place(0));
        Click(Growth("Choice/Accept"));
        hand.Wait(3);
        var after = drone.passiveSkills.ConvertAll(skill => (skill.myType, skill.level));
        // The two that were kept are the same in kind and level. 200 of the 500 diamonds were
        // paid.
        Assert.Equal((before[0], before[1], 300), (after[0], after[1], Save.playerData.diamond));
        // From the third on, none of the former pairs may come back.
        Assert.Empty(after[2..].Intersect(before));
        Assert.Equal(drone.passiveSkills[2].myInfo.myName, Growth("About/Name").Get<Text>().Content);
        Click(Growth("Trial/Go"));
        hand.Wait(3);
        var battle = GamePlayManager.instance;
        // The trial is flown with this drone alone, and with the very object from the save.
        Assert.Same(drone, Assert.Single(battle.playerManager.petControllers).petDetail);
        // Out of it the player is back at his drone.
        battle.Quit();
        hand.Wait(3);
        // The trial cost no diamonds, and the page is that of the same drone again.
        Assert.Equal((300, drone.myInfo.petName), (Save.playerData.diamond, Detail("Name/Line/Name").Get<Text>().Content));
    }

    private void Open(ScreenID place)
    {
        Menu.GoToScreen(place);
        hand.Wait(1);
    }

    /// <summary>
    /// Goes through the hangar, as a player would: the button "All" on its page of drones opens the
    /// list that the helper List then searches.
    /// </summary>
    private void OpenList()
    {
        Open(ScreenID.PetList);
        Click(Hangar.Object.Find("Pages/drones/All"));
    }

    /// <summary>
    /// The second after the click lets a screen or popup finish its coming or going. Where a test
    /// depends on what happens at once, or on quick clicks, it calls hand.Click itself.
    /// </summary>
    private void Click(SceneObject thing)
    {
        hand.Click(thing);
        hand.Wait(1);
    }

    /// <summary>
    /// Searches the grid in the hangar and not the list of all drones, so the hangar must be open
    /// with its page of drones.
    /// </summary>
    private static SceneObject PlaceOf(PetDetail drone) => Hangar.Object.Find("Pages/drones/Grid").Get<UIPetScrollViewController>().PlaceOf(drone);

    private static SceneObject Detail(string path) => Menu.Object.GetInChildren<UIPetDetail_Controller>().Object.Find($"Sheet/{path}");

    private static SceneObject List(string path) => Menu.Object.GetInChildren<DronesScreen>().Object.Find($"Sheet/{path}");

    /// <summary>On the screen that makes a drone better.</summary>
    private static SceneObject Growth(string path) => Menu.Object.GetInChildren<UIPetDetailUpgrade_Controller>().Object.Find($"Sheet/{path}");

    /// <summary>
    /// Gives null for a drone that is not offered, which the tests use to show that somebody cannot
    /// be chosen.
    /// </summary>
    private static SceneObject Candidate(PetDetail drone) => Growth("Choice/List").Get<UIPetScrollViewController>().PlaceOf(drone);

    /// <summary>
    /// Counted from 0. These are the places for those who are given, not the candidates to choose
    /// from.
    /// </summary>
    private static SceneObject Place(int number) => Growth("Choice/Given").Children[number];
}
