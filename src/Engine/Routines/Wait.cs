namespace Cindertide.Engine;

/// <summary>Something a routine can wait for by yielding it: another routine, a tween, a loading scene.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>
/// What a routine yields to pause. Waits carry no state, so one instance serves any number of routines at the same
/// time. Yielding null waits for the next frame; yielding another enumerator runs it first.
/// </summary>
public sealed class Wait
{
    public static readonly Wait Frame = new(WaitKind.Frame);

    /// <summary>After layout and drawing of this frame.</summary>
    public static readonly Wait EndOfFrame = new(WaitKind.EndOfFrame);

    public static readonly Wait PhysicsStep = new(WaitKind.PhysicsStep);

    [ThreadStatic] private static Dictionary<float, Wait>? gameSeconds;
    [ThreadStatic] private static Dictionary<float, Wait>? steadySeconds;
    [ThreadStatic] private static Dictionary<float, Wait>? realSeconds;

    private Wait(WaitKind kind) => Kind = kind;

    internal WaitKind Kind { get; }

    internal float Length { get; private init; }

    internal Func<bool>? Condition { get; private init; }

    internal Func<float>? LengthSource { get; private init; }

    /// <summary>Game time; 0 or less is the next frame.</summary>
    public static Wait Seconds(float length) => Cached(gameSeconds ??= [], length, WaitKind.GameSeconds);

    /// <summary>Whatever the speed of game time is, but held by a pause.</summary>
    public static Wait SteadySeconds(float length) => Cached(steadySeconds ??= [], length, WaitKind.SteadySeconds);

    /// <summary>Goes on in a pause.</summary>
    public static Wait RealSeconds(float length) => Cached(realSeconds ??= [], length, WaitKind.RealSeconds);

    /// <summary>Asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(WaitKind.Condition) { Condition = condition };

    public static Wait While(Func<bool> condition) => new(WaitKind.Condition) { Condition = () => !condition() };

    /// <summary>
    /// At least one frame, then until the frames' game time adds up to a length that is asked anew each frame: a bonus
    /// can shorten a wait that is already running.
    /// </summary>
    public static Wait Elapsed(Func<float> length) => new(WaitKind.Elapsed) { LengthSource = length };

    private static Wait Cached(Dictionary<float, Wait> cache, float length, WaitKind kind)
    {
        if (!cache.TryGetValue(length, out var wait))
        {
            if (cache.Count > 1000)
                cache.Clear();
            wait = cache[length] = new Wait(kind) { Length = length };
        }
        return wait;
    }
}

internal enum WaitKind
{
    Frame,
    EndOfFrame,
    PhysicsStep,
    GameSeconds,
    SteadySeconds,
    RealSeconds,
    Condition,
    Elapsed,
    Other,
}
