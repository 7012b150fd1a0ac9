/*
 * Checks which effects and movements a hit, a death or a touch of gold leaves on the screen. The
 * tests set up a target, a wave or a pair of shots, let something strike, and then look into the
 * effect pools for what was spawned, mostly through Effects. One needs no battle: it goes through
 * the enemy templates and lists those with a rich explosion but no plain death effect. The last
 * test reads the scale of a monster's look instead.
 */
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
        // The shot asks for the plain hit in every case. If hit-shield appears, it was chosen from
        // the state of the target and the style of the shot, not by the shot itself.
        shot.callbackShowEffectHit = (at, place, enemy) => HitEffects.ShowHit(Assets.Load<Template>("battle/effects/hit")!, default, at, place, enemy);
        target.SetUpHit(shot, target.Object.Position);
        // The whole list is compared, so a second kind of effect beside the expected one fails as
        // well.
        Assert.Equal([effect], Effects());
    }

    [Fact]
    public void EverybodyTurnsToGoldUnderOneGoldenWave()
    {
        var battle = TestBattle.Begin(world);
        battle.waveManager.TurnAllMonstersToGold();
        Assert.Equal(["golden-wave"], Effects());
    }

    /// <summary>Coins that come as a wave, walls with theirs, and captives who have a better gift.</summary>
    [Theory]
    [InlineData("coins", true)]
    [InlineData("obstacles/bars", true)]
    [InlineData("lone-hostage-bubble", true)]
    [InlineData("row-capnut", false)]
    public void GoldTouchLeavesWhatIsWorthMoreAsItIs(string wave, bool stays)
    {
        var battle = TestBattle.Begin(world);
        (battle.currentState, battle.Mount.currentState) = (GamePlayManager.State.play, IMountController.State.fly);
        // The ship waits in the lower left, and the booster is later created right on it, so it is
        // picked up without a flight.
        battle.Mount.Object.Position = new(-2.5f, -4.5f);
        TestBattle.SendWave(world, wave);
        // Gives the wave time to come in before it is counted. Coins and bars are counted too, as
        // they are in the pool of the monsters.
        world.Frames(130);
        int living = Living();
        battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/booster-alchemy"), battle.Mount.Object.Position);
        world.RunUntil(() => Effects().Contains("golden-wave"));
        world.Frames(20);
        // The first pair rules out an empty wave, for which the count would stay the same by
        // itself. Only the row of capnuts must have changed its number.
        Assert.Equal((true, stays), (living > 0, Living() == living));

        static int Living() => Pools.Of(Constant.poolNameMonster).CountSpawned;
    }

    /// <summary>And so does the one that was spent on it.</summary>
    [Fact]
    public void AShotThatIsWipedOutFizzles()
    {
        TestBattle.Begin(world);
        // Both shots are put on the same spot, one from each side, so that they meet at once.
        foreach (var (pool, name) in ((string, string)[])[(Constant.poolNameBulletsOfPlayer, "ally-bark"), (Constant.poolNameBulletsOfEnemy, "foe-orb")])
            Pools.Of(pool).Spawn<BulletController>(Assets.Load<Template>("battle/bullets/" + name)!, new(0, 2)).Install(new IBulletInfo(), new(0, 2));
        world.Frames(3);
        // One fizzle for each of the two shots. They are in the pool for effects of enemies, which
        // Effects does not look into, and the objects are summed because both come from one
        // template.
        Assert.Equal(2, Pools.Of(Constant.poolNameEffectOfEnemy).SubPools.Where(pool => pool.Template.Path == "battle/effects/boss/fizzle").Sum(pool => pool.Spawned.Count));
    }

    /// <summary>For players whom the operators spare the rich ones.</summary>
    [Fact]
    public void WhoeverExplodesHasAPlainDeathToo() =>
        Assert.Empty(Assets.LoadFolder<Template>("battle").Where(static template => template.Get<IEnemyController>() is { effDiePrefab: { } rich, effDiePrefabOld: null } && rich.Name.StartsWith("explosion")).Select(static template => template.Path));

    [Fact]
    public void TwinsInAZipWobbleWithEachHit()
    {
        TestBattle.Begin(world);
        var twins = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/twinseam")!, new(0, 3));
        twins.Install(1, 1, 0);
        twins.Run();
        // Before this the twins are still arriving, and a blow would not count as a hit that
        // hurts.
        world.RunUntil(() => twins is { canBeDamaged: true, state: IEnemyController.State.attack });
        twins.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = 1 } }, twins.Object.Position);
        // A single frame is enough for the look to be stretched beyond 1.2. Six more, seven in all
        // or about 0.12 seconds, must bring it back to exactly 1, not just near it.
        world.Frame();
        var look = twins.Object.Find("Look")!;
        Assert.True(look.LocalScale.X > 1.2f);
        world.Frames(6);
        Assert.Equal(1, look.LocalScale.X);
    }

    /// <summary>
    /// Gives the file name of each effect template that has at least one object out at the moment.
    /// A template is named once however many of its objects are spawned, and an effect that has
    /// already ended is missing, so ask soon after the event.
    /// </summary>
    private static IEnumerable<string> Effects() =>
        from pool in Pools.Of(Constant.poolNameEffect).SubPools
        where pool.Spawned.Count > 0 && pool.Template.Path.StartsWith("battle/effects/", StringComparison.Ordinal)
        select Path.GetFileName(pool.Template.Path);
}
