using System.Diagnostics;
using System.Numerics;
using System.Runtime;
using System.Runtime.InteropServices;
using Raylib_cs;
using SDL;
using SkiaSharp;

namespace Cindertide.Engine.Desktop;

/// <summary>How the window opens. Without a size it takes the place it had last time.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "Cindertide";

    public (int Width, int Height)? Size { get; init; }

    /// <summary>For pictures taken by tools: no window is seen, no place is remembered.</summary>
    public bool Hidden { get; init; }

    /// <summary>Asked twice a second; when it says so, the window comes forward.</summary>
    public Func<bool>? IsCalled { get; init; }
}

/// <summary>
/// The window of one world: runs its logic at 60 frames a second whatever the display does, draws, and passes on what
/// the player does.
/// </summary>
public sealed class GameWindow : IDisposable
{
    /// <summary>Seconds between two frames after which nobody may be at the helm any more.</summary>
    private const double LongestGap = 3;

    /// <summary>Milliseconds; half a frame, so that logic keeps its pace.</summary>
    private const int NapWhenMinimised = 8;

    private readonly WindowOptions options;
    private readonly World world;
    private readonly NativeWindow window;
    private readonly Display display;
    private readonly Input input;
    private readonly WindowInput windowInput;
    private readonly Painter painter;
    private readonly Renderer renderer;
    private readonly PictureRasteriser pictures;
    private readonly GlyphRasteriser glyphs = new();
    private readonly WindowIcon icon;
    private readonly Surroundings surroundings;
    private readonly Speakers? speakers;

    /// <summary>What the window shows, where that has to be shown again.</summary>
    private Surface? shown;

    private (int Width, int Height) size;
    private double sizeSettledAt;
    private bool isMinimised;
    private bool isFresh = true;
    private double nextLook;
    private readonly FramePace pace = new();
    private DateTime lastFrame = DateTime.MaxValue;
    private long drawn;
    private bool isInFrame, hasEnded;

    public GameWindow(World world, WindowOptions options)
    {
        this.world = world;
        this.options = options;
        SystemMemory.GiveBackAtOnce();
        Task.Run(AssetStore.LearnClasses);
        // The collector goes over old objects beside the game, not in its way.
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        window = new NativeWindow(options.Title, options.Size?.Width ?? WindowPlace.LeastWidth, options.Size?.Height ?? WindowPlace.LeastHeight, TellWhyNot);
        if (world.Find<PictureSource>() is not PictureFiles files)
            world.Set<PictureSource>(files = new PictureFiles(Path.Combine(world.Get<AssetStore>().Root, "art"), world.Log));
        if (!options.Hidden)
            world.Set(MachineReader.Read());
        display = world.Get<Display>();
        display.OpenLink = link => Process.Start(new ProcessStartInfo(link) { UseShellExecute = true });
        if (!options.Hidden)
            display.TidyMemory = TidyMemory;
        display.Language = LanguageOfSystem() ?? display.Language;
        input = world.Get<Input>();
        input.ReadClipboard = () => SDL3.SDL_GetClipboardText() ?? "";
        input.WriteClipboard = text => SDL3.SDL_SetClipboardText(text);
        windowInput = new WindowInput(input, display);
        input.ForgetDraft = () =>
        {
            windowInput.ForgetDraft();
            window.ForgetDraft();
        };
        painter = world.Get<Painter>();
        renderer = new Renderer();
        surroundings = new Surroundings();
        // Tools wait for everything, so that a scene looks the same in every run.
        world.Get<BackgroundWork>().HasWorkers = !options.Hidden;
        var cache = new BitmapCache(Path.Combine(ProgramFolders.Cache, "pictures"));
        Task.Run(cache.Trim);
        pictures = new PictureRasteriser(files, cache, world.Log);
        icon = new WindowIcon(window, Path.Combine(files.Folder, "ui", "icons", "app-icon.svg"), cache);
        Show();
        size = window.Size;
        world.Set<GlyphSource>(glyphs);
        speakers = options.Hidden ? null : Speakers.OfMachine(world.Get<AudioMixer>(), world.Log);
        SetScale();
    }

