using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shot down, it does not fall at once: untouchable and harmless it whizzes along a way of its own first.</summary>
public class MonsterLastRun : MonsterBehaviour
{
    /// <summary>The way from the place where it was hit; mirrored for who is on the right half.</summary>
    public List<Vector2> movePathWhenDie = [];

    /// <summary>Units a second.</summary>
    public float speedWhenDie = 7;

    public AudioClip sfxRun;
    private Vector2 from;
    private int next;

    public override void Install() => monster.TurnOnMainCollider();

    public override void Reset() => Object.LocalRotation = 0;

    public override bool HoldsDeath() => true;

    public override void Fall()
    {
        next = 0;
        from = Object.Position;
        monster.TurnOffMainCollider();
        monster.Clips.Play("Die");
        if (sfxRun != null)
            AudioManager.PlaySound(sfxRun);
    }

    protected override void OnFrame()
    {
        if (monster is not { IsFighting: true, IsFalling: true })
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
