using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What the player sees of a hit.</summary>
public sealed class HitLookTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    /// <summary>A plate says that it is in vain. Special skills hurt even so, and look like it.</summary>
    [Theory]
    [InlineData(true, IBulletInfo.BulletStyle.Unknown, "hit")]
    [InlineData(false, IBulletInfo.BulletStyle.Unknown, "hit-shield")]
    [InlineData(false, IBulletInfo.BulletStyle.skill, "hit")]
    public void WhoCannotBeHurtShowsIt(bool canBeDamaged, IBulletInfo.BulletStyle style, string effect)
    {
        TestBattle.Begin(world);
        var target = TestBattle.AddTarget<MonsterWithCustomPathController>(new(0, 2));
        target.state = IEnemyController.State.attack;
        target.canBeDamaged = canBeDamaged;
        var shot = new IBulletInfo { isInstalled = true, style = style };
        shot.callbackShowEffectHit = (at, place, enemy) => HitEffects.ShowHit(Assets.Load<Template>("battle/effects/hit")!, default, at, place, enemy);
        target.SetUpHit(shot, target.Object.Position);
        Assert.Equal([effect], Effects());
    }

    [Fact]
    public void EverybodyTurnsToGoldUnderOneGoldenWave()
    {
        var battle = TestBattle.Begin(world);
        battle.waveManager.TurnAllMonstersToGold();
        Assert.Equal(["golden-wave"], Effects());
    }

    private static IEnumerable<string> Effects() =>
        from pool in Pools.Of(Constant.poolNameEffect).SubPools
        where pool.Spawned.Count > 0 && pool.Template.Path.StartsWith("battle/effects/", StringComparison.Ordinal)
        select Path.GetFileName(pool.Template.Path);
}
