using System.Numerics;

namespace Cindertide.Game;

/// <summary>Flies in an arc as if somebody had thrown it, and off the sides. When its time is over it dies by itself.</summary>
public class MonsterThrown : MonsterMover
{
    /// <summary>Direction for who comes from the left; from the right it is mirrored.</summary>
    public Vector2 initialDirection = new(1, 1.6f);

    public RandomValue moveSpeedMultiplierRange = new(0.85f, 1.15f);
    public RandomValue scaleRange = new(0.9f, 1.15f);

    /// <summary>Units a second squared.</summary>
    public float gravity = -2.4f;

    /// <summary>Seconds before it starts.</summary>
    public float startDelay;

    public float MaxAliveTime = 10;

    /// <summary>Now faster, now slower: the last of these stays.</summary>
    public List<CustomSpeedByTime> customSpeed = [];

    private Vector2 velocity;
    private float pull;
    private float age;

    public override void Launch(Vector2 direction) => velocity = Vector2.Normalize(direction) * speed;

    public override void Run()
    {
        base.Run();
        age = -startDelay;
        float factor = moveSpeedMultiplierRange.Random();
        // A faster throw keeps its arc.
        pull = gravity * factor * factor;
        velocity = Vector2.Normalize(initialDirection) * speed * factor;
        if (Object.Position.X > 0)
            velocity.X = -velocity.X;
        Object.LocalScale = new(scaleRange.Random());
    }

    public override void Reset() => Object.LocalScale = Vector2.One;

    protected override void Move(float step)
    {
        age += SecondsPassed;
        if (age < 0)
            return;
        velocity.Y += pull * step;
        var place = Object.Position + velocity * SpeedAt(age) * step;
        float room = Constant.HalfSizeOfCamera().X - monster.bodyCharInfo.sizeOnCamera.X * Object.LocalScale.X / 2;
        if (MathF.Abs(place.X) > room)
            velocity.X = -MathF.CopySign(velocity.X, place.X);
        Object.Position = place;
        if (age >= MaxAliveTime)
            monster.SetUpDie();
    }

    /// <summary>What goes up comes down again.</summary>
    protected override bool HasLeft() => Object.Position.Y < 0 && velocity.Y < 0;

    private float SpeedAt(float time)
    {
        foreach (var part in customSpeed)
        {
            if ((time -= part.totalSec) < 0)
                return part.speedMultiplier;
        }
        return customSpeed.Count == 0 ? 1 : customSpeed[^1].speedMultiplier;
    }
}

public class CustomSpeedByTime
{
    /// <summary>Seconds.</summary>
    public float totalSec;

    public float speedMultiplier = 1;
}
