using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Cindertide.Engine.Desktop;

/// <summary>Where a session of X ends before its programs do, its library ends each of them as soon as this has answered.</summary>
internal static unsafe class XCalls
{
    private static Action sessionEnds = () => { };

    /// <param name="sessionEnds">What has to be kept is kept when this returns.</param>
    public static void Hear(Action sessionEnds)
    {
        XCalls.sessionEnds = sessionEnds;
        XSetIOErrorHandler(&Answer);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Answer(nint display)
    {
        sessionEnds();
        return 0;
    }

    [DllImport("libX11.so.6")]
    private static extern nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> answer);
}
