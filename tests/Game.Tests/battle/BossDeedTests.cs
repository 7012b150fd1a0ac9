using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What single deeds of bosses look like to the player.</summary>
public sealed class BossDeedTests : IDisposable
{
    private readonly World world = new(seed: 2);

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Also when the last blow still swings out: everybody sees each of them coming.</summary>
    [Theory]
    [InlineData("barnuncle", "Shot")]
    [InlineData("coilcousin", "Throw")]
    public void EachBlowIsWoundUp(string name, string clip)
    {
        TestBattle.Begin(world);
        var boss = Pools.Of(Constant.poolNameBoss).Spawn<IBossController>(Assets.Load<Template>("battle/bosses/" + name), default);
        boss.Install(10, 100, 0);
        int[] times = [.. Enumerable.Range(0, 3).Select(_ => TimeToStrike())];
        Assert.True(times[0] > 10);
        Assert.All(times, time => Assert.InRange(time, times[0] - 1, times[0] + 1));

        int TimeToStrike()
        {
            var blow = boss.Beside(boss.Act(clip));
            int frames = 0;
            for (; !blow.IsDone; frames++)
                world.Frames(1);
            return frames;
        }
    }

    [Fact]
    public void FromTheMiddleHeGoesToEitherSide()
    {
        var boss = Meet("barnuncle");
        boss.StopRoutines();
        boss.Object.Position = new(0, 2.4f);
        Assert.InRange(Enumerable.Range(0, 100).Count(_ => boss.NextPlace(new(-1, 2), new(1, 3)).X < 0), 30, 70);
    }

    /// <summary>Whichever of his bodies it meets.</summary>
    [Theory]
    [InlineData("barnuncle")]
    [InlineData("bickerbrood")]
    public void NothingFreezesABoss(string name)
    {
        var boss = Meet(name);
        foreach (var body in boss.Bodies.Append<IEnemyController>(boss))
        {
            body.SetUpFreeze(2, hasStunnedEffect: true);
            Assert.False(body.isFreeze);
        }
    }

    /// <summary>Wherever in the ring its place is: nobody could dodge what comes that fast.</summary>
    [Fact]
    public void CharmsGoRoundTheShipOnTheirWayIntoTheRing()
    {
        var boss = Meet("wardlock");
        var ship = GamePlayManager.instance.Mount.Object;
        var place = ship.Position;
        for (int turn = 0; turn < 5; turn++)
        {
            boss.Order(boss.Skills.OfType<BossSkillSiege>().Single());
            world.RunUntil(() => Charms().Any());
            for (int i = 0; i < 60; i++)
            {
                ship.Position = place;
                world.Frame();
                Assert.All(Charms(), charm => Assert.True(Vector2.Distance(charm.Position, place) > 2));
            }
            world.RunUntil(() => !Charms().Any());
        }

        static IEnumerable<SceneObject> Charms() => Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.Where(static pool => pool.Template.Name == "foe-lock").SelectMany(static pool => pool.Spawned);
    }

    /// <summary>A feather that somebody wipes away on its way shoots nothing loose.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnAppleDropsOnlyWhenItsFeatherHasReachedIt(bool isWiped)
    {
        var boss = Meet("thimblerook");
        var hail = boss.Skills.OfType<BossSkillHail>().First();
        boss.Order(hail);
        world.RunUntil(() => hail.gun.BulletsInAir > 0);
        var apples = hail.Helpers.ToDictionary(static apple => apple, static apple => apple.Object.Position.Y);
        if (isWiped)
            GamePlayManager.instance.SweepFoeShots();
        boss.StopRoutines();
        world.Frames(60);
        float fastest = apples.Max(static apple => apple.Value - apple.Key.Object.Position.Y);
        Assert.Equal(!isWiped, fastest > 2 * hail.speed * boss.bulletSpeedMultiplierThisLevel);
    }

    /// <summary>As long as all his other waits: a beginner has more time.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(150)]
    public void HisBeamWarnsAsHisLevelWants(int level)
    {
        var boss = Meet("coilcousin", level);
        var gaze = boss.Skills.OfType<BossSkillGaze>().First();
        var beam = (GunLaserController)gaze.guns[0];
        boss.StopRoutines();
        beam.SetUpStopShotNow();
        beam.SetUpShot();
        int frames = 0;
        for (; !beam.IsLit; frames++)
            world.Frame();
        Assert.Equal(beam.readyTime / boss.attackSpeedMulplierThisLevel, frames / 60f, 0.05f);
    }

