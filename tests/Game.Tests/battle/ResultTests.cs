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
        var battle = Play();
        battle.collectionInfo.gold = 30;
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal((isWin, isWin), (battle.panelVictory.Object.ActiveInScene, DataManager.Instance.storyModeData.currentMap == 1));

        (isMainButton ? battle.panelResult.btnMain : battle.panelResult.btnSecond).Click();
        world.RunUntil(() => !battle.Alive());
        Assert.Equal((scene, map), (Scenes.Current, DataManager.Instance.storyModeData.currentMapSelected));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Nothing of a battle counts whose result never arrives.</summary>
    [Theory]
    [InlineData(9001, true, "GamePlay", 1)]
    [InlineData(9001, false, "Login", 0)]
    [InlineData(500, false, "Login", 0)]
    public void AResultIsSentAgainUntilItArrivesOrThePlayerGivesUp(int error, bool triesAgain, string scene, int map)
    {
        var service = new Unreachable { Error = new(error) };
        World.Current.Set<WebserviceHelper>(service);
        var battle = Play();
        battle.SetUpEndGame(true);
        var popups = PopupManager.Instance.Object;
        world.RunUntil(() => popups.GetInChildren<IPopupController>() != null);
        if (triesAgain)
        {
            popups.GetInChildren<PopupDialogController>().OnButtonYesClicked();
            world.RunUntil(() => popups.GetInChildren<PopupDialogController>() != null);
            service.Error = null;
        }
        if (popups.GetInChildren<PopupDialogController>() is not { } question)
            popups.GetInChildren<PopupMessageController>().OnButtonSubmitClicked();
        else if (triesAgain)
            question.OnButtonYesClicked();
        else
            question.OnButtonNoClicked();
        world.RunUntil(() => triesAgain ? battle.panelResult.IsAsking : Scenes.Current != "GamePlay");
        Assert.Equal((scene, map), (Scenes.Current, DataManager.Instance.storyModeData.currentMap));
    }

    [Theory]
    [InlineData(true, "complete", "win", "null", 0)]
    [InlineData(false, "fail", "lose", "out_of_live", 1)]
    public void EachBattleIsToldOnce(bool isWin, string outcome, string result, string loseBy, int defeats)
    {
        var sink = new Listener();
        World.Current.Set<IAnalyticsSink>(sink);
        var battle = Play();
        battle.SetUpEndGame(isWin);
        world.RunUntil(() => battle.panelResult.IsAsking);
        string[] expected = ["level_enter", "story_level_start", "story_level_start_0", "level_start", $"story_level_{outcome}", $"story_level_{outcome}_0", "level_end"];
        Assert.Equal(expected, sink.Told.Select(told => told.Name).Where(name => name.Contains("level_") && !name.StartsWith("level_up")));
        var end = sink.Told[^1].Values;
        Assert.Equal((result, loseBy, defeats, "no"), (end["result"], end["lose_by"], end["lose_index"], end["is_replay_after_win"]));
    }

    private GamePlayManager Play()
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        Scenes.LoadNow("GamePlay");
        world.Frames(120);
        GamePlayManager.instance.Mount.myCallbackManager.onFirstTouch();
        return GamePlayManager.instance;
    }

    private sealed class Unreachable : WebserviceHelper
    {
        public WSError Error { get; set; }

        public override void PostScoreStoryMode(CollectionInfo tally, bool isWin, ServiceAnswer<WSPostScoreStoryModeResponse> answer)
        {
            if (Error == null)
                base.PostScoreStoryMode(tally, isWin, answer);
            else
                answer(false, Error, null);
        }
    }

    private sealed class Listener : IAnalyticsSink
    {
        public List<(string Name, Dictionary<string, object> Values)> Told { get; } = [];

        public void Write(string name, ReadOnlySpan<(string Key, object Value)> parameters, IReadOnlyDictionary<string, object> properties) =>
            Told.Add((name, parameters.ToArray().ToDictionary(value => value.Key, value => value.Value)));
    }
}