    /// <summary>What the last <see cref="Step"/> took, without its wait for pictures.</summary>
    public TimeSpan LastFrame { get; private set; }

    /// <summary>On the console, and in a box where players have none.</summary>
    public static void Tell(string title, string text)
    {
        Console.WriteLine(text);
        if (OperatingSystem.IsWindows())
            SystemBox.Show(title, text, isFault: false);
    }

    /// <summary>For a program that can open no window, or has to close it: in a box and on the console.</summary>
    public static void TellFault(string title, string text)
    {
        Console.Error.WriteLine(text);
        try
        {
            NativeWindow.Tell(title, text);
        }
        catch (DllNotFoundException)
        {
            // The library is missing as well; one system has a box of its own.
            if (OperatingSystem.IsWindows())
                SystemBox.Show(title, text);
        }
    }

    /// <summary>A double click shows no console: who starts the game that way reads it in a box.</summary>
    private void TellWhyNot(string reason)
    {
        world.Log.Error($"{options.Title} cannot open a window. It needs a desktop and a graphics driver with OpenGL 3.3 or later. ({reason})");
        if (!options.Hidden)
            NativeWindow.Tell(
                options.Title,
                $"{options.Title} cannot open its window.\n\nIt needs a graphics driver with OpenGL 3.3 or later.\nOften a newer driver for the graphics card helps.\n\n{reason}");
    }

    /// <summary>The one that the player likes best.</summary>
    private static unsafe string? LanguageOfSystem()
    {
        using var languages = SDL3.SDL_GetPreferredLocales();
        return languages is { Count: > 0 } ? Marshal.PtrToStringUTF8((nint)languages[0].language) : null;
    }

    /// <summary>Until the window is closed or the game asks for the end.</summary>
    public void Run()
    {
        pace.Start(Now);
        window.HearSystem(End, () => Advance());
        for (ReadWindow(); !display.QuitWanted; ReadWindow())
        {
            if (!Advance())
                Thread.Sleep(isMinimised ? NapWhenMinimised : 1);
        }
        End();
    }

    /// <summary>Carries out the frames that are due and shows the last of them. False when it is too early for one.</summary>
    private bool Advance()
    {
        if (isInFrame || display.QuitWanted || !pace.Begin(Now))
            return false;
        LookForSleep();
        isInFrame = true;
        world.Watch.BeginFrame();
        bool isLast;
        do
        {
            isLast = pace.TakeFrame();
            painter.Enabled = isLast && !isMinimised && (!display.HalfRate || world.Clock.FrameNumber > drawn);
            RunFrame();
        }
        while (!isLast);
        if (painter.Enabled)
        {
            drawn = world.Clock.FrameNumber;
            Draw();
        }
        TellIfSlow();
        if (painter.Enabled)
        {
            ShowPicture();
            SaveWantedPicture();
        }
        isInFrame = false;
        return true;
    }

    private void ShowPicture()
    {
        if (window.Showings > 1)
        {
            if (shown?.Area != new PixelArea(0, 0, size.Width, size.Height))
            {
                shown?.Dispose();
                shown = new Surface(size.Width, size.Height);
            }
            shown.TakeFromWindow();
        }
        window.Swap();
        // Half of the pictures: the next frame brings none.
        double next = display.HalfRate ? Clock.FrameLength : 0;
        for (int showing = 1; showing < window.Showings && !pace.IsDue(Now - next); showing++)
        {
            shown!.PutIntoWindow();
            window.Swap();
        }
    }

    /// <summary>After the computer has slept the game waits, as after it was minimised. The even clock of some systems sleeps as well, that of the day does not.</summary>
    private void LookForSleep()
    {
        var now = Clock.Present();
        bool hasSlept = now - lastFrame > TimeSpan.FromSeconds(LongestGap);
        lastFrame = now;
        if (!hasSlept || isMinimised)
            return;
        windowInput.ReleaseAll();
        world.Notify(AppNotice.Slept);
    }

    /// <summary>Keeps all that the player has. The system may end the program right after.</summary>
    private void End()
    {
        display.QuitWanted = true;
        if (hasEnded)
            return;
        hasEnded = true;
        world.Notify(AppNotice.Quitting);
        world.Get<SettingsStore>().Save();
        RememberPlace();
    }

