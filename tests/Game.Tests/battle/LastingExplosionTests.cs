using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Blasts that stay, with two monsters inside and one far away.</summary>
public sealed class LastingExplosionTests : IDisposable
{
    private const float Damage = 10;

    private readonly World world = new(seed: 1);
    private readonly IMonsterController[] monsters = new IMonsterController[3];
    private readonly ExplosionManager explosions;

    public LastingExplosionTests()
    {
        BattleLayers.Install(world);
        explosions = new SceneObject("Effects").Add<ExplosionManager>();
        for (int i = 0; i < monsters.Length; i++)
        {
            monsters[i] = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/whorl"), new(i == 2 ? 2.4f : i * 0.3f, 1));
            monsters[i].Install(1, 1, i);
            monsters[i].Run();
            monsters[i].hp = monsters[i].maxHp = 100_000;
        }
        world.Frames(5);
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("whirl", 18, 22)] // ten times a second, both
    [InlineData("fire-hole", 1, 2)] // every half second, one of them
    public void AnAreaHitsWhoIsInside(string name, int least, int most)
    {
        Explode(name);
        world.Frames(62);
        float lost = Lost(0) + Lost(1);
        Assert.InRange(lost / Damage, least * 0.9f, most * 1.1f);
        Assert.Equal(0, Lost(2));
        world.Frames(300);
        AssertAllIsBack();
    }

    [Fact]
    public void WhoeverComesIntoAnEmptyHoleBurnsAtOnce()
    {
        monsters[0].Object.Position = monsters[1].Object.Position = new(-2.4f, 4);
        Explode("fire-hole");
        world.Frames(40);
        monsters[0].Object.Position = new(0, 1);
        world.Frames(5);
        Assert.True(Lost(0) > 0);
    }

    /// <summary>One with several parts is hit as often as others, until the last of them is outside.</summary>
    [Fact]
    public void AnAreaHitsAWholeEnemyAtATime()
    {
        var hand = new SceneObject("Hand", monsters[0].Object) { Tag = Constant.tagEnemy, Layer = world.Layers[BattleLayers.Enemy] };
        hand.Add(new CircleCollider { Radius = 0.2f });
        world.Frames(2);
        Explode("whirl");
        world.Frames(31);
        Assert.Equal(Lost(1), Lost(0), 1.5f * Damage);
        float before = Lost(0);
        hand.Active = false;
        world.Frames(30);
        Assert.True(Lost(0) > before + 3 * Damage);
    }

    /// <summary>What somebody has set off, but not what was sent across the field.</summary>
    [Fact]
    public void BurrsGoAlongWithTheirVictim()
    {
        var burrs = explosions.CreateExplosion(Assets.Load<Template>("battle/explosions/burrs"), monsters[0].Object.Position, Shot());
        burrs.SetUpFollow(monsters[0]);
        monsters[0].Object.Position = new(-2, -1);
        world.Frames(40);
        Assert.True(Vector2.Distance(monsters[0].bodyCentre, burrs.Object.Position) < 0.1f);
    }

    [Fact]
    public void ABlastCanSpendItselfOnOneEnemyAndStunHim()
    {
        var template = Assets.Load<Template>("battle/explosions/rocket");
        template.Get<ExplosionController>().hitsOne = true;
        var shot = Shot();
        (shot.valueDetail.hasStunnedEffect, shot.valueDetail.freezingChance, shot.valueDetail.timeFreezing) = (true, 100, 1);
        // The second one comes from the pool.
        for (int i = 1; i <= 2; i++)
        {
            explosions.CreateExplosion(template, new(0.15f, 1), shot);
            world.Frames(40);
            Assert.Equal(Damage * i, Lost(0) + Lost(1), 1f);
        }
        Assert.True(monsters[0].isFreeze || monsters[1].isFreeze);
        AssertAllIsBack();
    }

    [Fact]
    public void ACloudPoisonsAsLongAsOneStaysInItAndForAWhileAfter()
    {
        Assets.Load<Template>("battle/explosions/poison-cloud").Get<PoisonGasController>().timeDuration = 3;
        Explode("poison-cloud");
        world.Frames(10);
        Assert.Equal((true, false), (monsters[0].isPoisoned, monsters[2].isPoisoned));
        // Longer than the dose: the time stands still inside.
        world.Frames(100);
        Assert.True(monsters[0].isPoisoned);
        monsters[0].Object.Position = new(-2.4f, 1);
        world.Frames(30);
        Assert.True(monsters[0].isPoisoned);
        world.Frames(50);
        Assert.False(monsters[0].isPoisoned);
        world.Frames(300);
        AssertAllIsBack();
    }

    [Fact]
    public void ADarkHoleHoldsMonstersUntilItBursts()
    {
        monsters[1].Object.Position = new(1.2f, 1);
        Explode("dark-hole");
        world.Frames(100);
        Assert.True(monsters[0].isGravitated && monsters[1].isGravitated && !monsters[2].isGravitated);
        Assert.InRange(monsters[1].Object.Position.X, -0.5f, 0.5f);
        Assert.Equal(0, Lost(0));
        world.Frames(45);
        Assert.False(monsters[0].isGravitated || monsters[1].isGravitated);
        // Each of them once; luck takes or adds three tenths.
        Assert.All([0, 1], monster => Assert.InRange(Lost(monster) / Damage, 0.7f, 1.4f));
        world.Frames(60);
        AssertAllIsBack();
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(4, false)]
    public void PoisonBurstsOutOfWhoDiesWithAFlag(float diesAfter, bool bursts)
    {
        _ = new SceneObject("Battle").Add<StillBattle>();
        GamePlayManager.instance.explosionManager = explosions;
        var flag = Pools.Of(Constant.poolNameEffect).Spawn<PoisonFlagController>(Assets.Load<Template>("battle/effects/marks/poison-flag"), default);
        flag.Install(3, monsters[0], Shot());
        world.Frames((int)(diesAfter * 60));
        monsters[0].SetUpDie();
        world.Frames(10);
        Assert.Equal(bursts, Lost(1) > 0);
        Assert.False(flag.Object.ActiveInScene);
    }

    private void AssertAllIsBack()
    {
        Assert.Equal(0, Pools.Of(Constant.poolNameExplosion).CountSpawned);
        Assert.Empty(world.Log.Errors);
    }

    private float Lost(int monster) => monsters[monster].maxHp - monsters[monster].hp;

    private void Explode(string name) => explosions.CreateExplosion(Assets.Load<Template>("battle/explosions/" + name), new Vector2(0, 1), Shot());

    private static IBulletInfo Shot() => new() { isInstalled = true, valueDetail = { damageBasic = Damage, timePoison = 1, damagePoison = 3 } };
}
