using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>So many hits make it angry: it stops, turns red and shoots until it has calmed down.</summary>
public class MonsterTemper : MonsterBehaviour
{
    private static readonly Color anger = new(1, 0.1f, 0.05f, 0.3f);

    public MonsterShooter shooter;
    public int limitToAngry = 8;

    /// <summary>Seconds of its own time.</summary>
    public float timeDelayToCalmDown = 2.6f;

    public AudioClip sfxAngry;
    private int currentHit;
    private float timeLeft;

    public override void Reset()
    {
        currentHit = 0;
        timeLeft = 0;
    }

    public override void OnHit(IBulletInfo shot, Vector2 place)
    {
        if (timeLeft > 0 || !CanAct || monster.state != IEnemyController.State.attack || !monster.canBeDamaged || ++currentHit < limitToAngry)
            return;
        timeLeft = timeDelayToCalmDown;
        monster.PauseMoving();
        monster.ShowMood(anger);
        shooter.StartShot();
        if (sfxAngry != null)
            AudioManager.PlaySound(sfxAngry);
    }

    protected override void OnFrame()
    {
        if (timeLeft <= 0 || !CanAct || (timeLeft -= monster.OwnDelta) > 0)
            return;
        currentHit = 0;
        shooter.Stop();
        monster.ShowMood(default);
        monster.ResumeMoving();
    }
}
