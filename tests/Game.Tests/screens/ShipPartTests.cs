using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Parts of ship screens, on the page that shows them.</summary>
public sealed class ShipPartTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public ShipPartTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/ship-parts");
        hand.Wait(0.5f);
    }

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void OneTabIsOpenAtMostAndNoneFoldsUnderThePointer()
    {
        var (skills, bonuses) = (Part("Skills").Get<UITabSkill>(), Part("Bonuses").Get<UITabBonusEffect>());
        int left = 0;
        bonuses.callbackOnClickExit = () => left++;
        Press("Skills");
        Assert.Equal((true, false), (skills.IsActive, bonuses.IsActive));
        Press("Bonuses");
        Assert.Equal((false, true), (skills.IsActive, bonuses.IsActive));
        bonuses.OnPointerEnter(null);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnClickShipCloseBonusEffect);
        Assert.True(bonuses.IsActive);
        bonuses.OnPointerExit(null);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnClickShipCloseBonusEffect);
        EventSystemServiceStatic.DispatchAll(GameConstant.OnClickShipCloseBonusEffect);
        Assert.Equal((false, 1), (bonuses.IsActive, left));
        Press("Gear left");
        Assert.False(Part("Gear left").Get<UIEquipmentTab>().IsActive);
    }

    [Theory]
    [InlineData("Left", "Left drone", "Right drone")]
    [InlineData("Right", "Right drone", "Left drone")]
    public void ADroneIsOnItsSideWhenItHasLanded(string button, string side, string other)
    {
        Press("Pip");
        var chooser = Part("Drone chooser");
        hand.Click(chooser.Find(button));
        Assert.Equal((false, null), (chooser.Active, Part(side).Get<Image>().Picture));
        hand.Wait(0.4f);
        Assert.Equal((Part("Pip").Get<Image>().Picture, null), (Part(side).Get<Image>().Picture, Part(other).Get<Image>().Picture));
    }

    [Theory]
    [InlineData("Weapon", 1, 4)]
    [InlineData("Clothes", 2, 5)]
    [InlineData("Jewel", 3, 6)]
    public void APieceIsOfferedThePlacesOfItsKind(string piece, int left, int right)
    {
        Press(piece);
        var chooser = Part("Gear chooser");
        Assert.True(Vector2.Distance(Part($"Slot {left}").Position, chooser.Find("Left").Position) < 0.01f);
        Assert.True(Vector2.Distance(Part($"Slot {right}").Position, chooser.Find("Right").Position) < 0.01f);
    }

    /// <summary>A drag that begins too early moves the list.</summary>
    [Theory]
    [InlineData(0.3f, false)]
    [InlineData(0.6f, true)]
    public void AnIconComesOffWhenItIsHeld(float seconds, bool isLifted)
    {
        var icon = Part("List").GetInChildren<LiftableIcon>();
        var start = icon.Object.Position;
        var pointer = new Pointer { Position = icon.Object.Frame.WorldMiddle, IsNew = true };
        world.Get<Input>().Pointers.Add(pointer);
        hand.Wait(seconds);
        for (int i = 0; i < 10; i++)
        {
            pointer.Delta = new(-0.1f, 0);
            pointer.Position += pointer.Delta;
            hand.Wait(0.02f);
        }
        Assert.Equal((isLifted, !isLifted), (icon.IsLifted, Vector2.Distance(start, icon.Object.Position) > 0.3f));
        if (isLifted)
            Assert.True(Vector2.Distance(Part("Lifted").Children[0].Position, pointer.Position) < 0.05f);
        pointer.IsReleased = true;
        hand.Wait(0.1f);
        Assert.Empty(Part("Lifted").Children);
    }

    /// <summary>Whoever asks twice gets the same panel, and what is no panel of that kind is not left lying about.</summary>
    [Fact]
    public void APanelIsMadeWhenItIsFirstAskedFor()
    {
        var holder = Part("Lifted");
        Text made = null;
        HomePanelController.CheckAndPreloadHUD<Text>(null, "ui/button-back", holder, text => made = text);
        Assert.True(ScreenOverlayCanvasManager.Instance.IsVisible);
        hand.Wait(1.5f);
        Assert.Equal((null, 0, false), (made, holder.Children.Count, ScreenOverlayCanvasManager.Instance.IsVisible));
        Button button = null;
        for (int i = 0; i < 2; i++)
        {
            HomePanelController.CheckAndPreloadHUD(button, "ui/button-back", holder, given => button = given);
            hand.Wait(i == 0 ? 1.5f : 0);
        }
        Assert.Equal((true, false), (button.Alive(), ScreenOverlayCanvasManager.Instance.IsVisible));
        Assert.Single(holder.Children);
    }

    [Fact]
    public void AMapIsLaidOutByItsWireframe()
    {
        Scenes.LoadNow("gallery/map-layout");
        hand.Wait(0.5f);
        var tool = world.Root.GetInChildren<UIStoryMode_WorldMap_Custom>();
        var stages = tool.Object.Find("Stages").Children;
        Assert.Equal((new Vector2(384, 150), new Vector2(196.5f, 370)), (stages[0].Frame.AnchoredPosition, stages[1].Frame.AnchoredPosition));
        Assert.NotNull(tool.Object.Find("Isles/1-0"));
        Assert.Equal((tool.ConvertToWorldPos(new(1, 4)), null), (tool.GetRewardNodePosition(4), tool.GetRewardNodePosition(0)));
        // Beside the second stage: the edge is free, the stage itself is not, and there is no tenth column.
        Assert.Equal([new(1, 1)], tool.GetValidNeighbors(new(0, 1), [new(1, 0), new(2, 0), new(-1, 0)]));
        var story = world.Root.GetInChildren<UIStoryMode_WorldMap_SubStoryMapItem>();
        Assert.True(story.Object.Active);
        var later = world.Clock.Trusted().AddMinutes(2);
        world.Clock.Trusted = () => later;
        hand.Wait(2);
        story.Refresh();
        Assert.False(story.Object.Active);
    }

    private SceneObject Part(string name) => world.Root.GetInChildren<ShipPartsShow>().Object.Find(name);

    private void Press(string name)
    {
        hand.Click(Part(name));
        hand.Wait(0.6f);
    }
}