    /// <summary>Called away while his star turns, he lets it swing back: its light does not flash up where nobody expects it.</summary>
    [Fact]
    public void NoBeamOfAStarJumps()
    {
        var boss = Meet("calabrother-frost");
        var beams = boss.Skills.OfType<BossSkillBeams>().Single();
        var beam = (GunLaserController)beams.guns[0];
        boss.Order(beams);
        world.RunUntil(() => MathF.Abs(beams.rotateHolder.LocalRotation) > 80);
        boss.Order(boss.ultimate);
        float before = beam.Object.Rotation;
        for (; beam.IsVisible; before = beam.Object.Rotation)
        {
            world.Frame();
            Assert.InRange(Angles.Difference(before, beam.Object.Rotation), -6, 6);
        }
        world.Frames(60);
        Assert.Equal(0, beams.rotateHolder.LocalRotation, 0.01f);
    }

    /// <summary>His own fire pushes him: by a unit with each swing, and slowly, trembling, while both rattles fire.</summary>
    [Theory]
    [InlineData("Swings", 0.9f, 1.1f)]
    [InlineData("Salvo", 0.2f, 1.2f)]
    public void TheGourdFeelsHisOwnFire(string title, float least, float most)
    {
        var boss = Meet("calabrother");
        var skill = boss.Skills.OfType<BossSkillVolleys>().Single(skill => skill.title == title);
        boss.Order(skill);
        var gun = (GunController)skill.guns[0];
        gun.StartClearAllBullets();
        world.RunUntil(() => gun.BulletsInAir > 0);
        float from = boss.Object.Position.Y, highest = from;
        for (int i = 0; i < 15 || gun.currentState == IGunController.State.shot; i++)
        {
            world.Frame();
            highest = MathF.Max(highest, boss.Object.Position.Y);
        }
        Assert.InRange(highest - from, least, most);
    }

    /// <summary>Also where he slides on before they are empty.</summary>
    [Theory]
    [InlineData("calabrother")]
    [InlineData("calabrother-lantern")]
    public void HisRattlesShakeHim(string name)
    {
        var boss = Meet(name);
        var salvo = boss.Skills.OfType<BossSkillVolleys>().Single(static skill => skill.title == "Salvo");
        boss.Order(salvo);
        var gun = (GunController)salvo.guns[0];
        gun.StartClearAllBullets();
        world.RunUntil(() => gun.BulletsInAir > 0);
        var places = new HashSet<Vector2>();
        for (int i = 0; i < 30; i++)
        {
            world.Frame();
            places.Add(boss.Object.Position);
        }
        Assert.Equal(30, places.Count);
    }

    /// <summary>It rolls along its loop, and the faster the faster it flies.</summary>
    [Theory]
    [InlineData(-1.5f, 1)]
    [InlineData(1.5f, 200)]
    public void HisBoomerangSpinsAsItFlies(float from, int level)
    {
        var boss = Meet("calabrother", level);
        var crest = boss.Skills.OfType<BossSkillBoomerang>().Single();
        boss.Order(crest);
        world.RunUntil(() => boss.CurrentSkill == crest);
        RotateSelf spin = null;
        while (spin == null)
        {
            boss.Object.Position = boss.Object.Position with { X = from };
            world.Frame();
            spin = Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.Where(static pool => pool.Template.Name == "foe-boomerang").SelectMany(static pool => pool.Spawned).FirstOrDefault()?.GetInChildren<RotateSelf>();
        }
        Assert.Equal(MathF.Sign(from) * 640 * boss.bulletSpeedMultiplierThisLevel, spin.speed, 0.1f);
    }

    /// <summary>One way, straight down, and the other way.</summary>
    [Theory]
    [InlineData(1f, 1)]
    [InlineData(0.5f, 0)]
    [InlineData(0.2f, -1)]
    public void HerStreamTurnsAsSheGrowsWeaker(float share, int way)
    {
        var boss = Meet("millmother");
        boss.TakeDamage(new(), boss.maxHp * (1 - share));
        boss.StopRoutines();
        GamePlayManager.instance.SweepFoeShots();
        var gun = boss.Object.Find("Whirls").Get<IGunOfBossController>();
        gun.SetUpStopShot();
        gun.SetUpShot();
        var headings = new List<float>();
        while (gun.currentState == IGunController.State.shot)
        {
            world.Frame();
            headings.AddRange(Pools.Of(Constant.poolNameBulletsOfEnemy).SubPools.SelectMany(static pool => pool.Spawned).Where(shot => Vector2.Distance(shot.Position, gun.Object.Position) < 0.15f).Select(shot => Angles.Difference(gun.Object.Rotation, shot.Rotation)));
        }
        Assert.Equal(way, MathF.Sign(MathF.Round(headings.TakeLast(2).Sum() - headings.Take(2).Sum())));
    }

