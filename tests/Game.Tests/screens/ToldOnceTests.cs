using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Screens that let the player watch how prizes come which are his already, as in a window.</summary>
public sealed class ToldOnceTests
{
    /// <summary>Whether he stays, goes elsewhere in the middle of the show, or in its last frame.</summary>
    [Theory]
    [InlineData(ScreenID.Fireworks, "gallery/fireworks", "One")]
    [InlineData(ScreenID.Fireworks, "gallery/fireworks", "Main")]
    [InlineData(ScreenID.GreatWheel, "gallery/great-wheel", "Main")]
    [InlineData(ScreenID.LuckyWheel, Constant.SCENENAME_MainMenu, "Spin")]
    public void PrizesAreToldOnceWhereverThePlayerIs(ScreenID screen, string start, string payment)
    {
        int whole = FramesUntilTold(screen, start, payment, framesUntilGone: int.MaxValue);
        Assert.InRange(whole, 30, 1_000);
        foreach (int gone in (int[])[whole / 2, whole - 1])
            Assert.Equal(gone, FramesUntilTold(screen, start, payment, gone));
    }

    private static int FramesUntilTold(ScreenID screen, string start, string payment, int framesUntilGone)
    {
        using var world = new World(seed: 1);
        var hand = new Hand(world);
        world.Get<BackgroundWork>().HasWorkers = true;
        Scenes.LoadNow(start);
        if (DataManager.Instance.metaEvent_Fireworks is { } fireworks)
        {
            fireworks.Welcome.Take();
            fireworks.isChangedReward = true;
        }
        Scenes.LoadNow(Constant.SCENENAME_MainMenu);
        hand.Wait(0.5f);
        // Opens the small wheel; home would tell of a level that it finds.
        DataManager.Instance.playerData.level = Math.Max(DataManager.Instance.playerData.level, 7);
        MainMenuScreenController.instance.GoToScreen(screen);
        hand.Wait(1);
        hand.Click(world.Root.FindDeep(payment, includeInactive: false));
        int frames = 0;
        for (; !PopupManager.Instance.HasActivePopup && frames < framesUntilGone && frames < 2_000; frames++)
            hand.Frame();
        if (frames == framesUntilGone)
        {
            Assert.False(PopupManager.Instance.HasActivePopup);
            MainMenuScreenController.instance.GoToScreen(ScreenID.Mail);
            Assert.Equal(ScreenTable.Of(ScreenID.Mail), MainMenuScreenController.instance.Place);
        }
        hand.Wait(1.5f);
        var told = new List<RewardPopup>();
        PopupManager.Instance.Object.GetAllInChildren(told);
        Assert.Single(told);
        // The first press brings all of it at once.
        hand.Press(Key.Enter);
        hand.Press(Key.Enter);
        hand.Wait(1.5f);
        Assert.False(PopupManager.Instance.HasActivePopup);
        Assert.Empty(world.Log.Errors);
        return frames;
    }
}
