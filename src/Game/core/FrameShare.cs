using System.Diagnostics;

namespace Cindertide.Game;

/// <summary>The part of a frame that work in small steps may take. A step that takes longer has the frame to itself.</summary>
public struct FrameShare(double milliseconds)
{
    private long began = Stopwatch.GetTimestamp();

    public readonly bool IsSpent => Stopwatch.GetElapsedTime(began).TotalMilliseconds >= milliseconds;

    /// <summary>In the next frame.</summary>
    public void Renew() => began = Stopwatch.GetTimestamp();
}
