namespace Cindertide.Engine.Desktop;

/// <summary>Says when logic frames are due: 60 a second, however often the display shows a picture and the machine manages to draw one.</summary>
internal sealed class FramePace
{
    /// <summary>For one picture. Only a machine that draws fewer than 12 a second plays in slow motion.</summary>
    private const int MostFrames = 5;

    private const double MostDrift = 0.00005;

    /// <summary>Half a frame early still counts as due: a display at 60 Hz then shows each frame once.</summary>
    private const double Tolerance = Clock.FrameLength / 2;

    private double now, due;

    /// <summary>How many refreshes of a display each picture stays, for as many pictures a second; 1 where they do not fit evenly.</summary>
    public static int RefreshesFor(float rate, int pictures)
    {
        float whole = MathF.Round(rate / pictures);
        return whole >= 1 && MathF.Abs(rate / pictures / whole - 1) < 0.01f ? (int)whole : 1;
    }

    public void Start(double now) => due = now;

    /// <summary>False when it is too early for a frame. Else <see cref="TakeFrame"/> counts those that are due, one at least.</summary>
    public bool Begin(double now)
    {
        double late = now - due;
        if (late < -Tolerance)
            return false;
        // What a long hitch has cost is not made up for.
        if (late > MostFrames * Clock.FrameLength + Tolerance)
            due = now - MostFrames * Clock.FrameLength;
        // Follows a display that runs at 59.94 Hz, or a frame would be skipped every few seconds.
        due += Math.Clamp(late, -MostDrift, MostDrift);
        this.now = now;
        return true;
    }

    /// <summary>The next frame should have begun: no time is left to show the last one again.</summary>
    public bool IsDue(double now) => now >= due;

    /// <summary>True for the last one, which is shown.</summary>
    public bool TakeFrame()
    {
        due += Clock.FrameLength;
        return now - due < Tolerance;
    }
}
