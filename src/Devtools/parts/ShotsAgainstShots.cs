using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>Reports foes that stay inside its collider, ten times a second at most.</summary>
public sealed class ColliderCheckToProtectMountController : Component
{
    private const float Pause = 0.1f;

    public Action? callbackProtect;

    private double last;

    protected override void OnCreated() => last = Time.Now;

    protected override void OnContactStay(Collider other)
    {
        if (Time.Now - last < Pause || other.Object.Tag != Constant.tagEnemy)
            return;
        last = Time.Now;
        callbackProtect?.Invoke();
    }
}

/// <summary>A shot that bursts when an enemy's shot touches it.</summary>
public sealed class BulletHitByBulletController : BulletController
{
    protected override void OnContactEnter(Collider other)
    {
        if (other.Object.Tag != Constant.tagBulletOfEnemy)
            return;
        Explode();
        bulletInfo.callbackSelfDestruction?.Invoke();
    }
}
