using System.Diagnostics;

namespace Cindertide.Game;

/// <summary>The part of a frame that work in small steps may take, from now on. A step that takes longer has the frame to itself.</summary>
public readonly struct FrameShare(double milliseconds)
{
    private readonly long began = Stopwatch.GetTimestamp();

    public bool IsSpent => Stopwatch.GetElapsedTime(began).TotalMilliseconds >= milliseconds;
}
