using System.Numerics;
using Cindertide.Engine;

namespace Cindertide.Game;

/// <summary>Shows the way of something that is about to come. It grows out of its origin, blinks, and is gone when the danger starts.</summary>
public class DangerLane : Component
{
    private const float TimeToGrow = 0.15f;
    private const float BlinksPerSecond = 5;
    private const float Length = 13;

    /// <summary>Units a second in which its arrows run ahead.</summary>
    private const float Flow = 2.5f;

    public Sprite look;

    private float duration;
    private float age;

    /// <summary>Between two points, and on through the view.</summary>
    public static DangerLane? Show(Template template, Vector2 from, Vector2 to, float width, float seconds)
    {
        if (template == null)
            return null;
        var lane = Pools.Of(Constant.poolNameEffectOfEnemy).Spawn<DangerLane>(template, from);
        // Its lower side points at the target.
        lane.Object.Rotation = Angles.Of(to - from) + 90;
        lane.Object.LocalScale = new(width / (lane.look.Picture!.Size.X / View.PixelsPerUnit));
        lane.duration = seconds;
        lane.age = 0;
        lane.OnFrame();
        return lane;
    }

    protected override void OnFrame()
    {
        age += Time.Delta;
        if (age >= duration)
        {
            Object.Despawn();
            return;
        }
        look.Size = new(look.Picture!.Size.X / View.PixelsPerUnit, (Length * MathF.Min(age / TimeToGrow, 1) + Flow * age) / Object.LocalScale.Y);
        look.Pivot = new(0, look.Size.Y / 2 * View.PixelsPerUnit);
        look.Color = Color.White with { A = 0.45f + 0.35f * MathF.Cos(age * BlinksPerSecond * MathF.Tau) };
    }
}
