using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whole battles against waves whose members end by themselves after a while.</summary>
public sealed class StageTests : IDisposable
{
    private readonly World world = new(seed: 5);
    private readonly List<WaveEventInfo> guests = [];
    private MiniBossConfig ambush;
    private GamePlayManager battle;

    public void Dispose() => world.Dispose();

    [Fact]
    public void AfterTheLastWaveTheMapIsWon()
    {
        var battle = Begin(new LimitedStageInfo { numWaveToFightBoss = 4 });
        List<int> waves = [];
        for (int i = 0; i < 60 * 30 && !battle.IsEnding; i++)
        {
            world.Frames(1);
            if (!waves.Contains(battle.waveManager.indexWave))
                waves.Add(battle.waveManager.indexWave);
        }
        Assert.True(battle.isWin);
        Assert.Equal([1, 2, 3, 4], waves);
        Assert.Equal(3, battle.collectionInfo.numWaveCleared);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void ABossEndsAStageAndTheNextOneGoesOnBehindTheClouds()
    {
        var battle = Begin(new() { numWaveToFightBoss = 2, pathWaveBoss = "battle/waves/test" }, new() { numWaveToFightBoss = 3 });
        List<string> heard = [];
        battle.callbackManager.callbackFightBoss += () => heard.Add("boss");
        battle.callbackManager.callbackFinishBoss += () => heard.Add("fallen");
        battle.btnPause = new SceneObject("Pause", battle.Object).Add<ButtonPauseController>();
        battle.callbackManager.callbackChangeStage += () => heard.Add($"end {battle.waveManager.indexStage}{Pause()}");
        battle.callbackManager.callbackFinishChangeStage += () => heard.Add($"stage {battle.waveManager.indexStage}{Pause()}");
        world.Frames(60 * 60);
        // Nobody sees a button that does nothing.
        Assert.Equal(["boss", "fallen", "end 0", "stage 1 with pause", "end 1"], heard);
        Assert.True(battle.isWin);
        Assert.Equal(5, battle.waveManager.indexWave);

        string Pause() => battle.btnPause.IsShown ? " with pause" : "";
    }

    /// <summary>Its wave was on the way when the guardian fell, or the stage was over without one.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NoChestComesWhenNobodyCanShootAnyMore(bool hasGuardian)
    {
        var battle = TestBattle.Begin(world);
        battle.waveManager.CreateWaveMagicChest();
        world.Frames(1);
        battle.waveManager.currentState = hasGuardian ? WaveManager.State.CreateWaveBoss : WaveManager.State.ChangeStage;
        if (hasGuardian)
            battle.waveManager.GuardianFalls();
        world.Frames(240);
        Assert.DoesNotContain(battle.enemyContainer.listEnemies, static enemy => enemy is MagicChestController);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>As those do that a guardian takes along. Where he has fallen amid the waves, the last monster ends the battle.</summary>
    [Theory]
    [InlineData(WaveManager.State.CreateWaveBoss)]
    [InlineData(WaveManager.State.ChangeStage)]
    public void AChestInViewOpensWhenNobodyCanShootAnyMore(WaveManager.State state)
    {
        var battle = TestBattle.Begin(world);
        battle.waveManager.CreateWaveMagicChest();
        world.RunUntil(() => battle.enemyContainer.listEnemies.Exists(static enemy => enemy is MagicChestController { IsInsideView: true, Object.ActiveInScene: true }));
        battle.waveManager.currentState = state;
        battle.waveManager.GuardianFalls();
        world.Frames(10);
        Assert.Equal(1, battle.collectionInfo.numMonsterMagicChestKilled);
        Assert.True(Pools.Of(Constant.poolNameItem).CountSpawned > 0);
    }

    /// <summary>Where a guardian in the middle of the waves is the map's only boss.</summary>
    [Fact]
    public void AnAmbushIsAFightWithABoss()
    {
        ambush = new() { pathToMiniBoss = "battle/waves/test", rangeWaveSpawn = new(2, 2) };
        var battle = Begin(new LimitedStageInfo { numWaveToFightBoss = 4 });
        List<string> heard = [];
        battle.callbackManager.callbackFightBoss += () => heard.Add($"{battle.waveManager.isSpawnedMiniBoss}");
        battle.callbackManager.callbackFinishBoss += () => heard.Add($"{battle.waveManager.isMiniBossDied}");
        world.RunUntil(() => battle.IsEnding);
        Assert.Equal(["True", "True"], heard);
    }

    /// <summary>The stages have 10, 3 and 5 waves; each one's last is its boss.</summary>
    [Theory]
    [InlineData(0, 0, 0, 10)]
    [InlineData(10, 0, 9, 10)]
    [InlineData(11, 1, 10, 13)]
    [InlineData(12, 1, 11, 13)]
    [InlineData(14, 2, 13, 18)]
    [InlineData(40, 2, 39, 18)]
    public void ALostBattleGoesOnInTheStageThatItReached(int lastWave, int stage, int wave, int boss)
    {
        var waves = Begin(new() { numWaveToFightBoss = 10 }, new() { numWaveToFightBoss = 3 }, new() { numWaveToFightBoss = 5 }).waveManager;
        waves.ResumeGame(new() { LastWave = lastWave });
        Assert.Equal((stage, wave, boss), (waves.indexStage, waves.indexWave, waves.indexWaveToFightBoss));
    }

    /// <summary>Of several, for the last one. One that wants the field for itself finds it taken, and must not keep the boss away.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void TheBossWaitsForTheGuestOfAnEvent(bool wantsTheField, bool hasCompany)
    {
        var slow = Template.Build("slow", root =>
        {
            var wave = root.Add<WaveController>();
            wave.PreventWaveOverlap = wantsTheField;
            for (int i = 0; i < 2; i++)
            {
                var container = new SceneObject("Member", root).Add<WaveContainer>();
                (container.defaultPrefab, container.time) = (Template.Build("guest", guest => guest.Add<Guest>()), 6 * i);
                wave.monsters.Add(container);
            }
        });
        guests.Add(new() { currentWaveController = slow.Get<WaveController>() });
        if (hasCompany)
            guests.Add(new() { currentWaveController = Template.Build("fleeting", static root => root.Add<WaveController>()).Get<WaveController>() });
        var battle = Begin(new LimitedStageInfo { numWaveToFightBoss = 2, pathWaveBoss = "battle/waves/test" });
        world.Frames(60 * 4);
        Assert.Equal((2, !wantsTheField, wantsTheField ? WaveManager.State.CreateWaveBoss : WaveManager.State.CreateWaveMonster),
            (battle.waveManager.indexWave, battle.waveManager.isFightingWithEventMonster, battle.waveManager.currentState));
        world.Frames(60 * 20);
        Assert.True(battle.isWin);
    }

    /// <summary>Its waves keep their order and their distance; then the boss comes as always.</summary>
    [Fact]
    public void AStageCanBeWrittenByHand()
    {
        var battle = Begin(new LimitedStageInfo
        {
            numWaveToFightBoss = 4, pathWaveBoss = "battle/waves/test",
            overideStage = [new() { waves = ["test"], waitUntilFinish = true }, new() { waves = ["test", "test"], height = 6 }],
        });
        world.Frames(120);
        Assert.Equal((1, WaveManager.State.CreateWaveMonster), (battle.waveManager.indexWave, battle.waveManager.currentState));
        world.Frames(60 * 30);
        Assert.True(battle.isWin);
        Assert.Equal(4, battle.waveManager.indexWave);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Also after the last monsters before the boss, but not for those whom he calls.</summary>
    [Fact]
    public void SomethingRainsDownAfterEachGroupButNotWhileABossFights()
    {
        var battle = Begin(new LimitedStageInfo { numWaveToFightBoss = 4, pathWaveBoss = "battle/waves/test" });
        battle.itemManager = battle.Object.Add<ItemManager>();
        List<int> rains = [];
        bool hasCalled = false;
        for (int i = 0, lying = 0; i < 60 * 30 && !battle.IsEnding; i++)
        {
            world.Frames(1);
            int now = Pools.Of(Constant.poolNameItem).CountSpawned;
            if (now > lying)
                rains.Add(battle.waveManager.indexWave);
            lying = now;
            if (hasCalled || battle.waveManager.currentState != WaveManager.State.CreateWaveBoss)
                continue;
            hasCalled = true;
            battle.waveManager.CreateWaveMinionWhenInitFromBoss([GamePlayModeInfo.LoadWave("battle/waves/test")], null, 1);
        }
        Assert.True(hasCalled);
        Assert.Equal([2, 3], rains);
    }

    /// <summary>While the ship waits to come back, nothing new comes.</summary>
    [Fact]
    public void NoWaveComesForAShipThatIsGone()
    {
        var battle = Begin(new LimitedStageInfo { numWaveToFightBoss = 4 });
        world.Frames(30);
        battle.Mount.Object.Active = false;
        battle.Mount.currentState = IMountController.State.waitToRevive;
        world.Frames(600);
        Assert.Equal(1, battle.waveManager.indexWave);
        battle.Mount.Object.Active = true;
        battle.Mount.currentState = IMountController.State.fly;
        world.Frames(60);
        Assert.InRange(battle.waveManager.indexWave, 2, 3);
    }

    /// <summary>Its wave is still being made when the player goes.</summary>
    [Fact]
    public void AWaveCanOutliveItsBattle()
    {
        var battle = Begin(new LimitedStageInfo { numWaveToFightBoss = 4 });
        var large = Template.Build("large", root =>
        {
            var wave = root.Add<WaveController>();
            for (int i = 0; i < 6; i++)
            {
                var container = new SceneObject("Member", root).Add<WaveContainer>();
                container.defaultPrefab = Template.Build("guest", guest => guest.Add<Guest>());
                wave.monsters.Add(container);
            }
        });
        var leader = new SceneObject("Leader").Add<WaveLeaderController>();
        leader.Install(WaveLeaderController.TypePattern.monster, [large.Get<WaveController>()], 1, 1);
        leader.SetUpCreateWave();
        battle.Object.Destroy();
        world.Frames(60);
        Assert.Null(GamePlayManager.instance);
        Assert.Empty(world.Log.Errors);
    }

    private GamePlayManager Begin(params LimitedStageInfo[] stages)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        var pattern = new WavePatternInfo { wavePatternPath = "battle/waves/test" };
        var guest = Template.Build("guest", root => root.Add<Guest>());
        var wave = Template.Build("battle/waves/test", root =>
        {
            var container = new SceneObject("Member", root).Add<WaveContainer>();
            container.defaultPrefab = guest;
            root.Add<WaveController>().monsters.Add(container);
        });
        var leaderTemplate = Template.Build("battle/waves/test-leader", root =>
        {
            var leader = root.Add<WaveLeaderController>();
            (leader.listItemCanDrop, leader.numItemCanDrop) = ([new() { item = Assets.Load<Template>("battle/items/level"), weight = 1 }], new(1, 2));
        });
        Assets.AddSource(new Made { [wave.Path] = wave, [leaderTemplate.Path] = leaderTemplate });
        foreach (var stage in stages)
            stage.listWaveTypeInfo = [new() { listMonsterTypeInfo = [new() { monsterTypeInfo = new() { listWavePatternInfo = [pattern] } }] }];
        var map = DataManager.Instance.storyModeData.mapInfoSelected.mapDetail;
        (map.listStagesInfo, map.miniBossConfig) = ([.. stages], ambush);
        Scenes.Register("GamePlay", objects => Build(new SceneObject("Battle", objects)));
        Scenes.LoadNow("GamePlay");
        world.Frames(10);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(60);
        return battle;
    }

    private void Build(SceneObject root)
    {
        var waves = root.Add<WaveManager>();
        waves.listWaveEventInfoCached = guests;
        root.Add(battle = new GamePlayManager
        {
            modeInfos = { [GamePlayMode.StoryMode] = new StoryModeInfo { pathOfWaveLeaderDefault = "battle/waves/test-leader" }, [GamePlayMode.Endless] = new UnLimitedModeInfo() },
            playerManager = root.Add<BareSquad>(),
            waveManager = waves,
        });
    }

    private sealed class Made : Dictionary<string, Template>, IAssetSource
    {
        public object Make(Type type, string path) => this.GetValueOrDefault(path);

        public IEnumerable<string> Paths(Type type) => Keys;
    }

    private sealed class Guest : PeacefulMember
    {
        public override void Run()
        {
            base.Run();
            Tween.Call(0.5f, Retreat).LinkTo(this);
        }
    }
}
