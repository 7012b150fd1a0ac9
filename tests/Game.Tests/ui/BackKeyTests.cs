using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class BackKeyTests : IDisposable
{
    private readonly World world = new(1);
    private readonly Hand hand;
    private readonly List<string> told = [];

    public BackKeyTests()
    {
        hand = new(world);
        world.Clock.Scale = 0;
        EventSystemServiceStatic.AddListener(this, GameConstant.OnGoHome, _ => told.Add("go home"));
    }

    private static PressBackKeyController Keys => PressBackKeyController.instance;

    private static ScreenOverlayCanvasManager Overlay => ScreenOverlayCanvasManager.Instance;

    public void Dispose() => world.Dispose();

    [Fact]
    public void AnEntryKeepsItsPlaceAndActionUntilItsOwnerTakesItOff()
    {
        Register("a", "b", "a");
        Assert.Equal("a;b", Keys.GetCurrentKeyBackStack());
        hand.Wait(0.25f);
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        hand.Wait(0.25f);
        hand.Press(Key.Escape);
        Assert.Equal(["b", "b"], told);
        Keys.RemoveCallback("b");
        Keys.RemoveCallback("a");
        Assert.Equal(["b", "b", "go home"], told);
    }

    /// <summary>The key was on its way to what was there before. Whoever presses again wants out, whatever comes.</summary>
    [Theory]
    [InlineData(0.05f, false, false)]
    [InlineData(0.35f, false, true)]
    [InlineData(0.05f, true, true)]
    public void WhatNobodyHasSeenYetIsNotLeft(float seconds, bool isRow, bool isLeft)
    {
        Register("screen", "popup");
        hand.Wait(0.5f);
        if (isRow)
            hand.Press(Key.Escape);
        hand.Wait(0.25f);
        told.Clear();
        Keys.RemoveCallback("popup");
        hand.Wait(seconds);
        hand.Press(Key.Escape);
        Assert.Equal(isLeft, told.Contains("screen"));
    }

    /// <summary>Some screens ask for the key late, when something lies over them already.</summary>
    [Fact]
    public void TheKeyLeadsOutOfWhatLiesInFront()
    {
        var places = new[] { ("UI", 0), ("UI", 40), ("Popup", 0), ("Popup", 0), ("Overlay", 5) }.Select(place => Canvas.Create("Canvas", place.Item1, place.Item2)).ToArray();
        foreach (int i in (int[])[4, 2, 3, 0, 1])
            Keys.RegisterCallback(places[i], $"{i}", () => told.Add($"{i}"));
        Register("scene");
        Assert.Equal("scene;0;1;2;3;4", Keys.GetCurrentKeyBackStack());
    }

    [Fact]
    public void TheKeyWaitsForOverlays()
    {
        Register("a");
        Overlay.SetLayerVisible(true);
        Overlay.SetLayerVisible(true);
        Overlay.SetLayerVisible(false);
        hand.Press(Key.Escape);
        Assert.True(Overlay.IsVisible);
        Overlay.SetLayerVisible(false);
        Overlay.SetLayerVisible(false);
        Assert.Equal(0, Overlay.layer);
        Overlay.SetLayerVisible(true, autoHide: true);
        hand.Press(Key.Escape);
        Assert.Empty(told);
        hand.Wait(1.1f);
        hand.Press(Key.Escape);
        Assert.Equal(["a"], told);
    }

    [Fact]
    public void AFailingWayOutLeavesTheStack()
    {
        Register("a");
        Keys.RegisterCallback("broken", () => throw new InvalidOperationException());
        hand.Wait(0.25f);
        hand.Press(Key.Escape);
        hand.Wait(0.25f);
        hand.Press(Key.Escape);
        Assert.Equal(["go home", "a"], told);
    }

    [Fact]
    public void TheWayHomeClosesEverythingButNeverQuits()
    {
        Register("MainMenuScreenController_ShowQuit", "shop");
        Keys.RegisterCallback("broken", () => throw new InvalidOperationException());
        Register("Register_Controller_ShowQuit");
        Keys.NavigateToHomeScreen(() => told.Add("home"), true);
        hand.Wait(1.5f);
        Assert.Equal(["shop", "home"], told);
        Assert.True(Keys.IsOnHomeScreen());
    }

    [Fact]
    public void TheWayHomeTakesQuestionsAlong()
    {
        Register("MainMenuScreenController_ShowQuit", "shop");
        var question = PopupManager.Instance.CreatePopupDialog("Notice", "Sure?", "", "", () => told.Add("yes"));
        question.onClose = () => told.Add("closed");
        Keys.NavigateToHomeScreen(() => told.Add("home"), true);
        hand.Wait(1.5f);
        Assert.Equal(["closed", "shop", "home"], told);
        Assert.False(PopupManager.Instance.HasActivePopup);
    }

    private void Register(params string[] identifiers)
    {
        foreach (string identifier in identifiers)
            Keys.RegisterCallback(identifier, () => told.Add(identifier));
    }
}
