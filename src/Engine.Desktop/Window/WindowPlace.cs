using System.Text.Json;

namespace Cindertide.Engine.Desktop;

/// <summary>Where the window was when it was last closed, or before it filled a screen.</summary>
internal sealed record WindowPlace(int X, int Y, int Width, int Height, bool FullScreen = false, bool Maximised = false)
{
    public const int LeastWidth = 315;
    public const int LeastHeight = 560;

    /// <summary>The place is that of the content; the desktop puts the title bar above it.</summary>
    private const int TitleBar = 40;

    private static string FilePath => Path.Combine(ProgramFolders.Data, "window.json");

    /// <summary>
    /// The place itself while it lies on one of the screens. What reaches beyond the edge is moved, and made smaller where that is not
    /// enough. Upright in the middle of the first screen for a window without a place, or whose title bar could not be reached.
    /// </summary>
    public static WindowPlace Fit(WindowPlace? place, IReadOnlyList<PixelArea> screens)
    {
        if (screens.Count == 0)
            return place ?? new(0, 0, LeastWidth, LeastHeight);
        if (place is { Width: >= LeastWidth, Height: >= LeastHeight })
        {
            int middle = place.X + place.Width / 2;
            foreach (var screen in screens)
            {
                if (middle >= screen.X && middle < screen.X + screen.Width && place.Y >= screen.Y && place.Y < screen.Y + screen.Height - 50)
                    return place.Within(screen);
            }
        }
        var main = screens[0];
        int height = Math.Max(LeastHeight, main.Height * 85 / 100), width = height * 9 / 16;
        return new WindowPlace(main.X + (main.Width - width) / 2, Math.Max(main.Y + TitleBar, main.Y + (main.Height - height) / 2), width, height).Within(main);
    }

    /// <summary>
    /// What is remembered of a window that had to be shown elsewhere, or smaller, than the player once left it: his own wish, until he
    /// moves it or changes its size.
    /// </summary>
    /// <param name="wished">Null for a first window.</param>
    public static WindowPlace Wish(WindowPlace? wished, WindowPlace shown, WindowPlace now)
    {
        if (wished is not { Width: >= LeastWidth, Height: >= LeastHeight } || (now.Width, now.Height) != (shown.Width, shown.Height))
            return now;
        // Desktops shift a window by its frame.
        bool isMoved = Math.Max(Math.Abs(now.X - shown.X), Math.Abs(now.Y - shown.Y)) > TitleBar;
        return now with { X = isMoved ? now.X : wished.X, Y = isMoved ? now.Y : wished.Y, Width = wished.Width, Height = wished.Height };
    }

    public static WindowPlace? Load()
    {
        try
        {
            return File.Exists(FilePath) ? JsonSerializer.Deserialize<WindowPlace>(SafeFile.Read(FilePath)) : null;
        }
        catch (Exception error) when (error is IOException or JsonException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public void Save(Log log)
    {
        try
        {
            SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(this));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"The window's place is not remembered: {error.Message}");
        }
    }

    private WindowPlace Within(PixelArea screen)
    {
        if (X >= screen.X && X + Width <= screen.X + screen.Width && Y >= screen.Y && Y + Height <= screen.Y + screen.Height)
            return this;
        float share = Math.Min(1, Math.Min((float)screen.Width / Width, (float)(screen.Height - TitleBar) / Height));
        int width = (int)(Width * share), height = (int)(Height * share);
        return this with
        {
            X = Math.Clamp(X, screen.X, screen.X + screen.Width - width),
            Y = Math.Clamp(Y, screen.Y + TitleBar, screen.Y + screen.Height - height),
            Width = width,
            Height = height,
        };
    }
}
