using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Comes for the ship, faster and faster. After a while it can no longer turn. Every hit pushes it off a little.</summary>
public class MonsterChase : MonsterMover
{
    private const float TimeBetweenPushes = 0.6f;

    public FindTargetController findTargetController;

    /// <summary>Units a second gained in a second.</summary>
    public float acceleration = 0.8f;

    /// <summary>Degrees a second.</summary>
    public float rotSpeed = 100;

    /// <summary>Seconds in which it turns to its target; -1 for ever.</summary>
    public float timeFollowTarget = 5;

    // What a hit does to it: a share of the way from the hit to its middle, and the seconds for it.
    public float knockbackRange = 1;
    public float time = 0.15f;

    private float currentSpeed;
    private float zAngle;
    private float tmpTimeFollow;
    private double nextPushAt;
    private bool wasPushed;

    public override void Run()
    {
        base.Run();
        tmpTimeFollow = 0;
        wasPushed = false;
        nextPushAt = 0;
        currentSpeed = speed;
        zAngle = findTargetController.FindTarget() is { } target ? Angles.Of(target.Position - Object.Position) : -90;
    }

    public override void OnHit(IBulletInfo shot, Vector2 place)
    {
        if (!CanAct || monster.state != IEnemyController.State.attack || monster.isKnockBack || Time.Now < nextPushAt || Constant.IsOutOfSceneGamePlay(monster.bodyCentre))
            return;
        nextPushAt = Time.Now + TimeBetweenPushes;
        monster.SetUpKnockBack(time, (Object.Position - place) * knockbackRange);
    }

    protected override void OnFrame()
    {
        wasPushed |= monster.IsHeld;
        base.OnFrame();
    }

    protected override void Move(float step)
    {
        tmpTimeFollow += SecondsPassed;
        if ((timeFollowTarget < 0 || tmpTimeFollow < timeFollowTarget) && findTargetController.FindTarget() is { } target)
            zAngle = Angles.Towards(zAngle, Angles.Of(target.Position - Object.Position), wasPushed ? float.PositiveInfinity : rotSpeed * step);
        if (wasPushed)
            currentSpeed = speed;
        wasPushed = false;
        currentSpeed += acceleration * step;
        Object.Position += Angles.Direction(zAngle) * currentSpeed * step;
    }
}
