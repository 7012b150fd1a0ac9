using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Rows of bullets that follow a target.</summary>
public class GunPursueController : GunNormalController
{
    private const float Jitter = 0.5f;
    private const float FanBehind = 140;
    private const float WidestStep = 90;

    /// <summary>It keeps its target as long as that lives; otherwise it looks for the best one before each bullet.</summary>
    public bool hasLockedTarget = true;

    /// <summary>Off: it holds its fire until there is somebody, and then waits for its first turn.</summary>
    public bool shotWithoutTarget = true;

    /// <summary>Its missiles leave in a fan behind it and turn to the target; the middle one of an odd number flies straight ahead.</summary>
    public bool firesBehind;

    private double readyAt;
    private bool isWaiting;

    protected override void BeginShooting() => isWaiting = false;

    protected override bool IsReadyForBullet()
    {
        if (!hasLockedTarget || !targetLocked.IsThere())
            targetLocked = Target();
        if (!shotWithoutTarget && !targetLocked.IsThere())
        {
            isWaiting = false;
            return false;
        }
        if (!isWaiting)
            (isWaiting, readyAt) = (true, Time.Now + waitFirstTurn);
        return Time.Now >= readyAt && base.IsReadyForBullet();
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        SetUpOrientate();
        var bullet = firesBehind
            ? CreateBullet(wave, Object.Position, Object.Rotation + AngleInFan(index, numerOfBulletPerWave))
            : CreateBullet(wave, PlaceInRow(index), Object.Rotation);
        bullet.destination.X += World.Random.Range(-Jitter, Jitter);
        bullet.rotSpeed *= speedOfBulletMultiplierByLevel;
        Send(bullet);
    }

    protected virtual void Send(BulletController bullet) => bullet.SetUpFollow(targetLocked);

    private static float AngleInFan(int index, int count) =>
        count % 2 == 1 && index == count / 2 ? 0 : 180 + MathF.Min(FanBehind / count, WidestStep) * (index - (count - 1) / 2f);
}

/// <summary>Its bullets hop from enemy to enemy.</summary>
public class GunPingPongController : GunPursueController
{
    /// <summary>Hops of each bullet; -1 is up to the bullet.</summary>
    public int maxCountPingPong = -1;

    public float radiusFindNextTarget = 3;
}

/// <summary>Each bullet waits at the muzzle, small, until the next one is due; then it grows and goes after its target.</summary>
public class GunHoldingController : GunPursueController
{
    public float scaleOfHeld = 0.35f;

    /// <summary>Seconds in which it grows on its way.</summary>
    public float timeToGrow = 0.6f;

    /// <summary>Seconds for which the muzzle is empty when one has left.</summary>
    public float timeToAppear = 0.3f;

    private Held<BulletController> held;
    private Vector2 fullScale;
    private double appearsAt;

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        Drop();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Drop();
    }

    protected override bool IsReadyForBullet()
    {
        if (held.Current is not { } bullet)
            return true;
        targetLocked = Target();
        if (!targetLocked.IsThere())
            return false;
        held = default;
        Tween.Scale(bullet.Object, fullScale, timeToGrow).Eased(Ease.OutBack);
        base.Send(bullet);
        appearsAt = Time.Now + timeToAppear;
        return true;
    }

    protected override void Send(BulletController bullet)
    {
        fullScale = bullet.Object.LocalScale;
        held = new(bullet);
    }

    protected override void OnAfterFrame()
    {
        if (held.Current is not { } bullet)
            return;
        (bullet.Object.Position, bullet.Object.Rotation) = (Object.Position, Object.Rotation);
        bullet.Object.LocalScale = Time.Now < appearsAt ? Vector2.Zero : fullScale * scaleOfHeld;
    }

    private void Drop()
    {
        held.Current?.SelfDestruction();
        held = default;
    }
}
