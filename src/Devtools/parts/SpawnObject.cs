using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Brings another object along that is only there while this one is.</summary>
public sealed class SpawnObject : Component
{
    private Template spawnObject;

    protected override void OnCreated()
    {
        if (Object.Children.Count == 0)
            Pools.Of(Constant.poolNameEffect).Spawn(spawnObject, Object);
    }
}