    /// <summary>
    /// One logic frame for tools that lead the window themselves. Here time waits for pictures, so that every run of a
    /// scene looks the same.
    /// </summary>
    public void Step()
    {
        long began = Stopwatch.GetTimestamp();
        world.Watch.BeginFrame();
        RunFrame();
        LastFrame = Stopwatch.GetElapsedTime(began);
        TellIfSlow();
        pictures.Update(drawAhead: false);
        while (pictures.IsBusy)
        {
            Thread.Sleep(1);
            pictures.Update(drawAhead: false);
        }
        SaveWantedPicture();
    }

    private void TellIfSlow()
    {
        world.Watch.EndFrame();
        if (world.Watch.Cause is { } cause)
            world.Log.Info($"Slow frame {world.Clock.FrameNumber} of {Scenes.Current}: {cause}");
    }

    private void SaveWantedPicture()
    {
        if (display.PictureWanted is { } path)
            SavePicture(path);
        display.PictureWanted = null;
    }

    /// <summary>What the window shows now, as a PNG file.</summary>
    public void SavePicture(string path)
    {
        painter.Run();
        using var surface = new Surface(size.Width, size.Height);
        surroundings.Watch(painter.List, renderer);
        surface.Begin();
        DrawAll(surface.Area);
        Surface.End();
        using var image = SKImage.FromPixelCopy(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Opaque), surface.Read());
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    public void Dispose()
    {
        speakers?.Dispose();
        pictures.Dispose();
        glyphs.Dispose();
        surroundings.Dispose();
        shown?.Dispose();
        renderer.Dispose();
        window.Dispose();
    }

    private void TidyMemory()
    {
        world.Get<AudioMixer>().ForgetSounds();
        world.Get<AssetStore>().ForgetWords();
        pictures.Tidy();
        SystemMemory.Tidy();
    }

    /// <summary>Seconds of an even clock.</summary>
    private static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    private void RunFrame()
    {
        world.Frame();
        input.EndFrame();
    }

    private static PixelArea ViewArea(int width, int height)
    {
        int viewWidth = Math.Min(width, (int)MathF.Round(height * View.Width / View.Height));
        int viewHeight = Math.Min(height, (int)MathF.Round(width * View.Height / View.Width));
        return new((width - viewWidth) / 2, (height - viewHeight) / 2, viewWidth, viewHeight);
    }

    private void Draw()
    {
        if (size != window.Size)
        {
            size = window.Size;
            windowInput.Displace();
            sizeSettledAt = Now + 0.2;
        }
        var target = new PixelArea(0, 0, size.Width, size.Height);
        if (ViewArea(size.Width, size.Height) != target)
            surroundings.Watch(painter.List, renderer);
        else
            surroundings.Forget();
        world.Watch.Begin(typeof(Renderer));
        DrawAll(target);
        world.Watch.End();
        // Textures may be replaced only now: the list that was just drawn still meant the old ones.
        world.Watch.Begin(typeof(PictureRasteriser));
        if (Now >= sizeSettledAt)
            SetScale();
        pictures.Update();
        icon.Update();
        world.Watch.End();
        if (isFresh)
        {
            isFresh = false;
            world.Log.Info($"First picture {(Clock.Present().ToLocalTime() - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start");
        }
    }

    /// <summary>Waits for a pause while the player drags the window's edge; until then the old pictures are stretched.</summary>
    private void SetScale()
    {
        float pixelsPerUnit = ViewArea(size.Width, size.Height).Height / View.Height;
        if (pictures.SetScale(pixelsPerUnit))
            glyphs.Restart(pictures.Atlas, pixelsPerUnit / View.CanvasScale);
    }

    private void DrawAll(PixelArea target)
    {
        var view = ViewArea(target.Width, target.Height);
        Rlgl.ClearColor(14, 17, 48, 255);
        Rlgl.ClearScreenBuffers();
        if (view != target)
            surroundings.Draw(target, view);
        renderer.Draw(painter.List, view);
    }

