/*
 * Flies a single drone beside a ship and checks its damage, when it may fire, how it is tied to
 * its ship, and what it holds, fetches or bites. Launch begins a battle, sets it to play and adds
 * the drone. The tests then call the drone's own methods, or the callbacks of its ship, in the
 * order that a battle might, and read the state of its gun or of the pools of bullets and
 * explosions.
 */
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

public sealed class DroneFlightTests : IDisposable
{
    private readonly World world = new(seed: 3);

    public void Dispose() => world.Dispose();

    /// <summary>Growth for each level: half of the basic damage with one star, all of it with six.</summary>
    [Theory]
    [InlineData(1, 1, 0, 1)]
    [InlineData(1, 6, 0, 1)]
    [InlineData(3, 1, 0, 2)]
    [InlineData(5, 6, 0, 5)]
    [InlineData(5, 6, 2, 7)]
    public void ItsDamageFollowsLevelStarsAndPickups(int level, int stars, int pickups, float timesBasic)
    {
        var drone = Launch(new() { petType = IPetInfo.PetType.Pet_01, level = level, levelEvolution = stars });
        float basic = drone.petDetail.myInfo.mainStat.At(stars, level).basicDamage;
        for (int i = 0; i < pickups; i++)
            drone.GetItemLevelUp();
        // Level 3 with one star makes 1 + 2 * 0.5 = 2 times the basic damage, and level 5 with six
        // stars makes 1 + 4 = 5. Each pickup counts as a further level, so two of them give 7. The
        // rate of fire does not grow.
        Assert.Equal(basic * timesBasic, drone.gunController.basicDamage, 0.01f);
        Assert.Equal(drone.petDetail.myInfo.mainStat.basicAtkSpeed, drone.gunController.basicAttackSpeed);
        for (int i = 0; i < 100; i++)
            drone.GetItemLevelUp();
        // Pickups beyond the limit are ignored, and those taken before the loop count towards it.
        Assert.Equal(level + drone.petDetail.myInfo.maxItemLevelUpCanCollect, drone.currentLevel);
    }

    [Theory]
    [InlineData("", false, true)]
    [InlineData("fly", true, true)]
    [InlineData("fly silence", true, false)]
    [InlineData("fly silence silence speak", true, true)]
    [InlineData("fly hide", false, false)]
    [InlineData("fly pause", true, false)]
    [InlineData("fly pause go", true, true)]
    [InlineData("fly silence hide revive", true, true)]
    [InlineData("fly hide revive fly", true, true)]
    [InlineData("fly leave revive fly", false, true)]
    public void ItFiresOnlyWhileItMay(string events, bool isShooting, bool canShot)
    {
        var drone = Launch(new() { petType = IPetInfo.PetType.Pet_01, level = 1, levelEvolution = 1 });
        var ship = drone.host.myCallbackManager;
        // Without RemoveEmptyEntries the empty case would give one empty step, which falls to the
        // last branch and destroys the drone.
        foreach (string step in events.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Silence and pause only take away the permission to shoot and leave the gun in its
            // shooting state, while hiding ends both. Silences are not counted, so one "speak"
            // lifts two, and a revival lifts them too. "leave" is handled by the last branch. The
            // ship's callbacks are read at the step itself, as their subscribers change; onRevive
            // may be null once the drone has left.
            Action act = step switch
            {
                "fly" => drone.SetUpFly,
                "silence" => () => drone.SetUpSilent(),
                "speak" => () => drone.SetUpFinishSilent(),
                "pause" => () => drone.SetPause(true),
                "go" => () => drone.SetPause(false),
                "hide" => ship.onHideAndWaitToRevive,
                "revive" => () => ship.onRevive?.Invoke(),
                _ => drone.SelfDestruction,
            };
            act();
        }
        Assert.Equal((isShooting, canShot), (drone.gunController.currentState == IGunController.State.shot, drone.gunController.canShot));
    }

    /// <summary>A ship calls each of its drones once, however often the drone has come and gone.</summary>
    [Fact]
    public void AShipForgetsWhoLeavesIt()
    {
        var drone = Launch(new() { petType = IPetInfo.PetType.Pet_01, level = 1, levelEvolution = 1 });
        var ship = drone.host;
        int before = ship.myCallbackManager.onRevive.GetInvocationList().Length;
        // Installing again on the same ship must not subscribe a second time, or one revival would
        // call the drone twice.
        drone.InstallAgainForNewMountInterChange(ship);
        Assert.Equal(before, ship.myCallbackManager.onRevive.GetInvocationList().Length);
        drone.SelfDestruction();
        // A delegate without subscribers is null, which counts as 0 here.
        Assert.Equal(before - 1, ship.myCallbackManager.onRevive?.GetInvocationList().Length ?? 0);
    }

