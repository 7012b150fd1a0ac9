/*
 * Follows the Tower of Trials from its keys and its weekly end to a complete battle on one of its
 * floors. Prepare brings the tower of the current week, MoveOn climbs one floor, and the deal
 * OtherTower starts again from the bottom for diamonds and a key. The first two tests move a local
 * clock past the end of the week to see what is renewed and what is refused. The others set up a
 * story save and the tower mode, then look at the waves drawn for each floor or play a floor until
 * it ends.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class TowerTests : IDisposable
{
    private readonly World world = new(1);

    public TowerTests() => DataManager.Instance = new DataManager();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Uses up all keys within one tower, then lets the week end and checks the new one.
    /// </summary>
    [Fact]
    public void StartingOverTakesAKeyButNoTimeAndANewTowerBringsAllKeys()
    {
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        // The function reads the local variable, so a later assignment to now moves the clock.
        world.Clock.Trusted = () => now;
        var tower = DataManager.Instance.dungeonTowerOfTrialsData;
        tower.Prepare();
        var (keys, end) = (tower.currentKey, tower.timeToInActive);
        // On the lowest floor there is nothing to start over.
        Assert.False(tower.CanReset);
        for (int used = 1; used <= keys; used++)
        {
            // A day passes in each round, and the end of the tower must stay the same all the
            // same.
            now = now.AddDays(1);
            tower.MoveOn();
            Assert.True(tower.CanReset);
            // Exactly the price, so the deal is paid in full and nothing is left over for the next
            // round.
            DataManager.Instance.playerData.Diamond = tower.OtherTower.Price[0].item.quantity;
            Assert.NotNull(tower.OtherTower.Take());
            Assert.Equal((0, keys - used, end), (tower.currentMap, tower.currentKey, tower.timeToInActive));
        }
        // Off the lowest floor again, but without a key CanReset stays false.
        tower.MoveOn();
        Assert.False(tower.CanReset);
        now = end.AddDays(1);
        tower.Prepare();
        Assert.Equal((0, keys), (tower.currentMap, tower.currentKey));
        // Who still looks at a tower whose week is over would pay for what comes for nothing.
        tower.MoveOn();
        Assert.True(tower.OtherTower.IsOpen);
        // The end has passed and Prepare has not been called, so the deal must notice it by the
        // clock.
        now = tower.timeToInActive.AddHours(5);
        Assert.False(tower.OtherTower.IsOpen);
    }

    /// <summary>Who has lost on a high floor at the end of the week does not begin the next tower there.</summary>
    [Fact]
    public void AgainEndsWithItsTower()
    {
        var now = new DateTime(2026, 3, 10, 12, 0, 0);
        world.Clock.Trusted = () => now;
        BattleSetup.Story(30, level: 150);
        GameSetting.gamePlayMode = GamePlayMode.TowerOfTrials;
        var tower = DataManager.Instance.dungeonTowerOfTrialsData;
        tower.Prepare();
        tower.MoveOn();
        tower.MoveOn();
        Assert.True(BattleMode.Current.Pay());
        // Made while the old tower still runs, but pressed after it has ended.
        var again = BattleMode.Current.PlayAgain();
        now = tower.timeToInActive.AddHours(5);
        ApplicationManager.StartSeasons();
        // Presses that follow each other at once count as one.
        world.Frames(120);
        // The retry refuses, and the same tower object is back on floor 0 instead of floor 2,
        // where the battle was paid for.
        Assert.False(again());
        Assert.Equal(0, tower.currentMap);
    }

    /// <summary>Whatever is drawn, no wave stays empty, and each floor but those of bosses has its obstacles.</summary>
    [Fact]
    public void EveryFloorHasObstaclesAndNoEmptyWave()
    {
        BattleSetup.Story(30, level: 150);
        GameSetting.gamePlayMode = GamePlayMode.TowerOfTrials;
        // Takes the floors with a single stage; the others are left out of the check on obstacles.
        var obstructed = DataManager.Instance.dungeonTowerOfTrialsData.Table.Select(map => map.mapDetail).Where(map => map.listStagesInfo.Count == 1).ToList();
        Assert.NotEmpty(obstructed);
        foreach (var map in obstructed)
        {
            var stage = map.listStagesInfo[0];
            // The weight a wave may have comes from the floor's own generator, scaled by the share
            // the caller asks for.
            var waves = UtilityForWaveManager.GetListWaveMonsterInfoInStageForTowerOfTrials(
                stage, 0, stage.numWaveToFightBoss, 1, [], (wave, share) => map.weightLimitGenerator.GetCurrentWeightLimit(wave) * share);
            Assert.All(waves, wave => Assert.NotEmpty(wave.listWaveMonster));
            // Obstacles are known by the folder of their template, so moving those templates would
            // make this count 0.
            int obstacles = waves.Count(wave => wave.listWaveMonster.Exists(original => original.Object.Template.Path.Contains("/obstacles/", StringComparison.Ordinal)));
            Assert.InRange(obstacles, 1, stage.numWaveHasObstacle);
        }
    }

    /// <summary>Each floor's card shows who guards it: also where the story has an ambush, and on the floor of bosses.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    public void WhoeverAFloorAnnouncesComes(int floor, int bosses)
    {
        BattleSetup.Story(30, level: 150);
        GameSetting.gamePlayMode = GamePlayMode.TowerOfTrials;
        var tower = DataManager.Instance.dungeonTowerOfTrialsData;
        tower.Prepare();
        // A set, so a boss announced twice counts once. How many are really beaten is checked by
        // number at the end.
        var told = tower.MapAt(floor).listEnemyInfo.Select(enemy => enemy.monsterType).Where(IsBoss).ToHashSet();
        Assert.True(tower.Choose(floor));
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        var battle = GamePlayManager.instance;
        // The battle waits for the first touch of the player.
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        var come = new HashSet<IEnemyController.TypeEnemy>();
        // Stops after 400 rounds of 60 frames if the battle does not end by itself.
        for (int second = 0; second < 400 && !battle.IsEnding; second++)
        {
            world.Frames(60);
            // Given again in each round so that the ship lives long enough to meet every boss.
            battle.Mount?.Protect(IMountController.Protection.Scripted);
            // Gathered round by round, because a beaten boss is no longer in the list later.
            come.UnionWith(battle.enemyContainer.listEnemies.Where(enemy => enemy.isBoss).Select(boss => boss.TypeOnCards));
            // Clears the field in rounds 2, 5, 8 and so on. The rounds between give bosses time to
            // appear and be noted before they are turned to gold.
            if (second % 3 == 2)
                battle.waveManager.TurnAllMonstersToGold();
        }
        Assert.True(battle.isWin);
        Assert.Equal(told, come);
        Assert.Equal(bosses, battle.collectionInfo.numBossesKilled);

        // Relies on the order of the enum: Boss01 and whatever follows it count as bosses.
        static bool IsBoss(IEnemyController.TypeEnemy kind) => kind >= IEnemyController.TypeEnemy.Boss01;
    }
}
