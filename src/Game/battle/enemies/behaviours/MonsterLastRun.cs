using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shot down, it does not fall at once: untouchable and harmless it whizzes along a way of its own first.</summary>
public class MonsterLastRun : MonsterBehaviour
{
    /// <summary>From the place where it was hit; mirrored for who is on the right half.</summary>
    public List<Vector2> movePathWhenDie = [];

    /// <summary>Units a second.</summary>
    public float speedWhenDie = 7;

    public AudioClip sfxRun;
    private Vector2 from;
    private int next = -1;

    public override void Install()
    {
        next = -1;
        monster.TurnOnMainCollider();
    }

    public override void Reset() => Object.LocalRotation = 0;

    public override bool HoldsDeath()
    {
        if (next >= 0)
            return true;
        next = 0;
        from = Object.Position;
        monster.PauseMoving();
        monster.ClearAllStatusEffect();
        monster.canBeDamaged = false;
        monster.TurnOffMainCollider();
        monster.myAnimator.Play("Die");
        if (sfxRun != null)
            AudioManager.PlaySound(sfxRun);
        return true;
    }

    protected override void OnFrame()
    {
        if (next < 0 || !CanAct)
            return;
        if (next == movePathWhenDie.Count)
        {
            monster.DieNow();
            return;
        }
        var target = from + movePathWhenDie[next] * new Vector2(from.X > 0 ? -1 : 1, 1);
        var way = target - Object.Position;
        float step = speedWhenDie * Time.Delta;
        if (way.Length() <= step)
            next++;
        else
            Object.Position += Vector2.Normalize(way) * step;
        Object.LocalRotation = Angles.Of(way) + 90;
    }
}
