/*
 * Builds a crowded battle and measures the median time of its logic frame or the bytes that 600
 * frames allocate. Fill makes the templates, the monsters and one gun, runs the world until the
 * shots are many enough and throws if they are not. From then on the components keep the crowd
 * steady: Gun or Cloud replaces missing shots in each frame, Shot and Monster move and react to
 * contacts. Each measurement fills and disposes of its own world, with the same seed.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>A battle at its fullest: shots rise through a swarm of monsters, hit, vanish and come again. Some are pooled objects with colliders, whole clouds of them come from an emitter.</summary>
internal static class CrowdBench
{
    private const int Bullets = 2000;
    private const int EmittedBullets = 20_000;
    private const int Monsters = 60;

    public static Figure FrameTime()
    {
        using var world = Fill();
        return FrameTimeOf(world);
    }

    public static Figure EmitterFrameTime()
    {
        using var world = Fill(withEmitter: true);
        return FrameTimeOf(world);
    }

    private static Figure FrameTimeOf(World world)
    {
        double time = BenchCommand.MedianTime(600, world.Frame);
        // Looked at after the timing, so that watching does not weigh on the median, and at once
        // instead of inside the function, as the caller has disposed of the world by the time a
        // cause is asked for.
        string cause = world.Watch.LookAt(world.Frame);
        return new(time, () => cause);
    }

    public static double Allocated()
    {
        using var world = Fill();
        // Read after Fill, so templates, pools and the warm-up do not count. The counter covers
        // this thread only.
        long before = GC.GetAllocatedBytesForCurrentThread();
        world.Frames(600);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    private static World Fill(bool withEmitter = false)
    {
        var world = new World(seed: 1);
        int shots = world.Layers["BulletOfPlayer"], foes = world.Layers["Enemy"];
        // Shots do not meet shots and monsters do not meet monsters, which leaves the contacts
        // between the two.
        world.Layers.SetMeet("BulletOfPlayer", "BulletOfPlayer", false);
        world.Layers.SetMeet("Enemy", "Enemy", false);
        var bullet = Template.Build("bench/bullet", root =>
        {
            root.Add<Body>();
            root.Add<Shot>();
            var hull = new SceneObject("Hull", root) { Layer = shots };
            hull.Add<Sprite>();
            hull.Add<BoxCollider>().Size = new(0.1f, 0.3f);
        });
        var monster = Template.Build("bench/monster", root =>
        {
            root.Add<Body>();
            root.Add<Monster>();
            var hull = new SceneObject("Hull", root) { Layer = foes };
            hull.Add<Sprite>();
            hull.Add<CircleCollider>().Radius = 0.35f;
        });
        for (int i = 0; i < Monsters; i++)
            Pools.Of("Monsters").Spawn(monster, new Vector2(world.Random.Range(-2.6f, 2.6f), world.Random.Range(0, 5f)));
        var gun = new SceneObject("Gun") { Layer = shots };
        if (withEmitter)
            gun.Add<Cloud>();
        else
            gun.Add<Gun>().Bullet = bullet;
        // A shot climbs from about -5.5 to 5.5 at 6 a second, so it lives for less than two
        // seconds, and shots are replaced again and again in this warm-up.
        world.Frames(1200);
        // Up to a twentieth may be missing, as shots that hit or left wait for the gun's next
        // frame: more than 1,900 of 2,000 pooled ones or 19,000 of 20,000 emitted ones will do. A
        // thinner battle would give a flattering figure.
        bool isFull = withEmitter ? gun.Get<Cloud>()!.Count > EmittedBullets * 0.95f : Pools.Of("Bullets").CountSpawned > Bullets * 0.95f;
        if (!isFull || world.Log.Errors.Count > 0)
            throw new InvalidOperationException($"The battle is not as it should be: {string.Join('\n', world.Log.Errors.Take(3))}");
        return world;
    }

    private sealed class Gun : Component
    {
        public Template Bullet = null!;

        protected override void OnFrame()
        {
            var pool = Pools.Of("Bullets");
            // The count is read once, before the loop, so spawning does not shorten it: with 1,940
            // shots out, 60 are added.
            for (int i = pool.CountSpawned; i < Bullets; i++)
                pool.Spawn(Bullet, new Vector2(World.Random.Range(-2.8f, 2.8f), World.Random.Range(-5.5f, -5)), World.Random.Range(-10f, 10));
        }
    }

    private sealed class Cloud : Component
    {
        private BulletEmitter emitter = null!;

        public int Count => emitter.Count;

        protected override void OnCreated()
        {
            // Made before the first frame, as both Count and OnFrame read it. The hit function
            // captures nothing and ends a shot at its first contact.
            emitter = Object.Add<BulletEmitter>();
            (emitter.Limit, emitter.Hit) = (EmittedBullets, static (ref Bullet _, Collider _) => BulletFate.Ends);
        }

        protected override void OnFrame()
        {
            for (int i = emitter.Count; i < EmittedBullets; i++)
                emitter.Emit(new Vector2(World.Random.Range(-2.8f, 2.8f), World.Random.Range(-5.5f, -5)), Angles.Rotate(Vector2.UnitY, World.Random.Range(-10f, 10)), 6);
        }
    }

    private sealed class Shot : Component
    {
        protected override void OnFrame()
        {
            Object.Position += Object.Up * (6 * Time.Delta);
            // Leaving the top lowers the pool's count, which is what makes Gun send the next one.
            if (Object.Position.Y > 5.5f)
                Object.Despawn();
        }

        protected override void OnContactEnter(Collider other) => Object.Despawn();
    }

    private sealed class Monster : Component
    {
        private Vector2 home;
        private int hits;

        /// <summary>
        /// Each position is worked out from this point and not from the last position, so a monster
        /// circles without drifting away.
        /// </summary>
        protected override void OnSpawned() => home = Object.Position;

        protected override void OnFrame()
        {
            // The place shifts the phase, so monsters at different X do not move in step.
            float turn = (float)Time.Now + home.X;
            Object.Position = home + new Vector2(MathF.Sin(turn), MathF.Cos(turn)) * 0.5f;
        }

        protected override void OnContactEnter(Collider other)
        {
            // Each tenth hit shakes the hull and not the root, whose position OnFrame sets anew in
            // every frame.
            if (++hits % 10 == 0)
                Tween.Shake(Object.Children[0], 0.2f, 0.05f);
        }
    }
}
