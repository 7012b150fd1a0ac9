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
    public static void GiveBackAtOnce()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            mallopt(MappingThreshold, LargeBlock);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library has other habits.
        }
    }

    [DllImport("libc")]
    private static extern int mallopt(int parameter, int value);
}
