using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>An empty folder for saves and settings while a tool runs, so that it neither sees nor changes the real ones.</summary>
internal sealed class TemporaryPlayer : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("cindertide-player-");
    private readonly string? former = Environment.GetEnvironmentVariable(ProgramFolders.DataVariable);

    public TemporaryPlayer() => Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, SetUpDevice(folder.FullName));

    public string Folder => folder.FullName;

    /// <summary>What chance brings goes by the device as well: it is always the same one.</summary>
    public static string SetUpDevice(string folder)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "settings.json"), """{ "device_id": "One" }""");
        return folder;
    }

    public void Dispose()
    {
        Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, former);
        folder.Delete(recursive: true);
    }
}
