using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>What a particle gun has besides its barrels. It lies on the gun's template, is one of its parts and hears what it does.</summary>
public abstract class GunPart : Component
{
    /// <summary>The gun whose part it is; that one says so.</summary>
    public GunParticleController gun;

    /// <summary>Other barrels are in use: a new level, or a super level that began or ended.</summary>
    public virtual void LevelChanged()
    {
    }

    /// <summary>A shot is worth more or less now.</summary>
    public virtual void ValuesChanged()
    {
    }

    /// <summary>The gun holds its fire.</summary>
    public virtual void Stop()
    {
    }

    /// <summary>From the right side, or with -1 from the left.</summary>
    public virtual void BulletSent(ref Bullet bullet, DOStraightGunElement barrel, float side)
    {
    }

    /// <summary>In each frame of each bullet, also while the gun is put away.</summary>
    public virtual void BulletFlies(ref Bullet bullet)
    {
    }

    /// <summary>The gun fires right now and nobody forbids it.</summary>
    protected bool IsFiring => gun.currentState == IGunController.State.shot && gun.canShot && CheckLogicGamePlay.CanAttack(gun);

    /// <summary>From 0; the one after the last normal level is the super level.</summary>
    protected int Level => gun.shotState == IGunController.ShotState.SUPER_LEVEL ? gun.TotalNormalLevel() : Math.Max(gun.currentLevel, 0);
}
