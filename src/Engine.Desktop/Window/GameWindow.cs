using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Cindertide.Engine.Desktop;

/// <summary>How the window opens. Without a size it takes the place it had last time.</summary>
public sealed record WindowOptions
{
    public string Title { get; init; } = "Cindertide";

    public (int Width, int Height)? Size { get; init; }

    /// <summary>For pictures taken by tools: no window is seen, no place is remembered.</summary>
    public bool Hidden { get; init; }
}

/// <summary>
/// The window of one world: runs its logic at 60 frames a second whatever the display does, draws, and passes on what
/// the player does.
/// </summary>
public sealed class GameWindow : IDisposable
{
    private const int LeastWidth = 405;
    private const int LeastHeight = 720;
    private const int MostFramesToCatchUp = 4;
    private const double MostDrift = 0.00005;

    private readonly WindowOptions options;
    private readonly World world;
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
    private (int Width, int Height) size;
    private double sizeSettledAt;
    private WindowPlace? place;
    private bool isFocused = true;
    private bool isMinimised;
    private bool isFullScreen;
    private bool isFresh = true;

    public GameWindow(World world, WindowOptions options)
    {
        this.world = world;
        this.options = options;
        Open();
        if (world.Find<PictureSource>() is not PictureFiles files)
            world.Set<PictureSource>(files = new PictureFiles(Path.Combine(world.Get<AssetStore>().Root, "art"), world.Log));
        display = world.Get<Display>();
        display.FullScreen = place is { FullScreen: true };
        display.OpenLink = link => Process.Start(new ProcessStartInfo(link) { UseShellExecute = true });
        input = world.Get<Input>();
        input.ReadClipboard = () => Raylib.GetClipboardText_() ?? "";
        input.WriteClipboard = Raylib.SetClipboardText;
        windowInput = new WindowInput(input, display);
        painter = world.Get<Painter>();
        renderer = new Renderer();
        surroundings = new Surroundings();
        var cache = new BitmapCache(Path.Combine(ProgramFolders.Cache, "pictures"));
        Task.Run(cache.Trim);
        pictures = new PictureRasteriser(files, cache, world.Log);
        icon = new WindowIcon(Path.Combine(files.Folder, "ui", "icons", "app-icon.svg"), cache);
        size = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        world.Set<GlyphSource>(glyphs);
        speakers = options.Hidden ? null : new Speakers(world.Get<AudioMixer>(), world.Log);
        SetScale();
    }

    /// <summary>Until the window is closed or the game asks for the end.</summary>
    public void Run()
    {
        double due = Raylib.GetTime();
        long drawn = 0;
        while (!display.QuitWanted)
        {
            Raylib.PollInputEvents();
            if (Raylib.WindowShouldClose())
                break;
            ReadWindow();
            double now = Raylib.GetTime();
            double late = now - due;
            // Half a frame early still counts as due: a display at 60 Hz then shows each frame once.
            if (late < -Clock.FrameLength / 2)
            {
                Thread.Sleep(1);
                continue;
            }
            if (late > MostFramesToCatchUp * Clock.FrameLength)
                due = now;
            // Follows a display that runs at 59.94 Hz, or a frame would be skipped every few seconds.
            due += Math.Clamp(late, -MostDrift, MostDrift);
            bool isLast;
            do
            {
                due += Clock.FrameLength;
                isLast = now - due < Clock.FrameLength / 2;
                painter.Enabled = isLast && !isMinimised && (!display.HalfRate || world.Clock.FrameNumber > drawn);
                RunFrame();
            }
            while (!isLast);
            if (!painter.Enabled)
                continue;
            drawn = world.Clock.FrameNumber;
            Draw();
            Raylib.SwapScreenBuffer();
        }
        world.Notify(AppNotice.Quitting);
        RememberPlace();
    }

