using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Drones are sent to isles, on the real screens.</summary>
public sealed class HuntScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public HuntScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/hunts");
        hand.Wait(1);
    }

    private static MainMenuScreenController Menu => MainMenuScreenController.instance;

    private static TreasureHuntV2Data Hunt => DataManager.Instance.treasureHuntV2Data;

    private static TreasureHuntV2DetailController Isle => Menu.Object.GetInChildren<TreasureHuntV2DetailController>() is { isVisible: true } screen ? screen : null;

    private static List<TreasureHuntV2PanelRowController> Rows
    {
        get
        {
            var rows = new List<TreasureHuntV2PanelRowController>();
            Menu.Object.GetAllInChildren(rows);
            return rows;
        }
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ATeamIsSentAndComesBackWithATreasure()
    {
        var land = Hunt.TreasureLandDatas[0];
        Next(0);
        Click(Isle.Object.Find("Sheet/Preparing/Fill up"));
        Click(Isle.Object.Find("Sheet/Preparing/Send"));
        Assert.True(land.IsHunting);

        // The end of the hunt is for sale where "Send" stood: only who agrees to the price pays it.
        int diamonds = DataManager.Instance.playerData.diamond;
        Click(Isle.Object.Find("Sheet/Away/Finish"));
        Assert.True(PopupManager.Instance.HasActivePopup);
        hand.Press(Key.Escape);
        hand.Wait(0.6f);
        hand.Press(Key.Enter);
        hand.Wait(0.6f);
        Assert.Equal((diamonds, true, false), (DataManager.Instance.playerData.diamond, land.IsHunting, PopupManager.Instance.HasActivePopup));
        hand.Press(Key.Escape);
        hand.Wait(0.6f);
        Assert.Null(Isle);

        // It comes back before the player's eyes.
        MovedClock.GoTo(land.TimeEnd);
        hand.Wait(2);
        int gold = DataManager.Instance.playerData.gold;
        Next(0);
        Assert.Equal(gold + land.Location.Rewards.Gold, DataManager.Instance.playerData.gold);
        hand.Wait(3);
        hand.Press(Key.Enter);
        hand.Wait(2);
        Assert.Equal((false, 5), (Hunt.TreasureLandDatas.Contains(land), Rows.Count));
    }

    /// <summary>The player looks at the patrol meanwhile.</summary>
    [Fact]
    public void DronesThatComeHomeMarkTheOtherPage()
    {
        Hunt.TreasureLandDatas.ForEach(static land => land.StartHunt([]));
        Menu.GoToScreen(ScreenID.ShipPatrol);
        hand.Wait(1);
        Assert.NotEqual(NoticeBadgeType.Red, Mark());
        MovedClock.GoTo(Hunt.Next);
        hand.Wait(1);
        Assert.Equal(NoticeBadgeType.Red, Mark());

        static NoticeBadgeType? Mark() => Menu.Object.GetInChildren<TreasureHuntV2PanelController>()!.Object.FindDeep("Treasure").GetInChildren<NoticeBadgeController>()?.currentType;
    }

    [Fact]
    public void WhoIsOnTheWayIsNotSentHome()
    {
        Next(0);
        Click(Isle.Object.Find("Sheet/Preparing/Fill up"));
        hand.Click(Isle.Object.Find("Sheet/Preparing/Send"));
        hand.Wait(0.1f);
        hand.Click(Isle.Object.GetInChildren<SelectedDroneCell>().Object);
        Assert.True(Isle.Object.Find("Sheet/Preparing").Active);
        hand.Wait(1.5f);
        Assert.True(Isle.Object.Find("Sheet/Away").Active);
    }

    /// <summary>The list goes with the last one.</summary>
    [Fact]
    public void TheLastFreeDroneIsSeenInItsPlace()
    {
        Next(0);
        var land = Hunt.TreasureLandDatas[0];
        var free = new HuntTeam(land).FreeFor(0);
        free.Skip(1).ToList().ForEach(drone => drone.isLocked = true);
        Isle.LookAgain();
        hand.Wait(0.2f);
        Click(Isle.Object.GetInChildren<UIPetScrollViewController>().PlaceOf(free[0]));
        hand.Wait(2);
        Assert.True(land.RequirementData.Count > 1);
        Assert.NotNull(Isle.Object.GetInChildren<SelectedDroneCell>().Object.GetInChildren<RewardCellController_v2>());
    }

    [Fact]
    public void WhoAgreesToThePriceHasTheTreasureAtOnce()
    {
        var land = Hunt.TreasureLandDatas[0];
        Next(0);
        Click(Isle.Object.Find("Sheet/Preparing/Fill up"));
        Click(Isle.Object.Find("Sheet/Preparing/Send"));
        int price = land.GetRefreshCost(), diamonds = DataManager.Instance.playerData.diamond + land.Goods.Sum(good => good.item.infoId == ItemInfo.ItemID.diamond ? good.item.quantity : 0);
        Click(Isle.Object.Find("Sheet/Away/Finish"));
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.True(price > 0);
        Assert.Equal((diamonds - price, false), (DataManager.Instance.playerData.diamond, Hunt.TreasureLandDatas.Contains(land)));
    }

    [Fact]
    public void OnePressBringsAllTreasuresHome()
    {
        foreach (var land in Hunt.TreasureLandDatas)
        {
            var team = new HuntTeam(land);
            team.FillUp();
            team.Send();
        }
        var away = Hunt.TreasureLandDatas.FindAll(land => land.IsHunting);
        Assert.True(away.Count > 1);
        MovedClock.GoTo(away.Max(land => land.TimeEnd));
        hand.Wait(2);
        int gold = DataManager.Instance.playerData.gold;
        Next(Hunt.TreasureLandDatas.FindIndex(land => land.IsOver));
        Assert.Equal(gold + away.Sum(land => land.Location.Rewards.Gold), DataManager.Instance.playerData.gold);
        Assert.DoesNotContain(Hunt.TreasureLandDatas, away.Contains);
        hand.Press(Key.Enter);
        hand.Wait(1);
    }

    [Fact]
    public void AnIsleOfYesterdayIsLeft()
    {
        Next(1);
        MovedClock.GoTo(DateTimeHelper.Instance.CalculateNextDay());
        ApplicationManager.SetServerDate(DateTimeHelper.Instance.GetTimeNow());
        hand.Wait(2);
        Assert.Null(Isle);
        Assert.Equal(6, Rows.Count);
    }

    /// <summary>Whoever looks after his drones need not pass the patrols each time.</summary>
    [Theory]
    [InlineData(ScreenID.TreasureHunt)]
    [InlineData(ScreenID.ShipPatrol)]
    public void TheFooterLeadsBackToThePageThatWasLeft(ScreenID page)
    {
        Menu.GoToScreen(page);
        hand.Wait(1);
        Menu.GoHome();
        hand.Wait(1);
        Click(world.Root.GetInChildren<TabbarPanelController>().Object.Find("Hunt"));
        Assert.Equal((ScreenTable.Of(page), page == ScreenID.TreasureHunt), (Menu.Place, Rows.Exists(row => row.Object.ActiveInScene)));
    }

    private void Next(int row) => Click(Rows[row].Object.Find("Next"));

    private void Click(SceneObject thing)
    {
        hand.Click(thing);
        hand.Wait(1.5f);
    }
}
