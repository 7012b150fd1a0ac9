/*
 * Checks laser guns from their warning to their fading, and how they take pauses, stops, bends and
 * special skills. AddBeam puts a gun from a template under a StillBattle and installs it. A test
 * then starts it with one of the set-up calls, steps the world and reads IsLit, the state, the
 * points of the line or the hits a Target has counted. Timing is measured in frames, so the
 * expected ranges depend on the guns' timing fields. Errors in the log fail a test when it is
 * disposed.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>What burns or strikes without flying.</summary>
public sealed class BeamTests : IDisposable
{
    private readonly World world = new(seed: 1);
    /// <summary>
    /// Field initialisers run from top to bottom, so the world is there before the battle's object
    /// is made.
    /// </summary>
    private readonly StillBattle battle = new SceneObject("Battle").Add<StillBattle>();

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    [Fact]
    public void ABeamWarnsThenHurtsTenTimesASecondUntilItIsPausedOrStopped()
    {
        // With a length of 4 the beam reaches the target at 2 but not the one at 6, which must
        // stay unhurt to the end.
        var near = AddTarget(new(0, 2));
        var far = AddTarget(new(0, 6));
        var gun = AddBeam("ally-beam-surge");
        (gun.timeToGrow, gun.timeToBurn, gun.length) = (0, 0, 4);
        gun.SetUpShot();
        // The beam is still warning after 28 frames. The next 60 bring 8 to 11 hits, ten a second
        // less what remains of the warning.
        world.Frames(28);
        Assert.Equal((0, false), (near.Hits, gun.IsLit));
        world.Frames(60);
        Assert.InRange(near.Hits, 8, 11);

        gun.PauseShot();
        int before = near.Hits;
        world.Frames(60);
        // A shot set up during a pause changes the state but lights nothing until ResumeShot. Only
        // 4 to 6 hits follow in 60 frames, because the beam warns anew before it burns.
        gun.SetUpShot();
        Assert.Equal((before, false, IGunController.State.shot), (near.Hits, gun.IsLit, gun.currentState));
        gun.ResumeShot();
        world.Frames(60);
        Assert.InRange(near.Hits - before, 4, 6);

        gun.SetUpStopShot();
        before = near.Hits;
        world.Frames(30);
        Assert.Equal((before, 0, IGunController.State.none), (near.Hits, far.Hits, gun.currentState));
        Assert.DoesNotContain(gun.lineRendererOfBullets, line => line.Enabled);
    }

    [Fact]
    public void ABeamGrowsOrFollowsPoints()
    {
        var target = AddTarget(new(0, 5));
        var gun = AddBeam("ally-beam-surge");
        gun.timeToBurn = 0;
        // The last argument is the length the beam grows to, as its end at (0, 8) shows. The
        // target at 5 is unhurt after 30 frames and has been hit by 70.
        gun.SetupShotScale(1, 0.5f, 8);
        world.Frames(30);
        Assert.Equal(0, target.Hits);
        world.Frames(40);
        Assert.True(target.Hits > 0);
        Assert.Equal(new(0, 8), gun.lineRendererOfBullets[0].Points[^1]);

        gun.SetUpStopShotNow();
        gun.SetupShotWithPoints([new(0, 0), new(1, 1), new(2, 1)]);
        // Right after the call the line has only its first point, and the others are added within
        // the next frames.
        Assert.Single(gun.lineRendererOfBullets[0].Points);
        world.Frames(5);
        Assert.Equal([new(0, 0), new(1, 1), new(2, 1)], gun.lineRendererOfBullets[0].Points);
    }

    /// <summary>And then it has its own direction again.</summary>
    [Fact]
    public void ASweepingBeamFadesWhereItHasBurnt()
    {
        var gun = AddBeam("ally-beam-spark");
        gun.SetUpShot();
        world.RunUntil(() => gun.IsLit);
        float last = 0;
        for (; gun.IsVisible; world.Frame())
        {
            if (gun.IsLit)
                last = gun.Object.Rotation;
            else
                Assert.Equal(last, gun.Object.Rotation, 0.1f);
        }
        // The last angle must exceed 20 degrees, or a beam that never turned would pass the loop
        // as well.
        Assert.Equal((true, 0), (MathF.Abs(last) > 20, gun.Object.Rotation));
    }

    /// <summary>The ship has taken another gun.</summary>
    [Fact]
    public void ABeamThatFadedWhenItsGunWasPutAwayIsGoneWhenThatIsBack()
    {
        var gun = AddBeam("ally-beam-spark");
        gun.SetUpShot();
        world.RunUntil(() => gun.IsLit);
        world.Frames(5);
        gun.SetUpStopShot();
        Assert.True(gun.IsVisible);
        // No frame passes between these lines, so it is the switching off and on that ends the
        // fading, not time.
        gun.Object.Active = false;
        gun.Object.Active = true;
        Assert.False(gun.IsVisible);
    }

    /// <summary>Points of a curve lie farther apart than the least distance; a kink comes in where the curve first rises above it.</summary>
    [Theory]
    [InlineData("0,0 0,1", 0.5f, "", "0,0 0,0.51")]
    [InlineData("0,0 0,0.15", 0.2f, "", "0,0")]
    [InlineData("0,0 0,1", 0.5f, "2,0.4", "0,0 2,0.4 0,0.51")]
    [InlineData("0,0 0,1", 0.5f, "2,0.4 3,0.5", "0,0 2,0.4 0,0.51")]
    [InlineData("0,0 0,1", 0.5f, "2,3", "0,0 0,0.51")]
    public void ABentBeamIsSampledOnce(string curve, float minDis, string kinks, string expected)
    {
        // On a line up to 1 with a distance of 0.5, the first point beyond it is 0.51, and a third
        // would lie past the end. A kink at 0.4 goes in before 0.51. Of two kinks at 0.4 and 0.5
        // only the first is taken, and one at 3 is never reached.
        var sampled = GunLaserController.SampleCurve(new(SplineKind.Linear, [.. Points(curve)]), minDis, Points(kinks));
        // Zip stops at the shorter list, so a missing or extra point would go unnoticed without
        // comparing the counts.
        Assert.Equal(Points(expected).Count, sampled.Count);
        foreach (var (point, wanted) in sampled.Zip(Points(expected)))
            Assert.Equal(0, Vector2.Distance(point, wanted), 3);

        // Empty text gives an empty list, because empty entries are removed before parsing. The
        // invariant culture keeps the point as decimal mark on any machine.
        static List<Vector2> Points(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(point => point.Split(',').Select(number => float.Parse(number, System.Globalization.CultureInfo.InvariantCulture)).ToArray()).Select(xy => new Vector2(xy[0], xy[1]))];
    }

    /// <summary>A special skill sweeps shots away, beams too, and at once. One beam is one shot, however many touch it.</summary>
    [Fact]
    public void ASpecialSkillPutsOutTheBeamsOfEnemies()
    {
        var gun = AddBeam("foe-beam");
        gun.timeToBurn = 0;
        gun.SetupShotNow();
        world.Frames(5);
        Assert.True(gun.IsLit);
        // Three skills lie across the same beam, yet one destroyed shot is expected and not three.
        // Tag, layer and place are set before the collider is added.
        for (int i = 0; i < 3; i++)
            new SceneObject("Skill") { Tag = Constant.tagSkill, Layer = world.Layers[BattleLayers.Skill], Position = new(0, -2 - i) }.Add<CircleCollider>();
        world.Frames(5);
        Assert.Equal((false, IGunController.State.none, 1), (gun.IsLit, gun.currentState, battle.collectionInfo.numBulletsDestroyed));
    }

    private GunLaserController AddBeam(string name)
    {
        var gun = Assets.Load<Template>($"battle/guns/{name}").Instantiate<GunLaserController>(battle.Object);
        gun.Install(null, 1);
        return gun;
    }

    private static Target AddTarget(Vector2 at) => TestBattle.AddTarget<Target>(at);

    /// <summary>
    /// A hit is only counted and the inherited handling is not called, so the target takes any
    /// number of them. Contacts are passed on to the handler that enemies use for triggers.
    /// </summary>
    private sealed class Target : IEnemyController
    {
        public int Hits { get; private set; }

        public override void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit) => Hits++;

        protected override void OnContactEnter(Collider other) => OnEventTriggerEnter2D(other);
    }
}
