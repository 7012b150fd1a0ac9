using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Bounces off the sides and the top, each one at a speed and in a size of its own, until it drops out below. A hit nearly stops it for a while.</summary>
public class MonsterBounce : MonsterMover
{
    private const float ShareAfterHit = 0.2f;
    private const float RecoveryPerSecond = 0.3f;
    private const float LeastDescent = 0.3f;

    // A hit blows up a part of it, and throws it up a little, for some seconds.
    private const float GrowthByHit = 0.4f;
    private const float RiseByHit = 0.02f;
    private const float TimeToWobble = 0.06f;

    /// <summary>It hurries until it can be hurt.</summary>
    private const float HasteOutside = 4;

    public RandomValue moveSpeedRangeMultiplier = new(0.7f, 1.3f);
    public RandomValue scaleRange = new(0.85f, 1.2f);

    /// <summary>How far aside it flies for each unit down.</summary>
    public RandomValue rangeDirection = new(-1, 1);

    public SceneObject? hitEffectTaker;

    private Vector2 direction;
    private float ownSpeed;
    private float share;
    private float wobble;

    public override void Launch(Vector2 direction) => this.direction = direction;

    public override void Run()
    {
        base.Run();
        share = 1;
        ownSpeed = speed * moveSpeedRangeMultiplier.Random();
        direction = new(rangeDirection.Random(), -1);
        Object.LocalScale = new(scaleRange.Random());
    }

    public override void Reset()
    {
        Object.LocalScale = Vector2.One;
        wobble = 0;
        ShowWobble();
    }

    public override void OnHit(IBulletInfo shot, Vector2 place) => wobble = TimeToWobble;

    public override void OnDamaged() => share = ShareAfterHit;

    protected override void Move(float step)
    {
        share = MathF.Min(1, share + RecoveryPerSecond * step);
        var place = Object.Position + direction * ownSpeed * share * step * (monster.state == IEnemyController.State.intro ? HasteOutside : 1);
        var room = Constant.HalfSizeOfCamera() - monster.bodyCharInfo.sizeOnCamera * Object.LocalScale / 2;
        if (MathF.Abs(place.X) > room.X)
            direction.X = -MathF.CopySign(direction.X, place.X);
        // Who was born above the view and thrown upwards comes back as well.
        if (place.Y > room.Y && (monster.state != IEnemyController.State.intro || direction.Y > -LeastDescent))
            direction.Y = -MathF.Max(MathF.Abs(direction.Y), LeastDescent);
        Object.Position = new(Math.Clamp(place.X, -room.X, room.X), place.Y);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (wobble <= 0)
            return;
        ShowWobble();
        float passed = MathF.Min(wobble, Time.Delta);
        wobble -= passed;
        Object.Position += new Vector2(0, RiseByHit * passed / TimeToWobble);
        if (wobble <= 0)
            ShowWobble();
    }

    protected override bool HasLeft() => Object.Position.Y < 0;

    private void ShowWobble()
    {
        if (hitEffectTaker != null)
            hitEffectTaker.LocalScale = new(1 + GrowthByHit * wobble / TimeToWobble);
    }
}
