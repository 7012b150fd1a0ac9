using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Stops now and then and strikes. What the clip "Attack" moves also hurts; it ends with <see cref="OnAttackFinished"/>.</summary>
public class MonsterMelee : MonsterBehaviour
{
    public RandomValue timeBetweenAttacks = new(2.5f, 4);
    public AudioClip sfxAtk;
    private float timeToAttack;

    public override void Run() => timeToAttack = timeBetweenAttacks.Random();

    public void OnPlaySfxAttack() => AudioManager.PlaySound(sfxAtk);

    public void OnAttackFinished()
    {
        if (CanAct && monster.state == IEnemyController.State.attack)
            monster.ResumeMoving();
    }

    protected override void OnFrame()
    {
        if (!CanAct || monster.state != IEnemyController.State.attack || (timeToAttack -= monster.OwnDelta) > 0)
            return;
        timeToAttack = timeBetweenAttacks.Random();
        monster.PauseMoving();
        monster.Clips.Trigger("Attack");
    }
}
