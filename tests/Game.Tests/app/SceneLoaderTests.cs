using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SceneLoaderTests : IDisposable
{
    private readonly World world = new(1);
    private Manager manager;

    public SceneLoaderTests()
    {
        DataManager.Instance = new DataManager();
        Scenes.Register("Old", objects => new SceneObject("Old", objects));
        Scenes.Register("New", objects => new SceneObject("New", objects).Add(manager = new Manager()));
        Scenes.LoadNow("Old");
    }

    public void Dispose() => world.Dispose();

    /// <summary>Once in a run: before the player's eyes, and with its sound. Whoever is led elsewhere first sees it when he comes home.</summary>
    [Theory]
    [InlineData(ScreenID.Home)]
    [InlineData(ScreenID.Mail)]
    public void TheSquadFliesInWhenHomeLiesOpen(ScreenID first)
    {
        int heard = 0;
        world.Get<AudioMixer>().Played += (clip, _) => heard += clip.AssetName == "title-wind" ? 1 : 0;
        MainMenuScreenController.OpensWith = first;
        ComeHome();
        if (first != ScreenID.Home)
        {
            world.Frames(60);
            Assert.Equal(0, heard);
            MainMenuScreenController.instance.GoHome();
        }
        world.Frames(3);
        float below = Height();
        world.Frames(60);
        float rest = Height();
        Assert.True(below < rest - 500);
        ComeHome();
        Assert.Equal((rest, 1), (Height(), heard));

        void ComeHome()
        {
            SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
            world.RunUntil(() => !SceneLoader.Instance.isLoading);
        }

        float Height() => world.Root.GetInChildren<FormationUiLoader>().Object.Frame.Y;
    }

    /// <summary>Who plays by keys has just pressed something, and its mark stays as long as the old scene does.</summary>
    [Fact]
    public void NothingShinesThroughTheOverlay()
    {
        SceneLoader.Instance.LoadLevel(Constant.SCENENAME_MainMenu);
        world.RunUntil(() => !SceneLoader.Instance.isLoading);
        new Hand(world).Press(Key.Down);
        SceneLoader.Instance.LoadLevel("New");
        world.RunUntil(() => SceneLoader.Instance.Controller.showFinished);
        var overlay = SceneLoader.Instance.Controller.Get<Canvas>();
        List<Canvas> others = [];
        world.Root.GetAllInChildren(others);
        others.RemoveAll(canvas => canvas == overlay || canvas.SortingLayer != overlay.SortingLayer);
        Assert.Contains(others, canvas => canvas.Object.Name == "Key focus");
        Assert.All(others, canvas => Assert.True(canvas.Order < overlay.Order));
    }

    [Fact]
    public void TheOverlayStaysUntilTheNewScenesManagerIsReady()
    {
        world.Clock.Scale = 0;
        var told = new List<string>();
        EventSystemServiceStatic.AddListener(this, GameConstant.OnStartLoadScene, args => told.Add("start " + args[0]));
        EventSystemServiceStatic.AddListener(this, GameConstant.SceneLoaded, _ => told.Add("loaded"));
        var loader = SceneLoader.Instance;
        double seconds = 0;
        loader.loadSceneEvent = took => seconds = took;
        var load = loader.LoadLevel("New");
        Assert.Same(load, loader.LoadLevel("Old"));
        Assert.Equal("Old", Scenes.Current);
        // A screen that a quick press still opens.
        PressBackKeyController.instance.RegisterCallback("back home", () => { });
        world.Frames(60 * 10);
        Assert.Equal("New", Scenes.Current);
        Assert.False(PressBackKeyController.instance.HasCallback("back home"));
        Assert.True(loader.isLoading);
        Assert.Equal(0.9f, loader.Controller.Progress);
        Assert.Equal(1, Time.Scale);

        manager.canShowScene = true;
        world.Frames(60);
        Assert.False(loader.isLoading || loader.Controller.Object.Active);
        Assert.Equal(["start New", "loaded"], told);
        Assert.InRange(seconds, 10, 11);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void ABattleWhoseResultNeverComesLeadsHomeAllTheSame()
    {
        GameSetting.gamePlayMode = GamePlayMode.StoryMode;
        SceneLoader.Instance.LoadLevelAndSubmitScore("New");
        world.Frames(60 * 10);
        Assert.Equal("Old", Scenes.Current);
        world.Frames(60 * 8);
        Assert.Equal("New", Scenes.Current);
        Assert.Single(world.Log.Errors);
    }

    /// <summary>Behind the overlay, and never on the way into a battle, which the player waits for.</summary>
    [Fact]
    public void MemoryIsTidiedOnTheWayHomeFromABattle()
    {
        int tidied = 0;
        world.Get<Display>().TidyMemory = () =>
        {
            tidied++;
            Assert.True(SceneLoader.Instance.Controller.Object.Active);
        };
        foreach (string name in (string[])[Constant.SCENENAME_MainMenu, Constant.SCENENAME_GamePlay])
            Scenes.Register(name, _ => { });
        int[] after = [.. ((string[])[Constant.SCENENAME_MainMenu, Constant.SCENENAME_GamePlay, Constant.SCENENAME_GamePlay, Constant.SCENENAME_MainMenu]).Select(name =>
        {
            SceneLoader.Instance.LoadLevel(name);
            world.RunUntil(() => !SceneLoader.Instance.isLoading);
            return tidied;
        })];
        Assert.Equal([0, 0, 0, 1], after);
    }

    [Fact]
    public void AMissingSceneLeavesTheRunningOneOpen()
    {
        SceneLoader.Instance.LoadLevel("Nowhere");
        world.RunUntil(() => !SceneLoader.Instance.isLoading);
        Assert.Equal("Old", Scenes.Current);
    }

    [Fact]
    public void TheBusyScreenHidesItselfInAPause()
    {
        world.Clock.Scale = 0;
        var busy = LoadingCanvas.Instance;
        busy.Show(2);
        world.Frames(60);
        Assert.True(busy.IsShowing());
        world.Frames(61);
        Assert.False(busy.IsShowing());
        busy.Show(1);
        busy.Show();
        world.Frames(120);
        Assert.True(busy.IsShowing());
    }

    private sealed class Manager : Component, IShownWhenReady
    {
        public bool canShowScene { get; set; }
    }
}
