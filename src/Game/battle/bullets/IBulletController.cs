using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Root of everything that a gun fires and that hits by contact.</summary>
public class IBulletController : Component
{
    public IBulletInfo bulletInfo = new();

    private IBulletInfo.BulletStyle ownStyle;

    /// <summary>The squad has wiped it away. It may be seen for a moment longer, but it is worth nothing any more.</summary>
    public bool IsSpent { get; protected set; }

    /// <summary>A shot of a particle gun touches this one.</summary>
    public virtual void OnParticleTriggerEnter2D(ParticleSystemCollider other)
    {
    }

    /// <summary>Asked before a touch with an enemy becomes a hit.</summary>
    public virtual bool CanHit(IEnemyController enemy) => true;

    /// <summary>
    /// Whoever wipes a shot of the enemies away for the squad, or swallows it, calls this before its life ends. It counts once,
    /// and alchemy makes one coin of it, however many touch it.
    /// </summary>
    public void Spend(CauldronBurstController? alchemy = null)
    {
        if (IsSpent || GamePlayManager.instance is not { } battle)
            return;
        IsSpent = true;
        battle.collectionInfo.numBulletsDestroyed++;
        alchemy?.TransformBulletToGold(Object.Position);
    }

    /// <summary>The one way in which a shot's life ends.</summary>
    public virtual void SelfDestruction()
    {
    }

    protected override void OnCreated() => ownStyle = bulletInfo.style;

    /// <summary>Nothing of the last shot stays with it: by the style kills are counted.</summary>
    protected void ForgetShot()
    {
        bulletInfo.ResetData();
        (bulletInfo.style, IsSpent) = (ownStyle, false);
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
