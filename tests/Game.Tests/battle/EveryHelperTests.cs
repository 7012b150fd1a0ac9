/*
 * Tries what fights beside or in place of the ship's own guns: drones, weapons from pickups and
 * the super shot. The tests start a battle, let a helper work for a set number of frames and then
 * check that its bullets, children and listeners are gone. One test plays through to the result
 * panel instead and listens for sounds. The frame counts matter, as many checks fall just before
 * or just after a weapon's time runs out.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Whatever can fly or fire beside the ship does its work.</summary>
public sealed class EveryHelperTests : IDisposable
{
    private readonly World world = new(seed: 2);

    public void Dispose() => world.Dispose();

    /// <summary>What each of them does to enemies is tried by the arsenal.</summary>
    [Fact]
    public void EveryDroneGrowsAndTakesEverythingAlongWhenItLeaves()
    {
        var battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
        var calls = battle.callbackManager;
        // Adds up the subscribers of the three callbacks, with an unset one counting as zero. The
        // sum is compared with that from before the first drone, so a drone that forgets to
        // unsubscribe is noticed.
        int Listeners() => new Delegate[] { calls.callbackTap, calls.callbackEnemyDie, calls.callbackActiveSkillFinished }.Sum(call => call?.GetInvocationList().Length ?? 0);
        int listeners = Listeners(), children = battle.playerManager.Object.Children.Count();
        foreach (var info in DOListPet.Instance.listPetData)
        {
            var drone = TestBattle.AddDrone(battle, new() { petType = info.petType, level = 5, levelEvolution = 2 });
            // A drone without a gun gives 0 here and is let through by the growth check below.
            float damage = drone.gunController?.basicDamage ?? 0;
            drone.SetUpFly();
            // Raises each callback four times over one second, so that drones which act on taps,
            // kills or finished skills have something to answer.
            for (int i = 0; i < 4; i++)
            {
                calls.callbackTap?.Invoke(default);
                calls.callbackEnemyDie?.Invoke();
                calls.callbackActiveSkillFinished?.Invoke();
                world.Frames(15);
            }
            // The drone is silenced and released before it levels up, so growth is checked on one
            // that has been through both.
            drone.SetUpSilent();
            world.Frames(10);
            drone.SetUpFinishSilent();
            drone.GetItemLevelUp();
            Assert.True(drone.gunController == null || drone.gunController.basicDamage > damage, $"{info.petType} does not grow");
            // SelfDestruction alone must undo the drone's traces. The checks come before Destroy,
            // which could otherwise hide what it left behind.
            drone.SelfDestruction();
            Assert.True(drone.canFollow && battle.Mount.slotPetOnLeft.Parent.LocalRotation == 0 && Listeners() == listeners, $"{info.petType} is still there");
            drone.Object.Destroy();
        }
        // Wheels, guards and decoys last longest.
        world.Frames(60 * 11);
        // Joins the names of bullets still out, so that a failure tells which drone left them.
        Assert.Equal("", string.Join(' ', Pools.Of(Constant.poolNameBulletsOfPlayer).SubPools.Where(pool => pool.Spawned.Count > 0).Select(pool => pool.Template.Name)));
        Assert.Equal((0, children), (battle.playerManager.listPuppet.Count, battle.playerManager.Object.Children.Count()));
        Assert.Empty(world.Log.Errors);
    }

    /// <summary>Beams, blades and columns begin anew by themselves, but not over the result.</summary>
    [Theory]
    [InlineData(IMountInfo.MountType.Pombrel_07, IPetInfo.PetType.Pet_64, IPetInfo.PetType.Pet_70)]
    [InlineData(IMountInfo.MountType.Pombrel_17, IPetInfo.PetType.Pet_94, IPetInfo.PetType.Pet_82)]
    public void AfterTheBattleTheSquadIsQuiet(IMountInfo.MountType ship, IPetInfo.PetType left, IPetInfo.PetType right)
    {
        DataManager.Instance = new();
        BattleSetup.Endless(ship, 60, [left, right]);
        Scenes.LoadNow("GamePlay");
        world.Frames(300);
        var battle = GamePlayManager.instance;
        battle.Mount.myCallbackManager.RaiseFirstTouch();
        world.Frames(420);
        battle.SetUpEndGame(true);
        world.RunUntil(() => battle.panelResult.IsAsking);
        // Three seconds for sounds of the battle that are already under way, before the listening
        // starts.
        world.Frames(180);
        var heard = new HashSet<string>();
        // Subscribed only now, so the set holds just what starts in the next 10 s. Only the two
        // sounds of the result panel may be in it.
        world.Get<AudioMixer>().Played += (clip, _) => heard.Add(clip.ToString());
        world.Frames(600);
        Assert.Empty(heard.Except(["ui/progress", "battle/reward-appear"]));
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
            // Single both fetches the weapon and proves that the one picked up before it has
            // stopped shooting.
            var guns = Assert.Single(Shooting(ship)).guns;
            // Beams have no bullets, and lightning waits for an enemy.
            Assert.True(Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned > 0 || guns.TrueForAll(gun => gun is GunLaserController { IsLit: true } or GunLightningController), $"{weapon} does not shoot");
        }
        world.Frames(60 * 10);
        Assert.Empty(Shooting(ship));
        Assert.Equal(0, Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned);

        // Picked up while it goes out, a weapon begins anew.
        ship.GetItemWeapon(TypePowerUp.FireAir);
        // Waits for the end of shooting and then only three frames more, so that the second pickup
        // meets a beam that is still going out.
        world.RunUntil(() => !Shooting(ship).Any());
        world.Frames(3);
        ship.GetItemWeapon(TypePowerUp.FireAir);
        world.Frames(60);
        var beam = (GunLaserController)Assert.Single(Shooting(ship)).guns[0];
        Assert.True(beam.IsLit);

        // It fades while the next one fires.
        ship.GetItemWeapon(weapons[0]);
        // Unlit but still visible is the fading state; 30 frames later it must be gone from sight
        // as well.
        Assert.True(beam is { IsLit: false, IsVisible: true });
        world.Frames(30);
        Assert.False(beam.IsVisible);
        // The dual gun ends a pickup's weapon at once, not after its time.
        ship.GetItemDualGun();
        Assert.Empty(Shooting(ship));

        // Each can have a length of its own.
        ship.GetItemWeapon(TypePowerUp.IceBall);
        // Sets the length on the running weapon; the next pickup must still use it. At 110 frames
        // (1.83 s) it shoots, at 130 (2.17 s) it has stopped.
        Assert.Single(Shooting(ship)).timeToUse = 2;
        world.RunUntil(() => !Shooting(ship).Any());
        ship.GetItemWeapon(TypePowerUp.IceBall);
        world.Frames(110);
        Assert.Single(Shooting(ship));
        world.Frames(20);
        Assert.Empty(Shooting(ship));
        Assert.Empty(world.Log.Errors);

        // Collects the weapons under the ship at the call, but filters them by IsShooting only
        // when the result is read.
        static IEnumerable<TemporaryWeapon> Shooting(IMountController ship)
        {
            var all = new List<TemporaryWeapon>();
            ship.Object.GetAllInChildren(all);
            return all.Where(weapon => weapon.IsShooting);
        }
    }

    [Fact]
    public void ASuperShotForWhichTheShipGathersStaysAwayWhenItIsEndedBefore()
    {
        var battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
        var weapon = Assets.Load<Template>("battle/weapons/super-sparkcrane").Instantiate<TemporaryWeapon>(battle.Mount.Object);
        bool HasFired() => weapon.guns.Exists(gun => gun.currentState == IGunController.State.shot);
        weapon.Begin(battle.Mount, 5, null);
        // Twenty frames are still within the gathering, while the 60 further down are enough for
        // the shot. Ending it between the two must cancel the shot, and a second Begin must work
        // as if nothing had happened.
        world.Frames(20);
        Assert.False(HasFired());
        weapon.End();
        world.Frames(60);
        Assert.False(HasFired());
        weapon.Begin(battle.Mount, 5, null);
        world.Frames(60);
        Assert.True(HasFired());
        Assert.Empty(world.Log.Errors);
    }
}
