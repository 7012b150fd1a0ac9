using System.Runtime.InteropServices;

namespace Cindertide.Engine.Desktop;

public static class SecureConnections
{
    private static readonly string[] libraries = ["libssl.so.3", "libssl.so.1.1"];

    /// <summary>Linux leaves them to a library that may be missing. The first request would then end the program.</summary>
    public static bool AreThere { get; } = !OperatingSystem.IsLinux() || Array.Exists(libraries, name => NativeLibrary.TryLoad(name, out _));
}
