/*
 * Checks drones that fight or help beside the ship: the temporary ones, with their shields, shots
 * and leaving, and those that have no attack of their own, with the skills they get. The
 * constructor begins the battle and sets it to play, and the tests then add a drone and step the
 * world at 60 frames a second. What a drone does is read mostly from the ship, the pools and the
 * player manager. The last test uses the same battle for a stone that stops shots.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Drones that belong to nobody and join for a while, and those that only help.</summary>
public sealed class HelperDroneTests : IDisposable
{
    private readonly World world = new(seed: 4);
    private readonly GamePlayManager battle;

    /// <summary>
    /// Runs before each test, since xUnit makes a new instance for every one. The tests can
    /// therefore use up shields or change ships freely.
    /// </summary>
    public HelperDroneTests()
    {
        battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
    }

    public void Dispose() => world.Dispose();

    /// <summary>One shield at a time; silence does not count towards the next.</summary>
    [Fact]
    public void AGuardHasANewShieldSomeTimeAfterTheLastOneBroke()
    {
        var drone = battle.playerManager.AddTemporaryDrone(Assets.Load<Template>("battle/drones/helper-guard"), 60);
        var shields = drone.Object.GetInChildren<DroneOffersShields>();
        world.Frames(5);
        // The question itself uses up the shield: the first call gets true and breaks it, and the
        // second, in the same frame, finds none. The order of these calls is thus part of the
        // test, and the wait for the next shield begins here.
        Assert.True(battle.Mount.CanProtectedByShield());
        Assert.False(battle.Mount.CanProtectedByShield());
        drone.SetUpSilent();
        world.Frames(120);
        drone.SetUpFinishSilent();
        // Stops half a second short of the full delay. Had the 120 silent frames counted, the wait
        // would be over by 90 frames and the shield would already be back. The 60 frames after it
        // lead to half a second past the delay.
        world.Frames((int)(shields.saveTimeDelay * 60) - 30);
        Assert.False(battle.Mount.CanProtectedByShield());
        world.Frames(60);
        Assert.True(battle.Mount.CanProtectedByShield());
    }

    [Fact]
    public void AHelperFiresAsItsTemplateSaysAndLeaves()
    {
        var drone = battle.playerManager.AddTemporaryDrone(Assets.Load<Template>("battle/drones/helper-gunner"), 3);
        float damage = drone.gunController.basicDamage;
        drone.GetItemLevelUp();
        // The second pair makes sure that the damage is not zero, as two zeros would be equal too.
        Assert.Equal((damage, true), (drone.gunController.basicDamage, damage > 0));
        world.Frames(90);
        Assert.NotEqual(0, Pools.Of(Constant.poolNameBulletsOfPlayer).CountSpawned);
        // The ship goes away while the helper still has half its time: 90 of 180 frames are over.
        // With the next 120 it is past its 3 seconds and must have left, change of ship or not.
        battle.Mount.HideAndWaitToRevive();
        battle.playerManager.UpdateDataBeforeChangeMount();
        world.Frames(120);
        Assert.DoesNotContain(drone, battle.playerManager.petControllers);
    }

    [Fact]
    public void AHelperGoesOnBesideTheNextShip()
    {
        var drone = battle.playerManager.AddTemporaryDrone(Assets.Load<Template>("battle/drones/helper-gunner"), 60);
        battle.playerManager.ReviveOnSquad(0);
        world.RunUntil(() => battle.Mount.currentState == IMountController.State.fly);
        world.Frames(10);
        // The ship is read again here, after the change, so the host must be the one that flies
        // now and not the one the drone joined.
        Assert.Equal((battle.Mount, true), (drone.host, CheckLogicGamePlay.CanAttack(drone.Gun)));
    }

    /// <summary>What makes its own shots better would be money thrown away.</summary>
    [Fact]
    public void WhoHurtsNobodyLearnsOnlyWhatHelpsTheSquad()
    {
        var all = Assets.Load<Roster>("roster").Drones.Where(static drone => DroneCatalogue.AttackOf(drone) is { gun: "", share: 0 }).ToList();
        // The names are in the order of the roster. Another drone that matches the filter has to
        // be added here, and its skills are then checked below.
        Assert.Equal(["Skiff", "Rook"], all.Select(static drone => drone.Name));
        foreach (var entry in all)
        {
            var made = UtilitiesForWebserviceOffline.CreateNewPetDetail((IPetInfo.PetType)entry.Type, 7, new(1));
            // Intersect counts a skill once however often it occurs, so seven means seven
            // different ones that are all on the list for helpers.
            Assert.Equal(7, made.passiveSkills.Select(static skill => skill.type).Intersect(SkillCatalogue.ForHelpers()).Count());
        }
        var drone = TestBattle.AddDrone(battle, new() { petType = (IPetInfo.PetType)all[0].Type, levelEvolution = 1, level = 1 });
        // The drone itself learns the skill, but the gain is looked for in the bonus of the ship.
        float before = battle.Mount.petParameterBonus.percentExpBonus;
        UtilitiesForHost.InstallPassiveSkillToHost(drone, drone.parameterBonus, new("", new WSPassiveSkillDetail { type = IPassiveSkillInfo.Type.InspiringCompanion, level = 1 }, 0));
        Assert.True(battle.Mount.petParameterBonus.percentExpBonus > before);
    }

    /// <summary>Shots of enemies end there, those of the squad do not.</summary>
    [Fact]
    public void AStoneStopsTheShotsOfEnemies()
    {
        // Stone and shots all begin at this one place, so they touch from the start and three
        // frames are enough.
        var place = battle.Mount.Object.Position + new System.Numerics.Vector2(0, 3);
        Assets.Load<Template>("battle/parts/stone").Instantiate(battle.Object, place);
        BulletController Shot(string pool, string path)
        {
            var shot = Pools.Of(pool).Spawn<BulletController>(Assets.Load<Template>("battle/bullets/" + path), place);
            shot.Install(new IBulletInfo(), place);
            return shot;
        }
        var (foe, own) = (Shot(Constant.poolNameBulletsOfEnemy, "foe-orb"), Shot(Constant.poolNameBulletsOfPlayer, "ally-quill"));
        world.Frames(3);
        // The shot of the enemy is back in its pool and counted as destroyed once, while that of
        // the squad is still out.
        Assert.Equal((false, true, 1), (foe.Object.IsSpawned, own.Object.IsSpawned, battle.collectionInfo.numBulletsDestroyed));
    }
}
