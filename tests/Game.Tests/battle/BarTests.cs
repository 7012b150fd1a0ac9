using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class BarTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(true, 75, 1, 0.5, false)]
    [InlineData(true, 50, 1, 0, false)]
    [InlineData(true, 25, 0.5, 0, false)]
    [InlineData(true, 9, 0.18, 0, true)]
    [InlineData(false, 20, 0.2, 0, false)]
    [InlineData(false, 19.9, 0.199, 0, true)]
    [InlineData(false, 400, 1, 0, false)]
    [InlineData(false, -3, 0, 0, false)]
    public void TheBarOfABossWithTwoLivesShowsTheUpperOneFirst(bool hasTwo, float percent, float lower, float upper, bool isAlert)
    {
        var bar = Make<BossHealthBarController>("battle/hud/boss-bar");
        bar.Install(100, 100, hasTwo);
        world.Frames(60);
        bar.SetCurrentHp(percent, true);
        Assert.Equal((lower, isAlert), (MathF.Round(bar.bar.Value, 4), bar.aura.Active));
        Assert.Equal(upper, hasTwo ? bar.upperBar.Value : 0, 0.0001f);
        world.Frames(120);
        Assert.Equal(hasTwo && upper > 0 ? upper : lower, bar.loss.Value, 0.001f);
    }

    [Fact]
    public void WhatABossWithTwoLivesHasJustLostIsSeenInEitherOfThem()
    {
        var bar = Make<BossHealthBarController>("battle/hud/boss-bar");
        bar.Install(100, 100, hasMultiProgress: true);
        world.Frames(60);
        bar.SetCurrentHp(80, true);
        Assert.InRange(bar.loss.Object.SiblingIndex, bar.bar.Object.SiblingIndex + 1, bar.upperBar.Object.SiblingIndex - 1);
        bar.SetCurrentHp(30, true);
        Assert.True(bar.loss.Object.SiblingIndex < bar.bar.Object.SiblingIndex);
    }

    /// <summary>The upper one lies over the lower.</summary>
    [Fact]
    public void BothBarsOfABossFlashWhenHeHeals()
    {
        var bar = Make<BossHealthBarController>("battle/hud/boss-bar");
        bar.Install(100, 100, hasMultiProgress: true);
        world.Frames(60);
        bar.SetCurrentHp(60, true);
        Assert.Equal(0, bar.upperFill.Shine);
        bar.SetCurrentHp(80, true);
        Assert.Equal((1, 1), (bar.fill.Shine, bar.upperFill.Shine));
    }

    /// <summary>Those of the brood come in all sizes, and smaller ones have fewer hit points.</summary>
    [Fact]
    public void AScratchTakesLittleFromTheBarOfAnEnemyOfAnySize()
    {
        TestBattle.Begin(world);
        for (int i = 0; i < 5; i++)
        {
            var enemy = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/glarelid-brood"), new(i - 2, 3));
            enemy.Install(1, 1, 0);
            enemy.Run();
            world.RunUntil(() => enemy is { canBeDamaged: true, state: IEnemyController.State.attack });
            enemy.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = 1 } }, enemy.Object.Position);
        }
        world.Frame();
        var bars = Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(static pool => pool.Spawned).Select(static made => made.Get<HealthBarController>()).OfType<HealthBarController>().ToList();
        Assert.Equal(5, bars.Count);
        Assert.All(bars, static bar => Assert.InRange(bar.objectCenterRenderder.FillAmount, 0.97f, 1));
    }

    [Fact]
    public void TheShipsBarLosesAFaceWithEachPointAndWarnsBeforeTheLast()
    {
        var bar = Make<HealthBarOfPlayerController>("battle/hud/ship-bar");
        bar.Install(3);
        int Parts() => bar.marks.Children.Count(face => face.Get<Image>().Grey == 0);
        (float Hp, int Parts, bool Warns)[] steps = [(3, 3, false), (2, 2, false), (7, 2, false), (1, 1, true), (0, 0, false), (1, 1, true)];
        foreach (var step in steps)
        {
            bar.SetHp(step.Hp, false);
            world.Frames(40);
            Assert.Equal((step.Parts, step.Warns), (Parts(), bar.aura.Active));
        }
    }

    private static T Make<T>(string template) where T : Component
    {
        var made = Assets.Load<Template>(template).Instantiate<T>(Canvas.Create("Hud").Object);
        made.Object.Active = true;
        return made;
    }
}
