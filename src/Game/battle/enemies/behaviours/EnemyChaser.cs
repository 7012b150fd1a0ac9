using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Leaves its place now and then, pounces at the ship and comes back.</summary>
public class EnemyChaser : MonsterBehaviour
{
    private const float Near = 0.1f;

    private enum Phase
    {
        Waiting,
        Drawing,
        Dashing,
        Resting,
        Returning,
    }

    /// <summary>It goes on after the first time.</summary>
    public bool IsLoop = true;

    /// <summary>It flies back as fast as it came before it goes on; otherwise it stays about the ship.</summary>
    public bool returns = true;

    /// <summary>A hit starts it at once.</summary>
    public bool startsWhenHit;

    /// <summary>0 to 1, each time.</summary>
    public float ChasingPercent = 1;

    /// <summary>Units a second at the base level.</summary>
    public float speed = 4;

    // Seconds of its own time.
    public RandomValue StartDelay = new(1, 2);
    public RandomValue ChasingInterval = new(2, 4);
    public RandomValue IdleDuration = new(0.2f, 0.4f);
    public float timeToDrawBack = 0.35f;

    /// <summary>The farthest that it misses, to each side.</summary>
    public Vector2 OffsetChase = new(0.5f, 0.3f);

    private Phase phase;
    private Vector2 target;
    private Vector2 home;
    private float timeLeft = float.PositiveInfinity;

    /// <summary>Nobody dodges a shot from so near.</summary>
    public override bool HoldsFire => phase != Phase.Waiting;

    public override void Arrived()
    {
        phase = Phase.Waiting;
        timeLeft = StartDelay.Random();
    }

    public override void OnHit(IBulletInfo shot, Vector2 place)
    {
        if (startsWhenHit && phase == Phase.Waiting && timeLeft < float.PositiveInfinity)
            timeLeft = 0;
    }

    public override void Reset()
    {
        phase = Phase.Waiting;
        timeLeft = float.PositiveInfinity;
    }

    protected override void OnFrame()
    {
        if (!CanAct || monster.IsHeld || monster.state != IEnemyController.State.attack)
            return;
        if (phase is Phase.Drawing or Phase.Dashing or Phase.Returning)
            Fly();
        else if ((timeLeft -= monster.OwnDelta) <= 0)
            Next();
    }

    private void Next()
    {
        if (phase == Phase.Resting && returns)
            (phase, target) = (Phase.Returning, home);
        else if (phase == Phase.Resting)
            GoOn();
        else if (World.Random.Chance(ChasingPercent) && GamePlayManager.instance?.playerManager?.GetMount() is { } ship)
        {
            phase = Phase.Drawing;
            home = Object.Position;
            timeLeft = timeToDrawBack;
            monster.PauseMoving();
            target = Constant.ClaimPositionInsideSceneGamePlay(
                ship.Position + OffsetChase * new Vector2(World.Random.Range(-1f, 1f), World.Random.Range(-1f, 1f)));
        }
        else
            timeLeft = IsLoop ? IdleDuration.Random() : float.PositiveInfinity;
    }

    private void GoOn()
    {
        phase = Phase.Waiting;
        timeLeft = IsLoop ? ChasingInterval.Random() : float.PositiveInfinity;
        monster.ResumeMoving();
    }

    /// <summary>A little away from the ship, then at it, and back.</summary>
    private void Fly()
    {
        var way = target - Object.Position;
        float step = speed * monster.moveSpeedMultiplierThisLevel * monster.pace * Time.Delta;
        if (way.Length() <= Near + step)
        {
            if (phase == Phase.Returning)
            {
                GoOn();
                return;
            }
            phase = Phase.Resting;
            timeLeft = IdleDuration.Random();
            return;
        }
        if (phase == Phase.Drawing && (timeLeft -= monster.OwnDelta) <= 0)
            phase = Phase.Dashing;
        Object.Position += Vector2.Normalize(way) * (phase == Phase.Drawing ? -step / 4 : step);
    }
}