    /// <summary>
    /// One logic frame for tools that lead the window themselves. Here time waits for pictures, so that every run of a
    /// scene looks the same.
    /// </summary>
    public void Step()
    {
        RunFrame();
        pictures.Update(drawAhead: false);
        while (pictures.IsBusy)
        {
            Thread.Sleep(1);
            pictures.Update(drawAhead: false);
        }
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
        renderer.Dispose();
        Raylib.CloseWindow();
    }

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
        if (size != (Raylib.GetRenderWidth(), Raylib.GetRenderHeight()))
        {
            size = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            sizeSettledAt = Raylib.GetTime() + 0.2;
        }
        var target = new PixelArea(0, 0, size.Width, size.Height);
        if (ViewArea(size.Width, size.Height) != target)
            surroundings.Watch(painter.List, renderer);
        DrawAll(target);
        // Textures may be replaced only now: the list that was just drawn still meant the old ones.
        if (Raylib.GetTime() >= sizeSettledAt)
            SetScale();
        pictures.Update();
        icon.Update();
        if (isFresh)
        {
            isFresh = false;
            world.Log.Info($"First picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s after the start");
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
        if (display.FullScreen != isFullScreen)
            SetFullScreen(display.FullScreen);
        if (isMinimised != Raylib.IsWindowMinimized())
        {
            isMinimised = !isMinimised;
            world.Notify(isMinimised ? AppNotice.Paused : AppNotice.Resumed);
        }
        if (isFocused != Raylib.IsWindowFocused())
        {
            isFocused = !isFocused;
            if (!isFocused)
                windowInput.ReleaseAll();
            world.Notify(isFocused ? AppNotice.FocusGained : AppNotice.FocusLost);
        }
        windowInput.Read(ToWorld(Raylib.GetMousePosition() * new Vector2(
            Raylib.GetRenderWidth() / (float)Math.Max(1, Raylib.GetScreenWidth()),
            Raylib.GetRenderHeight() / (float)Math.Max(1, Raylib.GetScreenHeight()))));
    }

    private Vector2 ToWorld(Vector2 pixel)
    {
        var area = ViewArea(size.Width, size.Height);
        var share = (pixel - new Vector2(area.X, area.Y)) / new Vector2(area.Width, area.Height) - new Vector2(0.5f);
        return new Vector2(share.X, -share.Y) * View.Size;
    }

    private unsafe void Open()
    {
        Raylib.SetTraceLogCallback(&Trace);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.HighDpiWindow | ConfigFlags.HiddenWindow);
        Raylib.InitWindow(options.Size?.Width ?? LeastWidth, options.Size?.Height ?? LeastHeight, options.Title);
        Raylib.SetExitKey(KeyboardKey.Null);
        if (options.Hidden)
            return;
        Raylib.SetWindowMinSize(LeastWidth, LeastHeight);
        if (options.Size == null)
            TakePlace();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    /// <summary>The window's library would go on without a window and crash, so the program ends here.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Trace(int level, sbyte* text, sbyte* values)
    {
        if (level < (int)TraceLogLevel.Warning || new string(text) is not ("GLFW: Failed to initialize GLFW" or "GLFW: Failed to initialize Window"))
            return;
        Console.Error.WriteLine("Cindertide cannot open a window. It needs a desktop and a graphics driver with OpenGL 3.3 or later.");
        Environment.Exit(1);
    }

    private void TakePlace()
    {
        int monitor = Raylib.GetCurrentMonitor();
        int screenWidth = Raylib.GetMonitorWidth(monitor), screenHeight = Raylib.GetMonitorHeight(monitor);
        place = WindowPlace.Load();
        if (place != null && place.X > -place.Width / 2 && place.Y >= 0 && place.Width >= LeastWidth && place.Height >= LeastHeight)
        {
            Raylib.SetWindowSize(place.Width, place.Height);
            Raylib.SetWindowPosition(place.X, place.Y);
            return;
        }
        int height = Math.Max(LeastHeight, screenHeight * 85 / 100);
        int width = height * 9 / 16;
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((screenWidth - width) / 2, (screenHeight - height) / 2);
    }

    private void SetFullScreen(bool wanted)
    {
        if (wanted)
            place = CurrentPlace();
        isFullScreen = wanted;
        Raylib.ToggleBorderlessWindowed();
    }

    private WindowPlace CurrentPlace()
    {
        var corner = Raylib.GetWindowPosition();
        // Only one system counts windows in the units of the screen's scale; the others count pixels.
        bool isScaled = OperatingSystem.IsMacOS();
        return new((int)corner.X, (int)corner.Y, isScaled ? Raylib.GetScreenWidth() : size.Width, isScaled ? Raylib.GetScreenHeight() : size.Height, false);
    }

    private void RememberPlace()
    {
        if (options.Size != null || options.Hidden)
            return;
        var last = isFullScreen || isMinimised ? place : CurrentPlace();
        (last! with { FullScreen = isFullScreen }).Save(world.Log);
    }
}
