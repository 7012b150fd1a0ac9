using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>The whole battle with its display, from the end on.</summary>
public sealed class ResultTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(true, true, "GamePlay", 1)]
    [InlineData(true, false, "GamePlay", 0)]
    [InlineData(false, true, "GamePlay", 0)]
    [InlineData(false, false, "MainMenu", 0)]
    public void TheResultLeadsWhereItsButtonsSay(bool isWin, bool isMainButton, string scene, int map)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        Scenes.LoadNow("GamePlay");
        world.Frames(120);
        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.onFirstTouch();
        battle.collectionInfo.gold = 30;
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal((isWin, isWin), (battle.panelVictory.Object.ActiveInScene, DataManager.Instance.storyModeData.currentMap == 1));

        (isMainButton ? battle.panelResult.btnMain : battle.panelResult.btnSecond).Click();
        world.RunUntil(() => !battle.Alive());
        Assert.Equal((scene, map), (Scenes.Current, DataManager.Instance.storyModeData.currentMapSelected));
        Assert.Empty(world.Log.Errors);
    }
}
