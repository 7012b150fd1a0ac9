using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>However a battle begins and ends, the player gets out of it, with what it has promised and brought.</summary>
public sealed class BattleEndTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private DateTime now = new(2026, 3, 10, 12, 0, 0);

    public BattleEndTests()
    {
        world.Clock.Trusted = () => now.AddHours(4);
        DataManager.Instance = new();
        // What home gives away when it opens is no part of this.
        Scenes.Register("MainMenu", _ => { });
    }

    public void Dispose() => world.Dispose();

    private static DataManager Save => DataManager.Instance;

    private static string Told(IEnumerable<WSRewardData> rewards) => string.Join(", ", rewards.Select(static reward => $"{reward.item.infoId} {reward.item.quantity}"));

    /// <summary>The display that made room for the boss's name does not come back behind the result, and his music is not heard there.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(120)]
    public void WhoFallsAsABossIsAnnouncedSeesTheResultAlone(int frames)
    {
        var battle = TestBattle.Begin(world, map: 20, level: 150);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        while (battle.waveManager.currentState != WaveManager.State.CreateWaveBoss)
        {
            world.Frames(5);
            battle.Mount.Protect(IMountController.Protection.Scripted);
            battle.waveManager.TurnAllMonstersToGold();
        }
        world.RunUntil(() => !battle.btnPause.IsShown);
        world.Frames(frames);
        battle.Mount.ForceToDie(isQuit: false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        var music = Music.Clip;
        world.Frames(240);
        Assert.Equal((false, false, music), (battle.btnPause.IsShown, battle.btnSkill.IsShown, Music.Clip));
        Assert.False(battle.bossWarning.Object.Active);
    }

    /// <summary>The last shots of a ship can beat him after it has fallen. His many points were lost to who did not pay for its return.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABossWhoFallsWhileTheShipWaitsToReturnCounts(bool closesTheWindow)
    {
        var boss = TestBattle.MeetBoss(world, "battle/bosses/auntumbra");
        var battle = GamePlayManager.Current;
        int worth = boss.score;
        battle.Mount.HideAndWaitToRevive();
        boss.SetUpDie();
        world.Frames(5);
        if (closesTheWindow)
            world.Notify(AppNotice.Quitting);
        else
            battle.Mount.ForceToDie(isQuit: false);
        Assert.Equal((false, 1, worth), (battle.isWin, battle.collectionInfo.numBossesKilled, (int)battle.collectionInfo.score));
    }

    private GamePlayManager BeginWithWordsOfABoss(int map = 14)
    {
        var battle = TestBattle.Begin(world, map, level: 150, save => save.storyModeData.currentMap = map);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        while (!Dialogue_Manager.IsSpeaking)
        {
            world.Frames(5);
            battle.Mount.Protect(IMountController.Protection.Scripted);
            battle.waveManager.TurnAllMonstersToGold();
        }
        battle.Mount.Unprotect(~IMountController.Protection.None);
        return battle;
    }

    /// <summary>His words would lie over the pause, and take the presses that are for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABossIsSilentDuringAPauseAndGoesOnAfterIt(bool quits)
    {
        var battle = BeginWithWordsOfABoss();
        var hand = new Hand(world);
        var words = Dialogue_Manager.instance.Object;
        hand.Wait(0.2f);
        world.Notify(AppNotice.FocusLost);
        hand.Wait(0.5f);
        Assert.True(battle.panelPause.IsShown);
        world.Notify(AppNotice.FocusGained);
        hand.Wait(10);
        Assert.Equal((true, false, 0f), (battle.panelPause.IsShown, Dialogue_Manager.IsSpeaking, words.Get<CanvasGroup>().Alpha));
        if (quits)
        {
            battle.Quit();
            world.RunUntil(() => battle.panelResult.IsAsking);
            Assert.False(Dialogue_Manager.isShow);
            return;
        }
        hand.Press(Key.Escape);
        hand.Wait(1);
        Assert.Equal((false, true, 1f), (battle.panelPause.IsShown, Dialogue_Manager.IsSpeaking, words.Get<CanvasGroup>().Alpha));
        world.RunUntil(() => battle.waveManager.currentState == WaveManager.State.CreateWaveBoss);
        Assert.False(Dialogue_Manager.isShow);
    }

    [Fact]
    public void WhoReadsOnWithTheSpaceBarKeepsHisSpecialSkill()
    {
        var battle = BeginWithWordsOfABoss();
        var hand = new Hand(world);
        int presses = 0;
        battle.Mount.movermentController.FirstTouch = true;
        for (; Dialogue_Manager.IsSpeaking; presses++)
        {
            battle.btnSkill.FillNow();
            hand.Wait(0.3f);
            hand.Press(Key.Space);
        }
        Assert.Equal((true, 0), (presses > 1, battle.collectionInfo.specialSkillUsedCount));
    }

    [Fact]
    public void TheSpaceBarThatEndsAPauseDoesNotFire()
    {
        var battle = TestBattle.Begin(world, map: 14);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        battle.Mount.movermentController.FirstTouch = true;
        var hand = new Hand(world);
        hand.Wait(1);
        battle.btnSkill.FillNow();
        battle.OpenPauseScreen();
        hand.Wait(0.5f);
        hand.Press(Key.Space);
        hand.Wait(0.5f);
        Assert.Equal((false, 0), (battle.IsPauseGame, battle.collectionInfo.specialSkillUsedCount));
        hand.Press(Key.Space);
        Assert.Equal(1, battle.collectionInfo.specialSkillUsedCount);
    }

    /// <summary>His gold fell past the ship while he still spoke.</summary>
    [Fact]
    public void WhatABossDropsIsTakenBeforeHisLastWords()
    {
        var battle = BeginWithWordsOfABoss(map: 24);
        Dialogue_Manager.HideDialogueList();
        IBossController boss = null;
        world.RunUntil(() => (boss = battle.enemyContainer.listEnemies.OfType<IBossController>().FirstOrDefault()) is { IsFighting: true });
        battle.Mount.Protect(IMountController.Protection.Scripted);
        battle.Mount.Object.Position = new(-2, -4);
        int lost = 0;
        boss.SetUpDie();
        world.RunUntil(() =>
        {
            lost += Pickups().Count(static item => item.Object.Position.Y < -7);
            return Dialogue_Manager.IsSpeaking;
        });
        Assert.Equal((0, 0), (lost, Pickups().Count()));

        IEnumerable<ItemController> Pickups() =>
            battle.itemGoldContainer.listItem.Concat(battle.itemContainer.listItem).Concat(battle.powerUpContainer.listItem);
    }

    /// <summary>His words would go on over the offer to return, and over the result. A partner's time waits, too.</summary>
    [Fact]
    public void NobodyFallsWhileABossHasTheWord()
    {
        var battle = BeginWithWordsOfABoss();
        (battle.Mount.hp, battle.Mount.isPartner) = (1, true);
        battle.Mount.SetUpPartnerAutoDestroy(1);
        battle.Mount.SetUpHitByEnemy();
        world.Frames(90);
        Assert.Equal((true, 1f, 1f), (Dialogue_Manager.IsSpeaking, battle.Mount.hp, battle.Mount.TimeAsPartner));
        world.RunUntil(() => !Dialogue_Manager.IsSpeaking);
        battle.Mount.SetUpHitByEnemy();
        Assert.Equal(0, battle.Mount.hp);
    }

    /// <summary>The next week's tower begins at its first floor; the old one's last floor still is the whole tower.</summary>
    [Theory]
    [InlineData(8, 0, 0, 9)]
    [InlineData(8, 8, 0, 0)]
    [InlineData(11, 8, 1, 0)]
    public void AWonFloorIsPaidAlsoWhenTheWeekTurns(int floor, int days, int wholeTowers, int floorAfter)
    {
        BattleSetup.Story(40, level: 90);
        Save.playerData.staminaInfo.stamina = 99;
        Save.playerData.level = 12;
        Save.achievementData.Init();
        var tower = Save.dungeonTowerOfTrialsData;
        tower.Prepare();
        tower.currentMap = floor;
        string due = Told(tower.currentRewards);
        var battle = Play(GamePlayMode.TowerOfTrials);
        string place = battle.Promise.Place;
        now = now.AddDays(days);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal((due, floorAfter), (Told(Save.dataSubmitScoreTowerOfTrials.response.rewards), tower.currentMap));
        Assert.Contains((floor + 1).ToString(), place);
        Assert.Equal(place, battle.panelResult.txtPlace.Content);
        Assert.Equal(wholeTowers, Save.achievementData.achievements.FindAll(static achievement => achievement.IsOfType(AchievementValueType.ClearToT)).Max(static achievement => achievement.currentValue));
    }

    /// <summary>"Next stage" meant the floor above. It takes no fuel for the first one of the new tower, and then leads home.</summary>
    /// <param name="isNoticed">The day turns while the program runs. Else the press finds out, as after a sleep.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATowerThatIsGoneWhileTheResultIsReadHasNoNextFloor(bool isNoticed)
    {
        BattleSetup.Story(40, level: 90);
        Save.playerData.staminaInfo.stamina = 99;
        Save.dungeonTowerOfTrialsData.Prepare();
        Save.dungeonTowerOfTrialsData.currentMap = 3;
        var battle = Play(GamePlayMode.TowerOfTrials);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Button Next() => new[] { battle.panelResult.btnMain, battle.panelResult.btnSecond }.FirstOrDefault(static button => button.Object.ActiveInScene && button.Caption.StartsWith(Terms.Get("Battle/NextStage")));
        int fuel = Save.playerData.staminaInfo.stamina;
        now = now.AddDays(8);
        if (isNoticed)
            ApplicationManager.ApplyNewServerDate(now.Date);
        else
            Next().Click();
        world.Frames(60);
        Assert.Equal((true, fuel), (battle.panelResult.IsAsking, Save.playerData.staminaInfo.stamina));
        Assert.Null(Next());
    }

    /// <summary>Each day has other prizes, and dives of its own.</summary>
    [Fact]
    public void AWreckPaysThePrizesOfTheDayOnWhichTheDiveBegan()
    {
        BattleSetup.Dive(0, 0, level: 90);
        Save.playerData.staminaInfo.stamina = 99;
        var data = ShipDungeonV2Storage.Instance.Data;
        data.CheckForRefreshDungeonOnNewDay();
        string due = Told(DungeonBattle.Stage.RewardsOf(1, data.CurrentShipDungeonV2DungeonStageData));
        var battle = Play(GamePlayMode.ShipDungeon);
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[0];
        // The prizes of the new day must differ for this to show anything.
        do
        {
            now = now.AddDays(1);
            Save.lastLogedInDate = now;
            data.CheckForRefreshDungeonOnNewDay();
        }
        while (Told(DungeonBattle.Stage.RewardsOf(1, data.CurrentShipDungeonV2DungeonStageData)) == due);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal((due, data.TotalAttempts), (Told(Save.dataSubmitScoreShipDungeonV2.response.rewards), data.TodayAttempt));
    }

    /// <summary>The week ends in the middle of a flight, whose score stands beside the best of that week, on the way to that week's leagues.</summary>
    [Theory]
    [InlineData(5000, true)]
    [InlineData(50, false)]
    public void AFlightCountsInTheWeekInWhichItBegan(float score, bool isBest)
    {
        BattleSetup.Endless();
        var league = Save.leaderboardDataV2;
        league.InitValueOfflineIfNeeded();
        Save.bestScoreInWeek2 = 100;
        var battle = Begin();
        battle.collectionInfo.score = score;
        now = now.AddDays(7);
        // As at midnight.
        Save.storyModeData.currentMap = 60;
        ApplicationManager.TurnLeague();
        world.Frames(30);
        battle.SetUpEndGame(false);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Equal((isBest ? score : 100, 0, isBest), (league.scoreOfLastLeague, Save.bestScoreInWeek2, battle.collectionInfo.hasBestScore));
        Assert.StartsWith(isBest ? "5,000/" : "100/", battle.panelResult.Object.GetInChildren<PanelLeagueResult>().txtWay.Content);
    }

    /// <summary>A bonus that fails costs itself; where the result cannot be written, the player still gets home with what was found.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFaultAtTheEndOfABattleLeadsHomeWithTheHaul(bool isResultLost)
    {
        BattleSetup.Story(0);
        if (isResultLost)
            world.Set<WebserviceHelper>(new BrokenService());
        var battle = Begin();
        int gold = Save.playerData.Gold;
        (battle.collectionInfo.gold, battle.collectionInfo.score) = (10, 100);
        battle.callbackManager.callbackBonusGold += static () => throw new InvalidOperationException("some fault");
        battle.SetUpEndGame(false);
        world.Frames(20 * Clock.FramesPerSecond);
        Assert.Equal(gold + 10, Save.playerData.Gold);
        Assert.Equal(isResultLost ? "MainMenu" : "GamePlay", Scenes.Current);
        Assert.Equal(isResultLost, PopupManager.Instance.HasActivePopup);
        Assert.Equal(!isResultLost, battle.Alive() && battle.panelResult.IsAsking);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABattleThatCannotBeMadeLeadsHomeAndCostsNothing(bool isShown)
    {
        BattleSetup.Story(30);
        Save.playerData.staminaInfo.stamina = 50;
        Scenes.Register("GamePlay", objects => new SceneObject("Battle", objects).Add(new BrokenBattle { IsShown = isShown }));
        world.Frames(120);
        Assert.True(BattleStart.Story(30));
        Assert.True(Save.playerData.staminaInfo.stamina < 50);
        world.Frames(30 * Clock.FramesPerSecond);
        Assert.Equal(("MainMenu", false, 50), (Scenes.Current, SceneLoader.Instance.isLoading, Save.playerData.staminaInfo.stamina));
        Assert.True(PopupManager.Instance.HasActivePopup);
    }

    /// <summary>In the middle of a battle, as its boss falls, and while the victory is shown.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(true, 3)]
    public void AClosedWindowLosesNothing(bool isWon, int secondsAfterVictory)
    {
        string folder = TestFolder.New();
        DataManager.Instance = null;
        DataManager.Init(folder);
        BattleSetup.Story(0, level: 20);
        var battle = Begin();
        int gold = Save.playerData.Gold;
        (battle.collectionInfo.gold, battle.collectionInfo.score) = (40, 1000);
        if (isWon)
            battle.SetUpEndGame(true);
        world.Frames(secondsAfterVictory * Clock.FramesPerSecond);
        world.Notify(AppNotice.Quitting);
        int reward = isWon ? Save.storyModeData.MapInfoAt(0).rewards[0].item.quantity : 0;
        var written = new SaveFile(Path.Combine(folder, DataManager.fileName)).Read<DataManager>(mark: nameof(DataManager.saveVersionCode));
        Assert.Equal((isWon ? 1 : 0, gold + 40 + reward), (written.storyModeData.currentMap, written.playerData.Gold));
        // Nothing is written twice, should the program live on.
        world.Frames(15 * Clock.FramesPerSecond);
        Assert.Equal(gold + 40 + reward, Save.playerData.Gold);
    }

    /// <summary>While the battle is loaded, and before the first touch: nothing was flown yet.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, false)]
    [InlineData(GamePlayMode.StoryMode, true)]
    [InlineData(GamePlayMode.Endless, true)]
    [InlineData(GamePlayMode.TourDeSky, false)]
    [InlineData(GamePlayMode.TourDeSky, true)]
    [InlineData(GamePlayMode.TowerOfTrials, true)]
    [InlineData(GamePlayMode.ShipDungeon, true)]
    [InlineData(GamePlayMode.SubmarineVolcano, true)]
    public void WhoClosesTheWindowBeforeTheFirstTouchHasPaidNothing(GamePlayMode mode, bool isLoaded)
    {
        BattleSetup.Story(40, level: 90);
        new SceneObject("Program").Add(new ApplicationManager.QuitWatch());
        Save.playerData.staminaInfo.stamina = 99;
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        Save.SubmarineVolcanoData.EventStamina.stamina = 10;
        (Save.currentDungeonEventData as FlightEventData)?.Prepare();
        world.Frames(120);
        string before = Fuel();
        Assert.True(BattleStart.Play(mode));
        Assert.NotEqual(before, Fuel());
        if (isLoaded)
            world.WaitForBattle();
        world.Notify(AppNotice.Quitting);
        world.Notify(AppNotice.Quitting);
        Assert.Equal(before, Fuel());

        static string Fuel() => $"{Save.playerData.staminaInfo.stamina} fuel, {Save.SubmarineVolcanoData.EventStamina.stamina} air, {Save.dungeonEvent_03_Data?.currentKey} tickets";
    }

    /// <summary>The event closes in the middle of the battle, and the home scene would have cleared its record away. The way out leads where its button says.</summary>
    [Theory]
    [InlineData(GamePlayMode.SurvivalDodging)]
    [InlineData(GamePlayMode.InterChange)]
    [InlineData(GamePlayMode.ElementalLand)]
    [InlineData(GamePlayMode.TourDeSky)]
    [InlineData(GamePlayMode.SubmarineVolcano)]
    public void ABattleOutlivesItsEvent(GamePlayMode mode)
    {
        BattleSetup.Story(99, level: 90);
        Save.playerData.staminaInfo.stamina = 99;
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        Save.SubmarineVolcanoData.EventStamina.stamina = 10;
        (Save.currentDungeonEventData as FlightEventData)?.Prepare();
        MainMenuScreenController.OpensWith = ScreenID.Modes;
        var battle = Play(mode);
        string due = Told(battle.Promise.RewardsFor(1));
        int gold = Save.playerData.Gold;
        (battle.collectionInfo.gold, battle.collectionInfo.score) = (40, 1000);
        battle.collectionInfo.DictEventTokenCollected[ItemInfo.ItemID.EVENT_TOKEN_01] = 3;
        now = now.AddDays(13);
        ApplicationManager.SetServerDate(now);
        ApplicationManager.StartSeasons();
        world.Frames(60);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.Empty(world.Log.Errors);
        Assert.Equal((due, true), (Told(BattleMode.Current.RewardsOf(Save)), Save.playerData.Gold >= gold + 40));
        // They buy nothing any more.
        Assert.DoesNotContain(battle.panelResult.panelReward.Rewards, static reward => ItemInfo.IsEventToken(reward.item.infoId));
        string way = battle.panelResult.btnMain.Caption;
        List<Text> words = [];
        battle.panelResult.Object.GetAllInChildren(words, includeInactive: false);
        battle.panelResult.btnMain.Click();
        world.Frames(60);
        PopupManager.Instance.Object.GetAllInChildren(words, includeInactive: false);
        Assert.Single(words, text => text.Content.StartsWith(FBUtils.SafeStringFormat(Terms.Get("Events/IsOver"), battle.Promise.Place.Split("  ")[0]), StringComparison.Ordinal));
        PopupManager.Instance.Object.GetInChildren<PopupMessageController>()?.OnButtonSubmitClicked();
        world.RunUntil(() => !battle.Alive());
        Assert.Equal(way == Terms.Get("Battle/Home"), MainMenuScreenController.OpensWith == ScreenID.Home);
    }

    /// <summary>Whose ship falls beyond the first mark has won the dive; closing the window is one way to say no to the return.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClosedWindowInPlaceOfAReturnKeepsTheDive(bool hasFallen)
    {
        BattleSetup.Dive(0, 0, level: 90);
        Save.playerData.staminaInfo.stamina = 99;
        var battle = Play(GamePlayMode.ShipDungeon);
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
        battle.collectionInfo.score = DungeonBattle.Stage.StarChallenge[0];
        if (hasFallen)
        {
            battle.Mount.SetUpDie();
            world.RunUntil(() => battle.panelAskForRevive.IsShown);
        }
        world.Notify(AppNotice.Quitting);
        Assert.Equal(hasFallen, battle.isWin);
    }

    /// <summary>A victory that was paid and does not count would be paid again and again.</summary>
    [Theory]
    [InlineData("achievement")]
    [InlineData("bank")]
    public void AFaultInOneStepOfTheEndDoesNotUndoAVictory(string step)
    {
        BattleSetup.Story(0, level: 20);
        var battle = Begin();
        int gold = Save.playerData.Gold;
        (battle.collectionInfo.gold, battle.collectionInfo.score) = (40, 1000);
        if (step == "achievement")
            Save.achievementData.achievements = [null];
        else
            Save.metaEvent_PiggyBankStages = [null];
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        Assert.NotEmpty(world.Log.Errors);
        Assert.Equal(1, Save.storyModeData.currentMap);
        Assert.True(Save.playerData.Gold >= gold + 40);
    }

    /// <summary>Each mode has books of its own; a long flight keeps its score.</summary>
    [Theory]
    [InlineData(GamePlayMode.Endless)]
    [InlineData(GamePlayMode.TourDeSky)]
    [InlineData(GamePlayMode.TowerOfTrials)]
    [InlineData(GamePlayMode.ShipDungeon)]
    [InlineData(GamePlayMode.SubmarineVolcano)]
    public void EveryModeClosesItsBooksWithTheWindow(GamePlayMode mode)
    {
        BattleSetup.Story(40, level: 90);
        Save.playerData.staminaInfo.stamina = 99;
        BattleSetup.OpenEvents();
        BattleSetup.OpenEvent(mode);
        if (mode == GamePlayMode.SubmarineVolcano)
            Save.SubmarineVolcanoData.EventStamina.stamina = 99;
        var battle = Play(mode);
        int gold = Save.playerData.Gold;
        (battle.collectionInfo.gold, battle.collectionInfo.score) = (40, 1000);
        world.Notify(AppNotice.Quitting);
        Assert.NotNull(BattleMode.Current.Result(Save));
        Assert.Equal((gold + 40, false), (Save.playerData.Gold, battle.isWin));
        if (mode == GamePlayMode.Endless)
            Assert.Equal(1000, Save.bestScoreInWeek2);
    }

    [Theory]
    [InlineData(GamePlayMode.StoryMode, false)]
    [InlineData(GamePlayMode.Endless, true)]
    public void OnlyTheStoryNeedsNoConnection(GamePlayMode mode, bool waits)
    {
        world.Set<IConnectionProbe>(new NoNetwork());
        FirebaseInit.FakeDefaultKey("checkInternetConfig_v2", """{ "CheckNetworkDuringBattle": true, "IntervalCheckDuringBattle": 5 }""");
        BattleSetup.Story(0);
        GameSetting.gamePlayMode = mode;
        var battle = Begin();
        world.Frames(8 * Clock.FramesPerSecond);
        Assert.Equal(waits, battle.IsPauseGame);
    }

    [Fact]
    public void ABattleGoesOnAsSoonAsThereIsAConnectionAgain()
    {
        var network = new NoNetwork();
        world.Set<IConnectionProbe>(network);
        FirebaseInit.FakeDefaultKey("checkInternetConfig_v2", """{ "CheckNetworkDuringBattle": true, "IntervalCheckDuringBattle": 5 }""");
        BattleSetup.Story(0);
        GameSetting.gamePlayMode = GamePlayMode.Endless;
        var battle = Begin();
        world.Frames(8 * Clock.FramesPerSecond);
        battle.ClosePauseScreen();
        Assert.True(battle.IsPauseGame && battle.goLoadingCanvas.ActiveInScene);
        network.IsThere = true;
        world.Frames(3 * Clock.FramesPerSecond);
        Assert.False(battle.goLoadingCanvas.ActiveInScene);
        battle.ClosePauseScreen();
        Assert.False(battle.IsPauseGame);
    }

    /// <summary>The lesson closes by itself; the battle behind it must not go on alone.</summary>
    [Fact]
    public void WhoLeavesInALessonFindsAPause()
    {
        BattleSetup.Story(0);
        var battle = Begin();
        EventSystemServiceStatic.DispatchAll(GameConstant.OnAddEffectElement, true);
        world.RunUntil(() => battle.IsPauseGame);
        world.Notify(AppNotice.FocusLost);
        world.Frames(15 * Clock.FramesPerSecond);
        Assert.True(battle.IsPauseGame && battle.panelPause.IsShown);
    }

    /// <summary>Where a score is flown for, it counts: the question says so, and it is true.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, "Battle/GiveUpQuestion", 0)]
    [InlineData(GamePlayMode.Endless, "Battle/EndFlightQuestion", 1000)]
    public void WhoGivesUpIsToldWhatThatMeans(GamePlayMode mode, string term, int best)
    {
        BattleSetup.Story(40, level: 90);
        GameSetting.gamePlayMode = mode;
        var battle = Begin();
        battle.collectionInfo.score = 1000;
        battle.OpenPauseScreen();
        battle.panelPause.OnButtonQuitClicked();
        var said = new List<Text>();
        PopupManager.Instance.Object.GetInChildren<PopupDialogController>().Object.GetAllInChildren(said);
        Assert.Contains(said, text => text.Content == Terms.Get(term));
        battle.Quit();
        world.Frames(10 * Clock.FramesPerSecond);
        Assert.Equal(best, Save.bestScoreInWeek2);
    }

    /// <summary>New players have their first maps before they have seen home.</summary>
    [Theory]
    [InlineData(StepByStepTutorialStageV2.PlayStage1_1)]
    [InlineData(StepByStepTutorialStageV2.PlayStage1_2)]
    public void TheFirstBattlesCanBePaused(StepByStepTutorialStageV2 stage)
    {
        BattleSetup.Story(0);
        Save.stepByStepTutorialStageV2 = stage;
        var battle = Begin();
        Assert.True(battle.btnPause.canBeTouched);
        world.Notify(AppNotice.FocusLost);
        world.Frames(30);
        Assert.True(battle.IsPauseGame);
    }

    /// <summary>What one battle has made serves the next one, and what it did not need is gone.</summary>
    [Fact]
    public void EachBattleFindsTheObjectsOfTheLastOne()
    {
        var spare = Assets.Load<Template>("battle/effects/chest-open");
        var counts = new List<int>();
        for (int round = 0; round < 3; round++)
        {
            BattleSetup.Story(3, drones: [IPetInfo.PetType.Pet_01, IPetInfo.PetType.Pet_01]);
            Begin();
            Pools.Of(Constant.poolNameEffect).Preload(spare, 1);
            world.Frames(120);
            counts.Add(Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.Sum(static pool => pool.Count));
        }
        Assert.True(counts[0] > 0 && counts[1] == counts[0] && counts[2] == counts[0], string.Join(", ", counts));
        Scenes.LoadNow("MainMenu");
        Assert.Equal(0, Pools.All.Where(static pool => pool.Name != Constant.poolNamePopup).Sum(static pool => pool.CountSpawned));
        Scenes.LoadNow("GamePlay");
        Scenes.LoadNow("MainMenu");
        Assert.False(Pools.Of(Constant.poolNameEffect).Has(spare));
    }

    private GamePlayManager Play(GamePlayMode mode)
    {
        world.Frames(120);
        Assert.True(BattleStart.Play(mode));
        var battle = world.WaitForBattle();
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        return battle;
    }

    private GamePlayManager Begin()
    {
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        GamePlayManager.instance.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(20);
        return GamePlayManager.instance;
    }

    /// <summary>Fails while it is made, or when it lies open already.</summary>
    private sealed class BrokenBattle : GamePlayManager
    {
        public bool IsShown { get; init; }

        protected override IEnumerator InstallGameRoutine() => IsShown ? Enumerable.Empty<object>().GetEnumerator() : throw new InvalidOperationException("some fault");

        protected override void SetUpUiBeforeStart()
        {
        }

        protected override IEnumerator ShowPlayerAndStartRoutine()
        {
            canShowScene = true;
            yield return Wait.Seconds(5);
            throw new InvalidOperationException("some fault");
        }
    }

    private sealed class BrokenService : WebserviceHelper
    {
        public override void PostScoreStoryMode(CollectionInfo tally, BattlePromise promise, bool isWin, ServiceAnswer<WSPostScoreStoryModeResponse> answer) =>
            throw new InvalidOperationException("some fault");
    }
}
