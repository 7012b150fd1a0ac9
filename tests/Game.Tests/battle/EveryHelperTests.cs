using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whatever can fly or fire beside the ship does its work.</summary>
public sealed class EveryHelperTests : IDisposable
{
    private readonly World world = new(seed: 2);

    public void Dispose() => world.Dispose();

    [Fact]
    public void EveryDroneShootsFallsSilentAndGrows()
    {
        var battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
        static int Shots() => Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned + Pools.Of(Constant.poolNameExplosion).CountSpawned;
        foreach (var info in DOListPet.Instance.listPetData)
        {
            var drone = info.models[0].prefab.Instantiate<IPetController>(battle.playerManager.Object);
            drone.Install(new() { petType = info.petType, level = 5, levelEvolution = 2 }, battle.Mount);
            drone.SetUpFollow(battle.Mount.slotPetOnLeft);
            drone.InstallGun();
            float damage = drone.gunController.basicDamage;
            drone.SetUpFly();
            bool hasShot = false;
            for (int i = 0; i < 120; i++, hasShot |= Shots() > 0)
                world.Frames(1);
            Assert.True(hasShot, $"{info.petType} does not shoot");
            drone.SetUpSilent();
            world.Frames(180);
            Assert.True(Shots() == 0, $"{info.petType} is not silent");
            drone.SetUpFinishSilent();
            drone.GetItemLevelUp();
            Assert.True(drone.gunController.basicDamage > damage, $"{info.petType} does not grow");
            drone.SelfDestruction();
            drone.Object.Destroy();
        }
        Assert.Empty(world.Log.Errors);
    }

    [Fact]
    public void EveryWeaponOfAPickupShootsForAWhileAndGivesWayToTheNext()
    {
        var battle = TestBattle.Begin(world);
        var ship = battle.Mount;
        // Without the first touch no wave comes.
        battle.currentState = GamePlayManager.State.play;
        ship.SetUpFly();
        var weapons = battle.playerManager.weapons.Keys.Append(TypePowerUp.SuperShot).ToList();
        foreach (var weapon in weapons)
        {
            ship.GetItemWeapon(weapon);
            world.Frames(60);
            Assert.Single(Shooting(ship));
            Assert.True(Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned > 0, $"{weapon} does not shoot");
        }
        world.Frames(60 * 10);
        Assert.Empty(Shooting(ship));
        Assert.Equal(0, Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned);

        ship.GetItemWeapon(weapons[0]);
        ship.GetItemDualGun();
        Assert.Empty(Shooting(ship));
        Assert.Empty(world.Log.Errors);

        static IEnumerable<TemporaryWeapon> Shooting(IMountController ship)
        {
            var all = new List<TemporaryWeapon>();
            ship.Object.GetAllInChildren(all);
            return all.Where(weapon => weapon.IsShooting);
        }
    }
}
