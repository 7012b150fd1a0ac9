using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SDL;
using static SDL.SDL3;

namespace Cindertide.Engine.Desktop;

/// <summary>A window of the desktop with its OpenGL context, and the events that the system has for it.</summary>
internal sealed unsafe class NativeWindow : IDisposable
{
    private const SDL_WindowFlags Filling = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED;

    private static readonly Func<bool> readNext = ReadNext;
    private static SDL_Event latest;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;

    /// <summary>Where it was last while it filled no screen.</summary>
    private WindowPlace? ownPlace;

    /// <summary>Where the player left the window, and where it is shown because that is on no screen now.</summary>
    private WindowPlace? wishedPlace, shownPlace;

    private bool isFullScreen, isMaximised;
    private PixelArea? writing;
    private bool keepsAwake;
    private int refreshes;

    /// <param name="refuse">Told why there can be no window; the program ends after that.</param>
    public NativeWindow(string title, int width, int height, Action<string> refuse)
    {
        // The program has its own answer to signals, and touches are no mouse.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // Text fields show themselves what is being composed.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        SDL_SetAppMetadata(title, null, title.ToLowerInvariant());
        if (SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
            window = SDL_CreateWindow(title, width, height,
                SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
            if (window != null)
                context = SDL_GL_CreateContext(window);
        }
        if (context == null)
        {
            refuse(SDL_GetError() ?? "");
            Environment.Exit(1);
        }
        ShowEvenly(Clock.FramesPerSecond);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Rlgl.LoadExtensions((delegate* unmanaged[Cdecl]<byte*, nint>)&FindFunction);
        Rlgl.GlInit(width, height);
    }

    /// <summary>Where no window of the game's own can say it. Long lines are not broken everywhere.</summary>
    public static void Tell(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>How often a picture has to be shown to stay as long as it should: more than once where the driver waits for fewer refreshes than it was asked to.</summary>
    public int Showings { get; private set; } = 1;

    /// <summary>In pixels.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (Math.Max(1, width), Math.Max(1, height));
        }
    }

    public bool IsFullScreen
    {
        get => isFullScreen;
        set
        {
            if (isFullScreen == value)
                return;
            NotePlace();
            isFullScreen = value;
            SDL_SetWindowFullscreen(window, value);
            if (!value)
                StayInSight();
        }
    }

    /// <summary>As the desktop does it, until the window has the focus.</summary>
    public void CallPlayer() => SDL_FlashWindow(window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);

    public bool KeepsAwake
    {
        set
        {
            if (keepsAwake == value)
                return;
            keepsAwake = value;
            if (value)
                SDL_DisableScreenSaver();
            else
                SDL_EnableScreenSaver();
        }
    }

    /// <summary>
    /// Where letters are typed now, in pixels; nothing while none are. Only then the system may show its help for writing,
    /// such as the list of characters that a Japanese syllable could be, and it shows it there.
    /// </summary>
    public PixelArea? Writing
    {
        set
        {
            if (writing == value)
                return;
            bool wrote = writing != null;
            writing = value;
            if (value is not { } area)
            {
                SDL_StopTextInput(window);
                return;
            }
            float density = SDL_GetWindowPixelDensity(window);
            var place = new SDL_Rect { x = (int)(area.X / density), y = (int)(area.Y / density), w = (int)(area.Width / density), h = (int)(area.Height / density) };
            SDL_SetTextInputArea(window, &place, 0);
            if (!wrote)
                SDL_StartTextInput(window);
        }
    }

    /// <summary>What is being composed belongs to a place that the player has left. Only asked to clear it, not every system does.</summary>
    public void ForgetDraft()
    {
        SDL_StopTextInput(window);
        SDL_StartTextInput(window);
    }

    /// <summary>Where it is, or was before it filled the screen.</summary>
    public WindowPlace Place
    {
        get
        {
            NotePlace();
            return WindowPlace.Wish(wishedPlace, shownPlace ?? ownPlace!, ownPlace!) with { FullScreen = isFullScreen, Maximised = isMaximised };
        }
    }

