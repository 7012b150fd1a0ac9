/*
 * Sets up an endless battle from a stored choice of ship, step and drones, and passes hits,
 * pickups and effects on to the ship in it. The choosers change that choice and open the current
 * scene again; OnCreated then builds the battle from it. The world holds the choice, not this
 * component, so it outlasts the reopening.
 */
using Cindertide.Engine;

namespace Cindertide.Devtools;

/// <summary>A battle on call: chooses the ship, and does to it what enemies and pickups do.</summary>
public sealed class SquadBench : Component
{
    private sealed class Choice
    {
        public int Ship;
        public int Step = 1;
        public int Drone;
    }

    private Text title;
    private Text drones;

    private Choice Chosen => World.Get<Choice>();

    /// <summary>
    /// Null while there is no manager instance; what is asked of the ship then does nothing.
    /// </summary>
    private static IMountController? Ship => GamePlayManager.instance?.Mount;

    private static RosterEntry[] Drones => Assets.Load<Roster>("roster")!.Drones;

    private static RosterEntry[] Ships => Assets.Load<Roster>("roster")!.Ships;

    public void NextShip()
    {
        Chosen.Ship = (Chosen.Ship + 1) % Ships.Length;
        OpenScene.Go(Scenes.Current);
    }

    public void NextDrones()
    {
        // Grows without wrapping, since OnCreated takes the remainder. With 5 drones, 4 gives the
        // pair 4 and 0, and 6 gives 1 and 2.
        Chosen.Drone += 2;
        OpenScene.Go(Scenes.Current);
    }

    public void NextStep()
    {
        // Runs from 1 to the ship's Steps and round again: with 3 of them, 1 % 3 + 1 is 2, and 3 %
        // 3 + 1 is 1.
        Chosen.Step = Chosen.Step % Ships[Chosen.Ship].Steps + 1;
        OpenScene.Go(Scenes.Current);
    }

    public void Hit() => Ship?.SetUpHitByEnemy();

    public void Skill() => Ship?.SetUpSkill();

    public void Gun(int index) => Ship?.GetItemGun(index);

    public void DualGun() => Ship?.GetItemDualGun();

    public void DoubleScore() => Ship?.GetItemDoubleScore();

    public void LevelUp() => Ship?.GetItemLevelUp(1, 1);

    public void Silence()
    {
        if (Ship is { isSilent: true })
            Ship.SetUpFinishSilent();
        else
            Ship?.SetUpSilent(true);
    }

    public void Slow() => Ship?.SetUpShotSlowly();

    public void Dizzy() => Ship?.ApplyEffect(new DizzyEffect(4));

    /// <summary>
    /// Looks at the ship anew before each hit and stops once it has no hp, is immortal or has left
    /// the fly state; ten hits at most keep the loop finite.
    /// </summary>
    public void Die()
    {
        // Shields take some of them, and what protects it for good takes all.
        for (int hits = 0; hits < 10 && Ship is { hp: > 0, immortal: false, currentState: IMountController.State.fly } ship; hits++)
        {
            ship.hp = 1;
            ship.SetUpHitByEnemy();
        }
    }

    protected override void OnCreated()
    {
        var ship = Ships[Chosen.Ship];
        RosterEntry left = Drones[Chosen.Drone % Drones.Length], right = Drones[(Chosen.Drone + 1) % Drones.Length];
        BattleSetup.Endless((IMountInfo.MountType)ship.Type, 10, (IPetInfo.PetType)left.Type, (IPetInfo.PetType)right.Type);
        DataManager.Instance.mountData.currentMountDetail.levelEvolution = Chosen.Step * 5;
        var player = DataManager.Instance.playerData;
        (player.specialSkillItem, player.petDoubleExpItem) = (2, 1);
        player.SetStackableItemNum(ItemInfo.ItemID.Shield_In_Gameplay, 3);
        player.SetStackableItemNum(ItemInfo.ItemID.BoostDmg_In_Gameplay_1, 4);
        title.Content = $"{ship.Name} {Chosen.Step}";
        drones.Content = $"{left.Name}, {right.Name}";
    }
}
