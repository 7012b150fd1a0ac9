/*
 * Checks how foes live and die: their routes, hits, slowness, poison, burning, ice, pushes and
 * retreats, and how the battle counts their end. Most tests take a pooled monster from Fight,
 * which gives it a route, installs it, runs it and lets half a second pass; others spawn it and do
 * these steps themselves, with the route set before Install and Run. The world then goes on frame
 * by frame, 60 to the second, while the test reads the monster's public state. Shots come from a
 * helper as well and are of the skill style.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class EnemyTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public void Dispose() => world.Dispose();

    [Fact]
    public void AMonsterFliesItsWayTakesHitsAndDiesOnce()
    {
        var monster = Spawn("battle/monsters/whorl", new(0, 7));
        int finished = 0;
        monster.Membership.OnFinished = _ => finished++;
        // The monster first comes down the intro path, and only then goes to and fro on the idle
        // path.
        monster.SetRoute(new() { introPath = Path([0, 7], [0, 2]), idlePath = Path([0, 2], [1, 2]) });
        monster.Install(1, 100, 0);
        monster.Run();

        var shot = Shot(100);
        monster.SetUpHit(shot, monster.Object.Position);
        // A hit during the way in must do no harm.
        Assert.Equal(monster.maxHp, monster.hp);

        world.Frames(300);
        Assert.Equal(IEnemyController.State.attack, monster.state);
        Assert.Equal(2, monster.Object.Position.Y, 0.01f);
        monster.SetUpHit(shot, monster.Object.Position);
        // Damage is spread at random around its basic value, so a shot of 100 may take from 70 to
        // 130.
        Assert.InRange(monster.maxHp - monster.hp, 70, 130);

        // Ten more shots are more than it can bear, so the last ones strike a body that is already
        // dying. It must still finish just once.
        for (int i = 0; i < 10; i++)
            monster.SetUpHit(shot, monster.Object.Position);
        Assert.Equal(IEnemyController.State.die, monster.state);
        world.Frames(6);
        Assert.Equal((1, 0), (finished, Pools.Of(Constant.poolNameMonster).CountSpawned));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>He cheers for a moment first, and may be out of view by then.</summary>
    [Fact]
    public void ACaptiveWhoIsFreedAtTheEdgeOfTheViewStillGivesThanks()
    {
        var battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
        var captive = Pools.Of(Constant.poolNameMonster).Spawn<Hostage01Controller>(Assets.Load<Template>("battle/monsters/hostage-cage"), new(0, 2));
        captive.hasDropItem = false;
        captive.Install(1, 1, 0);
        captive.Run();
        // Taken before the rescue, since only the one diamond that it adds matters.
        int diamonds = DataManager.Instance.playerData.diamond;
        // The ship stays with the captive until he is free, for ten seconds at most. The check
        // after the loop tells a rescue from running out of time.
        for (int i = 0; i < 600 && !captive.goComplete.Active; i++)
        {
            battle.Mount.Object.Position = captive.Object.Position;
            world.Frame();
        }
        Assert.True(captive.goComplete.Active);
        // He leaves at once, before his cheering is over, and the diamond must come all the same.
        captive.Escape();
        world.Frames(60);
        Assert.Equal(diamonds + 1, DataManager.Instance.playerData.diamond);
    }

    /// <summary>
    /// The hp start at 260 and grow by 1.5 percent of that per hpLevel: 260 * 1.075 = 279.5 and 260
    /// * 2.5 = 650. The speeds fit 0.4 + 0.006 * attackLevel, as in 0.4 + 0.6 = 1 for 100.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 260, 20, 0.406f)]
    [InlineData(5, 100, 279.5f, 22, 1)]
    [InlineData(100, 200, 650, 70, 1.6f)]
    public void LevelsMakeThemToughAndFast(int hpLevel, int attackLevel, float hp, int score, float speed)
    {
        var monster = Spawn("battle/monsters/whorl", default);
        monster.Install(hpLevel, attackLevel, 0);
        Assert.Equal(hp, monster.hp, 0.01f);
        Assert.Equal((score, speed), (monster.score, MathF.Round(monster.moveSpeedMultiplierThisLevel, 3)));
    }

    /// <summary>Each dose lasts a second longer than the one before it.</summary>
    [Theory]
    [InlineData("slow", new[] { 50f, 50 }, 75, 50)]
    [InlineData("slow", new[] { 90f, 90 }, 90, 90)]
    [InlineData("poison", new[] { 1f, 2 }, 3, 2)]
    [InlineData("burn", new[] { 15f, 15 }, 20, 15)]
    public void EffectsAddUpAndLeaveOneByOne(string effect, float[] doses, float together, float last)
    {
        var monster = Fight("battle/monsters/pillgrub");
        // The doses last i + 1 seconds. A second slow takes its part of the speed that is left, so
        // 50 and 50 make 75, but never more than 90. Poison simply adds up, and burning stops at
        // 20.
        for (int i = 0; i < doses.Length; i++)
        {
            if (effect == "slow")
                monster.SetUpSlow(i + 1, doses[i]);
            else if (effect == "poison")
                monster.SetUpPoison(Shot(1), i + 1, doses[i]);
            else
                monster.SetUpBurned(i + 1, doses[i]);
        }
        // Each case uses one effect only, so the other two terms are zero and the sum is that
        // effect alone.
        float Total() => monster.totalPercentSlowSpeed + monster.totalDamagedByPoison + monster.totalPercentDamageBonusByBurned;
        Assert.Equal(together, Total(), 0.01f);
        // After one and a half seconds the first dose is over and the second is not; 60 frames
        // later that one has ended too, and the pace is back at 1.
        world.Frames(90);
        Assert.Equal(last, Total(), 0.01f);
        world.Frames(60);
        Assert.Equal((0f, 1f), (Total(), monster.pace));
    }

    /// <summary>Who was slow has peace for a while, except from a mist.</summary>
    [Theory]
    [InlineData(false, 20)]
    [InlineData(true, 48.8f)]
    public void OnlyAMistSlowsAgainAtOnce(bool isMist, float slow)
    {
        var monster = Fight("battle/monsters/pillgrub");
        var shot = Shot(1);
        shot.valueDetail.Slow(1, 20);
        shot.valueDetail.slowsAgain = isMist;
        // Three slows of 20 percent from a mist leave 0.8 * 0.8 * 0.8 = 0.512 of the speed, so
        // 48.8 percent are lost. From an ordinary shot only the first one counts.
        for (int i = 0; i < 3; i++)
            monster.SetUpHit(shot, monster.Object.Position);
        Assert.Equal(slow, monster.totalPercentSlowSpeed, 0.01f);
    }

    /// <summary>The pause between two slows is none for ice, which special skills bring.</summary>
    [Fact]
    public void WhoWasJustSlowedFreezesAllTheSame()
    {
        var monster = Fight("battle/monsters/pillgrub");
        var shot = Shot(1);
        shot.valueDetail.Slow(1, 20);
        monster.SetUpHit(shot, monster.Object.Position);
        // Both chances are 100, so no luck is involved: if the freeze fails to come, the earlier
        // slow is what kept it away.
        var ice = Shot(1);
        (ice.valueDetail.slowChance, ice.valueDetail.freezingChance, ice.valueDetail.timeFreezing) = (100, 100, 2);
        monster.SetUpHit(ice, monster.Object.Position);
        Assert.Equal(2, monster.timeFreeze);
    }

    [Fact]
    public void ACloudPoisonsOnceHoweverOftenItsEdgeIsCrossed()
    {
        var monster = Fight("battle/monsters/pillgrub");
        var cloud = new SceneObject("Cloud").Add<GravityInfo>();
        // The monster goes in and out five times. The same cloud must not add a second dose, so
        // the total stays at 0.1, and it holds on for the 20 frames outside as well.
        for (int i = 0; i < 5; i++)
        {
            monster.SetUpPoison(cloud, Shot(1), 1, 0.1f);
            world.Frames(20);
            monster.SetUpOutOfPoisonGas(cloud);
            world.Frames(20);
            Assert.Equal(0.1f, monster.totalDamagedByPoison, 0.001f);
        }
        // Only some time after the last contact does the poison end.
        world.Frames(60);
        Assert.False(monster.isPoisoned);
    }

    [Theory]
    [InlineData("slow", true)]
    [InlineData("freeze", false)]
    public void WhoBurnsAndIsPoisonedShowsTheRightOneWhenTheColdEnds(string cold, bool isRed)
    {
        var monster = Fight("battle/monsters/pillgrub");
        // Both last nine seconds and so outlive the cold, which ends after half a second. The tint
        // is read ten frames later.
        monster.SetUpBurned(9, 5);
        monster.SetUpPoison(Shot(1), 9, 0.1f);
        if (cold == "slow")
            monster.SetUpSlow(0.5f, 50);
        else
            monster.SetUpFreeze(0.5f, hasStunnedEffect: false);
        world.Frames(40);
        var tint = monster.myBodyPartRenderers[0].Tint;
        Assert.Equal(isRed, tint.R > tint.G);
    }

    /// <summary>Between the last leg and the first one it waits as after the first.</summary>
    [Fact]
    public void LegsThatGoRoundWaitTheirOwnTimes()
    {
        var monster = Spawn("battle/monsters/whorl", new(0, 2));
        // The first leg is followed by half a second of waiting, the second by three. On the way
        // from the last leg back to the first the shorter time must hold.
        monster.SetRoute(new()
        {
            loopMovePaths = true,
            movePaths = [new() { path = Path([0, 2], [1, 2]), speed = 10, delay = 0.5f }, new() { path = Path([1, 2], [0, 2]), speed = 10, delay = 3 }],
        });
        monster.Install(0, 100, 0);
        monster.Run();
        var turns = new List<int>();
        // Notes the frames at which the monster crosses the middle, until there are three or 200
        // frames are over. A turn is a change between left and right of 0.5.
        for (int frame = 0, side = 0; frame < 200 && turns.Count < 3; frame++)
        {
            world.Frame();
            if ((monster.Object.Position.X > 0.5f ? 1 : 0) == side)
                continue;
            side = 1 - side;
            turns.Add(frame);
        }
        Assert.Equal(3, turns.Count);
        // Both gaps hold one leg and one wait, so they must be alike within three frames. A wait
        // of three seconds would lengthen the second by about 150.
        Assert.InRange(turns[2] - turns[1], turns[1] - turns[0] - 3, turns[1] - turns[0] + 3);
    }

    /// <summary>Shots that push reach above the view, too.</summary>
    [Fact]
    public void NobodyPushesWhoLeavesBackIntoTheView()
    {
        var monster = Fight("battle/monsters/whorl");
        monster.Retreat();
        int frames = 0;
        // Ends after 20 seconds at the latest, so that a monster which never gets away fails the
        // check below instead of hanging the test.
        for (; monster.Object.ActiveInScene && frames < 60 * 20; frames++)
        {
            world.Frame();
            // Asked again, because the frame just stepped may have taken the monster out of the
            // scene.
            if (frames % 20 == 0 && monster.Object.ActiveInScene)
                monster.SetUpKnockBack(0.1f, new(0, 0.5f));
        }
        Assert.InRange(frames, 30, 60 * 15);
    }

    [Fact]
    public void WhoIsPushedTwiceComesBackToWhereItLeftItsWay()
    {
        var monster = Fight("battle/monsters/whorl");
        var left = monster.Object.Position;
        monster.SetUpKnockBack(0.2f, new(1, 0));
        // A tenth of a second is half of the first push, so the second one begins while the first
        // is still going on.
        world.Frames(6);
        monster.SetUpKnockBack(0.2f, new(0, -1));
        // Two frames more than the second push lasts. The monster is now more than one unit from
        // where it left its way.
        world.Frames(14);
        Assert.True(Vector2.Distance(left, monster.Object.Position) > 1);
        // It must come back to the exact place, not to where the second push found it. Only the
        // nearest distance is kept, because it moves on along its path afterwards.
        float nearest = float.MaxValue;
        for (int i = 0; i < 120; i++)
        {
            world.Frame();
            nearest = MathF.Min(nearest, Vector2.Distance(left, monster.Object.Position));
        }
        Assert.Equal(0, nearest, 0.001f);
        Assert.True(monster.splineMove.IsMoving && !monster.splineMove.IsPaused);
    }

    /// <summary>Whole again, and in the middle of the fight.</summary>
    [Fact]
    public void AFoeCanBeginAnewWhereItIs()
    {
        var monster = Fight("battle/monsters/whorl");
        (float whole, int level) = (monster.maxHp, monster.hpLevel);
        (monster.hp, monster.state) = (1, IEnemyController.State.retreat);
        monster.ReInstall();
        Assert.Equal((whole, level, IEnemyController.State.attack), (monster.hp, monster.hpLevel, monster.state));
    }

    [Fact]
    public void WhoSwellsBeforeItBurstsIsKilledOnce()
    {
        var battle = new SceneObject("Battle").Add<StillBattle>();
        var monster = Fight("battle/monsters/corkpuff");
        // Hit on each of 100 frames, also while it swells, and yet counted once. The world steps
        // in the loop's own head. Shot has the skill style, so both counters must go up.
        for (int i = 0; i < 100; i++, world.Frame())
            monster.SetUpHit(Shot(400), monster.Object.Position);
        Assert.Equal((1, 1), (battle.collectionInfo.numMonstersKilledUsingSpecialSkill, battle.collectionInfo.numMonstersKilled));
    }

    /// <summary>One follows the ship, the other flies straight and is full of seeds.</summary>
    [Theory]
    [InlineData("battle/guns/foe-pursue", 0)]
    [InlineData("battle/guns/foe-pod", 6)]
    public void ABombStandsStillInIceAndBurstsWithItsShot(string template, int seeds)
    {
        var battle = new SceneObject("Battle").Add<StillBattle>();
        var gun = Assets.Load<Template>(template).Instantiate<GunController>(battle.Object, new(0, 3));
        gun.Install(null, 1);
        gun.SetUpShot();
        world.Frames(5);
        // The bomb lives in the pool of monsters, although a gun fired it, and Single makes sure
        // that it is the only one there.
        var bomb = Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(pool => pool.Spawned).Single().Get<MonsterBulletController>();
        bomb.SetUpFreeze(1, hasStunnedEffect: false);
        var place = bomb.Object.Position;
        // Still within the second of ice, so the place must be exactly the same; 50 frames later
        // that second is over and the bomb must have moved down.
        world.Frames(50);
        Assert.Equal(place, bomb.Object.Position);
        world.Frames(50);
        Assert.True(bomb.Object.Position.Y < place.Y);

        bomb.SetUpHit(Shot(1000), bomb.Object.Position);
        world.Frames(60);
        // It counts as a bullet destroyed, not as a monster killed.
        Assert.Equal((1, 0), (battle.collectionInfo.numBulletsDestroyed, battle.collectionInfo.numMonstersKilled));
        Assert.Equal((0, seeds), (Pools.Of(Constant.poolNameMonster).CountSpawned, Pools.Of(Constant.poolNameBulletsOfEnemy).CountSpawned));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void AWaveOfCoinsEndsWhenTheLastIsGone()
    {
        var battle = new SceneObject("Battle").Add<StillBattle>();
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Assets.Load<Template>("battle/waves/coins"), default);
        int ends = 0;
        wave.OnSelfDestroy = () => ends++;
        wave.Install(1, 1, 0);
        // Half a second between Install and Run, and the coins are counted a second after Run.
        world.Frames(30);
        wave.Run();
        world.Frames(60);
        // This list belongs to the pool and changes with it, so the same variable shows later that
        // no coin is left.
        var coins = Pools.Of(Constant.poolNameMonster).SubPools.Single().Spawned;
        Assert.Equal(8, coins.Count);
        coins[0].Get<ItemController>().SelfDestruction();
        // With seven coins left the wave must not end yet, and coins are not to be listed as
        // enemies.
        Assert.Equal((0, 0), (ends, battle.enemyContainer.listEnemies.Count));
        world.Frames(600);
        Assert.Equal((1, 0, 0), (ends, coins.Count, battle.collectionInfo.totalNumberOfEnemies));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>
    /// The upper end is left out unless both ends are equal: 1 to 3 gives 1 or 2, and 1 to 1 gives
    /// 1. Ends in the wrong order give none. With the multiplier, 3 * 1.5 = 4.5 becomes 4 or 5 by
    /// chance.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, 1, 1)]
    [InlineData(1, 3, 1, 1, 2)]
    [InlineData(2, 1, 1, 0, 0)]
    [InlineData(3, 3, 1.5f, 4, 5)]
    public void DropsAreCountedWithoutTheUpperEnd(float min, float max, float multiplier, int least, int most)
    {
        var drops = new EnemyDrops { numItemCanDrop = new(min, max) };
        // So many draws that both the least and the most can be expected to turn up.
        var counts = Enumerable.Range(0, 200).Select(_ => drops.DrawCount(world.Random, multiplier)).ToList();
        Assert.Equal((least, most), (counts.Min(), counts.Max()));
    }

    /// <summary>However often he was poisoned before.</summary>
    [Fact]
    public void WhoDiesOfPoisonIsKilledOnce()
    {
        var monster = Fight("battle/monsters/pillgrub");
        var gun = new SceneObject("Gun").Add<GunNormalController>();
        world.Frames(1);
        int kills = 0;
        gun.callbackKillEnemy += _ => kills++;
        var shot = Shot(1);
        shot.whichGun = gun;
        // The two weak doses last 0.3 seconds and are over before the next comes after 30 frames.
        // Only the last one kills, and the earlier ones must not report the kill again.
        foreach (float damage in new[] { 0.1f, 0.1f, 9999 })
        {
            monster.SetUpPoison(shot, 0.3f, damage);
            world.Frames(30);
        }
        Assert.Equal(1, kills);
    }

    /// <summary>In sight and on its way to and fro.</summary>
    private MonsterWithCustomPathController Fight(string template)
    {
        var monster = Spawn(template, new(0, 2));
        // There is no intro path, so the monster is on its idle way and open to hits when the
        // caller gets it.
        monster.SetRoute(new() { idlePath = Path([-1, 2], [1, 2]) });
        monster.Install(0, 100, 0);
        monster.Run();
        world.Frames(30);
        return monster;
    }

    /// <summary>
    /// Only takes the monster from the pool and places it. The caller still sets the route,
    /// installs it and runs it.
    /// </summary>
    private static MonsterWithCustomPathController Spawn(string template, Vector2 position) =>
        Pools.Of(Constant.poolNameMonster).Spawn<MonsterWithCustomPathController>(Assets.Load<Template>(template), position);

    /// <summary>
    /// Each point needs two numbers, x and y; a shorter one throws.
    /// </summary>
    private static WaypointPath Path(params float[][] points)
    {
        var path = new SceneObject("Path").Add<WaypointPath>();
        path.Points = [.. points.Select(point => new Vector2(point[0], point[1]))];
        return path;
    }

    /// <summary>
    /// The braces after valueDetail fill the object that the shot already has and do not make a new
    /// one, so it must exist from the start.
    /// </summary>
    private static IBulletInfo Shot(float damage) => new() { isInstalled = true, style = IBulletInfo.BulletStyle.skill, valueDetail = { damageBasic = damage } };
}
