using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Guns that send bullet objects in turns: a turn has waves, a wave has bullets. One routine serves them all; patterns
/// differ by how a wave is laid out.
/// </summary>
public class GunController : IGunController
{
    /// <summary>Shown at the gun when a wave leaves it.</summary>
    public Template effShot;

    public float speedOfBullet = 5;

    /// <summary>From the level of an enemy.</summary>
    public float speedOfBulletMultiplierByLevel = 1;

    public float rangeShot = 12;

    /// <summary>Turns until the gun stops by itself; negative for ever.</summary>
    public int numberOfShot = -1;

    public int numWavePerShot = 1;
    public int numerOfBulletPerWave = 1;

    /// <summary>Seconds.</summary>
    public float timeDelayForEachWave;

    /// <summary>It turns to its target before it shoots.</summary>
    public bool orientate;

    public FindTargetController findTargetController;
    public SceneObject targetLocked;
    public SceneObject parentOfBullet;

    /// <summary>Of the level in use.</summary>
    public Template bulletPrefab { get; set; }

    public override float currentRangeShot { get => rangeShot; set => rangeShot = value; }

    public override float currentSpeedOfBullet { get => speedOfBullet * speedOfBulletMultiplierByLevel; set => speedOfBullet = value; }

    public void SetTarget(SceneObject target) => targetLocked = target;
}
