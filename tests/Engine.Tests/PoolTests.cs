/*
 * Checks that pools hand out the same objects again and that nothing of a former life leaks into
 * the next. A component that notes its hooks shows their order, and its callbacks let a test
 * despawn from inside a hook. Pools are reached by name through Pools.Of, after a world has been
 * created. The counts compared are the objects a pool has for a template and those out at the
 * moment.
 */
using System.Numerics;

namespace Cindertide.Engine.Tests;

public class PoolTests
{
    private sealed class Bullet : Component
    {
        public readonly List<string> Notes = [];
        /// <summary>
        /// Run after the note is written, so the note is there even if the callback despawns the
        /// object again.
        /// </summary>
        public Action<Bullet> WhenSpawned, WhenDespawned, WhenDisabled;

        protected internal override void OnCreated() => Notes.Add("created");

        protected internal override void OnEnabled() => Notes.Add("enabled");

        protected internal override void OnSpawned()
        {
            Notes.Add("spawned");
            WhenSpawned?.Invoke(this);
        }

        protected internal override void OnDespawned()
        {
            Notes.Add("despawned");
            WhenDespawned?.Invoke(this);
        }

        protected internal override void OnDisabled()
        {
            Notes.Add("disabled");
            WhenDisabled?.Invoke(this);
        }
    }

    private sealed class LateOne : Component
    {
        public int WorkedOut { get; private set; }

        protected internal override void OnCreated() => WorkedOut = 5;
    }

    private static Template BulletTemplate() => Template.Build("bullet", made => made.Add<Bullet>());

    [Fact]
    public void AnObjectIsActivatedOnceBeforeItsFirstLifeAndUsedAgain()
    {
        using var world = new World(1);
        var template = BulletTemplate();
        var pool = Pools.Of("Bullets");
        var first = pool.Spawn<Bullet>(template, new(1, 2), 90);
        // The first enabled and disabled pair is the one activation before the first life; the
        // second enabled belongs to the life itself.
        Assert.Equal(["created", "enabled", "disabled", "enabled", "spawned"], first.Notes);
        Assert.Equal((new Vector2(1, 2), 90f), (first.Object.Position, first.Object.Rotation));
        int calls = 0;
        // Linked to the first life only: the 10 frames run later outlast its 0.1 s, but by then
        // the object is in its second life and the call must not come.
        Tween.Call(0.1f, () => calls++).LinkTo(first);
        int life = first.Object.LifeNumber;
        first.Notes.Clear();
        first.Despawn();
        // The second call finds the object already home and must add no notes.
        first.Despawn();
        Assert.Equal(["despawned", "disabled"], first.Notes);
        Assert.False(first.Object.IsSpawned);
        Assert.Same(first, pool.Spawn<Bullet>(template, default));
        Assert.NotEqual(life, first.Object.LifeNumber);
        world.Frames(10);
        Assert.Equal(0, calls);
        Assert.Equal((1, 1), (pool[template].Count, pool.CountSpawned));
    }

    /// <summary>It is off in the template, so it wakes in the middle of the first life.</summary>
    [Fact]
    public void WhatALatePartWorksOutHoldsForAllLives()
    {
        using var world = new World(1);
        var template = Template.Build("owner", made => new SceneObject("Part", made) { Active = false }.Add<LateOne>());
        for (int life = 0; life < 3; life++)
        {
            var owner = Pools.Of("Owners").Spawn(template, default(Vector2));
            var part = owner.Children[0];
            // The former life turned the part on, so the pool has to put it back to the state of
            // the template.
            Assert.False(part.Active);
            part.Active = true;
            Assert.Equal(5, part.Get<LateOne>().WorkedOut);
            owner.Despawn();
        }
    }

    [Fact]
    public void DespawningInsideItsOwnHooksIsHarmless()
    {
        using var world = new World(1);
        var template = BulletTemplate();
        var pool = Pools.Of("Bullets");
        var bullet = pool.Spawn<Bullet>(template, default);
        // Each of the three hooks now despawns its own object while the pool is still busy with
        // it.
        bullet.WhenDespawned = bullet.WhenDisabled = bullet.WhenSpawned = self => self.Despawn();
        bullet.Despawn();
        Assert.Equal((1, 0), (pool[template].Count, pool.CountSpawned));
        // The object comes back from Spawn although its own spawn hook has already sent it home,
        // so a caller can receive an inactive one.
        Assert.Same(bullet.Object, pool.Spawn(template));
        Assert.False(bullet.Object.Active);
        bullet.WhenSpawned = null;
        // The disable hook still despawns its object, so DespawnAll is now entered again from
        // within itself.
        bullet.WhenDespawned = self => pool.DespawnAll();
        pool.Spawn(template);
        // The first bullet is out, so a second object is made, which gives the count of 2.
        pool.Spawn(template);
        pool.DespawnAll();
        Assert.Equal((2, 0), (pool[template].Count, pool.CountSpawned));
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void PooledChildrenGoHomeBeforeTheirParent()
    {
        using var world = new World(1);
        var template = BulletTemplate();
        var holder = Template.Build("holder", made => _ = new SceneObject("Anchor", made));
        var parent = Pools.Of("Monsters").Spawn(holder);
        // The child belongs to another pool than the object it hangs under, so despawning the
        // parent must send it to the Effects root and not keep it below the anchor.
        var child = Pools.Of("Effects").Spawn<Bullet>(template, default, 0, parent.Find("Anchor"));
        parent.Despawn();
        Assert.Same(Pools.Of("Effects").Root, child.Object.Parent);
        Assert.False(child.Object.IsSpawned);

        // This takes the child that has just come home. Destroying its parent destroys it for
        // good, so the pool has to drop it from its count and make a new one next time.
        var doomed = Pools.Of("Effects").Spawn(template, new SceneObject("Scene"));
        doomed.Parent!.DestroyNow();
        Assert.Equal(0, Pools.Of("Effects")[template].Count);
        Assert.True(Pools.Of("Effects").Spawn(template).Alive());
    }

    [Fact]
    public void ASteadyBattleAllocatesNothing()
    {
        using var world = new World(1);
        var template = Template.Build("shot", made => new SceneObject("Hit", made).Add<CircleCollider>());
        var pool = Pools.Of("Shots");
        void Round()
        {
            for (int i = 0; i < 100; i++)
                pool.Spawn(template, new Vector2(i, 0));
            world.Frame();
            pool.DespawnAll();
            world.Frame();
        }
        // Warming up lets lists and pools reach their full size, so that only the steady state is
        // measured.
        for (int i = 0; i < 50; i++)
            Round();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 10; i++)
            Round();
        // The 10 rounds spawn 1000 objects, so even one small allocation per spawn would go far
        // beyond the limit of 1000 bytes. Only this thread is counted.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
    }
}
