using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>
/// Moves a monster that does not fly along ways. It starts where its wave puts it, and is gone when it leaves the view again
/// by a side that does not hold it.
/// </summary>
public abstract class MonsterMover : MonsterBehaviour
{
    private const float SpeedOfRetreat = 3;

    /// <summary>Nobody comes from farther away: who is there has lost the way, and its wave must not wait.</summary>
    private const float FarthestStart = 30;

    /// <summary>Units a second at the base level.</summary>
    public float speed = 2;

    private bool hasBeenSeen;

    /// <summary>Since the last frame. Whoever is slowed has more time, whatever its level.</summary>
    protected float SecondsPassed => Time.Delta * monster.pace;

    /// <summary>Who made this monster says where it flies at first.</summary>
    public virtual void Launch(Vector2 direction)
    {
    }

    public override void Run() => hasBeenSeen = false;

    /// <summary>Takes it on for a frame. The step is the frame's time at its own pace.</summary>
    protected abstract void Move(float step);

    protected override void OnFrame()
    {
        if (!CanAct || monster.IsHeld || monster.isPaused)
            return;
        float step = SecondsPassed * monster.moveSpeedMultiplierThisLevel;
        if (monster.state == IEnemyController.State.retreat)
            Retreat(step);
        else
            Move(step);
        if (!CanAct)
            return;
        if (monster.IsInsideView)
            hasBeenSeen = true;
        else if (hasBeenSeen ? monster.state == IEnemyController.State.retreat || HasLeft() : Object.Position.Length() > FarthestStart)
            monster.Escape();
    }

    /// <summary>Whoever comes back by itself may be out of sight for a while.</summary>
    protected virtual bool HasLeft() => true;

    /// <summary>Up and away.</summary>
    protected virtual void Retreat(float step) => Object.Position += new Vector2(0, SpeedOfRetreat * step);
}
