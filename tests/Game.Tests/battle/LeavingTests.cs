using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What is won is won from the moment when the last guardian begins to fall, and nothing is won before, however the player leaves.</summary>
public sealed class LeavingTests : IDisposable
{
    private readonly string folder = TestFolder.New();
    private World world;

    public LeavingTests() => Start(folder);

    public void Dispose() => world.Dispose();

    private static DataManager Save => DataManager.Instance;

    /// <summary>
    /// A map with a rush through gold, one with a bonus stage, one whose guardian is a mini-boss, and a floor with several stages. Asked is
    /// in each frame.
    /// </summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, 4, 1, "rush")]
    [InlineData(GamePlayMode.StoryMode, 8, 1, "rush")]
    [InlineData(GamePlayMode.StoryMode, 43, 1, "bonus")]
    [InlineData(GamePlayMode.TowerOfTrials, 3, 3, "")]
    public void WhatLeavingMeansTurnsOnce(GamePlayMode mode, int map, int stages, string gifts)
    {
        var battle = Begin(mode, map);
        int fallen = 0;
        bool isFalling = false;
        var seen = new HashSet<string> { "" };
        while (!battle.IsEnding)
        {
            Fly(battle);
            bool wasFalling = isFalling;
            isFalling = battle.enemyContainer.listEnemies.Exists(static enemy => enemy is IBossController { isInstalled: true, IsFighting: false });
            fallen += isFalling && !wasFalling ? 1 : 0;
            bool isWon = fallen == stages;
            if (isWon && battle.waveManager.currentState == WaveManager.State.CreateWaveMonster)
                seen.Add(battle.waveManager.isGivingBonus ? "bonus" : "rush");
            Assert.True((isWon, isWon) == (battle.waveManager.IsMapBeaten, Save.openBattle is { IsWon: true }), $"{battle.SecondsPlayed:0.0} s, {fallen} guardians have fallen");
        }
        Assert.Equal((true, stages, gifts), (battle.isWin, fallen, seen.Last()));
    }

    /// <summary>A mini-boss comes amid the waves and takes everybody along. He is the last one if nobody comes after that.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(7)]
    public void AGuardianAmidTheWavesIsTheLastIfNobodyFollows(float secondsOfLastWave)
    {
        var battle = Begin(GamePlayMode.StoryMode, 8);
        var waves = battle.waveManager;
        var foes = battle.enemyContainer.listEnemies;
        IEnemyController guardian = null;
        for (float seconds = 0; seconds < secondsOfLastWave || guardian == null;)
        {
            Fly(battle, isGuardianSafe: true);
            guardian = foes.Find(static enemy => enemy is IBossController);
            Assert.False(battle.IsEnding);
            seconds += waves.indexWave >= waves.indexWaveToFightBoss - 1 ? Time.Delta : 0;
        }
        guardian.SetUpDie();
        bool isWon = waves.IsMapBeaten, isFollowed = false;
        Assert.Equal(isWon, Save.openBattle is { IsWon: true });
        while (!battle.IsEnding)
        {
            Fly(battle);
            isFollowed |= foes.Exists(static enemy => enemy is { IsNormalEnemy: true, IsFighting: true });
        }
        Assert.Equal((!isFollowed, true), (isWon, battle.isWin));
    }

    /// <summary>While gold rains after the last guardian, and as he falls: then his points count as well. The one of map 8 comes amid its waves.</summary>
    [Theory]
    [InlineData("close", 4, false)]
    [InlineData("close", 4, true)]
    [InlineData("close", 8, true)]
    [InlineData("kill", 4, false)]
    [InlineData("kill", 4, true)]
    [InlineData("kill", 8, true)]
    [InlineData("give up", 4, false)]
    [InlineData("give up", 8, true)]
    [InlineData("other scene", 4, false)]
    public void AVictoryOutlivesTheProgram(string way, int map, bool isFalling)
    {
        var battle = Begin(GamePlayMode.StoryMode, map);
        int prize = battle.Promise.RewardsFor(1).Find(static reward => reward.item.infoId == ItemInfo.ItemID.GenericShipPart)?.item.quantity ?? 0;
        int fuel = Save.playerData.staminaInfo.stamina, parts = Purse.Of(ItemInfo.ItemID.GenericShipPart), gold = Save.playerData.Gold;
        while (!battle.waveManager.IsMapBeaten || !isFalling && battle.waveManager.currentState != WaveManager.State.CreateWaveMonster)
            Fly(battle);
        var tally = battle.collectionInfo;
        float score = tally.score;
        if (way == "give up")
        {
            world.RunUntil(() => CheckLogicGamePlay.CheckCanPause(battle));
            battle.OpenPauseScreen();
            battle.Quit();
            world.RunUntil(() => battle.panelResult.IsAsking);
        }
        else if (way == "other scene")
        {
            SceneLoader.Instance.LoadLevel("MainMenu");
            world.RunUntil(static () => Scenes.Current == "MainMenu" && !SceneLoader.Instance.isLoading);
            world.Notify(AppNotice.Quitting);
        }
        else if (way == "close")
            world.Notify(AppNotice.Quitting);
        var expected = (map + 1, 3, fuel, parts + prize);
        for (int start = 0; start < 2; start++)
        {
            // A killed program writes no more.
            string files = way == "kill" && start == 0 ? Ledger.Copy(folder) : folder;
            world.Dispose();
            Start(files);
            world.Routines.Start(ApplicationManager.instance.StartServices());
            world.RunUntil(static () => ApplicationManager.instance.isInited);
            world.Frames(60);
            Assert.Equal(expected, (Save.storyModeData.currentMap, Save.storyModeData.listStarData[map].CountTotalStar(), Save.playerData.staminaInfo.stamina, Purse.Of(ItemInfo.ItemID.GenericShipPart)));
            Assert.True(Save.playerData.Gold >= gold + tally.gold);
            Assert.True(Save.storyModeData.highScore[map] > score || !isFalling || way == "kill");
            Assert.Null(Save.openBattle);
        }
    }

