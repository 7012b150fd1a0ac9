using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Has guns of its own and lets them fire in turn, one turn each. They take its damage and its listeners and keep their own
/// bullets, and elements if they have any.
/// </summary>
public class OddsGunNormalController : GunController
{
    public List<IGunController> gunControllers = [];

    /// <summary>Turns with them: the mark of the one that is next is on top.</summary>
    public SceneObject? wheel;

    /// <summary>After each shot it waits as long as the table of the gun says that has fired; otherwise as long after all of them.</summary>
    public bool eachWaits;

    private const float TimeToTurn = 0.2f;

    private int indexGun;
    private IGunController? fired;
    private double turnedAt;

    protected override bool IsReadyToShoot => gunControllers.Count > 1;

    /// <summary>Also a faster host keeps the proportion.</summary>
    protected override float DelayAt(float turnsPerSecond) =>
        base.DelayAt(turnsPerSecond) * (eachWaits && fired?.GunValue is { atkSpeed: > 0 } own && GunValue is { } table ? table.atkSpeed / own.atkSpeed : 1);

    /// <summary>One that stays with a single gun never comes to its end.</summary>
    protected override bool CountsTurn => !lockGun && indexGun == 0;

    /// <summary>Between the turns of its guns. A tap on its host makes it stay with the one that fired last, or go on.</summary>
    public bool lockGun { get; private set; }

    public void LockGun()
    {
        if (Time.Now < turnedAt)
            return;
        lockGun = !lockGun;
        Turn(lockGun ? gunControllers.Count - 1 : 1);
    }

    public override void Install(ICharacterController? host, int levelOfBullet, GunInfo? gunInfo = null)
    {
        if (isInstalled)
            return;
        base.Install(host, levelOfBullet, gunInfo);
        foreach (var gun in gunControllers)
        {
            if (gun.currentElementOfBullet == ICharacterController.Element.unknown)
                gun.currentElementOfBullet = currentElementOfBullet;
            gun.isFiredByAnother = true;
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
        (indexGun, lockGun, turnedAt, fired) = (0, false, 0, null);
        if (wheel != null)
            wheel.LocalRotation = 0;
    }

    /// <summary>With the first one, unless its host has settled on another.</summary>
    protected override void BeginShooting()
    {
        if (gunControllers.Count < 2)
            World.Log.Error("SetUp: not enough guns!");
        else if (!lockGun && indexGun > 0)
            Turn(gunControllers.Count - indexGun);
    }

    protected override void ShootBullet(int wave, int index, Ease ease)
    {
        var gun = fired = gunControllers[indexGun];
        gun.SetParameterBonusFromHost(parameterBonusFromHost);
        gun.basicDamage = basicDamage;
        (gun.callbackHitEnemy, gun.callbackKillEnemy, gun.callbackShotMiss) = (callbackHitEnemy, callbackKillEnemy, callbackShotMiss);
        gun.SetUpShot();
        if (!lockGun)
            Turn(1);
    }

    private void Turn(int steps)
    {
        indexGun = (indexGun + steps) % gunControllers.Count;
        turnedAt = Time.Now + TimeToTurn;
        if (wheel != null)
            Tween.RotateLocal(wheel, 360f / gunControllers.Count * indexGun, TimeToTurn);
    }
}
