using System.Runtime.CompilerServices;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Folders that go away with the tests, which never touch the saves and settings of whoever runs them.</summary>
internal static class TestFolder
{
    private const string Prefix = "cindertide-tests-";

    /// <summary>Longer than any run.</summary>
    private static readonly TimeSpan mostOfARun = TimeSpan.FromHours(2);

    private static readonly DirectoryInfo all = Directory.CreateTempSubdirectory(Prefix);

    public static string New() => all.CreateSubdirectory(Path.GetRandomFileName()).FullName;

    [ModuleInitializer]
    internal static void Choose()
    {
        string data = New();
        // Draws of a day begin with the device: another one in each run would bring other goods each time.
        File.WriteAllText(Path.Combine(data, "settings.json"), """{ "device_id": "tests" }""");
        Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, data);
        foreach (var former in all.Parent!.EnumerateDirectories(Prefix + "*").Where(folder => DateTime.UtcNow - folder.CreationTimeUtc > mostOfARun))
            Delete(former);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Delete(all);
    }

    private static void Delete(DirectoryInfo folder)
    {
        try
        {
            folder.Delete(recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A save is still being written there, or another player's tests own it. A later run removes it.
        }
    }
}
