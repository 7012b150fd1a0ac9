using System.Runtime;
using System.Runtime.InteropServices;

namespace Cindertide.Engine.Desktop;

internal static class SystemMemory
{
    /// <summary>Of mallopt: from this size on a block is a mapping of its own.</summary>
    private const int MappingThreshold = -3;

    private const int LargeBlock = 256 << 10;

    /// <summary>
    /// Large blocks go back to the system when they are freed. The C library of Linux would rather keep them, and take what is
    /// usual from the largest one it has seen: after the first start that is a hundred megabytes of drawn pictures.
    /// </summary>
    public static void GiveBackAtOnce() => Ask(static () => mallopt(MappingThreshold, LargeBlock));

    /// <summary>Collects all that is unused, and gives back the room: the collector would keep it for the next time, and so would the C library.</summary>
    public static void Tidy()
    {
        GCSettings.LargeObjectHeapCompactionMode = GCLargeObjectHeapCompactionMode.CompactOnce;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Pixels and samples that were let go of are freed by now.
        GC.WaitForPendingFinalizers();
        Ask(static () => malloc_trim(0));
    }

    private static void Ask(Func<int> library)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            library();
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library has other habits.
        }
    }

    [DllImport("libc")]
    private static extern int mallopt(int parameter, int value);

    [DllImport("libc")]
    private static extern int malloc_trim(nuint rest);
}
