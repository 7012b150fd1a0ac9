using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Grows one bullet at a time before the muzzle. When the next one is due and somebody is in sight, the ripe one is let go
/// after him.
/// </summary>
public class GunPursueController_2 : GunPursueController
{
    /// <summary>Of a bullet that is held, and of one let go.</summary>
    public float scaleHeld = 0.35f;

    public float scaleFree = 1;

    /// <summary>Seconds from the one to the other.</summary>
    public float timeScale = 0.6f;

    private Held<BulletController> held;

    /// <summary>A bullet ripens for a whole turn.</summary>
    protected override float TimeBetweenBullets => timeDelayToShot / attackSpeedMultiplier;

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        held.Current?.SelfDestruction();
        held = default;
    }

    protected override bool IsReadyForBullet()
    {
        if (held.Current is not { } ripe)
            return true;
        targetLocked = Target();
        if (!IsThere(targetLocked))
            return false;
        held = default;
        ripe.Object.SetParent(Pools.Of(isGunOfEnemy ? Constant.poolNameBulletsOfEnemy : Constant.poolNameBulletsOfPlayer).Root);
        ripe.SetUpFollow(targetLocked);
        Tween.Scale(ripe.Object, scaleFree, timeScale);
        return true;
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        SetUpOrientate();
        var bullet = CreateBullet(wave, PlaceInRow(index), Object.Rotation);
        bullet.rotSpeed *= speedOfBulletMultiplierByLevel;
        bullet.Object.SetParent(Object);
        bullet.Object.LocalScale = new(scaleHeld);
        held = new(bullet);
    }
}