    /// <summary>They go with her, and everybody sees it.</summary>
    [Fact]
    public void ShadesThatFallWithTheirBossFizzle()
    {
        var boss = Meet("auntumbra");
        var shades = boss.Skills.OfType<BossShades>().Single();
        world.RunUntil(() => shades.Waiting.Count > 2);
        int count = shades.Helpers.Count, before = Puffs();
        boss.TakeDamage(new(), boss.maxHp * 2);
        boss.SetUpDie();
        Assert.Empty(shades.Helpers);
        Assert.True(Puffs() - before >= count);

        static int Puffs() => Pools.Of(Constant.poolNameEffect).SubPools.Where(static pool => pool.Template.Name == "fizzle").Sum(static pool => pool.Spawned.Count);
    }

    /// <summary>His first shape comes as safely as the others.</summary>
    [Fact]
    public void NoSkillReachesTheSleeperBeforeHeHasTakenHisStand()
    {
        TestBattle.Begin(world).currentState = GamePlayManager.State.play;
        var boss = Pools.Of(Constant.poolNameBoss).Spawn<IBossController>(Assets.Load<Template>("battle/bosses/grandsnore"), default);
        boss.Install(10, 80, 0);
        boss.Run();
        var hit = new IBulletInfo { isInstalled = true, style = IBulletInfo.BulletStyle.skill, valueDetail = { damageBasic = 2000 } };
        for (; boss.state == IEnemyController.State.intro; world.Frame())
            boss.SetUpHit(hit, boss.Object.Position);
        Assert.Equal(boss.maxHp, boss.hp);
        boss.SetUpHit(hit, boss.Object.Position);
        Assert.True(boss.hp < boss.maxHp);
    }

    /// <summary>However his last deed had turned him: in the moment when he begins to fall nothing leaps.</summary>
    [Theory]
    [InlineData("barnuncle-restless", "Nephew")]
    [InlineData("coilcousin", "Spring-heels")]
    [InlineData("calabrother", "Belly first")]
    public void WhoFallsLooksWhereHeLooked(string name, string title)
    {
        var boss = Meet(name);
        var figure = boss.Object.Find("Figure");
        GamePlayManager.instance.Mount.Object.Position = new(2, -3);
        boss.Order(boss.Skills.First(skill => skill.title == title));
        world.RunUntil(() => boss.CurrentSkill?.title == title && (figure.LocalScale.X < 0 || MathF.Abs(boss.Object.Rotation) > 10));
        var (side, turned) = (MathF.Sign(figure.LocalScale.X), boss.Object.Rotation);
        boss.TakeDamage(new(), boss.maxHp * 2);
        boss.SetUpDie();
        for (int i = 0; i < 10; i++)
        {
            Assert.Equal(side, MathF.Sign(figure.LocalScale.X));
            Assert.Equal(turned, boss.Object.Rotation, 0.5f);
            world.Frame();
        }
    }

    /// <summary>A nail that a special skill has touched is gone, though it is still seen for a moment.</summary>
    [Fact]
    public void NobodyCallsBackANailThatIsWipedAway()
    {
        var boss = Meet("magnate");
        var recall = boss.Skills.OfType<BossSkillRecall>().Single();
        var gun = (GunController)recall.guns[0];
        boss.Order(recall);
        world.RunUntil(() => boss.CurrentSkill == recall && boss.Clips.State == recall.recallTrigger);
        Assert.True(gun.BulletsInAir > 0);
        new SceneObject("Skill") { Tag = Constant.tagSkill, Layer = world.Layers[BattleLayers.Skill] }.Add<CircleCollider>().Radius = 20;
        world.Frames(60);
        Assert.Equal(0, gun.BulletsInAir);
    }

    private IBossController Meet(string name, int level = 80) => TestBattle.MeetBoss(world, "battle/bosses/" + name, level);
}
