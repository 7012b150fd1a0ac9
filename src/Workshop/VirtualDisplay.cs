using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Cindertide.Workshop;

/// <summary>A display without a screen, for machines that have none. Needs the program Xvfb.</summary>
internal sealed class VirtualDisplay : IDisposable
{
    private readonly Process server;

    private VirtualDisplay(Process server) => this.server = server;

    public static VirtualDisplay? StartIfNeeded(int width, int height)
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } || Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 })
            return null;
        // The server picks a free number and writes it to its standard output once it is ready.
        var start = new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 {Math.Max(width, 640)}x{Math.Max(height, 480)}x24 -nolisten tcp")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        Process server;
        try
        {
            server = Process.Start(start)!;
        }
        catch (Win32Exception)
        {
            throw new UsageException("There is no display, and no Xvfb to stand in for one. Install the package xvfb, or set DISPLAY.");
        }
        server.ErrorDataReceived += (_, _) => { };
        server.BeginErrorReadLine();
        string number = server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("Xvfb did not start.");
        Set("DISPLAY", ":" + number);
        Set("SDL_VIDEO_DRIVER", "x11");
        return new VirtualDisplay(server);
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
        Environment.SetEnvironmentVariable("DISPLAY", null);
    }

    /// <summary>The window's library reads the native environment, which .NET's own call leaves as it is; that one serves programs started from here.</summary>
    private static void Set(string name, string value)
    {
        SetNative(name, value, 1);
        Environment.SetEnvironmentVariable(name, value);
    }

    [DllImport("libc", EntryPoint = "setenv")]
    private static extern int SetNative(string name, string value, int overwrite);
}
