using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class GreatWheelScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public GreatWheelScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/great-wheel");
        hand.Wait(1);
    }

    private static GachaWheelData Wheel => DataManager.Instance.GachaWheelData;

    public void Dispose() => world.Dispose();

    /// <summary>From the first spin to the summary, and to the next wheel.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EnterAloneEmptiesTheWheel(bool isSkipped)
    {
        DataManager.Instance.playerData.Diamond = 1_000;
        Wheel.isSkipAnimation = isSkipped;
        hand.Press(Key.Enter);
        Assert.Equal(15, Wheel.PrizesLeft);
        hand.Wait(1.1f);
        for (int i = 0; i < 80 && Wheel.IsEntered; i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(1.1f);
        }
        Assert.Equal((20, 1, 0), (Wheel.PrizesLeft, Wheel.CountEnterSession, Purse.Of(ItemInfo.ItemID.TOKEN_GACHA_WHEEL)));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Among all that the wheel gave.</summary>
    [Fact]
    public void TheLastPrizesAreToldOnce()
    {
        DataManager.Instance.playerData.Diamond = 1_000;
        while (Wheel.PrizesLeft > 5)
            Assert.NotNull(Wheel.Spin.Take());
        Wheel.ListPendingMilestoneRewards.Clear();
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.True(PopupManager.Instance.HasActivePopup);
        // The first press brings all of it at once.
        hand.Press(Key.Enter);
        hand.Press(Key.Enter);
        hand.Wait(1.5f);
        Assert.Equal((false, 20), (PopupManager.Instance.HasActivePopup, Wheel.PrizesLeft));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The program ended while the wheel turned.</summary>
    [Fact]
    public void PrizesForPointsWaitForTheNextVisit()
    {
        Wheel.ListPendingMilestoneRewards = [new(ItemInfo.ItemID.diamond, 30)];
        int diamonds = Purse.Of(ItemInfo.ItemID.diamond);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        MainMenuScreenController.instance.GoToScreen(ScreenID.GreatWheel);
        hand.Wait(0.6f);
        Assert.Equal((0, diamonds + 30), (Wheel.ListPendingMilestoneRewards.Count, Purse.Of(ItemInfo.ItemID.diamond)));
    }

    /// <summary>The program ended while the last prizes were shown: a new wheel hangs there.</summary>
    [Fact]
    public void AnEmptyWheelIsOver()
    {
        DataManager.Instance.playerData.Diamond = 1_000;
        while (Wheel.PrizesLeft > 0)
            Assert.NotNull(Wheel.Spin.Take());
        Restart.Now();
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        MainMenuScreenController.instance.GoToScreen(ScreenID.GreatWheel);
        hand.Wait(0.6f);
        Assert.Equal((20, "20"), (Wheel.PrizesLeft, world.Root.GetInChildren<GachaWheel_PopupMain>().Object.Find("Sheet/Count/Number").Get<Text>().Content));
    }

    /// <summary>Also on the last levels, which ask for the same: the way never runs backwards. Its prizes come when it has arrived.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(100)]
    public void AFullWayBeginsAnew(int level)
    {
        Wheel.isSkipAnimation = true;
        (Wheel.GachaLvl, Wheel.GachaExp) = (level, 0);
        int need = Wheel.GeneralConfig.GetRequiredExp(level - 1), gain = Wheel.GeneralConfig.ExpGainPerSpin;
        Wheel.GachaExp = need - 1;
        var screen = world.Root.GetInChildren<GachaWheel_PopupMain>();
        screen.PanelWillDisappear();
        screen.Object.Active = false;
        screen.Object.Active = true;
        screen.PanelWillAppear();
        var bar = world.Root.GetInChildren<PrizeWay>().Object.GetInChildren<Slider>();
        hand.Press(Key.Enter);
        hand.Wait(0.7f);
        List<float> seen = [bar.NormalizedValue];
        for (int i = 0; i < 400 && Wheel.ListPendingMilestoneRewards.Count > 0; i++)
        {
            // The prizes of the spin are seen one by one, however many there are.
            if (i % 42 == 0 && PopupManager.Instance.HasActivePopup)
                hand.Press(Key.Enter);
            hand.Wait(1 / 60f);
            seen.Add(bar.NormalizedValue);
        }
        Assert.Equal((level + 1, gain - 1), (Wheel.GachaLvl, Wheel.GachaExp));
        Assert.Empty(Wheel.ListPendingMilestoneRewards);
        int full = seen.IndexOf(1), anew = seen.FindIndex(full + 1, value => value < 0.5f);
        Assert.True(full > 0 && anew > full);
        Assert.Equal(seen.Take(full).Order(), seen.Take(full));
        Assert.Equal(seen.Skip(anew).Order(), seen.Skip(anew));
        Assert.Equal(PrizeWay.Fill([.. Wheel.CurrentLevelConfig.MilestoneConfig.Select(milestone => (float)milestone.ExpRequired)], gain - 1), seen[^1], 0.001f);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Who leaves in the middle of the show has his prizes. Who leaves the others behind is asked, and can stay.</summary>
    [Fact]
    public void LeavingPrizesBehindIsAQuestion()
    {
        hand.Press(Key.Enter);
        hand.Wait(1);
        for (int i = 0; i < 20 && !PopupManager.Instance.HasActivePopup; i++)
        {
            hand.Press(Key.Escape);
            hand.Wait(0.5f);
        }
        while (PopupManager.Instance.HasActivePopup)
        {
            hand.Press(Key.Enter);
            hand.Wait(0.5f);
        }
        foreach (string answer in (string[])["Stay", "Leave"])
        {
            Assert.Equal(15, Wheel.PrizesLeft);
            hand.Click(world.Root.FindDeep("Event", includeInactive: false).Find("Back"));
            hand.Wait(0.6f);
            hand.Click(world.Root.FindDeep(answer, includeInactive: false));
            hand.Wait(1);
        }
        Assert.Equal((20, true), (Wheel.PrizesLeft, PressBackKeyController.instance.IsOnHomeScreen()));
        Assert.Empty(world.Log.Errors);
    }
}
