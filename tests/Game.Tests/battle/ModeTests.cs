/*
 * Checks the rules of the modes mostly on objects built by hand: levels of enemies by wave, the
 * choice of endless stages, and what a map that burns life forbids. One test reads the modes from
 * the assets, which needs the world and its log.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ModeTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The levels fit 10 + 90 * (1 - e^(-0.05 * wave)), rounded: wave 5 gives 29.9 and so 30. They
    /// near 100 without jumping there.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 14)]
    [InlineData(5, 30)]
    [InlineData(10, 45)]
    [InlineData(50, 93)]
    public void EnemiesOfAMapGrowTowardsItsHighestLevel(int wave, int level) =>
        Assert.Equal(level, new MapDetail.HpLevelGenerator { minEnemyHpLevel = 10, maxEnemyHpLevel = 100, k = 0.05f }.GetCurrentHpLevel(wave));

    [Theory]
    [InlineData(true, 30, 104)]
    [InlineData(true, 60, 208)]
    [InlineData(false, 30, 461)]
    public void EndlessEnemiesFollowTheSquadsPower(bool sigmoid, int wave, int level) =>
        Assert.Equal(level, new EndlessHpLevel { usingSigmoidHpLevel = sigmoid }.At(wave, 27000, 5));

    [Theory]
    [InlineData(1, 5)]
    [InlineData(10, 55)]
    [InlineData(100, 158)]
    public void EndlessEnemiesAttackFaster(int wave, int level) => Assert.Equal(level, new UnLimitedModeInfo().GetWaveAttackLevelInWaveManager(wave));

    [Fact]
    public void BehindTheListAnEndlessStageThatLoopsIsPlayed()
    {
        // Stages 0 to 2 are played in order. Waves 3 and 4 lie behind the list and go to stage 1,
        // the one marked canLoop.
        var mode = new UnLimitedModeInfo { pathsOfEndlessStagesInfo = [new(), new() { canLoop = true }, new()] };
        Assert.Equal([0, 1, 2, 1, 1], Enumerable.Range(0, 5).Select(mode.GetIndexStageFromWaveManager));
    }

    [Fact]
    public void NoModeRunsOutOfStages()
    {
        // Modes without endless stages are left out, as they have no valid index.
        foreach (var mode in Assets.LoadFolder<DataAsset>("battle/modes").OfType<UnLimitedModeInfo>().Where(mode => mode.numEndlessStagesInfo > 0))
            Assert.InRange(mode.GetIndexStageFromWaveManager(100), 0, mode.numEndlessStagesInfo - 1);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AMapThatBurnsLifeDisarmsTheSquad()
    {
        var mode = new StoryModeInfo { pathsWaveMeteor = ["battle/waves/meteors"] };
        Assert.True(mode.canAttack && mode.canSummonMyPets && !mode.canSummonMeteor && !mode.canSummonBoss && mode.CanFinishMap(0));

        // The map names a boss, so canSummonBoss turns false because of the style and not for want
        // of one.
        mode.Init(new() { styleMap = MapInfo.StyleMap.BurningLife, mapDetail = new() { listStagesInfo = [new() { pathWaveBoss = "boss" }] } });
        Assert.True(mode.canSummonMeteor && mode.canAddScoreBytime);
        Assert.False(mode.canAttack || mode.canSummonMyPets || mode.canSummonBoss || mode.canSummonMagicChest || mode.CanFinishMap(0));
    }
}
