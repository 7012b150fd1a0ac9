/*
 * Flies the ships' guns in a simulated battle, frame by frame, and checks where shots go, whom
 * they hit and what they are worth. Most tests put up targets with AddDummy, bring in a gun with
 * Add or a single bullet with Fire, let time pass with world.Frames, and then read the targets'
 * lists or the shots still alive in gun.emitter. A gun has to be installed and given a level
 * before SetUpShot starts it. Tests share only the fields, and xUnit makes a new instance for each
 * case, so no battle carries over. A few tests at the end only compare data.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Ways and parts of the ships' own guns, one bullet at a time.</summary>
public sealed class ShipGunTests : IDisposable
{
    /// <summary>
    /// A fixed seed gives each run the same random draws. Field initialisers run before the
    /// constructor's body, so the world exists when the battle's scene object is made.
    /// </summary>
    private readonly World world = new(seed: 1);
    private readonly StillBattle battle;
    /// <summary>
    /// Null until Add or Fire sets it. Fire keeps a gun that is already there, so a test can
    /// prepare one with Add first, and a second Fire goes on with the same gun and emitter.
    /// </summary>
    private GunParticleController gun;

    public ShipGunTests()
    {
        battle = new SceneObject("Battle").Add<StillBattle>();
        battle.enemyContainer = battle.Object.Add<EnemyContainerController>();
    }

    public void Dispose()
    {
        // An error logged during the frames fails a test even when its own assertions have passed.
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Far from the ship as well: each leap is a flight of its own.</summary>
    [Theory]
    [InlineData(-2)]
    [InlineData(-5)]
    public void AShotLeapsFromFoeToFoeAndLosesStrength(float from)
    {
        // From -2 the first foe is 3 above the muzzle; from -5 top is 4.8, so it is 9.8 above. The
        // other two keep their distance to it in both cases.
        float top = from < -2 ? 4.8f : 1;
        var row = new[] { AddDummy(new(-2.6f, top)), AddDummy(new(0.5f, top - 0.1f)), AddDummy(new(0.5f, top - 3.4f)) };
        Fire(new() { speed = 10, leaps = 2, keeps = 0.5f }, new(-2.6f, from));
        world.Frames(300);
        // The first hit and two leaps make three hits, and no foe is struck twice. With the gun's
        // damage of 100 and half of it kept at each leap, they are worth 100, 50 and 25.
        Assert.Equal([1, 1, 1], row.Select(dummy => dummy.Shots.Count));
        Assert.Equal([100, 50, 25], row.Select(dummy => dummy.Shots[0]));
        Assert.Equal(0, gun.emitter.Count);
    }

    /// <summary>However many it goes through.</summary>
    [Fact]
    public void AFallingShotIsOnceAsCritical()
    {
        var column = new[] { AddDummy(new(0, 2)), AddDummy(new(0, 0)), AddDummy(new(0, -2)) };
        // Turned by 180 degrees, the shot falls from 4 through all three targets. At speed 10 the
        // 60 frames are enough for ten units, and it needs six to reach the lowest.
        Fire(new() { speed = 10, pierces = true, criticalWhenFalling = 50 }, new(0, 4), 180);
        world.Frames(60);
        // The chance of 50 must not add up from one target to the next, which would give 50, 100,
        // 150. Assert.Single also makes sure that a piercing shot strikes each target just once.
        Assert.Equal([50, 50, 50], column.Select(dummy => Assert.Single(dummy.Criticals)));
    }

    /// <summary>
    /// Uses a real monster instead of a dummy, because a dummy records hits but is not moved by
    /// them. The angle's sign mirrors the whole scene: at 45 degrees the shot goes from (0, -1.5)
    /// straight to the monster at (1.5, 0).
    /// </summary>
    [Theory]
    [InlineData(45)]
    [InlineData(-45)]
    public void AShotPushesTheWayItFlies(float right)
    {
        float side = MathF.Sign(right);
        var monster = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/whorl"), new(side * 1.5f, 0));
        monster.Install(1, 1, 0);
        // Enough life to outlast both shots.
        monster.hp = monster.maxHp = 1e6f;
        monster.Run();
        world.Frames(2);
        // It is put back on the shot's line, since it has been running for two frames and may have
        // left it.
        monster.Object.Position = new(side * 1.5f, 0);
        Fire(new() { speed = 10, knockBack = new() { knockBackChance = 100, timeKnockBack = 0.2f, knockBackRange = 1 } }, new(0, -1.5f), right);
        world.Frames(30);
        // Multiplying by side makes one bound serve both directions: 1.8 means a push of more than
        // 0.3 outwards from 1.5.
        Assert.True(monster.Object.Position.X * side > 1.8f, $"{monster.Object.Position}");

        // Those of a shotgun push straight up.
        var grapeshot = Assets.Load<Template>("battle/guns/ship/rumblehorn-2").Get<IGunController>();
        // Only the style is taken over. Bullet, angle and knock-back stay those of the first shot,
        // so the other direction of the push comes from the style alone.
        gun.styleOfBullet = grapeshot.styleOfBullet;
        monster.Object.Position = new(side * 1.5f, 0);
        gun.SetUpShot();
        world.Frames(1);
        gun.SetUpStopShot();
        world.Frames(30);
        Assert.Equal(side * 1.5f, monster.Object.Position.X, 0.01f);
        Assert.True(monster.Object.Position.Y > 0.3f);
    }

    /// <summary>
    /// The first half breaks a shot at a hit, the second one at the end of its life. Two pieces
    /// over a level arc of 180 degrees go left and right, and at speed 8 for half a second they get
    /// four units far, enough for the target two units aside.
    /// </summary>
    [Fact]
    public void AShotBreaksWhereItEndsAndOutOfWhomItHits()
    {
        var hit = AddDummy(new(0, 1));
        var aside = AddDummy(new(2, 1));
        Fire(new() { speed = 10, burst = new() { count = 2, arc = 180, damageRatio = 0.3f, withEachHit = true, isLevel = true, bullet = new() { speed = 8, pierces = true, life = new(0.5f, 0.5f) } } });
        world.Frames(60);
        Assert.Equal(100, hit.Shots[0]);
        // A ratio of 0.3 makes 30 of 100; rounding takes away the float error. A single entry
        // means that just one piece came this way.
        Assert.Equal([30], aside.Shots.Select(shot => MathF.Round(shot)));
        Assert.Equal(0, gun.emitter.Count);

        // It lives for 0.2 seconds, about 12 frames, and ends near (-1, -2) without meeting
        // anyone. After Fire's own frame and 14 more, the six pieces are there and the shot itself
        // is gone.
        Fire(new() { speed = 10, life = new(0.2f, 0.2f), burst = new() { count = 6, bullet = new() { speed = 2 } } }, new(-1, -4));
        world.Frames(14);
        Assert.Equal(6, gun.emitter.Count);
    }

    /// <summary>The first piece goes straight up, and with the clock; an even ring is turned by five degrees.</summary>
    [Theory]
    [InlineData(5, "0 288 216 144 72")]
    [InlineData(6, "355 295 235 175 115 55")]
    public void AFireworkIsAnEvenRing(int count, string headings)
    {
        // The shot ends after about six frames, so at the tenth the pieces are on their way. No
        // arc is given, which makes a full ring.
        Fire(new() { speed = 10, life = new(0.1f, 0.1f), burst = new() { count = count, bullet = new() { speed = 2 } } });
        world.Frames(9);
        // Angles.Of gives 90 for straight up, so 90 is taken off and negative results are folded
        // back. With five pieces the second one flies at 18 degrees: 18 - 90 is -72, which becomes
        // 288.
        Assert.Equal(headings, string.Join(' ', gun.emitter.Live.ToArray().Select(static piece => (MathF.Round(Angles.Of(piece.Velocity) - 90) + 360) % 360)));
    }

    /// <summary>Where it is after some frames, from the muzzle.</summary>
    [Fact]
    public void ShotsTurnBackAtWallsAndFollowDrawnWays()
    {
        Fire(new() { speed = 6, bounces = 1 }, rotation: 90);
        world.Frames(45);
        // At 0.1 units a frame it has flown about 4.6 units in 46 frames. Being at most 1.8 from
        // the middle means that it has already come back from the right wall.
        Assert.InRange(gun.emitter.Live[0].Position.X, 0.8f, 1.8f);
        world.Frames(60);
        Assert.True(gun.emitter.Count == 0 || gun.emitter.Live[0].Position.X < -View.Width / 2, "the second wall lets it out");

        // Points of a path count from the muzzle, so (1, 1) means (1, -1) here. Both legs are
        // equally long, which puts the corner at half the time, about 30 frames. After 63 frames
        // the second is over and the shot has to be gone.
        Fire(new() { path = [new(1, 1), new(0, 2)], timeOfPath = 1 }, new(0, -2));
        world.Frames(30);
        Assert.Equal(new(1, -1), gun.emitter.Live[0].Position, (a, b) => Vector2.Distance(a, b) < 0.15f);
        world.Frames(32);
        Assert.Equal(0, gun.emitter.Count);
    }

    /// <summary>It moves with the ship, but not when that one has fallen and waits below the view, nor when it comes back.</summary>
    [Fact]
    public void AShotThatFliesAlongStaysWhenTheShipFalls()
    {
        Fire(new() { fliesAlong = true, path = [new(0, 4)], timeOfPath = 2 }, new(0, -2));
        List<Vector2> places = [];
        // A step aside in view, a fall below it, and a return. Only the first may carry the shot
        // along, so its X becomes 1 and stays there.
        foreach (var ship in new Vector2[] { new(1, -2), new(0, -7), new(0, -3) })
        {
            gun.Object.Position = ship;
            world.Frames(6);
            places.Add(gun.emitter.Live[0].Position);
        }
        Assert.Equal([1, 1, 1], places.Select(static place => place.X), (a, b) => MathF.Abs(a - b) < 0.01f);
        // Four units in two seconds are 0.2 in six frames. The shot has to go on climbing at about
        // that pace whatever the ship does, with no jump down or up.
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.InRange(pair.Second.Y - pair.First.Y, 0.1f, 0.4f));
    }

    /// <summary>All arms turn the same way, and faster shots are sooner at the end of theirs.</summary>
    [Fact]
    public void PiecesFollowTheArmsOfASpiral()
    {
        Fire(new() { speed = 10, life = new(0.1f, 0.1f), burst = new() { count = 4, bullet = new() { speed = 4, spiral = new(1, 2), timeOfPath = 1 } } });
        // The shot starts at (0, -2) and flies one unit in its 0.1 seconds, so it breaks here, and
        // the arms are measured from this point.
        var middle = new Vector2(0, -1);
        // Five frames and the one in Fire use up the shot's life. The other 57 bring the pieces
        // close to the end of their one-second way, but not past it, or none would be left to
        // measure.
        world.Frames(5 + 57);
        var ends = gun.emitter.Live.ToArray().Select(bullet => bullet.Position - middle).ToList();
        Assert.Equal(4, ends.Count);
        Assert.All(ends, end => Assert.InRange(end.Length(), 1.7f, 2.15f));
        // Four arms that turn the same way keep a right angle between neighbours; one that turned
        // the other way would break it.
        Assert.All(ends.Zip(ends.Skip(1)), pair => Assert.InRange(MathF.Abs(Angles.Difference(Angles.Of(pair.First), Angles.Of(pair.Second))), 80, 100));

        // A new gun, whose emitter holds none of the pieces. At twice the speed the way of one
        // second takes about 30 frames, so after 33 the shot has to be gone.
        Add("ashkite-1");
        gun.SetSpeedOfBulletMultiplier(2);
        Fire(new() { path = [new(0, 2)], timeOfPath = 1 }, new(0, -2));
        world.Frames(32);
        Assert.Equal(0, gun.emitter.Count);
    }

    /// <summary>Gaps in frames between two shots, in turn; with a delay the second barrel fires so much later, also when the rate has changed.</summary>
    [Theory]
    [InlineData(0, 1, 7.5f, 7.5f)]
    [InlineData(0, 2, 3.75f, 3.75f)]
    [InlineData(0.05f, 1, 4.5f, 10.5f)]
    [InlineData(0.2f, 1, 4.5f, 10.5f)]
    [InlineData(0.2f, 0.5f, 3, 27)]
    public void BarrelsThatAlternateKeepTheirPlaceInThePause(float delay, float faster, float shorter, float longer)
    {
        Add("ashkite-1");
        // Slow enough to stay alive during the count. A shot that vanished in the frame in which
        // another is fired would hide it, as only the number of live shots is compared.
        var bullet = new GunBullet { picture = Assets.Load<Picture>("battle/shot-ally-bolt-1"), speed = 1 };
        gun.gunData = new() { bullet = bullet, listLevel = [[new(), new() { share = 0.5f, delayTime = delay }]], listGunSuperLevel = [new()] };
        gun.SetGunLevel(0);
        gun.SetUpShot();
        world.Frames(60);
        // The rate changes while the gun is firing, and another 60 frames let it settle before
        // anything is counted.
        gun.SetAttackSpeedMultiplier(faster);
        world.Frames(60);
        gun.emitter.Clear();
        List<int> shots = [];
        for (int frame = 0, before = 0; frame < 120; frame++, before = gun.emitter.Count)
        {
            world.Frames(1);
            if (gun.emitter.Count > before)
                shots.Add(frame);
        }
        // Looks at three shots in a row, that is at two neighbouring gaps. Taking the smaller and
        // the larger one makes it irrelevant which barrel comes first.
        Assert.All(shots.Zip(shots.Skip(1), shots.Skip(2)), three =>
        {
            int one = three.Second - three.First, other = three.Third - three.Second;
            // Four volleys a second are 15 frames apart, and a share of 0.5 puts the second barrel
            // 7.5 later. A delay of 0.2 seconds adds 12 frames whatever the rate: 19.5 is 4.5 into
            // the next pause, leaving 10.5. At half the rate, 15 + 12 = 27 of 30 frames, leaving
            // 3. One frame of tolerance is for whole frames.
            Assert.InRange(Math.Min(one, other), shorter - 1, shorter + 1);
            Assert.InRange(Math.Max(one, other), longer - 1, longer + 1);
        });
    }

    [Fact]
    public void FireworksKeepTheirPauseHoweverFastTheShipShoots()
    {
        Add("emberwasp-3");
        gun.SetAttackSpeedMultiplier(20);
        int volleys = 0;
        // Set before the start so that the first volley counts too.
        gun.callbackStartWaveShot = () => volleys++;
        gun.SetUpShot();
        world.Frames(60 * 5);
        // Six in five seconds, where an unchecked rate of 4 times 20 would give 80 in each second.
        Assert.Equal(6, volleys);
    }

    /// <summary>A stop, a new level, another gun.</summary>
    [Fact]
    public void ABeamThatIsCutShortHasItsEnd()
    {
        Action<GunParticleController>[] cuts = [gun => gun.SetUpStopShot(), gun => gun.IncreaseLevel(), gun => gun.Object.Active = false];
        foreach (var cut in cuts)
        {
            Add("brinelance-2");
            gun.SetUpShot();
            world.Frames(10);
            // Looked up before the cut, while gun data and element are still those the beam was
            // fired with.
            var tail = gun.gunData.bullet.tail.In(gun.currentElementOfBullet.Palette());
            cut(gun);
            // The second cut must not add another end. No frame passes before the check, so the
            // tail has to be sent by the cut itself, and as the newest shot it stands last among
            // the live ones.
            cut(gun);
            Assert.Equal(gun.emitter.Live[^1].Id, Assert.Single(gun.emitter.Live.ToArray(), shot => shot.Picture == tail).Id);
        }

        Add("brinelance-2");
        gun.SetUpShot();
        world.Frames(10);
        gun.PauseShot();
        world.Frames(35);
        // A pause is not a cut: the beam that has begun is completed with as many shots as its
        // barrel has, and nothing follows it.
        Assert.Equal(gun.Barrels[0].shots, gun.emitter.Count);
    }

    /// <summary>
    /// Reads the gun data straight from the templates and compares each level with the next, the
    /// super level coming last. A step has to bring more barrels, or make the first barrel's shots
    /// over 15 percent larger.
    /// </summary>
    [Fact]
    public void EachLevelHasMoreBarrelsOrLargerShots()
    {
        foreach (string path in new ShipGuns().Paths(typeof(Template)))
        {
            var data = ((GunParticleController)Assets.Load<Template>(path).Get<IGunController>()).gunData;
            var levels = data.listLevel.Append(data.listGunSuperLevel).ToList();
            Assert.All(levels.Zip(levels.Skip(1)), step => Assert.True(Count(step.Second) > Count(step.First) || step.Second[0].size > step.First[0].size * 1.15f, path));
        }

        // A mirrored barrel stands for two, one on each side.
        static int Count(List<DOStraightGunElement> level) => level.Sum(barrel => barrel.mirrored ? 2 : 1);
    }

    /// <summary>
    /// The rate of 4 asks for a shot every quarter of a second, but the barrel waits a whole one.
    /// What is lost in number comes back in damage: four times 100. In 100 frames there is time for
    /// two shots.
    /// </summary>
    [Fact]
    public void ABarrelThatHasToWaitHitsHarder()
    {
        var hit = AddDummy(new(0, -1));
        Add("ashkite-1");
        gun.gunData = new() { bullet = new() { picture = Assets.Load<Picture>("battle/shot-ally-bolt-1") }, listLevel = [[new() { leastPause = 1 }]], listGunSuperLevel = [new()] };
        gun.SetGunLevel(0);
        gun.SetUpShot();
        world.Frames(100);
        Assert.Equal([400, 400], hit.Shots);
    }

    /// <summary>
    /// From the ship at (0, -2) the middle target is 3.5 away and the others about 4.1. The whole
    /// volley must choose the first; a single shot astray would show in the lists of the others.
    /// </summary>
    [Fact]
    public void AVolleyOfFlukesHuntsWhoeverIsNearestToTheShip()
    {
        var nearest = AddDummy(new(0, 1.5f));
        var aside = new[] { AddDummy(new(-1.8f, 1.7f)), AddDummy(new(1.8f, 1.7f)) };
        Add("skyfluke-1");
        gun.SetGunLevel(4);
        gun.SetUpShot();
        world.Frames(120);
        Assert.NotEmpty(nearest.Shots);
        Assert.All(aside, dummy => Assert.Empty(dummy.Shots));
    }

    /// <summary>One in the middle, then pairs, with or without it. A new level lets all of them grow anew.</summary>
    [Fact]
    public void SweepingBeamsStandEvenlyAtEachLevel()
    {
        Add("fusedrake-2");
        gun.SetUpShot();
        var beams = gun.Object.GetInChildren<GunsAlong>().guns.Cast<GunLaserController>().ToList();
        // Each string names the beams that are lit, by index, and its length minus one is the
        // level: at level 1, "12" means the first pair without the middle.
        foreach (string lit in new[] { "0", "12", "012", "1234", "01234" })
        {
            gun.SetGunLevel(lit.Length - 1);
            world.Frames(10);
            Assert.Equal(lit, string.Concat(Enumerable.Range(0, beams.Count).Where(i => beams[i].IsLit)));
            // Ten frames after the change the tips are still on their way up, which shows that
            // beams lit before have started again as well.
            Assert.All(beams.Where(beam => beam.IsLit), beam => Assert.InRange(beam.lineRendererOfBullets[0].Points[^1].Y, 0.8f, 4));
            world.Frames(60 * 4);
            Assert.Equal(lit.Length, beams.Count(beam => beam.IsLit));
        }
        // One step above the last normal level. Here the beams must not grow anew: after a single
        // frame all of them reach beyond 10.
        gun.IncreaseLevel();
        world.Frames(1);
        Assert.Equal(IGunController.ShotState.SUPER_LEVEL, gun.shotState);
        Assert.All(beams, static beam => Assert.True(beam.IsLit && beam.lineRendererOfBullets[0].Points[^1].Y > 10));
    }

    [Fact]
    public void WhoStandsBetweenTwoLinkedShotsIsHurtUntilOneOfThemEnds()
    {
        var between = AddDummy(new(0, 0.5f));
        Add("sleetgull-2");
        gun.SetUpShot();
        world.Frames(2);
        // Stopped after two frames, less than the pause between volleys, so that what follows
        // comes from one volley.
        gun.SetUpStopShot();
        world.Frames(60);
        Assert.NotEmpty(between.Shots);
        // The count is kept while the shots may still have three seconds to go. If a link outlived
        // its shots, it would go on hurting and the number would rise.
        int before = between.Shots.Count;
        world.Frames(60 * 3);
        Assert.Equal(before, between.Shots.Count);
        Assert.Equal(0, gun.emitter.Get<GunLinks>().Count);
    }

    /// <summary>Someone stops the right star; what is left of the chain reaches from the middle to the left one.</summary>
    [Fact]
    public void HalfOfAChainOutlivesItsOtherStar()
    {
        // This one only stands in the way of the right star, so nothing is read from it.
        AddDummy(new(1.4f, -0.3f));
        var further = AddDummy(new(-0.8f, 2));
        var clear = AddDummy(new(1, 2));
        Add("sleetgull-2");
        gun.SetUpShot();
        world.Frames(2);
        gun.SetUpStopShot();
        world.Frames(60 * 2);
        Assert.NotEmpty(further.Shots);
        Assert.Empty(clear.Shots);
        Assert.Equal(0, gun.emitter.Object.Get<GunLinks>().Count);
    }

    /// <summary>A dual gun sends two rows to each side.</summary>
    [Theory]
    [InlineData("sleetgull-2", 1)]
    [InlineData("sleetgull-2", 2)]
    [InlineData("scaldswift-3", 1)]
    [InlineData("scaldswift-3", 2)]
    public void EachPairOfShotsHasItsLink(string name, int rows)
    {
        Add(name);
        // The number of rows has to be known before the gun starts.
        gun.SetUpShotWithNumGun(rows, true);
        gun.SetUpShot();
        var links = gun.emitter.Get<GunLinks>();
        world.Frames(120);
        Assert.True(links.Count > 2 * rows);
        // Shots in a link carry a number above zero, and two of them belong to each link. A link
        // left without its shots, or a numbered shot without a link, would upset the balance.
        Assert.Equal(gun.emitter.Live.ToArray().Count(bullet => bullet.Number > 0), 2 * links.Count);
        gun.Object.Active = false;
        world.Frames(10);
        // Keeps the next comparison from passing with zero on both sides: shots and links must fly
        // on after their gun has been switched off.
        Assert.True(links.Count > 0);
        Assert.Equal(gun.emitter.Live.ToArray().Count(bullet => bullet.Number > 0), 2 * links.Count);
    }

    [Fact]
    public void LightShotsOfAGranderShipAreNotLinked()
    {
        Add("sleetgull-2");
        gun.SetUpShot();
        gun.SetModel(3);
        world.Frames(120);
        // Stars spin.
        var shots = gun.emitter.Live.ToArray();
        // Both kinds have to be present, or the check on those without spin would hold for an
        // empty list.
        Assert.Contains(shots, static shot => shot.Number > 0);
        Assert.All(shots.Where(static shot => shot.Spin == 0), static shot => Assert.Equal(0, shot.Number));
        Assert.Contains(shots, static shot => shot.Spin == 0);
    }

    [Fact]
    public void HelpersCanFireOneAfterTheOther()
    {
        Add("scaldswift-3");
        var bullet = new GunBullet { picture = Assets.Load<Picture>("battle/shot-ally-bolt-1"), speed = 0.1f };
        // The first barrel belongs to a helper and fires at a hundredth of the rate. Its one early
        // shot is cleared below and the next is not due within the count, so only the barrel that
        // takes turns is seen.
        gun.gunData = new() { bullet = bullet, listLevel = [[new() { helper = 1, damageRatio = 0, shotSpeedRatio = 0.01f }, new() { helpersInTurn = true }]], listGunSuperLevel = [new()] };
        gun.SetGunLevel(0);
        world.Frames(60);
        gun.SetUpShot();
        world.Frames(2);
        gun.emitter.Clear();
        // Four pauses of 15 frames, hence four shots, alternately from the left and the right.
        world.Frames(15 * 4);
        Assert.Equal([-1, 1, -1, 1], gun.emitter.Live.ToArray().Select(shot => MathF.Sign(shot.Position.X)));
    }

    [Fact]
    public void APulsingGunHurtsWithFewOfItsShots()
    {
        var near = AddDummy(new(0, -1));
        Add("veilfin-2");
        gun.SetUpShot();
        world.Frames(180);
        // Shots worth nothing reach the target too and are recorded as 0. Between a tenth and
        // three tenths of all hits may do damage.
        Assert.InRange(near.Shots.Count(shot => shot > 0) / (float)near.Shots.Count, 0.1f, 0.3f);
    }

    [Fact]
    public void AWebCatchesThoseBesideTheOneWhoIsHit()
    {
        // Snares and blasts need a manager, which the constructor does not provide. It has to be
        // there before the gun fires.
        battle.explosionManager = battle.Object.Add<ExplosionManager>();
        var hit = AddDummy(new(0, 1));
        var beside = AddDummy(new(0.9f, 1));
        Fire(new() { speed = 10, snare = Assets.Load<Template>("battle/explosions/web"), snareRatio = 0.3f });
        world.Frames(60);
        // The web also catches the one who was hit, after the shot itself: 100, then 0.3 of it.
        // The neighbour gets only the web's 30.
        Assert.Equal([100, 30], hit.Shots.Select(shot => MathF.Round(shot)));
        Assert.Equal([30], beside.Shots.Select(shot => MathF.Round(shot)));
    }

    [Fact]
    public void SwordsDrawEnemiesInAsLongAsTheSuperLevelLasts()
    {
        var near = AddDummy(new(1, -1));
        Add("scaldswift-2");
        gun.SetUpShot();
        world.Frames(30);
        Assert.Null(near.Well);
        // Levels count from 0, so the number of normal levels is the index of the super level.
        gun.SetGunLevel(DOStraightGun.NormalLevels);
        world.Frames(30);
        Assert.True(near.Well.Object.ActiveInScene);
        world.Frames((int)(60 * gun.gunData.timeSuper));
        // The dummy keeps its last well, so the reference stays and only the object's activity
        // tells that the pull has ended.
        Assert.False(near.Well.Object.ActiveInScene);
    }

    [Fact]
    public void BeamsOpenStepByStepAsTheirShotsClimb()
    {
        var far = AddDummy(new(0, 4));
        Add("glassray-1");
        gun.SetUpShot();
        world.Frames(2);
        gun.SetUpStopShot();
        var beam = gun.Object.GetInChildren<GunColumns>().lines.Find(line => line.Enabled);
        List<float> heights = [];
        // Notes the height before each frame for as long as the beam is lit. The limit of 120 lets
        // a beam that stays on fail below instead of looping forever.
        for (int frame = 0; frame < 120 && beam.Enabled; frame++, world.Frames(1))
            heights.Add(beam.Points[1].Y);
        Assert.Equal(4, heights.Distinct().Count());
        Assert.Equal(heights.Order(), heights);
        Assert.False(beam.Enabled);
        Assert.NotEmpty(far.Shots);
    }

    /// <summary>All the time, or once when it has faded.</summary>
    [Fact]
    public void AColumnCanHurtOnce()
    {
        // Without its columns the gun hits only with its shots, which is the number to compare
        // with. One hit at the fading adds exactly one; the unchanged column hits repeatedly and
        // so exceeds both.
        int ofShots = Hits(static columns => columns.Enabled = false), once = Hits(static columns => columns.CheckHitByRaycast = true);
        Assert.Equal(ofShots + 1, once);
        Assert.True(Hits(static _ => { }) > once);

        int Hits(Action<GunColumns> change)
        {
            var dummy = AddDummy(new(0, 3));
            Add("glassray-1");
            change(gun.Object.GetInChildren<GunColumns>());
            gun.SetUpShot();
            world.Frames(2);
            gun.SetUpStopShot();
            world.Frames(150);
            // Otherwise the next round's shots would meet this target first.
            dummy.Object.DestroyNow();
            return dummy.Shots.Count;
        }
    }

    [Fact]
    public void ShellsFlyOverEnemiesAndComeDownOnTheirMarks()
    {
        battle.explosionManager = battle.Object.Add<ExplosionManager>();
        battle.effectManager = battle.Object.Add<EffectManager>();
        var onTheWay = AddDummy(new(0, 0.4f));
        var onTheMark = AddDummy(new(0, 2.8f));
        var mortar = Assets.Load<Template>(ShipGuns.Folder + "mortar").Instantiate<GunMortarController>(battle.Object, new(0, -2));
        mortar.Install(null, 1, new() { AtkSpeed = 1, bulletsInfo = [new()] });
        mortar.SetGunLevel(0);
        mortar.numberOfShot = 1;
        var marks = Pools.Of(Constant.poolNameEffect)[Assets.Load<Template>("battle/effects/landing")];
        mortar.SetUpShot();
        world.Frames(20);
        // The mark appears while the shell is still in the air, 4.8 above the mortar, and is gone
        // once the shell has landed.
        Assert.Equal(2.8f, Assert.Single(marks.Spawned).Position.Y, 3);
        world.Frames(60);
        Assert.Single(onTheMark.Shots);
        Assert.Empty(onTheWay.Shots);
        Assert.Empty(marks.Spawned);
    }

    /// <summary>Its middle is far from him, so the blast has to grow with it.</summary>
    [Fact]
    public void TheBlastOfALargeBallReachesWhomItMeets()
    {
        battle.explosionManager = battle.Object.Add<ExplosionManager>();
        var met = AddDummy(new(0, 2));
        var balls = Assets.Load<Template>(ShipGuns.Folder + "blasts").Instantiate<GunNormalController>(battle.Object, new(0, -2));
        balls.Install(null, 1, new() { AtkSpeed = 1, bulletsInfo = [new()] });
        balls.bulletScale = 2;
        balls.SetGunLevel(balls.TotalNormalLevel());
        balls.numberOfShot = 1;
        balls.SetUpShot();
        world.Frames(60);
        Assert.Single(met.Shots);
    }

    [Fact]
    public void AMortarKeepsItsRhythmAndHitsHarderForFasterShips()
    {
        battle.explosionManager = battle.Object.Add<ExplosionManager>();
        var onTheMark = AddDummy(new(0, 2.8f));
        // Gives what the target has taken from one mortar in six seconds.
        float[] StruckWith(float speed)
        {
            onTheMark.Shots.Clear();
            var mortar = Assets.Load<Template>(ShipGuns.Folder + "mortar").Instantiate<GunMortarController>(battle.Object, new(0, -2));
            mortar.Install(null, 1, new() { AtkSpeed = speed, basicDamage = 100, bulletsInfo = [new()] });
            mortar.SetGunLevel(0);
            mortar.SetUpShot();
            world.Frames(60 * 6);
            mortar.Object.Destroy();
            // Shells in the air when the mortar is removed still land and count for this round
            // instead of the next.
            world.Frames(60 * 2);
            // A copy, because the next round clears the same list.
            return [.. onTheMark.Shots];
        }
        float[] slow = StruckWith(2), fast = StruckWith(6);
        Assert.Equal(6, slow.Length);
        // Both rates give six hits, and three times the rate gives three times the damage. Without
        // the fixed rhythm the numbers of hits would differ.
        Assert.Equal(slow.Select(shot => MathF.Round(shot * 3)), fast.Select(shot => MathF.Round(shot)));
    }

    [Fact]
    public void TwoStonesThatTouchDownTogetherBurstAsOne()
    {
        battle.explosionManager = battle.Object.Add<ExplosionManager>();
        var stones = Assets.Load<Template>(ShipGuns.Folder + "stone-pairs").Instantiate<GunNormalController>(battle.Object, new(0, -4));
        stones.Install(null, 1, new() { AtkSpeed = 6, bulletsInfo = [new()] });
        stones.SetGunLevel(0);
        stones.numberOfShot = 1;
        var bursts = Pools.Of(Constant.poolNameExplosion)[Assets.Load<Template>("battle/explosions/rocket")];
        stones.SetUpShot();
        HashSet<SceneObject> seen = [];
        List<float> heights = [];
        for (int frame = 0; frame < 60 * 4; frame++, world.Frames(1))
        {
            // HashSet.Add is true only for a burst not seen before, so each counts once although
            // it stays for several frames. Those that have gone back to the pool are forgotten,
            // since the same object may be spawned again for a later burst.
            heights.AddRange(bursts.Spawned.Where(seen.Add).Select(burst => MathF.Round(burst.Position.Y)));
            seen.RemoveWhere(burst => !burst.IsSpawned);
        }
        // Three touchdowns, three units apart from the start at -4. Two bursts for one pair would
        // list a height twice.
        Assert.Equal([-1, 2, 5], heights);
    }

    /// <summary>Wherever the ship is, the greatest blast of a stone is its last one, and in view.</summary>
    [Theory]
    [InlineData("stones", -4.2f)]
    [InlineData("stones", -2.4f)]
    [InlineData("stones", 2)]
    [InlineData("stone-pairs", -2.4f)]
    public void AStoneEndsInViewWithItsGreatestBlast(string name, float height)
    {
        battle.explosionManager = battle.Object.Add<ExplosionManager>();
        var stones = Assets.Load<Template>(ShipGuns.Folder + name).Instantiate<GunNormalController>(battle.Object, new(0, height));
        stones.Install(null, 1, new() { AtkSpeed = 6, bulletsInfo = [new()] });
        stones.SetGunLevel(0);
        stones.numberOfShot = 1;
        stones.SetUpShot();
        var bursts = Pools.Of(Constant.poolNameExplosion)[Assets.Load<Template>("battle/explosions/rocket")];
        HashSet<SceneObject> seen = [];
        List<(float Size, float Height)> blasts = [];
        for (int frame = 0; frame < 60 * 3; frame++, world.Frames(1))
        {
            blasts.AddRange(bursts.Spawned.Where(seen.Add).Select(static burst => (burst.LocalScale.X, burst.Position.Y)));
            seen.RemoveWhere(static burst => !burst.IsSpawned);
        }
        Assert.Equal(3, blasts.Count);
        Assert.True(blasts[2].Size > blasts[1].Size * 1.5f);
        // The last blast is no lower than the one before it and no higher than the upper edge,
        // even when the ship starts at 2.
        Assert.InRange(blasts[2].Height, blasts[1].Height, View.Height / 2);
    }

    [Fact]
    public void HelpersFlyOnTheWayOfTheirShip()
    {
        Add("scaldswift-1");
        var helper = gun.Object.GetInChildren<GunHelpers>().helpers[0];
        gun.SetUpShot();
        world.Frames(60);
        // The helper's place beside the resting ship; later it is taken off to see how far the
        // helper has stayed behind.
        var beside = helper.Position - gun.Object.Position;
        // Two units to the right in 40 frames, then one and a half up in 30.
        for (int i = 0; i < 70; i++, world.Frames(1))
            gun.Object.Position += i < 40 ? new(0.05f, 0) : new Vector2(0, 0.05f);
        world.Frames(60);
        var late = gun.Object.Position - (helper.Position - beside);
        Assert.Equal(0, late.X, 1);
        // After the corner it lags only in the direction of the last leg, so it flew round the
        // corner and did not cut it. The lag of about half a unit remains after 60 frames of rest:
        // it is a distance on the way, not a delay.
        Assert.InRange(late.Y, 0.35f, 0.65f);

        // A ship that has fallen waits below the view: they do not sink after it through the field.
        gun.Object.Position = new(0, -12);
        world.Frames(1);
        Assert.True(helper.Position.Y < -View.Height / 2);
    }

    [Fact]
    public void ABeamThatFliesOffStaysStraightWhileTheShipMoves()
    {
        Add("brinelance-2");
        gun.SetUpShot();
        for (int frame = 0; frame < 20; frame++)
        {
            world.Frames(1);
            // One unit aside in all, moved after each frame, so successive shots of the beam leave
            // while the gun is at different places. They must still share one X.
            gun.Object.Position += new Vector2(0.05f, 0);
        }
        var beam = gun.emitter.Live.ToArray().Select(bullet => bullet.Position.X).ToList();
        Assert.True(beam.Count > 3);
        Assert.Equal(beam.Min(), beam.Max(), 3);
    }

    [Fact]
    public void ABeamThatIsEatenKeepsATip()
    {
        var hit = AddDummy(new(0, 0));
        Add("brinelance-2");
        gun.SetUpShot();
        world.Frames(25);
        // With more than one hit the first shot, which was the tip, is used up. Another one has to
        // take over its picture, and only the topmost may wear it.
        Assert.True(hit.Shots.Count > 1);
        var tip = gun.gunData.bullet.head.In(gun.currentElementOfBullet.Palette());
        Assert.Equal(tip, gun.emitter.Live.ToArray().MaxBy(bullet => bullet.Position.Y).Picture);
        Assert.Single(gun.emitter.Live.ToArray(), bullet => bullet.Picture == tip);
    }

    [Fact]
    public void WhatFiresAlongKeepsThePaceOfItsGun()
    {
        Add("rumblehorn-3");
        gun.SetUpShot();
        world.Frames(30);
        gun.SetAttackSpeedMultiplier(0.5f);
        gun.ApplyAttackSpeedMultiplier();
        Assert.Equal(0.5f, gun.Object.GetInChildren<GunMortarController>().attackSpeedMultiplier);
    }

    /// <summary>Its ship gives them to the gun alone, before the battle and whenever it rises by a level.</summary>
    [Fact]
    public void WhatFiresAlongSlowsLikeItsGun()
    {
        Add("rumblehorn-3");
        // Set after the gun was installed, so the mortar beside it has to pick the value up when
        // firing starts, and again from SetInfoAgain after the second installation.
        gun.basicSlowChance = 8;
        gun.SetUpShot();
        world.Frames(30);
        var mortar = gun.Object.GetInChildren<GunMortarController>();
        Assert.Equal(8, mortar.currentSlowChance);
        gun.InstallAgain(null, 1);
        gun.basicSlowChance = 5;
        gun.SetInfoAgain();
        Assert.Equal(5, mortar.currentSlowChance);
    }

    [Theory]
    [InlineData("glassray-2")]
    [InlineData("flarecrest-3")]
    public void WhatFiresAlongEarnsNothingBesidesItsGun(string name)
    {
        Add(name);
        gun.SetParameterBonusFromHost(new() { percentDamageBonusAfterUsingSpecialSkill = 10 });
        gun.SetUpShot();
        world.Frames(60);
        battle.callbackManager.callbackActiveSkillFinished();
        // Had the gun beside it earned the bonus as well, the sum would be 20.
        Assert.Equal(10, gun.parameterBonusFromHost._tmpTotalPercentDamageBonusAfterUsingSpecialSkill);
    }

    [Theory]
    [InlineData("glassray-2")]
    [InlineData("fusedrake-2")]
    [InlineData("sparkcrane-3")]
    [InlineData("charwing-2")]
    [InlineData("squallhook-2")]
    [InlineData("veilfin-3")]
    public void WhatFiresAlongFallsSilentWithItsGunAndGoesOnWithIt(string name)
    {
        battle.explosionManager = battle.Object.Add<ExplosionManager>();
        // Five columns from -2 to 2 and three rows at -2, -0.5 and 1. i / 5 is a whole number: for
        // 7 it is 1, which gives (0, -0.5).
        var around = Enumerable.Range(0, 15).Select(i => AddDummy(new(i % 5 - 2, i / 5 * 1.5f - 2))).ToList();
        Add(name);
        // The barrels themselves do nothing here.
        gun.gunData = new() { bullet = new() { picture = Assets.Load<Picture>("battle/shot-ally-bolt-1"), isHarmless = true, life = new(0.01f, 0.01f) }, listLevel = [[new()]], listGunSuperLevel = [new()] };
        gun.SetGunLevel(0);
        gun.SetUpShot();
        int HitsIn(int frames)
        {
            around.ForEach(dummy => dummy.Shots.Clear());
            world.Frames(frames);
            return around.Sum(dummy => dummy.Shots.Count);
        }
        Assert.NotEqual(0, HitsIn(180));
        gun.PauseShot();
        // Shots already in flight may still hit after the pause, so the silence is measured only
        // when these two seconds are over.
        world.Frames(120);
        Assert.Equal(0, HitsIn(60));
        gun.ResumeShot();
        Assert.NotEqual(0, HitsIn(240));
    }

    [Fact]
    public void BarrelsOneByOneTakeTheAngleOfAnyOfThem()
    {
        Add("ashkite-1");
        var pair = new DOStraightGunElement { gunPosition = new(1, 0), rotation = 30, mirrored = true };
        // At this speed a shot moves 0.04 units in the 240 frames, so its place still tells which
        // barrel fired it. The third barrel, at 2, is left out below by its X.
        gun.gunData = new() { bullet = new() { picture = Assets.Load<Picture>("battle/shot-ally-bolt-1"), speed = 0.01f }, listLevel = [[.. pair.OneByOne(), new() { gunPosition = new(2, 0), rotation = -10 }]], listGunSuperLevel = [new()] };
        gun.SetGunLevel(0);
        gun.SetUpShot();
        world.Frames(240);
        var shots = gun.emitter.Live.ToArray().Where(shot => shot.Position.X < 1.5f).ToList();
        // Each place of the divided pair fires at both angles, and none takes the -10 of the third
        // barrel. Distinct and Order leave out how often and in which turn.
        Assert.Equal([(-1, -30), (-1, 30), (1, -30), (1, 30)],
            shots.Select(shot => (MathF.Sign(shot.Position.X), MathF.Round(Angles.Difference(90, Angles.Of(shot.Velocity))))).Distinct().Order());
    }

    /// <summary>Staves stay through a silence and hurt meanwhile; they go with the gun and come back with it.</summary>
    [Fact]
    public void StavesStayAsLongAsTheirGunIsInUse()
    {
        var ahead = AddDummy(new(0.9f, 2));
        Add("hushfeather-2");
        gun.SetUpShot();
        world.Frames(60);
        Assert.Equal(3, Staves.Count());
        // A list, because Staves looks into the pool anew whenever it is read.
        var places = Staves.Select(staff => staff.Position.X).ToList();

        gun.PauseShot();
        world.Frames(120);
        Assert.Equal(places, Staves.Select(staff => staff.Position.X));
        Assert.NotEmpty(ahead.Shots);

        gun.ResumeShot();
        gun.SetGunLevel(1);
        world.Frames(2);
        Assert.Equal(4, Staves.Count());

        gun.Object.Active = false;
        // No frame passes in between: the staves have to go at once, here as after the stop. Once
        // active again, the gun needs a new SetUpShot to bring them back.
        Assert.Empty(Staves);
        gun.Object.Active = true;
        gun.SetUpShot();
        world.Frames(30);
        Assert.Equal(4, Staves.Count());
        gun.SetUpStopShot();
        Assert.Empty(Staves);
    }

    private static IEnumerable<SceneObject> Staves => Pools.Of(Constant.poolNameBulletsOfPlayer)[Assets.Load<Template>("battle/bullets/ally-ring-staff")].Spawned;

    /// <summary>As high above the middle as the ship is below it; also what the outermost barrels of the grandest ship fire.</summary>
    [Theory]
    [InlineData(-2)]
    [InlineData(3)]
    public void AGateSendsShotsBackFromTheSide(float height)
    {
        var aside = AddDummy(new(1.6f, -height));
        Add("vinesickle-2");
        gun.Object.Position = new(0, height);
        gun.SetModel(3);
        gun.SetUpShot();
        for (int frame = 0; frame < 120; frame++)
        {
            world.Frames(1);
            // Two units above the ship no shot may still be flying straight up, as the gate should
            // have taken all of them, those of the outermost barrels included.
            Assert.DoesNotContain(gun.emitter.Live.ToArray(), shot => shot.Velocity.Y > 0 && shot.Velocity.X == 0 && shot.Position.Y > height + 2);
        }
        Assert.NotEmpty(aside.Shots);
    }

    [Fact]
    public void EveryShipHasThreeGunsThatNobodyElseHas()
    {
        var ships = Assets.Load<Roster>("roster").Ships;
        Assert.All(ships, ship => Assert.Equal(3, ShipGuns.GunsOf(ship.Name).Count));
        var names = ships.SelectMany(ship => ShipGuns.GunsOf(ship.Name)).Select(line => line.name).ToList();
        Assert.Equal(names.Count, names.Distinct().Count());
    }

    /// <summary>Players see how their ship grows in their first weeks.</summary>
    [Theory]
    [InlineData(IMountInfo.MountType.Pombrel_00, "1 2 2 2 3 3")]
    [InlineData(IMountInfo.MountType.Pombrel_04, "1 1 2 2 3 3")]
    public void ShipsLookGranderEarly(IMountInfo.MountType type, string steps)
    {
        var models = DOListShip.Instance.GetMountInfo(type).models;
        // The last character of a model's path is compared, for the first six models.
        Assert.Equal(steps, string.Join(' ', models.Take(6).Select(model => model.prefabPath[^1])));
    }

    /// <summary>
    /// Puts a gun under the battle at (0, -2) and makes it ready at its lowest level, but does not
    /// start it. A rate of 4 means 15 frames between volleys, and a damage of 100 lets hits be read
    /// as percentages. The gun before it is not removed, only no longer held in the field.
    /// </summary>
    private void Add(string name)
    {
        gun = Assets.Load<Template>(ShipGuns.Folder + name).Instantiate<GunParticleController>(battle.Object, new(0, -2));
        gun.Install(null, 1, new() { AtkSpeed = 4, bulletsInfo = [new()] });
        gun.basicDamage = 100;
        gun.SetGunLevel(0);
    }

    /// <summary>One bullet.</summary>
    private void Fire(GunBullet bullet, Vector2 from = default, float rotation = 0)
    {
        if (gun == null)
            Add("ashkite-1");
        // Changes the bullet that was handed in.
        bullet.picture = Assets.Load<Picture>("battle/shot-ally-bolt-1");
        // The default is the zero vector, so a shot cannot be asked to start at (0, 0): it would
        // leave from (0, -2).
        gun.Object.Position = from == default ? new(0, -2) : from;
        // Angles are in degrees with the clock: 0 is up, 90 right, 180 down. The new data take
        // effect through the SetGunLevel that follows.
        gun.gunData = new() { bullet = bullet, listLevel = [[new() { rotation = rotation }]], listGunSuperLevel = [new()] };
        gun.SetGunLevel(0);
        gun.SetUpShot();
        // One frame lets the first shot out and is far shorter than the pause before a second.
        // Tests that count frames have to add it.
        world.Frames(1);
        gun.SetUpStopShot();
    }

    private static Dummy AddDummy(Vector2 at) => TestBattle.AddTarget<Dummy>(at);

    /// <summary>
    /// A target that stays where it is and writes down its hits. It loses no life, so it can be
    /// struck any number of times, and it answers a shot's callbacks so that leaps, bursts and
    /// blasts go on from it.
    /// </summary>
    private sealed class Dummy : IEnemyController
    {
        /// <summary>What each was worth.</summary>
        public List<float> Shots { get; } = [];

        public List<float> Criticals { get; } = [];

        public GravityInfo Well { get; private set; }

        public override void SetUpGravitated(GravityInfo well) => Well = well;

        public override void SetUpHit(IBulletInfo shot, Vector2 place)
        {
            // An explosive shot does no damage by touch, so nothing is recorded; the blast comes
            // as a hit of its own. Both callbacks have to be set on such a shot, while those
            // further down may be null.
            if (shot.canExplode)
            {
                shot.callbackCreateExplosion(shot, Object, place);
                shot.callbackSelfDestruction();
                return;
            }
            // Written down before the callbacks run, so that a hit they bring about comes later in
            // the list.
            Shots.Add(shot.valueDetail.damageBasic);
            Criticals.Add(shot.valueDetail.criticalChance);
            shot.callbackHitEnemy?.Invoke(Object);
            shot.callbackShowEffectHit?.Invoke(null, place, this);
            // A shot that pierces lives on to reach the next target.
            if (!shot.canPenetrated)
                shot.callbackSelfDestruction?.Invoke();
        }
    }
}
