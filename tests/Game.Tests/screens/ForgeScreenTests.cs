using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The dives of a region and the gate behind them, on the real screen. The gallery's player has won all five, and the side door waits.</summary>
public sealed class ForgeScreenTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public ForgeScreenTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/forge");
        hand.Wait(2);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
    }

    private static DataManager Save => DataManager.Instance;

    private static DungeonEvent_SubmarineVolcano_Data Forge => Save.SubmarineVolcanoData;

    private SceneObject Region => world.Root.GetInChildren<ForgeRegion>().Object;

    private Button Go => Region.FindDeep("Go").Get<Button>();

    private string Words => Region.FindDeep("Words").Get<Text>().Content;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The best prize of the region lies behind the side door.</summary>
    [Fact]
    public void GoldLeadsPastTheGateOnlyWhenNothingIsLeftInFrontOfIt()
    {
        Assert.Equal((Forge.SideDoor, true), (Forge.PickedExtra, Go.IsMain));
        Click("Gate");
        Assert.Equal((false, "secondary"), (Go.IsMain, Go.Role));
        Click("Go");
        string question = Question();
        Assert.Contains(Terms.Get("Events/SideDoor"), question);
        Assert.Contains(Markup.Price(Forge.NextRegion), question);
        // The golden answer is the way back.
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.Equal((0, 2, 640), (Forge.resetCount, Forge.currentKey, Save.playerData.diamond));

        Forge.listExtraStatusPassed[Forge.SideDoor] = true;
        OpenAnew();
        Assert.Equal((true, "primary"), (Go.IsMain, Go.Role));
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.DoesNotContain(Terms.Get("Events/SideDoor"), Question());
        hand.Press(Key.Enter);
        hand.Wait(1);
        Assert.Equal((1, 1, 610), (Forge.resetCount, Forge.currentKey, Save.playerData.diamond));

        string Question() => PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.FindDeep("Message").GetInChildren<Text>().Content;
    }

    /// <summary>The question comes under his finger, too.</summary>
    [Theory]
    [InlineData(0.23f)]
    [InlineData(0.7f)]
    public void WhoPressesOnPaysForNoGate(float pause)
    {
        Forge.listExtraStatusPassed[Forge.SideDoor] = true;
        OpenAnew();
        for (int i = 0; i < 12; i++)
        {
            hand.Press(Key.Enter);
            hand.Wait(pause);
        }
        Assert.Equal((0, 2, 640), (Forge.resetCount, Forge.currentKey, Save.playerData.diamond));
    }

    /// <summary>What it takes stands on the card as on the button, and when it takes less.</summary>
    [Theory]
    [InlineData(1, false, 9, "Events/GateTakes", "Events/GateFree")]
    [InlineData(1, false, 2, "Events/GateTakes", "Events/GateOpen")]
    [InlineData(1, true, 9, "Events/GateTakes", "Events/GateOpen")]
    [InlineData(0, false, 9, "Events/GateKeys", null)]
    [InlineData(0, false, 2, "Events/GateClosed", null)]
    public void TheGateSaysWhatItTakes(int keys, bool isFree, int daysLeft, string first, string second)
    {
        (Forge.currentKey, Forge.canRefreshFree, Forge.timeToInActive) = (keys, isFree, DateTimeHelper.Instance.GetTimeNow().AddDays(daysLeft));
        OpenAnew();
        Click("Gate");
        string price = keys > 0 ? Markup.Price(Forge.NextRegion) : "";
        string time = TimeLeft.Text(TimeLeft.Until(Forge.timeToRegainMaxKey));
        Assert.Equal(string.Join("<br>", new[] { (first, keys > 0 ? price : time), (second, time) }.Where(line => line.Item1 != null).Select(line => FBUtils.SafeStringFormat(Terms.Get(line.Item1), line.Item2))), Words);
        Assert.Equal((keys > 0, true, !isFree && keys > 0), (Go.IsUsable, Go.Caption.Contains(price), Go.Caption.Contains("diamond")));
        Assert.Equal(keys > 0, Go.Caption.Contains("key"));
        // The rules speak of the free one only to those for whom it comes.
        Assert.Equal(isFree || daysLeft > 7, Forge.Lines.Any(static line => line.Words.Contains(Terms.Get("Events/GateWeek"))));
    }

    /// <summary>The button is the same one, and was violet as long as the gate could not be paid.</summary>
    [Fact]
    public void ADiveIsGoldenAfterALookAtAGateThatIsTooDear()
    {
        Save.playerData.Diamond = 0;
        Click("Gate");
        Assert.Equal("secondary", Go.Role);
        Click("Side door");
        Assert.Equal(("primary", true), (Go.Role, Go.IsMain));
    }

    /// <summary>Diamonds buy no air that nobody can breathe.</summary>
    [Theory]
    [InlineData(false, 0, true)]
    [InlineData(true, 1, true)]
    [InlineData(true, 0, false)]
    public void AirIsSoldWhileADiveIsOpenOrTheGateIs(bool isSideDoorWon, int keys, bool isSold)
    {
        (Forge.listExtraStatusPassed[Forge.SideDoor], Forge.currentKey) = (isSideDoorWon, keys);
        var popup = ApplicationManager.PromptForAir();
        hand.Wait(0.6f);
        Assert.Equal((isSold, isSold), (popup.Object.FindDeep("Large").Find("Take").Get<Button>().IsUsable, popup.Object.FindDeep("Need").Get<Text>().Content != Terms.Get("Events/AirNotNeeded")));
    }

    /// <summary>The pale button answers, as in the wrecks.</summary>
    [Theory]
    [InlineData("Dive 4", "3")]
    [InlineData("Side door", "4")]
    public void ADiveThatIsClosedSaysWhatOpensIt(string dive, string first)
    {
        Forge.currentMap = 1;
        OpenAnew();
        Click(dive);
        Click("Go");
        Assert.Equal(FBUtils.SafeStringFormat(Terms.Get("Events/DiveClosed"), first), PopupManager.Instance.Object.GetInChildren<ToastController>().Words);
    }

    /// <summary>It is asked about as home's fuel is, and never runs out.</summary>
    [Fact]
    public void WhoHasEnoughAirIsToldHowMuch()
    {
        Forge.EventStamina.stamina = 40;
        var popup = ApplicationManager.PromptForAir();
        hand.Wait(0.6f);
        hand.Click(popup.Object.FindDeep("Large").Find("Take"));
        hand.Wait(0.6f);
        List<Text> words = [];
        PopupManager.Instance.Object.GetInChildren<PopupConfirmPurchase>().Object.GetAllInChildren(words, includeInactive: false);
        Assert.Contains(FBUtils.SafeStringFormat(Terms.Get("UI/YouHave"), "40"), words.Select(static text => text.Content));
    }

    private void OpenAnew()
    {
        MainMenuScreenController.instance.GoBack();
        hand.Wait(0.6f);
        MainMenuScreenController.instance.Open<PanelController>("screens/forge");
        hand.Wait(1);
        PopupManager.Instance.CloseAll();
        hand.Wait(1);
    }

    private void Click(string name)
    {
        hand.Click(Region.FindDeep(name, includeInactive: false));
        hand.Wait(0.6f);
    }
}
