using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class GalleryTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>Pages make up players, and some lead into the game itself: the console knows the way back from there.</summary>
    [Fact]
    public void ALookAtTheGalleryLeavesThePlayersOwnGameAsItIs()
    {
        DataManager.Init(folder);
        Scenes.LoadNow(GalleryIndex.Scene);
        world.Frames(5);
        foreach (string page in (string[])["gallery/player", "gallery/menu", "gallery/player"])
        {
            Press(page);
            world.RunUntil(() => Scenes.Current == page);
            world.Frames(60);
            // The bench is there to change what the player has.
            DataManager.Instance.playerData.Gold += 700;
            ApplicationManager.enableSave = true;
            world.Frames(70);
            AppWide<DebugConsole>.Get("gallery/console").Turn();
            Press("Gallery");
            world.RunUntil(() => Scenes.Current == GalleryIndex.Scene);
            world.Frames(5);
            Assert.Equal("", PressBackKeyController.instance.GetCurrentKeyBackStack());
        }
        Assert.Empty(world.Log.Errors);
        world.Dispose();
        world = new(seed: 1);
        DataManager.Init(folder);
        Assert.Equal((700, 0), (DataManager.Instance.playerData.Gold, DataManager.Instance.storyModeData.currentMap));
    }

    private void Press(string name)
    {
        var buttons = new List<Button>();
        world.Root.GetAllInChildren(buttons);
        buttons.Single(button => button.Object.Name == name).Click();
    }
}
