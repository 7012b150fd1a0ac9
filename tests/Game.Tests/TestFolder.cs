using System.Runtime.CompilerServices;
using Cindertide.Engine;

namespace Cindertide.Game.Tests;

/// <summary>Tests never touch the saves and settings of whoever runs them.</summary>
internal static class TestFolder
{
    [ModuleInitializer]
    public static void Choose()
    {
        var folder = Directory.CreateTempSubdirectory("cindertide-tests-");
        Environment.SetEnvironmentVariable(ProgramFolders.DataVariable, folder.FullName);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(recursive: true);
    }
}