    /// <summary>Now and then: the desktop does not say beforehand that it will maximise the window.</summary>
    public void NotePlace()
    {
        var flags = SDL_GetWindowFlags(window);
        // One that is minimised comes back as it was.
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) == 0)
            isMaximised = (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        if (ownPlace != null && (isFullScreen || (flags & Filling) != 0))
            return;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        ownPlace = new(x, y, width, height);
    }

    public void ComeForward()
    {
        if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0)
        {
            SDL_RestoreWindow(window);
            if (isFullScreen && OperatingSystem.IsWindows())
                WindowsCalls.Restore(window);
        }
        SDL_RaiseWindow(window);
    }

    /// <summary>Where it was last time, if that is still on a screen; else upright in the middle.</summary>
    public void Show(WindowPlace? place)
    {
        SDL_SetWindowMinimumSize(window, WindowPlace.LeastWidth, WindowPlace.LeastHeight);
        wishedPlace = place;
        ownPlace = shownPlace = WindowPlace.Fit(place, Screens());
        MoveTo(ownPlace);
        SDL_ShowWindow(window);
        if (place is { Maximised: true })
            SDL_MaximizeWindow(window);
    }

    public void Show() => SDL_ShowWindow(window);

    public void SetIcon(uint[] pixels, int size)
    {
        fixed (uint* data = pixels)
        {
            var surface = SDL_CreateSurfaceFrom(size, size, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)data, size * sizeof(uint));
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>Where the system calls the window in the middle of a call of its own (see <see cref="WindowsCalls"/> and <see cref="XCalls"/>).</summary>
    public void HearSystem(Action sessionEnds, Action goOn)
    {
        if (OperatingSystem.IsWindows())
            WindowsCalls.Hear(window, sessionEnds, goOn);
        else if (SDL_GetCurrentVideoDriver() == "x11")
            XCalls.Hear(sessionEnds);
    }

    /// <summary>The next thing that happened, in its order.</summary>
    public static bool TryRead(out SDL_Event happened)
    {
        bool isRead = SoundDevice.ReadBetween(readNext);
        happened = latest;
        return isRead;
    }

    private static bool ReadNext()
    {
        fixed (SDL_Event* place = &latest)
            return SDL_PollEvent(place);
    }

    /// <summary>What is down on the table and where the mouse is, if events tell of more buttons than were heard: they can be wrong then.</summary>
    public (SDL_MouseButtonFlags Held, Vector2 Place)? ButtonsNow(SDL_MouseButtonFlags heard)
    {
        const SDL_WindowFlags inUse = SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS | SDL_WindowFlags.SDL_WINDOW_MOUSE_FOCUS;
        float x, y;
        if ((SDL_GetMouseState(&x, &y) & ~heard) == 0 || (SDL_GetWindowFlags(window) & inUse) != inUse)
            return null;
        return (SDL_GetGlobalMouseState(null, null), new(x, y));
    }

    /// <summary>From the units of events to pixels.</summary>
    public Vector2 ToPixels(float x, float y) => new Vector2(x, y) * SDL_GetWindowPixelDensity(window);

    /// <summary>
    /// Where a screen shows 120 pictures a second, each of the game's stays for two: without that some would stay for one and some for three.
    /// Asked now and then, as the window can move to another screen.
    /// </summary>
    public void ShowEvenly(int pictures)
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        int wanted = mode == null ? 1 : FramePace.RefreshesFor(mode->refresh_rate, pictures);
        if (refreshes == wanted)
            return;
        refreshes = wanted;
        // Not every driver waits for more than one, and some don't say so.
        if (!SDL_GL_SetSwapInterval(wanted))
            SDL_GL_SetSwapInterval(1);
        int waits;
        Showings = SDL_GL_GetSwapInterval(&waits) && waits > 0 ? Math.Max(1, wanted / waits) : 1;
    }

    /// <summary>Shows what was drawn; waits for the display where that is possible.</summary>
    public void Swap() => SDL_GL_SwapWindow(window);

    public void Dispose()
    {
        Rlgl.GlClose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint FindFunction(byte* name) => SDL_GL_GetProcAddress(name);

    /// <summary>The screen that it was on may be gone since it began to fill one.</summary>
    private void StayInSight()
    {
        var place = WindowPlace.Fit(ownPlace, Screens());
        if (place == ownPlace)
            return;
        // The desktop puts it back to its old place first.
        SDL_SyncWindow(window);
        wishedPlace = shownPlace == null ? ownPlace : WindowPlace.Wish(wishedPlace, shownPlace, ownPlace!);
        MoveTo(ownPlace = shownPlace = place);
    }

    private void MoveTo(WindowPlace place)
    {
        SDL_SetWindowSize(window, place.Width, place.Height);
        SDL_SetWindowPosition(window, place.X, place.Y);
    }

    /// <summary>What the desktop leaves free of each, the main one first.</summary>
    private static List<PixelArea> Screens()
    {
        List<PixelArea> found = [];
        var main = SDL_GetPrimaryDisplay();
        Add(main);
        using var displays = SDL_GetDisplays();
        for (int i = 0; i < displays?.Count; i++)
        {
            if (displays[i] != main)
                Add(displays[i]);
        }
        return found;

        void Add(SDL_DisplayID display)
        {
            SDL_Rect screen;
            if (SDL_GetDisplayUsableBounds(display, &screen))
                found.Add(new(screen.x, screen.y, screen.w, screen.h));
        }
    }
}
