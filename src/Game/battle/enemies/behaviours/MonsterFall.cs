using System.Numerics;

namespace Cindertide.Game;

/// <summary>Falls. Every hit throws it straight up again, and a special skill ends it at once.</summary>
public class MonsterFall : MonsterMover
{
    /// <summary>Units a second at the start.</summary>
    public Vector2 velocity = new(0, 1);

    /// <summary>Units a second squared.</summary>
    public Vector2 acceleration = new(0, -1.6f);

    /// <summary>Units a second upwards.</summary>
    public float knockBackMagnitudeOnHit = 1.4f;

    private Vector2 currentVelocity;

    public override void Launch(Vector2 direction) => currentVelocity = direction;

    public override void Run()
    {
        base.Run();
        currentVelocity = velocity;
    }

    public override void OnHit(IBulletInfo shot, Vector2 place)
    {
        if (shot.style == IBulletInfo.BulletStyle.skill)
            monster.DieNow();
        else
            currentVelocity = new(0, knockBackMagnitudeOnHit);
    }

    /// <summary>Whoever has sent it away.</summary>
    protected override void Retreat(float step) => Move(step);

    protected override void Move(float step)
    {
        currentVelocity += acceleration * step;
        var place = Object.Position + currentVelocity * step;
        if (MathF.Abs(place.X) > Constant.HalfSizeOfCamera().X)
            currentVelocity.X = -MathF.CopySign(currentVelocity.X, place.X);
        Object.Position = Constant.ClaimPositionInsideSceneGamePlayIgnoreLowerY(place);
    }
}
