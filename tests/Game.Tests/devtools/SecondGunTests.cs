using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class SecondGunTests : IDisposable
{
    private readonly World world = new(1);
    private readonly GunInfo table = new() { AtkSpeed = 4, bulletsInfo = [new()] };
    private readonly GunParticleController host = MakeGun();
    private readonly SuperGunController second = new SceneObject("Second").Add<SuperGunController>();

    public SecondGunTests()
    {
        DataManager.ResetToDefault();
        host.SetParameterBonusFromHost(new());
        host.Install(null, 1, table);
        second.myGunController = MakeGun();
        second.Install(host, table);
    }

    public void Dispose() => world.Dispose();

    private static GunParticleController MakeGun() => Assets.Load<Template>(ShipGuns.Folder + "ashkite-1").Instantiate<GunParticleController>(World.Current.Root);

    [Fact]
    public void ItTakesWhatTheShipsGunHasBecome()
    {
        host.InstallAgain(null, 3);
        host.basicDamage = 77;
        Assert.Equal(1, second.myGunController.currentLevelOfBullet);
        second.InstallAgain();
        Assert.Equal((3, 77f), (second.myGunController.currentLevelOfBullet, second.myGunController.basicDamage));
    }

    [Fact]
    public void ItHoldsItsFireAndIsAsFastAgainAsBefore()
    {
        second.SetUpShot();
        int running = world.Routines.Count;
        second.SetUpPauseShot();
        Assert.False(second.myGunController.canShot);
        second.SetUpResumeShot();
        second.SetUpStopShot();
        Assert.Equal((false, false), (second.isUsing, second.myGunController.canShot));
        second.SetUpResumeShot();
        Assert.False(second.myGunController.canShot);
        second.SetUpShot();
        Assert.Equal((true, running), (second.myGunController.canShot, world.Routines.Count));
        second.SetUpShotSlowly();
        Assert.Equal((0.5f, 0.5f), (second.myGunController.attackSpeedMultiplier, second.myGunController.speedOfBulletMultiplier));
        second.SetUpShotNormal();
        Assert.Equal((1f, 1f), (second.myGunController.attackSpeedMultiplier, second.myGunController.speedOfBulletMultiplier));
        second.ResetData();
        second.SetUpShot();
        Assert.False(second.isUsing);
    }
}
