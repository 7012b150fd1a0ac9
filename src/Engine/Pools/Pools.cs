namespace Cindertide.Engine;

/// <summary>
/// Named pools of objects that come and go: "Monsters", "BulletsOfPlayer", "Effects". They outlive scenes.
/// </summary>
public static class Pools
{
    private static PoolSet Set => World.Current.Get<PoolSet>();

    public static IReadOnlyCollection<Pool> All => Set.Pools.Values;

    /// <summary>Made when it is first asked for.</summary>
    public static Pool Of(string name)
    {
        if (!Set.Pools.TryGetValue(name, out var pool))
            pool = Set.Pools[name] = new Pool(name);
        return pool;
    }

    /// <summary>With all that came from it. The next one who asks for the name gets a new pool.</summary>
    public static void Remove(string name)
    {
        if (!Set.Pools.Remove(name, out var pool))
            return;
        pool.RemoveAll();
        pool.Root.Destroy();
    }

    /// <summary>Takes back everything that is out, in all pools.</summary>
    public static void DespawnAll()
    {
        foreach (var pool in Set.Pools.Values.ToArray())
            pool.DespawnAll();
    }

    /// <summary>
    /// Returns the object to its pool; one that came from none is destroyed. A second call does nothing, and it may be
    /// called from anywhere, the object's own hooks included.
    /// </summary>
    public static void Despawn(this SceneObject sceneObject)
    {
        if (sceneObject.SubPool is { } pool)
            pool.Despawn(sceneObject);
        else
            sceneObject.Destroy();
    }

    public static void Despawn(this Component component) => component.Object.Despawn();

    /// <summary>A tween or a routine of a pooled object has not come to its end. Where it stops now, the next life would find it.</summary>
    public static bool IsUnderWay(this SceneObject sceneObject) =>
        sceneObject.World.Get<TweenRunner>().MovesAnythingOf(sceneObject) || sceneObject.World.Routines.DoAnythingFor(sceneObject);

    /// <summary>Its pool makes a new one in its place: this one is destroyed when it is given back.</summary>
    public static void LeavePool(this SceneObject sceneObject) => sceneObject.SubPool = null;

    private sealed class PoolSet
    {
        public Dictionary<string, Pool> Pools { get; } = [];
    }
}