    private void ReadWindow()
    {
        if (Now >= nextLook)
        {
            nextLook = Now + 0.5;
            window.NotePlace();
            window.ShowEvenly(display.HalfRate ? Clock.FramesPerSecond / 2 : Clock.FramesPerSecond);
            if (options.IsCalled?.Invoke() == true)
                window.ComeForward();
        }
        window.IsFullScreen = display.FullScreen;
        window.KeepsAwake = display.KeepsAwake;
        if (display.WantsAttention)
        {
            display.WantsAttention = false;
            window.CallPlayer();
        }
        window.Writing = world.Get<KeyFocus>() is { WantsText: true, Current: { } field } ? PixelsOf(field.Object.Frame!.WorldBounds) : null;
        while (NativeWindow.TryRead(out var happened))
            Take(happened);
        if (window.ButtonsNow(windowInput.Held) is var (held, place))
            windowInput.LookAtMouse(held, PlaceOf(place.X, place.Y));
    }

    private unsafe void Take(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                display.QuitWanted = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                isMinimised = true;
                speakers?.AreWanted = false;
                world.Notify(AppNotice.Paused);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED when isMinimised:
                isMinimised = false;
                speakers?.AreWanted = true;
                world.Notify(AppNotice.Resumed);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                world.Notify(AppNotice.FocusGained);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                windowInput.ReleaseAll();
                world.Notify(AppNotice.FocusLost);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                windowInput.MoveMouse(PlaceOf(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                windowInput.LeaveMouse();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                windowInput.PressMouse(happened.button.Button, PlaceOf(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                windowInput.ReleaseMouse(happened.button.Button, PlaceOf(happened.button.x, happened.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                windowInput.TurnWheel(happened.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN when IsOnScreen(happened.tfinger):
                windowInput.PressFinger(happened.tfinger.fingerID, PlaceOf(happened.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION when IsOnScreen(happened.tfinger):
                windowInput.MoveFinger(happened.tfinger.fingerID, PlaceOf(happened.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                windowInput.ReleaseFinger(happened.tfinger.fingerID);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                windowInput.PressKey(happened.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                windowInput.ReleaseKey(happened.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                windowInput.Type(Marshal.PtrToStringUTF8((nint)happened.text.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                input.Draft = Marshal.PtrToStringUTF8((nint)happened.edit.text) ?? "";
                break;
        }
    }

    /// <summary>Fingers on a touch pad move the mouse and are no pointers of their own.</summary>
    private static bool IsOnScreen(in SDL_TouchFingerEvent finger) =>
        SDL3.SDL_GetTouchDeviceType(finger.touchID) == SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT;

    /// <summary>Fingers come as shares of the window.</summary>
    private Vector2 PlaceOf(in SDL_TouchFingerEvent finger) => ToWorld(new Vector2(finger.x, finger.y) * new Vector2(size.Width, size.Height));

    private Vector2 PlaceOf(float x, float y) => ToWorld(window.ToPixels(x, y));

    private Vector2 ToWorld(Vector2 pixel)
    {
        var area = ViewArea(size.Width, size.Height);
        var share = (pixel - new Vector2(area.X, area.Y)) / new Vector2(area.Width, area.Height) - new Vector2(0.5f);
        return new Vector2(share.X, -share.Y) * View.Size;
    }

    private PixelArea PixelsOf(Bounds place)
    {
        var area = ViewArea(size.Width, size.Height);
        var pixels = new Vector2(area.Width, area.Height) / View.Size;
        return new(
            area.X + (int)((place.Min.X + View.Size.X / 2) * pixels.X), area.Y + (int)((View.Size.Y / 2 - place.Max.Y) * pixels.Y),
            (int)(place.Size.X * pixels.X), (int)(place.Size.Y * pixels.Y));
    }

    private void Show()
    {
        if (options.Hidden)
            return;
        if (options.Size != null)
        {
            window.Show();
            return;
        }
        var place = WindowPlace.Load();
        window.Show(place);
        display.FullScreen = place is { FullScreen: true };
    }

    private void RememberPlace()
    {
        if (options.Size == null && !options.Hidden)
            window.Place.Save(world.Log);
    }
}
