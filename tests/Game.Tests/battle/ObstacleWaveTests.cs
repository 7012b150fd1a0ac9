/*
 * Checks obstacle waves by stepping a seeded world frame by frame and then reading what the
 * monster pools hold. One wave is assembled in code to see that it ends once, whoever dies; the
 * waves of the obstacle folder are sent to see that they start above the view; and the gate wave
 * shows a rider who waits for the ship. A battle has to be begun before anything is spawned,
 * because the pools and the ship are used right after it. The world belongs to the test instance
 * and is disposed with it.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class ObstacleWaveTests : IDisposable
{
    private readonly World world = new(seed: 5);

    public void Dispose() => world.Dispose();

    /// <summary>Whoever is killed, and in whatever order: the wave ends, once, and nobody is left.</summary>
    [Theory]
    [InlineData("nobody")]
    [InlineData("carrier")]
    [InlineData("riders")]
    [InlineData("all")]
    public void AWaveOfCarriersAndRidersComesToItsEnd(string killed)
    {
        var battle = TestBattle.Begin(world);
        // The path below ends at y = -9, so a ship at y = -20 stays 11 units under its lowest
        // point and out of the way of the wave.
        battle.Mount.Object.Position = new(0, -20);
        // No asset is loaded for the carrier: hit points, the collider on a child object and the
        // path mover are wired by hand, which is what the container needs to spawn an obstacle
        // that follows a way.
        var obstacle = Template.Build("bar", root =>
        {
            root.Tag = Constant.tagObstacle;
            root.Add<Body>();
            var controller = root.Add<IObstacleController>();
            (controller.hp, controller.mainCollider) = (100, new SceneObject("Hull", root).Add<CircleCollider>());
            controller.splineMove = root.Add<PathMover>();
        });
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Template.Build("wave", root =>
        {
            var way = new SceneObject("Way", root).Add<WaypointPath>();
            way.Points = [new(0, 6), new(0, -9)];
            var carrier = new SceneObject("Bar", root).Add<ObstacleContainer>();
            (carrier.defaultPrefab, carrier.obstacleInfo) = (obstacle, new Obstacle01Info());
            carrier.route.movePath = way;
            carrier.route.overideMonsterSpeed = 4;
            var controller = root.Add<WaveController>();
            // The carrier enters the list ahead of the two riders, which refer to it and sit one
            // unit to its left and right, 0.3 above its middle.
            controller.monsters.Add(carrier);
            foreach (float side in (float[])[-1, 1])
            {
                var rider = new SceneObject("Rider", root).Add<RiderContainer>();
                (rider.defaultPrefab, rider.carrier, rider.offsetMonster) = (Assets.Load<Template>("battle/monsters/flapjaw"), carrier, new(side, 0.3f));
                controller.monsters.Add(rider);
            }
        }), Vector2.Zero);
        int ends = 0;
        // A counter and not a flag, so that a wave reporting its end twice fails the check for
        // exactly 1.
        wave.Membership.OnFinished = _ => ends++;
        wave.Install(1, 100, 0);
        world.Frames(10);
        wave.Run();
        world.Frames(60);
        // The list is a snapshot: the loop below kills some of these monsters, and deaths may
        // change the pools that the query walks through.
        var monsters = Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(pool => pool.Spawned).Select(member => member.Get<IEnemyController>()).Where(enemy => enemy != null).ToList();
        Assert.Equal(3, monsters.Count);
        // A rider hangs on the carrier as a child object, so whoever is no obstacle himself must
        // have one as parent.
        Assert.All(monsters, rider => Assert.True(rider is IObstacleController || rider.Object.Parent.Get<IObstacleController>() != null));
        foreach (var enemy in monsters)
        {
            // With "nobody" neither comparison matches, so the wave has to end by the carrier's
            // leaving at the end of its path.
            if (killed == "all" || killed == (enemy is IObstacleController ? "carrier" : "riders"))
                enemy.SetUpDie();
        }
        world.Frames(900);
        Assert.Equal(1, ends);
        Assert.Empty(battle.enemyContainer.listEnemies);
        Assert.Equal(0, Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(pool => pool.Spawned).Count(member => member.Get<IEnemyController>() != null));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>However far down it reaches: it comes in from above, and nothing of it is suddenly there.</summary>
    [Fact]
    public void NoObstacleBeginsInView()
    {
        TestBattle.Begin(world).Mount.Object.Position = new(0, -20);
        // Names are gathered instead of asserted one by one, so a failing run lists the offending
        // obstacles together, and the set keeps one entry for an obstacle seen in several rounds.
        var inView = new HashSet<string>();
        foreach (var wave in Assets.LoadFolder<Template>("battle/waves/obstacles"))
        {
            // Six rounds give a start that differs from one sending to the next several chances to
            // be caught.
            for (int time = 0; time < 6; time++)
            {
                TestBattle.SendWave(world, "obstacles/" + wave.Name);
                foreach (var obstacle in Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(static pool => pool.Spawned).Where(static member => member.Get<IObstacleController>() is not (null or DestroyableObstacleController)).ToList())
                {
                    obstacle.Active = true;
                    var parts = new List<Sprite>();
                    obstacle.GetAllInChildren(parts);
                    // A part is in view when its lower edge lies under the upper border, half the
                    // view's height above the middle. With a height of 10, a sprite whose lower
                    // edge is at 4.9 counts and one at 5 does not.
                    if (parts.Exists(static part => part is { SortingLayer: "Enemy", Picture: not null, Bounds.Min.Y: < View.Height / 2 }))
                        inView.Add($"{wave.Name}: {obstacle.Name}");
                }
                // Without this the obstacles of this round would still be in the pools and be
                // reported under the name of the next wave.
                Pools.DespawnAll();
            }
        }
        Assert.Empty(inView);
    }

    /// <summary>His wave wakes him after the wall, and whoever shall see him walk has to be there.</summary>
    [Fact]
    public void WhoStandsBelowAGateWalksToHisFriendWhenTheShipIsNear()
    {
        var ship = TestBattle.Begin(world).Mount.Object;
        TestBattle.SendWave(world, "obstacles/gate");
        var riders = Pools.Of(Constant.poolNameMonster).SubPools.SelectMany(pool => pool.Spawned).Select(member => member.Get<IMonsterController>())
            .Where(member => member is not (null or IObstacleController)).OrderBy(rider => rider.Object.Position.Y).ToList();
        // Sorted by height, the lowest rider is the one who walks and the next one up is the
        // friend he walks to.
        var (walker, friend) = (riders[0].Object, riders[1].Object);
        // Local positions are relative to the parent, so being carried along with a moving parent
        // is not taken for walking.
        var start = walker.LocalPosition;
        for (int i = 0; i < 600 && Vector2.Distance(walker.LocalPosition, friend.LocalPosition) > 1; i++)
        {
            world.Frames(1);
            // He may leave his start only when he is less than 4.1 above the ship: with the ship
            // at y = -3, not before he has come below 1.1.
            Assert.True(walker.LocalPosition == start || walker.Position.Y - ship.Position.Y < 4.1f, $"He is {walker.Position.Y - ship.Position.Y} above the ship");
        }
        // The loop also stops after 600 frames, so this tells an arrival from a timeout.
        Assert.InRange(Vector2.Distance(walker.LocalPosition, friend.LocalPosition), 0, 1);
    }
}
