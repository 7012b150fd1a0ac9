using System.Numerics;

namespace Cindertide.Engine;

/// <summary>
/// A change over time. This is a light handle: an empty or outdated one can be asked and killed without harm. A tween
/// takes its start value when it begins to move, in the frame after its making; one of length 0 applies at once, in the
/// call. It goes on while its object is inactive, and ends without a word when the object is destroyed or handed out
/// by its pool for a new life.
/// </summary>
[NotCopied]
public readonly struct Tween : IWaitable
{
    /// <summary>For <see cref="Loop"/> and <see cref="PingPong"/>.</summary>
    public const int Endless = int.MaxValue;

    private readonly TweenState? state;
    private readonly int life;

    internal Tween(TweenState state)
    {
        this.state = state;
        life = state.Life;
    }

    public bool IsRunning => Current is { IsOver: false };

    /// <summary>Completed or killed; also true for an empty handle.</summary>
    public bool IsDone => !IsRunning;

    public bool IsPaused
    {
        get => Current is { IsPaused: true };
        set
        {
            if (Current is { } current)
                current.IsPaused = value;
        }
    }

    /// <summary>Speed of this one tween, 1 at first; may change while it runs.</summary>
    public float TimeScale
    {
        get => Current?.TimeScale ?? 1;
        set
        {
            if (Current is { } current)
                current.TimeScale = value;
        }
    }

    internal TweenState? Current => state != null && state.Life == life ? state : null;

    public static Tween Move(SceneObject target, Vector2 to, Pace pace) => Start(TweenKind.Position, target, to, pace);

    public static Tween MoveLocal(SceneObject target, Vector2 to, Pace pace) => Start(TweenKind.LocalPosition, target, to, pace);

    /// <summary>By an offset in the parent's space.</summary>
    public static Tween MoveBy(SceneObject target, Vector2 offset, Pace pace) =>
        Start(TweenKind.LocalPosition, target, offset, pace, isRelative: true);

    public static Tween MoveX(SceneObject target, float to, Pace pace) => Start(TweenKind.X, target, new Vector2(to, 0), pace);

    public static Tween MoveY(SceneObject target, float to, Pace pace) => Start(TweenKind.Y, target, new Vector2(to, 0), pace);

    public static Tween MoveLocalX(SceneObject target, float to, Pace pace) => Start(TweenKind.LocalX, target, new Vector2(to, 0), pace);

    public static Tween MoveLocalY(SceneObject target, float to, Pace pace) => Start(TweenKind.LocalY, target, new Vector2(to, 0), pace);

    public static Tween Scale(SceneObject target, Vector2 to, Pace pace) => Start(TweenKind.Scale, target, to, pace);

    public static Tween Scale(SceneObject target, float to, Pace pace) => Start(TweenKind.Scale, target, new Vector2(to), pace);

    /// <summary>To an angle in the world, the shortest way.</summary>
    public static Tween Rotate(SceneObject target, float to, Pace pace) => Start(TweenKind.Rotation, target, new Vector2(to, 0), pace);

    public static Tween RotateLocal(SceneObject target, float to, Pace pace) => Start(TweenKind.LocalRotation, target, new Vector2(to, 0), pace);

    public static Tween Fade(Drawable target, float alpha, Pace pace) => Start(TweenKind.Alpha, target, new(alpha, 0, 0, 0), pace);

    public static Tween Recolor(Drawable target, Color to, Pace pace) => Start(TweenKind.Color, target, new(to.R, to.G, to.B, to.A), pace);

    /// <summary>Any number; <see cref="LinkTo(SceneObject)"/> ties it to an object.</summary>
    public static Tween Value(float from, float to, Pace pace, Action<float> apply)
    {
        var state = Runner.Rent(TweenKind.Value, pace);
        state.From = new(from, 0, 0, 0);
        state.To = new(to, 0, 0, 0);
        state.Apply = apply;
        return state.Launch();
    }

    /// <summary>One call after some seconds, in the next frame at the earliest.</summary>
    public static Tween Call(float seconds, Action call)
    {
        var state = Runner.Rent(TweenKind.Call, seconds);
        state.Completed = call;
        return state.Launch();
    }

    /// <summary>Trembles around the place where it stands and comes back to it; swings are counted per second.</summary>
    public static Tween Shake(SceneObject target, float seconds, float strength, int swings = 10, bool fades = true) =>
        Start(TweenKind.Shake, target, new Vector4(strength, swings, fades ? 1 : 0, 0), seconds);

    /// <summary>Parts one after another: see <see cref="Append"/>, <see cref="Join"/>, <see cref="Interval"/>.</summary>
    public static Tween Sequence() => Runner.Rent(TweenKind.Sequence, 0).Launch();

    /// <summary>Ends all tweens of an object, those of its components included, or only those of one component.</summary>
    public static void KillAll(SceneObject target, bool complete = false) => Runner.KillAll(target, complete);

    public static void KillAll(Component target, bool complete = false) => Runner.KillAll(target, complete);

    /// <summary>Adds a part after the last one. The part belongs to the sequence from now on.</summary>
    public Tween Append(Tween part)
    {
        Current?.Add(part, Current.Length);
        return this;
    }

    /// <summary>Adds a part that begins together with the last one.</summary>
    public Tween Join(Tween part)
    {
        Current?.Add(part, Current.LastPartStart);
        return this;
    }

    public Tween Interval(float seconds)
    {
        if (Current is { } current)
            current.Length += MathF.Max(0, seconds);
        return this;
    }

    /// <summary>A call in the course of a sequence.</summary>
    public Tween Append(Action call) => Append(Call(0, call));

    public Tween Eased(Ease ease)
    {
        if (Current is { } current)
            current.Ease = ease;
        return this;
    }

    /// <summary>Waits before it begins.</summary>
    public Tween After(float seconds)
    {
        Current?.SetDelay(seconds);
        return this;
    }

    /// <summary>Starts over after each loop.</summary>
    public Tween Loop(int count = Endless)
    {
        Current?.SetLoops(count, false);
        return this;
    }

    /// <summary>One loop is there and back.</summary>
    public Tween PingPong(int count = Endless)
    {
        Current?.SetLoops(count, true);
        return this;
    }

    /// <summary>Goes on in a pause and ignores slow motion.</summary>
    public Tween InRealTime()
    {
        if (Current is { } current)
            current.IsRealTime = true;
        return this;
    }

    /// <summary>Ignores slow motion; a pause holds it.</summary>
    public Tween InSteadyTime()
    {
        if (Current is { } current)
            current.IsSteady = true;
        return this;
    }

    /// <summary>Never called inside the call that made the tween. A second one is called after the first.</summary>
    public Tween OnComplete(Action completed)
    {
        if (Current is { } current)
            current.Completed += completed;
        return this;
    }

    /// <summary>Ends with the object's life; <see cref="KillAll(SceneObject, bool)"/> finds it there.</summary>
    public Tween LinkTo(SceneObject target)
    {
        Current?.SetTarget(target, null);
        return this;
    }

    public Tween LinkTo(Component target)
    {
        Current?.SetTarget(target.Object, target);
        return this;
    }

    /// <summary>Stops where it is, without the completion call. Completing it first jumps to the end and calls; an endless one has no end and just stops.</summary>
    public void Kill(bool complete = false) => Current?.Kill(complete);

    private static TweenRunner Runner => World.Current.Get<TweenRunner>();

    private static Tween Start(TweenKind kind, SceneObject target, Vector2 to, Pace pace, bool isRelative = false) =>
        Start(kind, target, new Vector4(to, 0, 0), pace, isRelative);

    private static Tween Start(TweenKind kind, SceneObject target, Vector4 to, Pace pace, bool isRelative = false)
    {
        var state = Runner.Rent(kind, pace);
        state.SetTarget(target, null);
        state.To = to;
        state.IsRelative = isRelative;
        return state.Launch();
    }

    private static Tween Start(TweenKind kind, Drawable target, Vector4 to, Pace pace)
    {
        var state = Runner.Rent(kind, pace);
        state.SetTarget(target.Object, target);
        state.To = to;
        return state.Launch();
    }
}

/// <summary>How long a change takes: a plain number of seconds, or <see cref="Speed"/>.</summary>
public readonly record struct Pace
{
    private readonly float value;
    private readonly bool isSpeed;

    private Pace(float value, bool isSpeed)
    {
        this.value = value;
        this.isSpeed = isSpeed;
    }

    /// <summary>Units (or degrees) a second.</summary>
    public static Pace Speed(float perSecond) => new(perSecond, true);

    public static implicit operator Pace(float seconds) => new(seconds, false);

    /// <summary>Seconds for a way; without speed it never arrives.</summary>
    public float For(float way) => !isSpeed ? MathF.Max(0, value) : way <= 0 ? 0 : value > 0 ? way / value : float.PositiveInfinity;

    internal bool IsSpeed => isSpeed;
}
