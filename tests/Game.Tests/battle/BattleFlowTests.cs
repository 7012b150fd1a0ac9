/*
 * Runs whole battles in a simulated world and checks when play starts, pauses and ends, and what a
 * finished battle writes into the player's data. Each test goes through Begin, which replaces
 * DataManager.Instance, loads the GamePlay scene and, by way of Build, fills the battle field.
 * From there a test raises callbacks by hand and moves time on with world.Frames, so whatever
 * depends on time shows up only after the frames for it have run.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A battle from its scene's first frame to its record, with a squad and waves that do nothing by themselves.</summary>
public sealed class BattleFlowTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no two cases share a world;
    /// Dispose ends it after the case. The fixed seed keeps runs repeatable.
    /// </summary>
    private readonly World world = new(seed: 1);
    /// <summary>
    /// Null until Begin has loaded the scene, so no test may touch it earlier.
    /// </summary>
    private GamePlayManager battle;

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheFirstTouchStartsPlayAndASecondLaterTheWaves()
    {
        Begin(map: 0);
        var waves = (Waves)battle.waveManager;
        Assert.Equal((GamePlayManager.State.buyConsumableItem, IMountController.State.intro), (battle.currentState, battle.Mount.currentState));
        world.Frames(120);
        Assert.False(waves.HasBegun);

        battle.Mount.myCallbackManager.RaiseFirstTouch();
        Assert.Equal((GamePlayManager.State.play, IMountController.State.fly), (battle.currentState, battle.Mount.currentState));
        // 59 frames are too few and 61 are enough, which brackets the one-second delay with a
        // frame to spare on either side.
        world.Frames(59);
        Assert.False(waves.HasBegun);
        world.Frames(2);
        Assert.True(waves.HasBegun);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The operators' values can come when the first battle is on its way already.</summary>
    [Theory]
    [InlineData("99999999", true)]
    [InlineData("", false)]
    public void WhoMustNotFlyWithThisBuildIsToldBeforeTheFirstWave(string minimum, bool isTold)
    {
        // Set before Begin, so that the value is there while the battle loads. In the $$ string
        // only doubled braces insert a value; the single ones are JSON.
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kVersion, $$"""{ "minimumRequiredVersion": "{{minimum}}" }""");
        Begin(map: 0);
        Assert.Equal(isTold, PopupManager.Instance.Object.GetInChildren<PopupUpdate>() != null);
    }

    [Fact]
    public void APauseHoldsTheBattleAndResumesGently()
    {
        Begin(map: 0);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        // A speed other than 1 shows that a resume returns to the battle's own scale and not to a
        // fixed default.
        battle.timeScaleManager.currenTimeScale = 1.2f;
        for (int resume = 1; resume <= 4; resume++)
        {
            battle.OpenPauseScreen();
            world.Frames(60);
            Assert.True(battle.IsPauseGame && !battle.Mount.canTouch && Time.Scale == 0);
            battle.ClosePauseScreen();
            // Read before any frame runs: the first three resumes start at 0.3 and climb to 1.2
            // within 120 frames, while the fourth is at 1.2 at once.
            Assert.Equal(resume < 4 ? 0.3f : 1.2f, Time.Scale, 0.01f);
            world.Frames(120);
            Assert.Equal(1.2f, Time.Scale, 0.001f);
        }
        Assert.True(((Waves)battle.waveManager).HasBegun);
    }

    /// <summary>A step of the clock may still be due in the frame that the pause began in.</summary>
    [Fact]
    public void NobodyIsHitInAPause()
    {
        Begin(map: 0);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        Assert.True(CheckLogicGamePlay.CheckCanBeCollided(battle.Mount));
        // No frame runs between opening the pause and the check, so the answer has to change with
        // the call itself.
        battle.OpenPauseScreen();
        Assert.False(CheckLogicGamePlay.CheckCanBeCollided(battle.Mount));
        battle.ClosePauseScreen();
        Assert.True(CheckLogicGamePlay.CheckCanBeCollided(battle.Mount));
    }

    /// <summary>Parked, it would win early stages by itself. A finger that rests on it is somebody.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AShipThatNobodySteersDoesNotFightOn(bool isHeld)
    {
        Begin(map: 0);
        var input = world.Get<Input>();
        var finger = new Pointer { IsNew = true };
        input.Pointers.Add(finger);
        world.Frame();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        finger.IsReleased = !isHeld;
        input.EndFrame();
        // Two steps bracket the limit: after 15 seconds nothing is paused yet, after 25 in all the
        // battle is paused if the finger was released, and still runs if it rests.
        world.Frames(15 * Clock.FramesPerSecond);
        Assert.False(battle.IsPauseGame);
        world.Frames(10 * Clock.FramesPerSecond);
        Assert.Equal(!isHeld, battle.IsPauseGame);
    }

    /// <summary>
    /// The window is left while the ship cannot pause; it does as soon as it can, unless the player is back. A window that has the focus again
    /// when the computer wakes up says nothing of him.
    /// </summary>
    [Theory]
    [InlineData(true, AppNotice.FocusLost)]
    [InlineData(false, AppNotice.FocusLost, AppNotice.FocusGained)]
    [InlineData(true, AppNotice.Slept, AppNotice.FocusGained)]
    public void ABattleWaitsForAPlayerWhoLooksElsewhere(bool waits, params AppNotice[] notices)
    {
        Begin(map: 0);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        // The first touch has already set fly, so the state is put back by hand to one in which a
        // pause has to wait.
        battle.Mount.currentState = IMountController.State.intro;
        foreach (var notice in notices)
        {
            world.Notify(notice);
            world.Frames(30);
            Assert.False(battle.IsPauseGame);
        }
        battle.Mount.currentState = IMountController.State.fly;
        world.Frames(2);
        Assert.Equal(waits, battle.IsPauseGame);
    }

    /// <summary>Nothing flies on before the first touch, and who gives it is there.</summary>
    [Fact]
    public void ASleepBeforeTheFirstTouchOwesNoPause()
    {
        Begin(map: 0);
        world.Notify(AppNotice.Slept);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(30);
        Assert.False(battle.IsPauseGame);
    }

    /// <summary>
    /// The winning rows fit one star for the win, one for not being hit and one for kills, with a
    /// threshold above 50 and at most 90 of 100: 10 kills unhurt give 2, 50 kills with a hit give
    /// 1. Only a win on the frontier map moves the frontier.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true, false, 95, 3, 1)]
    [InlineData(0, 0, true, true, 90, 2, 1)]
    [InlineData(0, 0, true, true, 50, 1, 1)]
    [InlineData(3, 1, true, false, 10, 2, 3)]
    [InlineData(2, 2, false, false, 100, 0, 2)]
    public void AResultIsWrittenIntoTheStory(int frontier, int map, bool isWin, bool wasHit, int killedOfHundred, int stars, int frontierAfter)
    {
        Begin(map, frontier);
        var story = DataManager.Instance.storyModeData;
        // Read after Begin, which swaps in a new DataManager; an earlier reading would belong to
        // the old one.
        int gold = DataManager.Instance.playerData.Gold;
        // A new level would bring gold of its own.
        DataManager.Instance.playerData.exp = 0;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        // A hundred spawns make the number of kills a percentage.
        for (int i = 0; i < 100; i++)
            battle.IEnemyControllerOnSpawned("");
        for (int i = 0; i < killedOfHundred; i++)
            battle.IEnemyControllerOnDied("");
        if (wasHit)
            battle.callbackManager.callbackMountIsBleeding();
        battle.collectionInfo.score = 1000;
        battle.collectionInfo.gold = 40;

        battle.SetUpEndGame(isWin);
        // The opposite result must change nothing, since the first call decides. Points added
        // after it must not count either, so the score stays 1000 and not 1005.
        battle.SetUpEndGame(!isWin);
        battle.collectionInfo.score += 5;
        world.Frames(150);

        var result = DataManager.Instance.dataSubmitScoreStoryMode;
        Assert.Equal((isWin, map < frontier), (result.isWin, result.hadClearedBefore));
        Assert.Equal((stars, frontierAfter), (story.stars[map], story.currentMap));
        Assert.Equal((1000, 1000), (result.gamePlayCollectInfo.score, result.gamePlayCollectInfo.basicExp));
        // The map's reward is due only for a win on the frontier. A repeated win on map 1 with
        // frontier 3 brings just the 40 collected, and a lost battle keeps those 40 too.
        int reward = isWin && map == frontier ? story.MapInfoAt(map).rewards[0].item.quantity : 0;
        Assert.Equal(gold + 40 + reward, DataManager.Instance.playerData.Gold);
        Assert.Equal(isWin ? 0 : 1, story.GetLoseIndexAt(map));
    }

    /// <summary>
    /// The order matters: the new DataManager must be in place before the story is set up, and the
    /// scenes registered before one is loaded. Math.Max keeps the chosen map from lying beyond the
    /// frontier, so map 2 with frontier 0 gives frontier 2.
    /// </summary>
    private void Begin(int map, int frontier = 0)
    {
        DataManager.Instance = new();
        DataManager.Instance.storyModeData.currentMap = Math.Max(frontier, map);
        BattleSetup.Story(map);
        Scenes.Register("GamePlay", objects => Build(new SceneObject("Battle", objects)));
        // What home gives away when it opens is no part of a battle.
        Scenes.Register("MainMenu", _ => { });
        Scenes.LoadNow("GamePlay");
        world.Frames(10);
    }

    private void Build(SceneObject root)
    {
        // The initializer runs first, then battle is assigned, and only then does root.Add receive
        // the manager, so it arrives with its squad, waves and pause panel set.
        root.Add(battle = new GamePlayManager
        {
            modeInfos = { [GamePlayMode.StoryMode] = new StoryModeInfo(), [GamePlayMode.Endless] = new UnLimitedModeInfo() },
            playerManager = root.Add<BareSquad>(),
            waveManager = root.Add<Waves>(),
            panelPause = Assets.Load<Template>("battle/hud/pause-panel").Instantiate<PanelPauseManager>(root),
        });
    }

    /// <summary>
    /// Spawns nothing and only remembers that it was asked to, so the enemies counted are those a
    /// test reports itself.
    /// </summary>
    private sealed class Waves : WaveManager
    {
        public bool HasBegun { get; private set; }

        public override void CreateWaves() => HasBegun = true;
    }
}
