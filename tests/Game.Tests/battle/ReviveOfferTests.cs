using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ReviveOfferTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>Nothing is paid while a return costs nothing, nor diamonds while there is a ticket.</summary>
    [Theory]
    [InlineData(true, 1, 50, 1, 50)]
    [InlineData(false, 1, 50, 0, 50)]
    [InlineData(false, 0, 50, 0, 40)]
    public void TheBestWayBackComesFirst(bool hasFreeOnes, int tickets, int diamonds, int ticketsAfter, int diamondsAfter)
    {
        var battle = Fall(hasFreeOnes, tickets, diamonds);
        Assert.False(battle.panelAskForRevive.btnOther.Object.Active);
        battle.panelAskForRevive.OnButtonBest();
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
        var player = DataManager.Instance.playerData;
        Assert.Equal((ticketsAfter, diamondsAfter), (player.GetStackableItemNum(ItemInfo.ItemID.Revive_Ticket), player.Diamond));
        Assert.False(battle.IsEnding);
    }

    [Fact]
    public void EachPaidReturnCostsMore()
    {
        var battle = Fall(false, 0, 30);
        var player = DataManager.Instance.playerData;
        foreach (int price in new[] { 10, 20 })
        {
            // Some are found on the way.
            int held = player.Diamond;
            battle.panelAskForRevive.OnButtonReviveByDiamondClicked();
            Assert.Equal(held - price, player.Diamond);
            world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
            Fall(battle);
            world.RunUntil(() => battle.panelAskForRevive.IsShown || battle.IsEnding);
        }
    }

    /// <summary>The offer comes right under a finger that steers, or taps.</summary>
    [Fact]
    public void WhoStillFliesAsHeFallsPaysNothing()
    {
        var (battle, hand, player) = (Fall(false, 0, 50), new Hand(world), DataManager.Instance.playerData);
        for (int i = 0; i < 12; i++)
        {
            hand.Click(battle.panelAskForRevive.btnBest.Object);
            hand.Press(Key.Enter);
            Assert.Equal(50, player.Diamond);
            hand.Wait(0.15f);
        }
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
        hand.Click(battle.panelAskForRevive.btnBest.Object);
        Assert.Equal(40, player.Diamond);
    }

    /// <summary>The first press came too early to be heard, so that the second one may have been on its way as well.</summary>
    [Fact]
    public void WhoIsAskedReturnsWithOneAnswer()
    {
        var (battle, hand, player) = (Fall(false, 0, 50), new Hand(world), DataManager.Instance.playerData);
        for (int i = 0; i < 2; i++)
        {
            hand.Click(battle.panelAskForRevive.btnBest.Object);
            hand.Wait(0.6f);
        }
        Assert.Equal((50, true), (player.Diamond, battle.panelAskForRevive.IsShown));
        hand.Click(PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.FindDeep("Submit"));
        Assert.Equal(40, player.Diamond);
        Assert.True(hand.Until(() => battle.Mount.currentState == IMountController.State.fly, 10));
    }

    /// <summary>What is missing is marked, waits behind the same button, and the ship flies on.</summary>
    [Fact]
    public void WhoLacksTheDiamondsGetsThemAndReturns()
    {
        var (battle, hand) = (Fall(false, 0, 0), new Hand(world));
        var best = battle.panelAskForRevive.btnBest;
        Assert.Contains(Markup.Lack, best.Caption);
        hand.Wait(0.8f);
        hand.Click(best.Object);
        hand.Wait(1);
        hand.Press(Key.Enter);
        Assert.True(hand.Until(() => !best.Caption.Contains(Markup.Lack) && Hand.Reaches(best.Object), 10, () => hand.Press(Key.Escape)));
        hand.Wait(0.6f);
        hand.Click(best.Object);
        Assert.True(hand.Until(() => battle.Mount.currentState == IMountController.State.fly, 10));
    }

    /// <summary>The clock only hurries: the way out comes with its end, and the ways back stay.</summary>
    [Fact]
    public void WhoGivesUpHasLost()
    {
        var (battle, hand) = (Fall(false, 0, 0), new Hand(world));
        var offer = battle.panelAskForRevive;
        Assert.False(offer.btnNext.Active);
        hand.Wait(0.8f);
        for (int i = 0; i < 4; i++)
            hand.Click(offer.dim.Frame.WorldBounds.Min);
        // Keys find nothing there.
        hand.Press(Key.Up);
        Assert.NotEqual(offer.dim, world.Get<KeyFocus>().Current?.Object);
        world.Frames(30);
        Assert.True(offer.btnNext.Active && offer.IsShown);
        offer.OnButtonNext();
        world.RunUntil(() => battle.IsEnding);
        Assert.False(battle.isWin);
    }

    /// <summary>A level with free returns, and the perk for one more: each counts for the day, then returns cost something again.</summary>
    [Fact]
    public void FreeReturnsOfVipPlayersEnd()
    {
        var battle = Fall(false, 0, 0);
        var player = DataManager.Instance.playerData;
        int level = GameInformation.instance.vipInfo.FindNextVipLevelInfoWithFreeReviveBonus(0);
        player.vipData = new() { vipLevel = level };
        var offer = battle.panelAskForRevive;
        int free = player.vipData.GetCurrentLevelInfo().freeReviveBonus;
        Assert.Equal((free, true), (offer.FreeLeftToday, offer.CanReviveFree()));
        player.UnlockPerk(ItemInfo.ItemID.RevivePerk);
        Assert.Equal(free + 1, offer.FreeLeftToday);
        offer.OnButtonReviveFree();
        Assert.Equal((free, 1), (offer.FreeLeftToday, DataManager.Instance.dayCounts[DayCounts.VipRevive]));
        DataManager.Instance.dayCounts[DayCounts.VipRevive] = free + 1;
        Assert.Equal((0, false, 10), (offer.FreeLeftToday, offer.CanReviveFree(), offer.diamondNeedToRevive));
    }

    /// <summary>A flight takes one of those that everybody has for nothing, however many the day has left. VIP players have others besides.</summary>
    [Theory]
    [InlineData(false, "2 returns left in this flight, 1 free")]
    [InlineData(true, "2 returns left in this flight")]
    public void OnlyWhatIsFreeInThisFlightIsPromised(bool isVip, string words)
    {
        var offer = Fall(true, 0, 0).panelAskForRevive;
        if (isVip)
            DataManager.Instance.playerData.vipData = new() { vipLevel = GameInformation.instance.vipInfo.FindNextVipLevelInfoWithFreeReviveBonus(0) };
        offer.Show();
        Assert.Equal(words, offer.text_CountRevivesLeft.Content);
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(isVip || i == 0, offer.btnBest.Role == "confirm");
            offer.OnButtonBest();
            offer.Show();
        }
    }

    /// <summary>They come with the way out. One of them brings a ticket, which is the next way back.</summary>
    [Fact]
    public void PacksCanBeHadOnTheSpot()
    {
        var battle = Fall(false, 0, 0);
        string[] packs = [.. new[] { "loginpack2", "loginpack1" }.Select(Constant.ProductId)];
        DataManager.Instance.specialOfferPackData.specialOffers =
            [new() { type = SpecialOfferPackType.Starter, countLeft = 2, expireTime = DateTimeHelper.Instance.GetTimeNow().AddDays(1), packs = [.. packs.Select(pack => new WSSpecialOfferPackItem { packageId = pack })] }];
        var offer = battle.panelAskForRevive;
        Assert.False(offer.packs.Object.Active);
        world.RunUntil(() => offer.btnNext.Active);
        Assert.Equal([true, true], Rows().Select(row => row.Object.ActiveInScene));
        Rows()[1].Object.Find("Buy").Get<Button>().Click();
        world.Frames(5);
        Assert.Single(Rows());
        offer.OnButtonBest();
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);

        List<PackCardUi> Rows()
        {
            var rows = new List<PackCardUi>();
            offer.packs.Object.GetAllInChildren(rows);
            return rows;
        }
    }

    /// <summary>A battle against the clock may be won while the ship falls.</summary>
    [Fact]
    public void NothingIsOfferedOnceTheBattleIsOver()
    {
        var battle = Begin();
        Fall(battle);
        battle.SetUpEndGame(true);
        world.Frames(120);
        Assert.False(battle.panelAskForRevive.IsShown);
    }

    /// <summary>The last boss can fall to shots that were in the air when the ship fell. One of an earlier stage decides nothing.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverHasWonComesBackForNothing(bool isLastStage)
    {
        var battle = Begin();
        Fall(battle);
        battle.waveManager.indexStage = isLastStage ? ((LimitedModeInfo)battle.currentGamePlayInfo).myMapDetail.listStagesInfo.Count - 1 : -1;
        battle.waveManager.currentState = WaveManager.State.CreateWaveBoss;
        battle.waveManager.GuardianFalls();
        world.RunUntil(() => battle.panelAskForRevive.IsShown || battle.Mount.currentState == IMountController.State.fly);
        Assert.Equal(!isLastStage, battle.panelAskForRevive.IsShown);
    }

    /// <summary>The bonus and the gold behind the last guardian are his, too.</summary>
    [Fact]
    public void WhoeverFallsAfterTheVictoryComesBackWithoutAReturnLeft()
    {
        var battle = Begin();
        battle.panelAskForRevive = null;
        battle.waveManager.indexStage = ((LimitedModeInfo)battle.currentGamePlayInfo).myMapDetail.listStagesInfo.Count - 1;
        battle.waveManager.currentState = WaveManager.State.CreateWaveBoss;
        battle.waveManager.GuardianFalls();
        Fall(battle);
        world.RunUntil(() => battle.IsEnding || battle.Mount.currentState == IMountController.State.fly);
        Assert.False(battle.IsEnding);
    }

    private GamePlayManager Fall(bool hasFreeOnes, int tickets, int diamonds)
    {
        var battle = Begin();
        var player = DataManager.Instance.playerData;
        DataManager.Instance.dayCounts[FreeOffers.Revive.Name] = hasFreeOnes ? 0 : 99;
        player.SetStackableItemNum(ItemInfo.ItemID.Revive_Ticket, tickets);
        player.diamond = diamonds;
        Fall(battle);
        world.RunUntil(() => battle.panelAskForRevive.IsShown);
        return battle;
    }

    private GamePlayManager Begin()
    {
        var battle = TestBattle.Begin(world);
        battle.letsMrTolvikHelpToRevive = false;
        return battle;
    }

    private static void Fall(GamePlayManager battle)
    {
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.Mount.hp = 0;
        battle.Mount.SetUpDie();
    }
}
