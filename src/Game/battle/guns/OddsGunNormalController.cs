using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Has guns of its own and lets them fire in turn, one turn each. They take its damage and its listeners and keep their own
/// bullets, and elements if they have any.
/// </summary>
public class OddsGunNormalController : GunController
{
    public List<IGunController> gunControllers = [];

    /// <summary>One for each gun, played before it fires.</summary>
    public List<string> triggers = [];

    public Animator animatorAttack;

    protected int indexGun;

    protected override bool IsReadyToShoot => gunControllers.Count > 0;

    /// <summary>Between the turns of its guns. A tap on its host makes it stay with the one that fired last, or go on.</summary>
    public bool lockGun { get; private set; }

    public void LockGun()
    {
        lockGun = !lockGun;
        indexGun = (indexGun + (lockGun ? gunControllers.Count - 1 : 1)) % gunControllers.Count;
    }

    public override void Install(ICharacterController host, int levelOfBullet, GunInfo gunInfo = null)
    {
        if (isInstalled)
            return;
        base.Install(host, levelOfBullet, gunInfo);
        foreach (var gun in gunControllers)
        {
            if (gun.currentElementOfBullet == ICharacterController.Element.unknown)
                gun.currentElementOfBullet = currentElementOfBullet;
            gun.Install(host, levelOfBullet, gunInfo);
        }
        SetInfoAgain();
    }

    public override void SetInfoAgain()
    {
        if (!isInstalled)
            return;
        foreach (var gun in gunControllers)
        {
            gun.basicDamage = basicDamage;
            gun.basicArmorPierceDamage = basicArmorPierceDamage;
            gun.SetInfoAgain();
        }
    }

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        foreach (var gun in gunControllers)
            gun.SetUpStopShot();
    }

    public override void PauseShot()
    {
        base.PauseShot();
        foreach (var gun in gunControllers)
            gun.PauseShot();
    }

    public override void ResumeShot()
    {
        base.ResumeShot();
        foreach (var gun in gunControllers)
            gun.ResumeShot();
    }

    public override void ResetData()
    {
        base.ResetData();
        foreach (var gun in gunControllers)
        {
            if (gun.IsCreated)
                gun.ResetData();
        }
        (indexGun, lockGun) = (0, false);
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        var gun = gunControllers[indexGun];
        if (animatorAttack != null && indexGun < triggers.Count)
            animatorAttack.Trigger(triggers[indexGun]);
        gun.parameterBonusFromHost = parameterBonusFromHost;
        gun.basicDamage = basicDamage;
        (gun.callbackHitEnemy, gun.callbackKillEnemy, gun.callbackShotMiss) = (callbackHitEnemy, callbackKillEnemy, callbackShotMiss);
        gun.SetUpShot();
        if (!lockGun)
            indexGun = (indexGun + 1) % gunControllers.Count;
    }
}
