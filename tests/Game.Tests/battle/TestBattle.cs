using System.Collections;
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

internal static class TestBattle
{
    /// <summary>A map of the story for a new player, the first one if nobody says more. The ship has arrived; before the first touch no wave comes.</summary>
    public static GamePlayManager Begin(World world, int map = 0, int level = 1, Action<DataManager> prepare = null)
    {
        DataManager.Instance = new();
        BattleSetup.Story(map, level: level);
        prepare?.Invoke(DataManager.Instance);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        return GamePlayManager.instance;
    }

    /// <summary>For one that was begun as a player does it: until it can be seen.</summary>
    public static GamePlayManager WaitForBattle(this World world)
    {
        world.RunUntil(static () => GamePlayManager.instance is { canShowScene: true, IsEnding: false } && !SceneLoader.Instance.isLoading);
        return GamePlayManager.instance;
    }

    /// <summary>One formation, which begins to come.</summary>
    public static void SendWave(World world, string name)
    {
        var wave = Pools.Of(Constant.poolNameWave).Spawn<WaveController>(Assets.Load<Template>("battle/waves/" + name), Vector2.Zero);
        wave.Install(1, 100, 0);
        world.Frames(12);
        wave.Run();
    }

    /// <summary>Arrived and ready to fight; nothing hurts the ship.</summary>
    public static IBossController MeetBoss(World world, string path, int level = 80, float shareLeft = 1, GamePlayMode mode = GamePlayMode.StoryMode)
    {
        var battle = Begin(world);
        GameSetting.gamePlayMode = mode;
        battle.currentState = GamePlayManager.State.play;
        battle.Mount.Protect(IMountController.Protection.Scripted);
        battle.Mount.currentState = IMountController.State.fly;
        var boss = Pools.Of(Constant.poolNameBoss).Spawn<IBossController>(Assets.Load<Template>(path), default);
        boss.Install(10, level, 0);
        boss.hp *= shareLeft;
        boss.Run();
        world.Frames(200);
        // One takes the long way.
        for (int i = 0; i < 600 && boss.state != IEnemyController.State.attack; i++)
            world.Frames(1);
        Assert.Equal(IEnemyController.State.attack, boss.state);
        return boss;
    }

    /// <summary>At the ship's left side, armed.</summary>
    public static IPetController AddDrone(GamePlayManager battle, PetDetail detail)
    {
        var drone = detail.GetCurrentModelInfo().prefab.Instantiate<IPetController>(battle.playerManager.Object);
        drone.Install(detail, battle.Mount);
        drone.SetUpFollow(battle.Mount.slotPetOnLeft);
        drone.InstallGun();
        return drone;
    }

    /// <summary>Somebody round to shoot at, whom guns that aim find.</summary>
    public static T AddTarget<T>(Vector2 at, ICharacterController.Element element = default) where T : IEnemyController, new()
    {
        var root = new SceneObject("Target") { Position = at };
        root.Add<Body>();
        var target = root.Add<T>();
        target.element = element;
        target.Install(1, 1, 0);
        GamePlayManager.instance.enemyContainer.listEnemies.Add(target);
        new SceneObject("Hull", root) { Tag = Constant.tagEnemy, Layer = World.Current.Layers[BattleLayers.Enemy] }.Add(new CircleCollider { Radius = 0.4f });
        return target;
    }
}

/// <summary>A battle in which nothing happens by itself.</summary>
internal sealed class StillBattle : GamePlayManager
{
    protected override void OnStarted()
    {
    }
}

/// <summary>The ship of the save, without guns, skills and drones.</summary>
internal sealed class BareSquad : PlayerManager
{
    public override IEnumerator Install()
    {
        mainMountDetail = DataManager.Instance.mountData.currentMountDetail;
        var ship = new SceneObject("Ship", Object);
        var callbacks = ship.Add<IMountCallbackManager>();
        mountController = ship.Add<IMountController>();
        mountController.myCallbackManager = callbacks;
        mountController.Install(mainMountDetail);
        isInstalled = true;
        yield break;
    }
}
