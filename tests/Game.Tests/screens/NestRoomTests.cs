using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>More eggs hatch at the same time, on the real screens.</summary>
public sealed class NestRoomTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly Hand hand;

    public NestRoomTests()
    {
        hand = new(world);
        Scenes.LoadNow("gallery/hunts");
        hand.Wait(0.5f);
        Save.storyModeData.currentMap = 200;
        Save.playerData.diamond = 10000;
        PopupManager.Instance.Open<EggGetSlotControllerV2>("popups/nest-room", popup => popup.Init(() => { }));
        hand.Wait(1);
    }

    private static DataManager Save => DataManager.Instance;

    private SceneObject Popup => world.Root.GetInChildren<EggGetSlotControllerV2>().Object;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The next one that can be had comes into the list below it, and all rows move.</summary>
    [Theory]
    [InlineData("For good 1", "For good 2")]
    [InlineData("Borrowed", "Borrowed")]
    public void ANewPlaceShinesWhereItStands(string name, string next)
    {
        var row = Popup.Find("Panel/" + name);
        hand.Click(row.Find("Buy"));
        hand.Wait(1.5f);
        Assert.True(Popup.Find("Panel/" + next).Active);
        Assert.Equal(row.Find("Icon").Position, Popup.Find("New place/Holder/Dim/Place").Position);
        hand.Press(Key.Enter);
        hand.Wait(2);
        Assert.Equal((2, true, false), (Save.inventoryData.eggStoreData.maxNumberOfHatchingEgg, row.Get<RowSlotTimeBox>().IsActive, Popup.Find("New place/Holder").Active));
    }
}
