/*
 * Fires guns and bullets in a seeded world and checks damage, timing, headings, bonuses and
 * targeting. Each test gets a fresh world and battle, hangs guns under the battle with AddGun or
 * spawns bullets with Fire, and then advances time by whole frames, 60 to the second. What is in
 * the air is read from the bullet pools through Flying, and what arrives is counted by Dummy,
 * which reports hits back to the bullet. Values of a gun have to be set before SetUpShot, as some
 * guns fire within that call. Disposing ends each test with a check that nothing was logged as an
 * error.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Guns and their bullets in front of dummies that only count.</summary>
public sealed class GunTests : IDisposable
{
    private readonly World world = new(seed: 1);
    /// <summary>
    /// Parent of the guns that AddGun makes, and holder of the mode infos and the callbacks that
    /// bonuses listen to.
    /// </summary>
    private readonly StillBattle battle;

    /// <summary>
    /// The field initialiser has already made the world by the time this body runs, so the object
    /// has a world to live in.
    /// </summary>
    public GunTests() => battle = new SceneObject("Battle").Add<StillBattle>();

    public void Dispose()
    {
        // This makes an error in the log fail a test whose own assertions all passed.
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Basic damage 100 with luck between 0.7 and 1.3; a critical adds a fifth for each full hundred of its chance.</summary>
    [Theory]
    [InlineData("fire", "fire", 0, 0, 0, 70, 130)]
    [InlineData("fire", "wood", 0, 0, 0, 91, 169)]
    [InlineData("wood", "water", 0, 0, 0, 91, 169)]
    [InlineData("water", "fire", 0, 0, 0, 91, 169)]
    [InlineData("fire", "water", 0, 0, 0, 49, 91)]
    [InlineData("unknown", "wood", 0, 0, 0, 70, 130)]
    [InlineData("fire", "fire", 200, 0, 0, 98, 182)]
    [InlineData("fire", "fire", 100, 50, 0, 91, 169)]
    [InlineData("fire", "wood", 0, 0, 50, 136, 254)]
    public void DamageFollowsElementsCriticalsAndBonuses(string shot, string victim, float chance, float criticalBonus, float whenStrong, float least, float most)
    {
        var target = AddDummy(new(0, 3), Enum.Parse<ICharacterController.Element>(victim));
        // The expected ranges multiply: fire on wood is 1.3 times 100, and with 50 percent for a
        // strong element 1.95, so luck gives 136.5 to 253.5. A critical chance of 100 with a bonus
        // of 50 adds 0.2 times 1.5, hence 91 to 169.
        var info = new IBulletInfo { parameterBonusFromHost = new() { percentDamageBonusWhenEnemyHasElementalAbuse = whenStrong } };
        info.valueDetail.element = Enum.Parse<ICharacterController.Element>(shot);
        info.valueDetail.criticalChance = chance;
        info.valueDetail.criticalDamageRatio = 1 + criticalBonus / 100;
        var hits = Enumerable.Range(0, 500).Select(_ => info.GetTotalDamage(target, Vector2.Zero)).ToList();
        // 500 draws come close to both ends of the range without having to touch them, hence the
        // slack of three.
        Assert.InRange(hits.Min(), least, least + 3);
        Assert.InRange(hits.Max(), most - 3, most + 1);
        // Reads the state left by the last draw. The rows use chances of 0, 100 and 200 only, as
        // anything between would leave this to luck.
        Assert.Equal(chance > 0, info.IsCritical);
    }

    /// <summary>An enemy that is hit again and again is no next one, and whoever has left a beam no longer counts.</summary>
    [Fact]
    public void AShotHitsEachNextEnemyHarder()
    {
        var row = new[] { AddDummy(new(0, 1)), AddDummy(new(0, 2)), AddDummy(new(0, 3)) };
        var info = new IBulletInfo { parameterBonusFromHost = new() { percentDamageBonusToNextTarget = 50, criticalChanceBonusToNextTarget = 100 } };
        // Strength calls callbackHitEnemy without a null check, so the callbacks must be set up
        // first.
        info.InitAllCallback();
        Assert.Equal([1f, 1, 1], Enumerable.Range(0, 3).Select(_ => Strength(row[0])));
        // Each enemy keeps its place in the order of first hits: the second takes 50 percent more,
        // the third 100, and the first, hit again, still the plain damage.
        Assert.Equal([1.5f, 2, 1], [Strength(row[1]), Strength(row[2]), Strength(row[0])]);
        // With the first gone the others move up a place: the second falls from 1.5 to 1 and the
        // third from 2 to 1.5.
        info.Leave(row[0]);
        Assert.Equal([1f, 1.5f], [Strength(row[1]), Strength(row[2])]);

        // Without the luck of each hit, and what its criticals add.
        float Strength(Dummy target)
        {
            // Averaging 2000 draws evens out the luck around 100. Rounding to the nearest half
            // then gives clean steps: a mean near 150 becomes 3, and so 1.5.
            float mean = Enumerable.Range(0, 2000).Average(_ => info.GetTotalDamage(target, default) - info.damageCritical);
            // Reported only after measuring, so the strength is the one this hit has, not the one
            // after it.
            info.callbackHitEnemy(target.Object);
            return MathF.Round(mean / 50) / 2;
        }
    }

    /// <summary>Half a second before each bullet; one that is put away meanwhile comes back without the ball.</summary>
    [Fact]
    public void AHeavyShotGathersAtTheMuzzleFirst()
    {
        var gun = AddGun<GunController>("battle/guns/ally-rocket");
        // Has to be set before SetUpShot, which starts the gathering.
        gun.GunValue.gunsLevelDetail[0].bulletChargePrefab = Assets.Load<Template>("battle/effects/boss/charge");
        gun.SetUpShot();
        // 20 frames are a third of a second, still within the gathering; the 15 that follow pass
        // the half second.
        world.Frames(20);
        // The ball is found as the gun's last child, so anything added to the gun after it would
        // break this lookup.
        var ball = gun.Object.Children[^1];
        Assert.True(ball.Active);
        Assert.Empty(Flying);
        world.Frames(15);
        Assert.False(ball.Active);
        Assert.Single(Flying);

        gun.SetUpStopShot();
        gun.SetUpShot();
        // Five frames into a new gathering, so that the gun is switched off while the ball is
        // still due to be shown.
        world.Frames(5);
        gun.Object.Active = false;
        gun.Object.Active = true;
        Assert.False(ball.Active);
    }

    [Fact]
    public void AGunFiresTurnsOfWavesAndItsBulletsComeBack()
    {
        // Two turns of three waves with two bullets make 12. The waves of a turn start at 0, 0.1
        // and 0.2 seconds, so two bullets fly at once and six after 16 frames.
        var target = AddDummy(new(0, 4));
        var gun = AddGun<GunController>("battle/guns/ally-normal");
        (gun.numerOfBulletPerWave, gun.numWavePerShot, gun.timeDelayForEachWave, gun.numberOfShot) = (2, 3, 0.1f, 2);
        int turns = 0, hits = 0, misses = 0;
        gun.callbackStartWaveShot += () => turns++;
        gun.callbackHitEnemy += (_, _) => hits++;
        gun.callbackShotMiss += () => misses++;
        gun.SetUpShot();
        Assert.Equal(2, Flying.Count);
        world.Frames(16);
        Assert.Equal(6, Flying.Count);
        world.Frames(120);
        // The start callback comes once a turn, not once a wave: two, not six. With its turns used
        // up the gun goes back to none by itself.
        Assert.Equal((2, 12, 12, 0, IGunController.State.none), (turns, target.Hits, hits, misses, gun.currentState));
        Assert.Empty(Flying);

        // With nobody in the way the same 12 bullets count as misses, which also shows that a
        // finished gun can be started again.
        target.Object.DestroyNow();
        gun.SetUpShot();
        world.Frames(150);
        Assert.Equal(12, misses);
        Assert.Empty(Flying);
    }

    [Theory]
    [InlineData(false, 8, 30)]
    [InlineData(true, 2, 3)]
    public void AGunCanShowItsSparksSeldom(bool isSeldom, int fewest, int most)
    {
        int sparks = 0;
        // Sparks are counted by their sound: a clip whose name starts with "hit" stands for one
        // spark.
        world.Get<AudioMixer>().Played += (clip, _) => sparks += clip.AssetName.StartsWith("hit") ? 1 : 0;
        var target = TestBattle.AddTarget<IMonsterController>(new(0, 4));
        // Enough health to outlast the whole test; a target that fell would end the sparks early.
        target.hp = target.maxHp = 1e9f;
        var gun = AddGun<GunParticleController>("battle/guns/ship/ashkite-1", new() { AtkSpeed = 4, bulletsInfo = [new()] });
        (gun.effectHit, gun.EnableEffectThresHold, gun._effectHitThresHold) = (Assets.Load<Template>("battle/effects/muzzle"), isSeldom, 1);
        // A ship's gun hits nothing until its level is raised for the first time.
        gun.IncreaseLevel();
        gun.SetUpShot();
        // 150 frames are 2.5 seconds. With the threshold at 1 that leaves two or three sparks, in
        // keeping with one a second.
        world.Frames(150);
        Assert.InRange(sparks, fewest, most);
    }

    [Fact]
    public void AShipsGunGrowsThroughItsLevelsAndBurnsForAWhilePastTheLast()
    {
        var target = AddDummy(new(0, 4));
        var gun = AddGun<GunParticleController>("battle/guns/ship/ashkite-1", new() { AtkSpeed = 4, bulletsInfo = [new()] });
        // Before the first rise the gun may be told to shoot, but no shot reaches the dummy.
        gun.SetUpShot();
        world.Frames(60);
        Assert.Equal(0, target.Hits);

        var barrels = new List<int>();
        // Six rises bring the gun to level 4 and past it into SUPER_LEVEL. Barrels are added at
        // every second rise.
        for (int level = 1; level <= 6; level++)
        {
            gun.IncreaseLevel();
            barrels.Add(gun.Barrels.Count);
        }
        Assert.Equal([1, 1, 2, 2, 3, 3], barrels);
        Assert.Equal((4, IGunController.ShotState.SUPER_LEVEL), (gun.currentLevel, gun.shotState));
        // Five seconds and two frames to spare: the extra state runs out while the level stays at
        // 4.
        world.Frames(60 * 5 + 2);
        Assert.Equal((4, IGunController.ShotState.NORMAL), (gun.currentLevel, gun.shotState));

        // All five barrels reach the dummy.
        float hitsPerSecond = 4 * gun.Barrels[0].shotSpeedRatio * 5;
        // Shots still in the air would be counted after the hits are noted below, so the gun rests
        // until its emitter is empty.
        gun.SetUpStopShot();
        world.Frames(60);
        Assert.Equal(0, gun.emitter.Count);
        int before = target.Hits;
        gun.SetUpShot();
        world.Frames(150);
        // Hits divided by the rate give seconds of fire. They come to less than the 2.5 that
        // passed, because the first shots need time to arrive.
        Assert.InRange((target.Hits - before) / hitsPerSecond, 2, 2.4f);
    }

    [Fact]
    public void PatternsSendTheirBulletsWhereTheySay()
    {
        // Five bullets 15 degrees apart are centred on the gun's heading, so the first leaves at
        // 30. In the growing fan the second wave has two bullets, 20 apart, at 10 and -10.
        Assert.Equal([30f, 15, 0, -15, -30], Headings<GunSpreadController>("foe-fan", 1, gun => (gun.numerOfBulletPerWave, gun.dDegree) = (5, 15)));
        Assert.Equal([0f, 10, -10], Headings<GunSpreadController>(
            "foe-fan", 1, gun => (gun.numerOfBulletPerWave, gun.numWavePerShot, gun.dDegree, gun.growsWithWaves) = (1, 2, 20, true)));
        // Three bullets over 60 degrees from a start of 10 stand 30 apart. The second turn repeats
        // them, or runs backwards when the sweep goes back and forth.
        Assert.Equal([10f, 40, 70, 10, 40, 70], Headings<GunSpiralController>("foe-spiral", 2, gun => Sweep(gun, isBackAndForth: false)));
        Assert.Equal([10f, 40, 70, 70, 40, 10], Headings<GunSpiralController>("foe-spiral", 2, gun => Sweep(gun, isBackAndForth: true)));
        // One bullet goes ahead and two go back at 133 degrees to either side; the remainder turns
        // -133 into 227.
        Assert.Equal([133f, 0, 227], Headings<GunPursueController>("foe-pursue", 1, gun => (gun.numerOfBulletPerWave, gun.firesBehind) = (3, true)).Select(heading => (heading + 360) % 360));
        // A single bullet has no neighbour to share the angle with and must leave at degreeStart.
        Assert.Equal([0f], Headings<GunSpiralController>("foe-spiral", 1, gun => (gun.numerOfBulletPerWave, gun.numGun, gun.degreeStart) = (1, 1, 0)));

        // A star that rocks, and stands in its own gaps the next time.
        Assert.Equal([0f, 30, 60, 60, 30, 0, 180, 210, 240, 240, 210, 180], Headings<GunSpiralController>("foe-spiral", 2, gun =>
        {
            // Has to come first, as it sets degreeStart to 10, which the next line replaces with
            // 0. The first turn then goes 0 to 60 and back in its two waves, and the second does
            // the same from 180.
            Sweep(gun, isBackAndForth: false);
            (gun.degreeStart, gun.numWavePerShot, gun.rocks) = (0, 2, true);
        }).Select(heading => (heading + 360) % 360));

        // Random rotation is switched off here, without which the headings could not be listed in
        // advance.
        static void Sweep(GunSpiralController gun, bool isBackAndForth)
        {
            (gun.numerOfBulletPerWave, gun.numGun, gun.degreeStart, gun.angleZ) = (3, 1, 10, 60);
            (gun.randomRotate, gun.styteRotate, gun.shotChangeStyleRotate) = (false, GunSpiralController.StyteRotate.counter_Clockwise, isBackAndForth);
        }
    }

    [Fact]
    public void VolleysOfBossesFillTheirGapsCloseAndLeaveAWayOut()
    {
        static void Ring(IGunOfBossController gun, int volleys) =>
            (gun.orientate, gun.numerOfBulletPerWave, gun.dDegree, gun.numWavePerShot, gun.fillsGaps) = (false, 4, 90, volleys, true);

        // The second volley is shifted by half of the 90 degrees between bullets: 225 becomes 270,
        // 315 becomes 0.
        Assert.Equal([225f, 315, 45, 135, 270, 0, 90, 180], Boss(gun => Ring(gun, 2)));
        Assert.Equal([40f, 320, 10, 350], Boss(gun =>
        {
            // The same object serves as both muzzles, which turn in opposite directions: 40 and
            // -40 in the first volley, 10 and -10 in the second.
            gun.muzzles = [gun.Object, gun.Object];
            (gun.orientate, gun.numerOfBulletPerWave, gun.numWavePerShot, gun.turn) = (false, 1, 2, new(40, 10));
        }));
        Assert.Equal(3, Boss(gun =>
        {
            Ring(gun, 1);
            // One of the ring's four bullets is left out, so three remain.
            gun.gap = 1;
        }).Length);

        float[] Boss(Action<IGunOfBossController> change) => [.. Headings("boss", 1, change).Select(heading => (heading + 360) % 360)];
    }

    [Fact]
    public void AShotIsKeptAtTheMuzzleUntilThereIsSomebodyToFollow()
    {
        var gun = AddGun<GunHoldingController>("battle/guns/ally-keeper");
        gun.SetUpShot();
        // A held shot is already spawned, so it shows up in Flying; after five seconds without a
        // target there is still just one.
        world.Frames(300);
        var kept = Assert.Single(Flying);
        gun.Object.Position = new(1, -2);
        world.Frames(1);
        Assert.Equal(new(1, -2), kept.Position);

        // The muzzle is empty for a moment when it has left.
        AddDummy(new(1, 3));
        world.Frames(15);
        var next = Assert.Single(Flying.Except([kept]));
        // By now the first shot is well on its way from y = -2, while the next one has just been
        // made and is still at scale 0; seven frames later it has its full held size.
        Assert.True(kept.Position.Y > -1 && kept.LocalScale.X > 0.5f && next.LocalScale.X == 0);
        world.Frames(7);
        Assert.Equal(gun.scaleOfHeld, next.LocalScale.X, 0.01f);
        gun.SetUpStopShot();
        // Stopping takes back the shot at the muzzle but not the one that has left.
        Assert.Equal([kept], Flying);
    }

    [Fact]
    public void AGunThatFollowsAlsoWaitsForItsHost()
    {
        AddDummy(new(0, 3));
        var gun = AddGun<GunPursueController>("battle/guns/ally-seeker");
        int asked = 0;
        (gun.waitsForHost, gun.callbackShot) = (true, () => asked++);
        gun.SetUpShot();
        world.Frames(30);
        // In half a second with a target in reach the host is asked once, not in every frame, and
        // nothing is fired until triggerShot is set.
        Assert.Equal((1, 0), (asked, Flying.Count));
        gun.triggerShot = true;
        world.Frames(2);
        Assert.NotEmpty(Flying);
    }

    /// <summary>
    /// The first gun's crosshair serves both: it shows until the last bomb is gone, and each bomb comes down on an enemy that moves. It is seen all
    /// the way.
    /// </summary>
    [Fact]
    public void AllBombsOfAShipComeDownOnOneCrosshair()
    {
        var ship = AddDummy(new(0, -8));
        var target = AddDummy(new(1, 3));
        var guns = new[] { "ally-fuses", "ally-kegs" }.Select(name => Assets.Load<Template>("battle/guns/" + name).Instantiate<GunBombsController>(ship.Object)).ToArray();
        foreach (var gun in guns)
        {
            gun.Install(ship, 1);
            (gun.numberOfShot, gun.Object.Position) = (1, new(0, -3));
            gun.SetUpShot();
        }
        // Both guns release all their bombs within SetUpShot, two turns of it making four in all.
        Assert.Equal(4, Flying.Count);
        Assert.All(Flying, bomb => Assert.Equal(1.5f, bomb.Get<BulletController>().explosionBonusCustomScale));

        var bursts = new List<int>();
        for (int frame = 0, left = 4; frame < 60 * 7; frame++)
        {
            // The target sways between -1 and 1, so a crosshair that stayed where it first
            // appeared could miss it.
            target.Object.Position = new(MathF.Sin(frame / 60f), 3);
            world.Frames(1);
            Assert.False(guns[1].crosshair.Object.Active);
            Assert.All(Flying, bomb => Assert.True(frame < 60 || bomb.LocalScale.X >= 1));
            // A drop in the number of bombs marks a burst; only such frames go on to the checks
            // below.
            if (Flying.Count == left)
                continue;
            Assert.True(guns[0].crosshair.Object.Active);
            left = Flying.Count;
            // Noted in whole seconds, so the list shows the bombs landing one after another, about
            // a second apart.
            bursts.Add((int)MathF.Round(frame / 60f));
            Assert.True(Vector2.Distance(guns[0].crosshair.Object.Position, target.Object.Position) < 1.5f);
        }
        Assert.Equal([2, 3, 4, 5], bursts);
        Assert.False(guns[0].crosshair.Object.Active);
    }

    /// <summary>Four hits in a second; then the pause, which alone gets shorter with a faster gun.</summary>
    [Theory]
    [InlineData(0.5f, 1.75f)]
    [InlineData(2, 0.25f)]
    public void ASprayPausesAfterEachSecond(float attackSpeed, float pause)
    {
        var gun = AddGun<SprayGunController>("battle/guns/ally-breath");
        gun.basicAttackSpeed = attackSpeed;
        int turns = 0;
        gun.callbackStartWaveShot += () => turns++;
        gun.SetUpShot();
        int frames = 0;
        // Counts from SetUpShot to the start of the second turn, that is one second of spray and
        // one pause. At an attack speed of 0.5 this makes 2.75 seconds, at 2 it makes 1.25.
        for (; turns < 2; frames++)
            world.Frames(1);
        Assert.Equal(1 + pause, frames / 60f, 0.1f);
    }

    /// <summary>Else the volley of a fast gun would take longer than its turn.</summary>
    [Theory]
    [InlineData(1, 18)]
    [InlineData(3, 6)]
    public void AFasterGunClosesTheGapsOfItsVolley(float pace, int frames)
    {
        // The speed is scaled from the template's own, at which the gap is 0.3 seconds or 18
        // frames; three times as fast leaves 6.
        var gun = AddGun<GunSpreadAndPursueController>("battle/guns/ally-anchors");
        (gun.dTime, gun.basicAttackSpeed) = (0.3f, gun.basicAttackSpeed * pace);
        gun.SetUpShot();
        var thrown = new List<int>();
        // Looks before it advances, so a bullet fired within SetUpShot is noted at frame 0.
        for (int frame = 0; thrown.Count < 4; frame++)
        {
            if (Flying.Count > thrown.Count)
                thrown.Add(frame);
            world.Frames(1);
        }
        Assert.All(thrown.Zip(thrown.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, frames - 1, frames + 1));
    }

    [Fact]
    public void AStormAroundTheShipStopsShotsForTwoSeconds()
    {
        var gun = AddGun<GunShieldController>("battle/guns/ally-storm");
        gun.SetUpShot();
        world.Frames(10);
        Assert.False(Passes());
        // The first check took 30 frames itself, so the second shot starts at frame 140, past the
        // two seconds of the storm.
        world.Frames(100);
        Assert.True(Passes());

        bool Passes()
        {
            var shot = Pools.Of(Constant.poolNameBulletsOfEnemy).Spawn<BulletController>(Assets.Load<Template>("battle/bullets/foe-orb"), new(0, 2));
            shot.Install(new IBulletInfo(), new(0, -3));
            (shot.isBulletOfEnemy, shot.speed) = (true, 6);
            shot.SetUpMove();
            world.Frames(30);
            return shot.Object.IsSpawned;
        }
    }

    /// <summary>A season or a place may favour the squad's guns; a weapon that was given its final damage stays as it is.</summary>
    [Fact]
    public void TheModeBoostsGunsOfTheSquadOnce()
    {
        battle.modeInfos[GameSetting.gamePlayMode] = new Favourable();
        // The mode's boost is not in the damage yet: it comes with the host's bonuses. Then (100 +
        // 20) times 1.5 makes 180; boosting before adding would give 170, and boosting twice 270.
        var gun = AddGun<GunController>("battle/guns/ally-normal");
        gun.basicDamage = 100;
        Assert.Equal(100, gun.currentDamageOfBullet);
        gun.SetParameterBonusFromHost(new() { damageBonus = 20 });
        Assert.Equal(180, gun.currentDamageOfBullet);
    }

    /// <summary>Draws outside of a table's weights would leave a chest without a drop.</summary>
    [Theory]
    [InlineData(1, 1, 0, 0, "gun1")]
    [InlineData(9, 1, 0, 0, "gun1")]
    [InlineData(1, 0, 1, 0, "gun0 gun2")]
    [InlineData(1, 0, 0, 1, "coin")]
    [InlineData(1, 1, 1, 1, "coin gun0 gun1 gun2")]
    public void ChestsDropGunsByWeight(int gunLevel, float current, float other, float coin, string drops)
    {
        // Outside endless mode the egg must not drop, although it has the greatest weight; none of
        // the rows lists it.
        GameSetting.gamePlayMode = GamePlayMode.StoryMode;
        var table = new DODroprateItemGun
        {
            listDropRatePerGunLevel =
            {
                new()
                {
                    weightCurrentGun = current, weightOtherGun = other, listItemGun = [Item("gun0"), Item("gun1"), Item("gun2")],
                    listWeightOtherItem = [new() { item = Item("coin"), weight = coin }],
                    listWeightItemOnlyDropInEndlessMode = [new() { item = Item("egg"), weight = 5 }],
                },
            },
        };
        // The held gun is number 1, counted from 0, so "other" means gun0 and gun2. 200 draws are
        // plenty for everything with a weight to turn up. Gun level 9 lies beyond the single entry
        // and must still get a drop.
        Assert.Equal(drops, string.Join(' ', Enumerable.Range(0, 200).Select(_ => table.GetItemDrop(1, gunLevel).Name).Distinct().Order()));

        static Template Item(string name) => Template.Build(name, _ => { });
    }

    [Fact]
    public void BulletsFollowAndFlyAlongWays()
    {
        var target = AddDummy(new(-2, 0));
        // Turning 90 degrees a second for half a second gives 45, though the target lies at 90;
        // after that the bullet keeps its heading.
        var follower = Fire("ally-seed", new(0, 0), bullet => (bullet.rotSpeed, bullet.timeFollowTarget, bullet.speed) = (90, 0.5f, 1));
        follower.SetUpFollow(target.Object);
        world.Frames(30);
        Assert.Equal(45, follower.Object.Rotation, 2f);
        world.Frames(30);
        Assert.Equal(45, follower.Object.Rotation, 2f);

        // One that finds its first target on the way stays with it.
        var late = Fire("ally-seed", new(0, 0), bullet => (bullet.rotSpeed, bullet.timeFollowTarget, bullet.speed) = (90, 0.1f, 1));
        late.SetUpFollow(null, 0);
        // Here the follow time of 0.1 seconds would allow only 9 degrees, but a target found on
        // the way is followed beyond it.
        late.SetupChangeTarget(target.Object);
        world.Frames(30);
        Assert.Equal(45, late.Object.Rotation, 2f);

        var scout = Fire("ally-seed", new(2, -3), bullet => bullet.speed = 1);
        scout.SetUpMoveWithPoints(Ease.Linear, [new(2, -3), new(2, -2), new(1, -2)]);
        // The way is two units long at speed 1: after 1.5 seconds the bullet is halfway along the
        // second leg, and just after two it is put away.
        world.Frames(90);
        Assert.Equal(new(1.5f, -2), scout.Object.Position, (a, b) => Vector2.Distance(a, b) < 0.05f);
        world.Frames(32);
        Assert.False(scout.Object.IsSpawned);

        var stag = (BulletNotMoveController)Fire("ally-stag", new(0, -4), static _ => { });
        stag.SetLifeTimeParticle(new(2, 3));
        Assert.InRange(Assert.Single(stag.particles).Life.Min, 2, 3);

        var turner = Fire("ally-seed", new(2, -3), bullet => bullet.speed = 1);
        turner.SetUpMoveWithPoints(Ease.Linear, [new(2, -3), new(2, -2), new(1, -2)]);
        world.Frames(30);
        // Reset halfway up the first leg, the bullet must not be held on its way near (2, -2.5) by
        // the old movement.
        turner.ResetAll();
        world.Frames(2);
        Assert.True(turner.Object.Position.Length() < 0.1f);
        world.RunUntil(() => !turner.Object.IsSpawned || turner.Object.Position == new Vector2(1, -2));

        var sniper = Fire("ally-seed", new(0, -4), bullet => bullet.speed = 1);
        sniper.SetUpMoveToFirstPointAndShot(new(1, -4), 0.5f, 3, 0, orientate: true, isPursue: false, target.Object, Ease.Linear, Ease.Linear);
        world.Frames(30);
        Assert.Equal(1, sniper.Object.Position.X, 0.001f);
        world.Frames(75);
        Assert.InRange(Vector2.Distance(sniper.Object.Position, new(1, -4)), 0.9f, 1.1f);
        // From (1, -4) to the target is (-3, 4). 90 is taken off because a bullet with rotation 0
        // points up, not right.
        Assert.Equal(Angles.Of(new(-3, 4)) - 90, sniper.Object.Rotation, 1f);
    }

    [Fact]
    public void SituationsMakeTheHostStrongerForAsLongAsTheyLast()
    {
        var host = new CharactorParameterBonus
        {
            criticalChanceBonusWhenShootMiss = 40, criticalBonusWhenMountStandStill = 7, percentAtkSpeedBonusWhenBeBleeding = 10,
            percentDamageBonusAfterThreeTimesShot = 50, criticalChanceBonusInTheMomentAfterUsingSpecialSkill = 20,
            comboStrikeValueDetail = { percentDamageBonus = 10, limitPercentDamageBonus = 25 },
            berserkValueDetail = { percentAtkSpeedBonus = 30, timeDuration = 4 },
        };
        var gun = AddGun<GunController>("battle/guns/ally-normal");
        gun.SetParameterBonusFromHost(host);
        gun.numberOfShot = 0;
        gun.SetUpShot();

        // Each miss adds 40, but the chance stops at 100 rather than 120. A hit, as in the next
        // line, clears it.
        Assert.Equal([40f, 80, 100], Repeat(3, () => gun.callbackShotMiss(), () => host._tmpTotalCriticalChanceBonusWhenShootMiss));
        // The first hit only opens the combo; each further one adds 10 up to the limit of 25.
        Assert.Equal([0f, 10, 20, 25], Repeat(4, () => gun.callbackHitEnemy(battle.Object, null), () => host.comboStrikeValueDetail.totalPercentDamageBonus));
        Assert.Equal(0, host._tmpTotalCriticalChanceBonusWhenShootMiss);
        // Every third start of a turn gets the 50. The 25 taken off is the combo from above, which
        // is still at its limit.
        Assert.Equal([0f, 0, 50, 0, 0, 50, 0], Repeat(7, () => gun.callbackStartWaveShot(), () => host.totalPercentDamageBonus - 25));

        world.Frames(45);
        Assert.Equal(7, host.totalCriticalChanceBonus);
        battle.callbackManager.callbackMountMoved(default);
        Assert.Equal(0, host.totalCriticalChanceBonus);

        battle.callbackManager.callbackMountIsBleeding();
        world.Frames(60 * 10);
        battle.callbackManager.callbackMountIsBleeding();
        Assert.Equal(20, host.totalPercentAttackSpeedBonus);
        // Each bleeding runs out on its own: the first is now 31 seconds old and gone, the second,
        // 21 seconds old, still counts.
        world.Frames(60 * 21);
        Assert.Equal(10, host.totalPercentAttackSpeedBonus);

        // 30 kills bring on the berserk bonus of 30 on top of the 10 from bleeding; it ends after
        // its four seconds.
        Repeat(30, () => battle.callbackManager.callbackEnemyDie(), () => 0);
        Assert.Equal(40, host.totalPercentAttackSpeedBonus);
        world.Frames(60 * 4 + 2);
        Assert.Equal(10, host.totalPercentAttackSpeedBonus);

        battle.callbackManager.callbackActiveSkillFinished();
        // The mount has stood still again since its last move, so its 7 joins the 20 from the
        // skill.
        Assert.Equal(27, host.totalCriticalChanceBonus);
        gun.canAddParameterBonus = false;
        Assert.Equal((0, 0, 0), (host.totalCriticalChanceBonus, host.totalPercentAttackSpeedBonus, host.totalPercentDamageBonus));

        // Must take the gun's listeners off the battle's callbacks, or a gun no longer in use
        // would go on reacting to kills.
        gun.ResetData();
        Assert.Null(battle.callbackManager.callbackEnemyDie);
    }

    /// <summary>
    /// Fires the given number of turns and returns the rounded headings in the order of Flying. The
    /// change runs after the defaults, so it may override them.
    /// </summary>
    private float[] Headings<T>(string gun, int turns, Action<T> change) where T : GunController
    {
        var made = AddGun<T>($"battle/guns/{gun}");
        // A rotation set in the template would otherwise be added to each heading.
        made.Object.Rotation = 0;
        (made.basicAttackSpeed, made.numberOfShot, made.speedOfBullet) = (5, turns, 0.1f);
        change(made);
        made.SetUpShot();
        // Bullets are slow enough, at 0.1, to be still in the air after two seconds, when all
        // turns are done.
        world.Frames(120);
        float[] headings = [.. Flying.Select(bullet => MathF.Round(bullet.Rotation))];
        // Clears the air, so that the next call in the same test does not count these bullets too.
        Pools.DespawnAll();
        return headings;
    }

    private static BulletController Fire(string bullet, Vector2 place, Action<BulletController> change)
    {
        var made = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<BulletController>(Assets.Load<Template>($"battle/bullets/{bullet}"), place);
        made.Install(new IBulletInfo(), place);
        // Runs after Install, so the values a test sets are the last word.
        change(made);
        return made;
    }

    /// <summary>
    /// Reads the value right after each happening. The list is filled on the spot, so the
    /// happenings are over when this returns.
    /// </summary>
    private static float[] Repeat(int times, Action happening, Func<float> value) =>
        [.. Enumerable.Range(0, times).Select(_ =>
        {
            happening();
            return value();
        })];

    /// <summary>
    /// A new list at each call, taken from the pools of both sides, so it can be compared with an
    /// earlier one.
    /// </summary>
    private static List<SceneObject> Flying =>
        [.. Pools.All.Where(pool => pool.Name.StartsWith("Bullets")).SelectMany(pool => pool.SubPools).SelectMany(pool => pool.Spawned)];

    private T AddGun<T>(string template, GunInfo info = null) where T : IGunController
    {
        var gun = Assets.Load<Template>(template).Instantiate<T>(battle.Object);
        // No host is given, so bonuses apply only where a test hands them over itself.
        gun.Install(null, 1, info);
        return gun;
    }

    [Fact]
    public void WhoeverWasAimedAtIsKnownWhenNobodyLooksAnyMore()
    {
        var eye = new SceneObject("Eye").Add<FindTargetController>();
        eye.targetType = FindTargetController.TargetType.enemy;
        var far = AddDummy(new(0, 4));
        eye.SetUpAutoLockTarget();
        world.Frames(2);
        Assert.Equal((true, far.Object), (eye.HasLockedTarget, eye.targetLocked));
        eye.StopAutoLockTarget();
        AddDummy(new(0, 1));
        // A nearer enemy has come and the old one is gone, yet with the search stopped
        // targetLocked keeps the last one while HasLockedTarget turns false.
        far.Object.Active = false;
        world.Frames(2);
        Assert.Equal((false, far.Object), (eye.HasLockedTarget, eye.targetLocked));
    }

    /// <summary>Shells are nobody's target, and neither are those who fall; who is only protected is one where there is nobody else.</summary>
    [Fact]
    public void AimedAtIsWhoCanBeHurt()
    {
        // The hive is the closest to the origin and stays there to the end, so the final null
        // shows that it is passed over even when nobody else is left.
        var hive = Pools.Of(Constant.poolNameBoss).Spawn<IBossUnderlingController>(Assets.Load<Template>("battle/bosses/hive"), new(0, 1));
        hive.Install(1, 1, 0);
        hive.Run();
        var (near, far) = (AddDummy(new(0, 2)), AddDummy(new(0, 4)));
        near.canBeDamaged = false;
        Assert.Same(far.Object, Found());
        far.state = IEnemyController.State.die;
        Assert.Same(near.Object, Found());
        near.state = IEnemyController.State.die;
        Assert.Null(Found());

        static SceneObject Found() => FindTargetController.FindEnemyInArea(default, float.PositiveInfinity);
    }

    private static Dummy AddDummy(Vector2 at, ICharacterController.Element element = default) => TestBattle.AddTarget<Dummy>(at, element);

    private sealed class Favourable : UnLimitedModeInfo
    {
        public override float GetDamageBoost(IGunController gun) => 0.5f;
    }

    /// <summary>
    /// Counts hits by bullets and by particles alike, without losing health in doing so.
    /// </summary>
    private sealed class Dummy : IEnemyController
    {
        public int Hits { get; private set; }

        protected override void OnContactEnter(Collider other)
        {
            if (other.Owner<IBulletController>() is { } bullet)
                TakeHit(bullet.bulletInfo);
        }

        /// <summary>
        /// Particles carry their shot's info themselves, so no bullet has to be looked up as in
        /// OnContactEnter.
        /// </summary>
        public override void OnParticleTriggerEnter2D(ParticleSystemCollider other) => TakeHit(other.bulletInfo);

        private void TakeHit(IBulletInfo shot)
        {
            Hits++;
            // The gun hears of the hit before the bullet is told to end itself. Either callback
            // may be missing on an info that was not set up by a gun.
            shot.callbackHitEnemy?.Invoke(Object);
            shot.callbackSelfDestruction?.Invoke();
        }
    }
}
