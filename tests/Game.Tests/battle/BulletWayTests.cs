/*
 * Flies bullets, and things that follow, catch or pull, in a small world and checks where they are
 * after a counted number of frames. Where a test needs a bullet of the player it calls Send, which
 * takes one from the pool, installs it and starts its move; the test then advances the world and
 * reads the scene object. Flying lists what is spawned in that same pool. xUnit builds the class
 * anew for each case, so each has its own world, and Dispose fails a case whose log holds an
 * error.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Where bullets are, or point, after a while.</summary>
public sealed class BulletWayTests : IDisposable
{
    private readonly World world = new(seed: 1);

    public BulletWayTests() => new SceneObject("Battle").Add<StillBattle>();

    public void Dispose()
    {
        Assert.Empty(world.Log.Errors);
        world.Dispose();
    }

    /// <summary>Angles in degrees, 0 is up; a wall turns a heading into its mirror image.</summary>
    [Theory]
    [InlineData(-45, 2, 45)]
    [InlineData(60, -2, -60)]
    [InlineData(0, 2, 0)]
    public void WallsMirrorAHeading(float heading, float x, float after)
    {
        // Negative headings lean to the right: from x = 2 a bullet at -45 meets the wall before x
        // = 3 and comes back at 45, while a straight one keeps its 0.
        var bullet = Send<BouncingBulletController>("ally-oak", new(x, 0), heading, speed: 4);
        world.Frames(30);
        Assert.Equal(after, Angles.Difference(0, bullet.Object.Rotation), 0.01f);
        Assert.True(MathF.Abs(bullet.Object.Position.X) < 3);
    }

    [Fact]
    public void AMarkStaysBesideWhomItFollows()
    {
        var enemy = new SceneObject("Enemy") { Position = new(1, 2) };
        var mark = new SceneObject("Mark").Add<CrosshairTargetController>();
        mark.zoomsIn = false;
        mark.SetTransformToFollow(enemy);
        mark.SetOffset(new(0, 0.5f));
        mark.Activate(true);
        // No frame has run yet, so the mark must already be in place: (1, 2) plus the offset (0,
        // 0.5) is (1, 2.5). The later move is given one frame to be followed.
        Assert.Equal(new(1, 2.5f), mark.Object.Position);
        enemy.Position = new(-1, 3);
        world.Frame();
        Assert.Equal(new(-1, 3.5f), mark.Object.Position);
    }

    /// <summary>The fan lies around the orb's own heading.</summary>
    [Fact]
    public void AnOrbBurstsIntoAFanWhereItEnds()
    {
        // The step between rays is set after Send has started the move, which is early enough
        // because the fan is made only where the range of 1 ends.
        Send<FrozenOrbController>("ally-orb", default, 0, speed: 10, range: 1).dDegree = 20;
        world.Frames(9);
        // The orb came from the same pool, so the exact list of seven rays also proves that the
        // orb itself is gone.
        Assert.Equal([60f, 40, 20, 0, -20, -40, -60], Flying.Select(ray => MathF.Round(Angles.Difference(0, ray.Rotation))));
    }

    [Fact]
    public void AStoneTouchesDownAfterEachHopAndEndsWithTheLast()
    {
        // Range 4 at speed 4 makes a flight of one second for all four hops; the loop stops just
        // short of its end, and ten more frames go past it.
        var stone = Send<StoneSkippingBullet>("ally-stone", default, 0, speed: 4, range: 4);
        (stone.hops, stone.scaleAtTop) = (4, 2);
        var sizes = new List<float>();
        for (int frame = 0; frame < 56; frame++)
        {
            world.Frames(1);
            sizes.Add(stone.Object.LocalScale.X);
        }
        Assert.InRange(sizes.Max(), 1.7f, 2);
        Assert.InRange(sizes.Min(), 0.4f, 0.6f);
        // A top is larger than the size before it and no smaller than the one after, so two equal
        // sizes at a top count once. The first and last sizes lack a neighbour and are left out.
        Assert.Equal(4, Enumerable.Range(1, sizes.Count - 2).Count(i => sizes[i] > sizes[i - 1] && sizes[i] >= sizes[i + 1]));
        world.Frames(10);
        Assert.False(stone.Object.IsSpawned);
    }

    [Fact]
    public void AShellComesDownOnItsMarkEvenBeyondTheEdge()
    {
        var shell = Send<BulletBombController>("ally-mortar-shell", new(0, 3), 0, speed: 6, range: 4);
        // The mark is 4 above the start, at (0, 7). At speed 6 the way takes two thirds of a
        // second, which ends between frame 36 and frame 42.
        world.Frames(36);
        Assert.True(shell.Object.IsSpawned);
        world.Frames(6);
        Assert.False(shell.Object.IsSpawned);
    }

    [Fact]
    public void ATouchyKegBurstsWhenAnEnemysShotTouchesIt()
    {
        // The keg hardly moves, so a shot made at the origin touches it. The first six frames show
        // that it does not burst by itself.
        var keg = Send<BulletHitByBulletController>("gallery/bullets/ally-touchy", default, 0, speed: 0.1f);
        world.Frames(6);
        Assert.True(keg.Object.IsSpawned);
        var shot = new SceneObject("Shot") { Tag = Constant.tagBulletOfEnemy, Layer = world.Layers[BattleLayers.BulletOfEnemy] };
        shot.Add<Body>();
        shot.Add(new CircleCollider { Radius = 0.1f });
        world.Frames(6);
        Assert.False(keg.Object.IsSpawned);
    }

    /// <summary>On an arc above the well, of at most half a circle.</summary>
    [Theory]
    [InlineData(90, 45)]
    [InlineData(400, 90)]
    [InlineData(-5, 0)]
    public void AWellHoldsItsVictimsAboveIt(float range, float most)
    {
        var well = new SceneObject("Well").Add<GravityInfo>();
        float widest = 0;
        for (int i = 0; i < 200; i++)
        {
            var place = well.GetRandomFrontPosition(2, range);
            Assert.Equal(2, place.Length(), 4);
            // Straight up is 90 here, so this is the lean to either side: a range of 90 allows 45,
            // 400 is cut to half a circle, and -5 leaves no lean at all.
            widest = MathF.Max(widest, MathF.Abs(Angles.Of(place) - 90));
        }
        // The lower bound makes sure that the 200 draws use nearly the whole arc instead of
        // staying near its middle.
        Assert.InRange(widest, most * 0.9f, most + 0.01f);
    }

    /// <summary>Seconds of its pull; below 0 it lasts as long as the well is there.</summary>
    [Theory]
    [InlineData(0.5f, true)]
    [InlineData(-1, false)]
    public void AWellTellsWhenItsPullIsOver(float time, bool ends)
    {
        var well = new SceneObject("Well").Add<GravityInfo>();
        well.timeMagnet = time;
        var pull = well.SetMagnet();
        // A pull of half a second ends between the 20th and the 40th frame. One with a negative
        // time is ended only by switching off the well.
        world.Frames(20);
        Assert.False(pull.IsDone);
        world.Frames(20);
        Assert.Equal(ends, pull.IsDone);
        well.Object.Active = false;
        world.Frames(2);
        Assert.True(pull.IsDone);
    }

    [Fact]
    public void TheNearestShotOfAnEnemyIsFound()
    {
        var shots = Pools.Of(Constant.poolNameBulletsOfEnemy);
        var template = Assets.Load<Template>("battle/bullets/ally-dart")!;
        var near = shots.Spawn(template, new(1, 0), 0);
        shots.Spawn(template, new(0, 2), 0);
        // A shot exactly as far away as the radius still counts; with 0.9 the same shot is out of
        // reach.
        Assert.Equal(near, GamePlayManager.FindBulletOfEnemyInArea(default, 1));
        Assert.Null(GamePlayManager.FindBulletOfEnemyInArea(default, 0.9f));
    }

    /// <summary>Without speed it would stay for ever.</summary>
    [Fact]
    public void ABulletWithoutSpeedEnds()
    {
        Send<BulletController>("ally-dart", default, 0, speed: 0);
        Assert.Empty(Flying);
    }

    private static List<SceneObject> Flying => [.. Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.SelectMany(pool => pool.Spawned)];

    /// <summary>
    /// The order matters: speed is set after Install and before SetUpMove, which starts the move
    /// with it. The target lies range units from place along the heading, so (0, 3) with heading 0
    /// and range 4 aims at (0, 7). A name that begins with "gallery/" is taken as a whole path.
    /// What a test sets on the returned bullet comes after the start of its move.
    /// </summary>
    private static T Send<T>(string name, Vector2 place, float heading, float speed, float range = 12) where T : BulletController
    {
        var bullet = Pools.Of(Constant.poolNameBulletsOfPlayer).Spawn<T>(Assets.Load<Template>(name.StartsWith("gallery/") ? name : $"battle/bullets/{name}"), place, heading);
        bullet.Install(new IBulletInfo(), place + Angles.Rotate(new(0, range), heading));
        bullet.speed = speed;
        bullet.SetUpMove();
        return bullet;
    }
}
