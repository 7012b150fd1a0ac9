using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>A shot of the enemies that the squad wipes away counts once, whoever touches it.</summary>
public sealed class SpentShotTests : IDisposable
{
    private readonly World world = new(1);

    private GamePlayManager battle;

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>The pots of an alchemist need them; everybody else has a clean sky at once.</summary>
    [Theory]
    [InlineData("CauldronBurst", 12, 12)]
    [InlineData("FrostBurst", 0, 0)]
    public void TheSpecialSkillSpendsWhatIsInTheAir(string skill, int inAirAfterPress, int coins)
    {
        Begin(RangePlan.ForSpecial(skill).Ship);
        var gun = Arm("foe-normal");
        for (int i = 0; i < 12; i++)
        {
            var shot = Pools.Of(Constant.poolNameBulletsOfEnemy).Spawn<BulletController>(gun.bulletPrefab, new(0, i * 0.25f - 1));
            shot.Install(gun, default);
        }
        battle.Mount.SetUpSkill();
        Assert.Equal(inAirAfterPress, Shots);
        world.Frames(150);
        var tally = battle.collectionInfo;
        int collected = tally.gold01Count + tally.gold10Count + tally.gold20Count + tally.gold30Count + tally.gold50Count;
        Assert.Equal((0, 12, coins), (Shots, tally.numBulletsDestroyed, Pools.Of(Constant.poolNameItem).CountSpawned + collected));
    }

    /// <summary>Pots turn it into a coin; the walls from which it comes back then do not bring it back.</summary>
    [Fact]
    public void WhatIsWipedAwayStaysOutOfSightAtTheWalls()
    {
        Begin(RangePlan.ForSpecial("CauldronBurst").Ship);
        var gun = Arm("foe-bouncer");
        battle.Mount.SetUpSkill();
        var gone = new HashSet<BulletController>();
        for (int i = 0; i < 120; i++)
        {
            if (i % 6 == 0)
            {
                var shot = Pools.Of(Constant.poolNameBulletsOfEnemy).Spawn<BulletController>(gun.bulletPrefab, new(i % 5 - 2, 3), i % 12 == 0 ? 130 : -130);
                shot.Install(gun, default);
                shot.SetUpMove();
            }
            world.Frames(1);
            foreach (var shot in Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.SelectMany(static pool => pool.Spawned).Select(static shot => shot.Get<BulletController>()))
            {
                if (shot.Object.LocalScale.X == 0)
                    gone.Add(shot);
                else
                    Assert.False(shot.IsSpent && gone.Contains(shot));
            }
            gone.RemoveWhere(static shot => !shot.Object.IsSpawned);
        }
        Assert.True(battle.collectionInfo.numBulletsDestroyed > 5);
    }

    /// <summary>Also when the shot that was touched is gone before the others follow.</summary>
    [Fact]
    public void AWrittenPatternGoesAsAWhole()
    {
        Begin(BattleSetup.DefaultShip);
        var gun = Arm("foe-pattern-clock");
        gun.SetUpShot();
        world.RunUntil(() => gun.BulletsInAir > 5);
        gun.SetUpStopShot();
        var shot = Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.SelectMany(static pool => pool.Spawned).First().Get<BulletController>()!;
        shot.Object.Position = new(0, -4);
        var skill = new SceneObject("Skill") { Tag = Constant.tagSkill, Layer = world.Layers[BattleLayers.Skill], Position = shot.Object.Position };
        skill.Add<CircleCollider>().Radius = 0.3f;
        world.RunUntil(() => shot.IsSpent);
        skill.Active = false;
        shot.SelfDestruction();
        Assert.True(gun.BulletsInAir > 3);
        world.Frames(45);
        Assert.Equal(0, gun.BulletsInAir);
    }

    /// <summary>It bursts into six seeds in any case.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void APodCountsOnlyWhenItIsShotDown(bool isShotDown, int counted)
    {
        Begin(BattleSetup.DefaultShip);
        Arm("foe-pod").SetUpShot();
        world.Frames(5);
        var pod = Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(static pool => pool.Spawned).Single().Get<MonsterBulletController>();
        if (isShotDown)
            pod.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = 1e6f } }, pod.Object.Position);
        world.RunUntil(() => !pod.Object.ActiveInScene);
        Assert.Equal((6, counted, counted > 0), (Shots, battle.collectionInfo.numBulletsDestroyed, battle.collectionInfo.score > 0));
    }

    /// <summary>Where operators want plain explosions, that of a pod at the ship is plain, too.</summary>
    [Theory]
    [InlineData("0", "explosion-plain")]
    [InlineData("1", "explosion-small")]
    public void APodBurstsAtTheShipAsItDoesElsewhere(string isRich, string explosion)
    {
        FirebaseInit.FakeDefaultKey(FirebaseRemoteConfigKey.kMonsterExplosion, isRich);
        Begin(BattleSetup.DefaultShip);
        Arm("foe-pod").SetUpShot();
        world.Frames(5);
        battle.Mount.Object.Position = Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(static pool => pool.Spawned).Single().Position;
        bool HasBurst(string name) => Pools.Of(Constant.poolNameEffect).SubPools.Any(pool => pool.Template.Name == name && pool.Spawned.Count > 0);
        world.RunUntil(() => HasBurst("explosion-plain") || HasBurst("explosion-small"));
        Assert.True(HasBurst(explosion));
    }

    private static int Shots => Pools.Of(Constant.poolNameBulletsOfEnemy).CountSpawned;

    private void Begin(IMountInfo.MountType ship)
    {
        battle = TestBattle.Begin(world, prepare: _ => BattleSetup.Story(0, ship));
        battle.currentState = GamePlayManager.State.play;
        battle.Mount.currentState = IMountController.State.fly;
    }

    private GunController Arm(string gun)
    {
        var armed = Assets.Load<Template>("battle/guns/" + gun).Instantiate<GunController>(battle.Object, new(0, 4));
        armed.Install(null, 1);
        return armed;
    }
}
