namespace Cindertide.Engine;

/// <summary>
/// The clocks: game time (scaled, still in a pause), steady time, real time, physics steps, the server's and the device's.
/// Logic always runs at 60 frames a second, whatever the display does, so real time here advances by frames too.
/// </summary>
[SharedByCopies]
public sealed class Clock
{
    public const int FramesPerSecond = 60;
    public const float FrameLength = 1f / FramesPerSecond;

    private float physicsDebt;

    /// <summary>Speed of game time; 0 is a pause.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Game seconds of this frame.</summary>
    public float Delta { get; private set; }

    public float RealDelta => FrameLength;

    /// <summary>Game seconds since the start.</summary>
    public double Now { get; private set; }

    public double RealNow { get; private set; }

    /// <summary>Slow motion does not stretch steady time, but it stands still in a pause, as game time does.</summary>
    public float SteadyDelta => Delta > 0 ? FrameLength : 0;

    public double SteadyNow { get; private set; }

    public long FrameNumber { get; private set; }

    /// <summary>Game seconds between two physics steps.</summary>
    public float PhysicsStep { get; set; } = 0.02f;

    public long PhysicsStepNumber { get; private set; }

    /// <summary>What the two clocks below show at first, in universal time. Tests have a day of their own, so that no date decides how they end.</summary>
#pragma warning disable RS0030 // Here it comes from.
    public static Func<DateTime> Present { get; set; } = () => DateTime.UtcNow;
#pragma warning restore RS0030

    /// <summary>The device's own clock, in its own zone.</summary>
    public Func<DateTime> Device { get; set; } = () => Present().ToLocalTime();

    /// <summary>The trusted clock in universal time; the game shows it in the server's fixed zone.</summary>
    public Func<DateTime> Trusted { get; set; } = () => Present();

    internal void BeginFrame()
    {
        Delta = FrameLength * Scale;
        Now += Delta;
        RealNow += FrameLength;
        SteadyNow += SteadyDelta;
        FrameNumber++;
        physicsDebt += Delta;
    }

    internal bool TakePhysicsStep()
    {
        // The tolerance keeps 60 frames at exactly 50 steps a second.
        if (Delta <= 0 || physicsDebt < PhysicsStep - 1e-5f)
            return false;
        physicsDebt -= PhysicsStep;
        PhysicsStepNumber++;
        return true;
    }
}

/// <summary>The running world's clock, for code that reads it often.</summary>
public static class Time
{
    public static float Delta => World.Current.Clock.Delta;
    public static float RealDelta => World.Current.Clock.RealDelta;
    public static float SteadyDelta => World.Current.Clock.SteadyDelta;
    public static double Now => World.Current.Clock.Now;
    public static double RealNow => World.Current.Clock.RealNow;
    public static long Frame => World.Current.Clock.FrameNumber;
    public static float PhysicsStep => World.Current.Clock.PhysicsStep;

    public static float Scale
    {
        get => World.Current.Clock.Scale;
        set => World.Current.Clock.Scale = value;
    }
}
