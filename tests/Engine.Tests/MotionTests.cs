/*
 * Checks movement: PathMover on its waypoints, the splines and curves below it, and template
 * copies that fly independently. Most tests build a mover and its path with Mover, call StartMove,
 * run a number of frames and compare positions or the list of events reached. Sixty frames are one
 * second, and a mover's speed is 1 unless set. Events are registered after StartMove, because
 * starting forgets those of the flight before.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class MotionTests
{
    private readonly World world = new(1);
    private readonly List<string> reached = [];

    private PathMover Mover(params Vector2[] points)
    {
        var path = new SceneObject("path").Add<WaypointPath>();
        path.Points = points;
        var mover = new SceneObject("mover").Add<PathMover>();
        mover.Path = path;
        return mover;
    }

    private void Report(PathMover mover)
    {
        for (int i = 0; i < mover.Path!.Count; i++)
        {
            // The callback runs later and needs its own number; the loop variable would by then
            // have its final value for all of them.
            int number = i;
            mover.OnWaypoint(i, () => reached.Add($"{number} at {world.Clock.Now:0.0}"));
        }
    }

    [Fact]
    public void AFlightReachesItsWaypointsInTimeAndIsOverAtItsEnd()
    {
        var mover = Mover(new(0, 0), new(2, 0), new(2, 2));
        // Waypoints are relative to the path's object, so the flight goes from (1, 1) to (3, 3).
        mover.Path!.Object.Position = new(1, 1);
        mover.Speed = 4;
        mover.StartMove();
        Assert.Equal(new Vector2(1, 1), mover.Object.Position);
        Report(mover);
        mover.OnEnd(() => reached.Add($"moving {mover.IsMoving}"));
        world.Frames(90);
        // Each leg is 2 long and takes half a second at speed 4. The first waypoint is still
        // reported although its event is added after the start, and the mover has already stopped
        // when the end is told.
        Assert.Equal(["0 at 0.0", "1 at 0.5", "2 at 1.0", "moving False"], reached);
        Assert.Equal(new Vector2(3, 3), mover.Object.Position);
    }

    [Fact]
    public void WhoLeavesForThePoolInFlightDoesNotDisturbTheNextFlier()
    {
        var path = Mover(new(0, 0), new(4, 0)).Path;
        var template = Template.Build("flier", made => made.Add<PathMover>());
        PathMover Fly(string name)
        {
            var flier = Pools.Of("fliers").Spawn<PathMover>(template, default);
            flier.StartMove(path!);
            flier.OnEnd(() => reached.Add(name));
            return flier;
        }
        var first = Fly("first");
        // Leaves in the middle of the flight, from within an event. Its end must never be
        // reported, neither then nor when a later flier comes out of the same pool.
        first.OnWaypoint(0, () => first.Object.Despawn());
        world.Frames(2);
        Assert.False(first.IsMoving);
        Fly("second");
        Fly("third");
        world.Frames(300);
        Assert.Equal(["second", "third"], reached);
    }

    [Fact]
    public void AnEventMayStartTheNextFlightAndEarlierEventsAreForgotten()
    {
        var mover = Mover(new(0, 0), new(1, 0));
        mover.StartMove();
        mover.OnEnd(() =>
        {
            reached.Add("end");
            mover.IsReversed = true;
            // Restarts from inside the end event. "end" must not come a second time, so the old
            // events have to be gone before the new flight ends.
            mover.StartMove();
            mover.OnEnd(() => reached.Add("back"));
        });
        world.Frames(240);
        Assert.Equal(["end", "back"], reached);
        Assert.Equal(Vector2.Zero, mover.Object.Position);
    }

    [Theory]
    [InlineData(PathLoop.Loop, "0 1 2 0 1 2 0")]
    [InlineData(PathLoop.PingPong, "0 1 2 1 0 1 2")]
    public void LoopsPassTheirWaypointsInOrder(PathLoop loop, string order)
    {
        var mover = Mover(new(0, 0), new(1, 0), new(1, 1));
        mover.Loop = loop;
        mover.Speed = 2;
        mover.StartMove();
        for (int i = 0; i < 3; i++)
        {
            string number = $"{i}";
            // An event stays for the whole flight and fires at each pass, not just at the first.
            mover.OnWaypoint(i, () => reached.Add(number));
        }
        while (reached.Count < 7)
            world.Frame();
        Assert.Equal(order, string.Join(' ', reached));
    }

    [Fact]
    public void FactorsAndDelaysBelongToTheirWaypoint()
    {
        var mover = Mover(new(0, 0), new(1, 0), new(2, 0));
        mover.Path!.SpeedFactors = [1, 2];
        mover.Path.Delays = [0, 0.5f];
        mover.StartMove();
        Report(mover);
        world.Frames(75);
        // The first leg takes 1 second, then the delay holds the mover until 1.5. At 75 frames, or
        // 1.25 seconds, it still waits but already has the factor of the next leg, which then
        // takes half a second and ends at 2.0.
        Assert.Equal(new Vector2(1, 0), mover.Object.Position);
        Assert.Equal(2, mover.SpeedMultiplier);
        world.Frames(60);
        Assert.Equal(["0 at 0.0", "1 at 1.0", "2 at 2.0"], reached);
    }

    [Fact]
    public void SpeedMayChangeStopAndComeBackOnTheWay()
    {
        var mover = Mover(new(0, 0), new(10, 0));
        mover.Speed = 2;
        mover.StartMove();
        world.Frames(60);
        mover.ChangeSpeed(0);
        world.Frames(30);
        // Speed 0 holds the mover at 2 without ending its flight. Half a second at speed 4 then
        // adds 2, the pause adds nothing, and the last half second adds 2 again.
        Assert.Equal(2, mover.Object.Position.X, 0.05);
        mover.ChangeSpeed(4);
        world.Frames(30);
        Assert.Equal(4, mover.Object.Position.X, 0.05);
        mover.Pause();
        world.Frames(30);
        mover.Resume();
        world.Frames(30);
        Assert.Equal(6, mover.Object.Position.X, 0.05);
    }

    [Fact]
    public void JoiningAPathInTimeModeBeginsWhereTheObjectIs()
    {
        var mover = Mover(new(0, 0), new(3, 0));
        mover.Object.Position = new(0, 1);
        // In time mode, Speed is the duration: 2 seconds for the whole path, so one second brings
        // the mover to 1.5 and not to 2.
        mover.MovesToPath = mover.UsesTime = true;
        mover.IsRelative = true;
        mover.RelativeOffset = new(0, 1);
        mover.Speed = 2;
        mover.LooksAlong = true;
        mover.StartMove();
        world.Frames(60);
        Assert.Equal(1.5f, mover.Object.Position.X, 0.05);
        Assert.Equal(1, mover.Object.Position.Y, 0.001);
        // An angle of 0 looks up, so flying to the right is -90.
        Assert.Equal(-90, mover.Object.Rotation, 0.01);
    }

    [Theory]
    [InlineData(SplineKind.Linear)]
    [InlineData(SplineKind.CatmullRom)]
    [InlineData(SplineKind.Bezier)]
    public void ASplinePassesItsPointsAtEqualSharesAndMeasuresItsLength(SplineKind kind)
    {
        Vector2[] points = [new(0, 0), new(1, 2), new(4, 2), new(4, -1)];
        var spline = new Spline(kind, points);
        for (int i = 0; i < points.Length; i++)
        {
            // Four points make three equal shares, so point i is at i / 3 however long its segment
            // is.
            Assert.True(Vector2.Distance(points[i], spline.At(i / 3f)) < 0.001f);
            Assert.True(Vector2.Distance(points[i], spline.AtDistance(spline.DistanceTo(i))) < 0.001f);
        }
        float step = spline.Length / 100;
        // AtDistance must advance evenly along the curve. The tolerance allows for the straight
        // line between two places being shorter than the way around a bend.
        for (int i = 1; i <= 100; i++)
            Assert.Equal(step, Vector2.Distance(spline.AtDistance((i - 1) * step), spline.AtDistance(i * step)), 0.03);
        spline[3] = new(4, -5);
        // Moving a point must also move what the spline has already worked out.
        Assert.Equal(new Vector2(4, -5), spline.At(1));
    }

    [Fact]
    public void ACurveKeepsWithinItsKeys()
    {
        var curve = new Curve([new(0, 1), new(1, 3), new(2, 3), new(4, 0)]);
        // Outside its keys the curve keeps the value of the nearest one, 1 before the first and 0
        // after the last.
        Assert.Equal(1, curve.At(-1));
        Assert.Equal(3, curve.At(1));
        // Two neighbouring keys have the value 3, and the smooth curve must not swing above them
        // in between.
        Assert.Equal(3, curve.At(1.5f));
        Assert.Equal(0, curve.At(9));
        for (float time = 0; time < 4; time += 0.1f)
            Assert.InRange(curve.At(time), 0, 3.0001f);
        curve.Smooth = false;
        // Without smoothing it is a straight line, so halfway from 3 to 0 is 1.5.
        Assert.Equal(1.5f, curve.At(3));
    }

    [Fact]
    public void CopiesOfATemplateFlyShootAndTouchOnTheirOwn()
    {
        using var assets = new AssetFolder(("templates/drone.json", """
            {
              "components": {
                "Body": {},
                "WaypointPath": { "points": [[0, 0], [0, 2]], "delays": [0, 0.5] },
                "PathMover": { "path": "#", "speed": 2, "kind": "CatmullRom", "loop": "PingPong" },
                "BulletEmitter": { "size": 0.2, "life": 3, "sizeOverLife": { "keys": [[0, 1], [1, 0]] } },
                "BoxCollider": { "size": [0.5, 1] },
              }
            }
            """));
        // The path "#" in the template means the object itself, so each copy must follow its own
        // WaypointPath and not that of the other.
        var template = Assets.Load<Template>("drone");
        PathMover first = template.Instantiate<PathMover>(), second = template.Instantiate<PathMover>(null, new(1, 0));
        first.StartMove();
        first.Get<BulletEmitter>().Emit(Vector2.UnitY, 1);
        assets.World.Frames(30);
        second.StartMove();
        assets.World.Frames(30);
        // One second at speed 2 brings the first to the end of its path, where the delay of 0.5
        // holds it. The second started half a second later and is only halfway.
        Assert.Equal(new Vector2(0, 2), first.Object.Position);
        Assert.Equal(1, second.Object.Position.X, 0.001);
        Assert.Equal(1, second.Object.Position.Y, 0.05);
        Assert.Equal((1, 0), (first.Get<BulletEmitter>().Count, second.Get<BulletEmitter>().Count));
        // The box of 0.5 by 1 has moved along with the object and lies around (0, 2).
        Assert.Equal(new Bounds(new(-0.25f, 1.5f), new(0.25f, 2.5f)), first.Get<BoxCollider>().Bounds);
        Assert.Empty(assets.World.Log.Errors);
    }
}
