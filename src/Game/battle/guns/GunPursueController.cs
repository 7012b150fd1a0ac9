using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Rows of bullets that follow a target.</summary>
public class GunPursueController : GunNormalController
{
    private const float Jitter = 0.5f;

    /// <summary>It keeps its target as long as that lives; otherwise it looks for the best one before each bullet.</summary>
    public bool hasLockedTarget = true;

    /// <summary>Off: it holds its fire until there is somebody.</summary>
    public bool shotWithoutTarget = true;

    /// <summary>Seconds from the first sight of a target to the first bullet.</summary>
    public float waitFirstTurn;

    private double readyAt;
    private bool isWaiting;

    protected override void BeginShooting() => isWaiting = false;

    protected override bool IsReadyForBullet()
    {
        if (!hasLockedTarget || !IsThere(targetLocked))
            targetLocked = Target();
        if (!shotWithoutTarget && !IsThere(targetLocked))
        {
            isWaiting = false;
            return false;
        }
        if (!isWaiting)
            (isWaiting, readyAt) = (true, Time.Now + waitFirstTurn);
        return Time.Now >= readyAt;
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        SetUpOrientate();
        var bullet = CreateBullet(wave, PlaceInRow(index), Object.Rotation);
        bullet.destination.X += World.Random.Range(-Jitter, Jitter);
        bullet.rotSpeed *= speedOfBulletMultiplierByLevel;
        bullet.SetUpFollow(targetLocked);
    }
}
