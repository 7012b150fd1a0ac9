using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Stops now and then and strikes. What the clip "Attack" moves also hurts; it ends with <see cref="OnAttackFinished"/>.</summary>
public class MonsterMelee : MonsterBehaviour
{
    public RandomValue timeBetweenAttacks = new(2.5f, 4);
    public AudioClip sfxAtk;
    private float timeToAttack;
    private bool isStriking, leavesAfterwards;

    public override void Run() => timeToAttack = timeBetweenAttacks.Random();

    public override void Reset() => isStriking = leavesAfterwards = false;

    /// <summary>The blow carries its body far from its own place: on its way out it would be gone in the middle of the view.</summary>
    public override bool HoldsRetreat()
    {
        leavesAfterwards = isStriking;
        return isStriking;
    }

    public void OnPlaySfxAttack() => AudioManager.PlaySound(sfxAtk);

    public void OnAttackFinished()
    {
        isStriking = false;
        if (!CanAct || monster.state != IEnemyController.State.attack)
            return;
        monster.ResumeMoving();
        if (leavesAfterwards)
            monster.Retreat();
    }

    protected override void OnFrame()
    {
        if (!CanAct || monster.state != IEnemyController.State.attack || (timeToAttack -= monster.OwnDelta) > 0)
            return;
        timeToAttack = timeBetweenAttacks.Random();
        isStriking = true;
        monster.PauseMoving();
        monster.Clips.Trigger("Attack");
    }
}
