using Cindertide.Engine;
using static Cindertide.Game.IMountInfo.MountType;

namespace Cindertide.Game.Tests;

public sealed class HangarTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public HangarTests()
    {
        hand = new(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        Save.playerData.Gold = 100_000;
    }

    private static DataManager Save => DataManager.Instance;

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    private UIMountDetail_Controller Hangar => world.Root.GetInChildren<UIMountDetail_Controller>()!;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Whoever presses on wants the next level, whatever it costs.</summary>
    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.12f)]
    [InlineData(0.25f)]
    [InlineData(0.4f)]
    public void LevelsAreBoughtAsFastAsAHandPresses(float pause)
    {
        world.Get<BackgroundWork>().HasWorkers = true;
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(1);
        int level = Save.mountData.currentMountDetail.level;
        for (int i = 0; i < 8; i++)
        {
            hand.Click(Find("Level side/Feed"));
            hand.Wait(pause);
        }
        Assert.Equal(level + 8, Save.mountData.currentMountDetail.level);
    }

    /// <summary>A ship, what the player has done for it, and the gold, diamonds and soul stones that it then takes.</summary>
    [Theory]
    [InlineData(Pombrel_01, "the map", 0, 0, 0)]
    [InlineData(Pombrel_01, "", 0, 150, 0)]
    [InlineData(Pombrel_07, "the VIP level", 0, 0, 0)]
    [InlineData(Pombrel_14, "its helpers", 40_000, 0, 0)]
    [InlineData(Pombrel_04, "all calls but one", 0, 0, 0)]
    [InlineData(Pombrel_06, "its stones", 0, 0, 180)]
    [InlineData(Pombrel_16, "its stones", 0, 0, 330)]
    public void EachWayLeadsToTheShipOnItsStage(IMountInfo.MountType type, string done, int gold, int diamonds, int stones)
    {
        var ship = Save.mountData.GetMountDetail(type);
        Save.playerData.Diamond = 1000;
        if (done != "")
        {
            Assert.False(ShipWay.Of(ship).IsReady);
            Do(done, ship);
        }
        var (goldBefore, diamondsBefore, stonesBefore) = (Save.playerData.gold, Save.playerData.diamond, ship.soulStone);
        Menu.GoToMountDetail(ship);
        hand.Wait(0.6f);
        hand.Click(Find("Way/Buttons/Main"));
        Assert.Equal((true, gold, diamonds, stones), (ship.hasSummoned, goldBefore - Save.playerData.gold, diamondsBefore - Save.playerData.diamond, stonesBefore - ship.soulStone));
        hand.Wait(5);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<PopupNewShip>());
        hand.Click(Find("Buttons/Fly"));
        hand.Wait(0.6f);
        Assert.Equal((ship, ship), (Save.mountData.currentMountDetail, Hangar.mountDetail));
        Assert.False(ShipWay.Of(ship).Take.IsOpen);
    }

    /// <summary>One that waits to be taken can wear nothing.</summary>
    [Theory]
    [InlineData(ScreenID.PombrelDetail, false)]
    [InlineData(ScreenID.PombrelDetailEquipment, true)]
    [InlineData(ScreenID.PetList, true)]
    public void WhoComesForGearOrDronesFindsTheShipThatFlies(ScreenID place, bool isFlying)
    {
        (Save.storyModeData.currentMap, Save.storyModeData.lastCurrentStage) = (40, 8);
        Menu.GoToScreen(place);
        hand.Wait(0.6f);
        Assert.Same(isFlying ? Save.mountData.currentMountDetail : Save.mountData.ShipToCall, Hangar.mountDetail);
        hand.Click(Hangar.Object.Find("Window/Tabs/Gear"));
        hand.Wait(0.6f);
        Assert.Same(Save.mountData.currentMountDetail, Hangar.mountDetail);
    }

    /// <summary>A ship that is much weaker than the one in use can fly, but gold does not lead there.</summary>
    [Theory]
    [InlineData(1, 1, "Fly")]
    [InlineData(10, 100, "Later")]
    public void GoldLeadsToTheStrongerShip(int stars, int level, string button)
    {
        var inUse = Save.mountData.currentMountDetail;
        (inUse.levelEvolution, inUse.level) = (stars, level);
        PopupManager.Instance.CreatePopupShipRewardEvent(Save.mountData.GetMountDetail(Pombrel_04));
        hand.Wait(5);
        Assert.Equal([button], new[] { "Fly", "Later" }.Where(name => Find($"Buttons/{name}").Get<Button>()!.IsMain));
    }

    /// <summary>What is missing is told, and nothing is taken.</summary>
    [Theory]
    [InlineData(100_000, 100, 1)]
    [InlineData(0, 100, 0)]
    [InlineData(100_000, 0, 0)]
    [InlineData(0, 0, 0)]
    public void ALevelTakesExactlyItsPrice(int gold, int crystals, int levels)
    {
        var ship = Save.mountData.currentMountDetail;
        (ship.levelEvolution, ship.level) = (10, 100);
        Save.playerData.Gold = gold;
        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.Shard_Fire, crystals);
        var price = ship.NextLevel.Price;
        Assert.Equal(2, price.Count);
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.5f);
        hand.Click(Find("Level side/Feed"));
        hand.Wait(0.3f);
        Assert.Equal((100 + levels, gold - levels * price[0].item.quantity, crystals - levels * price[1].item.quantity),
            (ship.level, Save.playerData.gold, Save.playerData.GetStackableItemNum(ItemInfo.ItemID.Shard_Fire)));
        Assert.Equal(levels == 0, PopupManager.Instance.HasActivePopup);
        // Gold alone would be bought for nothing.
        Assert.Equal(crystals == 0, PopupManager.Instance.Object.GetInChildren<PromptForShipPartController>() != null);
    }

    /// <summary>Enter takes the step that can be taken, and does not ask again and again for gold that is not there.</summary>
    [Theory]
    [InlineData(100_000, "Feed")]
    [InlineData(0, "Evolve")]
    public void EnterMeansTheStepThatCanBeTaken(int gold, string button)
    {
        var ship = Save.mountData.currentMountDetail;
        (ship.soulStone, Save.playerData.Gold) = (ship.numSoulStoneNeedToEvolve, gold);
        Assert.True(ship.CanFeedToEvolve());
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.6f);
        var buttons = new List<Button>();
        world.Root.GetInChildren<ShipGrowthView>()!.Object.GetAllInChildren(buttons, includeInactive: false);
        Assert.Equal([button], buttons.Where(offer => offer.IsMain).Select(offer => offer.Object.Name));
    }

    /// <summary>They would help any ship: without a yes they stay.</summary>
    [Theory]
    [InlineData("Cancel", 0)]
    [InlineData("Submit", 1)]
    public void PartsForAnyShipAreOnlyTakenAfterAQuestion(string answer, int stars)
    {
        var ship = Save.mountData.currentMountDetail;
        ship.soulStone = ship.numSoulStoneNeedToEvolve - 4;
        int before = ship.levelEvolution;
        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.GenericShipPart, 10);
        if (ship.GetShardEvolve() is { } crystals)
            Save.inventoryData.AddStackableItem(crystals.item.infoId, crystals.item.quantity);
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.6f);
        Hangar.OnClickButtonCheckEvolve();
        hand.Wait(0.6f);
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        Assert.Equal((10, before), (Purse.Of(ItemInfo.ItemID.GenericShipPart), ship.levelEvolution));
        hand.Click(PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.FindDeep(answer));
        hand.Wait(0.3f);
        Assert.Equal((10 - 4 * stars, before + stars), (Purse.Of(ItemInfo.ItemID.GenericShipPart), ship.levelEvolution));
    }

    /// <summary>After 0.7 s, then every 0.4 s; letting go adds nothing.</summary>
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(0.8f, 1)]
    [InlineData(2, 4)]
    public void AHeldButtonGoesOn(float seconds, int levels)
    {
        var ship = Save.mountData.currentMountDetail;
        ship.levelEvolution = 3;
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.5f);
        var pointer = new Pointer { Position = Find("Level side/Feed").Frame!.WorldMiddle, IsNew = true };
        world.Get<Input>().Pointers.Add(pointer);
        hand.Wait(seconds);
        pointer.IsReleased = true;
        hand.Wait(0.1f);
        Assert.Equal(1 + levels, ship.level);
    }

    [Fact]
    public void TheListShowsTheShipThatAnArrowHasBrought()
    {
        Menu.GoToMountDetail(Save.mountData.currentMountDetail);
        hand.Wait(0.6f);
        hand.Click(Find("Tabs/Ships"));
        hand.Wait(0.6f);
        var list = Hangar.Object.GetInChildren<UIMountDetailShipListController>()!.Object.GetInChildren<RecycledList>()!;
        Assert.Null(list.RowOf(list.Count - 1));
        Hangar.StartShow(Save.mountData.listMountDetail.Where(ship => !ship.hasSummoned && !ship.CanSummonV2()).MaxBy(ship => ship.GetSortIndexWhenUnsummon())!);
        hand.Wait(0.6f);
        Assert.NotNull(list.RowOf(list.Count - 1));
    }

    /// <summary>Below a ship that does not fly is its button, in place of the squad's power.</summary>
    [Fact]
    public void TheSquadsNewPowerIsNotToldBehindAButton()
    {
        var own = Save.mountData.currentMountDetail;
        Menu.GoToMountDetail(own);
        hand.Wait(0.6f);
        CanvasDps.Instance.Show(100, 200, false);
        hand.Wait(0.4f);
        Assert.Equal((true, false), ToldBelowOrAbove());
        Hangar.StartShow(Save.mountData.GetMountDetail(Pombrel_12));
        hand.Wait(0.1f);
        Assert.Equal((false, false), ToldBelowOrAbove());
        CanvasDps.Instance.Show(200, 300, false);
        hand.Wait(0.4f);
        Assert.Equal((false, true), ToldBelowOrAbove());

        (bool, bool) ToldBelowOrAbove() => (world.Root.FindDeep("Power change", includeInactive: false) != null, CanvasDps.Instance.IsTelling);
    }

    /// <summary>One after the other, heard once, and the number is as large as ever in the end.</summary>
    [Fact]
    public void StonesThatComeForNothingAreCounted()
    {
        var ship = Save.mountData.GetMountDetail(Pombrel_05);
        ship.hasSummoned = true;
        int before = ship.soulStone, heard = 0;
        PopupManager.Instance.Open<UIMountDetailQuickEarnShards_Controller>("popups/free-stones", popup => popup.Init(ship, "Skill", 30));
        hand.Wait(0.6f);
        var count = Find("Panel/Count");
        world.Get<AudioMixer>().Played += (clip, _) => heard += clip.AssetName == "count-up" ? 1 : 0;
        hand.Click(Find("Panel/Take"));
        var seen = new List<string>();
        float largest = 1;
        for (int i = 0; i < 90; i++)
        {
            seen.Add(System.Text.RegularExpressions.Regex.Replace(count.Get<Text>()!.Content, "<[^>]*>", ""));
            largest = MathF.Max(largest, count.LocalScale.X);
            world.Frame();
        }
        Assert.Equal(Enumerable.Range(before, ship.soulStone - before + 1).Select(stones => $"{stones}/30"), seen.Distinct());
        Assert.Equal((1, true, 1f), (heard, largest > 1.05f, count.LocalScale.X));
    }

    [Fact]
    public void FiftyVisitsLeaveNothingBehind()
    {
        var ships = Save.mountData.listMountDetail;
        ships.ForEach(ship => ship.hasSummoned = true);
        Visit(ships.Count);
        int objects = Count(world.Root), squads = Pools.Of("ShownSquads").CountSpawned;
        Visit(50);
        Assert.Equal((objects, squads), (Count(world.Root), Pools.Of("ShownSquads").CountSpawned));
        Assert.True(PressBackKeyController.instance.IsOnHomeScreen());

        void Visit(int times)
        {
            for (int i = 0; i < times; i++)
            {
                Menu.GoToMountDetail(ships[i % ships.Count]);
                hand.Wait(0.1f);
                Hangar.OnChangeNextMount();
                Hangar.Object.Get<UIUpgradeScreen>()!.ShowTab((UIUpgradeScreen.Tab)(i % 4));
                hand.Wait(i % 3 * 0.1f);
                Menu.GoHome();
                hand.Wait(0.1f);
            }
            Menu.GoToScreen(ScreenID.PombrelDetail);
            hand.Wait(1);
            Menu.GoHome();
            hand.Wait(1);
        }
    }

    /// <summary>However fast somebody looks through his ships, no frame changes much of the stage's light.</summary>
    [Fact]
    public void TheStageFadesFromTheColoursThatAreThere()
    {
        Save.mountData.listMountDetail.ForEach(static ship => ship.hasSummoned = true);
        Menu.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(1);
        var stage = Hangar.Object.Find("Scene");
        var before = Light();
        foreach (float pause in (float[])[0.1f, 0.3f, 0.7f, 1, 1.3f, 3])
        {
            foreach (var element in (ICharacterController.Element[])[ICharacterController.Element.water, ICharacterController.Element.fire, ICharacterController.Element.wood])
            {
                Hangar.StartShow(Save.mountData.listMountDetail.Find(ship => ship.element == element));
                for (int i = 0; i < pause * Clock.FramesPerSecond; i++)
                {
                    var now = Light();
                    Assert.All(before, part => Assert.Equal(part.Value, now[part.Key], 0.03f));
                    before = now;
                    hand.Frame();
                }
            }
        }
        Assert.Equal(1, before["wood"], 0.01f);

        // What is seen of each picture through those in front of it.
        Dictionary<string, float> Light()
        {
            var seen = new Dictionary<string, float> { ["fire"] = 0, ["wood"] = 0, ["water"] = 0 };
            float left = 1;
            foreach (var image in stage.Children.Where(static child => child.Active).Select(static child => child.Get<Image>()).Reverse())
            {
                seen[image.Palette] += left * image.Color.A;
                left *= 1 - image.Color.A;
            }
            return seen;
        }
    }

    /// <summary>A drone says who it is, and the button on its place what a press does: one of them at a time, also on the way from one to the other.</summary>
    [Fact]
    public void OneHintSpeaksAtATime()
    {
        var drone = Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_00, 1, 1)!;
        Save.petData.currentPetOnLeftDetail = drone;
        Menu.GoToScreen(ScreenID.PetList);
        hand.Wait(1);
        var place = Hangar.Object.Find("Left drone")!;
        var button = place.FindDeep("Change")!.Frame!.WorldMiddle;
        foreach (var (point, words) in new[] { (place.Frame!.WorldMiddle, drone.myInfo.petName), (button, Terms.Get("MountPetDetail/ChangeDrone")), (place.Frame.WorldMiddle, drone.myInfo.petName) })
        {
            (world.Get<Input>().HasMouse, world.Get<Input>().Mouse) = (true, point);
            hand.Wait(1);
            Assert.Contains(words, Assert.Single(world.Root.Children, thing => thing is { Name: "Hint", Active: true }).GetInChildren<Text>()!.Content);
        }
    }

    /// <summary>The gear hangs on the ship that flew before.</summary>
    [Fact]
    public void ANewShipInPlayCallsForItsGear()
    {
        var former = Save.mountData.currentMountDetail;
        (Save.storyModeData.currentMap, Save.mountData.navyRankData.lastRank) = (20, NavyRankInfo.Instance.list.Count);
        foreach (var kind in DOListItem.Instance.ListItemData.OfType<EquipmentInfo>().GroupBy(kind => kind.ItemType).Select(kinds => kinds.First()))
            Save.inventoryData.AddEquipment(new(kind.id, Rarity.Common) { level = 1 }, null);
        former.WearBest();
        Save.inventoryData.equipments.ForEach(static piece => piece.isNew = false);
        var won = Save.mountData.GetMountDetail(Pombrel_12);
        Menu.GoToMountDetail(won);
        hand.Wait(0.6f);
        Assert.False(IsGearCalling());
        hand.Click(Find("Way/Buttons/Main"));
        hand.Wait(5);
        hand.Click(Find("Buttons/Fly"));
        hand.Wait(1);
        Assert.Equal((won, true), (Save.mountData.currentMountDetail, IsGearCalling()));
        hand.Click(Find("Tabs/Gear"));
        hand.Wait(1);
        hand.Press(Key.Enter);
        hand.Wait(1);
        hand.Click(Find("Tabs/Ship"));
        hand.Wait(1);
        Assert.Equal((3, 0, false), (won.WornEquipment.Count(), former.WornEquipment.Count(), IsGearCalling()));

        bool IsGearCalling() => Hangar.Object.Get<NoticeBadgeManager>()!.IsShowingBadgeForPanel(Find("Tabs/Gear").Frame!);
    }

    /// <summary>A question whose "no" does no harm is answered so by Escape.</summary>
    [Fact]
    public void EscapeDeclinesTheNextStar()
    {
        var ship = Save.mountData.currentMountDetail;
        ship.level = ship.levelMax;
        Menu.GoToMountDetail(ship);
        hand.Wait(0.6f);
        hand.Click(Find("Level side/Feed"));
        hand.Wait(0.6f);
        Assert.True(PopupManager.Instance.HasActivePopup);
        hand.Press(Key.Escape);
        hand.Wait(0.6f);
        Assert.Equal((false, ship), (PopupManager.Instance.HasActivePopup, Hangar.mountDetail));
    }

    /// <summary>The click that buys the last level is not yet the one that asks for more.</summary>
    [Fact]
    public void TheLastLevelIsBoughtWithoutAQuestion()
    {
        var ship = Save.mountData.currentMountDetail;
        ship.level = ship.levelMax - 1;
        Menu.GoToMountDetail(ship);
        hand.Wait(0.6f);
        hand.Click(Find("Level side/Feed"));
        hand.Wait(0.6f);
        Assert.Equal((ship.levelMax, false), (ship.level, PopupManager.Instance.HasActivePopup));
        hand.Click(Find("Level side/Feed"));
        hand.Wait(0.6f);
        Assert.Equal((ship.levelMax, true), (ship.level, PopupManager.Instance.HasActivePopup));
    }

    /// <summary>What a squad on a screen is made of can neither be hit nor fire.</summary>
    [Fact]
    public void ShownModelsHaveNothingOfABattle()
    {
        Type[] allowed = [typeof(Figure), typeof(ShipLook), typeof(Sprite), typeof(Animator)];
        var models = DOListShip.Instance.ListShipData.SelectMany(ship => ship.models).Concat(DOListPet.Instance.ListPetData.SelectMany(drone => drone.models));
        foreach (var look in models.Select(model => model.lookPath).Distinct())
        {
            List<Component> parts = [];
            Assets.Load<Template>(look)!.Prototype.GetAllInChildren(parts, includeInactive: true);
            Assert.All(parts, part => Assert.Contains(part.GetType(), allowed));
        }
    }

    private static int Count(SceneObject place) => 1 + place.Children.Sum(Count);

    private static void Do(string what, MountDetail ship)
    {
        switch (what)
        {
            case "the map":
                Save.storyModeData.currentMap = ship.GetUnlockShipData().storyStage;
                break;
            case "the VIP level":
                Save.playerData.vipData.vipLevel = ship.GetUnlockShipData().vipLevel;
                break;
            case "its helpers":
                foreach (var helper in ship.GetUnlockShipData().sources)
                {
                    var other = Save.mountData.GetMountDetail(helper.mountType);
                    (other.hasSummoned, other.levelEvolution) = (true, helper.star);
                }
                break;
            case "all calls but one":
                ship.mountUnlockByAdsProgress.wacthAdsHistory = [new() { dateKey = "01012020", listWatchedAds = [.. Enumerable.Repeat(default(DateTime), ship.myInfo.AdsRequirement - 1)] }];
                break;
            default:
                ship.soulStone = ship.numSoulStonesNeedToSummon + 7;
                break;
        }
    }

    private SceneObject Find(string path)
    {
        string[] parts = path.Split('/', 2);
        return world.Root.FindDeep(parts[0], includeInactive: false)!.Find(parts[1])!;
    }
}
