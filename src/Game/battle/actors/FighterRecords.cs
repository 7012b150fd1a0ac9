using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>The boxes of a fighter or bullet, in world units.</summary>
public class BodyCharInfo
{
    /// <summary>Decides whether it is on the screen.</summary>
    public Vector2 sizeOnCamera = Vector2.One;

    public Vector2 bodySize = Vector2.One;

    /// <summary>From the fighter's position to the middle of both boxes.</summary>
    public Vector2 centerPos;
}

/// <summary>How the view shakes when this fighter is hit or dies.</summary>
public class ShakeCameraInfo
{
    public float timeShake = 0.2f;
    public float shakeIntensity = 0.05f;
    public bool canShake = true;
}

/// <summary>Objects that a pool makes before they are needed.</summary>
public class PrefabNeedToCreateInPool
{
    public enum Type
    {
        Enemy,
        Bullet,
        Effect,
        Explosion,
    }

    public Type myType;
    public Template prefab;
    public int quantity;

    /// <summary>Half of them on a weak machine.</summary>
    public int Quantity => IsWeakMachine ? quantity / 2 : quantity;

    private static bool IsWeakMachine => DeviceTierDetector.Instance.Tier == DeviceTier.LowEnd;

    /// <summary>The pool that serves the player's side; null for enemies, whose pools the waves fill.</summary>
    public string? PoolName => myType switch
    {
        Type.Bullet => Constant.poolNameBulletsOfPlayer,
        Type.Effect => Constant.poolNameEffect,
        Type.Explosion => Constant.poolNameExplosion,
        _ => null,
    };

    public static void Preload(List<PrefabNeedToCreateInPool> list)
    {
        foreach (var entry in list)
        {
            if (entry.prefab == null || entry.PoolName is not { } name)
                continue;
            var pool = Pools.Of(name);
            var kind = pool[entry.prefab];
            // Each fighter adds to what those before it need. A weak machine begins a new kind with half as many again.
            kind.Wanted += kind.Wanted > 0 ? entry.Quantity : IsWeakMachine ? entry.Quantity / 2 : entry.quantity;
            pool.PreloadGradually(entry.prefab, kind.Wanted);
        }
    }
}
