/*
 * Keeps a second gun, myGunController, in step with a host's gun by copying its level, damage and
 * bullet element, and starts, pauses and resumes it. Install must come first, since copying and
 * starting do nothing without it. Nothing here watches the host, so InstallAgain or
 * RefreshCurrentBullet has to be called when its gun changes. currentState records whether firing
 * is wanted; a pause leaves it at Shot so that a resume can work.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A second gun that does what a ship's gun does, or half as fast.</summary>
public sealed class SuperGunController : Component
{
    public enum State
    {
        None,
        Shot,
    }

    private const float Slow = 0.5f;

    public GunParticleController myGunController;
    public GunParticleController gunOfHost;

    private bool isInstalled;

    public State currentState { get; private set; }

    public bool isUsing => currentState == State.Shot;

    public void Install(GunParticleController gun, GunInfo? gunInfo)
    {
        if (isInstalled)
            return;
        gunOfHost = gun;
        myGunController.SetParameterBonusFromHost(gun.parameterBonusFromHost!);
        myGunController.Install(gun.whoShot, gun.currentLevelOfBullet, gunInfo);
        // Set before InstallAgain, which returns at once while this is false.
        isInstalled = true;
        InstallAgain();
    }

    /// <summary>Whatever the host's gun has become meanwhile.</summary>
    public void InstallAgain()
    {
        if (!isInstalled)
            return;
        myGunController.InstallAgain(gunOfHost.whoShot, gunOfHost.currentLevelOfBullet);
        myGunController.basicDamage = gunOfHost.basicDamage;
        // A level below zero counts as zero: -1 on the host gives 0 here.
        myGunController.SetGunLevel(Math.Max(gunOfHost.currentLevel, 0));
        RefreshCurrentBullet();
    }

    public void RefreshCurrentBullet()
    {
        if (!isInstalled)
            return;
        myGunController.currentElementOfBullet = gunOfHost.currentElementOfBullet;
        myGunController.SetInfoAgain();
    }

    public void SetUpShot()
    {
        if (!isInstalled || isUsing)
            return;
        currentState = State.Shot;
        RefreshCurrentBullet();
        // Only a gun in state none is started; any other, such as one that SetUpStopShot has
        // paused, goes on.
        if (myGunController.currentState == IGunController.State.none)
            myGunController.SetUpShot();
        else
            myGunController.ResumeShot();
    }

    /// <summary>It only pauses: the next start goes on from there.</summary>
    public void SetUpStopShot()
    {
        if (!isUsing)
            return;
        currentState = State.None;
        myGunController.PauseShot();
    }

    /// <summary>
    /// Leaves currentState at Shot, unlike SetUpStopShot, after which SetUpResumeShot does nothing.
    /// </summary>
    public void SetUpPauseShot()
    {
        if (isUsing)
            myGunController.PauseShot();
    }

    public void SetUpResumeShot()
    {
        if (isUsing)
            myGunController.ResumeShot();
    }

    /// <summary>Rate and bullets; these fly as far as before.</summary>
    public void SetUpShotSlowly()
    {
        myGunController.SetAttackSpeedMultiplier(Slow);
        myGunController.SetSpeedOfBulletMultiplier(Slow);
        myGunController.ApplySpeedOfBulletMultiplier();
    }

    public void SetUpShotNormal()
    {
        myGunController.ResetAttackSpeedMultiplier();
        myGunController.ResetSpeedOfBulletMultiplier();
    }

    /// <summary>
    /// Lets Install take a new host. Stop a firing gun before this: afterwards isUsing is false and
    /// SetUpStopShot returns without pausing it.
    /// </summary>
    public void ResetData()
    {
        currentState = State.None;
        isInstalled = false;
    }
}
