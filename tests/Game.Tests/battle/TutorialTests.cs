/*
 * Plays the tutorial from the splash scene on, as somebody who only follows the screen, and checks
 * what the log and the save say afterwards. StartProgram makes a world over the test's folder and
 * collects scene and step lines in the told list; Follow then lets the newcomer act frame by frame
 * until a condition holds. CloseProgram ends that world, and the next StartProgram finds the same
 * folder, which is how the tests follow a save across restarts.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A new player who does nothing but what the screen points at (<see cref="Newcomer"/>). No step has a line of its own here.</summary>
public sealed class TutorialTests : IDisposable
{
    private const string Step = "ActionWithIndexScene: ";
    /// <summary>
    /// Eight minutes of game time, counted in frames, so a slow machine does not shorten it. Every
    /// Follow call has this budget for itself.
    /// </summary>
    private const int LongestWay = 8 * 60 * Clock.FramesPerSecond;

    /// <summary>
    /// Shared by all programs that one test starts; a new folder for each start would make every
    /// start a first one.
    /// </summary>
    private readonly string folder = TestFolder.New();

    /// <summary>What the program has told of its scenes and of the battle's steps since it was started.</summary>
    private readonly List<string> told = [];

    private World world;
    private Newcomer newcomer;

    public TutorialTests() => StartProgram();

    public void Dispose() => world.Dispose();

    [Fact]
    public void EveryScriptBeginsInTheDark() =>
        Assert.Equal(TutorialStep.TurnOnTheLight, new GamePlayTutorialController { listTutorialStep = [TutorialStep.PlayerEnter, TutorialStep.PlayerShoot] }.currentStep);

    [Fact]
    public void FromABlackScreenThroughTheFirstBattleHomeAndOn()
    {
        Follow(() => Scenes.Current == Constant.SCENENAME_GamePlay_Tutorial);
        // Taken while the tutorial's scene is there, because the comparison comes only after the
        // main menu has replaced it.
        var script = GameplayTutorialManager.instance.tutorialController.listTutorialStep;
        Follow(() => told.Contains(Step + TutorialStep.ShowHandGuideAndStartMove));
        Assert.True(GamePlayManager.instance.handGuide.IsShown, "The press that ended the words has hidden the hand");
        Follow(() => told.Contains(Step + TutorialStep.SummonPet));
        Follow(() => Dialogue_Manager.isShow);
        Assert.True(GamePlayManager.instance.enemyContainer.listEnemies.Count > 5, "Nobody is there who would be too many");
        int gold = 0;
        Follow(() =>
        {
            // The battle's count is gone once the menu is there, so the highest one seen on the
            // way is kept; without a battle a frame counts as 0.
            gold = Math.Max(gold, GamePlayManager.instance?.collectionInfo.gold ?? 0);
            return Scenes.Current == Constant.SCENENAME_MainMenu;
        });
        Assert.Equal(gold, DataManager.Instance.playerData.gold);
        Assert.True(DataManager.Instance.mountData.currentMountDetail.CanFeedToUpLevel(), "What was found does not pay the first level");
        // Equal in order and number: a step that is skipped, told twice or told too early fails
        // here.
        Assert.Equal(script.Select(step => Step + step), told.Where(line => line.StartsWith(Step)));
        Assert.Equal(5, DataManager.Instance.playerData.specialSkillItem);
        Follow(() => Scenes.Current == Constant.SCENENAME_GamePlay);

        CloseProgram();
        StartProgram();
        Follow(() => Scenes.Current == Constant.SCENENAME_MainMenu);
        // StartProgram has emptied the list, so this speaks of the second start alone.
        Assert.DoesNotContain("Scene " + Constant.SCENENAME_GamePlay_Tutorial, told);
    }

    /// <summary>It waits for who leaves the window, and cannot be given up. While its script stops time, nobody else may.</summary>
    [Fact]
    public void TheFirstFlightCanBePaused()
    {
        Follow(() => told.Contains(Step + TutorialStep.BuyConsumableItem));
        new Hand(world).Press(Key.Escape);
        Follow(() => told.Contains(Step + TutorialStep.CreateWaveDropTeamLevelUp1));
        var battle = GamePlayManager.instance;
        // Losing the window pauses the battle, and getting it back does not end the pause: the
        // panel has to be closed by hand.
        world.Notify(AppNotice.FocusLost);
        world.RunUntil(() => battle.IsPauseGame);
        world.Notify(AppNotice.FocusGained);
        Assert.True(battle.panelPause.IsShown);
        Assert.False(battle.panelPause.buttonQuit.ActiveInScene);
        battle.ClosePauseScreen();
        // The script flies the ship while drones join it, also after a pause.
        Follow(() => told.Contains(Step + TutorialStep.SummonPet) && !battle.Mount.canTouch && Time.Scale == 1);
        battle.OpenPauseScreen();
        Assert.True(battle.IsPauseGame);
        battle.ClosePauseScreen();
        // Closing the pause must not hand the ship back to the player while the script is still
        // flying it.
        Assert.False(battle.Mount.canTouch);
        Follow(() => told.Contains(Step + TutorialStep.LetPlayerPressButtonSkill));
        battle.OpenPauseScreen();
        // Here the script itself holds time at 0. The request is refused, and the scale stays at
        // 0, so the script can still go on to the menu.
        Assert.Equal((false, 0f), (battle.IsPauseGame, Time.Scale));
        Follow(() => Scenes.Current == Constant.SCENENAME_MainMenu);
    }

    /// <summary>Whoever presses what is gold comes to the fifth chapter in two hours, and is never led astray. The workshop's "way" plays more such evenings.</summary>
    [Fact]
    public void TheFirstEveningLeadsOn()
    {
        const int fifthChapter = 20;
        var evening = new FirstEvening(world);
        while (!evening.Flights.ContainsKey(fifthChapter))
        {
            // Real time is in seconds, so the limit is 7200. The message lists the faults so far,
            // since a stuck evening would otherwise end without a reason.
            Assert.False(evening.IsStuck || world.Clock.RealNow > 2 * 60 * 60, $"{evening.Flights.Count} maps, then: {string.Join("; ", evening.Faults)}");
            evening.Step();
            world.Frame();
            world.Get<Input>().EndFrame();
        }
        Assert.Empty(evening.Faults);
        Assert.InRange(evening.Flights.Values.Max(), 1, 3);
    }

    /// <summary>Each start gets one step further than the one before. Whoever has no name yet begins the battle again, with what a new player has.</summary>
    [Fact]
    public void AProgramThatIsClosedAtEveryStepStillLeadsHome()
    {
        // Outlives the restarts, unlike the told list, and so knows at which lines a program has
        // already been closed.
        var closedAt = new HashSet<string>();
        var owned = new HashSet<(int, int, int, int)>();
        bool isHome = false;
        while (!isHome)
        {
            // A new line is looked for first, and the menu counts only when there is none. If A
            // and B have had their turn and this start tells A, B, C, it is closed at C; when
            // everything told is known, it runs on until it is home.
            Follow(() => told.Exists(line => !closedAt.Contains(line)) || (isHome = Scenes.Current == Constant.SCENENAME_MainMenu));
            if (GameplayTutorialManager.instance?.tutorialController.currentStep == TutorialStep.TurnOnTheLight)
                owned.Add(Owned());
            if (!isHome)
                closedAt.Add(told.Find(line => !closedAt.Contains(line)));
            CloseProgram();
            StartProgram();
        }
        var script = Assets.Load<Template>("battle/tutorial").Get<GamePlayTutorialController>().listTutorialStep;
        Assert.Equal(script.Select(step => Step + step), closedAt.Where(line => line.StartsWith(Step)));
        // The set swallows equal entries, so a single one means that every recorded beginning had
        // the same gold, diamonds, skill items and drones.
        Assert.Single(owned);

        static (int, int, int, int) Owned()
        {
            var save = DataManager.Instance;
            return (save.playerData.gold, save.playerData.diamond, save.playerData.specialSkillItem, save.petData.listPetDetail.Count);
        }
    }

    [Fact]
    public void WhoHasSignedInGoesByThatName()
    {
        Follow(() => Scenes.Current == Constant.SCENENAME_GamePlay_Tutorial);
        ApplicationManager.SignIn("Maro", player => ApplicationManager.Link(player, _ => { }), null);
        Follow(() => Scenes.Current == Constant.SCENENAME_MainMenu);
        Assert.Equal("Maro", DataManager.Instance.playerData.PlayerName);
    }

    private void StartProgram()
    {
        // The list is emptied and the log is listened to before the splash scene loads, or lines
        // of the former start would remain and the first ones of this start be missed.
        told.Clear();
        world = new(seed: 1);
        newcomer = new(world);
        world.Log.Written = (_, line) =>
        {
            if (line.StartsWith("Scene ") || line.StartsWith(Step))
                told.Add(line);
        };
        world.Set(new SettingsStore(Path.Combine(folder, "settings.json")));
        DataManager.Init(folder);
        Scenes.LoadNow(Constant.SCENENAME_SPLASH);
    }

    private void CloseProgram()
    {
        // The notice has to come while the world still lives, and the errors are read after it, so
        // that trouble in quitting counts too.
        world.Notify(AppNotice.Quitting);
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    private void Follow(Func<bool> isThere, int longest = LongestWay)
    {
        // The condition is asked before the first step, so a call whose goal is already reached
        // costs no frame. The newcomer acts before the frame that is to see it, and the input's
        // frame is ended last.
        long start = world.Clock.FrameNumber;
        while (!isThere())
        {
            Assert.True(world.Clock.FrameNumber - start < longest, $"Nothing on the screen leads on from \"{told.LastOrDefault()}\"");
            newcomer.Step();
            world.Frame();
            world.Get<Input>().EndFrame();
        }
    }
}
