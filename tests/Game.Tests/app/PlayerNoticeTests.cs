using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What must not be missed, such as a save that cannot be written.</summary>
public sealed class PlayerNoticeTests : IDisposable
{
    private readonly World world = new(1);

    public void Dispose() => world.Dispose();

    private static PopupMessageController Shown => PopupManager.Instance.Object.GetInChildren<PopupMessageController>();

    /// <summary>A scene that ends takes its popups with it.</summary>
    [Fact]
    public void ItWaitsForTheEndOfABattleAndComesUntilItIsRead()
    {
        Open("GamePlay_Tutorial");
        PlayerNotices.Tell("The disk is full");
        world.Frames(30);
        Assert.Null(Shown);
        Open("GamePlay");
        Assert.Null(Shown);
        Open("MainMenu");
        Assert.NotNull(Shown);
        PopupManager.Instance.UnActiveAllPopups();
        Open("Login");
        Shown.OnButtonSubmitClicked();
        Open("MainMenu");
        Assert.Null(Shown);
    }

    private void Open(string scene)
    {
        Scenes.Register(scene, objects => _ = new SceneObject("Nothing", objects));
        Scenes.LoadNow(scene);
        world.Frames(30);
    }
}
