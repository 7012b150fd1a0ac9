using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Fires blasts in place of bullets: on its target, or in a line ahead, one range after the other.</summary>
public class ExplosionLauncherController : GunController
{
    public bool explodeAtTarget;

    /// <summary>Drones launch them in ways of their own.</summary>
    protected virtual void CreateExplosion(System.Numerics.Vector2 position, System.Numerics.Vector2 destination) =>
        GamePlayManager.instance?.explosionManager?.CreateExplosionByLauncher(this, bulletPrefab, position, destination, parentOfBullet);

    protected override bool IsReadyForBullet() => !explodeAtTarget || (targetLocked = Target()).IsThere();

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        if (!explodeAtTarget)
        {
            CreateExplosion(Object.Position, Object.Position + Object.Up * (currentRangeShot * (index + 1)));
            return;
        }
        var place = targetLocked!.PlaceToHit();
        CreateExplosion(place, place);
    }
}
