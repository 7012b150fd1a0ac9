/*
 * Sets up a shooting range inside a battle. OnCreated prepares the squad, OnFrame waits until the
 * ship can be touched and hooks in Begin, and the first touch then starts the flight and places
 * the target, which writes to the labels here.
 */
using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A battle without waves: the squad of the <see cref="TestSquad"/> flies against one target that does not fall, and every hit shows its numbers.</summary>
public sealed class TestWeaponManager : Component
{
    private static readonly Vector2 placeOfTarget = new(0, 2.6f);

    private Template enemyForTest;
    private bool isReady;

    // What the target writes.
    public Text txtTotalDamage, txtBasicDamage, txtDamageBonusByBurned, txtTimeFreeze, txtSlowSpeed, txtTotalDamagedByPoison, txtTotalPercentDamageBonusByBurned;

    protected override void OnCreated()
    {
        if (!DataManager.isInited)
            DataManager.Init();
        World.Get<TestSquad>().Prepare(GamePlayMode.Endless);
    }

    protected override void OnFrame()
    {
        // Looks again in each frame until the battle and its ship are there; isReady makes sure
        // that it is hooked in just once.
        if (isReady || GamePlayManager.instance is not { Mount: { canTouch: true } ship } battle)
            return;
        isReady = true;
        // Assigned, not added: Begin takes the place of any action set there before.
        ship.myCallbackManager.onFirstTouch = () => Begin(battle);
    }

    private void Begin(GamePlayManager battle)
    {
        foreach (var panel in (HudPart[])[battle.handGuide, battle.consumableItems, battle.stageGoals, battle.listPartner])
            panel?.Hide(true);
        battle.currentState = GamePlayManager.State.play;
        battle.Mount!.SetUpFly();
        battle.playerManager.GetCurrentPetDetail().ForEach(drone => drone.SetUpFly());
        var target = enemyForTest.Instantiate<MonsterTestController>(battle.Object, placeOfTarget);
        target.Labels = this;
        target.Install(1, 1, 0);
        // Follows Install, so that this large amount is what counts. Hits still take from it.
        target.hp = target.maxHp = 1e8f;
        target.Run();
    }
}
