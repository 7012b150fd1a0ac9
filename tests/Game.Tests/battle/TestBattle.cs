using System.Collections;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

internal static class TestBattle
{
    /// <summary>The first map of a new player. The ship has arrived; before the first touch no wave comes.</summary>
    public static GamePlayManager Begin(World world)
    {
        DataManager.Instance = new();
        BattleSetup.Story(0);
        Scenes.LoadNow("GamePlay");
        world.Frames(240);
        return GamePlayManager.instance;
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

/// <summary>A wave's member that does nothing but come and go.</summary>
internal abstract class WaveGuest : Component, IWaveController
{
    public bool LookAtTarget { get; set; }
    public WaveExtraData WaveExtraData { get; set; }
    public Action<IWaveController> OnFinished { get; set; }
    public Action<SceneObject> OnReachedDestination { get; set; }
    public Action<IWaveController> OnReachedEndPosMovePath { get; set; }
    public bool syncReachEndPosIntroPath { get; set; }
    public bool startMoveIdlePath { get; set; }
    public bool didCountMoveIdlePath { get; set; }
    public int syncGroupID { get; set; }

    public virtual void Install(int hpLevel, int atkLevel, int index)
    {
    }

    public virtual void Run() => Object.Active = true;

    public void Retreat()
    {
        OnFinished?.Invoke(this);
        Object.Despawn();
    }
}
