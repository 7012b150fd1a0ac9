using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Root of everything that a gun fires and that hits by contact.</summary>
public class IBulletController : Component
{
    public IBulletInfo bulletInfo = new();

    /// <summary>A shot of a particle gun touches this one.</summary>
    public virtual void OnParticleTriggerEnter2D(ParticleSystemCollider other)
    {
    }

    /// <summary>Asked before a touch with an enemy becomes a hit.</summary>
    public virtual bool CanHit(IEnemyController enemy) => true;

    /// <summary>The one way in which a shot's life ends.</summary>
    public virtual void SelfDestruction()
    {
    }

    /// <summary>A gun that keeps a list of what it has in the air gets this one as well.</summary>
    protected void JoinListOfGun()
    {
        if (bulletInfo.whichGun is not { canAddBulletToSaveList: true } gun)
            return;
        gun.AddBulletToSaveList(this);
        bulletInfo.callbackRemoveFromSaveListBulletOfGun = gun.LeaveSaveList;
    }

    /// <summary>The gun hears if it has hit nobody, and strikes it off its list.</summary>
    protected void TellEnd()
    {
        if (bulletInfo.countEnemyHit == 0)
            bulletInfo.callbackShotMiss?.Invoke();
        var leaveList = bulletInfo.callbackRemoveFromSaveListBulletOfGun;
        bulletInfo.callbackRemoveFromSaveListBulletOfGun = null;
        leaveList?.Invoke(this);
    }
}
