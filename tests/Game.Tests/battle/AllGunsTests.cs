using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>
/// What holds for every gun, whatever it fires: those of assets/templates/battle/guns and those that drones, skills, equipment
/// and pickups make of them, new ones included.
/// </summary>
public sealed class AllGunsTests : IDisposable
{
    private readonly World world = new(seed: 1);
    private readonly StillBattle battle;
    private SceneObject host;
    private int turns;

    public AllGunsTests() => battle = new SceneObject("Battle").Add<StillBattle>();

    public static TheoryData<string> Names
    {
        get
        {
            using var world = new World();
            var owners = new[] { "battle/drones", "battle/skills", "battle/weapons" }.SelectMany(Assets.LoadFolder<Template>);
            return [.. owners.SelectMany(owner => GunsIn(owner.Prototype, owner.Path)), .. Assets.LoadFolder<Template>("gallery/guns").Select(template => template.Path), .. Assets.LoadFolder<Template>("battle/guns").Where(template => template.Get<IGunController>() is not GunParticleController { gunData: null }).Select(template => template.Path["battle/guns/".Length..])];
        }
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [MemberData(nameof(Names))]
    public void StartingStoppingHidingAndFallingLeaveNothingBehind(string name)
    {
        for (int i = 0; i < 3; i++)
            AddTarget(new(i * 1.2f - 1.2f, 3));

        int onceStarted = TurnsIn(name, starts: 1);
        Assert.InRange(onceStarted, 1, 60);
        // Some guns stutter by chance.
        Assert.InRange(TurnsIn(name, starts: 2), onceStarted - onceStarted / 10, onceStarted + onceStarted / 10);

        var gun = AddGun(name);
        gun.SetUpShot();
        world.Frames(100);
        gun.SetUpStopShot();
        Assert.Equal(IGunController.State.none, gun.currentState);
        turns = 0;
        world.Frames(120);
        Assert.Equal(0, turns);

        // Hidden in the middle of its fire it is silent, and fires again when it is started.
        gun.SetUpShot();
        world.Frames(20);
        host.Active = false;
        turns = 0;
        world.Frames(60 * 14);
        Assert.Equal(0, turns);
        Assert.DoesNotContain(Bullets, bullet => bullet.ActiveInScene);
        host.Active = true;
        world.Frames(2);
        // What is a part of the gun itself hurts nobody until then.
        var parts = new List<BulletController>();
        host.GetAllInChildren(parts);
        Assert.DoesNotContain(parts, static part => part is { isInstalled: true, Object.IsSpawned: false, bulletInfo.mainCollider.Enabled: true });
        gun.SetUpShot();
        world.Frames(180);
        Assert.True(turns > 0, "it does not fire again");

        GrowAndSwitchAway(gun);

        // Its owner falls while bullets fly and wait.
        gun.SetUpStopShot();
        gun.ResetData();
        host.Destroy();
        world.Frames(60 * 14);
        Assert.Empty(Flying);
        Assert.Null(world.Root.GetInChildren<BulletEmitter>(includeInactive: true));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>At the strongest level, after everything that it uses has been made once.</summary>
    [Fact]
    public void SteadyFireOfShipsAllocatesNothing()
    {
        for (int i = 0; i < 5; i++)
            AddTarget(new(i * 1.1f - 2.2f, 3));
        var greedy = new List<string>();
        foreach (string path in Assets.Load<Roster>("roster").Ships.SelectMany(ship => ShipGuns.Of(ship.Name)))
        {
            var gun = AddGun(path["battle/guns/".Length..]);
            gun.SetModel(3);
            gun.SetGunLevel(gun.TotalNormalLevel() - 1);
            gun.SetUpShot();
            world.Frames(60 * 10);
            // Lists that still grow now and then do not count.
            long taken = long.MaxValue;
            for (int i = 0; i < 4; i++)
            {
                long before = GC.GetAllocatedBytesForCurrentThread();
                world.Frames(60 * 3);
                taken = Math.Min(taken, GC.GetAllocatedBytesForCurrentThread() - before);
            }
            if (taken > 0)
                greedy.Add($"{path}: {taken}");
            gun.SetUpStopShot();
            host.DestroyNow();
            Pools.DespawnAll();
        }
        Assert.Empty(greedy);
    }

    /// <summary>Past its last level it burns for a while, but only while it is in use.</summary>
    private void GrowAndSwitchAway(IGunController gun)
    {
        int levels = gun.TotalNormalLevel();
        if (levels == 0 || gun is GunController { superLevel: null })
            return;
        gun.SetGunLevel(levels - 1);
        float speed = gun.currentSpeedOfBullet;
        gun.IncreaseLevel();
        Assert.Equal((levels - 1, IGunController.ShotState.SUPER_LEVEL), (gun.currentLevel, gun.shotState));
        world.Frames(30);
        host.Active = false;
        Assert.Equal(IGunController.ShotState.NORMAL, gun.shotState);
        gun.IncreaseLevel();
        Assert.Equal((levels - 1, IGunController.ShotState.NORMAL), (gun.currentLevel, gun.shotState));
        host.Active = true;
        gun.SetUpShot();
        gun.IncreaseLevel();
        world.Frames(60 + (int)(60 * (gun is GunParticleController own ? own.gunData.timeSuper : GamePlayManager.GeneralOverClockTime)));
        Assert.Equal((levels - 1, IGunController.ShotState.NORMAL, speed), (gun.currentLevel, gun.shotState, gun.currentSpeedOfBullet));
    }

    /// <summary>Ships carry guns of objects as well; past the last level they burn for a while.</summary>
    [Fact]
    public void AGunOfObjectsGrowsThroughItsLevels()
    {
        var gun = (GunController)AddGun("ship/harpoons");
        var sizes = new List<float>();
        for (int level = 1; level <= 6; level++)
        {
            gun.SetUpShot();
            world.Frames(120);
            sizes.Add(Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.SelectMany(pool => pool.Spawned).Last().LocalScale.X);
            gun.IncreaseLevel();
        }
        Assert.Equal([1, 1.15f, 1.3f, 1.45f, 1.6f, 2], sizes);
        world.Frames(60 * 6);
        Assert.Equal((4, IGunController.ShotState.NORMAL), (gun.currentLevel, gun.shotState));
    }

    private static IEnumerable<SceneObject> Bullets =>
        Pools.All.Where(pool => pool.Name.StartsWith("Bullets")).SelectMany(pool => pool.SubPools).SelectMany(pool => pool.Spawned);

    private static IEnumerable<string> Flying => Bullets.Select(bullet => $"{bullet.Template} at {bullet.Position}");

    private int TurnsIn(string name, int starts)
    {
        turns = 0;
        var gun = AddGun(name);
        if (gun is GunController limited)
            limited.numberOfShot = -1;
        for (int i = 0; i < starts; i++)
            gun.SetUpShot();
        world.Frames(300);
        int made = turns;
        gun.SetUpStopShot();
        host.DestroyNow();
        Pools.DespawnAll();
        return made;
    }

    /// <summary>"battle/drones/pip:Gun". The guns of a gun are its own affair.</summary>
    private static IEnumerable<string> GunsIn(SceneObject parent, string path)
    {
        foreach (var child in parent.Children)
        {
            string name = path + (path.Contains(':') ? '/' : ':') + child.Name;
            foreach (string gun in child.Get<IGunController>() != null ? [name] : GunsIn(child, name))
                yield return gun;
        }
    }

    private IGunController AddGun(string name)
    {
        host = new("Host", battle.Object) { Position = new(0, -2) };
        var template = name.Split(':') is [var owner, var child] ? new(name, Assets.Load<Template>(owner).Prototype.Find(child)) : Assets.Load<Template>(name.StartsWith("gallery/") ? name : $"battle/guns/{name}");
        var gun = template.Instantiate<IGunController>(host);
        gun.Install(null, 1, name.StartsWith("ship/") ? new() { AtkSpeed = 4, bulletsInfo = [new()] } : null);
        gun.SetGunLevel(0);
        gun.callbackStartWaveShot += () => turns++;
        return gun;
    }

    private static Target AddTarget(Vector2 at) => TestBattle.AddTarget<Target>(at);

    /// <summary>Takes every hit and stays.</summary>
    private sealed class Target : IEnemyController
    {
        public override void SetUpHit(IBulletInfo bulletInfo, Vector2 posOfHit)
        {
            bulletInfo.callbackHitEnemy?.Invoke(Object);
            if (!bulletInfo.canPenetrated)
                bulletInfo.callbackSelfDestruction?.Invoke();
        }
    }
}
