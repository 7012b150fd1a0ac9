/*
 * Runs drone and ship guns in a simulated world and checks whom their shots hit, how many fly and
 * when they are fired. A test places guns with AddGun and, where it needs them, enemies with
 * AddTarget, changes fields, calls SetUpShot and then steps the world frame by frame. Results come
 * from three places: the Hits of a Target, the shots that Flying finds in the pools, and the
 * counts kept by Flashes and Blasts in place of real effects. Pools are shared by the guns of one
 * test, and several tests rely on that to see whether a reused shot still carries state from its
 * former life.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What drones fire, among enemies that count their hits and stay.</summary>
public sealed class DroneGunTests : IDisposable
{
    /// <summary>
    /// Created by a field initializer, so it exists before the constructor body makes the first
    /// scene object.
    /// </summary>
    private readonly World world = new(seed: 1);
    private readonly StillBattle battle;
    private readonly Flashes flashes;
    private readonly Blasts blasts;

    /// <summary>
    /// The chained assignments hand the battle its managers under their base types, while the test
    /// keeps the derived ones to read what they have recorded.
    /// </summary>
    public DroneGunTests()
    {
        battle = new SceneObject("Battle").Add<StillBattle>();
        battle.enemyContainer = battle.Object.Add<EnemyContainerController>();
        battle.effectManager = flashes = battle.Object.Add<Flashes>();
        battle.explosionManager = blasts = battle.Object.Add<Blasts>();
    }

    /// <summary>
    /// xUnit calls this after every test case, so an error in the world's log fails a case whose
    /// own assertions have all held.
    /// </summary>
    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>To the nearest one; two alone throw it to each other once.</summary>
    [Theory]
    [InlineData(1, 4, "1")]
    [InlineData(2, 4, "2 1")]
    [InlineData(3, 2, "1 1 1")]
    public void APearlHopsFromEnemyToEnemy(int count, int hops, string hits)
    {
        // The gun stands at (0, -3), so the first enemy is the nearest. From there the second is
        // 2.4 away and the third about 2.7, while second and third are only 1.2 apart. With three
        // enemies and two hops the path is first, second, third: one strike and two hops make
        // three hits.
        var row = new Vector2[] { new(0, 0), new(2.4f, 0), new(2.4f, 1.2f) }.Take(count).Select(AddTarget).ToList();
        var gun = AddGun<GunPingPongController>("ally-pearl");
        (gun.numberOfShot, gun.maxCountPingPong) = (1, hops);
        gun.SetUpShot();
        world.Frames(240);
        // Two enemies get "2 1" although four hops are allowed: the pearl strikes the first, goes
        // to the second, returns once and then ends. A single enemy is hit once, as there is
        // nobody to hop to.
        Assert.Equal(hits, string.Join(' ', row.Select(target => target.Hits)));
        Assert.Empty(Flying);
    }

    [Fact]
    public void PearlsStayInTheirRingUntilItIsLetGo()
    {
        var touched = AddTarget(new(0, -2));
        AddTarget(new(1.5f, -1));
        var gun = AddGun<GunRingController>("ship/pearls");
        gun.SetGunLevel(0);
        gun.SetUpShot();
        world.Frames(23);
        // This enemy is 1 away from the gun and is struck, yet the three pearls are still there: a
        // hit does not use them up.
        Assert.True(touched.Hits > 0);
        Assert.Equal(3, Flying.Count);
        Assert.All(Flying, pearl => Assert.Equal(gun.radius, Vector2.Distance(pearl.Position, gun.Object.Position), 0.01f));

        // The next level lets them go and opens its own ring.
        var old = Flying;
        // Flying builds a new list whenever it is read, so the list taken before this call keeps
        // the pearls of the first ring, however many the new level adds.
        gun.SetGunLevel(1);
        world.Frames(6);
        // A released pearl has either gone back to the pool or climbed at least 0.5 above the
        // lowest point of the ring. One that still circled would be found below that height at
        // some time.
        Assert.All(old, pearl => Assert.True(!pearl.IsSpawned || pearl.Position.Y > gun.Object.Position.Y - gun.radius + 0.5f));
        Assert.Equal(4, Flying.Except(old).Count());
    }

    /// <summary>They turn round on their way up, wherever the ship is.</summary>
    [Theory]
    [InlineData(-1.4f)]
    [InlineData(1.4f)]
    public void NoMoonLeavesTheViewBelow(float x)
    {
        var gun = AddGun<GunRingController>("ally-moons");
        gun.Object.Position = new(x, -3.1f);
        gun.numberOfShot = 1;
        gun.SetUpShot();
        world.Frames(300);
        // Remembers where each moon was last seen. The loop writes the positions before it steps,
        // so a moon that vanishes during a frame keeps the place it had just before, which can no
        // longer be read from Flying.
        var last = Flying.ToDictionary(static moon => moon, static moon => moon.Position);
        Assert.Equal(5, last.Count);
        while (Flying is { Count: > 0 } moons)
        {
            moons.ForEach(moon => last[moon] = moon.Position);
            world.Frames(1);
        }
        // The middle of the view is at height 0 and the gun stands at -3.1, so a moon that ended
        // on its way down would show here with a negative height.
        Assert.All(last.Values, static place => Assert.True(place.Y > 0, $"{place}"));
    }

    /// <summary>Also with its first strike, and past one who has fallen meanwhile.</summary>
    [Theory]
    [InlineData("ally-chain", false, "1 1 1 0")]
    [InlineData("ally-chain-around", false, "1 1 1 0")]
    [InlineData("ally-chain-around", true, "1 0 1 0")]
    public void LightningGoesOnToThoseAroundItsTarget(string name, bool oneFalls, string hits)
    {
        var gun = AddGun<GunLightningController>(name);
        gun.numberOfShot = 1;
        gun.SetUpShot();
        // Two seconds without an enemy must not use up the only shot the gun has. The hits counted
        // later depend on it.
        world.Frames(120);
        Assert.Empty(Flying);

        // The second and third are 1.3 and 1.9 away from the first. The fourth is more than 4 away
        // from any of them, out of reach of the lightning, hence its 0.
        var group = new Vector2[] { new(0, 0), new(1.2f, 0.5f), new(-0.5f, 1.8f), new(2.6f, 4.6f) }.Select(AddTarget).ToList();
        // Stops at the first hit, so that the second enemy can be switched off before delayed
        // lightning reaches it. The limit of 120 frames lets a gun that never strikes go on to the
        // assertion and fail there.
        for (int frame = 0; frame < 120 && group[0].Hits == 0; frame++)
            world.Frames(1);
        if (oneFalls)
            group[1].Object.Active = false;
        world.Frames(40);
        // With the second one fallen the third is still struck, so the chain skips the gap. Where
        // the gun has a time between its lights, that case must also show two flashes, one for
        // each hit; without such a time one flash stands for all.
        Assert.Equal(hits, string.Join(' ', group.Select(target => target.Hits)));
        // Strikes that come one after the other are seen and heard one by one.
        Assert.Equal(gun.timeBetweenLights > 0 ? group.Sum(target => target.Hits) : 1, flashes.Count);
    }

    /// <summary>It flashes when it throws, not when its turn comes, and loads at its own pace.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AGunHasOneBoomerangInPlay(float turnsPerSecond)
    {
        var gun = AddGun<GunBoomerangType02Controller>("ally-boomerang");
        gun.basicAttackSpeed = turnsPerSecond;
        gun.SetUpShot();
        var pauses = new List<int>();
        // A pause is counted from the last frame that began with a boomerang in play to the one
        // that brings the next. Last seen at the start of frame 200 and thrown again during frame
        // 260, it gives 60. SetUpShot throws the first one at once, so that one adds no pause and
        // is the 1 in the count of flashes.
        for (int frame = 0, lost = 0; frame < 60 * 12; frame++)
        {
            bool isInPlay = Flying.Count > 0;
            if (isInPlay)
                lost = frame;
            world.Frames(1);
            if (!isInPlay && Flying.Count > 0)
                pauses.Add(frame - lost);
            Assert.Equal(1 + pauses.Count, flashes.Count);
        }
        Assert.NotEmpty(pauses);
        // At 60 frames a second, one turn per second means 60 frames of loading and two mean 30,
        // give or take two frames. The flight itself is not part of it.
        Assert.All(pauses, pause => Assert.Equal(60 / turnsPerSecond, pause, 2f));
    }

    /// <summary>A ship that returns does not wait for what its drones threw before.</summary>
    [Fact]
    public void AfterAStopABoomerangIsThrownAtOnce()
    {
        var gun = AddGun<GunBoomerangType02Controller>("ally-boomerang");
        gun.SetUpShot();
        world.Frames(10);
        // The first boomerang is still out, and the stop does not take it back. The second start
        // must therefore bring the number in flight to two instead of waiting for its return.
        gun.SetUpStopShot();
        gun.SetUpShot();
        world.Frames(5);
        Assert.Equal(2, Flying.Count);
    }

    [Fact]
    public void ABoomerangIsNotLoadedInASilence()
    {
        var gun = AddGun<GunBoomerangType02Controller>("ally-boomerang");
        gun.SetUpShot();
        // Loading begins when the boomerang is gone, so the silence has to start here to fall into
        // the loading time.
        while (Flying.Count > 0)
            world.Frames(1);
        gun.PauseShot();
        world.Frames(120);
        gun.ResumeShot();
        // The 120 silent frames would have been enough to load. That nothing flies 50 frames after
        // the silence, but something does after 70, shows that loading stood still meanwhile.
        world.Frames(50);
        Assert.Empty(Flying);
        world.Frames(20);
        Assert.Single(Flying);
    }

    /// <summary>Where two stand in one place, none of the pieces goes back to whom the first one has hit.</summary>
    [Fact]
    public void PiecesOfABurrPassThroughThoseWhoWereHitBefore()
    {
        var pair = new[] { AddTarget(new(0, 0)), AddTarget(new(0, 0.3f)) };
        var gun = AddGun<GunNormalController>("ally-burr");
        gun.numberOfShot = 1;
        gun.SetUpShot();
        world.Frames(180);
        // The lower one is hit once by the burr, and the three further hits all land on the other,
        // though the pieces start where both of them stand.
        Assert.Equal([1, 3], pair.Select(target => target.Hits));
    }

    [Fact]
    public void AGunThatWaitsForItsHostAsksAgainAfterAStop()
    {
        var gun = AddGun<GunNormalController>("ally-crescent");
        int asked = 0;
        (gun.waitsForHost, gun.callbackShot) = (true, () => asked++);
        // The second round repeats the first after a stop. The count of requests must be exactly
        // i: one for each start, with no shot before the host has answered.
        for (int i = 1; i <= 2; i++)
        {
            gun.SetUpShot();
            world.Frames(10);
            Assert.Equal((i, 0), (asked, Flying.Count));
            // Gives the host's answer just before the stop. If it outlasted the stop, the second
            // round would fire without asking.
            gun.triggerShot = true;
            gun.SetUpStopShot();
        }
    }

    /// <summary>A boss may hang with his head far below the middle of his object.</summary>
    [Theory]
    [InlineData("ally-lightning")]
    [InlineData("ally-chain")]
    [InlineData("ally-cut")]
    [InlineData("ally-pearl")]
    public void TheyStrikeWhereTheBodyIs(string name)
    {
        var boss = AddTarget(new(2, 5));
        // Moves the visible hull and the centre that guns aim at together, to (2, 1.4) in the
        // world. The object itself stays at (2, 5), so a gun that aimed there would miss the body.
        boss.Object.Find("Hull").LocalPosition = boss.bodyCharInfo.centerPos = new(0, -3.6f);
        AddGun<GunController>(name).SetUpShot();
        world.Frames(120);
        Assert.True(boss.Hits > 0);
    }

    /// <summary>After a stop it begins with the first again, unless its owner has settled on one.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void GunsInTurnBeginWithTheFirst(bool isLocked, int next)
    {
        AddTarget(new(0, 2));
        var gun = AddGun<OddsGunNormalController>("ally-three");
        var turns = new List<int>();
        for (int i = 0; i < 3; i++)
        {
            // A copy for each pass: the lambda runs later, and all of them would share the loop
            // variable, which is 3 by then.
            int index = i;
            gun.gunControllers[i].callbackStartWaveShot += () => turns.Add(index);
        }
        gun.SetUpShot();
        while (turns.Count < 2)
            world.Frames(1);
        // The second gun has just begun, and 15 frames are too few for the third. A lock therefore
        // settles on index 1, the value expected after the restart.
        world.Frames(15);
        if (isLocked)
            gun.LockGun();
        gun.SetUpStopShot();
        turns.Clear();
        gun.SetUpShot();
        world.Frames(5);
        Assert.Equal([next], turns);
    }

    /// <summary>Each of them once. One that stays with a single gun never comes to an end.</summary>
    [Theory]
    [InlineData(false, "0 1 2")]
    [InlineData(true, "0 0 0 0 0 0")]
    public void GunsInTurnCountWholeRounds(bool isLocked, string fired)
    {
        AddTarget(new(0, 2));
        var gun = AddGun<OddsGunNormalController>("ally-three");
        // One shot for the whole group means one for each of its three guns. The unlocked case
        // thus ends after three turns and leaves the loop below only by the time limit of five
        // seconds.
        gun.numberOfShot = 1;
        var turns = new List<(int Gun, float At)>();
        for (int i = 0; i < 3; i++)
        {
            int index = i;
            gun.gunControllers[i].callbackStartWaveShot += () => turns.Add((index, (float)Time.Now));
        }
        gun.SetUpShot();
        if (isLocked)
        {
            // Only the first gun has had its turn by now, so the lock holds index 0 and the round
            // can never be completed. That is why the locked case goes on to six turns.
            world.Frames(15);
            gun.LockGun();
        }
        while (turns.Count < 6 && Time.Now < 5)
            world.Frames(1);
        // The unlocked case also compares the gaps between neighbouring turns: 1 / 1.6 = 0.625
        // seconds after the first gun and 1 / 1.3, about 0.77, after the second, each within 0.03.
        Assert.Equal(fired, string.Join(' ', turns.Select(turn => turn.Gun)));
        // The wait after a shot is that of the gun which has fired.
        if (!isLocked)
            Assert.Equal([1 / 1.6f, 1 / 1.3f], turns.Zip(turns.Skip(1), (one, next) => next.At - one.At), (a, b) => MathF.Abs(a - b) < 0.03f);
    }

    /// <summary>Straight ahead of its owner, as no other is there.</summary>
    [Fact]
    public void ASingleStaffThrustsFromTheMiddle()
    {
        var gun = AddGun<GunRingController>("ship/staves");
        // Has to be changed before SetGunLevel, which sets the gun up from this entry.
        gun.listLevel[0].bullets = 1;
        gun.SetGunLevel(0);
        gun.SetUpShot();
        world.Frames(19);
        var staff = Assert.Single(Flying);
        Assert.Equal(gun.Object.Position.X, staff.Position.X, 0.01f);
        Assert.True(staff.Position.Y > gun.Object.Position.Y + 0.5f);
    }

    [Fact]
    public void SplintersOfABrittleShotHurt()
    {
        var target = AddTarget(new(0, -1));
        var gun = AddGun<GunNormalController>("ally-normal");
        (gun.numberOfShot, gun.numWavePerShot, gun.damageRatio) = (1, 1, 1);
        (gun.bulletPrefab, gun.basicDamage) = (Assets.Load<Template>("battle/bullets/ally-plume-brittle"), 100);
        // With a ratio of 1 and a basic damage of 100, the 30 expected of each of the three
        // splinters is three tenths of the shot's damage.
        gun.SetUpShot();
        while (target.Hits == 0)
            world.Frames(1);
        // Removed so that no splinter can end on it before they are counted.
        target.Object.Destroy();
        world.Frames(10);
        Assert.Equal([30f, 30, 30], Flying.Select(static splinter => MathF.Round(splinter.Get<BulletController>().bulletInfo.valueDetail.damageBasic, 2)));
    }

    /// <summary>It falls back onto the drone that has thrown it, or onto another one.</summary>
    [Theory]
    [InlineData("ally-boomerang", true)]
    [InlineData("ally-boomerang-wild", false)]
    public void OnlyDronesOfItsKindCatchABoomerang(string catcher, bool isCaught)
    {
        battle.playerManager = battle.Object.Add<PlayerManager>();
        var thrower = AddGun<GunBoomerangType02Controller>("ally-boomerang");
        var other = AddGun<GunBoomerangType02Controller>(catcher);
        thrower.SetUpShot();
        // The thrower is switched off, which leaves the other gun as the only one that could catch
        // the boomerang.
        thrower.Object.Active = false;
        var drone = battle.Object.Add<IPetController>();
        drone.gunController = other;
        battle.playerManager.petControllers.Add(drone);
        // The state is set by hand because SetUpShot would make this gun throw a boomerang of its
        // own, and exactly one must be in flight.
        other.currentState = IGunController.State.shot;
        var boomerang = Assert.Single(Flying).Get<BoomerangType02Controller>();
        world.Frames(60 * 5);
        Assert.Equal(isCaught, boomerang.boucingByPlayer > 0);
    }

    /// <summary>The oldest one sets them off with a blast of its own.</summary>
    [Fact]
    public void BubblesBurstTogetherAndEquallyLarge()
    {
        AddTarget(new(0, -1));
        AddGun<GunBubbleController>("ally-bubble").SetUpShot();
        while (blasts.Sizes.Count == 0 && Time.Now < 5)
            world.Frames(1);
        // All four blasts fall into the same frame, as the loop stops after the first frame that
        // has any. The first has the plain size 1, and the other three are alike.
        Assert.Equal([1, 1.9f, 1.9f, 1.9f], blasts.Sizes.Select(size => MathF.Round(size, 2)));
    }

    /// <summary>Both whom it hits and its own end ask for the blast.</summary>
    [Theory]
    [InlineData("ally-hole")]
    [InlineData("ally-missile")]
    [InlineData("ally-keg")]
    public void AShotThatHitsSomebodyBurstsOnce(string name)
    {
        var target = AddTarget(new(0, -1));
        var gun = AddGun<GunNormalController>(name);
        gun.numberOfShot = 1;
        gun.SetUpShot();
        world.Frames(120);
        Assert.Equal(1, target.Hits);
        // Target.SetUpHit asks for the explosion first and then ends the shot if it does not
        // pierce. Whichever of the two creates the blast, the other must not add a second.
        Assert.Single(blasts.Sizes);
    }

    [Fact]
    public void AWardAnswersWhoeverTouchesItAndComesBack()
    {
        var gun = AddGun<GunNormalController>("ally-ward");
        gun.SetUpShot();
        world.Frames(10);
        var ward = Assert.Single(Flying);
        for (int i = 0; i < 2; i++)
        {
            var intruder = AddTarget(gun.Object.Position + new Vector2(0, 0.5f));
            world.Frames(10);
            // Thirteen hits within ten frames, the touch of the ward and twelve more. After them
            // the ward is the only shot still spawned, and it is the same object as before.
            Assert.Equal(1 + 12, intruder.Hits);
            Assert.Equal([ward], Flying);
            intruder.Object.Destroy();
            // Four seconds for the ward to recover. The second pass then expects the full thirteen
            // hits from it again.
            world.Frames(60 * 4);
        }
    }

    /// <summary>Whatever it was doing when its gun stopped: the pool hands the same one out again.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(60)]
    public void AWardThatWasAwayIsWholeInItsNextLife(int frames)
    {
        var gun = AddGun<GunNormalController>("ally-ward");
        gun.SetUpShot();
        world.Frames(10);
        AddTarget(gun.Object.Position + new Vector2(0, 0.5f)).Object.Destroy();
        world.Frames(10);
        gun.SetUpStopShot();
        world.Frames(frames);
        gun.SetUpShot();
        world.Frames(60);
        var ward = gun.Object.GetInChildren<BulletIdleController>();
        // The pool may hand back the ward in the state in which its gun stopped. It must be
        // visible, able to touch and fully opaque, whether 2 or 60 frames lie between the two
        // lives.
        Assert.True(ward.mySprite.Enabled && ward.bulletInfo.mainCollider.Enabled);
        Assert.Equal(1, ward.mySprite.Color.A);
    }

    /// <summary>Put away in the moment in which it passes through everybody, it hits again in its next life.</summary>
    [Fact]
    public void APearlOutOfThePoolHits()
    {
        var first = AddTarget(new(0, 0));
        AddTarget(new(2.4f, 0));
        var gun = AddGun<GunPingPongController>("ally-pearl-poison");
        gun.numberOfShot = 1;
        gun.SetUpShot();
        while (first.Hits == 0)
            world.Frames(1);
        // Called in the very frame of the hit, while the pearl passes through everybody. Its
        // collider has to be on again when the next shot takes it from the pool.
        Pools.DespawnAll();
        gun.SetUpShot();
        world.Frames(1);
        Assert.All(Flying, pearl => Assert.True(pearl.Get<BulletPingPongController>().bulletInfo.mainCollider.Enabled));
    }

    /// <summary>The petals of a firework pierce, those of a gun do not.</summary>
    [Fact]
    public void APetalOutOfThePoolEndsWithWhomItHits()
    {
        var firework = AddGun<GunNormalController>("ally-firework");
        firework.numberOfShot = 1;
        firework.SetUpShot();
        // Long enough for the firework to be over, so that its petals lie in the pool for the
        // second gun to take.
        world.Frames(240);
        Assert.Empty(Flying);
        var row = new[] { AddTarget(new(0, -1)), AddTarget(new(0, 1)) };
        var gun = AddGun<GunNormalController>("ally-normal");
        (gun.numberOfShot, gun.bulletPrefab) = (1, Assets.Load<Template>("battle/bullets/ally-petal"));
        gun.SetUpShot();
        world.Frames(120);
        // Both enemies stand in the line of fire. The three hits stay with the nearer one, whereas
        // a petal that still pierced would go on to the other.
        Assert.Equal([3, 0], row.Select(target => target.Hits));
    }

    /// <summary>Whatever another gun has made of it.</summary>
    [Fact]
    public void AFlashOutOfThePoolIsAsWideAsItsGunSays()
    {
        AddTarget(new(0, 0));
        // Wide, narrow and wide again: the order shows that neither gun's widths stick to a beam
        // that both use in turn.
        Assert.Equal([0.34f, 0.2f, 0.16f], WidthsOfFlash("ally-lightning"));
        Assert.Equal([0.08f, 0.08f, 0.08f], WidthsOfFlash("ally-lightning-streak"));
        Assert.Equal([0.34f, 0.2f, 0.16f], WidthsOfFlash("ally-lightning"));

        IEnumerable<float> WidthsOfFlash(string name)
        {
            var gun = AddGun<GunLightningController>(name);
            gun.numberOfShot = 1;
            gun.SetUpShot();
            world.Frames(3);
            var widths = Assert.Single(Flying).Get<LightningBeamController>().listLighting.Select(static bolt => MathF.Round(bolt.Width, 2)).ToList();
            // The beam must be back in the pool before the next call, or that call would get a
            // fresh one and prove nothing. The widths are already copied into a list, so later use
            // cannot change them.
            world.Frames(60);
            Assert.Empty(Flying);
            return widths;
        }
    }

    /// <summary>Not with the one that comes out of the pool after him.</summary>
    [Fact]
    public void LightningGrowsAsLongAsItStrikesTheSameEnemy()
    {
        var anybody = Assets.Load<Template>("battle/guns/ally-normal");
        var enemies = Pools.Of("Targets");
        // Puts the target under a pool, with the template serving only as its key. Spawn then
        // hands out this same object, which lets the test end its life and begin another.
        enemies[anybody].TakeIn(AddTarget(new(0, 0)).Object);
        var enemy = enemies.Spawn(anybody, default(Vector2));
        var gun = AddGun<GunLightningController>("ally-lightning-streak");
        gun.SetUpShot();
        // The values start at 2 because StrengthOfNext first waits for the flash in the air to go
        // out, and that one is the strike of strength 1.
        Assert.Equal([2, 3, 4], [StrengthOfNext(), StrengthOfNext(), StrengthOfNext()]);
        enemy.Despawn();
        // The object is the same, but its life is a new one. A gun that compared only references
        // would go on counting up from 4.
        Assert.Same(enemy, enemies.Spawn(anybody, default(Vector2)));
        Assert.Equal(1, StrengthOfNext());

        // As its width shows it, in fifths.
        float StrengthOfNext()
        {
            world.RunUntil(() => Flying.Count == 0);
            world.RunUntil(() => Flying.Count > 0);
            // A strike of strength 3 is three fifths of the gun's width: 0.6 * 5 gives 3. Rounding
            // removes what the division leaves over.
            return MathF.Round(Flying[0].Get<LightningBeamController>().listLighting[0].Width / gun.widthLightning * 5);
        }
    }

    /// <summary>
    /// A new list on every read, gathered from all sub-pools of the player's bullets. The list is a
    /// snapshot, but the objects in it go on moving and may be despawned.
    /// </summary>
    private static List<SceneObject> Flying => [.. Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.SelectMany(pool => pool.Spawned)];

    /// <summary>
    /// Places the gun at (0, -3) and installs it without firing, so that callers can change its
    /// fields before SetUpShot. Guns under "ship/" also get values of a ship with an attack speed
    /// of 4 and one bullet entry; the others get null.
    /// </summary>
    private T AddGun<T>(string name) where T : IGunController
    {
        var gun = Assets.Load<Template>($"battle/guns/{name}").Instantiate<T>(battle.Object, new(0, -3));
        gun.Install(null, 1, name.StartsWith("ship/") ? new() { AtkSpeed = 4, bulletsInfo = [new()] } : null);
        return gun;
    }

    private static Target AddTarget(Vector2 at) => TestBattle.AddTarget<Target>(at);

    private sealed class Flashes : EffectManager
    {
        public int Count { get; private set; }

        /// <summary>
        /// Counts only effects whose path ends in "/muzzle", so those of hits or trails do not
        /// disturb the count. Nothing is created, and callers get null.
        /// </summary>
        public override EffectController CreateEffect(Template effect, Vector2 position)
        {
            Count += effect.Path.EndsWith("/muzzle") ? 1 : 0;
            return null;
        }
    }

    private sealed class Blasts : ExplosionManager
    {
        public List<float> Sizes { get; } = [];

        /// <summary>
        /// Keeps the scales in the order of the calls, which lets a test tell the first blast from
        /// those it sets off.
        /// </summary>
        public override ExplosionController CreateExplosion(Template explosion, Vector2 position, IBulletInfo shot = null, SceneObject parent = null, float scale = 1)
        {
            Sizes.Add(scale);
            return null;
        }
    }

    private sealed class Target : IEnemyController
    {
        public int Hits { get; private set; }

        /// <summary>
        /// Plays the enemy's part in a hit without losing health, so a target stays however often
        /// it is struck. The order matters: the shot learns of the hit and may explode before it is
        /// told to end, and a piercing one is not ended at all.
        /// </summary>
        public override void SetUpHit(IBulletInfo shot, Vector2 place)
        {
            Hits++;
            shot.callbackHitEnemy?.Invoke(Object);
            if (shot.canExplode)
                shot.callbackCreateExplosion?.Invoke(shot, Object, place);
            if (!shot.canPenetrated)
                shot.callbackSelfDestruction?.Invoke();
        }
    }
}
