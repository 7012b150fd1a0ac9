using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Cindertide.Engine.Desktop;

/// <summary>
/// What Windows tells a window while the program waits in a call of the system's. When the player signs out or shuts down, the program is
/// ended as soon as the window has answered. While he holds the window by its title or an edge, no call returns until he lets go.
/// </summary>
internal static unsafe class WindowsCalls
{
    private const int WindowProcedure = -4;
    private const uint EndOfSession = 0x16;
    private const int Anybody = -1;
    private const int AsBefore = 9;

    private static Action sessionEnds = () => { }, goOn = () => { };
    private static nint former;

    /// <param name="window">The only one of the program.</param>
    /// <param name="sessionEnds">What has to be kept is kept when this returns.</param>
    /// <param name="goOn">Many times a second while the window is held.</param>
    public static void Hear(SDL_Window* window, Action sessionEnds, Action goOn)
    {
        (WindowsCalls.sessionEnds, WindowsCalls.goOn) = (sessionEnds, goOn);
        former = SetWindowLongPtrW(HandleOf(window), WindowProcedure, (nint)(delegate* unmanaged<nint, uint, nint, nint, nint>)&Answer);
        SDL_AddEventWatch(&Watch, 0);
    }

    /// <summary>Another program of the player's may bring its window before this one's: Windows lets only the one in use say so.</summary>
    public static void LetOthersForward() => AllowSetForegroundWindow(Anybody);

    /// <summary>For a minimised one that fills the screen: there SDL only notes how large it is to be when it no longer does.</summary>
    public static void Restore(SDL_Window* window) => ShowWindow(HandleOf(window), AsBefore);

    private static nint HandleOf(SDL_Window* window) => SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);

    [UnmanagedCallersOnly]
    private static nint Answer(nint window, uint message, nint wordParameter, nint longParameter)
    {
        // Zero: somebody else has asked for the session to go on.
        if (message == EndOfSession && wordParameter != 0)
            sessionEnds();
        return CallWindowProcW(former, window, message, wordParameter, longParameter);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint _, SDL_Event* happened)
    {
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED)
            goOn();
        return true;
    }

    [DllImport("user32")]
    private static extern nint SetWindowLongPtrW(nint window, int index, nint value);

    [DllImport("user32")]
    private static extern nint CallWindowProcW(nint procedure, nint window, uint message, nint wordParameter, nint longParameter);

    [DllImport("user32")]
    private static extern int AllowSetForegroundWindow(int process);

    [DllImport("user32")]
    private static extern int ShowWindow(nint window, int how);
}
