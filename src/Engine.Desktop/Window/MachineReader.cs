using System.Globalization;
using System.Runtime.InteropServices;
using Microsoft.Win32;
using static SDL.SDL3;

namespace Cindertide.Engine.Desktop;

/// <summary>Asks the system and the graphics driver. Needs the window's OpenGL context.</summary>
internal static unsafe class MachineReader
{
    // Of two extensions; each driver knows one of them at most.
    private const int TotalMemoryNvx = 0x9048, FreeTextureMemoryAti = 0x87FC;

    private const int Renderer = 0x1F01;

    private const int MajorVersion = 0x821B, MinorVersion = 0x821C;

    public static Machine Read()
    {
        var screen = SDL_GetDesktopDisplayMode(SDL_GetPrimaryDisplay());
        return new()
        {
            Memory = SDL_GetSystemRAM(),
            Cores = SDL_GetNumLogicalCPUCores(),
            Megahertz = ReadMegahertz(),
            GraphicsMemory = Math.Max(
                SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info") ? Ask(TotalMemoryNvx) : 0,
                SDL_GL_ExtensionSupported("GL_ATI_meminfo") ? Ask(FreeTextureMemoryAti) : 0) / 1024,
            Graphics = ReadName(),
            ShaderLevel = Ask(MajorVersion) * 10 + Ask(MinorVersion) >= 43 ? 50 : 40,
            ScreenWidth = screen == null ? 0 : screen->w,
            ScreenHeight = screen == null ? 0 : screen->h,
            System = RuntimeInformation.OSDescription,
        };
    }

    private static int Ask(int name)
    {
        // Some answer with several numbers.
        int* answer = stackalloc int[4];
        answer[0] = 0;
        if (SDL_GL_GetProcAddress("glGetIntegerv") is not 0 and var ask)
            ((delegate* unmanaged<int, int*, void>)ask)(name, answer);
        return answer[0];
    }

    private static string ReadName() => SDL_GL_GetProcAddress("glGetString") is not 0 and var ask
        ? Marshal.PtrToStringUTF8((nint)((delegate* unmanaged<int, byte*>)ask)(Renderer)) ?? "" : "";

    private static int ReadMegahertz()
    {
        const string file = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";
        try
        {
            if (OperatingSystem.IsWindows())
                return (int)(Registry.GetValue(@"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0", "~MHz", 0) ?? 0);
            if (File.Exists(file))
                return int.Parse(File.ReadAllText(file), CultureInfo.InvariantCulture) / 1000;
            return OperatingSystem.IsLinux() && Array.Find(File.ReadAllLines("/proc/cpuinfo"), line => line.StartsWith("cpu MHz", StringComparison.Ordinal)) is { } line
                ? (int)float.Parse(line[(line.IndexOf(':') + 1)..], CultureInfo.InvariantCulture)
                : 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            return 0;
        }
    }
}