    /// <summary>Beyond a million each point counts less; whoever stays has those of the small ones before the guardian has burst.</summary>
    [Fact]
    public void WhoLeavesAsTheGuardianFallsHasAllPoints()
    {
        var battle = Begin(GamePlayMode.StoryMode, 4);
        while (!battle.waveManager.IsMapBeaten)
            Fly(battle);
        // A chest falls with him.
        foreach (var foe in battle.enemyContainer.listEnemies)
            foe.score = foe.isBoss ? 50_000 : 1000;
        battle.collectionInfo.score = 990_000;
        world.Notify(AppNotice.Quitting);
        Assert.Equal(1_041_000, battle.collectionInfo.basicScore);
    }

    /// <summary>"Hold and drag to fly" still stands there: nothing was flown yet.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode)]
    [InlineData(GamePlayMode.ShipDungeon)]
    public void EscapeBeforeTheFirstTouchLeadsHomeForNothing(GamePlayMode mode)
    {
        int dives = ShipDungeonV2Storage.Instance.Data.TodayAttempt;
        Begin(mode, 4, isTouched: false);
        Assert.True(Save.playerData.staminaInfo.stamina < 99);
        new Hand(world).Press(Key.Escape);
        world.RunUntil(static () => Scenes.Current == "MainMenu" && !SceneLoader.Instance.isLoading);
        Assert.Equal((99, dives, null), (Save.playerData.staminaInfo.stamina, ShipDungeonV2Storage.Instance.Data.TodayAttempt, Save.openBattle));
    }

    /// <summary>A fault behind the clouds leaves nobody in an empty sky.</summary>
    [Theory]
    [InlineData(GamePlayMode.StoryMode, 4)]
    [InlineData(GamePlayMode.TowerOfTrials, 3)]
    public void ABattleThatDoesNotGoOnEnds(GamePlayMode mode, int map)
    {
        var battle = Begin(mode, map);
        int fuel = Save.playerData.staminaInfo.stamina, gold = Save.playerData.Gold;
        battle.backgroundManager = battle.Object.Add<SkyWithoutEnd>();
        while (battle.waveManager.currentState != WaveManager.State.ChangeStage)
            Fly(battle);
        for (int i = 0; i < 45 * Clock.FramesPerSecond && !battle.IsEnding; i++)
            Fly(battle);
        Assert.Equal((true, mode == GamePlayMode.StoryMode), (battle.IsEnding, battle.isWin));
        if (battle.isWin)
            return;
        Assert.True(Save.playerData.staminaInfo.stamina > fuel && Save.playerData.Gold > gold);
        world.RunUntil(static () => Scenes.Current == "MainMenu");
    }

    private void Start(string files)
    {
        world = new(seed: 1);
        world.Clock.Trusted = static () => new(2026, 3, 10, 16, 0, 0);
        DataManager.Init(files);
    }

    private GamePlayManager Begin(GamePlayMode mode, int map, bool isTouched = true)
    {
        BattleSetup.Story(mode == GamePlayMode.StoryMode ? map : 40, level: 150);
        Save.playerData.staminaInfo.stamina = 99;
        Save.dungeonTowerOfTrialsData.Prepare();
        Save.dungeonTowerOfTrialsData.currentMap = map;
        world.Frames(120);
        Assert.True(BattleStart.Play(mode));
        world.RunUntil(static () => GamePlayManager.instance is { canShowScene: true, Mount.canTouch: true } && !SceneLoader.Instance.isLoading);
        if (isTouched)
            world.Get<AutoPilot>();
        return GamePlayManager.instance;
    }

    /// <summary>A frame of it, by somebody who cannot fall. A mini-boss outlives the waves with him.</summary>
    private void Fly(GamePlayManager battle, bool isGuardianSafe = false)
    {
        const float Immense = 1e30f;
        if (battle.enemyContainer.listEnemies.Find(static enemy => enemy is IBossController) is { } guardian)
        {
            if (isGuardianSafe || battle.waveManager.indexWave < battle.waveManager.indexWaveToFightBoss)
                guardian.hp = guardian.maxHp = Immense;
            else if (guardian.maxHp == Immense)
                guardian.hp = guardian.maxHp = 1;
        }
        world.Frame();
        world.Get<Input>().EndFrame();
        battle.Mount?.Protect(IMountController.Protection.Trial);
    }

    private sealed class SkyWithoutEnd : BackgroundManager
    {
        public override void SetUpChangeBackground(string spriteBg, BackgroundDecorParticleType decorType, Func<IEnumerator> onShowFinished, Func<IEnumerator> onHideFinished)
        {
        }
    }
}