    [Fact]
    public void BulletsThatItHoldsGoWithIt()
    {
        // The part goes into the prototype before the drone is made from it, so the drone has it
        // from the start.
        var drone = Launch(new() { petType = IPetInfo.PetType.Pet_01, level = 1, levelEvolution = 1 }, root => root.Add<DroneHoldsBullets>());
        var shots = Pools.Of(Constant.poolNameBulletsOfPlayer);
        drone.SetUpFly();
        world.Frames(40);
        Assert.True(shots.CountSpawned > 0);
        drone.HideAndWaitToRevive();
        // No frame has run since the drone was hidden, so its bullets must go within that call.
        Assert.Equal(0, shots.CountSpawned);
    }

    /// <summary>A pickup that nobody may have yet is tried again, and a hole burns longer for its own drone alone.</summary>
    [Fact]
    public void WhereItFetchesAPickupAHoleBurnsLongerWithEachLevelUp()
    {
        var drone = Launch(new() { petType = IPetInfo.PetType.Pet_21, level = 1, levelEvolution = 1 });
        var battle = GamePlayManager.instance;
        battle.Mount.SetUpFly();
        drone.SetUpFly();
        for (int i = 0; i < 3; i++)
            drone.GetItemLevelUp();
        var holes = Pools.Of(Constant.poolNameExplosion);
        // In this state nobody may take the pickup, so no hole appears during 60 frames. Once the
        // battle is back in play, the drone has to try again by itself.
        battle.currentState = GamePlayManager.State.none;
        battle.itemManager.CreateItem(Assets.Load<Template>("battle/items/score"), new(1.5f, 3));
        world.Frames(60);
        Assert.Equal(0, holes.CountSpawned);
        battle.currentState = GamePlayManager.State.play;
        world.RunUntil(() => holes.CountSpawned > 0);
        // Single also checks that there is exactly one hole.
        var hole = holes.SubPools.Single(pool => pool.Spawned.Count > 0).Spawned.Single().Get<FireHoleController>();
        double began = world.Clock.Now;
        world.RunUntil(() => holes.CountSpawned == 0);
        // Three level-ups add 0.3 seconds each, so the hole burns 0.9 seconds longer before it
        // fades.
        Assert.Equal(hole.timeDuration + 3 * 0.3 + hole.timeToFade, world.Clock.Now - began, 0.1);
        // The longer time must not be written into the hole itself, or another drone that gets it
        // from the pool would have it too.
        Assert.Equal(Assets.Load<Template>("battle/explosions/fire-hole").Get<FireHoleController>().timeDuration, hole.timeDuration);
    }

    /// <summary>What has left the view is no prey any more: the biter comes home.</summary>
    [Fact]
    public void ABiterLetsGoOfWhoLeavesTheView()
    {
        var drone = Launch(new() { petType = IPetInfo.PetType.Pet_55, level = 1, levelEvolution = 1 });
        drone.SetUpFly();
        var prey = Pools.Of(Constant.poolNameMonster).Spawn<IMonsterController>(Assets.Load<Template>("battle/monsters/whorl"), new(0, 3));
        prey.Install(1, 1, 0);
        // So much health that no bite can kill the prey; any loss then shows that the biter has
        // got hold of it.
        prey.hp = prey.maxHp = 1e7f;
        prey.Run();
        world.RunUntil(() => prey.hp < prey.maxHp);
        // While it bites, the drone sits on its prey and does not follow its ship. Following again
        // is the sign that it has let go.
        Assert.True(System.Numerics.Vector2.Distance(drone.Object.Position, prey.Object.Position) < 1 && !drone.canFollow);
        prey.Object.Position = new(0, 9);
        world.RunUntil(() => drone.canFollow);
    }

    /// <summary>
    /// addParts may be null. It changes the model's prototype, so it must run before AddDrone makes
    /// the drone.
    /// </summary>
    private IPetController Launch(PetDetail detail, Action<SceneObject> addParts = null)
    {
        var battle = TestBattle.Begin(world);
        battle.currentState = GamePlayManager.State.play;
        addParts?.Invoke(detail.GetCurrentModelInfo().prefab.Prototype);
        return TestBattle.AddDrone(battle, detail);
    }
}
