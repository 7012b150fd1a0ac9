using System.Text.Json;

namespace Cindertide.Engine.Desktop;

/// <summary>Where the window was when it was last closed.</summary>
internal sealed record WindowPlace(int X, int Y, int Width, int Height, bool FullScreen)
{
    private static string FilePath => Path.Combine(ProgramFolders.Data, "window.json");

    public static WindowPlace? Load()
    {
        try
        {
            return File.Exists(FilePath) ? JsonSerializer.Deserialize<WindowPlace>(File.ReadAllText(FilePath)) : null;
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
            Directory.CreateDirectory(ProgramFolders.Data);
            File.WriteAllText(FilePath, JsonSerializer.Serialize(this));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warning($"The window's place is not remembered: {error.Message}");
        }
    }
}
