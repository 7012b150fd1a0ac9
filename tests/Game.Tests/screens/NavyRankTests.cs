/*
 * Checks how ship levels turn into a navy rank, and how the rank is announced and paid. The tests
 * set levels and means directly in the save, open the hangar and feed the ship or press its rank
 * button. The rank follows from the ships, while lastRank holds the one already announced; the gap
 * between them is what brings the popup and the badge. Dispose fails a test that left errors in
 * the log.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class NavyRankTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public NavyRankTests()
    {
        hand = new(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
    }

    private static DataManager Save => DataManager.Instance;

    private static NavyRankData Ranks => Save.mountData.navyRankData;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The rank of 25 levels, reached by feeding; whether the game was closed before its popup came.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ANewRankIsToldAndItsGiftsComeOnce(bool isInterrupted)
    {
        // One level short: the next line sets 24, so a single feed reaches the 25 that the first
        // rank asks for.
        var ship = Save.mountData.currentMountDetail;
        (ship.levelEvolution, ship.level) = (3, 24);
        Save.playerData.Gold = 100_000;
        Save.inventoryData.AddStackableItem(ItemInfo.ItemID.Shard_Fire, 100);
        MainMenuScreenController.instance.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.5f);
        var hangar = world.Root.GetInChildren<UIMountDetail_Controller>();
        hangar.OnClickButtonFeed();
        if (isInterrupted)
        {
            hand.Wait(0.1f);
            // A tenth of a second after the feed the rank is not yet marked as told. The second
            // feed falls into this gap and must neither lose the popup nor double the gift.
            Assert.Equal(0, Ranks.lastRank);
            hangar.OnClickButtonFeed();
        }
        hand.Wait(2);
        var popup = PopupManager.Instance.Object.GetInChildren<NavyRank_PopupRankUp>();
        Assert.NotNull(popup);
        // Read while the popup is still open, because the gift of 10 diamonds is added only when
        // it is closed.
        int diamonds = Save.playerData.diamond;
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal((1, diamonds + 10, false), (Ranks.lastRank, Save.playerData.diamond, CalculateDps.isBlockByNavyRank));
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<NavyRank_PopupMain>());
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        // Another level within the same rank must bring no popup.
        hangar.OnClickButtonFeed();
        hand.Wait(2);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>Nobody levelled it up here: the button calls, and a press tells of the rank.</summary>
    [Fact]
    public void AShipThatComesWithLevelsBringsItsRank()
    {
        // Counts the weekly pay as just received, so that the badge can only be calling because of
        // the rank.
        Ranks.lastReceiveWeeklyRewardTime = DateTimeHelper.Instance.GetTimeNow();
        var other = Save.mountData.listMountDetail.First(ship => ship != Save.mountData.currentMountDetail);
        (other.hasSummoned, other.levelEvolution, other.level) = (true, 6, 80);
        int rank = NavyRankData.GetCurrentRankIndex();
        MainMenuScreenController.instance.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.5f);
        var button = world.Root.GetInChildren<NavyRank_ButtonOpen>();
        var badge = button.Object.FindDeep("Badge")!;
        Assert.True(rank > 0 && badge.Active);
        button.OnButtonClicked();
        hand.Wait(1);
        Assert.NotNull(PopupManager.Instance.Object.GetInChildren<NavyRank_PopupRankUp>());
        // Two presses take the player past the new rank to the main popup, and a third closes
        // that. The badge is then out, since lastRank has caught up.
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        hand.Press(Key.Escape);
        hand.Wait(0.5f);
        Assert.Equal((rank, false), (Ranks.lastRank, badge.Active));
    }

    [Fact]
    public void NewPointsAreToldForAMoment()
    {
        (Save.mountData.currentMountDetail.level, Save.playerData.Gold) = (5, 100_000);
        MainMenuScreenController.instance.GoToScreen(ScreenID.PombrelDetail);
        hand.Wait(0.5f);
        var added = world.Root.GetInChildren<NavyRank_ButtonOpen>().Object.FindDeep("Added")!.Get<Text>();
        // One feed is one level and here one point, so the text reads "+1" before it empties
        // again.
        world.Root.GetInChildren<UIMountDetail_Controller>().OnClickButtonFeed();
        world.RunUntil(() => added.Content == "+1");
        hand.Wait(2);
        Assert.Equal("", added.Content);
    }

    [Fact]
    public void ThePayComesOnceAWeek()
    {
        // Exactly seven days back is enough for the pay to be due.
        Ranks.lastReceiveWeeklyRewardTime = DateTimeHelper.Instance.GetTimeNow().AddDays(-7);
        int gold = Save.playerData.gold;
        var popup = PopupManager.Instance.CreatePopup_NavyRankMain(runAnimText: false);
        // Pressed twice with no wait between: the first press pays 300 gold, the second nothing.
        popup.OnButtonClaimClicked();
        popup.OnButtonClaimClicked();
        Assert.Equal(gold + 300, Save.playerData.gold);
    }
}
