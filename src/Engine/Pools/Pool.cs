using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A named pool. It holds a sub-pool for each template, made on first use; in a steady battle nothing is created or
/// destroyed.
/// </summary>
public sealed class Pool
{
    private readonly Dictionary<Template, SubPool> subPools = [];

    internal Pool(string name)
    {
        Name = name;
        Root = new SceneObject($"Pool {name}") { KeptAcrossScenes = true };
    }

    public string Name { get; }

    /// <summary>Parent of what waits, and of what was spawned without another parent. Never moved.</summary>
    public SceneObject Root { get; }

    /// <summary>In the order in which somebody first asked for them, which may have been in an earlier scene.</summary>
    public IReadOnlyCollection<SubPool> SubPools => subPools.Values;

    internal long LastSpawnNumber { get; set; }

    /// <summary>How many objects are out.</summary>
    public int CountSpawned
    {
        get
        {
            int count = 0;
            foreach (var subPool in subPools.Values)
                count += subPool.Spawned.Count;
            return count;
        }
    }

    /// <summary>A copy of all that are out, in the order in which they came, whatever the pool has served before.</summary>
    public SceneObject[] CopySpawned() => [.. subPools.Values.SelectMany(static subPool => subPool.Spawned).OrderBy(static made => made.SpawnNumber)];

    public bool Has(Template template) => subPools.ContainsKey(template);

    public SubPool this[Template template]
    {
        get
        {
            if (!subPools.TryGetValue(template, out var subPool))
                subPool = subPools[template] = new SubPool(this, template);
            return subPool;
        }
    }

    /// <summary>An object at a place in the world, active, after <see cref="Component.OnSpawned"/>. Its scale is the template's.</summary>
    public SceneObject Spawn(Template template, Vector2 position, float rotation = 0, SceneObject? parent = null) =>
        this[template].Spawn(position, rotation, parent);

    /// <summary>At the template's own place within the parent.</summary>
    public SceneObject Spawn(Template template, SceneObject? parent = null) => this[template].Spawn(null, 0, parent);

    public T Spawn<T>(Template template, Vector2 position, float rotation = 0, SceneObject? parent = null) where T : class =>
        Spawn(template, position, rotation, parent).Get<T>() ?? throw new InvalidOperationException($"{template} has no {typeof(T).Name}");

    /// <summary>Makes sure that the template has this many objects, waiting or out.</summary>
    public void Preload(Template template, int count) => this[template].Preload(count);

    /// <summary>The same, some objects a frame; a routine can wait for it.</summary>
    public Routine PreloadGradually(Template template, int count, int perFrame = 5) =>
        Root.World.Routines.Start(this[template].PreloadGradually(count, perFrame));

    public void DespawnAll()
    {
        foreach (var subPool in subPools.Values.ToArray())
            subPool.DespawnAll();
    }

    /// <summary>Destroys the template's objects, those that are out included.</summary>
    public void Remove(Template template)
    {
        if (subPools.Remove(template, out var subPool))
            subPool.DestroyAll();
    }

    /// <summary>Destroys the objects of templates for which nobody has asked since the last call. Whoever is out stays.</summary>
    public void DropUnused()
    {
        foreach (var (template, subPool) in subPools.ToArray())
        {
            if (!subPool.IsUsed && subPool.Spawned.Count == 0)
                Remove(template);
            subPool.IsUsed = false;
            subPool.Wanted = 0;
        }
    }

    public void RemoveAll(ICollection<Template>? except = null)
    {
        foreach (var template in subPools.Keys.ToArray())
        {
            if (except == null || !except.Contains(template))
                Remove(template);
        }
    }
}
