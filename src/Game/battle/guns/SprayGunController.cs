using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// A spray that is seen as particles and hurts with bullets nobody sees: one after the other runs through it and hits all on
/// its way.
/// </summary>
public class SprayGunController : GunNormalController
{
    public ParticleEmitter myParticleSystem;

    /// <summary>Seconds that it sprays; -1 never pauses.</summary>
    public float timeSpray = 1;

    /// <summary>Seconds between two bullets.</summary>
    public float timePerHit = 0.25f;

    /// <summary>A faster one pauses less and sprays as long.</summary>
    protected override float DelayAt(float turnsPerSecond) => timeSpray < 0 ? timePerHit : base.DelayAt(turnsPerSecond) + timePerHit * (numWavePerShot - 1);

    public override void SetUpStopShot()
    {
        base.SetUpStopShot();
        myParticleSystem.Stop();
    }

    public override void PauseShot()
    {
        base.PauseShot();
        myParticleSystem.Stop();
    }

    public override void ResetData()
    {
        base.ResetData();
        if (myParticleSystem.IsCreated)
            myParticleSystem.Stop();
    }

    protected override void BeginShooting()
    {
        if (!isGunOfEnemy)
            myParticleSystem.Pictures = [.. myParticleSystem.Pictures.Select(picture => picture.In(currentElementOfBullet.Palette()))];
        numWavePerShot = timeSpray < 0 ? 1 : (int)MathF.Ceiling(timeSpray / timePerHit);
        timeDelayForEachWave = timePerHit;
    }

    /// <summary>It also falls silent in the middle of a spray.</summary>
    protected override bool IsReadyForBullet()
    {
        bool isReady = base.IsReadyForBullet() && CheckLogicGamePlay.CanAttack(this);
        if (isReady && !myParticleSystem.IsPlaying)
            myParticleSystem.Play();
        else if (!isReady)
            myParticleSystem.Stop();
        return isReady;
    }

    protected override void EndTurn()
    {
        base.EndTurn();
        if (timeSpray >= 0)
            myParticleSystem.Stop();
    }

    protected override void Send(BulletController bullet, Ease ease)
    {
        bullet.bulletInfo.canPenetrated = true;
        // Whom it slows is slow as long as he stands in it.
        bullet.bulletInfo.valueDetail.slowsAgain = true;
        base.Send(bullet, ease);
    }
}

/// <summary>Stays where it was put and fires a gun of its own until its time is up.</summary>
public class BulletNotMoveController : BulletController
{
    public IGunController gun;

    /// <summary>Percent of this one's damage that the gun does.</summary>
    public float percentDamage = 10;

    /// <summary>Seconds until the gun stops.</summary>
    public float timeStopGun = 3;

    /// <summary>They end with the gun's shots.</summary>
    public List<ParticleEmitter> particles = [];

    private float passed;

    /// <summary>Each of its sprays draws from the range how long its particles live.</summary>
    public void SetLifeTimeParticle(RandomValue lifeTime)
    {
        foreach (var spray in particles)
            spray.Life = lifeTime.Random();
    }

    public override void SetUpMove(Ease ease = Ease.Linear)
    {
        if (!isInstalled || state == State.move)
            return;
        state = State.move;
        passed = 0;
        gun.currentElementOfBullet = bulletInfo.valueDetail.element;
        gun.Install(bulletInfo.whoShot, 1);
        gun.basicDamage = bulletInfo.valueDetail.damageBasic * percentDamage / 100;
        gun.SetUpShot();
    }

    public override void ResetData()
    {
        base.ResetData();
        if (gun is { IsCreated: true })
            gun.ResetData();
    }

    protected override void Fly(float delta)
    {
        if (passed >= timeStopGun || (passed += delta) < timeStopGun)
            return;
        gun.SetUpStopShot();
        foreach (var spray in particles)
            spray.Stop();
    }
}
