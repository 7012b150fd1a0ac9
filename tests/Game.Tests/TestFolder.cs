using System.Runtime.CompilerServices;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Folders that go away with the tests, which never touch the saves and settings of whoever runs them.</summary>
internal static class TestFolder
{
    private static readonly DirectoryInfo all = Directory.CreateTempSubdirectory("cindertide-tests-");

    public static string New() => all.CreateSubdirectory(Path.GetRandomFileName()).FullName;

    [ModuleInitializer]
    internal static void Choose()
    {
        Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, New());
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Delete();
    }

    private static void Delete()
    {
        try
        {
            all.Delete(recursive: true);
        }
        catch (IOException)
        {
            // A save is still being written there; the system clears its temporary folder by itself.
        }
    }
}
