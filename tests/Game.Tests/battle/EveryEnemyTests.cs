/*
 * Puts the enemy templates through whole lives in one world and checks that each life ends once
 * and leaves nothing spawned. Live does the work for the first test: it spawns from a pool,
 * installs, notes the starting values, runs, weakens and kills, and then hands over to AssertGone.
 * The second test only sends monsters away and waits for them to leave. Since the world and its
 * error log are shared by the enemies of a test, a fault is reported under the name of the
 * template that was being tried.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whatever can be on the enemies' side lives twice and leaves nothing behind.</summary>
public sealed class EveryEnemyTests : IDisposable
{
    private readonly World world = new(seed: 2);

    public void Dispose() => world.Dispose();

    [Fact]
    public void EveryEnemyActsSuffersDiesOnceAndComesAgain()
    {
        // Far from all pickups.
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        Assert.Equal(0, GamePlayManager.instance.waveManager.indexWave);
        foreach (string folder in (string[])["battle/monsters", "battle/bosses"])
        {
            string pool = folder == "battle/bosses" ? Constant.poolNameBoss : Constant.poolNameMonster;
            foreach (string path in Assets.LoadFolder<Template>(folder).Select(template => template.Path).Order())
            {
                // What the others extend has no picture of its own.
                if (path is "battle/monsters/monster" or "battle/bosses/underling")
                    continue;
                // Both lives come from the same pool, so anything the first leaves changed on a
                // reused object shows up as a difference in the second.
                var first = Live(path, pool);
                var second = Live(path, pool);
                // Some are of another size each time.
                if (Assets.Load<Template>(path) is { } template && template.Get<MonsterSize>() == null && template.Get<MeteorController>() is not { changesLook: true })
                    Assert.Equal(first, second);
            }
        }
    }

    /// <summary>Its wave, and the stage, wait for it.</summary>
    [Fact]
    public void EveryMonsterThatIsSentAwayLeaves()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        foreach (var template in Assets.LoadFolder<Template>("battle/monsters").Where(static template => template.Get<IMonsterController>() != null))
        {
            var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(template, new(0, 3));
            monster.Install(1, 100, 0);
            monster.Run();
            world.Frames(60);
            monster.Retreat();
            // Waits up to 15 s, but stops as soon as the monster is no longer installed, so quick
            // ones cost little time.
            for (int i = 0; i < 60 * 15 && monster.isInstalled; i++)
                world.Frames(1);
            Assert.False(monster.isInstalled, $"{template.Path} is still at {monster.Object.Position}");
        }
    }

    /// <summary>Gives what a new life starts with.</summary>
    private (float Hp, float MaxHp, float Speed, float Pace, Vector2 Scale, bool Hurts) Live(string path, string pool)
    {
        var enemy = Pools.Of(pool).Spawn<IEnemyController>(Assets.Load<Template>(path), new(0, 6));
        int ends = 0;
        // Counts rather than sets a flag, because an enemy that finishes twice is as wrong as one
        // that never does.
        enemy.Membership.OnFinished = _ => ends++;
        (enemy as IMonsterController)?.SetRoute(new() { introPath = Path([0, 6], [0, 2]), idlePath = Path([0, 2], [1, 3]) });
        enemy.Install(20, 80, 0);
        // Read after Install and before Run, so that movement and effects cannot disturb the
        // comparison between two lives.
        var values = (enemy.hp, enemy.maxHp, enemy.moveSpeedMultiplierThisLevel, enemy.pace, enemy.Object.LocalScale, enemy.mainCollider.Enabled);
        enemy.Run();
        world.Frames(240);
        // An enemy that finished within these 4 s was never hit, so the effects and shots below
        // are left out for it.
        if (ends > 0)
        {
            // Some only pass.
            world.Frames(1200);
            AssertGone(path, ends);
            return values;
        }
        // Slow, poison and freeze overlap here, and the 14 s after the freeze let them run out
        // before the killing begins.
        enemy.SetUpSlow(3, 50);
        enemy.SetUpPoison(Shot(1), 2, 1);
        world.Frames(120);
        enemy.SetUpFreeze(1, hasStunnedEffect: false);
        world.Frames(840);
        // One heavy hit a frame, for those that are protected at times or have several phases. It
        // stops at the die state too, as the finish may come only later.
        for (int i = 0; i < 4000 && ends == 0 && enemy.state != IEnemyController.State.die; i++)
        {
            enemy.SetUpHit(Shot(5000), enemy.Object.Position);
            world.Frames(1);
        }
        // Nothing hurts a captive.
        if (ends == 0 && enemy.state != IEnemyController.State.die)
            enemy.Retreat();
        // Gives 20 s for the death and whatever it spawned to go before the pools are checked.
        world.Frames(1200);
        AssertGone(path, ends);
        return values;
    }

    /// <summary>
    /// Expects exactly one end, an empty enemy list, empty pools and no logged error. The messages
    /// name what is left, since one test covers many templates.
    /// </summary>
    private void AssertGone(string path, int ends)
    {
        Assert.True(ends == 1, $"{path} ended {ends} times");
        Assert.True(GamePlayManager.instance.enemyContainer.listEnemies.Count == 0, $"after {path} there live {string.Join(", ", GamePlayManager.instance.enemyContainer.listEnemies.Select(left => $"{left} {left.state} {left.Object.Position}"))}");
        Assert.True(!Left().Any(), $"{path} leaves {string.Join(", ", Left())}");
        Assert.True(world.Log.Errors.Count == 0, $"{path}: {string.Join("; ", world.Log.Errors.Take(3))}");
    }

    /// <summary>
    /// Looks through the pools for enemies, their bullets, explosions and items. The query runs
    /// anew each time it is read, so the check and its message each see the pools as they are then.
    /// </summary>
    private static IEnumerable<string> Left() =>
        from pool in (string[])[Constant.poolNameMonster, Constant.poolNameBoss, Constant.poolNameBulletsOfEnemy, Constant.poolNameExplosion, Constant.poolNameItem]
        from sub in Pools.Of(pool).SubPools
        where sub.Spawned.Count > 0
        select $"{sub.Template.Path} in {pool}";

    /// <summary>
    /// Each point is a pair of x and y: [0, 6], [0, 2] becomes a path straight down from height 6
    /// to 2. A pair with fewer than two numbers throws.
    /// </summary>
    private static WaypointPath Path(params float[][] points)
    {
        var path = new SceneObject("Path").Add<WaypointPath>();
        path.Points = [.. points.Select(point => new Vector2(point[0], point[1]))];
        return path;
    }

    /// <summary>A special skill ends what shots cannot.</summary>
    private static IBulletInfo Shot(float damage) => new() { isInstalled = true, style = IBulletInfo.BulletStyle.skill, valueDetail = { damageBasic = damage } };
}
