using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class LuckyWheelTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public LuckyWheelTests()
    {
        hand = new(world);
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        Save.playerData.level = 7;
        MainMenuScreenController.instance.GoToScreen(ScreenID.LuckyWheel);
        hand.Wait(0.5f);
    }

    private static DataManager Save => DataManager.Instance;

    private static LuckyWheelData Wheel => Save.luckyWheelData;

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(7, "")]
    [InlineData(3.5f, "Skip")]
    [InlineData(0.1f, "Back")]
    public void TheLightStopsOnWhatIsWonAlready(float seconds, string hurry)
    {
        FreeOffers.WheelSpin.Use(times: FreeOffers.WheelSpin.AtOnce);
        Click("Spin");
        Assert.Equal((0, 7), (FreeOffers.WheelRoll.Left, Wheel.spinLeft));
        hand.Wait(1);
        if (hurry != "")
            Click(hurry);
        hand.Wait(seconds);
        var light = world.Root.FindDeep("Spot");
        Assert.False(light.Active);
        if (hurry != "Back")
            Assert.InRange(Vector2.Distance(light.Position, world.Root.FindDeep($"Prize {Wheel.currentSelectedPosition + 1}").Position), 0, 0.01f);
        Assert.True(PopupManager.Instance.HasActivePopup);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>One press: before the light has its speed, on its way to the first prize, while that blinks, or later.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(10)]
    public void WhoSkipsIsToldHisPrizesAtOnce(float seconds)
    {
        Click("Spin");
        hand.Wait(seconds);
        Assert.False(PopupManager.Instance.HasActivePopup);
        Click("Skip");
        hand.Wait(0.9f);
        Assert.True(PopupManager.Instance.HasActivePopup);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Other prizes come for nothing, but their spins cost diamonds: the golden button would only lead there.</summary>
    [Theory]
    [InlineData(0, "confirm")]
    [InlineData(2, "primary")]
    public void OtherPrizesCallWhileFreeSpinsWaitForThem(int freeSpins, string role)
    {
        FreeOffers.WheelRoll.Use();
        FreeOffers.WheelSpin.Use(times: FreeOffers.WheelSpin.Left - freeSpins);
        Wheel.spinLeft = 0;
        hand.Wait(1.2f);
        Assert.Equal((freeSpins, role), (LuckyWheelData.FreeSpins, world.Root.FindDeep("Change").Get<Button>().Role));
    }

    /// <summary>Spins that are all there do not come anew, and what nobody can buy any more has no price.</summary>
    [Fact]
    public void BesideOtherPrizesStandsWhatTheyBringAndTake()
    {
        var row = world.Root.FindDeep("Prizes", includeInactive: false);
        Assert.Equal((false, true), (row.Find("About/When").Active, row.Find("Change").Active));
        Wheel.spinLeft--;
        hand.Wait(1.2f);
        Assert.Equal(Terms.Get("UI/NewSpinsToo"), row.Find("About/When").Active ? row.Find("About/When").Get<Text>().Content : "");
        Save.playerData.diamond = 1_000;
        while (Wheel.OtherPrizes.Take() != null)
            continue;
        hand.Wait(1.2f);
        Assert.Equal((true, false), (row.Find("About/When").Active, row.Find("Change").Active));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>While a spin waits for nothing, every few battles, and not on a day on which the player has switched it off.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ItOpensByItselfNowAndThen(bool isUnwanted)
    {
        Save.storyModeData.currentMap = 6;
        Save.luckyWheelData.gameCountLeft = 0;
        if (isUnwanted)
            Click("Toggle");
        var seen = new List<string>();
        // Other news come first.
        for (int visit = 0; visit < 5; visit++)
        {
            MainMenuScreenController.instance.GoHome();
            Scenes.LoadNow(Constant.SCENENAME_MainMenu);
            hand.Wait(2);
            seen.Add(MainMenuScreenController.instance.Place?.Template);
        }
        Assert.Equal(isUnwanted ? 0 : 1, seen.Count(screen => screen == "screens/lucky-wheel"));
    }

    /// <summary>The light goes from prize to prize, and all of them are there at its end.</summary>
    [Fact]
    public void OnePressTakesAllFreeSpins()
    {
        Wheel.rewards.ForEach(prize => (prize.infoId, prize.quantity) = (ItemInfo.ItemID.diamond, 1));
        int diamonds = Save.playerData.diamond, spins = Wheel.SpinsAtOnce, left = Wheel.spinLeft, shown = Wheel.SpinsLeft;
        Assert.True(spins > 3);
        Click("Spin");
        // The day's gift is none of the wheel's.
        Assert.Equal((diamonds + spins, left - spins + 1, false, 0), (Save.playerData.diamond, Wheel.spinLeft, Wheel.FreeSpin.IsOpen, FreeOffers.WheelRoll.Left));
        Assert.Equal(shown - spins, Wheel.SpinsLeft);
        hand.Wait(18);
        Assert.True(PopupManager.Instance.HasActivePopup);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The day's gift needs none of the wheel's spins. When these are used up nothing that cannot be pressed stands beside it.</summary>
    [Fact]
    public void TheLastFreeSpinIsOfferedByOneButton()
    {
        Wheel.spinLeft = 0;
        hand.Wait(1.2f);
        Assert.Null(world.Root.FindDeep("Spin", includeInactive: false));
        Click("Free");
        Assert.False(Wheel.FreeSpin.IsOpen);
        hand.Wait(7);
        PopupManager.Instance.CloseAll();
        Assert.False(world.Root.FindDeep("Spin", includeInactive: false).Get<Button>()!.Interactable);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>How a spin is paid, as long as it can be: the day's gift, one for a video, diamonds.</summary>
    [Fact]
    public void EverySpinIsPaidOnceAndWithinTheDaysLimits()
    {
        world.Set<IQvAdsMediation>(new PlainAds());
        Wheel.rewards.ForEach(prize => (prize.infoId, prize.quantity) = (ItemInfo.ItemID.diamond, 1));
        Save.playerData.diamond = 25;
        Assert.True(Takes(Wheel.FreeSpin));
        Assert.Equal((8, 26), (Wheel.spinLeft, Save.playerData.diamond));
        // The next one is not due yet.
        Assert.False(Takes(Wheel.FreeSpin));
        Save.videoAdData.begun = default;
        Assert.True(Takes(Wheel.FreeSpin));
        Assert.Equal((7, 1), (Wheel.spinLeft, Save.dayCounts[FreeOffers.WheelSpin.Name]));
        Assert.True(Takes(Wheel.Spin));
        Assert.Equal((6, 0, 28), (Wheel.spinLeft, FreeOffers.WheelRoll.Left, Save.playerData.diamond));
        Assert.True(Takes(Wheel.Spin));
        Assert.Equal(9, Save.playerData.diamond);
        Assert.False(Takes(Wheel.Spin));
        Assert.Equal((5, 9), (Wheel.spinLeft, Save.playerData.diamond));

        // The first new wheel is free, the next one is not.
        Assert.True(Takes(Wheel.OtherPrizes));
        Assert.Equal(8, Wheel.spinLeft);
        Assert.False(Takes(Wheel.OtherPrizes));
        Save.playerData.diamond = 20;
        Assert.True(Takes(Wheel.OtherPrizes));
        Assert.Equal((0, 1), (Save.playerData.diamond, Wheel.countRefreshInDay));

        // It comes to cost nothing while the player thinks about the price.
        Save.playerData.diamond = 20;
        var paid = Wheel.OtherPrizes;
        Wheel.refreshTimeLeft = 0;
        Assert.False(Takes(paid));
        Assert.True(Takes(Wheel.OtherPrizes));
        Assert.Equal((20, 0), (Save.playerData.diamond, Wheel.countRefreshInDay));
    }

    private static bool Takes(Deal deal) => deal.Take() != null;

    private void Click(string name) => hand.Click(world.Root.FindDeep(name, includeInactive: false));
}
