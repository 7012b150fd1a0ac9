/*
 * Checks the flight, hits and end of bullets from a BulletEmitter. Emitter makes one whose
 * handlers write to the shared event list, Foe puts up a circle to be hit, and the tests run
 * frames and compare the list with what is still live. The test framework makes a new instance for
 * each test, so world, events and bullet numbers start afresh.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class BulletTests
{
    private readonly World world = new(1);
    private readonly List<string> events = [];

    /// <summary>
    /// The fate is the answer to each hit and decides whether the bullet flies on. Tests may
    /// replace Hit afterwards.
    /// </summary>
    private BulletEmitter Emitter(BulletFate fate)
    {
        var emitter = new SceneObject("gun").Add<BulletEmitter>();
        emitter.Size = 0.5f;
        emitter.Hit = (ref bullet, other) =>
        {
            events.Add($"{bullet.Id} hits {other.Object.Name}");
            return fate;
        };
        emitter.Ended = (ref bullet) => events.Add($"{bullet.Id} ends");
        return emitter;
    }

    private static SceneObject Foe(string name, float x)
    {
        var foe = new SceneObject(name) { Position = new(x, 0) };
        foe.Add<CircleCollider>();
        return foe;
    }

    [Fact]
    public void ABulletHitsTheFirstInItsWayEvenWhenItIsFast()
    {
        var emitter = Emitter(BulletFate.Ends);
        Foe("near", 1.7f);
        Foe("far", 4);
        // At this speed a bullet covers at least two units in a frame, more than the width of a
        // foe, so its whole way has to be tested and not just where it lands.
        emitter.Emit(new(2, 0), 120);
        // A bullet in flight must not follow its emitter.
        emitter.Object.Position = new(0, 5);
        world.Frames(10);
        Assert.Equal(["1 hits near", "1 ends"], events);
        Assert.Equal(0, emitter.Count);
    }

    [Fact]
    public void APiercingBulletHitsOnceForEachContact()
    {
        var emitter = Emitter(BulletFate.Pierces);
        var foe = Foe("foe", 2);
        emitter.Emit(Vector2.UnitX, 4);
        world.Frames(60);
        Assert.Equal(["1 hits foe"], events);
        // After 60 frames the bullet is near x = 4 and has left the foe. Meeting it again counts
        // as a new contact, and so does the third meeting, after one frame apart.
        foe.Position = new(4.2f, 0);
        world.Frame();
        foe.Position = new(0, 3);
        world.Frame();
        foe.Position = new(4.3f, 0);
        world.Frame();
        Assert.Equal(["1 hits foe", "1 hits foe", "1 hits foe"], events);
    }

    [Fact]
    public void BulletsEndWithTheirLifeOrOutsideTheArea()
    {
        var emitter = Emitter(BulletFate.Ends);
        emitter.Emit(Vector2.UnitX, 1).Life = 0.5f;
        emitter.Emit(Vector2.UnitY, 10);
        emitter.Emit(Vector2.Zero, 0);
        // 29 frames are just under the life of 0.5 s, and the second bullet has risen less than
        // five units. The third stands still and outlives both.
        world.Frames(29);
        Assert.Empty(events);
        world.Frames(31);
        Assert.Equal(["1 ends", "2 ends"], events);
        Assert.Equal(3u, emitter.Live[0].Id);
    }

    [Fact]
    public void AHitMayShootAgainAndClearEverything()
    {
        var emitter = Emitter(BulletFate.Ends);
        Foe("foe", 0);
        emitter.Hit = (ref bullet, _) =>
        {
            // Shooting from inside the handler adds bullets while the emitter is still going
            // through them. They start on the foe, yet must not hit in this frame, or they would
            // split as well.
            for (int i = 0; i < 100; i++)
                emitter.Emit(bullet.Position, Vector2.UnitY, 3).Record = "split";
            return BulletFate.Ends;
        };
        emitter.Emit(Vector2.UnitX, 1);
        world.Frame();
        Assert.Equal(100, emitter.Count);
        Assert.All(emitter.Live.ToArray(), bullet => Assert.Equal("split", bullet.Record));
        emitter.Hit = (ref _, _) =>
        {
            // The bullet being handled is cleared too, and its fate is still returned afterwards;
            // the count must end at 0 all the same.
            emitter.Clear();
            return BulletFate.Ends;
        };
        world.Frame();
        Assert.Equal(0, emitter.Count);
    }

    [Fact]
    public void ASwayingBulletComesBackToItsWay()
    {
        var emitter = Emitter(BulletFate.Ends);
        emitter.Sway = 0.5f;
        emitter.Emit(Vector2.UnitX, 2);
        world.Frames(15);
        // The sway is widest after a quarter of a second and back at zero after half a second,
        // while the way forward stays 2 * 0.5 = 1.
        Assert.Equal(0.5f, emitter.Live[0].Position.Y, 0.01);
        world.Frames(15);
        Assert.Equal(0, emitter.Live[0].Position.Y, 0.01);
        Assert.Equal(1, emitter.Live[0].Position.X, 0.01);
    }
}
