using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class BonusStageTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>After the guardian has fallen for the first time, thieves run through the view. They bring gold and hurt nobody.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheFourthGuardianOfAChapterIsFollowedByABonusOnce(bool isFirstTime)
    {
        const int map = 13;
        var battle = Begin(map, save => save.storyModeData.currentMap = isFirstTime ? map : map + 1);
        int thieves = 0;
        for (int second = 0; second < 400 && !battle.IsEnding; second++)
        {
            world.Frames(60);
            battle.Mount?.Protect(IMountController.Protection.Scripted);
            bool isBonus = battle.collectionInfo.numBossesKilled > 0;
            thieves += isBonus ? battle.enemyContainer.listEnemies.Count(enemy => enemy.typeEnemy == IEnemyController.TypeEnemy.Monster_17) : 0;
            if (second % 3 == 2)
                battle.waveManager.TurnAllMonstersToGold();
        }
        Assert.True(battle.isWin);
        Assert.Equal(isFirstTime, thieves > 0);
        // Some get away: no star depends on them.
        Assert.True(battle.CountEnemySpawned - battle.CountEnemyDied <= 0.1f * battle.CountEnemySpawned);
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>The air that tears at the ship is as wide as the ship, and its wings go out again, also those of another element than it has by then.</summary>
    [Theory]
    [InlineData(1, 1f)]
    [InlineData(4, 1.2f)]
    [InlineData(9, 1.5f)]
    public void ARushThroughGoldFitsTheShip(int stars, float size)
    {
        var battle = Begin(4, save => save.mountData.currentMountDetail.levelEvolution = stars);
        var ship = battle.Mount!;
        var air = new List<EffectAuraController>();
        while (air.Count == 0)
        {
            world.Frames(10);
            ship.Protect(IMountController.Protection.Scripted);
            if (!battle.waveManager.IsMapBeaten)
                battle.waveManager.TurnAllMonstersToGold();
            world.Root.GetAllInChildren(air);
            air.RemoveAll(effect => effect.Object.Template != battle.waveManager.psHighSpeedOfShip);
        }
        Assert.Equal(size, air[0].Object.LocalScale.X / battle.waveManager.psHighSpeedOfShip.Prototype.LocalScale.X, 0.001f);
        var wings = ship.aura.Of(ship.element)!;
        Assert.True(wings.Object.Active);
        ship.element = ship.element == ICharacterController.Element.fire ? ICharacterController.Element.water : ICharacterController.Element.fire;
        world.Frames(150);
        Assert.False(wings.Object.Active);
    }

    /// <summary>The sky slows down for the guardian, and flies on when he has fallen, in a rush through gold too whose map names no speed.</summary>
    [Theory]
    [InlineData(1, 0f)]
    [InlineData(4, 1f)]
    public void TheSkyFliesOnAfterTheGuardian(int map, float speedOfGold)
    {
        var battle = Begin(map);
        var config = ((LimitedModeInfo)battle.currentGamePlayInfo).myMapDetail!.goldCollectConfig;
        (config.speed, config.TotalWaveGold) = (0, 1);
        var farthest = battle.backgroundManager!.layers[0];
        float normal = farthest.Speed, slowest = normal, gold = 0;
        while (!battle.IsEnding)
        {
            world.Frames(30);
            battle.Mount!.Protect(IMountController.Protection.Scripted);
            slowest = MathF.Min(slowest, farthest.Speed);
            gold = MathF.Max(gold, Pools.Of(Constant.poolNameWave).SubPools.SelectMany(static pool => pool.Spawned).Max(static wave => wave.Get<WaveControllerMoveVertically>()?.WaveMoveSpeed) ?? 0);
            if (!battle.waveManager.IsMapBeaten)
                battle.waveManager.TurnAllMonstersToGold();
        }
        Assert.Equal((speedOfGold, true, true), (gold, slowest < normal, farthest.Speed >= normal));
    }

    /// <summary>Whoever falls at the guardian reads that he was nearly there. Map 59 is written by hand.</summary>
    [Theory]
    [InlineData(13)]
    [InlineData(58)]
    [InlineData(59)]
    public void TheWavesAreNearlyTheWholeWay(int map)
    {
        var battle = Begin(map);
        world.Frames(90);
        // Chests come as strong as this.
        Assert.True(battle.waveManager.waveHpLevel > 1);
        for (int second = 0; battle.waveManager.currentState != WaveManager.State.CreateWaveBoss; second++)
        {
            world.Frames(60);
            battle.Mount?.Protect(IMountController.Protection.Scripted);
            if (second % 3 == 2)
                battle.waveManager.TurnAllMonstersToGold();
        }
        Assert.InRange((float)battle.collectionInfo.numWaveCleared / battle.collectionInfo.totalWave, 0.85f, 1);
    }

    /// <summary>All its waves together take up to a minute when the thieves get away. Nothing cuts it short, and no chest comes too late to be shot at.</summary>
    [Theory]
    [InlineData(13)]
    [InlineData(23)]
    [InlineData(43)]
    public void ABonusWaitsForWhomNobodyHits(int map)
    {
        var battle = Begin(map);
        var waves = battle.waveManager;
        int seconds = 0, lastChest = 0, chests = 0, inView = 0;
        while (!battle.IsEnding)
        {
            world.Frames(60);
            battle.Mount?.Protect(IMountController.Protection.Scripted);
            if (!waves.isGivingBonus)
            {
                waves.TurnAllMonstersToGold();
                continue;
            }
            seconds++;
            int flying = battle.enemyContainer.listEnemies.Count(static enemy => enemy is MagicChestController);
            lastChest = flying > chests ? seconds : lastChest;
            (chests, inView) = (flying, battle.enemyContainer.listEnemies.Count);
            battle.Mount?.SetUpSilent(shouldNoti: false, ICharacterController.Silence.Scripted);
        }
        Assert.True(battle.isWin);
        Assert.True(inView == 0 && lastChest > 0 && seconds - lastChest >= 3, $"{seconds} s, the last chest after {lastChest}, {inView} in view at the end");
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>His time would be over in the middle of the rush, and the player's own ship would come back without the magnet.</summary>
    [Fact]
    public void APartnerWhoHasWonStaysForTheGold()
    {
        var battle = Begin(4);
        battle.letsMrTolvikHelpToRevive = false;
        ListPartnerInfo.Init();
        battle.playerManager.SetDataForPartner(ListPartnerInfo.masterTolvikInfo!);
        battle.playerManager.timePartnerActive = 4;
        while (battle.waveManager.currentState != WaveManager.State.CreateWaveBoss)
        {
            world.Frames(30);
            battle.Mount!.Protect(IMountController.Protection.Scripted);
            battle.waveManager.TurnAllMonstersToGold();
        }
        world.RunUntil(() => battle.enemyContainer.listEnemies.Exists(static enemy => enemy is { isBoss: true, state: IEnemyController.State.attack }));
        battle.Mount!.Unprotect(~IMountController.Protection.None);
        battle.Mount.hp = 0;
        battle.Mount.SetUpDie();
        world.RunUntil(() => battle.Mount is { isPartner: true, TimeAsPartner: > 0 });
        var partner = battle.Mount;
        partner.Protect(IMountController.Protection.Scripted);
        battle.enemyContainer.listEnemies.Find(static enemy => enemy.isBoss)!.SetUpDieForceDrop();
        world.RunUntil(() => battle.IsEnding);
        Assert.Equal((partner, 0f, true), (battle.Mount, partner.TimeAsPartner, battle.isWin));
    }

    /// <summary>The dash would bring the ship back into view when it has flown off, whether the gold is over or the player leaves before.</summary>
    [Theory]
    [InlineData(8, false)]
    [InlineData(3, true)]
    public void ADashOfTheLastMomentEndsWithTheVictory(int seconds, bool quits)
    {
        var battle = Begin(4);
        while (!battle.waveManager.IsMapBeaten)
        {
            world.Frames(30);
            battle.Mount!.Protect(IMountController.Protection.Scripted);
            battle.waveManager.TurnAllMonstersToGold();
        }
        world.RunUntil(() => battle.Mount!.myMagnetAura.rect.Width > 10);
        world.Frames(60 * seconds);
        battle.boosterManager.ApplyBooster(EBoosterType.HYPER_DASH, "");
        Assert.False(battle.IsEnding);
        if (quits)
        {
            world.Frames(60);
            battle.OpenPauseScreen();
            world.Frames(30);
            battle.Quit();
        }
        world.RunUntil(() => battle.panelResult!.IsAsking);
        Assert.True(battle.Mount!.Object.Position.Y > Constant.CameraTopRight().Y);
    }

    /// <summary>A map of the story, by a ship that needs no help there.</summary>
    private GamePlayManager Begin(int map, Action<DataManager> prepare = null)
    {
        var battle = TestBattle.Begin(world, map, level: 150, prepare);
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        return battle;
    }
}
