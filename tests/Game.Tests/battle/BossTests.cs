using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whatever happens to a boss, it fights on until it falls, and then nothing of it is left.</summary>
public sealed class BossTests : IDisposable
{
    private readonly World world = new(seed: 4);
    private int ends;

    public static TheoryData<string, float> BossesAtShares()
    {
        var data = new TheoryData<string, float>();
        using var world = new World(seed: 1);
        foreach (string path in Assets.LoadFolder<Template>("battle/bosses").Where(template => template.Get<IBossController>() != null).Select(template => template.Path))
        {
            foreach (float share in (float[])[0.9f, 0.5f, 0.2f])
                data.Add(path, share);
        }
        return data;
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [MemberData(nameof(BossesAtShares))]
    public void ABossThatIsInterruptedFightsOnAndLeavesNothing(string path, float share)
    {
        var boss = Meet(path);
        Hurt(boss, boss.maxHp * (1 - share));
        var battle = GamePlayManager.instance;
        foreach (var skill in boss.Skills)
        {
            boss.Order(skill);
            world.Frames(World.Current.Random.Range(20, 240));
            if (boss.ultimate != null)
                boss.Order(boss.ultimate);
            // The ship falls in the middle of it and comes back.
            battle.Mount.currentState = IMountController.State.waitToRevive;
            world.Frames(300);
            battle.Mount.currentState = IMountController.State.fly;
            var seen = new HashSet<BossSkill>();
            bool fights = false;
            int kinds = Math.Clamp(boss.Skills.Count(skill => skill.IsOpen), 1, 2);
            // Who may repeat himself does so now and then.
            for (int i = 0; i < 60 * 90 && !(fights && seen.Count >= kinds); i++)
            {
                world.Frames(1);
                seen.Add(boss.CurrentSkill);
                // One that rams leaves the view for a moment.
                fights |= i > 60 * 20 && boss is { state: IEnemyController.State.attack, IsInsideView: true, isUltiMode: false }
                    && (boss.canBeDamaged || boss.Bodies.Any(body => body.canBeDamaged));
            }
            Assert.True(seen.Count >= kinds, $"After {skill.title} it only did {boss.CurrentSkill?.title}");
            Assert.True(fights, $"It is out of the fight after {skill.title}");
            Assert.Contains(boss, battle.enemyContainer.listEnemies);
        }

        boss.Order(boss.Skills[0]);
        world.Frames(60);
        // One with several shapes takes a hit for each.
        for (int i = 0; i < 60 * 30 && boss.hp > 0; i++)
        {
            Hurt(boss, boss.hp);
            world.Frames(1);
        }
        world.Frames(2);
        Assert.All(battle.enemyContainer.listEnemies, enemy => Assert.Equal(IEnemyController.State.die, enemy.state));
        world.Frames(60 * 20);
        Assert.Equal(1, ends);
        Assert.Empty(battle.enemyContainer.listEnemies);
        foreach (string pool in (string[])[Constant.poolNameBoss, Constant.poolNameBulletsOfEnemy, Constant.poolNameEffectOfEnemy])
            Assert.Equal([], Pools.Of(pool).SubPools.Where(sub => sub.Spawned.Count > 0).Select(sub => sub.Template.Path));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Boss and helpers alike, as long as it is there.</summary>
    [Fact]
    public void ADecoyDrawsABossToItself()
    {
        var boss = Meet("battle/bosses/bickerbrood");
        var ship = GamePlayManager.instance.Mount;
        var decoy = PuppetController.SetOut(Assets.Load<Template>("battle/effects/decoy-balloon"), new(-2, -3), 10, 5);
        Assert.Equal([decoy.Object, decoy.Object], (SceneObject[])[boss.transformPlayer, boss.Bodies[0].transformPlayer]);
        decoy.SelfDestruction();
        Assert.Equal(ship.Object, boss.transformPlayer);
        ship.currentState = IMountController.State.waitToRevive;
        Assert.Null(boss.transformPlayer);
    }

    /// <summary>It hangs where somebody has fallen. He, or what he flings at it, flew on and on up there.</summary>
    [Theory]
    [InlineData("calabrother", typeof(BossSkillDash))]
    [InlineData("kilnfather", typeof(BossFrame))]
    public void NobodyIsLostAboveADecoy(string name, Type skill)
    {
        var boss = Meet("battle/bosses/" + name);
        PuppetController.SetOut(Assets.Load<Template>("battle/effects/decoy-kite"), new(0, 4.8f), 60, 1000);
        var deed = boss.Skills.First(skill.IsInstanceOfType);
        boss.Order(deed);
        float highest = 0;
        for (int i = 0; i < 600; i++)
        {
            world.Frames(1);
            highest = MathF.Max(highest, MathF.Max(boss.Object.Position.Y, deed.Object.Position.Y));
        }
        Assert.InRange(highest, 5, 9);
    }

    /// <summary>One flies up from behind the ship first. Whatever hull he has does no harm before he has taken his stand.</summary>
    [Fact]
    public void NobodyIsRammedByABossWhoComes()
    {
        var rammed = new List<string>();
        foreach (var template in Assets.LoadFolder<Template>("battle/bosses").Where(static template => template.Get<IBossController>() != null))
        {
            var battle = TestBattle.Begin(world);
            (battle.currentState, battle.Mount.currentState) = (GamePlayManager.State.play, IMountController.State.fly);
            var boss = Pools.Of(Constant.poolNameBoss).Spawn<IBossController>(template, default);
            boss.Install(10, 80, 0);
            boss.Run();
            for (int i = 0; i < 60 * 15 && boss.state != IEnemyController.State.attack; i++)
                world.Frame();
            if (battle.collectionInfo.healthLost > 0)
                rammed.Add(template.Name);
        }
        Assert.Empty(rammed);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(0.67f, 1)]
    [InlineData(0.66f, 2)]
    [InlineData(0.34f, 2)]
    [InlineData(0.33f, 3)]
    public void ItsPhaseFollowsTheHitPointsAndNeverFalls(float share, int phase)
    {
        var boss = Meet("battle/bosses/kilnfather");
        Hurt(boss, boss.maxHp * (1 - share));
        Assert.Equal(phase, boss.phase);
        boss.TakeDamage(null, -boss.maxHp);
        Assert.Equal(phase, boss.phase);
    }

    [Fact]
    public void EachShareCallsForTheUltimateOnceAndOneAtATime()
    {
        var boss = Meet("battle/bosses/kilnfather");
        boss.listForceSkill = [0.6f, 0.3f];
        List<BossSkill> played = [];
        void Play(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                world.Frames(1);
                if (played.Count == 0 || played[^1] != boss.CurrentSkill)
                    played.Add(boss.CurrentSkill);
            }
        }

        // Past both shares at once.
        Hurt(boss, boss.maxHp * 0.8f);
        Hurt(boss, 1);
        Play(60 * 15);
        Assert.Equal(1, played.Count(skill => skill == boss.ultimate));
        Hurt(boss, 1);
        Play(60 * 15);
        Assert.Equal(2, played.Count(skill => skill == boss.ultimate));
        Hurt(boss, 1);
        Play(60 * 15);
        Assert.Equal(2, played.Count(skill => skill == boss.ultimate));
    }

    [Fact]
    public void ARageEndsAndGivesTheSpeedsBack()
    {
        var boss = Meet("battle/bosses/kilnfather");
        float[] Speeds() => [.. new[] { boss.moveSpeedMultiplierThisLevel, boss.attackSpeedMulplierThisLevel, boss.bulletSpeedMultiplierThisLevel, boss.myAnimator.Speed }.Select(speed => MathF.Round(speed, 4))];
        float[] calm = Speeds();
        Hurt(boss, boss.maxHp * 0.75f);
        Assert.True(boss.isPerformingAngry && boss.attackSpeedMulplierThisLevel > calm[1]);
        world.Frames(60 * 6);
        Assert.False(boss.isPerformingAngry);
        Assert.Equal(calm, Speeds());
    }

    /// <summary>Also those bodies that come meanwhile, and it ends for all of them.</summary>
    [Fact]
    public void ARageIsThatOfAllHisBodies()
    {
        var template = Assets.Load<Template>("battle/bosses/bickerbrood").Get<IBossController>();
        template.angryConfig = new() { _canAngry = true, _hpTriggerAngry = new(100, 100), _angryAtkSpeed = new(2, 2), _angryDuration = new(4, 4), _angryThreshold = new(99, 99) };
        var boss = Meet("battle/bosses/bickerbrood");
        world.RunUntil(() => boss.Bodies[0].canBeDamaged);
        float calm = boss.Bodies[0].attackSpeedMulplierThisLevel;
        Hit(boss.Bodies[0], 1);
        Assert.Equal(2 * calm, boss.Bodies[0].attackSpeedMulplierThisLevel, 3);
        Hit(boss.Bodies[0], boss.maxHp);
        world.RunUntil(() => boss.Bodies.Count == 2);
        Assert.All(boss.Bodies, body => Assert.Equal(2 * calm, body.attackSpeedMulplierThisLevel, 3));
        world.Frames(60 * 6);
        Assert.All(boss.Bodies, body => Assert.Equal(calm, body.attackSpeedMulplierThisLevel, 3));
    }

    /// <summary>The first rage is told of once, at its end; the others also when they begin.</summary>
    [Fact]
    public void WhoListensHearsOfEachRage()
    {
        var boss = Meet("battle/bosses/kilnfather");
        boss.angryConfig._angryThreshold = new(2, 2);
        var steps = new List<float>();
        boss.OnBossAngry += step => steps.Add(step._snapshotHP / boss.maxHp);
        void Anger(float share)
        {
            Hurt(boss, boss.hp - share * boss.maxHp);
            world.Frames(60 * 8);
        }

        Anger(0.25f);
        Anger(0.15f);
        Assert.Equal([0.25f, 0.15f, 0.15f], steps.Select(share => MathF.Round(share, 3)));
    }

    /// <summary>Twice as fast it turns twice as fast: nobody is missed only because his enemies are stronger.</summary>
    [Fact]
    public void AHelperHuntsOnTheSameCurveAtEveryLevel()
    {
        Meet("battle/bosses/kilnfather");
        var ship = new SceneObject("Ship") { Position = new(-1, -3) };
        float NearestAt(int level)
        {
            var bee = Pools.Of(Constant.poolNameBoss).Spawn<IBossUnderlingController>(Assets.Load<Template>("battle/bosses/bee"), new(1, 2));
            bee.Install(10, level, 0);
            bee.Run();
            bee.Hunt(Vector2.UnitX, ship);
            float nearest = 9;
            for (; bee.Object.ActiveInScene; world.Frames(1))
                nearest = MathF.Min(nearest, Vector2.Distance(bee.Object.Position, ship.Position));
            return nearest;
        }

        Assert.Equal(NearestAt(1), NearestAt(200), 0.15f);
    }

    [Fact]
    public void ASpecialSkillAlsoClearsTheStarsOfHerShades()
    {
        var boss = Meet("battle/bosses/auntumbra");
        var shades = boss.Skills.OfType<BossShades>().Single();
        boss.Order(shades);
        int Stars() => Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.Sum(pool => pool.Spawned.Count);
        world.RunUntil(() => shades.Helpers.Count > 2 && Stars() > 12);
        boss.SetUpHit(new() { isInstalled = true, style = IBulletInfo.BulletStyle.skill }, default);
        Assert.Equal(0, Stars());
    }

    [Fact]
    public void WhoBlowsTheHiveOutOfHisHandsEndsTheThrowing()
    {
        var boss = Meet("battle/bosses/kilnfather");
        Hurt(boss, boss.maxHp * 0.6f);
        var skill = boss.Skills.OfType<BossSkillThrow>().Single();
        boss.forceAction = [];
        boss.Order(skill);
        world.RunUntil(() => skill.Helpers.Count > 0);
        skill.Helpers[0].SetUpHit(new() { isInstalled = true, style = IBulletInfo.BulletStyle.skill }, default);
        world.RunUntil(() => skill.Helpers.Count == 0);
        for (int i = 0; i < 60 * 10 && boss.CurrentSkill == skill; i++)
        {
            world.Frames(1);
            Assert.Empty(skill.Helpers);
        }
    }

    /// <summary>At the side of the field he keeps to his room, and still comes at the ship from three places.</summary>
    [Theory]
    [InlineData(0.4f, new[] { 0.4f, -0.1f, 0.9f })]
    [InlineData(2.2f, new[] { 1.4f, 0.9f, 1.9f })]
    public void ThePincherShootsFromAboveAndFromBothSides(float shipAt, float[] expected)
    {
        var boss = Meet("battle/bosses/pinchwinch");
        var ship = GamePlayManager.instance.Mount.Object;
        var claw = boss.Skills.OfType<BossSkillSeries>().Single();
        var gun = (GunController)claw.guns[0];
        boss.Order(claw);
        var places = new List<float>();
        bool wasFiring = true;
        for (int i = 0; i < 60 * 20 && places.Count < 3; i++)
        {
            ship.Position = new(shipAt, -3);
            world.Frames(1);
            bool isFiring = gun.currentState == IGunController.State.shot;
            if (isFiring && !wasFiring)
                places.Add(MathF.Round(boss.Object.Position.X, 2));
            wasFiring = isFiring;
        }
        Assert.Equal(expected, places);
    }

    [Fact]
    public void WhoFliesAsideWhenAMouthLightsUpHasDodged()
    {
        var boss = Meet("battle/bosses/bickerbrood");
        var gun = boss.Skills.OfType<BossBrood>().Single().gun;
        var ship = GamePlayManager.instance.Mount.Object;
        ship.Position = new(-2, -3);
        world.RunUntil(() => boss.Bodies[0].canBeDamaged);
        var mouths = new List<Animator>();
        boss.Bodies[0].Object.GetAllInChildren(mouths);
        world.RunUntil(() => mouths.Exists(mouth => mouth.State == "Shoot"));
        ship.Position = new(2, -3);
        world.RunUntil(() => gun.BulletsInAir == 1);
        var word = Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.SelectMany(pool => pool.Spawned).Single();
        var from = word.Position;
        world.Frames(5);
        Assert.True(word.Position.X < from.X);
    }

    [Fact]
    public void WhoHopsOutOfTheViewDoesNotComeBack()
    {
        var boss = Meet("battle/bosses/coilcousin");
        var jumpers = boss.Skills.OfType<BossSkillJumpers>().Single();
        boss.Order(boss.Skills.OfType<BossSkillMarch>().First());
        world.RunUntil(() => jumpers.Helpers.Count == 24);
        world.Frames(120);
        var left = new HashSet<IBossUnderlingController>();
        for (int i = 0; i < 60 * 12; i++)
        {
            world.Frames(1);
            foreach (var jumper in jumpers.Helpers)
            {
                if (MathF.Abs(jumper.Object.Position.X) > Constant.HalfSizeOfCamera().X + 0.6f)
                    left.Add(jumper);
                else
                    Assert.DoesNotContain(jumper, left);
            }
        }
        Assert.NotEmpty(left);
    }

    [Fact]
    public void AGunThatFiresOnAndOnIsStopped()
    {
        var boss = Meet("battle/bosses/tootusk");
        var tuba = boss.Skills.First(skill => skill.title == "Tuba");
        var gun = (GunController)((BossSkillSeries)tuba).guns[0];
        gun.numWavePerShot = 400;
        boss.Order(tuba);
        world.RunUntil(() => boss.CurrentSkill == tuba && gun.currentState == IGunController.State.shot);
        world.RunUntil(() => boss.CurrentSkill != tuba);
        Assert.NotEqual(IGunController.State.shot, gun.currentState);
    }

    /// <summary>Shots come as fast as the level lets them fly, however hasty he is.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void AVolleyIsFiredToItsEnd(float haste)
    {
        var boss = Meet("battle/bosses/calabrother", level: 1);
        boss.attackSpeedMulplierThisLevel = haste;
        var whirl = (BossSkillWithGuns)boss.Skills.First(skill => skill.title == "Whirl");
        var gun = (GunController)whirl.guns[0];
        boss.Order(whirl);
        world.RunUntil(() => boss.CurrentSkill == whirl && gun.currentState == IGunController.State.shot);
        var shots = new HashSet<(SceneObject, int)>();
        while (gun.currentState == IGunController.State.shot)
        {
            foreach (var shot in Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.SelectMany(pool => pool.Spawned))
                shots.Add((shot, shot.LifeNumber));
            world.Frames(1);
        }
        Assert.Equal(gun.numWavePerShot * gun.numerOfBulletPerWave, shots.Count);
    }

    [Fact]
    public void EachFightHasOneOfHisSounds()
    {
        var boss = Meet("battle/bosses/skirlbag");
        var reel = boss.Skills.OfType<BossSkillSeries>().First();
        var heard = new HashSet<AudioClip>();
        for (int i = 0; i < 20; i++)
        {
            reel.Install(boss);
            heard.Add(reel.sfxShot);
        }
        Assert.Equal(reel.listRandomSfxShot.ToHashSet(), heard);
    }

    /// <summary>Whoever is faster is there sooner.</summary>
    [Fact]
    public void ABouncerCoversTheSameWayAtEveryLevel()
    {
        float WayAt(int level)
        {
            var boss = Meet("battle/bosses/pinchwinch", level: level);
            var ball = boss.Skills.OfType<BossSkillBounce>().Single();
            var steps = boss.Bounce(Vector2.Normalize(new(0.8f, -0.6f)), ball.bouncingAttackMoveSpeed, ball.bouncingAttackDuration, new(-2), new(2));
            boss.StopRoutines();
            var flight = boss.StartRoutine(steps);
            float way = 0;
            for (var last = boss.Object.Position; !flight.IsDone; last = boss.Object.Position)
            {
                world.Frames(1);
                way += Vector2.Distance(last, boss.Object.Position);
            }
            return way;
        }

        Assert.Equal(WayAt(36), WayAt(140), 0.2f);
    }

    [Fact]
    public void HisBallsTurnAsFastAsHisLevelMakesHim()
    {
        float SpeedAt(int level)
        {
            var boss = Meet("battle/bosses/coilcousin", level: level);
            var wheel = boss.Skills.OfType<BossBalls>().Single();
            wheel.isResting = false;
            float from = wheel.Object.Rotation;
            world.Frames(30);
            return MathF.Abs(Angles.Difference(from, wheel.Object.Rotation)) * 2 / boss.moveSpeedMultiplierThisLevel;
        }

        Assert.Equal(100, SpeedAt(30), 1f);
        Assert.Equal(100, SpeedAt(120), 1f);
    }

    /// <summary>Floor 4 and up, half of the time for who has five ships or more.</summary>
    [Theory]
    [InlineData(4, 6, 0.2f, 0.8f)]
    [InlineData(4, 0, 0, 0)]
    [InlineData(3, 6, 0, 0)]
    public void FarFloorsOfTheExpeditionMakeBossesAngryEarlier(int floor, int ships, float least, float most)
    {
        var boss = Meet("battle/bosses/kilnfather");
        var save = DataManager.Instance;
        save.eventExpeditionaryData = new();
        save.mountData.listMountDetail = [.. Enumerable.Range(0, ships).Select(_ => new MountDetail { hasSummoned = true })];
        (GameSetting.gamePlayMode, GameSetting.CurrentMapExpedition) = (GamePlayMode.Expeditionary, floor);
        int angry = 0;
        for (int i = 0; i < 40; i++)
        {
            boss.ResetData();
            boss.Install(10, 80, 0);
            (boss.state, boss.Object.Position) = (IEnemyController.State.attack, boss.standing);
            Hurt(boss, boss.maxHp * 0.45f);
            angry += boss.isPerformingAngry ? 1 : 0;
        }
        Assert.InRange(angry / 40f, least, most);
    }

    [Theory]
    [InlineData(true, 0.8f)]
    [InlineData(false, 1)]
    public void TheRightShellHurtsHimAndTwoWrongOnesEndTheGame(bool findsHim, float left)
    {
        var boss = Meet("battle/bosses/thimblerook-easy");
        var game = boss.Skills.OfType<BossSkillShellGame>().Single();
        // Its own shots would play along.
        GamePlayManager.instance.Mount.Object.Position = new(0, -20);
        boss.Order(game);
        for (int i = 0; i < 60 * 15 && !(game.Helpers.Count == 3 && game.Helpers.All(shell => !shell.isUntouchable)); i++)
        {
            // Nothing reaches him or a shell while they are shuffled.
            foreach (var enemy in game.Helpers.ToArray())
                enemy.SetUpHit(new() { isInstalled = true, style = IBulletInfo.BulletStyle.skill, valueDetail = { damageBasic = 1 } }, default);
            world.Frames(1);
        }
        Assert.Equal(3, game.Helpers.Count);
        foreach (var shell in game.Helpers.Where(shell => shell.Object.Find("Figure/feet").Active == findsHim).ToArray())
            Hit(shell, shell.maxHp * 10);
        world.Frames(120);
        Assert.Equal(left, boss.ratioCurrentHp, 3);
        Assert.Empty(game.Helpers);
        Assert.True(boss.IsInsideView);
    }

    [Fact]
    public void WhoIsCalledAwayWhileHeHidesIsAsLargeAsBefore()
    {
        var boss = Meet("battle/bosses/thimblerook-easy");
        var size = boss.Object.LocalScale;
        boss.Order(boss.Skills.OfType<BossSkillShellGame>().Single());
        for (int i = 0; i < 60 * 15 && boss.Object.LocalScale.X > size.X / 2; i++)
            world.Frames(1);
        Assert.True(boss.Object.LocalScale.X <= size.X / 2);
        boss.Order(boss.ultimate);
        world.Frames(3);
        Assert.Equal((boss.ultimate, size), (boss.CurrentSkill, boss.Object.LocalScale));
    }

    [Theory]
    [InlineData(0.61f, 5)]
    [InlineData(0.59f, 6)]
    [InlineData(0.21f, 6)]
    [InlineData(0.19f, 7)]
    public void HisFansGrowWithHisDamage(float share, int feathers)
    {
        var boss = Meet("battle/bosses/thimblerook-easy");
        boss.StopRoutines();
        boss.TakeDamage(new(), boss.maxHp * (1 - share));
        var wings = boss.Object.Find("Wings").Get<IGunOfBossController>();
        wings.SetUpStopShot();
        boss.ClearShots(null);
        wings.SetUpShot();
        world.Frames(2);
        Assert.Equal(feathers, wings.BulletsInAir);
    }

    [Fact]
    public void EveryShapeComesHoweverHardHeIsHitAndNothingHurtsHimInBetween()
    {
        var boss = Meet("battle/bosses/grandsnore");
        var seen = new List<string>();
        for (int i = 0; i < 60 * 60 && boss.hp > 0; i++)
        {
            if (seen.LastOrDefault() != boss.Form.title)
                seen.Add(boss.Form.title);
            float before = boss.hp;
            bool isChanging = boss.CurrentSkill is BossForm && !boss.canBeDamaged;
            Hurt(boss, boss.maxHp);
            Assert.True(!isChanging || boss.hp == before);
            world.Frames(1);
        }
        Assert.Equal(["Asleep", "Without his cap", "Awake", "The clock"], seen);
        Assert.Equal(IEnemyController.State.die, boss.state);
    }

    /// <summary>The pillow goes; what he has swallowed stays.</summary>
    [Fact]
    public void TheClockDropsOutOfThePillow()
    {
        var boss = Meet("battle/bosses/grandsnore");
        while (boss.phase < 4)
        {
            Hurt(boss, boss.maxHp);
            world.Frames(1);
        }
        var clock = boss.Skills.OfType<BossForm>().Last();
        var pillow = boss.Object.Find("Awake");
        float highest = 0;
        world.RunUntil(() => boss.Form == clock);
        for (; boss.CurrentSkill == clock; world.Frames(1))
        {
            Assert.True(boss.IsInsideView);
            highest = MathF.Max(highest, pillow.Active ? pillow.Position.Y : 0);
        }
        Assert.InRange(highest, 7.6f, 12);
        Assert.False(pillow.Active);
    }

    [Fact]
    public void EachShapeBeginsWithADeedOfItsOwn()
    {
        var boss = Meet("battle/bosses/grandsnore");
        foreach (string title in (string[])["Whip", "Slippers", "Four barrels", "Minute hand"])
        {
            for (int i = 0; i < 60 * 20 && boss.CurrentSkill is null or BossForm; i++)
                world.Frames(1);
            Assert.Equal(title, boss.CurrentSkill.title);
            for (int i = 0; i < 60 && boss.CurrentSkill is not BossForm && title != "Minute hand"; i++)
            {
                Hurt(boss, boss.maxHp * 0.2f);
                world.Frames(1);
            }
        }
    }

    [Fact]
    public void HeFiresOnceForEachPhaseAndOnlyFromBehindHisBoulder()
    {
        var boss = Meet("battle/bosses/barnuncle");
        var boulder = boss.Skills.OfType<BossSkillBoulder>().Single();
        var gun = (GunController)boulder.shots.guns[0];
        int Most(int frames, bool isBroken)
        {
            int most = 0;
            for (int i = 0; i < frames; i++)
            {
                foreach (var rolling in isBroken ? boulder.Helpers.ToArray() : [])
                    rolling.SetUpHit(new() { isInstalled = true, style = IBulletInfo.BulletStyle.skill }, default);
                world.Frames(1);
                most = Math.Max(most, gun.BulletsInAir);
            }
            return most;
        }

        GamePlayManager.instance.Mount.Object.Position = new(0, -20);
        Assert.Equal(3, Most(60 * 15, isBroken: false));
        Most(60 * 5, isBroken: true);
        Assert.Equal(0, Most(60 * 15, isBroken: true));
    }

    [Theory]
    [InlineData(1, 8)]
    [InlineData(0.6f, 12)]
    [InlineData(0.3f, 16)]
    public void HisBoulderBurstsIntoMoreTheWeakerHeIs(float share, int bullets)
    {
        var boss = Meet("battle/bosses/barnuncle");
        GamePlayManager.instance.Mount.Object.Position = new(0, -20);
        Hurt(boss, boss.maxHp * (1 - share));
        var boulder = boss.Skills.OfType<BossSkillBoulder>().Single();
        world.RunUntil(() => boulder.Helpers.Count > 0);
        Hit(boulder.Helpers[0], boulder.Helpers[0].maxHp * 9);
        world.RunUntil(() => boulder.Helpers.Count == 0);
        world.Frames(2);
        Assert.Equal(bullets, boss.Object.Find("Ring").Get<IGunOfBossController>().BulletsInAir);
    }

    /// <summary>One of them has left the view already when he orders them to march.</summary>
    [Fact]
    public void AMarchBeginsWithWhoIsThere()
    {
        var boss = Meet("battle/bosses/coilcousin");
        var jumpers = boss.Skills.OfType<BossSkillJumpers>().Single();
        boss.Order(boss.Skills.OfType<BossSkillMarch>().First());
        world.RunUntil(() => jumpers.Helpers.Count > 4);
        jumpers.Helpers[1].Do(jumpers.Helpers[1].MoveTo(new(0, -9), 0.1f));
        world.Frames(60 * 10);
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void TwoBodiesShareOneBarAndTheBossFallsWithTheLast()
    {
        var boss = Meet("battle/bosses/kilnfather");
        var frame = boss.Skills.OfType<BossFrame>().Single();
        IBossUnderlingController Body(float share)
        {
            var body = frame.Create(new(share, 1));
            body.shareOfBoss = share;
            body.Embody(boss);
            return body;
        }

        var (large, small) = (Body(0.7f), Body(0.3f));
        boss.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = 100 } }, default);
        Assert.Equal(boss.maxHp, boss.hp);
        // More than it has: the other body loses nothing.
        Hit(large, boss.maxHp);
        Assert.Equal(0.3f, boss.ratioCurrentHp, 3);
        world.Frames(120);
        Assert.Equal(IEnemyController.State.attack, boss.state);
        Hit(small, boss.maxHp * 0.1f);
        Assert.InRange(boss.ratioCurrentHp, 0.1f, 0.29f);
        // Whoever shoots the last one has killed the boss, too.
        var fallen = new List<IEnemyController>();
        small.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = boss.maxHp }, callbackKillEnemy = fallen.Add }, default);
        Assert.Equal([small, boss], fallen);
        Assert.Equal(IEnemyController.State.die, boss.state);
        world.Frames(60 * 10);
        Assert.Equal(1, ends);
        Assert.Empty(GamePlayManager.instance.enemyContainer.listEnemies);
    }

    /// <summary>Seven bodies in all, each a seventh of the bar, in whatever order they are shot.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ABroodBreaksIntoPairsAndThenIntoSingleOnes(int seed)
    {
        var random = new Random(seed);
        var boss = Meet("battle/bosses/bickerbrood");
        for (int fallen = 0; fallen < 7; fallen++)
        {
            Assert.Equal(1 - fallen / 7f, boss.ratioCurrentHp, 2);
            Assert.Equal(IEnemyController.State.attack, boss.state);
            // Those that still fly to their places cannot be hit.
            foreach (var body in boss.Bodies.Where(body => !body.canBeDamaged).ToList())
                Hit(body, body.maxHp);
            world.Frames(120);
            foreach (var body in boss.Bodies)
                body.SetUpBurned(1, 5);
            Hit(boss.Bodies[random.Next(boss.Bodies.Count)], boss.maxHp * 3);
            world.Frames(1);
        }
        Assert.Equal(IEnemyController.State.die, boss.state);
        Assert.Equal(1, GamePlayManager.instance.collectionInfo.numMonstersPoisoned);
        world.Frames(60 * 10);
        Assert.Equal(1, ends);
        Assert.Empty(GamePlayManager.instance.enemyContainer.listEnemies);
    }

    /// <summary>Bosses hold out against what finishes others at their last, with each of their bodies.</summary>
    [Theory]
    [InlineData("battle/bosses/bickerbrood")]
    [InlineData("battle/bosses/kilnfather")]
    public void NobodyFinishesABossBeforeHisTime(string path)
    {
        var boss = Meet(path);
        IEnemyController target = boss.Bodies.Count > 0 ? boss.Bodies[0] : boss;
        target.hp = target.maxHp * 0.05f;
        float damage = new IBulletInfo { parameterBonusFromHost = new() { killIfPercentHpOfEnemyRemain = 8 }, valueDetail = { damageBasic = 1 } }.GetTotalDamage(target, default);
        Assert.True(damage < target.hp);
    }

    [Fact]
    public void ABroodThatWasHurtInAnEarlierBattleIsNotWholeAgain()
    {
        var boss = Meet("battle/bosses/bickerbrood", shareLeft: 0.4f);
        world.RunUntil(() => boss.Bodies[0].canBeDamaged);
        Hit(boss.Bodies[0], 1);
        Assert.Equal(0.4f, boss.ratioCurrentHp, 2);
        Hit(boss.Bodies[0], boss.maxHp);
        Assert.Equal(0.4f * 6 / 7, boss.ratioCurrentHp, 2);
    }

    /// <summary>Maps name them, other modes draw them by number.</summary>
    [Theory]
    [InlineData("battle/waves/boss/thimblerook", "thimblerook", "unknown")]
    [InlineData("battle/waves/boss/auntumbra-cross-fire", "auntumbra-cross", "fire")]
    [InlineData("Prefabs/Gameplay/Waves/WaveBoss/WaveBoss02", "thimblerook", "unknown")]
    [InlineData("Prefabs/Gameplay/Waves/WaveBossEasy/WaveBoss02Easy", "thimblerook-easy", "unknown")]
    [InlineData("Prefabs/Gameplay/Waves/WaveMiniBoss/WaveMiniBoss01", "gapecockle", "unknown")]
    public void EveryBossHasAWave(string path, string boss, string element)
    {
        var wave = GamePlayModeInfo.LoadWave(path);
        Assert.Equal("battle/bosses/" + boss, Assert.Single(wave.monsters).defaultPrefab.Path);
        Assert.Equal(element, wave.element.ToString());
    }

    /// <summary>The tutorial says when he begins, and what becomes of him after his last deed.</summary>
    [Fact]
    public void InTheTutorialTheParcelWaitsForItsCues()
    {
        var boss = Meet("battle/bosses/parcel", GamePlayMode.Tutorial);
        var cue = boss.Skills.OfType<BossCue>().Single();
        int ended = 0;
        cue.onEndOfScript += () => ended++;
        world.Frames(60 * 10);
        Assert.False(boss.canBeDamaged);
        Assert.Single(GamePlayManager.instance.enemyContainer.listEnemies);

        cue.Tutorial_ControlRoutine();
        world.Frames(60 * 3);
        Assert.True(boss.canBeDamaged);
        Assert.True(GamePlayManager.instance.enemyContainer.listEnemies.Count > 5);
        Hurt(boss, boss.maxHp * 2);
        Assert.InRange(boss.ratioCurrentHp, 0.09f, 1);
        for (int i = 0; i < 60 * 60 && ended == 0; i++)
            world.Frames(1);
        world.Frames(60 * 10);
        Assert.Equal(1, ended);
        Assert.False(boss.canBeDamaged);
        Assert.Equal(boss.CurrentSkill, cue);
    }

    /// <summary>However quickly he is beaten, the player sees each of his phases; what is left of the second ends at once.</summary>
    [Theory]
    [InlineData(0.12f, 0)]
    [InlineData(0.5f, 0.38f)]
    public void TheParcelShowsHisPresentsBeforeHisLastTrick(float first, float then)
    {
        var boss = Meet("battle/bosses/parcel", GamePlayMode.Tutorial);
        boss.Skills.OfType<BossCue>().Single().Tutorial_ControlRoutine();
        world.Frames(60);
        Hurt(boss, boss.maxHp * (1 - first));
        var presents = boss.Skills.OfType<BossSkillPresents>().Single();
        world.RunUntil(() => presents.HasPresents);
        Assert.Equal(2, presents.Helpers.Count);
        world.RunUntil(() => then == 0 || presents.Helpers.Count > 2);
        Hurt(boss, boss.maxHp * then);
        int frames = 0;
        for (; boss.CurrentSkill is not BossSkillFinale; frames++)
            world.Frames(1);
        Assert.InRange(frames, 0, 80);
    }

    [Fact]
    public void ItsLastPhaseIsFasterOnce()
    {
        var boss = Meet("battle/bosses/bobbiniece");
        float before = boss.attackSpeedMulplierThisLevel;
        Hurt(boss, boss.maxHp * 0.5f);
        Assert.Equal(before, boss.attackSpeedMulplierThisLevel);
        Hurt(boss, boss.maxHp * 0.3f);
        Hurt(boss, boss.maxHp * 0.1f);
        Assert.Equal(before * boss.multiplySpeed, boss.attackSpeedMulplierThisLevel, 3);
    }

    [Fact]
    public void WhoFallsWhileHeHasVanishedFallsWhereHeWas()
    {
        var boss = Meet("battle/bosses/magnate");
        boss.Order(boss.Skills.First(skill => skill is BossSkillRecall));
        for (int i = 0; i < 600 && boss.Object.Position.Y < 50; i++)
            world.Frames(1);
        Assert.False(boss.IsInsideView);
        boss.SetUpDie();
        world.Frames(2);
        Assert.True(boss.IsInsideView);
    }

    /// <summary>Of poison, above the view in a leap or below it after a ram. His gold was lost there.</summary>
    [Theory]
    [InlineData("clawfoot", typeof(BossSkillLeap))]
    [InlineData("gavelgrim", typeof(BossSkillDash))]
    [InlineData("doorwheel", typeof(BossSkillDash))]
    public void WhoDiesOutOfSightComesBackToFall(string name, Type skill)
    {
        var boss = Meet("battle/bosses/" + name);
        boss.Order(boss.Skills.First(skill.IsInstanceOfType));
        world.RunUntil(() => !boss.IsInsideView);
        boss.SetUpPoison(new IBulletInfo { isInstalled = true }, 5, 1e9f);
        bool? isSeen = null;
        GamePlayManager.Current.callbackManager.callbackEnemyDie += () => isSeen ??= boss.IsInsideView;
        world.RunUntil(() => isSeen != null);
        Assert.True(isSeen);
    }

    /// <summary>Poison works on where he is. The sign of his rage would hang in an empty sky.</summary>
    [Fact]
    public void WhoHasVanishedRagesWhenHeIsBack()
    {
        var boss = Meet("battle/bosses/magnate");
        boss.Order(boss.Skills.First(skill => skill is BossSkillRecall));
        world.RunUntil(() => boss.Object.Position.Y > 50);
        Hurt(boss, boss.maxHp * 0.8f);
        Assert.False(boss.isPerformingAngry);
        world.RunUntil(() => boss.IsInsideView);
        Hurt(boss, 1);
        Assert.True(boss.isPerformingAngry);
    }

    [Fact]
    public void AFightThatWasLeftDoesNotReachIntoTheNext()
    {
        var juggler = Meet("battle/bosses/coilcousin");
        var balls = juggler.Skills.OfType<BossBalls>().Single();
        world.RunUntil(() => balls.isResting && balls.Helpers.Count > 3);
        foreach (var ball in balls.Helpers)
            ball.Object.Despawn();
        Pools.DespawnAll();
        Assert.Empty(world.Log.Errors);
        foreach (string skill in (string[])["Comb", "Hive"])
        {
            var boss = Meet("battle/bosses/kilnfather");
            boss.Order(boss.Skills.First(other => other.Object.Name.Contains(skill, StringComparison.Ordinal) || other.title.Contains(skill, StringComparison.Ordinal)));
            world.Frames(90);
            Pools.DespawnAll();

            boss = Meet("battle/bosses/kilnfather");
            world.Frames(60);
            Hurt(boss, boss.hp);
            world.Frames(60 * 20);
            Assert.Equal(1, ends);
            Assert.Empty(GamePlayManager.instance.enemyContainer.listEnemies);
            ends = 0;
        }
    }

    [Fact]
    public void HerHandsCatchShotsAndNothingHurtsThem()
    {
        var boss = Meet("battle/bosses/millmother");
        Assert.Equal(2, boss.limbs.Count);
        int caught = 0;
        foreach (var hand in boss.limbs)
        {
            var touched = hand.mainCollider.Owner<ICharacterController>();
            foreach (var style in (IBulletInfo.BulletStyle[])[IBulletInfo.BulletStyle.normal, IBulletInfo.BulletStyle.skill])
            {
                touched.OnParticleTriggerEnter2D(new()
                {
                    bulletInfo = new() { isInstalled = true, style = style, valueDetail = { damageBasic = boss.maxHp, slowChance = 100, timeSlow = 9, percentSpeedSlow = 50 }, callbackSelfDestruction = () => caught++ },
                });
            }
            Assert.True(hand is { IsFighting: true, isSlow: false });
        }
        Assert.Equal(2, caught);
        Assert.Equal(boss.maxHp, boss.hp);
    }

    /// <summary>Whichever of his bodies it touches, and each shot into one, though the pot touches some of them first.</summary>
    [Theory]
    [InlineData("auntumbra")]
    [InlineData("bickerbrood")]
    public void AlchemyTurnsTheShotsOfABossIntoCoins(string name)
    {
        var boss = Meet("battle/bosses/" + name);
        world.RunUntil(() => boss.canBeDamaged || boss.Bodies.Any(body => body.canBeDamaged));
        var touched = boss.Bodies.FirstOrDefault()?.Object.Position ?? boss.Object.Position;
        var guns = new List<IGunOfBossController>();
        boss.Object.GetAllInChildren(guns, includeInactive: true);
        guns[0].StartClearAllBullets();
        for (int i = 0; i < 6; i++)
            guns[0].Emit(i < 3 ? touched + new Vector2(i - 1, 0) : new(i - 3, -3.5f), new(0, -1), 0.1f);
        int coins = Pools.Of(Constant.poolNameItem).CountSpawned;
        var brew = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<ClawController>(Assets.Load<Template>("battle/skills/shots/boil"), touched);
        brew.Install(new IBulletInfo { isInstalled = true, style = IBulletInfo.BulletStyle.skill, canPenetrated = true }, touched);
        world.Frames(18);
        Assert.Equal(coins + 6, Pools.Of(Constant.poolNameItem).CountSpawned);
    }

    /// <summary>One that lost its way must not end all his attacks.</summary>
    [Fact]
    public void HeDoesNotWaitForEverForAJumperThatStays()
    {
        var boss = Meet("battle/bosses/coilcousin");
        var jumpers = boss.Skills.OfType<BossSkillJumpers>().Single();
        boss.Order(jumpers);
        world.RunUntil(() => jumpers.Helpers.Count > 0);
        for (int second = 0; second < 60 && boss.CurrentSkill == jumpers; second++)
        {
            if (jumpers.Helpers.Count > 0)
                jumpers.Helpers[0].Do(jumpers.Helpers[0].MoveTo(default, 1));
            world.Frames(60);
        }
        Assert.NotEqual(jumpers, boss.CurrentSkill);
        Assert.Empty(jumpers.Helpers);
    }

    /// <summary>Arrived and ready to fight.</summary>
    private IBossController Meet(string path, GamePlayMode mode = GamePlayMode.StoryMode, float shareLeft = 1, int level = 80)
    {
        var boss = TestBattle.MeetBoss(world, path, level, shareLeft, mode);
        boss.Membership.OnFinished = _ => ends++;
        return boss;
    }

    private static void Hit(IEnemyController enemy, float damage) =>
        enemy.SetUpHit(new() { isInstalled = true, valueDetail = { damageBasic = damage } }, enemy.Object.Position);

    private static void Hurt(IBossController boss, float hp)
    {
        boss.TakeDamage(new(), hp);
        if (boss.hp <= 0)
            boss.SetUpDie();
    }
}
