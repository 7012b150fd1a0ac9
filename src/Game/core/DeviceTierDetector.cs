namespace Cindertide.Game;

public enum DeviceTier
{
    LowEnd,
    HighEnd,
}

/// <summary>Weak machines fill their pools with half as much ahead of a battle.</summary>
public static class DeviceTierDetector
{
    private const long enoughMemory = 4L << 30;

    public static DeviceTier Tier { get; } =
        Environment.ProcessorCount > 2 && GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >= enoughMemory ? DeviceTier.HighEnd : DeviceTier.LowEnd;
}
