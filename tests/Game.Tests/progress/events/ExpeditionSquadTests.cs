/*
 * Checks who flies in the expedition's three squads, how fallen ships come back by waiting or
 * paying, and how goods beside the chests are sold. The constructor gives the save four ships and
 * a running expedition, and the rule tests work on that record through the run field. The tests
 * that load a scene read the expedition from the save again and step frames, so that the screens
 * can follow a change. Time is moved either through MovedClock or by replacing the world's trusted
 * clock.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Who flies in the expedition, and how those who fell come back.</summary>
public sealed class ExpeditionSquadTests : IDisposable
{
    private readonly World world = new(1);
    private readonly EventExpeditionData run;

    /// <summary>
    /// The ships have levels 10, 20, 30 and 40, and the last has 4 stars where the others have 5.
    /// So the highest level belongs to the ship with the fewest stars, and the order of the two
    /// rules can be seen.
    /// </summary>
    public ExpeditionSquadTests()
    {
        DataManager.ResetToDefault();
        run = Save.eventExpeditionaryData = new() { myType = IEventData.Type.EventInGame_Expedition, timeToInActive = DateTimeHelper.Instance.GetTimeNow().AddDays(3) };
        for (int i = 0; i < 4; i++)
        {
            var ship = Save.mountData.listMountDetail[i];
            (ship.hasSummoned, ship.levelEvolution, ship.level) = (true, i == 3 ? 4 : 5, 10 * (i + 1));
        }
    }

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// Runs after each test, so an error in the log fails a test whose own checks passed. The log
    /// belongs to the world and is read before that is disposed.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Stars count before levels, and whoever has chosen one drone is left alone.</summary>
    [Fact]
    public void TheBestFlyFirstUnlessThePlayerHasChosen()
    {
        run.AutoAssignSquadIfNot();
        // Level 40 is left out for its missing star; the other three are sorted by level, highest
        // first.
        Assert.Equal([30, 20, 10], run.listSquadInterchange.ConvertAll(squad => squad.mountDetail.level));
        Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_03, 3, 5);
        // Two squads without ships, one of them with the drone just added. The call still fills
        // the list up to three squads but puts no ship in any.
        run.listSquadInterchange = [new(), new() { rightPetuID = Save.petData.listPetDetail[^1].uId }];
        run.AutoAssignSquadIfNot();
        Assert.Equal(3, run.listSquadInterchange.Count);
        Assert.All(run.listSquadInterchange, squad => Assert.Null(squad.mountDetail));
    }

    /// <summary>Before the player's eyes, on the map too.</summary>
    [Fact]
    public void WhoHasRestedFliesAgainWhenTheTimeIsUp()
    {
        Scenes.LoadNow("gallery/expedition");
        world.Frames(60);
        Dialogue_Manager.HideDialogueList();
        var leader = Save.eventExpeditionaryData!.listSquadInterchange[2].mountDetail!;
        var end = leader.ExpeditionData!.NextRepair;
        // Finds the card again at each call, so it reads what is shown now. "Squad 3" is the squad
        // at index 2.
        string Told() => world.Root.GetInChildren<UIExpedition_WorldMap_Controller>()!.Object.FindDeep("Squad 3")!.GetInChildren<ExpeditionSquadCard>()!.Object.Find("Power")!.Get<Text>()!.Content;
        MovedClock.GoTo(end.AddMinutes(-5));
        // The text only follows the moved clock once frames have run.
        world.Frames(5);
        Assert.Equal((true, TimeLeft.Text("Events/RestedIn", TimeSpan.FromMinutes(5))), (leader.IsExpeditionDie, Told()));
        MovedClock.GoTo(end);
        world.Frames(5);
        // At the very moment of the end the ship is ready, and without a colon in the text no
        // countdown is shown.
        Assert.Equal((false, false), (leader.IsExpeditionDie, Told().Contains(':')));
    }

    /// <summary>Who has two ships for three squads sends one of them from here to there.</summary>
    [Fact]
    public void AShipMovesToASquadWithoutOne()
    {
        Scenes.LoadNow("gallery/expedition");
        var hand = new Hand(world);
        hand.Wait(1);
        Dialogue_Manager.HideDialogueList();
        var squads = Save.eventExpeditionaryData!.listSquadInterchange;
        squads[2].mountType = IMountInfo.MountType.None;
        var ship = squads[0].mountDetail!;
        // After the third squad was emptied, only the two ships that still fly count as owned. No
        // spare is left, so the third squad can only be filled from another one.
        Save.mountData.listMountDetail.ForEach(other => other.hasSummoned = squads.Exists(squad => squad.mountDetail == other));
        world.Root.GetInChildren<ExpeditionEventMainPanel>()!.GoToSquads(2, ExpeditionPlace.Ship);
        hand.Wait(0.5f);
        var list = world.Root.GetInChildren<UISelectSquadExpedition>()!.Object.Find("Window/Ships")!.Get<RecycledList>()!;
        // The row is the ship's place among the owned ships, in the order of listMountDetail.
        hand.Click(list.RowOf(Save.mountData.listMountDetail.FindAll(other => other.hasSummoned).IndexOf(ship))!);
        hand.Wait(1);
        // The ship leaves the first squad when it joins the third; it never flies in both.
        Assert.Equal((null, ship), (squads[0].mountDetail, squads[2].mountDetail));
    }

    /// <summary>Who comes from a battle is greeted when the loading screen has gone, and not again after the next one.</summary>
    [Fact]
    public void TheGreetingIsHeardOnceAndByNobodyWhoStillWaits()
    {
        Scenes.LoadNow("gallery/expedition");
        world.Frames(60);
        Dialogue_Manager.HideDialogueList();
        // Marks the greeting as not yet heard, so the first arrival must bring it and the second
        // must not.
        Save.eventExpeditionaryData!.showedFocusFirstSquad = false;
        Assert.False(ComeFromBattle());
        Assert.True(Dialogue_Manager.isShow);
        Dialogue_Manager.HideDialogueList();
        ComeFromBattle();
        Assert.Equal((false, "screens/expedition"), (Dialogue_Manager.isShow, MainMenuScreenController.Current.Place?.Template));

        // True when somebody spoke meanwhile.
        bool ComeFromBattle()
        {
            bool hasSpoken = false;
            MainMenuScreenController.OpensWith = ScreenID.Expedition;
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
            // Loading may end within a frame, so isLoading is asked again after it: a dialogue
            // that opens as the screen goes does not count as speaking too early.
            while (SceneLoader.Instance.isLoading)
            {
                world.Frame();
                hasSpoken |= Dialogue_Manager.isShow && SceneLoader.Instance.isLoading;
            }
            world.Frames(60);
            return hasSpoken;
        }
    }

    /// <summary>Operators can take away the time after which somebody flies again: then all come with the keys, as the countdown says.</summary>
    [Fact]
    public void WhoRestsComesBackWhenTheCountdownEnds()
    {
        run.Prepare();
        run.AutoAssignSquadIfNot();
        // NextRepair is set to the largest date below, so this ship would never come back by its
        // own time. DisplayedRepairTime is then the only end the player sees, and the test holds
        // the revival to it.
        var state = run.listSquadInterchange[0].mountDetail.ExpeditionData;
        (state.IsDie, state.NextRepair) = (true, DateTime.MaxValue);
        var end = state.DisplayedRepairTime;
        // Five seconds before the displayed end the ship still rests, five seconds after it the
        // ship is back.
        foreach (int seconds in (int[])[-5, 5])
        {
            MovedClock.GoTo(end.AddSeconds(seconds));
            run.Prepare();
            DataHelper.RefreshSquadStatus(run);
            Assert.Equal(seconds < 0, state.IsDie);
        }
    }

    [Fact]
    public void WhoFellIsMendedDearerEachTimeAndTwiceForNothing()
    {
        run.AutoAssignSquadIfNot();
        Save.playerData.Diamond = 1000;
        var ship = run.listSquadInterchange[0].mountDetail;
        var prices = new List<int>();
        for (int i = 0; i < 4; i++)
        {
            ship.ExpeditionData.IsDie = true;
            var deal = run.Mend(new(ship));
            prices.Add(deal.Price[0].item.quantity);
            Assert.NotNull(deal.Take());
            Assert.False(ship.IsExpeditionDie);
            // A ship that is whole cannot be mended, so no diamonds are lost on it. The sum
            // checked below would show such a payment.
            Assert.Null(run.Mend(new(ship)).Take());
        }
        // The price rises by 15 twice and then stays at 50: 155 diamonds for the four times.
        Assert.Equal([20, 35, 50, 50], prices);
        Assert.Equal(1000 - prices.Sum(), Save.playerData.Diamond);
        for (int i = 0; i < 3; i++)
        {
            ship.ExpeditionData.IsDie = true;
            // The first two free repairs work and the third is refused, which leaves the ship
            // fallen for the checks after the new day.
            Assert.Equal(i < 2, run.MendFree(new(ship)).Take() != null);
        }
        // A new day resets both counters: the price is 20 again and a free repair is possible.
        run.ResetOnNewDay();
        Assert.Equal(20, run.Mend(new(ship)).Price[0].item.quantity);
        Assert.NotNull(run.MendFree(new(ship)).Take());
    }

    /// <summary>Beside a chest that is closed nothing can be had; beside an open one, one thing after the other, each of them once.</summary>
    /// <summary>Another one flies in the place meanwhile.</summary>
    [Fact]
    public void WhoFellAndWasReplacedComesBack()
    {
        run.AutoAssignSquadIfNot();
        var fallen = run.listSquadInterchange[0].mountDetail;
        var now = DateTimeHelper.Instance.GetTimeNow();
        (fallen.ExpeditionData.IsDie, fallen.ExpeditionData.NextRepair) = (true, now.AddHours(4));
        // The fourth ship takes the fallen one's place, so the refresh must also look after ships
        // that are in no squad.
        DataHelper.ReplaceMountAt(run, Save.mountData.listMountDetail[3], 0, null);
        DataHelper.RefreshSquadStatus(run);
        Assert.True(fallen.IsExpeditionDie);
        // Nine hours is past the four that the repair takes.
        world.Clock.Trusted = () => now.AddHours(9);
        DataHelper.RefreshSquadStatus(run);
        Assert.False(fallen.IsExpeditionDie || fallen.IsExpeditionInUse);
    }

    /// <summary>There are four ships for three squads, and six drones.</summary>
    [Fact]
    public void ASquadLacksOnlyWhatThePlayerCouldPutThere()
    {
        // Without an expedition nothing counts as lacking, and null is allowed.
        Assert.False(DataHelper.IsSquadNotFilled(null));
        for (int i = 0; i < 6; i++)
            Save.petData.AddNewPetCheckNull(IPetInfo.PetType.Pet_03, 3, 5);
        run.AutoAssignSquadIfNot();
        Assert.False(DataHelper.IsSquadNotFilled(run));
        var answers = new List<(bool, string)>();
        var ship = run.listSquadInterchange[0].mountDetail;
        DataHelper.DiscardMount(run, ship, (isDone, text) => answers.Add((isDone, text)));
        // The ship that was taken out and the fourth one are both free, so the empty place could
        // be filled.
        Assert.True(DataHelper.IsSquadNotFilled(run));
        // It flies nowhere any more.
        DataHelper.DiscardMount(run, ship, (isDone, text) => answers.Add((isDone, text)));
        Assert.Equal([(true, "success"), (false, "error")], answers);
        // Takes away the ships that fly nowhere. The place is still empty, but nothing is left to
        // put there, so the squad no longer counts as lacking.
        Save.mountData.listMountDetail.ForEach(other => other.hasSummoned = run.listSquadInterchange.Exists(squad => squad.mountDetail == other));
        Assert.False(DataHelper.IsSquadNotFilled(run));
    }

    [Fact]
    public void GoodsBesideAChestAreBoughtInTheirOrder()
    {
        run.Prepare();
        const int map = 3;
        Save.playerData.SetStackableItemNum(ItemInfo.ItemID.EVENT_TOKEN_03, 1000);
        // The chest is still closed, so each deal is refused although there are tokens enough.
        Assert.All(run.GoodsAt(map), goods => Assert.Null(goods.Take()));
        run.claimedChestIndex = [map];
        // Opens the goods by the claimed chests; changing the list of chests is followed by this
        // call before the goods are read.
        DataHelper.ResetNodeStatus(run);
        int paid = 0;
        for (int next = 0; next < run.GoodsAt(map).Count(); next++)
        {
            // Exactly one of the goods is open at a time, the one at position next. GoodsAt is
            // asked again in each round because a purchase moves the opening on to the next.
            Assert.Equal([next], run.GoodsAt(map).Select((goods, i) => (goods.IsOpen, i)).Where(goods => goods.IsOpen).Select(goods => goods.i));
            var deal = run.GoodsAt(map).ElementAt(next);
            paid += deal.Price[0].item.quantity;
            Assert.NotNull(deal.Take());
        }
        // The first part makes sure that something was paid at all, or goods for nothing would
        // satisfy the balance too.
        Assert.Equal((true, 1000 - paid), (paid > 0, Purse.Of(ItemInfo.ItemID.EVENT_TOKEN_03)));
        Assert.DoesNotContain(run.GoodsAt(map), goods => goods.IsOpen);
    }

    /// <summary>Operators add lines, take them away and draw one of them anew; what was bought stays bought.</summary>
    [Fact]
    public void GoodsOnTheWayStayUntilTheirLineIsNewer()
    {
        Read(Line(3, 1), Line(5, 1), Line(9, 1));
        Assert.Equal(["3 diamond 10", "5 diamond 10", "9 diamond 10"], Goods());
        run.NodePurchaseTracker[1].Status = MetaEvent_RoadGiftData.STATUS.PURCHASED;
        // Map 3 keeps version 1, so its new price of 20 is ignored. Map 5 has version 2 and is
        // drawn again at 20, and map 9 is gone because its line is.
        Read(Line(3, 1, price: 20), Line(5, 2, price: 20));
        Assert.Equal(["3 diamond 10", "5 diamond 20"], Goods());
        // Map 5 was bought before its line was drawn anew, and the purchase must outlast that.
        Assert.Equal(MetaEvent_RoadGiftData.STATUS.PURCHASED, run.NodePurchaseTracker[1].Status);

        List<string> Goods() => run.NodePurchaseTracker.ConvertAll(goods => $"{goods.MapId} {goods.Price.currency} {goods.Price.price}");

        void Read(params string[] lines) =>
            run.InitData(new() { eventType = IEventData.Type.EventInGame_Expedition, data = $$"""{ "NodePurchaseConfig": [{{string.Join(",", lines)}}] }""" });

        static string Line(int map, int version, int price = 10) => $$"""{ "mapId": {{map}}, "version": {{version}}, "randomPools": "0:100:1", "price": "diamond:{{price}}" }""";
    }
}
