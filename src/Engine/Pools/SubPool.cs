using System.Collections;
using System.Numerics;

namespace Cindertide.Engine;

/// <summary>The objects of one template in one pool.</summary>
public sealed class SubPool
{
    private readonly Pool pool;
    private readonly List<SceneObject> waiting = [];
    private readonly List<SceneObject> spawned = [];
    private readonly List<Animator> animators = [];
    private SceneObject? fresh;

    internal SubPool(Pool pool, Template template)
    {
        this.pool = pool;
        Template = template;
    }

    public Template Template { get; }

    public IReadOnlyList<SceneObject> Waiting => waiting;

    public IReadOnlyList<SceneObject> Spawned => spawned;

    /// <summary>Waiting and out.</summary>
    public int Count => waiting.Count + spawned.Count;

    /// <summary>For callers who each ask for some more: what they have asked for since the last <see cref="Pool.DropUnused"/>.</summary>
    public int Wanted { get; set; }

    /// <summary>Somebody has asked for an object since then.</summary>
    internal bool IsUsed { get; set; }

    public void Preload(int count)
    {
        IsUsed = true;
        while (Count < count)
            AddOne();
    }

    /// <summary>An object that was made like the others, but elsewhere, waits here from now on.</summary>
    public void TakeIn(SceneObject made)
    {
        if (made.SubPool != null)
            return;
        (made.SubPool, made.PoolIndex) = (this, -1);
        made.SetParent(pool.Root, keepWorldPlace: false);
        made.Active = false;
        waiting.Add(made);
    }

    /// <summary>Destroys waiting objects until no more than this many are left in all.</summary>
    public void Trim(int count)
    {
        while (Count > count && waiting.Count > 0)
            waiting[^1].DestroyNow();
    }

    public void DespawnAll()
    {
        // Taking one back may take others back too.
        while (spawned.Count > 0)
            Despawn(spawned[^1]);
    }

    internal IEnumerator PreloadGradually(int count, int perFrame)
    {
        IsUsed = true;
        while (Count < count)
        {
            Preload(Math.Min(count, Count + perFrame));
            yield return null;
        }
    }

    internal SceneObject Spawn(Vector2? position, float rotation, SceneObject? parent)
    {
        IsUsed = true;
        if (waiting.Count == 0)
            AddOne();
        var made = waiting[^1];
        waiting.RemoveAt(waiting.Count - 1);
        made.PoolIndex = spawned.Count;
        spawned.Add(made);
        made.SpawnNumber = ++pool.LastSpawnNumber;
        made.IsSpawned = true;
        // Whoever has lived begins anew. Until then its last life can still be read.
        if (made.LifeNumber > 1 && fresh != null)
            FreshState.Restore(made, fresh);
        made.LifeNumber++;
        made.SetParent(parent ?? pool.Root, keepWorldPlace: false);
        var original = Template.Prototype;
        made.LocalScale = original.LocalScale;
        if (position is { } place)
        {
            made.Position = place;
            made.Rotation = rotation;
        }
        else
        {
            made.LocalPosition = original.LocalPosition;
            made.LocalRotation = original.LocalRotation;
        }
        made.LocalDepth = original.LocalDepth;
        made.Active = true;
        Tell(made, static component => component.OnSpawned());
        return made;
    }

    internal void Despawn(SceneObject sceneObject)
    {
        if (!sceneObject.IsSpawned || sceneObject.IsDestroyed)
            return;
        sceneObject.IsSpawned = false;
        RemoveSpawned(sceneObject);
        ReturnPooledChildren(sceneObject);
        Tell(sceneObject, static component => component.OnDespawned());
        sceneObject.Active = false;
        // What was meant for this life must not reach the object while it waits.
        sceneObject.LifeNumber++;
        if (sceneObject.IsDestroyed)
            return;
        if (sceneObject.SubPool != this)
        {
            sceneObject.Destroy();
            return;
        }
        sceneObject.SetParent(pool.Root, keepWorldPlace: false);
        waiting.Add(sceneObject);
    }

    internal void Forget(SceneObject sceneObject)
    {
        if (sceneObject.PoolIndex >= 0)
            RemoveSpawned(sceneObject);
        else
            waiting.Remove(sceneObject);
    }

    internal void DestroyAll()
    {
        while (spawned.Count > 0)
            spawned[^1].DestroyNow();
        while (waiting.Count > 0)
            waiting[^1].DestroyNow();
    }

    /// <summary>Every new object is activated once, so that its first real life finds everything made.</summary>
    private void AddOne()
    {
        var made = Template.Prototype.CopyOutside();
        made.PresetActive(false);
        made.SubPool = this;
        made.PoolIndex = -1;
        made.SetParent(pool.Root, keepWorldPlace: false);
        made.LocalPosition = new(100, 100);
        made.Active = true;
        animators.Clear();
        made.GetAllInChildren(animators);
        foreach (var animator in animators)
            animator.PrepareStates();
        made.Active = false;
        // Screens keep what they were told.
        if (Count == 0 && made.GetInChildren<RectFrame>(includeInactive: true) == null)
        {
            // Some parts wake later. The next life is to have what they work out then, too.
            MakeAll(made);
            fresh = FreshState.Of(made, Template.Prototype);
        }
        waiting.Add(made);
    }

    private static void MakeAll(SceneObject part)
    {
        for (int i = 0; i < part.ComponentList.Count; i++)
            part.ComponentList[i].CreateAsleep();
        for (int i = 0; i < part.Children.Count; i++)
            MakeAll(part.Children[i]);
    }

    private void RemoveSpawned(SceneObject sceneObject)
    {
        var last = spawned[^1];
        spawned[sceneObject.PoolIndex] = last;
        last.PoolIndex = sceneObject.PoolIndex;
        spawned.RemoveAt(spawned.Count - 1);
        sceneObject.PoolIndex = -1;
    }

    private static void ReturnPooledChildren(SceneObject parent)
    {
        for (int i = parent.Children.Count - 1; i >= 0; i--)
        {
            if (i >= parent.Children.Count)
                continue;
            var child = parent.Children[i];
            if (child is { IsSpawned: true, SubPool: { } subPool })
                subPool.Despawn(child);
            else
                ReturnPooledChildren(child);
        }
    }

    private static void Tell(SceneObject sceneObject, Action<Component> notice)
    {
        var components = sceneObject.World.RentComponentList();
        sceneObject.CollectComponents(components);
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is { IsCreated: true, IsDestroyed: false })
                World.Guard(components[i], notice, static (component, notice) => notice(component));
        }
        sceneObject.World.Return(components);
    }
}
