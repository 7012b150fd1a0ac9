using Cindertide.Engine;

namespace Cindertide.Workshop;

/// <summary>An empty folder for saves and settings while a tool runs, so that it neither sees nor changes the real ones.</summary>
internal sealed class TemporaryPlayer : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("cindertide-player-");

    public TemporaryPlayer() => Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, folder.FullName);

    public string Folder => folder.FullName;

    public void Dispose() => folder.Delete(recursive: true);
}
