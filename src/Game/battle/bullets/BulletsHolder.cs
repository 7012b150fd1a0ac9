using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// What sits on an enemy: bullets that circle him and strike others, or bubbles that swell and burst together. It is added to
/// him when the first one comes, and empty when he is gone.
/// </summary>
public abstract class BulletsHolder : Component
{
    private readonly List<BulletHeldController> held = [];
    private float angle;
    private bool isEmptying;

    /// <summary>Turns a second.</summary>
    public float rotationSpeed { get; set; }

    public int Count => held.Count;

    public void AddNewBullet(BulletHeldController bullet, GunController gun)
    {
        // Below him also when it is not the first that he has ever had.
        if (held.Count == 0)
            angle = 0;
        bullet.indexOfBullet = held.Count;
        held.Add(bullet);
        bullet.holder = this;
        bullet.Install(gun, Object.Position);
        bullet.bulletInfo.SetRatioDamage(gun.damageRatio);
        bullet.isBulletOfEnemy = gun.isGunOfEnemy;
        bullet.SetUpMove();
    }

    /// <summary>A bullet that circles leaves alone, a bubble takes all the others with it.</summary>
    public void OnDestroyBullet(BulletHeldController bullet)
    {
        int count = held.Count;
        held.Remove(bullet);
        for (int i = 0; i < held.Count; i++)
            held[i].indexOfBullet = i;
        if (bullet.burstsTogether)
            Empty(count);
    }

    /// <summary>The first one straight below the enemy.</summary>
    public Vector2 PlaceOf(int index, float radius) => Object.PlaceToHit() + Angles.Rotate(new(0, -radius), angle + 360f / held.Count * index);

    protected override void OnPhysicsStep() => angle += rotationSpeed * 360 * Time.PhysicsStep;

    protected override void OnDisabled() => Empty(held.Count);

    /// <summary>All burst as large as so many do.</summary>
    private void Empty(int count)
    {
        if (isEmptying)
            return;
        isEmptying = true;
        while (held.Count > 0)
        {
            var last = held[^1];
            held.RemoveAt(held.Count - 1);
            last.End(count);
        }
        isEmptying = false;
    }
}

/// <summary>Bubbles and bullets that circle do not get into each other's way.</summary>
public sealed class BubbleBulletsHolder : BulletsHolder;

public sealed class OrbitBulletsHolder : BulletsHolder;

/// <summary>One of them.</summary>
public class BulletHeldController : BulletController
{
    /// <summary>Most of its kind on one enemy.</summary>
    public int mostOnEnemy = 5;

    public float lifeTime = 1;

    /// <summary>Units from the enemy's middle.</summary>
    public float radius = 1;

    /// <summary>Swells with each one more and bursts with all of them; otherwise it hurts those who are not its holder.</summary>
    public bool burstsTogether;

    public float scaleInc = 0.3f;
    public float explosionScaleInc = 0.3f;

    private float left;

    public BulletsHolder? holder { get; set; }

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!isInstalled)
            return;
        state = State.move;
        left = lifeTime;
        if (burstsTogether)
            Object.LocalScale *= 1 + scaleInc * indexOfBullet;
        Spare(holder!.Object.Get<IEnemyController>());
    }

    /// <summary>How many go together decides how large it bursts.</summary>
    public void End(int count)
    {
        if (burstsTogether && explosionBonus != null)
            HitEffects.Explode(explosionBonus, bulletInfo, Object.Position, 1 + explosionScaleInc * count);
        SelfDestruction();
    }

    public override void SelfDestruction()
    {
        LeaveHolder();
        base.SelfDestruction();
    }

    public override void ResetData()
    {
        LeaveHolder();
        base.ResetData();
    }

    private void LeaveHolder()
    {
        var last = holder;
        holder = null;
        last?.OnDestroyBullet(this);
    }

    protected override void Fly(float delta)
    {
        if (!holder.Alive())
            return;
        Object.Position = holder.PlaceOf(indexOfBullet, radius);
        if ((left -= delta) > 0)
            return;
        // The one that sets off the others has a blast more.
        if (burstsTogether)
            AddEffectExplode(bulletInfo, null, Object.Position);
        End(holder.Count);
    }
}

/// <summary>Harmless itself: the first enemy that it touches gets the gun's real bullet.</summary>
public class BulletCreateOrbitBulletController : BulletController
{
    protected override void OnContactEnter(Collider other)
    {
        if (isInstalled && other.Object.Tag == Constant.tagEnemy && other.Owner<IEnemyController>() is { } enemy && bulletInfo.whichGun is GunBubbleController gun)
            gun.OnTouchEnemy(this, enemy);
    }
}

/// <summary>A bubble of the enemies: it swims onto the ship that it touches, holds it, and is gone.</summary>
public class BubbleController : BulletController
{
    private const float SpeedOfJoining = 5;
    private const float Arrived = 0.1f;

    private Action? joined;

    public bool isJoining => joined != null;

    public void SetUpJoin(SceneObject target, Action onFinished)
    {
        if (!isInstalled || joined != null)
            return;
        Tween.KillAll(Object);
        (joined, targetLocked, state) = (onFinished, target, State.none);
    }

    public override void ResetData()
    {
        base.ResetData();
        joined = null;
    }

    protected override void Fly(float delta)
    {
        if (joined == null)
        {
            base.Fly(delta);
            return;
        }
        if (!targetLocked.IsThere())
        {
            SelfDestruction();
            return;
        }
        var way = targetLocked.Position - Object.Position;
        Object.Position += way * MathF.Min(1, speed * SpeedOfJoining * delta / MathF.Max(way.Length(), 0.001f));
        if (Vector2.Distance(Object.Position, targetLocked.Position) > Arrived)
            return;
        var finished = joined;
        joined = null;
        finished();
        SelfDestruction();
    }
}
